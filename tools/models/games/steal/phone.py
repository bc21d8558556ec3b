"""The banker's telephone, without its handset."""
import numpy as np

from workshop.model import DOWN, Model
from workshop.paints import where
from workshop.shapes import box, lathe, loft

from ._palette import CREAM, DARK, GOLD, RIBBON


def ring(width, depth, y, z=0):
    corners = [(-1, -0.7), (-0.8, -1), (0.8, -1), (1, -0.7), (1, 0.7), (0.8, 1), (-0.8, 1), (-1, 0.7)]
    return [(x * width / 2, y, z + side * depth / 2) for x, side in corners]


def make():
    model = Model(picture_px=256, shade_reach=0.2, unseen=(DOWN,))
    model.add(RIBBON, loft([ring(0.78, 0.66, 0), ring(0.78, 0.66, 0.08), ring(0.5, 0.34, 0.34, -0.06), ring(0.42, 0.24, 0.42, -0.08)], 0.02))
    for x in (-0.2, 0.2):
        model.add(GOLD, box(0.07, 0.12, 0.26, 0.01).at(x, 0.45, -0.08))
    holes = where(
        lambda s: (np.abs(np.hypot(s.local[:, 0], s.local[:, 2]) - 0.115) < 0.03) & (np.sin(5 * np.arctan2(s.local[:, 0], s.local[:, 2])) > 0),
        DARK, CREAM,
    )
    model.add(holes, lathe([(0.17, 0), (0.17, 0.03), (0, 0.03)], 20).turned(x=0.868).at(0, 0.225, 0.215), detail=2)
    model.add(GOLD, lathe([(0.05, 0), (0.05, 0.05), (0, 0.05)], 10).turned(x=0.868).at(0, 0.225, 0.215))
    return model
