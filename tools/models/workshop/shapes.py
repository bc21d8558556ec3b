"""Hard-edged shapes. A shape remembers its own frame, so wood grain and the like turn with it."""
from dataclasses import dataclass, field, replace

import bmesh
import numpy as np
from mathutils import Euler, Matrix, Vector

from .maths import unit


@dataclass(frozen=True)
class Shape:
    points: np.ndarray
    triangles: np.ndarray
    #: For each triangle, whether it is a bevel: paints wear those pale.
    worn: np.ndarray
    #: Faces that meet at less than this angle are shaded as one curve.
    crease: float = np.radians(50)
    matrix: np.ndarray = field(default_factory=lambda: np.eye(4))

    def then(self, matrix):
        return replace(self, matrix=np.array(matrix) @ self.matrix)

    def at(self, x=0, y=0, z=0):
        return self.then(Matrix.Translation((x, y, z)))

    def turned(self, x=0, y=0, z=0):
        return self.then(Euler((x, y, z)).to_matrix().to_4x4())

    def scaled(self, x, y, z):
        """A negative scale mirrors."""
        scaled = self.then(np.diag([x, y, z, 1]))
        return replace(scaled, triangles=self.triangles[:, ::-1]) if x * y * z < 0 else scaled

    def placed_points(self):
        return self.points @ self.matrix[:3, :3].T + self.matrix[:3, 3]


def _solid(points, faces, bevel=0.0):
    mesh = bmesh.new()
    corners = [mesh.verts.new(point) for point in points]
    for face in faces:
        mesh.faces.new([corners[index] for index in face])
    bmesh.ops.remove_doubles(mesh, verts=mesh.verts, dist=1e-5)
    bmesh.ops.recalc_face_normals(mesh, faces=mesh.faces)
    if bevel:
        sharp = [edge for edge in mesh.edges if edge.calc_face_angle(0) > 0.7]
        for face in bmesh.ops.bevel(mesh, geom=sharp, offset=bevel, affect="EDGES", segments=1, profile=0.5)["faces"]:
            face.material_index = 1
    bmesh.ops.triangulate(mesh, faces=mesh.faces)
    mesh.verts.index_update()
    return Shape(
        np.array([corner.co for corner in mesh.verts]),
        np.array([[corner.index for corner in face.verts] for face in mesh.faces]),
        np.array([face.material_index == 1 for face in mesh.faces]),
    )


def loft(rings, bevel=0.0, capped=True):
    """Joins rings of equally many points, such as the outlines of a hull."""
    count, last = len(rings[0]), len(rings) - 1
    sides = [
        [ring * count + i, ring * count + (i + 1) % count, (ring + 1) * count + (i + 1) % count, (ring + 1) * count + i]
        for ring in range(last)
        for i in range(count)
    ]
    caps = [range(count), range(last * count, (last + 1) * count)] if capped else []
    return _solid([tuple(point) for ring in rings for point in ring], sides + caps, bevel)


def prism(outline, depth, bevel=0.0):
    """An outline in x and y, given a depth about z = 0."""
    return loft([[(x, y, z) for x, y in outline] for z in (-depth / 2, depth / 2)], bevel)


def box(width, height, depth, bevel=0.0):
    return prism([(x * width / 2, y * height / 2) for x, y in ((-1, -1), (1, -1), (1, 1), (-1, 1))], depth, bevel)


def beam(start, end, width, depth, bevel=0.0):
    """A box from one point to another."""
    way = Vector(end) - Vector(start)
    turn = Vector((0, 1, 0)).rotation_difference(way).to_euler()
    return box(width, way.length, depth, bevel).turned(*turn).at(*(Vector(start) + way / 2))


def lathe(profile, sides=16, bevel=0.0, capped=True):
    """A profile of (radius, y) turned about y."""
    angles = np.arange(sides) * 2 * np.pi / sides
    return loft([[(radius * np.sin(a), y, radius * np.cos(a)) for a in angles] for radius, y in profile], bevel, capped)


def hoop(inner, outer, width, sides=16, bevel=0.0):
    """A flat-sided ring about y."""
    half = width / 2
    return lathe([(inner, -half), (outer, -half), (outer, half), (inner, half), (inner, -half)], sides, bevel, False)


def dome(radius, sides=6):
    """A stud or boss that looks along +z."""
    return lathe([(radius, 0), (radius * 0.75, radius * 0.55), (0, radius * 0.8)], sides, capped=False).turned(x=np.pi / 2)


def sphere(radius, sides=10):
    angles = np.linspace(0, np.pi, sides // 2 + 2)
    return lathe([(radius * np.sin(a), -radius * np.cos(a)) for a in angles], sides, capped=False)


def tube(path, radii, sides=8):
    """A rope, horn or branch along the points of `path`, with one radius or one for each point."""
    path = np.array(path, dtype=float)
    angles = np.arange(sides) * 2 * np.pi / sides
    across, rings = np.array([0.31, 0.17, 0.93]), []
    for point, way, radius in zip(path, unit(np.gradient(path, axis=0)), np.broadcast_to(radii, len(path))):
        across = unit(across - way * (across @ way))
        rings.append([point + radius * (across * np.cos(a) + np.cross(way, across) * np.sin(a)) for a in angles])
    return replace(loft(rings), crease=np.radians(75))


def arc(radius, start, end, steps):
    """Points of an outline, anticlockwise from +x."""
    return [(radius * np.cos(a), radius * np.sin(a)) for a in np.linspace(start, end, steps + 1)]


def wedge(inner, outer, start, end, depth, bevel):
    """One stone of an arch."""
    return prism(arc(outer, start, end, 1) + arc(inner, end, start, 1), depth, bevel)
