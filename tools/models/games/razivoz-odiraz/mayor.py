"""The Mayor, hungry: a red robe with ermine, a chain of office and a hat with a feather."""
import numpy as np

from people.body import WRIST_AT
from people.clothes import armband, shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, limb, melt
from workshop.maths import noise, ramp
from workshop.paints import metal, plain, where
from workshop.shapes import lathe, tube

ROBE, GOLD, INK = plain("#b51f2e", 0.12, 9), metal("#f0b52c", "#fff3b8"), plain("#2a2130", 0.08)


def ermine(s):
    """White fur with black tails."""
    spots = noise(s.at * 26) > 0.74
    return np.where(spots[:, None], plain("#2a2430", 0)(s), plain("#fffaf2", 0.14, 16)(s))


def _collar(s):
    return (np.hypot(s.at[:, 0], s.at[:, 2]) < 0.3) & (s.at[:, 1] > 1.1 + 0.25 * np.abs(s.at[:, 0])) | (np.abs(s.at[:, 0]) < 0.035) & (s.at[:, 2] > 0)


LOOK = Look(
    skin="#f2ab86", hair="#f3efe6", hair_style="fringe", whiskers=("moustache",), mood="smile", eyes="#3a5a7a",
    head=1.3, nose=1.5, jaw=1.08, belly=1.5, muscle=1.05,
    outfit=(
        trousers(INK),
        top(where(_collar, ermine, ROBE), sleeve=WRIST_AT - 0.04, thickness=0.03),
        armband(ermine, WRIST_AT - 0.1, WRIST_AT - 0.03, 0.04),
        skirt(ROBE, hem_y=0.2, waist=0.27, flare=0.16),
        shoes(INK),
    ),
)


def make():
    model = person(LOOK, picture_px=768, fineness=0.6)
    links = np.linspace(-0.95, 0.95, 13)
    chain = [(0.19 * np.sin(1.5 * a), 1.27 - 0.27 * np.cos(1.5 * a) ** 1.5, 0.09 + 0.19 * np.cos(1.3 * a)) for a in links]
    model.add(GOLD, *(lathe([(0, -0.014), (0.03, 0), (0, 0.014)], 8).turned(x=np.pi / 2 - 0.3).at(*at) for at in chain), weights="Spine")
    model.add(GOLD, lathe([(0, -0.02), (0.06, -0.012), (0.06, 0.012), (0, 0.02)], 14).turned(x=np.pi / 2 - 0.2).at(0, 0.95, 0.335), weights="Spine01")
    brim = melt(
        0.05,
        ball((0, 0.17, -0.02), 0.2, (1.1, 0.6, 1.1)),
        limb((-0.3, 0.27, -0.05), (0.3, 0.27, -0.05), 0.05),
        limb((-0.3, 0.27, -0.05), (0, 0.19, 0.22), 0.05),
        limb((0.3, 0.27, -0.05), (0, 0.19, 0.22), 0.05),
    )
    model.add(INK, on_head(LOOK, fire(brim, (-0.42, 0.05, -0.32), (0.42, 0.42, 0.36), 0.015, 700)), weights="Head")
    model.add(GOLD, on_head(LOOK, tube([(-0.31, 0.315, -0.03), (-0.16, 0.28, 0.11), (0, 0.24, 0.235), (0.16, 0.28, 0.11), (0.31, 0.315, -0.03)], 0.014, 6)), weights="Head")
    feather = melt(0.02, *(ball((0.2 + 0.05 * n, 0.32 + 0.075 * n - 0.011 * n * n, -0.06 - 0.03 * n), 0.055 - 0.004 * n) for n in range(7)))
    model.add(plain("#fffaf0", 0.1, 20), on_head(LOOK, fire(feather, (0.1, 0.2, -0.34), (0.66, 0.7, 0.08), 0.014, 300)), weights="Head")
    return model
