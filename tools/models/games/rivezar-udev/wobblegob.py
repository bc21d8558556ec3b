"""A giant jelly toad: all belly, with eyes on stalks and a grin from arm to arm. It sits some nine units wide."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored
from workshop.maths import clouds, length, mix, noise, ramp
from workshop.model import Model
from workshop.pictures import rgb
from workshop.shapes import sphere

#: The scene puts lids on these.
EYE, EYE_RADIUS = (1.42, 4.62, 1.42), 0.74
MOUTH_Y = 2.98
#: x, y, z and radius, on the right-hand side.
WARTS = [
    (2.1, 3.95, 0.6, 0.2), (2.75, 3.2, 0.5, 0.27), (3.05, 2.45, -0.5, 0.22), (1.0, 4.3, -0.6, 0.26), (2.0, 3.6, -1.3, 0.3),
    (0.45, 4.05, 1.55, 0.13), (3.25, 1.75, 0.55, 0.2), (2.55, 2.6, -1.7, 0.27), (0.9, 3.3, -2.1, 0.27), (2.62, 3.62, -0.25, 0.17),
]


def hand(wrist, reach, toes, radius):
    x, y, z = wrist
    return melt(0.16, ball((x, y, z + 0.1), 1.35 * radius, (1.1, 0.75, 1)),
                *(limb((x, y, z), (x + reach * np.sin(a), 0.2, z + reach * np.cos(a)), 0.85 * radius, radius) for a in toes))


def body():
    trunk = melt(
        0.9,
        ball((0, 1.72, -0.25), 3.0, (1.18, 0.66, 0.95)),
        ball((0, 3.15, 0.35), 2.2, (1.32, 0.66, 0.92)),
    )
    jowls = ball((1.75, 2.55, 1.35), 0.95, (1.2, 0.85, 0.8))
    socket = ball(np.subtract(EYE, (0.06, 0.16, 0.3)), 0.92)
    arm = melt(0.3, limb((2.35, 2.15, 1.35), (2.75, 1.1, 2.1), 0.72, 0.52), limb((2.75, 1.1, 2.1), (2.3, 0.4, 2.55), 0.5, 0.42))
    leg = melt(0.4, ball((3.25, 1.25, -0.35), 1.3, (0.85, 0.98, 1.3)), limb((3.35, 0.5, 0.2), (3.6, 0.34, 1.35), 0.6, 0.4))
    warts = melt(0.05, *(ball(wart[:3], wart[3]) for wart in WARTS))
    return mirrored(melt(
        0.22,
        melt(0.45, trunk, jowls, socket),
        melt(0.12, arm, hand((2.3, 0.36, 2.6), 0.62, (-0.75, -0.05, 0.65), 0.2)),
        melt(0.12, leg, hand((3.62, 0.34, 1.45), 0.72, (-0.35, 0.3, 0.95), 0.23)),
        warts,
    ))


def skin(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    soft = clouds(s.at * 1.1, 3)
    colour = mix(rgb("#2f9a26"), rgb("#79d23c"), ramp(0.25, 0.95, 0.17 * y + 0.5 * soft))
    spots = ramp(0.54, 0.6, noise(s.at * 1.25 + 31)) * ramp(2.6, 3.3, y + 0.5 * np.maximum(0, 1.2 - z))
    colour = mix(colour, rgb("#1f7a2a"), 0.7 * spots)
    for wart in WARTS:
        near = length(np.column_stack([x, y, z]) - np.array(wart[:3]))
        colour = mix(colour, rgb("#d6f57a"), 0.85 * ramp(1.3 * wart[3], 0.85 * wart[3], near))
    belly = ramp(2.5, 1.7, np.hypot(x / 1.05, 1.35 * (y - 1.35))) * ramp(0.9, 1.6, z)
    colour = mix(colour, rgb("#dcea8e"), 0.92 * belly)
    folds = np.abs(np.sin(3.4 * y + 0.35 * x * x)) < 0.1
    colour = mix(colour, rgb("#b9d268"), 0.5 * belly * folds)
    cheeks = ramp(0.62, 0.2, np.hypot(x - 2.15, y - 2.72)) * (z > 0.8)
    colour = mix(colour, rgb("#ff9a7a"), 0.6 * cheeks)
    # A grin that curls up at its ends, and a lip under it.
    grin = MOUTH_Y - 0.32 + 0.085 * x * x
    front = (z > 0.7) * ramp(2.42, 2.3, x)
    colour = mix(colour, rgb("#3d1220"), ramp(0.085, 0.05, np.abs(y - grin)) * front)
    colour = mix(colour, rgb("#2c8a2a"), 0.35 * ramp(0.32, 0.06, np.abs(y - grin + 0.13)) * front)
    nostril = ramp(0.085, 0.05, np.hypot(x - 0.3, 1.3 * (y - 3.62))) * (z > 1)
    return mix(colour, rgb("#235c1c"), nostril) * (0.96 + 0.08 * noise(s.at * 9))[:, None]


def eye(side):
    def paint(s):
        seen = s.local[:, :2] / EYE_RADIUS + (0.1 * side, 0.05)
        away = length(seen)
        colour = mix(rgb("#fffdf2"), rgb("#ff9d1c"), ramp(0.66, 0.61, away))
        colour = mix(colour, rgb("#ffd23a"), ramp(0.6, 0.42, away) * (seen[:, 1] < 0.1))
        # A toad's pupil lies on its side.
        colour = mix(colour, rgb("#1a0c10"), ramp(0.42, 0.37, np.hypot(seen[:, 0] * 0.82, seen[:, 1] * 1.08)))
        return mix(colour, rgb("#ffffff"), ramp(0.17, 0.13, length(seen - (-0.2, 0.24))))

    return sphere(EYE_RADIUS, 20).turned(y=0.12 * side).at(side * EYE[0], *EYE[1:]), paint


def make():
    model = Model(picture_px=1024, shade_reach=0.9)
    model.add(skin, fire(body(), (-4.9, -0.02, -3.5), (4.9, 5.7, 3.9), 0.085, 7000))
    for side in (-1, 1):
        shape, paint = eye(side)
        model.add(paint, shape, detail=1.6)
    return model
