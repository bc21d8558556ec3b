"""Dezedor's parts, each about one unit across around the middle, looking along +z. None of them is gory."""
import numpy as np

from workshop.clay import ball, carve, fire_finely, limb, melt
from workshop.maths import noise, ramp
from workshop.paints import plain

INK, CREAM, MINT, NAIL = "#1c1626", "#ffedc4", "#5fdcaa", "#fff3d6"
STEP = 0.016
#: Pictures of toys may be brighter than life.
VIVID = ("-modulate", "103,138")


def _eyes(stage, place, *spots, size=0.055):
    for x, y, z in spots:
        _put(stage, place, ball((x, y, z), size, (0.8, 1.15, 0.6)), INK, rough=0.15, coat=1.0)
        _put(stage, place, ball((x - 0.016, y + 0.024, z + 0.7 * size), 0.3 * size), "#ffffff", lit=0.6)


def _smile(stage, place, x, y, z, wide=0.1):
    turns = np.linspace(np.pi * 1.15, np.pi * 1.85, 7)
    path = [(x + wide * np.cos(a), y + wide * np.sin(a) + 0.5 * wide, z) for a in turns]
    _put(stage, place, melt(0.01, *(limb(a, b, 0.018) for a, b in zip(path, path[1:]))), INK, rough=0.3)


def _put(stage, place, body, paint, low=-0.75, high=0.75, lit=0.0, **finish):
    shape = fire_finely(body, (low, low, -0.5), (high, high, 0.6), STEP)
    paint = plain(paint, 0.05) if isinstance(paint, str) else paint
    finish = {"rough": 0.32, "coat": 0.7, "flesh": 0.05} | finish
    return stage.add_painted(shape.then(place), paint, "part", **finish)


def brain(stage, place):
    halves = melt(0.03, ball((0, 0.2, 0), 0.3, (1.5, 0.86, 0.95)), ball((0, -0.2, 0), 0.3, (1.5, 0.86, 0.95)))

    def folded(points):
        bent = points * (1, 1, 0.7) + 0.06 * np.sin(9 * points[:, [1, 2, 0]])
        folds = ramp(0.11, 0, np.abs(noise(bent * 5.2 + 3.3) - 0.5)) + ramp(0.11, 0, np.abs(noise(bent * 4.4 + 9.1) - 0.5))
        return halves(points) + 0.034 * np.minimum(folds, 1) - 0.012

    _put(stage, place, folded, "#ff8fb4", flesh=0.12)


def heart(stage, place):
    body = melt(
        0.09, ball((-0.19, 0.15, 0), 0.27, (1, 1, 0.85)), ball((0.19, 0.15, 0), 0.27, (1, 1, 0.85)),
        limb((0, 0.05, 0), (0, -0.34, 0), 0.27, 0.07),
    )
    _put(stage, place, body, "#f0273f", rough=0.2)
    _put(stage, place, melt(0.03, limb((0.02, 0.3, 0), (0.05, 0.5, 0.02), 0.08), limb((0.05, 0.5, 0.02), (0.2, 0.53, 0.02), 0.07)), "#ff7d7d")
    _eyes(stage, place, (-0.11, 0.08, 0.235), (0.11, 0.08, 0.235))
    _smile(stage, place, 0, -0.07, 0.235)


def lungs(stage, place):
    for side in (-1, 1):
        lobe = melt(
            0.12, ball((side * 0.25, 0.08, 0), 0.2, (0.95, 1.35, 1)), ball((side * 0.29, -0.2, 0), 0.22, (1, 1.05, 1))
        )
        _put(stage, place, lobe, "#ff8fa6")
    pipe = melt(
        0.04, limb((0, 0.54, 0.02), (0, 0.2, 0.05), 0.065),
        limb((0, 0.2, 0.05), (-0.15, 0.06, 0.1), 0.05), limb((0, 0.2, 0.05), (0.15, 0.06, 0.1), 0.05),
    )
    rings = lambda points: pipe(points) - 0.012 * np.sin(70 * points[:, 1])
    _put(stage, place, rings, "#fff0dc")


def kidney(stage, place):
    for side in (-1, 1):
        bean = carve(ball((side * 0.25, 0, 0), 0.25, (0.85, 1.6, 0.95)), ball((side * 0.02, 0, 0), 0.13, (1, 1.1, 3)), 0.1)
        _put(stage, place, bean, "#c23a6b")
    _put(stage, place, melt(0.03, limb((0.1, 0.02, 0), (0.03, -0.2, 0), 0.04), limb((0.03, -0.2, 0), (0.03, -0.5, 0), 0.04)), "#ffd27a")
    _put(stage, place, melt(0.03, limb((-0.1, 0.02, 0), (-0.03, -0.2, 0), 0.04), limb((-0.03, -0.2, 0), (-0.03, -0.5, 0), 0.04)), "#ffd27a")


