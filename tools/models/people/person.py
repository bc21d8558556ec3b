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


def person(look, picture_px=1024):
    model = Model(picture_px, shade_reach=0.1, unseen=(), skeleton=SKELETON)
    body = Body(look)

    def dressed(points):
        bare = body.distance(points)
        return [bare, *(garment.distance(points, bare) for garment in look.outfit)]

    paints = [plain(look.skin, 0.04), *(garment.paint for garment in look.outfit)]
    shape, paint = _sculpt(dressed, paints, (-0.92, 0, -0.36), (0.92, 1.46, 0.42), 0.009, 4200)
    model.add(paint, shape, weights=body.weights(shape.points))

    layers, paints = zip(*head_layers(look))
    shape, paint = _sculpt(lambda points: [layer(points) for layer in layers], paints,
                           (-0.33, -0.35, -0.38), (0.33, 0.35, 0.31), 0.006, 2200)
    model.add(paint, on_head(look, shape), detail=1.8, weights="Head")
    for shape, paint in eyes(look):
        model.add(paint, on_head(look, shape), detail=3, weights="Head")
    return model
