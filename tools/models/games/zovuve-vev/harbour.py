"""Everything of the harbour that stands still, where the scene has it: the quay in front, the arm that shelters the
moorings, and the lighthouse's rocks out in the bay."""
import numpy as np

from workshop.clay import ball, fire, melt
from workshop.maths import clouds, mix, ramp, scatter
from workshop.model import DOWN, Model
from workshop.paints import blockwork, metal, mossy, plain, shaded, where, wood
from workshop.pictures import rgb
from workshop.shapes import box, hoop, lathe, sphere, tube

#: x, z of the lighthouse, and the top of its rock.
ISLET, ISLET_Y = (-6.2, -7.5), 0.5
ARM = [(0.9, -4.6), (9.4, -6.6), (34, -13)]
IRON, BRASS = metal("#2b2c3c", "#8f96b8"), metal("#e0a436", "#fff0b0")
ROPE = lambda s: shaded(rgb("#d8b47c"), 0.7 + 0.4 * np.abs(np.sin(30 * (s.at[:, 1] + s.at[:, 0]))))


def rock(s):
    """Dark and slippery at the waterline, warm where the evening falls on it."""
    colour = shaded(rgb("#8d7f92"), 0.66 + 0.6 * clouds(s.at * (1.6, 3.2, 1.6), 4))
    colour = mix(colour, rgb("#c79a8f"), 0.35 * ramp(0.3, 0.95, s.normal[:, 1]))
    return mix(colour, rgb("#2e3a44"), 0.8 * ramp(0.22, 0.02, s.at[:, 1] + 0.1 * clouds(s.at * 3, 2)))


def stones(random, count, centre, near, far, size, squash=0.8):
    """Boulders around a place, each with a few bumps."""
    found = []
    for index in range(count):
        angle = 2 * np.pi * (index + random.random() * 0.7) / count
        away = near + (far - near) * random.random()
        x, z = centre[0] + away * np.sin(angle), centre[1] + squash * away * np.cos(angle)
        found.append(ball((x, -0.05, z), size * (0.6 + 0.8 * random.random()), (1, 0.5 + 0.4 * random.random(), 0.9)))
    return found


def add_rocks(model):
    random = np.random.default_rng(7)
    x, z = ISLET
    top = ball((x, -0.35, z), 2.9, (1, (ISLET_Y + 0.37) / 2.9, 0.86))
    islet = melt(0.3, top, *stones(random, 13, ISLET, 2.3, 3.3, 0.75))
    model.add(rock, fire(islet, (x - 4.6, -0.3, z - 4.2), (x + 4.6, 1.1, z + 4.2), 0.14, 2600), detail=0.8)
    for at, size in (((-11.5, -2.5), 0.9), ((-1.8, -17.5), 0.8), ((13.5, -16), 1.1), ((-14.5, -13), 1.2)):
        some = melt(0.2, *stones(random, 3, at, 0.3 * size, 0.7 * size, size))
        low, high = (at[0] - 2.6 * size, -0.3, at[1] - 2.6 * size), (at[0] + 2.6 * size, 1.5 * size, at[1] + 2.6 * size)
        model.add(rock, fire(some, low, high, 0.14, 360), detail=0.5)


