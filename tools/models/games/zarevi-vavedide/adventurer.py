"""A small treasure hunter on tiptoe: a bobble hat against the cold of the cave, a scarf, and thick socks."""
import numpy as np

from people.clothes import WRIST_AT, armband, band, shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire
from workshop.maths import noise, ramp
from workshop.paints import plain, tinted, where, wood
from workshop.shapes import hoop, lathe

CREAM = plain("#fff3dc", 0.08, 30)


def striped(s):
    return (s.at[:, 1] * 15) % 1 < 0.3


def knit(s):
    ribs = np.abs(np.sin(11 * np.arctan2(s.local[:, 0], s.local[:, 2])))
    return plain("#f6f6f6", 0.05, 30)(s) * (0.74 + 0.28 * ramp(0.04, 0.5, ribs))[:, None]


LOOK = Look(
    hair="#6b3a1e", hair_style="fringe", mood="grin", skin="#f2b58c", eyes="#3b2a1c", head=1.62, nose=0.9, belly=1.05, muscle=0.9,
    outfit=(
        top(where(striped, CREAM, tinted()), sleeve=WRIST_AT - 0.04, thickness=0.022),
        trousers(plain("#4b3a78", 0.15, 14), hem_y=0.2, thickness=0.024),
        armband(CREAM, WRIST_AT - 0.06, WRIST_AT, 0.03),
        band(tinted(), 0.13, 0.2, 0.024),
        shoes(CREAM, top_y=0.16, thickness=0.026),
    ),
)


def make():
    model = person(LOOK, picture_px=768)

    def wear(paint, shape):
        model.add(paint, on_head(LOOK, shape.turned(x=-0.16)), weights="Head")

    wear(tinted(knit), lathe([(0.222, 0.1), (0.224, 0.18), (0.19, 0.28), (0.1, 0.34), (0, 0.355)], 20, capped=False))
    wear(CREAM, hoop(0.2, 0.24, 0.075, 20, 0.012).at(y=0.115))

    def pompom(points):
        return ball((0, 0.39, 0), 0.075)(points) - 0.02 * (noise(points * 34) - 0.4)

    wear(CREAM, fire(pompom, (-0.12, 0.27, -0.12), (0.12, 0.51, 0.12), 0.016, 200))
    return model
