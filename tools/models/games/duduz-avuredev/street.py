"""Half-timbered houses in an arc behind the square, all of them awake. The scene lights the panes."""
import numpy as np

from workshop.maths import noise, scatter
from workshop.model import BACK, DOWN, Model
from workshop.paints import TINTED_ALPHA, plain, shingles
from workshop.pictures import rgb
from workshop.shapes import box, prism

RADIUS, REACH, HOUSES = 14.2, np.radians(106.7), 17
PLASTER = ("#d8bf9a", "#cf9f92", "#b8b4cf", "#d9c7a8", "#a9b7c9")
BEAM = rgb("#4f3328")
SLATE = ("#4a62b4", "#5a4f9e", "#3f6f9c")


def _panes(x, y, luck):
    """Whether a window is there, how far its frame reaches over the place, and whether a light burns behind it."""
    column, row = np.round(x / 0.95), np.round((y - 0.95) / 1.15)
    dx, dy = x - 0.95 * column, y - 0.95 - 1.15 * row
    edge = np.maximum(np.abs(dx) / 0.27, np.abs(dy) / 0.36)
    awake = scatter(column + 7, row, 31 * luck) < 0.78
    return dx, dy, edge, awake, column, row


def front(luck, width, tall, door):
    def paint(s):
        x, y, z = s.local[:, 0], s.local[:, 1] + tall / 2, s.local[:, 2]
        ahead = z > 0.9
        colour = rgb(PLASTER[int(luck * 50) % 5]) * (0.86 + 0.24 * noise(s.at * 2.2))[:, None]
        post = np.abs((x + width / 2) % (width / 4) - width / 8) > width / 8 - 0.055
        rail = (np.abs(y - tall * 0.5) < 0.07) | (y > tall - 0.12) | (np.abs(y - 0.24) < 0.05)
        brace = (np.abs(np.abs(x) - 0.35 * width - 0.3 * (y - 0.75 * tall)) < 0.05) & (y > tall * 0.5)
        colour = np.where((post | rail | brace)[:, None], BEAM * (0.8 + 0.5 * noise(s.at * (9, 2, 9)))[:, None], colour)
        colour = np.where((y < 0.22)[:, None], rgb("#6d6a80") * (0.8 + 0.4 * noise(s.at * 5))[:, None], colour)
        dx, dy, edge, awake, column, row = _panes(x, y, luck)
        inside = ahead & (np.abs(x) < width / 2 - 0.2) & (y < tall - 0.2)
        entry = ahead & (column == door) & (row == 0)
        colour = np.where((inside & (edge < 1.22) & ~entry)[:, None], rgb("#f4e3c4") * 0.8, colour)
        glass = inside & (edge < 1) & (np.abs(dx) > 0.022) & (np.abs(dy + 0.05) > 0.022) & ~entry
        colour = np.where(glass[:, None], np.where(awake[:, None], 1.0, rgb("#27305c")), colour)
        leaf = entry & (np.abs(dx) < 0.28) & (y < 1.28)
        colour = np.where(leaf[:, None], rgb(("#a8354a", "#2f7d72", "#c9813a")[int(luck * 90) % 3]), colour)
        colour = np.where((leaf & (np.hypot(dx - 0.17, y - 0.72) < 0.04))[:, None], rgb("#ffd36b"), colour)
        alpha = np.where(glass & awake, TINTED_ALPHA, 1.0)
        return np.column_stack([colour, alpha])

    return paint


def slates(luck):
    grain = shingles(lambda s: np.where(np.abs(s.local[:, 0]) > 9, s.local[:, 2], s.local[:, 0] + s.local[:, 2]), 0.34, 0.24)
    return lambda s: rgb(SLATE[int(luck * 70) % 3]) * (0.35 + 0.85 * grain(s))


def make():
    model = Model(picture_px=1536, shade_reach=0.5, unseen=(DOWN, BACK))
    for house in range(HOUSES):
        luck, twist = float(scatter(house, 3)), float(scatter(house, 5)) - 0.5
        angle = REACH * (2 * house / (HOUSES - 1) - 1)
        width, tall, deep = 2.95 + 0.5 * luck, 2.5 + 0.5 * float(scatter(house, 8)), 2.3

        def put(paint, shape, detail=1.0):
            turned = shape.turned(z=0.05 * twist).turned(y=-angle + 0.08 * twist)
            model.add(paint, turned.at(RADIUS * np.sin(angle), 0, -RADIUS * np.cos(angle)), detail=detail)

        put(front(luck, width, tall, (-1, 0, 1)[house % 3]), box(width, tall, deep).at(y=tall / 2))
        if house % 2:
            rise, half = 1.3 + 0.3 * luck, width / 2 + 0.16
            gable = prism([(-half + 0.16, 0), (half - 0.16, 0), (0, rise - 0.12)], deep - 0.02)
            put(plain("#c9a98c", 0.1), gable.at(y=tall))
            for side in (-1, 1):
                length = np.hypot(half, rise)
                leaf = box(length + 0.1, 0.13, deep + 0.36, 0.02).turned(z=-side * np.arctan2(rise, half))
                put(slates(luck), leaf.at(side * half / 2, tall + rise / 2, 0))
            put(lambda s: np.tile([1, 1, 1, TINTED_ALPHA], (len(s.at), 1)), box(0.34, 0.42, 0.06).at(0, tall + 0.42, deep / 2))
        else:
            rise = 0.95 + 0.4 * luck
            outline = [(-deep / 2 - 0.2, -0.06), (deep / 2 + 0.2, -0.06), (0, rise)]
            put(slates(luck), prism(outline, width + 0.24, 0.02).turned(y=np.pi / 2).at(y=tall))
        stack = box(0.36, 1.1, 0.36, 0.02)
        put(plain("#8a4a4a", 0.2), stack.at((0.3 - 0.6 * (house % 2)) * width, tall + 0.95, -0.3))
    return model
