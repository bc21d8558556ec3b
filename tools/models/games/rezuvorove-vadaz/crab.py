"""A cheeky crab that faces +z. Its claws and two sets of legs are meshes of their own, which the scene moves; its shell
takes the scene's colour."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.paints import TINTED_ALPHA, plain
from workshop.pictures import rgb
from workshop.shapes import sphere, tube

CREAM = "#ffe6c2"
EYE_AT = (0.135, 0.83, 0.22)


def dyed(shell, plain_colour, cream):
    """The scene's colour where `cream` is 0."""
    colour = mix(shell, plain_colour, cream)
    return np.column_stack([colour, TINTED_ALPHA + (1 - TINTED_ALPHA) * np.clip(cream, 0, 1)])


def shell(s):
    x, y, z = s.at.T
    soft = clouds(s.at * 7, 3)
    pale = np.ones((len(s.at), 1)) * (0.66 + 0.2 * soft + 0.22 * ramp(0.3, 0.62, y))[:, None] * np.ones(3)
    spots = ramp(0.63, 0.7, noise(s.at * 8.5 + 3)) * ramp(0.46, 0.56, y)
    pale = mix(pale, np.ones(3), 0.75 * spots)
    belly = ramp(0.34, 0.27, y + 0.1 * x * x) * 0.95
    colour = mix(pale, rgb(CREAM), belly)
    cream = belly
    front = z > 0.1
    # A grin with one tooth missing, and rosy cheeks.
    grin = 0.335 + 0.62 * x * x
    mouth = front * ramp(0.245, 0.225, np.abs(x)) * ramp(grin + 0.02, grin + 0.012, y) * ramp(0.268, 0.28, y - 0.25 * x * x)
    mouth = np.clip(mouth, 0, 1)
    teeth = mouth * (y > grin - 0.03) * (np.abs((x * 13) % 1 - 0.5) < 0.43) * (np.abs(x - 0.04) > 0.038)
    cheeks = front * ramp(0.085, 0.04, np.hypot(np.abs(x) - 0.3, y - 0.42))
    colour = mix(colour, rgb("#ff7a8a"), 0.7 * cheeks)
    colour = mix(colour, rgb("#5a1420"), mouth)
    colour = mix(colour, rgb("#fffdf4"), teeth)
    return dyed(colour, colour, np.maximum.reduce([cream, mouth, 0.7 * cheeks]))


def claw_paint(s):
    """Pale at the tips of its fingers."""
    soft = clouds(s.at * 8, 3)
    colour = np.ones((len(s.at), 3)) * (0.72 + 0.24 * soft + 0.1 * ramp(0.4, 0.8, s.at[:, 1]))[:, None]
    tips = ramp(0.82, 0.94, s.at[:, 1])
    return dyed(colour, rgb("#fff0d8"), 0.9 * tips)


def leg_paint(s):
    colour = np.ones((len(s.at), 3)) * (0.6 + 0.3 * clouds(s.at * 9, 2))[:, None]
    return dyed(colour, rgb("#ffe0bc"), 0.85 * ramp(0.1, 0.03, s.at[:, 1]))


def claw(side, size):
    k = size
    centre = (0.6, 0.56, 0.24)
    arm = melt(0.06, limb((0.3, 0.36, 0.14), (0.5, 0.3, 0.24), 0.07, 0.075), limb((0.5, 0.3, 0.24), (0.59, 0.46, 0.25), 0.075, 0.09))
    palm = ball(centre, 0.175 * k, (0.95, 1.05, 0.66))
    finger = melt(0.05, limb((0.52, 0.64, 0.24), (0.44, 0.8, 0.25), 0.105 * k, 0.075 * k), limb((0.44, 0.8, 0.25), (0.53, 0.96, 0.26), 0.075 * k, 0.02))
    thumb = melt(0.05, limb((0.68, 0.62, 0.24), (0.77, 0.76, 0.25), 0.085 * k, 0.06 * k), limb((0.77, 0.76, 0.25), (0.69, 0.91, 0.26), 0.06 * k, 0.018))
    body = melt(0.05, arm, palm, finger, thumb)
    shape = fire(body, (0.16, 0.16, 0.0), (0.94, 1.04, 0.46), 0.018, 720)
    return shape if side > 0 else shape.scaled(-1, 1, 1)


def leg(side, place):
    z = (0.1, -0.03, -0.17)[place]
    out = (0.5, 0.56, 0.5)[place]
    turn = (0.14, 0.0, -0.16)[place]
    path = [(0.24, 0.3, z), (0.4, 0.38, z + 0.4 * turn), (out, 0.3, z + 0.8 * turn), (out + 0.1, 0.13, z + 1.1 * turn), (out + 0.12, 0.0, z + 1.3 * turn)]
    return tube([(side * x, y, z) for x, y, z in path], np.array([0.05, 0.062, 0.055, 0.036, 0.012]), 7)


def make():
    model = Model(picture_px=768, shade_reach=0.12, unseen=())
    body = melt(
        0.1,
        ball((0, 0.4, -0.02), 0.3, (1.32, 0.82, 1.02)),
        ball((0, 0.5, -0.04), 0.22, (1.25, 0.75, 1)),
        limb((0.12, 0.55, 0.1), (EYE_AT[0], 0.76, 0.17), 0.06, 0.042),
        limb((-0.12, 0.55, 0.1), (-EYE_AT[0], 0.76, 0.17), 0.06, 0.042),
    )
    model.add(shell, fire(body, (-0.5, 0.08, -0.4), (0.5, 0.86, 0.4), 0.018, 1700), detail=1.5)
    for side in (-1, 1):
        x, y, z = side * EYE_AT[0], EYE_AT[1], EYE_AT[2]
        look = 0.012 * side
        model.add(plain("#ffffff", 0), sphere(0.115, 14).scaled(1, 1.12, 0.95).at(x, y, z))
        model.add(plain("#15161d", 0), sphere(0.055, 10).scaled(1, 1.2, 0.5).at(x - look, y - 0.01, z + 0.09))
        model.add(plain("#ffffff", 0), sphere(0.019, 6).at(x - look + 0.022, y + 0.025, z + 0.118))
        brow = [(x - 0.1, y + 0.11 - 0.032 * side, z + 0.07), (x, y + 0.135, z + 0.075), (x + 0.1, y + 0.11 + 0.032 * side, z + 0.06)]
        model.add(plain("#5a1a1a", 0.05), tube(brow, np.array([0.018, 0.026, 0.018]), 6))
        model.add(claw_paint, claw(side, 1.12 if side > 0 else 0.95), detail=1.1, node="clawR" if side > 0 else "clawL")
        for place in range(3):
            model.add(leg_paint, leg(side, place), node="legsA" if (place + (side > 0)) % 2 else "legsB")
    return model
