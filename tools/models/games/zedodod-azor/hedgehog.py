"""A plump hedgehog in a bobble hat, which each player's own colour dyes. The hat is a mesh of its own, so it can fly off."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.paints import plain, tinted
from workshop.pictures import rgb
from workshop.shapes import box, lathe, sphere

FUR, PALE, PAW = "#b98352", "#ffe9c4", "#e2a877"
SPINES = 230
EYE, PUPIL, SHINE = plain("#ffffff", 0), plain("#1c1210", 0), plain("#ffffff", 0)
#: The coat covers what lies behind this plane, which leans back over the brow.
PART_Z, PART_LEAN = 0.1, 0.22


def fur(s):
    """A pale face and belly with rosy cheeks, brown towards the coat."""
    soft = clouds(s.at * 17, 3)
    front = ramp(-0.04, 0.1, s.at[:, 2] - 0.3 * np.abs(s.at[:, 0]) + 0.05 * soft)
    colour = mix(rgb(FUR), rgb(PALE), front) * (0.93 + 0.12 * soft)[:, None]
    cheek = np.hypot(np.abs(s.at[:, 0]) - 0.19, s.at[:, 1] - 0.6)
    return mix(colour, rgb("#ff8f7a"), 0.6 * ramp(0.075, 0.03, cheek) * (s.at[:, 2] > 0))


def spine(s):
    """Dark at the root, with a pale tip."""
    up = s.local[:, 1]
    colour = mix(rgb("#4a2c1c"), rgb("#8a5a36"), ramp(0.02, 0.1, up))
    return mix(colour, rgb("#f0d2a0"), ramp(0.13, 0.17, up))


def knit(s):
    ribs = np.abs(np.sin(13 * np.arctan2(s.local[:, 0], s.local[:, 2])))
    return plain("#f6f6f6", 0.05, 30)(s) * (0.7 + 0.32 * ramp(0.04, 0.5, ribs))[:, None]


def brim(s):
    ribs = np.abs(np.sin(20 * np.arctan2(s.local[:, 0], s.local[:, 2])))
    return plain("#ffffff", 0.03, 30)(s) * (0.84 + 0.2 * ramp(0.04, 0.4, ribs))[:, None]


def coat(body):
    """Evenly over the back by the golden angle, each lying a little towards the tail."""
    middle = np.array([0, 0.48, -0.03])
    for index in range(SPINES):
        up = 1 - 2 * (index + 0.5) / SPINES
        turn = 2.39996 * index
        way = np.array([np.sqrt(1 - up * up) * np.sin(turn), up, np.sqrt(1 - up * up) * np.cos(turn)])
        reach = np.linspace(0.15, 0.7, 240)
        outside = body((middle + reach[:, None] * way).astype(np.float32)) > 0
        spot = middle + (reach[np.argmax(outside)] - 0.02) * way
        if spot[2] > PART_Z - PART_LEAN * (spot[1] - 0.5) or spot[1] < 0.14:
            continue
        lie = way + np.array([0, 0.06, -0.2])
        lie /= np.linalg.norm(lie)
        if spot[1] + 0.16 * lie[1] > 0.78 + 0.2 * spot[2]:
            continue  # Under the hat.
        size = 0.85 + 0.35 * float(noise(spot[None] * 40)[0])
        prick = lathe([(0.04, 0), (0.03, 0.07), (0, 0.2)], 5, capped=False).scaled(size, size, size)
        # Turned from +y onto its way.
        yield prick.turned(x=float(np.arccos(lie[1]))).turned(y=float(np.arctan2(lie[0], lie[2]))).at(*spot)


def make():
    model = Model(picture_px=768, shade_reach=0.1, unseen=())
    body = melt(
        0.12,
        ball((0, 0.33, -0.02), 0.3, (1.02, 0.98, 0.98)),
        ball((0, 0.67, 0.02), 0.285, (1.08, 0.92, 0.98)),
    )
    head = melt(0.07, body, limb((0, 0.62, 0.2), (0, 0.62, 0.36), 0.115, 0.06))
    model.add(fur, fire(head, (-0.42, -0.02, -0.42), (0.42, 1.02, 0.5), 0.022, 1200))
    for prick in coat(body):
        model.add(spine, prick, detail=0.55)

    model.add(plain("#2a1a18", 0), sphere(0.06, 12).scaled(1.15, 0.9, 0.85).at(0, 0.648, 0.415))
    model.add(SHINE, sphere(0.014, 6).at(-0.018, 0.675, 0.455))
    # An open mouth, with a tooth or two.
    mouth = melt(0.02, ball((0, 0.515, 0.262), 0.085, (1.15, 0.72, 0.5)))
    model.add(plain("#8a2f2a", 0), fire(mouth, (-0.12, 0.43, 0.2), (0.12, 0.6, 0.33), 0.016, 150), detail=0.8)
    model.add(plain("#ffffff", 0), box(0.052, 0.034, 0.02, 0.006).at(0, 0.551, 0.302))
    model.add(plain("#ff8f86", 0), sphere(0.045, 8).scaled(1.1, 0.5, 0.6).at(0, 0.478, 0.288))

    for sign in (-1, 1):
        model.add(EYE, sphere(0.088, 14).scaled(0.92, 1.2, 0.6).at(0.115 * sign, 0.745, 0.243))
        model.add(PUPIL, sphere(0.054, 12).scaled(0.95, 1.25, 0.5).at(0.1 * sign, 0.738, 0.285))
        model.add(SHINE, sphere(0.018, 8).at(0.085 * sign + 0.012, 0.772, 0.31))
        ear = melt(0.03, ball((0.285 * sign, 0.79, 0.06), 0.085, (0.85, 1, 0.45)))
        model.add(plain(PAW, 0.1), fire(ear, (0.285 * sign - 0.12, 0.66, -0.04), (0.285 * sign + 0.12, 0.92, 0.16), 0.02, 110))
        arm = melt(0.04, limb((0.25 * sign, 0.42, 0.1), (0.3 * sign, 0.31, 0.22), 0.06, 0.05), ball((0.3 * sign, 0.3, 0.24), 0.062))
        model.add(plain(PAW, 0.1), fire(arm, (0.3 * sign - 0.16, 0.2, 0), (0.3 * sign + 0.13, 0.52, 0.34), 0.02, 150))
        foot = ball((0.15 * sign, 0.045, 0.16), 0.085, (1, 0.6, 1.5))
        model.add(plain(PAW, 0.1), fire(foot, (0.15 * sign - 0.1, -0.03, 0), (0.15 * sign + 0.1, 0.12, 0.32), 0.02, 110))

    # Pushed back a little, so that the face is seen from above.
    def wear(paint, shape):
        model.add(paint, shape.turned(x=-0.2).at(0, 0.845, -0.01), node="hat", detail=1.1)

    wear(tinted(knit), lathe([(0.285, 0.0), (0.285, 0.07), (0.25, 0.16), (0.16, 0.235), (0, 0.27)], 20, capped=False))
    wear(tinted(brim), lathe([(0.27, -0.035), (0.325, -0.02), (0.335, 0.03), (0.315, 0.075), (0.27, 0.085)], 20, capped=False))

    def pompom(points):
        return ball((0, 0.31, 0), 0.1)(points) - 0.03 * (noise(points * 26) - 0.4)

    wear(plain("#ffffff", 0.1, 20), fire(pompom, (-0.15, 0.16, -0.15), (0.15, 0.46, 0.15), 0.02, 220))
    return model
