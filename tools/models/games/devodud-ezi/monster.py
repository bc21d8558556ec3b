"""Duradaz, who sits and faces +z. His head, his lower jaw, his brows and his arms are meshes of their own, which the
scene turns about the joints named here; his eyes are the scene's."""
import numpy as np

from workshop.clay import ball, fire, limb, melt, mirrored, soft_max
from workshop.maths import clouds, mix, noise, ramp, scatter, unit
from workshop.model import Model
from workshop.paints import plain
from workshop.pictures import rgb
from workshop.shapes import lathe, tube

FUR, LIGHT, DEEP, BELLY = "#9a62ea", "#d0a6ff", "#5b2aa6", "#ffedd2"
NAMES = {1: "Left", -1: "Right"}
#: On his left. The scene has the same joints.
SHOULDER, ELBOW, HAND = (0.8, 1.82, 0.12), (1.2, 1.32, 0.2), (1.3, 0.78, 0.36)


def _trunk():
    return melt(0.45, ball((0, 0.98, 0), 1.02, (1.08, 0.93, 0.96)), ball((0, 1.5, -0.12), 0.76, (1.14, 0.9, 0.86)))


def _skull():
    return melt(
        0.26,
        ball((0, 2.6, 0), 0.84, (1.16, 0.84, 0.94)),
        ball((0, 2.32, 0.48), 0.56, (1.42, 0.72, 0.8)),
        ball((0, 2.12, 0.36), 0.5, (1.4, 0.55, 0.95)),
        ball((0.62, 2.28, 0.22), 0.4),
        ball((-0.62, 2.28, 0.22), 0.4),
    )


TRUNK, SKULL = _trunk(), _skull()


def mouth_y(x):
    """Where his lips meet: a smile."""
    return 2.1 + 0.24 * x * x


def above(points):
    return soft_max(SKULL(points), mouth_y(points[:, 0]) - points[:, 1], 0.07)


def below(points):
    return soft_max(SKULL(points), points[:, 1] - mouth_y(points[:, 0]) + 0.012, 0.07)


def shaggy(body, size=0.05):
    """Locks that hang down."""

    def distance(points):
        return body(points) - size * (noise(points * (7, 2.6, 7)) - 0.35)

    return distance


def streaked(s):
    hair = clouds(s.at * (26, 5, 26), 2)
    colour = mix(rgb(FUR), rgb(LIGHT), ramp(0.42, 0.78, hair + 0.07 * (s.at[:, 1] - 1.6) + 0.08 * s.normal[:, 1]))
    return mix(colour, rgb(DEEP), 0.55 * ramp(0.42, 0.24, hair))


def spotted(colour, s):
    spots = ramp(0.66, 0.7, noise(s.at * 2.7 + 5)) * ramp(0.25, -0.2, s.at[:, 2])
    return mix(colour, rgb("#ff6fb0"), 0.8 * spots)


