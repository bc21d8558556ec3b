"""Heads for portraits: lids, lips and teeth that a figure on a stage does without. In the head's own frame."""
from dataclasses import dataclass

import numpy as np

from workshop.clay import ball, carve, limb, melt, mirrored, soft_max
from workshop.maths import length, mix, noise, ramp, unit
from workshop.paints import shaded
from workshop.pictures import rgb
from workshop.shapes import sphere

from .hair import CUTS, brows, whiskers
from .look import Look

EYE = np.array([0.076, 0.03, 0.15])
EYE_RADIUS = 0.047


@dataclass(frozen=True)
class Mouth:
    """Half its width, the lift of its corners, how far it opens above and below, and how much higher its left side is."""

    width: float = 0.06
    lift: float = 0.012
    above: float = 0.0
    below: float = 0.0
    slant: float = 0.0


MOUTHS = {
    "smile": Mouth(0.062, 0.016),
    "smirk": Mouth(0.056, 0.012, slant=0.016),
    "grin": Mouth(0.076, 0.022, 0.006, 0.034),
    "laugh": Mouth(0.08, 0.024, 0.01, 0.068),
    "calm": Mouth(0.05, 0.005),
    "stern": Mouth(0.052, -0.008),
    "nervous": Mouth(0.058, 0.002, 0.009, 0.013),
}


@dataclass(frozen=True)
class Face(Look):
    mouth: Mouth = MOUTHS["smile"]
    mouth_y: float = -0.108
    #: Where 1 is ordinary.
    long: float = 1.0
    ears: float = 1.0
    cheeks: float = 1.0
    eye_size: float = 1.0
    #: The share of the eye that each lid covers.
    lids: tuple = (0.2, 0.08)
    #: How much lower the upper lid is on the outside.
    lid_slant: float = 0.1
    #: Raised by, tilted by (the inner end up), and thickness.
    brow: tuple = (0.0, 0.0, 1.0)
    gaze: tuple = (0.0, 0.0)
    lips: str = ""
    lashes: bool = False
    shadow: str = ""
    #: 0 to 1.
    age: float = 0.0
    freckles: float = 0.0
    flush: float = 0.6


