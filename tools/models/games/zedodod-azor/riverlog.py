"""A fat log with pale ends, ready to be stood on."""
import numpy as np

from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.pictures import rgb
from workshop.shapes import lathe, tube


def bark(s):
    """Deep grooves along the trunk, moss on top."""
    around = np.arctan2(s.at[:, 2], s.at[:, 1])
    groove = noise(np.stack([s.at[:, 0] * 2.2, 4.5 * np.sin(around), 4.5 * np.cos(around)], axis=-1))
    colour = mix(rgb("#5d3a1f"), rgb("#b07a45"), ramp(0.28, 0.6, groove))
    moss = ramp(0.5, 0.62, clouds(s.at * 2.6, 3) + 0.12 * s.normal[:, 1])
    return mix(colour, rgb("#7fb53c"), 0.75 * moss * ramp(0.2, 0.7, s.normal[:, 1]))


def rings(s):
    reach = np.hypot(s.at[:, 1], s.at[:, 2])
    return mix(rgb("#f0c98d"), rgb("#b9803f"), 0.7 * ramp(0.3, 0.9, np.sin(70 * reach)) + 0.3 * ramp(0.22, 0.3, reach))


def make():
    model = Model(picture_px=320, shade_reach=0.15, unseen=())
    trunk = lathe([(0.27, -0.98), (0.3, -0.9), (0.29, -0.3), (0.31, 0.25), (0.3, 0.9), (0.27, 0.98)], 12, capped=False)
    model.add(bark, trunk.turned(z=-np.pi / 2))
    for side in (-1, 1):
        end = lathe([(0.272, 0), (0.18, 0.015), (0, 0.02)], 12, capped=False)
        model.add(rings, end.turned(z=-side * np.pi / 2).at(side * 0.975, 0, 0), detail=1.3)
    twig = [(0.35, 0.24, 0.1), (0.42, 0.4, 0.17), (0.5, 0.47, 0.2)]
    model.add(bark, tube(twig, np.array([0.07, 0.05, 0.045]), 6))
    return model
