"""What the venue's pictures share: materials, turned shapes and the camera. Blender's own frame: z up, metres."""
import math
import random
import subprocess
import tempfile
from pathlib import Path

import bpy
import numpy as np
from mathutils import Vector

ASSETS = Path(__file__).resolve().parents[3] / "public/assets/venue"


def clear():
    bpy.ops.wm.read_factory_settings(use_empty=True)
    bpy.context.scene.world = bpy.data.worlds.new("World")
    bpy.context.scene.world.use_nodes = True


def sky(colours, strength):
    """From the horizon up."""
    tree = bpy.context.scene.world.node_tree
    place, split, ramp = (tree.nodes.new(f"ShaderNode{kind}") for kind in ("TexCoord", "SeparateXYZ", "ValToRGB"))
    tree.links.new(place.outputs["Generated"], split.inputs[0])
    tree.links.new(split.outputs["Z"], ramp.inputs[0])
    ramp.color_ramp.elements[1].position = 0.55
    for stop, colour in zip(ramp.color_ramp.elements, (colours[0], colours[-1])):
        stop.color = (*colour, 1)
    background = tree.nodes["Background"]
    tree.links.new(ramp.outputs[0], background.inputs[0])
    background.inputs[1].default_value = strength


def matter(colour, rough=0.5, metal=0.0, clear=0.0, glass=0.0, glow=0.0, soft=0.0, grain=None, bump=0.0):
    """`grain` is (second colour, scale, stretch along x): the colour wanders between the two."""
    material = bpy.data.materials.new("matter")
    material.use_nodes = True
    nodes, links = material.node_tree.nodes, material.node_tree.links
    face = nodes["Principled BSDF"]
    values = {
        "Base Color": (*colour, 1),
        "Roughness": rough,
        "Metallic": metal,
        "Clearcoat": clear,
        "Transmission": glass,
        "Subsurface": soft,
        "Subsurface Color": (*colour, 1),
        "Emission": (*colour, 1),
        "Emission Strength": glow,
    }
    for name, value in values.items():
        face.inputs[name].default_value = value
    face.inputs["Subsurface Radius"].default_value = (0.01, 0.006, 0.003)
    if grain or bump:
        second, scale, stretch = grain or (colour, 60, 1)
        place, move, noise = (nodes.new(f"ShaderNode{kind}") for kind in ("TexCoord", "Mapping", "TexNoise"))
        move.inputs["Scale"].default_value = (1 / stretch, 1, 1)
        noise.inputs["Scale"].default_value = scale
        noise.inputs["Detail"].default_value = 8
        links.new(place.outputs["Object"], move.inputs[0])
        links.new(move.outputs[0], noise.inputs[0])
        if grain:
            ramp = nodes.new("ShaderNodeValToRGB")
            low, high = ramp.color_ramp.elements
            low.position, low.color = 0.36, (*colour, 1)
            high.position, high.color = 0.66, (*second, 1)
            links.new(noise.outputs["Fac"], ramp.inputs[0])
            links.new(ramp.outputs[0], face.inputs["Base Color"])
        if bump:
            relief = nodes.new("ShaderNodeBump")
            relief.inputs["Strength"].default_value = bump
            relief.inputs["Distance"].default_value = 0.002
            links.new(noise.outputs["Fac"], relief.inputs["Height"])
            links.new(relief.outputs[0], face.inputs["Normal"])
    return material


def thing(name, points, faces, material, smooth=True):
    mesh = bpy.data.meshes.new(name)
    mesh.from_pydata(points, [], faces)
    mesh.update()
    made = bpy.data.objects.new(name, mesh)
    bpy.context.collection.objects.link(made)
    for one in material if isinstance(material, (list, tuple)) else [material]:
        mesh.materials.append(one)
    if smooth:
        mesh.polygons.foreach_set("use_smooth", [True] * len(mesh.polygons))
    return made


def turned(profile, material, at=(0, 0, 0), sides=96, sharp=False):
    """A shape from the lathe: (radius, height) pairs turned about the upright axis."""
    points, faces = [], []
    for radius, height in profile:
        for side in range(sides):
            angle = side * math.tau / sides
            points.append((radius * math.cos(angle), radius * math.sin(angle), height))
    for ring in range(len(profile) - 1):
        for side in range(sides):
            after = (side + 1) % sides
            a, b = ring * sides, (ring + 1) * sides
            faces.append((a + side, a + after, b + after, b + side))
    made = thing("turned", points, faces, material, not sharp)
    made.location = at
    return made


def box(size, material, at=(0, 0, 0), turn=(0, 0, 0), bevel=0.0):
    x, y, z = (side / 2 for side in size)
    points = [(i * x, j * y, k * z) for i in (-1, 1) for j in (-1, 1) for k in (-1, 1)]
    faces = [(0, 1, 3, 2), (4, 6, 7, 5), (0, 4, 5, 1), (2, 3, 7, 6), (0, 2, 6, 4), (1, 5, 7, 3)]
    made = thing("box", points, faces, material, False)
    made.location, made.rotation_euler = at, turn
    if bevel:
        rounded = made.modifiers.new("bevel", "BEVEL")
        rounded.width, rounded.segments = bevel, 3
    return made


