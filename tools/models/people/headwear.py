"""What goes over a whole head. Everything is in the head's own frame."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored, soft_max, soft_min
from workshop.paints import where

from .clothes import Garment


def peaked_cap(reach=0.0):
    """With a peak that shades the eyes, `reach` longer than usual, and a button on top."""
    crown = melt(0.03, ball((0, 0.1, -0.01), 0.232, (1, 0.78, 1.02)), ball((0, 0.285, -0.01), 0.022))
    crown_cut = lambda p: soft_max(crown(p), 0.1 - p[:, 1], 0.01)
    peak = ball((0, 0.115, 0.2 + reach), 0.16 + reach, (1.05, 0.13, 1))
    whole = melt(0.012, crown_cut, lambda p: soft_max(peak(p), 0.1 - p[:, 2], 0.01))
    return fire(whole, (-0.3, 0.06, -0.3), (0.3, 0.34, 0.4 + 2 * reach), 0.011, 420)


def mask(paint, trim, thickness=0.013):
    """A wrestler's: it covers all but the eyes and the mouth, with a trimmed edge and a blaze on the brow."""
    holes = mirrored(melt(0.004, ball((0.08, 0.024, 0.18), 0.056, (1.2, 0.92, 1.6)),
                          ball((0, -0.118, 0.2), 0.062, (1.3, 0.82, 1.6))))
    scowl = mirrored(limb((0.026, 0.05, 0.21), (0.14, 0.105, 0.165), 0.022, 0.016))

    def trimmed(s):
        x, y, z = np.abs(s.local[:, 0]), s.local[:, 1], s.local[:, 2]
        blaze = (x + 0.3 * np.abs(y - 0.17) < 0.036) & (z > 0) & (y > 0.08)
        flames = np.abs(x - 0.15 - 0.5 * (y - 0.02)) < 0.02 * (1 + 8 * np.maximum(0, y - 0.02))
        return (holes(s.local) < 0.021) | blaze | (flames & (y > 0.05) & (y < 0.2) & (z > -0.04))

    def distance(points, bare):
        return soft_min(soft_max(bare - thickness, -holes(points), 0.005), scowl(points), 0.012)

    return Garment(where(trimmed, trim, paint), distance)
