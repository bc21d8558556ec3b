"""The Big One."""
import numpy as np

from studio.crowd import Crowd
from studio.furniture import ray
from studio.materials import glow, metal, plain
from workshop.shapes import beam as bar
from workshop.shapes import box, hoop, lathe, prism, sphere, tube

from .shell import hang_board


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
    stage.add(
        lathe([(0.001, 0), (4.3, 0), (4.3, 0.3), (0.001, 0.3)], 128).turned(x=np.pi / 2).at(0, centre, back - 0.4),
        plain("#0b0e1c", 0.25, coat=0.7),
    )
    for ring, thick, light in ((1.55, 0.07, white), (2.2, 0.05, hot), (2.95, 0.1, gold), (4.2, 0.16, hot)):
        stage.add(hoop(ring, ring + thick, 0.2, 160).turned(x=np.pi / 2).at(0, centre, back + 0.05), light)
    for n in range(40):
        turn = n * np.pi / 20
        near, far = 3.2, 4.0 - 0.35 * (n % 2)
        stage.add(
            bar(
                (near * np.sin(turn), centre + near * np.cos(turn), back + 0.0),
                (far * np.sin(turn), centre + far * np.cos(turn), back + 0.0),
                0.07,
                0.05,
            ),
            gold,
        )
    for n in range(28):
        turn = (n + 0.5) * np.pi / 14
        near, far = 4.75, (7.6, 6.5, 7.0, 5.9)[n % 4]
        if np.cos(turn) > -0.62:
            stage.add(
                bar(
                    (near * np.sin(turn), centre + near * np.cos(turn), back - 0.5),
                    (far * np.sin(turn), centre + far * np.cos(turn), back - 0.5),
                    0.16,
                    0.06,
                ),
                glow(("#ff9a1f", "#2f6bff")[n % 2], 5),
            )
    hang_board(stage, back + 0.2, 1.02, centre, light=0, lit=0.9)
    for side in (-1, 1):
        for n in range(5):
            x, tall = side * (7.2 + 1.5 * n), 9.5 - 1.2 * n
            stage.add(
                box(1.15, tall, 0.3, 0.04).at(x, tall / 2, back + 0.5 + 0.75 * n), plain("#0d1020", 0.3, coat=0.5)
            )
            for m in range(int(tall / 0.55)):
                stage.add(
                    box(0.95, 0.09, 0.08).at(x, 0.5 + 0.55 * m, back + 0.67 + 0.75 * n),
                    glow("#2f6bff" if (m + n) % 3 else "#ffb52e", 1.5 + 3.5 * (m / 17)),
                )
        for n in range(5):
            jet = (side * (4.4 + 0.75 * n), 1.7 - 0.15 * n, back + 3.4)
            ray(stage, (jet[0], 9.5 + 0.6 * n, jet[2]), jet, 8.0, 0.16, "#ffb545", 2.2, 0.5)
    # The walk: a lit path from here to there.
    stage.add(box(2.3, 0.5, 15.5, 0.03).at(0, 0.25, back + 13.6), polished)
    for side in (-1, 1):
        stage.add(box(0.07, 0.07, 15.5).at(side * 1.17, 0.5, back + 13.6), hot)
    for n in range(13):
        stage.add(
            prism([(-0.5, -0.16), (0, 0.16), (0.5, -0.16), (0.5, -0.02), (0, 0.3), (-0.5, -0.02)], 0.01)
            .turned(x=-np.pi / 2)
            .at(0, 0.51, back + 7 + 1.1 * n),
            glow("#ffb52e", 2.5),
        )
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
    crowd = Crowd(
        stage, kinds=(("short", -1.35), ("bob", 0.95), ("quiff", -0.9), ("long", -1.4), ("bald", -0.3), ("curls", -1.2))
    )
    for row in range(19):
        z = -8.6 + 0.78 * row
        for seat in range(20):
            for side in (-1, 1):
                x = side * (1.75 + 0.78 * seat) + luck.uniform(-0.16, 0.16)
                if abs(x) < 4 + 0.95 * (6.5 - z) and luck.random() < 0.94:
                    crowd.put(
                        x,
                        -0.35 + luck.uniform(-0.1, 0.12),
                        z + luck.uniform(-0.2, 0.2),
                        np.pi - side * 0.12 + luck.normal(0, 0.2),
                        luck.uniform(0.92, 1.1),
                    )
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
                stage.add(
                    box(0.1, 0.5, 26).at(side * (14.0 + 0.95 * tier), 2.2 + 0.72 * tier + (1.2 if tier > 6 else 0), -5),
                    blue if tier else gold,
                )
    scraps = [plain(colour, 0.4, coat=0.4) for colour in ("#ffc94a", "#f6f0e0", "#3f86ff", "#ff7a3a")]
    for n in range(260):
        at = luck.uniform(-9, 9), luck.uniform(1.4, 11), luck.uniform(-12, 1.5)
        if abs(at[0]) > 1.4:
            stage.add(box(0.1, 0.055, 0.004).turned(*luck.uniform(0, 6, 3)).at(*at), scraps[n % 4])
    stage.lamp((0, 16, -4), (0, 0, -6), 3800, "#6a8cff", 16, 8)
    stage.lamp((0, 4.5, back + 1.5), (0, 1.5, 0), 2600, "#ffc066", 7, 5)
    stage.sky("#0c1430", 0.6)
    return 6.5, 23
