"""The fete's colours. A sash and socks tell the teams apart, since every shirt has its player's own colour."""
import numpy as np

from workshop.paints import plain

SMALLS, TALLS = plain("#2f8fe6"), plain("#f2a51a")
CREAM, RED = plain("#fff3d6"), plain("#e3342f")


def sash(s):
    """From the right shoulder to the left hip, front and back."""
    slope = np.where(s.at[:, 2] > 0, 1, -1) * s.at[:, 0]
    return np.abs(slope * 1.15 + s.at[:, 1] - 1.02) < 0.062
