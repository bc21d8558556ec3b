"""The ring, 6.4 wide: a sprung floor behind striped aprons, padded posts and three ropes a side."""
import numpy as np

from workshop.maths import clouds, length, mix, ramp
from workshop.model import DOWN, Model
from workshop.paints import metal, plain, shaded, where
from workshop.pictures import rgb
from workshop.shapes import box, dome, lathe, tube

#: The scene places everybody by these.
HALF, MAT_Y = 3.2, 1.3
POST_AT, POST_TOP = 2.95, 2.9
ROPES_Y, ROPE_AT = (1.78, 2.2, 2.62), 2.86
PINK, VIOLET, GOLD, INK = "#ff2f8f", "#3a1d7a", "#ffc21a", "#150c33"


def star(x, y, reach, turn=0.0):
    """Negative inside a five-pointed star of this reach."""
    # Each point is a straight edge from its tip to the notch beside it.
    angle = (np.arctan2(x, y) + turn) % (2 * np.pi / 5)
    off = np.minimum(angle, 2 * np.pi / 5 - angle)
    tip, notch = np.array([0, reach]), 0.42 * reach * np.array([np.sin(np.pi / 5), np.cos(np.pi / 5)])
    across, along = np.hypot(x, y) * np.sin(off), np.hypot(x, y) * np.cos(off)
    edge = (notch - tip) / np.hypot(*(notch - tip))
    return (across - tip[0]) * -edge[1] + (along - tip[1]) * edge[0]


def canvas(s):
    x, z = s.at[:, 0], s.at[:, 2]
    # Upright for the camera, which looks in over the corner between +x and +z.
    across, up = (x - z) * np.sqrt(0.5), -(x + z) * np.sqrt(0.5)
    reach, edge = np.hypot(x, z), np.maximum(np.abs(x), np.abs(z))
    colour = shaded(rgb("#e2dae6"), 0.9 + 0.12 * clouds(s.at * 3))
    colour = mix(colour, rgb("#d9d0ea"), 0.6 * ramp(0.01, 0.004, np.abs((x / 1.42) % 1 - 0.5) * 1.42))
    colour = mix(colour, rgb(PINK), ramp(0.02, 0, np.abs(reach - 1.62) - 0.1))
    colour = mix(colour, rgb(VIOLET), ramp(0.02, 0, reach - 1.44))
    colour = mix(colour, rgb(GOLD), ramp(0.02, 0, star(across, up, 1.34)))
    colour = mix(colour, rgb(PINK), ramp(0.02, 0, star(across, up, 0.72)))
    colour = mix(colour, rgb(VIOLET), ramp(0.02, 0, 2.74 - edge))
    return mix(colour, rgb(GOLD), ramp(0.02, 0, np.abs(edge - 2.76) - 0.03))


def apron(s):
    along = np.where(np.abs(s.normal[:, 0]) > 0.7, s.at[:, 2], s.at[:, 0])
    up = s.at[:, 1]
    folds = 0.88 + 0.16 * np.sin(along * 9)
    colour = shaded(mix(rgb("#7a1560"), rgb(PINK), ramp(0.1, 1.1, up)), folds)
    bay = (along / 1.28 + 0.5) % 1 - 0.5
    colour = mix(colour, rgb(GOLD), ramp(0.015, 0, star(bay * 1.28, up - 0.56, 0.33)))
    colour = mix(colour, rgb(INK), ramp(0.01, 0, up - 0.1))
    return mix(colour, rgb(GOLD), ramp(0.01, 0, np.abs(up - 1.06) - 0.04))


def corner(s):
    """Each pad in two colours, seen from inside the ring and out."""
    return where(lambda p: (p.at[:, 1] * 2.4) % 1 < 0.5, plain(PINK), plain("#fff4dc"))(s)


def make():
    model = Model(picture_px=1024, shade_reach=0.4, unseen=(DOWN,))
    model.add(canvas, box(2 * HALF - 0.06, 0.1, 2 * HALF - 0.06, 0.03).at(y=MAT_Y - 0.05), detail=1.5)
    model.add(apron, box(2 * HALF, MAT_Y - 0.08, 2 * HALF, 0.03).at(y=(MAT_Y - 0.08) / 2), detail=0.9)
    for x in (-1, 1):
        for z in (-1, 1):
            post = lathe([(0.13, 0), (0.13, POST_TOP - 0.1), (0.17, POST_TOP - 0.1), (0.17, POST_TOP)], 12, 0.01)
            model.add(metal("#5b5f78", "#e2e8ff"), post.at(x * POST_AT, 0, z * POST_AT))
            model.add(plain(GOLD), dome(0.12, 10).turned(x=-np.pi / 2).at(x * POST_AT, POST_TOP, z * POST_AT))
            pad = box(0.34, 1.12, 0.2, 0.06).turned(y=np.arctan2(-x, -z))
            model.add(corner, pad.at(x * (POST_AT - 0.15), MAT_Y + 0.78, z * (POST_AT - 0.15)))
    reach = np.linspace(-POST_AT + 0.08, POST_AT - 0.08, 9)
    for y, colour in zip(ROPES_Y, (PINK, "#fff4dc", "#2fa8ff")):
        for side in (-1, 1):
            sag = 0.03 * (1 - (reach / POST_AT) ** 2)
            rope = np.column_stack([reach, y - sag, np.full_like(reach, side * ROPE_AT)])
            model.add(plain(colour, 0.05), tube(rope, 0.042, 6), tube(rope[:, ::-1], 0.042, 6), detail=0.7)
    return model
