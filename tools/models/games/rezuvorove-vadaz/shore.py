"""All that lies and stands about on the beach, out of the crabs' way: one still mesh in the scene's own places."""
import numpy as np

from workshop.clay import ball, fire, melt
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.paints import plain, wood
from workshop.pictures import rgb
from workshop.shapes import beam, box, lathe, loft, prism, sphere, tube

WHITE, RED, BLUE, YELLOW, PINK, TEAL = "#fff8ea", "#f0443a", "#2f8fe6", "#ffcf2e", "#ff6f9a", "#2fc0a8"
POLE = wood("#c99a62")


def striped(one, two, axis, width):
    return lambda s: np.where(((s.local[:, axis] / width) % 1 < 0.5)[:, None], rgb(one), rgb(two)) * (0.9 + 0.14 * clouds(s.at * 5, 2))[:, None]


def parasol(model, x, z, one, two, lean=0.12, size=1.0):
    turn = lambda shape: shape.scaled(size, size, size).turned(z=lean).at(x, 0, z)
    model.add(POLE, turn(tube([(0, 0, 0), (0, 2.6, 0)], 0.045, 8)))

    def panels(s):
        around = np.arctan2(s.local[:, 0], s.local[:, 2]) / (2 * np.pi) * 8 + 8
        return np.where((np.floor(around) % 2 == 0)[:, None], rgb(one), rgb(two)) * (0.88 + 0.16 * ramp(1.9, 2.6, s.local[:, 1]))[:, None]

    canopy = [(1.5, 1.82), (1.42, 2.02), (1.05, 2.36), (0.55, 2.6), (0.06, 2.7), (0.0, 2.78)]
    model.add(panels, turn(lathe(canopy, 24)), detail=0.9)


def deckchair(model, x, z, yaw, one, two):
    put = lambda shape: shape.turned(y=yaw).at(x, 0, z)
    for side in (-0.36, 0.36):
        model.add(POLE, put(beam((side, 0, 0.62), (side, 1.15, -0.55), 0.06, 0.06, 0.01)), put(beam((side, 0, -0.5), (side, 0.72, 0.42), 0.06, 0.06, 0.01)))
    sling = [(0.5, 0.56), (0.3, 0.36), (0.0, 0.4), (-0.3, 0.74), (-0.55, 1.14)]
    rings = [[(-0.32, y, z), (0.32, y, z), (0.32, y + 0.03, z), (-0.32, y + 0.03, z)] for z, y in sling]
    model.add(striped(one, two, 0, 0.22), put(loft(rings)), detail=1.1)


def towel(model, x, z, yaw, colours):
    def paint(s):
        band = np.floor((s.local[:, 2] + 0.9) / 0.26).astype(int) % len(colours)
        return np.array([rgb(code) for code in colours])[band] * (0.9 + 0.16 * noise(s.at * 26))[:, None]

    model.add(paint, box(0.95, 0.04, 1.9, 0.01).turned(y=yaw).at(x, 0.02, z), detail=0.9)


def rock(model, x, z, size, seed):
    code = ("#9c8d84", "#86796f", "#a5968a")[seed % 3]

    def paint(s):
        colour = rgb(code) * (0.7 + 0.55 * clouds(s.at * 2.6 + seed, 4))[:, None]
        colour = mix(colour, rgb("#d8cfc0"), 0.4 * ramp(0.4, 0.9, s.normal[:, 1]))
        return mix(colour, rgb("#5f8a3c"), 0.7 * ramp(0.55, 0.62, noise(s.at * 5 + seed)) * ramp(0.35, 0.1, s.at[:, 1]))

    rng = np.random.default_rng(seed)
    lumps = [ball((x + size * rng.uniform(-0.7, 0.7), 0.1 * size, z + size * rng.uniform(-0.45, 0.45)), size * rng.uniform(0.45, 0.8), (1, 0.85, 1)) for _ in range(5)]
    body = melt(0.18 * size, *lumps)
    low, high = (x - 1.7 * size, -0.05, z - 1.4 * size), (x + 1.7 * size, 1.1 * size, z + 1.4 * size)
    model.add(paint, fire(body, low, high, 0.07 * size, 480), detail=0.7)


def starfish(model, x, y, z, code, size=0.24):
    outline = [(size * (1 if k % 2 == 0 else 0.42) * np.sin(np.pi * k / 5), size * (1 if k % 2 == 0 else 0.42) * np.cos(np.pi * k / 5)) for k in range(10)]
    model.add(plain(code, 0.2, 12), prism(outline[::-1], 0.07, 0.02).turned(x=-np.pi / 2, y=0).turned(y=x).at(x, y, z), detail=1.2)


