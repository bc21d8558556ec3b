"""A mountain goat, round with wool, in a bobble hat and a scarf of its team's colour. Its head turns by itself."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.paints import plain, shaded, tinted
from workshop.pictures import rgb
from workshop.shapes import sphere, tube

WOOL, SHADE, SKIN = "#fffaf0", "#e2d3bf", "#f3d3bd"
HOOF = plain("#4a3426", 0.15, 20)
EYE, SHINE = plain("#1c1512", 0), plain("#ffffff", 0)


def curls(s):
    """Wool lies in small curls, darker between them."""
    curl = np.abs(np.sin(21 * s.at[:, 0] + 5 * clouds(s.at * 9)) * np.sin(21 * s.at[:, 1] + 6 * clouds(s.at * 8 + 5)))
    return mix(rgb(SHADE), rgb(WOOL), ramp(0.0, 0.42, curl + 0.25 * ramp(0.2, 0.6, s.at[:, 1])))


def face(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    bare = ramp(0.7, 0.66, y + 0.03 * noise(s.at * 30)) * (z > 0.33)
    colour = mix(curls(s), rgb(SKIN), bare)
    colour = mix(colour, rgb("#ff9d92"), 0.7 * ramp(0.05, 0.018, np.hypot(x - 0.135, y - 0.69)) * (z > 0.3))
    lip = 0.572 + 3 * x * x
    line = ramp(0.008, 0.004, np.abs(y - lip)) * ramp(0.075, 0.06, x)
    nose = ramp(0.011, 0.006, np.hypot(x - 0.03, 0.7 * (y - 0.635)))
    return mix(colour, rgb("#5c3426"), np.maximum(line, nose) * (z > 0.4))


def ear(s):
    return mix(rgb(WOOL), rgb("#f5a99b"), ramp(0.35, 0.75, s.normal[:, 2]) * ramp(0.2, 0.25, np.abs(s.at[:, 0])))


def ringed(s):
    rings = np.abs(np.sin(70 * s.at[:, 1] + 30 * s.at[:, 2]))
    return shaded(rgb("#b08350"), 0.72 + 0.4 * ramp(0.1, 0.6, rings))


def knit(s):
    """For the team's colour."""
    ribs = np.abs(np.sin(42 * np.arctan2(s.at[:, 0], s.at[:, 2] - 0.2)))
    return shaded(rgb("#ffffff"), 0.78 + 0.2 * ramp(0.1, 0.6, ribs))


def make():
    model = Model(picture_px=768, shade_reach=0.12, unseen=())
    lumps = [
        ((0.14, 0.5, -0.28), 0.17), ((0.17, 0.44, -0.08), 0.18), ((0.13, 0.48, 0.1), 0.17), ((0.0, 0.6, -0.2), 0.18),
        ((0.0, 0.6, 0.02), 0.17), ((0.1, 0.36, -0.2), 0.17), ((0.1, 0.35, 0.04), 0.16), ((0.0, 0.46, -0.4), 0.15),
    ]
    body = melt(0.045, *(ball(at, radius) for at, radius in lumps), ball((0, 0.45, -0.1), 0.26))
    tail = limb((0, 0.6, -0.46), (0, 0.72, -0.56), 0.06, 0.035)
    model.add(curls, fire(melt(0.05, mirrored(body), tail), (-0.42, 0.12, -0.66), (0.42, 0.86, 0.32), 0.022, 1500))
    for side in (-1, 1):
        for z in (-0.27, 0.1):
            leg = melt(0.03, limb((0.13 * side, 0.34, z), (0.135 * side, 0.07, z + 0.01), 0.075, 0.052))
            model.add(curls, fire(leg, (0.13 * side - 0.1, 0.0, z - 0.1), (0.13 * side + 0.1, 0.46, z + 0.1), 0.022, 90), detail=0.6)
            model.add(HOOF, tube([(0.135 * side, 0.0, z + 0.02), (0.135 * side, 0.085, z + 0.01)], np.array([0.07, 0.056]), 8), detail=0.5)

    scarf = [(0.2 * np.sin(a), 0.53 + 0.025 * np.cos(a), 0.16 + 0.17 * np.cos(a)) for a in np.linspace(0, 2 * np.pi, 19)]
    model.add(tinted(knit), tube(scarf, 0.068, 8), detail=1.1)
    model.add(tinted(knit), tube([(0.1, 0.5, 0.33), (0.14, 0.38, 0.37), (0.15, 0.25, 0.36)], np.array([0.05, 0.062, 0.07]), 8), detail=1.1)

    skull = melt(
        0.06, ball((0, 0.79, 0.27), 0.185, (1.0, 1.0, 0.95)), limb((0, 0.74, 0.34), (0, 0.63, 0.43), 0.12, 0.085),
        ball((0.09, 0.7, 0.34), 0.09),
    )
    add = lambda paint, shape, detail=1.0: model.add(paint, shape, detail=detail, node="head")
    add(face, fire(mirrored(skull), (-0.24, 0.5, 0.04), (0.24, 1.02, 0.56), 0.016, 1100), 1.5)
    beard = limb((0, 0.55, 0.42), (0, 0.44, 0.41), 0.045, 0.012)
    add(curls, fire(beard, (-0.07, 0.4, 0.34), (0.07, 0.62, 0.5), 0.014, 70), 0.6)
    for side in (-1, 1):
        flap = melt(0.03, ball((0.24 * side, 0.77, 0.22), 0.085, (1.3, 0.55, 0.4)), limb((0.15 * side, 0.79, 0.22), (0.31 * side, 0.74, 0.22), 0.03, 0.02))
        low, high = sorted((0.12 * side, 0.4 * side))
        add(ear, fire(flap, (low, 0.66, 0.14), (high, 0.88, 0.32), 0.014, 160), 0.8)
        horn = [(0.1, 0.93, 0.22), (0.15, 1.05, 0.18), (0.2, 1.12, 0.08), (0.235, 1.11, -0.03), (0.25, 1.04, -0.1)]
        add(ringed, tube([(x * side, y, z) for x, y, z in horn], np.array([0.05, 0.046, 0.038, 0.026, 0.01]), 8), 0.8)
        add(EYE, sphere(0.052, 12).scaled(0.9, 1.2, 0.5).at(0.082 * side, 0.805, 0.432))
        add(SHINE, sphere(0.017, 8).scaled(1, 1, 0.6).at(0.094 * side, 0.83, 0.456))

    cap = melt(0.03, ball((0, 0.98, 0.25), 0.125, (1, 0.85, 1)), ball((0, 0.94, 0.25), 0.13, (1, 0.5, 1)))
    add(tinted(knit), fire(cap, (-0.16, 0.86, 0.1), (0.16, 1.12, 0.42), 0.016, 260), 1.0)
    add(plain("#fffdf6", 0.2, 40), sphere(0.058, 10).at(0, 1.11, 0.25), 0.6)
    return model
