"""What the customers wear. The scene gives the cloth its colour."""
import numpy as np

from people.clothes import shoes, skirt, top
from people.person import on_head
from workshop.maths import clouds, mix, ramp
from workshop.paints import plain, tinted, where
from workshop.pictures import rgb
from workshop.shapes import lathe, sphere


def _check(s):
    """Gingham, as brightness."""
    lines = sum(np.sin(s.at[:, axis] * 62) > 0 for axis in (0, 1)) / 2
    return np.ones((len(s.at), 3)) * (0.98 - 0.4 * lines)[:, None]


CLOTH = tinted(_check)
DRESS = (top(CLOTH, sleeve=0.1, thickness=0.022), skirt(CLOTH, hem_y=0.36, waist=0.2, flare=0.42), shoes(plain("#fff6ea"), top_y=0.1))


def _straw(s):
    weave = np.sin(260 * np.hypot(s.local[:, 0], s.local[:, 2])) * np.sin(38 * np.arctan2(s.local[:, 0], s.local[:, 2]))
    return mix(rgb("#f6d98c"), rgb("#d9ab55"), 0.3 + 0.3 * weave + 0.2 * clouds(s.at * 9, 2))


def _wear(model, look, paint, *shapes):
    model.add(paint, *(on_head(look, shape.turned(x=-0.16).at(0, 0.105, -0.02)) for shape in shapes), weights="Head")


def sun_hat(model, look):
    _wear(model, look, _straw, lathe([(0.0, 0.215), (0.1, 0.205), (0.165, 0.15), (0.185, 0.055), (0.33, 0.012), (0.34, 0.0), (0.18, 0.03), (0, 0.03)], 26))
    _wear(model, look, tinted(plain("#ffffff", 0.05)), lathe([(0.19, 0.05), (0.198, 0.06), (0.19, 0.108), (0.18, 0.112)], 24, capped=False))
    _wear(model, look, plain("#ffffff", 0), *(sphere(0.026, 6).at(0.12 + 0.034 * np.sin(a), 0.085 + 0.034 * np.cos(a), 0.158) for a in np.linspace(0, 2 * np.pi, 6)[:-1]))
    _wear(model, look, plain("#ffc83a", 0), sphere(0.022, 6).at(0.12, 0.085, 0.178))
