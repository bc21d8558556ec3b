"""The five places on the map. Each is built about the middle of its front garden."""
import numpy as np
from mathutils import Matrix

from studio.furniture import bunting, ray
from studio.materials import glow, laid, metal, plain
from studio.props import dart, dartboard
from workshop.shapes import box, hoop, lathe, loft, prism, sphere, tube
from workshop.shapes import beam as bar


class Site:
    """Builds about a place: x to the right, z to the viewer."""

    def __init__(self, stage, at, turn=0.0, size=1.0):
        self.stage = stage
        self.matrix = np.array(Matrix.Translation(at) @ Matrix.Rotation(turn, 4, "Y") @ Matrix.Scale(size, 4))

    def add(self, shape, material):
        return self.stage.add(shape.then(self.matrix), material)

    def point(self, *at):
        return (self.matrix @ np.array([*at, 1]))[:3]


def _gable(width, depth, low, high, over=0.12):
    """A roof with its ridge along x."""
    half = depth / 2 + over
    return loft(
        [
            [(x, low, -half), (x, low, half), (x, low + 0.07, half), (x, high, 0), (x, low + 0.07, -half)]
            for x in (-width / 2 - over, width / 2 + over)
        ]
    )


WARM = "#ffc061"


def _windows(site, places, width, height, z, colour=WARM, power=5.0):
    for x, y in places:
        site.add(box(width + 0.06, height + 0.06, 0.05).at(x, y, z), plain("#f3ead6", 0.6))
        site.add(box(width, height, 0.06).at(x, y, z), glow(colour, power))
        site.add(box(0.02, height, 0.075).at(x, y, z), plain("#f3ead6", 0.6))
        site.add(box(width, 0.02, 0.075).at(x, y, z), plain("#f3ead6", 0.6))


def pub(stage, at, size):
    site = Site(stage, at, 0.22, size)
    plaster, beamwork, tiles = (
        plain("#f2e4c4", 0.9, 0.1),
        plain("#3a2013", 0.8),
        laid(("#a8452c", "#8a3320"), "#4a1c12", (0.16, 0.09), turned=(-0.6, 0, 0), bump=1.0),
    )
    site.add(box(2.5, 1.15, 1.5, 0.02).at(0, 0.57, 0), plaster)
    site.add(_gable(2.5, 1.5, 1.12, 2.05), tiles)
    site.add(prism([(-0.55, 0), (0.55, 0), (0.55, 0.9), (0, 1.5), (-0.55, 0.9)], 0.5).at(0.62, 0.62, 0.62), plaster)
    site.add(
        loft(
            [
                [(x, 1.5 + y, z) for x, y in ((-0.72, 0), (0, 0.72), (0.72, 0), (0.72, 0.08), (0, 0.82), (-0.72, 0.08))]
                for z in (0.1, 1.02)
            ]
        ).at(0.62, -0.02, 0),
        tiles,
    )
    for x in (-1.2, -0.72, 0.05, 1.2):
        site.add(box(0.07, 1.15, 0.04).at(x, 0.57, 0.76), beamwork)
    for x in (0.12, 0.62, 1.12):
        site.add(box(0.07, 0.9, 0.04).at(x, 1.05, 0.88), beamwork)
    site.add(box(2.5, 0.07, 0.04).at(0, 1.1, 0.76), beamwork)
    site.add(box(0.34, 0.7, 0.05).at(-0.35, 0.36, 0.76), plain("#1f5a3c", 0.4))
    site.add(box(0.12, 0.14, 0.06).at(-0.35, 0.52, 0.77), glow(WARM, 6))
    _windows(site, ((-0.96, 0.58),), 0.3, 0.42, 0.76)
    _windows(site, ((0.36, 0.55), (0.88, 0.55)), 0.34, 0.42, 0.88)
    _windows(site, ((0.62, 1.28),), 0.32, 0.34, 0.88)
    site.add(box(0.3, 1.1, 0.3, 0.01).at(-0.85, 1.95, -0.15), plain("#8c4a35", 0.9))
    smoke = plain("#e9dfe8", 1)
    for n in range(6):
        site.add(sphere(0.13 + 0.05 * n, 16).at(-0.85 + 0.1 * n + 0.03 * n * n, 2.65 + 0.26 * n, -0.15), smoke)
    # Its sign: a board with a crooked dart.
    site.add(box(0.07, 1.9, 0.07).at(-1.75, 0.95, 0.9), beamwork)
    site.add(box(0.62, 0.06, 0.06).at(-1.5, 1.82, 0.9), beamwork)
    dartboard(
        stage,
        Matrix(site.matrix) @ Matrix.Translation((-1.42, 1.42, 0.92)),
        0.23,
        surround=metal("#e0a840", 0.3),
        numbers=False,
    )
    for x, z in ((-1.0, 1.45), (0.8, 1.7)):
        site.add(box(0.75, 0.05, 0.26, 0.01).at(x, 0.36, z), plain("#9a6232", 0.7))
        for side in (-0.26, 0.26):
            site.add(box(0.06, 0.36, 0.5).at(x + side, 0.18, z), beamwork)
            site.add(box(0.75, 0.04, 0.12).at(x, 0.2, z + side * 1.05), plain("#9a6232", 0.7))
    for x in (1.45, 1.72):
        site.add(
            lathe([(0.11, 0), (0.15, 0.15), (0.15, 0.25), (0.11, 0.4), (0.001, 0.4)], 20).at(x, 0, 0.8),
            plain("#7a431d", 0.6),
        )
    stage.bulb(site.point(0.2, 0.6, 1.7), 30 * size**2, WARM, 0.3)


