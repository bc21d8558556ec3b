"""A striped paper cone full of chips, mouth up. Turned over it is a crown."""
import numpy as np

from workshop.maths import clouds, mix, ramp
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import box, lathe


def paper(s):
    around = np.arctan2(s.at[:, 0], s.at[:, 2]) / (2 * np.pi)
    stripe = ramp(0.06, 0.1, np.abs((around * 9) % 1 - 0.5) - 0.16)
    colour = mix(rgb("#e0262f"), rgb("#fffaf0"), stripe)
    band = ramp(0.8, 0.805, s.at[:, 1]) * ramp(0.9, 0.895, s.at[:, 1])
    return mix(colour, rgb("#1f6fd1"), band) * (0.9 + 0.16 * clouds(s.at * 9, 3))[:, None]


def crisp(s):
    """Golden, browner along the edges."""
    return mix(rgb("#ffc94a") * (0.85 + 0.3 * clouds(s.local * 14, 3))[:, None], rgb("#d98a22"), 0.55 * s.worn)


def make():
    model = Model(picture_px=512, shade_reach=0.16, unseen=())
    cone = [(0.015, 0), (0.4, 0.96), (0.375, 0.95), (0.3, 0.76), (0, 0.74)]
    model.add(paper, lathe(cone, 22))
    luck = np.random.default_rng(4)
    for ring, count in ((0.0, 1), (0.14, 6), (0.27, 11)):
        for place in range(count):
            angle = 2 * np.pi * (place + 0.3 * luck.random()) / count
            lean = 0.2 + 1.1 * ring
            chip = box(0.085, 0.5, 0.085, 0.012).turned(y=luck.random() * 2).at(y=0.08 + 0.16 * luck.random())
            chip = chip.turned(x=lean * (0.7 + 0.5 * luck.random()) * (ring > 0)).turned(y=angle)
            model.add(crisp, chip.at(ring * np.sin(angle), 0.88, ring * np.cos(angle)))
    return model
