"""The robots' own bones and shapes. One stands about 1.8 tall; the room keeps spare heads."""
import numpy as np

from people.body import ARM_WAY, skeleton
from workshop.clay import fire
from workshop.maths import length, mix, ramp
from workshop.paints import metal, plain, shaded, tinted
from workshop.pictures import rgb
from workshop.shapes import lathe, sphere, tube

SHOULDER = np.array([0.42, 1.04, 0])
ELBOW_AT, WRIST_AT = 0.23, 0.43
HIP, KNEE, ANKLE, TOE = (0.16, 0.46, 0), (0.16, 0.29, 0), (0.16, 0.12, 0), (0.16, 0.06, 0.12)
CHEST = (0, 0.84, 0)
CHEST_HALF = (0.4, 0.38, 0.3)
HEAD = (0, 1.47, 0)

STEEL, DARK, GLASS = metal("#8f9bb2", "#f2f7ff"), plain("#1c2331", 0.05), plain("#0b1120", 0.02)


def enamel(s):
    """Pale, for the scene's colour, with a gloss that never moves."""
    up = s.normal[:, 1] + 0.35 * s.normal[:, 2]
    return shaded(np.ones(3), 0.72 + 0.2 * ramp(-0.6, 0.7, up) + 0.1 * ramp(0.85, 1.1, up) + 0.1 * s.worn)


PAINT = tinted(enamel)


def on_arm(distance, forward=0.0, under=0.0):
    return SHOULDER + ARM_WAY * distance + np.array([ARM_WAY[1], -ARM_WAY[0], 0]) * under + (0, 0, forward)


SKELETON = skeleton(
    (0.5, 0.56, 0.64, 0.72, 1.2, 1.25),
    ((0.2, 1.04, 0), SHOULDER, on_arm(ELBOW_AT), on_arm(WRIST_AT)),
    (HIP, KNEE, ANKLE, TOE),
)


def pebble(centre, half, radius):
    """A box with round edges."""
    centre, inner = np.float32(centre), np.float32(half) - radius

    def distance(points):
        off = np.abs(points - centre) - inner
        return length(np.maximum(off, 0)) + np.minimum(off.max(axis=1), 0) - radius

    return distance


def moulded(centre, half, radius, triangles, step=0.014):
    room = np.add(half, 0.03)
    return fire(pebble(centre, half, radius), np.subtract(centre, room), np.add(centre, room), step, triangles)


def hose(path, thick, ribs=3):
    """Corrugated: `ribs` rings to every step of its path."""
    path = np.array(path, dtype=float)
    places = np.linspace(0, len(path) - 1, 2 * ribs * (len(path) - 1) + 1)
    points = np.stack([np.interp(places, range(len(path)), path[:, axis]) for axis in range(3)], axis=1)
    return tube(points, [thick * (1 if ring % 2 else 0.84) for ring in range(len(points))], 10)


def head(fineness=1.0):
    """(paint, shape) for each piece. The face is the scene's."""
    screen = moulded((0, HEAD[1] - 0.005, 0.18), (0.245, 0.155, 0.07), 0.06, 320 * fineness, 0.012)
    ear = lathe([(0.085, -0.03), (0.075, 0.035), (0.04, 0.05), (0, 0.052)], 14 if fineness == 1 else 8)
    mast = tube([(0, 1.66, -0.02), (0, 1.74, -0.02), (0, 1.81, -0.02)], [0.022, 0.014, 0.014], 8)
    return [
        (PAINT, moulded(HEAD, (0.325, 0.225, 0.235), 0.15, 900 * fineness)),
        (GLASS, screen),
        *((STEEL, ear.turned(z=-way * np.pi / 2).at(way * 0.315, HEAD[1], 0)) for way in (-1, 1)),
        (STEEL, mast),
        (plain("#fff7e0", 0), sphere(0.048, 12 if fineness == 1 else 6).at(0, 1.85, -0.02)),
    ]


def gauge(s):
    """What lies under the dial, should it ever show."""
    return mix(rgb("#f3efe6"), rgb("#c9ccd2"), ramp(0.2, 0.27, length(s.local[:, [0, 2]])))
