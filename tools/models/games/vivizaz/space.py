"""What lies outside: stars, a nebula, and a planet whose lit rim fills the foot of the hatch."""
import numpy as np

from workshop.maths import clouds, length, mix, ramp
from workshop.pictures import Backdrop, rgb

WIDTH_PX, HEIGHT_PX = 1600, 900
#: In heights of the picture, from its centre, y up.
PLANET, PLANET_RADIUS = (0.16, -0.82), 0.72


def make():
    x, y = np.meshgrid((np.arange(WIDTH_PX) - WIDTH_PX / 2) / HEIGHT_PX, 0.5 - np.arange(HEIGHT_PX) / HEIGHT_PX)
    at = np.stack([x, y, np.zeros_like(x)], axis=-1)
    picture = mix(rgb("#04081c"), rgb("#0b1a4a"), clouds(at * 1.7 + 3))
    veil = clouds(at * (2.2, 3.4, 1) + 11 + 0.5 * clouds(at * 3)[..., None], 5) * ramp(0.75, 0.1, np.abs(y - 0.35 * x - 0.12))
    picture = mix(picture, rgb("#7a4bd0"), 0.75 * ramp(0.35, 0.7, veil))
    picture = mix(picture, rgb("#ff8fb4"), 0.6 * ramp(0.5, 0.75, veil))

    source = np.random.default_rng(11)
    for size, count in ((0.7, 1900), (1.2, 380), (2.2, 46)):
        for column, row, hue in source.random((count, 3)):
            cx, cy = column * WIDTH_PX, row * HEIGHT_PX
            reach = int(4 * size) + 2
            left, top = max(0, int(cx) - reach), max(0, int(cy) - reach)
            part = picture[top:int(cy) + reach, left:int(cx) + reach]
            rows, columns = np.indices(part.shape[:2])
            away = np.hypot(columns + left - cx, rows + top - cy) / size
            colour = mix(rgb("#9fc4ff"), rgb("#fff0d0"), hue)
            part += colour * (np.exp(-away**2) + 0.05 * np.exp(-away))[..., None]

    out = np.stack([x - PLANET[0], y - PLANET[1]], axis=-1)
    reach = length(out) / PLANET_RADIUS
    depth = np.sqrt(np.maximum(0, 1 - reach**2))
    ball = np.concatenate([out / PLANET_RADIUS, depth[..., None]], axis=-1)
    sun = np.array([-0.5, 0.82, 0.28])
    light = ramp(-0.15, 0.75, ball @ (sun / np.linalg.norm(sun)))
    land = ramp(0.5, 0.56, clouds(ball * 2.6 + 5, 5))
    ground = mix(mix(rgb("#1c57b8"), rgb("#2f86d8"), clouds(ball * 5)), mix(rgb("#4d8a4a"), rgb("#c8a468"), clouds(ball * 4 + 9)), land)
    ground = mix(ground, rgb("#ffffff"), 0.9 * ramp(0.52, 0.68, clouds(ball * (3, 8, 3) + 21, 5)))
    surface = mix(ground * light[..., None], rgb("#7cc4ff"), 0.75 * ramp(0.86, 1, reach) * (0.2 + light))
    picture = mix(picture, surface, ramp(1.002, 0.998, reach))
    halo = np.exp(-np.maximum(0, reach - 1) / 0.035) * (reach > 1) * ramp(-0.9, 0.7, out @ (-0.5, 0.82))
    return Backdrop(picture + 0.7 * halo[..., None] * rgb("#6fb8ff"))
