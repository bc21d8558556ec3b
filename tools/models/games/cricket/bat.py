"""A bat, handle up."""
import numpy as np

from workshop.model import Model
from workshop.paints import plain, where
from workshop.shapes import lathe, loft

WILLOW, LABEL, GRIP = plain("#f0cd8c", 0.14, 14), plain("#d8402f"), plain("#2b3350")


def outline(half, y, bulge):
    face = [(-half, 0.018), (half, 0.018), (half, -0.014), (0, -0.014 - bulge), (-half, -0.014)]
    return [(x, y, z) for x, z in face]


def make():
    model = Model(picture_px=256, shade_reach=0.1, unseen=())
    blade = loft([outline(0.03, 0.0, 0.01), outline(0.056, 0.03, 0.03), outline(0.058, 0.2, 0.045), outline(0.056, 0.52, 0.03),
                  outline(0.026, 0.62, 0.008)], 0.004)
    model.add(where(lambda s: np.abs(s.at[:, 1] - 0.44) < 0.05, LABEL, WILLOW), blade)
    model.add(GRIP, lathe([(0.019, 0.6), (0.02, 0.93), (0.025, 0.95), (0, 0.955)], 8))
    return model
