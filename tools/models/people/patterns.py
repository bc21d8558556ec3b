"""Cloth with a pattern, in the body's frame."""
import numpy as np

from workshop.maths import mix, noise, ramp, scatter
from workshop.paints import plain
from workshop.pictures import rgb


def two(share, a, b):
    """`share(x, y, z)` is 0 for the first colour and 1 for the second."""
    return lambda s: mix(np.broadcast_to(rgb(a), s.local.shape), rgb(b), share(*s.local.T))


def _edge(value, soft=0.003):
    return ramp(-soft, soft, value)


def sides(a, b, at=0.15):
    """Panels down the flanks and over the sleeves."""
    return two(lambda x, y, z: _edge(np.abs(x) - at - 0.35 * np.maximum(0, y - 1.12)), a, b)


def chest_band(a, b, low=1.02, high=1.09, slope=0.0):
    return two(lambda x, y, z: _edge(y + slope * x - low) * _edge(high - y - slope * x), a, b)


def sash(a, b, wide=0.05):
    return two(lambda x, y, z: _edge(wide - np.abs(0.75 * x + (y - 1.1) * 0.66)), a, b)


def stripes(a, b, wide=0.03, upright=False):
    return two(lambda x, y, z: _edge(np.sin((x if upright else y) * np.pi / wide), 0.2), a, b)


def zigzag(a, b, tall=0.06):
    return two(
        lambda x, y, z: _edge(np.sin((y + 0.5 * np.abs((x / 0.08) % 1 - 0.5) * 0.16) * np.pi / tall), 0.12), a, b
    )


def checks(a, b, size=0.032):
    return two(
        lambda x, y, z: 0.5 * _edge(np.sin(x * np.pi / size), 0.15) + 0.5 * _edge(np.sin(y * np.pi / size), 0.15), a, b
    )


def diamonds(a, b, size=0.075):
    return two(
        lambda x, y, z: _edge(np.sin((x + 0.6 * y) * np.pi / size) * np.sin((x - 0.6 * y) * np.pi / size), 0.06), a, b
    )


def leopard(a, b, dark="#1d130d"):
    def paint(s):
        field = noise(s.local / 0.028 + 5)
        colour = mix(np.broadcast_to(rgb(a), s.local.shape), rgb(b), ramp(0.66, 0.7, field))
        rim = ramp(0.56, 0.59, field) * ramp(0.7, 0.67, field) * ramp(0.3, 0.4, noise(s.local / 0.012))
        return mix(colour, rgb(dark), rim)

    return paint


def blooms(a, *petals):
    """Big flowers, as on a holiday shirt."""

    def paint(s):
        colour = np.broadcast_to(rgb(a), s.local.shape)
        for n, petal in enumerate(petals):
            shift = np.array([0.37 * n, 0.61 * n, 0])
            cell = s.local[:, :2] / 0.13 + shift[:2]
            off = cell - np.floor(cell) - 0.5 + 0.12 * np.sin(np.floor(cell)[:, ::-1] * 9)
            turn, reach = np.arctan2(off[:, 1], off[:, 0]), np.hypot(*off.T)
            colour = mix(colour, rgb(petal), ramp(0.03, -0.01, reach - 0.22 - 0.1 * np.cos(5 * turn)))
            colour = mix(colour, rgb("#fff3c4"), ramp(0.075, 0.055, reach))
        return colour

    return paint


def tweed(a, b):
    return lambda s: mix(
        rgb(a),
        rgb(b),
        np.clip(0.5 + 1.6 * (noise(s.local * (150, 150, 150)) - 0.5) + 0.15 * np.sin(s.local[:, 0] * 190), 0, 1),
    )


def sequins(a, b):
    """Every one catches the light for itself."""

    def paint(s):
        row = np.floor(s.local[:, 1] / 0.011)
        luck = scatter(s.local[:, 0] / 0.011 + 0.5 * row, row, s.local[:, 2] / 0.02)
        return mix(rgb(a), rgb(b), luck) * (0.45 + 1.5 * luck[:, None] ** 3)

    return paint


def plain_cloth(colour):
    return plain(colour, 0.06)
