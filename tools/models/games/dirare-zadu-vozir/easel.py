"""What the chalkboard stands on, with a frame round it and a ledge for the chalks. The board's middle is at 2.95."""
from workshop.model import Model
from workshop.shapes import beam, box

from ._palette import CREAM, DARK_OAK, OAK

MIDDLE, WIDTH, HEIGHT = 2.95, 2.35, 1.46


def make():
    model = Model(picture_px=512, shade_reach=0.2, unseen=())
    for side in (-1, 1):
        model.add(DARK_OAK, beam((side * 1.15, 0, 0.1), (side * 0.78, 4.1, -0.42), 0.11, 0.09, 0.014))
        model.add(OAK, box(0.12, HEIGHT + 0.24, 0.12, 0.02).at(side * (WIDTH / 2 + 0.05), MIDDLE, 0))
        model.add(OAK, box(WIDTH + 0.1, 0.12, 0.12, 0.02).at(0, MIDDLE + side * (HEIGHT / 2 + 0.05), 0))
    model.add(DARK_OAK, beam((0, 0, -1.1), (0, 4, -0.42), 0.1, 0.08, 0.012))
    low = MIDDLE - HEIGHT / 2 - 0.12
    model.add(OAK, box(WIDTH + 0.2, 0.06, 0.24, 0.012).at(0, low, 0.12))
    for n, x in enumerate((-0.7, -0.4, 0.55)):
        model.add(CREAM, box(0.15, 0.036, 0.036, 0.008).turned(y=0.3 * n).at(x, low + 0.048, 0.16))
    return model
