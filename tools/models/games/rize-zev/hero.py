"""Dezedor from the foot of his trolley, for the set-up screen and the card. It goes beside the game's other art."""
import numpy as np
from mathutils import Matrix, Vector

from studio.photograph import ENLARGED, photograph
from studio.stage import empty_stage

from ._dezedor import DRAFT, build
from ._parts import VIVID
from ._ward import ward

#: The wall stands behind his head.
WALL = np.array([(0, 0, 1, -7.4), (1, 0, 0, 0), (0, 1, 0, -1.0), (0, 0, 0, 1)], dtype=float)


class Hero:
    def save(self, folder, _):
        stage = empty_stage()
        build(stage, "calm", 0.05 if DRAFT else 0.025, turn=np.pi / 2, gaze=0.62)
        ward(stage, WALL)
        stage.lamp((5, -7, 10), (-2, 0, 0), 1500, "#fff1dc", 4)
        stage.lamp((3, 9, 6), (-2, 0, 0), 500, "#9fd8ff", 5)
        stage.lamp((-4, 0, 6), (-7.4, 0, 1), 160, "#ffe2b8", 3)
        stage.sky("#bfe4ff", 0.35)
        at, towards = Vector((10.4, 0, 9.0)), Vector((-2.7, 0, 0.95))
        camera = stage.camera(at, towards, lens=44)
        camera.matrix_world = Matrix.Translation(at) @ (at - towards).to_track_quat("Z", "Y").to_matrix().to_4x4()
        size = (640, 360) if DRAFT else (1280, 720)
        photograph(
            stage, folder.parent / "art/hero.jpg", size, rays=24 if DRAFT else 48, bounces=2, rounds=4,
            look="High Contrast", finish=(*ENLARGED, *VIVID), quality=84,
        )
        return f"{size[0]} x {size[1]}"


def make():
    return Hero()
