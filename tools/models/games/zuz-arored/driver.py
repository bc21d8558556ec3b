"""An engine driver in blue overalls, whose cap and neckerchief have the engine's colour."""
import numpy as np

from people.body import WRIST_AT
from people.clothes import band, gloves, shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, soft_max
from workshop.paints import plain, tinted, where
from workshop.shapes import lathe

DENIM, SHIRT, BRASS = plain("#35589c", 0.09, 9), plain("#f3ead6", 0.05), plain("#ffc93a")


def _bib(s):
    """Overalls with two straps, over a shirt."""
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    bib = (x < 0.15) & (y < 1.12) & (z > 0)
    return bib | (np.abs(x - 0.115) < 0.03) | (y < 0.9)


def _button(s):
    return (s.at[:, 2] > 0) & (np.hypot(np.abs(s.at[:, 0]) - 0.115, s.at[:, 1] - 1.1) < 0.022)


LOOK = Look(
    skin="#e5a178", hair="#3b2a22", hair_style="fringe", whiskers=("moustache",), mood="grin", head=1.26, nose=1.45,
    belly=1.2, muscle=1.1,
    outfit=(
        top(where(_button, BRASS, where(_bib, DENIM, SHIRT)), sleeve=WRIST_AT - 0.1, thickness=0.026),
        band(tinted(), 1.27, 1.34, 0.045),
        trousers(DENIM, thickness=0.022),
        gloves(plain("#b98754")),
        shoes(plain("#2b2a33"), top_y=0.18, thickness=0.024),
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