def county(stage, at, size):
    site = Site(stage, at, 0.12, size)
    stone, trim, slate = plain("#e3c79a", 0.85, 0.12), plain("#f8efda", 0.7), plain("#41597a", 0.6, 0.3, (14, 4, 14))
    site.add(box(2.9, 1.35, 1.5, 0.02).at(0, 0.67, 0), stone)
    site.add(box(3.02, 0.1, 1.62, 0.02).at(0, 1.38, 0), trim)
    site.add(
        loft(
            [
                [(x, 1.42, z) for x, z in ((-1.5, -0.8), (1.5, -0.8), (1.5, 0.8), (-1.5, 0.8))],
                [(0.72 * x, 1.95, 0.3 * z) for x, z in ((-1.5, -0.8), (1.5, -0.8), (1.5, 0.8), (-1.5, 0.8))],
            ]
        ),
        slate,
    )
    site.add(box(1.3, 0.12, 0.55, 0.01).at(0, 0.06, 0.95), trim)
    for x in (-0.5, -0.17, 0.17, 0.5):
        site.add(lathe([(0.07, 0), (0.055, 0.05), (0.05, 1.0), (0.075, 1.06)], 20).at(x, 0.1, 1.05), trim)
    site.add(prism([(-0.72, 0), (0.72, 0), (0, 0.36)], 0.45, 0.01).at(0, 1.18, 0.97), trim)
    site.add(box(0.36, 0.72, 0.05).at(0, 0.46, 0.77), plain("#8c1f26", 0.5))
    _windows(site, [(x, 0.74) for x in (-1.2, -0.82, 0.82, 1.2)], 0.22, 0.6, 0.76)
    site.add(box(0.62, 1.7, 0.62, 0.02).at(0, 2.2, -0.05), stone)
    site.add(box(0.74, 0.08, 0.74, 0.01).at(0, 3.05, -0.05), trim)
    site.add(lathe([(0.5, 0), (0.001, 0.85)], 4).turned(y=np.pi / 4).at(0, 3.08, -0.05), plain("#2f8c7c", 0.5))
    site.add(
        lathe([(0.001, 0), (0.24, 0), (0.24, 0.03), (0.001, 0.03)], 40).turned(x=np.pi / 2).at(0, 2.66, 0.27),
        glow("#fff0c8", 3.5),
    )
    site.add(hoop(0.235, 0.275, 0.05, 40).turned(x=np.pi / 2).at(0, 2.66, 0.29), metal("#d9a23c", 0.3))
    for turn, size in ((0.7, 0.12), (2.3, 0.18)):
        site.add(
            bar((0, 2.66, 0.32), (size * np.sin(turn), 2.66 + size * np.cos(turn), 0.32), 0.03, 0.015), plain("#241a14")
        )
    for side in (-1, 1):
        bunting(stage, site.point(side * 0.32, 2.2, 0.3), site.point(side * 2.0, 1.2, 1.3), 0.14, size=0.17, flags=11)
        site.add(box(0.05, 1.25, 0.05).at(side * 2.0, 0.62, 1.3), trim)
    stage.bulb(site.point(0, 0.7, 1.8), 30 * size**2, WARM, 0.3)


