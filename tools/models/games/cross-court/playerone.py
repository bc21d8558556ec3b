"""A champion of long ago: headband, moustache, and shorts from the same summer."""
import numpy as np

from people.clothes import top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.paints import where
from workshop.shapes import hoop

from ._kit import COLOUR, WHITE, feet_and_wrists


def _chest(s):
    return (np.abs(s.at[:, 1] - 1.1) < 0.02) | (np.abs(s.at[:, 1] - 1.04) < 0.02)


LOOK = Look(
    skin="#eeac80", eyes="#3d5a2c", hair="#6a3517", hair_style="curls", whiskers=("moustache",), mood="grin",
    head=1.22, nose=1.2, muscle=1.02, belly=1.04,
    outfit=(
        top(where(_chest, WHITE, COLOUR), sleeve=0.15, thickness=0.022),
        trousers(where(lambda s: np.abs(np.abs(s.at[:, 0]) - 0.205) < 0.022, COLOUR, WHITE), hem_y=0.56, thickness=0.03),
        *feet_and_wrists(),
    ),
)


def make():
    model = person(LOOK, picture_px=1024)
    sweatband = hoop(0.2, 0.268, 0.07, 26, 0.014).scaled(0.98, 1, 1.0).turned(x=-0.1).at(0, 0.115, -0.012)
    model.add(where(lambda s: np.abs(s.local[:, 1]) < 0.009, WHITE, COLOUR), on_head(LOOK, sweatband), weights="Head")
    return model
