"""The castle kitchen: one long worktop in front, where ingredients turn into plates from left to right, and a wide hatch
to the hall behind its right end. The floor is at 0, the worktop's middle at z = 0."""
import numpy as np

from workshop.clay import ball, fire, melt
from workshop.maths import clouds, mix, noise, ramp, scatter
from workshop.model import BACK, DOWN, Model
from workshop.paints import metal, plain, shaded, where, wood
from workshop.pictures import rgb
from workshop.shapes import beam, box, hoop, lathe, prism, sphere, tube

LEFT, RIGHT = -7.5, 9.5
WALL_Z, CEILING_Y = -2.0, 4.7
HATCH = {"left": 2.35, "right": 5.7, "sill": 0.78, "head": 2.98}
TOP_Y, FRONT_Z, END_X = 0.94, 0.42, 2.72
#: The dog's den, in the worktop's front.
DEN = (-2.5, -1.74)

OAK, DARK_OAK, COPPER = wood("#b9783f"), wood("#6e4325"), metal("#d9793a", "#ffd9b0")
IRON, BRASS, CREAM = metal("#4a4a54", "#b8c0cc"), metal("#e0a93a", "#fff0b0"), plain("#f7ecd2", 0.05)
GREEN = plain("#3f7a55", 0.1)


def tiles(light, dark, joint, size):
    """Glazed, in rows, on walls and floors."""

    def paint(s):
        flat = np.abs(s.normal[:, 1]) > 0.7
        u, v = s.at[:, 0] / size, np.where(flat, s.at[:, 2], s.at[:, 1]) / size
        luck = scatter(u, v, 5)
        edge = np.minimum(np.minimum(u % 1, 1 - u % 1), np.minimum(v % 1, 1 - v % 1)) * size
        colour = shaded(mix(rgb(light), rgb(dark), luck), 0.9 + 0.2 * clouds(s.at * 3, 2))
        return mix(colour, rgb(joint), 0.8 * ramp(0.014, 0.006, edge))

    return paint


def plaster(s):
    colour = shaded(rgb("#f2cf94"), 0.84 + 0.3 * clouds(s.at * (1.3, 1.7, 1.3), 4))
    return mix(colour, rgb("#b9713a"), 0.45 * ramp(2.9, 4.6, s.at[:, 1]))


def add_walls(model):
    tiled = where(lambda s: s.at[:, 1] < 1.62, tiles("#fff6e2", "#f0dfbd", "#c7a777", 0.2), plaster)
    rail = where(lambda s: np.abs(s.at[:, 1] - 1.62) < 0.055, tiles("#4f9a6b", "#3f8259", "#2c5a3e", 0.11), tiled)
    spans = [
        (LEFT, HATCH["left"], 0, CEILING_Y),
        (HATCH["right"], RIGHT, 0, CEILING_Y),
        (HATCH["left"], HATCH["right"], 0, HATCH["sill"]),
        (HATCH["left"], HATCH["right"], HATCH["head"], CEILING_Y),
    ]
    for left, right, low, high in spans:
        detail = 0.9 if left == LEFT else 0.6
        model.add(rail, box(right - left, high - low, 0.3).at((left + right) / 2, (low + high) / 2, WALL_Z - 0.15), detail=detail)
    middle, wide = (HATCH["left"] + HATCH["right"]) / 2, HATCH["right"] - HATCH["left"]
    model.add(OAK, box(wide + 0.5, 0.12, 0.62, 0.02).at(middle, HATCH["sill"] + 0.02, WALL_Z - 0.1))
    model.add(DARK_OAK, box(wide + 0.62, 0.26, 0.46, 0.03).at(middle, HATCH["head"] + 0.1, WALL_Z - 0.12))
    for x in (HATCH["left"], HATCH["right"]):
        model.add(DARK_OAK, box(0.22, HATCH["head"] - HATCH["sill"], 0.44, 0.03).at(x, (HATCH["head"] + HATCH["sill"]) / 2, WALL_Z - 0.12))
    for x in np.arange(LEFT + 1, RIGHT, 2.55):
        model.add(DARK_OAK, box(0.26, 0.3, 5).at(x, CEILING_Y - 0.1, 0.3), detail=0.4)
    model.add(DARK_OAK, box(RIGHT - LEFT, 0.34, 0.3, 0.03).at((LEFT + RIGHT) / 2, CEILING_Y - 0.35, WALL_Z + 0.1), detail=0.6)


