"""A picker in dungarees and a straw hat. Shirt and hat band take the player's colour; the Wellies are a mesh of their own."""
import numpy as np

from people.clothes import shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, limb, melt
from workshop.maths import mix, ramp
from workshop.paints import plain, tinted, where
from workshop.pictures import rgb
from workshop.shapes import hoop, lathe

DENIM = plain("#3a5a93", 0.16, 14)


def bib(s):
    """The dungarees' front, and a brace over each shoulder."""
    x, y = np.abs(s.at[:, 0]), s.at[:, 1]
    return ((x < 0.13) & (y < 1.13) & (s.at[:, 2] > 0)) | (np.abs(x - 0.105) < 0.026) & (y > 0.98)


def straw(s):
    around = np.arctan2(s.local[:, 0], s.local[:, 2])
    weave = np.sin(90 * np.hypot(s.local[:, 0], s.local[:, 2]) + 60 * s.local[:, 1]) * np.sin(40 * around)
    return mix(rgb("#d9a441"), rgb("#ffe39a"), ramp(-0.5, 0.7, weave))


LOOK = Look(
    hair="#8a4a1e", hair_style="fringe", mood="grin", skin="#f0b088", eyes="#2f5a7a", head=1.3, nose=1.05, belly=1.06, muscle=0.95,
    outfit=(
        top(where(bib, DENIM, tinted()), sleeve=0.3, thickness=0.02),
        trousers(DENIM, hem_y=0.13, thickness=0.026),
        shoes(plain("#6d4526"), top_y=0.15),
    ),
)


def boot(side):
    """Over the shoe and half the shin."""
    return melt(
        0.04,
        limb((side * 0.123, 0.1, -0.015), (side * 0.12, 0.25, -0.01), 0.1, 0.112),
        limb((side * 0.123, 0.055, -0.03), (side * 0.13, 0.055, 0.15), 0.09, 0.1),
        ball((side * 0.13, 0.055, 0.16), 0.104),
    )


def make():
    model = person(LOOK, picture_px=768)

    def wear(paint, shape):
        model.add(paint, on_head(LOOK, shape.turned(x=-0.14)), weights="Head")

    wear(straw, lathe([(0.2, 0.1), (0.205, 0.16), (0.185, 0.235), (0.12, 0.272), (0, 0.28)], 20))
    wear(straw, lathe([(0.19, 0.1), (0.3, 0.085), (0.375, 0.062), (0.378, 0.074), (0.3, 0.104), (0.2, 0.122)], 24))
    wear(tinted(), hoop(0.195, 0.214, 0.05, 20).at(y=0.135))
    wellies = where(lambda s: s.at[:, 1] < 0.03, plain("#8a6a10"), where(lambda s: s.at[:, 1] > 0.3, plain("#fff3c0"), plain("#ffd21c", 0.06)))
    for side, name in ((1, "Left"), (-1, "Right")):
        low, high = (side * 0.123 - 0.15, -0.04, -0.18), (side * 0.123 + 0.15, 0.42, 0.34)
        shape = fire(boot(side), low, high, 0.012, 420)
        shin = ramp(0.08, 0.16, shape.points[:, 1])
        weights = np.zeros((len(shape.points), len(model.skeleton)))
        bones = list(model.skeleton)
        weights[:, bones.index(f"{name}Leg")] = shin
        weights[:, bones.index(f"{name}Foot")] = 1 - shin
        model.add(wellies, shape, node="wellies", weights=weights)
    return model
