"""The bones that the poser expects, and the flesh on each. A person stands about 1.75 tall, left side towards +x."""
import numpy as np

from workshop.clay import ball, limb, melt, mirrored

HEAD_CENTRE = (0, 1.5, 0.01)
SHOULDER = np.array([0.225, 1.145, 0])
#: The arms rest half raised, midway between hanging and cheering.
ARM_WAY = np.array([np.sin(1.15), -np.cos(1.15), 0])
ELBOW_AT, WRIST_AT = 0.25, 0.48
WAIST_Y, KNEE_Y = 0.82, 0.38
HIP, KNEE, ANKLE, TOE = (0.11, 0.68, 0), (0.118, KNEE_Y, 0), (0.125, 0.11, 0), (0.13, 0.055, 0.12)


def on_arm(distance, forward=0.0, under=0.0):
    return SHOULDER + ARM_WAY * distance + np.array([ARM_WAY[1], -ARM_WAY[0], 0]) * under + (0, 0, forward)


def along_arm(points):
    """How far from the shoulder, along either arm. Negative all over the trunk and the legs."""
    out, up = np.abs(points[:, 0]) - SHOULDER[0], points[:, 1] - SHOULDER[1]
    under = out * ARM_WAY[1] - up * ARM_WAY[0]
    return out * ARM_WAY[0] + up * ARM_WAY[1] - 3 * np.maximum(0, under - 0.15)


def skeleton(trunk, arm, leg):
    """Every bone's parent and joint, from the left side's chains: shoulder to hand, and hip to toe."""
    bones, parent = {}, None
    for name, joint in zip(("Hips", "Spine02", "Spine01", "Spine", "neck", "Head"), trunk):
        bones[name] = (parent, (0, joint, 0))
        parent = name
    arms = dict(zip(("Shoulder", "Arm", "ForeArm", "Hand"), arm))
    legs = dict(zip(("UpLeg", "Leg", "Foot", "ToeBase"), leg))
    for side, way in (("Left", 1), ("Right", -1)):
        for parent, chain in (("Spine", arms), ("Hips", legs)):
            for name, joint in chain.items():
                bones[side + name] = (parent, np.multiply(joint, (way, 1, 1)))
                parent = side + name
    return bones


SKELETON = skeleton(
    (0.74, 0.83, 0.94, 1.05, 1.25, 1.33),
    ((0.06, 1.17, 0), SHOULDER, on_arm(ELBOW_AT), on_arm(WRIST_AT)),
    (HIP, KNEE, ANKLE, TOE),
)


def _hand():
    fingers = [
        melt(0.01, limb(on_arm(0.58, z), on_arm(0.635, 1.15 * z, 0.012), 0.024),
             limb(on_arm(0.635, 1.15 * z, 0.012), on_arm(0.655, 1.15 * z, 0.05), 0.024, 0.021))
        for z in (-0.042, 0, 0.042)
    ]
    thumb = limb(on_arm(0.53, 0.045, 0.01), on_arm(0.575, 0.098, 0.04), 0.03, 0.023)
    return melt(0.02, ball(on_arm(0.555), 0.066, (1, 0.8, 1.05)), thumb, melt(0.004, *fingers))


class Body:
    def __init__(self, look):
        muscle, belly = look.muscle, look.belly
        ribs = ball((0, 1.09, 0), 0.2, (0.8 + 0.25 * muscle, 0.85, 0.62 + 0.2 * muscle))
        chest = melt(0.04, ribs, limb((0.02, 1.225, -0.02), (0.15, 1.17, -0.01), 0.035 + 0.025 * muscle))
        if look.bust:
            chest = melt(0.06, chest, limb((0, 1.06, 0.09), (0.07, 1.06, 0.09), 0.085 * look.bust))
        self.flesh = {
            "Hips": ball((0, 0.73, -0.005), 0.2, (look.hips, 0.66, 0.8)),
            "Spine02": ball((0, 0.86, 0.1 * (belly - 1)), 0.18 * belly, (1, 0.72, 0.86)),
            "Spine01": ball((0, 0.96, 0.08 * (belly - 1)), 0.09 + 0.09 * belly, (1, 0.75, 0.86)),
            "Spine": chest,
            "neck": limb((0, 1.24, 0), (0, 1.36, 0), 0.04 + 0.035 * muscle),
            "Arm": limb(SHOULDER, on_arm(ELBOW_AT), 0.08 * muscle, 0.064 * muscle),
            "ForeArm": limb(on_arm(ELBOW_AT), on_arm(WRIST_AT), 0.066 * muscle, 0.02 + 0.03 * muscle),
            "Hand": _hand(),
            "UpLeg": limb(HIP, KNEE, 0.102 * look.hips, 0.078),
            "Leg": limb(KNEE, ANKLE, 0.078, 0.056),
            "Foot": limb((0.125, 0.07, -0.01), (0.128, 0.062, 0.07), 0.064),
            "ToeBase": ball(TOE, 0.075, (0.98, 0.8, 1.15)),
        }

        def of(softness, *names):
            return melt(softness, *(self.flesh[name] for name in names))

        trunk = of(0.06, "Hips", "Spine02", "Spine01", "Spine", "neck")
        limbs = of(0.015, "Arm", "ForeArm", "Hand"), of(0.015, "UpLeg", "Leg", "Foot", "ToeBase")
        self.distance = mirrored(melt(0.04, trunk, *limbs))

    def weights(self, points):
        """Each point follows the bones whose flesh is nearest."""
        nearness = np.zeros((len(points), len(SKELETON)))
        for column, bone in enumerate(SKELETON):
            name = bone.removeprefix("Left").removeprefix("Right")
            if name in self.flesh:
                own_side = points * (-1 if bone.startswith("Right") else 1, 1, 1)
                flesh = mirrored(self.flesh[name]) if name == bone else self.flesh[name]
                nearness[:, column] = np.exp(-flesh(own_side) / 0.016)
        return nearness / nearness.sum(axis=1, keepdims=True)
