"""A cross white goose who stands very upright, all neck and indignation."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored
from workshop.maths import clouds, mix, ramp
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import loft, sphere, tube

ORANGE = plain("#ff8f1c", 0.12, 14)
EYE, PUPIL, SHINE = plain("#ffffff", 0), plain("#15161a", 0), plain("#ffffff", 0)
BROW = plain("#d8dde2", 0.05, 20)


def down(s):
    soft = clouds(s.at * 15, 3)
    return mix(rgb("#fffdf8") * (0.95 + 0.08 * soft)[:, None], rgb("#c9d6e2"), 0.5 * ramp(0.35, 0.1, s.at[:, 1] + 0.06 * soft))


def quills(s):
    rows = np.abs(np.sin(40 * s.at[:, 2] + 14 * s.at[:, 1]))
    return mix(rgb("#fffdf8"), rgb("#aebccb"), 0.75 * ramp(0.3, 0.02, rows))


def ellipses(path, widths, heights, sides=10):
    angles = np.arange(sides) * 2 * np.pi / sides
    return loft([[(w * np.cos(a), y + h * np.sin(a), z) for a in angles] for (y, z), w, h in zip(path, widths, heights)])


def make():
    model = Model(picture_px=512, shade_reach=0.1, unseen=())
    body = melt(
        0.09,
        ball((0, 0.3, -0.05), 0.2, (1.02, 0.92, 1.25)),
        limb((0, 0.36, 0.06), (0, 0.56, 0.1), 0.145, 0.078),
        limb((0, 0.55, 0.1), (0, 0.8, 0.07), 0.074, 0.066),
        ball((0, 0.87, 0.1), 0.104, (1, 0.95, 1.12)),
        limb((0, 0.33, -0.25), (0, 0.43, -0.39), 0.08, 0.02),
    )
    model.add(down, fire(body, (-0.26, 0.05, -0.46), (0.26, 1.02, 0.3), 0.015, 1300))
    side = melt(0.04, ball((0.2, 0.35, -0.05), 0.17, (0.28, 0.66, 1.1)), limb((0.2, 0.34, -0.16), (0.13, 0.36, -0.36), 0.05, 0.012))
    model.add(quills, fire(mirrored(side), (-0.3, 0.16, -0.42), (0.3, 0.54, 0.2), 0.015, 560))

    upper = [(0.875, 0.18), (0.868, 0.25), (0.856, 0.32), (0.85, 0.36)]
    model.add(ORANGE, ellipses(upper, [0.062, 0.052, 0.044, 0.016], [0.042, 0.03, 0.02, 0.008]), detail=1.4)
    lower = [(0.83, 0.17), (0.81, 0.24), (0.796, 0.3), (0.793, 0.325)]
    model.add(ORANGE, ellipses(lower, [0.05, 0.042, 0.034, 0.012], [0.02, 0.016, 0.012, 0.006]), detail=1.4)
    model.add(plain("#b8342c"), ellipses([(0.846, 0.18), (0.833, 0.26), (0.826, 0.29)], [0.045, 0.036, 0.02], [0.022, 0.012, 0.006]))

    for sign in (-1, 1):
        model.add(EYE, sphere(0.04, 12).scaled(0.8, 1.12, 0.8).at(0.062 * sign, 0.908, 0.168))
        model.add(PUPIL, sphere(0.021, 8).scaled(0.8, 1.15, 0.6).at(0.062 * sign, 0.903, 0.195))
        model.add(SHINE, sphere(0.007, 6).at(0.057 * sign, 0.914, 0.207))
        # Drawn down to the beak: she is not amused.
        model.add(BROW, tube([(0.018 * sign, 0.927, 0.2), (0.062 * sign, 0.953, 0.19), (0.104 * sign, 0.967, 0.15)], np.array([0.013, 0.018, 0.009]), 6))
        model.add(ORANGE, tube([(0.08 * sign, 0.16, -0.03), (0.085 * sign, 0.02, -0.01)], 0.021, 7))
        outline = [(-0.035, -0.03), (0.035, -0.03), (0.085, 0.12), (0.04, 0.105), (0.0, 0.135), (-0.04, 0.105), (-0.085, 0.12)]
        foot = loft([[(x * k, y, z * k) for x, z in outline] for y, k in ((0, 1), (0.022, 0.8))])
        model.add(ORANGE, foot.turned(y=0.25 * sign).at(0.09 * sign, 0, 0))
    tuft = [(0, 0.96, 0.09), (0.008, 1.0, 0.07), (0.02, 1.025, 0.03)]
    model.add(plain("#fffdf8", 0.05), tube(tuft, np.array([0.017, 0.012, 0.004]), 6))
    return model
