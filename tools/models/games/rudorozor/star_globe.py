"""An armillary sphere: the stars within brass rings, on a turned foot. Some 1 high."""
import numpy as np

from workshop.maths import mix, ramp, scatter
from workshop.model import Model
from workshop.pictures import rgb
from workshop.shapes import hoop, lathe, sphere, tube

from ._palette import DARK_OAK, GOLD

MIDDLE = 0.6


def heavens(s):
    way = s.local / np.maximum(np.linalg.norm(s.local, axis=1), 1e-6)[:, None]
    across, up = np.arctan2(way[:, 0], way[:, 2]) * 3.2, way[:, 1] * 5
    cell = np.floor(across), np.floor(up)
    x = across - cell[0] - 0.25 - 0.5 * scatter(*cell, 1)
    y = up - cell[1] - 0.25 - 0.5 * scatter(*cell, 2)
    size = 0.08 + 0.1 * scatter(*cell, 3)
    stars = ramp(1, 0.6, np.hypot(x, y) / size)
    return mix(mix(rgb("#1b2f86"), rgb("#3b62cc"), ramp(-0.6, 0.8, way[:, 1])), rgb("#ffe48a"), stars)


def make():
    model = Model(picture_px=384, shade_reach=0.12)
    model.add(heavens, sphere(0.26, 20).at(0, MIDDLE, 0), detail=1.6)
    for turn, radius in ((0.4, 0.33), (-0.9, 0.36), (1.45, 0.39)):
        model.add(GOLD, hoop(radius, radius + 0.02, 0.035, 28).turned(x=turn, z=0.35).at(0, MIDDLE, 0))
    model.add(GOLD, tube([(-0.13, MIDDLE - 0.42, 0), (0.13, MIDDLE + 0.42, 0)], 0.012, 8))
    foot = [(0.2, 0), (0.2, 0.03), (0.1, 0.06), (0.04, 0.1), (0.065, 0.14), (0.035, 0.18), (0.05, 0.23), (0, 0.24)]
    model.add(DARK_OAK, lathe(foot, 20, capped=False))
    model.add(GOLD, hoop(0.19, 0.21, 0.02, 20).at(y=0.02))
    return model
