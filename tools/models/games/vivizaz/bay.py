"""The airlock bay round its door: plated walls, a walkway with a railing, cargo, pipes and lamps. It stands where the
scene needs it: the walkway's top is at 0, its front edge at 1.15, and the door's back at -4.2."""
import numpy as np

from workshop.maths import scatter
from workshop.model import BACK, DOWN, Model
from workshop.paints import hazard, metal, plain, plating, tread
from workshop.shapes import beam, box, hoop, lathe, prism, tube

DECK_Y, WALL_Z, HALF = -0.7, -4.2, 7.6
HULL, HULL_DARK, RIB = plating("#4d5a74"), plating("#39435a"), plating("#66748f")
STEEL, DARK = metal("#7d88a0", "#eef4ff"), plain("#1d222e")
YELLOW, ORANGE = plating("#f0b01e", "#fff0c0"), plating("#c4582a", "#ffd0b0")


def glow(code):
    return plain(code, 0)


def add_wall(model):
    """Plates of two sizes between upright ribs."""
    rows = [(-0.7, 0.55), (0.6, 1.95), (2.0, 3.35), (3.4, 4.6)]
    columns = np.arange(-HALF, HALF + 0.1, 1.52)
    model.add(DARK, box(2 * HALF, 6.2, 0.1).at(0, 2.2, WALL_Z - 0.32), detail=0.2)
    for i, (left, right) in enumerate(zip(columns, columns[1:])):
        for j, (low, high) in enumerate(rows):
            middle = (left + right) / 2
            if abs(middle) < 1.3 and j < 3:
                continue
            width, height = right - left - 0.1, high - low
            deep = 0.06 * scatter(i, j, 3)
            plate = HULL if scatter(i, j) > 0.35 else HULL_DARK
            model.add(plate, box(width, height, 0.18, 0.035).at(middle, (low + high) / 2, WALL_Z - 0.2 + deep))
            kind = scatter(i, j, 7)
            at = middle, (low + high) / 2, WALL_Z - 0.1 + deep
            if kind < 0.22:
                for slat in range(5):
                    model.add(DARK, box(0.9, 0.07, 0.05).at(at[0], at[1] + 0.13 * (slat - 2), at[2]))
            elif kind < 0.42:
                model.add(RIB, box(0.8, 0.6, 0.1, 0.03).at(*at))
                model.add(DARK, box(0.62, 0.42, 0.05).at(at[0], at[1], at[2] + 0.05))
                for bar in range(4):
                    code = ("#53e0ff", "#3ddc84", "#53e0ff", "#ffc020")[bar]
                    length = 0.2 + 0.3 * scatter(i, j, bar)
                    model.add(glow(code), box(length, 0.045, 0.02).at(at[0] - 0.25 + length / 2, at[1] + 0.12 - 0.08 * bar, at[2] + 0.08), detail=0.5)
    for x in columns:
        if abs(x) < 1.6:
            continue
        rib = prism([(-0.11, 0), (0.11, 0), (0.06, 0.22), (-0.06, 0.22)], 5.6, 0.02).turned(x=np.pi / 2)
        model.add(RIB, rib.at(x, 2, WALL_Z - 0.18))
    model.add(RIB, box(2 * HALF, 0.26, 0.4, 0.05).at(0, 4.55, WALL_Z))
    model.add(hazard(), box(2 * HALF, 0.2, 0.1).at(0, -0.58, WALL_Z - 0.02), detail=0.7)
    for y, paint, radius in ((3.98, ORANGE, 0.085), (4.2, STEEL, 0.06)):
        for way in (-1, 1):
            path = [(way * 1.9, y, -3.95), (way * 3.4, y, -3.95), (way * 5.4, y, -3.95), (way * HALF, y, -3.95)]
            model.add(paint, tube(path, radius, 7))
    for way in (-1, 1):
        drop = [(way * 2.75, 4.0, -3.95), (way * 2.75, 2.4, -3.95), (way * 2.75, 0.8, -3.95), (way * 2.75, DECK_Y, -3.95)]
        model.add(ORANGE, tube(drop, 0.075, 8))
        for y in (0.4, 1.7, 3.1):
            model.add(STEEL, hoop(0.05, 0.11, 0.1, 10).at(way * 2.75, y, -3.95))
        wheel = hoop(0.14, 0.2, 0.05, 14, 0.01).turned(x=np.pi / 2)
        model.add(plain("#d8261c"), wheel.at(way * 2.75, 1.25, -3.78), box(0.34, 0.04, 0.04).at(way * 2.75, 1.25, -3.78))


def add_ceiling(model):
    model.add(HULL_DARK, box(2 * HALF, 0.2, 6).at(0, 4.8, -1.6), detail=0.3)
    for x in np.arange(-6, 6.1, 2.4):
        model.add(RIB, box(0.3, 0.4, 6).at(x, 4.55, -1.6), detail=0.5)
    for way in (-1, 1):
        model.add(STEEL, tube([(way * 3.1, 4.25, z) for z in (-4, -2.5, -1, 1)], 0.13, 8), detail=0.5)


