"""Night over the moor: stars, long lit clouds, blue hills one behind another, and a village with its lamps on. The scene
adds the moon itself, because it shows the picture more than once."""
import numpy as np

from workshop.maths import clouds, flat, mix, noise, ramp, scatter
from workshop.pictures import Backdrop, graded, places, rgb

WIDTH_PX, HEIGHT_PX = 2400, 900
#: As a share of the picture's height, from its top.
HORIZON = 0.72
SKY = [(0, "#0e1450"), (0.25, "#232a80"), (0.45, "#4a45a6"), (0.6, "#8f5fb4"), (0.68, "#d9839f"), (HORIZON, "#ffb48a")]
HILLS = [(0.115, 2.1, "#6a56a2", "#8d6cb0"), (0.075, 3.4, "#4a3f86", "#66519a"), (0.042, 5.2, "#2f2b66", "#453a7c")]


def with_stars(picture, across, up):
    cell = 34.0
    x, y = across * cell, up * cell
    i, j = np.floor(x), np.floor(y)
    near = np.hypot(x - i - 0.2 - 0.6 * scatter(i, j, 1), y - j - 0.2 - 0.6 * scatter(i, j, 2))
    size = 0.03 + 0.06 * scatter(i, j, 3) ** 4
    shines = (scatter(i, j, 4) < 0.4) * ramp(0.12, 0.4, up)
    return mix(picture, rgb("#fff8e6"), ramp(size, 0.4 * size, near) * shines)


def with_clouds(picture, across, up):
    for layer, height, deep, cover in ((1, 0.3, 0.05, 0.56), (2, 0.2, 0.04, 0.55), (3, 0.12, 0.026, 0.56)):
        y = (up - height) / deep
        thick = clouds(flat(across * 3.6, y * 0.8, layer * 6.1), 5) - cover + 0.16 - 0.17 * y * y
        colour = mix(rgb("#5b4fa8"), rgb("#ffc2a8"), ramp(0.6, -0.8, y))
        picture = mix(picture, colour, 0.8 * ramp(0, 0.1, thick))
    return picture


def with_hills(picture, across, up):
    for layer, (reach, grain, dark, light) in enumerate(HILLS):
        ridge = reach * (0.35 + 0.95 * clouds(flat(across * grain, 0 * up, layer + 2), 3))
        colour = mix(rgb(light), rgb(dark), ramp(0, reach, up))
        colour = colour * (0.92 + 0.16 * noise(flat(across * 70, up * 200, layer)))[..., None]
        picture = mix(picture, colour, ramp(-0.001, 0.001, ridge - up))
    # A village in the fold of the hills.
    number = np.floor(across * 90)
    home = (np.abs(across - 0.42) < 0.12) | (np.abs(across + 0.95) < 0.08)
    y = 0.012 + 0.02 * scatter(number, 7)
    lamp = np.hypot(across * 90 - number - 0.5, (up - y) * 90)
    return mix(picture, rgb("#ffd878"), home * (scatter(number, 3) < 0.75) * ramp(0.3, 0.1, lamp))


def make():
    down, across = places(WIDTH_PX, HEIGHT_PX)
    up = HORIZON - down
    sky = graded(SKY, down)
    picture = with_hills(with_clouds(with_stars(sky, across, up), across, up), across, up)
    moor = mix(rgb("#3c3272"), rgb("#221f4a"), ramp(0, 0.2, -up))
    return Backdrop(mix(picture, moor, ramp(0.0008, -0.0008, up)))
