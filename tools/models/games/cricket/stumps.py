"""Three stumps, without their bails."""
from workshop.model import Model
from workshop.paints import plain, where
from workshop.shapes import lathe

WOOD, TIP = plain("#f0cf8f", 0.08), plain("#d8402f")


def make():
    model = Model(picture_px=128, shade_reach=0.1)
    paint = where(lambda s: s.at[:, 1] > 0.8, TIP, WOOD)
    for x in (-0.115, 0, 0.115):
        model.add(paint, lathe([(0.026, 0), (0.028, 0.8), (0.028, 0.85), (0.014, 0.86)], 10).at(x))
    return model
