"""The sky over the roofs, half an hour before anybody should be up: stars, and hills with a few last lights. Screens add
the moon themselves, because they show the picture more than once."""
import numpy as np

from workshop.maths import clouds, flat, mix, noise, ramp, scatter
from workshop.pictures import Backdrop, graded, places, rgb

WIDTH_PX, HEIGHT_PX = 2048, 800
#: As a share of the picture's height, from its top.
GROUND = 0.86
SKY = [(0, "#0c1038"), (0.3, "#1d2262"), (0.56, "#3a3a8c"), (0.74, "#6a56a8"), (GROUND, "#b07ab0")]


def stars(picture, across, up):
    """None at the very top, which goes on as it ends."""
    for layer, cell, most in ((1, 0.032, 0.0022), (2, 0.07, 0.0036)):
        i, j = np.floor(across / cell), np.floor(up / cell)
        x = across / cell - i - 0.2 - 0.6 * scatter(i, j, layer)
        y = up / cell - j - 0.2 - 0.6 * scatter(i, j, layer + 5)
        size = most * (0.4 + 0.8 * scatter(i, j, layer + 9)) / cell
        picture = mix(picture, rgb("#fff6dc"), ramp(size, 0.35 * size, np.hypot(x, y)) * ramp(0.18, 0.5, up) * ramp(GROUND - 0.02, GROUND - 0.12, up) * (scatter(i, j, layer + 3) < 0.6))
    return picture


def hills(picture, across, up):
    for layer, height, code, foot in ((1, 0.2, "#4f4a92", "#7f66a4"), (2, 0.12, "#343374", "#54508c")):
        ridge = height * (0.55 + 0.3 * np.sin(across * (2.1 + layer) + 3 * layer) + 0.5 * clouds(flat(across * 3, 0 * up, layer), 4))
        trees = 0.008 * noise(flat(across * 170, 0 * up, layer))
        colour = mix(rgb(foot), rgb(code), ramp(0, height, up))
        picture = mix(picture, colour, ramp(-0.0014, 0.0014, ridge + trees - up))
        i, j = np.floor(across / 0.02), np.floor(up / 0.014)
        lamp = np.hypot((across / 0.02 - i - 0.5) * 1.4, up / 0.014 - j - 0.5)
        awake = (scatter(i, j, layer) < 0.1) & (up < ridge - 0.012) & (up > 0.01)
        picture = mix(picture, rgb("#ffcf6a"), ramp(0.28, 0.14, lamp) * awake)
    return picture


def roofs(picture, across, up):
    """Two rows of gables at the foot of the hills, with somebody awake in most of them."""
    for row, wide, tall, wall, slate in ((1, 0.1, 0.15, "#4a4488", "#37357a"), (2, 0.135, 0.105, "#5a4d8c", "#2f2f6c")):
        house = np.floor(across / wide + 0.4 * row)
        x = across / wide + 0.4 * row - house - 0.5
        top = tall * (0.75 + 0.4 * scatter(house, row))
        gable = scatter(house, row, 5) < 0.55
        ridge = top + np.where(gable, 0.06 * (1 - 2 * np.abs(x)), 0.036 * ramp(0.5, 0.42, np.abs(x)))
        tint = 0.85 + 0.35 * scatter(house, row, 9)
        inside = ramp(-0.0012, 0.0012, ridge - up) * (up > 0)
        picture = mix(picture, rgb(slate) * tint[..., None], inside)
        walls = ramp(-0.0012, 0.0012, top - np.where(gable, 0, 0.012) - up) * (np.abs(x) < 0.47) * (up > 0)
        picture = mix(picture, rgb(wall) * tint[..., None], walls)
        chimney = (np.abs(x - 0.24) < 0.045) & (up < top + 0.066) & (up > top)
        picture = mix(picture, rgb(slate), chimney)
        column, storey = np.round(x / 0.3), np.floor(up / 0.046)
        pane = (np.abs(x - 0.3 * column) < 0.07) & (np.abs(up / 0.046 - storey - 0.55) < 0.27) & (np.abs(column) < 2)
        awake = scatter(column + 5 * house, storey, row) < 0.62
        lit = pane & (up < top - 0.02) & (up > 0.008)
        picture = mix(picture, rgb("#27275c"), lit)
        picture = mix(picture, mix(rgb("#ffb94a"), rgb("#ffe39a"), scatter(house, column, storey)), lit & awake)
    return picture


def make():
    down, across = places(WIDTH_PX, HEIGHT_PX)
    up = GROUND - down
    picture = graded(SKY, down)
    picture = stars(picture, across, up)
    for height, deep in ((0.5, 0.05), (0.34, 0.035)):
        y = (up - height) / deep
        bank = clouds(flat(across * 2.2, y * 0.8, height * 9), 5) - 0.42 - 0.16 * y * y
        picture = mix(picture, rgb("#6f68b8"), 0.55 * ramp(0, 0.16, bank))
    picture = roofs(hills(picture, across, up), across, up)
    return Backdrop(mix(picture, rgb("#2a2c5e"), ramp(-0.0015, 0.0015, -up)))
