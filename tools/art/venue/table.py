"""Fish and chips, a pint and a dartboard: `blender -b -P tools/art/venue/table.py -- [samples [kitchen | advert]]`."""
import math
import sys
from pathlib import Path

sys.path.insert(0, str(Path(__file__).resolve().parent))

import bpy
from studio import ball, box, clear, lamp, luck, matter, photograph, sky, thing, turned

samples = int(sys.argv[sys.argv.index("--") + 1]) if "--" in sys.argv else 48
clear()
chance = luck(7)

# The table.
for plank in range(9):
    dark = 0.8 + 0.4 * chance.random()
    wood = matter(
        (0.055 * dark, 0.024 * dark, 0.011 * dark), 0.38, clear=0.25,
        grain=((0.13 * dark, 0.06 * dark, 0.028 * dark), 26, 9), bump=0.35,
    )
    box((2.2, 0.128, 0.03), wood, (chance.uniform(-0.2, 0.2), -0.42 + plank * 0.13, -0.015), bevel=0.003)

# The plate.
china = matter((0.86, 0.84, 0.79), 0.16, clear=0.6)
plate = [(0, 0.006), (0.088, 0.006), (0.1, 0.01), (0.146, 0.021), (0.149, 0.023), (0.146, 0.0235), (0.1, 0.014),
         (0.088, 0.0105), (0, 0.0105)]
dish = turned(plate, china)
turned([(0.1405, 0.0222), (0.1435, 0.0231)], matter((0.06, 0.13, 0.24), 0.25, clear=0.6), (0, 0, 0.0003))

# The fish, in its batter.
crust = matter((0.3, 0.085, 0.01), 0.4, soft=0.05, grain=((0.68, 0.27, 0.035), 42, 1), bump=1)
fish = ball(0.034, crust, (-0.012, -0.048, 0.034), (3.05, 1.12, 0.74), 0.011, 0.012, 6)
fish.rotation_euler = (0.06, -0.05, 0.2)
for _ in range(46):
    angle, along = chance.uniform(0, math.tau), chance.uniform(-0.085, 0.085)
    ball(chance.uniform(0.0016, 0.0042), crust,
         (-0.012 + along, -0.048 + along * 0.2 + 0.034 * math.cos(angle) * (1 - abs(along) * 6),
          0.034 + 0.024 * abs(math.sin(angle)) * (1 - abs(along) * 5)), lumps=0.002, lump_size=0.004, detail=2)

# The chips fall on to the plate.
bpy.ops.rigidbody.world_add()
bpy.context.scene.rigidbody_world.point_cache.frame_end = 160


def solid(thing_, kind, shape):
    bpy.context.view_layer.objects.active = thing_
    thing_.select_set(True)
    bpy.ops.rigidbody.object_add()
    body = thing_.rigid_body
    body.type, body.collision_shape, body.friction = kind, shape, 0.9
    body.use_margin, body.collision_margin = True, 0.0004
    thing_.select_set(False)


solid(dish, "PASSIVE", "MESH")
solid(fish, "PASSIVE", "CONVEX_HULL")
potato = [
    matter((0.55 * warm, 0.25 * warm, 0.035 * warm), 0.36, soft=0.1,
           grain=((0.86, 0.55, 0.14), 42, 1), bump=0.35)
    for warm in (0.8, 0.95, 1.1)
]
chips = []
for n in range(64):
    thick = chance.uniform(0.0095, 0.013)
    chip = box((chance.uniform(0.042, 0.074), thick, thick * chance.uniform(0.85, 1.1)), potato[n % 3],
               (chance.uniform(-0.075, 0.085), chance.uniform(0.02, 0.085), 0.06 + n * 0.011),
               (chance.uniform(-0.5, 0.5), chance.uniform(-0.5, 0.5), chance.uniform(0, math.pi)), 0.0022)
    solid(chip, "ACTIVE", "BOX")
    chips.append(chip)
for frame in range(1, 161):
    bpy.context.scene.frame_set(frame)

# Peas in a little pot, a wedge of lemon.
pot = (0.112, -0.108, 0)
turned([(0, 0.004), (0.03, 0.004), (0.036, 0.034), (0.0375, 0.035), (0.0385, 0.034), (0.033, 0), (0, 0)],
       matter((0.05, 0.055, 0.06), 0.3, clear=0.5), pot)
pea = matter((0.13, 0.3, 0.035), 0.3, clear=0.3, soft=0.2)
for n in range(120):
    radius, angle = 0.032 * math.sqrt(chance.random()), chance.uniform(0, math.tau)
    ball(0.0043, pea, (pot[0] + radius * math.cos(angle), pot[1] + radius * math.sin(angle),
                       0.031 + 0.007 * (1 - (radius / 0.033) ** 2) + chance.uniform(-0.002, 0.002)), detail=2)

rind = matter((0.95, 0.66, 0.05), 0.35, clear=0.3, bump=0.4)
flesh = matter((0.97, 0.82, 0.28), 0.2, clear=0.7, soft=0.3, bump=0.5)
points, faces, which = [(0, 0, 0.026), (0, 0, -0.026)], [], []
STEPS, RINGS = 12, 12
for step in range(STEPS + 1):
    turn = step / STEPS * math.radians(75)
    for ring in range(1, RINGS):
        down = ring / RINGS * math.pi
        points.append((0.022 * math.sin(down) * math.cos(turn), 0.022 * math.sin(down) * math.sin(turn),
                       0.026 * math.cos(down)))
