"""What crabs wear and what is thrown, each a mesh of its own at the origin of its node."""
import numpy as np

from workshop.maths import clouds, mix, ramp
from workshop.model import Model
from workshop.paints import metal, plain
from workshop.pictures import rgb
from workshop.shapes import lathe, prism, sphere, tube

from ._sand import sand

#: Far enough apart that nothing shades its neighbour; the scene moves each back.
APART = 4
CROWN_POINTS = 8


def spiral():
    """A whelk that winds to its tip, lying on its side."""
    turns, steps = 3.2, 44
    path, radii = [], []
    for k in range(steps + 1):
        t = k / steps
        a = 2 * np.pi * turns * t
        shrink = (1 - t) ** 1.25
        path.append((0.27 * shrink * np.cos(a), 0.62 * t, 0.27 * shrink * np.sin(a)))
        radii.append(0.25 * shrink + 0.014)
    return tube(path, np.array(radii), 10)


def whorls(s):
    band = clouds(s.local * 9, 2)
    stripe = ramp(0.35, 0.5, np.abs(((s.local[:, 1] * 7.5 + np.arctan2(s.local[:, 2], s.local[:, 0]) / (2 * np.pi)) % 1) - 0.5) * 2)
    return mix(mix(rgb("#fff3dc"), rgb("#f0a04e"), stripe), rgb("#b45a24"), 0.3 * band)


def crown():
    yield lathe([(0.22, 0), (0.25, 0), (0.262, 0.13), (0.235, 0.13)], 24)
    for k in range(CROWN_POINTS):
        spike = prism([(-0.105, 0), (0.105, 0), (0, 0.2)], 0.05, 0.006).turned(x=0.08)
        yield spike.at(0, 0.11, 0.248).turned(y=2 * np.pi * k / CROWN_POINTS)


def stripes(s):
    around = np.arctan2(s.local[:, 0], s.local[:, 2]) / (2 * np.pi) * 6 + 6
    colours = np.array([rgb(code) for code in ("#ff3b3b", "#ffffff", "#ffd21a", "#ffffff", "#2f8cff", "#ffffff")])
    colour = colours[np.floor(around).astype(int) % 6]
    caps = np.abs(s.local[:, 1]) > 0.93
    return np.where(caps[:, None], rgb("#ffffff"), colour) * (0.94 + 0.1 * ramp(-1, 1, s.local[:, 1]))[:, None]


def pail(s):
    """Yellow, with a wavy band and a starfish."""
    x, y = s.local[:, 0], s.local[:, 1]
    turn = np.arctan2(s.local[:, 0], s.local[:, 2])
    colour = mix(rgb("#ffbe1a"), rgb("#ffe04a"), ramp(0, 0.7, y))
    wave = np.abs(y - 0.24 - 0.035 * np.sin(8 * turn))
    colour = mix(colour, rgb("#2f9bff"), ramp(0.05, 0.04, wave))
    return colour * (0.95 + 0.1 * clouds(s.at * 6, 2))[:, None]


def make():
    model = Model(picture_px=768, shade_reach=0.25, unseen=())

    def place(slot, shape):
        return shape.at(APART * slot, 0, 0)

    model.add(whorls, place(0, spiral().scaled(1.15, 1.15, 1.15)), node="shell", detail=1.2)

    model.add(metal("#ffc526", "#fff6c8"), *(place(1, part) for part in crown()), node="crown")
    for k in range(CROWN_POINTS):
        a = 2 * np.pi * k / CROWN_POINTS
        gem = sphere(0.036, 8).at(0.262 * np.sin(a), 0.318, 0.262 * np.cos(a))
        model.add(plain(("#ff3f6c", "#3fb8ff")[k % 2], 0.05), place(1, gem), node="crown")

    # A sand pie, as it comes out of the pail, with a daisy of shells on top.
    pie = [(0.4, 0), (0.37, 0.05), (0.33, 0.3), (0.3, 0.33), (0.3, 0.43), (0.25, 0.48), (0, 0.5)]
    model.add(sand(wet=0.2), place(2, lathe(pie, 20)), node="pie")
    model.add(plain("#fff1d8", 0.1), *(place(2, sphere(0.045, 6).scaled(1, 0.6, 1).at(0.15 * np.sin(a), 0.5, 0.15 * np.cos(a))) for a in np.arange(5) * 1.2566), node="pie")

    shape = [(0.27, 0), (0.3, 0), (0.33, 0.04), (0.43, 0.62), (0.47, 0.63), (0.47, 0.69), (0.42, 0.69), (0.4, 0.62), (0.29, 0.06), (0, 0.05)]
    model.add(pail, place(3, lathe(shape, 26)), node="pail", detail=1.1)
    handle = [(0.45 * np.cos(a), 0.66 + 0.34 * np.sin(a), 0.1 * np.sin(a)) for a in np.linspace(0, np.pi, 13)]
    model.add(plain("#e8433a", 0.05), place(3, tube(handle, 0.03, 7)), node="pail")

    model.add(stripes, place(4, sphere(1, 24)), node="ball", detail=0.35)
    return model
