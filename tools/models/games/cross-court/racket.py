"""A racket, 1 long: the grip's end at the origin, the head up, its face towards +z."""
import numpy as np

from workshop.model import Model
from workshop.paints import plain, where
from workshop.shapes import beam, lathe, tube

FRAME, STRING, GRIP = plain("#e63946", 0.05), plain("#fffdf2", 0), plain("#2a2140", 0.1)
CENTRE, WIDE, HIGH = 0.72, 0.2, 0.265


def _rim(angle):
    return (WIDE * np.sin(angle), CENTRE + HIGH * np.cos(angle), 0)


def make():
    model = Model(picture_px=256, shade_reach=0.05, unseen=())
    stripes = where(lambda s: np.abs(s.at[:, 1] - CENTRE) < 0.05, plain("#ffe14a"), FRAME)
    model.add(stripes, tube([_rim(a) for a in np.linspace(0, 2 * np.pi, 29)], 0.021, 7))
    for side in (-1, 1):
        model.add(FRAME, tube([(side * 0.13, CENTRE - 0.2, 0), (side * 0.06, 0.42, 0), (0.012 * side, 0.32, 0)], 0.018, 6))
    model.add(where(lambda s: (s.at[:, 1] * 24) % 1 < 0.16, plain("#f5efe0"), GRIP),
              lathe([(0.03, 0), (0.031, 0.02), (0.024, 0.05), (0.024, 0.27), (0.018, 0.34)], 10))
    for n in np.linspace(-0.8, 0.8, 8):
        half = HIGH * np.sqrt(1 - n * n)
        model.add(STRING, beam((n * WIDE, CENTRE - half, 0), (n * WIDE, CENTRE + half, 0), 0.006, 0.006), detail=0.2)
    for n in np.linspace(-0.84, 0.84, 10):
        half = WIDE * np.sqrt(1 - n * n)
        model.add(STRING, beam((-half, CENTRE + n * HIGH, 0.004), (half, CENTRE + n * HIGH, 0.004), 0.006, 0.006), detail=0.2)
    return model
