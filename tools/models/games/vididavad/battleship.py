"""Broad and heavy, all guns and one great funnel."""
from workshop.paints import plain, tinted
from workshop.shapes import box, lathe

from ._fleet import DARK, GUNMETAL, funnel, glazed, hull, mast, new_ship, painted_hull, turret

ARMOUR = plain("#8d99a6")


def make():
    model = new_ship()
    deck = plain("#b9a98c")
    model.add(painted_hull(plain("#3e4c5c"), deck=deck, stripe=tinted(), stripe_y=(0.42, 0.52)),
              hull(5.4, 1.62, 0.6, 0.2, fullness=0.75), detail=0.8)
    turret(model, 1.6, 0.68, 1.15, 2)
    turret(model, 0.72, 0.98, 1.1, 2)
    turret(model, -1.75, 0.66, 1.15, 2, facing=-1)
    model.add(GUNMETAL, lathe([(0.42, 0.5), (0.38, 0.98)], 14).at(z=0.7))
    model.add(ARMOUR, box(1.15, 0.42, 1.35, 0.07).at(0, 0.78, -0.42))
    model.add(glazed(ARMOUR, 0.35, 0.8), box(0.95, 0.36, 0.6, 0.06).at(0, 1.15, -0.05))
    model.add(ARMOUR, lathe([(0.27, 1.25), (0.22, 1.95), (0.33, 1.97), (0.33, 2.15), (0.12, 2.25)], 12).at(z=-0.05))
    model.add(DARK, lathe([(0.335, 2.02), (0.335, 2.1)], 12).at(z=-0.05))
    funnel(model, -0.72, 0.9, 1.05, 0.34)
    mast(model, -1.15, 0.9, 1.2, 0.7)
    for x in (-0.62, 0.62):
        for z in (-0.75, -0.15):
            model.add(GUNMETAL, lathe([(0.14, 0.58), (0.14, 0.76), (0, 0.84)], 8).at(x, 0, z))
    return model