def add_deck(model):
    for i, x in enumerate(np.arange(-HALF + 0.6, HALF, 1.2)):
        for j, z in enumerate((-3.7, -2.7, -1.7)):
            model.add(tread("#3c465c" if (i + j) % 2 else "#444f68"), box(1.18, 0.1, 0.98).at(x, DECK_Y - 0.05, z))
    model.add(hazard(0.3), box(4.6, 0.03, 0.34).at(0, DECK_Y + 0.01, -3.35), detail=1.2)


def add_walkway(model):
    for i, x in enumerate(np.arange(-HALF + 0.76, HALF, 1.52)):
        for z, depth in ((-0.6, 1.08), (0.42, 0.92)):
            model.add(tread("#5a6782" if i % 2 else "#53607a"), box(1.5, 0.14, depth, 0.02).at(x, -0.07, z), detail=1.2)
    model.add(hazard(), box(2 * HALF, 0.15, 0.26, 0.01).at(0, -0.07, 1.02), detail=1.2)
    model.add(HULL_DARK, box(2 * HALF, 0.5, 0.2).at(0, -0.4, 0.98), detail=0.8)
    for x in np.arange(-7, 7.1, 1.4):
        model.add(RIB, box(0.16, 0.5, 0.3).at(x, -0.4, 1.02))
        model.add(DARK, box(0.9, 0.14, 0.06).at(x + 0.7, -0.36, 1.09))
    model.add(DARK, box(2 * HALF, 1.2, 0.1).at(0, -1.25, 0.9), detail=0.15)
    for x in np.arange(-7, 7, 1.4):
        model.add(YELLOW, beam((x, -0.65, 1.0), (x + 0.7, -1.5, 1.0), 0.1, 0.1), beam((x + 0.7, -1.5, 1.0), (x + 1.4, -0.65, 1.0), 0.1, 0.1), detail=0.6)


def add_railing(model):
    """Behind the duel, open before the door."""
    z = -1.05
    for way in (-1, 1):
        for x in (1.75, 3.0, 4.25, 5.5, 6.75):
            model.add(YELLOW, box(0.08, 1.04, 0.08).at(way * x, 0.52, z), box(0.2, 0.05, 0.2).at(way * x, 0.02, z))
        for y, radius in ((0.55, 0.03), (1.04, 0.045)):
            model.add(YELLOW, tube([(way * 1.75, y, z), (way * 3.5, y, z), (way * 5.5, y, z), (way * HALF, y, z)], radius, 7))


def crate(model, x, y, z, size, turn, paint):
    height = 0.7 if y < 0.4 else 1.0

    def put(kind, *shapes):
        model.add(kind, *(s.scaled(size, size * height, size).turned(y=turn).at(x, DECK_Y + y, z) for s in shapes))

    put(paint, box(0.92, 0.92, 0.92, 0.02))
    for a in (-1, 1):
        put(STEEL, box(0.12, 1, 0.12).at(a * 0.44, 0, 0.44), box(1, 0.12, 0.12).at(0, a * 0.44, 0.44))
        put(STEEL, box(0.12, 0.12, 1).at(a * 0.44, 0.44))
    put(hazard(0.16), box(0.7, 0.2, 0.02).at(0, 0, 0.47))


def add_cargo(model):
    crates = [
        (-3.9, 0.45, -2.6, 0.9, 0.2, ORANGE), (-3.55, 1.2, -2.55, 0.6, -0.3, HULL), (-2.9, 0.35, -2.9, 0.7, 0.5, YELLOW),
        (-5.3, 0.5, -2.4, 1.0, -0.15, HULL), (3.7, 0.4, -2.8, 0.8, -0.2, ORANGE), (3.3, 0.27, -1.95, 0.55, 0.4, YELLOW),
        (4.8, 0.5, -2.7, 1.0, 0.25, HULL), (4.75, 1.3, -2.7, 0.6, -0.2, ORANGE),
    ]
    for place in crates:
        crate(model, *place)
    barrel = lathe([(0.25, 0), (0.28, 0.03), (0.28, 0.3), (0.26, 0.33), (0.28, 0.36), (0.28, 0.66), (0.25, 0.7), (0, 0.7)], 12)
    for x, z, paint in ((2.75, -2.5, plating("#2f8f8a")), (-2.35, -2.25, plating("#b4342c")), (5.8, -2.2, plating("#2f8f8a"))):
        model.add(paint, barrel.at(x, DECK_Y, z))


def make():
    model = Model(picture_px=1536, shade_reach=0.7, unseen=(DOWN, BACK))
    for add in (add_wall, add_ceiling, add_deck, add_walkway, add_railing, add_cargo):
        add(model)
    return model
