"""A signal gantry over three lines, 2.4 apart. The lamps hang in front of it, and the scene lights them."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.paints import metal, plain, wood
from workshop.pictures import rgb
from workshop.shapes import beam, box, hoop, lathe, prism

STEEL, DARK = metal("#8f9fc6", "#f0f5ff"), plain("#1d2130", 0.06)
POST_X, LOW, HIGH, HALF_DEPTH = 4.15, 4.72, 5.24, 0.34
TRACKS = (-2.4, 0, 2.4)


def banded(s):
    """White posts with a black foot."""
    return mix(rgb("#262b3c"), rgb("#dfe5f2"), ramp(0.86, 0.92, s.at[:, 1])) * (0.8 + 0.2 * ramp(-0.5, 0.6, s.normal[:, 0]))[:, None]


def lattice(model, z):
    for y in (LOW, HIGH):
        model.add(STEEL, box(2 * POST_X + 0.5, 0.09, 0.09, 0.01).at(0, y, z), detail=0.6)
    steps = np.linspace(-POST_X, POST_X, 17)
    for index, (a, b) in enumerate(zip(steps, steps[1:])):
        ends = ((a, LOW, z), (b, HIGH, z)) if index % 2 else ((a, HIGH, z), (b, LOW, z))
        model.add(STEEL, beam(*ends, 0.055, 0.055), detail=0.5)


def make():
    model = Model(picture_px=640, shade_reach=0.3, unseen=())
    for z in (-HALF_DEPTH, HALF_DEPTH):
        lattice(model, z)
        for x in (-POST_X, POST_X):
            model.add(banded, box(0.17, HIGH + 0.1, 0.17, 0.02).at(x, HIGH / 2, z), detail=0.8)
    for x in (-POST_X, POST_X):
        for y in np.arange(0.6, LOW, 0.7):
            model.add(STEEL, beam((x, y, -HALF_DEPTH), (x, y + 0.6, HALF_DEPTH), 0.05, 0.05), detail=0.5)
        model.add(plain("#8b8fa3"), box(0.7, 0.24, 1.2, 0.04).at(x, 0.12, 0), detail=0.6)
        model.add(STEEL, lathe([(0.13, 0), (0.09, 0.12), (0, 0.36)], 8).at(x, HIGH + 0.06, 0))
    model.add(wood("#9a7a5c"), *(box(0.5, 0.04, 0.6).at(x, HIGH + 0.07, 0) for x in np.arange(-3.9, 4, 0.52)), detail=0.5)
    for x in (POST_X + 0.28, POST_X + 0.62):
        model.add(STEEL, box(0.05, HIGH + 0.6, 0.05).at(x, (HIGH + 0.6) / 2, 0), detail=0.5)
    model.add(STEEL, *(box(0.34, 0.04, 0.04).at(POST_X + 0.45, y, 0) for y in np.arange(0.3, HIGH + 0.5, 0.3)), detail=0.4)
    for x in TRACKS:
        # A bracket, a round backplate and a visor over the lens.
        model.add(STEEL, box(0.12, 0.5, 0.12, 0.01).at(x, LOW - 0.12, HALF_DEPTH + 0.08))
        model.add(DARK, lathe([(0.5, 0), (0.5, 0.1), (0, 0.1)], 24).turned(x=np.pi / 2).at(x, 4.22, HALF_DEPTH + 0.1))
        visor = [(0.4 * np.cos(a), 0.4 * np.sin(a)) for a in np.linspace(-0.3, np.pi + 0.3, 13)]
        inner = [(0.35 * np.cos(a), 0.35 * np.sin(a)) for a in np.linspace(np.pi + 0.3, -0.3, 13)]
        model.add(DARK, prism(visor + inner, 0.42).at(x, 4.22, HALF_DEPTH + 0.4))
        model.add(plain("#f4f0e4", 0.03), hoop(0.46, 0.5, 0.12, 24).turned(x=np.pi / 2).at(x, 4.22, HALF_DEPTH + 0.15), detail=0.6)
    return model
