"""A round robot with a hole in its chest for a dial, corrugated arms and legs, and a screen for a face. The scene paints
its face and its dial, and gives it its colour."""
import numpy as np

from workshop.clay import ball, fire, limb, melt
from workshop.maths import ramp
from workshop.model import Model
from workshop.shapes import dome, hoop, lathe

from ._robot import (ANKLE, CHEST, CHEST_HALF, DARK, ELBOW_AT, HIP, PAINT, SHOULDER, SKELETON, STEEL, WRIST_AT, gauge,
                     head, hose, moulded, on_arm)

NAMES = list(SKELETON)


def bent(share, upper, lower):
    """Weights that pass from one bone to the next."""
    rows = np.zeros((len(share), len(NAMES)))
    rows[:, NAMES.index(upper)], rows[:, NAMES.index(lower)] = 1 - share, share
    return rows


def _hand():
    fingers = [limb(on_arm(0.56, z), on_arm(0.65, 1.2 * z, 0.02), 0.034, 0.03) for z in (-0.055, 0.03)]
    thumb = limb(on_arm(0.53, 0.05, 0.03), on_arm(0.6, 0.1, 0.07), 0.034, 0.028)
    return melt(0.02, ball(on_arm(0.53), 0.08, (1, 0.85, 1.05)), thumb, *fingers)


def make():
    model = Model(1024, shade_reach=0.12, unseen=(), skeleton=SKELETON)
    model.add(PAINT, moulded(CHEST, CHEST_HALF, 0.24, 1300), weights="Spine", detail=1.2)
    for paint, shape in head():
        model.add(paint, shape, weights="Head", detail=1.3)
    collar = lathe([(0.17, -0.03), (0.2, 0), (0.13, 0.03), (0.12, 0.06), (0.1, 0.06), (0.1, -0.03)], 20)
    model.add(STEEL, collar.at(0, 1.215, 0), weights="Spine")
    front = CHEST[1], CHEST_HALF[2]
    model.add(STEEL, hoop(0.315, 0.352, 0.07, 36, 0.012).turned(x=np.pi / 2).at(0, front[0], front[1] - 0.005), weights="Spine")
    model.add(gauge, lathe([(0.32, 0), (0, 0)], 30, capped=False).turned(x=np.pi / 2).at(0, front[0], front[1] + 0.008), weights="Spine")
    for x, y in ((-0.31, 0.3), (0.31, 0.3), (-0.31, -0.3), (0.31, -0.3)):
        model.add(STEEL, dome(0.02, 8).at(x, CHEST[1] + y, 0.17), weights="Spine", detail=0.6)
    model.add(DARK, lathe([(0.1, -0.09), (0.2, -0.07), (0.25, 0), (0.24, 0.04), (0, 0.05)], 20).at(0, 0.48, 0), weights="Hips")
    for y in (0.74, 0.94):
        model.add(STEEL, hoop(0.06, 0.1, 0.26, 14, 0.015).at(0.12, y, -0.33), weights="Spine", detail=0.5)

    boot = moulded((0.165, 0.105, 0.035), (0.125, 0.105, 0.175), 0.085, 420)
    sole = moulded((0.165, 0.025, 0.035), (0.138, 0.026, 0.188), 0.024, 200)
    arm = hose([SHOULDER, on_arm(0.1), on_arm(0.2), on_arm(0.3), on_arm(WRIST_AT + 0.02)], 0.068)
    leg = hose([HIP, (0.16, 0.33, 0), (0.16, 0.18, 0)], 0.08)
    hand = fire(_hand(), (0.7, 0.6, -0.2), (1.12, 1.02, 0.2), 0.012, 460)
    cuff = lathe([(0.06, -0.045), (0.085, -0.035), (0.085, 0.03), (0.06, 0.045)], 14, 0.008)
    for way, side in ((1, "Left"), (-1, "Right")):

        def put(paint, shape, weights, **more):
            model.add(paint, shape.scaled(way, 1, 1), weights=weights, **more)

        put(PAINT, lathe([(0, -0.1), (0.07, -0.085), (0.1, -0.03), (0.1, 0.03), (0.07, 0.085), (0, 0.1)], 14).at(*SHOULDER), side + "Arm")
        along = (arm.points - SHOULDER) @ (on_arm(1) - SHOULDER)
        put(STEEL, arm, bent(ramp(ELBOW_AT - 0.06, ELBOW_AT + 0.06, along), side + "Arm", side + "ForeArm"))
        put(DARK, cuff.turned(z=1.15 + np.pi).at(*on_arm(WRIST_AT)), side + "ForeArm")
        put(PAINT, hand, side + "Hand")
        put(STEEL, leg, bent(ramp(0.34, 0.24, leg.points[:, 1]), side + "UpLeg", side + "Leg"))
        put(PAINT, boot, side + "Foot")
        put(DARK, sole, side + "Foot", detail=0.6)
        put(STEEL, hoop(0.06, 0.1, 0.045, 14, 0.01).at(ANKLE[0], 0.21, 0), side + "Foot")
    return model
