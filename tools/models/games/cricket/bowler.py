"""A bowler, who also stands in the field."""
from people.look import Look
from people.person import person

from ._whites import COLOUR, cap, whites

LOOK = Look(
    skin="#eaa87e", hair="#7a3f18", hair_style="fringe", whiskers=("moustache",), head=1.12, nose=1.1, muscle=1.05,
    outfit=whites(),
)


def make():
    model = person(LOOK, picture_px=640, fineness=0.5)
    model.add(COLOUR, cap(LOOK), weights="Head")
    return model
