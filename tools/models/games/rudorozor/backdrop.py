"""The study's wall at night: a great window with the moon in it, between shelves full of books and bottles."""
import numpy as np
from mathutils import Matrix

from studio.materials import glow, laid, metal, plain, various, wood
from studio.photograph import photograph
from studio.stage import empty_stage
from workshop.shapes import beam, box, hoop, lathe, prism, sphere, tube

SIZE = (1536, 576)
WIDE, HIGH, BACK = 19.2, 7.2, 0.0
SPINES = ("#7a2430", "#24506e", "#2f6b45", "#8a6422", "#51307e", "#3a3f6e", "#8a4426", "#c9b78a")


class Photograph:
    def save(self, folder, name):
        stage = empty_stage()
        build(stage)
        # From far off, so that shelves at the side are seen from the front too.
        camera = stage.camera((0, HIGH / 2, 40), (0, HIGH / 2, BACK))
        camera.data.type, camera.data.ortho_scale = "ORTHO", WIDE
        photograph(stage, folder / f"{name}.webp", SIZE, rays=32, bounces=2, bloom=0.06, exposure=0.1, quality=78)
        return "%d x %d" % SIZE


def lancet(stage, x, width, foot, head, glass, frame):
    """A pointed window."""
    half = width / 2
    left = [(half * 2 * np.cos(a) - half, head + half * 2 * np.sin(a)) for a in np.linspace(0, np.pi / 3, 8)]
    outline = [(-half, foot), (half, foot), *left, *[(-px, py) for px, py in left[-2::-1]]]
    stage.add(prism(outline, 0.04).at(x, 0, BACK + 0.02), glass)
    rim = [(x + px, py, BACK + 0.1) for px, py in [*outline, outline[0]]]
    stage.add(tube(rim, 0.1, 8), frame)
    for y in np.arange(foot + 0.7, head + 0.3, 0.7):
        stage.add(box(width, 0.035, 0.04).at(x, y, BACK + 0.08), frame)
    stage.add(box(0.035, head - foot + 0.8, 0.04).at(x, (head + foot + 0.8) / 2, BACK + 0.08), frame)


def window(stage):
    stone = plain("#7c7392", 0.8, 0.4)
    night = glow("#2747a8", 0.75)
    for x, width, head in ((-1.9, 1.5, 3.9), (0, 1.8, 4.5), (1.9, 1.5, 3.9)):
        lancet(stage, x, width, 1.5, head, night, stone)
    stage.add(sphere(0.4, 30).scaled(1, 1, 0.1).at(-1.95, 3.0, BACK + 0.07), glow("#fff3cf", 2.4))
    luck = np.random.default_rng(8)
    for _ in range(60):
        x, y = luck.uniform(-2.5, 2.5), luck.uniform(2.6, 5.4)
        stage.add(sphere(luck.uniform(0.012, 0.028), 6).at(x, y, BACK + 0.06), glow("#e6ecff", 4))
    hills = [(-2.7, 1.5), (2.7, 1.5)] + [(x, 2.3 + 0.35 * np.sin(1.9 * x) + 0.2 * np.sin(4.3 * x + 1)) for x in np.linspace(2.7, -2.7, 30)]
    stage.add(prism(hills, 0.02).at(0, 0, BACK + 0.055), glow("#121c4e", 0.6))
    stage.add(box(6.3, 0.2, 0.7, 0.03).at(0, 1.42, BACK + 0.3), stone)


