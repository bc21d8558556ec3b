"""Fair weather over a far sea, with islands on the horizon. Its foot is the lagoon's own turquoise."""
import numpy as np

from workshop.maths import clouds, flat, mix, noise, ramp
from workshop.pictures import Backdrop, graded, places, rgb

WIDTH_PX, HEIGHT_PX = 2016, 864
#: As a share of the picture's height, from its top.
HORIZON = 0.55
SKY = [(0, "#2f7fd6"), (0.2, "#4f9fe6"), (0.38, "#86c8f2"), (0.5, "#c9ecf8"), (HORIZON, "#f6f3dc")]
SEA = [(HORIZON, "#bfe8ec"), (0.575, "#7fd0d8"), (0.66, "#45bac6"), (0.82, "#2fabba"), (1, "#2fabba")]
SUN_AT = (0.62, 0.2)


def heaps(across, down, layer, base, size):
    """Flat-footed cumulus, standing on the row `base`: how thick, 0 and up."""
    up = (base - down) / size
    puffs = clouds(flat(across / size * 0.55, up * 0.8, layer), 5)
    crowd = noise(flat(across / size * 0.19, 0 * down, layer + 9.3))
    return puffs + 0.62 * crowd - 0.36 * np.abs(up - 0.42) - 0.72 - 1.4 * ramp(0.12, -0.05, up)


def with_clouds(picture, across, down):
    for layer, base, size in ((1.5, 0.52, 0.07), (4.5, 0.47, 0.13), (8.5, 0.36, 0.24)):
        thick = heaps(across, down, layer, base, size)
        toward_sun = heaps(across + 0.16 * size, down - 0.2 * size, layer, base, size)
        lit = ramp(-0.03, 0.16, thick - toward_sun)
        colour = mix(rgb("#a9c6e4"), rgb("#ffffff"), 0.35 + 0.65 * lit)
        colour = mix(colour, rgb("#fff0cf"), 0.35 * ramp(0.25, 0.5, down))
        picture = mix(picture, colour, ramp(0, 0.075, thick) * (0.75 + 0.25 * min(1, size * 6)))
    return picture


def with_islands(picture, across, down):
    """Two ranges of hills, the farther one bluer."""
    for layer, reach, tint, foot in ((2.5, 0.05, "#8fbfd2", "#b5dbe0"), (6.5, 0.034, "#4f9a86", "#9fd0b4")):
        where = ramp(0.54, 0.72, noise(flat(across * 1.9 + layer, 0 * down, layer)))
        hills = where * reach * (0.35 + 0.9 * clouds(flat(across * 13, 0 * down, layer + 3), 4))
        up = HORIZON - down
        leaves = 0.86 + 0.28 * noise(flat(across * 300, down * 300, layer))
        colour = mix(rgb(foot), rgb(tint), ramp(0, 0.02, up)) * leaves[..., None]
        picture = mix(picture, colour, (up > 0) * ramp(-0.0015, 0.0015, hills - up))
    return picture


def make():
    down, across = places(WIDTH_PX, HEIGHT_PX)
    sky = graded(SKY, down)
    glare = np.hypot(across - SUN_AT[0], down - SUN_AT[1])
    sky = mix(sky, rgb("#fff6d6"), 0.8 * np.exp(-glare / 0.13))
    sky = with_islands(with_clouds(sky, across, down), across, down)
    sea = graded(SEA, down)
    depth = np.maximum(down - HORIZON, 1e-4)
    ripple = noise(flat(across / depth * 1.1, 0.9 / depth, 3.1))
    path = np.exp(-((across - SUN_AT[0]) / (0.05 + 0.9 * depth)) ** 2)
    sea = mix(sea, rgb("#ffffff"), ramp(0.72, 0.9, ripple) * (0.22 + 0.6 * path) * ramp(0.35, 0.05, depth))
    return Backdrop(mix(sky, sea, ramp(HORIZON - 0.0012, HORIZON + 0.0012, down)))
