"""A fluted jelly, a unit wide; the scene gives it its plate."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.pictures import rgb
from workshop.shapes import loft

#: Radius, height and depth of the flutes.
RINGS = [
    (0.47, 0, 0.05), (0.49, 0.05, 0.06), (0.45, 0.2, 0.07), (0.39, 0.36, 0.07), (0.36, 0.42, 0.03), (0.345, 0.45, 0.05),
    (0.31, 0.56, 0.05), (0.25, 0.64, 0.03), (0.14, 0.68, 0.01), (0.001, 0.685, 0),
]


def wobbly(s):
    radius = np.hypot(s.at[:, 0], s.at[:, 2])
    flutes = 0.5 + 0.5 * np.cos(8 * np.arctan2(s.at[:, 0], s.at[:, 2]))
    colour = mix(rgb("#c80f55"), rgb("#ff5d97"), ramp(0.05, 0.65, s.at[:, 1]) * (0.65 + 0.35 * flutes))
    shine = ramp(0.75, 0.95, s.normal[:, 1] * 0.6 + 0.45 * flutes) * ramp(0.08, 0.2, radius)
    return mix(colour, rgb("#ffd9e8"), 0.55 * shine)


def make():
    turns = np.linspace(0, 2 * np.pi, 49)[:-1]
    rings = [
        [((r + d * np.cos(8 * a)) * np.sin(a), y, (r + d * np.cos(8 * a)) * np.cos(a)) for a in turns]
        for r, y, d in RINGS
    ]
    model = Model(picture_px=256, shade_reach=0.15)
    model.add(wobbly, loft(rings))
    return model
