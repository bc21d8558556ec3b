"""The longest and grandest: white upperworks, two funnels and gold at the bow."""
import numpy as np

from workshop.paints import plain, tinted
from workshop.shapes import box, dome, lathe

from ._fleet import (DARK, GOLD, GUNMETAL, WHITE, funnel, glazed, hull, lifeboat, mast, new_ship, painted_hull, turret)


def make():
    model = new_ship()
    side = plain("#54687e")
    model.add(painted_hull(side, stripe=tinted(), stripe_y=(0.36, 0.47)), hull(6.4, 1.42, 0.56, 0.3), detail=0.8)
    model.add(GOLD, dome(0.13, 10).turned(x=-0.35).at(0, 0.68, 3.02))
    turret(model, 1.95, 0.68, 0.92, 3)
    turret(model, 1.15, 0.92, 0.92, 3)
    turret(model, -2.1, 0.66, 0.92, 3, facing=-1)
    model.add(GUNMETAL, lathe([(0.36, 0.5), (0.33, 0.9)], 14).at(z=1.12))
    model.add(WHITE, box(1.0, 0.3, 2.3, 0.05).at(0, 0.7, -0.42))
    model.add(glazed(WHITE, 0.3, 0.75), box(0.82, 0.3, 1.5, 0.05).at(0, 0.98, -0.15))
    model.add(glazed(WHITE, 0.3, 0.8, 0.14), box(1.02, 0.27, 0.52, 0.05).at(0, 1.25, 0.3))
    model.add(WHITE, box(0.6, 0.22, 0.42, 0.05).at(0, 1.48, 0.26))
    model.add(GUNMETAL, lathe([(0.24, 0), (0.26, 0.1), (0.1, 0.14)], 12).at(0, 1.58, 0.26))
    mast(model, 0.22, 1.6, 0.95)
    funnel(model, -0.3, 1.05, 0.92, 0.25)
    funnel(model, -0.98, 0.85, 0.98, 0.25)
    mast(model, -1.4, 0.7, 1.35, 0.6)
    for x in (-0.56, 0.56):
        for z in (-1.2, -0.6):
            lifeboat(model, x, 0.9, z)
    for x in (-0.5, 0.5):
        model.add(GUNMETAL, lathe([(0.12, 0), (0.12, 0.12), (0, 0.18)], 8).at(x, 0.56, 0.75))
        model.add(DARK, lathe([(0.03, 0.05), (0.025, 0.36)], 6).turned(x=np.pi / 2 - 0.3).at(x, 0.66, 0.75))
    return model
