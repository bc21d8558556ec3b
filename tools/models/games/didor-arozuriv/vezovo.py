"""Vezovo Vadod, 60: the landlord's brother, broad, bearded and in green."""
from people.look import Look
from people.person import person
from workshop.paints import plain

from ._wear import BRASS, PERSON, add_buttons, in_waistcoat

LOOK = Look(
    skin="#b9774b", eyes="#2c1a10", hair="#241812", hair_style="curls", whiskers=("moustache", "beard"), mood="grin",
    head=1.24, nose=1.35, jaw=1.08, belly=1.42, muscle=1.12,
    outfit=in_waistcoat(plain("#f0e2c0", 0.08), plain("#1f8a55", 0.14), plain("#3b2c24", 0.12), sleeve=0.24),
)


def make():
    model = person(LOOK, **PERSON)
    add_buttons(model, BRASS, low=0.84, high=0.98, out=0.232)
    return model
