"""A village hall with velvet, bunting and half the county."""
import numpy as np

from studio.crowd import Crowd
from studio.furniture import bunting, chair
from studio.materials import glow, laid, metal, plain, wood
from workshop.shapes import beam as bar
from workshop.shapes import box, hoop, lathe, prism, sphere

from .shell import curtain, hang_board, walls


def county(stage):
    floor = laid(
        ("#a8703c", "#8a5628"),
        "#3a2210",
        (0.9, 0.11),
        turned=(np.pi / 2, 0, np.pi / 2),
        joint_width=0.003,
        rough=0.22,
        coat=0.6,
    )
    cream, teal, trim = plain("#e8d9b8", 0.8, 0.1), plain("#1f6a6c", 0.5, 0.15, coat=0.3), plain("#f6efe0", 0.5)
    back, wide, high = -6.2, 12.0, 5.6
    walls(stage, wide, high, back, 9, floor, cream, plain("#d9c8a4", 0.9))
    for side in (-1, 1):
        stage.add(box(0.06, 1.3, 15).at(side * 5.97, 0.65, 1.4), teal)
        stage.add(box(0.1, 0.07, 15, 0.01).at(side * 5.95, 1.32, 1.4), trim)
        for n in range(4):
            z = -4.4 + 2.9 * n
            arch = (
                [(-0.62, 0), (0.62, 0), (0.62, 1.7)]
                + [(0.62 * np.cos(t), 1.7 + 0.62 * np.sin(t)) for t in np.linspace(0.15, np.pi - 0.15, 12)]
                + [(-0.62, 1.7)]
            )
            stage.add(
                prism([(1.14 * x, 1.05 * y - 0.05) for x, y in arch], 0.12, 0.02)
                .turned(y=np.pi / 2)
                .at(side * 5.96, 1.95, z),
                trim,
            )
            stage.add(
                prism(arch, 0.14).turned(y=np.pi / 2).at(side * 5.96, 1.95, z),
                glow("#ffb56a" if side < 0 else "#7fa6dc", 1.5 if side < 0 else 0.8),
            )
            for bar_y in (0.55, 1.1, 1.65):
                stage.add(box(0.16, 0.035, 1.24).at(side * 5.95, 1.95 + bar_y, z), trim)
            for bar_z in (-0.2, 0.2):
                stage.add(box(0.16, 2.28, 0.035).at(side * 5.95, 3.05, z + bar_z), trim)
    # The stage, its arch and its velvet.
    velvet = plain("#a3141f", 0.75, sheen=1.0)
    stage.add(box(8.6, 0.8, 2.4, 0.02).at(0, 0.4, back + 1.2), teal)
    stage.add(box(8.8, 0.08, 2.6, 0.02).at(0, 0.83, back + 1.25), wood("#5a3014", "#a5672f", (1.2, 14, 14), 0.3, 0.5))
    stage.add(box(8.6, 4.2, 0.05).at(0, 2.9, back + 0.1), plain("#5c0c14", 0.9))
    curtain(stage, 0, 4.7, back + 0.42, 7.4, 3.9, plain("#7d1019", 0.8, sheen=0.8), 0.3, 0.06)
    for side in (-1, 1):
        curtain(stage, side * 3.25, 4.8, back + 1.75, 1.5, 3.95, velvet, 0.24, 0.1)
        stage.add(box(0.5, 4.9, 0.4, 0.03).at(side * 4.15, 2.45, back + 2.2), trim)
        stage.add(box(1.65, 5.6, 0.3).at(side * 5.2, 2.8, back + 2.1), plain("#d9c39a", 0.8))
    curtain(stage, 0, 5.05, back + 1.95, 7.9, 0.72, velvet, 0.3, 0.1)
    stage.add(box(8.8, 0.45, 0.42, 0.03).at(0, 5.1, back + 2.2), trim)
    stage.add(hoop(0.3, 0.36, 0.1, 48).turned(x=np.pi / 2).at(0, 5.12, back + 2.45), metal("#e0ac48", 0.25))
    stage.add(
        lathe([(0.001, 0), (0.3, 0), (0.3, 0.012), (0.001, 0.012)], 48).turned(x=np.pi / 2).at(0, 5.12, back + 2.46),
        plain("#f8f2e2", 0.6),
    )
    for turn, size in ((0.6, 0.16), (2.2, 0.23)):
        stage.add(
            bar((0, 5.12, back + 2.48), (size * np.sin(turn), 5.12 + size * np.cos(turn), back + 2.48), 0.02, 0.01),
            plain("#1a1512"),
        )
    # The board on its stand.
    stage.add(box(1.5, 2.3, 0.1, 0.02).at(0, 1.95, back + 0.95), plain("#122c30", 0.8))
    stage.add(box(1.62, 0.1, 0.2, 0.02).at(0, 3.12, back + 0.98), metal("#e0ac48", 0.3))
    hang_board(stage, back + 1.1, 0.36, 2.3, light=120)
    # Cups to be won, on a white cloth.
    stage.add(box(1.5, 0.62, 0.5, 0.01).at(-2.1, 1.18, back + 1.5), plain("#f4efe2", 0.8))
    for n, size in enumerate((0.8, 1.0, 1.35, 1.0, 0.8)):
        cup = lathe(
            [(0.05, 0), (0.05, 0.06), (0.015, 0.09), (0.02, 0.14), (0.07, 0.2), (0.085, 0.32), (0.001, 0.32)], 28
        ).scaled(size, size, size)
        stage.add(cup.at(-2.62 + 0.26 * n, 1.49, back + 1.5), metal("#f0b43c" if n == 2 else "#d5dae0", 0.18))
    stage.add(box(1.2, 0.62, 0.5, 0.01).at(2.1, 1.18, back + 1.5), plain("#1f3f6a", 0.8))
    stage.add(box(0.5, 0.34, 0.04, 0.01).turned(x=-0.2).at(2.1, 1.68, back + 1.5), plain("#141414", 0.6))
    # The county has come.
    crowd = Crowd(
        stage, kinds=(("short", 0.95), ("bob", 0.95), ("bald", 0.95), ("long", 0.95), ("curls", -1.3), ("quiff", -1.2))
    )
    luck = np.random.default_rng(8)
    for row in range(6):
        z = -2.2 + 1.12 * row
        for seat in range(5):
            for side in (-1, 1):
                x = side * (1.45 + 0.78 * seat)
                chair(stage, x, z, np.pi - side * 0.12, "#8c2a20") if row < 5 and seat < 5 else None
                if luck.random() < 0.84:
                    crowd.put(
                        x,
                        -0.36 + luck.uniform(-0.05, 0.05),
                        z - 0.02,
                        np.pi - side * (0.12 + 0.03 * seat) + luck.normal(0, 0.12),
                        luck.uniform(0.94, 1.05),
                        int(luck.choice(6, p=(0.22, 0.22, 0.16, 0.2, 0.1, 0.1))),
                    )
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
