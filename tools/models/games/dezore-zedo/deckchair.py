"""A striped deckchair that looks along +z, for whoever has been voted into it."""
import numpy as np

from workshop.model import Model
from workshop.paints import plain, where, wood
from workshop.shapes import beam, loft

WOOD = wood("#b98a55")
HALF = 0.5


def stripes(s):
    return np.sin(s.local[:, 0] * 23) > 0


def make():
    model = Model(512, shade_reach=0.25, unseen=())
    for x in (-HALF, HALF):
        model.add(WOOD, beam((x, 0.02, 0.75), (x, 1.42, -0.62), 0.075, 0.06, 0.012))
        model.add(WOOD, beam((x * 0.88, 0.02, -0.62), (x * 0.88, 0.62, 0.62), 0.075, 0.06, 0.012))
    for y, z in ((1.42, -0.62), (0.62, 0.62), (0.1, 0.66), (0.08, -0.55)):
        model.add(WOOD, beam((-HALF - 0.03, y, z), (HALF + 0.03, y, z), 0.07, 0.07, 0.012))
    sling = [(1.44, -0.6), (1.12, -0.42), (0.8, -0.25), (0.52, -0.08), (0.4, 0.12), (0.44, 0.36), (0.62, 0.63)]
    cloth = [[(-0.43, y, z), (0.43, y, z), (0.43, y - 0.02, z - 0.025), (-0.43, y - 0.02, z - 0.025)] for y, z in sling]
    model.add(where(stripes, plain("#e8473c", 0.08), plain("#fff3dc", 0.08)), loft(cloth), detail=1.3)
    return model