class Head:
    def __init__(self, face):
        self.face, self.skin = face, mirrored(self._features(face))

    def _features(self, f):
        jaw = ball((0, -0.095, 0.03), 0.15, (f.jaw, 0.88, 0.98))
        chin = ball((0, -0.17, 0.1), 0.05 * f.jaw)
        skull = melt(
            0.06,
            ball((0, 0.035, -0.005), 0.195, (1, 1.02, 1)),
            jaw,
            chin,
            ball((0.088, -0.055, 0.105), 0.06 * f.cheeks),
        )
        ridge = limb((0.03, 0.085, 0.165), (0.11, 0.08, 0.125), 0.022)
        face = melt(0.05, skull, ridge)
        face = carve(face, ball((EYE[0], EYE[1], 0.198), 0.042, (1.15, 1, 0.7)), 0.035)
        n = f.nose
        nose = melt(
            0.022,
            limb((0, 0.05, 0.168), (0, -0.018, 0.205), 0.017, 0.02 * n),
            ball((0, -0.03, 0.207 + 0.01 * n), 0.031 * n),
            ball((0.024 * n, -0.036, 0.19), 0.02 * n),
        )
        nose = carve(nose, ball((0.013 * n, -0.058 * n, 0.206), 0.0075), 0.006)
        e = f.ears
        ear = carve(
            ball((0.2, -0.012, -0.005), 0.056 * e, (0.42, 1.05, 0.75)),
            ball((0.222, -0.01, 0.008), 0.034 * e, (0.5, 1.05, 0.75)),
            0.012,
        )
        return melt(0.016, face, nose, ear)

    def _mouth_edges(self, points, spare=0.0):
        """The opening's upper and lower edge at each point."""
        m = self.face.mouth
        along = points[:, 0] / (m.width + spare)
        line = self.face.mouth_y + m.lift * along**2 + m.slant * along
        open_share = np.sqrt(np.maximum(0, 1 - along**2))
        return line + m.above * open_share, line - m.below * open_share

    def _opening(self, points, spare=0.0):
        """Distance from the mouth's opening, as seen from the front."""
        top, bottom = self._mouth_edges(points)
        m = self.face.mouth
        return np.maximum.reduce([points[:, 1] - top, bottom - points[:, 1], np.abs(points[:, 0]) - m.width]) - spare

    def lip(self, points):
        """1 on the lips, 0 elsewhere."""
        return ramp(0.019, 0.011, self._opening(points)) * (points[:, 2] > 0.08)

    def flesh(self, points):
        bare = self.skin(points)
        slit = self._opening(points, 0.0028)
        front = 0.07 - points[:, 2]
        pout = (
            0.0095 * np.exp(-(((slit - 0.008) / 0.009) ** 2)) * (points[:, 2] > 0.08) * (1 if self.face.lips else 0.65)
        )
        corner = length(
            np.column_stack(
                [
                    np.abs(points[:, 0]) - self.face.mouth.width - 0.006,
                    points[:, 1] - self.face.mouth_y - self.face.mouth.lift,
                ]
            )
        )
        dimple = 0.006 * np.exp(-((corner / 0.012) ** 2)) * (points[:, 2] > 0.05)
        bare = bare - pout + dimple + self._wrinkles(points)
        hollow = np.maximum(slit, front)
        return soft_max(bare, -np.maximum(hollow, -bare - 0.075), 0.005)

    def _wrinkles(self, points):
        age = self.face.age
        if not age:
            return 0
        x, y, z = np.abs(points[:, 0]), points[:, 1], points[:, 2]

        def crease(distance, width, depth):
            return depth * np.exp(-((distance / width) ** 2))

        fold = crease(x - 0.045 - 0.42 * (-0.035 - y), 0.006, 0.007) * ramp(-0.125, -0.1, y) * ramp(-0.02, -0.045, y)
        brow = sum(crease(y - 0.128 - 0.022 * n - 0.25 * x * x, 0.0045, 0.0035) for n in range(3)) * ramp(0.11, 0.07, x)
        bag = crease(length(np.column_stack([x - EYE[0], y - EYE[1]])) - 0.066, 0.006, 0.005) * (y < EYE[1] - 0.02)
        crow = (
            crease(np.sin(np.arctan2(y - EYE[1], x - EYE[0] - 0.02) * 11), 0.4, 0.003)
            * ramp(0.135, 0.145, x)
            * ramp(0.17, 0.155, x)
        )
        return age * (fold + brow + bag + crow) * (z > 0.02)

    def lid(self, points):
        """Both lids, over the eyeball."""
        f = self.face
        x = np.abs(points[:, 0]) - EYE[0]
        y = points[:, 1] - EYE[1]
        radius = EYE_RADIUS * f.eye_size
        local = np.column_stack([x, y / 1.08, points[:, 2] - EYE[2]])
        shell = np.abs(length(local) - radius - 0.0035) - 0.0042
        slant = f.lid_slant * x
        above = (radius * 1.08 * (1 - 2 * f.lids[0]) - slant * 1.6 - 3.2 * x * x) - y
        below = y - (-radius * 1.08 * (1 - 2 * f.lids[1]) + 3.2 * x * x)
        return soft_max(shell, np.minimum(above, below), 0.004)

    def skin_paint(self, surface):
        f, p = self.face, surface.local
        x, y, z = np.abs(p[:, 0]), p[:, 1], p[:, 2]
        skin = rgb(f.skin)
        warm = np.clip(skin * (1.02, 0.52, 0.5), 0, 1)
        cheek = ramp(0.075, 0.0, np.hypot(x - 0.112, y + 0.05)) * (z > 0)
        tip = ramp(0.05, 0.0, length(p - (0, -0.035, 0.225)))
        ear = ramp(0.195, 0.215, x) * (z < 0.06)
        colour = mix(np.broadcast_to(skin, (len(p), 3)), warm, f.flush * np.clip(cheek + 0.8 * tip + 0.7 * ear, 0, 1))
        colour = shaded(colour, 0.95 + 0.1 * noise(p * 40))
        if f.freckles:
            dots = ramp(0.69, 0.78, noise(p * 95)) * ramp(0.09, 0.03, np.abs(y + 0.03)) * (z > 0.05)
            colour = mix(colour, skin * (0.55, 0.36, 0.25), f.freckles * dots)
        if "stubble" in f.whiskers:
            grown = ramp(-0.055, -0.09, y + 0.2 * (0.13 - z)) * (z > -0.05) * ramp(0.012, 0.02, self._opening(p))
            colour = mix(colour, rgb(f.hair), 0.42 * grown * (0.7 + 0.6 * noise(p * 150)))
        if f.shadow:
            near = np.hypot(x - EYE[0], (y - EYE[1] - 0.012) / 0.9)
            colour = mix(colour, rgb(f.shadow), 0.55 * ramp(0.075, 0.05, near) * (y > EYE[1]) * (z > 0.05))
        lips = rgb(f.lips) if f.lips else mix(skin, warm * (0.85, 0.75, 0.8), 0.7)
        colour = mix(colour, lips, (0.95 if f.lips else 0.55) * self.lip(p))
        inside = ramp(-0.004, -0.012, self.skin(p)) * (self._opening(p, 0.006) < 0) * (z > 0.06)
        return mix(colour, rgb("#3a0d10"), inside)

    def lid_paint(self, surface):
        f, p = self.face, surface.local
        colour = mix(
            np.broadcast_to(rgb(f.skin) * (0.97, 0.87, 0.85), (len(p), 3)),
            rgb(f.shadow or f.skin),
            0.6 if f.shadow else 0,
        )
        if f.lashes:
            x, y = np.abs(p[:, 0]) - EYE[0], p[:, 1] - EYE[1]
            edge = EYE_RADIUS * f.eye_size * 1.08 * (1 - 2 * f.lids[0]) - f.lid_slant * x * 1.6 - 3.2 * x * x
            colour = mix(colour, rgb("#17100f"), ramp(0.0085, 0.0055, y - edge) * (y > edge - 0.004) * (y > -0.02))
        return colour

    def lash(self, points):
        """A dark line along the upper lid that ends in a flick."""
        f = self.face
        radius = EYE_RADIUS * f.eye_size
        bodies = []
        for a, b in zip(np.linspace(-0.9, 1.0, 8)[:-1], np.linspace(-0.9, 1.0, 8)[1:]):
            ends = []
            for share in (a, b):
                x = share * radius
                y = radius * 1.08 * (1 - 2 * f.lids[0]) - f.lid_slant * x * 1.6 - 3.2 * x * x
                z = np.sqrt(max(0.0004, (radius + 0.008) ** 2 - x * x - (y / 1.08) ** 2))
                ends.append((EYE[0] + x, EYE[1] + y, EYE[2] + z))
            bodies.append(limb(*ends, 0.0038))
        tip = ends[1]
        bodies.append(limb(tip, (tip[0] + 0.017, tip[1] + 0.012, tip[2] - 0.006), 0.0042, 0.0015))
        return mirrored(melt(0.003, *bodies))(points)

    def teeth(self, points):
        top, _ = self._mouth_edges(points)
        bare = self.skin(points)
        high = 0.02 if self.face.mouth.below > 0.02 else 0.05
        gaps = 0.0012 * np.exp(-((np.abs(np.sin(points[:, 0] * np.pi / 0.0185 + np.pi / 2)) / 0.16) ** 2))
        return np.maximum.reduce(
            [
                bare + 0.011 + gaps,
                -bare - 0.024,
                points[:, 1] - top - 0.01,
                top - high - points[:, 1],
                np.abs(points[:, 0]) - self.face.mouth.width - 0.004,
                0.06 - points[:, 2],
            ]
        )

    def tongue(self):
        m = self.face.mouth
        return ball((0, self.face.mouth_y - m.below - 0.004, 0.125), 0.04, (1.0, 0.62, 1.1))

    def eyeball(self, side):
        """(shape, paint): `side` is 1 for the left eye."""
        f = self.face
        ahead = unit(np.array([f.gaze[0] - 0.05 * side, f.gaze[1], 1]))

        def paint(s):
            off = np.arccos(np.clip(unit(s.local) @ ahead, -1, 1))
            streaks = 0.75 + 0.5 * noise(unit(s.local) * 26)
            iris = mix(shaded(rgb(f.eyes) * 2.1, streaks), rgb(f.eyes) * 0.25, ramp(0.42, 0.56, off))
            colour = mix(iris, rgb("#f4efe8") * np.ones((len(off), 3)), ramp(0.55, 0.59, off))
            return mix(colour, rgb("#050304"), ramp(0.29, 0.25, off))

        globe = sphere(EYE_RADIUS * f.eye_size, 220)
        return globe.at(side * EYE[0], EYE[1], EYE[2]), paint

    def hair(self):
        f = self.face
        pieces = [*CUTS[f.hair_style], *whiskers(f)]
        if not pieces:
            return None
        mass = melt(0.012, *pieces)

        def combed(points):
            # Locks run downwards; a coarse noise parts them and a fine one gives the strands.
            strands = noise(points * (70, 10, 40)) - 0.5 + 0.6 * (noise(points * (150, 16, 90)) - 0.5)
            return mass(points) + 0.009 * strands

        if "walrus" in f.whiskers:
            return combed
        opening = self._opening
        return lambda points: np.maximum(combed(points), 0.008 - opening(points) - 10 * (points[:, 2] < 0.05))

    def brow(self):
        return mirrored(brows(self.face))

    def hair_paint(self, surface):
        strands = noise(surface.local * (110, 12, 60))
        colour = shaded(rgb(self.face.hair), 0.55 + 0.9 * strands)
        return mix(colour, rgb("#d9d4cc"), 0.55 * self.face.age * ramp(0.45, 0.7, noise(surface.local * (60, 8, 40))))
