"""A stout tank engine in its driver's colour. The chimney points to +z, and the rails are at y = 0."""
import numpy as np

from workshop.maths import ramp
from workshop.model import Model
from workshop.paints import metal, plain, tinted, where
from workshop.shapes import arc, beam, box, hoop, lathe, prism, sphere, tube

AXIS_Y = 1.72
CAB_Z = -1.5
BLACK, IRON = plain("#262a36", 0.08), metal("#4a5166", "#c8d4ea")
BRASS, RED = metal("#eba62a", "#fff3c0"), plain("#dc3b2d", 0.05)
LAMPLIGHT, COAL = plain("#ffe59a", 0.02), plain("#1b1d26", 0.5, 9)
LIVERY = tinted(metal("#dadada", "#ffffff"))
LINING = plain("#fff2cf", 0.03)


def along(shape):
    """Turns what stands upright towards the front."""
    return shape.turned(x=np.pi / 2)


def cab(s):
    """Lit windows: two round ones in front, and one on each side with a pale frame."""
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2] - CAB_Z
    front, side = np.abs(s.normal[:, 2]) > 0.7, np.abs(s.normal[:, 0]) > 0.7
    pane = np.where(front, np.hypot(x - 0.62, y - 2.36) - 0.17, np.maximum(np.abs(z) - 0.44, np.abs(y - 2.1) - 0.3))
    pane = np.where(front | side, pane, 1)
    lining = side & (np.abs(np.maximum(np.abs(z) - 0.66, np.abs(y - 1.4) - 0.24)) < 0.022)
    return np.where(pane < 0, 2, (pane < 0.05) | lining)


def wheel(model, x, radius, z):
    side = np.sign(x)
    rim = lathe([(radius * 0.8, -0.05), (radius, -0.05), (radius, 0.05), (radius * 0.8, 0.05)], 20, capped=False)
    disc = lathe([(radius * 0.84, 0), (radius * 0.3, 0.02), (radius * 0.28, 0.07), (0, 0.08)], 14, capped=False)
    model.add(IRON, rim.turned(z=np.pi / 2).at(x, radius, z), detail=0.6)
    spokes = where(lambda s: np.sin(9 * np.arctan2(s.at[:, 1] - radius, s.at[:, 2] - z)) > -0.1, RED, BLACK)
    model.add(spokes, disc.turned(z=-side * np.pi / 2).at(x + 0.02 * side, radius, z), detail=0.8)


def boiler(model):
    model.add(LIVERY, along(lathe([(0.72, 0), (0.72, 2.9)], 24)).at(0, AXIS_Y, -0.75), detail=1.1)
    model.add(BRASS, *(along(hoop(0.71, 0.745, 0.075, 24)).at(0, AXIS_Y, z) for z in (-0.25, 0.6, 1.45)), detail=0.7)
    model.add(BLACK, along(lathe([(0.79, 0), (0.79, 0.74), (0.73, 0.82), (0, 0.82)], 24)).at(0, AXIS_Y, 2.1))
    model.add(LIVERY, along(hoop(0.6, 0.67, 0.09, 24, 0.01)).at(0, AXIS_Y, 2.94))
    model.add(IRON, along(lathe([(0.6, 0), (0.54, 0.07), (0.2, 0.14), (0, 0.15)], 20, capped=False)).at(0, AXIS_Y, 2.92))
    model.add(BRASS, along(lathe([(0.07, 0), (0.07, 0.1), (0, 0.12)], 10)).at(0, AXIS_Y, 3.05))
    model.add(BRASS, *(beam((0, AXIS_Y, 3.13), (0.2 * np.sin(a), AXIS_Y + 0.2 * np.cos(a), 3.13), 0.035, 0.035) for a in (0.8, 2.9)))
    chimney = [(0.3, 0), (0.21, 0.12), (0.18, 0.56), (0.24, 0.62), (0.32, 0.7), (0.33, 0.84), (0.2, 0.84), (0.17, 0.6)]
    model.add(where(lambda s: s.local[:, 1] > 0.68, BRASS, BLACK), lathe(chimney, 16).at(0, 2.4, 2.5))
    model.add(BRASS, lathe([(0.36, 0), (0.32, 0.2), (0.23, 0.38), (0.1, 0.46), (0, 0.47)], 16).at(0, 2.36, 0.95))
    model.add(BRASS, *(lathe([(0.05, 0), (0.05, 0.2), (0.08, 0.24), (0.08, 0.38), (0, 0.42)], 9).at(x, 2.38, -0.45) for x in (-0.16, 0.16)))


