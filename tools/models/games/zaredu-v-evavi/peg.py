"""A wooden peg with a painted top, hammered into the lawn."""
from workshop.model import Model
from workshop.paints import wood
from workshop.shapes import lathe

from ._palette import CREAM


def make():
    model = Model(picture_px=96, shade_reach=0.3)
    model.add(wood("#c98a4b"), lathe([(0.34, 0), (0.36, 1.3)], 8, 0.03))
    model.add(CREAM, lathe([(0.5, 1.3), (0.5, 1.62), (0.3, 1.78), (0, 1.82)], 8))
    return model
