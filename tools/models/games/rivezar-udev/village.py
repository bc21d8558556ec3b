"""A village over the green: thatched cottages and a church among trees, hills behind. Its foot is the green's own colour."""
import numpy as np

from workshop.maths import clouds, flat, mix, noise, ramp
from workshop.pictures import Backdrop, graded, places, rgb

WIDTH_PX, HEIGHT_PX = 2048, 760
#: As a share of the picture's height, from its top.
GROUND = 0.7
SKY = [(0, "#3f9bea"), (0.3, "#6dbbf5"), (0.58, "#bfe6fb"), (GROUND, "#f3fbee")]
#: Middle, half width, height of the walls and of the roof, and the colours of both.
COTTAGES = [
    (-1.16, 0.12, 0.075, 0.1, "#fff3dc", "#c99a52"), (-0.84, 0.1, 0.07, 0.085, "#ffd9c2", "#a9743f"),
    (-0.5, 0.085, 0.062, 0.08, "#fff3dc", "#b98545"), (0.36, 0.09, 0.066, 0.082, "#e9f0ff", "#b4824a"),
    (0.78, 0.115, 0.076, 0.1, "#fff3dc", "#c99a52"), (1.14, 0.1, 0.07, 0.085, "#ffe9a8", "#9c6a3a"),
]
CHURCH = 0.575


def lay(picture, inside, colour):
    """`inside` is above 0 within the shape, as a share of the picture's height."""
    return mix(picture, colour, ramp(-0.0009, 0.0009, inside))


def trees(picture, across, up, layer, base, reach, light, dark, pace):
    crowns = np.abs(np.sin(across * pace + 2.4 * noise(flat(across * 3, 0 * up, layer))))
    edge = base + reach * (0.45 + 0.6 * np.sqrt(crowns) + 0.5 * (clouds(flat(across * 30, up * 30, layer), 3) - 0.5))
    leaf = clouds(flat(across * 46, up * 46, layer + 1), 3) + 0.9 * (up - 0.75 * edge)
    return lay(picture, edge - up, mix(rgb(dark), rgb(light), ramp(0.32, 0.66, leaf)))


def cottage(picture, across, up, middle, half, wall, roof, plaster, thatch):
    x = (across - middle) / half
    walls = np.minimum(0.9 - np.abs(x), (wall - up) / half) * half
    shade = 1.03 - 0.2 * ramp(-0.3, 1, x)
    picture = lay(picture, walls, rgb(plaster) * shade[..., None])
    beams = np.minimum(walls, 0.0032 - np.abs(np.abs(x) - 0.86) * half)
    beams = np.maximum(beams, np.minimum(walls, 0.003 - np.abs(up - wall * 0.62)))
    picture = lay(picture, beams, rgb("#6b4226"))
    for place in (-0.48, 0.48):
        pane = np.minimum(0.15 - np.abs(x - place), (0.021 - np.abs(up - 0.52 * wall)) / half) * half
        picture = lay(picture, pane, rgb("#5b3a22"))
        picture = lay(picture, pane - 0.0028, rgb("#ffe58a"))
    door = np.minimum(0.13 - np.abs(x), (0.66 * wall - up) / half) * half
    picture = lay(picture, door, rgb("#c0392b"))
    chimney = np.minimum(0.013 - np.abs(across - middle - 0.5 * half), wall + roof * 1.02 - up)
    picture = lay(picture, np.where(up > wall, chimney, -1), rgb("#a8553a"))
    slope = wall + roof * np.clip(1.12 - np.abs(x), 0, 0.85) ** 0.8 - up
    eaves = up - wall + 0.014 + 0.004 * np.sin(60 * x)
    straw = 0.8 + 0.4 * noise(flat(across * 210, up * 40, middle))
    return lay(picture, np.minimum.reduce([slope, eaves, (1.12 - np.abs(x)) * half]), rgb(thatch) * straw[..., None])


def church(picture, across, up):
    x = across - CHURCH
    stone = rgb("#d8d2c4") * (0.88 + 0.2 * noise(flat(across * 70, up * 70)))[..., None]
    nave = np.minimum(0.1 - np.abs(x - 0.09), 0.085 - up)
    tower = np.minimum(0.034 - np.abs(x), 0.19 - up)
    gable = 1 - np.abs(x - 0.09) / 0.11
    roof = np.minimum.reduce([0.085 + 0.045 * gable - up, up - 0.08, 0.11 * gable])
    spire = np.minimum((0.36 - up) * 0.2 - np.abs(x), up - 0.188)
    picture = lay(lay(picture, nave, stone * 0.95), roof, rgb("#7c6a72"))
    picture = lay(lay(picture, tower, stone), spire, rgb("#6d7f96"))
    clock = 0.014 - np.hypot(x, up - 0.155)
    picture = lay(lay(picture, clock, rgb("#2b2b3a")), clock - 0.003, rgb("#ffe58a"))
    for place in (0.05, 0.09, 0.13):
        window = np.minimum(0.008 - np.abs(x - place), 0.06 - up - 60 * (x - place) ** 2)
        picture = lay(picture, np.where(up > 0.022, window, -1), rgb("#41608a"))
    return picture


def make():
    down, across = places(WIDTH_PX, HEIGHT_PX)
    up = GROUND - down
    picture = graded(SKY, down)
    puff = clouds(flat(across * 2.4, up * 6.2, 8.7), 5)
    picture = mix(picture, rgb("#ffffff"), 0.95 * ramp(0.54, 0.63, puff) * ramp(0.1, 0.26, up) * ramp(0.01, 0.09, down))
    for layer, height, light, dark in ((1, 0.2, "#b5dcb8", "#9dcdb4"), (2, 0.135, "#97cf7c", "#7dbb78")):
        hill = height * (0.6 + 0.42 * np.sin(across * (1.7 + layer) + 2 * layer) + 0.2 * np.sin(5 * across + layer))
        fields = np.floor(across * 7 + 3 * np.sin(up * 30 + layer)) % 2
        picture = lay(picture, np.maximum(hill, 0.05) - up, mix(rgb(dark), rgb(light), 0.35 * fields + 0.6 * ramp(0, height, up)))
    picture = trees(picture, across, up, 3.0, 0.03, 0.075, "#7dbf5e", "#4f9452", 13)
    picture = church(picture, across, up)
    for spec in COTTAGES:
        picture = cottage(picture, across, up, *spec)
    picture = trees(picture, across, up, 8.0, -0.016, 0.034, "#68b53e", "#2f7d34", 21)
    lawn = mix(rgb("#85cf4c"), rgb("#6fbf3c"), ramp(0, 0.1, -up)) * (0.94 + 0.12 * noise(flat(across * 90, up * 260, 1)))[..., None]
    return Backdrop(mix(picture, lawn, ramp(-0.0015, 0.0015, -up)))
