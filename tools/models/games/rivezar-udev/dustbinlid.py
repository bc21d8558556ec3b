"""A dented dustbin lid that looks along +z, with a handle."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.paints import metal
from workshop.pictures import rgb
from workshop.shapes import lathe, tube


def zinc(s):
    radius, around = np.hypot(s.at[:, 0], s.at[:, 1]), np.arctan2(s.at[:, 0], s.at[:, 1])
    ribs = ramp(0.55, 0.95, np.abs(np.cos(6 * around))) * ramp(0.12, 0.2, radius) * ramp(0.44, 0.38, radius)
    colour = metal("#a9b8c4")(s) * (1 - 0.16 * ribs)[:, None]
    return mix(colour, rgb("#4f9be0"), 0.85 * ramp(0.014, 0.008, np.abs(radius - 0.435)))


def make():
    model = Model(picture_px=384, shade_reach=0.1, unseen=())
    profile = [(0.5, -0.05), (0.515, -0.02), (0.5, 0.02), (0.46, 0.035), (0.4, 0.05), (0.24, 0.09), (0, 0.115)]
    model.add(zinc, lathe(profile, 32).turned(x=np.pi / 2))
    handle = [(-0.13, 0, 0.09), (-0.11, 0, 0.18), (0, 0, 0.2), (0.11, 0, 0.18), (0.13, 0, 0.09)]
    model.add(metal("#7f8f9a"), tube(handle, 0.02, 7))
    return model
