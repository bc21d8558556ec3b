"""A plump bag of ballast, hung up by its neck."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.maths import noise
from workshop.model import Model
from workshop.paints import plain, where
from workshop.shapes import hoop


def sack(points):
    body = melt(0.12, ball((0, 0.3, 0), 0.31, (1, 0.95, 0.9)), limb((0, 0.5, 0), (0, 0.78, 0), 0.13, 0.08),
                ball((0, 0.84, 0), 0.14, (1.1, 0.5, 1.1)))
    return body(points) - 0.02 * noise(points * 9)


def make():
    model = Model(256, shade_reach=0.12)
    band = lambda s: np.abs(s.at[:, 1] - 0.3) < 0.07
    model.add(where(band, plain("#e8473c", 0.1, 20), plain("#dcb679", 0.2, 30)), fire(sack, (-0.4, -0.05, -0.4), (0.4, 0.98, 0.4), 0.025, 500))
    model.add(plain("#8a5426"), hoop(0.09, 0.14, 0.07, 12, 0.01).at(0, 0.72, 0))
    return model