def ball(radius, material, at=(0, 0, 0), scale=(1, 1, 1), lumps=0.0, lump_size=0.02, detail=4):
    bpy.ops.mesh.primitive_ico_sphere_add(subdivisions=detail, radius=radius, location=at)
    made = bpy.context.object
    made.scale = scale
    made.data.materials.append(material)
    bpy.ops.object.shade_smooth()
    if lumps:
        texture = bpy.data.textures.new("lumps", "CLOUDS")
        texture.noise_scale = lump_size
        texture.noise_depth = 4
        swell = made.modifiers.new("lumps", "DISPLACE")
        swell.texture, swell.strength, swell.mid_level = texture, lumps, 0.5
        swell.texture_coords = "GLOBAL"
    return made


def lamp(at, colour, watts, size=0.5, towards=(0, 0, 0)):
    light = bpy.data.lights.new("lamp", "AREA")
    light.color, light.energy, light.size = colour, watts, size
    made = bpy.data.objects.new("lamp", light)
    made.location = at
    made.rotation_euler = (Vector(towards) - Vector(at)).to_track_quat("-Z", "Y").to_euler()
    bpy.context.collection.objects.link(made)
    return made


def pixels(path):
    image = bpy.data.images.load(path)
    wide, high = image.size
    values = np.empty(wide * high * 4, np.float32)
    image.pixels.foreach_get(values)
    bpy.data.images.remove(image)
    return values.reshape(high, wide, 4)[::-1, :, :3].copy()


def blurred(values, reach):
    """The mean over a square of 2 x reach + 1."""
    side = 2 * reach + 1
    for axis in (0, 1):
        edges = [(reach + 1, reach) if at == axis else (0, 0) for at in range(values.ndim)]
        total = np.cumsum(np.pad(values, edges, mode="edge"), axis=axis, dtype=np.float64)
        ahead, behind = (np.take(total, range(start, start + values.shape[axis]), axis) for start in (side, 0))
        values = ((ahead - behind) / side).astype(np.float32)
    return values


def calmed(one, two, window=6, patch=2, strength=0.5):
    """
    Averages each pixel with those whose surroundings look the same. Two renders of the same scene tell noise from
    detail: what counts as the same in one decides what is averaged in the other.
    """
    noise = blurred(((one - two) ** 2).mean(2) / 2, 3)
    sums = [np.zeros_like(one), np.zeros_like(two)]
    weights = [np.zeros(noise.shape, np.float32) for _ in sums]
    for down in range(-window, window + 1):
        for right in range(-window, window + 1):
            def moved(values):
                return np.roll(values, (down, right), (0, 1))
            both = noise + moved(noise)
            for at, (guide, shown) in enumerate(((two, one), (one, two))):
                unlike = ((guide - moved(guide)) ** 2).mean(2) - both
                apart = blurred(unlike / (strength * both + 1e-5), patch)
                weight = np.exp(-np.maximum(apart, 0))
                sums[at] += weight[..., None] * moved(shown)
                weights[at] += weight
    return sum(total / weight[..., None] for total, weight in zip(sums, weights)) / 2


def photograph(name, eye, towards, lens=50, focus=None, stop=2.8, size=(1280, 800), samples=48, exposure=0.0):
    """Renders twice, takes the noise out and saves the picture as WebP."""
    scene = bpy.context.scene
    camera = bpy.data.cameras.new("camera")
    camera.lens = lens
    holder = bpy.data.objects.new("camera", camera)
    holder.location = eye
    holder.rotation_euler = (Vector(towards) - Vector(eye)).to_track_quat("-Z", "Y").to_euler()
    bpy.context.collection.objects.link(holder)
    if focus:
        camera.dof.use_dof = True
        camera.dof.focus_distance = (Vector(focus) - Vector(eye)).length
        camera.dof.aperture_fstop = stop
        camera.dof.aperture_blades = 7
    scene.camera = holder
    scene.render.engine = "CYCLES"
    scene.cycles.samples = samples
    scene.cycles.use_adaptive_sampling = False
    scene.cycles.use_denoising = False
    scene.cycles.sample_clamp_indirect = 2
    scene.cycles.max_bounces = 8
    scene.render.resolution_x, scene.render.resolution_y = size
    scene.view_settings.view_transform = "Filmic"
    scene.view_settings.look = "Medium High Contrast"
    scene.view_settings.exposure = exposure
    with tempfile.TemporaryDirectory() as folder:
        shots = []
        for seed in (1, 2):
            scene.cycles.seed = seed
            scene.render.filepath = f"{folder}/{seed}.png"
            bpy.ops.render.render(write_still=True)
            shots.append(pixels(scene.render.filepath))
        picture = np.clip(calmed(*shots), 0, 1)
        high, wide, _ = picture.shape
        raw = Path(folder, "picture.ppm")
        raw.write_bytes(f"P6\n{wide} {high}\n255\n".encode() + (picture * 255 + 0.5).astype(np.uint8).tobytes())
        ASSETS.mkdir(parents=True, exist_ok=True)
        subprocess.run(["cwebp", "-quiet", "-q", "80", str(raw), "-o", str(ASSETS / f"{name}.webp")], check=True)


def luck(seed):
    return random.Random(seed)
