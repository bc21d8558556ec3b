"""A grown-up who takes a village fete seriously: rolled sleeves, a flat cap, a moustache."""
from people.clothes import armband, band, shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, melt, soft_max
from workshop.paints import plain, tinted, where

from ._palette import CREAM, TALLS, sash

LOOK = Look(
    hair="#4a2c1a", hair_style="fringe", whiskers=("moustache",), mood="stern", skin="#e09a72",
    head=1.02, nose=1.3, jaw=1.1, belly=1.2, muscle=1.16,
    outfit=(
        top(where(sash, TALLS, tinted()), sleeve=0.25, thickness=0.02),
        armband(CREAM, 0.2, 0.26, 0.03),
        trousers(plain("#5b4a3a"), hem_y=0.2, thickness=0.02),
        band(plain("#3a2a20"), 0.79, 0.85, 0.03),
        band(TALLS, 0.1, 0.21, 0.013),
        shoes(plain("#3c2a22"), top_y=0.13),
    ),
)


def make():
    model = person(LOOK, picture_px=768)
    crown = melt(0.05, ball((0, 0.17, -0.02), 0.215, (1.05, 0.5, 1.1)), ball((0, 0.13, 0.18), 0.11, (1.3, 0.3, 1)))
    cap = fire(lambda p: soft_max(crown(p), 0.11 - p[:, 1], 0.012), (-0.3, 0.05, -0.3), (0.3, 0.36, 0.36), 0.012, 420)
    model.add(plain("#6d7f4a", 0.3, 40), on_head(LOOK, cap), weights="Head")
    return model
