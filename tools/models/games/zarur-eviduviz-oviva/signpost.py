"""The board on the summit: planks between two posts. The scene paints its question on a panel of its own."""
import numpy as np

from workshop.model import BACK, DOWN, Model
from workshop.paints import metal, wood
from workshop.shapes import box, dome

PLANK, POST = wood("#c98a48"), wood("#8a5a30")


def make():
    model = Model(picture_px=768, shade_reach=0.5, unseen=(DOWN, BACK))
    for row, lean in enumerate((0.006, -0.004, 0.005, -0.006)):
        model.add(PLANK, box(11.6 + 0.2 * (row % 2), 1.06, 0.34, 0.07).turned(z=lean).at(0.05 * (-1) ** row, 0.52 + 1.04 * row, 0))
    for side in (-1, 1):
        model.add(POST, box(0.62, 8.0, 0.6, 0.09).turned(z=0.012 * side).at(4.5 * side, 0.5, -0.42))
        model.add(POST, box(0.8, 0.3, 0.8, 0.08).at(4.45 * side, 4.6, -0.42))
        for row in range(4):
            model.add(metal("#6a6f78"), dome(0.13, 8).at(5.35 * side, 0.52 + 1.04 * row, 0.17), detail=0.5)
    return model
