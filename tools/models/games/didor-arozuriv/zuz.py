"""Zuz Dazada, 50: tall, ginger and never in a hurry."""
from people.look import Look
from people.person import person
from workshop.paints import plain

from ._wear import BRASS, PERSON, add_buttons, in_waistcoat

LOOK = Look(
    skin="#f3bd9a", eyes="#3f7a5a", hair="#c2562a", hair_style="quiff", whiskers=("beard",), mood="smile",
    head=1.2, nose=1.2, jaw=0.96, belly=0.85, muscle=0.88,
    outfit=in_waistcoat(plain("#8fb8ea", 0.07), plain("#3566b0", 0.12), plain("#2b3550", 0.1), sleeve=0.3),
)


def make():
    model = person(LOOK, **PERSON)
    add_buttons(model, BRASS, low=0.84, high=0.98, out=0.152)
    return model
