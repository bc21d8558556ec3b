"""A round stand, 1 high, for a box or a telephone."""
from workshop.model import DOWN, Model
from workshop.paints import where
from workshop.shapes import lathe

from ._palette import CREAM, GOLD, LACQUER


def make():
    model = Model(picture_px=256, shade_reach=0.3, unseen=(DOWN,))
    banded = where(lambda s: abs(s.at[:, 1] - 0.52) < 0.1, GOLD, LACQUER)
    model.add(banded, lathe([(0.66, 0), (0.66, 0.08), (0.5, 0.14), (0.46, 0.84), (0.6, 0.9)], 26, capped=False))
    model.add(where(lambda s: s.at[:, 1] > 0.985, CREAM, GOLD), lathe([(0.6, 0.88), (0.7, 0.91), (0.7, 0.97), (0.66, 1), (0, 1)], 26))
    return model
