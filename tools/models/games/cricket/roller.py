"""The iron roller for the pitch, with its handle."""
import numpy as np

from workshop.model import DOWN, Model
from workshop.paints import metal, plain
from workshop.shapes import beam, lathe


def make():
    model = Model(picture_px=192, shade_reach=0.3, unseen=(DOWN,))
    model.add(metal("#6d7684", "#c9d2e0"), lathe([(0.15, -0.7), (0.6, -0.7), (0.6, 0.7), (0.15, 0.7)], 20, 0.02).turned(z=np.pi / 2).at(0, 0.6))
    green = plain("#2f7a4a")
    for x in (-0.8, 0.8):
        model.add(green, beam((x, 0.6, 0), (0.5 * x, 1.7, 1.6), 0.09, 0.09, 0.01))
    model.add(green, beam((-0.42, 1.7, 1.6), (0.42, 1.7, 1.6), 0.09, 0.09, 0.01))
    return model
