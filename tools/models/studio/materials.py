"""What things are made of, for photographs."""
import bpy

from workshop.pictures import rgb


class Nodes:
    """A material under construction."""

    def __init__(self, name):
        self.material = bpy.data.materials.new(name)
        self.material.use_nodes = True
        self.tree = self.material.node_tree
        self.shader = self.tree.nodes["Principled BSDF"]

    def add(self, kind, **inputs):
        """`kind` without its "ShaderNode"; a name that is no input is a property of the node."""
        node = self.tree.nodes.new("ShaderNode" + kind)
        for name, value in inputs.items():
            if hasattr(node, name) and name not in ("label", "name"):
                setattr(node, name, value)
            else:
                self.put(node, name.replace("_", " "), value)
        return node

    def put(self, node, name, value):
        socket = node.inputs[name]
        if isinstance(value, bpy.types.NodeSocket):
            self.tree.links.new(value, socket)
        elif isinstance(value, str):
            socket.default_value = (*rgb(value), 1)
        else:
            socket.default_value = value

    def set(self, **inputs):
        for name, value in inputs.items():
            self.put(self.shader, name.replace("_", " "), value)

    def places(self, stretch=(1, 1, 1)):
        """The surface's own places, stretched, for a texture."""
        where = self.add("TexCoord").outputs["Object"]
        return self.add("Mapping", Vector=where, Scale=tuple(stretch)).outputs["Vector"]

    def noise(self, stretch, detail=4.0):
        return self.add("TexNoise", Vector=self.places(stretch), Scale=1.0, Detail=detail).outputs["Fac"]

    def blend(self, share, a, b, how="MIX"):
        node = self.tree.nodes.new("ShaderNodeMixRGB")
        node.blend_type = how
        for name, value in (("Fac", share), ("Color1", a), ("Color2", b)):
            self.put(node, name, value)
        return node.outputs["Color"]

    def steps(self, value, *stops):
        """Colours over 0..1, as (place, colour)."""
        node = self.add("ValToRGB", Fac=value)
        ramp = node.color_ramp.elements
        while len(ramp) < len(stops):
            ramp.new(0.5)
        for element, (place, colour) in zip(ramp, stops):
            element.position, element.color = place, (*rgb(colour), 1)
        return node.outputs["Color"]

    def bump(self, height, strength=0.3, distance=0.01, invert=False):
        node = self.add("Bump", invert=invert, Strength=strength, Distance=distance, Height=height)
        self.put(self.shader, "Normal", node.outputs["Normal"])


def _finish(nodes, rough, metal=0.0, coat=0.0, flesh=0.0, sheen=0.0, shine=0.5):
    nodes.set(Specular=shine, Roughness=rough, Metallic=metal, Clearcoat=coat, Sheen=sheen, Subsurface=flesh)
    if flesh:
        nodes.set(Subsurface_Radius=(0.03, 0.01, 0.006))
    return nodes.material


def painted(rough=0.55, **finish):
    nodes = Nodes("painted")
    colour = nodes.add("Attribute", attribute_name="paint").outputs["Color"]
    nodes.set(Base_Color=colour)
    if finish.get("flesh"):
        nodes.set(Subsurface_Color=colour)
    return _finish(nodes, rough, **finish)


def plain(colour, rough=0.5, mottle=0.0, stretch=(6, 6, 6), lit=0.0, **finish):
    """`lit` lets it shine a little by itself, where lamps would cost too much grain."""
    nodes = Nodes("plain")
    nodes.set(Base_Color=colour, Emission=colour, Emission_Strength=lit)
    nodes.material.cycles.sample_as_light = False
    if mottle:
        dark = nodes.steps(nodes.noise(stretch), (0.3, "#000000"), (0.7, "#ffffff"))
        nodes.set(Base_Color=nodes.blend(mottle, colour, dark, "OVERLAY"))
    return _finish(nodes, rough, **finish)


def metal(colour, rough=0.2, brushed=0.0, stretch=(3, 120, 3)):
    nodes = Nodes("metal")
    nodes.set(Base_Color=colour)
    if brushed:
        nodes.bump(nodes.noise(stretch, 2.0), brushed, 0.002)
    return _finish(nodes, rough, metal=1.0)


def wood(dark, light, stretch=(1.2, 14, 14), rough=0.4, coat=0.3):
    """The grain runs along x; stretch it otherwise for other ways."""
    nodes = Nodes("wood")
    grain = nodes.noise(stretch, 6.0)
    nodes.set(Base_Color=nodes.steps(grain, (0.32, dark), (0.66, light)))
    nodes.bump(grain, 0.15, 0.004)
    return _finish(nodes, rough, coat=coat)


