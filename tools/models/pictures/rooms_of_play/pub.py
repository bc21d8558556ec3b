"""The corner of the local where it begins."""
import numpy as np
from mathutils import Matrix

from studio.furniture import bunting, pendant, picture_frame, pint, sleeping_dog, stool, table
from studio.materials import glow, laid, metal, plain, wood
from studio.props import dart
from workshop.shapes import beam as bar
from workshop.shapes import box, lathe, prism, sphere, tube

from .shell import curtain, hang_board, walls


def pub(stage):
    oak = wood("#2a130a", "#6b3a1c", (1.5, 16, 16), 0.35, 0.5)
    upright = wood("#2a130a", "#6b3a1c", (16, 1.5, 16), 0.35, 0.5)
    brick = laid(("#8e4a33", "#6f3727"), "#3a2a24", (0.23, 0.075), joint_width=0.008, bump=0.8, rough=0.85)
    side_brick = laid(
        ("#8e4a33", "#6f3727"),
        "#3a2a24",
        (0.23, 0.075),
        turned=(0, np.pi / 2, 0),
        joint_width=0.008,
        bump=0.8,
        rough=0.85,
    )
    boards = laid(
        ("#7a4a28", "#5e3519"),
        "#1f120a",
        (1.6, 0.14),
        turned=(np.pi / 2, 0, np.pi / 2),
        joint_width=0.003,
        rough=0.3,
        coat=0.4,
    )
    back = -2.6
    walls(stage, 6.4, 2.9, back, 7, boards, brick, plain("#3b2a1e", 0.9), side_brick)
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
    hang_board(stage, back + 0.1)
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
                stage.add(
                    box(0.006, 0.045, 0.002).turned(z=luck.normal(0, 0.15)).at(x, 1.97 - 0.085 * row, back + 0.072),
                    chalk,
                )
    stage.add(box(0.004, 0.6, 0.002).at(0.98, 1.7, back + 0.072), chalk)
    # Night through a small-paned window, on the left.
    for row in range(3):
        for column in range(4):
            stage.add(
                box(0.23, 0.28, 0.02).at(-2.62 + 0.26 * column, 1.45 + 0.31 * row, back + 0.02),
                glow("#2f5fae", 0.7 + 0.25 * ((row + column) % 3)),
            )
    stage.add(box(1.16, 1.02, 0.015).at(-2.23, 1.76, back + 0.012), plain("#efe3c8", 0.5))
    for y in (1.22, 2.3):
        stage.add(box(1.3, 0.07, 0.14, 0.01).at(-2.23, y, back + 0.05), oak)
    for side in (-0.66, 0.66):
        curtain = [(x, 0.045 * np.sin(x * 70)) for x in np.linspace(-0.14, 0.14, 40)]
        outline = curtain + [(x, y - 0.02) for x, y in curtain[::-1]]
        stage.add(
            prism(outline, 1.12).turned(x=np.pi / 2).at(-2.23 + side, 1.74, back + 0.12),
            plain("#8c1f26", 0.8, sheen=0.6),
        )
    # Fire on the left wall.
    stone = laid(("#8b8177", "#6f665d"), "#4a433c", (0.3, 0.17), turned=(0, np.pi / 2, 0), bump=0.8)
    for z in (-0.62, 0.62):
        stage.add(box(0.34, 1.2, 0.26, 0.02).at(-3.05, 0.6, 0.2 + z), stone)
    stage.add(box(0.42, 0.14, 1.7, 0.015).at(-3.02, 1.27, 0.2), wood("#1d0e07", "#54301a", (14, 14, 1.2)))
    stage.add(box(0.05, 1.0, 1.0).at(-3.17, 0.5, 0.2), plain("#0c0908", 1))
    for n in range(9):
        flame = (
            sphere(1, 14)
            .scaled(0.05, luck.uniform(0.1, 0.24), 0.05)
            .at(-3.02 + luck.uniform(-0.05, 0.05), 0.2, 0.2 + 0.075 * (n - 4))
        )
        stage.add(flame, glow(("#ff8a1f", "#ffb43d", "#ff6a12")[n % 3], 9))
    for n in range(3):
        stage.add(
            bar((-3.02 + 0.05 * n, 0.07 + 0.04 * n, -0.12), (-3.0 - 0.03 * n, 0.08 + 0.03 * n, 0.52), 0.08, 0.08, 0.02),
            plain("#2a1710", 0.9),
        )
    stage.lamp((-2.8, 0.45, 0.2), (0, 0.3, 0.2), 60, "#ff8a35", 0.6)
    for n, x in enumerate((-0.35, 0.0, 0.4)):
        stage.add(
            lathe([(0.03, 0), (0.045, 0.05), (0.06, 0.12), (0.05, 0.14), (0.001, 0.14)], 24).at(
                -2.98, 1.34, 0.2 + 1.4 * x
            ),
            metal(("#d9a23c", "#c9ced6", "#b87436")[n], 0.25),
        )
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
            stage.add(
                lathe([(0.001, 0), (r, 0), (r, 0.62 * h), (0.35 * r, 0.78 * h), (0.33 * r, h), (0.001, h)], 14).at(
                    3.07, y + 0.015, z
                ),
                plain(tint, 0.06, coat=1.0),
            )
    for n, colour in enumerate(("#b5202a", "#1f5f42", "#e0a63a")):
        z = 0.1 + 0.24 * n
        stage.add(
            lathe(
                [(0.03, 0), (0.03, 0.12), (0.018, 0.14), (0.022, 0.3), (0.03, 0.42), (0.02, 0.46), (0.001, 0.465)], 20
            ).at(2.72, 1.11, z),
            plain(colour, 0.12, coat=1.0),
        )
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
        dart(
            stage,
            Matrix.Translation((-1.7 + 0.05 * n, 0.79, -1.36)) @ Matrix.Rotation(1.2 + 0.2 * n, 4, "Y"),
            ("#c9202e", "#c9202e", "#c9202e")[n],
            length=0.16,
        )
    for x, y, w, h, tints, n in (
        (1.75, 1.95, 0.42, 0.32, ("#7aa0b8", "#3f6b3a", "#f6e3a0"), 1),
        (1.72, 1.5, 0.3, 0.24, ("#d98a4a", "#5a3a2c", "#fff0c0"), 2),
        (2.25, 1.78, 0.34, 0.46, ("#33506e", "#22382c", "#f2e8d0"), 4),
        (-1.05, 1.75, 0.3, 0.4, ("#a8b8a0", "#4a6040", "#f4d890"), 3),
    ):
        picture_frame(stage, x, y, back + 0.02, w, h, tints, n)
    bunting(stage, (-3.1, 2.62, back + 0.3), (3.1, 2.62, back + 0.3), 0.16, size=0.15, flags=26)
    for x, z in ((-1.75, -1.5), (1.95, 0.2), (1.95, 1.8)):
        pendant(stage, x, 2.02, z, ceiling=2.9, watts=120)
    stage.lamp((2.5, 2.7, 0.8), (3.1, 1.5, 0.8), 45, "#ffc98a", 0.5, 3)
    stage.lamp((0, 2.75, 3.2), (0, 1.2, -2), 260, "#ffd9ae", 3.2, 1.2)
    stage.lamp((0, 0.3, 3), (0, 2.9, -0.5), 50, "#ffb778", 3)
    stage.sky("#2a2018", 0.25)
    return 5.3, 24
