"""A coil of copper on a steel drum, for the ball that throws the lightning. It stands 2.1 high."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.paints import hazard, metal, plain, plating, shaded
from workshop.pictures import rgb
from workshop.shapes import box, dome, hoop, lathe, tube

COPPER, STEEL = metal("#c8642a", "#ffe0b8"), metal("#8f9bb2")


def _wound(s):
    """Many turns of thin wire."""
    turns = 0.5 + 0.5 * np.sin(s.at[:, 1] * 190)
    return shaded(mix(rgb("#8a3c16"), rgb("#f09a52"), turns), 0.8 + 0.3 * ramp(-0.5, 0.9, s.normal[:, 0] + s.normal[:, 2]))


def make():
    model = Model(1024, shade_reach=0.3)
    drum = [(0.62, 0), (0.66, 0.04), (0.66, 0.14), (0.6, 0.17), (0.58, 0.42), (0.64, 0.45), (0.64, 0.52), (0.5, 0.56), (0, 0.56)]
    model.add(plating("#35507a"), lathe(drum, 28, capped=False))
    model.add(hazard(0.16), hoop(0.585, 0.6, 0.16, 28).at(0, 0.3, 0))
    # A few thick turns outside, and the tall fine winding within.
    angles = np.linspace(0, 2 * np.pi * 4, 65)
    path = [(0.5 * np.sin(a), 0.62 + 0.26 * a / angles[-1], 0.5 * np.cos(a)) for a in angles]
    model.add(COPPER, tube(path, 0.032, 7))
    for angle in np.arange(6) * np.pi / 3:
        model.add(plain("#262d3c"), box(0.05, 0.4, 0.05).at(0.5 * np.sin(angle), 0.74, 0.5 * np.cos(angle)))
    model.add(_wound, lathe([(0.27, 0.56), (0.25, 1.78)], 24), detail=2)
    for y in (0.6, 1.78):
        model.add(STEEL, hoop(0.2, 0.33, 0.07, 24, 0.015).at(0, y, 0))
    cap = [(0.3, 1.8), (0.16, 1.86), (0.13, 1.9), (0.19, 1.94), (0.13, 1.98), (0.17, 2.02), (0.11, 2.1), (0, 2.1)]
    model.add(plain("#dfe6f0", 0.03), lathe(cap, 20, capped=False))
    for x, code in ((-0.2, "#3ddc84"), (0, "#ffb21a"), (0.2, "#ff4fb0")):
        model.add(plain(code, 0), dome(0.045, 10).at(x, 0.485, 0.61))
    return model
