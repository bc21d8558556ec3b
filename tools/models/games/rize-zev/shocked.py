"""His face when a dart touches the edge."""
from ._dezedor import Portrait


def make():
    return Portrait("shocked", face=True)
