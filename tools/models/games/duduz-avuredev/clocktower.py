"""The clock tower, 4.2 high. Its face looks along +z at CLOCK; the scene puts the clock there."""
import numpy as np

from workshop.model import BACK, DOWN, Model
from workshop.paints import blockwork, metal, plain, shingles, tinted, where, wood
from workshop.pictures import rgb
from workshop.shapes import box, hoop, lathe, prism, sphere

STONE, TRIM = blockwork("#b59a8c", "#8f86a0", width=0.5, height=0.26), plain("#e3cdb0", 0.1)
SLATE = lambda s: rgb("#4d63b8") * (0.35 + 0.9 * shingles(lambda s: np.where(np.abs(s.normal[:, 0]) > np.abs(s.normal[:, 2]), s.at[:, 2], s.at[:, 0]), 0.26, 0.2)(s))
GLOW = tinted(plain("#ffffff", 0.02))
GOLD = metal("#f0b845", "#fff3c0")
CLOCK = (0, 2.35, 0.86)


def _arch(width, height, steps=6):
    top = [(width * np.cos(a), height + width * np.sin(a)) for a in np.linspace(0, np.pi, steps + 1)]
    return [(-width, 0), (width, 0), *top]


def make():
    model = Model(picture_px=768, shade_reach=0.4, unseen=(DOWN, BACK))
    model.add(STONE, box(1.72, 3.0, 1.6, 0.03).at(y=1.5))
    model.add(TRIM, box(1.95, 0.22, 1.84, 0.03).at(y=0.11), box(1.86, 0.12, 1.74, 0.02).at(y=1.42), box(1.98, 0.16, 1.86, 0.03).at(y=3.04))
    for x in (-0.82, 0.82):
        for row in range(9):
            model.add(TRIM, box(0.24 if row % 2 else 0.32, 0.15, 0.1, 0.015).at(x - np.sign(x) * 0.04, 0.32 + 0.3 * row, 0.78), detail=0.6)
    # Belfry openings, a door, and windows where the clockmaker is still up.
    model.add(wood("#7b4a2b"), prism(_arch(0.26, 0.52), 0.08, 0.01).at(0, 0.22, 0.81))
    for x in (-0.5, 0.5):
        model.add(GLOW, prism(_arch(0.12, 0.26, 4), 0.06).at(x, 0.78, 0.8))
    model.add(TRIM, hoop(0.79, 0.9, 0.1, 28, 0.02).turned(x=np.pi / 2).at(CLOCK[0], CLOCK[1] - 0.1, 0.82))
    roof = lathe([(1.42, 3.1), (1.36, 3.16), (0.5, 3.9), (0.16, 4.25), (0, 4.5)], 4).turned(y=np.pi / 4)
    model.add(SLATE, roof)
    model.add(GOLD, sphere(0.1, 8).at(y=4.5), lathe([(0.02, 4.5), (0.02, 4.95), (0, 4.97)], 5))
    model.add(GOLD, box(0.34, 0.05, 0.03).at(0.02, 4.8), prism([(0.18, -0.1), (0.34, 0), (0.18, 0.1)], 0.03).at(0, 4.8))
    return model