def add_floor(model):
    model.add(tiles("#b5714f", "#9a5a40", "#63402e", 0.5), box(RIGHT - LEFT, 0.1, 6.4).at((LEFT + RIGHT) / 2, -0.05, 1.1), detail=0.5)
    # The hall lies a step higher.
    carpet = where(lambda s: np.abs((s.at[:, 0] * 0.9 + s.at[:, 2]) % 1 - 0.5) < 0.04, plain("#d99a3a"), plain("#8f2430", 0.15))
    model.add(carpet, box(10.5, 0.1, 5).at(5.25, 0.25, -4.75), detail=0.3)


def add_worktop(model):
    blocks = lambda s: shaded(mix(rgb("#d99a58"), rgb("#b0713a"), scatter(s.at[:, 0] * 3.1, s.at[:, 2] * 7, 2)), 0.8 + 0.35 * clouds(s.at * (3, 5, 22), 3))
    left = -3.35
    model.add(blocks, box(END_X - left, 0.1, 1.0, 0.02).at((END_X + left) / 2, TOP_Y - 0.05, -0.02), detail=1.1)
    model.add(DARK_OAK, box(END_X - left - 0.1, 0.74, 0.08).at((END_X + left) / 2, 0.5, -0.42), detail=0.3)

    def front(low_x, high_x, low_y=0.08, high_y=0.88):
        wide, high = high_x - low_x, high_y - low_y
        at = (low_x + high_x) / 2, (low_y + high_y) / 2
        model.add(GREEN, box(wide, high, 0.12, 0.012).at(*at, FRONT_Z - 0.1))
        if high > 0.4:
            model.add(plain("#4f9468", 0.1), box(wide - 0.22, high - 0.22, 0.05, 0.02).at(*at, FRONT_Z - 0.035))
            model.add(BRASS, sphere(0.034, 8).at(high_x - 0.18, high_y - 0.22, FRONT_Z + 0.02))

    front(left + 0.05, DEN[0])
    front(*DEN, low_y=0.66)
    edges = np.linspace(DEN[1], END_X - 0.05, 6)
    for low, high in zip(edges, edges[1:]):
        front(low + 0.01, high - 0.01)
    model.add(DARK_OAK, box(END_X - left - 0.14, 0.1, 0.7).at((END_X + left) / 2, 0.04, 0), detail=0.5)
    # The den: dark, with a cushion and a bowl before it.
    middle = sum(DEN) / 2
    model.add(plain("#1a1210", 0), box(DEN[1] - DEN[0], 0.62, 0.05).at(middle, 0.36, -0.3), detail=0.3)
    model.add(DARK_OAK, *(box(0.05, 0.62, 0.66).at(x, 0.36, 0) for x in DEN), detail=0.4)
    model.add(plain("#b5342c", 0.15), fire(ball((0, 0, 0), 0.3, (1, 0.3, 0.8)), (-0.34, -0.14, -0.3), (0.34, 0.14, 0.3), 0.03, 160).at(middle, 0.12, 0.08))
    bowl = lathe([(0.19, 0), (0.15, 0.1), (0.13, 0.1), (0.12, 0.03), (0, 0.03)], 16)
    model.add(plain("#3a7ab8", 0.05), bowl.at(DEN[1] + 0.28, 0, FRONT_Z + 0.3))


