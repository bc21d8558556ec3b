"""The dining room's far wall: a stove with a glowing pot, shelves of jars, and the family."""
import numpy as np

from studio.materials import glow, laid, metal, plain, wood
from studio.photograph import photograph
from studio.furniture import picture_frame
from studio.stage import empty_stage
from workshop.clay import ball, fire, melt
from workshop.shapes import box, hoop, lathe, prism, sphere, tube

SIZE = (1536, 768)
FLOOR = -2.0
JARS = ("#ff5fa8", "#ffc93c", "#7ad7ff", "#8de06a", "#ff8a2a", "#c9a5ff")


def shelf(stage, x, y, width, timber):
    stage.add(box(width, 0.1, 0.5, 0.02).at(x, y, 0.25), timber)
    for side in (-1, 1):
        stage.add(prism([(0, 0), (0.32, 0), (0, -0.34)], 0.07, 0.01).turned(y=-np.pi / 2).at(x + side * (width / 2 - 0.25), y - 0.05, 0.02), timber)


def jar(stage, x, y, size, colour, lid):
    stage.add(lathe([(0.001, 0), (0.17, 0), (0.2, 0.04), (0.2, 0.3), (0.14, 0.4), (0.001, 0.4)], 32).scaled(size, size, size).at(x, y, 0.27), plain(colour, 0.15, lit=0.05, coat=1.0))
    stage.add(lathe([(0.001, 0), (0.15, 0), (0.15, 0.08), (0.001, 0.1)], 32).scaled(size, size, size).at(x, y + 0.4 * size, 0.27), lid)


def stove(stage, x):
    """A hearth of round stones, and what bubbles in it."""
    stone = plain("#8d6f96", 0.8, 0.35, (4, 4, 4))
    for n, turn in enumerate(np.linspace(0, np.pi, 9)):
        rock = ball((0, 0, 0), 0.3, (1.1, 0.9, 0.9))
        stage.add(fire(rock, (-0.4, -0.4, -0.4), (0.4, 0.4, 0.4), 0.06, 400).turned(z=turn).at(x + 1.25 * np.cos(turn), FLOOR + 1.35 + 1.1 * np.sin(turn), 0.25), stone)
    for side in (-1, 1):
        for n in range(3):
            stage.add(fire(ball((0, 0, 0), 0.32, (1, 0.85, 0.9)), (-0.4, -0.4, -0.4), (0.4, 0.4, 0.4), 0.06, 400).at(x + 1.28 * side, FLOOR + 0.2 + 0.5 * n, 0.25), stone)
    stage.add(box(2.4, 2.3, 0.4).at(x, FLOOR + 1.15, 0.06), plain("#2a0f1c", 0.9))
    iron = metal("#39333f", 0.45)
    stage.add(lathe([(0.001, 0), (0.35, 0.02), (0.58, 0.2), (0.62, 0.45), (0.5, 0.68), (0.56, 0.74), (0.5, 0.74), (0.44, 0.66), (0.001, 0.6)], 48).at(x, FLOOR + 0.62, 0.75), iron)
    stage.add(lathe([(0.001, 0), (0.46, 0)], 40, capped=False).at(x, FLOOR + 1.27, 0.75), glow("#b6ff5a", 3))
    for dx, dy, size in ((-0.2, 0.03, 0.12), (0.12, 0.05, 0.15), (0.3, 0.02, 0.08)):
        stage.add(sphere(size, 20).at(x + dx, FLOOR + 1.27 + dy, 0.8), plain("#a5f052", 0.1, lit=0.8, coat=1.0))
    for dx, tall in ((-0.4, 0.5), (-0.15, 0.75), (0.12, 0.6), (0.38, 0.45)):
        flame = lathe([(0.001, 0), (0.13, 0.1), (0.1, 0.25 * tall + 0.1), (0.001, tall)], 20)
        stage.add(flame.at(x + dx, FLOOR + 0.05, 0.7), glow("#ff8a1f", 7))
    stage.bulb((x, FLOOR + 0.5, 1.3), 90, "#ff8a3a", 0.3)
    stage.bulb((x, FLOOR + 1.9, 1.0), 35, "#c8ff7a", 0.3)


