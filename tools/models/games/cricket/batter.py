"""A batter: helmet with its grille, gloves and pads."""
import numpy as np

from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, melt, soft_max
from workshop.shapes import tube

from ._whites import COLOUR, STEEL, WHITE, mitts, pads, whites

LOOK = Look(
    skin="#c98456", hair="#2f1d14", hair_style="fringe", mood="stern", head=1.14, jaw=1.05, muscle=1.12,
    outfit=(*whites(), pads(), *mitts(WHITE, 0.03)),
)


def helmet(points):
    shell = ball((0, 0.05, -0.012), 0.25, (0.98, 0.95, 1.02))
    back, front = points[:, 2] < 0.02, 0.1
    rim = np.where(back, -0.12, -0.12 + (front + 0.12) * np.clip((points[:, 2] - 0.02) / 0.09, 0, 1))
    peak = ball((0, 0.11, 0.21), 0.15, (1.12, 0.15, 0.85))
    cut = soft_max(shell(points), rim - points[:, 1], 0.012)
    return melt(0.015, lambda p: cut, lambda p: soft_max(peak(p), 0.1 - p[:, 2], 0.01))(points)


def make():
    model = person(LOOK, picture_px=768, fineness=0.6)
    shell = fire(helmet, (-0.32, -0.2, -0.32), (0.32, 0.34, 0.4), 0.012, 560)
    model.add(COLOUR, on_head(LOOK, shell), weights="Head")
    for y in (-0.045, -0.095, -0.145):
        angles = np.linspace(-1.35, 1.35, 9)
        bar = tube(np.column_stack([0.262 * np.sin(angles), np.full(9, y), 0.03 + 0.262 * np.cos(angles)]), 0.0085, 4)
        model.add(STEEL, on_head(LOOK, bar), weights="Head")
    return model
