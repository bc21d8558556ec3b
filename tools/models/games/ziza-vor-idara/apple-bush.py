"""A round, leafy bush hung with apples. The scene colours the apples: red, gold, or green once they are picked."""
from dataclasses import replace

import numpy as np

from workshop.clay import ball, fire, melt
from workshop.maths import clouds, mix, noise, ramp, scatter
from workshop.model import Model
from workshop.paints import plain, tinted
from workshop.pictures import rgb
from workshop.shapes import sphere, tube

APPLES = 22
MIDDLE = np.array([0, 0.6, 0])
#: Middle and radius of each bough's leaves.
BOUGHS = [
    ((0, 0.62, 0), 0.5), ((0, 0.98, 0), 0.33), ((0.36, 0.5, 0.12), 0.33), ((-0.36, 0.52, 0.1), 0.33), ((0.05, 0.48, 0.38), 0.33),
    ((-0.08, 0.5, -0.38), 0.33), ((0.26, 0.82, -0.2), 0.3), ((-0.25, 0.84, 0.2), 0.3), ((0.27, 0.3, -0.3), 0.28), ((-0.3, 0.3, -0.26), 0.28),
    ((0.3, 0.3, 0.32), 0.27), ((-0.28, 0.3, 0.34), 0.27),
]


def leaves(s):
    """Light leaves over dark ones, paler towards the sun."""
    tuft = noise(s.at * 21) * 0.6 + noise(s.at * 43 + 7) * 0.4
    green = mix(rgb("#1c5a1e"), rgb("#58a832"), ramp(0.3, 0.68, tuft + 0.25 * (s.at[:, 1] - 0.6)))
    return mix(green, rgb("#a3d94e"), 0.75 * ramp(0.62, 0.72, tuft) * ramp(-0.2, 0.7, s.normal[:, 1])) * (0.8 + 0.4 * clouds(s.at * 3, 2))[:, None]


def peel(s):
    up = ramp(-0.6, 0.9, s.normal[:, 1] + 0.5 * s.normal[:, 2])
    return rgb("#ffffff") * (0.62 + 0.42 * up)[:, None]


def make():
    model = Model(picture_px=512, shade_reach=0.3)
    body = melt(0.07, *(ball(at, radius) for at, radius in BOUGHS))
    model.add(plain("#6b4526"), tube([(0, 0, 0), (0.02, 0.3, 0)], np.array([0.11, 0.08]), 6))
    model.add(leaves, fire(body, (-0.8, 0, -0.82), (0.8, 1.4, 0.82), 0.04, 1150))
    # Evenly round the bush, by the golden angle, each apple sunk a little into the leaves.
    for index in range(APPLES):
        up = 0.93 - 1.45 * (index + 0.5) / APPLES
        turn = 2.39996 * index + 0.5 * float(scatter(index, 3))
        way = np.array([np.sqrt(1 - up * up) * np.sin(turn), up, np.sqrt(1 - up * up) * np.cos(turn)])
        reach = np.linspace(0.3, 1.1, 200)
        outside = body((MIDDLE + reach[:, None] * way).astype(np.float32)) > 0
        spot = MIDDLE + (reach[np.argmax(outside)] + 0.022) * way
        model.add(tinted(peel), replace(sphere(0.085, 8), crease=np.pi).at(*spot), detail=0.6)
    return model
