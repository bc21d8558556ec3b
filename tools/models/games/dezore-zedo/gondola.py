"""The ship under the balloon: a plump wicker boat with a brass rail, a propeller and a rudder. Its bow looks along +x."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.paints import metal, plain, shaded, where, wood
from workshop.pictures import rgb
from workshop.shapes import beam, box, dome, hoop, lathe, prism, tube
from workshop.vessels import hull, outline

LENGTH, WIDTH, HEIGHT = 2.5, 1.35, 0.85
BRASS = metal("#d39a35", "#fff0b8")
RED, CREAM, TEAL = plain("#e8473c", 0.08), plain("#fff3dc", 0.08), plain("#19b8a8", 0.08)


def wicker(s):
    """Withies go over and under their uprights."""
    along = s.local[:, 2] * 9
    row = s.local[:, 1] * 15
    over = np.sin(np.pi * along + np.pi * np.floor(row))
    round_ = np.sqrt(np.clip(1 - (2 * (row % 1) - 1) ** 2, 0, 1))
    colour = mix(rgb("#8a5426"), rgb("#e2ab62"), ramp(0.1, 1, round_ * (0.72 + 0.28 * over)))
    return shaded(colour, 0.9 + 0.2 * s.worn)


def striped(s):
    return (s.local[:, 1] > 0.6) & (s.local[:, 1] < 0.72 + 0.1 * (s.local[:, 2] > 0.8))


def make():
    model = Model(1024, shade_reach=0.3, unseen=())

    def put(paint, *shapes, **more):
        model.add(paint, *(shape.turned(y=np.pi / 2) for shape in shapes), **more)

    put(where(striped, RED, wicker), hull(LENGTH, WIDTH, HEIGHT, sheer=0.26, flare=0.66), detail=1.2)
    rim = outline(LENGTH + 0.04, WIDTH + 0.05)
    lift = 0.26 * np.clip(rim[:, 1] / LENGTH + 0.1, 0, 1) ** 1.6 / 0.6**1.6
    rail = [(x, HEIGHT + up + 0.02, z) for (x, z), up in zip(rim, lift)]
    put(wood("#8a5426"), tube(rail + rail[:1], 0.055, 7))
    for way in (-1, 1):
        for z in (-0.55, 0.05, 0.6):
            half = WIDTH / 2 * (0.93 if z < 0.5 else 0.72)
            put(BRASS, hoop(0.085, 0.125, 0.06, 14, 0.01).turned(z=np.pi / 2).at(way * half, 0.42, z), detail=0.9)
            put(metal("#2c6f8f", "#dffaff"), dome(0.09, 12).turned(y=way * np.pi / 2).at(way * (half - 0.02), 0.42, z), detail=0.9)
    put(BRASS, lathe([(0.1, -0.08), (0.13, 0), (0.06, 0.14), (0, 0.17)], 14).turned(x=-np.pi / 2).at(0, 0.5, -1.3))
    for blade in range(3):
        shape = prism([(0.03, 0), (0.13, 0.2), (0.1, 0.46), (0, 0.52), (-0.08, 0.4), (-0.04, 0)], 0.035, 0.01)
        put((RED, CREAM, TEAL)[blade], shape.turned(y=0.35).turned(z=blade * 2 * np.pi / 3).at(0, 0.5, -1.42))
    put(BRASS, beam((0, 0.55, 1.16), (0, 1.06, 1.6), 0.06, 0.06, 0.01), dome(0.075, 10).turned(x=-0.8).at(0, 1.08, 1.6))
    for way in (-1, 1):
        put(CREAM, box(0.05, 0.4, 0.34, 0.02).turned(x=0.2).at(way * 0.36, 0.28, -1.18))
    return model
