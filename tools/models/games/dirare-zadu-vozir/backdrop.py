"""The Hollow Oak by night: a pub in a tree, with a fire, a bar and a round window."""
import numpy as np
from mathutils import Matrix

from studio.furniture import pendant, picture_frame, pint, stool, table
from studio.materials import glow, laid, metal, plain, wood
from studio.photograph import photograph
from studio.stage import empty_stage
from workshop.shapes import beam, box, hoop, lathe, sphere, tube

SIZE = (1280, 640)
WIDE, BACK = 10.5, -3.4


class Photograph:
    def save(self, folder, name):
        stage = empty_stage()
        build(stage)
        stage.camera((0, 1.75, 5.2), (0, 1.72, BACK), lens=30)
        photograph(stage, folder / f"{name}.webp", SIZE, rays=36, bounces=2, bloom=0.05, exposure=0.15, quality=78)
        return "%d x %d" % SIZE


def trunk(x, luck, radius=0.26, height=3.7):
    """A living pillar that spreads into the floor."""
    heights = np.linspace(0, height, 12)
    spread = 1 + 1.1 * np.exp(-heights / 0.22) + 0.9 * np.exp((heights - height) / 0.3)
    path = [(x + 0.07 * np.sin(1.7 * y + luck), y, BACK + 0.22 + 0.05 * np.sin(2.3 * y + luck)) for y in heights]
    return tube(path, radius * spread, 18)


def build(stage):
    bark = wood("#1d0f07", "#7a4a26", (11, 1.1, 11), 0.7, 0.1)
    oak = wood("#2a130a", "#7a4523", (1.5, 16, 16), 0.35, 0.5)
    planks = laid(("#7a4826", "#5c3318"), "#1a0e07", (0.34, 4), joint_width=0.012, rough=0.55, grain=(26, 2, 3), bump=0.8)
    boards = laid(
        ("#83502b", "#64391c"), "#1f120a", (1.8, 0.16), turned=(np.pi / 2, 0, np.pi / 2), joint_width=0.003, rough=0.3, coat=0.4,
    )
    stage.add(box(WIDE + 4, 0.1, 12).at(0, -0.05, 1), boards)
    stage.add(box(WIDE + 4, 4, 0.1).at(0, 2, BACK - 0.05), planks)
    stage.add(box(WIDE + 4, 0.1, 12).at(0, 3.6, 1), plain("#2c1a0f", 0.9))
    for side in (-1, 1):
        stage.add(box(0.1, 4, 12).at(side * WIDE / 2, 2, 1), planks)
    for n, x in enumerate((-4.6, -1.95, 1.95, 4.7)):
        stage.add(trunk(x, n * 2.1), bark)
    for z in (-2.6, -0.9, 0.8):
        stage.add(box(WIDE, 0.24, 0.22, 0.03).at(0, 3.42, z), wood("#1d0e07", "#4a2814", (1.2, 14, 14)))
    fireplace(stage, -3.25)
    window(stage, 0.0)
    bar(stage, 3.35)
    table(stage, -1.15, -1.9)
    for x, z in ((-1.75, -1.8), (-0.6, -2.1)):
        stool(stage, x, z, "#17402f", 0.46)
    pint(stage, -1.25, 0.775, -1.85)
    pint(stage, -0.98, 0.775, -2.0, fill=0.07)
    for x, y, w, h, tints, n in (
        (-1.3, 2.3, 0.42, 0.34, ("#7aa0b8", "#3f6b3a", "#f6e3a0"), 1),
        (1.3, 2.35, 0.4, 0.46, ("#33506e", "#22382c", "#f2e8d0"), 4),
        (1.28, 1.72, 0.34, 0.26, ("#d98a4a", "#5a3a2c", "#fff0c0"), 2),
        (-1.32, 1.72, 0.3, 0.4, ("#a8b8a0", "#4a6040", "#f4d890"), 3),
    ):
        picture_frame(stage, x, y, BACK + 0.03, w, h, tints, n)
    for x in (-1.15, 2.6, 4.0):
        pendant(stage, x, 2.45, -1.75, "#1c6b4a", ceiling=3.55, watts=130)
    stage.lamp((0, 3.3, 2.6), (0, 1.2, BACK), 420, "#ffcf9a", 5, 1.2)
    stage.lamp((0, 0.4, 3.4), (0, 3, -1), 80, "#ffb778", 5)
    stage.sky("#2a2018", 0.3)


