"""The Baron: a long violet coat with a collar to hide behind, a crooked stovepipe hat, and a moustache that he is proud of."""
import numpy as np

from people.body import WAIST_Y, WRIST_AT
from people.clothes import armband, band, gloves, shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import fire, limb, melt, mirrored, soft_max
from workshop.paints import metal, plain, where
from workshop.shapes import hoop, lathe, sphere

VIOLET, DEEP = plain("#7a52d8", 0.06), plain("#2c1c5e", 0.08)
PINK, CREAM = plain("#ff8fb4", 0.05), plain("#fff3e2", 0.04)
GOLD = metal("#f0b845", "#fff3c0")
COAT_HEM_Y = 0.3
#: How far the coat stands open, by height.
OPEN = lambda y: 0.035 + 0.3 * np.maximum(0, y - 0.98)


def _waistcoat(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0) & (x < OPEN(y))


def _edge(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return ((z > 0) & (np.abs(x - OPEN(y) - 0.018) < 0.018)) | (y < COAT_HEM_Y + 0.035)


def _stripe(s):
    return (s.at[:, 0] * 17 + 0.5) % 1 < 0.42


COAT = where(_edge, PINK, where(_waistcoat, where(_stripe, PINK, CREAM), VIOLET))

LOOK = Look(
    skin="#f0b6a0", eyes="#5a3aa8", hair="#2a1c3a", hair_style="fringe", mood="grin", head=1.26, nose=1.75, jaw=0.9,
    belly=1.24, muscle=0.95,
    outfit=(
        top(COAT, sleeve=WRIST_AT - 0.02, thickness=0.026),
        skirt(where(_edge, PINK, where(_waistcoat, DEEP, VIOLET)), hem_y=COAT_HEM_Y, waist=0.245, flare=0.3),
        armband(PINK, WRIST_AT - 0.1, WRIST_AT - 0.01, 0.042),
        gloves(CREAM),
        band(DEEP, WAIST_Y - 0.03, WAIST_Y + 0.03, 0.038),
        trousers(DEEP),
        shoes(plain("#1a1330"), top_y=0.14, thickness=0.024),
    ),
)


def _collar(points):
    """It stands up behind the head and opens to the front."""
    x, y, z = points.T
    around = np.abs(np.arctan2(x, -z))
    rise = y - 1.16
    shell = np.abs(np.hypot(x, 0.95 * z) - 0.13 - 0.62 * rise) - 0.013
    top_y = 1.5 - 0.07 * around**2
    return soft_max(0.8 * shell, np.maximum.reduce([1.17 - y, y - top_y, 0.16 * (around - 2.25)]), 0.01)


def _moustache():
    """Out, and up again in a curl."""
    way = [(0.02, -0.082, 0.225), (0.1, -0.108, 0.215), (0.19, -0.085, 0.175), (0.235, -0.02, 0.16), (0.205, 0.028, 0.165), (0.17, 0.01, 0.17)]
    girth = (0.03, 0.028, 0.02, 0.015, 0.012, 0.01)
    return mirrored(melt(0.012, *(limb(way[i], way[i + 1], girth[i], girth[i + 1]) for i in range(5))))


def _hat():
    """Tall, wider at its top, and not quite straight."""
    crown = lathe([(0.2, 0.15), (0.185, 0.34), (0.2, 0.55), (0.225, 0.68), (0.215, 0.7), (0, 0.7)], 20)
    brim = lathe([(0.34, 0.165), (0.35, 0.18), (0.2, 0.155), (0.2, 0.13), (0.3, 0.135), (0.34, 0.165)], 24)
    return crown, brim


def make():
    model = person(LOOK, picture_px=896, fineness=0.85)
    collar = fire(_collar, (-0.42, 1.14, -0.42), (0.42, 1.54, 0.42), 0.013, 900)
    model.add(where(lambda s: np.hypot(s.at[:, 0], 0.95 * s.at[:, 2]) < 0.13 + 0.62 * (s.at[:, 1] - 1.16), PINK, VIOLET), collar, weights="Spine")

    def wear(paint, *shapes):
        model.add(paint, *(on_head(LOOK, shape.turned(x=-0.1, z=-0.09)) for shape in shapes), weights="Head")

    wear(DEEP, *_hat())
    wear(PINK, lathe([(0.208, 0.165), (0.196, 0.265), (0.186, 0.27)], 20, capped=False))
    # A little moon on the band.
    moon = lathe([(0.06, 0), (0.06, 0.016), (0, 0.022)], 14).turned(x=np.pi / 2).at(0.0, 0.22, 0.2)
    wear(GOLD, moon)
    hair = fire(_moustache(), (-0.3, -0.17, 0.1), (0.3, 0.08, 0.29), 0.008, 520)
    model.add(plain("#2a1c3a", 0.1), on_head(LOOK, hair), weights="Head")
    beard = fire(melt(0.02, limb((0, -0.2, 0.16), (0, -0.29, 0.2), 0.036, 0.008)), (-0.08, -0.34, 0.08), (0.08, -0.13, 0.26), 0.01, 90)
    model.add(plain("#2a1c3a", 0.1), on_head(LOOK, beard), weights="Head")
    for y in (0.94, 1.04):
        model.add(GOLD, sphere(0.02, 6).at(0, y, 0.262 - 0.3 * max(0, y - 0.96)), weights="Spine01")
    model.add(GOLD, hoop(0.03, 0.058, 0.03, 10).turned(x=np.pi / 2).at(0, WAIST_Y, 0.272), weights="Spine02")
    return model
