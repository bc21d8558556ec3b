"""A striped paddling pool of two fat rings, open for the custard."""
import numpy as np

from workshop.model import Model
from workshop.paints import where
from workshop.shapes import lathe

from ._palette import CREAM, RED, SMALLS

RADIUS, GIRTH, HEIGHT = 1.165, 0.135, 0.6


def ring(y, tall):
    return lathe([(RADIUS + GIRTH * np.cos(a), y + tall * np.sin(a)) for a in np.linspace(0, 2 * np.pi, 13)], 40, capped=False)


def stripes(s):
    return (np.arctan2(s.at[:, 0], s.at[:, 2]) * 8 / np.pi) % 2 < 1


def make():
    model = Model(picture_px=640, shade_reach=0.25)
    model.add(where(stripes, RED, CREAM), ring(0.15, 0.155))
    model.add(where(stripes, CREAM, SMALLS), ring(HEIGHT - 0.15, 0.155))
    return model
