"""A pirate captain: cocked hat with a skull, eye patch and black beard. His coat takes the side's colour."""
import numpy as np

from people.body import WAIST_Y, WRIST_AT
from people.clothes import armband, band, shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, melt, soft_max
from workshop.paints import plain, tinted, where
from workshop.shapes import hoop, sphere, tube

GOLD, BONE, BLACK = plain("#f3bf45", 0.05), plain("#fff6e2"), plain("#221b1c", 0.08)
LEATHER = plain("#4b2c19", 0.12)
COAT = tinted(plain("#f0f0f0", 0.06))
COAT_HEM_Y = 0.42


def _open(s):
    """The shirt shows where the coat stands open."""
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0) & (x < 0.05 + 0.3 * np.maximum(0, y - 0.95))


def _braid(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return ((z > 0) & (np.abs(x - 0.072 - 0.3 * np.maximum(0, y - 0.95)) < 0.021)) | (y < COAT_HEM_Y + 0.035)


LOOK = Look(
    skin="#dd9366", hair="#1d1512", hair_style="long", whiskers=("moustache", "beard"), mood="grin",
    head=1.2, nose=1.35, jaw=1.1, muscle=1.2, belly=1.1,
    outfit=(
        top(where(_braid, GOLD, where(_open, BONE, COAT)), sleeve=WRIST_AT, thickness=0.024),
        skirt(where(_braid, GOLD, where(_open, LEATHER, COAT)), hem_y=COAT_HEM_Y, waist=0.23, flare=0.26),
        armband(GOLD, WRIST_AT - 0.13, WRIST_AT - 0.01, 0.042),
        band(BLACK, WAIST_Y - 0.045, WAIST_Y + 0.04, 0.042),
        trousers(BONE),
        shoes(LEATHER, top_y=0.34, thickness=0.03),
    ),
)


def _corner(around):
    """1 at each of the hat's three points, 0 between them. The front is flat."""
    return (0.5 - 0.5 * np.cos(3 * around)) ** 2


def _edge(around):
    corner = _corner(around)
    return 0.252 + 0.15 * corner, 0.35 - 0.15 * corner


def _hat(p):
    around, radius = np.arctan2(p[:, 0], p[:, 2]), np.hypot(p[:, 0], p[:, 2])
    out, top_y = _edge(around)
    flap = np.maximum(0.55 * (np.abs(radius - out + 0.28 * (top_y - p[:, 1])) - 0.02), np.maximum(0.1 - p[:, 1], p[:, 1] - top_y))
    crown = melt(0.04, ball((0, 0.13, 0), 0.222, (1, 0.92, 1)), ball((0, 0.24, 0), 0.15))
    return np.minimum(soft_max(crown(p), 0.1 - p[:, 1], 0.01), 0.8 * flap)


def _wear(model, paint, *shapes):
    model.add(paint, *(on_head(LOOK, shape.turned(x=-0.1)) for shape in shapes), weights="Head")


def make():
    model = person(LOOK, picture_px=768, fineness=0.7)
    _wear(model, BLACK, fire(_hat, (-0.46, 0.06, -0.46), (0.46, 0.42, 0.46), 0.013, 900))
    rim = [(r * np.sin(a), y, r * np.cos(a)) for a in np.linspace(0, 2 * np.pi, 31) for r, y in [_edge(a)]]
    _wear(model, GOLD, tube(rim, 0.019, 5))
    _wear(model, BONE, sphere(0.062, 10).scaled(1, 0.95, 0.4).at(0, 0.255, 0.243), sphere(0.036, 8).scaled(1, 0.8, 0.5).at(0, 0.205, 0.236),
          *(tube([(-0.1 * way, 0.165, 0.222), (0.1 * way, 0.225, 0.236)], 0.0125, 5) for way in (-1, 1)))
    _wear(model, BLACK, *(sphere(0.017, 6).at(0.024 * way, 0.252, 0.264) for way in (-1, 1)))
    patch = sphere(0.058, 10).scaled(1, 0.9, 0.45).at(-0.083, 0.028, 0.19)
    model.add(BLACK, on_head(LOOK, patch), weights="Head")
    model.add(GOLD, hoop(0.028, 0.055, 0.03, 10).turned(x=np.pi / 2).at(0, WAIST_Y, 0.262), weights="Spine02")
    return model
