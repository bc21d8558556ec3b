"""The umpire: a long white coat, a broad hat and a great moustache."""
from people.clothes import shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.paints import plain, where
from workshop.shapes import lathe

from ._whites import WHITE

INK = plain("#2c2f3d")

LOOK = Look(
    skin="#f0b690", hair="#d9d4c8", hair_style="fringe", whiskers=("moustache",), mood="stern", head=1.12, nose=1.3, belly=1.24,
    outfit=(
        trousers(INK, hem_y=0.1, thickness=0.02),
        top(where(lambda s: (abs(s.at[:, 0]) < 0.05) & (s.at[:, 1] > 1.02) & (s.at[:, 2] > 0), INK, WHITE), sleeve=0.46, thickness=0.024),
        skirt(WHITE, hem_y=0.42, waist=0.225, flare=0.12),
        shoes(plain("#3c2a22"), top_y=0.12),
    ),
)


def make():
    model = person(LOOK, picture_px=640, fineness=0.5)
    hat = lathe([(0.34, 0.1), (0.345, 0.115), (0.235, 0.135), (0.215, 0.27), (0.17, 0.31), (0, 0.32)], 18)
    band_ = lathe([(0.24, 0.128), (0.242, 0.165), (0.22, 0.168)], 18, capped=False)
    model.add(WHITE, on_head(LOOK, hat), weights="Head")
    model.add(INK, on_head(LOOK, band_), weights="Head")
    return model
