"""The tea hut, its flap open over the counter."""
from workshop.model import BACK, DOWN, Model
from workshop.paints import plain, where
from workshop.shapes import beam, box, lathe, prism


def make():
    model = Model(picture_px=320, shade_reach=0.3, unseen=(DOWN, BACK))
    mint = plain("#7cc4a4", 0.08)
    opening = where(lambda s: (abs(s.at[:, 0]) < 1.05) & (abs(s.at[:, 1] - 1.15) < 0.42) & (s.normal[:, 2] > 0.5), plain("#3a2a24"), mint)
    model.add(opening, box(2.8, 1.8, 1.8, 0.03).at(0, 0.9))
    awning = where(lambda s: (s.at[:, 0] * 2.6) % 2 < 1, plain("#fffaf0"), plain("#e3342f"))
    model.add(awning, box(2.5, 0.06, 0.9).turned(x=0.35).at(0, 1.62, 1.25))
    model.add(plain("#fbf6e6"), box(2.4, 0.08, 0.45, 0.01).at(0, 0.74, 1.05))
    model.add(plain("#b8442f"), prism([(-1.6, 0), (1.6, 0), (0, 0.75)], 2.1, 0.03).at(0, 1.8))
    for x in (-0.7, -0.3, 0.5):
        model.add(plain("#ffffff"), lathe([(0.07, 0), (0.1, 0.16), (0, 0.16)], 8).at(x, 0.78, 1.1))
    return model
