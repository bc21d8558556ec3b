"""What both players wear: their colour on the shirt and the head, white on the rest."""
import numpy as np

from people.body import WAIST_Y, WRIST_AT
from people.clothes import armband, band, shoes
from workshop.paints import plain, tinted, where

WHITE = plain("#fbf9f0", 0.04)
COLOUR = tinted(plain("#f4f4f4", 0.05))


def _stripes(s):
    return (s.at[:, 1] > 0.05) & (np.abs((s.at[:, 1] + 0.9 * s.at[:, 2]) * 22 % 1 - 0.5) < 0.2) & (np.abs(s.normal[:, 0]) > 0.5)


def feet_and_wrists():
    return (
        band(COLOUR, WAIST_Y - 0.045, WAIST_Y + 0.002, 0.03),
        band(where(lambda s: np.abs(s.at[:, 1] - 0.27) < 0.014, COLOUR, WHITE), 0.11, 0.31, 0.016),
        shoes(where(_stripes, COLOUR, WHITE), top_y=0.13, thickness=0.028),
        armband(WHITE, WRIST_AT - 0.1, WRIST_AT - 0.01, 0.022),
    )
