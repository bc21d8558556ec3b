"""The scorekeeper: a hedgehog with round spectacles and a green scarf."""
import numpy as np

from people.clothes import band, shoes, top
from people.head import eyes
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, limb, melt, mirrored
from workshop.maths import mix, noise, ramp
from workshop.paints import plain, shaded
from workshop.pictures import rgb
from workshop.shapes import hoop, tube

from ._palette import BRASS, GREEN
from ._spines import spines

FUR = plain("#d9ad78", 0.2, 40)
DARK, LIGHT = plain("#4f3420", 0.2), plain("#c49a70", 0.15)


def snout(look):
    face = mirrored(melt(
        0.05, ball((0, 0.01, 0), 0.2), ball((0.1, -0.07, 0.06), 0.1),
        limb((0, -0.04, 0.12), (0, -0.02, 0.285), 0.1, 0.036), ball((0.17, 0.1, 0.02), 0.058, (0.8, 1, 0.6)),
    ))

    def paint(s):
        x, y, z = np.abs(s.local[:, 0]), s.local[:, 1], s.local[:, 2]
        colour = mix(rgb("#e6bd88"), rgb("#f8e2bd"), ramp(-0.02, -0.1, y))
        colour = mix(colour, rgb("#e58a78"), 0.55 * ramp(0.06, 0.01, np.hypot(x - 0.125, y + 0.05)) * (z > 0))
        lip = -0.085 + 4 * x * x
        mouth = ramp(0.008, 0.004, np.abs(y - lip)) * ramp(0.07, 0.055, x) * (z > 0.1)
        return shaded(mix(colour, rgb("#4a1c18"), mouth), 0.9 + 0.2 * noise(s.local * 50))

    nose = ball((0, -0.01, 0.325), 0.04, (1.1, 0.9, 0.9))
    return [(face, paint), (nose, plain("#171211"))], eyes(look)


LOOK = Look(
    skin="#d9ad78", eyes="#38200f", head=1.5, belly=1.9, muscle=0.85, hips=1.35,
    outfit=(top(FUR, sleeve=0.3, thickness=0.02), band(GREEN, 1.16, 1.3, 0.05), shoes(plain("#8a5a34"), top_y=0.1)),
)


def make():
    model = person(LOOK, picture_px=640, head=snout, fineness=0.5)
    coats = [
        ((0, 0.98, -0.04), (0.27, 0.3, 0.25), 260, 0.15, 0.034, lambda way: way[2] < 0.18 and way[1] > -0.85, (0, 0.3, -0.12), "Spine01", lambda shape: shape),
        ((0, 0.03, -0.02), (0.19, 0.2, 0.19), 230, 0.12, 0.026, lambda way: way[2] < 0.5 * way[1] - 0.02, (0, 0.25, -0.2), "Head", lambda shape: on_head(LOOK, shape)),
    ]
    for centre, radii, count, length, radius, covers, swept, bone, placed in coats:
        coat = [placed(shape) for shape in spines(np.array(centre), np.array(radii), count, length, radius, covers, np.array(swept))]
        model.add(DARK, *[spine for n, spine in enumerate(coat) if n % 3], detail=0.35, weights=bone)
        model.add(LIGHT, *coat[::3], detail=0.35, weights=bone)
    for side in (-1, 1):
        rim = hoop(0.056, 0.067, 0.014, 16).turned(x=np.pi / 2).at(side * 0.08, 0.026, 0.222)
        model.add(BRASS, on_head(LOOK, rim), weights="Head")
    model.add(BRASS, on_head(LOOK, tube([(-0.02, 0.035, 0.225), (0, 0.045, 0.235), (0.02, 0.035, 0.225)], 0.007, 6)), weights="Head")
    model.add(GREEN, tube([(0.1, 1.2, 0.24), (0.13, 1.05, 0.3), (0.12, 0.92, 0.31)], (0.05, 0.055, 0.045), 8), weights="Spine01")
    return model
