"""A badger in a baker's whites: striped face, tall hat, pink apron."""
import numpy as np

from people.body import WRIST_AT
from people.clothes import band, shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, limb, melt
from workshop.maths import mix, ramp
from workshop.paints import plain, where
from workshop.pictures import rgb
from workshop.shapes import lathe, sphere

from people.fur import bright_eyes, folded, fur, smile, snout

WHITE, PINK, RED = plain("#fffaf1", 0.06, 9), plain("#ff7fb0", 0.08, 9), plain("#dc3540", 0.1, 9)


def _apron(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0.02) & (x < 0.135 + 0.5 * np.maximum(0, 0.98 - y)) & (y < 1.14)


def _face(s):
    """Black stripes from the nose through the eyes to the ears; the back of the head is grey."""
    x, y, z = np.abs(s.local[:, 0]), s.local[:, 1], s.local[:, 2]
    middle = 0.066 + 0.3 * (y + 0.01)
    stripe = ramp(0.043, 0.034, np.abs(x - middle)) * ramp(-0.115, -0.09, y) * ramp(0.29, 0.25, z)
    colour = mix(fur("#fbf7ef", s), fur("#2a2630", s), stripe * ramp(-0.1, -0.06, z))
    colour = mix(colour, fur("#77727c", s), ramp(-0.05, -0.1, z))
    return smile(colour, s, -0.104, 0.095)


def _ears(s):
    return mix(fur("#2a2630", s), fur("#fbf7ef", s), ramp(0.196, 0.205, s.local[:, 1]))


def head(_):
    ears = folded(ball((0.165, 0.155, -0.03), 0.055, (1, 1, 0.7)))
    return [(folded(snout(0.105, 0.055, 0.215)), _face), (ears, _ears)], [
        *bright_eyes((0.082, 0.03, 0.158), 0.05),
        (sphere(0.04, 10).scaled(1.15, 0.8, 0.8).at(0, -0.052, 0.262), plain("#17131a", 0)),
    ]


LOOK = Look(
    skin="#4c4853", head=1.42, belly=1.22, muscle=1.05,
    outfit=(
        top(where(_apron, PINK, WHITE), sleeve=WRIST_AT - 0.03, thickness=0.026),
        skirt(where(lambda s: s.at[:, 2] > 0.02, PINK, WHITE), hem_y=0.5, waist=0.24, flare=0.14),
        band(RED, 0.79, 0.84, 0.05),
        trousers(plain("#6c7690", 0.1)),
        shoes(plain("#f2efe8")),
    ),
)


def make():
    model = person(LOOK, picture_px=1024, head=head)
    box = (-0.34, 0.05, -0.34), (0.34, 0.62, 0.34)
    puffs = [ball((0.125 * np.sin(a), 0.36 + 0.02 * np.cos(3 * a), 0.125 * np.cos(a) - 0.02), 0.115) for a in np.linspace(0, 2 * np.pi, 8)[:-1]]
    crown = melt(0.03, *puffs, ball((0, 0.4, -0.02), 0.15), limb((0, 0.16, -0.02), (0, 0.32, -0.02), 0.15, 0.15))
    model.add(WHITE, on_head(LOOK, fire(crown, *box, 0.016, 900)), weights="Head")
    brim = [(0.166, 0.135), (0.172, 0.145), (0.176, 0.235), (0.168, 0.245), (0.15, 0.24)]
    model.add(plain("#efe7da", 0.05), on_head(LOOK, lathe(brim, 22, capped=False).at(z=-0.02)), weights="Head")
    scarf = melt(0.02, *[ball((0.125 * np.sin(a), 1.245 - 0.025 * np.cos(a), 0.02 + 0.115 * np.cos(a)), 0.04) for a in np.linspace(0, 2 * np.pi, 15)[:-1]],
                 limb((0, 1.21, 0.155), (0.05, 1.12, 0.2), 0.035, 0.045), limb((0, 1.21, 0.155), (-0.05, 1.13, 0.2), 0.035, 0.045))
    model.add(RED, fire(scarf, (-0.25, 1.0, -0.2), (0.25, 1.35, 0.3), 0.016, 500), weights="Spine")
    return model
