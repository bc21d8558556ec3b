"""The quizmaster: a badger in a green waistcoat, with a bow tie, a watch chain and half-moon spectacles."""
import numpy as np

from people.body import WRIST_AT
from people.clothes import shoes, top, trousers
from people.head import eyes
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, carve, fire, limb, melt, mirrored
from workshop.maths import mix, noise, ramp
from workshop.paints import plain, shaded, where
from workshop.pictures import rgb
from workshop.shapes import hoop, sphere, tube

from ._palette import BRASS

SHIRT, TWEED = plain("#f7efdc", 0.05), plain("#7a5232", 0.3, 60)
WAISTCOAT = plain("#2c7040", 0.12)
BOW = plain("#c0392b", 0.08)


def _buttoned(s):
    """A row of brass buttons, and the opening that they close."""
    x, y, z = s.at[:, 0], s.at[:, 1], s.at[:, 2]
    return (z > 0) & (np.hypot(x, (y * 11) % 1 / 11 - 0.045) < 0.014) & (y < 1.06)


def _open(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0.02) & (x < 0.42 * (y - 1.02)) & (y > 1.02)


VEST = where(_buttoned, plain("#e8b84a"), where(_open, SHIRT, WAISTCOAT))


def badger(look):
    skull = melt(
        0.05,
        ball((0, 0.025, -0.015), 0.205, (1.02, 1, 1)),
        ball((0.11, -0.075, 0.03), 0.115),
        limb((0, -0.045, 0.1), (0, -0.075, 0.27), 0.112, 0.066),
        ball((0, -0.13, 0.06), 0.1),
    )
    ear = carve(ball((0.155, 0.17, -0.03), 0.064, (1, 1, 0.6)), ball((0.165, 0.172, 0.005), 0.04, (1, 1, 0.7)), 0.012)
    ruff = melt(0.05, ball((0.19, -0.09, -0.03), 0.07, (1.1, 0.9, 0.9)), limb((0.15, -0.12, 0.02), (0.24, -0.155, -0.01), 0.05, 0.012))
    face = mirrored(melt(0.03, skull, ear, ruff))

    def paint(s):
        x, y, z = np.abs(s.local[:, 0]), s.local[:, 1], s.local[:, 2]
        fur = 0.86 + 0.28 * noise(s.local * (60, 60, 14))
        # The stripe runs from beside the nose over the eye to the ear.
        middle = 0.05 + 0.055 * ramp(0.24, 0.02, z)
        stripe = ramp(0.046, 0.036, np.abs(x - middle)) * ramp(-0.055, -0.035, y + 0.05 * ramp(0.1, 0.25, z)) * (z > -0.12)
        colour = mix(rgb("#fbf6ea"), rgb("#2a2422"), stripe)
        back = np.maximum(ramp(-0.05, -0.11, z), ramp(-0.13, -0.17, y) * (z < 0.16))
        colour = mix(colour, rgb("#8b857c"), back * (1 - stripe))
        tips = ramp(0.2, 0.215, y) * (np.abs(x - 0.155) < 0.07)
        colour = mix(colour, rgb("#fbf6ea"), tips)
        lip = -0.118 + 4.5 * x * x - 0.1 * (z - 0.2)
        mouth = ramp(0.008, 0.004, np.abs(y - lip)) * ramp(0.075, 0.06, x) * (z > 0.16)
        return shaded(mix(colour, rgb("#4a1c18"), mouth), fur)

    nose = mirrored(ball((0, -0.05, 0.335), 0.04, (1.25, 0.85, 0.75)))
    return [(face, paint), (nose, plain("#171211"))], [(shape.at(z=0.034), paint) for shape, paint in eyes(look)]


LOOK = Look(
    skin="#3b3633", eyes="#5a3214", head=1.34, belly=1.42, muscle=1.1, hips=1.05,
    outfit=(
        trousers(TWEED, hem_y=0.1, thickness=0.02),
        top(SHIRT, sleeve=WRIST_AT - 0.03, thickness=0.02),
        top(VEST, sleeve=-0.015, hem_y=0.74, thickness=0.036),
        shoes(plain("#4a2a18"), top_y=0.12),
    ),
)


def make():
    model = person(LOOK, picture_px=1024, head=badger)
    bow = melt(0.01, limb((0.02, 0, 0), (0.1, 0.012, -0.01), 0.022, 0.052), ball((0, 0, 0.012), 0.032))
    tie = fire(mirrored(bow), (-0.17, -0.07, -0.07), (0.17, 0.07, 0.06), 0.009, 260)
    model.add(BOW, tie.at(0, 1.235, 0.2), weights="Spine")
    chain = [(x, 0.93 - 0.055 * np.cos(x * 14), 0.315 - 0.9 * x * x) for x in np.linspace(-0.11, 0.11, 9)]
    model.add(BRASS, tube(chain, 0.009, 6), sphere(0.022, 8).at(*chain[-1]), weights="Spine01")
    for side in (-1, 1):
        rim = hoop(0.058, 0.068, 0.012, 18).turned(x=np.pi / 2 - 0.25).at(side * 0.076, -0.012, 0.27)
        model.add(BRASS, on_head(LOOK, rim), weights="Head")
    bridge = tube([(-0.02, 0.01, 0.275), (0, 0.02, 0.285), (0.02, 0.01, 0.275)], 0.006, 6)
    model.add(BRASS, on_head(LOOK, bridge), weights="Head")
    return model
