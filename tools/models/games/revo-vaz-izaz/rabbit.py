"""A rabbit in a summer dress, with her ears through the hat."""
import numpy as np

from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, limb, melt
from workshop.maths import mix, ramp
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import sphere

from people.fur import bright_eyes, folded, fur, smile, snout
from ._summer import DRESS, sun_hat

FUR = "#f3e2c9"


def _face(s):
    x, y, z = np.abs(s.local[:, 0]), s.local[:, 1], s.local[:, 2]
    pale = ramp(0.12, 0.08, np.hypot(x, 1.2 * (y + 0.09))) * (z > 0.05)
    flush = ramp(0.045, 0.02, np.hypot(x - 0.135, y + 0.06)) * (z > 0)
    return smile(mix(mix(fur(FUR, s), fur("#fffaf2", s), pale), rgb("#ff9fb4"), 0.75 * flush), s, -0.092, 0.07)


def _ears(s):
    x = np.abs(s.local[:, 0])
    middle = 0.085 + 0.16 * (s.local[:, 1] - 0.18)
    return mix(fur(FUR, s), rgb("#ffb5c2"), ramp(0.032, 0.024, np.abs(x - middle)) * (s.normal[:, 2] > 0.3))


def head(_):
    return [(folded(snout(0.115, 0.06, 0.175)), _face)], [
        *bright_eyes((0.09, 0.034, 0.162), 0.05),
        (sphere(0.026, 10).scaled(1.2, 0.85, 0.8).at(0, -0.05, 0.232), plain("#ee7f98", 0)),
    ]


LOOK = Look(skin=FUR, head=1.45, belly=0.95, muscle=0.8, outfit=DRESS)


def make():
    model = person(LOOK, picture_px=768, head=head, fineness=0.7)
    ears = folded(limb((0.08, 0.15, -0.03), (0.15, 0.5, -0.07), 0.052, 0.046))
    model.add(_ears, on_head(LOOK, fire(ears, (-0.24, 0.06, -0.16), (0.24, 0.6, 0.06), 0.016, 420)), weights="Head")
    sun_hat(model, LOOK)
    scut = fire(ball((0, 0.68, -0.22), 0.075), (-0.12, 0.56, -0.34), (0.12, 0.8, -0.1), 0.02, 120)
    model.add(plain("#fffdf6", 0.1, 20), scut, weights="Hips")
    return model