def add_stations(model):
    board = wood("#e6b777")
    model.add(board, box(0.92, 0.055, 0.56, 0.015).at(-1.95, TOP_Y + 0.027, 0.06), detail=1.2)
    # A crate with a low front, so that its stock shows.
    x, z, slat = -0.84, 0.06, wood("#d8a055")
    for y in (0.07, 0.2, 0.33):
        model.add(slat, box(0.98, 0.1, 0.035, 0.006).at(x, TOP_Y + y, z - 0.27))
        for side in (-1, 1):
            model.add(slat, box(0.035, 0.1, 0.54, 0.006).at(x + side * 0.48, TOP_Y + y, z))
    model.add(slat, box(0.98, 0.12, 0.035, 0.006).at(x, TOP_Y + 0.07, z + 0.27))
    for side in (-1, 1):
        for back in (-1, 1):
            model.add(slat, box(0.06, 0.4 if back < 0 else 0.36, 0.06).at(x + side * 0.46, TOP_Y + 0.2, z + back * 0.24))
    # The hob, with its flame for the pan.
    model.add(IRON, box(0.98, 0.05, 0.74, 0.015).at(0.14, TOP_Y + 0.025, 0.02))
    for ring in (0.12, 0.2):
        model.add(plain("#1f1d22"), hoop(ring, ring + 0.03, 0.03, 18).at(0.14, TOP_Y + 0.055, 0.05))
    for knob in range(4):
        model.add(plain("#d8342a"), lathe([(0, 0), (0.04, 0), (0.035, 0.05), (0, 0.05)], 10).turned(x=np.pi / 2).at(-0.16 + 0.2 * knob, TOP_Y - 0.05, FRONT_Z + 0.06))
    # The pass.
    marble = lambda s: mix(rgb("#fbf7ee"), rgb("#c9c2bb"), ramp(0.46, 0.5, clouds(s.at * 2.4, 4)) * ramp(0.56, 0.51, clouds(s.at * 2.4, 4)))
    model.add(marble, box(1.72, 0.05, 0.84, 0.015).at(1.74, TOP_Y + 0.025, 0))
    model.add(BRASS, beam((0.9, TOP_Y + 0.08, FRONT_Z + 0.0), (2.58, TOP_Y + 0.08, FRONT_Z + 0.0), 0.025, 0.025))


def pan(radius, length):
    """Hangs by its handle, its bottom to the front."""
    body = lathe([(0, 0), (radius, 0), (radius * 1.05, 0.13), (radius * 0.98, 0.13), (radius * 0.94, 0.02)], 20).turned(x=np.pi / 2)
    return [body.turned(y=np.pi).at(0, -length - radius, 0.13)], [beam((0, 0, 0.03), (0, -length, 0.06), 0.045, 0.02)]


def add_pans(model):
    model.add(IRON, tube([(x, 3.02, WALL_Z + 0.28) for x in (-4.6, -3.4, -2.2, -1.0)], 0.022, 7))
    for place, radius in ((-4.35, 0.2), (-3.85, 0.27), (-3.25, 0.22), (-2.72, 0.3), (-1.12, 0.24)):
        bowls, handles = pan(radius, 0.34)
        model.add(COPPER, *(shape.at(place, 3.0, WALL_Z + 0.2) for shape in bowls))
        model.add(IRON, *(shape.at(place, 3.0, WALL_Z + 0.2) for shape in handles))


def add_range(model):
    """Old and cream, behind the cook, with two pots that steam."""
    x, z = 0.14, WALL_Z + 0.42
    model.add(CREAM, box(2.1, 1.02, 0.84, 0.05).at(x, 0.53, z))
    model.add(IRON, box(2.16, 0.06, 0.9, 0.02).at(x, 1.07, z))
    model.add(BRASS, tube([(x - 1.0, 0.95, z + 0.5), (x, 0.95, z + 0.5), (x + 1.0, 0.95, z + 0.5)], 0.022, 7))
    for side, paint in ((-0.55, COPPER), (0.62, plain("#3f8f6b", 0.08))):
        model.add(paint, lathe([(0.24, 0), (0.26, 0.03), (0.26, 0.32), (0.27, 0.34), (0.22, 0.38), (0.06, 0.42), (0, 0.42)], 20).at(x + side, 1.1, z))
        model.add(BRASS, sphere(0.04, 8).at(x + side, 1.56, z))
    hood = [(-0.95, 0), (0.95, 0), (0.5, 0.72), (-0.5, 0.72)]
    model.add(COPPER, prism(hood, 0.8, 0.02).at(x, 2.52, z), box(2.0, 0.14, 0.9, 0.02).at(x, 2.46, z), box(0.96, 1.3, 0.66).at(x, 3.9, z))
    for rivet in np.linspace(-0.88, 0.88, 9):
        model.add(BRASS, sphere(0.022, 6).at(x + rivet, 2.46, z + 0.46))


