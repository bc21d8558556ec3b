"""Writes a packed model: a glTF document of 16-bit geometry, with its one buffer beside it as Base64."""
import base64
import json

import numpy as np

COMPONENTS = {"uint8": 5121, "int16": 5122, "uint16": 5123, "uint32": 5125, "float32": 5126}
KINDS = {1: "SCALAR", 2: "VEC2", 3: "VEC3", 4: "VEC4", 16: "MAT4"}
EXTENSIONS = ["KHR_mesh_quantization", "EXT_texture_webp"]
ARMATURE_SCALE = 0.01


class Document:
    def __init__(self, picture):
        self.buffer = b""
        self.gltf = {
            "asset": {"version": "2.0"},
            "extensionsUsed": EXTENSIONS,
            "extensionsRequired": EXTENSIONS,
            "scene": 0,
            "scenes": [{"nodes": []}],
            "images": [{"uri": picture}],
            "textures": [{"extensions": {"EXT_texture_webp": {"source": 0}}}],
            "materials": [
                {"pbrMetallicRoughness": {"baseColorTexture": {"index": 0}, "metallicFactor": 0, "roughnessFactor": 0.8}}
            ],
        }

    def _append(self, table, entry):
        self.gltf.setdefault(table, []).append(entry)
        return len(self.gltf[table]) - 1

    def _accessor(self, rows, **more):
        count, width = rows.shape
        view = {"buffer": 0, "byteOffset": len(self.buffer)}
        if width == 3:
            # Each row of an attribute must start on a multiple of four bytes.
            rows = np.pad(rows, ((0, 0), (0, 1)))
            view["byteStride"] = 4 * rows.itemsize
        self.buffer += rows.tobytes() + bytes(-rows.nbytes % 4)
        entry = {"componentType": COMPONENTS[rows.dtype.name], "count": count, "type": KINDS[width], **more}
        return self._append("accessors", {"bufferView": self._append("bufferViews", {**view, "byteLength": rows.nbytes}), **entry})

    def _node(self, entry, parent=None):
        index = self._append("nodes", entry)
        siblings = self.gltf["scenes"][0]["nodes"] if parent is None else self.gltf["nodes"][parent].setdefault("children", [])
        siblings.append(index)
        return index

    def _skin(self, skeleton, centre, radius):
        """A skinned mesh ignores its node's transform, so the bind matrices give the quantised points their size."""
        nodes = {None: self._node({"name": "Armature", "scale": [ARMATURE_SCALE] * 3})}
        binds = []
        for name, (parent, joint) in skeleton.items():
            offset = np.subtract(joint, skeleton[parent][1] if parent else 0) / ARMATURE_SCALE
            nodes[name] = self._node({"name": name, "translation": offset.round(4).tolist()}, nodes[parent])
            bind = np.diag([radius / ARMATURE_SCALE] * 3 + [1])
            bind[:3, 3] = (centre - joint) / ARMATURE_SCALE
            binds.append(bind.T.ravel())
        matrices = self._accessor(np.array(binds, dtype=np.float32))
        return self._append("skins", {"joints": [nodes[name] for name in skeleton], "inverseBindMatrices": matrices})

    def add_mesh(self, name, points, normals, uvs, skeleton=None, weights=None):
        """Takes one row for each corner of each triangle. `weights` has a column for each bone."""
        centre = (points.min(axis=0) + points.max(axis=0)) / 2
        radius = float(np.abs(points - centre).max())
        columns = np.round(np.column_stack([(points - centre) / radius * 32767, normals * 32767, uvs * 65535]))
        _, first, corners = np.unique(columns, axis=0, return_index=True, return_inverse=True)
        # In order of first use, which keeps the graphics card's cache warm.
        order = np.argsort(first)
        kept, corners = first[order], np.argsort(order)[corners]
        positions = columns[kept, :3].astype(np.int16)
        bounds = {"min": positions.min(axis=0).tolist(), "max": positions.max(axis=0).tolist()}
        attributes = {
            "POSITION": self._accessor(positions, normalized=True, **bounds),
            "NORMAL": self._accessor(columns[kept, 3:6].astype(np.int16), normalized=True),
            "TEXCOORD_0": self._accessor(columns[kept, 6:].astype(np.uint16), normalized=True),
        }
        node = {"translation": centre.round(5).tolist(), "scale": [round(radius, 5)] * 3}
        if skeleton:
            bones, shares = _four_strongest(weights[kept])
            attributes.update(JOINTS_0=self._accessor(bones), WEIGHTS_0=self._accessor(shares, normalized=True))
            node = {"skin": self._skin(skeleton, centre, radius)}
        indices = self._accessor(corners.astype(np.uint16 if len(kept) < 65535 else np.uint32).reshape(-1, 1))
        mesh = self._append("meshes", {"primitives": [{"attributes": attributes, "indices": indices, "material": 0}]})
        self._node({"name": name, "mesh": mesh, **node})

    def save(self, path):
        gltf = {**self.gltf, "buffers": [{"byteLength": len(self.buffer)}]}
        path.write_text(json.dumps({"gltf": gltf, "bin": base64.b64encode(self.buffer).decode()}, separators=(",", ":")))


def _four_strongest(weights):
    bones = np.argsort(-weights, axis=1)[:, :4]
    shares = np.take_along_axis(weights, bones, axis=1)
    shares = np.floor(255 * shares / shares.sum(axis=1, keepdims=True))
    shares[:, 0] += 255 - shares.sum(axis=1)
    return np.where(shares > 0, bones, 0).astype(np.uint8), shares.astype(np.uint8)
