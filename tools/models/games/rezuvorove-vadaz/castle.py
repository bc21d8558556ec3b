"""The players' sandcastle, moulded from buckets and set with shells. Its towers carry flags, which are the scene's."""
import numpy as np

from workshop.model import Model
from workshop.paints import plain, wood
from workshop.shapes import arc, box, lathe, prism, sphere

from ._sand import sand

SAND = sand(wet=0.5)
DARK = plain("#6b3f1f", 0.1, 12)
PINK, CREAM, BLUE = plain("#ff9fae", 0.12, 14), plain("#fff1d8", 0.1, 14), plain("#8fd3ee", 0.12, 14)
#: Where the towers stand: x, z, radius, height.
TOWERS = [(0, -0.1, 0.62, 1.95), (-1.28, -0.95, 0.42, 1.12), (1.28, -0.95, 0.42, 1.12), (-1.28, 0.95, 0.44, 0.98), (1.28, 0.95, 0.44, 0.98)]


def tower(x, z, radius, height):
    rim = 0.17
    body = lathe([
        (1.22 * radius, 0), (1.1 * radius, 0.09), (0.95 * radius, 0.5 * height), (0.88 * radius, height),
        (1.08 * radius, height + 0.06), (1.08 * radius, height + rim), (0.78 * radius, height + rim), (0.78 * radius, height + 0.1),
    ], 22, bevel=0.012)
    teeth = 8
    for k in range(teeth):
        a = 2 * np.pi * (k + 0.5) / teeth
        yield box(0.4 * radius, 0.15, 0.26 * radius, 0.02).at(0, height + rim + 0.06, 0.93 * radius).turned(y=a).at(x, 0, z)
    yield body.at(x, 0, z)


def wall(x1, z1, x2, z2, height):
    span = np.hypot(x2 - x1, z2 - z1)
    turn = -np.arctan2(z2 - z1, x2 - x1)
    middle = ((x1 + x2) / 2, (z1 + z2) / 2)
    yield box(span, height, 0.34, 0.03).at(0, height / 2, 0).turned(y=turn).at(middle[0], 0, middle[1])
    for k in np.arange(-0.5 * span + 0.5, 0.5 * span - 0.4, 0.3):
        yield box(0.16, 0.14, 0.36, 0.02).at(k, height + 0.06, 0).turned(y=turn).at(middle[0], 0, middle[1])


def window(x, y, z, yaw, size=0.1):
    outline = [(-size, -size), (size, -size)] + arc(size, 0, np.pi, 6)
    return prism(outline, 0.08).at(0, 0, 0).turned(y=yaw).at(x, y, z)


def on_tower(tower_at, height, yaw, stand=0.0):
    """A place on a tower's side."""
    x, z, radius, top = tower_at
    reach = radius * np.interp(height / top, [0, 0.5, 1], [1.12, 0.95, 0.88]) + stand
    return x + reach * np.sin(yaw), height, z + reach * np.cos(yaw)


def shell(x, y, z, yaw, size=0.11):
    """A fan with ribs."""
    ribs = [(size * (1 if k % 2 else 0.86) * np.cos(a), size * (1 if k % 2 else 0.86) * np.sin(a)) for k, a in enumerate(np.linspace(0.15, np.pi - 0.15, 9))]
    return prism([(0, -0.35 * size)] + ribs, 0.05, 0.008).turned(x=-0.15).turned(y=yaw).at(x, y, z)


def make():
    model = Model(picture_px=1024, shade_reach=0.5)
    mound = [(2.15, -0.02), (1.95, 0.06), (1.7, 0.16), (1.5, 0.2), (0, 0.22)]
    model.add(SAND, lathe(mound, 36).scaled(1, 1, 0.86), detail=0.7)
    for spot in TOWERS:
        model.add(SAND, *tower(*spot))
    for (x1, z1), (x2, z2) in (((-1.28, -0.95), (1.28, -0.95)), ((-1.28, -0.95), (-1.28, 0.95)), ((1.28, -0.95), (1.28, 0.95)), ((-1.28, 0.95), (1.28, 0.95))):
        model.add(SAND, *wall(x1, z1, x2, z2, 0.66))
    # The gatehouse: a door of driftwood between two small turrets.
    for side in (-1, 1):
        model.add(SAND, *tower(0.42 * side, 1.06, 0.2, 0.84))
    arch = [(-0.24, 0), (0.24, 0), (0.24, 0.42)] + arc(0.24, 0, np.pi, 8)[1:-1]
    door = [(x, y + (0.42 if i > 2 else 0)) for i, (x, y) in enumerate(arch)] + [(-0.24, 0.42)]
    model.add(wood("#9a5c2c"), prism(door, 0.08, 0.01).at(0, 0.14, 1.2), detail=1.6)
    model.add(CREAM, shell(0, 0.9, 1.25, 0, 0.16), detail=1.6)
    for spot, height, yaws in ((TOWERS[0], 1.45, (-0.55, 0.0, 0.55)), (TOWERS[0], 1.0, (-0.9, 0.9)), (TOWERS[3], 0.66, (-0.3, 0.5)), (TOWERS[4], 0.66, (-0.5, 0.3)), (TOWERS[1], 0.85, (0.2,)), (TOWERS[2], 0.85, (-0.2,))):
        for yaw in yaws:
            model.add(DARK, window(*on_tower(spot, height, yaw, -0.02), yaw, 0.095), detail=1.2)
    shells = [(TOWERS[3], 0.3, 0.1, PINK), (TOWERS[4], 0.3, -0.1, BLUE), (TOWERS[3], 0.36, -0.75, CREAM), (TOWERS[4], 0.36, 0.75, PINK), (TOWERS[0], 1.78, -0.3, PINK), (TOWERS[0], 1.78, 0.3, BLUE), (TOWERS[0], 1.2, 0.28, CREAM), (TOWERS[0], 1.2, -0.28, CREAM)]
    for spot, height, yaw, paint in shells:
        model.add(paint, shell(*on_tower(spot, height, yaw, 0.01), yaw), detail=1.5)
    for x in (-0.92, 0.92):
        model.add(PINK if x < 0 else BLUE, shell(x, 0.3, 1.14, 0, 0.13), detail=1.5)
    for k in range(22):
        a = 2 * np.pi * k / 22 + 0.1
        model.add((CREAM, PINK, BLUE)[k % 3], sphere(0.055 + 0.02 * (k % 2), 8).scaled(1.2, 0.7, 1).at(1.86 * np.sin(a), 0.11, 1.6 * np.cos(a)), detail=0.8)
    return model
