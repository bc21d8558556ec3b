"""Where the career is played. The board always hangs in the middle, and the room around it grows."""
import numpy as np
from mathutils import Matrix

from studio.crowd import Crowd
from studio.furniture import (bottles, bunting, chair, pendant, picture_frame, pint, ray, sleeping_dog, stool, table)
from studio.materials import glow, laid, metal, plain, wood
from studio.photograph import photograph
from studio.props import dart, dartboard
from studio.stage import empty_stage
from workshop.shapes import beam as bar
from workshop.shapes import Shape, box, hoop, lathe, prism, sphere, tube

EYE_Y = 1.55


def _board(stage, z, radius=0.24, y=1.73, surround="#15110f", light=26, colour="#ffe0b0", lit=0.0):
    dartboard(stage, Matrix.Translation((0, y, z)), radius, surround=plain(surround, 0.8), lit=lit)
    for side in (-1, 1) if light else ():
        at = (side * 3 * radius, y + 4 * radius, z + 6 * radius)
        stage.spot(at, (0, y, z), light, colour, 26, 0.04)
    for x, turn, up in ((0.03, 0.1, 0.15), (-0.02, -0.12, 0.11), (0.06, 0.2, 0.05)):
        tip = Matrix.Translation((x * radius * 4, y + up * radius * 4, z)) @ Matrix.Rotation(turn, 4, "Y") @ Matrix.Rotation(-0.12, 4, "X")
        dart(stage, tip, "#e8b52f", length=0.17 * radius / 0.24)


def _room(stage, wide, high, back, front, floor, wall, ceiling, side_wall=None):
    deep, middle = front - back, (front + back) / 2
    stage.add(box(wide, 0.1, deep).at(0, -0.05, middle), floor)
    stage.add(box(wide, high, 0.1).at(0, high / 2, back - 0.05), wall)
    stage.add(box(wide, 0.1, deep).at(0, high + 0.05, middle), ceiling)
    for side in (-1, 1):
        stage.add(box(0.1, high, deep).at(side * (wide / 2 + 0.05), high / 2, middle), side_wall or wall)


