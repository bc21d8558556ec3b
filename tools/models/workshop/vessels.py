"""Hulls and deckhouses: the bow towards +z."""
import numpy as np

from .paints import plain, where
from .shapes import loft

GLASS = plain("#24455c")


def outline(length, width, stern=0.16, bow=0.5, fullness=0.62):
    """(x, z) round a deck, from the stern up the right side and back down the left."""
    share = np.concatenate([np.linspace(0, stern, 5), np.linspace(stern, 1 - bow, 3)[1:], np.linspace(1 - bow, 1, 9)[1:]])
    aft = np.sqrt(np.clip(1 - (1 - np.minimum(share / stern, 1)) ** 2, 0, 1))
    fore = np.clip(1 - np.maximum(0, (share - 1 + bow) / bow) ** 2, 0, 1) ** fullness
    half = width / 2 * (0.35 + 0.65 * aft) * fore
    z = (share - 0.5) * length
    return np.concatenate([np.column_stack([half, z])[:-1], np.column_stack([-half, z])[:0:-1]])


def hull(length, width, height, sheer=0.25, flare=0.8, **shape):
    """Flares out towards the deck, which rises towards the bow."""
    rim = outline(length, width, **shape)
    lift = sheer * np.clip(rim[:, 1] / length + 0.1, 0, 1) ** 1.6 / 0.6**1.6
    rings = [
        [(x * across, y + lift[i] * y / height, z * along) for i, (x, z) in enumerate(rim)]
        for y, across, along in ((0, flare, 0.93), (height * 0.45, 0.5 + flare / 2, 0.97), (height, 1, 1))
    ]
    return loft(rings, 0.02)


def glazed(paint, low, high, pane=0.17, glass=GLASS):
    """A row of windows between two shares of a box's height."""

    def inside(s):
        up = s.local[:, 1] / s.size[1] + 0.5
        run = np.where(np.abs(s.normal[:, 0]) > 0.6, s.local[:, 2], s.local[:, 0])
        return (up > low) & (up < high) & (np.abs(run / pane % 1 - 0.5) < 0.36) & (np.abs(s.normal[:, 1]) < 0.5)

    return where(inside, glass, paint)
