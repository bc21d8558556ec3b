"""What the studio is made of."""
import numpy as np

from workshop.maths import clouds
from workshop.paints import metal, plain, shaded, where
from workshop.pictures import rgb

GOLD = metal("#ffbe3c", "#fff3c4")
LACQUER = plain("#a30f2c", 0.1, 3)
DARK = plain("#3a0716", 0.12)
CREAM = plain("#fff4dc", 0.05)
RIBBON = plain("#d3142f", 0.1, 6)


def velvet(code="#6d0b20"):
    """Quilted, with a gold stud where the seams meet."""

    def paint(s):
        across, up = s.at[:, 0] * 2.4, s.at[:, 1] * 2.4
        seams = np.minimum(np.abs((across + up) % 1 - 0.5), np.abs((across - up) % 1 - 0.5))
        stud = np.maximum(np.abs((across + up) % 1 - 0.5), np.abs((across - up) % 1 - 0.5)) < 0.09
        soft = shaded(rgb(code), (0.45 + 1.5 * np.minimum(seams, 0.35)) * (0.9 + 0.2 * clouds(s.at * 6)))
        return np.where(stud[:, None], rgb("#f2ab24"), soft)

    return paint


def ribboned(paint, half=0.075):
    return where(lambda s: np.abs(s.at[:, 0]) < half, RIBBON, paint)
