"""An electric milk float with its morning's round on board."""
from workshop.model import Model
from workshop.paints import plain
from workshop.shapes import box, lathe, prism

from ._wheels import CREAM, GLASS, glossy, lamps, wheels

BLUE = glossy("#2f86e0")
CRATE = plain("#e8453a", 0.08)
MILK = plain("#ffffff", 0.03)
BOTTLE = [(0.05, 0.02), (0.05, 0.11), (0.024, 0.2), (0, 0.2)]


def make():
    model = Model(picture_px=512, shade_reach=0.04)
    model.add(BLUE, box(2.0, 0.16, 0.92, 0.03).at(0, 0.3, 0))
    model.add(CREAM, box(1.96, 0.05, 0.94).at(0, 0.36, 0))
    # The cab, with a sloping screen.
    side = [(0.42, 0.38), (1.0, 0.38), (1.02, 0.66), (0.86, 1.12), (0.42, 1.12)]
    model.add(BLUE, prism(side, 0.9, 0.04))
    model.add(GLASS, prism([(0.995, 0.7), (1.035, 0.7), (0.9, 1.05), (0.86, 1.05)], 0.74))
    model.add(GLASS, box(0.28, 0.3, 0.93).at(0.66, 0.88, 0))
    model.add(CREAM, box(2.04, 0.07, 0.98).at(-0.04, 1.18, 0))
    for x in (-0.94, -0.26):
        for z in (-0.42, 0.42):
            model.add(CREAM, box(0.05, 0.8, 0.05).at(x, 0.76, z))
    for column, x in enumerate((-0.74, -0.3, 0.14)):
        for z in (-0.22, 0.22):
            high = 0.16 * ((column + (z > 0)) % 2)
            model.add(CRATE, box(0.38, 0.16 + high, 0.38).at(x, 0.46 + high / 2, z))
            for dx in (-0.09, 0.09):
                for dz in (-0.09, 0.09):
                    model.add(MILK, lathe(BOTTLE, 5, capped=False).at(x + dx, 0.52 + high, z + dz), detail=0.6)
    lamps(model, 1.0, 0.52, 0.3)
    wheels(model, [(-0.62, 0.19, 0.4), (0.66, 0.19, 0.4)], CREAM)
    return model
