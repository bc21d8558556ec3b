"""A scene to photograph. Like all models here it is y up, and looks towards +z."""
from dataclasses import dataclass

import bpy
import numpy as np
from mathutils import Matrix, Vector

from workshop.paints import Surface, with_alpha
from workshop.pictures import rgb

from .materials import painted


def facing(at, towards):
    """Turns -z to a target, and keeps y up."""
    back = (Vector(at) - Vector(towards)).normalized()
    right = Vector((0, 1, 0)).cross(back).normalized()
    turn = Matrix((right, back.cross(right), back)).transposed().to_4x4()
    return Matrix.Translation(at) @ turn


@dataclass
class Stage:
    scene: bpy.types.Scene

    def hold(self, name, data, matrix=None):
        thing = bpy.data.objects.new(name, data)
        thing.matrix_world = Matrix(matrix) if matrix is not None else Matrix()
        self.scene.collection.objects.link(thing)
        return thing

    def add(self, shape, material, *, rounded=0, name="thing"):
        """A workshop shape in one material. `rounded` smooths it by so many subdivisions."""
        mesh = bpy.data.meshes.new(name)
        mesh.from_pydata(shape.points.tolist(), [], shape.triangles.tolist())
        mesh.polygons.foreach_set("use_smooth", np.ones(len(mesh.polygons), dtype=bool))
        if shape.crease < np.pi:
            mesh.use_auto_smooth, mesh.auto_smooth_angle = True, shape.crease
        mesh.materials.append(material)
        thing = self.hold(name, mesh, shape.matrix)
        # What glows would light a room by rare strong rays only, which show as grain.
        thing.visible_diffuse = not material.name.startswith("glow")
        if rounded:
            thing.modifiers.new("round", "SUBSURF").render_levels = rounded
        return thing

    def add_painted(self, shape, paint, name="thing", **finish):
        """A shape of fine clay, whose paint is taken at each of its points."""
        thing = self.add(shape, painted(**finish), name=name)
        mesh = thing.data
        normals = np.zeros(3 * len(mesh.vertices), dtype=np.float32)
        mesh.vertices.foreach_get("normal", normals)
        surface = Surface(
            shape.placed_points(),
            normals.reshape(-1, 3) @ shape.matrix[:3, :3].T,
            shape.points,
            np.zeros(len(shape.points)),
            np.ptp(shape.points, axis=0),
            0.5,
        )
        colours = mesh.attributes.new("paint", "FLOAT_COLOR", "POINT")
        colours.data.foreach_set("color", with_alpha(paint(surface)).astype(np.float32).ravel())
        return thing

    def again(self, thing, matrix):
        """The same thing once more, elsewhere; it costs next to nothing."""
        return self.hold(thing.name, thing.data, matrix)

    def lamp(self, at, towards, watts, colour="#ffffff", size=1.0, height=None, spread=180):
        light = bpy.data.lights.new("lamp", "AREA")
        light.energy, light.color, light.size, light.spread = watts, rgb(colour), size, np.radians(spread)
        if height:
            light.shape, light.size_y = "RECTANGLE", height
        return self.hold("lamp", light, facing(at, towards))

    def bulb(self, at, watts, colour="#ffffff", radius=0.05):
        light = bpy.data.lights.new("bulb", "POINT")
        light.energy, light.color, light.shadow_soft_size = watts, rgb(colour), radius
        return self.hold("bulb", light, Matrix.Translation(at))

    def spot(self, at, towards, watts, colour="#ffffff", angle=30, radius=0.1, blend=0.5):
        light = bpy.data.lights.new("spot", "SPOT")
        light.energy, light.color, light.shadow_soft_size = watts, rgb(colour), radius
        light.spot_size, light.spot_blend = np.radians(angle), blend
        return self.hold("spot", light, facing(at, towards))

    def sun(self, at, strength, colour="#ffffff", softness=0.05):
        """Shines from there to the middle."""
        light = bpy.data.lights.new("sun", "SUN")
        light.energy, light.color, light.angle = strength, rgb(colour), softness
        return self.hold("sun", light, facing(at, (0, 0, 0)))

    def sky(self, colour, strength=1.0):
        world = self.scene.world = bpy.data.worlds.new("sky")
        world.use_nodes = True
        background = world.node_tree.nodes["Background"]
        background.inputs["Color"].default_value = (*rgb(colour), 1)
        background.inputs["Strength"].default_value = strength
        return world

    def room(self, *bands, strength=1.0):
        """What metal reflects, from the floor (0) to the ceiling (1): (height, colour)."""
        world = self.sky("#000000", strength)
        nodes, links = world.node_tree.nodes, world.node_tree.links
        way, split, half, ramp = (
            nodes.new("ShaderNode" + kind) for kind in ("TexCoord", "SeparateXYZ", "MapRange", "ValToRGB")
        )
        half.inputs["From Min"].default_value = -1
        colours = ramp.color_ramp.elements
        while len(colours) < len(bands):
            colours.new(0.5)
        for element, (height, colour) in zip(colours, bands):
            element.position, element.color = height, (*rgb(colour), 1)
        links.new(way.outputs["Generated"], split.inputs[0])
        links.new(split.outputs["Y"], half.inputs["Value"])
        links.new(half.outputs[0], ramp.inputs["Fac"])
        links.new(ramp.outputs["Color"], nodes["Background"].inputs["Color"])

    def camera(self, at, towards, lens=50.0, sharp_at=None, f_stop=2.8, shift=(0, 0)):
        camera = bpy.data.cameras.new("camera")
        camera.lens, camera.sensor_width, camera.clip_end = lens, 36, 2000
        camera.shift_x, camera.shift_y = shift
        if sharp_at is not None:
            camera.dof.use_dof, camera.dof.aperture_fstop = True, f_stop
            camera.dof.focus_distance = (Vector(sharp_at) - Vector(at)).length
        self.scene.camera = self.hold("camera", camera, facing(at, towards))
        return self.scene.camera


def empty_stage():
    bpy.ops.wm.read_factory_settings(use_empty=True)
    return Stage(bpy.context.scene)
