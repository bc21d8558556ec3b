"""A fairground gauge on a post, 5.4 high. The scene paints its face, which lies at (0, 3.7), 1.02 in radius."""
import numpy as np

from workshop.model import Model
from workshop.paints import metal, plain, where, wood
from workshop.shapes import box, dome, hoop, lathe, sphere

BRASS = metal("#d39a35", "#fff0b8")
RED, CREAM, TEAL = plain("#e8473c", 0.08), plain("#fff3dc", 0.08), plain("#19b8a8", 0.08)
FACE_Y = 3.7


def winding(s):
    return (np.arctan2(s.local[:, 0], s.local[:, 2]) / np.pi + 1.3 * s.local[:, 1]) % 1 < 0.5


def make():
    model = Model(1024, shade_reach=0.3)
    model.add(wood("#8a5426"), lathe([(0.72, 0), (0.72, 0.14), (0.6, 0.2), (0, 0.2)], 20, 0.02))
    post = lathe([(0.24, 0.18), (0.24, 0.3), (0.17, 0.36), (0.17, 2.6), (0.24, 2.66), (0.24, 2.78)], 16)
    model.add(where(winding, RED, CREAM), post, detail=1.3)
    drum = lathe([(0, -0.22), (1.2, -0.22), (1.28, -0.1), (1.28, 0.14), (1.18, 0.2), (0, 0.2)], 40, capped=False)
    model.add(RED, drum.turned(x=np.pi / 2).at(0, FACE_Y, 0))
    model.add(BRASS, hoop(1.0, 1.2, 0.14, 40, 0.02).turned(x=np.pi / 2).at(0, FACE_Y, 0.24))
    for bulb in range(16):
        angle = 2 * np.pi * bulb / 16
        model.add((CREAM, plain("#ffcf3a"))[bulb % 2], dome(0.065, 8).at(1.1 * np.sin(angle), FACE_Y + 1.1 * np.cos(angle), 0.3), detail=0.6)
    model.add(TEAL, box(0.5, 0.22, 0.3, 0.04).at(0, FACE_Y + 1.34, 0), lathe([(0.3, 0), (0.3, 0.08), (0.06, 0.36), (0, 0.36)], 16).at(0, FACE_Y + 1.42, 0))
    model.add(BRASS, sphere(0.1, 12).at(0, FACE_Y + 1.82, 0))
    return model
