"""What golfers wear. A player's colour is on the shirt and the cap."""
import numpy as np

from people.body import WAIST_Y
from people.clothes import band, gloves, shoes, top, trousers
from people.headwear import peaked_cap
from people.person import on_head
from workshop.paints import plain, tinted, where

WHITE, DARK = plain("#f7f4ea", 0.05), plain("#2c3140", 0.05)
COLOUR = tinted(plain("#efefef", 0.05))


def _diamonds(s):
    """A row of them across the chest."""
    across = np.abs((s.at[:, 0] * 7.5) % 1 - 0.5)
    return (across + np.abs(s.at[:, 1] - 1.09) * 7.5 < 0.42) & (np.abs(s.at[:, 0]) < 0.2)


def polo(slacks, sleeve=0.16):
    return (
        top(where(_diamonds, WHITE, COLOUR), sleeve=sleeve, thickness=0.02),
        trousers(slacks, hem_y=0.1, thickness=0.022),
        band(WHITE, WAIST_Y - 0.035, WAIST_Y + 0.004, 0.03),
        gloves(WHITE),
        shoes(where(lambda s: s.at[:, 2] > 0.1, WHITE, DARK), top_y=0.12),
    )


def cap(look):
    return on_head(look, peaked_cap(0.01))
