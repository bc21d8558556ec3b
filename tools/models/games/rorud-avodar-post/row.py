"""A row of tall seaside houses, each of its own colour."""
from workshop.model import Model
from workshop.paints import plain

from ._homes import house, tree

WALLS = ("#ffd9a0", "#a9dbe8", "#ffc0b4", "#fff0d2")
ROOFS = ("#c2452f", "#4f6f94", "#b5533c", "#d9793a")


def make():
    model = Model(picture_px=512, shade_reach=0.3)
    for place, (wall, roof) in enumerate(zip(WALLS, ROOFS)):
        x = 0.54 * (place - 1.5)
        house(model, x, 0.06 * (place % 2), 0, 0.5, 0.56, (0.62, 0.88, 0.7, 0.5)[place], roof, plain(wall, 0.06), place % 2 == 1)
    tree(model, -1.22, -0.3, 0.26)
    tree(model, 1.2, -0.25, 0.22)
    return model
