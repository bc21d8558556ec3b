"""A stout old harbourmaster: white beard, peaked cap, brass buttons and a long navy coat."""
import numpy as np

from people.body import WAIST_Y, WRIST_AT
from people.clothes import armband, band, shoes, skirt, top, trousers
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, melt, soft_max
from workshop.paints import metal, plain, where
from workshop.shapes import lathe, sphere, tube

NAVY, WHITE = plain("#23345c", 0.08), plain("#fbf6ea", 0.05)
GOLD, BLACK = metal("#f0b234", "#fff3c0"), plain("#17161c")
COAT_HEM_Y = 0.46


def _trim(s):
    """A gold edge down the front and round the hem."""
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (y < COAT_HEM_Y + 0.03) | ((z > 0) & (np.abs(x - 0.012) < 0.012) & (y < 1.02))


def _open(s):
    """The white jersey shows at the neck."""
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0) & (x < 0.4 * np.maximum(0, y - 1.03))


LOOK = Look(
    hair="#f5f0e6", hair_style="fringe", whiskers=("moustache", "beard"), mood="smile", skin="#e59a72",
    head=1.2, nose=1.55, jaw=1.1, belly=1.42, muscle=1.16,
    outfit=(
        top(where(_trim, GOLD, where(_open, WHITE, NAVY)), sleeve=WRIST_AT, thickness=0.024),
        skirt(where(_trim, GOLD, NAVY), hem_y=COAT_HEM_Y, waist=0.262, flare=0.16),
        armband(GOLD, WRIST_AT - 0.075, WRIST_AT - 0.045, 0.04),
        armband(GOLD, WRIST_AT - 0.125, WRIST_AT - 0.095, 0.04),
        band(BLACK, WAIST_Y - 0.035, WAIST_Y + 0.03, 0.046),
        trousers(plain("#2b2f3d")),
        shoes(plain("#e8b21f"), top_y=0.34, thickness=0.03),
    ),
)


def _crown(points):
    """A white top, pushed out over the band."""
    dome = melt(0.05, ball((0, 0.215, -0.005), 0.268, (1.04, 0.42, 1.02)), ball((0, 0.15, 0), 0.215, (1, 0.6, 1)))
    return soft_max(dome(points), 0.12 - points[:, 1], 0.012)


def _peak(points):
    x, y, z = points.T
    slope = np.abs(y - 0.128 + 0.42 * (z - 0.17)) - 0.012
    return np.maximum.reduce([0.8 * slope, np.hypot(x * 0.95, z - 0.09) - 0.22, 0.13 - z])


def make():
    model = person(LOOK, picture_px=1024)

    def wear(paint, *shapes):
        model.add(paint, *(on_head(LOOK, shape.turned(x=-0.08)) for shape in shapes), weights="Head")

    wear(WHITE, fire(_crown, (-0.34, 0.08, -0.34), (0.34, 0.36, 0.34), 0.016, 520))
    wear(BLACK, lathe([(0.219, 0.085), (0.226, 0.165)], 22, capped=False))
    wear(BLACK, fire(_peak, (-0.26, 0.02, 0.1), (0.26, 0.18, 0.36), 0.012, 260))
    cord = [(0.221 * np.sin(a), 0.122, 0.235 * np.cos(a)) for a in np.linspace(-1.1, 1.1, 9)]
    wear(GOLD, tube(cord, 0.014, 5), sphere(0.042, 8).scaled(1, 1.1, 0.5).at(0, 0.2, 0.262))
    for y in (0.9, 0.98, 1.06):
        z = 0.29 - 0.5 * max(0, y - 0.94)
        model.add(GOLD, *(sphere(0.024, 7).at(side * 0.085, y, z) for side in (-1, 1)), weights="Spine01")
    return model
