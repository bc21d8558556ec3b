"""The banquet hall behind the hatch: tall windows at dusk, red curtains, candles and hungry guests."""
import numpy as np

from studio.crowd import Crowd
from studio.materials import glow, metal, plain, wood
from studio.photograph import photograph
from studio.stage import empty_stage
from workshop.shapes import box, hoop, lathe, prism, sphere, tube

SIZE = (1280, 720)
SHIRTS = ("#c9202e", "#3a55a8", "#f0b32a", "#2d7a5a", "#efe9dc", "#7a45a8", "#e8702a")


class Photograph:
    def save(self, folder, name):
        stage = empty_stage()
        build(stage)
        # As the kitchen's camera sees it: 12.5 away, 8 wide.
        stage.camera((0, 2.1, 12.5), (0, 2.1, 0), lens=56)
        photograph(stage, folder / f"{name}.webp", SIZE, rays=36, bounces=2, rounds=4, bloom=0.06, quality=76)
        return "%d x %d" % SIZE


def build(stage):
    damask, gold, velvet = plain("#8f2a30", 0.8), metal("#e0a93a", 0.3), plain("#c22434", 0.8)
    stage.add(box(14, 0.1, 9).at(0, -0.05, -2), plain("#8f2430", 0.9))
    stage.add(box(14, 7, 0.2).at(0, 3.5, -3.1), damask)
    stage.add(box(14, 1.1, 0.1).at(0, 0.55, -2.95), wood("#3a1c0e", "#8a5228", (1.2, 14, 14)))
    stage.add(box(14, 0.08, 0.18).at(0, 1.12, -2.94), gold)
    for x in (-3.1, 0, 3.1):
        window(stage, x, gold, velvet)
    for x in (-1.55, 1.55):
        for n in (-1, 0, 1):
            stage.add(lathe([(0.001, 0), (0.03, 0), (0.03, 0.22), (0.001, 0.22)], 12).at(x + 0.14 * n, 2.2 + 0.05 * (n == 0), -2.8), plain("#fff4dc"))
            stage.add(sphere(1, 10).scaled(0.03, 0.065, 0.03).at(x + 0.14 * n, 2.5 + 0.05 * (n == 0), -2.8), glow("#ffb84a", 14))
        stage.add(box(0.4, 0.05, 0.12, 0.01).at(x, 2.18, -2.82), gold)
        stage.lamp((x, 2.5, -2.4), (x, 2, -3), 22, "#ffb060", 0.4)
    crowd = Crowd(stage, low=0.6, shirts=SHIRTS)
    for n, x in enumerate(np.linspace(-4.2, 4.2, 10)):
        crowd.put(x + 0.1 * (-1) ** n, 0, -1.75 - 0.3 * (n % 2), 0.25 * (-1) ** n, 1.08)
    stage.add(box(10.5, 0.08, 0.9).at(0, 0.86, -1.1), plain("#fff7e8", 0.7))
    stage.add(box(10.5, 0.8, 0.86).at(0, 0.44, -1.1), plain("#fff7e8", 0.7))
    for x in np.linspace(-4.6, 4.6, 12):
        stage.add(lathe([(0.03, 0), (0.01, 0.01), (0.01, 0.1), (0.05, 0.14), (0.05, 0.24)], 14, capped=False).at(x, 0.9, -0.9), metal("#ffd27a", 0.2))
    colours = ("#d8432e", "#f2b632", "#6fa83a", "#3a8fd8", "#e86aa0")
    for n, x in enumerate(np.linspace(-5, 5, 30)):
        y = 3.75 - 0.35 * np.sin(np.pi * ((x + 5) % 3.34) / 3.34)
        stage.add(prism([(-0.13, 0), (0.13, 0), (0, -0.3)], 0.01).at(x, y, -1.5), plain(colours[n % 5]))
    stage.lamp((0, 5, 4), (0, 1, -2), 620, "#ffd9a0", 5, 1.2)
    stage.sky("#5a3a34", 0.35)


def window(stage, x, gold, velvet):
    arch = [(0.5 * np.cos(a), 2.55 + 0.5 * np.sin(a)) for a in np.linspace(0, np.pi, 15)]
    stage.add(prism([(-0.5, 1.35), (0.5, 1.35), *arch], 0.04).at(x, 0, -2.97), glow("#4a6fd0", 1.1))
    stage.add(box(0.04, 1.7, 0.05).at(x, 2.2, -2.94), gold)
    for y in (1.75, 2.2, 2.6):
        stage.add(box(1.0, 0.04, 0.05).at(x, y, -2.94), gold)
    for side in (-1, 1):
        for fold in range(4):
            out = 0.5 + 0.1 * fold
            path = [(x + side * out, 3.2, -2.82), (x + side * (out + 0.02), 2.3, -2.8), (x + side * (out + 0.1), 1.7, -2.8), (x + side * (out + 0.04), 1.15, -2.82)]
            stage.add(tube(path, 0.07, 12), velvet)
    stage.add(tube([(x - 1, 3.22, -2.82), (x, 3.22, -2.82), (x + 1, 3.22, -2.82)], 0.03, 10), gold)


def make():
    return Photograph()
