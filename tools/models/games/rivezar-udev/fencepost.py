"""A garden post with a pointed top and a white collar."""
import numpy as np

from workshop.model import Model
from workshop.paints import plain, wood
from workshop.shapes import box, lathe


def make():
    model = Model(picture_px=128, shade_reach=0.2)
    model.add(wood("#b07a48"), box(0.26, 1.3, 0.26, 0.03).at(y=0.65))
    model.add(plain("#fff6df"), box(0.31, 0.12, 0.31, 0.02).at(y=1.12))
    model.add(plain("#d9342b"), lathe([(0.2, 1.28), (0.2, 1.34), (0, 1.58)], 4).turned(y=np.pi / 4))
    return model
