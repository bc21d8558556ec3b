"""Dezedor from above, with his fourteen slots where the game looks for them."""
from ._dezedor import Portrait as make  # noqa: F401
