"""Lays a model's triangles out in one picture, and finds what lies under each texel."""
import bpy
import numpy as np

from .maths import length

PADDING_PX = 3
#: What faces away from every camera needs few texels.
UNSEEN_DETAIL = 0.3


def face_normals(corners):
    """As long as twice each triangle's area."""
    return np.cross(corners[:, 1] - corners[:, 0], corners[:, 2] - corners[:, 0])


def _connected(triangles, kinds):
    """Labels the groups of triangles that share edges and are of one kind."""
    leader, owner = list(range(len(triangles))), {}

    def find(index):
        while leader[index] != index:
            leader[index] = leader[leader[index]]
            index = leader[index]
        return index

    for index, ((a, b, c), kind) in enumerate(zip(triangles.tolist(), kinds.tolist())):
        for edge in ((a, b), (b, c), (c, a)):
            leader[find(index)] = find(owner.setdefault((min(edge), max(edge), kind), index))
    return np.array([find(index) for index in range(len(triangles))])


def charts_of(shape, detail, unseen):
    """Cuts a shape into flat patches, each seen along one of its own axes: (triangle numbers, corners in 2D)."""
    corners = (shape.points * length(shape.matrix[:3, :3].T))[shape.triangles]
    normals = face_normals(corners)
    placed = face_normals(shape.placed_points()[shape.triangles])
    # The slight bias sends a bevel, which faces two axes equally, to one of them as a whole.
    axes = (np.abs(normals) * (1, 1.02, 1.04)).argmax(axis=1)
    labels = _connected(shape.triangles, 2 * axes + (normals[np.arange(len(axes)), axes] > 0))
    for label in np.unique(labels):
        members = np.flatnonzero(labels == label)
        facing = placed[members].sum(axis=0)
        hidden = any(facing @ way > 0.8 * length(facing) for way in unseen)
        flat = np.delete(corners[members], axes[members[0]], axis=2) * detail * (UNSEEN_DETAIL if hidden else 1)
        flat -= flat.min(axis=(0, 1))
        width, height = flat.max(axis=(0, 1))
        yield members, flat[..., ::-1] if height > width else flat


def _shelve(extents, size):
    """Corners for boxes of these sizes, set in rows from the tallest down; None if they overflow."""
    corners, x, y, row_height = np.zeros_like(extents), 0, 0, 0
    for index in np.argsort(-extents[:, 1], kind="stable"):
        width, height = extents[index]
        if x + width > size:
            x, y, row_height = 0, y + row_height, 0
        corners[index] = x, y
        x, row_height = x + width, max(row_height, height)
    return corners if y + row_height <= size and extents.max() <= size else None


def pack(charts, triangle_count, size):
    """The pixel position of every triangle's corners, as large as fits, and each triangle's chart number."""
    extents = np.array([flat.max(axis=(0, 1)) for _, flat in charts])
    scale = size / np.sqrt(extents.prod(axis=1).sum())
    while (origins := _shelve(np.ceil(extents * scale) + 2 * PADDING_PX, size)) is None:
        scale *= 0.98
        if scale < 1:
            raise ValueError(f"{len(charts)} patches do not fit a picture of {size} pixels")
    pixels, numbers = np.zeros((triangle_count, 3, 2)), np.zeros(triangle_count, dtype=int)
    for number, ((members, flat), origin) in enumerate(zip(charts, origins)):
        pixels[members], numbers[members] = flat * scale + origin + PADDING_PX, number
    return pixels, numbers


def rasterise(pixels, size):
    """For each texel: the nearest triangle within the padding (else -1), its corners' weights, whether it is inside."""
    nearest, depth = np.full((size, size), -1), np.full((size, size), -np.inf)
    weights = np.zeros((size, size, 3), dtype=np.float32)
    for index, corners in enumerate(pixels):
        sides = np.roll(corners, -2, axis=0) - np.roll(corners, -1, axis=0)
        area = np.cross(sides[0], sides[1])
        if abs(area) < 1e-6:
            continue
        left, top = np.floor(corners.min(axis=0)).astype(int) - PADDING_PX
        right, bottom = np.ceil(corners.max(axis=0)).astype(int) + PADDING_PX
        window = np.s_[max(top, 0):min(bottom, size), max(left, 0):min(right, size)]
        y, x = np.mgrid[window][..., None] + 0.5
        starts = np.roll(corners, -1, axis=0)
        shares = (sides[:, 0] * (y - starts[:, 1]) - sides[:, 1] * (x - starts[:, 0])) / area
        inside = (shares * abs(area) / length(sides)).min(axis=2)
        better = inside > depth[window]
        kept = np.maximum(shares[better], 0)
        nearest[window][better], depth[window][better] = index, inside[better]
        weights[window][better] = kept / kept.sum(axis=1, keepdims=True)
    return nearest, weights, depth >= 0


def bake_openness(points, triangles, pixels, size, reach):
    """How much of the sky each texel sees within `reach`, 0 to 1."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    scene = bpy.context.scene
    scene.render.engine, scene.cycles.samples, scene.cycles.use_denoising = "CYCLES", 24, False
    scene.world = bpy.data.worlds.new("sky")
    scene.world.light_settings.distance = reach
    mesh = bpy.data.meshes.new("model")
    mesh.from_pydata(points.tolist(), [], triangles.tolist())
    mesh.uv_layers.new().data.foreach_set("uv", (pixels / size).ravel())
    material = bpy.data.materials.new("bake")
    material.use_nodes = True
    target = material.node_tree.nodes.active = material.node_tree.nodes.new("ShaderNodeTexImage")
    target.image = bpy.data.images.new("openness", size, size, float_buffer=True, is_data=True)
    mesh.materials.append(material)
    model = bpy.data.objects.new("model", mesh)
    scene.collection.objects.link(model)
    model.select_set(True)
    bpy.context.view_layer.objects.active = model
    bpy.ops.object.bake(type="AO", margin=1, margin_type="EXTEND")
    baked = np.empty(size * size * 4, dtype=np.float32)
    target.image.pixels.foreach_get(baked)
    return baked.reshape(size, size, 4)[..., 0]


def smoothed(values, known, charts, fallback):
    """Blurs within each chart, which also carries the values out into its padding."""
    total, weight = values * known, known.astype(np.float32)
    for axis in (0, 1) * PADDING_PX:
        beside = [(by, np.roll(charts, by, axis) == charts) for by in (-1, 1)]
        total, weight = (2 * v + sum(np.roll(v, by, axis) * same for by, same in beside) for v in (total, weight))
    return np.where(weight > 0, total / np.maximum(weight, 1e-6), fallback)