def coat(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    colour = spotted(streaked(s), s)
    oval = np.hypot(x, 0.84 * (y - 1.0)) + 0.05 * noise(s.at * (14, 6, 14))
    belly = ramp(0.74, 0.68, oval) * ramp(0.2, 0.4, z)
    cream = mix(rgb(BELLY), rgb("#f0b98a"), 0.5 * ramp(0.5, 0.25, clouds(s.at * (20, 5, 20), 2)))
    navel = ramp(0.075, 0.045, np.hypot(x, 1.3 * (y - 0.8)))
    colour = mix(mix(colour, cream, belly), rgb("#b8743f"), navel * (z > 0.5))
    # What shows of him through his open mouth is his throat.
    return mix(colour, rgb("#5a1028"), ramp(0.95, 0.85, np.hypot(x, z)) * ramp(1.84, 1.94, y))


def face(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    colour = spotted(streaked(s), s)
    muzzle = ramp(0.86, 0.72, np.hypot(x, 1.9 * (y - 2.2)) + 0.05 * noise(s.at * (14, 6, 14))) * ramp(0.35, 0.6, z)
    colour = mix(colour, rgb("#ecd2ff"), 0.8 * muzzle)
    colour = mix(colour, rgb("#ff86b4"), 0.6 * ramp(0.24, 0.08, np.hypot(x - 0.78, y - 2.36)) * (z > 0.1))
    # Inside the lips all is mouth.
    inside = ramp(-0.05, -0.09, SKULL(s.at))
    throat = mix(rgb("#c02548"), rgb("#4a0a22"), ramp(0.75, 0.1, z))
    colour = mix(colour, throat, inside)
    lips = ramp(0.035, 0.015, np.abs(y - mouth_y(x))) * (1 - inside) * (z > 0)
    return mix(colour, rgb("#3a1356"), 0.85 * lips)


def surface(body, start, way):
    """Where a ray leaves a body."""
    start, way = np.array(start, dtype=float), unit(np.array(way, dtype=float))
    reach = np.linspace(0, 2.2, 500)
    outside = body((start + reach[:, None] * way).astype(np.float32)) > 0
    return start + reach[np.argmax(outside)] * way


def lock(at, out, size, droop=0.5):
    """A tuft that stands off the fur and hangs."""
    out = unit(np.array(out, dtype=float))
    path = [np.array(at) + size * (t - 0.22) * out - (0, droop * size * t * t, 0) for t in (0, 0.55, 1.15)]
    return tube(path, [0.3 * size, 0.2 * size, 0.012], 5)


def tufts(body, middle, rows, size, lowest_z=-9.0):
    """Rows of locks round a body, as (height, how many, from, to) with angles from +z."""
    for row, (y, count, start, end) in enumerate(rows):
        for n in range(count):
            turn = start + (end - start) * (n + 0.5 * (row % 2) + 0.3 * float(scatter(n, row))) / count
            way = np.array((np.sin(turn), 0.1, np.cos(turn)))
            at = surface(body, (middle[0], y, middle[2]), way)
            if at[2] > lowest_z:
                yield lock(at, way + (0, -0.2, 0), size * (0.8 + 0.5 * float(scatter(n, row, 3))))


def make():
    model = Model(picture_px=1024, shade_reach=0.35, unseen=())
    feet = mirrored(melt(0.1, ball((0.5, 0.16, 0.62), 0.34, (1, 0.62, 1.25)), *(ball((0.3 + 0.2 * n, 0.14, 1.02), 0.13) for n in range(3))))
    body = melt(0.12, shaggy(TRUNK), feet)
    model.add(coat, fire(body, (-1.35, -0.12, -1.3), (1.35, 2.6, 1.35), 0.05, 3000), node="torso")
    back = np.pi * 0.42, np.pi * 1.58
    model.add(streaked, *tufts(TRUNK, (0, 0, 0), [(0.7, 9, *back), (1.2, 9, *back), (1.65, 8, *back)], 0.24), node="torso")

    model.add(face, fire(shaggy(above, 0.035), (-1.2, 1.9, -1), (1.2, 3.4, 1.15), 0.042, 2800), node="head", detail=1.5)
    model.add(face, fire(below, (-1.2, 1.7, -1), (1.2, 2.6, 1.15), 0.042, 1300), node="jaw", detail=1.3)
    for side in (-1, 1):
        cheek = np.pi * 0.5 * side
        locks = tufts(SKULL, (0, 0, 0), [(2.28, 3, cheek - 0.4, cheek + 0.5), (2.46, 3, cheek - 0.4, cheek + 0.5), (2.64, 2, cheek - 0.3, cheek + 0.4)], 0.3)
        model.add(streaked, *locks, node="head")
        horn = [(0.5 * side, 3.08, -0.02), (0.66 * side, 3.34, -0.04), (0.7 * side, 3.58, 0.02), (0.6 * side, 3.78, 0.1)]

        def ringed(s):
            return mix(rgb("#ffd27a"), rgb("#f59a3c"), ramp(0.35, 0.6, np.abs((s.at[:, 1] * 7) % 1 - 0.5) * 2))

        model.add(ringed, tube(horn, [0.17, 0.14, 0.09, 0.02], 9), node="head")
        brow = tube([(0.14 * side, 3.34, 0.72), (0.37 * side, 3.45, 0.7), (0.62 * side, 3.37, 0.56)], [0.05, 0.09, 0.04], 7)
        model.add(plain("#4a2090", 0.3, 20), brow, node=f"brow{NAMES[side]}")

        tusk_x = 0.47 * side
        front = surface(SKULL, (tusk_x, mouth_y(tusk_x) - 0.03, 0), (0, 0, 1))
        tusk = lathe([(0.095, -0.06), (0.085, 0.06), (0.05, 0.17), (0, 0.24)], 8, capped=False)
        model.add(plain("#fff7df", 0.05), tusk.turned(x=0.12).at(front[0], front[1], front[2] - 0.035), node="jaw")
        tooth = lathe([(0.0, -0.15), (0.07, -0.13), (0.085, 0.05)], 8, capped=False)
        model.add(plain("#fffdf2", 0), tooth.at(0.11 * side, mouth_y(0) + 0.02, 0.8), node="head")
    for n in range(5):
        model.add(streaked, lock((0.11 * (n - 2), 3.24 - 0.02 * abs(n - 2), 0.1), (0.5 * (n - 2), 1, 0.5), 0.42, 0.35), node="head")
    nose = fire(ball((0, 2.52, 0.98), 0.2, (1.35, 0.85, 0.8)), (-0.4, 2.25, 0.7), (0.4, 2.8, 1.25), 0.045, 260)
    model.add(plain("#ff6a86", 0.05), nose, node="head")
    tongue = ball((0, mouth_y(0) + 0.005, 0.5), 0.36, (1.15, 0.3, 1.0))
    model.add(plain("#ff7d9a", 0.1), fire(tongue, (-0.5, 1.9, 0), (0.5, 2.3, 1), 0.045, 300), node="jaw")

    for side in (-1, 1):
        name = NAMES[side]

        def there(point):
            return point[0] * side, *point[1:]

        upper = shaggy(limb(there(SHOULDER), there(ELBOW), 0.29, 0.24), 0.04)
        palm = np.array(there(HAND))
        fingers = [limb(palm + (0.1 * n * side, -0.05, 0), palm + (0.21 * n * side, -0.37, 0.08), 0.115, 0.1) for n in (-1, 0, 1)]
        thumb = limb(palm, palm + (-0.2 * side, -0.06, 0.27), 0.11, 0.09)
        fore = melt(0.045, shaggy(limb(there(ELBOW), there(HAND), 0.25, 0.2), 0.04), ball(palm, 0.24, (1.05, 0.9, 0.8)), *fingers, thumb)
        low, high = (0.35 if side > 0 else -1.85, 0.2, -0.35), (1.85 if side > 0 else -0.35, 2.25, 0.95)
        model.add(streaked, fire(upper, low, high, 0.045, 420), node=f"arm{name}")
        model.add(streaked, fire(fore, low, high, 0.036, 1300), node=f"hand{name}")
        elbow = np.array(there(ELBOW))
        model.add(streaked, *(lock(elbow + (0.16 * side, 0.1 - 0.14 * n, -0.06), (side, -0.3, -0.4), 0.24) for n in range(3)), node=f"arm{name}")
    return model
