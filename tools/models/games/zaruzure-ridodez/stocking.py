"""A plump stocking that hangs by the loop at its top. Its cloth takes the player's colour."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.model import Model
from workshop.paints import plain, tinted, where
from workshop.shapes import lathe, tube

CREAM, DARK = plain("#fff4e2", 0.16, 14), plain("#33151a")


def patches(s):
    """Cream at the toe and the heel."""
    x, y = s.local[:, 0], s.local[:, 1]
    return (x > 0.3 + 0.05 * np.cos(9 * y)) | ((x + 0.12) ** 2 + (y - 0.13) ** 2 < 0.011)


def make():
    model = Model(picture_px=512, shade_reach=0.12, unseen=())
    body = melt(0.06, limb((0, 0.74, 0), (0.01, 0.3, 0), 0.165, 0.15), ball((0.01, 0.2, 0), 0.165),
                limb((0.03, 0.17, 0), (0.3, 0.13, 0), 0.15, 0.115))
    cloth = fire(body, (-0.25, -0.05, -0.25), (0.5, 0.95, 0.25), 0.02, 900)
    model.add(where(patches, CREAM, tinted(plain("#efefef", 0.2, 18))), cloth.scaled(1, 1, 0.72))
    rim = [(0.17, 0.69), (0.205, 0.7), (0.22, 0.77), (0.205, 0.845), (0.17, 0.85), (0.15, 0.82)]
    model.add(CREAM, lathe(rim, 22, 0.0, capped=False).scaled(1, 1, 0.78))
    model.add(DARK, lathe([(0.16, 0.825), (0, 0.825)], 18, capped=False).scaled(1, 1, 0.78))
    model.add(CREAM, tube([(-0.17, 0.82, 0), (-0.2, 0.92, 0), (-0.17, 0.985, 0), (-0.13, 0.92, 0), (-0.15, 0.82, 0)], 0.014, 6))
    return model
