"""A striped post with two lamps under a cross, for where the railway meets the meadow."""
import numpy as np

from workshop.maths import ramp, mix
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import box, lathe


def bands(s):
    return mix(rgb("#f6f3ea"), rgb("#2a2c33"), ramp(-0.05, 0.05, np.sin(13 * s.at[:, 1])))


def edged(s):
    """White boards with red ends."""
    return mix(rgb("#fdfbf4"), rgb("#e0342a"), ramp(0.27, 0.28, np.abs(s.local[:, 0])))


def make():
    model = Model(picture_px=256, shade_reach=0.15, unseen=())
    model.add(plain("#8d8f96"), box(0.3, 0.08, 0.3, 0.02).at(0, 0.04, 0))
    model.add(bands, lathe([(0.055, 0.06), (0.055, 1.9)], 8))
    model.add(plain("#23252c"), box(0.72, 0.34, 0.08, 0.06).at(0, 1.36, 0.05))
    for side in (-1, 1):
        lamp = lathe([(0.12, 0), (0.12, 0.05), (0.09, 0.05), (0, 0.03)], 12, capped=False).turned(x=np.pi / 2)
        model.add(plain("#9a1f18", 0.05), lamp.at(side * 0.19, 1.36, 0.09))
        model.add(edged, box(0.74, 0.12, 0.035, 0.01).turned(z=side * 0.55).at(0, 1.78, 0.07 + 0.02 * side))
    return model
