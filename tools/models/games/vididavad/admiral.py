"""An old sea dog in full dress. His coat takes the side's colour."""
import numpy as np

from people.body import SHOULDER, WAIST_Y, WRIST_AT
from people.clothes import armband, band, gloves, shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, limb, melt, mirrored, soft_max
from workshop.paints import plain, tinted, where
from workshop.shapes import dome, hoop, lathe, sphere, tube

from ._fleet import GOLD, WHITE

NAVY = plain("#1d2440")
COAT_HEM_Y = 0.5


def lapels(s):
    """White down the front, and two gold-edged flaps."""
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0) & (x < 0.045 + 0.28 * np.maximum(0, y - 0.98))


def braid(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0) & (np.abs(x - 0.062 - 0.28 * np.maximum(0, y - 0.98)) < 0.017)


def hem(s):
    return s.at[:, 1] < COAT_HEM_Y + 0.035


LOOK = Look(
    hair="#f1ece2", hair_style="fringe", whiskers=("moustache", "beard"), mood="smile", skin="#e79f78",
    head=1.16, nose=1.45, jaw=1.06, belly=1.3, muscle=1.14,
    outfit=(
        top(where(braid, GOLD, where(lapels, WHITE, tinted())), sleeve=WRIST_AT, thickness=0.022),
        skirt(where(hem, GOLD, where(lapels, WHITE, tinted())), hem_y=COAT_HEM_Y, waist=0.245, flare=0.2),
        armband(GOLD, WRIST_AT - 0.1, WRIST_AT - 0.02, 0.034),
        gloves(WHITE),
        band(WHITE, WAIST_Y - 0.035, WAIST_Y + 0.035, 0.04),
        trousers(WHITE),
        shoes(plain("#1c1a22"), top_y=0.36),
        band(GOLD, 0.33, 0.36, 0.026),
    ),
)


def add_hat(model):
    """A bicorne, worn athwart, with a cockade."""

    def wear(paint, shape):
        model.add(paint, on_head(LOOK, shape.turned(x=-0.12)), weights="Head")

    ridge, girth = [(0, 0.31, 0), (0.16, 0.23, 0), (0.36, 0.09, 0)], (0.1, 0.07, 0.03)
    brim = melt(0.05, *(limb(*ridge[i:i + 2], *girth[i:i + 2]) for i in (0, 1)))
    felt = mirrored(melt(0.05, brim, ball((0, 0.13, 0), 0.21, (1.02, 0.75, 1.02))))
    hat = fire(lambda p: soft_max(felt(p), 0.09 - p[:, 1], 0.01), (-0.46, 0, -0.3), (0.46, 0.48, 0.3), 0.012, 700)
    wear(NAVY, hat)
    half = np.array([(0.385, 0.115), (0.33, 0.155), (0.25, 0.222), (0.17, 0.297), (0.09, 0.368), (0, 0.405)])
    edge = [(x, y, 0) for x, y in half] + [(-x, y, 0) for x, y in half[-2::-1]]
    wear(GOLD, tube(edge, 0.024, 6))
    wear(tinted(), lathe([(0.075, 0), (0.075, 0.02), (0, 0.035)], 12).turned(x=np.pi / 2).at(0, 0.285, 0.115))
    wear(GOLD, dome(0.035, 8).at(0, 0.285, 0.14))


def add_epaulettes(model):
    """On the shoulder bones, so that they stay flat whatever the arms do."""
    pad = lathe([(0.1, 0), (0.125, 0.015), (0.11, 0.045), (0, 0.06)], 14)
    tassels = [sphere(0.022, 6).scaled(1, 2, 1).at(0.105 * np.cos(a), -0.03, 0.105 * np.sin(a)) for a in np.linspace(-1.4, 1.4, 8)]
    for side, bone in ((1, "LeftShoulder"), (-1, "RightShoulder")):
        for shape in (pad, *tassels):
            placed = shape.turned(z=-0.3).at(*SHOULDER).at(0.0, 0.075, 0)
            model.add(GOLD, placed.scaled(side, 1, 1), weights=bone)


def make():
    model = person(LOOK, picture_px=1024)
    add_hat(model)
    add_epaulettes(model)
    for y in (0.93, 1.02, 1.11):
        x, z = 0.1 + 0.28 * max(0, y - 0.98), 0.262 - 0.35 * max(0, y - 0.98)
        model.add(GOLD, *(sphere(0.022, 6).at(side * x, y, z) for side in (-1, 1)), weights="Spine01")
    model.add(GOLD, hoop(0.03, 0.055, 0.03, 10).turned(x=np.pi / 2).at(0, WAIST_Y, 0.275), weights="Spine02")
    return model
