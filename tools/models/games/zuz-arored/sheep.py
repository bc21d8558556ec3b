"""A moorland sheep that looks at whoever comes along the line. Its head turns by itself."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored
from workshop.maths import clouds, ramp
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import lathe, sphere

FACE, HOOF = plain("#3a3542", 0.1), plain("#26222c")
WHITE, PUPIL, PINK = plain("#ffffff", 0), plain("#14131a", 0), plain("#ff9d94", 0.02)


def wool(s):
    curls = clouds(s.at * 9, 3)
    return rgb("#fffaf0") * (0.78 + 0.3 * ramp(0.35, 0.65, curls))[:, None] * (0.86 + 0.16 * ramp(-0.6, 0.6, s.normal[:, 1]))[:, None]


def make():
    model = Model(picture_px=448, shade_reach=0.25)
    curls = [ball((0, 0.74, -0.05), 0.4, (1, 0.92, 1.35))]
    for index in range(34):
        y = 1 - 2 * (index + 0.5) / 34
        around = 2.4 * index
        flat = np.sqrt(1 - y * y)
        curls.append(ball((0.36 * flat * np.sin(around), 0.76 + 0.33 * y, -0.05 + 0.5 * flat * np.cos(around)), 0.135))
    model.add(wool, fire(melt(0.05, *curls), (-0.62, 0.2, -0.85), (0.62, 1.35, 0.75), 0.035, 1500))
    for x in (-0.2, 0.2):
        for z in (-0.38, 0.28):
            model.add(HOOF, lathe([(0.075, 0), (0.07, 0.1), (0.06, 0.5)], 8).at(x, 0, z), detail=0.5)
    head = melt(0.05, ball((0, 1.02, 0.72), 0.175, (0.92, 1.15, 1)), ball((0, 0.9, 0.86), 0.12, (1, 0.9, 1)),
                mirrored(limb((0.12, 1.1, 0.68), (0.34, 1.04, 0.66), 0.06, 0.035)))
    model.add(FACE, fire(head, (-0.45, 0.72, 0.45), (0.45, 1.3, 1.05), 0.025, 700), node="head")
    tuft = melt(0.04, *(ball((0.09 * np.sin(a), 1.2 + 0.02 * np.cos(2 * a), 0.66 + 0.08 * np.cos(a)), 0.085) for a in np.linspace(0, 5.2, 6)))
    model.add(wool, fire(tuft, (-0.25, 1.05, 0.42), (0.25, 1.38, 0.9), 0.025, 320), node="head")
    for x in (-1, 1):
        model.add(WHITE, sphere(0.062, 10).at(x * 0.088, 1.08, 0.862), node="head", detail=1.4)
        model.add(PUPIL, sphere(0.034, 8).at(x * 0.08, 1.075, 0.908), node="head", detail=1.4)
    model.add(PINK, sphere(0.04, 8).scaled(1.3, 0.7, 0.6).at(0, 0.925, 0.985), node="head")
    return model
