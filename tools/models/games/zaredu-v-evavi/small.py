"""A child with a gap-toothed grin, socks pulled up. The shirt takes the player's colour."""
from people.clothes import band, shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, limb, melt
from workshop.paints import plain, tinted, where

from ._palette import CREAM, RED, SMALLS, sash

LOOK = Look(
    hair="#b5561c", hair_style="short", mood="grin", skin="#f2b48c", eyes="#2f6a3a",
    head=1.4, nose=0.85, jaw=0.98, belly=1.04, muscle=0.86, hips=0.94,
    outfit=(
        top(where(sash, SMALLS, tinted()), sleeve=0.16, thickness=0.02),
        trousers(plain("#2b3a63"), hem_y=0.43, thickness=0.024),
        band(SMALLS, 0.1, 0.3, 0.014),
        band(CREAM, 0.27, 0.3, 0.022),
        shoes(RED, top_y=0.12),
    ),
)


def make():
    model = person(LOOK, picture_px=768)
    tuft = melt(0.02, limb((0.01, 0.2, 0), (0.05, 0.29, 0.03), 0.035, 0.008), limb((-0.01, 0.2, -0.01), (-0.05, 0.27, 0), 0.03, 0.007),
                ball((0, 0.19, 0), 0.05))
    model.add(plain(LOOK.hair), on_head(LOOK, fire(tuft, (-0.12, 0.12, -0.1), (0.12, 0.34, 0.12), 0.012, 160)), weights="Head")
    return model
