"""A slice of an oak, 1 high and 1 across, with its rings on top."""
import numpy as np

from workshop.maths import mix, noise, ramp
from workshop.model import DOWN, Model
from workshop.paints import shaded
from workshop.pictures import rgb
from workshop.shapes import loft

SIDES = 28


def _ring(radius, y):
    turns = np.arange(SIDES) * 2 * np.pi / SIDES
    bumpy = radius * (1 + 0.035 * np.sin(5 * turns + 1) + 0.025 * np.sin(9 * turns + 4 * y))
    return [(r * np.sin(a), y, r * np.cos(a)) for r, a in zip(bumpy, turns)]


def _bark(s):
    around = np.arctan2(s.at[:, 0], s.at[:, 2])
    grooves = noise(np.stack([around * 9, s.at[:, 1] * 2.2, 0 * around], axis=1))
    return shaded(mix(rgb("#4a2d18"), rgb("#9a6a40"), ramp(0.3, 0.7, grooves)), 0.8 + 0.4 * noise(s.at * 30))


def _rings(s):
    radius = np.hypot(s.at[:, 0], s.at[:, 2]) + 0.02 * noise(s.at * 7)
    lines = 0.5 + 0.5 * np.sin(radius * 95)
    colour = mix(rgb("#d9a768"), rgb("#a8713c"), 0.6 * ramp(0.5, 0.9, lines))
    return mix(colour, rgb("#5a371d"), ramp(0.43, 0.46, radius))


def make():
    model = Model(picture_px=384, shade_reach=0.3, unseen=(DOWN,))
    trunk = loft([_ring(0.56, 0), _ring(0.5, 0.2), _ring(0.47, 0.7), _ring(0.5, 0.96)], capped=False)
    model.add(_bark, trunk)
    model.add(_rings, loft([_ring(0.5, 0.96), _ring(0.475, 1), _ring(0.01, 1)]), detail=1.6)
    return model
