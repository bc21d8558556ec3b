"""People by the dozen: a few figures, set down again and again."""
import numpy as np
from mathutils import Matrix

from people.body import Body
from people.head import head_layers
from people.look import Look
from people.person import on_head
from people.sitting import THROWING, lowered, posed
from workshop.clay import fire

from .materials import various

SKINS = ("#f0b694", "#c98a5e", "#8a5434", "#e0a07c", "#5f3a26", "#f3c4a4")
HAIRS = ("#1a1412", "#4a2c18", "#c9a05a", "#8c3a1a", "#b9b4ac", "#2b1d16")
SHIRTS = ("#c9202e", "#1f55b8", "#f0b32a", "#1d8a5a", "#efe9dc", "#6a35a8", "#e8702a", "#1c2230", "#2aa3b8", "#d84f8c")
TROUSERS = ("#1c2230", "#2b3a5c", "#3a3028", "#15161a")
#: Their hair, and how far their arms hang down; without a figure they throw.
KINDS = (("short", -0.35), ("bob", 0.95), ("quiff", -0.75), ("long", 0.9), ("bald", 0.2), ("curls", -0.55))


class Crowd:
    """`low` cuts the figures off at a height, for those whose legs nobody sees."""

    def __init__(self, stage, low=0.55, shirts=SHIRTS, kinds=KINDS):
        self.stage, self.luck = stage, np.random.default_rng(11)
        skin, hair, cloth, legs = (
            various(*SKINS, rough=0.6),
            various(*HAIRS, rough=0.6),
            various(*shirts),
            various(*TROUSERS),
        )
        self.figures = []
        for style, arms in kinds:
            look = Look(hair_style=style, muscle=0.9 + 0.2 * (style in ("short", "bald")))
            body = Body(look)

            def bust(shape):
                weights = body.weights(shape.points)
                moved = (
                    posed(shape.points, weights, THROWING)[0] if arms is None else lowered(shape.points, weights, arms)
                )
                return shape.__class__(moved, shape.triangles, shape.worn, shape.crease)

            def shirt(points):
                return np.maximum.reduce(
                    [body.distance(points) - 0.016, np.abs(points[:, 0]) - 0.42, 0.74 - points[:, 1]]
                )

            def trousers(points):
                return np.maximum.reduce(
                    [body.distance(points) - 0.01, np.abs(points[:, 0]) - 0.3, points[:, 1] - 0.78, 0.09 - points[:, 1]]
                )

            box = (-0.95, low, -0.36), (0.95, 1.46, 0.42), 0.024, 2600
            parts = [(bust(fire(body.distance, *box)), skin), (bust(fire(shirt, *box)), cloth)]
            if low < 0.5:
                parts.append((bust(fire(trousers, *box)), legs))
            face, tresses = head_layers(look)[:2]
            head_box = (-0.36, -0.36, -0.38), (0.36, 0.36, 0.31), 0.02, 1600
            parts.append((on_head(look, fire(face[0], *head_box)), skin))
            if style != "bald":
                parts.append((on_head(look, fire(tresses[0], *head_box)), hair))
            self.figures.append([(shape, material) for shape, material in parts])
        self.things = [None] * len(self.figures)

    def put(self, x, y, z, turn=0.0, size=1.0, kind=None):
        """Feet at the place; a turn of 0 looks towards +z."""
        kind = int(self.luck.integers(len(self.figures))) if kind is None else kind
        matrix = np.array(Matrix.Translation((x, y, z)) @ Matrix.Rotation(turn, 4, "Y") @ Matrix.Scale(size, 4))
        if self.things[kind] is None:
            self.things[kind] = [
                (self.stage.add(shape.then(matrix), material, name="one"), shape.matrix)
                for shape, material in self.figures[kind]
            ]
            return
        for thing, own in self.things[kind]:
            self.stage.again(thing, matrix @ own)
