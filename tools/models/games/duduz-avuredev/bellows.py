"""Bellows with a brass nozzle towards +z and the handles behind: two boards, and leather folds between them."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.paints import metal, plain, wood
from workshop.pictures import rgb
from workshop.shapes import loft, prism, lathe, sphere

BRASS = metal("#f0b845", "#fff3c0")
#: Half the outline, from the nozzle to the handle: across and along.
SIDE = [(0.06, 0.46), (0.16, 0.34), (0.27, 0.12), (0.3, -0.08), (0.25, -0.26), (0.12, -0.38), (0.055, -0.46), (0.055, -0.7), (0.04, -0.74)]
OUTLINE = SIDE + [(-x, z) for x, z in reversed(SIDE)]


def folds(s):
    crease = np.abs((s.at[:, 1] * 17) % 1 - 0.5)
    return mix(rgb("#7d2f3f"), rgb("#c65a68"), ramp(0.08, 0.42, crease))


def make():
    model = Model(picture_px=384, shade_reach=0.1, unseen=())
    for side in (-1, 1):
        board = prism(OUTLINE, 0.05, 0.012).turned(x=np.pi / 2).at(y=0.16 * side)
        model.add(wood("#c98a4c"), board)
        model.add(BRASS, lathe([(0.085, 0), (0.085, 0.02), (0, 0.035)], 14).turned(x=0 if side > 0 else np.pi).at(0, 0.185 * side, 0))
    rings = []
    for step, y in enumerate(np.linspace(-0.14, 0.14, 7)):
        size = 0.9 if step % 2 else 0.99
        rings.append([(x * size, y, z * size) for x, z in OUTLINE if z > -0.4])
    model.add(folds, loft(rings))
    nozzle = [(0.1, 0.4), (0.1, 0.5), (0.06, 0.56), (0.045, 0.84), (0.06, 0.88), (0.035, 0.88)]
    model.add(BRASS, lathe(nozzle, 12).turned(x=np.pi / 2))
    return model
