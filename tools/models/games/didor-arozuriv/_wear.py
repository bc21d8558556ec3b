"""What the house players wear."""
import numpy as np

from people.body import WRIST_AT
from people.clothes import shoes, skirt, top, trousers
from people.head import EYE
from people.person import on_head
from workshop.clay import ball, fire, limb, melt, mirrored
from workshop.paints import metal, plain, where
from workshop.shapes import sphere, tube

PERSON = {"picture_px": 768, "fineness": 0.62}
BRASS = metal("#e0a93a", "#fff0b0")


def waistcoat(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (x < 0.2) & ((z < 0) | (x > 0.42 * (y - 0.98)))


def cardigan(s):
    """Open in front."""
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z < 0) | (x > 0.035 + 0.16 * np.maximum(0, y - 0.9))


def in_waistcoat(shirt, vest, legs, sleeve=WRIST_AT - 0.02):
    return trousers(legs), top(where(waistcoat, vest, shirt), sleeve=sleeve, thickness=0.02), shoes(plain("#1c1613"))


def in_cardigan(knit, blouse, cloth, hem_y, stockings):
    return (
        trousers(stockings, hem_y=0.08, thickness=0.004),
        skirt(cloth, hem_y=hem_y, waist=0.215, flare=0.2),
        top(where(cardigan, knit, blouse), sleeve=WRIST_AT - 0.03, hem_y=0.7, thickness=0.03),
        shoes(plain("#3a2219"), top_y=0.1),
    )


def add_buttons(model, paint, x=0.0, low=0.82, high=1.0, out=0.16, count=3):
    for y in np.linspace(low, high, count):
        model.add(paint, sphere(0.014, 6).at(x, y, out), weights="Spine01")


def add_glasses(model, look, paint, size=0.07):
    """Round, with a bridge and arms."""
    turns = np.linspace(0, 2 * np.pi, 15)
    x, y, z = EYE[0] + 0.004, EYE[1] - 0.004, EYE[2] + 0.058
    for side in (-1, 1):
        rim = [(side * (x + size * np.cos(a)), y + size * np.sin(a), z - 0.35 * max(0, size * np.cos(a))) for a in turns]
        arm = [(side * (x + size), y + 0.012, z - 0.03), (side * 0.208, y + 0.012, 0.02)]
        model.add(paint, on_head(look, tube(rim, 0.0085, 5)), on_head(look, tube(arm, 0.007, 4)), weights="Head")
    bridge = [(-x + size, y + 0.012, z), (0, y + 0.024, z + 0.012), (x - size, y + 0.012, z)]
    model.add(paint, on_head(look, tube(bridge, 0.008, 5)), weights="Head")


def add_bow_tie(model, paint, z=0.145):
    bow = mirrored(melt(0.01, ball((0, 1.235, z), 0.03), limb((0.02, 1.235, z + 0.005), (0.1, 1.235, z - 0.005), 0.018, 0.05)))
    model.add(paint, fire(bow, (-0.2, 1.12, 0.05), (0.2, 1.34, 0.24), 0.012, 240), weights="Spine")