def fireplace(stage, x):
    stone = laid(("#9a8f82", "#776c62"), "#463e38", (0.3, 0.17), bump=0.9)
    luck = np.random.default_rng(4)
    for side in (-0.72, 0.72):
        stage.add(box(0.34, 1.35, 0.42, 0.03).at(x + side, 0.67, BACK + 0.2), stone)
    stage.add(box(1.75, 2.2, 0.3, 0.03).at(x, 2.6, BACK + 0.15), stone)
    stage.add(box(2.05, 0.17, 0.52, 0.03).at(x, 1.43, BACK + 0.24), wood("#1d0e07", "#6a3c20", (1.2, 14, 14)))
    stage.add(box(1.2, 1.3, 0.04).at(x, 0.65, BACK + 0.03), plain("#0c0908", 1))
    for n in range(13):
        flame = sphere(1, 14).scaled(0.065, luck.uniform(0.12, 0.32), 0.05)
        place = x + 0.07 * (n - 6), 0.26 - 0.012 * abs(n - 6), BACK + 0.2 + luck.uniform(-0.06, 0.06)
        stage.add(flame.at(*place), glow(("#ff8a1f", "#ffb43d", "#ff6a12")[n % 3], 9))
    for n in range(3):
        log = beam((x - 0.46, 0.08 + 0.05 * n, BACK + 0.2), (x + 0.46, 0.1 + 0.04 * n, BACK + 0.24 + 0.04 * n), 0.1, 0.1, 0.025)
        stage.add(log, plain("#2a1710", 0.9))
    stage.lamp((x, 0.5, BACK + 0.6), (x, 0.3, 1), 130, "#ff8a35", 0.9)
    for n, place in enumerate((-0.6, -0.2, 0.25, 0.62)):
        cup = lathe([(0.04, 0), (0.06, 0.06), (0.08, 0.16), (0.065, 0.19), (0.001, 0.19)], 24)
        stage.add(cup.at(x + place, 1.52, BACK + 0.26), metal(("#d9a23c", "#c9ced6", "#b87436", "#d9a23c")[n], 0.25))


def window(stage, x):
    """Round, as a knothole, with the moon in it."""
    stage.add(lathe([(0.001, 0), (0.74, 0), (0.74, 0.02), (0.001, 0.02)], 48).turned(x=np.pi / 2).at(x, 1.95, BACK), glow("#1f3f7e", 1.3))
    stage.add(lathe([(0.001, 0), (0.17, 0), (0.17, 0.01), (0.001, 0.01)], 40).turned(x=np.pi / 2).at(x + 0.22, 2.2, BACK + 0.02), glow("#fff4cf", 5))
    rim = wood("#2a160a", "#8a5228", (9, 9, 9), 0.5, 0.3)
    stage.add(hoop(0.7, 0.9, 0.16, 48).turned(x=np.pi / 2).at(x, 1.95, BACK + 0.07), rim)
    stage.add(box(0.045, 1.45, 0.05).at(x, 1.95, BACK + 0.06), rim)
    stage.add(box(1.45, 0.045, 0.05).at(x, 1.95, BACK + 0.06), rim)


def bar(stage, x):
    upright = wood("#2a130a", "#6b3a1c", (16, 1.5, 16), 0.35, 0.5)
    stage.add(box(2.9, 1.05, 0.6, 0.01).at(x, 0.525, -1.55), upright)
    stage.add(box(3.1, 0.07, 0.76, 0.02).at(x, 1.08, -1.55), wood("#3a1a0b", "#93562b", (1.2, 14, 14), 0.15, 1.0))
    for n in range(3):
        y = 1.45 + 0.46 * n
        stage.add(box(2.2, 0.035, 0.24, 0.005).at(x, y, BACK + 0.14), upright)
        stage.add(box(2.1, 0.02, 0.02).at(x, y + 0.42, BACK + 0.06), glow("#ffb45c", 6))
        rack = np.random.default_rng(n + 5)
        for m in range(19):
            r, h = rack.uniform(0.032, 0.045), rack.uniform(0.22, 0.33)
            tint = ("#2c7a3f", "#b5601c", "#e0b668", "#3f6ea0", "#8c2230", "#d9d0b6")[rack.integers(6)]
            bottle = lathe([(0.001, 0), (r, 0), (r, 0.62 * h), (0.35 * r, 0.78 * h), (0.33 * r, h), (0.001, h)], 14)
            stage.add(bottle.at(x - 1.0 + 0.11 * m, y + 0.018, BACK + 0.13), plain(tint, 0.06, coat=1.0))
    for n, colour in enumerate(("#b5202a", "#1f5f42", "#e0a63a")):
        pump = [(0.03, 0), (0.03, 0.12), (0.018, 0.14), (0.022, 0.3), (0.03, 0.42), (0.02, 0.46), (0.001, 0.465)]
        stage.add(lathe(pump, 20).at(x - 0.5 + 0.26 * n, 1.11, -1.5), plain(colour, 0.12, coat=1.0))
    for side in (-1, 0, 1):
        stool(stage, x + 0.8 * side, -0.95)
    stage.lamp((x, 3.2, -2.2), (x, 1.5, BACK), 90, "#ffc98a", 1.6, 0.3)


def make():
    return Photograph()
