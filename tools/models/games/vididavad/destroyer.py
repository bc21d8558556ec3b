"""Slim and quick, with a tall bow and torpedo tubes amidships."""
import numpy as np

from workshop.paints import plain, tinted
from workshop.shapes import box, lathe

from ._fleet import DARK, GUNMETAL, funnel, glazed, hull, mast, new_ship, painted_hull, turret

GREY = plain("#c9d6de")


def make():
    model = new_ship()
    deck = plain("#8799a6")
    model.add(painted_hull(GREY, boot=DARK, deck=deck, stripe=tinted(), stripe_y=(0.3, 0.42)),
              hull(5.2, 1.16, 0.5, 0.5, bow=0.62), detail=0.9)
    turret(model, 1.35, 0.68, 0.95, 1)
    turret(model, -1.9, 0.52, 0.95, 1, facing=-1)
    model.add(glazed(GREY, 0.35, 0.75, 0.15), box(0.82, 0.42, 0.75, 0.06).at(0, 0.82, 0.55))
    model.add(glazed(GREY, 0.25, 0.8, 0.13), box(0.94, 0.28, 0.42, 0.05).at(0, 1.14, 0.6))
    mast(model, 0.35, 1.2, 1.0)
    funnel(model, -0.05, 0.55, 0.95, 0.24, -0.25)
    funnel(model, -0.75, 0.5, 0.85, 0.22, -0.25)
    for x in (-0.14, 0, 0.14):
        tube = lathe([(0.075, -0.42), (0.075, 0.42)], 8).turned(z=np.pi / 2)
        model.add(GUNMETAL, tube.at(0, 0.68, -1.28 + x * 1.2))
    model.add(DARK, lathe([(0.2, 0.48), (0.2, 0.6)], 10).at(z=-1.28))
    return model
