"""A village with a windmill."""
import numpy as np

from workshop.model import Model
from workshop.paints import metal, plain
from workshop.shapes import box, lathe

from ._homes import WALL, WOOD, house, tree, windowed


def make():
    model = Model(picture_px=512, shade_reach=0.3)
    model.add(windowed(WALL), lathe([(0.4, 0), (0.25, 1.05)], 10).at(0.05, 0, -0.05))
    model.add(plain("#c2452f", 0.15), lathe([(0.3, 0), (0.24, 0.16), (0, 0.34)], 10).at(0.05, 1.04, -0.05))
    for turn in np.arange(4) * np.pi / 2 + 0.5:
        sail = box(0.17, 0.62, 0.02).at(0.06, 0.42, 0)
        arm = box(0.04, 0.8, 0.03).at(0, 0.4, 0)
        model.add(plain("#fffaf0", 0.05), sail.turned(z=turn).at(0.05, 1.1, 0.31), detail=0.6)
        model.add(WOOD, arm.turned(z=turn).at(0.05, 1.1, 0.33), detail=0.4)
    model.add(metal("#f0b234"), lathe([(0.06, 0), (0.04, 0.06), (0, 0.07)], 8, capped=False).turned(x=np.pi / 2).at(0.05, 1.1, 0.34))
    house(model, -0.84, 0.08, 0.25, 0.72, 0.54, 0.46, "#e8a33a")
    house(model, 0.86, 0.1, -0.25, 0.6, 0.5, 0.56, "#e05a3c")
    tree(model, -0.36, -0.45, 0.26)
    tree(model, 0.5, -0.46, 0.3)
    return model
