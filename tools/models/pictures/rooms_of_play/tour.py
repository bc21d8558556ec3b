"""A hall of boards in neon."""
import numpy as np
from mathutils import Matrix

from studio.crowd import Crowd
from studio.furniture import ray
from studio.materials import glow, metal, plain
from studio.props import dart, dartboard
from workshop.shapes import box, hoop, lathe, prism, sphere, tube

from .shell import hang_board, walls


def tour(stage):
    carpet, black = plain("#101c46", 0.95, 0.5, (60, 60, 60)), plain("#0b0c12", 0.9)
    steel = metal("#8e96a6", 0.3)
    back, wide, high = -9.0, 22.0, 8.0
    walls(stage, wide, high, back, 9, carpet, black, black)
    cyan, pink, white = glow("#23b4ff", 9), glow("#ff2f92", 9), glow("#eaf4ff", 9)
    # A row of boards, each in its frame of light; the main stage is in the middle.
    for n in range(-3, 4):
        if n == 0:
            continue
        x, z = 2.85 * n + 0.9 * np.sign(n), back + 0.9 + 0.22 * n * n
        turn = -0.1 * n
        place = np.array(Matrix.Translation((x, 0, z)) @ Matrix.Rotation(turn, 4, "Y"))
        light = cyan if n % 2 else pink
        stage.add(box(2.3, 3.3, 0.12, 0.02).at(0, 1.65, 0).then(place), plain("#161a2c", 0.5))
        for side in (-1, 1):
            stage.add(box(0.05, 3.3, 0.08).at(side * 1.17, 1.65, 0.06).then(place), light)
        stage.add(box(2.38, 0.05, 0.08).at(0, 3.32, 0.06).then(place), light)
        dartboard(
            stage,
            Matrix(place) @ Matrix.Translation((0, 1.95, 0.14)),
            0.32,
            surround=plain("#0c0d12", 0.8),
            numbers=False,
            lit=0.55,
        )
        stage.add(hoop(0.55, 0.585, 0.05, 64).turned(x=np.pi / 2).at(0, 1.95, 0.1).then(place), white)
        stage.add(box(0.8, 0.01, 2.5).at(0, 0.006, 1.5).then(place), plain("#d5d9e6", 0.7))
    stage.add(box(4.6, 0.45, 4.0, 0.03).at(0, 0.22, back + 2.6), plain("#131628", 0.3, coat=0.6))
    stage.add(box(4.64, 0.05, 0.05).at(0, 0.42, back + 4.6), cyan)
    stage.add(box(4.2, 4.6, 0.2, 0.03).at(0, 2.7, back + 0.9), plain("#10142a", 0.35, coat=0.4))
    for n in range(7):
        side = 0.62 + 0.24 * n
        ring = hoop(side, side + 0.035 - 0.003 * n, 0.05, 96).turned(x=np.pi / 2).at(0, 2.6, back + 1.0)
        stage.add(
            ring, glow(("#ffffff", "#23b4ff", "#2f6bff", "#6a3fff", "#b535e8", "#ff2f92", "#ff5a6a")[n], 8 - 0.9 * n)
        )
    hang_board(stage, back + 1.16, 0.4, 2.6, light=0, lit=0.8)
    for side in (-1, 1):
        stage.add(box(0.07, 4.6, 0.1).at(side * 2.14, 2.7, back + 0.98), pink)
        # Screens: a dart's way across colours.
        stage.add(
            box(3.4, 1.95, 0.1, 0.02).turned(y=-side * 0.32).at(side * 4.9, 5.5, back + 1.5), plain("#08090e", 0.3)
        )
        face = np.array(Matrix.Translation((side * 4.9, 5.5, back + 1.5)) @ Matrix.Rotation(-side * 0.32, 4, "Y"))
        for m in range(9):
            stage.add(
                prism(
                    [
                        (-1.6 + 0.36 * m, -0.88),
                        (-1.3 + 0.36 * m, -0.88),
                        (-1.02 + 0.36 * m, 0.88),
                        (-1.32 + 0.36 * m, 0.88),
                    ],
                    0.02,
                )
                .at(0, 0, 0.06)
                .then(face),
                glow(
                    ("#0f3f9c", "#1455c4", "#1c74e0", "#3f92f0", "#6f63ee", "#a448e0", "#d63fb8", "#ef3f8c", "#c12c78")[
                        m if side > 0 else 8 - m
                    ],
                    1.3,
                ),
            )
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
            stage.add(
                lathe([(0.001, 0), (0.14, 0.02), (0.17, 0.34), (0.1, 0.42), (0.001, 0.42)], 20).at(x, 6.45, z),
                plain("#15161c", 0.4),
            )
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
                    crowd.put(
                        x, -0.1 + 0.03 * seat, z, np.pi - side * 0.35 + luck.normal(0, 0.2), luck.uniform(0.92, 1.08)
                    )
    stage.lamp((0, 7.6, -2), (0, 0, -5), 700, "#7f9cff", 9, 3)
    for side, colour in ((-1, "#ff4fa8"), (1, "#35b4ff")):
        stage.lamp((side * 9, 5, back + 3), (side * 3, 1, 0), 900, colour, 3)
    stage.sky("#101a3a", 0.5)
    return 5.6, 23
