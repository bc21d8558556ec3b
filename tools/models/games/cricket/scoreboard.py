"""The scoreboard's housing. The scene writes on its dark face, 8 wide and 4 high, whose middle is 5.4 up."""
from workshop.model import BACK, DOWN, Model
from workshop.paints import plain, wood
from workshop.shapes import beam, box, prism


def make():
    model = Model(picture_px=512, shade_reach=0.6, unseen=(DOWN, BACK))
    white = plain("#fbf6e6", 0.05)
    for x in (-3.6, 3.6):
        model.add(wood("#8a6344"), beam((x, 0, 0), (x, 3.4, 0), 0.4, 0.4), detail=0.4)
    model.add(white, box(9, 5, 0.7, 0.08).at(0, 5.4, -0.1), detail=0.5)
    model.add(plain("#14211c", 0.1), box(8, 4, 0.1).at(0, 5.4, 0.28), detail=0.5)
    model.add(plain("#b8442f", 0.15, 3), prism([(-5, 0), (5, 0), (0, 1.5)], 1.3, 0.05).at(0, 7.9, 0), detail=0.5)
    return model