def pub(stage):
    oak = wood("#2a130a", "#6b3a1c", (1.5, 16, 16), 0.35, 0.5)
    upright = wood("#2a130a", "#6b3a1c", (16, 1.5, 16), 0.35, 0.5)
    brick = laid(("#8e4a33", "#6f3727"), "#3a2a24", (0.23, 0.075), joint_width=0.008, bump=0.8, rough=0.85)
    side_brick = laid(("#8e4a33", "#6f3727"), "#3a2a24", (0.23, 0.075), turned=(0, np.pi / 2, 0), joint_width=0.008, bump=0.8, rough=0.85)
    boards = laid(("#7a4a28", "#5e3519"), "#1f120a", (1.6, 0.14), turned=(np.pi / 2, 0, np.pi / 2), joint_width=0.003, rough=0.3, coat=0.4)
    back = -2.6
    _room(stage, 6.4, 2.9, back, 7, boards, brick, plain("#3b2a1e", 0.9), side_brick)
    for side in (-1, 0, 1):
        stage.add(box(0.18, 0.2, 9.6, 0.02).at(2.1 * side, 2.83, 2.2), wood("#1d0e07", "#4a2814", (14, 14, 1.2)))
    # Panels up to the hip.
    stage.add(box(6.4, 0.05, 0.1, 0.01).at(0, 1.08, back + 0.05), oak)
    green = plain("#17402f", 0.35, 0.2, coat=0.4)
    for n in range(10):
        x = -2.88 + 0.64 * n
        stage.add(box(0.62, 1.0, 0.05, 0.006).at(x, 0.54, back + 0.03), green)
        stage.add(box(0.46, 0.8, 0.03, 0.014).at(x, 0.54, back + 0.06), green)
    stage.add(box(1.15, 1.25, 0.04, 0.01).at(0, 1.73, back + 0.025), plain("#14100d", 0.95))
    _board(stage, back + 0.1)
    # The runner, up to the line.
    stage.add(box(0.95, 0.012, 3.1).at(0, 0.006, back + 1.6), plain("#1c1a1a", 0.9))
    stage.add(box(0.95, 0.035, 0.05, 0.008).at(0, 0.018, back + 3.0), metal("#d9a23c", 0.25))
    # Scores in chalk.
    stage.add(box(0.52, 0.8, 0.05, 0.01).at(0.98, 1.7, back + 0.04), oak)
    stage.add(box(0.44, 0.72, 0.06).at(0.98, 1.7, back + 0.04), plain("#121614", 0.95))
    chalk, luck = plain("#e9ecea", 1.0), np.random.default_rng(4)
    for column in (-1, 1):
        for row in range(7):
            for stroke in range(luck.integers(2, 5)):
                x = 0.98 + 0.1 * column + 0.022 * stroke - 0.03
                stage.add(box(0.006, 0.045, 0.002).turned(z=luck.normal(0, 0.15)).at(x, 1.97 - 0.085 * row, back + 0.072), chalk)
    stage.add(box(0.004, 0.6, 0.002).at(0.98, 1.7, back + 0.072), chalk)
    # Night through a small-paned window, on the left.
    for row in range(3):
        for column in range(4):
            stage.add(box(0.23, 0.28, 0.02).at(-2.62 + 0.26 * column, 1.45 + 0.31 * row, back + 0.02), glow("#2f5fae", 0.7 + 0.25 * ((row + column) % 3)))
    stage.add(box(1.16, 1.02, 0.015).at(-2.23, 1.76, back + 0.012), plain("#efe3c8", 0.5))
    for y in (1.22, 2.3):
        stage.add(box(1.3, 0.07, 0.14, 0.01).at(-2.23, y, back + 0.05), oak)
    for side in (-0.66, 0.66):
        curtain = [(x, 0.045 * np.sin(x * 70)) for x in np.linspace(-0.14, 0.14, 40)]
        outline = curtain + [(x, y - 0.02) for x, y in curtain[::-1]]
        stage.add(prism(outline, 1.12).turned(x=np.pi / 2).at(-2.23 + side, 1.74, back + 0.12), plain("#8c1f26", 0.8, sheen=0.6))
    # Fire on the left wall.
    stone = laid(("#8b8177", "#6f665d"), "#4a433c", (0.3, 0.17), turned=(0, np.pi / 2, 0), bump=0.8)
    for z in (-0.62, 0.62):
        stage.add(box(0.34, 1.2, 0.26, 0.02).at(-3.05, 0.6, 0.2 + z), stone)
    stage.add(box(0.42, 0.14, 1.7, 0.015).at(-3.02, 1.27, 0.2), wood("#1d0e07", "#54301a", (14, 14, 1.2)))
    stage.add(box(0.05, 1.0, 1.0).at(-3.17, 0.5, 0.2), plain("#0c0908", 1))
    for n in range(9):
        flame = sphere(1, 14).scaled(0.05, luck.uniform(0.1, 0.24), 0.05).at(-3.02 + luck.uniform(-0.05, 0.05), 0.2, 0.2 + 0.075 * (n - 4))
        stage.add(flame, glow(("#ff8a1f", "#ffb43d", "#ff6a12")[n % 3], 9))
    for n in range(3):
        stage.add(bar((-3.02 + 0.05 * n, 0.07 + 0.04 * n, -0.12), (-3.0 - 0.03 * n, 0.08 + 0.03 * n, 0.52), 0.08, 0.08, 0.02), plain("#2a1710", 0.9))
    stage.lamp((-2.8, 0.45, 0.2), (0, 0.3, 0.2), 60, "#ff8a35", 0.6)
    for n, x in enumerate((-0.35, 0.0, 0.4)):
        stage.add(lathe([(0.03, 0), (0.045, 0.05), (0.06, 0.12), (0.05, 0.14), (0.001, 0.14)], 24).at(-2.98, 1.34, 0.2 + 1.4 * x), metal(("#d9a23c", "#c9ced6", "#b87436")[n], 0.25))
    sleeping_dog(stage, -2.05, 0.75, 0.5, size=1.35)
    # The bar on the right.
    stage.add(box(0.6, 1.05, 3.4, 0.01).at(2.75, 0.525, 0.9), upright)
    stage.add(box(0.74, 0.06, 3.6, 0.02).at(2.7, 1.08, 0.9), wood("#3a1a0b", "#93562b", (14, 14, 1.2), 0.15, 1.0))
    stage.add(tube([(2.32, 0.2, -0.8), (2.32, 0.2, 2.6)], 0.022, 16), metal("#e0ac48", 0.2))
    for n in range(3):
        y = 1.42 + 0.42 * n
        stage.add(box(0.2, 0.03, 3.2, 0.005).at(3.08, y, 0.8), upright)
        stage.add(box(0.02, 0.02, 3.1).at(3.16, y + 0.385, 0.8), glow("#ffb45c", 5))
        rack = np.random.default_rng(n + 5)
        for m in range(24):
            r, h, z = rack.uniform(0.03, 0.042), rack.uniform(0.2, 0.3), -0.7 + 0.13 * m
            tint = ("#2c7a3f", "#b5601c", "#e0b668", "#3f6ea0", "#8c2230", "#d9d0b6")[rack.integers(6)]
            stage.add(lathe([(0.001, 0), (r, 0), (r, 0.62 * h), (0.35 * r, 0.78 * h), (0.33 * r, h), (0.001, h)], 14).at(3.07, y + 0.015, z), plain(tint, 0.06, coat=1.0))
    for n, colour in enumerate(("#b5202a", "#1f5f42", "#e0a63a")):
        z = 0.1 + 0.24 * n
        stage.add(lathe([(0.03, 0), (0.03, 0.12), (0.018, 0.14), (0.022, 0.3), (0.03, 0.42), (0.02, 0.46), (0.001, 0.465)], 20).at(2.72, 1.11, z), plain(colour, 0.12, coat=1.0))
    for x, z in ((2.55, 1.5), (2.62, 1.72)):
        pint(stage, x, 1.11, z)
    for z in (0.35, 1.15, 1.95):
        stool(stage, 2.02, z)
    # A table for two, who have gone to the bar.
    table(stage, -1.75, -1.55)
    stool(stage, -2.35, -1.45, "#17402f", 0.46)
    stool(stage, -1.2, -1.85, "#17402f", 0.46)
    for x, z, fill in ((-1.86, -1.5, 0.12), (-1.6, -1.66, 0.06)):
        pint(stage, x, 0.775, z, fill=fill)
    for n in range(3):
        dart(stage, Matrix.Translation((-1.7 + 0.05 * n, 0.79, -1.36)) @ Matrix.Rotation(1.2 + 0.2 * n, 4, "Y"), ("#c9202e", "#c9202e", "#c9202e")[n], length=0.16)
    for x, y, w, h, tints, n in ((1.75, 1.95, 0.42, 0.32, ("#7aa0b8", "#3f6b3a", "#f6e3a0"), 1), (1.72, 1.5, 0.3, 0.24, ("#d98a4a", "#5a3a2c", "#fff0c0"), 2),
                                 (2.25, 1.78, 0.34, 0.46, ("#33506e", "#22382c", "#f2e8d0"), 4), (-1.05, 1.75, 0.3, 0.4, ("#a8b8a0", "#4a6040", "#f4d890"), 3)):
        picture_frame(stage, x, y, back + 0.02, w, h, tints, n)
    bunting(stage, (-3.1, 2.62, back + 0.3), (3.1, 2.62, back + 0.3), 0.16, size=0.15, flags=26)
    for x, z in ((-1.75, -1.5), (1.95, 0.2), (1.95, 1.8)):
        pendant(stage, x, 2.02, z, ceiling=2.9, watts=120)
    stage.lamp((2.5, 2.7, 0.8), (3.1, 1.5, 0.8), 45, "#ffc98a", 0.5, 3)
    stage.lamp((0, 2.75, 3.2), (0, 1.2, -2), 260, "#ffd9ae", 3.2, 1.2)
    stage.lamp((0, 0.3, 3), (0, 2.9, -0.5), 50, "#ffb778", 3)
    stage.sky("#2a2018", 0.25)
    return 5.3, 24


