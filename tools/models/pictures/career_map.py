"""One road, from the pub to The Big One, over hills at dusk. Each place stands where the app puts its sign."""
import numpy as np
from mathutils import Matrix, Vector

from studio.materials import glow, metal, plain
from studio.photograph import ENLARGED, photograph
from studio.props import curve
from studio.stage import empty_stage
from workshop.clay import ball, fire, melt
from workshop.maths import clouds, mix, noise, ramp
from workshop.pictures import rgb
from workshop.shapes import Shape, lathe, sphere
from workshop.shapes import beam as bar

from .map_places import big_one, county, pub, school, tour

SIZE = 1344, 752
#: Where the signs' feet stand, in shares of the picture from its upper left, and how high the ground is there.
PLACES = ((0.124, 0.80, 0.0), (0.352, 0.686, 0.5), (0.561, 0.576, 1.3), (0.74, 0.474, 2.4), (0.879, 0.328, 4.4))
CAMERA, TARGET, LENS = (0, 12, 27), (0, 4.6, 0), 32


def _ground(across, down, height):
    """The place at a height that shows at a point of the picture."""
    eye, ahead = Vector(CAMERA), (Vector(TARGET) - Vector(CAMERA)).normalized()
    right = ahead.cross(Vector((0, 1, 0))).normalized()
    up = right.cross(ahead)
    way = ahead * LENS + right * (across - 0.5) * 36 + up * (0.5 - down) * 36 * SIZE[1] / SIZE[0]
    return np.array(eye + way * ((height - eye.y) / way.y))


def _smooth_path(points, steps=26):
    points = np.array(points)
    flat = np.array(curve(*[(x, y) for x, y in points[:, [0, 2]]], steps=steps))
    high = np.array(curve(*[(n, y) for n, y in enumerate(points[:, 1])], steps=steps))
    return np.column_stack([flat[:, 0], high[:, 1], flat[:, 1]])


def _road():
    feet = [_ground(*place) for place in PLACES]
    bends = [(-0.03, 0.9, 0.0), (0.235, 0.79, 0.2), (0.46, 0.665, 0.9), (0.655, 0.56, 1.8), (0.83, 0.435, 3.3)]
    points = [_ground(*bends[0])]
    for foot, bend in zip(feet, [*bends[1:], None]):
        points.append(foot)
        if bend:
            points.append(_ground(*bend))
    return feet, _smooth_path([*points, feet[-1] + (0.4, 0.1, -2.5)])


class Land:
    def __init__(self, road, flats):
        self.road, self.flats = road, flats

    def nearest(self, x, z):
        """Distance from the road, and the road's height there."""
        away = np.hypot(x[:, None] - self.road[None, :, 0], z[:, None] - self.road[None, :, 2])
        closest = away.argmin(axis=1)
        weights = 1 / (away + 0.15) ** 4
        return away[np.arange(len(x)), closest], (weights * self.road[:, 1]).sum(axis=1) / weights.sum(axis=1)

    def height(self, x, z):
        away, level = self.nearest(x, z)
        p = np.column_stack([x, np.zeros_like(x), z])
        hills = 4.2 * (clouds(p * 0.1 + 9, 3) - 0.42) + 0.4 * (noise(p * 0.7) - 0.5)
        mountains = ramp(-36, -70, z) * (3 + 30 * np.abs(clouds(p * 0.06 + 31, 4) - 0.46))
        free = ramp(0.9, 5.5, away)
        for spot, reach in self.flats:
            near = np.hypot(x - spot[0], z - spot[2])
            level = level + (spot[1] - level) * ramp(1.5 * reach, 0.9 * reach, near)
            free = free * ramp(0.9 * reach, 1.9 * reach, near)
        return level + free * hills + mountains

    def at(self, x, z):
        return float(self.height(np.array([x]), np.array([z]))[0])


