"""What a robot stands on. The scene lays its light rings on the top."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.paints import metal, plain, plating, shaded
from workshop.pictures import rgb
from workshop.shapes import box, dome, lathe

RADIUS, TOP = 0.81, 0.26


def _rim(s):
    """Slanted stripes round the edge."""
    angle = np.arctan2(s.at[:, 0], s.at[:, 2])
    bright = ((angle * 14 / np.pi + 3 * s.at[:, 1]) % 1 < 0.5)[:, None]
    return shaded(np.where(bright, rgb("#f59a1c"), rgb("#171a22")), 0.85 + 0.3 * s.worn)


def _top(s):
    """Grooves for the rings, and a dark middle."""
    radius = np.hypot(s.at[:, 0], s.at[:, 2])
    grooves = ramp(0.03, 0.012, np.minimum(np.abs(radius - 0.42), np.abs(radius - 0.7)))
    return mix(plating("#3f4a62")(s), rgb("#10141d"), np.maximum(grooves, ramp(0.3, 0.26, radius) * 0.5))


def make():
    model = Model(512, shade_reach=0.15)
    model.add(plating("#2b3347"), lathe([(0.84, 0), (0.86, 0.03), (0.86, 0.08), (0.8, 0.1)], 36, capped=False))
    model.add(_rim, lathe([(0.8, 0.09), (0.84, 0.11), (0.84, 0.2), (0.8, 0.215)], 36, capped=False), detail=1.5)
    model.add(_top, lathe([(0.81, 0.2), (0.8, 0.245), (0.775, TOP), (0, TOP)], 36, capped=False), detail=1.4)
    for angle in np.arange(8) * np.pi / 4 + np.pi / 8:
        bolt = dome(0.028, 6).turned(x=-np.pi / 2).at(0.75 * np.sin(angle), TOP, 0.75 * np.cos(angle))
        model.add(metal("#9aa6bd"), bolt, detail=0.5)
    for way in (-1, 1):
        model.add(plain("#1b202c"), box(0.2, 0.13, 0.14, 0.03).at(way * 0.5, 0.07, -0.72))
    return model
