"""A league bowler with a quiff and a thunderbolt on his back. His shirt takes the thrower's colour."""
import numpy as np

from people.body import WAIST_Y
from people.clothes import armband, band, shoes, top, trousers
from people.look import Look
from people.person import person
from workshop.paints import plain, tinted, where

CREAM, YELLOW, NIGHT = plain("#fff4dc"), plain("#ffd83a"), plain("#1d1638")
BOLT = [(0.035, 1.2), (-0.075, 1.03), (-0.01, 1.045), (-0.045, 0.9), (0.08, 1.085), (0.012, 1.07)]


def inside(points, corners):
    """Which points lie in the polygon."""
    x, y = points
    crossings = np.zeros(len(x), bool)
    for (ax, ay), (bx, by) in zip(corners, corners[1:] + corners[:1]):
        spans = (ay > y) != (by > y)
        crossings ^= spans & (x < ax + (bx - ax) * (y - ay) / (by - ay or 1e-9))
    return crossings


def grown(corners, by):
    centre = np.mean(corners, axis=0)
    return [tuple(centre + (np.array(corner) - centre) * by) for corner in corners]


def back(corners):
    return lambda s: (s.at[:, 2] < 0) & inside((s.at[:, 0], s.at[:, 1]), corners)


def panels(s):
    """The pale front panels of a bowling shirt, and the stripe over its shoulders."""
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return ((z > 0) & (np.abs(x - 0.1) < 0.04)) | ((z < 0) & (np.abs(y - 1.245) < 0.014))


SHIRT = where(back(BOLT), YELLOW, where(back(grown(BOLT, 1.28)), NIGHT, where(panels, CREAM, tinted())))
SHOE = where(lambda s: s.at[:, 2] > 0.08, plain("#e5323c"), where(lambda s: s.at[:, 2] < -0.03, plain("#2f6fe0"), CREAM))

LOOK = Look(
    skin="#eeac80", eyes="#2f5a7a", hair="#2a1710", hair_style="quiff", whiskers=("moustache",), mood="grin",
    head=1.16, nose=1.15, jaw=1.05, belly=1.16, muscle=1.0,
    outfit=(
        top(SHIRT, sleeve=0.2, hem_y=WAIST_Y - 0.09, thickness=0.03),
        armband(CREAM, 0.17, 0.205, 0.037),
        trousers(plain("#2b2350", 0.05), hem_y=0.12, thickness=0.02),
        band(plain("#120c26"), WAIST_Y - 0.03, WAIST_Y + 0.015, 0.024),
        shoes(SHOE, top_y=0.13, thickness=0.022),
    ),
)


def make():
    return person(LOOK, picture_px=1024)
