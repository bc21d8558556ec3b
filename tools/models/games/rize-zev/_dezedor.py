"""Dezedor on his trolley, seen from above: his head to the left, his feet to the right. One unit is 100 pixels of the
picture, whose middle is the origin; up is +z, towards whoever looks."""
import os

import numpy as np
from mathutils import Matrix

from studio.materials import metal, plain
from studio.photograph import photograph
from studio.stage import empty_stage
from workshop.clay import ball, carve, fire_finely, limb, melt
from workshop.maths import mix, ramp
from workshop.paints import plain as paint_of
from workshop.pictures import rgb
from workshop.shapes import box, lathe, tube

from ._parts import ALL, VIVID

WIDTH, HEIGHT = 1344, 752
#: His face ends here, in pixels from the left.
FACE_EDGE = 480
#: Small and quick, to try things out.
DRAFT = bool(os.environ.get("DRAFT"))
#: The slots in the picture's pixels, as in the game's own table: centre, radius and what lies in it.
SLOTS = (
    (205, 335, 68, "brain"), (737, 283, 68, "heart"), (593, 283, 68, "lungs"), (591, 428, 68, "liver"),
    (735, 428, 68, "kidney"), (873, 300, 58, "wishbone"), (873, 428, 58, "tooth"), (677, 100, 50, "funny-bone"),
    (808, 100, 50, "finger"), (664, 640, 51, "finger"), (1031, 245, 54, "kneecap"), (1031, 488, 54, "kneecap"),
    (1191, 243, 52, "toe"), (1191, 486, 52, "toe"),
)
SKIN, SPOTS, HORN, GOWN, DOTS, HEM = "#5fe0ae", "#35b98a", "#a878ff", "#a9dcff", "#4f9be8", "#ffffff"
VINYL = {"rough": 0.38, "coat": 0.45, "flesh": 0.05}


def at(x, y, z=0.0):
    return (x - WIDTH / 2) / 100, (HEIGHT / 2 - y) / 100, z


def _skin():
    """Body and limbs, without the gown."""
    head = melt(
        0.5, ball(at(262, 376, 0.85), 1.75, (1.1, 1.02, 0.72)), ball(at(372, 376, 0.9), 1.0, (1.0, 1.5, 0.85))
    )
    ears = [ball(at(300, 376 + side * 186, 0.8), 0.3, (1.2, 0.9, 0.7)) for side in (-1, 1)]
    elbow, wrist = at(672, 104, 0.62), at(790, 100, 0.6)
    limbs = [
        limb(at(540, 225, 0.6), elbow, 0.5, 0.58),
        limb(elbow, wrist, 0.54, 0.42),
        limb(at(520, 525, 0.6), at(560, 620, 0.6), 0.5, 0.46),
        limb(at(560, 620, 0.6), at(650, 640, 0.6), 0.46, 0.42),
        limb(at(420, 376, 0.6), at(540, 376, 0.6), 0.75),
    ]
    digits = []
    for x, y in ((810, 100), (666, 640)):
        limbs.append(ball(at(x, y, 0.62), 0.66, (1, 1, 0.8)))
        digits += [limb(at(x + 35, y + 0.8 * a, 0.6), at(x + 92 - 0.012 * a * a, y + 1.25 * a, 0.56), 0.2) for a in (-42, 0, 42)]
        inwards = 1 if y < 376 else -1
        digits.append(limb(at(x - 10, y + 40 * inwards, 0.6), at(x + 12, y + 92 * inwards, 0.6), 0.2))
    for hip, knee in ((300, 244), (440, 487)):
        limbs += [
            limb(at(900, hip, 0.6), at(1031, knee, 0.62), 0.7, 0.66),
            limb(at(1031, knee, 0.62), at(1150, knee, 0.55), 0.6, 0.42),
            ball(at(1188, knee, 0.65), 0.72, (0.95, 1.15, 0.95)),
        ]
        digits += [ball(at(1253 - 0.004 * a * a, knee + a, 0.75), size) for a, size in ((-60, 0.27), (-2, 0.3), (58, 0.27))]
    return melt(0.07, melt(0.18, head, *ears, *limbs), *digits)


