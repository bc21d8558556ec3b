"""A grown-up who has won the cake stall and means to win this too: a silver bun and gardening trousers."""
from people.clothes import armband, band, shoes, top, trousers
from people.look import Look
from people.person import person
from workshop.paints import plain, tinted, where

from ._palette import CREAM, TALLS, sash

LOOK = Look(
    hair="#cfc9cc", hair_style="bun", mood="stern", skin="#f0bf9f", eyes="#3f6a8a",
    head=1.04, nose=1.05, jaw=0.96, belly=1.12, muscle=1.0, hips=1.1, bust=0.9,
    outfit=(
        top(where(sash, TALLS, tinted()), sleeve=0.25, thickness=0.02),
        armband(CREAM, 0.2, 0.26, 0.03),
        trousers(plain("#6d4a86"), hem_y=0.2, thickness=0.02),
        band(TALLS, 0.1, 0.21, 0.013),
        shoes(plain("#3c2a22"), top_y=0.13),
    ),
)


def make():
    return person(LOOK, picture_px=768)
