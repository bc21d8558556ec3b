"""Vozu Derudizid, 80, "The Rarava": a flat cap, a silver moustache and a gold bow tie."""
import numpy as np

from people.look import Look
from people.person import on_head, person
from people.wardrobe import flat_cap
from workshop.clay import fire, mirrored
from workshop.maths import mix, ramp
from workshop.paints import plain
from workshop.pictures import rgb

from ._wear import BRASS, PERSON, add_bow_tie, add_buttons, in_waistcoat

LOOK = Look(
    skin="#eeb08a", eyes="#3a5a7a", hair="#d9d6d2", hair_style="fringe", whiskers=("moustache",), mood="stern",
    head=1.27, nose=1.4, jaw=1.02, belly=1.15, muscle=0.98,
    outfit=in_waistcoat(plain("#fffaf0", 0.05), plain("#272330", 0.1), plain("#1e1b22", 0.08)),
)


def _tweed(s):
    lines = np.maximum(np.abs(np.sin(s.local[:, 0] * 75)), np.abs(np.sin(s.local[:, 2] * 75)))
    return mix(np.broadcast_to(rgb("#7a6a58"), s.local.shape), rgb("#4c3f35"), 0.75 * ramp(0.93, 0.99, lines))


def make():
    model = person(LOOK, **PERSON)
    model.add(_tweed, on_head(LOOK, fire(mirrored(flat_cap()), (-0.3, 0.02, -0.3), (0.3, 0.36, 0.36), 0.011, 900)), detail=1.4, weights="Head")
    add_bow_tie(model, plain("#f2a93b", 0.06), 0.155)
    add_buttons(model, BRASS, low=0.84, high=0.98, out=0.178)
    return model
