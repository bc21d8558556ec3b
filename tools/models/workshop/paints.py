"""A paint is a function from a patch of surface to a linear colour for each of its texels."""
from dataclasses import dataclass

import numpy as np

from .maths import clouds, mix, noise, ramp, scatter
from .pictures import rgb

#: A scene gives its own colour to whatever has this alpha.
TINTED_ALPHA = 0.5


@dataclass
class Surface:
    """One row for each texel."""

    at: np.ndarray
    normal: np.ndarray
    #: The same places in the shape's own frame.
    local: np.ndarray
    worn: np.ndarray
    #: Of the whole shape: its size in its own frame, and a value in 0..1 that sets it apart from its fellows.
    size: np.ndarray
    luck: float

    def only(self, chosen):
        return Surface(self.at[chosen], self.normal[chosen], self.local[chosen], self.worn[chosen], self.size, self.luck)


def with_alpha(colours):
    return colours if colours.shape[1] == 4 else np.column_stack([colours, np.ones(len(colours))])


def shaded(colour, brightness):
    return colour * brightness[:, None]


def plain(code, mottle=0.12, grain=5):
    return lambda s: shaded(rgb(code), 1 + mottle * (2 * clouds(s.at * grain, 2) - 1) + 0.3 * s.worn)


def tinted(paint=plain("#e6e6e6")):
    """Leaves the hue to the scene; only the paint's brightness shows."""
    return lambda s: np.column_stack([paint(s)[:, :3], np.full(len(s.at), TINTED_ALPHA)])


def where(test, inside, outside):
    """`inside` on the texels for which `test(surface)` holds."""
    return lambda s: np.where(test(s)[:, None], with_alpha(inside(s)), with_alpha(outside(s)))


def wood(code):
    def paint(s):
        stretch = np.where(np.arange(3) == s.size.argmax(), 0.7, 13)
        grain = clouds(s.local * stretch + 50 * s.luck, 3)
        lines = ramp(0.045, 0.01, np.abs(grain - 0.5))
        colour = shaded(rgb(code), (0.72 + 0.4 * s.luck) * (0.65 + 0.75 * grain) * (1 - 0.3 * lines))
        return mix(colour, rgb("#e8b877"), 0.3 * s.worn)

    return paint


def metal(code, shine="#ffffff"):
    """Scenes draw every model matt, so the sky's reflection is painted on."""

    def paint(s):
        up = s.normal[:, 1] + 0.25 * (noise(s.at * 9) - 0.5)
        colour = shaded(rgb(code), 0.55 + 0.55 * ramp(-0.3, 0.5, up))
        return mix(colour, rgb(shine), 0.33 * ramp(0.5, 0.85, up) + 0.22 * s.worn)

    return paint


def stone(code):
    def paint(s):
        colour = shaded(rgb(code), (0.82 + 0.3 * s.luck) * (0.75 + 0.5 * clouds(s.at * 3.5)))
        return mix(colour, rgb("#fff0d6"), 0.22 * s.worn * ramp(-0.5, 0.3, s.normal[:, 1]))

    return paint


def courses(along, up, width, height):
    """Lays a bond over two coordinates. Gives each texel its block's two lucky values, its distance from the nearest
    joint, and how far up its block it lies (0..1)."""
    row = np.floor(up / height)
    across = along / width + 0.5 * row + 0.3 * scatter(row, 9)
    high, wide = up / height - row, across - np.floor(across)
    to_joint = 0.09 - np.hypot(
        np.maximum(0, 0.09 - np.minimum(wide, 1 - wide) * width),
        np.maximum(0, 0.09 - np.minimum(high, 1 - high) * height),
    )
    return scatter(across, row, 1), scatter(across, row, 2), to_joint, high


def flat_run(s):
    return np.where(np.abs(s.normal[:, 0]) > 0.7, s.at[:, 2], s.at[:, 0])


def round_run(radius):
    """Distance around a turned shape, with the seam at its back."""
    return lambda s: radius * np.arctan2(s.local[:, 0], s.local[:, 2])


def blockwork(warm, cool, run=flat_run, width=0.85, height=0.46):
    def paint(s):
        wobble = 0.05 * (noise(s.at * 3) - 0.5)
        up = np.where(np.abs(s.normal[:, 1]) > 0.8, s.at[:, 2], s.at[:, 1])
        hue, tone, to_joint, high = courses(run(s) + wobble, up + wobble, width, height)
        rim = ramp(0.085, 0.04, to_joint) * np.where(high > 0.6, 0.3, -0.22)
        brightness = (0.74 + 0.42 * tone) * (0.78 + 0.44 * clouds(s.at * 3)) * (1 + rim)
        return mix(shaded(mix(rgb(warm), rgb(cool), hue**2), brightness), rgb("#5a4840"), 0.85 * ramp(0.03, 0.012, to_joint))

    return paint


def shingles(run, width=0.42, height=0.36):
    """Grey, for tinting."""

    def paint(s):
        _, tone, to_joint, high = courses(run(s), s.at[:, 1], width, height)
        return shaded(np.ones(3), (0.55 + 0.4 * tone) * (1 - 0.75 * high**2) * ramp(-0.01, 0.035, to_joint))

    return paint


def mossy(paint, up_to):
    """Moss creeps up from the ground to about this height."""

    def grown(s):
        growth = ramp(0.5, 0.62, clouds(s.at * 1.6) + 0.32 * (1 - s.at[:, 1] / up_to) - 0.18)
        return mix(paint(s), shaded(rgb("#6f8f3a"), 0.6 + 0.7 * noise(s.at * 14)), 0.7 * growth)

    return grown


def plating(code, shine="#b9c8e6"):
    """Painted steel: streaked with grime, pale where it is worn."""

    def paint(s):
        streaks = clouds(s.at * (5, 0.8, 5), 3)
        colour = shaded(rgb(code), (0.8 + 0.3 * s.luck) * (0.72 + 0.5 * streaks))
        return mix(colour, rgb(shine), 0.5 * s.worn + 0.1 * ramp(0.6, 0.9, s.normal[:, 1]))

    return paint


def tread(code):
    """Diamond plate."""

    def paint(s):
        u, v = s.at[:, 0] * 9, s.at[:, 2] * 9
        odd = (np.floor(u) + np.floor(v)) % 2
        along = np.where(odd, u + v, u - v) % 1 - 0.5
        across = np.where(odd, u - v, u + v) % 1 - 0.5
        lug = ramp(0.5, 0.35, np.abs(u % 1 - 0.5) + np.abs(v % 1 - 0.5)) * ramp(0.16, 0.08, np.abs(across)) * (np.abs(along) < 0.42)
        colour = shaded(rgb(code), (0.85 + 0.25 * s.luck) * (0.7 + 0.5 * clouds(s.at * 2)))
        return mix(mix(colour, rgb("#c3d0e8"), 0.45 * lug), rgb("#d8e2f4"), 0.4 * s.worn)

    return paint


def hazard(width=0.22):
    def paint(s):
        yellow = ((s.at[:, 0] + s.at[:, 1] + s.at[:, 2]) / width) % 1 < 0.5
        return shaded(np.where(yellow[:, None], rgb("#f5b81c"), rgb("#1e2026")), 0.72 + 0.4 * clouds(s.at * 6))

    return paint