def laid(colours, joint, size, turned=(0, 0, 0), joint_width=0.012, rough=0.6, grain=(3, 30, 3), bump=0.5, coat=0.0):
    """Bricks, tiles or boards of `size`, laid in the x-y plane once turned."""
    nodes = Nodes("laid")
    where = nodes.add("TexCoord").outputs["Object"]
    flat = nodes.add("Mapping", Vector=where, Rotation=tuple(turned)).outputs["Vector"]
    bricks = nodes.add(
        "TexBrick",
        Vector=flat,
        Scale=1.0,
        Color1=colours[0],
        Color2=colours[1],
        Mortar=joint,
        Brick_Width=size[0],
        Row_Height=size[1],
    )
    bricks.inputs["Mortar Size"].default_value = joint_width
    bricks.inputs["Mortar Smooth"].default_value = 0.3
    worn = nodes.add(
        "TexNoise",
        Vector=nodes.add("Mapping", Vector=flat, Scale=tuple(grain)).outputs["Vector"],
        Scale=1.0,
        Detail=5.0,
    ).outputs["Fac"]
    shade = nodes.steps(worn, (0.3, "#3c3c3c"), (0.7, "#d8d8d8"))
    nodes.set(Base_Color=nodes.blend(0.55, bricks.outputs["Color"], shade, "OVERLAY"))
    nodes.bump(bricks.outputs["Fac"], bump, 0.01, invert=True)
    return _finish(nodes, rough, coat=coat)


def glow(colour, strength=5.0):
    """To be seen, not to see by: without its being sampled as a lamp, a room full of it has far less grain."""
    nodes = Nodes("glow")
    nodes.material.cycles.sample_as_light = False
    nodes.set(Base_Color="#000000", Emission=colour, Emission_Strength=strength, Roughness=1.0)
    return nodes.material


def glass(colour="#ffffff", rough=0.02):
    nodes = Nodes("glass")
    nodes.set(Base_Color=colour, Roughness=rough, Transmission=1.0, IOR=1.45)
    return nodes.material


def beam(colour, strength=1.0, length=1.0):
    """Light in dusty air: strongest at the lamp (local y = 0), gone at `length` below it, and soft at its sides."""
    nodes = Nodes("beam")
    nodes.tree.nodes.remove(nodes.shader)
    height = nodes.add("SeparateXYZ", Vector=nodes.add("TexCoord").outputs["Object"]).outputs["Y"]
    along = nodes.add("MapRange", Value=height, From_Min=-length, From_Max=0.0, To_Min=0.0, To_Max=1.0).outputs[0]
    facing = nodes.add("LayerWeight", Blend=0.5).outputs["Facing"]
    core = nodes.add("MapRange", Value=facing, From_Min=1.0, From_Max=0.0, To_Min=0.0, To_Max=1.0).outputs[0]
    power = along
    for other in (along, core, core, strength):
        product = nodes.add("Math", operation="MULTIPLY")
        for socket, value in zip(product.inputs, (power, other)):
            if isinstance(value, (int, float)):
                socket.default_value = value
            else:
                nodes.tree.links.new(value, socket)
        power = product.outputs[0]
    light, clear, both = (
        nodes.add("Emission", Color=colour, Strength=power),
        nodes.add("BsdfTransparent"),
        nodes.add("AddShader"),
    )
    nodes.tree.links.new(light.outputs[0], both.inputs[0])
    nodes.tree.links.new(clear.outputs[0], both.inputs[1])
    ending = next(node for node in nodes.tree.nodes if node.type == "OUTPUT_MATERIAL")
    nodes.tree.links.new(both.outputs[0], ending.inputs["Surface"])
    return nodes.material


def various(*colours, rough=0.8):
    """Each thing that wears it gets one of the colours."""
    nodes = Nodes("various")
    luck = nodes.add("ObjectInfo").outputs["Random"]
    ramp = nodes.add("ValToRGB", Fac=luck)
    ramp.color_ramp.interpolation = "CONSTANT"
    stops = ramp.color_ramp.elements
    while len(stops) < len(colours):
        stops.new(0.5)
    for n, (stop, colour) in enumerate(zip(stops, colours)):
        stop.position, stop.color = n / len(colours), (*rgb(colour), 1)
    nodes.set(Base_Color=ramp.outputs["Color"])
    return _finish(nodes, rough)
