"""A masked wrestler. Mask, trunks, boots and pads take the player's colour."""
from people.body import WAIST_Y, WRIST_AT
from people.clothes import armband, band, shoes, trousers
from people.headwear import mask
from people.look import Look
from people.person import person
from workshop.paints import plain, tinted, where

WHITE = plain("#fff4dc", 0.05)
COLOUR = tinted(plain("#f0f0f0", 0.06))

LOOK = Look(
    skin="#dc9468", hair_style="bald", mood="stern", head=1.2, jaw=1.1, muscle=1.42, belly=1.02,
    outfit=(
        trousers(where(lambda s: abs(abs(s.at[:, 0]) - 0.2) < 0.022, WHITE, COLOUR), hem_y=0.6, thickness=0.014),
        band(WHITE, WAIST_Y - 0.045, WAIST_Y + 0.012, 0.024),
        band(COLOUR, 0.35, 0.44, 0.026),
        shoes(where(lambda s: abs(s.at[:, 1] - 0.285) < 0.016, WHITE, COLOUR), top_y=0.3, thickness=0.02),
        armband(COLOUR, 0.21, 0.29, 0.016),
        armband(WHITE, WRIST_AT - 0.08, WRIST_AT + 0.005, 0.013),
    ),
    headwear=(mask(COLOUR, WHITE),),
)


def make():
    return person(LOOK, picture_px=768, fineness=0.78)
