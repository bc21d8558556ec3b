"""A toy steam engine with a smile, and two carriages. It reaches right across the road, and drives towards +x."""
import numpy as np

from workshop.model import Model
from workshop.paints import plain
from workshop.shapes import box, dome, lathe, prism, sphere, tube

from ._wheels import CREAM, glossy, wheels

RED, DARK, GOLD = glossy("#e5362c"), plain("#26282f", 0.06), plain("#ffc928", 0.05)
LIT = plain("#fff0a6", 0.02)


def carriage(model, x, colour):
    model.add(DARK, box(3.0, 0.12, 0.9, 0.02).at(x, 0.36, 0))
    model.add(glossy(colour), box(2.76, 0.98, 1.0, 0.06).at(x, 0.9, 0))
    model.add(CREAM, box(2.78, 0.07, 1.02, 0.01).at(x, 0.62, 0))
    roof = [(0.58 * np.cos(a), 0.24 * np.sin(a)) for a in np.linspace(0, np.pi, 7)]
    model.add(CREAM, prism(roof, 2.92, 0.03).turned(y=np.pi / 2).at(x, 1.38, 0))
    for window in (-0.9, -0.3, 0.3, 0.9):
        model.add(LIT, box(0.42, 0.42, 1.03, 0.01).at(x + window, 1.03, 0))
    wheels(model, [(x - 0.85, 0.26, 0.42), (x + 0.85, 0.26, 0.42)], GOLD)


def engine(model):
    boiler = lathe([(0.46, 0), (0.5, 0.05), (0.5, 1.75), (0.44, 1.82), (0, 1.84)], 16).turned(z=-np.pi / 2)
    model.add(RED, boiler.at(2.95, 0.98, 0))
    for x in (3.3, 3.95, 4.6):
        model.add(GOLD, lathe([(0.515, -0.035), (0.515, 0.035)], 16).turned(z=np.pi / 2).at(x, 0.98, 0))
    model.add(DARK, box(3.0, 0.16, 0.9, 0.02).at(3.4, 0.42, 0))
    model.add(RED, box(1.0, 1.32, 1.06, 0.06).at(2.5, 1.1, 0))
    model.add(LIT, box(0.5, 0.44, 1.09, 0.01).at(2.5, 1.36, 0))
    model.add(DARK, box(1.24, 0.1, 1.24, 0.04).at(2.5, 1.82, 0))
    model.add(DARK, lathe([(0.13, 0), (0.13, 0.36), (0.26, 0.66), (0.27, 0.74), (0.16, 0.74)], 12, capped=False).at(4.35, 1.42, 0))
    model.add(GOLD, lathe([(0.2, 0), (0.2, 0.16), (0.12, 0.28), (0, 0.32)], 12, capped=False).at(3.6, 1.44, 0))
    # The face.
    model.add(CREAM, lathe([(0.45, 0), (0.42, 0.05), (0, 0.09)], 18, capped=False).turned(z=-np.pi / 2).at(4.76, 0.98, 0))
    for side in (-1, 1):
        model.add(plain("#ffffff", 0), sphere(0.12, 10).scaled(0.4, 1.15, 1).at(4.84, 1.09, side * 0.17))
        model.add(plain("#1a1c22", 0), sphere(0.066, 8).scaled(0.4, 1.15, 1).at(4.885, 1.08, side * 0.155))
    smile = [(4.845, 0.9 - 0.11 * np.sin(a), 0.24 * np.cos(a)) for a in np.linspace(0, np.pi, 9)]
    model.add(plain("#8e2a22", 0), tube(smile, 0.022, 6))
    model.add(plain("#ff9a86", 0), dome(0.07, 8).turned(y=np.pi / 2).at(4.84, 0.97, 0))
    fender = [(-0.5, 0), (0.5, 0), (0.36, 0.3), (-0.36, 0.3)]
    model.add(DARK, prism(fender, 0.3, 0.03).turned(y=np.pi / 2).at(4.86, 0.1, 0))
    wheels(model, [(2.5, 0.38, 0.46), (3.5, 0.28, 0.44), (4.3, 0.28, 0.44)], GOLD)


def make():
    model = Model(picture_px=768, shade_reach=0.25)
    carriage(model, -3.15, "#3fa75a")
    carriage(model, 0.05, "#2f86e0")
    engine(model)
    return model
