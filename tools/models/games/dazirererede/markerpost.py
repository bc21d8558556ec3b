"""A post with a board for its number and a fire basket on top."""
import numpy as np

from workshop.model import BACK, DOWN, Model
from workshop.shapes import box, hoop, lathe, tube

from ._palette import DARK_OAK, DRESSED_STONE, GLOOM, GOLD, IRON, OAK

#: Tall enough for the board to show above the soldiers' heads.
HEIGHT = 4.1
#: Where the scene looks for the board.
BOARD_Y = 0.421 * HEIGHT


def make():
    model = Model(picture_px=384, shade_reach=0.3, unseen=(DOWN, BACK))
    model.add(DRESSED_STONE, box(0.74, 0.24, 0.74, 0.05).at(y=0.12), box(0.52, 0.3, 0.52, 0.05).at(y=0.38))
    model.add(DARK_OAK, box(0.2, HEIGHT - 0.9, 0.24, 0.03).at(y=HEIGHT / 2))
    model.add(OAK, *(box(0.53, 0.8, 0.1, 0.025).at(x, BOARD_Y, 0.17) for x in (-0.53, 0, 0.53)))

    def on_top(paint, *shapes):
        model.add(paint, *(shape.at(y=HEIGHT) for shape in shapes))

    bar = tube([(0, -0.4, 0.13), (0, -0.22, 0.25), (0, 0, 0.28)], (0.028, 0.028, 0.018), 4)
    on_top(GOLD, box(0.27, 0.09, 0.3, 0.02).at(y=-0.52), hoop(0.24, 0.29, 0.07, 12).at(y=-0.09))
    on_top(GOLD, lathe([(0.08, -0.46), (0.18, -0.34), (0.24, -0.16)], 12))
    on_top(IRON, *(bar.turned(y=i * np.pi / 3) for i in range(6)))
    on_top(GLOOM, lathe([(0.22, -0.17), (0.15, -0.07), (0, -0.04)], 7))
    return model