def school(stage, at, size):
    site = Site(stage, at, 0.0, size)
    brick, trim = laid(("#b8523a", "#9c4230"), "#d9b79a", (0.12, 0.05), joint_width=0.004, bump=0.3), plain(
        "#f4ead2", 0.7
    )
    slate = plain("#3c4c66", 0.6, 0.3, (14, 4, 14))
    site.add(box(2.3, 1.15, 1.1, 0.01).at(0, 0.57, 0), brick)
    site.add(_gable(2.3, 1.1, 1.13, 1.75), slate)
    for side in (-1, 1):
        site.add(prism([(-0.5, 0), (0.5, 0), (0.5, 1.3), (0, 1.95), (-0.5, 1.3)], 1.5).at(side * 1.45, 0, 0.15), brick)
        site.add(
            loft(
                [
                    [
                        (x, y, z)
                        for x, y in ((-0.64, 1.18), (0, 2.0), (0.64, 1.18), (0.64, 1.28), (0, 2.12), (-0.64, 1.28))
                    ]
                    for z in (-0.7, 1.0)
                ]
            ).at(side * 1.45, 0, 0),
            slate,
        )
        _windows(site, ((side * 1.45 - 0.2, 0.65), (side * 1.45 + 0.2, 0.65)), 0.22, 0.6, 0.91)
        _windows(site, ((side * 1.45, 1.4),), 0.2, 0.26, 0.91)
    _windows(site, ((-0.68, 0.65), (0.68, 0.65)), 0.3, 0.56, 0.56)
    site.add(box(0.4, 0.72, 0.06).at(0, 0.37, 0.57), plain("#22577f", 0.4))
    site.add(box(0.4, 0.46, 0.4).at(0, 1.95, 0), trim)
    site.add(lathe([(0.38, 0), (0.001, 0.5)], 4).turned(y=np.pi / 4).at(0, 2.16, 0), slate)
    site.add(lathe([(0.12, 0), (0.1, 0.03), (0.06, 0.15), (0.001, 0.18)], 20).at(0, 1.88, 0.16), metal("#e8b548", 0.25))
    # A board on the playground, for very long throws.
    yard = (
        Matrix(site.matrix)
        @ Matrix.Translation((-0.15, 0.03, 1.95))
        @ Matrix.Rotation(-np.pi / 2, 4, "X")
        @ Matrix.Scale(0.16, 4, (0, 0, 1))
    )
    dartboard(stage, yard, 0.62, numbers=False)
    stage.bulb(site.point(0, 0.7, 1.6), 26 * size**2, WARM, 0.3)


def tour(stage, at, size):
    site = Site(stage, at, -0.12, size)
    white, dark = plain("#dfe6f2", 0.35, coat=0.4), plain("#1a2342", 0.3, coat=0.6)
    site.add(box(3.0, 1.0, 1.7, 0.02).at(0, 0.5, 0), dark)
    vault = [(1.62 * np.cos(t), 0.98 + 0.78 * np.sin(t)) for t in np.linspace(0, np.pi, 30)]
    site.add(prism([*vault, *[(0.93 * x, 0.98 + 0.9 * (y - 0.98)) for x, y in vault[::-1]]], 1.95), white)
    site.add(prism([(0.93 * x, 0.98 + 0.9 * (y - 0.98)) for x, y in vault], 1.7), glow("#3f8cff", 1.6))
    for n in range(-5, 6):
        site.add(box(0.03, 1.7, 0.04).at(0.27 * n, 0.95, 0.87), white)
    for n in range(7):
        site.add(box(0.3, 0.62, 0.06).at(-1.2 + 0.4 * n, 0.42, 0.86), glow(("#ff3f9a", "#2ab4ff")[n % 2], 4.5))
    dartboard(
        stage,
        Matrix(site.matrix) @ Matrix.Translation((0, 1.28, 0.95)),
        0.26,
        surround=glow("#ffffff", 5),
        numbers=False,
    )
    for side in (-1, 1):
        site.add(bar((side * 2.0, 0, 0.6), (side * 2.0, 2.6, 0.6), 0.05, 0.05), white)
        site.add(box(0.42, 0.26, 0.08).turned(x=0.3).at(side * 2.0, 2.65, 0.64), glow("#eaf4ff", 9))
        ray(stage, site.point(side * 2.0, 2.65, 0.7), site.point(side * 0.9, 0, 1.6), 3.3, 0.75, "#bcd8ff", 0.35, 0.1)
    # The tour's coach.
    body = site.add(box(1.25, 0.42, 0.42, 0.05).at(-1.2, 0.33, 1.65), plain("#e0305f", 0.2, coat=0.9))
    site.add(box(1.1, 0.16, 0.44, 0.02).at(-1.2, 0.4, 1.65), glow("#ffe2a6", 2))
    for x in (-1.6, -0.8):
        site.add(
            lathe([(0.001, 0), (0.1, 0), (0.1, 0.46), (0.001, 0.46)], 20).turned(x=np.pi / 2).at(x, 0.12, 1.42),
            plain("#141418", 0.6),
        )
    stage.bulb(site.point(0.6, 0.7, 1.9), 34 * size**2, "#7fb0ff", 0.3)
    return body


