"""A signal box with the lamps lit, a balcony towards +z and a great brass bell under the gable."""
import numpy as np

from workshop.model import Model
from workshop.paints import blockwork, flat_run, metal, plain, shingles, wood
from workshop.pictures import rgb
from workshop.shapes import beam, box, lathe, prism
from workshop.vessels import glazed

BRICK = blockwork("#b9583f", "#8f4038", width=0.42, height=0.15)
CREAM, GREEN = plain("#fff0d0", 0.05), plain("#2f7d5b", 0.06)
LAMPLIGHT, DARK = plain("#ffdc78", 0.03), plain("#2a2636")
DECK_Y = 1.7


def slates(s):
    return shingles(flat_run, 0.3, 0.2)(s) * rgb("#8a97d8") * 1.1


def make():
    model = Model(picture_px=768, shade_reach=0.4)
    model.add(BRICK, box(3.3, DECK_Y, 2.3, 0.04).at(0, DECK_Y / 2, 0))
    model.add(GREEN, box(0.62, 1.15, 0.08, 0.02).at(-1.1, 0.58, 1.15))
    model.add(LAMPLIGHT, box(0.6, 0.45, 0.06).at(0.6, 1.05, 1.14))
    model.add(CREAM, box(0.74, 0.08, 0.12).at(0.6, 0.78, 1.15), box(0.05, 0.45, 0.1).at(0.6, 1.05, 1.14))
    model.add(GREEN, box(3.5, 0.14, 2.5, 0.02).at(0, DECK_Y, 0))
    model.add(glazed(CREAM, 0.3, 0.86, 0.43, LAMPLIGHT), box(3.2, 1.5, 2.2, 0.03).at(0, DECK_Y + 0.8, 0), detail=1.2)
    model.add(GREEN, *(box(0.12, 1.5, 0.12).at(x, DECK_Y + 0.8, z) for x in (-1.6, 1.6) for z in (-1.1, 1.1)), detail=0.6)
    roof = [(-1.5, 0), (1.5, 0), (1.5, 0.1), (0, 1.05), (-1.5, 0.1)]
    model.add(slates, prism(roof, 3.9, 0.02).turned(y=np.pi / 2).at(0, DECK_Y + 1.52, 0), detail=1.1)
    for x in (-1.97, 1.97):
        for z in (-1, 1):
            model.add(CREAM, beam((x, DECK_Y + 1.58, z * 1.52), (x, DECK_Y + 2.6, 0), 0.07, 0.16), detail=0.6)
        model.add(CREAM, lathe([(0.05, 0), (0.08, 0.1), (0.03, 0.2), (0.09, 0.32), (0, 0.5)], 8).at(x, DECK_Y + 2.55, 0))
    model.add(BRICK, box(0.42, 1.2, 0.42, 0.03).at(1.1, DECK_Y + 2.3, -0.5))
    model.add(DARK, lathe([(0.13, 0), (0.1, 0.3)], 8).at(1.1, DECK_Y + 2.9, -0.5))

    # The balcony, and stairs up to its left end.
    model.add(wood("#a87a50"), *(box(0.36, 0.07, 1.05).at(x, DECK_Y, 1.68) for x in np.arange(-1.6, 1.7, 0.4)), detail=0.6)
    model.add(GREEN, *(beam((x, 0, 2.1), (x, DECK_Y, 2.1), 0.12, 0.12) for x in (-1.65, 0, 1.65)), detail=0.6)
    model.add(CREAM, *(box(0.06, 0.72, 0.06).at(x, DECK_Y + 0.36, 2.15) for x in np.arange(-1.65, 1.7, 0.33)), detail=0.5)
    model.add(GREEN, box(3.45, 0.08, 0.1, 0.02).at(0, DECK_Y + 0.74, 2.15))
    model.add(wood("#a87a50"), *(box(0.3, 0.07, 0.9).at(-1.85 - 0.24 * n, DECK_Y - 0.2 * n, 1.68) for n in range(1, 9)), detail=0.4)
    model.add(GREEN, *(beam((-1.75, DECK_Y - 0.05, z), (-3.85, 0, z), 0.1, 0.08) for z in (1.25, 2.12)), detail=0.5)

    bell = lathe([(0.3, 0), (0.25, 0.08), (0.19, 0.3), (0.12, 0.42), (0, 0.45)], 18)
    model.add(metal("#eba62a", "#fff5c8"), bell.at(1.35, DECK_Y + 0.98, 1.75), node="bell")
    model.add(DARK, beam((1.35, DECK_Y + 1.5, 1.05), (1.35, DECK_Y + 1.5, 1.85), 0.07, 0.07))
    return model
