"""A small balloonist: a leather-lined cap with goggles pushed up, a neckerchief, and dungarees with brass buttons."""
import numpy as np

from people.clothes import WRIST_AT, armband, band, shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.maths import ramp
from workshop.paints import metal, plain, tinted, where
from workshop.shapes import dome, hoop, lathe

CREAM = plain("#fff3dc", 0.08, 30)
CLOTH = tinted(plain("#f2f2f2", 0.06, 30))
BRASS, GLASS = metal("#d39a35", "#fff0b8"), metal("#3b9fc0", "#eaffff")


def bib(s):
    """Dungarees reach up the chest, on two straps."""
    x, y = np.abs(s.at[:, 0]), s.at[:, 1]
    straps = (np.abs(x - 0.115) < 0.028) & (y < 1.3)
    return ((x < 0.14) & (y < 1.12) & (s.at[:, 2] > 0)) | straps | (y < 0.93)


LOOK = Look(
    hair="#6b3a1e", hair_style="fringe", mood="grin", skin="#f2b58c", eyes="#3b2a1c", head=1.66, nose=0.85, belly=1.08, muscle=0.9,
    outfit=(
        top(where(bib, CLOTH, CREAM), sleeve=WRIST_AT - 0.05, thickness=0.022),
        trousers(CLOTH, hem_y=0.2, thickness=0.026),
        armband(CLOTH, WRIST_AT - 0.07, WRIST_AT, 0.03),
        band(plain("#8a5a33"), 0.15, 0.2, 0.028),
        shoes(plain("#6b4326", 0.2, 14), top_y=0.16, thickness=0.028),
    ),
)


def cap(s):
    seams = ramp(0.05, 0.02, np.abs(np.sin(2 * np.arctan2(s.local[:, 0], s.local[:, 2]))))
    return plain("#f0f0f0", 0.06, 30)(s) * (1 - 0.28 * seams)[:, None]


def make():
    model = person(LOOK, picture_px=768, fineness=0.7)

    def wear(paint, shape, **more):
        model.add(paint, on_head(LOOK, shape.turned(x=-0.14)), weights="Head", **more)

    wear(tinted(cap), lathe([(0.224, 0.07), (0.228, 0.15), (0.2, 0.245), (0.12, 0.305), (0, 0.325)], 20, capped=False))
    wear(plain("#8a5a33", 0.15, 20), hoop(0.2, 0.238, 0.06, 20, 0.012).at(y=0.105))
    for way in (-1, 1):
        rim = hoop(0.044, 0.066, 0.05, 14, 0.008).turned(x=np.pi / 2).turned(y=0.32 * way)
        wear(BRASS, rim.at(way * 0.082, 0.155, 0.212), detail=1.3)
        wear(GLASS, dome(0.05, 12).scaled(1, 1, 0.5).turned(y=0.32 * way).at(way * 0.082, 0.155, 0.21), detail=1.3)
    return model