def _curtain(stage, x, top, z, width, height, material, folds=0.16, depth=0.07):
    """Hangs in folds, a little wider at its foot."""
    count = max(24, int(width / folds * 10))
    rows = []
    for drop in (0, 0.5, 1):
        across = np.linspace(-width / 2, width / 2, count) * (1 + 0.03 * drop)
        wave = depth * (0.7 + 0.3 * drop) * np.sin(across / folds * 2 * np.pi + 0.5 * np.sin(across * 3))
        rows.append(np.column_stack([across, np.full(count, -height * drop), wave]))
    points = np.concatenate(rows)
    quads = [(r * count + i, (r + 1) * count + i, (r + 1) * count + i + 1, r * count + i + 1) for r in range(2) for i in range(count - 1)]
    triangles = np.array([t for a, b, c, d in quads for t in ((a, b, c), (a, c, d))])
    stage.add(Shape(points, triangles, np.zeros(len(triangles), bool), np.pi).at(x, top, z), material, name="curtain")


def county(stage):
    floor = laid(("#a8703c", "#8a5628"), "#3a2210", (0.9, 0.11), turned=(np.pi / 2, 0, np.pi / 2), joint_width=0.003, rough=0.22, coat=0.6)
    cream, teal, trim = plain("#e8d9b8", 0.8, 0.1), plain("#1f6a6c", 0.5, 0.15, coat=0.3), plain("#f6efe0", 0.5)
    back, wide, high = -6.2, 12.0, 5.6
    _room(stage, wide, high, back, 9, floor, cream, plain("#d9c8a4", 0.9))
    for side in (-1, 1):
        stage.add(box(0.06, 1.3, 15).at(side * 5.97, 0.65, 1.4), teal)
        stage.add(box(0.1, 0.07, 15, 0.01).at(side * 5.95, 1.32, 1.4), trim)
        for n in range(4):
            z = -4.4 + 2.9 * n
            arch = [(-0.62, 0), (0.62, 0), (0.62, 1.7)] + [(0.62 * np.cos(t), 1.7 + 0.62 * np.sin(t)) for t in np.linspace(0.15, np.pi - 0.15, 12)] + [(-0.62, 1.7)]
            stage.add(prism([(1.14 * x, 1.05 * y - 0.05) for x, y in arch], 0.12, 0.02).turned(y=np.pi / 2).at(side * 5.96, 1.95, z), trim)
            stage.add(prism(arch, 0.14).turned(y=np.pi / 2).at(side * 5.96, 1.95, z), glow("#ffb56a" if side < 0 else "#7fa6dc", 1.5 if side < 0 else 0.8))
            for bar_y in (0.55, 1.1, 1.65):
                stage.add(box(0.16, 0.035, 1.24).at(side * 5.95, 1.95 + bar_y, z), trim)
            for bar_z in (-0.2, 0.2):
                stage.add(box(0.16, 2.28, 0.035).at(side * 5.95, 3.05, z + bar_z), trim)
    # The stage, its arch and its velvet.
    velvet = plain("#a3141f", 0.75, sheen=1.0)
    stage.add(box(8.6, 0.8, 2.4, 0.02).at(0, 0.4, back + 1.2), teal)
    stage.add(box(8.8, 0.08, 2.6, 0.02).at(0, 0.83, back + 1.25), wood("#5a3014", "#a5672f", (1.2, 14, 14), 0.3, 0.5))
    stage.add(box(8.6, 4.2, 0.05).at(0, 2.9, back + 0.1), plain("#5c0c14", 0.9))
    _curtain(stage, 0, 4.7, back + 0.42, 7.4, 3.9, plain("#7d1019", 0.8, sheen=0.8), 0.3, 0.06)
    for side in (-1, 1):
        _curtain(stage, side * 3.25, 4.8, back + 1.75, 1.5, 3.95, velvet, 0.24, 0.1)
        stage.add(box(0.5, 4.9, 0.4, 0.03).at(side * 4.15, 2.45, back + 2.2), trim)
        stage.add(box(1.65, 5.6, 0.3).at(side * 5.2, 2.8, back + 2.1), plain("#d9c39a", 0.8))
    _curtain(stage, 0, 5.05, back + 1.95, 7.9, 0.72, velvet, 0.3, 0.1)
    stage.add(box(8.8, 0.45, 0.42, 0.03).at(0, 5.1, back + 2.2), trim)
    stage.add(hoop(0.3, 0.36, 0.1, 48).turned(x=np.pi / 2).at(0, 5.12, back + 2.45), metal("#e0ac48", 0.25))
    stage.add(lathe([(0.001, 0), (0.3, 0), (0.3, 0.012), (0.001, 0.012)], 48).turned(x=np.pi / 2).at(0, 5.12, back + 2.46), plain("#f8f2e2", 0.6))
    for turn, size in ((0.6, 0.16), (2.2, 0.23)):
        stage.add(bar((0, 5.12, back + 2.48), (size * np.sin(turn), 5.12 + size * np.cos(turn), back + 2.48), 0.02, 0.01), plain("#1a1512"))
    # The board on its stand.
    stage.add(box(1.5, 2.3, 0.1, 0.02).at(0, 1.95, back + 0.95), plain("#122c30", 0.8))
    stage.add(box(1.62, 0.1, 0.2, 0.02).at(0, 3.12, back + 0.98), metal("#e0ac48", 0.3))
    _board(stage, back + 1.1, 0.36, 2.3, light=120)
    # Cups to be won, on a white cloth.
    stage.add(box(1.5, 0.62, 0.5, 0.01).at(-2.1, 1.18, back + 1.5), plain("#f4efe2", 0.8))
    for n, size in enumerate((0.8, 1.0, 1.35, 1.0, 0.8)):
        cup = lathe([(0.05, 0), (0.05, 0.06), (0.015, 0.09), (0.02, 0.14), (0.07, 0.2), (0.085, 0.32), (0.001, 0.32)], 28).scaled(size, size, size)
        stage.add(cup.at(-2.62 + 0.26 * n, 1.49, back + 1.5), metal("#f0b43c" if n == 2 else "#d5dae0", 0.18))
    stage.add(box(1.2, 0.62, 0.5, 0.01).at(2.1, 1.18, back + 1.5), plain("#1f3f6a", 0.8))
    stage.add(box(0.5, 0.34, 0.04, 0.01).turned(x=-0.2).at(2.1, 1.68, back + 1.5), plain("#141414", 0.6))
    # The county has come.
    crowd = Crowd(stage, kinds=(("short", 0.95), ("bob", 0.95), ("bald", 0.95), ("long", 0.95), ("curls", -1.3), ("quiff", -1.2)))
    luck = np.random.default_rng(8)
    for row in range(6):
        z = -2.2 + 1.12 * row
        for seat in range(5):
            for side in (-1, 1):
                x = side * (1.45 + 0.78 * seat)
                chair(stage, x, z, np.pi - side * 0.12, "#8c2a20") if row < 5 and seat < 5 else None
                if luck.random() < 0.84:
                    crowd.put(x, -0.36 + luck.uniform(-0.05, 0.05), z - 0.02, np.pi - side * (0.12 + 0.03 * seat) + luck.normal(0, 0.12), luck.uniform(0.94, 1.05),
                              int(luck.choice(6, p=(0.22, 0.22, 0.16, 0.2, 0.1, 0.1))))
    for n in range(4):
        z = -3.3 + 2.3 * n
        bunting(stage, (-5.9, 4.7, z), (5.9, 4.7, z), 0.55, size=0.26, flags=24)
    for x in (-3.0, 3.0):
        for z in (-4.2, -1.4):
            stage.add(sphere(0.24, 32).at(x, 3.9, z), glow("#ffe2b0", 5))
            stage.add(bar((x, 4.1, z), (x, high, z), 0.02, 0.02), metal("#c9973c", 0.3))
            stage.bulb((x, 3.9, z), 90, "#ffdca8", 0.26)
    stage.lamp((0, 5.2, -1), (0, 0.5, -4.5), 420, "#ffe0b5", 5, 2)
    stage.lamp((0, 4.4, back + 2.6), (0, 2.0, back + 0.6), 170, "#ffd9a0", 3, 0.5)
    stage.sky("#4a3a28", 0.4)
    return 5.4, 24


