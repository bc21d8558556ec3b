"""The fifteen faces of the career. The first six are its rivals."""
import numpy as np

from people.close_up import MOUTHS, Face, Head, Mouth
from people.patterns import (
    blooms,
    checks,
    chest_band,
    diamonds,
    leopard,
    plain_cloth,
    sash,
    sequins,
    sides,
    stripes,
    tweed,
    zigzag,
)
from people.sitting import sit
from people.wardrobe import (
    collar,
    flat_cap,
    hoops,
    jacket,
    lapels,
    necklace,
    pearls,
    placket,
    round_glasses,
    shirt,
    stud,
    sweatband,
    turban,
)
from studio.photograph import glow_behind, photograph
from studio.stage import empty_stage
from workshop.paints import plain

GOLD = {"rough": 0.25, "metal": 1.0}


def polo(paint, trim):
    return shirt(paint), collar(plain_cloth(trim)), placket(plain_cloth(trim))


def worn(body, colour, **finish):
    return body, plain(colour, 0.05), finish


#: The face, what is worn on the head, how it is turned, and the colours of the room behind.
SITTERS = {
    "opp-01": (  # Cocky lad.
        Face(
            skin="#b9784a",
            hair="#1b1211",
            eyes="#5c3417",
            hair_style="quiff",
            mouth=Mouth(0.068, 0.02, 0.005, 0.024, 0.013),
            lids=(0.27, 0.1),
            brow=(0.01, -0.008, 1.05),
            outfit=polo(sides("#d1122c", "#8d0a1d"), "#f6f2ea"),
        ),
        [worn(stud(), "#f2c14e", **GOLD)],
        (-0.06, -0.24, 0.07),
        ("#2a6fd6", "#ff8a3a"),
    ),
    "opp-02": (  # Veteran champion.
        Face(
            skin="#e2a081",
            hair="#bdb8b0",
            eyes="#4a6f8c",
            hair_style="receding",
            whiskers=("walrus",),
            mouth=MOUTHS["smile"],
            age=1.0,
            nose=1.2,
            ears=1.12,
            jaw=1.04,
            lids=(0.24, 0.22),
            lid_slant=0.3,
            brow=(0.006, -0.002, 1.5),
            belly=1.15,
            flush=0.9,
            outfit=(
                shirt(checks("#efe6d2", "#b5653f")),
                collar(plain_cloth("#efe6d2")),
                jacket(plain_cloth("#2f6b4a"), 0.075),
            ),
        ),
        [worn(round_glasses(0.056, 0.0042, 0.85), "#c9a45c", **GOLD)],
        (0.02, 0.2, -0.03),
        ("#e08a2e", "#2f7a55"),
    ),
    "opp-03": (  # Calm county champion.
        Face(
            skin="#f0b898",
            hair="#17131a",
            eyes="#3f7f78",
            hair_style="bob",
            mouth=Mouth(0.05, 0.01),
            lips="#b3284c",
            lashes=True,
            shadow="#8f6fb0",
            lids=(0.2, 0.08),
            lid_slant=0.06,
            brow=(0.016, 0.004, 0.7),
            jaw=0.92,
            nose=0.8,
            muscle=0.8,
            bust=0.9,
            outfit=polo(sides("#5b2d8f", "#3a1a63"), "#d9dbe6"),
        ),
        [worn(pearls(), "#e8eaf2", rough=0.2, coat=0.6)],
        (0.0, 0.22, 0.0),
        ("#8a4fd6", "#35c0b0"),
    ),
    "opp-04": (  # Loud showman.
        Face(
            skin="#eda888",
            hair="#c2541c",
            eyes="#3c7a4a",
            hair_style="bald",
            whiskers=("full",),
            mouth=MOUTHS["laugh"],
            jaw=1.12,
            cheeks=1.15,
            nose=1.15,
            lids=(0.16, 0.2),
            brow=(0.016, 0.004, 1.5),
            muscle=1.2,
            belly=1.3,
            flush=1.0,
            outfit=(
                shirt(blooms("#f39a1d", "#d8281f", "#19867c")),
                collar(plain_cloth("#f39a1d"), 0.05),
                necklace(plain("#f2c14e", 0), 0.13, 0.012, **GOLD),
            ),
        ),
        [],
        (-0.1, -0.14, -0.06),
        ("#ffb02e", "#e0342a"),
    ),
    "opp-05": (  # Retired champion.
        Face(
            skin="#eebb9f",
            hair="#cfcdd2",
            eyes="#41618c",
            hair_style="bun",
            mouth=Mouth(0.05, 0.009),
            lips="#a52c41",
            lashes=True,
            age=0.75,
            lids=(0.24, 0.1),
            lid_slant=0.16,
            brow=(0.012, -0.004, 0.7),
            jaw=0.94,
            nose=0.92,
            muscle=0.8,
            bust=0.9,
            outfit=(
                shirt(plain_cloth("#f5efe4")),
                jacket(plain_cloth("#1d3566")),
                lapels(plain_cloth("#16294f")),
                necklace(plain("#f4efe6", 0), 0.06, 0.0125),
            ),
        ),
        [
            worn(round_glasses(0.062, 0.0052, 0.82, 0.012), "#8c1f34", rough=0.2, coat=0.6),
            worn(pearls(), "#f4efe6", rough=0.2, coat=0.6),
        ],
        (0.05, -0.18, 0.02),
        ("#d9a441", "#2f5fb0"),
    ),
    "opp-06": (  # Flamboyant star.
        Face(
            skin="#d99a73",
            hair="#f3e3c0",
            eyes="#2a8fc4",
            hair_style="pompadour",
            mouth=Mouth(0.078, 0.024, 0.006, 0.036),
            shadow="#ff5fc8",
            lashes=True,
            lids=(0.2, 0.08),
            brow=(0.014, -0.006, 1.0),
            jaw=0.98,
            muscle=0.95,
            outfit=(
                shirt(plain_cloth("#16121c")),
                jacket(sequins("#e0218f", "#ffb3ea"), 0.1, rough=0.22, metal=0.7),
                lapels(sequins("#f2c14e", "#fff2b8"), 0.1, wide=0.075, rough=0.22, metal=0.8),
            ),
        ),
        [worn(stud(), "#fff2b8", **GOLD)],
        (-0.05, 0.25, 0.05),
        ("#ff3fb4", "#36a6ff"),
    ),
    "opp-07": (
        Face(
            skin="#f5c3a5",
            hair="#b4441a",
            eyes="#3f7fa8",
            hair_style="messy",
            mouth=MOUTHS["nervous"],
            freckles=0.8,
            ears=1.25,
            jaw=0.9,
            nose=0.95,
            lids=(0.08, 0.04),
            brow=(0.012, 0.014, 0.9),
            muscle=0.82,
            outfit=polo(chest_band("#178a86", "#f2e9d4"), "#f2e9d4"),
        ),
        [worn(round_glasses(0.064), "#2b2320", rough=0.25, coat=0.5)],
        (0.02, 0.16, -0.05),
        ("#1fa39b", "#c9762e"),
    ),
    "opp-08": (
        Face(
            skin="#6d4029",
            hair="#15100f",
            eyes="#3a2113",
            hair_style="bald",
            whiskers=("beard",),
            mouth=MOUTHS["smile"],
            jaw=1.1,
            nose=1.18,
            lids=(0.24, 0.1),
            brow=(0.0, 0.0, 1.25),
            muscle=1.22,
            belly=1.1,
            outfit=polo(sash("#14264f", "#f2b632"), "#f2b632"),
        ),
        [],
        (0.0, -0.2, 0.0),
        ("#3d6bd9", "#f2b632"),
    ),
    "opp-09": (
        Face(
            skin="#b47a50",
            hair="#3b3432",
            eyes="#42270f",
            hair_style="bald",
            whiskers=("full",),
            mouth=MOUTHS["smile"],
            age=0.55,
            nose=1.15,
            lids=(0.22, 0.12),
            lid_slant=0.15,
            brow=(0.0, 0.0, 1.35),
            outfit=(
                shirt(plain_cloth("#f4efe3")),
                collar(plain_cloth("#f4efe3")),
                jacket(plain_cloth("#6d1f33"), 0.08),
            ),
        ),
        [worn(turban(), "#e8791a", rough=0.75, sheen=0.4)],
        (0.0, 0.18, 0.0),
        ("#c2572a", "#3e7f9c"),
    ),
    "opp-10": (
        Face(
            skin="#f6c6a6",
            hair="#e2b04f",
            eyes="#3b86b8",
            hair_style="ponytail",
            mouth=MOUTHS["grin"],
            lips="#d4606a",
            lashes=True,
            freckles=0.55,
            jaw=0.9,
            nose=0.78,
            lids=(0.12, 0.1),
            brow=(0.01, 0.0, 0.75),
            muscle=0.85,
            bust=0.8,
            outfit=polo(sides("#f3f6fa", "#2f9fe0"), "#2f9fe0"),
        ),
        [worn(sweatband(), "#2f9fe0", rough=0.9, sheen=0.5)],
        (-0.03, -0.2, 0.05),
        ("#3fb2ff", "#ffd05a"),
    ),
    "opp-11": (
        Face(
            skin="#d99b72",
            hair="#5d3a1e",
            eyes="#4c6b3c",
            hair_style="mullet",
            whiskers=("moustache", "stubble"),
            mouth=MOUTHS["smirk"],
            jaw=1.05,
            nose=1.1,
            lids=(0.34, 0.1),
            brow=(0.002, -0.01, 1.2),
            muscle=1.05,
            outfit=polo(zigzag("#191a22", "#39e07a"), "#39e07a"),
        ),
        [],
        (-0.04, 0.22, 0.06),
        ("#2fd07a", "#7a3fd6"),
    ),
    "opp-12": (
        Face(
            skin="#84502f",
            hair="#1a1210",
            eyes="#4a2812",
            hair_style="afro",
            mouth=MOUTHS["grin"],
            lips="#c2384a",
            lashes=True,
            shadow="#e8963a",
            jaw=0.93,
            nose=1.0,
            lids=(0.2, 0.08),
            brow=(0.012, -0.002, 0.85),
            muscle=0.88,
            bust=0.9,
            outfit=polo(stripes("#f7c531", "#f39a1d", 0.045), "#1b1b22"),
        ),
        [worn(hoops(), "#f2c14e", **GOLD)],
        (0.0, -0.18, -0.04),
        ("#f2a531", "#d63f6b"),
    ),
    "opp-13": (
        Face(
            skin="#eebd92",
            hair="#16141a",
            eyes="#2d1c12",
            hair_style="parted",
            mouth=MOUTHS["calm"],
            jaw=0.97,
            nose=0.88,
            lids=(0.3, 0.14),
            lid_slant=-0.1,
            brow=(0.004, 0.0, 0.95),
            muscle=0.9,
            outfit=polo(diamonds("#2c3a45", "#8fd6bd"), "#2c3a45"),
        ),
        [worn(round_glasses(0.06, 0.005, 0.8), "#1c1c22", rough=0.2, coat=0.6)],
        (0.02, 0.2, 0.0),
        ("#5fc9a8", "#4a6fb8"),
    ),
    "opp-14": (
        Face(
            skin="#efb394",
            hair="#a3301c",
            eyes="#3f7a52",
            hair_style="curls",
            mouth=MOUTHS["laugh"],
            lips="#c81f33",
            lashes=True,
            shadow="#4fa39a",
            age=0.35,
            cheeks=1.12,
            jaw=1.0,
            nose=0.95,
            lids=(0.2, 0.18),
            brow=(0.018, 0.002, 0.75),
            muscle=0.95,
            belly=1.12,
            bust=1.05,
            outfit=(
                shirt(leopard("#dca25a", "#b5722e")),
                collar(plain_cloth("#1f1a1c"), 0.045),
                necklace(plain("#2fb5a5", 0), 0.09, 0.016),
            ),
        ),
        [worn(round_glasses(0.062, 0.0062, 0.78, 0.024), "#1f8a80", rough=0.2, coat=0.6)],
        (-0.08, 0.15, 0.06),
        ("#e0503a", "#2fb5a5"),
    ),
    "opp-15": (
        Face(
            skin="#dd9f80",
            hair="#ece8e0",
            eyes="#56799a",
            hair_style="fringe",
            whiskers=("full",),
            mouth=MOUTHS["smile"],
            age=1.0,
            nose=1.28,
            ears=1.2,
            lids=(0.3, 0.16),
            lid_slant=0.3,
            brow=(-0.004, 0.0, 1.8),
            flush=0.95,
            outfit=(
                shirt(plain_cloth("#c9a06a")),
                collar(plain_cloth("#c9a06a")),
                jacket(tweed("#54452f", "#8d7a54"), 0.08),
                lapels(tweed("#54452f", "#8d7a54"), 0.08),
            ),
        ),
        [(flat_cap(), tweed("#4b4a41", "#8b8570"), {"rough": 0.9, "sheen": 0.5})],
        (0.04, -0.16, -0.03),
        ("#d98a35", "#5d7f4a"),
    ),
}


