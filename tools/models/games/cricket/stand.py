"""A stand full of people under a canopy, 19 wide."""
import numpy as np

from workshop.maths import scatter
from workshop.model import BACK, DOWN, Model
from workshop.paints import plain, where
from workshop.shapes import beam, box, lathe, sphere

WIDTH, ROWS, SEATS = 19, 4, 15
SHIRTS = ["#ffd400", "#33b4ff", "#ff5a4a", "#ffffff", "#3ddc84", "#ff9a4d", "#ffd400", "#33b4ff", "#c77dff"]
SKINS = ["#eaa87e", "#c98456", "#9c6238", "#f2bf98"]


def make():
    model = Model(picture_px=768, shade_reach=0.7, unseen=(DOWN, BACK))
    wall, seat = plain("#eee6d2", 0.08), plain("#3e6f8f", 0.08)
    for row in range(ROWS):
        model.add(where(lambda s: s.normal[:, 1] > 0.5, seat, wall), box(WIDTH, 0.95, 1.2).at(0, 0.47 + 0.95 * row, 1.6 - 1.2 * row), detail=0.35)
        for place in range(SEATS):
            luck = float(scatter(np.array([place]), np.array([row]), 3)[0])
            other = float(scatter(np.array([row]), np.array([place]), 7)[0])
            x = (place - (SEATS - 1) / 2) * 1.22 + 0.3 * (luck - 0.5)
            y, z = 0.95 * (row + 1), 1.75 - 1.2 * row
            body = box(0.62, 0.8 + 0.16 * other, 0.4).turned(y=0.5 * (luck - 0.5)).at(x, y + 0.4, z)
            model.add(plain(SHIRTS[int(luck * 8.99)], 0.05), body, detail=0.6)
            model.add(plain(SKINS[int(other * 3.99)], 0.04), sphere(0.29, 6).at(x, y + 1.08 + 0.16 * other, z + 0.05), detail=0.6)
    for x in (-WIDTH / 2 + 0.3, -3.1, 3.1, WIDTH / 2 - 0.3):
        model.add(plain("#fbf6e6"), beam((x, 0, -2.7), (x, 6.5, -2.7), 0.24, 0.24), detail=0.3)
    stripes = where(lambda s: (s.at[:, 0] / 1.6) % 2 < 1, plain("#fffaf0"), plain("#2f8fe6"))
    model.add(stripes, box(WIDTH + 0.5, 0.22, 5.6).turned(x=0.16).at(0, 6.4, -0.4), detail=0.35)
    return model
