"""One generator for everybody.

    person(Look(hair_style="bob", bust=1, muscle=0.85, outfit=(top(tinted()), skirt(plain("#223")), shoes(plain("#fff")))))

The result is a Model, so a recipe can go on to add hats and props: `model.add(paint, shape, weights="Head")`.
"""
import numpy as np

from workshop.clay import fire
from workshop.model import Model
from workshop.paints import plain, with_alpha

from .body import HEAD_CENTRE, SKELETON, Body
from .head import eyes, head_layers


def on_head(look, shape):
    """From the head's own frame to its place on the body."""
    return shape.scaled(*[look.head] * 3).at(*HEAD_CENTRE).at(y=0.2 * (look.head - 1))


def _sculpt(distances, paints, *box_and_fineness):
    """One shape over several layers, each texel painted as the layer that lies outermost there."""

    def paint(surface):
        outermost = np.argmin(distances(surface.local), axis=0)
        colours = np.ones((len(outermost), 4))
        for layer, layer_paint in enumerate(paints):
            colours[outermost == layer] = with_alpha(layer_paint(surface.only(outermost == layer)))
        return colours

    return fire(lambda points: np.min(distances(points), axis=0), *box_and_fineness), paint


def person(look, picture_px=1024, head=None, fineness=1.0):
    """`head` stands in for the person's own: a function of the look that answers its layers and its eyes, as
    `head_layers` and `eyes` do. `fineness` is a share of the usual triangles, for people who come in crowds."""
    model = Model(picture_px, shade_reach=0.1, unseen=(), skeleton=SKELETON)
    body = Body(look)

    def dressed(points):
        bare = body.distance(points)
        return [bare, *(garment.distance(points, bare) for garment in look.outfit)]

    paints = [plain(look.skin, 0.04), *(garment.paint for garment in look.outfit)]
    shape, paint = _sculpt(dressed, paints, (-0.92, 0, -0.36), (0.92, 1.46, 0.42), 0.009, 4200 * fineness)
    model.add(paint, shape, weights=body.weights(shape.points))

    head_parts, eye_parts = head(look) if head else (head_layers(look), eyes(look))
    layers, paints = zip(*head_parts)
    shape, paint = _sculpt(lambda points: [layer(points) for layer in layers], paints,
                           (-0.33, -0.35, -0.38), (0.33, 0.35, 0.31), 0.006, 2200 * fineness)
    model.add(paint, on_head(look, shape), detail=1.8, weights="Head")
    for shape, paint in eye_parts:
        model.add(paint, on_head(look, shape), detail=3, weights="Head")
    return model