def bookcase(stage, x, width, luck):
    oak = wood("#1f0f0a", "#5c3320", (14, 1.5, 14), 0.45, 0.3)
    top = 5.6
    stage.add(box(width, top, 0.06).at(x, top / 2, BACK + 0.02), plain("#150a10", 0.9))
    for side in (-1, 1):
        stage.add(box(0.16, top + 0.1, 0.62, 0.02).at(x + side * width / 2, top / 2, BACK + 0.3), oak)
    stage.add(box(width + 0.4, 0.22, 0.76, 0.04).at(x, top + 0.1, BACK + 0.34), oak)
    leather = various(*SPINES)
    book = None
    for shelf in range(6):
        y = 0.25 + 0.9 * shelf
        stage.add(box(width, 0.08, 0.58, 0.01).at(x, y, BACK + 0.3), oak)
        at = x - width / 2 + 0.14
        while at < x + width / 2 - 0.2:
            if luck.random() < 0.09:
                bottle(stage, at + 0.14, y + 0.04, luck)
                at += 0.36
                continue
            thick, tall = luck.uniform(0.07, 0.15), luck.uniform(0.5, 0.76)
            lean = luck.uniform(-0.04, 0.04)
            place = np.array(Matrix.Translation((at + thick / 2, y + 0.04 + tall / 2, BACK + 0.32))) @ np.array(Matrix.Rotation(lean, 4, "Z")) @ np.diag([thick, tall, 0.36, 1])
            if book is None:
                book = stage.add(box(1, 1, 1, 0.03).then(place), leather, name="book")
            else:
                stage.again(book, place)
            if luck.random() < 0.35:
                stage.add(box(thick * 1.02, 0.03, 0.01).at(at + thick / 2, y + 0.04 + 0.8 * tall, BACK + 0.51), metal("#e0aa3c", 0.35))
            at += thick + 0.008


def bottle(stage, x, y, luck):
    colour = ("#39e08a", "#ff5fb8", "#4fb4ff", "#ffb03a")[luck.integers(4)]
    shape = lathe([(0.001, 0), (0.1, 0.01), (0.13, 0.12), (0.1, 0.24), (0.035, 0.31), (0.035, 0.42), (0.05, 0.44), (0.001, 0.44)], 18)
    stage.add(shape.at(x, y, BACK + 0.36), glow(colour, 0.9))
    stage.bulb((x, y + 0.2, BACK + 0.6), 2.5, colour, 0.08)


def build(stage):
    stone = laid(("#5d5476", "#483f60"), "#1d1730", (0.9, 0.42), joint_width=0.02, rough=0.85, bump=0.8)
    stage.add(box(WIDE + 4, HIGH + 1, 0.1).at(0, HIGH / 2, BACK - 0.06), stone)
    window(stage)
    luck = np.random.default_rng(3)
    for x in (-4.75, 4.75, -8.05, 8.05):
        bookcase(stage, x, 2.7, luck)
    beams = wood("#1a0c08", "#4a2a1a", (1.2, 12, 12))
    stage.add(box(WIDE + 4, 0.34, 0.5, 0.04).at(0, 6.5, BACK + 0.4), beams)
    for x in (-6.4, -3.1, 3.1, 6.4):
        stage.add(box(0.34, HIGH, 0.4, 0.04).at(x, HIGH / 2, BACK + 0.25), beams)
        # A torch on each post.
        stage.add(beam((x, 3.5, BACK + 0.5), (x, 3.9, BACK + 0.66), 0.09, 0.09), metal("#3a3340", 0.4))
        stage.add(sphere(0.11, 14).scaled(0.8, 1.9, 0.8).at(x, 4.1, BACK + 0.68), glow("#ff9a35", 8))
        stage.bulb((x, 4.15, BACK + 1.1), 95, "#ff9240", 0.15)
    # Planets on threads.
    for x, y, radius, colour in ((-2.5, 5.75, 0.2, "#d9673a"), (2.55, 5.85, 0.16, "#4aa0c8"), (-0.95, 5.95, 0.12, "#e0c05a")):
        stage.add(sphere(radius, 20).at(x, y, BACK + 0.9), plain(colour, 0.4, 0.3, coat=0.5))
        stage.add(beam((x, y, BACK + 0.9), (x, HIGH, BACK + 0.9), 0.012, 0.012), plain("#b9a77a"))
    ring = hoop(0.27, 0.36, 0.012, 30).turned(x=0.4, z=0.3).at(-2.5, 5.75, BACK + 0.9)
    stage.add(ring, metal("#e0c27a", 0.4))
    stage.lamp((0, 3.6, 7), (0, 3, BACK), 420, "#8f9dff", 9, 3)
    stage.sky("#141030", 0.5)


def make():
    return Photograph()
