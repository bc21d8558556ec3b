"""A lamplighter out late: a long coat and a peaked cap in the player's colour, and a scarf against the wind."""
import numpy as np

from people.body import WAIST_Y, WRIST_AT
from people.clothes import armband, band, gloves, shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, limb, melt, soft_max
from workshop.paints import metal, plain, tinted, where
from workshop.shapes import hoop, lathe

CREAM, NAVY = plain("#fff0d2", 0.06, 20), plain("#27305c", 0.1)
BRASS = metal("#f0b845", "#fff3c0")
LEATHER = plain("#54331f", 0.14)
COAT = tinted(plain("#f2f2f2", 0.05))
COAT_HEM_Y = 0.42


def _buttons(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0) & (np.hypot(x - 0.062, (y + 0.01) % 0.115 - 0.0575) < 0.019) & (y < 1.14)


def _trim(s):
    return s.at[:, 1] < COAT_HEM_Y + 0.04


LOOK = Look(
    hair="#7a4422", hair_style="fringe", mood="grin", skin="#f3b78e", eyes="#2f4a6e", head=1.5, nose=0.95, belly=1.02, muscle=0.92,
    outfit=(
        top(where(_buttons, BRASS, COAT), sleeve=WRIST_AT - 0.02, thickness=0.026),
        skirt(where(_trim, CREAM, where(_buttons, BRASS, COAT)), hem_y=COAT_HEM_Y, waist=0.215, flare=0.3),
        armband(CREAM, WRIST_AT - 0.08, WRIST_AT - 0.01, 0.036),
        gloves(LEATHER),
        band(LEATHER, WAIST_Y - 0.03, WAIST_Y + 0.03, 0.034),
        trousers(NAVY),
        shoes(LEATHER, top_y=0.28, thickness=0.026),
    ),
)


def _scarf(points):
    """Wound once, with an end that hangs down in front."""
    x, y, z = points.T
    wound = np.hypot(np.hypot(x, z - 0.01) - 0.135, 1.1 * (y - 1.225 + 0.12 * z)) - 0.052
    end = limb((0.075, 1.2, 0.15), (0.1, 0.98, 0.215), 0.045, 0.05)(points)
    return np.minimum(wound, end)


def _cap(points):
    """Round and soft, and a peak over the eyes."""
    x, y, z = points.T
    crown = melt(0.03, ball((0, 0.17, -0.01), 0.235, (1.06, 0.56, 1.06)), ball((0, 0.12, 0), 0.222, (1, 0.6, 1)))
    peak = np.maximum(np.abs(y - 0.1 + 0.3 * (z - 0.19)) - 0.014, np.hypot(1.05 * x, z - 0.1) - 0.215)
    return np.minimum(soft_max(crown(points), 0.085 - y, 0.012), soft_max(0.8 * peak, 0.1 - z, 0.01))


def make():
    model = person(LOOK, picture_px=704, fineness=0.7)
    scarf = fire(_scarf, (-0.24, 0.9, -0.22), (0.24, 1.33, 0.3), 0.014, 520)
    model.add(where(lambda s: (s.at[:, 1] * 17 + s.at[:, 0] * 4) % 1 < 0.42, plain("#ffcf5a"), CREAM), scarf, weights="Spine")

    def wear(paint, *shapes):
        model.add(paint, *(on_head(LOOK, shape.turned(x=-0.12)) for shape in shapes), weights="Head")

    wear(COAT, fire(_cap, (-0.3, 0.04, -0.3), (0.3, 0.36, 0.38), 0.014, 620))
    wear(CREAM, hoop(0.212, 0.232, 0.04, 20).at(y=0.115))
    wear(BRASS, lathe([(0.05, 0), (0.05, 0.014), (0, 0.026)], 12).turned(x=np.pi / 2).at(0, 0.175, 0.218))
    return model