def add_larder(model):
    """Shelves of jars, and what hangs from the beam."""
    luck = np.random.default_rng(5)
    for row, y in enumerate((1.78, 2.2)):
        model.add(OAK, box(2.5, 0.05, 0.3, 0.01).at(-5.6, y, WALL_Z + 0.17))
        for n in range(8):
            colour = ("#d8432e", "#f2b632", "#6fa83a", "#8a4ab0", "#e88a3a")[(3 * row + n) % 5]
            tall = luck.uniform(0.2, 0.32)
            jar = lathe([(0.1, 0), (0.11, 0.02), (0.11, tall - 0.05), (0.085, tall)], 12)
            model.add(plain(colour, 0.25, 14), jar.at(-6.65 + 0.3 * n, y + 0.03, WALL_Z + 0.17))
            model.add(OAK, lathe([(0.09, 0), (0.09, 0.04), (0, 0.04)], 10).at(-6.65 + 0.3 * n, y + 0.03 + tall, WALL_Z + 0.17))
    for x, kind in ((1.42, "garlic"), (1.85, "sausage"), (6.5, "garlic"), (7.1, "sausage")):
        for n in range(5):
            at = x + 0.05 * (-1) ** n, 3.35 - 0.2 * n, WALL_Z + 0.2
            if kind == "garlic":
                model.add(plain("#fbf1e2", 0.15, 14), lathe([(0, -0.1), (0.1, -0.04), (0.1, 0.03), (0.03, 0.1), (0, 0.14)], 10).at(*at))
            else:
                link = melt(0.03, *(ball((0.06 * t, -0.02 * t * t, 0), 0.055) for t in (-2, -1, 0, 1, 2)))
                model.add(plain("#b8452e", 0.2), fire(link, (-0.2, -0.18, -0.08), (0.2, 0.08, 0.08), 0.02, 70).turned(z=1.2 * (-1) ** n).at(*at))


def add_corner(model):
    """Flour, bread and a barrel in front of the hatch."""
    sack = melt(0.08, ball((0, 0.22, 0), 0.27, (1, 0.9, 0.8)), ball((0, 0.42, 0), 0.2, (1, 0.8, 0.8)), ball((0, 0.6, 0), 0.11, (1.3, 0.6, 1)))
    stamped = where(lambda s: (np.hypot(s.local[:, 0], s.local[:, 1] - 0.3) < 0.1) & (s.local[:, 2] > 0), plain("#b5342c"), plain("#e9d9b4", 0.14, 18))
    for x, z, turn in ((3.35, -1.35, 0.3), (3.85, -1.5, -0.2)):
        model.add(stamped, fire(sack, (-0.34, -0.04, -0.3), (0.34, 0.72, 0.3), 0.03, 300).turned(y=turn).at(x, 0, z))
    barrel = lathe([(0.24, 0), (0.31, 0.2), (0.33, 0.36), (0.31, 0.52), (0.24, 0.72), (0.22, 0.7), (0, 0.7)], 16)
    model.add(OAK, barrel.at(5.0, 0, -1.45))
    model.add(IRON, *(hoop(r, r + 0.015, 0.05, 16).at(5.0, y, -1.45) for r, y in ((0.295, 0.15), (0.295, 0.57))))


def make():
    model = Model(picture_px=2048, shade_reach=0.6, unseen=(DOWN, BACK))
    for add in (add_walls, add_floor, add_worktop, add_stations, add_pans, add_range, add_larder, add_corner):
        add(model)
    return model
