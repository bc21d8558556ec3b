"""The wall of the ward, 100 pixels of its picture to a unit, with the middle of the picture at the origin."""
import numpy as np

from studio.materials import glow, laid, metal, plain
from workshop.shapes import box, hoop, lathe, prism, sphere, tube

#: Where the game lets the red lamp flash.
LAMP = (0.05, 2.36, 0.7)
FLOOR = -3.1


def _curtain(width, height, folds, depth=0.16):
    x = np.linspace(-width / 2, width / 2, folds * 10)
    front = [(a, depth * np.sin(2 * np.pi * folds * a / width)) for a in x]
    outline = front + [(a, b - 0.05) for a, b in front[::-1]]
    return prism(outline, height).turned(x=np.pi / 2)


def ward(stage, place=None):
    place = np.eye(4) if place is None else np.array(place)

    def put(shape, material, x=0.0, y=0.0, z=0.0):
        return stage.add(shape.at(x, y, z).then(place), material, name="ward")

    steel, white, dark = metal("#dfe7ef", 0.25), plain("#f4f1e6", 0.6), plain("#173238", 0.5)
    put(box(34, 14, 0.2), plain("#2c9a94", 0.85, 0.12), 0, 3.2, -0.1)
    put(box(34, 2.4, 0.12), plain("#d9efe2", 0.7), 0, FLOOR + 1.2, 0.0)
    put(box(34, 0.16, 0.22, 0.04), plain("#ffd36b", 0.4), 0, FLOOR + 2.45, 0.04)
    put(box(34, 0.3, 0.2, 0.03), dark, 0, FLOOR + 0.15, 0.06)
    put(box(34, 0.1, 22), laid(("#bfe0dc", "#7fbdb9"), "#5b9a98", (1.6, 1.6), (np.pi / 2, 0, 0), 0.03, rough=0.25), 0, FLOOR - 0.05, 11)
    x, y, r = LAMP
    put(lathe([(0.001, 0), (r + 0.16, 0), (r + 0.16, 0.08), (r + 0.04, 0.16), (0.001, 0.16)], 64).turned(x=np.pi / 2), steel, x, y, 0.02)
    put(sphere(r, 40).scaled(1, 1, 0.75), plain("#e01227", 0.12, lit=0.35, coat=1.0), x, y, 0.12)
    put(box(3.1, 2.7, 0.16, 0.05), white, -4.35, 1.75, 0.05)
    put(box(2.74, 2.34, 0.1), plain("#16336e", 0.3, lit=0.5), -4.35, 1.75, 0.1)
    put(sphere(0.34, 30).scaled(1, 1, 0.1), glow("#fff3c4", 2.2), -3.75, 2.3, 0.16)
    for sx, sy, size in ((-5.3, 2.5, 0.04), (-4.8, 1.9, 0.03), (-4.5, 2.6, 0.035), (-5.1, 1.2, 0.03), (-3.6, 1.3, 0.035), (-4.1, 1.0, 0.03)):
        put(sphere(size, 10), glow("#ffffff", 4), sx, sy, 0.16)
    put(box(0.1, 2.34, 0.14), white, -4.35, 1.75, 0.12)
    put(box(2.74, 0.1, 0.14), white, -4.35, 1.75, 0.12)
    put(tube([(-6.5, 3.3, 0.35), (-2.2, 3.3, 0.35)], 0.05, 12), steel)
    for side in (-1, 1):
        put(_curtain(0.95, 3.4, 4), plain("#ff8a6b", 0.9, sheen=0.4), -4.35 + side * 1.75, 1.6, 0.35)
    put(box(2.5, 1.8, 0.3, 0.12), plain("#20343c", 0.35, coat=0.5), 3.1, 1.5, 0.3)
    put(box(2.1, 1.4, 0.1, 0.05), plain("#06251f", 0.2, lit=0.4), 3.1, 1.5, 0.45)
    beat = [(-1, 0), (-0.55, 0), (-0.45, 0.12), (-0.35, 0), (-0.2, 0), (-0.1, 0.5), (0.02, -0.35), (0.12, 0), (0.4, 0), (0.5, 0.14), (0.6, 0), (1, 0)]
    put(tube([(3.1 + a, 1.45 + b, 0.52) for a, b in beat], 0.03, 8), glow("#5dffb0", 5))
    put(tube([(3.1, 0.6, 0.2), (3.1, 0.1, 0.2), (3.1, 0.1, 0)], 0.09, 12), steel)
    put(box(2.3, 0.1, 0.6, 0.03), white, 5.6, 0.55, 0.3)
    for n, colour in enumerate(("#ff5a6e", "#ffd23e", "#4fb3ff")):
        jar = lathe([(0.001, 0), (0.25, 0), (0.27, 0.05), (0.27, 0.5), (0.2, 0.6), (0.001, 0.6)], 32)
        put(jar, plain(colour, 0.15, lit=0.1, coat=1.0), 4.9 + 0.68 * n, 0.6, 0.32)
        put(lathe([(0.001, 0), (0.22, 0), (0.22, 0.14), (0.001, 0.14)], 32), white, 4.9 + 0.68 * n, 1.2, 0.32)
    put(box(1.5, 1.9, 0.06, 0.02), white, 5.65, 2.55, 0.05)
    green = plain("#1fb27c", 0.6)
    put(hoop(0.36, 0.46, 0.05, 40).turned(x=np.pi / 2), green, 5.65, 2.75, 0.09)
    put(box(0.14, 0.5, 0.05), green, 5.65, 2.75, 0.1)
    put(box(0.5, 0.14, 0.05), green, 5.65, 2.75, 0.11)
    put(box(0.9, 0.09, 0.03), dark, 5.65, 1.98, 0.09)
    put(box(0.6, 0.09, 0.03), dark, 5.65, 1.8, 0.09)
