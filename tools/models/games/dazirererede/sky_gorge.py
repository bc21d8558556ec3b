"""The backdrop: peaks standing in a sea of mist under a low sun. Its foot is the scene's haze colour."""
import numpy as np

from workshop.maths import clouds, flat, mix, noise, ramp, unit
from workshop.pictures import Backdrop, graded, rgb

WIDTH_PX, HEIGHT_PX = 2352, 1008
#: As shares of the picture's height, from its top.
HORIZON, SUN_AT = 0.41, (0.0, 0.335)
FOCAL = 1.5
EYE_HEIGHT = 5.0
HAZE = rgb("#f4b8a2")
#: The top rows are one flat colour, because a tall screen stretches them upwards.
SKY = [(0.035, "#5580cc"), (0.14, "#6f92d8"), (0.235, "#b7a6d6"), (0.3, "#f7b9ac"), (0.36, "#ffd6a0"), (HORIZON, "#fccaa4")]


def sky(across, down):
    picture = graded(SKY, down)
    to_sun = np.hypot(across - SUN_AT[0], (down - SUN_AT[1]) * 1.5)
    picture = mix(picture, rgb("#fff3c8"), 0.9 * np.exp(-to_sun / 0.12) * ramp(0.035, 0.2, down))

    def cover(lift):
        distance = 1 / (HORIZON + 0.16 - np.minimum(down - lift, HORIZON))
        return clouds(flat(across * distance * 1.5 + 20, distance * 2.3, 3.5), 5)

    thickness = cover(0)
    cloud = mix(rgb("#c79ac0"), rgb("#fff0d4"), ramp(-0.05, 0.04, thickness - cover(-0.006)))
    return mix(picture, cloud, 0.85 * ramp(0.52, 0.64, thickness) * ramp(0.04, 0.11, down) * ramp(HORIZON, 0.3, down))


def relief(x, z):
    """Sharp ridges, sinking towards the gorge that runs away down the middle."""
    height, weight = 0, 1.0
    for octave in range(6):
        ridge = 1 - np.abs(2 * noise(flat(x, z, 5.5 * octave) * (0.105 * 2.1**octave) + 9.1) - 1)
        height = height + weight * ridge**2
        weight = weight * (0.24 + 0.26 * ridge)
    banks = ramp(0.0, 1.0, np.abs(x + 1.5 * np.sin(z * 0.16)) / (2.5 + 0.2 * z))
    return height * (1.3 + 3.3 * banks + 0.045 * z) * ramp(9, 20, z) - 1.5


def land(across):
    """For each slice of distance and each column: the picture row it reaches up to, and its colour."""
    z, slope = np.meshgrid(np.geomspace(9, 110, 1300), across / FOCAL, indexing="ij")
    x = slope * z
    height = relief(x, z)
    by_x = np.gradient(height, axis=1) / np.gradient(x, axis=1)
    by_z = np.gradient(height, axis=0) / np.gradient(z, axis=0) - by_x * slope
    normal = unit(np.stack([-by_x, np.ones_like(x), -by_z], axis=-1))

    speckle = clouds(flat(x, z) * 2.2, 3)
    ground = mix(rgb("#c9917a"), rgb("#4f8050"), ramp(0.62, 0.8, normal[..., 1] + 0.4 * (speckle - 0.5)) * ramp(4.6, 3.2, height))
    ground = mix(ground, rgb("#ffffff"), ramp(5.6, 6.1, height + 2 * normal[..., 1] + speckle - 1.8))
    sunlit = ramp(0.1, 0.8, normal @ unit((-0.8, 0.5, -0.1)))
    colour = ground * mix(rgb("#7c7cc0"), 1.15 * rgb("#ffe2b8"), sunlit)
    colour = mix(colour, mix(rgb("#a898cf"), rgb("#f8c6ae"), ramp(35, 115, z)), 1 - np.exp(-z / 62))
    billow = clouds(flat(x * 0.5, z * 0.35, 8), 4)
    mist = mix(HAZE, rgb("#ffe0c4"), ramp(0.4, 0.75, billow) * ramp(10, 20, z))
    colour = mix(colour, mist, ramp(1.6 + 0.02 * z, 0, height - 1.2 * (billow - 0.5) * ramp(0, 1, height)))
    return HORIZON + FOCAL * (EYE_HEIGHT - np.maximum(height, 0)) / z, colour


def make():
    across = (np.arange(WIDTH_PX) - WIDTH_PX / 2) / HEIGHT_PX
    # Twice the rows, averaged at the end, smooth the skyline.
    down = np.arange(2 * HEIGHT_PX) / (2 * HEIGHT_PX)
    picture = np.repeat(sky(*np.meshgrid(across, down[::2])), 2, axis=0)
    tops, colours = land(across)
    skyline = np.minimum.accumulate(tops, axis=0)
    for column in range(WIDTH_PX):
        slices = np.searchsorted(-skyline[:, column], -down)
        hit = slices < len(skyline)
        picture[hit, column] = colours[slices[hit], column]
    picture = mix(picture, HAZE, ramp(0.72, 0.97, down)[:, None] + 0 * across)
    return Backdrop((picture[::2] + picture[1::2]) / 2)
