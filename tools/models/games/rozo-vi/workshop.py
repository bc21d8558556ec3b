"""The robots' workshop: plated walls, a bench with its work on it, shelves of spare heads, crates and drums. The floor is
at 0; the pads stand along z = 0, and the scene hangs its signs over the bench."""
import numpy as np

from workshop.maths import mix, ramp, scatter
from workshop.model import BACK, DOWN, Model
from workshop.paints import hazard, metal, plain, plating, shaded, tread, wood
from workshop.pictures import rgb
from workshop.shapes import beam, box, dome, hoop, lathe, prism, tube

from ._robot import HEAD, PAINT, head

WALL_Z, HALF, CEILING = -5.3, 10.6, 7.4
WALL, WALL_DARK = plating("#34436b"), plating("#27335a")
STEEL, DARK, COPPER = metal("#8f9bb2"), plain("#1a2030", 0.05), metal("#c8642a", "#ffe0b8")
WOOD, PALE_WOOD = wood("#8a5228"), wood("#b5793f")
ORANGE, LIME, TEAL, RED = plating("#ee7a1c", "#ffe0b0"), plating("#8fc93a"), plating("#2f8f9a"), plating("#c43a30")
SPARES = ("#2ec5ff", "#ffb21a", "#86ff3c", "#ff4fb0", "#9a8cff")


def riveted(paint):
    """A plate's four rivets."""

    def painted(s):
        corner = np.abs(s.local[:, :2]) - s.size[:2] / 2 + 0.13
        return mix(paint(s), rgb("#8494bd"), ramp(0.045, 0.025, np.hypot(*corner.T)) * (s.normal[:, 2] > 0.5))

    return painted


def add_wall(model):
    model.add(DARK, box(2 * HALF, CEILING + 0.4, 0.1).at(0, CEILING / 2, WALL_Z - 0.3), detail=0.15)
    # Only very wide screens see so far.
    for way in (-1, 1):
        for place in range(3):
            model.add(WALL_DARK, box(2.6, CEILING, 0.1).at(way * (HALF + 1.32 + 2.66 * place), CEILING / 2, WALL_Z - 0.12), detail=0.25)
        model.add(WALL_DARK, box(8, 0.1, 12).at(way * (HALF + 4), -0.06, 0.9), detail=0.15)
    columns = np.linspace(-HALF, HALF, 13)
    rows = (0, 1.5, 3.1, 4.7, 6.1, CEILING)
    for i, (left, right) in enumerate(zip(columns, columns[1:])):
        for j, (low, high) in enumerate(zip(rows, rows[1:])):
            width, height = right - left - 0.09, high - low - 0.06
            at = (left + right) / 2, (low + high) / 2, WALL_Z - 0.15 + 0.05 * scatter(i, j, 3)
            paint = WALL if scatter(i, j) > 0.4 else WALL_DARK
            model.add(riveted(paint), box(width, height, 0.18, 0.03).at(*at), detail=0.8)
    model.add(hazard(0.3), box(2 * HALF, 0.2, 0.1).at(0, 0.12, WALL_Z - 0.02), detail=0.5)
    for y, paint, radius in ((5.35, COPPER, 0.1), (5.62, STEEL, 0.07)):
        model.add(paint, tube([(x, y, WALL_Z + 0.12) for x in np.linspace(-HALF, HALF, 5)], radius, 7), detail=0.5)
    for x, paint in ((-7.3, COPPER), (6.9, TEAL)):
        model.add(paint, tube([(x, y, WALL_Z + 0.14) for y in (0, 2, 4, 5.4)], 0.1, 8), detail=0.6)
        for y in (0.9, 2.6, 4.3):
            model.add(STEEL, hoop(0.07, 0.15, 0.12, 8).at(x, y, WALL_Z + 0.14), detail=0.4)
        wheel = hoop(0.17, 0.24, 0.06, 16, 0.012).turned(x=np.pi / 2)
        model.add(RED, wheel.at(x, 1.75, WALL_Z + 0.32), box(0.4, 0.05, 0.05).at(x, 1.75, WALL_Z + 0.32), detail=0.7)


def gear(size, depth=0.1, teeth=12):
    """A toothed wheel that looks along +z."""
    angles = np.arange(4 * teeth) * np.pi / (2 * teeth)
    outline = [(size * (1 if k % 4 < 2 else 0.82) * np.cos(a), size * (1 if k % 4 < 2 else 0.82) * np.sin(a)) for k, a in enumerate(angles)]
    return prism(outline, depth, 0.01)


