"""A step ladder, 1.2 high. It is climbed from +z."""
import numpy as np

from workshop.model import DOWN, Model
from workshop.paints import metal, plain
from workshop.shapes import beam, box, dome

HEIGHT, WIDTH, DEPTH = 1.2, 0.8, 0.85
#: Where the scene puts the climber's feet, as shares of the height.
TREADS = (0.36, 0.57, 0.77)


def rail_z(y):
    return DEPTH * (0.46 - 0.36 * y / HEIGHT)


def make():
    model = Model(picture_px=256, shade_reach=0.15, unseen=(DOWN,))
    gold, steel = plain("#ffc21a"), metal("#c9cfdd")
    for side in (-1, 1):
        x = side * (WIDTH / 2 - 0.05)
        model.add(gold, beam((x, 0, rail_z(0)), (0.86 * x, HEIGHT - 0.04, rail_z(HEIGHT)), 0.06, 0.09, 0.012))
        model.add(steel, beam((x, 0, -DEPTH * 0.46), (0.86 * x, HEIGHT - 0.04, -0.06), 0.05, 0.05, 0.01))
        model.add(plain("#2a2440"), box(0.09, 0.05, 0.12, 0.01).at(x, 0.025, rail_z(0)))
    for share in TREADS:
        y = share * HEIGHT
        model.add(steel, box(WIDTH - 0.12, 0.045, 0.21, 0.01).at(0, y - 0.022, rail_z(y) - 0.03))
        model.add(plain("#ff2f8f"), box(WIDTH - 0.12, 0.05, 0.02).at(0, y - 0.025, rail_z(y) + 0.08))
    model.add(gold, box(WIDTH - 0.1, 0.06, 0.3, 0.02).at(0, HEIGHT - 0.03, 0.02))
    model.add(steel, beam((-0.32, 0.42, -0.29), (0.32, 0.42, -0.29), 0.03, 0.03))
    return model
