"""A heap of gold with gems, a crown and a cup in it, some two units wide."""
import numpy as np

from workshop.maths import mix, noise, ramp, scatter
from workshop.model import Model
from workshop.paints import metal, plain
from workshop.pictures import rgb
from workshop.shapes import hoop, lathe

GEMS = ["#ff3fa4", "#35e06a", "#3aa0ff", "#ffcf3a", "#b86bff"]
COINS = 150


def height(radius):
    return 0.72 * max(0, 1 - radius * radius) ** 0.8


def gold(s):
    """Packed coins, painted."""
    at = s.at[:, [0, 2]] * 9
    row = np.floor(at[:, 1])
    cell = np.column_stack([(at[:, 0] + 0.5 * row) % 1, at[:, 1] % 1]) - 0.5
    rim = ramp(0.32, 0.5, np.hypot(cell[:, 0], cell[:, 1]))
    colour = mix(rgb("#ffd34a"), rgb("#a8620c"), 0.75 * rim)
    return colour * (0.75 + 0.45 * noise(s.at * 7))[:, None]


def make():
    model = Model(picture_px=512, shade_reach=0.25)
    profile = [(r, height(r)) for r in np.linspace(1, 0.02, 9)] + [(0, height(0))]
    model.add(gold, lathe(profile, 22))
    for n in range(COINS):
        radius, turn = np.sqrt(float(scatter(n, 1))) * 1.02, 2.39996 * n
        tilt = 0.25 + 0.7 * radius
        coin = lathe([(0.085, -0.012), (0.085, 0.012), (0.06, 0.016), (0, 0.016)], 9)
        coin = coin.turned(x=tilt * float(scatter(n, 2))).turned(y=turn)
        model.add(metal("#ffc93c", "#fff6c0"), coin.at(radius * np.sin(turn), height(radius) + 0.02, radius * np.cos(turn)), detail=0.6)
    for n in range(16):
        radius, turn, size = 0.25 + 0.65 * float(scatter(n, 5)), 1.9 * n + 0.4, 0.09 + 0.07 * float(scatter(n, 6))
        gem = lathe([(0, -1), (1, 0.2), (0.62, 0.62), (0, 0.62)], 6, capped=False).scaled(size, size, size)
        model.add(plain(GEMS[n % 5], 0.3, 12), gem.turned(z=0.5).turned(y=turn).at(radius * np.sin(turn), height(radius) + 0.7 * size, radius * np.cos(turn)))
    crown = hoop(0.2, 0.23, 0.14, 14).turned(x=0.3, z=-0.25).at(0.12, 0.86, 0.1)
    model.add(metal("#ffb92a", "#fff0b0"), crown)
    for n in range(7):
        turn = n * 2 * np.pi / 7
        point = lathe([(0.06, 0), (0, 0.15)], 4, capped=False).at(0.215 * np.sin(turn), 0.06, 0.215 * np.cos(turn))
        model.add(metal("#ffb92a", "#fff0b0"), point.turned(x=0.3, z=-0.25).at(0.12, 0.86, 0.1))
    cup = lathe([(0.12, 0), (0.03, 0.05), (0.03, 0.16), (0.13, 0.24), (0.15, 0.4), (0.13, 0.4), (0.1, 0.26), (0, 0.22)], 14)
    model.add(metal("#f2f5fa"), cup.turned(z=0.6, x=0.3).at(-0.5, 0.52, 0.42))
    return model
