"""A stubby seaplane, longer than it is wide. Its propeller is a node of its own."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.paints import plain, tinted, where
from workshop.shapes import beam, box, dome, lathe, prism, sphere

from workshop.model import Model

from ._fleet import DARK, GLASS, GOLD, GUNMETAL, WHITE


def wing(span, chord, thick):
    half = span / 2
    tip = [(half - 0.25, chord / 2), (half, chord * 0.2), (half, -chord * 0.25), (half - 0.2, -chord / 2)]
    return prism(tip + [(-x, z) for x, z in reversed(tip)], thick, 0.03).turned(x=np.pi / 2)


def make():
    model = Model(picture_px=512, shade_reach=0.4, unseen=())
    body = melt(0.15, limb((0, 0, 0.9), (0, 0.02, 0.1), 0.36, 0.36), limb((0, 0.02, 0.1), (0, 0.14, -1.75), 0.36, 0.1))
    livery = where(lambda s: (np.abs(s.at[:, 1] - 0.02) < 0.09) | (s.at[:, 2] < -1.45), WHITE, tinted())
    model.add(livery, fire(body, (-0.5, -0.5, -2), (0.5, 0.5, 1.4), 0.035, 700))
    model.add(GUNMETAL, lathe([(0.37, 0), (0.4, 0.18), (0.3, 0.32)], 14).turned(x=np.pi / 2).at(z=0.98))
    striped = where(lambda s: np.abs(np.abs(s.at[:, 0]) - 0.98) < 0.15, WHITE, tinted())
    model.add(striped, wing(2.9, 0.74, 0.09).at(0, 0.62, 0.42), wing(2.6, 0.66, 0.09).at(0, -0.14, 0.34))
    for side in (-1, 1):
        model.add(GUNMETAL, *(beam((side * 0.95, -0.12, z), (side * 0.95, 0.62, z), 0.05, 0.05) for z in (0.2, 0.6)))
        model.add(GUNMETAL, beam((side * 0.2, 0.2, 0.5), (side * 0.3, 0.62, 0.5), 0.05, 0.05))
        float_ = lathe([(0, -0.95), (0.13, -0.7), (0.16, 0.2), (0.1, 0.75), (0, 0.9)], 10).turned(x=np.pi / 2)
        model.add(where(lambda s: s.at[:, 1] < -0.78, DARK, WHITE), float_.at(side * 0.5, -0.74, 0.4))
        model.add(GUNMETAL, *(beam((side * 0.28, -0.2, z), (side * 0.5, -0.66, z), 0.05, 0.05) for z in (0.05, 0.7)))
    tail = [(0, 0), (0.5, 0), (0.42, 0.62), (0.12, 0.6)]
    model.add(tinted(), prism(tail, 0.07, 0.02).turned(y=np.pi / 2).at(0, 0.1, -1.42), wing(1.1, 0.42, 0.06).at(0, 0.16, -1.6))
    model.add(plain("#eaa87e"), sphere(0.16, 10).at(0, 0.45, -0.12))
    model.add(plain("#6b4226"), sphere(0.172, 10).scaled(1, 1, 1).at(0, 0.475, -0.14))
    model.add(GLASS, box(0.42, 0.2, 0.04, 0.01).turned(x=-0.4).at(0, 0.42, 0.12))
    model.add(DARK, box(0.14, 1.3, 0.05, 0.02).turned(z=0.5).at(z=1.42), node="propeller")
    model.add(GOLD, dome(0.13, 10).at(z=1.38), node="propeller")
    return model
