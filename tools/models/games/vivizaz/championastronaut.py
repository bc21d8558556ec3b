"""The Champion: a proud moustache in a golden suit."""
from people.look import Look
from workshop.paints import plain

from ._suit import astronaut, outfit

TRIM = plain("#b4141c")

LOOK = Look(
    skin="#e0a078", hair="#3a2114", hair_style="fringe", whiskers=("moustache",), mood="grin",
    head=1.12, nose=1.3, jaw=1.12, belly=1.0, muscle=1.2, outfit=outfit(TRIM),
)


def make():
    return astronaut(LOOK, TRIM, ("#ffd34a", "#ffd34a", "#ffd34a"))
