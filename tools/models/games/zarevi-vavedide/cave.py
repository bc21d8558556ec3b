"""The cave's wall: violet rock with stalactites above, glowing crystals, and gold that lights it from below."""
import numpy as np

from workshop.maths import clouds, flat, mix, noise, ramp, scatter
from workshop.pictures import Backdrop, rgb

WIDTH_PX, HEIGHT_PX = 1536, 640
CRYSTALS = ["#ff5fd0", "#59c8ff", "#b98bff", "#6dffc0"]


def cluster(picture, across, up, middle, foot, size, code):
    """A bunch of pointed crystals that lean apart, with light about them."""
    glow = np.exp(-(((across - middle) / (2.2 * size)) ** 2 + ((up - foot - 0.5 * size) / (1.8 * size)) ** 2))
    picture = picture + 0.3 * glow[..., None] * rgb(code)
    for n, lean in enumerate((-0.5, 0.45, -0.2, 0.2, 0.02)):
        tall = size * (0.75 + 0.13 * n)
        along = (up - foot) / tall
        x = across - middle - lean * (up - foot)
        half = 0.13 * size * np.clip(np.minimum(1, 4.2 * (1 - along)), 0, 1)
        inside = ramp(-0.0012, 0.0012, np.where((along > 0) & (along < 1), half - np.abs(x), -1))
        face = mix(rgb(code) * 0.55, mix(rgb(code), rgb("#ffffff"), np.full_like(x, 0.45)), ramp(-0.002, 0.002, -x))
        picture = mix(picture, face * (0.6 + 0.6 * along)[..., None], inside)
    return picture


def make():
    down, across = np.meshgrid(
        (np.arange(HEIGHT_PX) + 0.5) / HEIGHT_PX, (np.arange(WIDTH_PX) + 0.5) / HEIGHT_PX, indexing="ij"
    )
    up, span = 1 - down, WIDTH_PX / HEIGHT_PX
    # Round a full turn, so that both ends meet.
    turn = 2 * np.pi * across / span
    ring = np.stack([1.6 * np.cos(turn), 1.6 * np.sin(turn), 2.6 * up], axis=-1)
    rock = clouds(ring * 1.3, 5)
    ridges = 1 - np.abs(2 * clouds(ring * 2.1 + 9, 4) - 1)
    light = 0.35 + 0.9 * rock + 0.9 * ramp(0.72, 0.98, ridges)
    picture = mix(rgb("#1a1240"), rgb("#5b3f9e"), ramp(0.3, 1.5, light))
    picture = mix(picture, rgb("#0d0826"), 0.85 * ramp(0.45, 1, up))
    for layer, depth, code in ((1, 0.42, "#120b30"), (2, 0.3, "#1e1446")):
        teeth = np.abs(np.sin((9 + 4 * layer) * turn / 2 + 3 * layer)) ** 3
        hang = depth * (0.2 + 0.8 * teeth * (0.4 + noise(np.stack([3 * np.cos(turn), 3 * np.sin(turn), 0 * up + layer], axis=-1))))
        edge = 1 - hang - up
        shaded = rgb(code) * (0.8 + 0.9 * ramp(0.07, 0, -edge))[..., None]
        picture = mix(picture, shaded, ramp(0.002, -0.002, edge))
    # The hoard's light.
    picture = picture + (0.42 * ramp(0.5, 0.05, up) * (0.5 + rock))[..., None] * rgb("#ff9a2e")
    for n in range(9):
        middle = span * (n + 0.25 + 0.5 * float(scatter(n, 3))) / 9
        picture = cluster(picture, across, up, middle, 0.17 + 0.16 * float(scatter(n, 4)), 0.09 + 0.07 * float(scatter(n, 5)), CRYSTALS[n % 4])
    return Backdrop(np.clip(picture, 0, 1))
