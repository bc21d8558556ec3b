"""Colours are worked in linear light and stored as sRGB."""
import subprocess
import tempfile

import numpy as np


def rgb(code):
    """The linear colour of "#rrggbb"."""
    shown = np.array([int(code[i:i + 2], 16) / 255 for i in (1, 3, 5)], dtype=np.float32)
    return np.where(shown <= 0.04045, shown / 12.92, ((shown + 0.055) / 1.055) ** 2.4)


def places(width_px, height_px):
    """How far down and across each pixel lies, in picture heights: from the top, and from the middle."""
    down, across = (np.arange(height_px) + 0.5) / height_px, (np.arange(width_px) + 0.5 - width_px / 2) / height_px
    return np.meshgrid(down, across, indexing="ij")


def graded(stops, down):
    """A sky's colours, by pairs of a height and a code."""
    heights, codes = zip(*stops)
    channels = np.array([rgb(code) for code in codes]).T
    return np.stack([np.interp(down, heights, channel) for channel in channels], axis=-1)


def save_webp(path, pixels, quality):
    """`pixels` is rows from the top, of linear red, green, blue and perhaps alpha."""
    height, width, channels = pixels.shape
    stored = np.clip(pixels, 0, 1)
    linear = stored[..., :3]
    stored[..., :3] = np.where(linear <= 0.0031308, linear * 12.92, 1.055 * linear ** (1 / 2.4) - 0.055)
    kind = "RGB_ALPHA" if channels == 4 else "RGB"
    with tempfile.NamedTemporaryFile(suffix=".pam") as plain:
        plain.write(f"P7\nWIDTH {width}\nHEIGHT {height}\nDEPTH {channels}\nMAXVAL 255\nTUPLTYPE {kind}\nENDHDR\n".encode())
        plain.write(np.round(stored * 255).astype(np.uint8).tobytes())
        plain.flush()
        subprocess.run(["cwebp", "-quiet", "-exact", "-sharp_yuv", "-q", str(quality), plain.name, "-o", path], check=True)


class Backdrop:
    def __init__(self, pixels):
        self.pixels = pixels

    def save(self, folder, name):
        save_webp(folder / f"{name}.webp", self.pixels, quality=90)
        return f"{self.pixels.shape[1]} x {self.pixels.shape[0]}"
