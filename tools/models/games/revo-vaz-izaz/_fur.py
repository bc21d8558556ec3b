"""Heads with fur. Everything is in the head's own frame, some 0.2 in radius, looking along +z."""
import numpy as np

from workshop.clay import ball, limb, melt, mirrored
from workshop.maths import clouds, length, mix, ramp
from workshop.pictures import rgb
from workshop.shapes import sphere

BLACK = "#17131a"


def fur(code, s):
    return rgb(code) * (0.88 + 0.22 * clouds(s.local * (30, 14, 30), 2))[:, None]


def smile(colour, s, y=-0.125, width=0.07):
    """A mouth that goes up from under the nose."""
    across, up = np.abs(s.local[:, 0]), s.local[:, 1]
    lip = y + 5.5 * (across - 0.028) ** 2
    mouth = ramp(0.009, 0.005, np.abs(up - lip)) * ramp(width, width - 0.01, across) * (s.local[:, 2] > 0.1)
    return mix(colour, rgb("#5a2630"), mouth)


def bright_eyes(at, radius, size=(1, 1.18, 0.8)):
    """Large and dark, with a white rim and two glints."""

    def paint(s):
        seen = s.local[:, :2] / radius
        colour = mix(rgb("#fffdf8"), rgb(BLACK), ramp(0.83, 0.77, length(seen)))
        for x, y, reach in ((-0.26, 0.34, 0.27), (0.25, -0.28, 0.14)):
            colour = mix(colour, rgb("#ffffff"), ramp(reach, reach - 0.06, length(seen - (x, y))))
        return colour

    globe = sphere(radius, 12).scaled(*size)
    return [(globe.turned(y=0.25 * side).at(side * at[0], *at[1:]), paint) for side in (-1, 1)]


def snout(cheeks, tip, reach):
    """A skull with cheeks that runs out into a muzzle."""
    return melt(0.05, ball((0, 0.015, -0.01), 0.205, (1.08, 0.98, 1)), ball((0.1, -0.07, 0.06), cheeks),
                limb((0, -0.07, 0.12), (0, -0.085, reach), 0.095, tip))


def folded(*bodies):
    return mirrored(melt(0.02, *bodies))