def _gown():
    belly = ball(at(705, 366, 0.62), 2.0, (1.4, 1.12, 0.62))
    chest = ball(at(600, 360, 0.62), 1.75, (1.05, 1.1, 0.66))
    hem = ball(at(860, 366, 0.6), 1.55, (0.92, 1.2, 0.72))
    sleeves = [limb(at(560, 210, 0.62), at(612, 160, 0.62), 0.62, 0.66), limb(at(530, 520, 0.62), at(548, 578, 0.62), 0.6, 0.6)]
    body = melt(0.35, belly, chest, hem, *sleeves)
    return lambda points: np.maximum(
        body(points) + 0.02 * np.sin(5 * points[:, 1]) * ramp(0.5, 2.6, points[:, 0]), points[:, 0] - 2.78 - 0.05 * np.sin(4 * points[:, 1])
    )


#: Places and sizes of the darker spots, in pixels.
BLOTS = (
    (112, 300, 22), (150, 262, 15), (120, 452, 26), (165, 492, 16), (96, 380, 12), (250, 548, 14), (600, 128, 20), (736, 70, 13),
    (742, 128, 12), (590, 652, 18), (960, 218, 20), (985, 292, 13), (1105, 228, 16), (1112, 270, 11), (962, 470, 18),
    (1092, 510, 18), (1120, 470, 11), (985, 530, 12),
)


def _near(s, spot, size):
    x, y, _ = at(*spot)
    return np.hypot(s.at[:, 0] - x, s.at[:, 1] - y) * 100 / size


def _skin_paint(s):
    colour = np.tile(rgb(SKIN), (len(s.at), 1))
    for x, y, size in BLOTS:
        colour = mix(colour, rgb(SPOTS), ramp(1.06, 0.94, _near(s, (x, y), size)))
    for y in (238, 514):
        colour = mix(colour, rgb("#ff8fa0"), 0.75 * ramp(1, 0, _near(s, (388, y), 60)))
    return colour


def _gown_paint(s):
    x, y = s.at[:, 0] / 0.46, s.at[:, 1] / 0.4
    row = np.floor(y)
    dot = np.hypot(x + 0.5 * (row % 2) - np.floor(x + 0.5 * (row % 2)) - 0.5, (y - row - 0.5) * 0.87)
    colour = mix(np.tile(rgb(GOWN), (len(s.at), 1)), rgb(DOTS), ramp(0.2, 0.15, dot))
    return mix(colour, rgb(HEM), ramp(2.55, 2.6, s.at[:, 0]))


def _top(body, x, y):
    """How high the body reaches there."""
    heights = np.linspace(3, 0, 301)
    inside = body(np.float32([(x, y, z) for z in heights])) < 0
    return heights[inside.argmax()] if inside.any() else 0


