"""A town lamp without its glass, which the scene lights: a fluted post, a ladder rest and a crowned lantern."""
import numpy as np

from workshop.model import DOWN, Model
from workshop.paints import metal
from workshop.shapes import beam, hoop, lathe, sphere, tube

IRON, BRASS = metal("#39478a", "#aab8ff"), metal("#e0a63c", "#fff0b8")
#: Radius and height of the glass at its foot and its top.
GLASS = ((0.15, 1.86), (0.27, 2.3))


def make():
    model = Model(picture_px=320, shade_reach=0.2, unseen=(DOWN,))
    post = [(0.27, 0), (0.27, 0.1), (0.19, 0.16), (0.16, 0.44), (0.19, 0.48), (0.1, 0.56), (0.07, 1.5), (0.075, 1.72), (0.14, 1.8), (0.12, 1.86)]
    model.add(IRON, lathe(post, 12))
    model.add(BRASS, hoop(0.07, 0.115, 0.05, 12).at(y=1.6), hoop(0.1, 0.2, 0.05, 12).at(y=0.49))
    model.add(IRON, beam((-0.26, 1.48, 0), (0.26, 1.48, 0), 0.045, 0.045), *(sphere(0.042, 6).at(x, 1.48) for x in (-0.27, 0.27)))
    for turn in range(4):
        a = turn * np.pi / 2 + np.pi / 4
        ends = [(r * np.sin(a), y, r * np.cos(a)) for r, y in GLASS]
        model.add(IRON, tube(ends, 0.02, 5), detail=0.6)
    cap = [(0.31, 2.29), (0.32, 2.33), (0.2, 2.46), (0.1, 2.52), (0.1, 2.57), (0.13, 2.59), (0.05, 2.64), (0, 2.65)]
    model.add(IRON, lathe(cap, 4).turned(y=np.pi / 4))
    model.add(BRASS, sphere(0.05, 8).at(y=2.68))
    return model
