"""What cricketers wear. A player's colour is on the shirt and whatever is on the head."""
import numpy as np

from people.body import WAIST_Y, WRIST_AT
from people.clothes import armband, band, shoes, top, trousers
from people.headwear import peaked_cap
from people.person import on_head
from workshop.paints import plain, tinted, where

WHITE, CREAM = plain("#f6f2e6", 0.05), plain("#efe6cf", 0.06)
COLOUR = tinted(plain("#efefef", 0.05))
STEEL = plain("#9aa3b2")


def whites(sleeve=0.17):
    side_stripe = where(lambda s: np.abs(np.abs(s.at[:, 0]) - 0.205) < 0.02, COLOUR, CREAM)
    return (
        top(where(lambda s: np.abs(s.at[:, 1] - 1.06) < 0.035, WHITE, COLOUR), sleeve=sleeve, thickness=0.02),
        trousers(side_stripe, hem_y=0.1, thickness=0.022),
        band(COLOUR, WAIST_Y - 0.04, WAIST_Y + 0.004, 0.03),
        shoes(WHITE, top_y=0.12),
    )


def _rolls(s):
    """Canes that run down the pads, and the rolls over the knee."""
    return (np.abs(s.at[:, 1] - 0.43) < 0.008) | (np.abs(s.at[:, 1] - 0.36) < 0.008) | (
        (s.at[:, 1] < 0.36) & (np.abs((np.abs(s.at[:, 0]) * 26) % 1 - 0.5) < 0.09)
    )


def pads(top_y=0.52):
    return band(where(_rolls, plain("#b9b6ae"), WHITE), 0.09, top_y, 0.052)


def mitts(paint, thickness=0.035):
    return (armband(paint, WRIST_AT - 0.07, 1, thickness),)


def cap(look):
    return on_head(look, peaked_cap())
