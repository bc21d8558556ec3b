"""The director: a round robin in a beret and a long scarf, who has seen it done better."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored
from workshop.maths import clouds, mix, ramp
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import loft, sphere, tube

BACK, BREAST, BELLY = "#7d5a3c", "#f0602a", "#fff3dc"
LEG, BEAK = plain("#c9803a", 0.1, 16), plain("#3a2a22", 0.05, 16)
EYE, PUPIL, SHINE = plain("#ffffff", 0), plain("#14161c", 0), plain("#ffffff", 0)
BERET = plain("#2b2f5e", 0.08, 26)


def feathers(s):
    """Brown, with a red face and breast over a pale belly, each with a soft edge."""
    x, y, z = s.at.T
    soft = clouds(s.at * 14, 3)
    front = z + 0.08 * soft
    colour = rgb(BACK) * (0.9 + 0.18 * soft)[:, None]
    colour = mix(colour, rgb(BELLY), ramp(0.1, 0.2, front) * ramp(0.42, 0.32, y + 0.04 * soft))
    red = ramp(0.06, 0.12, front - 0.5 * np.maximum(0, np.abs(x) - 0.16)) * ramp(0.3, 0.36, y + 0.05 * soft)
    return mix(colour, rgb(BREAST), red * ramp(0.9, 0.84, y))


def quills(s):
    rows = np.abs(np.sin(38 * s.at[:, 1] + 12 * s.at[:, 2]))
    return rgb("#6a4a30") * (0.78 + 0.34 * ramp(0.05, 0.5, rows))[:, None]


def knit(s):
    """Wide stripes, red and cream."""
    stripe = np.sin(26 * s.at[:, 1] + 9 * np.arctan2(s.at[:, 0], s.at[:, 2])) > 0
    return mix(rgb("#fff3d6"), rgb("#c42a22"), stripe.astype(float)) * (0.94 + 0.06 * clouds(s.at * 40, 2))[:, None]


def make():
    model = Model(picture_px=640, shade_reach=0.1, unseen=())
    body = melt(
        0.12,
        ball((0, 0.36, 0), 0.33, (1.04, 0.98, 1.0)),
        ball((0, 0.72, 0.04), 0.235, (1.06, 0.96, 1.0)),
        limb((0, 0.26, -0.26), (0, 0.38, -0.5), 0.09, 0.04),
    )
    model.add(feathers, fire(body, (-0.42, 0.0, -0.6), (0.42, 1.0, 0.42), 0.022, 1500), detail=1.0)
    wing = melt(0.05, ball((0.33, 0.38, -0.02), 0.2, (0.3, 0.9, 0.8)), limb((0.34, 0.34, -0.08), (0.26, 0.2, -0.3), 0.06, 0.02))
    model.add(quills, fire(mirrored(wing), (-0.45, 0.1, -0.4), (0.45, 0.62, 0.22), 0.02, 560))

    beak = [(0.7, 0.26), (0.695, 0.32), (0.685, 0.385)]
    rings = [(0.055, 0.05), (0.036, 0.034), (0.006, 0.006)]
    angles = np.arange(10) * 2 * np.pi / 10
    model.add(BEAK, loft([[(w * np.cos(a), y + h * np.sin(a), z) for a in angles] for (y, z), (w, h) in zip(beak, rings)]))
    for sign in (-1, 1):
        model.add(EYE, sphere(0.062, 12).scaled(1, 1.15, 0.6).at(0.09 * sign, 0.79, 0.232))
        model.add(PUPIL, sphere(0.036, 10).scaled(1, 1.15, 0.5).at(0.082 * sign, 0.785, 0.264))
        model.add(SHINE, sphere(0.012, 6).at(0.072 * sign, 0.802, 0.282))
        brow = [(0.03 * sign, 0.856, 0.25), (0.09 * sign, 0.884, 0.24), (0.15 * sign, 0.87, 0.2)]
        model.add(plain("#4a3020", 0.05), tube(brow, np.array([0.013, 0.02, 0.011]), 6))
        # He sits, so his legs hang over the edge.
        model.add(LEG, tube([(0.12 * sign, 0.1, 0.2), (0.125 * sign, 0.06, 0.34), (0.13 * sign, -0.05, 0.38)], 0.024, 7))
        for toe in (-0.05, 0, 0.05):
            model.add(LEG, tube([(0.13 * sign, -0.05, 0.38), (0.13 * sign + toe, -0.07, 0.47)], np.array([0.02, 0.012]), 6))

    beret = melt(0.05, ball((0.05, 0.96, -0.01), 0.25, (1.1, 0.34, 1.05)), ball((0.0, 0.91, 0.03), 0.19, (1, 0.4, 1)))
    model.add(BERET, fire(beret, (-0.28, 0.78, -0.32), (0.38, 1.1, 0.32), 0.02, 460))
    model.add(BERET, tube([(0.05, 1.03, -0.01), (0.07, 1.09, -0.01)], np.array([0.016, 0.012]), 6))

    around = np.linspace(0, 2 * np.pi, 21)
    roll = [(0.245 * np.sin(a), 0.555 + 0.014 * np.sin(3 * a) - 0.02 * np.cos(a), 0.03 + 0.25 * np.cos(a)) for a in around]
    model.add(knit, tube(roll, 0.055, 8), detail=1.2)
    end = [(0.1, 0.55, 0.27), (0.14, 0.46, 0.33), (0.16, 0.36, 0.34), (0.165, 0.25, 0.325)]
    model.add(knit, tube(end, np.array([0.04, 0.055, 0.062, 0.066]), 8), detail=1.2)
    return model
