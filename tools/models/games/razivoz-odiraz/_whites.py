"""What the kitchen's staff wear: tall hats, and neckerchiefs in the colour of whoever throws."""
import numpy as np

from people.person import on_head
from workshop.clay import ball, fire, limb, melt
from workshop.paints import plain, tinted
from workshop.shapes import lathe

WHITE = plain("#fffaf0", 0.05, 9)


def toque(model, look, tall=0.2, puff=0.115):
    """Pleated below, billowing above, with a band that the scene colours."""
    top = 0.24 + tall
    crown = melt(
        0.03,
        *(ball((0.12 * np.sin(a), top + 0.02 * np.cos(3 * a), 0.12 * np.cos(a) - 0.02), puff) for a in np.linspace(0, 2 * np.pi, 8)[:-1]),
        ball((0, top + 0.045, -0.02), 0.15),
        limb((0, 0.16, -0.02), (0, top, -0.02), 0.165, 0.16),
    )
    model.add(WHITE, on_head(look, fire(crown, (-0.34, 0.05, -0.34), (0.34, top + 0.26, 0.34), 0.016, 800)), weights="Head")
    band = [(0.182, 0.1), (0.19, 0.11), (0.193, 0.175), (0.186, 0.185)]
    model.add(tinted(), on_head(look, lathe(band, 22, capped=False).at(z=-0.02)), weights="Head")


def neckerchief(model):
    ring = [ball((0.125 * np.sin(a), 1.25 - 0.025 * np.cos(a), 0.02 + 0.115 * np.cos(a)), 0.038) for a in np.linspace(0, 2 * np.pi, 15)[:-1]]
    ends = [limb((0, 1.21, 0.155), (side * 0.06, 1.1, 0.2), 0.034, 0.046) for side in (-1, 1)]
    model.add(tinted(), fire(melt(0.02, *ring, *ends), (-0.25, 1.0, -0.2), (0.25, 1.36, 0.3), 0.016, 450), weights="Spine")


def apron(s):
    x, y, z = np.abs(s.at[:, 0]), s.at[:, 1], s.at[:, 2]
    return (z > 0.02) & (x < 0.14 + 0.5 * np.maximum(0, 0.98 - y)) & (y < 1.13)


def buttons(s):
    """Two rows down the front."""
    x, y = np.abs(s.at[:, 0]), s.at[:, 1]
    return (s.at[:, 2] > 0.02) & (np.hypot(x - 0.065, (y % 0.085) - 0.042) < 0.014) & (y > 0.9)