def liver(stage, place):
    body = melt(0.16, ball((-0.18, 0.06, 0), 0.34, (1, 0.95, 0.75)), ball((0.2, 0.12, 0), 0.22, (1.3, 0.8, 0.8)), ball((-0.2, -0.2, 0), 0.2))
    _put(stage, place, body, "#b4502a", rough=0.2)
    _put(stage, place, ball((0.08, -0.22, 0.06), 0.1, (0.8, 1.3, 0.9)), "#8fc74a")
    _eyes(stage, place, (-0.26, 0.1, 0.235), (-0.06, 0.1, 0.235))
    _smile(stage, place, -0.16, -0.04, 0.245, 0.08)


def wishbone(stage, place):
    arms = melt(
        0.06,
        *(
            piece
            for side in (-1, 1)
            for piece in (
                limb((0, 0.32, 0), (side * 0.2, 0.02, 0.03), 0.075, 0.07),
                limb((side * 0.2, 0.02, 0.03), (side * 0.27, -0.38, 0), 0.07, 0.06),
                ball((side * 0.28, -0.42, 0), 0.1),
            )
        ),
        limb((0, 0.28, 0), (0, 0.47, 0), 0.1, 0.12),
    )
    _put(stage, place, arms, CREAM)


def tooth(stage, place):
    body = melt(
        0.1, ball((0, 0.14, 0), 0.33, (1.1, 0.85, 0.8)), limb((-0.19, 0.02, 0), (-0.2, -0.4, 0), 0.15, 0.07),
        limb((0.19, 0.02, 0), (0.2, -0.4, 0), 0.15, 0.07),
    )
    body = carve(body, ball((0, 0.5, 0.05), 0.13), 0.12)
    _put(stage, place, body, "#ffffff", rough=0.15, coat=1.0)
    _eyes(stage, place, (-0.13, 0.13, 0.25), (0.13, 0.13, 0.25))
    _smile(stage, place, 0, -0.03, 0.265)


def funny_bone(stage, place):
    shaft = limb((-0.28, -0.18, 0), (0.28, 0.18, 0), 0.135)
    knobs = [ball((side * 0.33 + a, side * 0.21 + b, 0), 0.165) for side in (-1, 1) for a, b in ((-0.08, 0.12), (0.08, -0.12))]
    _put(stage, place, melt(0.07, shaft, *knobs), CREAM)
    _eyes(stage, place, (-0.09, 0.04, 0.125), (0.1, 0.1, 0.125), size=0.045)
    _smile(stage, place, 0.03, -0.05, 0.125, 0.075)


def finger(stage, place):
    body = melt(0.08, limb((0, -0.36, 0), (0, 0.3, 0.03), 0.2, 0.19), ball((0, -0.02, 0.01), 0.215))
    creased = lambda points: body(points) + 0.018 * (
        ramp(0.03, 0, np.abs(points[:, 1] + 0.06)) + ramp(0.03, 0, np.abs(points[:, 1] - 0.02))
    ) * ramp(0, 0.1, points[:, 2])
    _put(stage, place, creased, MINT)
    _put(stage, place, ball((0, 0.33, 0.165), 0.125, (0.95, 1.2, 0.5)), NAIL, rough=0.1, coat=1.0)


def kneecap(stage, place):
    body = melt(0.1, ball((0, 0.03, 0), 0.4, (1, 1.05, 0.6)), ball((0, -0.3, 0), 0.17, (1, 1, 0.8)))
    _put(stage, place, body, CREAM)
    _eyes(stage, place, (-0.13, 0.08, 0.225), (0.13, 0.08, 0.225))
    _smile(stage, place, 0, -0.06, 0.24)


def toe(stage, place):
    body = melt(0.1, limb((0, -0.3, -0.02), (0, 0.08, 0), 0.25, 0.27), ball((0, 0.18, 0.02), 0.32, (1, 0.95, 0.9)))
    _put(stage, place, body, MINT)
    _put(stage, place, ball((0, 0.26, 0.25), 0.19, (1.05, 1, 0.4)), NAIL, rough=0.1, coat=1.0)


#: By the name of their pictures.
ALL = {
    "brain": brain, "heart": heart, "lungs": lungs, "liver": liver, "kidney": kidney, "wishbone": wishbone,
    "tooth": tooth, "funny-bone": funny_bone, "finger": finger, "kneecap": kneecap, "toe": toe,
}