def add_quay(model):
    paving = blockwork("#a8949a", "#83788c", width=1.15, height=0.8)
    face = mossy(blockwork("#8d7c86", "#6d6478", width=1.0, height=0.5), 0.35)
    stone = where(lambda s: s.normal[:, 1] > 0.7, paving, face)
    model.add(stone, box(22, 2.2, 7).at(0, 0.95 - 1.1, 10.05), detail=1.3)
    for side in (-1, 1):
        model.add(stone, box(18, 2.2, 7).at(20 * side, 0.95 - 1.1, 10.05), detail=0.5)
    kerb = blockwork("#c4aeac", "#a8979e", width=1.6, height=0.6)
    model.add(kerb, box(58, 0.17, 0.46, 0.03).at(0, 1.03, 6.76), detail=0.9)

    for (ax, az), (bx, bz) in zip(ARM, ARM[1:]):
        long, turn = np.hypot(bx - ax, bz - az), np.arctan2(az - bz, bx - ax)
        block = box(long + 0.8, 2.3, 1.7).turned(y=turn).at((ax + bx) / 2, 1.25 - 1.15, (az + bz) / 2)
        model.add(stone, block, detail=0.7)
    x, z = ARM[0]
    model.add(stone, lathe([(1.45, -1.2), (1.25, 1.27), (0, 1.27)], 24).at(x, 0, z), detail=0.7)
    model.add(kerb, hoop(1.02, 1.3, 0.14, 24).at(x, 1.3, z))
    bands = where(lambda s: np.floor(s.at[:, 1] / 0.42) % 2 == 0, plain("#d8392f"), plain("#fff3df"))
    model.add(bands, lathe([(0.2, 1.3), (0.15, 2.9)], 14).at(x, 0, z))
    model.add(IRON, lathe([(0.25, 2.9), (0.25, 2.97), (0, 2.97)], 14).at(x, 0, z), lathe([(0.2, 3.3), (0, 3.5)], 12).at(x, 0, z))
    model.add(plain("#ff9a80", 0), sphere(0.17, 10).at(x, 3.13, z))


def bollard(x, y, z, size=1.0):
    profile = [(0.2, 0), (0.15, 0.1), (0.14, 0.4), (0.25, 0.48), (0.25, 0.58), (0.12, 0.66), (0, 0.67)]
    return lathe([(size * r, size * h) for r, h in profile], 14).at(x, y, z)


def add_cargo(model):
    for x in (-5.2, 5.1, -9.5, 9.3):
        model.add(IRON, bollard(x, 0.95, 7.35))
    for turn in range(3):
        model.add(ROPE, hoop(0.2, 0.34 - 0.02 * turn, 0.1, 16, 0.02).at(-5.2, 1.05 + 0.1 * turn, 7.35))
    for j in range(6):
        x = 2.3 + 1.6 * j
        model.add(IRON, bollard(x, 1.25, -4.35 - (x - 0.9) * 0.235, 0.8), detail=0.5)
    planks = wood("#b0763f")
    for size, x, y, z, turn in ((0.78, 6.5, 0.95, 7.9, 0.1), (0.62, 7.35, 0.95, 8.3, 0.4), (0.56, 6.55, 1.73, 7.9, 0.5), (0.7, -7.4, 0.95, 8.0, 0.3)):
        model.add(planks, box(size, size, size, 0.02).turned(y=turn).at(x, y + size / 2, z))
        for up in (0.08, 0.92):
            model.add(wood("#7d4f2a"), box(1.05 * size, 0.13 * size, 1.05 * size, 0.01).turned(y=turn).at(x, y + up * size, z), detail=0.7)
    # Fish for the skipper.
    basket = lathe([(0.26, 0), (0.34, 0.34), (0.36, 0.36), (0.31, 0.33), (0, 0.28)], 16)
    model.add(lambda s: shaded(rgb("#c8904c"), 0.65 + 0.5 * np.abs(np.sin(22 * s.at[:, 1]) * np.sin(9 * np.arctan2(s.local[:, 0], s.local[:, 2])))), basket.at(-4.15, 0.95, 7.7))
    silver = lambda s: mix(rgb("#dbe8f0"), rgb("#5f86a8"), ramp(0.0, 0.6, s.normal[:, 1]))
    for x, z, turn in ((-4.24, 7.66, 0.5), (-4.08, 7.74, -0.4), (-4.13, 7.6, 1.4)):
        fish = [(0.0, 0, -0.3), (0, 0.0, -0.2), (0, 0.02, 0.05), (0, 0.0, 0.26)]
        model.add(silver, tube(fish, np.array([0.07, 0.025, 0.075, 0.02]), 8).turned(x=-0.5, y=turn).at(x, 1.34, z))


def make():
    model = Model(picture_px=1280, shade_reach=0.7, unseen=(DOWN,))
    add_rocks(model)
    add_quay(model)
    add_cargo(model)
    return model
