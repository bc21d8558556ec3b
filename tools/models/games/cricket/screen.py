"""A white sight screen on wheels, the same from behind."""
import numpy as np

from workshop.model import DOWN, Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import beam, box, lathe


def slats(s):
    return np.where((np.abs((s.at[:, 1] * 2) % 1 - 0.5) > 0.44)[:, None], rgb("#d5d3c8"), rgb("#ffffff"))


def make():
    model = Model(picture_px=256, shade_reach=0.4, unseen=(DOWN,))
    model.add(slats, box(9, 5.2, 0.16, 0.03).at(0, 3.4), detail=0.4)
    for x in (-3.6, 0, 3.6):
        model.add(plain("#fbf6e6"), beam((x, 0.3, 1), (x, 3.6, 0), 0.14, 0.14), beam((x, 0.3, -1), (x, 3.6, 0), 0.14, 0.14), detail=0.3)
        for z in (-1, 1):
            model.add(plain("#39404c"), lathe([(0.32, -0.08), (0.32, 0.08), (0, 0.08)], 10).turned(z=np.pi / 2).at(x, 0.32, z), detail=0.3)
    return model