def window(stage, x, y):
    stage.add(lathe([(0.001, 0), (0.85, 0)], 64, capped=False).turned(x=np.pi / 2).at(x, y, 0.03), plain("#1c2a6e", 0.4, lit=0.9))
    stage.add(hoop(0.82, 0.98, 0.22, 64, 0.03).turned(x=np.pi / 2).at(x, y, 0.1), wood("#7a4a22", "#b87a3e"))
    for turn in (0, np.pi / 2):
        stage.add(box(1.7, 0.07, 0.1).turned(z=turn).at(x, y, 0.09), wood("#7a4a22", "#b87a3e"))
    stage.add(sphere(0.09, 20).at(x, y, 0.12), metal("#c98a34", 0.3))
    stage.add(sphere(0.24, 30).scaled(1, 1, 0.1).at(x + 0.32, y + 0.3, 0.05), glow("#fff2c0", 2.5))
    for dx, dy in ((-0.5, 0.4), (-0.3, -0.3), (0.4, -0.4), (-0.6, -0.1), (0.1, 0.6)):
        stage.add(sphere(0.025, 10).at(x + dx, y + dy, 0.05), glow("#ffffff", 4))


def aunt(stage, x, y, colour, horns):
    """One of the family, in oils."""
    picture_frame(stage, x, y, 0.05, 0.95, 1.15, ("#3c6b78", "#3c6b78", "#3c6b78"), 0.0)
    head = melt(0.08, ball((0, 0, 0), 0.3, (1.1, 0.95, 0.3)), ball((0, -0.42, 0), 0.36, (1.1, 0.8, 0.25)))
    stage.add(fire(head, (-0.45, -0.56, -0.2), (0.45, 0.35, 0.2), 0.025, 3000).at(x, y + 0.02, 0.08), plain(colour, 0.8, 0.3, (30, 9, 30)))
    for side in (-1, 1):
        stage.add(sphere(0.085, 20).scaled(1, 1, 0.4).at(x + 0.12 * side, y + 0.08, 0.17), plain("#ffffff", 0.3))
        stage.add(sphere(0.04, 14).scaled(1, 1, 0.5).at(x + 0.11 * side, y + 0.07, 0.205), plain("#1a0c22", 0.2))
        stage.add(tube([(x + 0.2 * side, y + 0.24, 0.1), (x + (0.2 + horns) * side, y + 0.42, 0.1)], [0.05, 0.01], 10), plain("#ffd27a", 0.5))
    smile = [(x + 0.15 * np.sin(a), y - 0.03 - 0.1 * np.cos(a), 0.185) for a in np.linspace(-1.2, 1.2, 9)]
    stage.add(tube(smile, 0.014, 8), plain("#4a1030", 0.5))


class DiningRoom:
    def save(self, folder, name):
        stage = empty_stage()
        timber = wood("#5a2e16", "#9a5c2c", (1.2, 14, 14), 0.35, 0.5)
        stage.add(box(18, 8, 0.1).at(0, 1, -0.05), plain("#523366", 0.85, 0.1))
        stripe = plain("#64407a", 0.85)
        for n in range(-13, 14):
            stage.add(box(0.3, 6, 0.02).at(0.66 * n, 2, 0.01), stripe)
        for n in range(-7, 8):
            stage.add(box(1.08, 1.15, 0.1, 0.04).at(1.16 * n, FLOOR + 0.72, 0.04), timber)
        stage.add(box(18, 0.14, 0.2, 0.03).at(0, FLOOR + 1.4, 0.08), timber)
        stage.add(box(18, 0.1, 8).at(0, FLOOR - 0.05, 4), laid(("#b98a9a", "#96687f"), "#6e4660", (0.8, 0.8), (np.pi / 2, 0, 0), 0.03, rough=0.4))
        stove(stage, -3.15)
        window(stage, -0.55, 1.05)
        aunt(stage, 1.15, 1.1, "#58c9a5", 0.12)
        aunt(stage, -3.15, 1.42, "#ffa24d", -0.06)
        lid = wood("#c98a4a", "#e8b877")
        for row, y in enumerate((0.15, 1.2)):
            shelf(stage, 3.3, y, 2.7, timber)
            for n in range(5):
                size = 0.8 + 0.35 * ((3 * n + row) % 4) / 3
                jar(stage, 2.25 + 0.52 * n, y + 0.05, size, JARS[(n + 2 * row) % 6], lid)
        stage.lamp((-2, 5, 6), (0, 0, 0), 420, "#ffd9b0", 4)
        stage.lamp((6, 2, 5), (2, 0, 0), 130, "#d9a0ff", 4)
        stage.sky("#b98cff", 0.18)
        stage.camera((0, 0.1, 9.4), (0, 0.1, 0), lens=40)
        photograph(stage, folder / f"{name}.webp", SIZE, rays=48, bounces=2, rounds=4, look="High Contrast", bloom=0.25, quality=80)
        return f"{SIZE[0]} x {SIZE[1]}"


def make():
    return DiningRoom()
