"""A black cat in full gallop, towards +x."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.pictures import rgb


def body(points):
    folded = points * (1, 1, 1)
    folded[:, 2] = np.abs(points[:, 2])
    trunk = melt(0.1, limb((-0.34, 0.46, 0), (0.3, 0.5, 0), 0.15, 0.16), limb((0.3, 0.52, 0), (0.48, 0.66, 0), 0.11, 0.1))
    head = melt(0.03, ball((0.56, 0.72, 0), 0.17, (1, 0.92, 1.05)), ball((0.69, 0.67, 0), 0.07), limb((0.53, 0.82, 0.1), (0.5, 0.96, 0.13), 0.065, 0.012))
    fore = melt(0.04, limb((0.3, 0.46, 0.09), (0.55, 0.3, 0.1), 0.07, 0.05), limb((0.55, 0.3, 0.1), (0.74, 0.27, 0.1), 0.05, 0.05))
    hind = melt(0.05, ball((-0.32, 0.44, 0.1), 0.13), limb((-0.36, 0.38, 0.11), (-0.58, 0.24, 0.11), 0.08, 0.05), limb((-0.58, 0.24, 0.11), (-0.76, 0.3, 0.11), 0.05, 0.045))
    tail = melt(0.03, limb((-0.44, 0.52, 0), (-0.72, 0.72, 0), 0.05, 0.045), limb((-0.72, 0.72, 0), (-0.82, 1.0, 0), 0.045, 0.05), limb((-0.82, 1.0, 0), (-0.7, 1.14, 0), 0.05, 0.035))
    return melt(0.05, trunk, head, fore, hind, tail)(folded)


def fur(s):
    x, y, z = s.at[:, 0], s.at[:, 1], np.abs(s.at[:, 2])
    colour = mix(rgb("#17142a"), rgb("#3a3560"), ramp(-0.4, 1, s.normal[:, 1]))
    paws = (y < 0.33) & ((x > 0.68) | (x < -0.68))
    colour = np.where((paws | (np.hypot(x - 0.4, y - 0.47) < 0.1))[:, None], rgb("#fff3e2"), colour)
    eye = np.hypot(y - 0.75, 0.9 * (z - 0.085))
    ahead = x > 0.6
    colour = mix(colour, rgb("#ffd93a"), ramp(0.058, 0.05, eye) * ahead)
    colour = mix(colour, rgb("#140c10"), ramp(0.03, 0.024, np.hypot(0.5 * (y - 0.75), z - 0.085)) * (eye < 0.05) * ahead)
    return mix(colour, rgb("#ff8fb4"), ramp(0.032, 0.024, np.hypot(y - 0.69, z)) * (x > 0.72))


def make():
    model = Model(picture_px=384, shade_reach=0.15, unseen=())
    model.add(fur, fire(body, (-1, 0.12, -0.34), (0.85, 1.24, 0.34), 0.024, 1500))
    return model
