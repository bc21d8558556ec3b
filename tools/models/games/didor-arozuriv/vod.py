"""Vod Zudore, 40: the oldest darts in the pub, a mustard cardigan and glasses that miss nothing."""
import numpy as np

from people.look import Look
from people.person import person
from workshop.paints import plain
from workshop.shapes import sphere

from ._wear import BRASS, PERSON, add_buttons, add_glasses, in_cardigan

LOOK = Look(
    skin="#f0b795", eyes="#4a6a80", hair="#e9e4de", hair_style="bun", mood="smile",
    head=1.3, nose=1.1, jaw=1.04, belly=1.25, muscle=0.85, hips=1.14, bust=0.8,
    outfit=in_cardigan(plain("#dba02f", 0.22, 24), plain("#fff4e2", 0.05), plain("#7d3a76", 0.16), 0.4, plain("#c99a80", 0.05)),
)


def make():
    model = person(LOOK, **PERSON)
    add_glasses(model, LOOK, plain("#a3274d"))
    add_buttons(model, BRASS, x=0.075, low=0.78, high=0.96, out=0.235)
    for a in np.linspace(-1.1, 1.1, 11):
        pearl = 0.13 * np.sin(a), 1.255 - 0.075 * np.cos(a), 0.06 + 0.13 * np.cos(a)
        model.add(plain("#fffaf0", 0.03), sphere(0.017, 6).at(*pearl), weights="Spine")
    return model
