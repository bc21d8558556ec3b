"""The wicket-keeper, all pads and gloves."""
from people.look import Look
from people.person import person
from workshop.paints import plain

from ._whites import COLOUR, cap, mitts, pads, whites

LOOK = Look(
    skin="#9c6238", hair="#1c1310", hair_style="fringe", mood="grin", head=1.12, belly=1.06,
    outfit=(*whites(0.3), pads(0.48), *mitts(plain("#d8452f"), 0.06)),
)


def make():
    model = person(LOOK, picture_px=640, fineness=0.5)
    model.add(COLOUR, cap(LOOK), weights="Head")
    return model