def add_gear(model, paint, x, y, z, size, node="body"):
    hub = lathe([(0.28, -0.09), (0.28, 0.09)], 14).turned(x=np.pi / 2).scaled(size, size, 1)
    model.add(paint, gear(size).at(x, y, z), node=node, detail=0.8)
    model.add(DARK, hub.at(x, y, z), node=node, detail=0.5)
    for turn in range(5):
        hole = lathe([(0.13, 0.052), (0, 0.055)], 8, capped=False).turned(x=np.pi / 2).scaled(size, size, 1)
        a = turn * 2 * np.pi / 5
        model.add(DARK, hole.at(x + 0.56 * size * np.cos(a), y + 0.56 * size * np.sin(a), z), node=node, detail=0.4)


def _wave(s):
    """The screen of an oscilloscope."""
    x, y = s.local[:, 0], s.local[:, 1]
    line = ramp(0.028, 0.01, np.abs(y - 0.06 * np.sin(34 * x) * np.cos(6 * x)))
    grid = ramp(0.008, 0.003, np.minimum(np.abs((x * 12) % 1 - 0.5), np.abs((y * 12) % 1 - 0.5)) / 12)
    return mix(rgb("#06251c"), rgb("#5dffb0"), np.maximum(line, 0.25 * grid))


def add_bench(model):
    z = -4.5
    model.add(WOOD, box(5.4, 0.13, 1.05, 0.02).at(0, 1, z), detail=1.2)
    model.add(STEEL, box(5.2, 0.06, 0.9).at(0, 0.36, z), detail=0.5)
    for x in (-2.5, 0, 2.5):
        for dz in (-0.42, 0.42):
            model.add(STEEL, box(0.11, 0.96, 0.11).at(x, 0.48, z + dz), detail=0.4)
    model.add(ORANGE, box(0.62, 0.3, 0.4, 0.04).at(-0.5, 1.22, z - 0.1))
    model.add(DARK, tube([(-0.68, 1.36, z - 0.1), (-0.64, 1.48, z - 0.1), (-0.36, 1.48, z - 0.1), (-0.32, 1.36, z - 0.1)], 0.025, 6))
    model.add(plating("#4a5670"), box(0.6, 0.46, 0.4, 0.04).at(0.55, 1.3, z - 0.05))
    model.add(_wave, box(0.36, 0.28, 0.02).at(0.48, 1.32, z + 0.16), detail=2)
    for y in (1.2, 1.32, 1.44):
        model.add(ORANGE, dome(0.03, 8).at(0.76, y, z + 0.15), detail=0.5)
    for x, paint in ((-2.1, COPPER), (-1.85, TEAL), (2.2, RED)):
        model.add(paint, lathe([(0.11, 0), (0.12, 0.02), (0.12, 0.24), (0.09, 0.27), (0, 0.27)], 14).at(x, 1.065, z + 0.1))
    for x, paint in ((-1.9, TEAL), (-0.8, ORANGE), (0.5, LIME), (1.7, TEAL)):
        model.add(paint, box(0.8, 0.36, 0.7, 0.03).at(x, 0.57, z + 0.03), detail=0.7)
    add_gear(model, STEEL, -1.2, 1.42, z + 0.05, 0.34, "gear")
    add_gear(model, COPPER, 1.42, 1.5, z, 0.42, "cog")


def add_shelves(model):
    """Spare heads look on."""
    for way in (-1, 1):
        x = way * 5.05
        for y in (1.55, 2.75):
            model.add(PALE_WOOD, box(2.5, 0.09, 0.6, 0.015).at(x, y, WALL_Z + 0.38))
            for side in (-1, 1):
                model.add(STEEL, beam((x + side * 1.05, y - 0.32, WALL_Z + 0.1), (x + side * 1.05, y - 0.05, WALL_Z + 0.55), 0.05, 0.05), detail=0.4)
        for place, code in enumerate(SPARES[:3] if way < 0 else SPARES[2:]):
            dx, lift = (place - 1) * 0.8, 2.795 + 0.24
            for paint, shape in head(0.3):
                model.add(plating(code) if paint is PAINT else paint, shape.at(0, -HEAD[1], 0).turned(y=-way * 0.25 + 0.2 * (place - 1)).at(x + dx, lift, WALL_Z + 0.42), detail=0.6)
        for place, (kind, paint) in enumerate((("box", ORANGE), ("drum", TEAL), ("box", LIME), ("drum", RED))):
            dx = (place - 1.5) * 0.58
            if kind == "box":
                model.add(paint, box(0.46, 0.36, 0.4, 0.03).at(x + dx, 1.78, WALL_Z + 0.4), detail=0.7)
            else:
                model.add(paint, lathe([(0.17, 0), (0.17, 0.4), (0.13, 0.44), (0, 0.44)], 14).at(x + dx, 1.6, WALL_Z + 0.4), detail=0.7)


