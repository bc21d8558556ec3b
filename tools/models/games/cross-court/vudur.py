"""Vudur, the ball machine: a tub on wheels with a cannon for a mouth and a crown of tennis balls. It faces +z. The eyes
that it has when it is worn out are a mesh of their own, as are its tongue and its ordinary eyes."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored, soft_max
from workshop.maths import mix, noise, ramp, scatter
from workshop.model import Model
from workshop.paints import plain, where
from workshop.pictures import rgb
from workshop.shapes import lathe, sphere, tube

GREEN, DARK, LIME, CREAM, ORANGE = "#3fae4a", "#1f7a35", "#d9f23a", "#fff6dc", "#ff8a1f"
MOUTH_Y = 0.95
EYE, EYE_RADIUS = (0.27, 1.4, 0.5), 0.2


def _tub():
    trunk = ball((0, 0.86, -0.1), 0.72, (0.98, 0.86, 0.92))
    snout = limb((0, MOUTH_Y, 0.2), (0, MOUTH_Y, 0.66), 0.44, 0.36)
    cheeks = ball((0.4, 0.78, 0.34), 0.24)
    brow = ball((0.25, 1.32, 0.36), 0.24)
    shut = melt(0.12, trunk, snout, cheeks, brow)
    return mirrored(lambda p: soft_max(shut(p), p[:, 2] - 0.82, 0.02))


def _skin(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    colour = mix(rgb(DARK), rgb(GREEN), ramp(0.3, 0.9, y)) * (0.96 + 0.08 * noise(s.at * 6))[:, None]
    belt = ramp(0.1, 0.08, np.abs(y - 0.62)) * (z < 0.4)
    colour = mix(colour, rgb(CREAM), belt)
    blush = ramp(0.17, 0.07, np.hypot(x - 0.5, y - 0.8)) * (z > 0.25)
    return mix(colour, rgb("#ff9a70"), 0.8 * blush)


def _felt(s):
    """A tennis ball, with its seam."""
    x, y, z = (s.local / 0.15).T
    seam = np.abs(np.abs(y) - 0.34 - 0.42 * x * np.sign(y) * z - 0.1)
    return mix(rgb(LIME) * (0.88 + 0.2 * noise(s.local * 60))[:, None], rgb("#ffffff"), ramp(0.1, 0.05, seam))


def _awake(side):
    def paint(s):
        seen = s.local[:, :2] / EYE_RADIUS
        colour = mix(rgb("#fffdf6"), rgb("#2a160c"), ramp(0.54, 0.49, np.hypot(seen[:, 0] + 0.16 * side, seen[:, 1] + 0.05)))
        return mix(colour, rgb("#ffffff"), ramp(0.17, 0.12, np.hypot(seen[:, 0] + 0.3 * side + 0.02, seen[:, 1] - 0.16)))

    return paint


def _dizzy(s):
    seen = s.local[:, :2] / EYE_RADIUS
    cross = np.minimum(np.abs(seen[:, 0] - seen[:, 1]), np.abs(seen[:, 0] + seen[:, 1]))
    return mix(rgb("#fffdf6"), rgb("#2a160c"), ramp(0.2, 0.14, cross) * (np.hypot(seen[:, 0], seen[:, 1]) < 0.72))


def make():
    model = Model(picture_px=1024, shade_reach=0.3, unseen=())
    model.add(_skin, fire(_tub(), (-0.85, 0.1, -0.85), (0.85, 1.7, 0.9), 0.032, 3400))
    lips = lathe([(0.26, -0.06), (0.4, -0.06), (0.44, 0), (0.42, 0.1), (0.34, 0.13), (0.27, 0.1), (0.25, -0.06)], 26, capped=False)
    model.add(plain(ORANGE, 0.05), lips.turned(x=np.pi / 2).at(0, MOUTH_Y, 0.8))
    model.add(plain("#1c0d16", 0), lathe([(0.3, 0), (0, 0.01)], 20, capped=False).turned(x=np.pi / 2).at(0, MOUTH_Y, 0.835))
    for side in (-1, 1):
        globe = sphere(EYE_RADIUS, 16).turned(y=0.12 * side).at(side * EYE[0], *EYE[1:])
        model.add(_awake(side), globe, detail=1.6, node="awake")
        model.add(_dizzy, globe, detail=1.6, node="dizzy")
        lid = sphere(EYE_RADIUS * 1.08, 14).scaled(1, 0.5, 1).turned(x=-0.35, z=-0.22 * side).at(side * EYE[0], EYE[1] + 0.12, EYE[2] - 0.02)
        model.add(plain(DARK, 0.06), lid)
        tyre = where(lambda s: np.hypot(s.local[:, 0], s.local[:, 2]) < 0.2, plain(CREAM), plain("#2b2530"))
        wheel = lathe([(0, -0.07), (0.24, -0.07), (0.3, -0.04), (0.3, 0.04), (0.24, 0.07), (0, 0.07)], 22, 0.0)
        model.add(tyre, wheel.turned(z=np.pi / 2).at(side * 0.66, 0.3, -0.15))
        model.add(plain(ORANGE), sphere(0.07, 8).at(side * 0.74, 0.3, -0.15))
        model.add(plain(DARK), tube([(side * 0.3, 0.5, 0.5), (side * 0.32, 0.12, 0.6)], 0.06, 8), sphere(0.12, 10).scaled(1, 0.8, 1.3).at(side * 0.32, 0.1, 0.64))
    hopper = lathe([(0.3, 1.34), (0.5, 1.62), (0.54, 1.64), (0.53, 1.68), (0.46, 1.66), (0.28, 1.4)], 24, capped=False)
    model.add(where(lambda s: (np.arctan2(s.at[:, 0], s.at[:, 2] + 0.14) * 12 / np.pi) % 2 < 1, plain(CREAM), plain("#e63946")), hopper.at(z=-0.14))
    for n in range(11):
        ring, turn = (0 if n == 0 else 1 if n < 5 else 2), 2.4 * n
        radius = (0, 0.17, 0.34)[ring]
        place = (radius * np.sin(turn), (1.88, 1.78, 1.68)[ring] + 0.02 * float(scatter(n)), radius * np.cos(turn) - 0.14)
        model.add(_felt, sphere(0.15, 12).turned(x=turn, z=1.3 * n).at(*place))
    tongue = tube([(0, 0.8, 0.78), (0, 0.74, 0.98), (0.02, 0.58, 1.06), (0.03, 0.46, 1.04)], [0.11, 0.13, 0.13, 0.08], 10)
    model.add(plain("#ff7f96", 0.04), tongue.scaled(1.35, 1, 1), node="dizzy")
    return model
