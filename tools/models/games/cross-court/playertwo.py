"""The new champion: a visor, a ponytail and a pleated skirt."""
import numpy as np

from people.clothes import skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, soft_max
from workshop.maths import ramp
from workshop.paints import where
from workshop.shapes import hoop

from ._kit import COLOUR, WHITE, feet_and_wrists


def _pleats(s):
    turn = np.arctan2(s.at[:, 0], s.at[:, 2])
    return WHITE(s) * (0.8 + 0.2 * ramp(0.05, 0.5, np.abs(np.sin(11 * turn))))[:, None]


LOOK = Look(
    skin="#b9764a", eyes="#2c1a10", hair="#23130c", hair_style="ponytail", mood="grin",
    head=1.24, nose=0.9, jaw=0.94, muscle=0.86, hips=1.06, bust=0.9,
    outfit=(
        top(where(lambda s: np.abs(np.abs(s.at[:, 0]) - 0.13) < 0.018, WHITE, COLOUR), sleeve=0.01, thickness=0.02),
        trousers(WHITE, hem_y=0.6, thickness=0.012),
        skirt(where(lambda s: s.at[:, 1] < 0.575, COLOUR, _pleats), hem_y=0.54, waist=0.2, flare=0.36),
        *feet_and_wrists(),
    ),
)


def _peak(points):
    brim = ball((0, 0.1, 0.19), 0.185, (1.08, 0.14, 1))
    return soft_max(brim(points), 0.09 - points[:, 2], 0.01)


def make():
    model = person(LOOK, picture_px=1024)
    band = hoop(0.19, 0.24, 0.06, 24, 0.012).turned(x=-0.08).at(0, 0.12, -0.005)
    model.add(COLOUR, on_head(LOOK, band), weights="Head")
    model.add(COLOUR, on_head(LOOK, fire(_peak, (-0.24, 0.04, 0.05), (0.24, 0.16, 0.42), 0.011, 260).turned(x=0.06)), weights="Head")
    return model
