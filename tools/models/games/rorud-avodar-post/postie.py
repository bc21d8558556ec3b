"""The postie: shorts in any weather, a cap, a great moustache and a bag full of letters."""
import numpy as np

from people.body import WAIST_Y
from people.clothes import band, shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, soft_max
from workshop.paints import metal, plain, where
from workshop.shapes import beam, box, lathe

BLUE, NAVY, SHIRT = plain("#3f8df0", 0.05), plain("#2b4f94"), plain("#fff6e6", 0.04)
RED, GOLD, BLACK = plain("#e0392f", 0.05), metal("#f0b234", "#fff3c0"), plain("#22222c")


def _strap(s):
    """Over one shoulder, down to the bag on the other side."""
    x, y = s.at[:, 0], s.at[:, 1]
    return np.abs(0.72 * x + 0.42 * (y - 1.1)) < 0.032


def _buttons(s):
    x, y = np.abs(s.at[:, 0]), s.at[:, 1]
    return (s.at[:, 2] > 0) & (np.hypot(x, (y + 0.02) % 0.11 - 0.055) < 0.021)


LOOK = Look(
    hair="#8a4a26", hair_style="short", whiskers=("moustache",), mood="grin", skin="#f0b08c", head=1.28, nose=1.25,
    belly=1.12, hips=1.04,
    outfit=(
        top(SHIRT, sleeve=0.24, thickness=0.02),
        top(where(_strap, RED, where(_buttons, GOLD, BLUE)), sleeve=0.16, thickness=0.03),
        band(BLACK, WAIST_Y - 0.035, WAIST_Y + 0.02, 0.036),
        trousers(NAVY, hem_y=0.5, thickness=0.026),
        band(SHIRT, 0.1, 0.36, 0.013),
        band(RED, 0.3, 0.345, 0.018),
        shoes(BLACK, top_y=0.13, thickness=0.024),
    ),
)


def _crown(points):
    dome = ball((0, 0.17, -0.01), 0.24, (1.04, 0.66, 1.06))(points)
    return soft_max(dome, 0.15 - points[:, 1], 0.012)


def _peak(points):
    x, y, z = points.T
    slope = np.abs(y - 0.145 + 0.4 * (z - 0.17)) - 0.013
    return np.maximum.reduce([0.8 * slope, np.hypot(x * 0.95, z - 0.1) - 0.22, 0.13 - z])


def make():
    model = person(LOOK, picture_px=704, fineness=0.75)

    def wear(paint, *shapes):
        model.add(paint, *(on_head(LOOK, shape.turned(x=-0.08)) for shape in shapes), weights="Head")

    wear(BLUE, fire(_crown, (-0.3, 0.1, -0.32), (0.3, 0.38, 0.3), 0.016, 360))
    wear(RED, lathe([(0.236, 0.13), (0.238, 0.19)], 22, capped=False))
    wear(BLACK, fire(_peak, (-0.26, 0.02, 0.1), (0.26, 0.2, 0.36), 0.013, 220))
    wear(GOLD, lathe([(0.045, 0), (0.035, 0.018), (0, 0.024)], 10, capped=False).turned(x=np.pi / 2).at(0, 0.19, 0.235))
    # The bag hangs at his side, with letters that look out of it.
    model.add(RED, box(0.12, 0.3, 0.36, 0.03).at(0.29, 0.78, -0.02), weights="Hips")
    model.add(plain("#b92a22"), box(0.14, 0.13, 0.38, 0.03).at(0.295, 0.88, -0.02), weights="Hips")
    for index, z in enumerate((-0.13, -0.03, 0.08)):
        letter = box(0.02, 0.2, 0.13, 0.004).turned(x=0.25 * (index - 1)).at(0.27 + 0.02 * (index % 2), 0.98, z)
        model.add(SHIRT, letter, weights="Hips", detail=0.6)
    return model
