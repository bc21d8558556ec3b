"""Collars, lapels, glasses and hats for portraits. What lies on the shoulders is in the body's frame, what sits on the
head in the head's own."""
import numpy as np

from workshop.clay import ball, carve, limb, melt, mirrored, soft_max
from workshop.maths import noise, ramp

from .clothes import Garment, top
from .close_up import EYE

CLOTH = {"rough": 0.8, "sheen": 0.4}


def rumpled(garment, depth=0.006):
    """Folds: long ones, that run down and outwards."""
    return Garment(
        garment.paint,
        lambda p, bare: garment.distance(p, bare) + depth * (noise(p * (13, 5, 11) + 4) - 0.5),
        garment.finish,
    )


def shirt(paint, sleeve=0.2, **finish):
    return rumpled(Garment(paint, top(paint, sleeve, thickness=0.018).distance, {**CLOTH, **finish}))


def collar(paint, spread=0.03, deep=0.06, high=1.315, **finish):
    """A polo's or a shirt's: it folds down all round and ends in two points in front."""

    def distance(points, bare):
        x, y = np.abs(points[:, 0]), points[:, 1]
        z = points[:, 2] - 0.012
        around = np.arctan2(x, z)
        radius = np.hypot(x, 0.95 * z)
        down = high - y
        slope = 0.102 + 0.62 * down
        shell = np.abs(np.minimum(radius - slope, bare - 0.026)) - 0.0085
        low = high - 0.072 - deep * np.exp(-(((around - 0.42) / 0.34) ** 2))
        open_front = spread + 0.55 * np.maximum(0, down) - x
        front = np.where(z > 0, open_front, -1)
        far = radius - 0.168 - 0.03 * np.exp(-(((around - 0.42) / 0.34) ** 2))
        return soft_max(0.8 * shell, np.maximum.reduce([low - y, y - high, 0.7 * front, far]), 0.006)

    return Garment(paint, distance, {**CLOTH, **finish})


def placket(paint, **finish):
    """The buttoned strip below a polo's collar."""

    def distance(points, bare):
        return np.maximum.reduce(
            [bare - 0.0265, np.abs(points[:, 0]) - 0.019, points[:, 1] - 1.27, 1.06 - points[:, 1], 0.02 - points[:, 2]]
        )

    return Garment(paint, distance, {**CLOTH, **finish})


def jacket(paint, opening=0.09, low=0.92, thickness=0.034, **finish):
    """Open in front, as a V from the neck down to `low`."""
    cut = top(paint, 0.5, thickness=thickness)

    def distance(points, bare):
        gap = opening * ramp(low, 1.26, points[:, 1]) + 0.004
        return soft_max(cut.distance(points, bare), np.where(points[:, 2] > 0, gap - np.abs(points[:, 0]), -1), 0.006)

    return rumpled(Garment(paint, distance, {**CLOTH, **finish}), 0.005)


def lapels(paint, opening=0.09, low=0.92, wide=0.062, **finish):
    def distance(points, bare):
        x, y = np.abs(points[:, 0]), points[:, 1]
        gap = opening * ramp(low, 1.26, y) + 0.004
        width = wide * ramp(low, 1.13, y) * (1 - 0.5 * ramp(1.16, 1.18, y) * ramp(1.21, 1.19, y))
        front = np.maximum(gap - x, x - gap - width)
        back = np.maximum(np.hypot(x, points[:, 2]) - 0.165, 1.21 - y)
        where = np.where(points[:, 2] > 0.0, np.minimum(front, 1), back)
        return soft_max(bare - 0.044, np.maximum(where, 0.028 - bare), 0.004)

    return Garment(paint, distance, {**CLOTH, **finish})


