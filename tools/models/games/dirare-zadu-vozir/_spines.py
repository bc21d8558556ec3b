"""A hedgehog's coat."""
import numpy as np
from mathutils import Vector

from workshop.maths import unit
from workshop.shapes import lathe


def _spine(at, way, length, radius):
    turn = Vector((0, 1, 0)).rotation_difference(Vector(way)).to_euler()
    return lathe([(radius, -0.02), (0, length)], 5, capped=False).turned(*turn).at(*at)


def spines(centre, radii, count, length, radius, covers, swept):
    """Evenly spread over an ellipsoid, where `covers(way)` holds; they all lean by `swept`."""
    turns = np.arange(count) * np.pi * (3 - 5**0.5)
    up = 1 - 2 * (np.arange(count) + 0.5) / count
    out = np.sqrt(1 - up**2)
    for way in np.stack([out * np.cos(turns), up, out * np.sin(turns)], axis=1):
        if covers(way):
            yield _spine(centre + way * radii, unit(way + swept), length, radius)
