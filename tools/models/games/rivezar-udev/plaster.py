"""A sticking plaster that looks along +y, a little curled."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.pictures import rgb
from workshop.shapes import loft


def strip(s):
    x, z = s.at[:, 0], s.at[:, 2]
    holes = np.hypot((x * 18) % 1 - 0.5, (z * 18) % 1 - 0.5)
    colour = mix(rgb("#f3b27c"), rgb("#c9814e"), ramp(0.24, 0.14, holes))
    pad = np.maximum(np.abs(x) - 0.15, np.abs(z) - 0.13)
    return mix(colour, rgb("#fff3dd"), ramp(0.012, 0, pad))


def make():
    rings = []
    for x in np.linspace(-0.5, 0.5, 13):
        half = 0.19 * np.sqrt(max(0.02, 1 - max(0, abs(x) - 0.33) ** 2 / 0.17**2)) if abs(x) > 0.33 else 0.19
        lift = 0.09 - 0.36 * x * x
        rings.append([(x, lift + y, z) for y, z in ((0, -half), (0, half), (0.035, half * 0.94), (0.035, -half * 0.94))])
    model = Model(picture_px=256, shade_reach=0.05, unseen=())
    model.add(strip, loft(rings))
    return model
