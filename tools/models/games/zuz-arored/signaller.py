"""The signaller: sleeves rolled up, a waistcoat with brass buttons, and a watch on a chain."""
import numpy as np

from people.body import WAIST_Y
from people.clothes import armband, band, shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, soft_max
from workshop.paints import metal, plain, where
from workshop.shapes import lathe

NAVY, SHIRT = plain("#28407e", 0.06), plain("#fff6e6", 0.04)
GOLD, BLACK, RED = metal("#f0b234", "#fff3c0"), plain("#1d1c26"), plain("#d8392d")


def _buttons(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    chain = (np.abs(y - 0.9 + 0.06 * np.cos(16 * (s.at[:, 0] - 0.08))) < 0.009) & (np.abs(s.at[:, 0] - 0.08) < 0.1)
    return (z > 0) & ((np.hypot(x, (y + 0.02) % 0.11 - 0.055) < 0.02) | chain) & (y < 1.16)


def _open(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0) & (x < 0.5 * np.maximum(0, y - 1.05))


def _tie(s):
    return (s.at[:, 2] > 0) & (np.abs(s.at[:, 0]) < 0.03) & (s.at[:, 1] > 1.08)


LOOK = Look(
    hair="#a5432a", hair_style="bun", mood="grin", skin="#eeb08a", head=1.2, nose=1.1, bust=0.7, belly=1.1, hips=1.08,
    outfit=(
        top(SHIRT, sleeve=0.2, thickness=0.02),
        top(where(_tie, RED, where(_open, SHIRT, where(_buttons, GOLD, NAVY))), sleeve=-0.01, thickness=0.03),
        armband(RED, 0.15, 0.175, 0.032),
        band(BLACK, WAIST_Y - 0.035, WAIST_Y + 0.02, 0.036),
        trousers(plain("#3a4568")),
        shoes(plain("#33241f"), top_y=0.16),
    ),
)


def _peak(points):
    x, y, z = points.T
    slope = np.abs(y - 0.145 + 0.4 * (z - 0.17)) - 0.012
    return np.maximum.reduce([0.8 * slope, np.hypot(x * 0.95, z - 0.09) - 0.2, 0.13 - z])


def _crown(points):
    dome = ball((0, 0.17, -0.01), 0.228, (1.02, 0.6, 1.04))(points)
    return soft_max(dome, 0.15 - points[:, 1], 0.012)


def make():
    model = person(LOOK, picture_px=768, fineness=0.85)

    def wear(paint, *shapes):
        model.add(paint, *(on_head(LOOK, shape.turned(x=-0.08)) for shape in shapes), weights="Head")

    wear(NAVY, fire(_crown, (-0.28, 0.1, -0.3), (0.28, 0.36, 0.28), 0.016, 380))
    wear(RED, lathe([(0.226, 0.13), (0.228, 0.185)], 22, capped=False))
    wear(BLACK, fire(_peak, (-0.26, 0.02, 0.1), (0.26, 0.2, 0.34), 0.012, 220))
    return model
