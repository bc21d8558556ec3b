"""Where the career is played. The board always hangs in the middle, and the room around it grows."""
from studio.photograph import ENLARGED, photograph
from studio.stage import empty_stage

from .rooms_of_play.arena import arena
from .rooms_of_play.county import county
from .rooms_of_play.pub import pub
from .rooms_of_play.school import school
from .rooms_of_play.tour import tour

#: What builds it, and how high the camera stands and looks.
ROOMS = {
    "1-pub-league": (pub, 1.55, 1.55),
    "2-county": (county, 2.1, 2.25),
    "3-dart-school": (school, 1.9, 2.1),
    "4-pro-tour": (tour, 2.4, 2.7),
    "5-the-big-one": (arena, 3.2, 4.6),
}


def make(folder, name, draft=False):
    stage = empty_stage()
    build, eye_y, aim_y = ROOMS[name.split("/")[1]]
    away, lens = build(stage)
    stage.camera((0, eye_y, away), (0, aim_y, -8), lens=lens)
    size, rays = ((640, 360), 24) if draft else ((1280, 720), 28)
    photograph(
        stage,
        folder / f"{name}.jpg",
        size,
        rays=rays,
        bounces=2,
        bloom=0.05,
        exposure=0.35,
        quality=82,
        finish=ENLARGED,
    )
