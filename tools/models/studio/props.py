"""Darts and boards, which every room of the career has."""
import bpy
import numpy as np
from mathutils import Matrix

from workshop.shapes import arc, hoop, lathe, prism, tube

from .materials import metal, plain

#: Outer edges of the rings, in shares of the scoring radius.
BULL, OUTER_BULL, TREBLE, DOUBLE = 0.037, 0.094, (0.582, 0.629), (0.953, 1.0)
NUMBERS = (20, 1, 18, 4, 13, 6, 10, 15, 2, 17, 3, 19, 7, 16, 8, 11, 14, 9, 12, 5)
BEDS = {"dark": "#17130f", "light": "#ead9b0", "red": "#c51f26", "green": "#12723d"}


def turned(profile, sides=128):
    """A body about y from (radius, height) points."""
    return lathe([(max(0.0005, radius), y) for radius, y in profile], sides, capped=False)


def curve(*points, steps=10):
    """Runs smoothly through (radius, height) points."""
    points = np.array(points, dtype=float)
    padded = np.vstack([2 * points[0] - points[1], points, 2 * points[-1] - points[-2]])
    path = []
    for a, b, c, d in zip(padded, padded[1:], padded[2:], padded[3:]):
        for t in np.linspace(0, 1, steps, endpoint=False):
            path.append(
                0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t**2 + (3 * b - a - 3 * c + d) * t**3)
            )
    return [tuple(point) for point in [*path, points[-1]]]


def _bed(inner, outer, start, end, depth):
    steps = 6
    return prism(arc(outer, start, end, steps) + arc(inner, end, start, steps), depth)


def dartboard(stage, matrix, radius=1.0, beds=None, wires=None, surround=None, numbers=True, lit=0.0):
    """It looks along +z. `radius` is that of the scoring part; the number ring goes on to 1.33 of it."""
    beds = {name: plain(colour, 0.85, lit=lit) for name, colour in (beds or BEDS).items()}
    wires = wires or metal("#c9ccd2", 0.3)
    matrix = np.array(matrix) @ np.diag([radius, radius, radius, 1])

    def put(shape, material):
        stage.add(shape.then(matrix), material, name="board")

    put(
        lathe([(0.001, 0), (1.33, 0), (1.33, 0.16), (1.3, 0.19), (0.001, 0.19)], 96).turned(x=np.pi / 2).at(z=-0.19),
        plain("#100e0d", 0.7),
    )
    step = np.pi / 10
    for number in range(20):
        start = np.pi / 2 - step / 2 - number * step
        dark = number % 2 == 0
        for inner, outer, name in (
            (OUTER_BULL, TREBLE[0], "dark" if dark else "light"),
            (*TREBLE, "red" if dark else "green"),
            (TREBLE[1], DOUBLE[0], "dark" if dark else "light"),
            (*DOUBLE, "red" if dark else "green"),
        ):
            put(_bed(inner, outer, start, start + step, 0.02), beds[name])
        ray = np.array([np.cos(start), np.sin(start)])
        put(tube([(*ray * OUTER_BULL, 0.014), (*ray * 1.03, 0.014)], 0.0045, 6), wires)
        if numbers:
            middle = start + step / 2
            _numeral(stage, matrix, str(NUMBERS[number]), 1.165 * np.cos(middle), 1.165 * np.sin(middle), wires)
    put(
        lathe([(0.001, 0), (OUTER_BULL, 0), (OUTER_BULL, 0.012), (0.001, 0.012)], 32).turned(x=np.pi / 2), beds["green"]
    )
    put(lathe([(0.001, 0), (BULL, 0), (BULL, 0.018), (0.001, 0.018)], 32).turned(x=np.pi / 2), beds["red"])
    for ring in (BULL, OUTER_BULL, *TREBLE, *DOUBLE):
        put(hoop(ring - 0.0045, ring + 0.0045, 0.009, 96).turned(x=np.pi / 2).at(z=0.014), wires)
    if surround:
        put(hoop(1.34, 1.62, 0.14, 96).turned(x=np.pi / 2).at(z=-0.1), surround)


def _numeral(stage, matrix, text, x, y, material):
    letters = bpy.data.curves.new("numeral", "FONT")
    letters.body, letters.size, letters.extrude = text, 0.19, 0.006
    letters.align_x = letters.align_y = "CENTER"
    letters.materials.append(material)
    stage.hold("numeral", letters, matrix @ np.array(Matrix.Translation((x, y, 0.012))))


def _dart_parts(flight, barrel):
    """(shape, material): the point is at the origin, and the dart lies along +z."""
    steel = metal("#d5d8de", 0.18)
    grips = [(0.0255 if n % 2 else 0.0225, 0.3 + 0.016 * n) for n in range(16)]
    body = lathe(
        [(0.001, 0.27), (0.014, 0.275), (0.0225, 0.295), *grips, (0.0225, 0.56), (0.012, 0.58), (0.001, 0.581)],
        24,
        capped=False,
    )
    parts = [
        (lathe([(0.0006, 0), (0.0065, 0.06), (0.0065, 0.28)], 12, capped=False), steel),
        (body, barrel),
        (
            lathe([(0.001, 0.575), (0.0095, 0.58), (0.0075, 0.72), (0.0085, 0.86), (0.001, 0.862)], 12, capped=False),
            plain("#16161a", 0.4),
        ),
    ]
    wing = prism([(0.006, 0.76), (0.085, 0.83), (0.092, 0.93), (0.066, 0.985), (0.006, 0.985)], 0.003)
    parts += [(wing.turned(y=n * np.pi / 2 + np.pi / 4), flight) for n in range(4)]
    return [(shape.turned(x=np.pi / 2), material) for shape, material in parts]


def dart(stage, matrix, flight="#d6242d", barrel=None, length=1.0):
    matrix = np.array(matrix) @ np.diag([length, length, length, 1])
    flight = plain(flight, 0.35, coat=0.5) if isinstance(flight, str) else flight
    for shape, material in _dart_parts(flight, barrel or metal("#8f949c", 0.28)):
        stage.add(shape.then(matrix), material, name="dart")
