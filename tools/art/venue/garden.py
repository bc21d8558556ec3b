"""The pub and its garden at dusk: `blender -b -P tools/art/venue/garden.py -- [samples]`."""
import math
import sys
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parent))

from studio import ball, box, clear, lamp, luck, matter, photograph, sky, thing, turned

samples = int(sys.argv[sys.argv.index("--") + 1]) if "--" in sys.argv else 48
clear()
chance = luck(3)

lawn = matter((0.025, 0.075, 0.02), 0.9, grain=((0.05, 0.13, 0.03), 3, 1), bump=1)
stone = matter((0.2, 0.17, 0.14), 0.7, grain=((0.3, 0.26, 0.2), 4, 1), bump=0.8)
plaster = matter((0.62, 0.54, 0.42), 0.85, grain=((0.7, 0.62, 0.5), 2, 1), bump=0.5)
beam = matter((0.035, 0.019, 0.011), 0.7, bump=0.6)
tiles = matter((0.14, 0.05, 0.032), 0.75, grain=((0.22, 0.085, 0.05), 3, 1), bump=0.8)
oak = matter((0.16, 0.085, 0.04), 0.6, grain=((0.24, 0.13, 0.065), 12, 8), bump=0.5)
pane = matter((1, 0.34, 0.07), glow=2.4)
bulb = matter((1, 0.4, 0.1), glow=22)
leaves = [matter((0.02 * s, 0.085 * s, 0.018 * s), 0.7, bump=1) for s in (0.7, 1, 1.35)]

box((40, 40, 0.2), lawn, (0, 6, -0.1))
for step in range(9):
    box((1.3, 0.62, 0.07), stone, (0.25 + 0.16 * math.sin(step * 1.4), -3.6 + step * 0.8, 0),
        (0, 0, chance.uniform(-0.15, 0.15)), 0.04)

# The house: plaster between black beams, under a tiled roof.
WIDE, DEEP, EAVES, RIDGE, FRONT = 9.4, 4.4, 3.9, 6.3, 4.2
box((WIDE, DEEP, EAVES), plaster, (0, FRONT + DEEP / 2, EAVES / 2))
box((WIDE + 0.1, 0.3, 0.7), stone, (0, FRONT, 0.3), bevel=0.03)
for x in (-4.62, -3.1, -1.35, 1.35, 3.1, 4.62):
    box((0.2, 0.16, EAVES), beam, (x, FRONT - 0.03, EAVES / 2), bevel=0.02)
for z in (2.1, 2.32, EAVES - 0.06):
    box((WIDE + 0.16, 0.17, 0.17), beam, (0, FRONT - 0.05, z), bevel=0.02)
for x, lean in ((-3.86, 0.62), (3.86, -0.62)):
    box((0.14, 0.14, 1.9), beam, (x, FRONT - 0.03, 3.06), (0, lean, 0), 0.02)
half = DEEP / 2 + 0.45
slope = math.atan2(RIDGE - EAVES, half)
for side in (-1, 1):
    for row in range(13):
        along = (row + 0.5) / 13
        box((WIDE + 0.7, half / math.cos(slope) / 13 + 0.1, 0.07), tiles,
            (0, FRONT + DEEP / 2 + side * half * (1 - along), EAVES + (RIDGE - EAVES) * along),
            (-side * slope + side * 0.09, 0, 0), 0.02)
for end in (-1, 1):
    x = end * WIDE / 2
    thing("gable", [(x, FRONT, EAVES), (x, FRONT + DEEP, EAVES), (x, FRONT + DEEP / 2, RIDGE - 0.1)], [(0, 1, 2)],
          plaster, False)
box((0.8, 0.8, 2), matter((0.2, 0.08, 0.05), 0.9, bump=1), (3.1, FRONT + 2.3, 6.4), bevel=0.03)


def window(x, z, wide, high):
    box((wide + 0.22, 0.1, high + 0.22), beam, (x, FRONT - 0.06, z), bevel=0.02)
    box((wide, 0.06, high), pane, (x, FRONT - 0.1, z))
    for bar in range(1, 4):
        box((0.035, 0.06, high), beam, (x - wide / 2 + wide * bar / 4, FRONT - 0.125, z))
    for bar in range(1, 3):
        box((wide, 0.06, 0.035), beam, (x, FRONT - 0.125, z - high / 2 + high * bar / 3))
    for _ in range(46):
        where = (x + chance.uniform(-wide / 2, wide / 2), FRONT - 0.28 + chance.uniform(-0.08, 0.08),
                 z - high / 2 - 0.14 + chance.uniform(-0.06, 0.1))
        bloom = chance.choice([(0.75, 0.05, 0.09), (0.9, 0.55, 0.6), (0.85, 0.35, 0.03)])
        ball(chance.uniform(0.035, 0.07), chance.choice(leaves) if chance.random() < 0.55 else matter(bloom, 0.6),
             where, detail=2)


for x in (-2.25, 2.25):
    window(x, 1.2, 1.25, 1.05)
for x in (-2.25, 0, 2.25):
    window(x, 3.08, 1.0, 0.85)
box((1.35, 0.2, 2.1), beam, (0, FRONT - 0.06, 1.0), bevel=0.03)
box((1.05, 0.1, 1.9), matter((0.01, 0.07, 0.045), 0.3, clear=0.6), (0, FRONT - 0.16, 0.95), bevel=0.02)
box((0.6, 0.06, 0.5), pane, (0, FRONT - 0.2, 1.5))
box((1.9, 0.9, 0.09), tiles, (0, FRONT - 0.5, 2.2), (0.25, 0, 0), 0.02)