def school(stage):
    floor = laid(("#c08a4e", "#a87038"), "#5a3618", (1.1, 0.09), turned=(np.pi / 2, 0, np.pi / 2), joint_width=0.002, rough=0.2, coat=0.6)
    wall, blue, trim = plain("#d8dccb", 0.85, 0.1), plain("#28527f", 0.5, 0.12, coat=0.2), plain("#f5f2e6", 0.5)
    oak = wood("#5e3516", "#a96b33", (1.2, 14, 14), 0.35, 0.5)
    back, wide, high = -6.4, 9.6, 5.2
    _room(stage, wide, high, back, 8, floor, wall, plain("#e6e3d4", 0.9))
    stage.add(box(wide, 1.25, 0.06).at(0, 0.62, back + 0.02), blue)
    for side in (-1, 1):
        stage.add(box(0.06, 1.25, 14.4).at(side * 4.78, 0.62, 0.8), blue)
        stage.add(box(0.1, 0.07, 14.4, 0.01).at(side * 4.76, 1.27, 0.8), oak)
    # Lessons in chalk, either side of the master's board.
    chalk = plain("#eef2ee", 1.0)
    for side in (-1, 1):
        stage.add(box(3.0, 1.7, 0.06, 0.01).at(side * 2.6, 2.35, back + 0.05), oak)
        stage.add(box(2.84, 1.54, 0.08).at(side * 2.6, 2.35, back + 0.05), plain("#1f4636", 0.95, 0.3, (2, 3, 2)))
    at = back + 0.095
    for ring in (0.1, 0.34, 0.4, 0.55, 0.6):
        stage.add(hoop(ring - 0.006, ring + 0.006, 0.004, 64).turned(x=np.pi / 2).at(-2.9, 2.36, at), chalk)
    for n in range(20):
        turn = (n + 0.5) * np.pi / 10
        stage.add(bar((-2.9 + 0.1 * np.cos(turn), 2.36 + 0.1 * np.sin(turn), at), (-2.9 + 0.6 * np.cos(turn), 2.36 + 0.6 * np.sin(turn), at), 0.008, 0.004), chalk)
    arrow = [(-2.0 + 0.62 * t, 1.95 + 0.75 * np.sin(2.4 * t), at) for t in np.linspace(0, 1, 14)]
    stage.add(tube(arrow, 0.009, 6), plain("#ffd35a", 1))
    flight = [(1.5 + 2.1 * t, 2.1 + 1.15 * t * (1 - t) + 0.25 * t, at) for t in np.linspace(0, 1, 22)]
    for a, b in zip(flight[::2], flight[1::2]):
        stage.add(bar(a, b, 0.014, 0.004), plain("#ffd35a", 1))
    stage.add(box(0.05, 0.7, 0.004).at(3.72, 2.42, at), chalk)
    for part in ([(1.36, 1.7), (1.36, 2.1)], [(1.36, 2.1), (1.55, 2.14)], [(1.36, 1.98), (1.5, 1.9)], [(1.36, 1.7), (1.28, 1.64)], [(1.36, 1.7), (1.46, 1.64)]):
        stage.add(bar((*part[0], at), (*part[1], at), 0.014, 0.004), chalk)
    stage.add(hoop(0.07, 0.084, 0.004, 32).turned(x=np.pi / 2).at(1.36, 2.2, at), chalk)
    stage.add(box(1.5, 2.0, 0.12, 0.02).at(0, 2.1, back + 0.08), plain("#14304f", 0.7))
    _board(stage, back + 0.24, 0.36, 2.15, light=110, colour="#fff0d8")
    stage.add(hoop(0.26, 0.31, 0.08, 48).turned(x=np.pi / 2).at(0, 3.75, back + 0.08), oak)
    stage.add(lathe([(0.001, 0), (0.27, 0), (0.27, 0.012), (0.001, 0.012)], 48).turned(x=np.pi / 2).at(0, 3.75, back + 0.1), plain("#fbf7ea", 0.6))
    for turn, size in ((-1.05, 0.14), (0.0, 0.2)):
        stage.add(bar((0, 3.75, back + 0.12), (size * np.sin(turn), 3.75 + size * np.cos(turn), back + 0.12), 0.02, 0.01), plain("#1a1512"))
    # A board and a lane for every pupil.
    for side in (-1, 1):
        for n in range(4):
            z = -4.6 + 2.35 * n
            stage.add(box(0.08, 1.3, 1.3, 0.02).at(side * 4.72, 1.75, z), plain("#16181c", 0.9))
            place = Matrix.Translation((side * 4.62, 1.75, z)) @ Matrix.Rotation(-side * np.pi / 2, 4, "Y")
            dartboard(stage, place, 0.27, surround=plain(("#b8242c", "#e0a52e", "#1f7a4a", "#2a62b8")[n], 0.7), numbers=n > 1)
            for m in range(3):
                tip = place @ Matrix.Translation((0.1 * np.sin(5 * n + m), 0.12 * np.cos(3 * n + 2 * m), 0)) @ Matrix.Rotation(0.15 * (m - 1), 4, "Y")
                dart(stage, tip, ("#e8e4d8", "#e0352f")[side > 0], length=0.19)
            stage.add(box(2.3, 0.008, 0.74).at(side * 3.5, 0.004, z), plain("#23262b", 0.9))
            stage.add(box(0.06, 0.014, 0.74).at(side * 2.36, 0.007, z), plain("#f2f2ec", 0.6))
    # Windows up high, and the morning through them.
    for n in range(4):
        z = -4.6 + 2.35 * n
        for side in (-1, 1):
            stage.add(box(0.1, 1.5, 1.5, 0.01).at(side * 4.78, 3.75, z), trim)
            stage.add(box(0.12, 1.36, 1.36).at(side * 4.78, 3.75, z), glow("#fff0cf" if side > 0 else "#a9cdf2", 5 if side > 0 else 1.6))
            for off in (-0.23, 0.23):
                stage.add(box(0.15, 1.4, 0.04).at(side * 4.77, 3.75, z + off), trim)
                stage.add(box(0.15, 0.04, 1.4).at(side * 4.77, 3.75 + off, z), trim)
        ray(stage, (4.7, 3.8, z), (0.6, 0, z + 0.9), 6.3, 1.15, "#ffdf9f", 0.14, 0.65)
    # The head's desk: a bell, books and an apple.
    stage.add(box(1.5, 0.06, 0.7, 0.015).at(-1.9, 0.79, -4.5), oak)
    for x in (-2.55, -1.25):
        stage.add(box(0.1, 0.78, 0.6, 0.01).at(x, 0.39, -4.5), oak)
    for n, colour in enumerate(("#a3232b", "#22577f", "#d9a032", "#2c6b46")):
        stage.add(box(0.34 - 0.02 * n, 0.05, 0.24, 0.006).turned(y=0.14 * n).at(-2.3, 0.845 + 0.052 * n, -4.5), plain(colour, 0.6))
    stage.add(sphere(0.055, 24).scaled(1, 0.92, 1).at(-2.3, 1.08, -4.5), plain("#c3141f", 0.2, coat=0.8))
    stage.add(lathe([(0.09, 0), (0.085, 0.02), (0.05, 0.1), (0.02, 0.12), (0.018, 0.22), (0.001, 0.23)], 32).at(-1.45, 0.82, -4.4), metal("#e8b548", 0.2))
    # Benches and kit.
    for x, z in ((1.35, -4.3), (-1.0, -1.9), (1.3, -1.2)):
        stage.add(box(0.34, 0.05, 1.5, 0.012).at(x * 1.25, 0.42, z), oak)
        for off in (-0.6, 0.6):
            stage.add(box(0.28, 0.4, 0.05, 0.01).at(x * 1.25, 0.2, z + off), metal("#4a4f57", 0.4))
    for x, z, colour in ((1.69, -4.6, "#c9302a"), (1.62, -0.9, "#2463b0"), (-1.25, -2.2, "#e0a52e")):
        stage.add(lathe([(0.12, 0), (0.14, 0.05), (0.14, 0.25), (0.1, 0.31), (0.001, 0.32)], 32).scaled(1, 1, 1.7).at(x, 0.45, z), plain(colour, 0.7))
    crowd = Crowd(stage, 0.0, ("#f4f1e6", "#28527f", "#b8242c"), (("short", None), ("bob", None), ("quiff", 0.95), ("ponytail", None), ("curls", 0.95)))
    for side in (-1, 1):
        for n, z in enumerate((-4.6, -2.25, 0.1)):
            crowd.put(side * 2.15, 0, z + 0.1, side * np.pi / 2, 0.98, (0, 1, 3)[(n + (side > 0)) % 3])
    crowd.put(-1.75, 0, -5.2, 0.35, 1.02, 2)
    stage.lamp((4.66, 3.9, -1), (0, 0, -0.6), 560, "#ffd592", 9, 1.2, 40)
    stage.lamp((0, 0.2, 0), (0, 5, -1), 260, "#ffe9cc", 7, 7)
    stage.lamp((0, 5.0, 0), (0, 0, -2), 300, "#dfe8ff", 6, 6)
    stage.sky("#5a6470", 0.4)
    return 5.4, 24


