"""An engine driver in a leather jacket, whose cap and scarf have the engine's colour."""
import numpy as np

from people.body import WAIST_Y, WRIST_AT
from people.clothes import band, shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, soft_max
from workshop.paints import plain, tinted, where
from workshop.shapes import lathe

LEATHER, SEAM, BRASS = plain("#8a5436", 0.12, 8), plain("#5f3723"), plain("#ffcf4a")


def _seam(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0) & ((x < 0.008) | (np.abs(np.hypot(x - 0.11, y - 0.96) - 0.05) < 0.006))


def _button(s):
    x, y = s.at[:, 0], s.at[:, 1]
    return (s.at[:, 2] > 0) & (np.hypot(x - 0.04, (y + 0.02) % 0.1 - 0.05) < 0.017) & (y < 1.24)


JACKET = where(_button, BRASS, where(_seam, SEAM, LEATHER))
LOOK = Look(
    skin="#a86a48", hair="#2a1d1c", hair_style="ponytail", mood="grin", head=1.24, nose=1.05, bust=0.6, hips=1.06,
    outfit=(
        top(JACKET, sleeve=WRIST_AT, thickness=0.03),
        skirt(JACKET, hem_y=WAIST_Y - 0.16, waist=0.215, flare=0.2),
        band(tinted(), 1.25, 1.35, 0.055),
        trousers(plain("#39415e")),
        shoes(plain("#2b2a33"), top_y=0.32, thickness=0.026),
    ),
)


def _crown(points):
    """A soft cap that leans to one side."""
    x, y, z = points.T
    dome = ball((0.015, 0.2, -0.015), 0.262, (1.03, 0.46, 1.05))(points)
    return soft_max(dome, 0.14 - y, 0.012)


def _peak(points):
    x, y, z = points.T
    slope = np.abs(y - 0.135 + 0.36 * (z - 0.17)) - 0.013
    return np.maximum.reduce([0.8 * slope, np.hypot(x * 0.95, z - 0.1) - 0.21, 0.13 - z])


def make():
    model = person(LOOK, picture_px=576, fineness=0.5)

    def wear(paint, *shapes):
        model.add(paint, *(on_head(LOOK, shape.turned(x=-0.08)) for shape in shapes), weights="Head")

    wear(tinted(), fire(_crown, (-0.32, 0.08, -0.32), (0.34, 0.36, 0.32), 0.018, 320))
    wear(tinted(plain("#9a9a9a")), lathe([(0.222, 0.12), (0.224, 0.165)], 20, capped=False))
    wear(plain("#23222c"), fire(_peak, (-0.26, 0.02, 0.1), (0.26, 0.2, 0.36), 0.014, 180))
    return model
