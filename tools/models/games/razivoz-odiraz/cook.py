"""She cooks: rosy, with a brown bun under the tallest hat of the kitchen."""
from people.clothes import armband, shoes, skirt, top, trousers
from people.look import Look
from people.person import person
from workshop.paints import plain, where

from ._whites import WHITE, apron, buttons, neckerchief, toque

RED = plain("#d8432e", 0.08, 9)

LOOK = Look(
    skin="#c98358", hair="#3a2015", hair_style="bob", mood="grin", eyes="#3b2212",
    head=1.3, nose=1.0, belly=1.08, muscle=0.92, hips=1.08, bust=0.85,
    outfit=(
        trousers(plain("#4b5568", 0.1)),
        top(where(apron, RED, where(buttons, plain("#2f2a28", 0), WHITE)), sleeve=0.34, thickness=0.022),
        armband(WHITE, 0.3, 0.36, 0.032),
        skirt(RED, hem_y=0.5, waist=0.22, flare=0.16),
        shoes(plain("#2f2a2a")),
    ),
)


def make():
    model = person(LOOK, picture_px=768, fineness=0.62)
    toque(model, LOOK, tall=0.26)
    neckerchief(model)
    return model
