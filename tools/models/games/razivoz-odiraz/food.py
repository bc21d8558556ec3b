"""The larder, each thing a mesh of its own name, laid out in a row: ingredients, one plate for each course, and a table."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.paints import metal, plain, shaded, where
from workshop.pictures import rgb
from workshop.shapes import beam, hoop, lathe, loft, prism, sphere, tube

APART = 3.0
CHINA, RIM = plain("#fffaf2", 0.03), plain("#3a7ab8", 0.05)


def carrot_skin(s):
    rings = ramp(0.42, 0.5, np.abs((s.local[:, 1] * 17 + noise(s.local * 9)) % 1 - 0.5))
    return mix(shaded(rgb("#f57c1e"), 0.85 + 0.3 * clouds(s.local * 8, 2)), rgb("#c65a0c"), 0.7 * rings)


def baked(light, dark):
    return lambda s: mix(rgb(light), rgb(dark), ramp(0.35, 0.7, clouds(s.at * 9, 3)))


def carrot():
    yield carrot_skin, lathe([(0, -0.42), (0.035, -0.36), (0.1, 0), (0.145, 0.25), (0.12, 0.33), (0, 0.34)], 14)
    leaves = [tube([(0, 0.3, 0), (0.4 * lean, 0.45, 0.3 * deep), (lean, 0.62, deep)], [0.03, 0.04, 0.012], 6) for lean, deep in ((0.11, 0.04), (-0.12, 0.02), (0, -0.1), (0.02, 0.12))]
    for leaf in leaves:
        yield plain("#55a630", 0.2), leaf


def potato():
    body = melt(0.1, ball((-0.1, 0, 0), 0.2, (1.1, 0.9, 0.9)), ball((0.13, 0.02, 0.02), 0.19, (1.05, 0.95, 0.9)))
    eyes = where(lambda s: noise(s.local * 11) > 0.82, plain("#9a6a32"), plain("#d3a45c", 0.3, 8))
    yield eyes, fire(body, (-0.4, -0.28, -0.28), (0.42, 0.3, 0.28), 0.02, 360)


def pea():
    """A pod, open, with five in it."""
    pod = melt(0.06, *(ball((0.1 * n, 0.02 * abs(n) - 0.06, 0), 0.13 - 0.015 * abs(n), (1.2, 0.75, 0.85)) for n in range(-3, 4)))
    yield plain("#4f9a2a", 0.15), fire(pod, (-0.52, -0.25, -0.2), (0.52, 0.12, 0.2), 0.018, 360)
    for n in range(-2, 3):
        yield plain("#a5dc4f", 0.1), sphere(0.085, 9).at(0.135 * n, 0.035, 0.035)


def onion():
    def skin(s):
        stripes = np.sin(26 * np.arctan2(s.local[:, 0], s.local[:, 2]))
        return mix(rgb("#a63a6b"), rgb("#d986ad"), ramp(0.2, 1, stripes) * 0.6 + 0.3 * ramp(0.1, 0.25, s.local[:, 1]))

    yield skin, lathe([(0, -0.2), (0.11, -0.19), (0.22, -0.06), (0.22, 0.06), (0.12, 0.18), (0.04, 0.24), (0.035, 0.34), (0, 0.35)], 14)


def plate():
    yield CHINA, lathe([(0, 0), (0.2, 0), (0.33, 0.05), (0.35, 0.062), (0.33, 0.07), (0.2, 0.026), (0, 0.024)], 22)
    yield RIM, hoop(0.305, 0.325, 0.012, 22).at(y=0.064)


def soup():
    yield from plate()
    yield plain("#f4d9b0", 0.05), lathe([(0.1, 0.03), (0.2, 0.09), (0.245, 0.2), (0.235, 0.21), (0.215, 0.19), (0.2, 0.17)], 20, capped=False)
    yield plain("#f06a1e", 0.1, 12), lathe([(0.225, 0.165), (0.18, 0.18), (0, 0.18)], 18)
    for x, z in ((0.07, 0.05), (-0.08, 0.08), (-0.02, -0.08)):
        yield plain("#6fb43a", 0.2), sphere(0.035, 7).scaled(1.2, 0.5, 0.8).at(x, 0.19, z)


def pie():
    yield from plate()
    yield plain("#b8452e", 0.05), lathe([(0.18, 0.03), (0.25, 0.14), (0.26, 0.15), (0, 0.15)], 20)
    yield baked("#f4c566", "#d98a34"), lathe([(0.25, 0.14), (0.23, 0.2), (0.15, 0.27), (0, 0.29)], 20)
    for angle in np.arange(14) * np.pi / 7:
        yield baked("#e0a04a", "#c67a2a"), sphere(0.045, 7).at(0.245 * np.sin(angle), 0.16, 0.245 * np.cos(angle))
    leaf = [(0, -0.07), (0.035, 0), (0, 0.08), (-0.035, 0)]
    for turn in (0, 2.1, 4.2):
        yield baked("#c67a2a", "#a85f1c"), prism(leaf, 0.02, 0.005).turned(x=-np.pi / 2).at(z=-0.07).turned(y=turn).at(y=0.293)


def trifle():
    yield from plate()
    yield plain("#d81f3c", 0.1), lathe([(0.1, 0.03), (0.16, 0.05), (0.19, 0.16), (0, 0.16)], 18)
    yield plain("#ffd04a", 0.08), lathe([(0.19, 0.16), (0.21, 0.27), (0, 0.27)], 18)
    cream = melt(0.04, ball((0, 0.3, 0), 0.19, (1.1, 0.5, 1.1)), ball((0, 0.37, 0), 0.12, (1.1, 0.7, 1.1)), ball((0, 0.43, 0), 0.07))
    yield plain("#fffaf2", 0.04), fire(cream, (-0.28, 0.15, -0.28), (0.28, 0.56, 0.28), 0.016, 400)
    yield plain("#d8142a", 0.05), sphere(0.062, 10).at(y=0.52)


def cheese():
    def holes(s):
        return mix(rgb("#ffd04a"), rgb("#e09a1c"), ramp(0.72, 0.78, noise(s.at * 12)))

    yield from plate()
    yield holes, prism([(-0.24, -0.02), (0.16, -0.16), (0.16, 0.16)], 0.2, 0.012).turned(x=-np.pi / 2).at(0, 0.13, 0.03)
    yield plain("#d8342a", 0.05), prism([(0.158, -0.165), (0.18, -0.165), (0.18, 0.165), (0.158, 0.165)], 0.205).turned(x=-np.pi / 2).at(0, 0.13, 0.03)
    for x, z in ((-0.14, 0.16), (-0.2, 0.1), (-0.1, 0.21)):
        yield plain("#6a2a6a", 0.15), sphere(0.05, 8).at(x, 0.07, z)


def table():
    """Round, in a white cloth that hangs in folds, with a red runner and a glass."""

    def cloth(radius, y, fold):
        angles = np.arange(48) * np.pi / 24
        reach = radius * (1 + fold * np.cos(8 * angles))
        return [(r * np.sin(a), y, r * np.cos(a)) for a, r in zip(angles, reach)]

    runner = where(lambda s: np.abs(s.local[:, 0]) < 0.15, plain("#c9302c", 0.08), plain("#fff7e8", 0.05, 6))
    yield runner, loft([cloth(0.6, 0.3, 0.07), cloth(0.57, 0.52, 0.045), cloth(0.54, 0.73, 0.012), cloth(0.52, 0.76, 0), cloth(0.3, 0.765, 0), cloth(0.02, 0.765, 0)])
    yield metal("#dfe6ee"), lathe([(0.05, 0), (0.012, 0.012), (0.012, 0.09), (0.05, 0.12), (0.055, 0.2)], 10, capped=False).at(-0.32, 0.765, 0.12)


def cleaver():
    """Its edge towards -z, its handle up."""
    yield plain("#6b3a1e", 0.15), lathe([(0, 0.3), (0.035, 0.29), (0.03, 0.1), (0, 0.09)], 8)
    blade = [(-0.1, 0.1), (0.13, 0.1), (0.15, -0.28), (-0.1, -0.28)]
    yield metal("#c3cad6"), prism(blade, 0.025, 0.006).turned(y=np.pi / 2)
    yield metal("#f4f8ff"), prism([(0.12, 0.1), (0.145, 0.1), (0.165, -0.28), (0.135, -0.28)], 0.03, 0.004).turned(y=np.pi / 2)


def pan():
    """Its handle towards -z."""
    yield metal("#3b3a42", "#aab2c0"), lathe([(0, 0), (0.25, 0), (0.34, 0.11), (0.32, 0.115), (0.24, 0.025), (0, 0.02)], 22)
    yield plain("#2a2226"), tube([(0, 0.09, -0.32), (0, 0.13, -0.48), (0, 0.14, -0.68)], [0.022, 0.026, 0.034], 8)


def chips():
    """A paper cone of them, which is not what a Mayor had in mind."""
    def paper(s):
        return where(lambda t: np.sin(6 * np.arctan2(t.local[:, 0], t.local[:, 2])) > 0, plain("#d8432e"), plain("#fff4e0"))(s)

    yield paper, lathe([(0, 0), (0.17, 0.46), (0.15, 0.45), (0, 0.4)], 24)
    luck = np.random.default_rng(3)
    for n in range(17):
        angle, reach = 2.4 * n, 0.033 * np.sqrt(n + 0.5)
        foot = reach * np.sin(angle), 0.36, reach * np.cos(angle)
        tip = 1.7 * foot[0], 0.54 + luck.uniform(-0.04, 0.09), 1.7 * foot[2]
        yield plain("#ffc93c", 0.2, 12), beam(foot, tip, 0.042, 0.042, 0.006)


def tail():
    """A dog's, from its root up."""
    bend = [(0.05 * np.sin(0.45 * n), 0.075 * n, 0.012 * n * n) for n in range(8)]
    fluff = melt(0.05, *(ball(at, radius) for at, radius in zip(bend, (0.05, 0.06, 0.075, 0.088, 0.095, 0.09, 0.072, 0.045))))
    coat = where(lambda s: s.local[:, 1] > 0.36 + 0.05 * noise(s.local * 30), plain("#fff3dc", 0.2, 22), plain("#a8642f", 0.25, 22))
    yield coat, fire(fluff, (-0.2, -0.1, -0.15), (0.25, 0.72, 0.8), 0.016, 420)


MAKERS = (carrot, potato, pea, onion, soup, pie, trifle, cheese, plate, table, cleaver, pan, chips, tail)
NAMES = [maker.__name__ for maker in MAKERS]
DETAIL = {"plate": 0.6, "table": 0.55}


def make():
    model = Model(picture_px=1024, shade_reach=0.16, unseen=((0, -1, 0),))
    for place, maker in enumerate(MAKERS):
        for paint, shape in maker():
            model.add(paint, shape.at(x=APART * place), node=maker.__name__, detail=DETAIL.get(maker.__name__, 1.0))
    return model
