"""A village round its chapel, whose spire stands over the roofs."""
import numpy as np

from workshop.model import Model
from workshop.paints import metal
from workshop.shapes import box, lathe

from ._homes import STONE, house, tiles, tree, windowed


def make():
    model = Model(picture_px=512, shade_reach=0.3)
    house(model, 0.1, 0.1, 0, 0.78, 0.5, 0.52, "#5d7fa8", STONE, chimney=False)
    model.add(windowed(STONE), box(0.36, 1.05, 0.36, 0.02).at(-0.42, 0.525, 0.1))
    model.add(tiles("#5d7fa8"), lathe([(0.3, 0), (0.06, 0.72), (0, 0.76)], 4).turned(y=np.pi / 4).at(-0.42, 1.04, 0.1))
    model.add(metal("#f0b234"), box(0.03, 0.2, 0.03).at(-0.42, 1.86, 0.1), box(0.13, 0.03, 0.03).at(-0.42, 1.88, 0.1))
    house(model, -0.98, 0.12, 0.35, 0.58, 0.5, 0.42, "#e05a3c")
    house(model, 0.94, -0.06, -0.3, 0.62, 0.52, 0.58, "#d9793a")
    tree(model, 0.52, -0.42)
    tree(model, -0.86, -0.4, 0.24)
    return model