def necklace(paint, drop=0.1, bead=0.011, high=1.245, **finish):
    """Beads that lie on whatever is worn."""
    turns = np.linspace(0, np.pi, 16)
    places = [
        (0.118 * np.sin(a) + 0.01, high - drop * (0.5 + 0.5 * np.cos(a)) ** 1.4, 0.02 + 0.13 * np.cos(a)) for a in turns
    ]

    def distance(points, bare):
        beads = melt(0.001, *(ball(place, bead * 1.05) for place in places))
        folded = points.copy()
        folded[:, 0] = np.abs(points[:, 0])
        folded[:, 2] = points[:, 2]
        return beads(folded)

    return Garment(paint, distance, {"rough": 0.25, "coat": 0.5, **finish})


# On the head: (body, finish).


def round_glasses(size=0.066, thick=0.0058, squash=1.0, flick=0.0):
    """Rims, bridge and arms. `flick` pulls the outer corners up."""
    centre = EYE + (0.004, -0.002, 0.062)

    def rim(points):
        x, y = (
            points[:, 0] - centre[0],
            (points[:, 1] - centre[1] - flick * ramp(0, size, points[:, 0] - centre[0])) / squash,
        )
        z = points[:, 2] - centre[2] + 1.1 * np.maximum(0, x) ** 2 / 0.1
        return np.hypot(np.hypot(x, y) - size, z) - thick

    bridge = limb((0, centre[1] + 0.012, centre[2] + 0.004), (centre[0] - size, centre[1] + 0.008, centre[2]), thick)
    hinge = (centre[0] + size, centre[1] + 0.012 + flick, centre[2] - 0.045)
    arm = melt(
        0.004,
        limb(
            (centre[0] + size * 0.96, centre[1] + 0.01 + flick, centre[2] - 0.03),
            (0.192, centre[1] + 0.014, 0.1),
            thick,
        ),
        limb((0.192, centre[1] + 0.014, 0.1), (0.214, 0.03, -0.03), thick),
    )
    return mirrored(melt(0.004, rim, bridge, arm))


def flat_cap():
    crown = ball((0, 0.17, -0.01), 0.225, (1.04, 0.5, 1.08))
    front = ball((0, 0.165, 0.09), 0.17, (1.05, 0.4, 0.95))
    peak = carve(ball((0, 0.132, 0.17), 0.135, (1.15, 0.2, 0.72)), ball((0, 0.085, 0.15), 0.14, (1.2, 0.3, 0.8)), 0.01)
    return melt(0.02, melt(0.03, crown, front), peak)


def sweatband():
    shell = ball((0, 0.035, -0.005), 0.225, (1, 1.02, 1))
    return lambda points: soft_max(
        shell(points), np.abs(points[:, 1] - 0.142 + 0.12 * (points[:, 2] - 0.1)) - 0.022, 0.012
    )


def turban():
    """Wound in layers that cross above the brow."""
    mass = melt(0.03, ball((0, 0.17, -0.02), 0.235, (1.04, 0.78, 1.06)), ball((0, 0.26, 0.0), 0.17, (1, 0.75, 1)))
    hollow = ball((0, -0.03, 0.09), 0.2, (1.02, 0.95, 1.1))

    def distance(points):
        x, y, z = points[:, 0], points[:, 1], points[:, 2]
        winding = np.abs(np.sin((y + 0.85 * np.abs(x)) * np.pi / 0.058)) ** 0.6
        body = soft_max(mass(points), -hollow(points), 0.014)
        return soft_max(body + 0.012 * (1 - winding), 0.02 + 0.35 * (z + 0.05) - y, 0.012)

    return distance


def hoops(size=0.034):
    def ring(points):
        x, y, z = points[:, 0] - 0.212, points[:, 1] + 0.062 + size, points[:, 2] - 0.0
        return np.hypot(np.hypot(y, z) - size, x) - 0.0055

    return mirrored(ring)


def stud():
    return ball((0.222, -0.05, 0.008), 0.0095)


def pearls():
    return mirrored(ball((0.214, -0.066, 0.01), 0.0145))
