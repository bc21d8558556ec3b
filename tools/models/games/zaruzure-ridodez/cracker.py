"""The right half of a Christmas cracker: the other half is the same, turned round."""
import numpy as np

from workshop.model import Model
from workshop.paints import plain, where
from workshop.shapes import lathe

RED, GOLD = plain("#d8182c", 0.2, 12), plain("#ffcc3f", 0.25, 16)


def bands(s):
    along = s.at[:, 0]
    return (np.abs(along - 0.17) < 0.022) | (along > 0.44) | (along < 0.035)


def make():
    model = Model(picture_px=192, shade_reach=0.08, unseen=())
    half = [(0, 0), (0.105, 0), (0.108, 0.24), (0.04, 0.29), (0.075, 0.36), (0.12, 0.49), (0.03, 0.4)]
    model.add(where(bands, GOLD, RED), lathe(half, 16, capped=False).turned(z=-np.pi / 2))
    return model
