"""Takes the picture. A filter of our own takes off the grain, so a few rays for each pixel will do."""
import subprocess
import tempfile
from pathlib import Path

import bpy
import numpy as np

from workshop.maths import mix, ramp
from workshop.pictures import rgb

#: Rooms full of lamps are taken at two thirds of their size, which halves the wait.
ENLARGED = ("-filter", "Lanczos", "-resize", "150%", "-unsharp", "0x1+0.4+0.01")
PASSES = ("Image", "DiffCol", "GlossCol", "Normal", "Depth", "Emit")


def _wire_passes(scene, folder):
    layer = scene.view_layers[0]
    layer.use_pass_diffuse_color = layer.use_pass_glossy_color = layer.use_pass_normal = True
    layer.use_pass_z = layer.use_pass_emit = True
    scene.use_nodes = True
    tree = scene.node_tree
    tree.nodes.clear()
    source, files = tree.nodes.new("CompositorNodeRLayers"), tree.nodes.new("CompositorNodeOutputFile")
    files.base_path = str(folder)
    files.format.file_format, files.format.color_mode, files.format.color_depth = "OPEN_EXR", "RGBA", "32"
    files.file_slots.clear()
    for name in PASSES:
        files.file_slots.new(name)
        tree.links.new(source.outputs[name], files.inputs[name])


def _read(folder, name):
    image = bpy.data.images.load(str(next(folder.glob(f"{name}*.exr"))))
    pixels = np.empty(len(image.pixels), dtype=np.float32)
    image.pixels.foreach_get(pixels)
    width, height = image.size
    bpy.data.images.remove(image)
    return pixels.reshape(height, width, 4)


def _shifted(field, down, right):
    return np.roll(field, (down, right), axis=(0, 1))


def _smoothed(light, guides, rounds, tolerance):
    """Blurs in ever wider steps, and not across edges: those of the guides, nor those that the light itself shows."""
    kernel = (0.375, 0.25, 0.0625)
    for step in range(rounds):
        reach = 2**step
        tone = np.log(light.sum(axis=2) + 0.02)
        total, weights = np.zeros_like(light), np.zeros(light.shape[:2], dtype=np.float32)
        for down in range(-2, 3):
            for right in range(-2, 3):
                by = down * reach, right * reach
                unlike = ((_shifted(tone, *by) - tone) / tolerance) ** 2
                for guide, width in guides:
                    unlike += ((_shifted(guide, *by) - guide) ** 2).sum(axis=2) / width**2
                weight = kernel[abs(down)] * kernel[abs(right)] * np.exp(-unlike)
                total += weight[..., None] * _shifted(light, *by)
                weights += weight
        light = total / weights[..., None]
        tolerance *= 0.7
    return light


def _without_specks(light):
    """Single pixels brighter or darker than all around are bad luck; those of an edge lie between their neighbours."""
    around = np.stack([_shifted(light, down, right) for down in (-1, 0, 1) for right in (-1, 0, 1) if down or right])
    tones = np.sort(around.sum(axis=3), axis=0)
    tone = light.sum(axis=2)
    odd = (tone > 1.12 * tones[-3] + 0.01) | (tone < 0.9 * tones[2] - 0.01)
    return np.where(odd[..., None], np.median(around, axis=0), light)


def _without_grain(passes, rounds, tolerance):
    picture = passes["Image"]
    surface = passes["DiffCol"][..., :3] + passes["GlossCol"][..., :3]
    surface = np.where(surface.sum(axis=2, keepdims=True) < 0.02, 1, np.maximum(surface, 0.02))
    own = passes["Emit"][..., :3]
    depth = np.log(np.clip(passes["Depth"][..., :1], 0.01, 1e4))
    guides = [(passes["Normal"][..., :3], 0.35), (depth, 0.06)]
    light = _without_specks(_without_specks(np.maximum(picture[..., :3] - own, 0) / surface))
    return np.dstack([_smoothed(light, guides, rounds, tolerance) * surface + own, picture[..., 3]])


def _bloom(picture, share, reach):
    """Bright places bleed a little, as in a lens."""
    bright = np.maximum(picture[..., :3] - 1, 0)
    bright = np.minimum(bright, 12)
    halo = np.zeros_like(bright)
    for width in (reach, 3 * reach, 9 * reach):
        soft = bright
        for axis in (0, 1):
            for _ in range(3):
                soft = _box_blur(soft, max(1, int(width)), axis)
        halo += soft / 3
    return np.dstack([picture[..., :3] + share * halo, picture[..., 3]])


