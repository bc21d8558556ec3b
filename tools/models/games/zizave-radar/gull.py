"""A plump gull with greedy eyes and a knitted scarf, which each player's own colour dyes."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored
from workshop.maths import clouds, mix, ramp
from workshop.model import Model
from workshop.paints import plain, tinted
from workshop.pictures import rgb
from workshop.shapes import loft, sphere, tube

WHITE, GREY, TIP = "#fffdf6", "#9fb0c2", "#2c313c"
LEG = plain("#ff9226", 0.15, 20)
EYE, PUPIL, SHINE = plain("#ffffff", 0), plain("#14161c", 0), plain("#ffffff", 0)
LID = plain("#d9dfe4", 0.06, 20)


def feathers(s):
    """White, but for a grey back whose colour ends in a soft edge."""
    soft = clouds(s.at * 16, 3)
    back = ramp(0.02, 0.2, -s.at[:, 2] - 0.35 * np.abs(s.at[:, 1] - 0.36) + 0.05 * soft)
    return mix(rgb(WHITE) * (0.95 + 0.08 * soft)[:, None], rgb(GREY), 0.85 * back)


def wing(s):
    """Rows of feathers, the last ones black with white tips."""
    along = -s.at[:, 2]
    rows = np.abs(np.sin(46 * along + 9 * s.at[:, 1]))
    plain_grey = rgb(GREY) * (0.82 + 0.26 * ramp(0.05, 0.5, rows))[:, None]
    tipped = mix(plain_grey, rgb(TIP), ramp(0.2, 0.24, along))
    return mix(tipped, rgb(WHITE), ramp(0.33, 0.345, along) * ramp(0.385, 0.37, along))


def beak(s):
    colour = mix(rgb("#ffc21e"), rgb("#ff9d0a"), ramp(0.75, 0.69, s.at[:, 1]))
    spot = np.hypot(s.at[:, 2] - 0.35, s.at[:, 1] - 0.7)
    return mix(colour, rgb("#e8382c"), ramp(0.034, 0.026, spot))


def knit(s):
    ribs = np.abs(np.sin(30 * np.arctan2(s.at[:, 0], s.at[:, 2] - 0.03)))
    return plain("#f4f4f4", 0.05, 30)(s) * (0.72 + 0.3 * ramp(0.05, 0.5, ribs))[:, None]


def fringe(s):
    ribs = np.abs(np.sin(110 * s.at[:, 0]))
    stripe = np.where(np.floor((0.6 - s.at[:, 1]) / 0.045) % 3 == 2, 0.62, 1.0)
    return plain("#f4f4f4", 0.05, 30)(s) * (stripe * (0.78 + 0.24 * ribs))[:, None]


def ellipses(path, widths, heights, sides=10):
    angles = np.arange(sides) * 2 * np.pi / sides
    return loft([[(w * np.cos(a), y + h * np.sin(a), z) for a in angles] for (y, z), w, h in zip(path, widths, heights)])


def make():
    model = Model(picture_px=640, shade_reach=0.1, unseen=())
    body = melt(
        0.1,
        ball((0, 0.345, -0.03), 0.265, (1.04, 0.95, 1.08)),
        limb((0, 0.45, 0.0), (0, 0.7, 0.035), 0.2, 0.15),
        ball((0, 0.8, 0.05), 0.172, (1.04, 0.98, 1.02)),
        limb((0, 0.27, -0.22), (0, 0.235, -0.42), 0.09, 0.03),
    )
    model.add(feathers, fire(body, (-0.36, 0.02, -0.52), (0.36, 1.02, 0.4), 0.022, 1150), detail=1.0)
    side = melt(
        0.05,
        ball((0.255, 0.4, -0.04), 0.19, (0.3, 0.78, 0.95)),
        limb((0.262, 0.37, -0.12), (0.18, 0.27, -0.4), 0.062, 0.018),
    )
    model.add(wing, fire(mirrored(side), (-0.36, 0.12, -0.5), (0.36, 0.62, 0.22), 0.02, 620))

    # The scarf: a thick roll, and one end over the belly.
    angles = np.linspace(0, 2 * np.pi, 19)
    roll = [(0.19 * np.sin(a), 0.585 + 0.018 * np.sin(3 * a) - 0.03 * np.cos(a), 0.03 + 0.19 * np.cos(a)) for a in angles]
    model.add(tinted(knit), tube(roll, 0.058, 8), detail=1.2)
    end = [(0.09, 0.575, 0.215), (0.12, 0.5, 0.262), (0.135, 0.42, 0.272), (0.14, 0.335, 0.262)]
    model.add(tinted(fringe), tube(end, np.array([0.04, 0.056, 0.064, 0.068]), 8), detail=1.2)

    upper = [(0.775, 0.17), (0.773, 0.25), (0.765, 0.33), (0.74, 0.385), (0.705, 0.4)]
    model.add(beak, ellipses(upper, [0.07, 0.056, 0.042, 0.026, 0.006], [0.046, 0.04, 0.032, 0.024, 0.006]), detail=1.5)
    lower = [(0.72, 0.17), (0.712, 0.24), (0.708, 0.31), (0.712, 0.35)]
    model.add(beak, ellipses(lower, [0.06, 0.046, 0.03, 0.008], [0.022, 0.022, 0.018, 0.006]), detail=1.5)

    for sign in (-1, 1):
        model.add(EYE, sphere(0.062, 12).scaled(1, 1.12, 0.7).at(0.068 * sign, 0.862, 0.178))
        model.add(PUPIL, sphere(0.034, 10).scaled(1, 1.2, 0.5).at(0.055 * sign, 0.856, 0.213))
        model.add(SHINE, sphere(0.011, 6).at(0.045 * sign, 0.874, 0.228))
        brow = [(0.022 * sign, 0.922, 0.198), (0.072 * sign, 0.942, 0.2), (0.126 * sign, 0.924, 0.165)]
        model.add(LID, tube(brow, np.array([0.017, 0.024, 0.014]), 6))
        leg = [(0.1 * sign, 0.12, 0.0), (0.1 * sign, 0.02, 0.01)]
        model.add(LEG, tube(leg, 0.026, 7))
        outline = [(-0.05, -0.03), (0.05, -0.03), (0.1, 0.13), (0.045, 0.115), (0.0, 0.15), (-0.045, 0.115), (-0.1, 0.13)]
        foot = loft([[(x * k, y, z * k) for x, z in outline] for y, k in ((0, 1), (0.026, 0.8))])
        model.add(LEG, foot.turned(y=0.2 * sign).at(0.105 * sign, 0, 0))
    tuft = [(0, 0.95, 0.04), (0.01, 1.0, 0.03), (0.035, 1.03, 0.0)]
    model.add(plain(WHITE, 0.05), tube(tuft, np.array([0.022, 0.016, 0.005]), 6))
    return model
