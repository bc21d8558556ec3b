"""The dragon's eyes, where they sit in its head."""
import numpy as np

from workshop.maths import mix, ramp
from workshop.model import Model
from workshop.pictures import rgb

from .mumbles import EYE, EYE_RADIUS, globe


def eye(side):
    def paint(s):
        seen = s.local[:, :2] / EYE_RADIUS
        away = np.hypot(seen[:, 0] + 0.06 * side, seen[:, 1] - 0.02)
        colour = mix(rgb("#fffdf4"), rgb("#ff9a1f"), ramp(0.68, 0.63, away))
        colour = mix(colour, rgb("#ffd84a"), ramp(0.6, 0.4, away) * (seen[:, 1] < 0.1))
        colour = mix(colour, rgb("#1b0f16"), ramp(0.4, 0.35, away))
        return mix(colour, rgb("#ffffff"), ramp(0.17, 0.13, np.hypot(seen[:, 0] + 0.16, seen[:, 1] - 0.22)))

    return paint


def make():
    model = Model(picture_px=256, shade_reach=0.05, unseen=((0, 0, -1),))
    for side in (-1, 1):
        model.add(eye(side), globe(side).at(side * EYE[0], *EYE[1:]))
    return model
