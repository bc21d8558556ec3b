"""Waterline warships in plump toy proportions: the bow towards +z, the sea at y = 0, some six units long."""
import numpy as np

from workshop.maths import ramp
from workshop.model import DOWN, Model
from workshop.paints import metal, plain, tinted, where, wood
from workshop.shapes import beam, box, dome, lathe, loft, prism, sphere, tube

TEAK = wood("#d8a468")
GUNMETAL = metal("#6d7a8a", "#dfe9f5")
DARK = plain("#2b3340")
WHITE = plain("#f4f1e8")
GOLD = metal("#f0ac2c", "#fff0b8")
GLASS = plain("#24455c")
RED = plain("#c8392e")


def outline(length, width, stern=0.16, bow=0.5, fullness=0.62):
    """(x, z) round a deck, from the stern up the right side and back down the left."""
    share = np.concatenate([np.linspace(0, stern, 5), np.linspace(stern, 1 - bow, 3)[1:], np.linspace(1 - bow, 1, 9)[1:]])
    aft = np.sqrt(np.clip(1 - (1 - np.minimum(share / stern, 1)) ** 2, 0, 1))
    fore = np.clip(1 - np.maximum(0, (share - 1 + bow) / bow) ** 2, 0, 1) ** fullness
    half = width / 2 * (0.35 + 0.65 * aft) * fore
    z = (share - 0.5) * length
    return np.concatenate([np.column_stack([half, z])[:-1], np.column_stack([-half, z])[:0:-1]])


def hull(length, width, height, sheer=0.25, flare=0.8, **shape):
    """Flares out towards the deck, which rises towards the bow."""
    rim = outline(length, width, **shape)
    lift = sheer * np.clip(rim[:, 1] / length + 0.1, 0, 1) ** 1.6 / 0.6**1.6
    rings = [
        [(x * across, y + lift[i] * y / height, z * along) for i, (x, z) in enumerate(rim)]
        for y, across, along in ((0, flare, 0.93), (height * 0.45, 0.5 + flare / 2, 0.97), (height, 1, 1))
    ]
    return loft(rings, 0.02)


def painted_hull(side, boot=RED, deck=TEAK, stripe=None, water_y=0.13, stripe_y=(0.0, 0.0)):
    """`boot` is the paint at the waterline, `stripe` a band above it."""
    walls = where(lambda s: s.at[:, 1] < water_y, boot, side)
    if stripe:
        walls = where(lambda s: (s.at[:, 1] > stripe_y[0]) & (s.at[:, 1] < stripe_y[1]), stripe, walls)
    return where(lambda s: s.normal[:, 1] > 0.75, deck, walls)


def glazed(paint, low, high, pane=0.17):
    """A row of windows between two shares of a box's height."""

    def inside(s):
        up = s.local[:, 1] / s.size[1] + 0.5
        run = np.where(np.abs(s.normal[:, 0]) > 0.6, s.local[:, 2], s.local[:, 0])
        return (up > low) & (up < high) & (np.abs(run / pane % 1 - 0.5) < 0.36) & (np.abs(s.normal[:, 1]) < 0.5)

    return where(inside, GLASS, paint)


def turret(model, z, y, size=1.0, barrels=2, facing=1, paint=GUNMETAL):
    """Its guns point to the bow, or with `facing` -1 to the stern."""
    def put(colour, shape):
        model.add(colour, shape.scaled(size, size, size * facing).at(0, y, z))

    house = [(-0.3, -0.3), (0.3, -0.3), (0.36, 0.05), (0.2, 0.36), (-0.2, 0.36), (-0.36, 0.05)]
    put(DARK, lathe([(0.3, -0.1), (0.3, 0.06)], 14))
    put(paint, prism(house, 0.26, 0.045).turned(x=np.pi / 2).at(0, 0.18))
    put(tinted(), lathe([(0.13, 0), (0.11, 0.05), (0, 0.06)], 10).at(0, 0.31, -0.04))
    for place in np.linspace(-0.13, 0.13, barrels) if barrels > 1 else [0]:
        barrel = lathe([(0.052, 0.2), (0.04, 0.85), (0.055, 0.86), (0.055, 0.95)], 8)
        put(DARK, barrel.turned(x=np.pi / 2 - 0.1).at(place, 0.18))


def funnel(model, z, y, height, radius=0.2, rake=-0.12):
    def put(colour, *profile):
        model.add(colour, lathe(profile, 14).scaled(0.85, 1, 1.25).turned(x=rake).at(0, y, z))

    put(GUNMETAL, (radius * 1.08, -0.1), (radius, height * 0.45))
    put(tinted(), (radius * 1.05, height * 0.42), (radius * 1.05, height * 0.82))
    put(DARK, (radius * 1.1, height * 0.8), (radius * 1.1, height), (radius * 0.8, height), (radius * 0.75, height * 0.9))


def mast(model, z, y, height, yard=0.7):
    model.add(GUNMETAL, lathe([(0.05, 0), (0.025, height)], 6).at(0, y, z))
    model.add(GUNMETAL, beam((-yard / 2, y + height * 0.72, z), (yard / 2, y + height * 0.72, z), 0.04, 0.04))
    model.add(GOLD, sphere(0.055, 6).at(0, y + height, z))


def lifeboat(model, x, y, z):
    boat = lathe([(0, -0.26), (0.07, -0.2), (0.1, 0), (0.07, 0.2), (0, 0.26)], 8).turned(x=np.pi / 2)
    model.add(where(lambda s: s.normal[:, 1] > 0.7, plain("#e8e2d2"), plain("#e87a2c")), boat.at(x, y, z))


def rail(model, path):
    model.add(WHITE, tube(path, 0.018, 4), detail=0.5)


def new_ship():
    return Model(picture_px=512, shade_reach=0.5, unseen=(DOWN,))
