"""She drives further than he does."""
from people.look import Look
from people.person import person
from workshop.paints import plain

from ._wear import COLOUR, cap, polo

LOOK = Look(
    skin="#b97a52", hair="#2e1c14", hair_style="ponytail", mood="grin", head=1.14, nose=0.85, hips=1.06, bust=0.8,
    outfit=polo(plain("#3c4a63", 0.06)),
)


def make():
    model = person(LOOK, picture_px=512, fineness=0.45)
    model.add(COLOUR, cap(LOOK), weights="Head")
    return model
