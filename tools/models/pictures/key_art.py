"""The player: nobody in particular, from behind, with the last dart in hand and the whole hall ahead."""
import numpy as np
from mathutils import Matrix

from people.body import Body, on_arm
from people.close_up import Face, Head
from people.patterns import sides
from people.sitting import THROWING, posed
from people.wardrobe import collar, shirt
from studio.crowd import Crowd
from studio.furniture import ray
from studio.materials import glow, plain
from studio.photograph import ENLARGED, photograph
from studio.props import dart, dartboard
from studio.stage import empty_stage
from workshop.clay import fire_finely
from workshop.paints import plain as one_colour
from workshop.shapes import box, hoop, sphere


def _player(stage, fineness):
    face = Face(
        skin="#b98060",
        hair="#2a1a12",
        hair_style="short",
        muscle=1.0,
        outfit=(shirt(sides("#1b2436", "#e0a52e", 0.17)), collar(one_colour("#e0a52e", 0.05))),
    )
    head, body = Head(face), Body(face)

    def wear(distance, paint, step, **finish):
        shape = fire_finely(distance, (-0.95, 0.45, -0.36), (0.95, 1.46, 0.42), step / fineness)
        moved, bones = posed(shape.points, body.weights(shape.points), THROWING)
        thing = stage.add_painted(shape, paint, "player", **finish)
        thing.data.vertices.foreach_set("co", moved.astype(np.float32).ravel())
        thing.data.update()
        return bones

    bones = wear(body.distance, one_colour(face.skin, 0.04), 0.006, rough=0.5, flesh=0.08)
    for garment in face.outfit:
        wear(lambda points: garment.distance(points, body.distance(points)), garment.paint, 0.0045, **garment.finish)
    for layer, paint, finish in (
        (head.flesh, head.skin_paint, {"flesh": 0.08}),
        (head.hair(), head.hair_paint, {"rough": 0.5}),
    ):
        shape = fire_finely(layer, (-0.36, -0.36, -0.36), (0.36, 0.44, 0.33), 0.0035 / fineness)
        stage.add_painted(
            shape.turned(0.02, -0.16, 0.05).scaled(0.9, 0.9, 0.9).at(0, 1.515, 0.015), paint, "head", **finish
        )
    grip = on_arm(0.635, 0.05, 0.06) * (-1, 1, 1)
    hand = bones["RightHand"] @ np.append(grip, 1)
    return hand[:3]


def make(folder, name, draft=False):
    stage = empty_stage()
    hand = _player(stage, 0.5 if draft else 0.9)
    # The player looks towards +z, and so does the camera behind.
    way = Matrix.Translation(hand + (-0.01, 0.02, 0.2)) @ Matrix.Rotation(np.pi, 4, "Y") @ Matrix.Rotation(0.12, 4, "X")
    dart(stage, way, "#ffcf4a", length=0.46)
    far = 7.5
    board = Matrix.Translation((0.5, 2.75, far)) @ Matrix.Rotation(np.pi, 4, "Y")
    dartboard(stage, board, 0.8, surround=plain("#14110f", 0.7), lit=0.8)
    for ring, thick, colour, power in (
        (1.42, 0.05, "#ffe7b5", 14),
        (1.8, 0.07, "#ffae2b", 9),
        (2.3, 0.04, "#3f8cff", 7),
    ):
        stage.add(hoop(ring, ring + thick, 0.1, 128).turned(x=np.pi / 2).at(0.5, 2.75, far + 0.2), glow(colour, power))
    stage.add(box(40, 0.1, 30).at(0, -0.05, 4), plain("#1a2036", 1.0, shine=0))
    stage.add(box(60, 30, 0.1).at(0, 10, far + 6), plain("#0a1024", 0.9))
    crowd, luck = Crowd(
        stage, kinds=(("short", -1.3), ("bob", 0.95), ("quiff", -1.2), ("long", -1.4), ("bald", 0.95), ("curls", -1.35))
    ), np.random.default_rng(6)
    for row in range(7):
        for seat in range(12):
            for side in (-1, 1):
                x = 0.62 + side * (2.6 + 0.72 * seat)
                crowd.put(
                    x,
                    -0.5 + 0.32 * row,
                    far - 2.6 + 0.9 * row + luck.uniform(-0.1, 0.1),
                    np.pi + side * 0.5 + luck.normal(0, 0.15),
                    luck.uniform(0.95, 1.08),
                )
    for n in range(9):
        x, colour = -7 + 1.9 * n, ("#ffc45a", "#4a90ff", "#ff8a3a")[n % 3]
        stage.add(sphere(0.13, 16).at(x, 7.2, far + 1.5), glow(colour, 35))
        ray(stage, (x, 7.2, far + 1.5), (0.3 * x + 2.2 * (-1) ** n, 0, far - 3), 8.5, 0.8, colour, 0.35, 0.1)
    # A rim of gold on one side and blue on the other.
    stage.lamp((-1.7, 2.5, 1.5), (0, 1.3, 0), 80, "#ffb347", 0.7)
    stage.lamp((1.9, 2.3, 1.2), (0, 1.3, 0), 90, "#5a9dff", 0.7)
    stage.lamp((-0.8, 2.6, -2.6), (0, 1.25, 0), 26, "#ffdfc2", 1.6)
    stage.lamp((0.62, 5, far - 4), (0.62, 0, far + 2), 260, "#8fa8ff", 5)
    stage.sky("#101830", 0.5)
    stage.camera((-0.2, 1.62, -2.5), (0.06, 1.56, 2), lens=58, sharp_at=(0, 1.5, 0), f_stop=1.6)
    size, rays = ((400, 480), 32) if draft else ((800, 960), 32)
    photograph(
        stage,
        folder / f"{name}.jpg",
        size,
        rays=rays,
        bounces=2,
        bloom=0.06,
        exposure=0.35,
        quality=84,
        finish=ENLARGED,
    )
