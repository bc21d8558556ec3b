"""The sorting office: red front door of the island, with a clock tower whose bell swings. It faces +z."""
import numpy as np

from workshop.model import Model
from workshop.paints import metal, plain, where
from workshop.shapes import beam, box, hoop, lathe, prism

from ._homes import STONE, WALL, tiles, windowed

RED, NAVY, CREAM = plain("#e0392f", 0.05), plain("#2a3c5c"), plain("#fff6e0", 0.03)
SLATE, GOLD, CARD = tiles("#6f87b0"), metal("#eba62a", "#fff5c8"), plain("#c98f4e", 0.15, 9)
TOWER_Z = 0.12


def _clock(s):
    x, y = s.local[:, 0], s.local[:, 2]
    reach, turn = np.hypot(x, y), np.arctan2(x, y)
    ticks = (reach > 0.19) & (reach < 0.25) & (np.abs(np.sin(6 * turn)) < 0.25)
    # Ten past ten, as in any shop window.
    hands = [(np.abs(x * np.cos(a) - y * np.sin(a)) < 0.018) & (x * np.sin(a) + y * np.cos(a) > 0) & (reach < far) for a, far in ((1.05, 0.2), (-0.9, 0.14))]
    return ticks | hands[0] | hands[1]


def make():
    model = Model(picture_px=768, shade_reach=0.35)
    model.add(STONE, box(2.6, 0.12, 1.5, 0.02).at(0, 0.06, 0), detail=0.6)
    model.add(windowed(WALL), box(2.3, 0.98, 1.12, 0.02).at(0, 0.6, 0), detail=1.2)
    roof = [(-0.68, -0.02), (0, 0.56), (0.68, -0.02), (0.68, 0.07), (0, 0.66), (-0.68, 0.07)]
    model.add(SLATE, prism(roof, 2.46, 0.015).turned(y=np.pi / 2).at(0, 1.09, 0))
    model.add(WALL, prism([(-0.56, 0), (0.56, 0), (0, 0.5)], 2.28).turned(y=np.pi / 2).at(0, 1.08, 0), detail=0.5)
    # Over the door, a red board with a great envelope on it.
    model.add(RED, box(1.3, 0.3, 0.08, 0.02).at(0, 0.96, 0.6))
    model.add(CREAM, box(0.36, 0.22, 0.03, 0.01).at(0, 0.96, 0.65), detail=0.7)
    model.add(NAVY, beam((-0.17, 1.05, 0.67), (0, 0.94, 0.67), 0.02, 0.01), beam((0.17, 1.05, 0.67), (0, 0.94, 0.67), 0.02, 0.01), detail=0.4)
    model.add(NAVY, box(0.46, 0.64, 0.05, 0.02).at(0, 0.44, 0.58), detail=0.7)
    model.add(GOLD, lathe([(0.025, 0), (0, 0.03)], 6, capped=False).turned(x=np.pi / 2).at(0.12, 0.44, 0.61), detail=0.4)

    model.add(windowed(WALL), box(0.66, 1.25, 0.66, 0.02).at(0, 1.9, TOWER_Z))
    for turn in (0, np.pi / 2, -np.pi / 2):
        face = lathe([(0.26, 0), (0.26, 0.03)], 24).turned(x=np.pi / 2).at(0, 0, 0.33).turned(y=turn).at(0, 2.06, TOWER_Z)
        model.add(where(_clock, NAVY, CREAM), face, detail=1.6)
        model.add(GOLD, hoop(0.26, 0.3, 0.06, 24).turned(x=np.pi / 2).at(0, 0, 0.34).turned(y=turn).at(0, 2.06, TOWER_Z), detail=0.5)
    model.add(RED, box(0.8, 0.08, 0.8, 0.02).at(0, 2.56, TOWER_Z), box(0.8, 0.08, 0.8, 0.02).at(0, 3.1, TOWER_Z))
    model.add(CREAM, *(box(0.08, 0.48, 0.08).at(x, 2.84, TOWER_Z + z) for x in (-0.3, 0.3) for z in (-0.3, 0.3)), detail=0.5)
    model.add(SLATE, lathe([(0.6, 0), (0.08, 0.78), (0, 0.8)], 4).turned(y=np.pi / 4).at(0, 3.13, TOWER_Z))
    model.add(GOLD, lathe([(0.07, 0), (0.07, 0.08), (0, 0.16)], 8).at(0, 3.9, TOWER_Z))
    bell = lathe([(0.2, 0), (0.15, 0.06), (0.11, 0.24), (0.06, 0.3), (0, 0.31)], 16)
    model.add(GOLD, bell.at(0, 2.72, TOWER_Z), node="bell")

    # Where parcels wait, and a pillar box for the island's letters.
    model.add(RED, prism([(0, 0), (0.62, -0.16), (0.62, -0.1), (0, 0.08)], 0.9, 0.01).at(1.14, 0.92, 0))
    for index, (x, y, z) in enumerate(((1.42, 0.13, 0.2), (1.44, 0.13, -0.2), (1.4, 0.36, 0.02))):
        model.add(CARD, box(0.36, 0.25, 0.32, 0.01).turned(y=0.4 * index).at(x, y, z), detail=0.6)
        model.add(CREAM, box(0.06, 0.256, 0.326).turned(y=0.4 * index).at(x, y, z), detail=0.3)
    model.add(RED, lathe([(0.13, 0), (0.13, 0.5), (0.16, 0.52), (0.15, 0.58), (0, 0.66)], 12).at(-1.05, 0, 0.95))
    model.add(NAVY, box(0.15, 0.03, 0.02).at(-1.05, 0.42, 1.08), lathe([(0.14, 0), (0.14, 0.07)], 12).at(-1.05, 0, 0.95), detail=0.4)
    return model
