"""Waterline warships in plump toy proportions: the bow towards +z, the sea at y = 0, some six units long."""
import numpy as np

from workshop.model import DOWN, Model
from workshop.paints import metal, plain, tinted, where, wood
from workshop.shapes import beam, box, dome, lathe, prism, sphere, tube
from workshop.vessels import GLASS, glazed, hull

TEAK = wood("#d8a468")
GUNMETAL = metal("#6d7a8a", "#dfe9f5")
DARK = plain("#2b3340")
WHITE = plain("#f4f1e8")
GOLD = metal("#f0ac2c", "#fff0b8")
RED = plain("#c8392e")


def painted_hull(side, boot=RED, deck=TEAK, stripe=None, water_y=0.13, stripe_y=(0.0, 0.0)):
    """`boot` is the paint at the waterline, `stripe` a band above it."""
    walls = where(lambda s: s.at[:, 1] < water_y, boot, side)
    if stripe:
        walls = where(lambda s: (s.at[:, 1] > stripe_y[0]) & (s.at[:, 1] < stripe_y[1]), stripe, walls)
    return where(lambda s: s.normal[:, 1] > 0.75, deck, walls)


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
