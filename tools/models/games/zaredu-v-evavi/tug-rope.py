"""The ribbon bow that marks the middle of the rope."""
import numpy as np

from workshop.model import Model
from workshop.paints import plain
from workshop.shapes import sphere, tube

RIBBON, SHADE = plain("#e3342f", 0.2, 9), plain("#b81f24", 0.2, 9)


def flat(path, width):
    return tube(path, width, 8).scaled(1, 1, 0.55)


def make():
    model = Model(picture_px=320, shade_reach=0.12, unseen=())
    loop = [(0.05, 0, 0), (0.2, 0.2, 0.02), (0.44, 0.27, 0.04), (0.58, 0.12, 0.05), (0.45, -0.04, 0.04), (0.22, -0.05, 0.02), (0.05, 0, 0)]
    tail = [(0.02, -0.04, 0.03), (0.14, -0.22, 0.06), (0.2, -0.42, 0.04), (0.34, -0.56, 0.06)]
    for side in (-1, 1):
        model.add(RIBBON, flat(loop, np.array([0.05, 0.07, 0.08, 0.075, 0.075, 0.065, 0.05])).scaled(side, 1, 1))
        model.add(SHADE, flat(tail, np.array([0.05, 0.065, 0.075, 0.06])).scaled(side, 1, 1))
    model.add(RIBBON, sphere(0.12, 12).scaled(1, 1.05, 0.9))
    return model
