"""What golfers wear. A player's colour is on the shirt and the cap."""
import numpy as np

from people.body import WAIST_Y
from people.clothes import band, gloves, shoes, top, trousers
from people.person import on_head
from workshop.clay import ball, fire, melt, soft_max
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
    """With a long peak against the sun."""
    crown = melt(0.03, ball((0, 0.1, -0.01), 0.232, (1, 0.8, 1.02)), ball((0, 0.29, -0.01), 0.02))
    cut = lambda p: soft_max(crown(p), 0.1 - p[:, 1], 0.01)
    peak = ball((0, 0.115, 0.21), 0.17, (1.05, 0.13, 1.05))
    whole = melt(0.012, cut, lambda p: soft_max(peak(p), 0.1 - p[:, 2], 0.01))
    return on_head(look, fire(whole, (-0.3, 0.06, -0.3), (0.3, 0.34, 0.42), 0.011, 420))
