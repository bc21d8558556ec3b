"""The foreman: a beaver in a hard hat and a site vest, with the tail that nobody argues with."""
import numpy as np

from people.body import WAIST_Y
from people.clothes import band, shoes, top, trousers
from people.fur import bright_eyes, folded, fur, smile, snout
from people.look import Look
from people.person import on_head, person
from workshop.clay import ball, fire, melt
from workshop.maths import mix, ramp
from workshop.paints import plain, where
from workshop.pictures import rgb
from workshop.shapes import box, hoop, lathe, sphere

FUR, BELLY = "#8a5128", "#d9a36a"
HAT, SILVER = plain("#ffc81f", 0.03), plain("#f2f5ee", 0.03)


def _face(s):
    x, y, z = np.abs(s.local[:, 0]), s.local[:, 1], s.local[:, 2]
    pale = ramp(0.135, 0.095, np.hypot(x, 1.15 * (y + 0.1))) * (z > 0.05)
    return smile(mix(fur(FUR, s), fur(BELLY, s), pale), s, -0.112, 0.09)


def _ears(s):
    x, y = np.abs(s.local[:, 0]), s.local[:, 1]
    inner = ramp(0.04, 0.03, np.hypot(x - 0.205, y - 0.085)) * (s.normal[:, 2] > 0.3)
    return mix(fur(FUR, s), rgb("#4f2a14"), inner)


def head(_):
    teeth = [(box(0.036, 0.07, 0.016, 0.006).at(side * 0.02, -0.142, 0.218), plain("#fffbe8", 0)) for side in (-1, 1)]
    return [(folded(snout(0.135, 0.085, 0.185)), _face)], [
        *bright_eyes((0.084, 0.036, 0.168), 0.046),
        (sphere(0.042, 10).scaled(1.25, 0.8, 0.8).at(0, -0.048, 0.262), plain("#2b1710", 0)),
        *teeth,
    ]


def _stripes(s):
    """Silver bands over both shoulders and round the middle."""
    x, y = np.abs(s.at[:, 0]), s.at[:, 1]
    return (np.abs(x - 0.11) < 0.026) | (np.abs(y - 0.98) < 0.03)


VEST = where(_stripes, SILVER, plain("#ff6a1a", 0.04))
LOOK = Look(
    skin=FUR, head=1.5, belly=1.6, muscle=1.08, hips=1.2,
    outfit=(
        top(VEST, sleeve=0.02, hem_y=WAIST_Y - 0.05, thickness=0.03),
        trousers(plain("#2b4f8c", 0.08), hem_y=0.13, thickness=0.02),
        band(plain("#5a3518"), WAIST_Y - 0.05, WAIST_Y, 0.036),
        shoes(plain("#c98a3a"), top_y=0.16, thickness=0.032),
    ),
)


def _scales(s):
    across, along = s.local[:, 0], s.local[:, 1]
    lines = np.minimum(np.abs(np.sin(48 * (along + across))), np.abs(np.sin(48 * (along - across))))
    return mix(rgb("#4a2e20"), rgb("#2a1812"), ramp(0.34, 0.16, lines))


def make():
    model = person(LOOK, picture_px=1024, head=head, fineness=0.9)
    ears = folded(ball((0.205, 0.085, -0.02), 0.062, (1, 1, 0.45)))
    model.add(_ears, on_head(LOOK, fire(ears, (-0.32, -0.0, -0.08), (0.32, 0.18, 0.05), 0.012, 320)), weights="Head")

    crown = lathe([(0.0, 0.2), (0.09, 0.185), (0.165, 0.135), (0.205, 0.055), (0.212, 0.0), (0.25, -0.012), (0.2, -0.014)], 26)
    ridge = hoop(0.17, 0.214, 0.05, 26, 0.008).turned(z=np.pi / 2).scaled(1, 0.98, 1)
    peak = lathe([(0.0, 0.0), (0.2, 0.0), (0.21, -0.012), (0.0, -0.012)], 22).scaled(0.95, 1, 1.1).at(0, -0.004, 0.09)
    for shape in (crown, ridge, peak):
        model.add(HAT, on_head(LOOK, shape.turned(x=-0.12).at(0, 0.1, -0.008)), weights="Head")

    tail = fire(melt(0.06, ball((0, 0, 0), 0.2, (0.85, 1.35, 0.2)), ball((0, 0.26, 0), 0.07)),
                (-0.24, -0.34, -0.1), (0.24, 0.4, 0.1), 0.018, 420)
    model.add(_scales, tail.turned(x=0.5).turned(z=-0.75).at(0.3, 0.42, -0.3), weights="Hips")
    return model
