"""A model is painted shapes. Saving gives them one picture, with soft shading baked in, and one draw call."""
from dataclasses import dataclass
from typing import Callable

import numpy as np

from . import atlas
from .maths import mix, scatter, unit
from .packed import Document
from .paints import Surface, with_alpha
from .pictures import rgb, save_webp
from .shapes import Shape

DOWN, BACK = (0, -1, 0), (0, 0, -1)
#: Creases go a warm violet rather than grey.
CREASE = rgb("#66505e")


@dataclass
class Part:
    shape: Shape
    paint: Callable
    detail: float
    node: str
    weights: np.ndarray | None


def _corner_normals(shape):
    """Large faces outweigh small ones, so a box stays flat and only its bevels curve."""
    areas = atlas.face_normals(shape.placed_points()[shape.triangles])
    facing = unit(areas)
    around = [[] for _ in shape.points]
    for face, corners in enumerate(shape.triangles.tolist()):
        for corner in corners:
            around[corner].append(face)
    most = max(map(len, around))
    neighbours = np.array([faces + [-1] * (most - len(faces)) for faces in around])[shape.triangles]
    alike = (np.einsum("tcnk,tk->tcn", facing[neighbours], facing) >= np.cos(shape.crease)) & (neighbours >= 0)
    normals = (areas[neighbours] * alike[..., None]).sum(axis=2)
    return unit(np.where(normals.any(axis=2, keepdims=True), normals, (0, 1, 0)))


class Model:
    def __init__(self, picture_px, shade_reach, unseen=(DOWN,), skeleton=None):
        """`shade_reach` is how far one part shades another; `skeleton` maps each bone to (parent, joint)."""
        self.size, self.shade_reach, self.unseen, self.skeleton = picture_px, shade_reach, unseen, skeleton
        self.parts = []

    def add(self, paint, *shapes, detail=1.0, node="body", weights=None):
        """`detail` asks for more texels. A `node` of its own lets a scene turn the shapes about their centre.
        `weights` is a bone's name, or a row of bone weights for each point."""
        for shape in shapes:
            rows = weights
            if isinstance(weights, str):
                rows = np.tile([float(bone == weights) for bone in self.skeleton], (len(shape.points), 1))
            self.parts.append(Part(shape, paint, detail, node, rows))

    def save(self, folder, name):
        shapes = [part.shape for part in self.parts]
        first_points = np.cumsum([0] + [len(shape.points) for shape in shapes])
        first_faces = np.cumsum([0] + [len(shape.triangles) for shape in shapes])
        points = np.concatenate([shape.placed_points() for shape in shapes])
        triangles = np.concatenate([shape.triangles + first for shape, first in zip(shapes, first_points)])
        normals = np.concatenate([_corner_normals(shape) for shape in shapes])
        charts = [
            (members + first, flat)
            for part, first in zip(self.parts, first_faces)
            for members, flat in atlas.charts_of(part.shape, part.detail, self.unseen)
        ]
        pixels, chart_numbers = atlas.pack(charts, len(triangles), self.size)
        nearest, shares, covered = atlas.rasterise(pixels, self.size)

        picture = self._painted(nearest, shares, normals, first_faces)
        openness = atlas.bake_openness(points, triangles, pixels, self.size, self.shade_reach)
        openness = atlas.smoothed(openness, covered, np.where(nearest < 0, -1, chart_numbers[nearest]), 0.7)
        picture[..., :3] *= mix(CREASE, np.ones(3), np.minimum(1, 1.1 * openness))
        picture[nearest < 0, :3] = picture[nearest >= 0, :3].mean(axis=0)
        picture_name = f"{name}_baseColor.webp"
        save_webp(folder / picture_name, picture, quality=82)

        document = Document(picture_name)
        nodes = np.repeat([part.node for part in self.parts], np.diff(first_faces))
        weights = np.concatenate([part.weights for part in self.parts]) if self.skeleton else np.zeros(len(points))
        for node in dict.fromkeys(nodes):
            own = nodes == node
            corners, uvs = triangles[own].ravel(), pixels[own].reshape(-1, 2) / self.size
            document.add_mesh(str(node), points[corners], normals[own].reshape(-1, 3), uvs, self.skeleton, weights[corners])
        document.save(folder / f"{name}.json")
        return f"{len(triangles)} triangles"

    def _painted(self, nearest, shares, normals, first_faces):
        picture = np.ones((self.size * self.size, 4), dtype=np.float32)
        faces, shares = nearest.ravel(), shares.reshape(-1, 3)
        by_face = np.argsort(faces)
        bounds = np.searchsorted(faces[by_face], first_faces)
        for index, part in enumerate(self.parts):
            texels, shape = by_face[bounds[index]:bounds[index + 1]], part.shape
            own = faces[texels] - first_faces[index]

            def blend(corners):
                return np.einsum("tc,tck->tk", shares[texels], corners)

            surface = Surface(
                at=blend(shape.placed_points()[shape.triangles[own]]),
                normal=unit(blend(normals[faces[texels]])),
                local=blend(shape.points[shape.triangles[own]]),
                worn=shape.worn[own].astype(float),
                size=np.ptp(shape.points, axis=0),
                luck=float(scatter(index, index // 64)),
            )
            picture[texels] = with_alpha(part.paint(surface))
        return picture.reshape(self.size, self.size, 4)
