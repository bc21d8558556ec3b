"""The Quill and Pewter: the wall with the dartboard, and as much of the room as is ever seen. The board, the chalk and
the names are the scene's. The back wall's face is at z = 0, the floor at y = 0."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.maths import clouds, mix, noise, ramp, scatter
from workshop.model import BACK, Model
from workshop.paints import metal, plain, shaded, where, wood
from workshop.pictures import rgb
from workshop.shapes import beam, box, hoop, lathe, sphere, tube

SIDE_X, NEAR_Z, CEILING_Y = 3.3, 6.4, 2.95
RAIL_Y = 1.02
BOARD = (0, 1.73)
SLATE, HONOURS, SIGN = (-1.56, 1.68, 1.24, 0.84), (2.52, 1.72, 0.78, 0.98), (1.5, 2.47, 0.86, 0.4)
THROW_Z = 2.55

OAK, DARK, MAHOGANY = wood("#a8672f"), wood("#4e2c19"), wood("#7c3f22")
BRASS, PEWTER = metal("#e3a93a", "#fff3c0"), metal("#9aa2ab", "#ffffff")
BLACK, CREAM = plain("#1a1512", 0.08), plain("#f4e6c6", 0.06)


def paper(s):
    """Green, with a pattern that only shows close by, and smoke towards the ceiling."""
    along = np.where(np.abs(s.normal[:, 0]) > 0.7, s.at[:, 2], s.at[:, 0])
    u, v = along / 0.24, s.at[:, 1] / 0.3
    u = u + 0.5 * (np.floor(v) % 2)
    x, y = np.abs(u % 1 - 0.5), v % 1 - 0.5
    leaf = ramp(0.02, -0.02, np.hypot(x - 0.16, 0.7 * y) - 0.13) + ramp(0.02, -0.02, np.hypot(x, y + 0.25) - 0.09)
    colour = mix(np.broadcast_to(rgb("#1f5a4a"), s.at.shape), rgb("#34806a"), 0.75 * np.clip(leaf, 0, 1))
    colour = shaded(colour, 0.85 + 0.3 * clouds(s.at * 1.4, 3))
    return mix(colour, rgb("#3a2a14"), 0.55 * ramp(2.1, 3.0, s.at[:, 1]))


def bricks(s):
    up = s.at[:, 1] / 0.085
    row = np.floor(up)
    along = s.at[:, 0] / 0.24 + 0.5 * row
    luck = scatter(along, row, 1)
    to_joint = np.minimum(np.minimum(up % 1, 1 - up % 1) * 0.085, np.minimum(along % 1, 1 - along % 1) * 0.24)
    colour = shaded(mix(rgb("#b04e30"), rgb("#7c3424"), luck), 0.7 + 0.3 * scatter(along, row, 2) + 0.3 * clouds(s.at * 30, 2))
    return mix(colour, rgb("#c9a27a"), 0.8 * ramp(0.009, 0.005, to_joint))


def planks(s):
    board = np.floor(s.at[:, 0] / 0.21)
    length = s.at[:, 2] / 1.7 + scatter(board, 3)
    luck = scatter(board, np.floor(length), 1)
    grain = clouds(np.column_stack([s.at[:, 0] * 26, s.at[:, 2] * 1.5, board * 7]), 3)
    colour = shaded(mix(rgb("#b06f3a"), rgb("#7d4a26"), luck), 0.6 + 0.75 * grain)
    seam = np.minimum(np.minimum(s.at[:, 0] / 0.21 % 1, 1 - s.at[:, 0] / 0.21 % 1) * 0.21, np.minimum(length % 1, 1 - length % 1) * 1.7)
    return mix(colour, rgb("#24120a"), 0.85 * ramp(0.007, 0.003, seam))


def add_shell(model):
    model.add(paper, box(2 * SIDE_X, CEILING_Y - RAIL_Y, 0.2).at(0, (CEILING_Y + RAIL_Y) / 2, -0.1), detail=0.8)
    model.add(planks, box(2 * SIDE_X, 0.1, NEAR_Z).at(0, -0.05, NEAR_Z / 2), detail=0.62)
    model.add(wood("#5a3a22"), box(2 * SIDE_X, 0.1, NEAR_Z).at(0, CEILING_Y + 0.05, NEAR_Z / 2), detail=0.2)
    for side in (-1, 1):
        model.add(paper, box(0.2, CEILING_Y - RAIL_Y, NEAR_Z).at(side * (SIDE_X + 0.1), (CEILING_Y + RAIL_Y) / 2, NEAR_Z / 2), detail=0.35)
        model.add(MAHOGANY, box(0.12, RAIL_Y, NEAR_Z).at(side * (SIDE_X - 0.02), RAIL_Y / 2, NEAR_Z / 2), detail=0.3)
    for z in (0.14, 1.7, 3.3):
        model.add(DARK, box(2 * SIDE_X, 0.22, 0.24, 0.025).at(0, CEILING_Y - 0.09, z), detail=0.6)
    for x in (-SIDE_X + 0.08, SIDE_X - 0.08):
        model.add(DARK, box(0.2, CEILING_Y, 0.2, 0.02).at(x, CEILING_Y / 2, 0.1), detail=0.6)


def add_panels(model):
    """Mahogany below the rail, in fields."""
    model.add(MAHOGANY, box(2 * SIDE_X, RAIL_Y, 0.06).at(0, RAIL_Y / 2, 0), detail=0.7)
    edges = np.linspace(-SIDE_X, SIDE_X, 12)
    for low, high in zip(edges, edges[1:]):
        model.add(wood("#8f4c2a"), box(high - low - 0.14, RAIL_Y - 0.36, 0.05, 0.02).at((low + high) / 2, 0.53, 0.04), detail=0.8)
    model.add(OAK, box(2 * SIDE_X, 0.07, 0.13, 0.02).at(0, RAIL_Y + 0.01, 0.05))
    model.add(DARK, box(2 * SIDE_X, 0.14, 0.09, 0.015).at(0, 0.07, 0.05))


def add_board_corner(model):
    """Bricks, a cabinet with its doors wide open, and a black ring to catch the strays."""
    x, y = BOARD
    model.add(bricks, box(1.74, CEILING_Y - RAIL_Y - 0.2, 0.05).at(x, (CEILING_Y + RAIL_Y) / 2 - 0.06, 0.01), detail=1.3)
    model.add(OAK, box(1.4, 1.4, 0.07, 0.02).at(x, y, 0.05), detail=1.1)
    model.add(plain("#7d1f22", 0.2, 20), box(1.28, 1.28, 0.03).at(x, y, 0.085), detail=1.1)
    model.add(plain("#1b1a1c", 0.1, 14), lathe([(0.47, 0.0), (0.62, 0.0), (0.63, 0.03), (0.6, 0.085), (0.5, 0.09), (0.47, 0.06)], 40, capped=False).turned(x=np.pi / 2).at(x, y, 0.09), detail=1.3)
    for side in (-1, 1):
        for height in (-0.58, 0.58):
            model.add(BRASS, sphere(0.022, 8).at(x + side * 0.58, y + height, 0.105))
    # The lamp that hangs over it.
    model.add(BRASS, tube([(x, y + 0.75, 0.06), (x, y + 0.86, 0.22), (x, y + 0.86, 0.4), (x, y + 0.78, 0.5)], 0.016, 7))
    shade = lathe([(0.03, 0.09), (0.06, 0.085), (0.17, 0), (0.155, 0.0), (0.05, 0.07)], 20, capped=False)
    model.add(plain("#1f7a52", 0.05), shade.scaled(1.7, 1.1, 0.9).at(x, y + 0.7, 0.5))


def frame(model, paint, x, y, wide, high, rail=0.07, deep=0.08, z=0.04):
    for dy in (-1, 1):
        model.add(paint, box(wide + 2 * rail, rail, deep, 0.015).at(x, y + dy * (high + rail) / 2, z))
    for dx in (-1, 1):
        model.add(paint, box(rail, high, deep, 0.015).at(x + dx * (wide + rail) / 2, y, z))


def add_signs(model):
    x, y, wide, high = SLATE
    model.add(BLACK, box(wide, high, 0.03).at(x, y, 0.03), detail=0.3)
    frame(model, OAK, *SLATE)
    model.add(OAK, box(wide + 0.14, 0.03, 0.12, 0.01).at(x, y - high / 2 - 0.1, 0.1))
    for n, colour in enumerate(("#fff8ec", "#ffd05a", "#ff9a8a")):
        model.add(plain(colour), box(0.1, 0.022, 0.022, 0.005).at(x - 0.3 + 0.16 * n, y - high / 2 - 0.075, 0.12))
    model.add(plain("#c9b48a", 0.2), box(0.17, 0.05, 0.07, 0.012).at(x + 0.36, y - high / 2 - 0.06, 0.11))
    x, y, wide, high = HONOURS
    model.add(wood("#3a1a10"), box(wide, high, 0.04).at(x, y, 0.03), detail=0.9)
    frame(model, MAHOGANY, *HONOURS, rail=0.08)
    model.add(BRASS, lathe([(0, 0), (0.12, 0), (0.1, 0.03), (0, 0.04)], 20).turned(x=np.pi / 2).at(x, y + high / 2 + 0.13, 0.07))
    x, y, wide, high = SIGN
    model.add(BLACK, box(wide, high, 0.03).at(x, y, 0.04), detail=0.3)
    frame(model, BRASS, *SIGN, rail=0.03, deep=0.06)


def tankard(scale=1.0):
    body = lathe([(0, 0), (0.06, 0), (0.064, 0.012), (0.05, 0.03), (0.046, 0.13), (0.052, 0.145), (0.044, 0.145), (0.04, 0.12)], 14)
    handle = tube([(0.045, 0.12, 0), (0.09, 0.11, 0), (0.095, 0.06, 0), (0.05, 0.035, 0)], 0.008, 6)
    return body.scaled(*[scale] * 3), handle.scaled(*[scale] * 3)


def bottle(tall):
    return lathe([(0, 0), (0.042, 0), (0.044, 0.02), (0.044, 0.6 * tall), (0.016, 0.78 * tall), (0.016, tall), (0, tall)], 8)


def cup(tall):
    return lathe([(0, 0), (0.07, 0), (0.065, 0.05), (0.014, 0.08), (0.014, 0.42 * tall), (0.075, 0.62 * tall), (0.085, tall), (0.075, tall), (0.03, 0.62 * tall)], 14)


def add_shelves(model):
    luck = np.random.default_rng(4)
    glass = ("#2f8a4a", "#b3402e", "#d9962a", "#3f6fb5", "#6b3a8a", "#e9dcb4")
    # Over the slate, and a small one at the house player's elbow.
    for x, y, wide in ((-1.56, 2.36, 1.5), (1.98, 1.13, 0.6)):
        model.add(OAK, box(wide, 0.04, 0.22, 0.01).at(x, y, 0.12))
        for side in (-1, 1):
            model.add(BRASS, beam((x + side * (wide / 2 - 0.1), y - 0.15, 0.03), (x + side * (wide / 2 - 0.1), y - 0.01, 0.18), 0.02, 0.02))
    for n in range(11):
        x, tall = -2.22 + 0.132 * n, luck.uniform(0.24, 0.36)
        if n in (4, 6):
            model.add(BRASS, cup(0.3).at(x, 2.38, 0.12))
        elif n == 5:
            model.add(BRASS, cup(0.42).at(x, 2.38, 0.12))
        else:
            model.add(plain(glass[n % 6], 0.1), bottle(tall).at(x, 2.38, 0.12))
            model.add(CREAM, hoop(0.044, 0.0465, 0.08, 10).at(x, 2.38 + 0.3 * tall, 0.12))


def add_bar(model):
    """Down the left side: a counter with its pumps, and bottles before a mirror."""
    front, back, near, far = -2.5, -3.1, 5.9, 2.35
    middle, long = (near + far) / 2, near - far
    model.add(MAHOGANY, box(front - back, 1.02, long).at((front + back) / 2, 0.51, middle), detail=0.45)
    for z in np.arange(far + 0.35, near, 0.7):
        model.add(wood("#8f4c2a"), box(0.05, 0.62, 0.54, 0.015).at(front + 0.02, 0.55, z), detail=0.6)
    model.add(OAK, box(front - back + 0.2, 0.07, long + 0.16, 0.025).at((front + back) / 2 + 0.04, 1.055, middle), detail=0.8)
    model.add(BRASS, tube([(front + 0.2, 0.2, far), (front + 0.2, 0.2, near)], 0.022, 8))
    for n, colour in enumerate(("#b3202b", "#1f6a44", "#e8dcc0")):
        z = far + 0.42 + 0.24 * n
        model.add(BRASS, lathe([(0, 0), (0.05, 0), (0.035, 0.06), (0.028, 0.2), (0, 0.2)], 12).at(-2.72, 1.09, z))
        model.add(plain(colour, 0.05), lathe([(0, 0), (0.022, 0.01), (0.034, 0.2), (0.026, 0.3), (0, 0.31)], 12).at(-2.72, 1.29, z))
    for n, at in enumerate(((-2.6, far + 0.16), (-2.86, far + 1.3))):
        for part in tankard(1.05):
            model.add(PEWTER, part.turned(y=0.6 + n).at(at[0], 1.09, at[1]))
    for y in (1.55, 1.95):
        model.add(OAK, box(0.2, 0.035, 2.4).at(-3.18, y, 3.6), detail=0.5)
        for n in range(11):
            model.add(plain(("#2f8a4a", "#b3402e", "#d9962a", "#3f6fb5")[n % 4], 0.1), bottle(0.26 + 0.05 * (n % 3)).at(-3.17, y + 0.02, 2.5 + 0.21 * n), detail=0.5)


def add_corner(model):
    """A barrel to stand at, and a stool."""
    barrel = lathe([(0.25, 0), (0.3, 0.2), (0.325, 0.46), (0.3, 0.72), (0.25, 0.94), (0, 0.94)], 18)
    model.add(OAK, barrel.at(-2.72, 0, 0.5))
    model.add(metal("#4a4a54", "#b8c0cc"), *(hoop(r, r + 0.012, 0.05, 18).at(-2.72, y, 0.5) for r, y in ((0.288, 0.15), (0.316, 0.33), (0.316, 0.6), (0.288, 0.79))))
    model.add(OAK, lathe([(0, 0), (0.4, 0), (0.4, 0.045), (0, 0.045)], 24).at(-2.72, 0.94, 0.5))
    for part in tankard():
        model.add(PEWTER, part.turned(y=-0.6).at(-2.54, 0.985, 0.62))
    bowl = lathe([(0, 0), (0.05, 0), (0.1, 0.05), (0.095, 0.05), (0.05, 0.01)], 16)
    model.add(plain("#b3402e", 0.05), bowl.at(-2.86, 0.985, 0.66))
    nuts = melt(0.004, *(ball((0.055 * np.sin(2.4 * n), 0.05 + 0.004 * (n % 3), 0.055 * np.cos(2.4 * n) * (n % 4) / 3), 0.022) for n in range(11)))
    model.add(plain("#d9a05a", 0.2, 30), fire(nuts, (-0.1, 0, -0.1), (0.1, 0.1, 0.1), 0.01, 160).at(-2.86, 0.985, 0.66))


def add_pike(model):
    """The landlord caught it. He says."""
    x, y = 2.5, 2.66
    body = melt(0.03, limb((-0.26, 0, 0), (0.16, 0.01, 0), 0.05, 0.058), limb((0.16, 0.01, 0), (0.33, -0.005, 0), 0.045, 0.018), ball((-0.33, 0.045, 0), 0.05, (0.7, 1, 0.25)), ball((-0.33, -0.045, 0), 0.05, (0.7, 1, 0.25)), ball((-0.12, 0.07, 0), 0.045, (1, 0.8, 0.2)))
    spots = where(lambda s: noise(s.local * 45) > 0.62, plain("#d9cf7a"), plain("#5f7a3a", 0.2))
    model.add(spots, fire(body, (-0.42, -0.14, -0.08), (0.4, 0.15, 0.08), 0.012, 500).scaled(1, 1, 0.8).at(x, y, 0.1))
    model.add(CREAM, sphere(0.014, 8).at(x + 0.2, y + 0.025, 0.135))
    model.add(BLACK, sphere(0.008, 6).at(x + 0.204, y + 0.025, 0.146))


def add_lanterns(model):
    """Brass, on rods; the scene lights them."""
    for x, y, z in ((-2.35, 2.42, 1.2), (2.3, 2.42, 1.2)):
        model.add(BRASS, lathe([(0, 0.2), (0.03, 0.19), (0.05, 0.13), (0.11, 0.09), (0.105, 0.08), (0, 0.12)], 12).at(x, y, z))
        model.add(BRASS, lathe([(0, -0.12), (0.07, -0.11), (0.085, -0.085), (0, -0.09)], 12).at(x, y, z))
        model.add(BRASS, beam((x, y + 0.19, z), (x, CEILING_Y, z), 0.014, 0.014))
        for a in np.arange(4) * np.pi / 2 + 0.4:
            at = x + 0.082 * np.sin(a), z + 0.082 * np.cos(a)
            model.add(BRASS, beam((at[0], y - 0.1, at[1]), (at[0], y + 0.1, at[1]), 0.012, 0.012))


def add_throw_line(model):
    model.add(OAK, box(1.5, 0.05, 0.12, 0.015).at(0, 0.025, THROW_Z))
    model.add(BRASS, box(1.5, 0.012, 0.05, 0.004).at(0, 0.056, THROW_Z))
    mat = where(lambda s: np.maximum(np.abs(s.at[:, 0]) - 0.4, np.abs(s.at[:, 2] - 1.27) - 1.12) > 0, plain("#c8912e", 0.1), plain("#14362c", 0.18, 12))
    model.add(mat, box(0.92, 0.014, 2.36).at(0, 0.007, 1.27), detail=0.8)


def make():
    model = Model(picture_px=2048, shade_reach=0.35, unseen=(BACK,))
    for add in (add_shell, add_panels, add_board_corner, add_signs, add_shelves, add_bar, add_corner, add_pike, add_lanterns, add_throw_line):
        add(model)
    return model
