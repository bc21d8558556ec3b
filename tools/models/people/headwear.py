"""What goes over a whole head. Everything is in the head's own frame."""
import numpy as np

from workshop.clay import ball, limb, melt, mirrored, soft_max, soft_min
from workshop.paints import where

from .clothes import Garment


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
