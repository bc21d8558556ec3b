"""The quizmaster's counter: half an oak barrel, with a frame for the panel that the scene paints."""
import numpy as np

from workshop.model import BACK, DOWN, Model
from workshop.shapes import box, dome, prism

from ._palette import BRASS, DARK_OAK, OAK

HEIGHT, WIDTH, DEPTH = 1.3, 2.3, 0.8
STAVES = 13


def _front(x, y):
    """How far the staves stand out."""
    belly = 1 + 0.08 * np.sin(np.pi * y / HEIGHT)
    return belly * DEPTH * 0.5 * np.sqrt(max(0.05, 1 - (x / (0.56 * WIDTH)) ** 2))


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
    # The panel's frame, in front of the staves.
    z = _front(0, 0.6) + 0.075
    for y in (-0.265, 0.265):
        model.add(DARK_OAK, box(1.06, 0.07, 0.07, 0.014).at(0, 0.61 + y, z))
    for x in (-0.495, 0.495):
        model.add(DARK_OAK, box(0.07, 0.6, 0.07, 0.014).at(x, 0.61, z))
    return model