def _face(stage, mood, top, gaze):
    def put(body, paint, low, high, step=0.02, **finish):
        stage.add_painted(fire_finely(body, low, high, step), paint_of(paint, 0.02), "face", **(VINYL | finish))

    shocked, glad = mood == "shocked", mood == "glad"
    size = 0.52 if shocked else 0.45
    for side in (-1, 1):
        x, y, _ = at(334, 376 + side * 76)
        z = top(x, y)
        box_of = (x - 0.9, y - 0.9, z - 0.9), (x + 0.9, y + 0.9, z + 0.9)
        if glad:
            turns = np.linspace(-1.25, 1.25, 9)
            arch = [(x - 0.26 * np.cos(a) + 0.1, y + 0.3 * np.sin(a), z + 0.06) for a in turns]
            put(melt(0.02, *(limb(a, b, 0.06) for a, b in zip(arch, arch[1:]))), "#15201c", *box_of, rough=0.3)
        else:
            put(ball((x, y, z - 0.05), size, (1, 1, 0.75)), "#ffffff", *box_of, rough=0.12, coat=1.0, flesh=0)
            pupil = 0.15 if shocked else 0.25
            high = z - 0.05 + 0.75 * size
            on_eye = (x - 0.02 + gaze * size, y - side * 0.05, high - 0.06 - 0.75 * size * (1 - np.sqrt(1 - gaze**2)))
            put(ball(on_eye, pupil, (1, 1, 0.55 + 0.3 * gaze)), "#151021", *box_of, step=0.012, rough=0.1, coat=1.0)
            spark = on_eye[0] - 0.08, on_eye[1] + 0.08, on_eye[2] + 0.09
            put(ball(spark, 0.3 * pupil, (1, 1, 0.5)), "#ffffff", *box_of, step=0.01)
        # Above is to the left. Fright draws the inner ends up.
        brow, inner = x - size - 0.07, y - side * -0.24
        low_end = brow + (0.1 if shocked else 0.02)
        put(
            melt(0.03, limb((brow, inner, z + 0.05), (brow - 0.03, y, z + 0.1), 0.07), limb((brow - 0.03, y, z + 0.1), (low_end, 2 * y - inner, z), 0.07)),
            "#2b7d62", (brow - 0.6, y - 0.6, z - 0.6), (brow + 0.6, y + 0.6, z + 0.6),
        )
    x, y, _ = at(404, 376)
    z = top(x, y)
    low, high = (x - 0.9, y - 1.1, z - 0.7), (x + 0.9, y + 1.1, z + 0.6)
    if shocked:
        mouth = ball((x, y, z), 0.42, (1.0, 0.85, 0.3))
    else:
        wide = 0.74 if glad else 0.66
        mouth = carve(ball((x - 0.12, y, z), wide, (0.78, 1, 0.26)), ball((x - 0.62, y, z), 0.62, (0.95, 2.2, 2)), 0.05)
    put(mouth, "#4a1030", low, high, rough=0.3)
    put(ball((x + 0.2, y, z + 0.04), 0.24 if shocked else 0.27, (0.7, 1.1, 0.4)), "#ff6f8d", low, high)
    tooth = (x - 0.2 if shocked else x - 0.02, y - 0.13, z + 0.12)
    put(ball(tooth, 0.12, (1.2, 1, 0.6)), "#ffffff", low, high, step=0.014, rough=0.1, coat=1.0)


def _slots(stage, top, turn):
    rim, wall = metal("#ffd57a", 0.22), plain("#7a2340", 0.5)
    for px, py, radius, part in SLOTS:
        x, y, _ = at(px, py)
        r = radius / 100
        z = max(top(x + r * np.cos(a), y + r * np.sin(a)) for a in np.linspace(0, 6, 12)) + 0.02
        cup = [(r + 0.03, -0.5), (r + 0.05, 0.0), (r + 0.02, 0.05), (r - 0.03, 0.05), (r - 0.06, 0.0)]
        stage.add(lathe(cup, 72, capped=False).turned(x=np.pi / 2).at(x, y, z), rim)
        inner = [(r - 0.055, 0.0), (r - 0.08, -0.34), (0.001, -0.36)]
        stage.add(lathe(inner, 72, capped=False).turned(x=np.pi / 2).at(x, y, z), wall)
        ALL[part](stage, Matrix.Translation((x, y, z - 0.16)) @ Matrix.Rotation(turn, 4, "Z") @ Matrix.Scale(1.5 * r, 4))


