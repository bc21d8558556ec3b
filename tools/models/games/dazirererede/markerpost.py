"""A post with a board for its number and a fire basket on top."""
import numpy as np

from workshop.model import BACK, DOWN, Model
from workshop.shapes import box, hoop, lathe, tube

from ._palette import DARK_OAK, DRESSED_STONE, GLOOM, GOLD, IRON, OAK

HEIGHT = 2.7
#: Where the scene looks for the board.
BOARD_Y = 0.421 * HEIGHT


def make():
    model = Model(picture_px=384, shade_reach=0.3, unseen=(DOWN, BACK))
    model.add(DRESSED_STONE, box(0.74, 0.24, 0.74, 0.05).at(y=0.12), box(0.52, 0.3, 0.52, 0.05).at(y=0.38))
    model.add(DARK_OAK, box(0.24, 1.85, 0.24, 0.03).at(y=1.4))
    model.add(OAK, *(box(0.53, 0.86, 0.1, 0.025).at(x, BOARD_Y, 0.17) for x in (-0.53, 0, 0.53)))
    model.add(GOLD, box(0.31, 0.1, 0.31, 0.02).at(y=2.1), hoop(0.3, 0.35, 0.07, 12).at(y=HEIGHT - 0.1))
    model.add(IRON, lathe([(0.1, 2.2), (0.22, 2.32), (0.3, 2.52)], 12))
    bar = tube([(0, 2.25, 0.17), (0, 2.45, 0.31), (0, HEIGHT, 0.35)], (0.03, 0.03, 0.02), 4)
    model.add(IRON, *(bar.turned(y=i * np.pi / 3) for i in range(6)))
    model.add(GLOOM, lathe([(0.28, 2.5), (0.18, 2.62), (0, 2.66)], 7))
    return model
