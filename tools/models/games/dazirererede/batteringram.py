"""A log with a golden ram's head, slung in a wheeled frame. The head is at -x."""
import numpy as np

from workshop.clay import ball, carve, fire, limb, melt, mirrored
from workshop.maths import length
from workshop.model import Model
from workshop.paints import metal, plain, where, wood
from workshop.shapes import beam, box, dome, hoop, lathe, sphere, tube

from ._palette import DARK_OAK, GLOOM, GOLD, IRON, OAK, STEEL

LOG_Y, LOG_RADIUS = 1.52, 0.4
WHEEL_RADIUS, WHEEL_Z = 0.62, 0.92
AXLES = {"frontAxle": -0.85, "rearAxle": 1.65}
FRAMES_X = (-0.55, 1.35)


def along_x(shape):
    return shape.turned(z=-np.pi / 2)


def along_z(shape):
    return shape.turned(x=np.pi / 2)


def add_head(model):
    skull = melt(
        0.14,
        ball((-1.88, 0.08, 0), 0.47, (1.05, 1, 0.86)),
        limb((-2.0, 0.08, 0), (-2.38, -0.16, 0), 0.33, 0.22),
        limb((-1.9, -0.22, 0), (-2.32, -0.34, 0), 0.2, 0.12),
        limb((-1.5, 0, 0), (-1.8, 0, 0), 0.42),
    )
    brow = limb((-2.27, 0.19, 0.2), (-2.02, 0.33, 0.33), 0.06, 0.075)
    hollows = melt(0.01, ball((-2.53, -0.1, 0.12), 0.06, (1.2, 0.7, 1)), limb((-2.55, -0.3, 0.08), (-2.2, -0.28, 0.27), 0.028))
    head = mirrored(carve(melt(0.05, skull, brow), hollows, 0.03), axis=2)
    model.add(GOLD, fire(head, (-2.7, -0.6, -0.55), (-1, 0.65, 0.55), 0.018, 1300).at(y=LOG_Y), detail=1.4)

    curl = np.linspace(0, 1, 40)
    angle, reach = 2.0 - 7.4 * curl, 0.5 - 0.32 * curl
    path = np.column_stack([-1.62 + reach * np.cos(angle), 0.1 + reach * np.sin(angle), 0.17 + 0.6 * curl**0.6])
    horn = tube(path, (0.21 * (1 - curl) ** 0.7 + 0.015) * (1 + 0.08 * (-1) ** np.arange(40)), 8).at(y=LOG_Y)
    model.add(metal("#f3e0b8"), horn, horn.scaled(1, 1, -1))
    eye = sphere(0.075).at(-2.15, LOG_Y + 0.15, 0.29)
    model.add(GLOOM, eye, eye.scaled(1, 1, -1))


def add_log(model):
    log = lathe([(LOG_RADIUS, -1.3), (LOG_RADIUS + 0.02, 0.6), (LOG_RADIUS - 0.02, 2.5)], 16, 0.05)
    model.add(wood("#b9783a"), along_x(log).at(y=LOG_Y))
    for x, paint in ((-1.12, GOLD), (FRAMES_X[0] + 0.4, IRON), (FRAMES_X[1] - 0.4, IRON), (2.28, IRON)):
        model.add(paint, along_x(hoop(0.3, LOG_RADIUS + 0.06, 0.22, 16, 0.02)).at(x, LOG_Y))
        model.add(STEEL, *(dome(0.05).at(z=LOG_RADIUS + 0.05).turned(x=i * np.pi / 4).at(x, LOG_Y) for i in range(8)))
    for x in (FRAMES_X[0] + 0.4, FRAMES_X[1] - 0.4):
        model.add(IRON, box(0.09, 0.5, 0.12).at(x, 2.12), box(0.16, 0.3, 0.32, 0.02).at(x, 2.35))
    model.add(DARK_OAK, along_z(lathe([(0.08, -0.85), (0.08, 0.85)], 8)).at(2.52, LOG_Y))


def add_frame(model):
    model.add(DARK_OAK, box(2.7, 0.24, 0.26, 0.04).at(0.4, 2.35))
    for side in (-1, 1):
        model.add(DARK_OAK, box(3.9, 0.3, 0.26, 0.04).at(0.4, 0.74, side * 0.62))
        for x in FRAMES_X:
            model.add(DARK_OAK, beam((x, 0.8, side * 0.68), (x, 2.2, side * 0.45), 0.24, 0.2, 0.035))
            model.add(GOLD, dome(0.07).at(z=0.63).scaled(1, 1, side).at(x, 2.16))
        boards = where(lambda s: s.local[:, 0] * s.local[:, 2] > 0, plain("#c9252d"), plain("#2456c8"))
        rimmed = where(lambda s: length(s.local[:, ::2]) > 0.37, GOLD, boards)
        buckler = along_z(lathe([(0.45, 0), (0.45, 0.07), (0.36, 0.08), (0, 0.14)], 16))
        model.add(rimmed, buckler.at(0.4, 0.78, 0.76).scaled(1, 1, side), detail=1.3)
        model.add(GOLD, dome(0.14, 10).at(0.4, 0.78, 0.88).scaled(1, 1, side))
    for x in FRAMES_X:
        model.add(OAK, box(0.3, 0.24, 1.28, 0.04).at(x, 2.16), box(0.3, 0.2, 1.3, 0.03).at(x, 0.8))


def add_wheels(model, node, x):
    def add(paint, *shapes):
        model.add(paint, *(shape.at(x, WHEEL_RADIUS) for shape in shapes), node=node)

    add(DARK_OAK, along_z(lathe([(0.09, -WHEEL_Z), (0.09, WHEEL_Z)], 8)))
    for side in (-1, 1):
        z = side * WHEEL_Z
        add(IRON, along_z(hoop(0.55, WHEEL_RADIUS, 0.26, 20, 0.015)).at(z=z))
        add(OAK, along_z(hoop(0.39, 0.56, 0.21, 20)).at(z=z), along_z(lathe([(0.18, -0.14), (0.18, 0.14)], 10)).at(z=z))
        add(OAK, *(box(0.9, 0.11, 0.11).turned(z=i * np.pi / 3).at(z=z) for i in range(3)))
        add(GOLD, dome(0.13, 8).at(z=WHEEL_Z + 0.14).scaled(1, 1, side))


def make():
    model = Model(picture_px=1024, shade_reach=0.45)
    add_head(model)
    add_log(model)
    add_frame(model)
    for node, x in AXLES.items():
        add_wheels(model, node, x)
    return model
