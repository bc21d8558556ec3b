"""Things that stand and hang in rooms. Sizes are metres."""
import numpy as np
from mathutils import Matrix

from workshop.clay import ball, fire, limb, melt
from workshop.shapes import beam as bar
from workshop.shapes import box, hoop, lathe, prism, sphere, tube

from .materials import beam, glass, glow, metal, plain, wood


def pendant(stage, x, y, z, colour="#1c6b4a", light="#ffc37a", watts=30, size=0.24, ceiling=3.2):
    shade = lathe(
        [(0.03, 0.2), (0.05, 0.19), (size, 0.02), (size, 0), (size - 0.012, 0), (0.045, 0.175)], 48, capped=False
    )
    stage.add(shade.at(x, y, z), plain(colour, 0.2, coat=0.8))
    stage.add(sphere(0.055, 20).at(x, y + 0.06, z), glow(light, 25))
    stage.add(bar((x, y + 0.2, z), (x, ceiling, z), 0.012, 0.012), plain("#111111"))
    stage.bulb((x, y + 0.015, z), watts, light, 0.06)


def table(stage, x, z, top=None, radius=0.36, height=0.74):
    top = top or wood("#4a2411", "#8f5427", (6, 1, 6), 0.25, 0.7)
    iron = metal("#2a2a2c", 0.4)
    stage.add(
        lathe([(0.001, 0), (radius, 0), (radius + 0.012, 0.015), (radius, 0.035), (0.001, 0.035)], 64).at(x, height, z),
        top,
    )
    stage.add(
        lathe([(0.2, 0), (0.2, 0.02), (0.05, 0.06), (0.03, 0.12), (0.03, height - 0.05), (0.09, height)], 32).at(
            x, 0, z
        ),
        iron,
    )


def stool(stage, x, z, seat="#8c1f26", height=0.62):
    stage.add(
        lathe([(0.001, 0), (0.165, 0), (0.18, 0.03), (0.17, 0.065), (0.001, 0.08)], 48).at(x, height, z),
        plain(seat, 0.35, coat=0.4),
    )
    legs = wood("#3a1c0d", "#7a431d", (8, 1, 8))
    for turn in np.pi / 4 + np.arange(4) * np.pi / 2:
        foot, head = 0.19, 0.12
        stage.add(
            bar(
                (x + foot * np.sin(turn), 0, z + foot * np.cos(turn)),
                (x + head * np.sin(turn), height, z + head * np.cos(turn)),
                0.032,
                0.032,
                0.006,
            ),
            legs,
        )
    stage.add(hoop(0.15, 0.17, 0.02, 32).at(x, 0.25, z), legs)


def pint(stage, x, y, z, beer="#c9701a", fill=0.125):
    stage.add(
        lathe([(0.001, 0.004), (0.029, 0.004), (0.038, fill), (0.001, fill)], 32).at(x, y, z),
        plain(beer, 0.1, coat=1.0),
    )
    stage.add(
        lathe([(0.001, fill), (0.0385, fill), (0.039, fill + 0.016), (0.001, fill + 0.02)], 32).at(x, y, z),
        plain("#fff4dc", 0.8),
    )
    stage.add(
        lathe([(0.031, 0), (0.042, 0.152), (0.0405, 0.152), (0.0302, 0.006)], 32, capped=False).at(x, y, z),
        glass("#ffffff"),
    )


def picture_frame(stage, x, y, z, width, height, colours, luck, frame=None):
    """A dark little landscape in a gilt frame."""
    stage.add(box(width + 0.07, height + 0.07, 0.03, 0.008).at(x, y, z), frame or metal("#a87a34", 0.35))
    stage.add(box(width, height, 0.034).at(x, y, z), plain(colours[0], 0.5, coat=0.5))
    hills = (
        [(-width / 2, -height / 2)]
        + [(t * width / 2, height * (0.08 * np.sin(3 * t + luck) - 0.08)) for t in np.linspace(-1, 1, 14)]
        + [(width / 2, -height / 2)]
    )
    stage.add(prism(hills, 0.037).at(x, y, z), plain(colours[1], 0.5, coat=0.5))
    stage.add(
        lathe([(0.001, 0), (0.1 * height, 0), (0.1 * height, 0.004), (0.001, 0.004)], 24)
        .turned(x=np.pi / 2)
        .at(x + 0.2 * width * np.sin(luck * 5), y + 0.22 * height, z + 0.0195),
        plain(colours[2], 0.6),
    )


