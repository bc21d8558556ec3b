"""Dart School, first lesson of the morning."""
import numpy as np
from mathutils import Matrix

from studio.crowd import Crowd
from studio.furniture import ray
from studio.materials import glow, laid, metal, plain, wood
from studio.props import dart, dartboard
from workshop.shapes import beam as bar
from workshop.shapes import box, hoop, lathe, sphere, tube

from .shell import hang_board, walls


def school(stage):
    floor = laid(
        ("#c08a4e", "#a87038"),
        "#5a3618",
        (1.1, 0.09),
        turned=(np.pi / 2, 0, np.pi / 2),
        joint_width=0.002,
        rough=0.2,
        coat=0.6,
    )
    wall, blue, trim = plain("#d8dccb", 0.85, 0.1), plain("#28527f", 0.5, 0.12, coat=0.2), plain("#f5f2e6", 0.5)
    oak = wood("#5e3516", "#a96b33", (1.2, 14, 14), 0.35, 0.5)
    back, wide, high = -6.4, 9.6, 5.2
    walls(stage, wide, high, back, 8, floor, wall, plain("#e6e3d4", 0.9))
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
        stage.add(
            bar(
                (-2.9 + 0.1 * np.cos(turn), 2.36 + 0.1 * np.sin(turn), at),
                (-2.9 + 0.6 * np.cos(turn), 2.36 + 0.6 * np.sin(turn), at),
                0.008,
                0.004,
            ),
            chalk,
        )
    arrow = [(-2.0 + 0.62 * t, 1.95 + 0.75 * np.sin(2.4 * t), at) for t in np.linspace(0, 1, 14)]
    stage.add(tube(arrow, 0.009, 6), plain("#ffd35a", 1))
    flight = [(1.5 + 2.1 * t, 2.1 + 1.15 * t * (1 - t) + 0.25 * t, at) for t in np.linspace(0, 1, 22)]
    for a, b in zip(flight[::2], flight[1::2]):
        stage.add(bar(a, b, 0.014, 0.004), plain("#ffd35a", 1))
    stage.add(box(0.05, 0.7, 0.004).at(3.72, 2.42, at), chalk)
    for part in (
        [(1.36, 1.7), (1.36, 2.1)],
        [(1.36, 2.1), (1.55, 2.14)],
        [(1.36, 1.98), (1.5, 1.9)],
        [(1.36, 1.7), (1.28, 1.64)],
        [(1.36, 1.7), (1.46, 1.64)],
    ):
        stage.add(bar((*part[0], at), (*part[1], at), 0.014, 0.004), chalk)
    stage.add(hoop(0.07, 0.084, 0.004, 32).turned(x=np.pi / 2).at(1.36, 2.2, at), chalk)
    stage.add(box(1.5, 2.0, 0.12, 0.02).at(0, 2.1, back + 0.08), plain("#14304f", 0.7))
    hang_board(stage, back + 0.24, 0.36, 2.15, light=110, colour="#fff0d8")
    stage.add(hoop(0.26, 0.31, 0.08, 48).turned(x=np.pi / 2).at(0, 3.75, back + 0.08), oak)
    stage.add(
        lathe([(0.001, 0), (0.27, 0), (0.27, 0.012), (0.001, 0.012)], 48).turned(x=np.pi / 2).at(0, 3.75, back + 0.1),
        plain("#fbf7ea", 0.6),
    )
    for turn, size in ((-1.05, 0.14), (0.0, 0.2)):
        stage.add(
            bar((0, 3.75, back + 0.12), (size * np.sin(turn), 3.75 + size * np.cos(turn), back + 0.12), 0.02, 0.01),
            plain("#1a1512"),
        )
    # A board and a lane for every pupil.
    for side in (-1, 1):
        for n in range(4):
            z = -4.6 + 2.35 * n
            stage.add(box(0.08, 1.3, 1.3, 0.02).at(side * 4.72, 1.75, z), plain("#16181c", 0.9))
            place = Matrix.Translation((side * 4.62, 1.75, z)) @ Matrix.Rotation(-side * np.pi / 2, 4, "Y")
            dartboard(
                stage, place, 0.27, surround=plain(("#b8242c", "#e0a52e", "#1f7a4a", "#2a62b8")[n], 0.7), numbers=n > 1
            )
            for m in range(3):
                tip = (
                    place
                    @ Matrix.Translation((0.1 * np.sin(5 * n + m), 0.12 * np.cos(3 * n + 2 * m), 0))
                    @ Matrix.Rotation(0.15 * (m - 1), 4, "Y")
                )
                dart(stage, tip, ("#e8e4d8", "#e0352f")[side > 0], length=0.19)
            stage.add(box(2.3, 0.008, 0.74).at(side * 3.5, 0.004, z), plain("#23262b", 0.9))
            stage.add(box(0.06, 0.014, 0.74).at(side * 2.36, 0.007, z), plain("#f2f2ec", 0.6))
    # Windows up high, and the morning through them.
    for n in range(4):
        z = -4.6 + 2.35 * n
        for side in (-1, 1):
            stage.add(box(0.1, 1.5, 1.5, 0.01).at(side * 4.78, 3.75, z), trim)
            stage.add(
                box(0.12, 1.36, 1.36).at(side * 4.78, 3.75, z),
                glow("#fff0cf" if side > 0 else "#a9cdf2", 5 if side > 0 else 1.6),
            )
            for off in (-0.23, 0.23):
                stage.add(box(0.15, 1.4, 0.04).at(side * 4.77, 3.75, z + off), trim)
                stage.add(box(0.15, 0.04, 1.4).at(side * 4.77, 3.75 + off, z), trim)
        ray(stage, (4.7, 3.8, z), (0.6, 0, z + 0.9), 6.3, 1.15, "#ffdf9f", 0.14, 0.65)
    # The head's desk: a bell, books and an apple.
    stage.add(box(1.5, 0.06, 0.7, 0.015).at(-1.9, 0.79, -4.5), oak)
    for x in (-2.55, -1.25):
        stage.add(box(0.1, 0.78, 0.6, 0.01).at(x, 0.39, -4.5), oak)
    for n, colour in enumerate(("#a3232b", "#22577f", "#d9a032", "#2c6b46")):
        stage.add(
            box(0.34 - 0.02 * n, 0.05, 0.24, 0.006).turned(y=0.14 * n).at(-2.3, 0.845 + 0.052 * n, -4.5),
            plain(colour, 0.6),
        )
    stage.add(sphere(0.055, 24).scaled(1, 0.92, 1).at(-2.3, 1.08, -4.5), plain("#c3141f", 0.2, coat=0.8))
    stage.add(
        lathe([(0.09, 0), (0.085, 0.02), (0.05, 0.1), (0.02, 0.12), (0.018, 0.22), (0.001, 0.23)], 32).at(
            -1.45, 0.82, -4.4
        ),
        metal("#e8b548", 0.2),
    )
    # Benches and kit.
    for x, z in ((1.35, -4.3), (-1.0, -1.9), (1.3, -1.2)):
        stage.add(box(0.34, 0.05, 1.5, 0.012).at(x * 1.25, 0.42, z), oak)
        for off in (-0.6, 0.6):
            stage.add(box(0.28, 0.4, 0.05, 0.01).at(x * 1.25, 0.2, z + off), metal("#4a4f57", 0.4))
    for x, z, colour in ((1.69, -4.6, "#c9302a"), (1.62, -0.9, "#2463b0"), (-1.25, -2.2, "#e0a52e")):
        stage.add(
            lathe([(0.12, 0), (0.14, 0.05), (0.14, 0.25), (0.1, 0.31), (0.001, 0.32)], 32)
            .scaled(1, 1, 1.7)
            .at(x, 0.45, z),
            plain(colour, 0.7),
        )
    crowd = Crowd(
        stage,
        0.0,
        ("#f4f1e6", "#28527f", "#b8242c"),
        (("short", None), ("bob", None), ("quiff", 0.95), ("ponytail", None), ("curls", 0.95)),
    )
    for side in (-1, 1):
        for n, z in enumerate((-4.6, -2.25, 0.1)):
            crowd.put(side * 2.15, 0, z + 0.1, side * np.pi / 2, 0.98, (0, 1, 3)[(n + (side > 0)) % 3])
    crowd.put(-1.75, 0, -5.2, 0.35, 1.02, 2)
    stage.lamp((4.66, 3.9, -1), (0, 0, -0.6), 560, "#ffd592", 9, 1.2, 40)
    stage.lamp((0, 0.2, 0), (0, 5, -1), 260, "#ffe9cc", 7, 7)
    stage.lamp((0, 5.0, 0), (0, 0, -2), 300, "#dfe8ff", 6, 6)
    stage.sky("#5a6470", 0.4)
    return 5.4, 24