def trolley(stage):
    cloth, piping, steel, rubber = plain("#1d5c7d", 0.75), plain("#f4f8ff", 0.6), metal("#dfe7ef", 0.2), plain("#20242c", 0.5)
    stage.add(box(12.9, 6.3, 0.5, 0.2).at(0, 0, -0.25), cloth, rounded=0)
    edge = [(6.3, 3.0), (-6.3, 3.0), (-6.3, -3.0), (6.3, -3.0), (6.3, 3.0)]
    stage.add(tube([(x, y, 0.0) for x, y in edge], 0.05, 10), piping)
    for side in (-1, 1):
        y = 3.48 * side
        stage.add(tube([(-5.6, 3.1 * side, 0.1), (-5.5, y, 0.35), (5.5, y, 0.35), (5.6, 3.1 * side, 0.1)], 0.085, 14), steel)
        for x in (-5.9, 5.9):
            stage.add(lathe([(0.001, -0.1), (0.26, -0.1), (0.28, 0), (0.26, 0.1), (0.001, 0.1)], 40).turned(x=np.pi / 2).at(x, y, -0.2), rubber)
            stage.add(lathe([(0.001, 0), (0.1, 0), (0.1, 0.14), (0.001, 0.16)], 30).turned(x=np.pi / 2).at(x, y, -0.1), steel)


def build(stage, mood="calm", step=0.03, turn=0.0, gaze=0.0):
    """For those who look from elsewhere, `turn` sets the parts upright and `gaze` (0..1) moves his eyes to his feet."""
    skin, gown = _skin(), _gown()
    cups = [limb((*at(px, py)[:2], 0.6), (*at(px, py)[:2], 3.0), radius / 100 - 0.02) for px, py, radius, _ in SLOTS]
    low, high = (-6.5, -3.7, -0.1), (6.5, 3.7, 2.4)

    def whole(points):
        return np.minimum(skin(points), gown(points))

    def top(x, y):
        return _top(whole, x, y)

    def opened(body):
        return lambda points: np.maximum(body(points), -np.minimum.reduce([cup(points) for cup in cups]))

    stage.add_painted(fire_finely(opened(skin), low, high, step), _skin_paint, "skin", **VINYL)
    stage.add_painted(fire_finely(opened(gown), low, high, step), _gown_paint, "gown", rough=0.8, sheen=0.4)
    for side in (-1, 1):
        horn = melt(0.05, limb(at(128, 376 + side * 118, 1.2), at(78, 376 + side * 146, 1.35), 0.3, 0.2),
                    limb(at(78, 376 + side * 146, 1.35), at(48, 376 + side * 138, 1.5), 0.2, 0.07))
        stage.add_painted(fire_finely(horn, low, high, 0.03), paint_of(HORN, 0.04), "horn", **VINYL)
    pillow = ball(at(232, 376, 0.05), 1.0, (2.1, 2.85, 0.42))
    stage.add_painted(fire_finely(pillow, (-7, -3.7, -0.3), (0, 3.7, 1), 0.05), paint_of("#f7f3ff", 0.02), "pillow", rough=0.9, sheen=0.3)
    _slots(stage, top, turn)
    _face(stage, mood, top, gaze)
    trolley(stage)


def lights(stage):
    stage.lamp((-4, 6, 9), (0, 0, 0), 1500, "#fff1dc", 4)
    stage.lamp((7, -4, 8), (0, 0, 0), 420, "#a8dcff", 6)
    stage.sky("#cfe6ff", 0.45)


class Portrait:
    """`face` leaves out all but his head, to be laid over the whole picture."""

    def __init__(self, mood="calm", face=False):
        self.mood, self.face = mood, face

    def save(self, folder, name):
        stage = empty_stage()
        build(stage, self.mood, 0.05 if DRAFT else 0.025)
        lights(stage)
        camera = stage.camera((0, 0, 14), (0, 0, 0)).data
        camera.type, camera.ortho_scale = "ORTHO", WIDTH / 100
        if self.face:
            render = stage.scene.render
            render.use_border = render.use_crop_to_border = True
            render.border_min_x, render.border_max_x = 0, FACE_EDGE / WIDTH
            render.border_min_y, render.border_max_y = 0, 1
        size = (WIDTH // 2, HEIGHT // 2) if DRAFT else (WIDTH, HEIGHT)
        photograph(
            stage, folder / f"{name}.webp", size, rays=24 if DRAFT else 64, bounces=2, rounds=3, see_through=True,
            look="High Contrast", exposure=0.1, finish=VIVID, quality=84,
        )
        return f"{size[0]} x {size[1]}"
