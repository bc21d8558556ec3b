"""The ward behind the game, with its red lamp where the game lets it flash."""
from studio.photograph import photograph
from studio.stage import empty_stage

from ._dezedor import DRAFT, HEIGHT, WIDTH
from ._parts import VIVID
from ._ward import ward


class Ward:
    def save(self, folder, name):
        stage = empty_stage()
        ward(stage)
        stage.lamp((-3, 8, 9), (0, 0.5, 0), 1100, "#fff0d8", 5)
        stage.lamp((7, 3, 8), (0, 0, 0), 260, "#9fd8ff", 6)
        stage.sky("#bfe4ff", 0.3)
        # From here the lens takes in just the picture's part of the wall.
        stage.camera((0, 0, WIDTH / 100 * 50 / 36), (0, 0, 0), lens=50)
        size = (WIDTH // 2, HEIGHT // 2) if DRAFT else (WIDTH, HEIGHT)
        photograph(
            stage, folder / f"{name}.webp", size, rays=24 if DRAFT else 64, bounces=2, rounds=4,
            look="High Contrast", finish=VIVID, quality=78,
        )
        return f"{size[0]} x {size[1]}"


def make():
    return Ward()
