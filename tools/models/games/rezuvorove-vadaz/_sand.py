"""Damp sand, as it comes out of a bucket."""
import numpy as np

from workshop.maths import clouds, mix, noise, ramp
from workshop.pictures import rgb


def sand(light="#f7d694", dark="#d79a50", wet=0.0):
    """Darker towards the ground, where it is wet up to this height."""

    def paint(s):
        colour = mix(rgb(dark), rgb(light), ramp(0.25, 0.75, clouds(s.at * 2.2, 3)) * 0.7 + 0.3)
        grain = noise(s.at * 46)
        colour = colour * (0.86 + 0.24 * grain)[:, None]
        colour = mix(colour, rgb("#fff6dc"), 0.5 * (noise(s.at * 60 + 9) > 0.9))
        colour = mix(colour, rgb("#a56a35"), 0.6 * (noise(s.at * 52 + 31) > 0.93))
        soaked = ramp(wet, 0.4 * wet, s.at[:, 1]) if wet else np.zeros(len(s.at))
        return mix(colour, colour * rgb("#e0b088"), 0.8 * soaked)

    return paint
