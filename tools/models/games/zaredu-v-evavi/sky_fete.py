"""A village fete in July: striped tents and bunting before a line of trees. Its foot is the lawn's own green."""
import numpy as np

from workshop.maths import clouds, flat, mix, noise, ramp
from workshop.pictures import Backdrop, graded, places, rgb

WIDTH_PX, HEIGHT_PX = 2352, 1008
#: As a share of the picture's height, from its top.
GROUND = 0.665
SKY = [(0, "#4aa3ef"), (0.25, "#62b3f3"), (0.5, "#a9dbf8"), (GROUND, "#e6f6f4")]
#: Middle, half width, height of the walls and of the roof, and the stripes' colour.
TENTS = [
    (-0.92, 0.13, 0.062, 0.085, "#e3342f"), (-0.6, 0.085, 0.048, 0.06, "#2f8fe6"), (-0.28, 0.065, 0.04, 0.05, "#f2a51a"),
    (0.3, 0.075, 0.042, 0.055, "#3da35a"), (0.62, 0.1, 0.052, 0.07, "#e3342f"), (0.97, 0.14, 0.066, 0.09, "#2f8fe6"),
]
FLAGS = ["#e3342f", "#ffd034", "#2f8fe6", "#ffffff", "#3da35a", "#ff7fb0"]


def paint(picture, shape, colour):
    return mix(picture, colour, ramp(-0.0008, 0.0008, shape))


def with_trees(picture, across, up):
    for layer, reach, light, dark in ((2.5, 0.15, "#8fc79a", "#5f9f80"), (6.5, 0.1, "#5fb04a", "#2f7a3c")):
        crowns = 0.55 + 0.45 * np.abs(np.sin(across * (9 + layer) + 3 * noise(flat(across * 4, 0 * up, layer))))
        top = reach * (crowns + 0.35 * (clouds(flat(across * 40, up * 40, layer), 3) - 0.5))
        leaf = clouds(flat(across * 55, up * 55, layer + 1), 3)
        colour = mix(rgb(dark), rgb(light), ramp(0.35, 0.65, leaf + 0.9 * (up - 0.6 * top)))
        picture = paint(picture, np.where(up > -0.01, top - up, -1), colour)
    return picture


def with_tents(picture, across, up):
    for middle, half, wall, roof, code in TENTS:
        x = (across - middle) / half
        stripe = np.floor((x + 1) * 4) % 2
        cloth = np.where(stripe[..., None] > 0, rgb(code), rgb("#fffaf0")) * (1.04 - 0.22 * ramp(-0.2, 1, x))[..., None]
        scallop = 0.007 * np.abs(np.sin((x + 1) * 4 * np.pi))
        sides = np.minimum(1 - np.abs(x), wall - up) * half
        picture = paint(picture, np.where(up > -0.004, sides, -1), cloth * 0.86)
        door = np.minimum(0.16 - 0.8 * np.maximum(0, up / wall - 0.3) ** 2 - np.abs(x), 0.85 * wall - up)
        picture = paint(picture, np.where(up > -0.004, door * half, -1), rgb("#5a3d33"))
        slope = wall + roof * np.clip(1 - np.abs(x) / 1.08, 0, 1) ** 1.25
        picture = paint(picture, np.minimum.reduce([slope - up, up - wall + scallop + 0.004, (1.08 - np.abs(x)) * half]), cloth)
        pole = np.minimum(0.0016 - np.abs(across - middle), np.minimum(wall + roof + 0.03 - up, up - wall - roof + 0.004))
        picture = paint(picture, pole, rgb("#fffaf0"))
        pennant = np.minimum(0.008 * (1 - (across - middle) / 0.028) - np.abs(up - wall - roof - 0.021), across - middle)
        picture = paint(picture, pennant, rgb(code))
    return picture


def with_bunting(picture, across, up):
    for base, dip, span, shift in ((0.235, 0.045, 0.62, 0.0), (0.2, 0.035, 0.48, 0.21)):
        t = (across + shift) / span
        share = t - np.floor(t)
        line = base - dip * 4 * share * (1 - share)
        picture = paint(picture, 0.0013 - np.abs(up - line), rgb("#fffaf0"))
        place = share * 14
        within = np.abs(place - np.floor(place) - 0.5)
        drop = line - up
        flag = np.minimum(0.4 * (1 - drop / 0.03) - within, 1) * 0.02
        colours = np.array([rgb(code) for code in FLAGS])[((np.floor(place) + 5 * np.floor(t)) % len(FLAGS)).astype(int)]
        picture = paint(picture, np.where(drop > 0, flag, -1), colours)
    return picture


def make():
    down, across = places(WIDTH_PX, HEIGHT_PX)
    up = GROUND - down
    picture = graded(SKY, down)
    puff = clouds(flat(across * 2.6, up * 6.5, 4.2), 5)
    white = ramp(0.53, 0.66, puff) * ramp(0.05, 0.14, down) * ramp(0.12, 0.24, up)
    picture = mix(picture, rgb("#ffffff"), 0.92 * white)
    picture = with_bunting(with_tents(with_trees(picture, across, up), across, up), across, up)
    lawn = mix(rgb("#7ccf3e"), rgb("#58ad26"), ramp(0, 0.12, -up)) * (0.94 + 0.12 * noise(flat(across * 90, up * 260, 1)))[..., None]
    return Backdrop(mix(picture, lawn, ramp(-0.0015, 0.0015, -up)))