def lighthouse(model, x, z):
    """On its own rock, far out."""
    rock(model, x, z, 4.2, 5)
    bands = lambda s: np.where((((s.local[:, 1]) / 2.2) % 1 < 0.5)[:, None], rgb("#e8433a"), rgb("#fffaf0")) * (0.9 + 0.1 * noise(s.at * 2))[:, None]
    model.add(bands, lathe([(1.05, 0), (0.72, 6.6), (1.0, 6.7), (1.0, 6.95), (0.55, 6.95)], 18).at(x, 2.6, z), detail=0.5)
    model.add(plain("#fff2a6", 0), lathe([(0.52, 0), (0.52, 0.95)], 12).at(x, 9.5, z), detail=0.5)
    model.add(plain("#c8362e", 0.1), lathe([(0.8, 0), (0.0, 0.8)], 12).at(x, 10.45, z), detail=0.5)


def beach_hut(model, x, z, yaw, code):
    put = lambda shape: shape.turned(y=yaw).at(x, 0, z)
    boards = lambda c: (lambda s: rgb(c) * (0.8 + 0.2 * ramp(0.02, 0.07, np.abs((s.local[:, 0] * 5) % 1 - 0.5)) + 0.1 * clouds(s.at * 3, 2))[:, None])
    front = [(-0.8, 0.2), (0.8, 0.2), (0.8, 1.9), (0, 2.65), (-0.8, 1.9)]
    model.add(boards(code), put(prism(front, 1.7)), detail=0.8)
    model.add(boards(WHITE), put(box(0.7, 1.35, 0.08, 0.01).at(0, 0.95, 0.87)), detail=0.9)
    for side in (-1, 1):
        model.add(plain("#fffaf0", 0.08), put(beam((0, 2.78, 0.05), (1.02 * side, 1.82, 0.05), 0.1, 2.0, 0.01)), detail=0.5)
    model.add(POLE, put(box(1.9, 0.14, 2.2, 0.02).at(0, 0.13, 0.15)), detail=0.5)


def make():
    model = Model(picture_px=1536, shade_reach=0.7)
    # To the left: a windbreak and somebody's camp.
    for k, (x1, z1, x2, z2) in enumerate(((-11.2, 1.0, -9.9, 0.2), (-9.9, 0.2, -8.5, 0.5), (-8.5, 0.5, -7.5, 1.5))):
        panel = beam((x1, 0.62, z1), (x2, 0.62, z2), 1.05, 0.05)
        model.add(striped(RED, WHITE, 1, 0.5), panel)
        model.add(POLE, tube([(x1, 0, z1), (x1, 1.45, z1)], 0.05, 7))
    model.add(POLE, tube([(-7.5, 0, 1.5), (-7.5, 1.45, 1.5)], 0.05, 7))
    parasol(model, -8.9, 3.0, TEAL, WHITE, 0.16)
    deckchair(model, -7.1, 4.1, 0.5, RED, WHITE)
    deckchair(model, -9.4, 5.2, 0.7, BLUE, WHITE)
    towel(model, -5.2, 5.9, 0.35, (PINK, WHITE, YELLOW, WHITE))
    # To the right.
    parasol(model, 9.3, 2.4, YELLOW, PINK, -0.18, 1.05)
    towel(model, 7.6, 2.9, -0.4, (BLUE, WHITE, YELLOW, WHITE))
    deckchair(model, 6.9, 5.0, -0.6, YELLOW, TEAL)
    rock(model, 12.4, -2.6, 1.3, 1)
    rock(model, 14.6, -4.6, 1.9, 2)
    rock(model, -12.8, -4.2, 1.5, 3)
    rock(model, -15.4, -6.2, 2.3, 4)
    for x, z, code in ((-6.0, 2.2, "#ff8a3a"), (6.2, 1.3, "#ff6f9a"), (3.6, 7.1, "#ff8a3a"), (-3.4, 7.4, "#ffcf2e"), (9.8, -1.2, "#ff8a3a")):
        starfish(model, x, 0.03, z, code)
    for k, (x, z) in enumerate(((-14.6, -0.6), (-16.9, -1.3), (15.0, 0.2), (17.3, -0.5))):
        beach_hut(model, x, z, 0.55 if x < 0 else -0.55, (PINK, YELLOW, TEAL, BLUE)[k])
    lighthouse(model, -17, -42)
    return model
