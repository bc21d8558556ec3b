"""A hand bell that hangs from its handle."""
from workshop.model import Model
from workshop.shapes import lathe, sphere

from ._palette import BRASS, DARK_OAK, IRON


def make():
    model = Model(picture_px=256, shade_reach=0.1, unseen=())
    cup = [(0.215, 0), (0.205, 0.025), (0.165, 0.07), (0.14, 0.16), (0.125, 0.24), (0.09, 0.29), (0.03, 0.31)]
    model.add(BRASS, lathe([(0.19, 0.01), *cup, (0, 0.315)], 24, capped=False), detail=1.5)
    model.add(IRON, sphere(0.045, 10).at(0, 0.01, 0))
    grip = [(0.032, 0.3), (0.032, 0.33), (0.022, 0.35), (0.036, 0.42), (0.038, 0.48), (0.026, 0.54), (0.034, 0.56), (0, 0.585)]
    model.add(DARK_OAK, lathe(grip, 14, capped=False), detail=1.5)
    return model
