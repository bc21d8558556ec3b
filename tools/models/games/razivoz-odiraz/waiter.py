"""He serves: a black waistcoat, a bow tie and a very good opinion of himself."""
import numpy as np

from people.body import WRIST_AT
from people.clothes import shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, limb, melt, mirrored
from workshop.paints import plain, tinted, where

BLACK, SHIRT = plain("#221f2a", 0.08, 9), plain("#fffaf0", 0.05, 9)


def _waistcoat(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (x < 0.2) & ((z < 0) | (x > 0.42 * (y - 0.98)))


LOOK = Look(
    skin="#efb48e", hair="#1d1713", hair_style="quiff", mood="smile", eyes="#4a2c17",
    head=1.26, nose=1.35, jaw=0.94, belly=0.95, muscle=0.9,
    outfit=(
        trousers(BLACK),
        top(where(_waistcoat, BLACK, SHIRT), sleeve=WRIST_AT - 0.02, thickness=0.018),
        shoes(plain("#16131a")),
    ),
)


def make():
    model = person(LOOK, picture_px=768, fineness=0.62)
    bow = mirrored(melt(0.01, ball((0, 1.235, 0.145), 0.03), limb((0.02, 1.235, 0.15), (0.1, 1.235, 0.14), 0.018, 0.05)))
    model.add(tinted(), fire(bow, (-0.2, 1.12, 0.05), (0.2, 1.34, 0.24), 0.012, 260), weights="Spine")
    whisker = mirrored(melt(0.004, limb((0.008, -0.082, 0.213), (0.06, -0.088, 0.2), 0.011, 0.009), limb((0.06, -0.088, 0.2), (0.105, -0.06, 0.185), 0.009, 0.004)))
    model.add(plain("#1d1713"), on_head(LOOK, fire(whisker, (-0.15, -0.13, 0.12), (0.15, -0.03, 0.26), 0.006, 220)), weights="Head")
    return model
