"""Small functions over whole arrays of points."""
import numpy as np


def mix(a, b, share):
    """Blends colours (or any rows) by one share for each row."""
    a, b = np.asarray(a), np.asarray(b)
    return a + (b - a) * np.asarray(share, dtype=np.float32)[..., None]


def ramp(low, high, value):
    """Eases from 0 at `low` to 1 at `high`; `low` may be the greater."""
    t = np.clip((value - low) / (high - low), 0, 1)
    return t * t * (3 - 2 * t)


def flat(x, y, layer=0.0):
    """Points of one plane, for `noise` and `clouds`."""
    return np.stack([x, y, np.full_like(x, layer)], axis=-1)


def length(vectors):
    return np.sqrt(np.einsum("...i,...i->...", vectors, vectors))


def unit(vectors):
    vectors = np.asarray(vectors, dtype=float)
    return vectors / np.maximum(length(vectors), 1e-12)[..., None]


_LATTICE = np.random.default_rng(7).random((64, 64, 64), dtype=np.float32)


def scatter(i, j=0, k=0):
    """A repeatable value in 0..1 for each cell."""
    return _LATTICE[tuple(np.floor(index).astype(int) & 63 for index in (i, j, k))]


def noise(points):
    """Smooth, in 0..1, with features about one unit across."""
    cell = np.floor(points)
    x, y, z = np.moveaxis(ramp(0, 1, points - cell).astype(np.float32), -1, 0)
    i, j, k = np.moveaxis(cell.astype(int), -1, 0)

    def along_x(dj, dk):
        row = (j + dj) & 63, (k + dk) & 63
        return _LATTICE[(i & 63, *row)] * (1 - x) + _LATTICE[((i + 1) & 63, *row)] * x

    return (along_x(0, 0) * (1 - y) + along_x(1, 0) * y) * (1 - z) + (along_x(0, 1) * (1 - y) + along_x(1, 1) * y) * z


def clouds(points, octaves=4):
    weights = [0.5**octave for octave in range(octaves)]
    return sum(weight * noise(points * 2.03**n + 17.3 * n) for n, weight in enumerate(weights)) / sum(weights)
