"""What stands in the cabinet, from a plaque off the pub's wall to The Big One."""
import numpy as np
from mathutils import Matrix

from studio.materials import metal, plain, wood
from studio.photograph import photograph
from studio.props import curve, dart, dartboard, turned
from studio.stage import empty_stage
from workshop.shapes import box, dome, hoop, prism, sphere, tube

GOLD, DEEP_GOLD, SILVER, BRONZE = "#f6b93b", "#d98f1c", "#dfe4ea", "#c07a3e"


def _ringed(shape, count, radius, y, put, start=0.0):
    for turn in np.arange(count) * 2 * np.pi / count + start:
        put(shape.turned(y=turn).at(radius * np.sin(turn), y, radius * np.cos(turn)))


def _leaf(length, width):
    return sphere(1, 14).scaled(width, length / 2, 0.22 * width).at(y=length / 2)


def _laurel(stage, material, radius, count, size, at=(0, 0, 0), gap=0.35):
    """Two branches that meet below."""
    for side in (-1, 1):
        for step, turn in enumerate(np.linspace(-np.pi / 2 + 0.12, np.pi / 2 - gap, count)):
            x, y = radius * np.cos(turn), radius * np.sin(turn)
            for outwards in (-0.55, 0.45):
                leaf = _leaf(size, 0.28 * size).turned(z=turn + outwards).at(x, y, 0.02 * (outwards > 0))
                stage.add(leaf.scaled(side, 1, 1).at(*at), material, name="leaf")


def _plinth(stage, material, trim, layers):
    """(half width, height) from the ground up; answers the top."""
    y = 0
    for radius, height in layers:
        stage.add(
            turned(
                [
                    (0, y),
                    (radius - 0.02, y),
                    (radius, y + 0.02),
                    (radius, y + height - 0.02),
                    (radius - 0.02, y + height),
                    (0, y + height),
                ]
            ),
            material,
        )
        stage.add(hoop(radius - 0.01, radius + 0.012, 0.025, 128).at(y=y + height - 0.03), trim)
        y += height
    return y


def pub_shield(stage):
    oak, brass, silver = (
        wood("#3a1a0b", "#8a4a20", (9, 1.4, 9), 0.3, 0.6),
        metal("#e2ab4a", 0.22, 0.08),
        metal(SILVER, 0.2),
    )
    half = [
        (0, -1.0),
        (0.34, -0.8),
        (0.62, -0.5),
        (0.76, -0.1),
        (0.8, 0.35),
        (0.8, 0.82),
        (0.62, 0.86),
        (0.42, 0.95),
        (0.22, 0.92),
        (0, 1.02),
    ]
    smooth = curve(*half[:6], steps=5) + curve(*half[5:], steps=5)
    outline = smooth + [(-x, y) for x, y in smooth[::-1][1:-1]]
    stage.add(prism(outline, 0.16, 0.03), oak)
    stage.add(
        prism([(1.07 * x, 1.06 * y) for x, y in outline], 0.1, 0.03).at(z=-0.05),
        wood("#241007", "#54290f", (9, 1.4, 9), 0.3, 0.6),
    )
    dartboard(
        stage,
        Matrix.Translation((0, 0.18, 0.1)),
        0.33,
        {"dark": "#5a3712", "light": "#f2d08a", "red": "#b01d22", "green": "#1a6b3c"},
        brass,
        numbers=False,
    )
    stage.add(hoop(0.44, 0.47, 0.05, 96).turned(x=np.pi / 2).at(0, 0.18, 0.13), brass)
    small = [
        (0.0, -0.095),
        (0.06, -0.055),
        (0.08, 0.02),
        (0.08, 0.075),
        (0, 0.09),
        (-0.08, 0.075),
        (-0.08, 0.02),
        (-0.06, -0.055),
    ]
    for turn in np.radians([-52, -20, 12, 44, 90, 136, 168, 200, 232]):
        x, y = 0.605 * np.cos(turn), 0.18 + 0.63 * np.sin(turn)
        stage.add(prism(small, 0.03, 0.01).at(0.98 * x, y, 0.095), silver)
    banner = [(-0.36, -0.06), (0.36, -0.06), (0.41, 0.0), (0.36, 0.06), (-0.36, 0.06), (-0.41, 0.0)]
    stage.add(prism(banner, 0.035, 0.01).at(0, -0.52, 0.095), brass)
    for side in (-1, 1):
        dart(
            stage,
            Matrix.Translation((0.2 * side, -0.86, 0.16))
            @ Matrix.Rotation(side * 0.5, 4, "Z")
            @ Matrix.Rotation(-np.pi / 2, 4, "X"),
            "#b01d22",
            brass,
            0.62,
        )
    return 0.02, 2.3


