"""The handset of the banker's telephone."""
import numpy as np

from workshop.model import Model
from workshop.shapes import lathe, tube

from ._palette import GOLD, RIBBON


def make():
    model = Model(picture_px=128, shade_reach=0.1, unseen=())
    x = np.linspace(-0.36, 0.36, 9)
    model.add(RIBBON, tube(np.column_stack([x, 0.12 - 0.7 * x**2, 0 * x]), 0.055, 8))
    for side in (-1, 1):
        model.add(RIBBON, lathe([(0.05, 0.1), (0.09, 0.04), (0.12, -0.05), (0, -0.05)], 12).at(side * 0.34, 0))
        model.add(GOLD, lathe([(0.1, -0.045), (0.1, -0.065), (0, -0.065)], 12).at(side * 0.34, 0))
    return model
