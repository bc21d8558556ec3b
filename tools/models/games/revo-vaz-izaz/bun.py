"""An iced bun with a cherry."""
import numpy as np

from workshop.clay import ball, fire, melt
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import sphere


def bun(s):
    """Golden dough under pink icing that runs down in drops."""
    around = np.arctan2(s.local[:, 0], s.local[:, 2])
    edge = 0.055 + 0.016 * np.sin(5 * around + 40 * s.luck) + 0.008 * np.sin(9 * around)
    dough = mix(rgb("#f2b964"), rgb("#b96a24"), ramp(0.05, 0.0, s.local[:, 1]) * 0.7 + 0.2 * clouds(s.at * 14, 3))
    iced = ramp(edge - 0.004, edge + 0.004, s.local[:, 1])
    sugar = noise(s.local * 75) > 0.8
    icing = mix(rgb("#ff94bf"), rgb("#fffdf5"), 0.8 * sugar * ramp(0.06, 0.08, s.local[:, 1]))
    return mix(dough, icing, iced)


def make():
    model = Model(picture_px=128, shade_reach=0.1)
    dough = melt(0.03, ball((0, 0.045, 0), 0.118, (1, 0.72, 1)), ball((0, 0.075, 0), 0.085, (1, 0.7, 1)))
    model.add(bun, fire(dough, (-0.15, -0.05, -0.15), (0.15, 0.17, 0.15), 0.022, 130))
    model.add(plain("#e0142a", 0.1), sphere(0.026, 6).at(0, 0.145, 0))
    return model
