"""Ruri Rerodi, 70: a red cardigan, a black bob, and she has seen you miss."""
from people.look import Look
from people.person import on_head, person
from workshop.paints import plain
from workshop.shapes import sphere

from ._wear import BRASS, PERSON, add_buttons, in_cardigan

LOOK = Look(
    skin="#d99a6c", eyes="#2c1a10", hair="#1d1210", hair_style="bob", mood="smile",
    head=1.24, nose=0.9, jaw=0.92, muscle=0.82, hips=1.04, bust=0.85,
    outfit=in_cardigan(plain("#c62533", 0.18, 20), plain("#fff6ea", 0.05), plain("#1d2547", 0.12), 0.46, plain("#2a2030", 0.05)),
)


def make():
    model = person(LOOK, **PERSON)
    add_buttons(model, BRASS, x=0.065, low=0.78, high=0.96, out=0.19)
    for side in (-1, 1):
        model.add(BRASS, on_head(LOOK, sphere(0.026, 8).at(side * 0.215, -0.1, 0.05)), weights="Head")
    return model
