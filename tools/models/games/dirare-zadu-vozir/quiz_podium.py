"""The quizmaster's counter: half an oak barrel, with a frame for the panel that the scene paints."""
import numpy as np

from workshop.model import BACK, DOWN, Model
from workshop.shapes import box, dome, hoop, lathe, prism, tube

from ._palette import BRASS, CREAM, DARK_OAK, GREEN, OAK

HEIGHT, WIDTH, DEPTH = 1.3, 2.3, 0.8
STAVES = 13


def _front(x, y):
    """How far the staves stand out."""
    belly = 1 + 0.08 * np.sin(np.pi * y / HEIGHT)
    return belly * DEPTH * 0.5 * np.sqrt(max(0.05, 1 - (x / (0.56 * WIDTH)) ** 2))


def add_tankard(model, x, z, way):
    """Filled to the brim."""
    y = HEIGHT - 0.015
    model.add(GREEN, lathe([(0.1, 0), (0.105, 0.02), (0.09, 0.23), (0.098, 0.25)], 16, capped=False).at(x, y, z))
    model.add(CREAM, lathe([(0.105, 0.22), (0.108, 0.265), (0.06, 0.3), (0, 0.305)], 14, capped=False).at(x, y, z))
    for high in (0.05, 0.18):
        model.add(BRASS, hoop(0.09, 0.108, 0.022, 16).at(x, y + high, z))
    grip = [(0.09, 0.2), (0.16, 0.2), (0.175, 0.13), (0.15, 0.06), (0.09, 0.05)]
    model.add(GREEN, tube([(x + way * a, y + b, z) for a, b in grip], 0.016, 6))


def make():
    model = Model(picture_px=768, shade_reach=0.3, unseen=(DOWN, BACK))
    edges = np.linspace(-WIDTH / 2, WIDTH / 2, STAVES + 1)
    for a, b in zip(edges, edges[1:]):
        x, z = (a + b) / 2, _front((a + b) / 2, 0.5)
        slope = np.arctan2(_front(b, 0.5) - _front(a, 0.5), b - a)
        model.add(OAK, box(0.98 * (b - a) / np.cos(slope), 1.14, 0.07, 0.012).turned(y=-slope).at(x, 0.6, z))
    for y, high in ((0.13, 0.08), (1.08, 0.08)):
        hoop = [(x, _front(x, y) + 0.052) for x in np.linspace(-WIDTH / 2 - 0.02, WIDTH / 2 + 0.02, 25)]
        band = prism(hoop + [(x, z - 0.05) for x, z in hoop[::-1]], high, 0.006).turned(x=np.pi / 2)
        model.add(BRASS, band.at(0, y, 0))
    for x in np.linspace(-1, 1, 9):
        model.add(BRASS, dome(0.022).at(x * 1.08, 1.08, _front(x * 1.08, 1.08) + 0.05))
    lip = [(x, _front(x, 1) + 0.13) for x in np.linspace(-WIDTH / 2 - 0.08, WIDTH / 2 + 0.08, 25)]
    top = prism(lip + [(WIDTH / 2 + 0.08, -0.3), (-WIDTH / 2 - 0.08, -0.3)], 0.09, 0.02).turned(x=np.pi / 2)
    model.add(DARK_OAK, top.at(0, HEIGHT - 0.06, 0), detail=1.3)
    for x, z, way in ((-0.86, 0.16, -1), (0.92, 0.1, 1)):
        add_tankard(model, x, z, way)
    # Answers that the teams have handed in.
    for card in range(6):
        sheet = box(0.34, 0.014, 0.24).turned(y=0.5 * np.sin(2.4 * card))
        model.add(CREAM, sheet.at(0.5, HEIGHT - 0.006 + 0.016 * card, 0.2))
    # The panel's frame, in front of the staves.
    z = _front(0, 0.6) + 0.075
    for y in (-0.265, 0.265):
        model.add(DARK_OAK, box(1.06, 0.07, 0.07, 0.014).at(0, 0.61 + y, z))
    for x in (-0.495, 0.495):
        model.add(DARK_OAK, box(0.07, 0.6, 0.07, 0.014).at(x, 0.61, z))
    return model