def county_cup(stage):
    silver, gold = metal(SILVER, 0.13), metal(GOLD, 0.16)
    top = _plinth(stage, plain("#0b0b0e", 0.12, coat=1.0), silver, [(0.46, 0.2), (0.38, 0.16)])
    stage.add(hoop(0.3, 0.386, 0.09, 128).at(y=top - 0.085), silver)
    stage.add(
        turned(
            curve(
                (0.3, top),
                (0.28, top + 0.04),
                (0.1, top + 0.12),
                (0.06, top + 0.24),
                (0.1, top + 0.3),
                (0.06, top + 0.36),
                (0.13, top + 0.42),
                (0.36, top + 0.58),
                (0.46, top + 0.86),
                (0.47, top + 1.12),
                (0.52, top + 1.2),
            )
        ),
        silver,
    )
    for y, r in ((0.3, 0.1), (1.02, 0.475)):
        stage.add(hoop(r - 0.02, r + 0.018, 0.035, 128).at(y=top + y), gold)
    flute = sphere(1, 20).scaled(0.036, 0.17, 0.03).turned(x=0.62)
    _ringed(flute, 22, 0.345, top + 0.62, lambda shape: stage.add(shape, silver))
    lid = top + 1.2
    stage.add(
        turned(
            curve(
                (0.53, lid),
                (0.5, lid + 0.035),
                (0.4, lid + 0.13),
                (0.17, lid + 0.23),
                (0.06, lid + 0.27),
                (0.05, lid + 0.33),
            )
        ),
        silver,
    )
    stage.add(hoop(0.5, 0.54, 0.035, 128).at(y=lid), gold)
    dart(stage, Matrix.Translation((0, lid + 0.27, 0)) @ Matrix.Rotation(-np.pi / 2, 4, "X"), "#c3122c", gold, 0.42)
    for side in (-1, 1):
        path = [
            (0.44 * side, top + 1.0, 0),
            (0.66 * side, top + 1.13, 0),
            (0.79 * side, top + 0.98, 0),
            (0.73 * side, top + 0.76, 0),
            (0.53 * side, top + 0.62, 0),
            (0.36 * side, top + 0.58, 0),
        ]
        flat = np.array(curve(*[(x, y) for x, y, _ in path], steps=8))
        stage.add(
            tube(np.column_stack([flat, np.zeros(len(flat))]), np.linspace(0.04, 0.026, len(flat)), 20),
            silver,
            rounded=1,
        )
    dartboard(
        stage,
        Matrix.Translation((0, top + 0.84, 0.475)),
        0.17,
        {"dark": "#b8741a", "light": "#ffe2a0", "red": "#d98f1c", "green": "#d98f1c"},
        gold,
        numbers=False,
    )
    _laurel(stage, gold, 0.25, 8, 0.085, (0, top + 0.84, 0.46))
    return lid / 2 + 0.33, 2.45


