"""A gold cup with two handles on a dark foot."""
import numpy as np

from workshop.model import Model
from workshop.paints import metal, plain
from workshop.shapes import lathe, tube

GOLD = metal("#f2b52e", "#fff6cf")


def make():
    model = Model(picture_px=256, shade_reach=0.2)
    model.add(plain("#2a1f1c"), lathe([(0.3, 0), (0.3, 0.16), (0.22, 0.2), (0, 0.2)], 18))
    model.add(GOLD, lathe([(0.2, 0.2), (0.07, 0.3), (0.055, 0.5), (0.1, 0.56), (0.26, 0.72), (0.34, 1.0), (0.36, 1.3), (0.31, 1.3), (0.27, 0.95), (0, 0.72)], 20))
    for side in (-1, 1):
        around = np.linspace(-1.9, 1.9, 9)
        path = np.column_stack([side * (0.3 + 0.2 * np.cos(around)), 1.0 + 0.2 * np.sin(around), np.zeros(9)])
        model.add(GOLD, tube(path, 0.032, 6))
    return model