def _terrain(stage, land):
    xs, zs = np.linspace(-60, 60, 460), np.concatenate([np.linspace(-100, -36, 90), np.linspace(-35.7, 14, 230)])
    x, z = (grid.ravel() for grid in np.meshgrid(xs, zs))
    y = np.concatenate([land.height(a, b) for a, b in zip(np.array_split(x, 40), np.array_split(z, 40))])
    rows, columns = len(zs), len(xs)
    corner = (np.arange(rows - 1)[:, None] * columns + np.arange(columns - 1)).ravel()
    triangles = np.concatenate(
        [
            np.column_stack([corner, corner + columns, corner + columns + 1]),
            np.column_stack([corner, corner + columns + 1, corner + 1]),
        ]
    )
    shape = Shape(np.column_stack([x, y, z]), triangles, np.zeros(len(triangles), bool), np.pi)

    def paint(s):
        p = s.at
        flat = p * (1, 0, 1)
        # Fields, each with its own crop and its own rows.
        cell = np.floor(flat[:, [0, 2]] @ np.array([[0.26, 0.1], [-0.1, 0.26]]) + 0.5 * noise(flat * 0.3)[:, None])
        luck = (np.sin(cell[:, 0] * 12.99 + cell[:, 1] * 78.2) * 43758.5) % 1
        crops = np.array([rgb(code) for code in ("#5f9a3a", "#7fae3f", "#4c8738", "#b9a545", "#6d9f48", "#8fb552")])
        colour = crops[(luck * 6).astype(int) % 6]
        rows_ = np.sin((p[:, 0] * np.cos(luck * 6) + p[:, 2] * np.sin(luck * 6)) * 11)
        colour = colour * (0.93 + 0.09 * rows_ + 0.22 * (clouds(p * 1.5, 3) - 0.5))[:, None]
        high = ramp(7.5, 10, p[:, 1] + 2 * noise(p * 0.5))
        colour = mix(colour, rgb("#75708f") * (0.8 + 0.5 * noise(p * 2))[:, None], high)
        colour = mix(colour, rgb("#f4f1fb"), ramp(12.5, 14, p[:, 1] + 3 * noise(p * 0.6)))
        away, _ = land.nearest(p[:, 0], p[:, 2])
        return mix(colour, rgb("#a98b57"), 0.55 * ramp(1.15, 0.7, away))

    thing = stage.add_painted(shape, paint, "land", rough=0.95)
    return thing


def _ribbon(road, width, lift, land):
    way = np.gradient(road[:, [0, 2]], axis=0)
    way /= np.hypot(*way.T)[:, None]
    side = np.column_stack([-way[:, 1], np.zeros(len(way)), way[:, 0]]) * width / 2
    rows = []
    for share in (-1, -0.5, 0, 0.5, 1):
        edge = road + side * share
        edge[:, 1] = np.maximum(land.height(edge[:, 0], edge[:, 2]), road[:, 1]) + lift - 0.02 * abs(share)
        rows.append(edge)
    count = len(road)
    triangles = [
        t
        for r in range(4)
        for i in range(count - 1)
        for a, b in [(r * count + i, (r + 1) * count + i)]
        for t in ((a, a + 1, b + 1), (a, b + 1, b))
    ]
    return Shape(np.concatenate(rows), np.array(triangles), np.zeros(len(triangles), bool), np.pi)


