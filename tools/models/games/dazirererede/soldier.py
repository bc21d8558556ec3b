"""A stout man-at-arms. His tunic and plume take the team's colour."""
import numpy as np

from people.body import SHOULDER, WAIST_Y, WRIST_AT
from people.clothes import armband, band, gloves, shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import fire, limb, melt
from workshop.maths import noise
from workshop.paints import metal, plain, shaded, tinted, where
from workshop.shapes import box, hoop, lathe

from ._palette import GOLD, LEATHER, STEEL

CREAM = plain("#f6e3bc")
HEM_Y = 0.56


def mail(s):
    links = np.sin(s.at[:, 0] * 190) * np.sin((s.at[:, 1] + s.at[:, 2]) * 190)
    return shaded(metal("#7d8798")(s), 0.9 + 0.25 * links)


def badge(s):
    return np.abs(s.at[:, 0]) + 0.8 * np.abs(s.at[:, 1] - 1.05) < 0.085


LOOK = Look(
    hair="#8a4518", hair_style="fringe", whiskers=("moustache",), mood="grin",
    head=1.14, nose=1.4, jaw=1.06, belly=1.22, muscle=1.18,
    outfit=(
        top(where(badge, CREAM, tinted()), sleeve=0.2, thickness=0.02),
        skirt(where(lambda s: s.at[:, 1] < HEM_Y + 0.045, CREAM, tinted()), hem_y=HEM_Y, waist=0.235, flare=0.22),
        armband(mail, 0.1, WRIST_AT, 0.008),
        gloves(LEATHER),
        armband(LEATHER, WRIST_AT - 0.09, WRIST_AT, 0.024),
        band(plain("#4a2a16"), WAIST_Y - 0.04, WAIST_Y + 0.04, 0.036),
        trousers(plain("#4a4048")),
        shoes(plain("#5e3419"), top_y=0.3),
        band(plain("#96603a"), 0.25, 0.33, 0.032),
    ),
)


def add_helmet(model):
    def wear(paint, shape):
        model.add(paint, on_head(LOOK, shape.turned(x=-0.2)), weights="Head")

    wear(STEEL, lathe([(0.218, 0.09), (0.205, 0.17), (0.155, 0.245), (0.08, 0.29), (0, 0.305)], 18))
    wear(STEEL, lathe([(0.2, 0.09), (0.268, 0.068), (0.272, 0.084), (0.21, 0.125)], 18))
    wear(GOLD, hoop(0.19, 0.226, 0.045, 18).at(y=0.135))
    wear(GOLD, lathe([(0.045, 0.28), (0.03, 0.33)], 8))
    spine = [(0, 0.34, 0.01), (0, 0.385, -0.06), (0, 0.36, -0.16), (0, 0.28, -0.25), (0, 0.19, -0.29)]
    girth = [0.035, 0.055, 0.066, 0.052, 0.02]
    plume = melt(0.01, *(limb(a, b, ra, rb) for a, b, ra, rb in zip(spine, spine[1:], girth, girth[1:])))
    feathers = tinted(lambda s: shaded(np.ones(3), 0.5 + 0.5 * noise(s.local * (70, 12, 12))))
    wear(feathers, fire(plume, (-0.1, 0.15, -0.35), (0.1, 0.47, 0.08), 0.01, 200))


def make():
    model = person(LOOK, picture_px=768)
    add_helmet(model)
    pauldron = lathe([(0.148, 0.005), (0.14, 0.055), (0.095, 0.12), (0, 0.145)], 12).turned(z=-0.5)
    rimmed = where(lambda s: s.local[:, 1] < 0.032, GOLD, STEEL)
    for side, bone in ((1, "LeftArm"), (-1, "RightArm")):
        model.add(rimmed, pauldron.at(*SHOULDER).at(0.035, -0.005).scaled(side, 1, 1), weights=bone)
    model.add(GOLD, box(0.11, 0.1, 0.04, 0.012).at(0, WAIST_Y, 0.25), weights="Spine02")
    return model