def bokeh(seed, cool, warm):
    """A room out of focus: a glow behind the head and lamps far away."""
    luck = np.random.default_rng(seed)
    lamps = [
        (
            luck.uniform(0, 1),
            luck.uniform(0.35, 1),
            luck.uniform(0.012, 0.035),
            warm if luck.random() < 0.6 else cool,
            luck.uniform(0.05, 0.22),
        )
        for _ in range(16)
    ]
    return glow_behind((0.5, 0.58, 0.42, cool, 0.3), (0.95, 0.1, 0.35, warm, 0.16), discs=lamps)


def photographed(folder, name, sitter, draft, size=900):
    face, extras, turned, (cool, warm) = sitter
    stage = empty_stage()
    sit(stage, Head(face), fineness=0.6 if draft else 0.85, turned=turned, extras=extras)
    stage.lamp((-1.5, 2.5, 2.0), (0, 1.45, 0), 75, "#ffe6cc", 1.0)
    stage.lamp((2, 1.6, 1.6), (0, 1.4, 0), 20, "#b5ccff", 1.4)
    stage.lamp((1.4, 2.2, -1.5), (0, 1.45, 0), 85, cool, 0.7)
    stage.lamp((-1.5, 2.0, -1.4), (0, 1.45, 0), 70, warm, 0.7)
    stage.sky("#2a2e38", 0.5)
    stage.camera((0, 1.54, 2.5), (0, 1.46, 0), lens=106)
    size, rays = (440, 28) if draft else (size, 32)
    photograph(
        stage,
        folder / f"{name}.jpg",
        (size, size),
        rays=rays,
        behind=bokeh(int(name[4:6]), cool, warm),
        bloom=0.04,
        exposure=0.35,
    )


def make(folder, name, draft=False):
    photographed(folder, name, SITTERS[name], draft)
