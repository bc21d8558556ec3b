"""A bright bay: clouds over a headland with a lighthouse, sails, and water that glitters towards the pier."""
import numpy as np

from workshop.maths import clouds, flat, mix, noise, ramp
from workshop.pictures import Backdrop, graded, places, rgb

WIDTH_PX, HEIGHT_PX = 2400, 1100
#: As a share of the picture's height, from its top.
HORIZON = 0.36
SKY = [(0, "#54b9f2"), (0.08, "#54b9f2"), (0.24, "#94d8fa"), (HORIZON, "#eafaff")]
SEA = [(HORIZON, "#6fd0e6"), (0.4, "#33aed6"), (0.55, "#158fc6"), (1, "#0a6aa6")]
#: Where each stands, its size, and its sail.
BOATS = [(-0.86, 0.05, "#e0262f"), (-0.5, 0.03, "#ffffff"), (0.3, 0.036, "#ffc21a"), (0.5, 0.055, "#ffffff"), (0.13, 0.02, "#ff7a3a")]


def paint(picture, shape, colour):
    return mix(picture, colour, ramp(-0.0009, 0.0009, shape))


def with_clouds(picture, across, up):
    """Heaps with flat feet and a shaded underside, none near the top."""
    for middle, height, size in ((-0.78, 0.1, 0.24), (-0.26, 0.16, 0.15), (0.34, 0.12, 0.2), (0.86, 0.17, 0.22), (0.04, 0.055, 0.1), (-1.08, 0.06, 0.12)):
        x, y = (across - middle) / size, (up - height) / size
        heap = 0.42 * np.maximum(0, 1 - x * x) ** 0.5 * (0.55 + 0.75 * clouds(flat(x * 2.6, 0 * x, 9 * middle), 3))
        edge = heap - y + 0.16 * (clouds(flat(x * 7, y * 7, middle), 4) - 0.5)
        cover = ramp(0, 0.06, edge) * ramp(-0.02, 0.05, y) * (np.abs(x) < 1)
        light = mix(rgb("#bfe0f2"), rgb("#ffffff"), ramp(0.0, 0.2, y + 0.1 * clouds(flat(x * 5, y * 5, 3), 3)))
        picture = mix(picture, light, 0.94 * cover)
    return picture


def with_headland(picture, across, up):
    for left, reach, far in ((0.52, 0.075, 1), (0.7, 0.052, 0)):
        x = across - left
        top = reach * ramp(0, 0.16, x) * (0.85 + 0.3 * clouds(flat(across * 9, 0 * up, far), 3))
        cliff = ramp(0.5, 0.62, 1 - up / np.maximum(top, 1e-4) + 0.25 * (noise(flat(across * 90, up * 14)) - 0.5))
        green = rgb("#9fcf9a") if far else rgb("#63b25a")
        chalk = rgb("#e9f1ec") if far else rgb("#fbf6e4")
        picture = paint(picture, np.where(up > -0.001, top - up, -1), mix(green, chalk, cliff))
    # The lighthouse, in red and white bands.
    x, foot = across - 0.79, 0.05
    width = 0.0095 - 0.03 * np.clip(up - foot, 0, 0.1)
    tower = np.minimum(width - np.abs(x), np.minimum(up - foot + 0.01, foot + 0.085 - up))
    bands = np.where((np.floor((up - foot) / 0.0172) % 2)[..., None] > 0, rgb("#ffffff"), rgb("#e0262f"))
    picture = paint(picture, tower, bands * (1.02 - 0.25 * ramp(-0.006, 0.01, x))[..., None])
    lamp = np.minimum(0.0052 - np.abs(x), np.minimum(up - foot - 0.085, foot + 0.099 - up))
    picture = paint(picture, lamp, rgb("#ffe27a"))
    cap = np.minimum((foot + 0.112 - up) * 0.62 - np.abs(x), up - foot - 0.098)
    return paint(picture, cap, rgb("#e0262f"))


def with_water(picture, across, up):
    """Waves grow towards the viewer, and the light of the sky breaks on them."""
    depth = np.maximum(-up, 1e-4)
    lines = 0.16 / (depth + 0.012)
    swell = clouds(flat(across * lines * 3.2, lines * 7, 1), 3)
    crest = ramp(0.57, 0.66, swell) * ramp(0, 0.03, depth)
    picture = mix(picture, rgb("#9be6f0"), np.where(up < 0, 0.5 * crest, 0))
    trough = ramp(0.43, 0.33, swell) * ramp(0, 0.05, depth)
    picture = mix(picture, rgb("#075a94"), np.where(up < 0, 0.32 * trough, 0))
    glint = ramp(0.68, 0.74, noise(flat(across * lines * 14, lines * 22, 5))) * ramp(0.36, 0.05, np.abs(across + 0.25))
    return mix(picture, rgb("#ffffff"), np.where(up < -0.002, 0.75 * glint * ramp(0.5, 0.02, depth), 0))


def with_boats(picture, across, up):
    for middle, size, code in BOATS:
        x, y = (across - middle) / size, (up + 0.16 * size) / size
        picture = paint(picture, np.minimum(0.52 - 0.4 * (0.2 - y) - np.abs(x), np.minimum(0.2 - y, y)) * size, rgb("#fffaf0"))
        picture = paint(picture, np.minimum(0.42 * (1.5 - y) - x, np.minimum(x - 0.03, y - 0.27)) * size, rgb(code))
        picture = paint(picture, np.minimum(0.33 * (1.3 - y) + x, np.minimum(-x - 0.03, y - 0.27)) * size, rgb("#f3fbff"))
        mirror = ramp(0.9, 0, np.abs(x) + 0.4 * np.abs(np.sin(60 * y))) * ramp(-0.9, -0.05, y) * (y < 0)
        picture = mix(picture, rgb("#e8fbff"), 0.45 * mirror)
    return picture


def make():
    down, across = places(WIDTH_PX, HEIGHT_PX)
    up = HORIZON - down
    picture = np.where((up > 0)[..., None], graded(SKY, down), graded(SEA, down))
    picture = with_clouds(picture, across, up)
    picture = with_headland(picture, across, up)
    picture = with_water(picture, across, up)
    return Backdrop(with_boats(picture, across, up))
