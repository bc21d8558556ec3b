"""What every village is built of. All are one node each, so that one call draws many of them."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.paints import blockwork, courses, flat_run, plain
from workshop.pictures import rgb
from workshop.shapes import box, lathe, prism, sphere

WALL, STONE = plain("#fff0d2", 0.08), blockwork("#e6d6b8", "#c9b496", width=0.3, height=0.14)
DOOR, WOOD, LEAF = plain("#35608c"), plain("#8a5a38", 0.2), plain("#4f9a3e", 0.35, 6)
PANE = rgb("#4a6f94")


def tiles(code):
    """Bright, with soft rows: from far above, dark joints would make every roof brown."""

    def paint(s):
        _, tone, _, high = courses(flat_run(s), s.at[:, 1], 0.2, 0.14)
        return rgb(code) * ((0.88 + 0.26 * tone) * (1.06 - 0.34 * high**2))[:, None]

    return paint


def windowed(paint):
    """Small blue windows in two rows, a white frame round each."""

    def paint_walls(s):
        run = np.where(np.abs(s.normal[:, 0]) > 0.7, s.local[:, 2], s.local[:, 0])
        x = np.abs((run + 0.11) % 0.34 - 0.17)
        y = np.abs((s.at[:, 1] - 0.1) % 0.42 - 0.22)
        upright = np.abs(s.normal[:, 1]) < 0.4
        frame = ramp(0.085, 0.075, x) * ramp(0.115, 0.105, y) * upright
        pane = ramp(0.058, 0.05, x) * ramp(0.088, 0.08, y) * upright
        return mix(mix(paint(s)[:, :3], np.ones(3), frame), PANE, pane)

    return paint_walls


def house(model, x, z, turn, width=0.7, depth=0.6, high=0.5, roof="#e05a3c", wall=WALL, chimney=True):
    """A gable roof along the width."""

    def put(paint, shape, **options):
        model.add(paint, shape.turned(y=turn).at(x, 0, z), **options)

    put(windowed(wall), box(width, high, depth, 0.015).at(0, high / 2, 0), detail=1.2)
    rise = 0.62 * depth
    gable = [(-depth / 2, 0), (depth / 2, 0), (0, rise * 0.92)]
    put(wall, prism(gable, width).turned(y=np.pi / 2).at(0, high, 0), detail=0.6)
    eaves = [(-depth / 2 - 0.09, -0.07), (0, rise + 0.02), (depth / 2 + 0.09, -0.07), (depth / 2 + 0.09, 0.02), (0, rise + 0.12), (-depth / 2 - 0.09, 0.02)]
    put(tiles(roof), prism(eaves, width + 0.14, 0.01).turned(y=np.pi / 2).at(0, high, 0), detail=0.9)
    put(DOOR, box(0.15, 0.27, 0.03, 0.01).at(width * 0.22, 0.135, depth / 2 + 0.01), detail=0.6)
    if chimney:
        put(STONE, box(0.13, 0.36, 0.13, 0.01).at(-width * 0.26, high + rise * 0.8, 0.07), detail=0.5)


def tree(model, x, z, size=0.3):
    model.add(WOOD, lathe([(0.05, 0), (0.035, size)], 6).at(x, 0, z), detail=0.4)
    model.add(LEAF, sphere(size, 7).scaled(1, 1.15, 1).at(x, 1.75 * size, z), detail=0.6)