def tour(stage):
    carpet, black = plain("#101c46", 0.95, 0.5, (60, 60, 60)), plain("#0b0c12", 0.9)
    steel = metal("#8e96a6", 0.3)
    back, wide, high = -9.0, 22.0, 8.0
    _room(stage, wide, high, back, 9, carpet, black, black)
    cyan, pink, white = glow("#23b4ff", 9), glow("#ff2f92", 9), glow("#eaf4ff", 9)
    # A row of boards, each in its frame of light; the main stage is in the middle.
    for n in range(-3, 4):
        if n == 0:
            continue
        x, z = 2.85 * n + 0.9 * np.sign(n), back + 0.9 + 0.22 * n * n
        turn = -0.1 * n
        place = np.array(Matrix.Translation((x, 0, z)) @ Matrix.Rotation(turn, 4, "Y"))
        light = cyan if n % 2 else pink
        stage.add(box(2.3, 3.3, 0.12, 0.02).at(0, 1.65, 0)._then(place), plain("#161a2c", 0.5))
        for side in (-1, 1):
            stage.add(box(0.05, 3.3, 0.08).at(side * 1.17, 1.65, 0.06)._then(place), light)
        stage.add(box(2.38, 0.05, 0.08).at(0, 3.32, 0.06)._then(place), light)
        dartboard(stage, Matrix(place) @ Matrix.Translation((0, 1.95, 0.14)), 0.32, surround=plain("#0c0d12", 0.8), numbers=False, lit=0.55)
        stage.add(hoop(0.55, 0.585, 0.05, 64).turned(x=np.pi / 2).at(0, 1.95, 0.1)._then(place), white)
        stage.add(box(0.8, 0.01, 2.5).at(0, 0.006, 1.5)._then(place), plain("#d5d9e6", 0.7))
    stage.add(box(4.6, 0.45, 4.0, 0.03).at(0, 0.22, back + 2.6), plain("#131628", 0.3, coat=0.6))
    stage.add(box(4.64, 0.05, 0.05).at(0, 0.42, back + 4.6), cyan)
    stage.add(box(4.2, 4.6, 0.2, 0.03).at(0, 2.7, back + 0.9), plain("#10142a", 0.35, coat=0.4))
    for n in range(7):
        side = 0.62 + 0.24 * n
        ring = hoop(side, side + 0.035 - 0.003 * n, 0.05, 96).turned(x=np.pi / 2).at(0, 2.6, back + 1.0)
        stage.add(ring, glow(("#ffffff", "#23b4ff", "#2f6bff", "#6a3fff", "#b535e8", "#ff2f92", "#ff5a6a")[n], 8 - 0.9 * n))
    _board(stage, back + 1.16, 0.4, 2.6, light=0, lit=0.8)
    for side in (-1, 1):
        stage.add(box(0.07, 4.6, 0.1).at(side * 2.14, 2.7, back + 0.98), pink)
        # Screens: a dart's way across colours.
        stage.add(box(3.4, 1.95, 0.1, 0.02).turned(y=-side * 0.32).at(side * 4.9, 5.5, back + 1.5), plain("#08090e", 0.3))
        face = np.array(Matrix.Translation((side * 4.9, 5.5, back + 1.5)) @ Matrix.Rotation(-side * 0.32, 4, "Y"))
        for m in range(9):
            stage.add(prism([(-1.6 + 0.36 * m, -0.88), (-1.3 + 0.36 * m, -0.88), (-1.02 + 0.36 * m, 0.88), (-1.32 + 0.36 * m, 0.88)], 0.02).at(0, 0, 0.06)._then(face),
                      glow(("#0f3f9c", "#1455c4", "#1c74e0", "#3f92f0", "#6f63ee", "#a448e0", "#d63fb8", "#ef3f8c", "#c12c78")[m if side > 0 else 8 - m], 1.3))
    # Trusses, lamps and their beams.
    for z in (back + 3.2, back + 7.4):
        for y, off in ((6.9, 0), (7.25, 0.22), (7.25, -0.22)):
            stage.add(tube([(-10.8, y, z + off), (10.8, y, z + off)], 0.035, 10), steel)
        for n in range(36):
            x = -10.5 + 0.6 * n
            stage.add(tube([(x, 6.9, z), (x + 0.3, 7.25, z + 0.22 * (-1) ** n)], 0.018, 6), steel)
        for n in range(9):
            x = -8.8 + 2.2 * n
            colour = ("#2aa8ff", "#ff3f9a", "#8a5cff")[n % 3]
            stage.add(lathe([(0.001, 0), (0.14, 0.02), (0.17, 0.34), (0.1, 0.42), (0.001, 0.42)], 20).at(x, 6.45, z), plain("#15161c", 0.4))
            stage.add(sphere(0.11, 16).at(x, 6.45, z), glow(colour, 30))
            aim = (0.35 * x + (1.6 if n % 2 else -1.6), 0, z - 1.5 + 2.2 * (n % 3))
            ray(stage, (x, 6.4, z), aim, 7.2, 0.85, colour, 0.32 if z < -2 else 0.2, 0.1)
    # Players and people behind the barriers.
    crowd = Crowd(stage)
    luck = np.random.default_rng(5)
    for side in (-1, 1):
        stage.add(tube([(side * 2.4, 1.0, -3.4), (side * 3.1, 1.0, 5.0)], 0.03, 10), steel)
        stage.add(tube([(side * 2.4, 0.55, -3.4), (side * 3.1, 0.55, 5.0)], 0.02, 10), cyan)
        for row in range(8):
            for seat in range(9):
                x = side * (3.25 + 0.74 * seat + 0.06 * row) + luck.uniform(-0.12, 0.12)
                z = -3.2 + 0.92 * row + luck.uniform(-0.15, 0.15)
                if luck.random() < 0.9:
                    crowd.put(x, -0.1 + 0.03 * seat, z, np.pi - side * 0.35 + luck.normal(0, 0.2), luck.uniform(0.92, 1.08))
    stage.lamp((0, 7.6, -2), (0, 0, -5), 700, "#7f9cff", 9, 3)
    for side, colour in ((-1, "#ff4fa8"), (1, "#35b4ff")):
        stage.lamp((side * 9, 5, back + 3), (side * 3, 1, 0), 900, colour, 3)
    stage.sky("#101a3a", 0.5)
    return 5.6, 23


