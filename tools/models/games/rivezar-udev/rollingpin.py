"""A rolling pin, upright, with red handles."""
from workshop.model import Model
from workshop.paints import plain, wood
from workshop.shapes import lathe

HANDLE = [(0, 0), (0.05, 0.01), (0.062, 0.07), (0.045, 0.15), (0.035, 0.22)]


def make():
    model = Model(picture_px=256, shade_reach=0.1, unseen=())
    model.add(wood("#e0a566"), lathe([(0.06, 0.21), (0.125, 0.24), (0.13, 0.55), (0.125, 0.86), (0.06, 0.89)], 14))
    model.add(plain("#d9342b", 0.05), lathe(HANDLE, 10), lathe([(r, 1.1 - y) for r, y in reversed(HANDLE)], 10))
    return model
