"""The lid of a box, with a bow on it. Its hinge is at the back of its underside."""
import numpy as np

from workshop.model import Model
from workshop.shapes import box, sphere, tube

from ._palette import GOLD, RIBBON, ribboned


def loop(side):
    around = np.linspace(0.25, 2 * np.pi - 0.25, 11)
    return np.column_stack([side * (0.17 - 0.15 * np.cos(around)), 0.28 + 0.085 * np.sin(around), 0.02 * np.sin(2 * around)])


def make():
    model = Model(picture_px=256, shade_reach=0.2, unseen=())
    model.add(ribboned(GOLD), box(0.98, 0.18, 0.74, 0.025).at(0, 0.09))
    for side in (-1, 1):
        model.add(RIBBON, tube(loop(side), 0.036, 5))
        model.add(RIBBON, tube([(0, 0.27, 0), (side * 0.13, 0.2, 0.12), (side * 0.2, 0.2, 0.25)], (0.03, 0.035, 0.02), 5))
    model.add(RIBBON, sphere(0.055, 6).at(0, 0.27))
    return model
