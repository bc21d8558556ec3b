"""He has played here since the clubhouse was a shed."""
from people.look import Look
from people.person import person
from workshop.paints import plain

from ._wear import COLOUR, cap, polo

LOOK = Look(
    skin="#e8a57c", hair="#8a8378", hair_style="fringe", whiskers=("moustache",), head=1.14, nose=1.15, belly=1.18,
    outfit=polo(plain("#efe3c4", 0.06)),
)


def make():
    model = person(LOOK, picture_px=512, fineness=0.45)
    model.add(COLOUR, cap(LOOK), weights="Head")
    return model
