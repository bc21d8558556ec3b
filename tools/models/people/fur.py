"""Heads with fur. Everything is in the head's own frame, some 0.2 in radius, looking along +z."""
import numpy as np

from workshop.clay import ball, limb, melt, mirrored
from workshop.maths import clouds, length, mix, ramp
from workshop.pictures import rgb
from workshop.shapes import sphere

BLACK = "#17131a"


def fur(code, s):
    return rgb(code) * (0.88 + 0.22 * clouds(s.local * (30, 14, 30), 2))[:, None]


def smile(colour, s, y=-0.1, width=0.085):
    """An open mouth under the nose, with a tongue in it."""
    across, up = np.abs(s.local[:, 0]), s.local[:, 1]
    lip = y + 4 * across**2
    gape = 0.042 * np.sqrt(np.maximum(0, 1 - (across / width) ** 2))
    mouth = ramp(0.006, 0.002, np.maximum(up - lip, lip - gape - up)) * ramp(width, width - 0.008, across) * (s.local[:, 2] > 0.08)
    tongue = ramp(0.012, 0.02, lip - up - 0.006) * ramp(0.05, 0.035, across)
    return mix(colour, mix(rgb("#4a1822"), rgb("#f0708a"), tongue), mouth)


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
