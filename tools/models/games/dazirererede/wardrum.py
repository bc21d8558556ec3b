"""A great barrel drum on a trestle, its skin towards the bridge."""
import numpy as np

from workshop.maths import length
from workshop.model import BACK, DOWN, Model
from workshop.paints import plain, tinted, where
from workshop.shapes import beam, box, dome, hoop, lathe, sphere, tube

from ._palette import DARK_OAK, GOLD, OAK

RADIUS, HALF_LENGTH, CENTRE_Y = 0.92, 0.62, 1.55


def mounted(shape):
    """From lying about y to facing the front, tipped up a little."""
    return shape.turned(x=np.pi / 2 - 0.3).at(y=CENTRE_Y)


def sunburst(s):
    reach = length(s.local[:, ::2])
    rays = np.abs(np.arctan2(s.local[:, 0], s.local[:, 2]) * 6 / np.pi % 1 - 0.5)
    return (reach < 0.24) | (reach > 0.33) & (reach < 0.4 + 0.6 * rays)


def make():
    model = Model(picture_px=640, shade_reach=0.4, unseen=(DOWN, BACK))
    barrel = [(RADIUS + 0.13 * np.cos(1.5 * t), HALF_LENGTH * t) for t in np.linspace(-1, 1, 6)]
    model.add(tinted(plain("#b0b0b0")), mounted(lathe(barrel, 24)))
    skin = where(sunburst, tinted(), plain("#f6e3bc"))
    model.add(skin, mounted(lathe([(RADIUS, HALF_LENGTH), (RADIUS, HALF_LENGTH + 0.05)], 24)), detail=1.5)
    for end in (-1, 1):
        model.add(DARK_OAK, mounted(hoop(RADIUS - 0.07, RADIUS + 0.08, 0.2, 24, 0.025).at(y=end * HALF_LENGTH)))
    stud = dome(0.055).turned(x=-np.pi / 2).at(0, HALF_LENGTH + 0.1, RADIUS)
    model.add(GOLD, *(mounted(stud.turned(y=i * np.pi / 8)) for i in range(16)))
    for i in range(16):
        way = (-1) ** i
        lace = [(r * np.sin(a), y, r * np.cos(a)) for r, a, y in
                ((RADIUS + 0.07, 0, -0.55 * way), (RADIUS + 0.17, np.pi / 16, 0), (RADIUS + 0.07, np.pi / 8, 0.55 * way))]
        model.add(plain("#ecd9a8"), mounted(tube(lace, 0.028, 4).turned(y=i * np.pi / 8)), detail=0.5)
    for side in (-1, 1):
        x = side * 1.14
        model.add(OAK, *(beam((x, 0.05, z), (x, CENTRE_Y + 0.1, 0), 0.18, 0.2, 0.03) for z in (-0.7, 0.7)))
        model.add(DARK_OAK, box(0.22, 0.2, 1.8, 0.03).at(x, 0.1))
        model.add(GOLD, sphere(0.13).at(side * 1.12, CENTRE_Y + 0.2))
    model.add(DARK_OAK, box(2.3, 0.18, 0.16, 0.03).at(0, 0.36, 0.56))
    return model
