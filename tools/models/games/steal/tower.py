"""One half of the money board, 2.2 wide: a frame for ten amounts, each 0.5 high, the lowest at 1.6."""
import numpy as np

from workshop.model import BACK, DOWN, Model
from workshop.pictures import rgb
from workshop.shapes import box, lathe

from ._palette import DARK, GOLD, LACQUER


def pound(s):
    """A coin's face, with its rim."""


    x, y = s.at[:, 0], s.at[:, 1] - 7.05
    reach = np.hypot(x, y)
    hook = (np.abs(np.hypot(x - 0.06, y - 0.13) - 0.12) < 0.035) & ((y > 0.13) | (x < 0.02))
    stem = (np.abs(x + 0.06) < 0.035) & (y < 0.15) & (y > -0.2)
    bars = (np.abs(y + 0.2) < 0.04) & (np.abs(x) < 0.19) | (np.abs(y + 0.01) < 0.03) & (x > -0.17) & (x < 0.1)
    dark = hook | stem | bars | (np.abs(reach - 0.38) < 0.02)
    return np.where(dark[:, None], rgb("#7a4705"), rgb("#ffc93d"))


def make():
    model = Model(picture_px=640, shade_reach=0.4, unseen=(DOWN, BACK))
    model.add(LACQUER, box(2.2, 1.15, 0.9, 0.05).at(0, 0.575, -0.2), detail=0.5)
    model.add(DARK, box(2.0, 5.2, 0.3).at(0, 3.85, -0.2), detail=0.4)
    for side in (-1, 1):
        model.add(GOLD, box(0.14, 5.3, 0.5, 0.03).at(side * 1.05, 3.85, -0.15), detail=0.5)
    for y in (1.2, 6.5):
        model.add(GOLD, box(2.34, 0.14, 0.62, 0.03).at(0, y, -0.12), detail=0.5)
    model.add(pound, lathe([(0.46, -0.06), (0.46, 0.06), (0, 0.06)], 24).turned(x=np.pi / 2).at(0, 7.05, -0.15), detail=1.3)
    return model
