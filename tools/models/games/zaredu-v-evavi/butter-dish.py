"""A slab of butter, already started, on a blue-rimmed dish."""
from workshop.model import Model
from workshop.paints import plain, where
from workshop.shapes import box, lathe

from ._palette import CREAM, SMALLS

BUTTER = plain("#ffd83a", 0.12, 6)


def make():
    model = Model(picture_px=256, shade_reach=0.2)
    dish = lathe([(0.3, 0), (0.42, 0.04), (0.52, 0.1), (0.47, 0.1), (0.38, 0.06), (0, 0.05)], 24).scaled(1, 1, 0.72)
    model.add(where(lambda s: (s.local[:, 0] ** 2 + s.local[:, 2] ** 2) > 0.2, SMALLS, CREAM), dish)
    model.add(BUTTER, box(0.52, 0.26, 0.3, 0.035).at(-0.04, 0.2), box(0.06, 0.25, 0.29, 0.02).turned(z=-0.5).at(0.29, 0.17))
    return model
