"""The wall: four shelves of five, each 1.5 wide and 1.3 high, the lowest 1.35 up. Their fronts are at z = 0."""
import numpy as np

from workshop.model import BACK, DOWN, Model
from workshop.shapes import box, lathe, prism

from ._palette import DARK, GOLD, LACQUER, velvet

COLUMN, ROW, FIRST_Y, DEPTH = 1.5, 1.3, 1.35, 1.25
HALF = 2.5 * COLUMN
TOP_Y = FIRST_Y + 4 * ROW


def make():
    model = Model(picture_px=1024, shade_reach=0.5, unseen=(DOWN, BACK))
    model.add(velvet(), box(2 * HALF, 4 * ROW, 0.1).at(0, FIRST_Y + 2 * ROW, -DEPTH), detail=0.6)
    model.add(LACQUER, box(2 * HALF + 0.9, FIRST_Y - 0.12, DEPTH + 0.3, 0.04).at(0, (FIRST_Y - 0.12) / 2, -DEPTH / 2), detail=0.6)
    for x in np.linspace(-HALF, HALF, 6)[:-1] + COLUMN / 2:
        model.add(GOLD, prism([(-0.55, -0.36), (0.55, -0.36), (0.55, 0.36), (-0.55, 0.36)], 0.03, 0.01).at(x, 0.62, 0.16), detail=0.4)
        model.add(DARK, box(0.98, 0.6, 0.05).at(x, 0.62, 0.16), detail=0.4)
    for row in range(5):
        model.add(GOLD, box(2 * HALF + 0.06, 0.12, DEPTH + 0.05, 0.02).at(0, FIRST_Y - 0.06 + ROW * row, -DEPTH / 2), detail=0.6)
    for x in np.linspace(-HALF, HALF, 6):
        model.add(LACQUER, box(0.08, 4 * ROW, DEPTH - 0.05).at(x, FIRST_Y + 2 * ROW, -DEPTH / 2), detail=0.4)
        model.add(GOLD, box(0.1, 4 * ROW, 0.05, 0.01).at(x, FIRST_Y + 2 * ROW, -0.01), detail=0.4)
    for side in (-1, 1):
        pillar = [(0.3, 0), (0.3, 0.2), (0.2, 0.32), (0.17, TOP_Y - 0.3), (0.28, TOP_Y - 0.12), (0.28, TOP_Y + 0.02), (0, TOP_Y + 0.02)]
        model.add(GOLD, lathe(pillar, 14).at(side * (HALF + 0.34), 0, -0.1), detail=0.6)
    return model
