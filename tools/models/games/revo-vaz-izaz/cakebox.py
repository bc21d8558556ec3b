"""An open white cake box with a pink trim. Its lid stands up at the back, a node of its own."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import box

WIDTH, HEIGHT, DEPTH, CARD = 1.34, 0.46, 0.9, 0.022


def card(s):
    """White, with a pink scalloped edge along the top."""
    across = s.at[:, 0] + s.at[:, 2]
    edge = HEIGHT - 0.06 - 0.022 * np.abs(np.sin(across * 21))
    colour = mix(rgb("#fffaf4"), rgb("#ff9cc4"), ramp(edge - 0.003, edge + 0.003, s.at[:, 1]))
    return colour * (0.98 + 0.04 * ramp(0, HEIGHT, s.at[:, 1]))[:, None]


def flap(s):
    """Pink dots inside the lid."""
    u, v = (s.local[:, 0] * 7.5) % 1 - 0.5, (s.local[:, 1] * 7.5) % 1 - 0.5
    return mix(rgb("#fff6ee"), rgb("#ff9cc4"), ramp(0.24, 0.2, np.hypot(u, v)))


def make():
    model = Model(picture_px=512, shade_reach=0.3)
    sides = [box(WIDTH, HEIGHT, CARD, 0.005).at(0, HEIGHT / 2, side * (DEPTH - CARD) / 2) for side in (-1, 1)]
    ends = [box(CARD, HEIGHT, DEPTH - 2 * CARD, 0.005).at(side * (WIDTH - CARD) / 2, HEIGHT / 2, 0) for side in (-1, 1)]
    model.add(card, *sides, *ends, node="walls")
    model.add(plain("#f4e9e0", 0.04), box(WIDTH - CARD, CARD, DEPTH - CARD).at(y=CARD / 2), node="walls")
    model.add(flap, box(WIDTH, 0.62, CARD, 0.005).turned(x=-0.16).at(0, HEIGHT + 0.3, -DEPTH / 2 - 0.05), node="flap")
    return model
