"""One stone arch, with a raised walkway on either side of the plank deck. The scene stretches its depth."""
import numpy as np

from workshop.model import Model
from workshop.paints import blockwork, stone
from workshop.shapes import arc, box, prism, wedge

from ._palette import DRESSED_STONE, WALL_COLOURS

HALF_LENGTH, HALF_DEPTH, DECK_HALF_DEPTH = 4.5, 3.49 / 1.6, 1.85 / 1.6
WALKWAY_Y, FOOT_Y = 0.276, -3.7
ARCH_RADIUS, ARCH_CENTRE_Y = 3.6, -5.1
FACE_Z = HALF_DEPTH - 0.16


def make():
    model = Model(picture_px=1024, shade_reach=0.8)
    springing = np.arcsin((FOOT_Y - ARCH_CENTRE_Y) / ARCH_RADIUS)
    underside = [(x, y + ARCH_CENTRE_Y) for x, y in arc(ARCH_RADIUS, springing, np.pi - springing, 14)]
    outline = [(-HALF_LENGTH, FOOT_Y), (-HALF_LENGTH, -0.05), (HALF_LENGTH, -0.05), (HALF_LENGTH, FOOT_Y)] + underside
    model.add(blockwork(*WALL_COLOURS, width=0.9), prism(outline, 2 * FACE_Z))

    edges = np.linspace(springing + 0.02, np.pi - springing - 0.02, 16)
    for side in (-1, 1):
        for i, (start, end) in enumerate(zip(edges, edges[1:])):
            voussoir = wedge(ARCH_RADIUS - 0.05, ARCH_RADIUS + (0.62 if i % 2 else 0.48), start, end, 0.3, 0.04)
            model.add(DRESSED_STONE, voussoir.at(0, ARCH_CENTRE_Y, side * (FACE_Z - 0.07)))
        for end in (-1, 1):
            for row in range(5):
                width = 0.5 if row % 2 else 0.64
                quoin = box(width, 0.68, 0.3, 0.04).at(end * (HALF_LENGTH - width / 2), FOOT_Y + 0.34 + 0.68 * row)
                model.add(DRESSED_STONE, quoin.at(z=side * (HALF_DEPTH - 0.17)))
        across = (HALF_DEPTH - DECK_HALF_DEPTH) / 2
        for lane, count in enumerate((8, 7)):
            length = 2 * HALF_LENGTH / count
            for i in range(count):
                slab = box(length, 0.5, across, 0.035).at((i + 0.5) * length - HALF_LENGTH, WALKWAY_Y - 0.25)
                paint = stone("#b9a68e" if (i + lane) % 3 else "#a69c94")
                model.add(paint, slab.at(z=side * (DECK_HALF_DEPTH + (lane + 0.5) * across)))
    return model
