"""What sets one person apart from another."""
from dataclasses import dataclass


@dataclass(frozen=True)
class Look:
    skin: str = "#eaa87e"
    eyes: str = "#4a2c17"
    hair: str = "#5a3218"
    #: "bald", "fringe" (what shows under a hat), "short", "quiff", "curls", "bob", "long", "bun" or "ponytail".
    hair_style: str = "short"
    #: Any of "moustache", "beard" and "stubble".
    whiskers: tuple = ()
    #: "smile", "grin" or "stern".
    mood: str = "smile"
    #: Sizes, where 1 is ordinary.
    head: float = 1.0
    nose: float = 1.0
    jaw: float = 1.0
    belly: float = 1.0
    muscle: float = 1.0
    hips: float = 1.0
    #: 0 for none.
    bust: float = 0.0
    #: Garments from clothes.py.
    outfit: tuple = ()
    #: The same for the head, from headwear.py.
    headwear: tuple = ()
