"""The banker: a pinstriped suit, a red tie, a great moustache and a top hat."""
import numpy as np

from people.body import WRIST_AT
from people.clothes import shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.paints import plain, where
from workshop.shapes import hoop, lathe

from ._palette import GOLD, RIBBON

INK, STRIPE, SHIRT = plain("#232a4d", 0.06), plain("#8f9bd0"), plain("#fffaf0", 0.04)
SUIT = where(lambda s: np.abs((s.at[:, 0] * 17) % 1 - 0.5) < 0.07, STRIPE, INK)


def _chest(s):
    return (s.at[:, 2] > 0.02) & (np.abs(s.at[:, 0]) < 0.35 * (s.at[:, 1] - 1.0)) & (s.at[:, 1] > 1.0)


TIED = where(lambda s: _chest(s) & (np.abs(s.at[:, 0]) < 0.026), RIBBON, where(_chest, SHIRT, SUIT))

LOOK = Look(
    skin="#f2b48e", hair="#e9e4da", hair_style="fringe", whiskers=("moustache",), mood="stern", head=1.16, nose=1.35, belly=1.34,
    outfit=(trousers(SUIT, hem_y=0.1, thickness=0.02), top(TIED, sleeve=WRIST_AT - 0.02, thickness=0.026), shoes(plain("#1c1616"), top_y=0.12)),
)


def make():
    model = person(LOOK, picture_px=640, fineness=0.55)
    hat = lathe([(0.3, 0.125), (0.31, 0.14), (0.2, 0.155), (0.19, 0.3), (0.215, 0.47), (0.2, 0.485), (0, 0.485)], 20)
    model.add(plain("#171320", 0.08), on_head(LOOK, hat), weights="Head")
    model.add(RIBBON, on_head(LOOK, lathe([(0.207, 0.15), (0.203, 0.21), (0.19, 0.212)], 20, capped=False)), weights="Head")
    monocle = hoop(0.052, 0.066, 0.014, 14).turned(x=np.pi / 2).at(0.083, 0.02, 0.235)
    model.add(GOLD, on_head(LOOK, monocle), weights="Head")
    return model
