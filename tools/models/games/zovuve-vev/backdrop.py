"""The bay after sunset: a violet sky with its first stars, cloud banks that still glow from below, and a far shore with
lights in its windows."""
import numpy as np

from workshop.maths import clouds, mix, noise, ramp, scatter
from workshop.pictures import Backdrop, graded, places, rgb

WIDTH_PX, HEIGHT_PX = 2400, 800
#: As a share of the picture's height, from its top.
HORIZON = 0.72
SKY = [(0, "#150f3d"), (0.2, "#2c1f63"), (0.4, "#5c3484"), (0.55, "#a34a80"), (0.64, "#e8765f"), (0.69, "#ffab5e"), (HORIZON, "#ffd48a")]
#: Where the sun went down, from the middle.
GLOW_AT = 0.32


def spread(x, y, layer):
    return np.stack([x, y, np.full_like(x, layer)], axis=-1)


def with_stars(picture, across, up):
    cell = 0.021
    i, j = np.floor(across / cell), np.floor(up / cell)
    luck = scatter(i, j, 1)
    x = (across / cell) % 1 - 0.2 - 0.6 * scatter(i, j, 2)
    y = (up / cell) % 1 - 0.2 - 0.6 * scatter(i, j, 3)
    size = 0.05 + 0.07 * scatter(i, j, 4)
    star = ramp(size, 0.4 * size, np.hypot(x, y)) * (luck < 0.3) * ramp(0.2, 0.5, up)
    # None at the top edge, which the scene draws on and on.
    return mix(picture, rgb("#fff2d8"), 0.9 * star * ramp(HORIZON - 0.01, HORIZON - 0.06, up))


def with_banks(picture, across, up):
    """Flat-bottomed, longer and thinner towards the horizon."""
    near_glow = np.exp(-((across - GLOW_AT) ** 2) / 0.7)
    for layer, (height, deep, cover) in enumerate(((0.5, 0.07, 0.6), (0.33, 0.055, 0.57), (0.2, 0.04, 0.56), (0.1, 0.022, 0.57))):
        y = (up - height) / deep
        run = across * 0.2 / deep
        thick = clouds(spread(run, 0.9 * y, 3.1 * layer), 5) - cover + 0.2 - 0.17 * y * y
        under = clouds(spread(run, 0.9 * (y - 0.5), 3.1 * layer), 5) - cover + 0.2 - 0.17 * (y - 0.5) ** 2
        lit = ramp(0, 0.14, thick - under) * (0.25 + 0.75 * near_glow)
        colour = mix(rgb("#47307a"), rgb("#ff8466"), lit)
        picture = mix(picture, mix(colour, rgb("#ffd690"), 0.6 * lit * near_glow), 0.85 * ramp(0, 0.11, thick))
    return picture


def with_shore(picture, across, up):
    for row, (tall, code, foot) in enumerate(((0.13, "#7d4482", "#c56a7c"), (0.075, "#3a2862", "#5e3a74"))):
        ridge = tall * (0.25 + clouds(spread(across * (2.1 + row), 0 * up, row + 4), 4) * ramp(0.1, 0.9, np.abs(across - 0.22)))
        picture = mix(picture, mix(rgb(foot), rgb(code), ramp(0, 0.05, up)), ramp(-0.0015, 0.0015, ridge - up))
    # A village on the right and a few houses on the left.
    number = np.floor(across * 70)
    x = (across * 70) % 1
    for floor in range(3):
        home = (scatter(number, floor, 9) < 0.5) & (clouds(spread(across * 4, 0 * up, 21), 2) > 0.55) & (np.abs(across - 0.22) > 0.3) & (ridge > 0.013 * (floor + 1.4))
        pane = (np.abs(x - 0.5) < 0.13) & (np.abs(up - 0.008 - 0.013 * floor) < 0.0027)
        picture = mix(picture, rgb("#ffdc86"), (home & pane).astype(float))
    return picture


def make():
    down, across = places(WIDTH_PX, HEIGHT_PX)
    up = HORIZON - down
    sky = graded(SKY, down)
    glow = np.exp(-((across - GLOW_AT) ** 2) / 0.16 - (up / 0.2) ** 2)
    sky = mix(with_stars(sky, across, up), rgb("#fff0b8"), 0.75 * glow)
    sky = with_shore(with_banks(sky, across, up), across, up)
    sea = mix(rgb("#a8587c"), rgb("#2c2560"), ramp(0, -0.2, up)) * (0.9 + 0.2 * noise(spread(across * 40, up * 200, 1)))[..., None]
    return Backdrop(np.where((up > 0)[..., None], sky, sea))