def frames(model):
    model.add(BLACK, box(2.04, 0.08, 6.5, 0.02).at(0, 1.02, -0.1), box(1.0, 0.5, 6.2, 0.02).at(0, 0.72, -0.1))
    model.add(RED, *(box(0.06, 0.17, 6.5).at(x, 0.92, -0.1) for x in (-0.99, 0.99)))
    stripe = where(lambda s: np.abs(s.at[:, 1] - 0.84) < 0.025, LINING, RED)
    model.add(stripe, box(2.12, 0.42, 0.14, 0.025).at(0, 0.84, 3.2))
    buffer = [(0.11, 0), (0.11, 0.17), (0.22, 0.19), (0.22, 0.25), (0, 0.29)]
    model.add(IRON, *(along(lathe(buffer, 14)).at(x, 0.84, 3.26) for x in (-0.7, 0.7)))
    model.add(IRON, tube([(0, 0.86, 3.27), (0, 0.86, 3.42), (0, 0.74, 3.46), (0, 0.68, 3.38)], 0.045, 7))
    guard = [(-0.78, 0.2), (0.78, 0.2), (0.52, 0.6), (-0.52, 0.6)]
    model.add(BLACK, prism(guard, 0.12, 0.02).turned(x=-0.35).at(0, 0.02, 3.28))
    for x in (-0.84, 0.84):
        model.add(BLACK, along(lathe([(0.27, 0), (0.27, 0.85)], 14)).at(x, 0.6, 1.85))
        model.add(BRASS, along(lathe([(0.24, 0), (0.2, 0.05), (0, 0.07)], 14, capped=False)).at(x, 0.6, 2.7))
        for z in (-1.35, -0.15, 1.05):
            wheel(model, x * 0.74, 0.5, z)
        for z in (2.6, -2.7):
            wheel(model, x * 0.74, 0.32, z)
        rod = (beam((x * 0.9, 0.52, -1.45), (x * 0.9, 0.52, 1.15), 0.11, 0.05), beam((x * 0.98, 0.55, -0.15), (x * 0.98, 0.6, 1.8), 0.08, 0.05))
        model.add(IRON, *rod, node="rods", detail=0.7)


def make():
    model = Model(picture_px=832, shade_reach=0.35)
    boiler(model)
    frames(model)
    looks = where(lambda s: cab(s) == 2, LAMPLIGHT, where(lambda s: cab(s) == 1, LINING, LIVERY))
    model.add(looks, box(1.88, 1.62, 1.56, 0.04).at(0, 1.86, CAB_Z), detail=1.2)
    roof = arc(1.08, 0.0, np.pi, 10)
    model.add(BLACK, prism([(x, 0.3 * y) for x, y in roof], 1.95, 0.02).at(0, 2.63, CAB_Z))
    model.add(LIVERY, box(1.88, 0.92, 1.05, 0.05).at(0, 1.5, -2.8))
    for index in range(13):
        x, z = 0.68 * np.sin(2.4 * index), -2.8 + 0.36 * np.cos(1.7 * index)
        model.add(COAL, sphere(0.2, 5).scaled(1, 0.8, 1.1).turned(y=index).at(x, 1.99 + 0.08 * np.sin(index), z), detail=0.6)
    for x, y, z in ((-0.7, 1.2, 3.1), (0.7, 1.2, 3.1), (0, 2.62, 2.86)):
        model.add(BLACK, box(0.26, 0.3, 0.24, 0.03).at(x, y, z))
        model.add(LAMPLIGHT, along(lathe([(0.1, 0), (0.1, 0.04), (0, 0.07)], 12, capped=False)).at(x, y, z + 0.12))
        model.add(BRASS, along(hoop(0.1, 0.135, 0.06, 12)).at(x, y, z + 0.13), detail=0.6)
    return model
