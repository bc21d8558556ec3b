"""The Challenger, who has come to win. The suit takes its colour from the scene."""
from people.look import Look
from workshop.paints import plain

from ._suit import astronaut, outfit

TRIM = plain("#e8432e")

LOOK = Look(
    skin="#c98a62", hair="#2a1712", hair_style="short", whiskers=("stubble",), mood="smile",
    head=1.12, nose=1.05, belly=0.95, muscle=1.08, outfit=outfit(TRIM),
)


def make():
    return astronaut(LOOK, TRIM, ("#3ddc84", "#ffd34a", "#ff4d4a"))
