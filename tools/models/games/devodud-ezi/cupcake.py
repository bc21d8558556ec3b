"""A cupcake with a swirl of icing, a unit wide."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.maths import mix, noise, ramp, scatter
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import lathe, loft

SPRINKLES = ["#ffd23a", "#7ad7ff", "#ffffff", "#9dff8a"]


def case():
    turns = np.linspace(0, 2 * np.pi, 49)[:-1]
    pleats = 1 + 0.05 * (np.arange(48) % 2)
    return loft([[(r * p * np.sin(a), y, r * p * np.cos(a)) for a, p in zip(turns, pleats)] for r, y in ((0.29, 0), (0.41, 0.42))])


def paper(s):
    stripe = ramp(0.2, 0.35, np.abs((24 * np.arctan2(s.at[:, 0], s.at[:, 2]) / np.pi / 2) % 1 - 0.5))
    return mix(rgb("#ffb52e"), rgb("#fff3cf"), stripe)


def icing(s):
    return mix(rgb("#ff4f9a"), rgb("#ffa6cf"), ramp(-0.2, 0.8, s.normal[:, 1]) * (0.8 + 0.4 * noise(s.at * 9)))


def make():
    model = Model(picture_px=512, shade_reach=0.2)
    model.add(paper, case())
    swirl = []
    for n in range(26):
        t, u = n / 26, (n + 1) / 26
        ends = [(0.34 * (1 - v) ** 0.8 * np.sin(15 * v), 0.5 + 0.42 * v, 0.34 * (1 - v) ** 0.8 * np.cos(15 * v)) for v in (t, u)]
        swirl.append(limb(*ends, 0.15 - 0.08 * t, 0.15 - 0.08 * u))
    model.add(icing, fire(melt(0.035, ball((0, 0.5, 0), 0.36, (1, 0.5, 1)), *swirl), (-0.6, 0.3, -0.6), (0.6, 1.1, 0.6), 0.032, 1500))
    for n in range(22):
        turn, up = 2.4 * n, 0.5 + 0.28 * float(scatter(n, 2))
        reach = 0.45 - 0.62 * (up - 0.5)
        rod = lathe([(0.018, -0.045), (0.018, 0.045)], 5).turned(x=3 * float(scatter(n, 4)), z=3 * float(scatter(n, 5)))
        model.add(plain(SPRINKLES[n % 4], 0), rod.at(reach * np.sin(turn), up, reach * np.cos(turn)))
    return model
