"""The wizard's chest, 2.1 wide, on claw feet. Its lid is a node of its own, which the scene turns about its back edge.
The straps take the colour of whoever it belongs to."""
import numpy as np

from workshop.maths import mix, noise, ramp, scatter
from workshop.model import Model
from workshop.paints import metal, plain
from workshop.pictures import rgb
from workshop.shapes import arc, box, dome, hoop, lathe, prism, sphere

from ._palette import DARK_OAK, GOLD, IRON, OAK, TRIM, VELVET

WIDTH, DEPTH, RIM_Y = 2.0, 1.24, 0.98
STRAPS = (-0.68, 0.68)
GEMS = ("#ff3fa4", "#35e06a", "#3aa0ff", "#b86bff", "#ff6a3a")


def planks(model, width, height, thick, place, node="body"):
    """Four boards, one over the other."""
    for n in range(4):
        board = box(width, height / 4 - 0.012, thick, 0.014)
        model.add(OAK if n % 2 else DARK_OAK, place(board.at(y=height * (n + 0.5) / 4)), node=node)


def add_body(model):
    low, high = 0.14, RIM_Y - 0.14
    for z in (-DEPTH / 2, DEPTH / 2):
        planks(model, WIDTH, high, 0.09, lambda board, z=z: board.at(0, low, z))
    for x in (-WIDTH / 2, WIDTH / 2):
        planks(model, DEPTH, high, 0.09, lambda board, x=x: board.turned(y=np.pi / 2).at(x, low, 0))
    model.add(DARK_OAK, box(WIDTH + 0.06, 0.09, DEPTH + 0.06, 0.02).at(0, low, 0))
    model.add(VELVET, box(WIDTH - 0.12, 0.05, DEPTH - 0.12).at(0, 0.55, 0), detail=0.5)
    # The rim, and a strap at each corner.
    for z in (-DEPTH / 2, DEPTH / 2):
        model.add(TRIM, box(WIDTH + 0.14, 0.09, 0.13, 0.02).at(0, RIM_Y - 0.045, z))
    for x in (-WIDTH / 2, WIDTH / 2):
        model.add(TRIM, box(0.13, 0.09, DEPTH + 0.02, 0.02).at(x, RIM_Y - 0.045, 0))
        for z in (-DEPTH / 2, DEPTH / 2):
            model.add(TRIM, box(0.17, high + 0.02, 0.17, 0.03).at(x, low + high / 2, z))
            claw = lathe([(0.06, 0), (0.13, 0.03), (0.12, 0.1), (0.08, 0.15), (0.1, 0.2)], 10).at(0.94 * x, 0, 0.9 * z)
            model.add(GOLD, claw)
    for x in STRAPS:
        model.add(TRIM, box(0.15, high, 0.05, 0.014).at(x, low + high / 2, DEPTH / 2 + 0.055))
        for y in (0.3, 0.56, 0.8):
            model.add(GOLD, dome(0.036, 8).at(x, y, DEPTH / 2 + 0.08))


def add_treasure(model):
    """Coins up to the rim, with gems among them."""

    def coins(s):
        at = s.at[:, [0, 2]] * 10
        cell = np.column_stack([(at[:, 0] + 0.5 * np.floor(at[:, 1])) % 1, at[:, 1] % 1]) - 0.5
        colour = mix(rgb("#ffd858"), rgb("#a8620c"), 0.75 * ramp(0.32, 0.5, np.hypot(cell[:, 0], cell[:, 1])))
        return colour * (0.8 + 0.45 * noise(s.at * 7))[:, None]

    heap = lathe([(1, 0), (0.8, 0.12), (0.5, 0.22), (0.2, 0.27), (0, 0.28)], 20, capped=False)
    model.add(coins, heap.scaled(0.93, 1, 0.56).at(0, 0.74, 0))
    for n in range(46):
        radius, turn = np.sqrt(float(scatter(n, 1))), 2.39996 * n
        coin = lathe([(0.075, -0.011), (0.075, 0.011), (0, 0.014)], 9).turned(x=0.9 * float(scatter(n, 2))).turned(y=turn)
        y = 0.78 + 0.26 * (1 - radius * radius)
        model.add(metal("#ffc93c", "#fff6c0"), coin.at(0.84 * radius * np.sin(turn), y, 0.46 * radius * np.cos(turn)), detail=0.6)
    for n in range(9):
        turn, size = 1.9 * n + 0.4, 0.07 + 0.04 * float(scatter(n, 6))
        radius = 0.3 + 0.5 * float(scatter(n, 5))
        gem = lathe([(0, -1), (1, 0.2), (0.62, 0.62), (0, 0.62)], 6, capped=False).scaled(size, size, size)
        y = 0.82 + 0.26 * (1 - radius * radius) + 0.6 * size
        model.add(plain(GEMS[n % 5], 0.3, 12), gem.turned(z=0.5).turned(y=turn).at(0.84 * radius * np.sin(turn), y, 0.46 * radius * np.cos(turn)))


