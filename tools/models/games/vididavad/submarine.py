"""A cigar awash, with a tower, a periscope and a deck gun."""
import numpy as np

from workshop.maths import ramp
from workshop.paints import plain, tinted, where
from workshop.shapes import box, lathe, prism, sphere, tube

from ._fleet import DARK, GLASS, GOLD, GUNMETAL, new_ship

YELLOW = plain("#f2b632")


def make():
    model = new_ship()
    stations = np.linspace(0, np.pi, 13)
    body = lathe([(0.62 * np.sin(a) ** 0.62, -2.5 * np.cos(a)) for a in stations], 16).turned(x=np.pi / 2)
    banded = where(lambda s: np.abs(np.abs(s.at[:, 2]) - 1.35) < 0.14, tinted(), YELLOW)
    model.add(where(lambda s: s.at[:, 1] < 0.24, plain("#7a3326"), banded), body.scaled(1, 0.82, 1).at(0, 0.2))
    model.add(DARK, box(0.5, 0.08, 3.3, 0.03).at(0, 0.7))
    tower = [(0.26 * np.sin(a), 0.52 * np.cos(a)) for a in np.linspace(0, 2 * np.pi, 14, endpoint=False)]
    model.add(YELLOW, prism(tower, 0.72, 0.06).turned(x=np.pi / 2).at(0, 1.02, 0.25))
    model.add(tinted(), prism([(1.06 * x, 1.06 * y) for x, y in tower], 0.14, 0.02).turned(x=np.pi / 2).at(0, 1.24, 0.25))
    for z in (0.0, 0.25, 0.5):
        for side in (-1, 1):
            model.add(GOLD, sphere(0.075, 8).scaled(0.4, 1, 1).at(side * 0.24, 0.98, z))
            model.add(GLASS, sphere(0.052, 8).scaled(0.5, 1, 1).at(side * 0.262, 0.98, z))
    model.add(GUNMETAL, tube([(0, 1.3, 0.35), (0, 1.95, 0.35), (0, 2.06, 0.42), (0, 2.06, 0.6)], 0.045, 6))
    model.add(GUNMETAL, lathe([(0.035, 1.3), (0.03, 1.8)], 6).at(0.08, 0, 0))
    model.add(GUNMETAL, lathe([(0.13, 0.7), (0.11, 0.92), (0, 0.96)], 8).at(z=1.2))
    model.add(DARK, lathe([(0.05, 0), (0.035, 0.62)], 6).turned(x=np.pi / 2 - 0.12).at(0, 0.88, 1.22))
    model.add(DARK, box(1.5, 0.07, 0.34, 0.02).at(0, 0.34, -2.1), box(0.08, 0.62, 0.36, 0.02).at(0, 0.5, -2.28))
    model.add(DARK, box(1.35, 0.07, 0.3, 0.02).at(0, 0.4, 1.75))
    return model
