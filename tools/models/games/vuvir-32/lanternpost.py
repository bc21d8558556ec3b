"""An iron lamp post: the lantern hangs from a scrolled arm towards +x."""
import numpy as np

from workshop.model import DOWN, Model
from workshop.paints import metal, plain
from workshop.shapes import hoop, lathe, sphere, tube

IRON = metal("#2f3a44", "#9fb2c0")
GLASS, BRASS = plain("#fff2c2", 0.02), metal("#dc9f33", "#fff0b8")


def make():
    model = Model(picture_px=384, shade_reach=0.2, unseen=(DOWN,))
    foot = [(0.2, 0), (0.2, 0.09), (0.14, 0.14), (0.115, 0.42), (0.14, 0.46), (0.07, 0.52), (0.055, 2.55), (0.085, 2.6), (0.05, 2.66), (0, 2.8)]
    model.add(IRON, lathe(foot, 12))
    model.add(BRASS, hoop(0.05, 0.092, 0.05, 12).at(y=2.5), sphere(0.055, 8).at(y=2.84))
    arm = [(0.0, 2.52), (0.1, 2.74), (0.25, 2.86), (0.38, 2.8), (0.4, 2.68)]
    model.add(IRON, tube([(x, y, 0) for x, y in arm], 0.028, 7))
    scroll = [(0.03 + 0.17 * t + 0.05 * np.sin(6 * t), 2.38 + 0.24 * t, 0) for t in np.linspace(0, 1, 9)]
    model.add(IRON, tube(scroll, 0.018, 6))
    # The lantern: glass that widens upwards under a pointed cap.
    model.add(GLASS, lathe([(0.085, 2.3), (0.135, 2.56)], 6).at(x=0.4))
    for shape in (lathe([(0.17, 2.56), (0.15, 2.6), (0.05, 2.68), (0, 2.7)], 6), lathe([(0.05, 2.24), (0.1, 2.28), (0.1, 2.31)], 6)):
        model.add(IRON, shape.at(x=0.4))
    for turn in range(6):
        a = turn * np.pi / 3
        bar = [(0.4 + r * np.sin(a), y, r * np.cos(a)) for r, y in ((0.09, 2.3), (0.14, 2.57))]
        model.add(IRON, tube(bar, 0.012, 4), detail=0.5)
    return model
