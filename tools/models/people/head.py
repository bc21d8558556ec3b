"""Heads are modelled about their own centre, some 0.2 in radius, looking along +z."""
import numpy as np

from workshop.clay import ball, carve, limb, melt, mirrored, soft_max
from workshop.maths import length, mix, noise, ramp
from workshop.paints import shaded
from workshop.pictures import rgb
from workshop.shapes import sphere

EYE = (0.078, 0.028, 0.162)
EYE_RADIUS = 0.046
MOUTH_Y = -0.112


def _jaw(look, grown=0.0):
    return ball((0, -0.085, 0.03), 0.165 + grown, (look.jaw, 0.85, 1))


def _face(look):
    skull = melt(0.05, ball((0, 0.02, 0), 0.2), _jaw(look), ball((0.09, -0.06, 0.1), 0.066))
    nose = melt(0.03, ball((0, -0.035, 0.2 + 0.008 * look.nose), 0.038 * look.nose, (1.1, 0.9, 1)),
                limb((0, 0.03, 0.18), (0, -0.02, 0.2), 0.018))
    ear = carve(ball((0.203, -0.02, 0), 0.052, (0.55, 1, 0.75)), ball((0.228, -0.02, 0.012), 0.024, (0.7, 1.1, 0.8)), 0.012)
    return melt(0.018, skull, nose, ear)


def _scalp(thickness, nape_y, side_y=0.03, brow_y=0.145):
    """Hair that follows the skull down to a hairline."""
    shell = ball((0, 0.02, -0.006), 0.2 + thickness)

    def distance(points):
        z = points[:, 2]
        hairline = nape_y + (side_y - nape_y) * ramp(-0.1, -0.02, z) + (brow_y - side_y) * ramp(0.05, 0.13, z)
        return soft_max(shell(points), hairline - points[:, 1], 0.02)

    return distance


def _curls():
    mass = _scalp(0.085, -0.1, 0.03, 0.14)
    return lambda points: mass(points) + 0.035 * (noise(points * 24) - 0.5)


def _bob():
    return melt(0.03, _scalp(0.035, -0.14, -0.12, 0.125), ball((0.13, -0.08, -0.06), 0.12, (0.95, 1, 1.1)))


HAIR_STYLES = {
    "bald": [],
    "fringe": [lambda p: np.maximum(_scalp(0.02, -0.13)(p), p[:, 1] - 0.12)],
    "short": [_scalp(0.026, -0.11), limb((0, 0.19, 0.11), (0.09, 0.165, 0.11), 0.05, 0.04)],
    "quiff": [_scalp(0.018, -0.1), limb((0, 0.19, -0.04), (0, 0.22, 0.14), 0.075, 0.07)],
    "curls": [_curls()],
    "bob": [_bob()],
    "long": [_bob(), limb((0.07, -0.02, -0.12), (0.07, -0.24, -0.15), 0.11, 0.075)],
    "bun": [_scalp(0.024, -0.1), ball((0, 0.22, -0.12), 0.085)],
    "ponytail": [_scalp(0.024, -0.1), ball((0, 0.12, -0.23), 0.05), limb((0, 0.07, -0.28), (0, -0.16, -0.28), 0.07, 0.025)],
}


def _hair(look):
    frown = 0.022 if look.mood == "stern" else 0
    thick = 0.019 if look.whiskers else 0.013 * look.muscle**1.5
    brow = limb((0.038, 0.106 - frown, 0.184), (0.118, 0.098, 0.15), thick, 0.8 * thick)
    pieces = [brow, *HAIR_STYLES[look.hair_style]]
    if "moustache" in look.whiskers:
        pieces += [limb((0.02, -0.08, 0.205), (0.085, -0.098, 0.188), 0.028, 0.03),
                   limb((0.085, -0.098, 0.188), (0.145, -0.062, 0.165), 0.028, 0.011)]
    if "beard" in look.whiskers:
        mass = melt(0.05, _jaw(look, 0.028), ball((0, -0.2, 0.115), 0.09))
        cheeks = melt(0.02, ball((0, 0.02, 0.16), 0.165, (1.05, 0.72, 1)), ball((0, MOUTH_Y - 0.012, 0.21), 0.058, (1.2, 0.7, 1)))
        pieces.append(carve(mass, cheeks, 0.02))
    return melt(0.012, *pieces)


def _skin_paint(look):
    def paint(s):
        x, y, z = np.abs(s.local[:, 0]), s.local[:, 1], s.local[:, 2]
        flush = np.maximum(ramp(0.075, 0.01, np.hypot(x - 0.115, y + 0.055)), ramp(0.2, 0.25, z)) * (z > 0)
        colour = mix(rgb(look.skin), rgb(look.skin) * (1.02, 0.6, 0.6), 0.7 * flush)
        if "stubble" in look.whiskers:
            colour = mix(colour, rgb(look.hair), 0.4 * ramp(-0.07, -0.1, y) * (z > -0.02))
        lip = MOUTH_Y + x * x * (-2 if look.mood == "stern" else 5.5)
        gape = 0.045 * np.sqrt(np.maximum(0, 1 - (x / 0.066) ** 2)) if look.mood == "grin" else 0
        mouth = ramp(0.007, 0.004, np.maximum(y - lip, lip - gape - y)) * ramp(0.068, 0.06, x) * (z > 0)
        teeth = mouth * (y < lip - 0.002) * (y > lip - np.minimum(0.017, gape - 0.004))
        return mix(mix(colour, rgb("#5c1a1a"), mouth), rgb("#fffaf0"), teeth)

    return paint


def _hair_paint(look):
    return lambda s: shaded(rgb(look.hair), 0.7 + 0.55 * noise(s.local * (55, 9, 30)) + 0.2 * s.normal[:, 1])


def head_layers(look):
    """(body, paint) for the skin, for all the hair, and for whatever is worn over both."""
    face, hair = mirrored(_face(look)), mirrored(_hair(look))

    def worn(garment):
        return lambda points: garment.distance(points, np.minimum(face(points), hair(points)))

    headwear = [(worn(garment), garment.paint) for garment in look.headwear]
    return [(face, _skin_paint(look)), (hair, _hair_paint(look)), *headwear]


def eyes(look):
    """(shape, paint) for each eye. They are shapes of their own, which keeps their outline crisp."""

    def paint_for(side):
        def paint(s):
            seen = s.local[:, :2] / EYE_RADIUS - (0.06 * side, -0.02)
            colour = mix(rgb("#fffdf8"), rgb(look.eyes), ramp(0.6, 0.55, length(seen)))
            colour = mix(colour, rgb("#120c0c"), ramp(0.38, 0.33, length(seen)))
            colour = mix(colour, rgb("#ffffff"), ramp(0.17, 0.12, length(seen - (-0.2, 0.22))))
            return mix(colour, rgb("#2a1712"), ramp(0.66, 0.72, seen[:, 1]))

        return paint

    globe = sphere(EYE_RADIUS, 12).scaled(1, 1.15, 0.8)
    return [(globe.turned(y=0.22 * side).at(side * EYE[0], *EYE[1:]), paint_for(side)) for side in (-1, 1)]
