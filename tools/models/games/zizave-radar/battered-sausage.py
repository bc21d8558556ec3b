"""Golden, craggy batter with the sausage looking out of one end."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb


def batter(s):
    crust = clouds(s.at * 13, 4)
    colour = mix(rgb("#b8651a"), rgb("#ffc65a"), ramp(0.36, 0.62, crust + 0.18 * s.normal[:, 1]))
    return mix(colour, rgb("#fff0b8"), 0.5 * ramp(0.62, 0.75, crust))


def make():
    model = Model(picture_px=320, shade_reach=0.1, unseen=())
    roll = melt(0.08, limb((-0.37, 0.0, 0), (0.0, 0.035, 0), 0.15, 0.165), limb((0.0, 0.035, 0), (0.3, 0.0, 0), 0.165, 0.14))

    def craggy(points):
        return roll(points) - 0.05 * (noise(points * 11) - 0.35) - 0.02 * (noise(points * 25) - 0.5)

    model.add(batter, fire(craggy, (-0.62, -0.26, -0.26), (0.54, 0.28, 0.26), 0.022, 900))
    sausage = melt(0.04, limb((0.25, 0.0, 0), (0.45, -0.02, 0), 0.108), ball((0.56, -0.02, 0), 0.03))
    model.add(plain("#c4573a", 0.2, 12), fire(sausage, (0.1, -0.16, -0.16), (0.64, 0.16, 0.16), 0.022, 220))
    return model
