"""A mouse in a summer dress and a sun hat, whose cloth takes a colour of its own."""
import numpy as np

from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, limb, melt
from workshop.maths import mix, ramp
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import sphere, tube

from people.fur import bright_eyes, folded, fur, smile, snout
from ._summer import DRESS, sun_hat

FUR = "#a59ea6"


def _face(s):
    x, y, z = np.abs(s.local[:, 0]), s.local[:, 1], s.local[:, 2]
    pale = ramp(0.13, 0.09, np.hypot(x, 1.1 * (y + 0.1))) * (z > 0.05)
    flush = ramp(0.045, 0.02, np.hypot(x - 0.135, y + 0.06)) * (z > 0)
    colour = mix(fur(FUR, s), fur("#f3e9e6", s), pale)
    return smile(mix(colour, rgb("#ff9fb4"), 0.75 * flush), s, -0.106, 0.07)


def _ears(s):
    x, y, z = np.abs(s.local[:, 0]), s.local[:, 1], s.local[:, 2]
    inner = ramp(0.092, 0.08, np.hypot(x - 0.235, y - 0.16)) * (s.normal[:, 2] > 0.3)
    return mix(fur(FUR, s), rgb("#ffb0bf"), inner)


def head(_):
    return [(folded(snout(0.1, 0.035, 0.235)), _face)], [
        *bright_eyes((0.086, 0.032, 0.16), 0.05),
        (sphere(0.034, 10).scaled(1.1, 0.85, 0.85).at(0, -0.062, 0.277), plain("#ff7f9c", 0)),
    ]


LOOK = Look(skin=FUR, head=1.5, belly=0.95, muscle=0.78, outfit=DRESS)


def make():
    model = person(LOOK, picture_px=768, head=head, fineness=0.7)
    ears = folded(ball((0.235, 0.16, -0.03), 0.125, (1, 1, 0.22)))
    model.add(_ears, on_head(LOOK, fire(ears, (-0.4, 0.0, -0.1), (0.4, 0.32, 0.04), 0.016, 420)), weights="Head")
    sun_hat(model, LOOK)
    tail = [(0, 0.66, -0.16), (0.04, 0.5, -0.34), (0.16, 0.42, -0.44), (0.3, 0.5, -0.46), (0.34, 0.64, -0.42)]
    model.add(plain("#f2a6b4", 0.05), tube(tail, np.linspace(0.026, 0.01, 5), 6), weights="Hips")
    return model
