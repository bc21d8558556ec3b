"""Somebody who sits for a portrait: head, bust and clothes on a stage, each in its own material."""
import numpy as np
from mathutils import Matrix

from workshop.clay import fire_finely
from workshop.paints import plain

from .body import SKELETON, Body

HEAD_LOW, HEAD_HIGH = (-0.36, -0.36, -0.36), (0.36, 0.44, 0.33)
BUST_LOW, BUST_HIGH = (-0.62, 0.72, -0.34), (0.62, 1.42, 0.4)

#: About to throw, right-handed, towards +z.
THROWING = {
    "RightArm": Matrix.Rotation(-0.42, 4, "Z") @ Matrix.Rotation(0.35, 4, "Y"),
    "RightForeArm": Matrix.Rotation(-1.62, 4, "Z") @ Matrix.Rotation(0.2, 4, "Y"),
    "LeftArm": Matrix.Rotation(-0.92, 4, "Z"),
}


def posed(points, weights, turns):
    """`turns` has bones' own matrices, as {"LeftArm": Matrix.Rotation(...)}; what hangs on a bone follows."""
    moved, own = np.zeros((len(points), 3)), {}
    for column, (bone, (parent, joint)) in enumerate(SKELETON.items()):
        matrix = own.get(parent, np.eye(4))
        if bone in turns:
            there = Matrix.Translation(joint)
            matrix = matrix @ np.array(there @ turns[bone] @ there.inverted())
        own[bone] = matrix
        moved += weights[:, column : column + 1] * (points @ matrix[:3, :3].T + matrix[:3, 3])
    return moved, own


def lowered(points, weights, by=0.95):
    """The arms rest half raised; here they hang, or with a negative turn they are up."""
    turns = {side + "Arm": Matrix.Rotation(-way * by, 4, "Z") for side, way in (("Left", 1), ("Right", -1))}
    return posed(points, weights, turns)[0]


def sit(stage, head, *, fineness=1.0, head_size=0.9, head_at=(0, 1.515, 0.015), turned=(0.0, 0.0, 0.0), extras=()):
    """`turned` nods, turns and tilts the head. `extras` are (body, paint, finish) in the head's own frame."""
    face = head.face

    def placed(shape):
        return shape.turned(*turned).scaled(head_size, head_size * face.long, head_size).at(*head_at)

    def clay(body, low=HEAD_LOW, high=HEAD_HIGH, step=0.003):
        return fire_finely(body, low, high, step / fineness)

    def on_head(body, paint, name, **finish):
        return stage.add_painted(placed(clay(body)), paint, name, **finish)

    on_head(head.flesh, head.skin_paint, "face", rough=0.5, flesh=0.12)
    on_head(head.lid, head.lid_paint, "lids", rough=0.45, flesh=0.08)
    on_head(head.brow(), head.hair_paint, "brows", rough=0.6)
    hair = head.hair()
    if hair:
        on_head(hair, head.hair_paint, "hair", rough=0.8 if face.hair_style in ("afro", "curls") else 0.45, sheen=0.3)
    if face.lashes:
        on_head(head.lash, plain("#150f0e", 0), "lashes", rough=0.6)
    if face.mouth.below or face.mouth.above:
        on_head(head.teeth, plain("#f3ece0", 0), "teeth", rough=0.25)
    if face.mouth.below > 0.04:
        on_head(head.tongue(), plain("#b34a4f", 0.1), "tongue", rough=0.3)
    for side in (-1, 1):
        shape, paint = head.eyeball(side)
        stage.add_painted(placed(shape), paint, "eye", rough=0.12, coat=1.0)
    for body, paint, finish in extras:
        on_head(body, paint, "extra", **finish)

    body = Body(face)

    def worn(distance, paint, name, step=0.0038, **finish):
        shape = clay(distance, BUST_LOW, BUST_HIGH, step)
        hanging = lowered(shape.points, body.weights(shape.points))
        thing = stage.add_painted(shape, paint, name, **finish)
        thing.data.vertices.foreach_set("co", hanging.astype(np.float32).ravel())
        thing.data.update()

    worn(body.distance, plain(face.skin, 0.04), "body", 0.006, rough=0.5, flesh=0.1)
    for garment in face.outfit:
        worn(lambda points: garment.distance(points, body.distance(points)), garment.paint, "cloth", **garment.finish)
