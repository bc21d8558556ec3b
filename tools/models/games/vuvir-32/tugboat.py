"""A plump harbour tug with a proud funnel. Its player's colour is on the rubbing strake, the roof, the funnel and a
life ring. The bow points to +z and the sea is at y = 0."""
import numpy as np

from workshop.clay import fire, limb, melt
from workshop.maths import clouds, mix, ramp
from workshop.model import DOWN, Model
from workshop.paints import metal, plain, tinted, where, wood
from workshop.pictures import rgb
from workshop.shapes import box, hoop, lathe, prism, sphere, tube
from workshop.vessels import glazed, hull, outline

LENGTH, WIDTH, DECK_Y, SHEER = 3.7, 1.72, 0.52, 0.42
RED, CREAM, DARK = plain("#a8372b"), plain("#f6ead0", 0.06), plain("#23212a")
BRASS = metal("#e6a42e", "#fff2bd")
LAMPLIGHT = plain("#ffdf8a", 0.04)


def sides(s):
    """Tarred planks over a red boot."""
    planks = ramp(0.02, 0.005, np.abs(((s.at[:, 1] + 0.9) / 0.115) % 1 - 0.5) * 0.115)
    tar = rgb("#2d4162") * (0.82 + 0.3 * clouds(s.at * 5, 3))[:, None]
    return mix(mix(tar, rgb("#16203a"), 0.5 * planks), rgb("#e8dcc0"), 0.25 * s.worn)



def make():
    model = Model(picture_px=640, shade_reach=0.32, unseen=(DOWN,))
    deck = wood("#c98f58")
    walls = where(lambda s: s.at[:, 1] < 0.1, RED, sides)
    shape = dict(stern=0.3, bow=0.46, fullness=0.55)
    body = hull(LENGTH, WIDTH, 0.62 + 0.18, SHEER, flare=0.7, **shape).at(y=-0.26)
    model.add(where(lambda s: s.normal[:, 1] > 0.75, deck, walls), body, detail=0.9)

    # A thick strake all round, in the player's colour, with a bulwark's white rail over it.
    rim = outline(LENGTH, WIDTH, **shape)
    lift = SHEER * np.clip(rim[:, 1] / LENGTH + 0.1, 0, 1) ** 1.6 / 0.6**1.6
    closed = [(x, DECK_Y - 0.02 + up, z) for (x, z), up in zip(rim, lift)]
    closed = closed + closed[:2]
    model.add(tinted(), tube(closed, 0.085, 7), detail=0.8)
    model.add(CREAM, tube([(0.93 * x, y + 0.13, 0.95 * z) for x, y, z in closed], 0.036, 5), detail=0.6)

    # The bow's rope fender, and old tyres along the sides.
    beard = melt(0.05, limb((0, 0.92, 1.74), (0, 0.42, 1.78), 0.13, 0.1), limb((-0.32, 0.88, 1.5), (0.32, 0.88, 1.5), 0.09))
    rope = lambda s: rgb("#8a6a44") * (0.7 + 0.5 * np.abs(np.sin(30 * (s.at[:, 1] + s.at[:, 0]))))[:, None]
    model.add(rope, fire(beard, (-0.5, 0.2, 1.3), (0.5, 1.1, 2.0), 0.04, 260))
    for side in (-1, 1):
        for z in (-0.95, -0.15, 0.62):
            tyre = hoop(0.095, 0.19, 0.11, 12).turned(z=np.pi / 2)
            model.add(DARK, tyre.at(side * 0.9, 0.26, z), detail=0.8)

    # The wheelhouse: tall, with lit windows all round and a roof that overhangs.
    house = box(0.86, 0.52, 0.92, 0.05).at(0, 0.8, 0.3)
    model.add(glazed(CREAM, 0.32, 0.72, 0.3, LAMPLIGHT), house)
    bridge = box(0.7, 0.5, 0.6, 0.05).at(0, 1.28, 0.36)
    model.add(glazed(CREAM, 0.3, 0.84, 0.225, LAMPLIGHT), bridge, detail=1.2)
    model.add(tinted(), prism([(-0.45, 0), (0.45, 0), (0.4, 0.07), (0, 0.12), (-0.4, 0.07)], 0.82, 0.02).at(0, 1.52, 0.37))
    model.add(BRASS, lathe([(0.05, 0), (0.075, 0.03), (0.075, 0.12), (0, 0.17)], 10).at(0, 1.64, 0.6))

    # The funnel, with a black top.
    black = lambda s: s.local[:, 1] > 0.74
    stack = lathe([(0.27, 0), (0.235, 0.72), (0.235, 0.76), (0.255, 0.8), (0.255, 0.94), (0.19, 0.94), (0.17, 0.8)], 16)
    model.add(where(black, DARK, tinted()), stack.turned(x=-0.1).at(0, 0.56, -0.42), detail=1.1)
    ring = lathe([(0.262, 0.5), (0.262, 0.6)], 16, capped=False)
    model.add(CREAM, ring.turned(x=-0.1).at(0, 0.56, -0.42))

    # Aft: a towing hook's bitts, a coil and a life ring on the wheelhouse.
    for x in (-0.2, 0.2):
        model.add(DARK, lathe([(0.06, 0), (0.05, 0.24), (0.085, 0.26), (0, 0.31)], 8).at(x, DECK_Y, -1.1))
    model.add(DARK, tube([(-0.27, DECK_Y + 0.16, -1.1), (0.27, DECK_Y + 0.16, -1.1)], 0.04, 6))
    model.add(rope, *(hoop(0.09, 0.17, 0.07, 12).at(0.42, DECK_Y + 0.05 + 0.06 * turn, -0.85) for turn in (0, 1)))
    quarters = where(lambda s: np.sin(4 * np.arctan2(s.local[:, 0], s.local[:, 2])) > 0.5, plain("#ffffff", 0.03), tinted())
    for side in (-1, 1):
        model.add(quarters, hoop(0.085, 0.155, 0.07, 16, 0.015).turned(z=np.pi / 2).at(side * 0.46, 0.78, 0.02))
    model.add(DARK, lathe([(0.03, 0), (0.018, 1.25)], 6).at(0, DECK_Y, -1.52))
    model.add(BRASS, sphere(0.045, 8).at(0, DECK_Y + 1.27, -1.52))
    return model
