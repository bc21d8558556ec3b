"""A little fishing boat that finds its way home by a big lantern. The strake and the sail's edge take the boat's own colour.
The bow points to +z and the sea is at y = 0."""
import numpy as np

from workshop.clay import fire, limb, melt
from workshop.maths import clouds
from workshop.model import DOWN, Model
from workshop.paints import metal, plain, shaded, tinted, where, wood
from workshop.pictures import rgb
from workshop.shapes import box, hoop, lathe, sphere, tube
from workshop.vessels import glazed, hull, outline

LENGTH, WIDTH, DECK_Y, SHEER = 2.7, 1.24, 0.4, 0.34
CREAM, DARK, BRASS = plain("#fbefd4", 0.06), plain("#3a2a2c"), metal("#e6a42e", "#fff2bd")
LAMPLIGHT = plain("#ffe690", 0.02)


def make():
    model = Model(picture_px=512, shade_reach=0.26, unseen=(DOWN,))
    shape = dict(stern=0.26, bow=0.5, fullness=0.6)
    planks = lambda s: shaded(rgb("#e8dcc8"), (0.8 + 0.25 * clouds(s.at * 5, 3)) * np.where(np.abs((s.at[:, 1] / 0.1) % 1 - 0.5) > 0.44, 0.75, 1))
    sides = where(lambda s: s.at[:, 1] < 0.07, plain("#7a2b2b"), tinted(planks))
    body = hull(LENGTH, WIDTH, 0.6, SHEER, flare=0.7, **shape).at(y=-0.2)
    model.add(where(lambda s: s.normal[:, 1] > 0.75, wood("#d09a5c"), sides), body)
    rim = outline(LENGTH, WIDTH, **shape)
    lift = SHEER * np.clip(rim[:, 1] / LENGTH + 0.1, 0, 1) ** 1.6 / 0.6**1.6
    rail = [(x, DECK_Y + 0.03 + up, z) for (x, z), up in zip(rim, lift)]
    model.add(CREAM, tube(rail + rail[:2], 0.055, 6), detail=0.7)

    house = box(0.62, 0.46, 0.6, 0.04).at(0, 0.62, -0.5)
    model.add(glazed(CREAM, 0.34, 0.8, 0.2, LAMPLIGHT), house, detail=1.1)
    model.add(tinted(), box(0.78, 0.07, 0.76, 0.03).at(0, 0.88, -0.5))
    model.add(DARK, lathe([(0.07, 0), (0.06, 0.34), (0.085, 0.36), (0.085, 0.42)], 10).at(-0.18, 0.9, -0.62))

    # The mast, and the lantern that hangs from its arm over the bow.
    model.add(wood("#8a5a34"), tube([(0, 0.4, 0.12), (0, 1.95, 0.12)], np.array([0.05, 0.036]), 8))
    model.add(wood("#8a5a34"), tube([(0, 1.72, 0.1), (0, 1.86, 0.44), (0, 1.8, 0.74)], 0.03, 6))
    model.add(LAMPLIGHT, lathe([(0.1, 1.24), (0.17, 1.34), (0.17, 1.52), (0.1, 1.62)], 8).at(z=0.74), detail=1.2)
    model.add(BRASS, lathe([(0.2, 1.6), (0.17, 1.65), (0.05, 1.73), (0, 1.8)], 8).at(z=0.74))
    model.add(BRASS, lathe([(0, 1.16), (0.11, 1.2), (0.12, 1.25)], 8).at(z=0.74))
    for turn in range(4):
        a = turn * np.pi / 2 + np.pi / 4
        model.add(BRASS, tube([(0.175 * np.sin(a), 1.26, 0.74 + 0.175 * np.cos(a)), (0.175 * np.sin(a), 1.6, 0.74 + 0.175 * np.cos(a))], 0.013, 4), detail=0.5)

    # Nets, a coil and a life ring.
    net = melt(0.05, limb((-0.2, 0.44, 0.5), (0.22, 0.44, 0.42), 0.12, 0.1), limb((-0.05, 0.5, 0.62), (0.12, 0.46, 0.6), 0.1, 0.07))
    mesh = lambda s: shaded(rgb("#3f9a8a"), 0.6 + 0.6 * ((np.sin(60 * (s.at[:, 0] + s.at[:, 1])) * np.sin(60 * (s.at[:, 2] - s.at[:, 1]))) > 0))
    model.add(mesh, fire(net, (-0.4, 0.3, 0.2), (0.4, 0.7, 0.8), 0.035, 240))
    ring = where(lambda s: np.sin(4 * np.arctan2(s.local[:, 0], s.local[:, 2])) > 0.5, plain("#ffffff", 0.03), plain("#e0392f"))
    for side in (-1, 1):
        model.add(ring, hoop(0.07, 0.135, 0.06, 14, 0.014).turned(z=np.pi / 2).at(side * 0.335, 0.62, -0.5))
    model.add(BRASS, sphere(0.04, 8).at(0, 1.98, 0.12))
    return model
