"""A plump dragon that sits and faces +z. Its lids and its open mouth are meshes of their own, which a scene shows and
hides; its eyes are another model, which the lids would shade, and its tail is the scene's."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored
from workshop.maths import clouds, mix, noise, ramp
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import lathe, prism, sphere, tube

GREEN, LIGHT, DARK, BELLY, HORN = "#5fae2c", "#a6de4a", "#3c8a2b", "#ffe9a6", "#fff3cf"
EYE, EYE_RADIUS = (0.42, 2.98, 0.66), 0.31
#: Down the back of the head and the body: height, depth, size.
SPIKES = [(3.5, 0.0, 0.34), (3.34, -0.42, 0.38), (2.95, -0.72, 0.36), (2.4, -0.66, 0.4), (1.95, -0.86, 0.44), (1.4, -1.06, 0.42), (0.8, -1.1, 0.36)]


def body():
    trunk = melt(0.5, ball((0, 0.98, 0), 1.08, (1.08, 0.9, 1)), ball((0, 1.75, 0), 0.78, (1, 1, 0.92)))
    head = melt(
        0.26,
        ball((0, 2.72, 0.1), 0.86, (1.12, 0.86, 0.95)),
        ball((0, 2.42, 0.82), 0.6, (1.16, 0.68, 0.92)),
        ball((0.3, 2.72, 1.2), 0.17),
        ball((0.56, 2.36, 0.55), 0.42),
    )
    brow = ball((0.42, 3.06, 0.5), 0.38)
    leg = melt(0.2, ball((0.86, 0.52, 0.42), 0.56), limb((0.92, 0.24, 0.72), (1.08, 0.27, 1.3), 0.27, 0.3),
               *(ball((0.86 + 0.2 * n, 0.17, 1.56 - 0.05 * n), 0.14) for n in range(3)))
    stump = limb((0, 0.5, -0.8), (0, 0.35, -1.25), 0.55, 0.4)
    return mirrored(melt(0.16, melt(0.3, melt(0.3, trunk, head), brow), leg, stump))


def arms():
    upper, fore = limb((0.74, 1.74, 0.3), (0.98, 1.3, 0.8), 0.25, 0.2), limb((0.98, 1.3, 0.8), (0.5, 1.22, 1.14), 0.19, 0.18)
    return mirrored(melt(0.12, upper, fore, *(ball((0.36 + 0.02 * n, 1.1 + 0.13 * n, 1.2 - 0.02 * n), 0.1) for n in range(3))))


def skin(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    soft = clouds(s.at * 2.4, 3)
    colour = mix(rgb(GREEN), rgb(LIGHT), ramp(0.3, 0.9, 0.16 * y + 0.45 * soft + 0.14 * z))
    # Scales, larger on the back.
    row = np.floor(y * 7)
    scale = np.hypot(((np.arctan2(s.at[:, 0], z) * 5.2 + 0.5 * row) % 1) - 0.5, (y * 7) % 1 - 0.42)
    colour = mix(colour, rgb(DARK), 0.42 * ramp(0.4, 0.62, scale) * ramp(0.35, -0.2, z))
    spots = ramp(0.6, 0.66, noise(s.at * 3.1 + 11)) * ramp(0.5, -0.1, z)
    colour = mix(colour, rgb("#2f8f6d"), 0.75 * spots)
    belly = ramp(0.74, 0.58, np.hypot(x, 0.72 * (y - 1.12))) * ramp(0.35, 0.6, z) * ramp(2.08, 1.92, y)
    colour = mix(colour, rgb(BELLY), 0.95 * belly)
    colour = mix(colour, rgb("#e9b565"), 0.55 * belly * ramp(0.16, 0.06, np.abs((y * 3.6 + 0.5 * x * x) % 1 - 0.5)))
    muzzle = ramp(0.72, 0.56, np.hypot(x, 1.5 * (y - 2.44))) * ramp(0.8, 1.0, z)
    colour = mix(colour, rgb("#d8ee86"), 0.85 * muzzle)
    cheeks = ramp(0.24, 0.1, np.hypot(x - 0.76, y - 2.44)) * (z > 0.3)
    colour = mix(colour, rgb("#ff8a8a"), 0.75 * cheeks)
    smile = 2.3 + 0.42 * x * x
    front = (z > 0.62) * ramp(0.7, 0.62, x)
    colour = mix(colour, rgb("#4a1a2a"), ramp(0.045, 0.025, np.abs(y - smile)) * front)
    nostril = np.hypot(x - 0.3, 1.25 * (y - 2.76))
    return mix(colour, rgb("#1f4d22"), ramp(0.07, 0.045, nostril) * (z > 1.25)) * (0.95 + 0.1 * noise(s.at * 11))[:, None]


def limbs(s):
    return mix(rgb(GREEN), rgb(LIGHT), ramp(0.2, 1.2, s.at[:, 2]))


def globe(side):
    return sphere(EYE_RADIUS, 18).turned(x=-0.18, y=0.16 * side)


def lid(s):
    """Shut, with lashes."""
    x, y = s.local[:, 0] / EYE_RADIUS, s.local[:, 1] / EYE_RADIUS
    colour = mix(rgb(GREEN), rgb(LIGHT), ramp(-0.6, 0.9, y))
    shut = -0.3 + 0.5 * x * x
    colour = mix(colour, rgb("#24401a"), ramp(0.13, 0.08, np.abs(y - shut)) * (s.local[:, 2] > 0) * (np.abs(x) < 0.78))
    lashes = ramp(0.14, 0.08, np.abs((x * 2.4 + 0.5) % 1 - 0.5)) * (y < shut) * (y > shut - 0.3) * (np.abs(x) < 0.6)
    return mix(colour, rgb("#24401a"), lashes * (s.local[:, 2] > 0))


def bone(s):
    return mix(rgb("#e3b45c"), rgb(HORN), ramp(-0.05, 0.25, s.local[:, 1]))


def wing(s):
    fold = np.abs(np.sin(9 * np.arctan2(s.local[:, 1] + 0.1, s.local[:, 0] + 0.05)))
    return mix(rgb("#b0409a"), rgb("#ff8fcb"), ramp(0.1, 0.75, fold)) * (0.9 + 0.2 * noise(s.at * 8))[:, None]


def make():
    model = Model(picture_px=1024, shade_reach=0.4, unseen=())
    model.add(skin, fire(body(), (-1.75, -0.1, -1.9), (1.75, 3.7, 1.9), 0.052, 6000))
    model.add(limbs, fire(arms(), (-1.3, 0.9, 0), (1.3, 2.1, 1.5), 0.045, 900))
    for side in (-1, 1):
        place = (side * EYE[0], *EYE[1:])
        model.add(lid, globe(side).scaled(1.06, 1.06, 1.06).at(*place), detail=1.4, node="lids")
        horn = [(0.46 * side, 3.32, 0.0), (0.64 * side, 3.58, -0.08), (0.72 * side, 3.84, -0.22), (0.68 * side, 4.02, -0.42)]
        model.add(plain(HORN, 0.15, 9), tube(horn, [0.15, 0.125, 0.08, 0.02], 9))
        ear = [(0, -0.12), (0.3, 0.1), (0.56, 0.42), (0.2, 0.36), (-0.05, 0.2)]
        model.add(wing, prism(ear, 0.07, 0.02).scaled(side, 1, 1).turned(y=0.35 * side, z=-0.1 * side).at(0.88 * side, 2.72, -0.05))
        membrane = [(0, 0), (0.5, 0.62), (1.22, 0.95), (1.3, 0.5), (1.08, 0.32), (1.05, -0.02), (0.76, -0.08), (0.6, -0.36), (0.32, -0.26)]
        model.add(wing, prism(membrane, 0.08, 0.025).scaled(side, 1, 1).turned(y=0.5 * side).at(0.42 * side, 1.75, -0.62))
        for toe in range(3):
            claw = lathe([(0.07, 0), (0.05, 0.08), (0, 0.17)], 7, capped=False).turned(x=1.75)
            model.add(bone, claw.at(side * (0.86 + 0.2 * toe), 0.16, 1.67 - 0.05 * toe))
        # A tooth at each end of the smile.
        model.add(plain("#fffdf0", 0), lathe([(0.055, 0), (0.03, 0.09), (0, 0.15)], 7, capped=False).turned(x=-0.35).at(0.4 * side, 2.35, 1.22))
    for y, z, size in SPIKES:
        lean = np.arctan2(-z - 0.1, max(0.05, y - 2.6)) if y > 2.6 else 1.35
        spike = lathe([(0.34, -0.1), (0.24, 0.3), (0, 1)], 4, capped=False).scaled(0.5 * size, size, size)
        model.add(bone, spike.turned(x=-lean).at(0, y, z))
    gape = melt(0.05, ball((0, 2.2, 1.16), 0.3, (1.05, 0.85, 0.62)))
    model.add(plain("#6e1830", 0), fire(gape, (-0.42, 1.88, 0.85), (0.42, 2.5, 1.45), 0.045, 320), node="gape")
    model.add(plain("#ff7f96", 0), sphere(0.17, 10).scaled(1.1, 0.6, 0.6).at(0, 2.06, 1.26), node="gape")
    return model
