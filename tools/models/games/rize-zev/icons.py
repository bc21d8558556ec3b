"""The parts one by one, for the tray and the card."""
import numpy as np

from studio.photograph import photograph
from studio.stage import empty_stage

from ._parts import ALL, VIVID

SIZE = 176


class Icons:
    def save(self, folder, _):
        for name, model in ALL.items():
            stage = empty_stage()
            model(stage, np.eye(4))
            stage.lamp((-2.5, 3, 4), (0, 0, 0), 190, "#fff4e0", 2.5)
            stage.lamp((3, -1, 3), (0, 0, 0), 50, "#bfe6ff", 3)
            stage.sky("#dfeeff", 0.55)
            camera = stage.camera((0, 0, 6), (0, 0, 0)).data
            camera.type, camera.ortho_scale = "ORTHO", 1.28
            photograph(
                stage, folder / "icons" / f"{name}.webp", (SIZE, SIZE), rays=48, bounces=2, rounds=3, see_through=True,
                exposure=0.25, look="High Contrast", finish=VIVID, quality=84,
            )
        return f"{len(ALL)} pictures"


def make():
    return Icons()
