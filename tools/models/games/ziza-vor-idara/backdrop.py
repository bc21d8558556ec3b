"""A hedge and the orchard's trees behind it, which join up sideways. The foot is the lawn's green, the top the sky's colour."""
import numpy as np

from workshop.maths import clouds, mix, noise, ramp
from workshop.pictures import Backdrop, rgb

WIDTH_PX, HEIGHT_PX = 2048, 682
#: As a share of the picture's height, from its foot.
GROUND = 0.235
SKY = "#bfe6f5"
#: Their tops' height, how they vary, how many stand in a round, light and dark leaves.
ROWS = [(0.43, 0.12, 9, "#a9cfa0", "#7fae8c"), (0.33, 0.13, 13, "#7fbf55", "#3f8a3c"), (0.165, 0.03, 34, "#5fae38", "#23691f")]


def make():
    down, turn = np.meshgrid(
        (np.arange(HEIGHT_PX) + 0.5) / HEIGHT_PX, 2 * np.pi * (np.arange(WIDTH_PX) + 0.5) / WIDTH_PX, indexing="ij"
    )
    up = 1 - GROUND - down

    def around(scale, layer):
        """Places on a drum, so that the picture's ends meet."""
        reach = scale * 3 / (2 * np.pi)
        return np.stack([reach * np.sin(turn), scale * up + layer, reach * np.cos(turn)], axis=-1)

    puff = clouds(around(3.2, 4) * (1, 2.2, 1), 4)
    picture = mix(np.broadcast_to(rgb(SKY), (*up.shape, 3)), rgb("#ffffff"), 0.8 * ramp(0.52, 0.66, puff) * ramp(0.74, 0.6, up))
    for layer, (top, varied, count, light, dark) in enumerate(ROWS):
        crowns = np.abs(np.sin(turn * count / 2 + layer + 0.6 * np.sin(turn * 2 + layer)))
        ragged = clouds(around(26, 10 * layer), 3) - 0.5
        edge = top - varied * (1 - np.sqrt(crowns)) + 0.09 * ragged
        leaf = clouds(around(44, 10 * layer + 5), 3) + 0.7 * (up - edge) + 0.3 * noise(around(9, layer))
        colour = mix(rgb(dark), rgb(light), ramp(0.3, 0.68, leaf))
        picture = mix(picture, colour, ramp(-0.002, 0.002, edge - up))
    lawn = mix(rgb("#7dbb42"), rgb("#5fa233"), ramp(0, 0.16, -up)) * (0.92 + 0.16 * noise(around(90, 3)))[..., None]
    return Backdrop(mix(picture, lawn, ramp(-0.002, 0.004, -up)))
