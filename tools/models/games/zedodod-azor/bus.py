"""A red double-decker, short enough to be nobody's nightmare."""
from workshop.model import Model
from workshop.paints import plain
from workshop.shapes import box

from ._wheels import CREAM, GLASS, glossy, lamps, wheels

RED = glossy("#e5362c")


def make():
    model = Model(picture_px=512, shade_reach=0.2)
    model.add(RED, box(2.0, 1.42, 0.94, 0.12).at(0, 0.88, 0))
    model.add(CREAM, box(2.02, 0.09, 0.96).at(0, 0.92, 0))
    model.add(CREAM, box(1.7, 0.04, 0.7).at(0, 1.6, 0))
    for y in (0.7, 1.24):
        for x in (-0.7, -0.24, 0.22, 0.68):
            model.add(GLASS, box(0.36, 0.28, 0.97).at(x, y, 0))
        for x in (-1, 1):
            model.add(GLASS, box(0.04, 0.28, 0.68).at(x * 0.995, y, 0))
    model.add(plain("#2b2d34"), box(0.05, 0.12, 0.5).at(1.0, 1.0, 0))
    model.add(plain("#ffd84a", 0.02), box(0.055, 0.07, 0.42).at(1.005, 1.0, 0))
    lamps(model, 0.99, 0.36, 0.32, 0.07)
    wheels(model, [(-0.6, 0.22, 0.42), (0.6, 0.22, 0.42)], CREAM)
    return model