def school_medal(stage):
    gold, bright = metal(DEEP_GOLD, 0.24, 0.05), metal(GOLD, 0.13)
    blue, cream = plain("#1b56c9", 0.6, sheen=0.8), plain("#f4efe2", 0.6, sheen=0.8)
    y = -0.38
    star = [
        ((0.72 if n % 2 else 0.6) * np.sin(n * np.pi / 16), (0.72 if n % 2 else 0.6) * np.cos(n * np.pi / 16))
        for n in range(32)
    ]
    stage.add(prism(star, 0.09, 0.02).at(y=y), gold)
    stage.add(
        turned([(0, 0), (0.57, 0), (0.59, 0.02), (0.59, 0.06), (0.56, 0.085), (0.53, 0.065), (0.5, 0.05), (0, 0.05)])
        .turned(x=np.pi / 2)
        .at(y=y, z=0.03),
        bright,
    )
    _ringed(sphere(0.016, 12), 48, 0.545, 0, lambda shape: stage.add(shape.turned(x=np.pi / 2).at(y=y, z=0.11), bright))
    _laurel(stage, bright, 0.42, 11, 0.12, (0, y, 0.085), 0.42)
    dartboard(
        stage,
        Matrix.Translation((0, y + 0.02, 0.1)),
        0.235,
        {"dark": "#7a4a10", "light": "#ffdf9a", "red": "#1b56c9", "green": "#1b56c9"},
        bright,
        numbers=False,
    )
    for turn in (-0.45, 0, 0.45):
        tip = Matrix.Translation((0, y + 0.02, 0.13)) @ Matrix.Rotation(turn, 4, "Z") @ Matrix.Rotation(-0.95, 4, "X")
        dart(stage, tip, "#1b56c9", bright, 0.42)
    stage.add(hoop(0.07, 0.1, 0.035, 48).turned(x=np.pi / 2).at(y=y + 0.79), bright)
    for side in (1, -1):
        for across, width, material in (
            (0, 0.3, blue),
            (0, 0.11, cream),
            (0.118, 0.02, metal(GOLD, 0.3)),
            (-0.118, 0.02, metal(GOLD, 0.3)),
        ):
            strip = (
                box(width, 1.05, 0.012 + 0.006 * (width < 0.2), 0.002)
                .at(x=across)
                .turned(z=-0.3 * side)
                .at(0.17 * side, y + 1.31, 0.03 * side)
            )
            stage.add(strip, material)
    stage.add(box(0.3, 0.1, 0.07, 0.02).at(y=y + 0.885, z=0.01), bright)
    return 0.18, 2.3


def tour_trophy(stage):
    steel, gold, ice = metal("#c7d0da", 0.12), metal(GOLD, 0.14), metal("#3f95ff", 0.08)
    top = _plinth(stage, plain("#0a0c12", 0.1, coat=1.0), steel, [(0.5, 0.14), (0.43, 0.12)])
    for n in range(3):
        turn = n * 2 * np.pi / 3 + 0.5
        path = []
        for t in np.linspace(0, 1, 40):
            reach = 0.33 - 0.22 * np.sin(np.pi * t * 0.85) + 0.34 * t**2.2
            way = turn + 2.3 * t
            path.append((reach * np.sin(way), top + 1.36 * t, reach * np.cos(way)))
        stage.add(tube(path, np.linspace(0.062, 0.02, 40), 24), gold if n == 0 else steel, rounded=1)
    stage.add(sphere(0.33, 96).at(y=top + 1.42), ice)
    dartboard(stage, Matrix.Translation((0, top + 1.42, 0.0)), 0.2, None, gold, numbers=False)
    for n in range(3):
        stage.add(
            hoop(0.41, 0.432, 0.03, 128).turned(x=0.5 + n * 1.05, z=0.5 * n).at(y=top + 1.42), (gold, steel, gold)[n]
        )
    dart(
        stage,
        Matrix.Translation((0.02, top + 1.42, 0.05)) @ Matrix.Rotation(0.5, 4, "Y") @ Matrix.Rotation(-0.6, 4, "X"),
        "#f6b93b",
        gold,
        0.75,
    )
    return 1.08, 2.5


