"""An iron lantern, 0.8 wide, about its own middle. The scene puts in the glass, and the answer in front."""
import numpy as np

from workshop.model import Model
from workshop.shapes import box, hoop, lathe

from ._palette import BRASS, IRON


def make():
    model = Model(picture_px=384, shade_reach=0.15, unseen=())
    for x in (-0.41, 0.41):
        for z in (-0.27, 0.27):
            model.add(IRON, box(0.06, 1, 0.06, 0.01).at(x, 0, z))
    for y in (-0.5, 0.5):
        model.add(IRON, box(0.94, 0.075, 0.7, 0.016).at(0, y, 0))
    roof = lathe([(0.66, 0), (0.62, 0.05), (0.2, 0.27), (0.16, 0.33), (0, 0.34)], 4, 0.012).turned(y=np.pi / 4)
    model.add(IRON, roof.scaled(1, 1, 0.76).at(0, 0.53, 0), detail=1.3)
    model.add(BRASS, lathe([(0.075, 0), (0.095, 0.03), (0.05, 0.07), (0, 0.085)], 12, capped=False).at(0, 0.86, 0))
    model.add(IRON, hoop(0.05, 0.072, 0.022, 14).turned(x=np.pi / 2).at(0, 0.99, 0))
    return model
