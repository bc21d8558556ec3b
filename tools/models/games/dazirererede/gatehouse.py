"""Two round towers and a barred door. The scene hangs its banners and its breach by these measures."""
import numpy as np

from workshop.model import BACK, DOWN, Model
from workshop.paints import blockwork, mossy, round_run, shingles, flat_run, tinted, where
from workshop.shapes import arc, box, dome, hoop, lathe, prism, sphere, tube, wedge

from ._palette import DARK_OAK, DRESSED_STONE, GLOOM, GOLD, IRON, OAK, WALL_COLOURS

TOWER_X, TOWER_RADIUS, PARAPET_RADIUS = 3.27, 1.24, 1.48
DOOR_RADIUS, ARCH_Y, DOOR_Z = 1.52, 2.3, 0.42
WALL_Z = 0.85


def window(width, height):
    return prism([(-width / 2, 0), (width / 2, 0)] + [(x, y + height) for x, y in arc(width / 2, 0, np.pi, 4)], 0.2)


def shield(size):
    outline = [(-0.5, 0.55), (-0.5, 0), (-0.33, -0.38), (0, -0.66), (0.33, -0.38), (0.5, 0), (0.5, 0.55), (0, 0.66)]
    return prism([(x * size, y * size) for x, y in outline], 0.14, 0.03)


def add_tower(model, x):
    def around(shape, count, shift=0.0):
        return [shape.turned(y=2 * np.pi * (i + shift) / count).at(x) for i in range(count)]

    walls = blockwork(*WALL_COLOURS, run=round_run(TOWER_RADIUS), width=0.78)
    model.add(mossy(walls, 2.2), lathe([(1.45, 0), (1.42, 0.5), (TOWER_RADIUS, 1.3), (TOWER_RADIUS, 6)], 20).at(x))
    model.add(walls, lathe([(PARAPET_RADIUS - 0.05, 5.95), (PARAPET_RADIUS - 0.05, 6.5)], 20).at(x))
    model.add(DRESSED_STONE, *(hoop(1.1, radius, 0.17, 20, 0.03).at(x, y) for radius, y in ((1.33, 1.38), (PARAPET_RADIUS, 5.92))))
    corbel = prism([(0, -0.45), (0.1, -0.45), (0.28, -0.15), (0.28, 0), (0, 0)], 0.24).turned(y=-np.pi / 2)
    model.add(DRESSED_STONE, *around(corbel.at(0, 5.85, 1.16), 14), detail=0.7)
    model.add(DRESSED_STONE, *around(box(0.62, 0.52, 0.3, 0.05).at(0, 6.72, 1.3), 9), detail=0.8)

    roof = lathe([(1.2, 6.75), (1.22, 6.85), (0.8, 7.5), (0.4, 8.3), (0.06, 9.15)], 16)
    model.add(tinted(shingles(round_run(0.8), 0.36, 0.3)), roof.at(x))
    model.add(GOLD, sphere(0.15, 8).at(x, 9.2), lathe([(0.05, 9.25), (0.01, 9.7)], 5).at(x))

    for turn, y in ((0.0, 3.9), (-1.25, 2.3), (1.25, 2.3)):
        def on_wall(shape, out):
            return shape.at(0, y, TOWER_RADIUS - 0.1 + out).turned(y=turn).at(x)

        model.add(DRESSED_STONE, on_wall(window(0.62, 0.75), 0.04), on_wall(box(0.76, 0.14, 0.3, 0.03), 0.04))
        model.add(GLOOM, on_wall(window(0.3, 0.62).at(y=0.12), 0.055), detail=0.4)


def add_wall(model):
    opening = [(DOOR_RADIUS, 0)] + [(x, y + ARCH_Y) for x, y in arc(DOOR_RADIUS, 0, np.pi, 12)] + [(-DOOR_RADIUS, 0)]
    walls = blockwork(*WALL_COLOURS)
    model.add(walls, prism([(-2.6, 0), (-2.6, 5.6), (2.6, 5.6), (2.6, 0)] + opening, 2 * WALL_Z))
    model.add(walls, box(4.6, 0.55, 2.1).at(0, 5.8))
    model.add(DRESSED_STONE, *(box(0.66, 0.55, 0.34, 0.05).at(x, 6.33, 0.92) for x in (-1.5, -0.5, 0.5, 1.5)))
    model.add(DRESSED_STONE, *(box(0.26, 0.36, 0.4, 0.04).at(x, 5.36, 0.88) for x in (-1.75, -1.1, 1.1, 1.75)))
    roof = prism([(-0.8, 0), (0.8, 0), (0, 1.35)], 4.6).turned(y=np.pi / 2).at(0, 6.1, -0.15)
    model.add(tinted(shingles(flat_run, 0.36, 0.3)), roof)

    edges = np.linspace(0, np.pi, 12)
    for i, (start, end) in enumerate(zip(edges, edges[1:])):
        outer = DOOR_RADIUS + (0.42 if i % 2 else 0.54)
        model.add(DRESSED_STONE, wedge(DOOR_RADIUS - 0.04, outer, start, end, 0.5, 0.045).at(0, ARCH_Y, WALL_Z - 0.1))
    for side in (-1, 1):
        for row in range(4):
            width = 0.44 if row % 2 == 0 else 0.6
            jamb = box(width, ARCH_Y / 4, 0.5, 0.045).at(side * (DOOR_RADIUS - 0.04 + width / 2), (row + 0.5) * ARCH_Y / 4)
            model.add(mossy(DRESSED_STONE, 1), jamb.at(z=WALL_Z - 0.1))

    model.add(GOLD, shield(1.3).at(0, 5.05, 1.1))
    chevron = where(lambda s: np.abs(s.local[:, 1] - 0.16 + 0.8 * np.abs(s.local[:, 0])) < 0.13, GOLD, tinted())
    model.add(chevron, shield(1.08).at(0, 5.05, 1.16), detail=1.6)


def add_door(model):
    width = 2 * DOOR_RADIUS / 8
    for i in range(8):
        x = (i - 3.5) * width + np.sign(i - 3.5) * 0.02
        model.add(OAK if i % 3 else DARK_OAK, box(width - 0.015, 3.9, 0.14, 0.03).at(x, 1.95, DOOR_Z - 0.03))
    model.add(GLOOM, box(3.2, 3.9, 0.1).at(0, 1.95, DOOR_Z - 0.16), detail=0.2)
    for side in (-1, 1):
        for y in (0.6, 2.0, 2.95):
            model.add(IRON, box(1.42, 0.22, 0.06, 0.015).at(side * 0.8, y, DOOR_Z + 0.06))
            model.add(GOLD, *(dome(0.06).at(side * x, y, DOOR_Z + 0.09) for x in (0.25, 0.75, 1.25)))
        ring = tube([(x, y, 0) for x, y in arc(0.17, 0, 2 * np.pi, 10)], 0.035, 5)
        model.add(GOLD, ring.at(side * 0.35, 1.3, DOOR_Z + 0.09), dome(0.1).at(side * 0.35, 1.47, DOOR_Z + 0.05))


def make():
    model = Model(picture_px=1536, shade_reach=0.9, unseen=(DOWN, BACK))
    add_wall(model)
    add_door(model)
    for side in (-1, 1):
        add_tower(model, side * TOWER_X)
    return model
