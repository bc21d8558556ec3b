"""Garments. Each lies over the body by its thickness; where two overlap, the thicker shows.

Any paint serves: `tinted()` for what a scene colours, `where(...)` for stripes and badges.
"""
from dataclasses import dataclass, field
from typing import Callable

import numpy as np

from workshop.clay import soft_max
from workshop.paints import plain, where

from .body import WAIST_Y, WRIST_AT, along_arm


@dataclass(frozen=True)
class Garment:
    paint: Callable
    #: From points and their distance from the bare body, to their distance from the garment.
    distance: Callable
    #: For photographs: how the cloth takes the light.
    finish: dict = field(default_factory=lambda: {"rough": 0.8, "sheen": 0.4})


def _over(paint, thickness, beyond):
    """`beyond` is negative in the region that the garment covers."""
    return Garment(paint, lambda points, bare: soft_max(bare - thickness, beyond(points), 0.006))


def _between(low, high, values):
    return np.maximum(low - values, values - high)


def _off_the_arms(points):
    return along_arm(points) - 0.22


def top(paint, sleeve=0.14, hem_y=WAIST_Y - 0.06, thickness=0.016):
    """`sleeve` is its length from the shoulder: a little below 0 for a vest, WRIST_AT for a full one."""

    def beyond(points):
        neckline = 0.125 - np.hypot(np.hypot(points[:, 0], points[:, 2] - 0.015), np.minimum(0, points[:, 1] - 1.3))
        return np.maximum.reduce([hem_y - points[:, 1], along_arm(points) - sleeve, neckline])

    return _over(paint, thickness, beyond)


def trousers(paint, hem_y=0.14, thickness=0.009):
    return _over(paint, thickness, lambda p: np.maximum(_between(hem_y, WAIST_Y, p[:, 1]), _off_the_arms(p)))


def skirt(paint, hem_y=0.48, waist=0.2, flare=0.28):
    def distance(points, _):
        radius = waist + flare * (WAIST_Y - points[:, 1])
        return soft_max(np.hypot(points[:, 0], points[:, 2] / 0.85) - radius, _between(hem_y, WAIST_Y, points[:, 1]), 0.01)

    return Garment(paint, distance)


def band(paint, low_y, high_y, thickness):
    """All round the body or the legs: a belt, a boot's cuff, a knee pad."""
    return _over(paint, thickness, lambda p: np.maximum(_between(low_y, high_y, p[:, 1]), _off_the_arms(p)))


def shoes(paint, top_y=0.13, thickness=0.016):
    soled = where(lambda s: s.at[:, 1] < 0.028, plain("#3a302c"), paint)
    return band(soled, -0.005, top_y, thickness)


def armband(paint, start, end, thickness):
    return _over(paint, thickness, lambda p: _between(start, end, along_arm(p)))


def gloves(paint, cuff=0.04):
    return armband(paint, WRIST_AT - cuff, 1, 0.006)
