"""A green tractor with wheels like buttons."""
import numpy as np

from workshop.model import Model
from workshop.paints import plain
from workshop.shapes import box, lathe, prism

from ._wheels import GLASS, glossy, lamps, wheels

GREEN, DARK = glossy("#3aa648"), glossy("#27803a")
YELLOW = plain("#ffcf26", 0.06)


def make():
    model = Model(picture_px=512, shade_reach=0.2)
    model.add(GREEN, prism([(-0.1, 0.42), (0.92, 0.42), (0.96, 0.66), (0.8, 0.86), (-0.1, 0.9)], 0.5, 0.05))
    for y in (0.52, 0.6, 0.68):
        model.add(DARK, box(0.04, 0.035, 0.36).at(0.945, y, 0))
    model.add(DARK, box(1.5, 0.18, 0.34).at(0.05, 0.36, 0))
    for x in (-0.64, -0.08):
        for z in (-0.3, 0.3):
            model.add(GREEN, box(0.06, 0.72, 0.06).at(x, 1.06, z))
    model.add(GLASS, box(0.5, 0.56, 0.56).at(-0.36, 1.06, 0))
    model.add(GREEN, box(0.84, 0.1, 0.8, 0.04).at(-0.36, 1.44, 0))
    model.add(GREEN, box(0.6, 0.3, 0.62, 0.04).at(-0.36, 0.68, 0))
    for side in (-1, 1):
        guard = [(0.52 * np.cos(a), 0.52 * np.sin(a)) for a in np.linspace(0.5, 2.7, 7)]
        guard += [(0.45 * np.cos(a), 0.45 * np.sin(a)) for a in np.linspace(2.7, 0.5, 7)]
        model.add(DARK, prism(guard, 0.2).at(-0.42, 0.42, side * 0.42))
    model.add(plain("#3c3f47"), lathe([(0.035, 0), (0.035, 0.42), (0.05, 0.43), (0.05, 0.52)], 6).at(0.5, 0.84, 0.12))
    lamps(model, 0.9, 0.78, 0.17, 0.05)
    wheels(model, [(-0.42, 0.42, 0.44), (0.66, 0.26, 0.36)], YELLOW)
    return model
