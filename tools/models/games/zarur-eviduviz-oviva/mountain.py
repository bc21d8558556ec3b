"""The mountain: a broad cliff of grey rock under a meadow, leaning back so that all of its face can be seen. It stands as
the scene needs it."""
import numpy as np

from workshop.clay import fire, soft_max
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import BACK, DOWN, Model
from workshop.pictures import rgb

HEIGHT = 10.0


def cliff(points):
    x, y, z = points.T
    buttress = 1.5 * (clouds(points * (0.2, 0.07, 0.2) + 3, 3) - 0.5)
    crag = 1.5 * (clouds(points * (0.42, 0.34, 0.42) + 11, 3) - 0.5)
    strata = 0.16 * np.sin(2.1 * y + 3 * clouds(points * 0.3, 2))
    rough = buttress + crag + strata
    sides = np.abs(x) - (10.9 - 0.2 * y - 0.8 * ramp(2.5, 0, y) * 0)
    front = z - (3.6 - 0.27 * y)
    back = -4.6 - z
    wall = soft_max(soft_max(sides, front, 1.6), back, 1.0) - rough
    top = y - HEIGHT - 0.22 * (clouds(points * (0.5, 0, 0.5), 2) - 0.5)
    return 0.9 * soft_max(wall, top, 0.35)


def rock(s):
    x, y, z = s.at.T
    tone = clouds(s.at * 0.55, 4)
    colour = mix(rgb("#8e8d98"), rgb("#cdbfae"), ramp(0.3, 0.7, tone))
    layers = clouds(s.at * (0.5, 3.4, 0.5) + 7, 3)
    colour = colour * (0.74 + 0.5 * layers)[:, None]
    cracks = np.abs(clouds(s.at * (1.3, 0.45, 1.3) + 20, 3) - 0.5)
    colour = mix(colour, rgb("#4f4c5c"), 0.7 * ramp(0.02, 0.004, cracks))
    colour = mix(colour, rgb("#efe6da"), 0.35 * ramp(0.2, 0.6, s.normal[:, 1]))
    turf = mix(rgb("#4fae25"), rgb("#8fe04a"), clouds(s.at * 1.8, 3))
    drips = 0.9 * noise(np.column_stack([1.7 * x, 0 * y, 0.4 * z])) + 0.35 * noise(s.at * (5, 0, 5))
    green = ramp(-0.04, 0.04, y - HEIGHT + 0.12 + drips * 0.75)
    tufts = ramp(0.62, 0.78, s.normal[:, 1] + 0.25 * (noise(s.at * 3) - 0.5))
    foot = ramp(0.75, 0.5, y - 0.8 * noise(s.at * 1.3))
    return mix(colour, turf * (0.85 + 0.3 * noise(s.at * 11))[:, None], np.maximum(np.maximum(green, foot), 0.9 * tufts))


def make():
    model = Model(picture_px=1536, shade_reach=1.2, unseen=(DOWN, BACK))
    model.add(rock, fire(cliff, (-13.0, -0.6, -6.5), (13.0, 11.2, 6.0), 0.26, 9000))
    return model