def world_trophy(stage):
    gold, deep, ruby = metal(GOLD, 0.12), metal(DEEP_GOLD, 0.22, 0.05), plain("#c3122c", 0.08, coat=1.0)
    top = _plinth(stage, plain("#0c0a0c", 0.1, coat=1.0), gold, [(0.56, 0.14), (0.48, 0.16), (0.4, 0.08)])
    _ringed(dome(0.032, 16), 18, 0.482, 0.22, lambda shape: stage.add(shape, ruby))
    stage.add(
        turned(
            curve(
                (0.36, top),
                (0.33, top + 0.05),
                (0.14, top + 0.14),
                (0.085, top + 0.28),
                (0.14, top + 0.34),
                (0.085, top + 0.4),
                (0.16, top + 0.48),
                (0.44, top + 0.66),
                (0.58, top + 0.98),
                (0.6, top + 1.2),
                (0.67, top + 1.28),
            )
        ),
        gold,
    )
    for y, r in ((0.34, 0.14), (1.1, 0.6), (1.28, 0.67)):
        stage.add(hoop(r - 0.03, r + 0.022, 0.045, 128).at(y=top + y), deep)
    _ringed(
        sphere(1, 20).scaled(0.046, 0.2, 0.036).turned(x=0.6),
        24,
        0.43,
        top + 0.72,
        lambda shape: stage.add(shape, deep),
    )
    _ringed(dome(0.03, 16), 24, 0.605, top + 1.19, lambda shape: stage.add(shape, ruby), 0.13)
    board = top + 0.93
    dartboard(
        stage,
        Matrix.Translation((0, board, 0.61)),
        0.21,
        {"dark": "#1a1210", "light": "#ffe3a3", "red": "#c3122c", "green": "#0f7a4a"},
        gold,
        numbers=False,
    )
    stage.add(hoop(0.28, 0.31, 0.05, 96).turned(x=np.pi / 2).at(0, board, 0.6), gold)
    _laurel(stage, gold, 0.36, 10, 0.11, (0, board, 0.55), 0.5)
    for side in (-1, 1):
        flat = np.array(
            curve(
                (0.57, top + 1.16),
                (0.82, top + 1.36),
                (1.0, top + 1.2),
                (0.95, top + 0.9),
                (0.74, top + 0.76),
                (0.62, top + 0.84),
                (0.68, top + 0.95),
                steps=9,
            )
        )
        stage.add(
            tube(
                np.column_stack([side * flat[:, 0], flat[:, 1], np.zeros(len(flat))]),
                np.linspace(0.058, 0.022, len(flat)),
                24,
            ),
            gold,
            rounded=1,
        )
        stage.add(sphere(0.045, 24).at(0.68 * side, top + 0.96), ruby)
    lid = top + 1.3
    stage.add(
        turned(curve((0.66, lid), (0.6, lid + 0.05), (0.44, lid + 0.17), (0.17, lid + 0.27), (0.09, lid + 0.32))), deep
    )
    stage.add(sphere(0.155, 64).at(y=lid + 0.43), gold)
    stage.add(hoop(0.15, 0.168, 0.03, 96).at(y=lid + 0.43), ruby)
    for turn in (-0.5, 0, 0.5):
        at = (
            Matrix.Translation((0.03 * np.sign(turn), lid + 0.5, 0))
            @ Matrix.Rotation(-turn, 4, "Z")
            @ Matrix.Rotation(-np.pi / 2, 4, "X")
        )
        dart(stage, at, plain("#c3122c" if turn else "#f7f2e6", 0.25, coat=1.0), gold, 0.56 if turn else 0.66)
    return 1.27, 3.05


MAKERS = {
    "pub-shield": pub_shield,
    "county-cup": county_cup,
    "school-medal": school_medal,
    "tour-trophy": tour_trophy,
    "world-trophy": world_trophy,
}


def make(folder, name, draft=False):
    stage = empty_stage()
    middle, tall = MAKERS[name.split("/")[1]](stage)
    # Metal shows what is around it: bright panes with dark between them.
    stage.lamp((-2.6, middle + 1.6, 3.2), (0, middle, 0), 260, "#fff1dc", 1.3, 3.4)
    stage.lamp((3.2, middle + 0.4, 2.2), (0, middle, 0), 120, "#cfe0ff", 0.7, 3.4)
    stage.lamp((0.4, middle + 3.6, 0.8), (0, middle, 0), 180, "#ffffff", 2.4, 1.0)
    stage.lamp((-2.4, middle + 0.6, -2.4), (0, middle, 0), 220, "#ffb45a", 1.0, 3.0)
    stage.lamp((2.4, middle + 0.9, -2.4), (0, middle, 0), 220, "#7fb2ff", 1.0, 3.0)
    stage.room(
        (0, "#5a3d22"),
        (0.34, "#a57a4a"),
        (0.46, "#1d140d"),
        (0.52, "#b89a78"),
        (0.66, "#f4ead8"),
        (0.74, "#3b3a40"),
        (1, "#e8eefc"),
        strength=0.9,
    )
    away = 9.0
    stage.camera((0, middle + 0.7, away), (0, middle, 0), lens=36 * away / (tall * 1.02))
    size = (390, 448) if draft else (1044, 1200)
    photograph(
        stage,
        folder / f"{name}.webp",
        size,
        rays=48 if draft else 160,
        bounces=6,
        see_through=True,
        exposure=0.2,
        look="High Contrast",
        rounds=2,
        tolerance=0.2,
    )