def _woods(stage, land, keep_off):
    luck = np.random.default_rng(12)
    trunk = plain("#5a3a22", 0.9)
    crowns = [plain(colour, 0.9, 0.4, (9, 9, 9)) for colour in ("#3f7a35", "#5d9140", "#2f6a45", "#c9832e", "#83a544")]
    round_tree = fire(
        melt(
            0.12,
            ball((0, 0.75, 0), 0.36),
            ball((0.22, 0.6, 0.1), 0.24),
            ball((-0.22, 0.62, 0.05), 0.25),
            ball((0.02, 0.6, 0.24), 0.22),
        ),
        (-0.6, 0.2, -0.5),
        (0.6, 1.3, 0.6),
        0.045,
        900,
    )
    fir = lathe([(0.001, 0.18), (0.33, 0.2), (0.14, 0.55), (0.26, 0.56), (0.09, 0.9), (0.18, 0.91), (0.001, 1.4)], 9)
    first = {}
    for _ in range(5200):
        x, z = luck.uniform(-42, 42), luck.uniform(-48, 13)
        away = land.nearest(np.array([x]), np.array([z]))[0][0]
        if away < 1.5 or any(
            abs(x - spot[0]) < wide and -deep < z - spot[2] < 2.4 * deep for spot, wide, deep in keep_off
        ):
            continue
        grove = noise(np.array([[x * 0.24, 3.0, z * 0.24]]))[0]
        y = land.at(x, z)
        if grove < 0.56 - 0.05 * (z < -20) or y > 9.5:
            continue
        kind = int(y > 5 or luck.random() < 0.25)
        colour = luck.integers(5) if not kind else 2
        size = luck.uniform(1.1, 1.9)
        place = (
            Matrix.Translation((x, y - 0.06, z)) @ Matrix.Rotation(luck.uniform(0, 6), 4, "Y") @ Matrix.Scale(size, 4)
        )
        key = kind, colour
        if key not in first:
            first[key] = stage.add((fir if kind else round_tree).at(0, -60, 0), crowns[colour]), stage.add(
                lathe([(0.06, 0), (0.045, 0.5)], 8).at(0, -60, 0), trunk
            )
        for thing in first[key]:
            stage.again(thing, place)


#: What stands there, its share of the picture's width, its own width, and how far right of its sign and above it.
BUILDERS = (
    (pub, 0.175, 3.6, 0.0, 0.06),
    (county, 0.19, 3.8, -0.038, 0.058),
    (school, 0.195, 4.2, -0.04, 0.062),
    (tour, 0.185, 4.0, -0.036, 0.06),
    (big_one, 0.19, 4.0, -0.01, 0.05),
)


def make(folder, name, draft=False):
    stage = empty_stage()
    feet, road = _road()
    plans = []
    for (across, down, height), (build, share, wide, right, up) in zip(PLACES, BUILDERS):
        at = _ground(across + right, down - up, height + 0.25)
        size = share * np.linalg.norm(at - CAMERA) * 36 / LENS / wide
        plans.append((build, at, size, 0.62 * wide * size))
    land = Land(road, [(at, reach) for _, at, _, reach in plans])
    _terrain(stage, land)
    stage.add(_ribbon(road, 1.5, 0.06, land), plain("#6d4f35", 0.9))
    stage.add(_ribbon(road, 1.22, 0.1, land), plain("#f0d9a4", 0.85, 0.25, (4, 4, 4)))
    for build, at, size, _ in plans:
        build(stage, at, size)
    for foot, (_, _, size, _) in zip(feet, plans):
        stage.add(
            lathe([(0.001, 0), (0.42, 0), (0.42, 0.07), (0.34, 0.1), (0.001, 0.1)], 40)
            .scaled(size, size, size)
            .at(foot[0], foot[1] + 0.05, foot[2]),
            metal("#f2c14e", 0.3),
        )
    _woods(stage, land, [(at, 1.05 * reach, reach) for _, at, _, reach in plans])
    # Lamps along the road.
    for n in range(14, len(road) - 8, 13):
        way = road[n + 1] - road[n - 1]
        side = np.array([-way[2], 0, way[0]]) / np.hypot(way[0], way[2]) * 0.95 * (-1) ** (n // 13)
        x, z = road[n][0] + side[0], road[n][2] + side[2]
        y = land.at(x, z)
        stage.add(bar((x, y, z), (x, y + 1.2, z), 0.06, 0.06), plain("#1c1c22", 0.5))
        stage.add(sphere(0.15, 14).at(x, y + 1.3, z), glow("#ffcb70", 14))
    # Low sun from the left, and a violet sky.
    stage.sun((-9, 5.6, 5.5), 3.4, "#ffb27a")
    stage.room((0, "#3a3560"), (0.5, "#ffb08a"), (0.56, "#d97fa0"), (0.7, "#5a5aa8"), (1, "#232a63"), strength=0.85)
    stage.camera(CAMERA, TARGET, lens=LENS)
    size, rays = ((672, 376), 24) if draft else ((1344, 752), 28)
    photograph(
        stage, folder / f"{name}.jpg", size, rays=rays, bounces=1, bloom=0.05, exposure=0.2, quality=84, finish=ENLARGED
    )
