"""A wooden tray of iced buns, each with a cherry."""
import numpy as np

from workshop.clay import ball, fire, melt
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.paints import plain, wood
from workshop.pictures import rgb
from workshop.shapes import box, sphere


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
    model = Model(picture_px=384, shade_reach=0.1)
    model.add(wood("#b98150"), box(1.06, 0.035, 0.66, 0.008).at(y=0.0175))
    for side in (-1, 1):
        model.add(wood("#a56c3c"), box(1.06, 0.085, 0.03, 0.008).at(0, 0.045, 0.325 * side), box(0.03, 0.085, 0.62, 0.008).at(0.515 * side, 0.045, 0))
    dough = melt(0.03, ball((0, 0.045, 0), 0.118, (1, 0.72, 1)), ball((0, 0.075, 0), 0.085, (1, 0.7, 1)))
    shape = fire(dough, (-0.15, -0.05, -0.15), (0.15, 0.17, 0.15), 0.022, 130)
    for x in np.linspace(-0.375, 0.375, 4):
        for z in (-0.15, 0.15):
            model.add(bun, shape.at(x, 0.04, z))
            model.add(plain("#e0142a", 0.1), sphere(0.026, 6).at(x, 0.185, z))
    return model
