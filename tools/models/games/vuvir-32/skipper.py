"""A small skipper in an oilskin and a sou'wester of the boat's colour."""
import numpy as np

from people.body import WRIST_AT
from people.clothes import shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, melt, soft_max
from workshop.paints import plain, tinted, where
from workshop.shapes import sphere

COAT_HEM_Y = 0.4
OILSKIN = tinted(plain("#f0f0f0", 0.05))


def _buttons(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0) & (np.hypot(x, (y + 0.02) % 0.12 - 0.06) < 0.02)


def _seam(s):
    return (s.at[:, 2] > 0) & (np.abs(s.at[:, 0] - 0.05) < 0.007)


COAT = where(_buttons, plain("#2a2320"), where(_seam, tinted(plain("#9a9a9a")), OILSKIN))
LOOK = Look(
    skin="#e8a27a", hair="#6a4022", whiskers=("stubble",), mood="grin", head=1.24, nose=1.3, belly=1.12, muscle=1.1,
    outfit=(
        top(COAT, sleeve=WRIST_AT, thickness=0.03),
        skirt(COAT, hem_y=COAT_HEM_Y, waist=0.235, flare=0.3),
        trousers(plain("#3d4658")),
        shoes(plain("#27303f"), top_y=0.33, thickness=0.03),
    ),
)


def _hat(points):
    """A brim that falls to the neck behind."""
    x, y, z = points.T
    crown = melt(0.05, ball((0, 0.13, 0), 0.232, (1, 0.95, 1)), ball((0, 0.24, 0), 0.14))
    out = np.hypot(x, z * np.where(z < 0, 0.72, 1.05))
    brim = np.maximum(np.abs(y - 0.1 + 0.55 * (out - 0.2) - 0.22 * z) - 0.013, out - 0.345)
    return np.minimum(soft_max(crown(points), 0.09 - y, 0.01), soft_max(0.75 * brim, 0.19 - out, 0.01))


def make():
    model = person(LOOK, picture_px=640, fineness=0.55)
    hat = fire(_hat, (-0.42, -0.16, -0.56), (0.42, 0.42, 0.42), 0.018, 620)
    model.add(OILSKIN, on_head(LOOK, hat.turned(x=-0.08)), weights="Head")
    model.add(OILSKIN, on_head(LOOK, sphere(0.03, 6).at(0, 0.385, 0)), weights="Head")
    return model