def _box_blur(field, radius, axis):
    padded = np.concatenate(
        [
            np.repeat(np.take(field, [0], axis), radius + 1, axis),
            field,
            np.repeat(np.take(field, [-1], axis), radius, axis),
        ],
        axis,
    )
    sums = np.cumsum(padded, axis=axis, dtype=np.float64)
    span = 2 * radius + 1
    high = np.take(sums, range(span, span + field.shape[axis]), axis)
    low = np.take(sums, range(0, field.shape[axis]), axis)
    return ((high - low) / span).astype(np.float32)


def photograph(
    stage,
    path,
    size,
    *,
    rays=96,
    bounces=4,
    rounds=4,
    tolerance=0.35,
    see_through=False,
    look="Medium High Contrast",
    exposure=0.0,
    bloom=0.0,
    behind=None,
    quality=86,
    finish=(),
):
    """`behind(height, width)` gives the linear colours that show where nothing stands."""
    scene = stage.scene
    scene.render.engine = "CYCLES"
    scene.render.resolution_x, scene.render.resolution_y = size
    scene.render.threads_mode, scene.render.threads = "FIXED", 4
    scene.render.film_transparent = see_through or behind is not None
    cycles = scene.cycles
    cycles.samples, cycles.use_adaptive_sampling, cycles.adaptive_threshold = rays, True, 0.05
    cycles.use_denoising, cycles.transparent_max_bounces = False, 64
    cycles.max_bounces, cycles.diffuse_bounces, cycles.glossy_bounces = bounces + 4, bounces, bounces
    cycles.sample_clamp_indirect, cycles.blur_glossy, cycles.caustics_reflective = 2.5, 1.0, False
    cycles.caustics_refractive = False
    with tempfile.TemporaryDirectory() as folder:
        folder = Path(folder)
        _wire_passes(scene, folder)
        scene.render.filepath = str(folder / "unused.png")
        bpy.ops.render.render()
        passes = {name: _read(folder, name) for name in PASSES}
        picture = _without_grain(passes, rounds, tolerance)
        if behind is not None:
            picture[..., :3] += (1 - picture[..., 3:]) * behind(*picture.shape[:2])
            picture[..., 3] = 1
        if bloom:
            picture = _bloom(picture, bloom, size[0] / 400)
        _develop(scene, picture, folder / "developed.png", look, exposure, see_through)
        path.parent.mkdir(parents=True, exist_ok=True)
        encoding = (
            ["-define", "webp:method=6"]
            if path.suffix == ".webp"
            else ["-sampling-factor", "4:2:0", "-interlace", "Plane"]
        )
        subprocess.run(
            ["convert", folder / "developed.png", "-strip", *finish, "-quality", str(quality), *encoding, path],
            check=True,
        )


def _develop(scene, picture, path, look, exposure, see_through):
    height, width = picture.shape[:2]
    image = bpy.data.images.new("picture", width, height, alpha=True, float_buffer=True)
    image.pixels.foreach_set(np.ascontiguousarray(picture, dtype=np.float32).ravel())
    settings = scene.view_settings
    settings.view_transform, settings.look, settings.exposure = "Filmic", look, exposure
    output = scene.render.image_settings
    output.file_format, output.color_mode, output.color_depth = "PNG", "RGBA" if see_through else "RGB", "16"
    image.save_render(str(path), scene=scene)
    bpy.data.images.remove(image)


def glow_behind(*lights, discs=(), ground=("#0a0d14", "#151a26")):
    """Soft lights on a dark wall: (x, y, radius, colour, strength) in shares of the picture from its lower left."""

    def behind(height, width):
        y, x = np.mgrid[0:height, 0:width].astype(np.float32)
        x, y = x / width, y / width
        wall = mix(rgb(ground[0]), rgb(ground[1]), y * width / height)
        for at_x, at_y, radius, colour, strength in lights:
            near = np.exp(-((x - at_x) ** 2 + (y - at_y * height / width) ** 2) / radius**2)
            wall = wall + strength * near[..., None] * rgb(colour)
        for at_x, at_y, radius, colour, strength in discs:
            reach = np.hypot(x - at_x, y - at_y * height / width) / radius
            wall = wall + (strength * (0.75 + 0.25 * reach) * ramp(1.08, 0.94, reach))[..., None] * rgb(colour)
        return wall

    return behind
