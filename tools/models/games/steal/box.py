"""A gold box with a ribbon round it, open at the top. Its lid is a model of its own."""
from workshop.model import DOWN, Model
from workshop.paints import plain, where
from workshop.shapes import box

from ._palette import GOLD, ribboned

WIDTH, HEIGHT, DEPTH, WALL = 0.9, 0.6, 0.66, 0.05


def make():
    model = Model(picture_px=384, shade_reach=0.3, unseen=(DOWN,))
    lined = where(
        lambda s: (abs(s.at[:, 0]) < WIDTH / 2 - 0.045) & (abs(s.at[:, 2]) < DEPTH / 2 - 0.045) & (s.at[:, 1] > 0.04),
        plain("#5a0a1c"), ribboned(GOLD),
    )
    for side in (-1, 1):
        model.add(lined, box(WALL, HEIGHT, DEPTH, 0.012).at(side * (WIDTH - WALL) / 2, HEIGHT / 2))
        model.add(lined, box(WIDTH, HEIGHT, WALL, 0.012).at(0, HEIGHT / 2, side * (DEPTH - WALL) / 2))
    model.add(lined, box(WIDTH - 0.02, WALL, DEPTH - 0.02).at(0, WALL / 2))
    return model
