"""A villager who came for the cakes and stays for the battle: a saucepan for a helmet, sleeves rolled up."""
import numpy as np

from people.clothes import armband, band, shoes, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.paints import metal, plain, tinted, where, wood
from workshop.shapes import box, hoop, lathe, sphere

CREAM = plain("#fff1d0", 0.08, 30)


def apron(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return ((x < 0.135) & (z > 0) & (y < 1.12)) | ((np.abs(x - 0.1) < 0.018) & (y > 1.05))


LOOK = Look(
    hair="#6b3a1e", hair_style="fringe", mood="grin", skin="#f0ad84", eyes="#3b5f2a", head=1.42, nose=1.15, belly=1.12, muscle=1.0,
    outfit=(
        top(where(apron, CREAM, tinted()), sleeve=0.24, thickness=0.022),
        armband(CREAM, 0.2, 0.25, 0.032),
        trousers(plain("#4a3b5c", 0.15, 14), hem_y=0.2, thickness=0.024),
        band(plain("#fff1d0"), 0.1, 0.22, 0.012),
        shoes(plain("#5b3521"), top_y=0.13),
    ),
)


def make():
    model = person(LOOK, picture_px=768)

    def wear(paint, *shapes):
        for shape in shapes:
            model.add(paint, on_head(LOOK, shape.turned(x=-0.12, z=0.05)), weights="Head")

    pan = metal("#b9c3cc")
    wear(pan, lathe([(0.212, 0.11), (0.215, 0.27), (0.2, 0.3), (0, 0.305)], 22, 0.006), hoop(0.205, 0.232, 0.024, 22).at(y=0.115))
    wear(tinted(), hoop(0.21, 0.222, 0.05, 22).at(y=0.2))
    wear(wood("#7a4424"), box(0.26, 0.034, 0.045, 0.01).turned(z=0.1).at(-0.35, 0.24))
    wear(pan, sphere(0.022, 6).at(-0.23, 0.225))
    return model
