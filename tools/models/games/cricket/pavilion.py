"""The clubhouse: white boards, a red roof, a balcony and a clock."""
import numpy as np

from workshop.model import BACK, DOWN, Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import beam, box, lathe, loft

WHITE, RED, GLASS = plain("#fbf6e6", 0.05), plain("#b8442f", 0.2, 3), plain("#4f7488")


def hipped(width, depth, top_width, height):
    """A roof with four slopes."""
    return loft([[(x * w / 2, y, z * d / 2) for x, z in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
                 for w, d, y in ((width, depth, 0), (top_width, 0.3, height))])


def boards(s):
    lines = np.abs((s.at[:, 1] * 2.6) % 1 - 0.5) > 0.46
    return np.where(lines[:, None], rgb("#d9d0b8"), rgb("#fbf6e6"))


def dial(s):
    x, y = s.at[:, 0], s.at[:, 1] - 11.1
    reach = np.hypot(x, y)
    ticks = (reach > 0.62) & (reach < 0.78) & (np.abs(np.sin(6 * np.arctan2(x, y))) < 0.3)
    hands = ((np.abs(x) < 0.05) & (y > 0) & (y < 0.6)) | ((np.abs(y) < 0.06) & (x > 0) & (x < 0.42))
    return np.where((ticks | hands | (reach > 0.86))[:, None], rgb("#2b2420"), rgb("#fffdf4"))


def make():
    model = Model(picture_px=1024, shade_reach=1.0, unseen=(DOWN, BACK))
    model.add(boards, box(17, 4.4, 7, 0.05).at(0, 2.2), detail=0.5)
    model.add(boards, box(11, 3.2, 5, 0.05).at(0, 6, -0.6), detail=0.5)
    for x in np.linspace(-7.2, 7.2, 9):
        frame = box(1.25, 2.5, 0.2, 0.03).at(x, 2, 3.5)
        model.add(WHITE, frame, detail=0.4)
        model.add(GLASS, box(0.95, 2.2, 0.24).at(x, 2, 3.5), detail=0.4)
    for x in np.linspace(-4.4, 4.4, 6):
        model.add(GLASS, box(1, 1.4, 0.2).at(x, 6.3, 1.9), detail=0.4)
    model.add(RED, hipped(18.6, 9.4, 13, 1.9).at(0, 4.3, 0.4), detail=0.5)
    model.add(RED, hipped(12.6, 6.6, 6.5, 2.6).at(0, 7.5, -0.6), detail=0.5)
    for x in np.linspace(-8.6, 8.6, 11):
        model.add(WHITE, beam((x, 0, 5), (x, 4.4, 4.8), 0.18, 0.18), detail=0.3)
    model.add(WHITE, box(17.4, 0.16, 0.16).at(0, 1.1, 5), box(17.4, 0.4, 2).at(0, 0.2, 4.4), detail=0.3)
    model.add(WHITE, box(2.3, 2.9, 2.2, 0.05).at(0, 10.6, 0.2), detail=0.5)
    model.add(dial, lathe([(0.92, 0), (0.92, 0.12), (0, 0.12)], 20).turned(x=np.pi / 2).at(0, 11.1, 1.3), detail=1.4)
    model.add(RED, lathe([(1.9, 0), (0, 2.1)], 4).turned(y=np.pi / 4).at(0, 12, 0.2), detail=0.5)
    return model
