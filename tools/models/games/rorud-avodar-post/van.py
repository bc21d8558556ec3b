"""A round little post van in its driver's colour, an envelope on each side. Its nose points to +z."""
import numpy as np

from workshop.maths import ramp
from workshop.model import Model
from workshop.paints import metal, plain, tinted, where, wood
from workshop.shapes import beam, box, hoop, lathe, prism

LIVERY = tinted(metal("#dcdcdc", "#ffffff"))
CREAM, GLASS, RUBBER = plain("#fff4dc", 0.03), metal("#8fd0ee", "#ffffff"), plain("#2a2a30", 0.1)
CHROME, LAMP, CARD = metal("#c9d2dc"), plain("#fff2b8", 0.02), plain("#c98f4e", 0.15, 9)
#: Seen from its side: the cab, the bonnet and the box behind them.
OUTLINE = [(-1.42, 0.34), (1.4, 0.34), (1.46, 0.6), (1.4, 0.94), (0.98, 1.08), (0.62, 1.66), (0.3, 1.8), (-1.3, 1.84), (-1.46, 1.66), (-1.46, 0.5)]


def _envelope(s):
    """White paper with its flap drawn on it, on both sides of the box."""
    y, z = s.at[:, 1] - 1.14, s.at[:, 2] + 0.62
    paper = (np.abs(s.normal[:, 0]) > 0.8) & (np.abs(y) < 0.36) & (np.abs(z) < 0.56)
    flap = np.abs(y - 0.34 + 0.62 * (0.56 - np.abs(z))) < 0.035
    return np.where(paper, np.where(flap | (np.abs(y) > 0.325) | (np.abs(z) > 0.525), 2, 1), 0)


def _window(s):
    y, z = s.at[:, 1], s.at[:, 2]
    return (np.abs(s.normal[:, 0]) > 0.8) & (y > 1.1) & (y < 1.6) & (z > 0.13) & (z < 0.86 - 0.6 * (y - 1.1))


def _paint(s):
    painted = where(lambda t: _envelope(t) == 2, plain("#4a5f80"), where(lambda t: _envelope(t) == 1, CREAM, LIVERY))
    return where(_window, GLASS, where(lambda t: np.abs(t.at[:, 1] - 0.52) < 0.05, CREAM, painted))(s)


def make():
    model = Model(picture_px=640, shade_reach=0.3)
    body = prism([(-z, y) for z, y in OUTLINE], 1.42, 0.09).turned(y=np.pi / 2)
    model.add(_paint, body, detail=1.3)
    # The windscreen leans back with the cab.
    model.add(GLASS, box(1.16, 0.56, 0.05, 0.02).turned(x=-0.56).at(0, 1.39, 0.83), detail=0.8)
    model.add(LIVERY, box(1.3, 0.09, 1.9, 0.03).at(0, 1.87, -0.5), detail=0.7)
    for x in (-0.62, 0.62):
        for z in (-0.86, 0.86):
            model.add(RUBBER, lathe([(0.2, -0.13), (0.36, -0.13), (0.36, 0.13), (0.2, 0.13)], 16, 0.02).turned(z=np.pi / 2).at(x, 0.36, z), detail=0.5)
            model.add(CHROME, lathe([(0.2, 0), (0.16, 0.05), (0, 0.08)], 12, capped=False).turned(z=-np.sign(x) * np.pi / 2).at(x + 0.12 * np.sign(x), 0.36, z), detail=0.6)
        model.add(CHROME, hoop(0.15, 0.2, 0.08, 14).turned(x=np.pi / 2).at(x * 0.78, 0.78, 1.44), detail=0.5)
        model.add(LAMP, lathe([(0.15, 0), (0.1, 0.05), (0, 0.07)], 12, capped=False).turned(x=np.pi / 2).at(x * 0.78, 0.78, 1.44), detail=0.6)
    model.add(CHROME, box(1.5, 0.13, 0.13, 0.04).at(0, 0.38, 1.5), box(1.5, 0.13, 0.13, 0.04).at(0, 0.38, -1.52), detail=0.5)
    # Parcels that didn't fit in.
    for x, z, size, turn in ((-0.22, -0.85, 0.42, 0.2), (0.3, -0.5, 0.34, -0.3), (-0.1, -0.1, 0.28, 0.5)):
        model.add(CARD, box(size * 1.3, size, size, 0.02).turned(y=turn).at(x, 1.92 + size / 2, z), detail=0.7)
        model.add(CREAM, box(size * 0.22, size * 1.02, size * 1.03).turned(y=turn).at(x, 1.92 + size / 2, z), detail=0.5)
    return model