# The sign on its post: an acorn in gold.
gold = matter((0.85, 0.52, 0.12), 0.3, metal=1)
green = matter((0.01, 0.055, 0.035), 0.4, clear=0.5)
box((0.12, 0.12, 3.4), beam, (-3.2, 1.2, 1.7), bevel=0.01)
box((1.1, 0.09, 0.09), beam, (-2.75, 1.2, 3.3), bevel=0.01)
box((0.86, 0.07, 1.0), gold, (-2.65, 1.2, 2.68), bevel=0.03)
box((0.78, 0.08, 0.92), green, (-2.65, 1.2, 2.68), bevel=0.02)
ball(0.17, gold, (-2.65, 1.15, 2.58), (1, 0.35, 1.35))
ball(0.2, gold, (-2.65, 1.15, 2.79), (1.1, 0.4, 0.55))
box((0.05, 0.05, 0.16), gold, (-2.63, 1.14, 2.94), (0, 0.2, 0))
lamp((-2.6, 0.5, 3.5), (1, 0.75, 0.45), 14, 0.1, (-2.65, 1.2, 2.6))


def table(x, y, turn):
    cos, sin = math.cos(turn), math.sin(turn)

    def part(size, at, lean=(0, 0)):
        box(size, oak, (x + at[0] * cos - at[1] * sin, y + at[0] * sin + at[1] * cos, at[2]), (*lean, turn), 0.012)

    for plank in range(5):
        part((1.7, 0.135, 0.045), (0, -0.29 + plank * 0.145, 0.76))
    for side in (-1, 1):
        for plank in range(2):
            part((1.7, 0.13, 0.045), (0, side * (0.62 + plank * 0.14), 0.45))
        part((0.07, 1.5, 0.09), (side * 0.6, 0, 0.4))
        for leg in (-1, 1):
            part((0.07, 0.09, 0.92), (side * 0.6, leg * 0.42, 0.38), (leg * 0.42, 0))
    # A candle in a jar, and two pints.
    turned([(0, 0.785), (0.045, 0.785), (0.05, 0.9), (0.046, 0.9), (0.04, 0.79), (0, 0.79)],
           matter((1, 1, 1), 0.02, glass=1), (x, y, 0), 32)
    ball(0.022, bulb, (x, y, 0.835), (1, 1, 1.5), detail=2)
    for dx, dy in ((0.4, 0.16), (-0.42, -0.15)):
        at = (x + dx * cos - dy * sin, y + dx * sin + dy * cos, 0)
        turned([(0, 0.785), (0.034, 0.785), (0.046, 0.9), (0, 0.9)], matter((0.8, 0.36, 0.04), 0.1, clear=1), at, 32)
        turned([(0.046, 0.9), (0.045, 0.925), (0, 0.93)], matter((0.9, 0.83, 0.68), 0.8), at, 32)


table(-1.95, -0.9, 0.25)
table(2.05, 0.1, -0.3)
table(3.1, -2.3, 0.15)

# Hedges, the oak, and strings of lamps from it to the house.
for side in (-1, 1):
    for n in range(60):
        ball(chance.uniform(0.25, 0.5), chance.choice(leaves),
             (side * 5.6 + chance.uniform(-0.3, 0.3), -3 + n * 0.13, chance.uniform(0.2, 0.95)),
             lumps=0.16, lump_size=0.1, detail=3)
turned([(0.5, 0), (0.3, 0.6), (0.24, 2), (0.2, 3.4), (0.1, 4.4)], beam, (4.7, 1.4, 0), 20)
for _ in range(120):
    turn, high = chance.uniform(0, math.tau), chance.uniform(-1, 1)
    reach = 1.75 * math.sqrt(1 - high * high) * chance.uniform(0.6, 1)
    ball(chance.uniform(0.35, 0.62), chance.choice(leaves),
         (4.9 + reach * math.cos(turn), 1.5 + reach * math.sin(turn), 4.6 + high * 1.2), lumps=0.3, lump_size=0.13, detail=4)


def string(a, b, sag, lamps):
    points = []
    for n in range(lamps + 1):
        u = n / lamps
        points.append([a[i] + (b[i] - a[i]) * u - (4 * sag * u * (1 - u) if i == 2 else 0) for i in range(3)])
    for here, there in zip(points, points[1:]):
        middle = [(p + q) / 2 for p, q in zip(here, there)]
        long = math.dist(here, there)
        box((long, 0.012, 0.012), beam, middle,
            (0, -math.asin((there[2] - here[2]) / long), math.atan2(there[1] - here[1], there[0] - here[0])))
        ball(0.045, bulb, (here[0], here[1], here[2] - 0.06), (1, 1, 1.25), detail=2)


string((-4.4, 4.1, 3.7), (4.4, 1.2, 3.6), 0.75, 17)
string((-4.4, 4.1, 3.7), (4.2, -2.8, 3.5), 0.85, 20)
string((-5.2, -2.6, 3.4), (4.5, 1.2, 3.6), 0.9, 20)

lamp((0, 1.6, 3.6), (1, 0.6, 0.3), 130, 3, (0, 1.9, 0))
lamp((-9, -6, 9), (0.42, 0.55, 1), 420, 6, (0, 2, 1))
sky([(0.42, 0.2, 0.2), (0.035, 0.075, 0.22)], 0.75)
photograph("garden", (-0.5, -7.2, 1.75), (-0.1, 2, 2.0), 31, (0, 3, 1.4), 5.6, (800, 1000), samples, 0.3)
