"""Sundown over the harbour mouth: glowing cloud banks, and headlands with the town's first lights. The scene adds the
sun itself, because it shows the picture more than once."""
import numpy as np

from workshop.maths import clouds, flat, mix, noise, ramp, scatter
from workshop.pictures import Backdrop, graded, places, rgb

WIDTH_PX, HEIGHT_PX = 2400, 900
#: As a share of the picture's height, from its top.
HORIZON = 0.61
SKY = [(0, "#3a2f63"), (0.14, "#62427a"), (0.3, "#a9567f"), (0.43, "#e37a62"), (0.54, "#ffb05c"), (HORIZON, "#ffe0a0")]
SEA = [(HORIZON, "#f2b87a"), (0.64, "#b27f86"), (0.74, "#4d6d88"), (1, "#2b5570")]
#: Where the clouds are brightest.
SUN_AT = -0.42


def with_clouds(picture, across, up):
    """Long banks, violet above and lit from below, closer together towards the horizon."""
    for layer, height, deep, cover in ((1, 0.46, 0.1, 0.5), (2, 0.33, 0.075, 0.56), (3, 0.2, 0.05, 0.58), (4, 0.1, 0.026, 0.6)):
        y = (up - height) / deep
        stretch = 0.45 / deep
        puffs = clouds(flat(across * stretch * 0.42, y * 0.9, layer * 7.7), 5)
        thick = puffs - cover + 0.2 - 0.16 * y * y
        below = clouds(flat(across * stretch * 0.42, (y - 0.35) * 0.9, layer * 7.7), 5) - cover + 0.2 - 0.16 * (y - 0.35) ** 2
        lit = ramp(-0.02, 0.12, thick - below) * np.exp(-np.abs(across - SUN_AT) / 1.1)
        colour = mix(rgb("#6d4478"), rgb("#ff9f62"), 0.2 + 0.8 * lit)
        colour = mix(colour, rgb("#ffe6a8"), 0.7 * lit * np.exp(-np.abs(across - SUN_AT) / 0.3))
        picture = mix(picture, colour, 0.9 * ramp(0, 0.1, thick))
    return picture


def with_headlands(picture, across, up):
    """They leave the way to the open sea free."""
    for far, gap, reach, code, foot in ((1, 0.34, 0.085, "#94577a", "#d78a7c"), (0, 0.62, 0.15, "#3f3257", "#7a5470")):
        away = np.abs(across - 0.05) - gap
        ridge = reach * ramp(0, 0.75, away) * (0.55 + 0.75 * clouds(flat(across * 3.1, 0 * up, far + 5), 4))
        trees = 0.006 * noise(flat(across * 210, 0 * up, far))
        colour = mix(rgb(foot), rgb(code), ramp(0, 0.05, up))
        picture = mix(picture, colour, ramp(-0.0012, 0.0012, ridge + trees - up) * (up > 0) * (away > 0))
        if far:
            continue
        # Rows of houses near the water: dark gables, and windows where somebody is at home.
        for row, base in enumerate((0.0, 0.016, 0.034)):
            number = np.floor(across * 62 + 0.37 * row)
            x = across * 62 + 0.37 * row - number - 0.5
            tall = 0.014 + 0.012 * scatter(number, row)
            roof = tall + 0.009 * (1 - 2 * np.abs(x))
            stands = (scatter(number, row, 3) < 0.72) & (ridge > base + 0.022) & (away > 0.1)
            body = stands & (up > base) & (up < base + roof) & (np.abs(x) < 0.46)
            wall = mix(rgb("#5b4468"), rgb("#8a5f74"), scatter(number, row, 5))
            wall = np.where((up > base + tall)[..., None], rgb("#33264a"), wall)
            picture = np.where(body[..., None], wall, picture)
            pane = (np.abs(np.abs(x) - 0.2) < 0.085) & (np.abs(up - base - 0.55 * tall) < 0.0028)
            home = scatter(number, row, np.where(x > 0, 8, 9)) < 0.6
            picture = np.where((body & pane & home)[..., None], rgb("#ffdf86"), picture)
    return picture


def make():
    down, across = places(WIDTH_PX, HEIGHT_PX)
    up = HORIZON - down
    sky = with_headlands(with_clouds(graded(SKY, down), across, up), across, up)
    depth = np.maximum(-up, 1e-4)
    ripple = noise(flat(across / depth * 1.3, 1.1 / depth, 2))
    sea = mix(graded(SEA, down), rgb("#fff0c0"), 0.2 * ramp(0.5, 0.8, ripple))
    return Backdrop(mix(sky, sea, ramp(0.0008, -0.0008, up)))
