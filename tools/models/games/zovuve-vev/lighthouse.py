"""The lighthouse that a class fills with light. The scene's sleeve of light follows its wall: 1.4 wide at the foot, 0.92
under the gallery, 7 high."""
import numpy as np

from workshop.maths import clouds, mix, ramp
from workshop.model import DOWN, Model
from workshop.paints import metal, plain, stone, where
from workshop.pictures import rgb
from workshop.shapes import box, hoop, lathe, prism, sphere, tube

FOOT, TOP, HEIGHT = 1.4, 0.92, 7.0
IRON, BRASS = metal("#2c2f44", "#8f9ac0"), metal("#e0a436", "#fff0b0")
GLASS = plain("#ffe9a2", 0.03)


def wall(s):
    """Lime-washed bricks in five bands, streaked under the gallery."""
    y = s.at[:, 1]
    red = np.floor(y / (HEIGHT / 5)) % 2 == 0
    rows = ramp(0.03, 0.0, np.abs((y / 0.2) % 1 - 0.5) * 0.2)
    colour = mix(rgb("#f5ecdd"), rgb("#c8323a"), red.astype(float))
    colour = colour * (0.86 + 0.26 * clouds(s.at * (4, 1.2, 4), 3))[:, None]
    return mix(colour, colour * 0.72, 0.5 * rows)


def make():
    model = Model(picture_px=768, shade_reach=0.5, unseen=(DOWN,))
    model.add(stone("#8d8494"), lathe([(1.95, -0.25), (1.9, 0.0), (1.62, 0.12), (1.45, 0.14)], 28))
    model.add(wall, lathe([(FOOT, 0.0), ((FOOT + TOP) / 2, HEIGHT / 2), (TOP, HEIGHT)], 32), detail=1.2)
    # A door with steps, towards the quay, and small windows up the stairs.
    door = [(-0.3, 0), (0.3, 0), (0.3, 0.62), (0.2, 0.84), (0, 0.94), (-0.2, 0.84), (-0.3, 0.62)]
    model.add(plain("#fff6e4", 0.05), prism([(1.28 * x, 1.1 * y) for x, y in door], 0.16, 0.02).at(0.0, 0.14, 1.37))
    model.add(plain("#2f6fb0", 0.12), prism(door, 0.2, 0.02).at(0.0, 0.16, 1.4))
    model.add(BRASS, sphere(0.045, 8).at(0.18, 0.55, 1.52))
    model.add(stone("#a59aa6"), box(0.95, 0.14, 0.5, 0.02).at(0, 0.07, 1.72), box(1.2, 0.12, 0.5, 0.02).at(0, -0.05, 2.0))
    for turn, y in ((-0.75, 2.1), (0.6, 3.9), (-0.5, 5.6)):
        out = FOOT + (TOP - FOOT) * y / HEIGHT
        for paint, size, depth in ((plain("#fff6e4", 0.05), 1.35, 0.1), (GLASS, 1.0, 0.14)):
            pane = box(0.24 * size, 0.4 * size, depth, 0.015).at(z=out)
            model.add(paint, pane.turned(y=turn).at(y=y))

    # The gallery on its brackets, with a rail.
    model.add(IRON, lathe([(TOP, 6.72), (1.36, 6.98), (1.4, 7.0), (1.4, 7.1), (0.7, 7.12)], 28))
    for y, thick in ((7.36, 0.022), (7.62, 0.034)):
        around = np.linspace(0, 2 * np.pi, 29)
        model.add(IRON, tube([(1.32 * np.sin(a), y, 1.32 * np.cos(a)) for a in around], thick, 5), detail=0.6)
    for turn in range(14):
        a = turn * np.pi / 7
        model.add(IRON, tube([(1.32 * np.sin(a), 7.08, 1.32 * np.cos(a)), (1.32 * np.sin(a), 7.64, 1.32 * np.cos(a))], 0.022, 5), detail=0.5)

    # The lamp room, its bars and its roof.
    model.add(where(lambda s: s.at[:, 1] < 7.36, plain("#c8323a", 0.1), GLASS), lathe([(0.74, 7.1), (0.74, 7.35), (0.72, 7.38), (0.72, 8.42)], 20))
    for turn in range(10):
        a = turn * np.pi / 5
        model.add(IRON, tube([(0.735 * np.sin(a), 7.36, 0.735 * np.cos(a)), (0.735 * np.sin(a), 8.44, 0.735 * np.cos(a))], 0.026, 4), detail=0.5)
    model.add(IRON, hoop(0.7, 0.78, 0.05, 20).at(y=7.9))
    roof = [(0.95, 8.4), (0.98, 8.46), (0.82, 8.8), (0.5, 9.1), (0.16, 9.24), (0.12, 9.42)]
    model.add(plain("#c8323a", 0.14), lathe(roof, 24), detail=1.1)
    model.add(BRASS, sphere(0.17, 12).at(y=9.5), lathe([(0.03, 9.6), (0.012, 10.15)], 6))
    return model
