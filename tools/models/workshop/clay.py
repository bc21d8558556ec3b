"""Soft shapes. A body is a function from points to their distance from its surface, negative inside."""
from functools import reduce

import bpy
import numpy as np

from .maths import length
from .shapes import Shape


def ball(centre, radius, stretch=(1, 1, 1)):
    centre, radii = np.float32(centre), np.float32(stretch) * np.float32(radius)

    def distance(points):
        scaled = (points - centre) / radii
        reach = length(scaled) + 1e-9
        return reach * (reach - 1) / (length(scaled / radii) + 1e-9)

    return distance


def limb(start, end, start_radius, end_radius=None):
    start, way = np.float32(start), np.float32(end) - np.float32(start)
    taper = 0 if end_radius is None else end_radius - start_radius

    def distance(points):
        along = np.clip((points - start) @ way / (way @ way), 0, 1)
        return length(points - start - along[:, None] * way) - start_radius - taper * along

    return distance


def soft_min(a, b, softness):
    overlap = np.maximum(softness - np.abs(a - b), 0) / softness
    return np.minimum(a, b) - overlap * overlap * softness / 4


def soft_max(a, b, softness):
    return -soft_min(-a, -b, softness)


def melt(softness, *bodies):
    return lambda points: reduce(lambda a, b: soft_min(a, b, softness), (body(points) for body in bodies))


def carve(body, hollow, softness):
    return lambda points: soft_max(body(points), -hollow(points), softness)


def mirrored(body, axis=0):
    """The body's positive half, on both sides."""

    def distance(points):
        folded = points.copy()
        folded[:, axis] = np.abs(folded[:, axis])
        return body(folded)

    return distance


def _surface_net(field, origin, step):
    """A point in each grid cell that the surface crosses, and a quad around each crossed grid edge."""
    cells = np.array(field.shape) - 1
    sums, counts, quads = np.zeros((cells.prod(), 3)), np.zeros(cells.prod()), []
    for axis, ahead in enumerate(np.eye(3, dtype=int)):
        inside = field < 0
        edges = np.argwhere(np.diff(inside, axis=axis))
        near, far = field[tuple(edges.T)], field[tuple((edges + ahead).T)]
        crossings = edges + ahead * (near / (near - far))[:, None]
        u, v = np.roll(ahead, 1), np.roll(ahead, 2)
        around = np.stack([np.ravel_multi_index((edges - back).T, cells) for back in (u + v, v, 0 * u, u)], axis=1)
        np.add.at(sums, around, crossings[:, None])
        np.add.at(counts, around, 1)
        quads.append(np.where((near < 0)[:, None], around, around[:, ::-1]))
    used, faces = np.unique(np.concatenate(quads), return_inverse=True)
    return origin + step * sums[used] / counts[used, None], faces.reshape(-1, 4)


def _thinned(points, quads, triangles):
    mesh = bpy.data.meshes.new("clay")
    mesh.from_pydata(points.tolist(), [], quads.tolist())
    holder = bpy.data.objects.new("clay", mesh)
    bpy.context.scene.collection.objects.link(holder)
    holder.modifiers.new("smooth", "SMOOTH").iterations = 2
    holder.modifiers.new("thin", "DECIMATE").ratio = min(1, triangles / (2 * len(quads)))
    thin = holder.evaluated_get(bpy.context.evaluated_depsgraph_get()).to_mesh()
    thin.calc_loop_triangles()
    result = np.array([v.co for v in thin.vertices]), np.array([t.vertices for t in thin.loop_triangles])
    bpy.data.objects.remove(holder)
    return result


def fire(body, low, high, step, triangles):
    """Turns a body that lies inside the box from `low` to `high` into a shape of about so many triangles."""
    axes = [np.arange(a, b + step, step, dtype=np.float32) for a, b in zip(low, high)]
    grid = np.stack(np.meshgrid(*axes, indexing="ij"), axis=-1)
    field = np.stack([body(layer.reshape(-1, 3)).reshape(layer.shape[:2]) for layer in grid])
    points, quads = _surface_net(np.pad(field, 1, constant_values=step), np.array(low) - step, step)
    points, faces = _thinned(points, quads, triangles)
    return Shape(points, faces, np.zeros(len(faces), dtype=bool), crease=np.pi)


BLOCK = 8


def fire_finely(body, low, high, step, slack=0.03):
    """As `fire`, for close-ups: every triangle is kept, and only the air near the surface is looked at. `slack` is how
    far the body's answers may be from true distances."""
    counts = [int(np.ceil((b - a) / step / BLOCK)) for a, b in zip(low, high)]
    corners = np.stack(np.meshgrid(*(np.arange(count) for count in counts), indexing="ij"), axis=-1) * BLOCK
    rough = body((np.float32(low) + step * (corners.reshape(-1, 3) + BLOCK / 2)).astype(np.float32)).reshape(counts)
    field = rough.astype(np.float32).repeat(BLOCK, 0).repeat(BLOCK, 1).repeat(BLOCK, 2)
    blocks = field.reshape([size for count in counts for size in (count, BLOCK)]).transpose(0, 2, 4, 1, 3, 5)
    near = np.argwhere(np.abs(rough) < 0.9 * BLOCK * step + slack)
    within = np.stack(np.meshgrid(*[np.arange(BLOCK)] * 3, indexing="ij"), axis=-1).reshape(-1, 3)
    for some in np.array_split(near, len(near) // 300 + 1):
        places = np.float32(low) + step * (some[:, None] * BLOCK + within).reshape(-1, 3).astype(np.float32)
        blocks[tuple(some.T)] = body(places).reshape(-1, BLOCK, BLOCK, BLOCK)
    points, quads = _surface_net(np.pad(field, 1, constant_values=step), np.array(low) - step, step)
    points, faces = _thinned(points, quads, 10**9)
    return Shape(points, faces, np.zeros(len(faces), dtype=bool), crease=np.pi)
