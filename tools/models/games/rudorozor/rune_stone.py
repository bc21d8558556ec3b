"""A worn tablet, 1 high, with a smooth face for its rune. Grey: the rune's colour comes from the scene."""
import numpy as np

from workshop.clay import fire, soft_max
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.paints import shaded
from workshop.pictures import rgb

HALF, THICK = (0.4, 0.48), 0.09


def tablet(points):
    x, y, z = points[:, 0], points[:, 1] - 0.5, points[:, 2]
    # A square with very round corners, narrower at its head.
    wide = HALF[0] * (1 - 0.1 * (y + 0.5))
    around = (np.abs(x / wide) ** 3.4 + np.abs(y / HALF[1]) ** 3.4) ** (1 / 3.4)
    edge = (around - 1) * 0.4 + 0.03 * (noise(points * 6) - 0.5)
    face = np.abs(z) - THICK * (1 - 0.25 * ramp(0.6, 1, around))
    rim = 0.016 * ramp(0.05, 0.02, np.abs(around - 0.84)) * (z > 0)
    chips = 0.02 * ramp(0.62, 0.75, noise(points * 9 + 5)) * ramp(0.75, 0.95, around)
    return soft_max(edge, face + rim, 0.05) + chips


def paint(s):
    x, y = s.local[:, 0], s.local[:, 1] - 0.5
    around = (np.abs(x / HALF[0]) ** 3.4 + np.abs(y / HALF[1]) ** 3.4) ** (1 / 3.4)
    colour = shaded(rgb("#e2dfe9"), 0.62 + 0.6 * clouds(s.at * 6, 3))
    return mix(colour, rgb("#6d6480"), 0.7 * ramp(0.06, 0.02, np.abs(around - 0.84)) * (s.normal[:, 2] > 0.3))


def make():
    model = Model(picture_px=256, shade_reach=0.1, unseen=())
    model.add(paint, fire(tablet, (-0.5, -0.05, -0.16), (0.5, 1.05, 0.16), 0.016, 900))
    return model