def add_lid(model):
    """A barrel, open below. It is drawn along z and then laid across."""
    outer, inner, steps = DEPTH / 2 + 0.05, DEPTH / 2 - 0.05, 10
    flat = 0.72

    def bow(radius, thick, long, bevel=0.0):
        outline = [(z, flat * y) for z, y in arc(radius + thick, 0, np.pi, steps) + arc(radius, np.pi, 0, steps)]
        return prism(outline, long, bevel).turned(y=np.pi / 2).at(0, RIM_Y, 0)

    def lid(paint, shape, detail=1.0):
        model.add(paint, shape, node="lid", detail=detail)

    for n in range(5):
        start, end = (n * np.pi / 5 + 0.012, (n + 1) * np.pi / 5 - 0.012)
        outline = [(z, flat * y) for z, y in arc(outer, start, end, 2) + arc(inner, end, start, 2)]
        lid(OAK if n % 2 else DARK_OAK, prism(outline, WIDTH + 0.02, 0.008).turned(y=np.pi / 2).at(0, RIM_Y, 0))
    lid(VELVET, bow(inner - 0.012, 0.012, WIDTH - 0.1), 0.6)
    for x in (-WIDTH / 2, WIDTH / 2):
        half = [(z, flat * y) for z, y in arc(outer - 0.01, 0, np.pi, steps)]
        lid(DARK_OAK, prism(half, 0.08, 0.01).turned(y=np.pi / 2).at(x, RIM_Y, 0))
        lid(TRIM, bow(outer - 0.01, 0.06, 0.17, 0.012).at(0.985 * x, 0, 0))
    for x in STRAPS:
        lid(TRIM, bow(outer, 0.045, 0.15, 0.012).at(x, 0, 0))
    for z in (-outer, outer):
        lid(TRIM, box(WIDTH + 0.14, 0.08, 0.1, 0.016).at(0, RIM_Y + 0.045, z))
    # The lock: a shield with three dark sockets, over which the lights float.
    shield = [(-0.3, 0.2), (0.3, 0.2), (0.3, -0.12), (0.17, -0.3), (0, -0.38), (-0.17, -0.3), (-0.3, -0.12)]
    lid(GOLD, prism(shield, 0.08, 0.02).at(0, RIM_Y + 0.02, outer + 0.1), 1.6)
    for x in (-0.17, 0, 0.17):
        lid(GOLD, hoop(0.045, 0.07, 0.04, 12).turned(x=np.pi / 2).at(x, RIM_Y + 0.08, outer + 0.15))
        lid(plain("#1a0f2c"), sphere(0.05, 8).scaled(1, 1, 0.4).at(x, RIM_Y + 0.08, outer + 0.145))
    keyhole = [(0.03 * np.cos(a), 0.03 * np.sin(a)) for a in np.linspace(-1.1, np.pi + 1.1, 9)] + [(-0.03, -0.12), (0.03, -0.12)]
    lid(IRON, prism(keyhole, 0.03).at(0, RIM_Y - 0.13, outer + 0.14), 1.5)


def make():
    model = Model(picture_px=1024, shade_reach=0.25)
    add_body(model)
    add_treasure(model)
    add_lid(model)
    return model