def arena(stage):
    black = plain("#08090e", 0.85)
    gold, hot, blue, white = glow("#ffb52e", 9), glow("#ffd98a", 16), glow("#2f7bff", 8), glow("#fff4dd", 12)
    back = -16.0
    stage.add(box(90, 0.1, 80).at(0, -0.05, 0), plain("#0a0b12", 0.5))
    stage.add(box(90, 34, 0.2).at(0, 17, back - 9), black)
    # The stage: steps, wings and a sun around the board.
    polished = plain("#0c0d15", 0.12, coat=1.0)
    for n in range(4):
        stage.add(box(15 - 1.1 * n, 0.4, 6 - 0.9 * n, 0.03).at(0, 0.2 + 0.4 * n, back + 3 - 0.45 * n), polished)
        stage.add(box(15.04 - 1.1 * n, 0.06, 0.06).at(0, 0.37 + 0.4 * n, back + 6.0 - 0.9 * n), gold)
    centre = 5.3
    stage.add(lathe([(0.001, 0), (4.3, 0), (4.3, 0.3), (0.001, 0.3)], 128).turned(x=np.pi / 2).at(0, centre, back - 0.4), plain("#0b0e1c", 0.25, coat=0.7))
    for ring, thick, light in ((1.55, 0.07, white), (2.2, 0.05, hot), (2.95, 0.1, gold), (4.2, 0.16, hot)):
        stage.add(hoop(ring, ring + thick, 0.2, 160).turned(x=np.pi / 2).at(0, centre, back + 0.05), light)
    for n in range(40):
        turn = n * np.pi / 20
        near, far = 3.2, 4.0 - 0.35 * (n % 2)
        stage.add(bar((near * np.sin(turn), centre + near * np.cos(turn), back + 0.0), (far * np.sin(turn), centre + far * np.cos(turn), back + 0.0), 0.07, 0.05), gold)
    for n in range(28):
        turn = (n + 0.5) * np.pi / 14
        near, far = 4.75, (7.6, 6.5, 7.0, 5.9)[n % 4]
        if np.cos(turn) > -0.62:
            stage.add(bar((near * np.sin(turn), centre + near * np.cos(turn), back - 0.5), (far * np.sin(turn), centre + far * np.cos(turn), back - 0.5), 0.16, 0.06),
                      glow(("#ff9a1f", "#2f6bff")[n % 2], 5))
    _board(stage, back + 0.2, 1.02, centre, light=0, lit=0.9)
    for side in (-1, 1):
        for n in range(5):
            x, tall = side * (7.2 + 1.5 * n), 9.5 - 1.2 * n
            stage.add(box(1.15, tall, 0.3, 0.04).at(x, tall / 2, back + 0.5 + 0.75 * n), plain("#0d1020", 0.3, coat=0.5))
            for m in range(int(tall / 0.55)):
                stage.add(box(0.95, 0.09, 0.08).at(x, 0.5 + 0.55 * m, back + 0.67 + 0.75 * n), glow("#2f6bff" if (m + n) % 3 else "#ffb52e", 1.5 + 3.5 * (m / 17)))
        for n in range(5):
            jet = (side * (4.4 + 0.75 * n), 1.7 - 0.15 * n, back + 3.4)
            ray(stage, (jet[0], 9.5 + 0.6 * n, jet[2]), jet, 8.0, 0.16, "#ffb545", 2.2, 0.5)
    # The walk: a lit path from here to there.
    stage.add(box(2.3, 0.5, 15.5, 0.03).at(0, 0.25, back + 13.6), polished)
    for side in (-1, 1):
        stage.add(box(0.07, 0.07, 15.5).at(side * 1.17, 0.5, back + 13.6), hot)
    for n in range(13):
        stage.add(prism([(-0.5, -0.16), (0, 0.16), (0.5, -0.16), (0.5, -0.02), (0, 0.3), (-0.5, -0.02)], 0.01).turned(x=-np.pi / 2).at(0, 0.51, back + 7 + 1.1 * n), glow("#ffb52e", 2.5))
    # Lamps in the roof, and what they throw.
    luck = np.random.default_rng(2)
    for row, (y, z, count) in enumerate(((14.5, back + 3, 15), (16.5, back + 9, 13))):
        stage.add(tube([(-20, y + 0.5, z), (20, y + 0.5, z)], 0.12, 10), metal("#4a5060", 0.4))
        for n in range(count):
            x = (n - (count - 1) / 2) * 2.5
            colour = ("#ffc45a", "#3f86ff", "#fff0d0")[(n + row) % 3]
            stage.add(sphere(0.2, 16).at(x, y, z), glow(colour, 40))
            aim = (0.25 * x + 5.5 * np.sin(1.9 * n + row), 0, z + 2 + 5 * np.cos(2.3 * n))
            ray(stage, (x, y, z), aim, 15.5, 1.25, colour, 0.42 if row == 0 else 0.26, 0.16)
    # The crowd: a sea below, and tiers to the roof.
    crowd = Crowd(stage, kinds=(("short", -1.35), ("bob", 0.95), ("quiff", -0.9), ("long", -1.4), ("bald", -0.3), ("curls", -1.2)))
    for row in range(19):
        z = -8.6 + 0.78 * row
        for seat in range(20):
            for side in (-1, 1):
                x = side * (1.75 + 0.78 * seat) + luck.uniform(-0.16, 0.16)
                if abs(x) < 4 + 0.95 * (6.5 - z) and luck.random() < 0.94:
                    crowd.put(x, -0.35 + luck.uniform(-0.1, 0.12), z + luck.uniform(-0.2, 0.2), np.pi - side * 0.12 + luck.normal(0, 0.2), luck.uniform(0.92, 1.1))
    for tier in range(14):
        for side in (-1, 1):
            x0 = side * (14.5 + 0.95 * tier)
            y = 2.6 + 0.72 * tier + (1.2 if tier > 6 else 0)
            stage.add(box(0.95, 0.72, 26).at(x0, y - 0.36, -5), black)
            for n in range(26):
                z = -16 + 0.86 * n
                crowd.put(x0, y - 0.35, z, side * -1.9 + luck.normal(0, 0.2), luck.uniform(0.95, 1.1))
                if luck.random() < 0.16:
                    stage.add(sphere(0.05, 6).at(x0 - side * 0.35, y + 1.25, z), white)
        if tier in (0, 7):
            for side in (-1, 1):
                stage.add(box(0.1, 0.5, 26).at(side * (14.0 + 0.95 * tier), 2.2 + 0.72 * tier + (1.2 if tier > 6 else 0), -5), blue if tier else gold)
    scraps = [plain(colour, 0.4, coat=0.4) for colour in ("#ffc94a", "#f6f0e0", "#3f86ff", "#ff7a3a")]
    for n in range(260):
        at = luck.uniform(-9, 9), luck.uniform(1.4, 11), luck.uniform(-12, 1.5)
        if abs(at[0]) > 1.4:
            stage.add(box(0.1, 0.055, 0.004).turned(*luck.uniform(0, 6, 3)).at(*at), scraps[n % 4])
    stage.lamp((0, 16, -4), (0, 0, -6), 3800, "#6a8cff", 16, 8)
    stage.lamp((0, 4.5, back + 1.5), (0, 1.5, 0), 2600, "#ffc066", 7, 5)
    stage.sky("#0c1430", 0.6)
    return 6.5, 23


ROOMS = {"1-pub-league": pub, "2-county": county, "3-dart-school": school, "4-pro-tour": tour, "5-the-big-one": arena}
#: Where the camera looks; higher as the rooms grow.
LOOKS = {"1-pub-league": 1.55, "2-county": 2.25, "3-dart-school": 2.1, "4-pro-tour": 2.7, "5-the-big-one": 4.6}
EYES = {"1-pub-league": 1.55, "2-county": 2.1, "3-dart-school": 1.9, "4-pro-tour": 2.4, "5-the-big-one": 3.2}


def make(folder, name, draft=False):
    stage, room = empty_stage(), name.split("/")[1]
    away, lens = ROOMS[room](stage)
    stage.camera((0, EYES[room], away), (0, LOOKS[room], -8), lens=lens)
    size, rays = ((640, 360), 24) if draft else ((1920, 1080), 72)
    photograph(stage, folder / f"{name}.jpg", size, rays=rays, bounces=3, bloom=0.05, exposure=0.3, quality=82)
