"""Concertina bellows between two boards, with a pedal and a brass nozzle to the left."""
import numpy as np

from workshop.model import Model
from workshop.paints import metal, plain, where, wood
from workshop.shapes import beam, box, hoop, lathe, loft

BRASS = metal("#d39a35", "#fff0b8")
LEATHER, FOLD = plain("#d2382e", 0.12), plain("#7a1f1a", 0.1)


def make():
    model = Model(512, shade_reach=0.2)
    model.add(wood("#9a6330"), box(1.15, 0.1, 0.8, 0.03).at(0, 0.05, 0))
    rings, folds = [], 9
    for fold in range(folds):
        wide = 1 if fold % 2 else 0.84
        lift = 0.11 + 0.5 * fold / (folds - 1)
        corners = [(x * 0.47 * wide, z * 0.33 * wide) for x, z in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
        rings.append([(x, lift * (1 + 0.42 * x), z) for x, z in corners])
    model.add(where(lambda s: np.sin(s.local[:, 1] * 50) > 0, LEATHER, FOLD), loft(rings, 0.01), detail=1.2)
    top = box(1.1, 0.09, 0.76, 0.03).turned(z=0.24).at(0, 0.67, 0)
    model.add(wood("#b7793d"), top)
    model.add(plain("#2c2118"), box(0.42, 0.05, 0.46, 0.02).turned(z=0.24).at(0.2, 0.78, 0))
    for z in (-0.14, 0, 0.14):
        model.add(plain("#ffcf3a"), box(0.34, 0.03, 0.05, 0.01).turned(z=0.24).at(0.2, 0.815, z), detail=0.6)
    nozzle = lathe([(0.13, 0), (0.13, 0.06), (0.08, 0.1), (0.08, 0.2), (0.11, 0.22), (0.11, 0.27)], 14)
    model.add(BRASS, nozzle.turned(z=np.pi / 2).at(-0.5, 0.2, 0), hoop(0.02, 0.07, 0.9, 10, 0.01).turned(x=np.pi / 2).at(-0.53, 0.45, 0))
    for z in (-0.37, 0.37):
        model.add(BRASS, beam((0.5, 0.1, z), (0.53, 0.72, z), 0.05, 0.04, 0.01))
    return model
