"""He chops: broad, with a ginger moustache and his sleeves rolled up."""
from people.clothes import armband, shoes, skirt, top, trousers
from people.look import Look
from people.person import person
from workshop.paints import plain, where

from ._whites import WHITE, buttons, neckerchief, toque

APRON = plain("#e9dcc2", 0.08, 9)

LOOK = Look(
    skin="#f3b48c", hair="#c2571c", hair_style="fringe", whiskers=("moustache",), mood="grin", eyes="#3d6b3a",
    head=1.32, nose=1.4, belly=1.3, muscle=1.18,
    outfit=(
        trousers(plain("#4b5568", 0.1)),
        top(where(buttons, plain("#2f2a28", 0), WHITE), sleeve=0.24, thickness=0.024),
        armband(WHITE, 0.2, 0.26, 0.036),
        skirt(APRON, hem_y=0.5, waist=0.235, flare=0.14),
        shoes(plain("#2f2a2a")),
    ),
)


def make():
    model = person(LOOK, picture_px=768, fineness=0.62)
    toque(model, LOOK, tall=0.12)
    neckerchief(model)
    return model