def big_one(stage, at, size):
    site = Site(stage, at, 0.0, size)
    ivory, gold, lit = plain("#efe4cf", 0.4, coat=0.3), metal("#f2b43a", 0.2), glow("#ffb83d", 7)
    site.add(
        lathe(
            [
                (1.9, 0),
                (1.95, 0.1),
                (1.75, 0.2),
                (1.72, 1.0),
                (1.95, 1.12),
                (1.95, 1.22),
                (1.7, 1.26),
                (1.35, 1.62),
                (0.7, 1.92),
                (0.001, 2.0),
            ],
            96,
        ),
        ivory,
    )
    for n in range(30):
        turn = n * np.pi / 15
        site.add(box(0.22, 0.62, 0.08).at(0, 0.6, 1.74).turned(y=turn), lit)
        site.add(box(0.06, 0.86, 0.12).at(0, 0.62, 1.8).turned(y=turn + np.pi / 30), ivory)
    for radius, y in ((1.97, 1.17), (1.36, 1.63), (0.72, 1.92)):
        site.add(hoop(radius - 0.03, radius + 0.03, 0.06, 96).at(y=y), lit)
    for n in range(16):
        turn = n * np.pi / 8
        rib = [
            (r * np.sin(turn), y + 0.02, r * np.cos(turn))
            for r, y in ((1.7, 1.26), (1.35, 1.62), (0.7, 1.92), (0.05, 2.0))
        ]
        site.add(tube(rib, 0.03, 8), gold)
    for tip, lean, size in (((0, 1.95, 0), 0.0, 1.35), ((-0.16, 1.9, 0), 0.5, 1.05), ((0.16, 1.9, 0), -0.5, 1.05)):
        dart(
            stage,
            Matrix(site.matrix)
            @ Matrix.Translation(tip)
            @ Matrix.Rotation(lean, 4, "Z")
            @ Matrix.Rotation(-np.pi / 2, 4, "X"),
            "#e0243f",
            gold,
            size,
        )
    for n, (x, z) in enumerate(((-2.3, -0.4), (-1.3, -1.9), (1.3, -1.9), (2.3, -0.4))):
        start = site.point(x, 0.1, z)
        ray(stage, start, start + (0.5 * x, 9, -1), 6 * size, 0.5 * size, ("#ffd27a", "#9fc0ff")[n % 2], 0.8, 0.1)
    for x in (-2.2, -1.5, 1.5, 2.2):
        site.add(bar((x, 0, 1.9), (x, 1.3, 1.9), 0.035, 0.035), gold)
        site.add(
            prism([(0, 0), (0.42, -0.05), (0.34, -0.15), (0.42, -0.26), (0, -0.3)], 0.02).at(x, 1.3, 1.9),
            plain("#c9202e" if x < 0 else "#1f55b8", 0.7),
        )
    stage.bulb(site.point(0, 0.8, 2.6), 90 * size**2, "#ffb83d", 0.4)