at = lambda step, ring: 0 if ring == 0 else 1 if ring == RINGS else 2 + step * (RINGS - 1) + ring - 1
for step in range(STEPS):
    for ring in range(RINGS):
        corners = [at(step, ring), at(step, ring + 1), at(step + 1, ring + 1), at(step + 1, ring)]
        faces.append(tuple(dict.fromkeys(corners)))
        which.append(0)
for step in (0, STEPS):
    faces.append(tuple(at(step, ring) for ring in range(RINGS + 1)))
    which.append(1)
lemon = thing("lemon", points, faces, [rind, flesh], False)
lemon.data.polygons.foreach_set("material_index", which)
lemon.location, lemon.rotation_euler = (-0.052, -0.088, 0.026), (math.pi / 2, 0.35, 0.5)

# A pint.
beer = (-0.13, 0.17, 0)
glass = matter((1, 1, 1), 0.0, glass=1.0)
turned([(0, 0.001), (0.03, 0.001), (0.034, 0.03), (0.043, 0.11), (0.0435, 0.125), (0.042, 0.152), (0.0405, 0.152),
        (0.041, 0.125), (0.0405, 0.11), (0.0315, 0.03), (0.029, 0.011), (0, 0.011)], glass, beer)
turned([(0, 0.0105), (0.0293, 0.0115), (0.0318, 0.03), (0.0408, 0.11), (0.0413, 0.125), (0.0412, 0.134), (0, 0.134)],
       matter((1, 0.62, 0.14), 0.0, glass=1), beer)
foam = turned([(0, 0.1335), (0.0412, 0.1335), (0.0409, 0.149), (0.037, 0.156), (0.02, 0.158), (0, 0.1585)],
              matter((0.95, 0.87, 0.7), 0.8, soft=0.4, bump=0.5), beer)

# Behind: a wall, its dartboard, and lamps out of focus.
box((6, 0.1, 3), matter((0.035, 0.05, 0.04), 0.7, bump=0.6), (0, 2.1, 1))
box((6, 0.12, 0.9), matter((0.05, 0.022, 0.011), 0.45, grain=((0.09, 0.04, 0.02), 14, 0.1)), (0, 2.05, 0.1))
black, cream, red, green = (
    matter(colour, 0.75) for colour in ((0.012, 0.012, 0.012), (0.62, 0.5, 0.3), (0.42, 0.025, 0.02), (0.01, 0.17, 0.05)))
board, RADIUS = (0.3, 1.6, 0.27), 0.16
for bed in range(20):
    pair = [(black, red), (cream, green)][bed % 2]
    for inner, outer, narrow in ((0.07, 0.57, 0), (0.57, 0.63, 1), (0.63, 0.94, 0), (0.94, 1, 1)):
        a, b = (math.tau * (bed + side) / 20 for side in (-0.5, 0.5))
        corners = [(r * RADIUS * math.sin(angle), 0, r * RADIUS * math.cos(angle))
                   for r, angle in ((inner, a), (outer, a), (outer, b), (inner, b))]
        thing("bed", corners, [(0, 1, 2, 3)], pair[narrow], False).location = board
rim = turned([(0, 0), (RADIUS * 1.3, 0), (RADIUS * 1.3, 0.03), (0, 0.03)], black, (board[0], board[1] + 0.035, board[2]))
rim.rotation_euler = (math.pi / 2, 0, 0)
for disc, colour, front in ((0.07, green, 0.002), (0.035, red, 0.004)):
    eye = turned([(0, 0), (RADIUS * disc, 0)], colour, (board[0], board[1] - front, board[2]))
    eye.rotation_euler = (math.pi / 2, 0, 0)
lamp((0.25, 1.0, 0.9), (1, 0.78, 0.5), 9, 0.2, board)
warm = matter((1, 0.33, 0.06), glow=9)
for x, z in ((-0.98, 0.3), (-0.78, 0.36), (-0.56, 0.28), (-0.33, 0.35), (-0.1, 0.3), (-0.72, 0.12), (0.08, 0.1), (0.62, 0.13)):
    ball(0.01, warm, (x, 1.6 + chance.uniform(-0.25, 0.1), z), detail=3)

lamp((-0.5, 0.55, 0.75), (1, 0.76, 0.5), 11, 0.3)
lamp((0.65, -0.35, 0.7), (1, 0.9, 0.78), 4.5, 0.55)
lamp((0.25, 0.7, 0.35), (1, 0.6, 0.3), 3.2, 0.2)
lamp((-0.24, 0.55, 0.3), (1, 0.72, 0.4), 3, 0.12, (-0.13, 0.17, 0.08))
sky([(0.2, 0.16, 0.13)], 0.22)

wanted = sys.argv[-1]
if wanted != "advert":
    photograph("kitchen", (0.1, -0.62, 0.24), (0.0, 0.0, -0.045), 46, (0.0, -0.06, 0.05), 3.2, (1100, 1000), samples)
if wanted != "kitchen":
    photograph("advert", (0.06, -0.72, 0.2), (-0.17, 0.2, 0.085), 44, (0, -0.03, 0.05), 2, (1600, 760), samples)
