"""The harbour's skipper: a round seal who sits up on her tail, in a captain's cap and a red scarf. Her flippers are nodes
of their own."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored
from workshop.maths import clouds, mix, ramp, scatter
from workshop.model import Model
from workshop.paints import metal, plain
from workshop.pictures import rgb
from workshop.shapes import lathe, sphere, tube

COAT, DEEP, BELLY = "#8fb0d0", "#55749a", "#fbfaf4"
NOSE, EYE, SHINE = plain("#1a1d28", 0.04), plain("#10121a", 0), plain("#ffffff", 0)
NAVY, WHITE, GOLD = plain("#1d2f66", 0.08, 26), plain("#fbf8ee", 0.05, 20), metal("#f2b632", "#fff4c0")


def coat(s):
    """Dark above and behind, pale in front, with a few spots between."""
    x, y, z = s.at.T
    soft = clouds(s.at * 9, 3)
    colour = mix(rgb(COAT), rgb(DEEP), ramp(0.05, -0.3, z + 0.15 * soft))
    spots = scatter(x * 15, y * 15, z * 15) > 0.86
    colour = mix(colour, rgb(DEEP), 0.5 * spots * ramp(0.1, -0.1, z))
    belly = ramp(0.12, 0.2, z - 0.7 * np.abs(x) + 0.05 * soft) * ramp(0.86, 0.74, y)
    return mix(colour, rgb(BELLY), belly) * (0.92 + 0.14 * soft)[:, None]


def face(s):
    x, y, z = s.at.T
    muzzle = ramp(0.25, 0.29, z + 0.02 * np.cos(9 * x)) * ramp(1.12, 1.08, y)
    return mix(coat(s), rgb("#ffffff"), muzzle)


def knit(s):
    stripe = np.sin(34 * s.at[:, 1] + 12 * np.arctan2(s.at[:, 0], s.at[:, 2])) > -0.2
    return mix(rgb("#ffe9d8"), rgb("#d8322c"), stripe.astype(float)) * (0.94 + 0.06 * clouds(s.at * 40, 2))[:, None]


def flipper(side):
    body = melt(0.05, limb((0.3 * side, 0.64, 0.06), (0.47 * side, 0.4, 0.16), 0.085, 0.06), ball((0.5 * side, 0.33, 0.18), 0.11, (0.6, 1.3, 0.9)))
    low, high = (min(0.2 * side, 0.66 * side), 0.14, -0.1), (max(0.2 * side, 0.66 * side), 0.78, 0.36)
    return fire(body, low, high, 0.018, 420)


def make():
    model = Model(picture_px=640, shade_reach=0.12, unseen=())
    body = melt(
        0.14,
        ball((0, 0.36, 0.0), 0.39, (1.0, 0.94, 0.94)),
        ball((0, 0.72, 0.02), 0.26, (1.05, 1.1, 0.95)),
        limb((0, 0.2, -0.22), (0, 0.1, -0.6), 0.2, 0.08),
    )
    tail = mirrored(limb((0.03, 0.09, -0.58), (0.24, 0.08, -0.82), 0.07, 0.05))
    model.add(coat, fire(melt(0.06, body, tail), (-0.46, -0.02, -0.96), (0.46, 1.1, 0.46), 0.024, 1500))
    head = melt(
        0.06,
        ball((0, 1.1, 0.07), 0.26, (1.06, 0.95, 1.0)),
        mirrored(ball((0.075, 1.02, 0.28), 0.095, (1.05, 0.85, 0.9))),
    )
    model.add(face, fire(head, (-0.34, 0.8, -0.26), (0.34, 1.4, 0.44), 0.018, 1500), detail=1.4)
    model.add(NOSE, sphere(0.052, 10).scaled(1.3, 0.85, 0.8).at(0, 1.085, 0.372))
    smile = [(0.1 * t, 0.968 + 0.035 * t * t, 0.368 - 0.05 * t * t) for t in np.linspace(-1, 1, 9)]
    model.add(NOSE, tube(smile, 0.009, 5))
    for side in (-1, 1):
        model.add(EYE, sphere(0.062, 12).scaled(1, 1.15, 0.7).at(0.125 * side, 1.165, 0.275))
        model.add(SHINE, sphere(0.02, 8).at(0.108 * side, 1.195, 0.32), sphere(0.009, 6).at(0.142 * side, 1.14, 0.32))
        for drop in (-0.035, 0.0, 0.035):
            whisker = [(0.12 * side, 1.02 + 0.4 * drop, 0.345), (0.24 * side, 1.02 + drop, 0.34), (0.34 * side, 1.0 + 1.7 * drop, 0.29)]
            model.add(SHINE, tube(whisker, np.array([0.006, 0.005, 0.003]), 4), detail=0.5)
        model.add(coat, flipper(side), node="left" if side < 0 else "right")

    around = np.linspace(0, 2 * np.pi, 25)
    roll = [(0.265 * np.sin(a), 0.845 - 0.03 * np.cos(a), 0.03 + 0.255 * np.cos(a)) for a in around]
    model.add(knit, tube(roll, 0.058, 8), detail=1.2)
    end = [(0.1, 0.82, 0.28), (0.15, 0.7, 0.33), (0.17, 0.58, 0.35), (0.165, 0.47, 0.37)]
    model.add(knit, tube(end, np.array([0.045, 0.06, 0.068, 0.072]), 8), detail=1.2)

    # The cap sits a little askew.
    def cap(shape):
        return shape.turned(x=-0.12, z=-0.13).at(0.02, 1.3, 0.03)

    model.add(NAVY, cap(lathe([(0.245, 0), (0.25, 0.085)], 24, capped=False)))
    model.add(WHITE, cap(lathe([(0.25, 0.08), (0.325, 0.15), (0.31, 0.19), (0.18, 0.215), (0, 0.22)], 24)))
    model.add(GOLD, cap(lathe([(0.253, 0.0), (0.258, 0.02), (0.253, 0.035)], 24, capped=False)))
    peak = [(0.235 * np.sin(a), -0.01 - 0.03 * np.cos(a), 0.2 * np.cos(a) + 0.08) for a in np.linspace(-1.15, 1.15, 11)]
    model.add(plain("#12141f", 0.04), cap(tube(peak, np.array([0.02] + [0.035] * 9 + [0.02]), 8)))
    model.add(GOLD, cap(sphere(0.04, 10).at(0, 0.06, 0.252)))
    return model
