"""His face when he is patched up."""
from ._dezedor import Portrait


def make():
    return Portrait("glad", face=True)
