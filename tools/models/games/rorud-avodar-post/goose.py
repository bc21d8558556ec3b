"""A village goose with opinions about the post. Its head and its wings move by themselves; it looks along +z."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.maths import clouds, ramp
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import box, lathe, sphere

ORANGE, WHITE, BLACK = plain("#ff9226", 0.05), plain("#ffffff", 0), plain("#17161d", 0)


def feathers(s):
    rows = 0.5 + 0.5 * np.sin(s.at[:, 2] * 30 + 4 * np.abs(s.at[:, 0]))
    pale = 0.86 + 0.1 * ramp(0.2, 0.8, clouds(s.at * 7, 2)) + 0.06 * rows * ramp(0.6, 0.2, s.at[:, 1])
    return rgb("#ffffff") * pale[:, None]


def make():
    model = Model(picture_px=384, shade_reach=0.2)
    body = melt(0.1, ball((0, 0.56, -0.02), 0.3, (0.92, 0.86, 1.4)), limb((0, 0.62, -0.36), (0, 0.86, -0.66), 0.13, 0.04))
    model.add(feathers, fire(body, (-0.36, 0.2, -0.8), (0.36, 1.0, 0.5), 0.03, 620))
    neck = melt(0.06, limb((0, 0.62, 0.28), (0, 1.08, 0.44), 0.12, 0.085), ball((0, 1.2, 0.5), 0.135, (0.92, 0.95, 1.15)))
    model.add(feathers, fire(neck, (-0.2, 0.44, 0.1), (0.2, 1.42, 0.74), 0.025, 480), node="head")
    model.add(ORANGE, lathe([(0.085, 0), (0.075, 0.1), (0.045, 0.24), (0, 0.27)], 10).scaled(1, 1, 0.62).turned(x=np.pi / 2).at(0, 1.17, 0.6), node="head")
    model.add(ORANGE, sphere(0.05, 7).at(0, 1.25, 0.62), node="head")
    for x in (-1, 1):
        model.add(WHITE, sphere(0.045, 8).at(x * 0.088, 1.25, 0.56), node="head")
        model.add(BLACK, sphere(0.027, 8).at(x * 0.11, 1.255, 0.585), node="head")
        # Cross: one brow each, down towards the beak.
        model.add(BLACK, box(0.1, 0.02, 0.03).turned(z=x * 0.5, y=x * 0.6).at(x * 0.08, 1.315, 0.595), node="head")
        wing = ball((x * 0.29, 0.64, -0.08), 0.25, (0.3, 0.66, 1.45))
        model.add(feathers, fire(wing, (x * 0.29 - 0.14, 0.4, -0.52), (x * 0.29 + 0.14, 0.88, 0.34), 0.03, 180), node="left" if x > 0 else "right")
        model.add(ORANGE, lathe([(0.03, 0.03), (0.035, 0.36)], 7).at(x * 0.12, 0, 0), detail=0.5)
        model.add(ORANGE, box(0.17, 0.035, 0.22, 0.01).at(x * 0.12, 0.02, 0.07), detail=0.5)
    return model
