"""The round stone base of the tower: two courses of dressed stone and a paved top."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.paints import stone
from workshop.pictures import rgb
from workshop.shapes import lathe, wedge

RADIUS, HEIGHT = 2.73, 0.74
#: From the ground up: outer radius, height and number of stones.
COURSES = ((2.73, 0.4, 22), (2.56, 0.26, 20))


def _paved(s):
    """A darker ring under the bricks, so that a gap in the tower shows from afar."""
    radius = np.hypot(s.at[:, 0], s.at[:, 2])
    ring = ramp(0.9, 0.94, radius) * ramp(1.76, 1.72, radius)
    return mix(stone("#d8cbb4")(s), rgb("#7d6f66"), 0.75 * ring)


def make():
    model = Model(1024, shade_reach=0.35)
    foot = 0.0
    for row, (radius, height, count) in enumerate(COURSES):
        for place in range(count):
            start = 2 * np.pi * (place + 0.5 * row) / count
            block = wedge(1.9, radius, start + 0.008, start + 2 * np.pi / count - 0.008, height - 0.012, 0.035)
            colour = ("#cdbfa6", "#b9ab98", "#dccbae", "#a9a29a")[(3 * place + row) % 4]
            model.add(stone(colour), block.turned(x=-np.pi / 2).at(0, foot + height / 2, 0))
        foot += height
    top = lathe([(2.4, foot - 0.04), (2.46, foot), (2.46, HEIGHT - 0.03), (2.42, HEIGHT), (0.0, HEIGHT)], 48, capped=False)
    model.add(_paved, top)
    return model
