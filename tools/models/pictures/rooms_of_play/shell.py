"""What every room has: walls, a board in the middle, and perhaps a curtain."""
import numpy as np
from mathutils import Matrix

from studio.materials import plain
from studio.props import dart, dartboard
from workshop.shapes import Shape, box


def hang_board(stage, z, radius=0.24, y=1.73, surround="#15110f", light=26, colour="#ffe0b0", lit=0.0):
    dartboard(stage, Matrix.Translation((0, y, z)), radius, surround=plain(surround, 0.8), lit=lit)
    for side in (-1, 1) if light else ():
        at = (side * 3 * radius, y + 4 * radius, z + 6 * radius)
        stage.spot(at, (0, y, z), light, colour, 26, 0.04)
    for x, turn, up in ((0.03, 0.1, 0.15), (-0.02, -0.12, 0.11), (0.06, 0.2, 0.05)):
        tip = (
            Matrix.Translation((x * radius * 4, y + up * radius * 4, z))
            @ Matrix.Rotation(turn, 4, "Y")
            @ Matrix.Rotation(-0.12, 4, "X")
        )
        dart(stage, tip, "#e8b52f", length=0.17 * radius / 0.24)


def walls(stage, wide, high, back, front, floor, wall, ceiling, side_wall=None):
    deep, middle = front - back, (front + back) / 2
    stage.add(box(wide, 0.1, deep).at(0, -0.05, middle), floor)
    stage.add(box(wide, high, 0.1).at(0, high / 2, back - 0.05), wall)
    stage.add(box(wide, 0.1, deep).at(0, high + 0.05, middle), ceiling)
    for side in (-1, 1):
        stage.add(box(0.1, high, deep).at(side * (wide / 2 + 0.05), high / 2, middle), side_wall or wall)


def curtain(stage, x, top, z, width, height, material, folds=0.16, depth=0.07):
    """Hangs in folds, a little wider at its foot."""
    count = max(24, int(width / folds * 10))
    rows = []
    for drop in (0, 0.5, 1):
        across = np.linspace(-width / 2, width / 2, count) * (1 + 0.03 * drop)
        wave = depth * (0.7 + 0.3 * drop) * np.sin(across / folds * 2 * np.pi + 0.5 * np.sin(across * 3))
        rows.append(np.column_stack([across, np.full(count, -height * drop), wave]))
    points = np.concatenate(rows)
    quads = [
        (r * count + i, (r + 1) * count + i, (r + 1) * count + i + 1, r * count + i + 1)
        for r in range(2)
        for i in range(count - 1)
    ]
    triangles = np.array([t for a, b, c, d in quads for t in ((a, b, c), (a, c, d))])
    stage.add(Shape(points, triangles, np.zeros(len(triangles), bool), np.pi).at(x, top, z), material, name="curtain")
