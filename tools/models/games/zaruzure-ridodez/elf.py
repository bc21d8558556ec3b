"""A cheerful elf in a pointed hat, red-cheeked and long-eared."""
import numpy as np

from people.clothes import band, shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, limb, melt
from workshop.paints import plain, where

GREEN, RED, GOLD, CREAM = plain("#2f9a4a"), plain("#d8202c"), plain("#ffc83a"), plain("#fff4e2")


def stripes(s):
    return np.sin(s.at[:, 1] * 62) > 0


LOOK = Look(
    skin="#f4b992", hair="#c9762c", hair_style="fringe", eyes="#2f6a3a", mood="grin",
    head=1.45, nose=0.9, jaw=0.95, belly=1.1, muscle=0.82,
    outfit=(
        top(GREEN, sleeve=0.5, hem_y=0.74, thickness=0.024),
        trousers(where(stripes, RED, CREAM), thickness=0.014),
        band(GOLD, 0.93, 0.99, 0.034),
        shoes(RED, top_y=0.15, thickness=0.024),
    ),
)


def make():
    model = person(LOOK, picture_px=768, fineness=0.7)
    box = (-0.36, -0.1, -0.36), (0.36, 0.72, 0.36)
    hat = melt(0.05, ball((0, 0.12, -0.01), 0.165, (1, 0.75, 1.05)), limb((0, 0.18, 0), (0.05, 0.42, -0.03), 0.135, 0.06),
               limb((0.05, 0.42, -0.03), (0.2, 0.5, -0.04), 0.06, 0.03))
    model.add(GREEN, on_head(LOOK, fire(hat, *box, 0.022, 420)), weights="Head")
    brim = melt(0.02, *[ball((0.158 * np.cos(a), 0.1, -0.01 + 0.168 * np.sin(a)), 0.036) for a in np.linspace(0, 2 * np.pi, 17)[:-1]])
    model.add(RED, on_head(LOOK, fire(brim, *box, 0.022, 360)), weights="Head")
    model.add(GOLD, on_head(LOOK, fire(ball((0.23, 0.49, -0.04), 0.045), *box, 0.018, 80)), weights="Head")
    for side in (-1, 1):
        ear = limb((0.14 * side, -0.01, -0.01), (0.3 * side, 0.07, -0.05), 0.045, 0.008)
        model.add(plain(LOOK.skin), on_head(LOOK, fire(ear, *box, 0.018, 90)), weights="Head")
    return model