def chair(stage, x, z, turn=0.0, colour="#7a2b20"):
    """Stackable, with a tube frame."""
    steel, cloth = metal("#8f959c", 0.3), plain(colour, 0.7)
    place = np.array(Matrix.Translation((x, 0, z)) @ Matrix.Rotation(turn, 4, "Y"))
    stage.add(box(0.42, 0.04, 0.4, 0.012).at(y=0.45).then(place), cloth)
    stage.add(box(0.42, 0.3, 0.03, 0.012).turned(x=-0.15).at(0, 0.78, -0.21).then(place), cloth)
    for side in (-0.2, 0.2):
        stage.add(
            tube([(side, 0, 0.2), (side, 0.45, 0.17), (side, 0.45, -0.17), (side, 0.93, -0.24)], 0.011, 8).then(place),
            steel,
        )
        stage.add(tube([(side, 0, -0.22), (side, 0.45, -0.15)], 0.011, 8).then(place), steel)


def bunting(stage, start, end, sag=0.5, colours=("#c9202e", "#f4ead2", "#1f55b8", "#f0b32a"), flags=18, size=0.2):
    start, end = np.array(start, dtype=float), np.array(end, dtype=float)
    places = [start + (end - start) * t - (0, 4 * sag * t * (1 - t), 0) for t in np.linspace(0, 1, flags + 1)]
    stage.add(tube(places, 0.006, 6), plain("#efe6d2"))
    cloths = [plain(colour, 0.85, sheen=0.5) for colour in colours]
    for n, (a, b) in enumerate(zip(places, places[1:])):
        turn = np.arctan2(a[2] - b[2], b[0] - a[0])
        flag = (
            prism([(-0.42 * size, 0), (0, -size), (0.42 * size, 0)], 0.004)
            .turned(x=0.15 * np.sin(n * 1.7))
            .turned(z=np.arctan2(b[1] - a[1], np.hypot(b[0] - a[0], b[2] - a[2])))
        )
        stage.add(flag.turned(y=turn).at(*((a + b) / 2)), cloths[n % len(cloths)])


def ray(stage, at, towards, length, width, colour, strength=1.0, narrow=0.06):
    """A visible beam from a lamp."""
    at, towards = np.array(at, dtype=float), np.array(towards, dtype=float)
    way = (towards - at) / np.linalg.norm(towards - at)
    across = np.cross(way, (0.3, 0.1, 0.9))
    across /= np.linalg.norm(across)
    place = np.eye(4)
    place[:3, 0], place[:3, 1], place[:3, 2], place[:3, 3] = across, -way, np.cross(across, -way), at
    cone = lathe([(narrow, 0), (width, -length)], 48, capped=False)
    thing = stage.add(cone.then(place), beam(colour, strength, length), name="ray")
    thing.visible_shadow = thing.visible_diffuse = thing.visible_glossy = False


def sleeping_dog(stage, x, z, turn=0.0, colour="#8a5a2c", size=1.0):
    body = melt(
        0.06,
        ball((0, 0.13, 0), 0.16, (1.45, 0.8, 0.95)),
        ball((-0.17, 0.12, 0.03), 0.13, (1, 0.85, 1.05)),
        ball((0.16, 0.13, 0.06), 0.1),
    )
    head = melt(
        0.03, ball((0.26, 0.12, 0.14), 0.085, (1, 0.9, 1)), limb((0.29, 0.09, 0.19), (0.32, 0.065, 0.25), 0.045, 0.035)
    )
    ears = melt(
        0.01,
        limb((0.2, 0.16, 0.17), (0.2, 0.07, 0.22), 0.032, 0.022),
        limb((0.32, 0.17, 0.1), (0.37, 0.08, 0.12), 0.032, 0.022),
    )
    legs = melt(
        0.03,
        limb((0.15, 0.05, 0.1), (0.3, 0.035, 0.2), 0.04, 0.035),
        limb((-0.2, 0.05, 0.1), (-0.02, 0.035, 0.2), 0.045, 0.032),
    )
    tail = limb((-0.3, 0.08, 0.0), (-0.24, 0.03, 0.2), 0.03, 0.018)
    shape = fire(melt(0.025, body, head, ears, legs, tail), (-0.45, -0.02, -0.25), (0.5, 0.34, 0.36), 0.01, 10**6)
    place = np.array(Matrix.Translation((x, 0, z)) @ Matrix.Rotation(turn, 4, "Y") @ Matrix.Scale(size, 4))
    stage.add(shape.then(place), plain(colour, 0.9, 0.4, (30, 9, 30), sheen=0.6))
    stage.add(sphere(0.019, 16).at(0.333, 0.085, 0.278).then(place), plain("#15100e", 0.2))
