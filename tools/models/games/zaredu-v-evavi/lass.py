"""A child with a ponytail and a skirt that has seen the sack race. The shirt takes the player's colour."""
from people.clothes import band, shoes, skirt, top
from people.look import Look
from people.person import person
from workshop.paints import plain, tinted, where

from ._palette import CREAM, RED, SMALLS, sash

LOOK = Look(
    hair="#241a1a", hair_style="ponytail", mood="grin", skin="#94613f", eyes="#3a2416",
    head=1.4, nose=0.8, jaw=0.94, muscle=0.84, hips=0.96,
    outfit=(
        top(where(sash, SMALLS, tinted()), sleeve=0.16, thickness=0.02),
        skirt(CREAM, hem_y=0.52),
        band(SMALLS, 0.1, 0.3, 0.014),
        band(CREAM, 0.27, 0.3, 0.022),
        shoes(RED, top_y=0.12),
    ),
)


def make():
    return person(LOOK, picture_px=768)
