"""A round hatch in a heavy frame. The scene opens it by the hatch's place: 0.535 of the height up, 0.33 in radius."""
import numpy as np

from workshop.maths import clouds, length, mix, ramp
from workshop.model import BACK, DOWN, Model
from workshop.paints import metal, plain, shaded
from workshop.pictures import rgb
from workshop.shapes import arc, box, dome, hoop, lathe, prism, tube, wedge

HEIGHT = 4.25
CENTRE_Y, RADIUS = 0.535 * HEIGHT, 0.33 * HEIGHT

HULL = metal("#6d7686", "#c9d4ea")
PALE = metal("#a3adc0", "#ffffff")
DARK = metal("#363c49", "#8b98b5")


def stripes(along, width=0.2):
    def paint(s):
        yellow = (along(s) / width) % 1 < 0.5
        wear = 0.78 + 0.35 * clouds(s.at * 5)
        return shaded(np.where(yellow[:, None], rgb("#ffc020"), rgb("#22242b")), wear)

    return paint


def around(s):
    """Distance along the hatch's rim, slanted."""
    return np.arctan2(s.at[:, 0], s.at[:, 1] - CENTRE_Y) * 18 * 0.2 / np.pi + 0.12 * s.at[:, 2]


def ring_paint(s):
    return stripes(around)(s)


def on_hatch(shape, z=0.0):
    return shape.at(0, CENTRE_Y, z)


def facing(shape):
    """From lying about y to looking along +z."""
    return shape.turned(x=np.pi / 2)


def leaf_paint(number):
    base = metal("#8791a4" if number % 2 else "#79839a", "#dfe8f8")

    def paint(s):
        flat = s.at[:, :2] - (0, CENTRE_Y)
        reach = length(flat)
        scratches = clouds(s.at * (3, 24, 3), 3)
        colour = shaded(base(s), 0.8 + 0.35 * scratches)
        return mix(colour, rgb("#39404e"), 0.55 * ramp(0.02, 0.0, np.abs(reach - 0.86)))

    return paint


def make():
    model = Model(picture_px=1536, shade_reach=0.55, unseen=(DOWN, BACK))
    half, top = 2.05, HEIGHT
    chamfer = 0.62
    outline = [(-half, 0), (half, 0), (half, top - chamfer), (half - chamfer, top), (-half + chamfer, top), (-half, top - chamfer)]
    for way in (-1, 1):
        rim = [(way * x, y + CENTRE_Y) for x, y in arc(RADIUS + 0.06, np.pi / 2, -np.pi / 2, 24)]
        side = [(0, 0), (way * half, 0), (way * half, top - chamfer), (way * (half - chamfer), top), (0, top)]
        model.add(HULL, prism(side + rim, 0.5).at(0, 0, 0.25))

    edge = 0.16
    for start, end in zip(outline, outline[1:] + outline[:1]):
        if start[1] == end[1] == 0:
            continue
        way = np.subtract(end, start)
        span, turn = np.hypot(*way), np.arctan2(way[1], way[0])
        bar = box(span + 0.06, edge, 0.2, 0.04).turned(z=turn)
        model.add(PALE, bar.at(*(np.add(start, end) / 2), 0.52))

    # The hatch's collar: hazard stripes between two bright rings.
    model.add(ring_paint, on_hatch(facing(hoop(RADIUS + 0.07, RADIUS + 0.29, 0.16, 48)), 0.56), detail=1.4)
    model.add(PALE, on_hatch(facing(hoop(RADIUS + 0.28, RADIUS + 0.37, 0.26, 48, 0.03)), 0.56))
    model.add(PALE, on_hatch(facing(hoop(RADIUS, RADIUS + 0.08, 0.62, 48, 0.025)), 0.38))
    for turn in np.arange(12) * np.pi / 6 + np.pi / 12:
        at = (RADIUS + 0.18) * np.sin(turn), CENTRE_Y + (RADIUS + 0.18) * np.cos(turn)
        model.add(DARK, dome(0.055, 8).at(*at, 0.64))

    # Eight leaves, overlapping like a shutter's, round a boss.
    edges = np.linspace(0, 2 * np.pi, 9)
    for number, (start, end) in enumerate(zip(edges, edges[1:])):
        leaf = wedge(0.2, 1.12 * RADIUS, start, end + 0.02, 0.12, 0.025)
        model.add(leaf_paint(number), on_hatch(leaf, 0.12 + 0.02 * (number % 2)), detail=1.3)
        middle = (start + end) / 2
        rib = box(0.62, 0.09, 0.07, 0.02).at(0.93).turned(z=middle)
        model.add(DARK, on_hatch(rib, 0.2))
    model.add(PALE, on_hatch(facing(lathe([(0.34, 0), (0.34, 0.1), (0.26, 0.17), (0, 0.19)], 24)), 0.14))
    model.add(plain("#d8261c"), on_hatch(facing(lathe([(0.16, 0), (0.15, 0.06), (0, 0.09)], 18)), 0.32))

    # Pistons, pipes and control boxes on the frame's corners.
    for side in (-1, 1):
        model.add(DARK, box(0.42, 0.62, 0.2, 0.04).at(side * 1.72, 0.5, 0.56))
        model.add(plain("#3ddc84", 0), box(0.2, 0.07, 0.05).at(side * 1.72, 0.66, 0.67), detail=0.6)
        model.add(plain("#ffc020", 0), box(0.2, 0.07, 0.05).at(side * 1.72, 0.52, 0.67), detail=0.6)
        model.add(plain("#d8261c", 0), box(0.2, 0.07, 0.05).at(side * 1.72, 0.38, 0.67), detail=0.6)
        pipe = [(side * 1.78, 0.85, 0.58), (side * 1.82, 1.5, 0.6), (side * 1.82, 2.9, 0.6), (side * 1.5, 3.6, 0.58), (side * 0.9, 3.98, 0.56)]
        model.add(plain("#b4502c"), tube(pipe, 0.06, 7))
        for y in (1.35, 2.3, 3.0):
            model.add(PALE, box(0.2, 0.1, 0.18, 0.02).at(side * 1.82, y, 0.58))
        model.add(stripes(lambda s: s.at[:, 0] + s.at[:, 1], 0.28), box(1.15, 0.26, 0.08, 0.02).at(side * 0.95, 0.2, 0.54))
    model.add(DARK, box(0.72, 0.16, 0.3, 0.03).at(0, HEIGHT - 0.1, 0.55))
    return model
