"""The wizard who locked the chest: a hat as tall as his temper, half-moon glasses, and a beard to his belt."""
import numpy as np

from people.body import WAIST_Y, WRIST_AT
from people.clothes import armband, band, gloves, shoes, skirt, top
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, carve, fire, limb, melt, mirrored
from workshop.maths import noise, ramp, scatter
from workshop.paints import metal, plain, shaded, where
from workshop.pictures import rgb
from workshop.shapes import hoop, lathe, tube

GOLD = metal("#f0b23a", "#fff3c0")
ROBE, LINING = plain("#5a3bb0", 0.16, 9), plain("#2c1a66", 0.1)
SKY = plain("#33208a", 0.14, 7)
STARS = plain("#ffd65a", 0.05)
HEM_Y = 0.06


def starry(size, run=lambda s: 0.24 * np.arctan2(s.local[:, 0], s.local[:, 2])):
    """Five-pointed stars, scattered in rows."""

    def test(s):
        along, up = run(s) / size, s.local[:, 1] / size
        row = np.floor(up)
        along = along + 0.5 * row
        x = along - np.floor(along) - 0.5 + 0.3 * (scatter(np.floor(along), row, 3) - 0.5)
        y = up - row - 0.5 + 0.3 * (scatter(np.floor(along), row, 5) - 0.5)
        turn = np.arctan2(x, y)
        point = np.abs((turn * 5 / (2 * np.pi)) % 1 - 0.5) * 2
        return np.hypot(x, y) < 0.13 + 0.17 * point**1.5

    return test


def trimmed(s):
    """A gold border down the front and round the hem."""
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return ((z > 0) & (np.abs(x - 0.05) < 0.016)) | ((y > HEM_Y + 0.03) & (y < HEM_Y + 0.07))


def front(s):
    return (s.at[:, 2] > 0) & (np.abs(s.at[:, 0]) < 0.05)


CLOTH = where(trimmed, GOLD, where(front, LINING, where(starry(0.2), STARS, ROBE)))

LOOK = Look(
    hair="#f4f1ea", hair_style="fringe", whiskers=("moustache", "beard"), mood="smile", skin="#f0b08a", eyes="#3a6ea8",
    head=1.32, nose=1.55, jaw=1.02, belly=1.24, muscle=0.98,
    outfit=(
        top(CLOTH, sleeve=WRIST_AT - 0.02, thickness=0.026),
        skirt(CLOTH, hem_y=HEM_Y, waist=0.222, flare=0.2),
        armband(ROBE, WRIST_AT - 0.17, WRIST_AT - 0.04, 0.05),
        armband(GOLD, WRIST_AT - 0.05, WRIST_AT - 0.015, 0.058),
        band(GOLD, WAIST_Y - 0.03, WAIST_Y + 0.03, 0.044),
        gloves(plain("#f0b08a", 0.04), cuff=-0.02),
        shoes(plain("#6a2436"), top_y=0.12, thickness=0.03),
    ),
)


def wear(model, paint, shape, detail=1.0):
    model.add(paint, on_head(LOOK, shape.turned(x=-0.13)), weights="Head", detail=detail)


def add_hat(model):
    """Tall, and bent where it has been slept on."""
    path = [(0, 0.1, -0.01), (0, 0.2, -0.015), (0, 0.33, -0.02), (0.02, 0.47, -0.04), (0.06, 0.6, -0.07), (0.13, 0.69, -0.1), (0.21, 0.7, -0.1)]
    cone = tube(path, [0.225, 0.205, 0.165, 0.12, 0.08, 0.045, 0.012], 22)
    wear(model, where(starry(0.13, lambda s: 0.2 * np.arctan2(s.local[:, 0], s.local[:, 2])), STARS, SKY), cone, 1.4)
    turns = np.arange(28) * 2 * np.pi / 28
    brim = lathe([(0.2, 0.11), (0.32, 0.1), (0.395, 0.075), (0.4, 0.09), (0.33, 0.125), (0.2, 0.14)], 28)
    wave = 0.028 * np.sin(3 * np.arctan2(brim.points[:, 0], brim.points[:, 2]) + 0.6) * ramp(0.2, 0.4, np.hypot(brim.points[:, 0], brim.points[:, 2]))
    brim.points[:, 1] += wave
    wear(model, SKY, brim)
    wear(model, GOLD, hoop(0.2, 0.236, 0.05, len(turns)).at(y=0.15))
    buckle = hoop(0.03, 0.052, 0.03, 4).turned(y=np.pi / 4).turned(x=np.pi / 2).at(0, 0.155, 0.235)
    wear(model, GOLD, buckle)


def add_beard(model):
    """On the head, so that it swings along when he nods."""

    def strands(s):
        return shaded(rgb("#f4f1ea"), 0.74 + 0.4 * noise(s.local * (46, 5, 24)) + 0.12 * s.normal[:, 1])

    flow = melt(
        0.05, limb((0, -0.17, 0.1), (0, -0.37, 0.17), 0.125, 0.095), limb((0, -0.37, 0.17), (0.02, -0.56, 0.17), 0.095, 0.02),
        limb((0.07, -0.16, 0.1), (0.075, -0.38, 0.15), 0.08, 0.03),
    )
    mouth = ball((0, -0.118, 0.225), 0.05, (1.3, 0.6, 1))
    body = carve(mirrored(flow), mouth, 0.015)
    shape = fire(lambda p: body(p) + 0.012 * (noise(p * (30, 6, 30)) - 0.5), (-0.24, -0.62, -0.06), (0.24, -0.04, 0.33), 0.013, 900)
    model.add(strands, on_head(LOOK, shape), weights="Head", detail=1.2)


def make():
    model = person(LOOK, picture_px=1024)
    add_beard(model)
    add_hat(model)
    for side in (-1, 1):
        lens = hoop(0.048, 0.058, 0.012, 18).turned(x=np.pi / 2).turned(y=0.22 * side).at(side * 0.083, 0.004, 0.226)
        model.add(GOLD, on_head(LOOK, lens), weights="Head")
    bridge = tube([(-0.033, 0.01, 0.24), (0, 0.02, 0.25), (0.033, 0.01, 0.24)], 0.006, 6)
    model.add(GOLD, on_head(LOOK, bridge), weights="Head")
    return model