def _crate(s):
    x, y, z = np.abs(s.local).T
    faces = np.sort(np.stack([x, y, z]), axis=0)
    frame = ramp(0.36, 0.38, faces[1])
    planks = ramp(0.02, 0.005, np.abs((s.local[:, 1] * 5.2) % 1 - 0.5) / 5.2)
    colour = mix(wood("#a56a34")(s), rgb("#4a2c14"), 0.8 * planks)
    return mix(colour, shaded(rgb("#5d3618"), 0.8 + 0.4 * s.worn), frame)


def add_cargo(model):
    crates = [(-5.5, 0.5, -2.3, 1.0, 0.3), (-5.45, 1.36, -2.35, 0.72, -0.1), (-4.6, 0.39, -3.3, 0.78, 0.6),
              (5.4, 0.47, -2.7, 0.94, -0.4), (4.75, 0.32, -3.6, 0.64, 0.2), (7.2, 0.6, -3.4, 1.2, 0.15), (-7.6, 0.6, -3.3, 1.2, -0.2)]
    for x, y, z, size, turn in crates:
        model.add(_crate, box(1, 1, 1, 0.02).scaled(size, size, size).turned(y=turn).at(x, y, z), detail=0.9)
    drum = lathe([(0.33, 0), (0.37, 0.03), (0.37, 0.32), (0.34, 0.35), (0.37, 0.38), (0.37, 0.66), (0.34, 0.69), (0.37, 0.72), (0.37, 1.0), (0.33, 1.03), (0, 1.0)], 18)
    for x, z, paint in ((-6.3, -0.9, ORANGE), (6.0, -1.2, ORANGE), (6.75, -1.7, TEAL), (-7.1, -1.4, TEAL)):
        model.add(paint, drum.at(x, 0, z), detail=0.8)
    # Cogs that nobody has put away.
    for x, z, size, paint in ((-4.6, -1.0, 0.45, STEEL), (4.75, -0.6, 0.38, COPPER)):
        model.add(paint, gear(size, 0.12).turned(x=-np.pi / 2).at(x, 0.06, z))
    model.add(COPPER, gear(0.3, 0.12).turned(x=-np.pi / 2, y=0.3).at(-4.35, 0.18, -0.8))


def add_floor(model):
    for i, x in enumerate(np.arange(-10.8, 10.9, 1.8)):
        for j, z in enumerate(np.arange(-4.5, 6.3, 1.8)):
            kind = tread if (i + j) % 2 else plating
            model.add(kind("#3d4860" if scatter(i, j) > 0.5 else "#46526c"), box(1.77, 0.1, 1.77, 0.012).at(x, -0.05, z), detail=0.85)
    model.add(hazard(0.3), box(2 * HALF, 0.02, 0.24).at(0, 0.005, 1.95), detail=0.8)


def add_lamps(model):
    for way in (-1, 1):
        shade = lathe([(0.07, 0.3), (0.1, 0.2), (0.4, 0), (0.42, -0.03)], 20, capped=False)
        inside = lathe([(0.41, -0.03), (0.09, 0.19)], 20, capped=False)
        model.add(plating("#2f6a78"), shade.at(way * 2.6, 3.98, -1))
        model.add(plain("#ffe2ae", 0), inside.at(way * 2.6, 3.98, -1), detail=0.4)
        model.add(DARK, tube([(way * 2.6, y, -1) for y in (4.25, 5.5, CEILING)], 0.018, 5), detail=0.3)


def make():
    model = Model(picture_px=1536, shade_reach=0.7, unseen=(DOWN, BACK))
    for add in (add_wall, add_bench, add_shelves, add_cargo, add_floor, add_lamps):
        add(model)
    return model
