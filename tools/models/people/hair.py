"""Haircuts, brows and beards for portraits, in the head's own frame. A cut is a list of bodies that melt together."""
import numpy as np

from workshop.clay import ball, carve, limb, melt, mirrored, soft_max
from workshop.maths import noise, ramp

SKULL = (0, 0.035, -0.005)


def cap(thickness, nape=-0.12, side=0.02, brow=0.15, peak=0.0):
    """Hair that follows the skull down to a hairline. `peak` lets it recede at the temples."""
    shell = ball(SKULL, 0.196 + thickness, (1, 1.02, 1))

    def distance(points):
        x, z = np.abs(points[:, 0]), points[:, 2]
        front = brow + peak * np.sin(np.clip(x / 0.1, 0, 1) * np.pi)
        hairline = nape + (side - nape) * ramp(-0.08, 0.0, z) + (front - side) * ramp(0.03, 0.11, z)
        return soft_max(shell(points), hairline - points[:, 1], 0.016)

    return distance


def locks(*paths, melted=0.02):
    """Tapering strokes, each a list of (point, radius)."""
    bodies = []
    for path in paths:
        for (a, a_radius), (b, b_radius) in zip(path, path[1:]):
            bodies.append(limb(a, b, a_radius, b_radius))
    return melt(melted, *bodies)


def both(body):
    return mirrored(body)


def bumpy(body, size, depth):
    return lambda points: body(points) + depth * (noise(points * size) - 0.55)


def _swept_up(tall, wide=0.125, sides=()):
    """Up from the hairline and back over the head."""
    sweep = []
    for x in np.linspace(-wide, wide, 9):
        share = np.cos(1.15 * x / wide)
        sweep.append(
            [
                ((x, 0.16 - 0.8 * x * x, 0.172 - 2.6 * x * x), 0.018),
                ((1.12 * x + 0.008, 0.185 + tall * share, 0.2 - 2 * x * x), 0.03),
                ((1.12 * x + 0.006, 0.2 + 1.12 * tall * share, 0.1), 0.045),
                ((1.05 * x, 0.2 + 0.75 * tall * share, -0.03), 0.05),
                ((0.9 * x, 0.17, -0.13), 0.04),
            ]
        )
    return [cap(0.008, -0.11, 0.0, 0.15), locks(*sweep, melted=0.012), *sides]


def _parted():
    over = [
        [
            ((-0.075, 0.205, z), 0.03),
            ((0.03, 0.238, z + 0.006), 0.036),
            ((0.13, 0.18, z), 0.036),
            ((0.186, 0.09, z - 0.02), 0.022),
        ]
        for z in (-0.1, -0.04, 0.02, 0.075, 0.118)
    ]
    return [cap(0.012, -0.12, 0.0, 0.15), locks(*over)]


def _mullet():
    back = [
        [((x, 0.02, -0.17), 0.05), ((1.25 * x, -0.14, -0.15), 0.055), ((1.5 * x, -0.27, -0.1), 0.02)]
        for x in (-0.13, -0.07, 0, 0.07, 0.13)
    ]
    fringe = [
        [((x, 0.2, 0.06), 0.04), ((1.1 * x, 0.2, 0.15), 0.03), ((1.25 * x, 0.135, 0.185), 0.013)]
        for x in (-0.1, -0.05, 0.0, 0.05, 0.1)
    ]
    return [cap(0.032, -0.14, -0.0, 0.15), locks(*back), locks(*fringe)]


def _messy():
    rng = np.random.default_rng(3)
    tufts = []
    for turn in np.linspace(0, 2 * np.pi, 15, endpoint=False):
        for up in (0.45, 0.85, 1.25):
            way = np.array([np.cos(turn) * np.cos(up), np.sin(up), np.sin(turn) * np.cos(up)])
            if way[2] > 0.5 and up < 0.8:
                continue
            root = np.array(SKULL) + 0.19 * way
            tip = root + 0.055 * way + rng.normal(0, 0.018, 3) + (0, 0.012, 0.006)
            tufts.append([(root, 0.042), (tip, 0.01)])
    return [cap(0.014, -0.12, 0.01, 0.145), locks(*tufts, melted=0.014)]


def _bob(long=0.0):
    side = [
        [
            ((0.13, 0.17, z), 0.05),
            ((0.2, 0.05, z), 0.05),
            ((0.21, -0.1 - long, z), 0.048),
            ((0.175, -0.2 - long, z + 0.02), 0.024),
        ]
        for z in (-0.13, -0.07, -0.01, 0.045)
    ]
    fringe = [
        [((x, 0.215, 0.07), 0.035), ((1.08 * x, 0.175, 0.165), 0.026), ((1.1 * x, 0.108, 0.2 - 1.6 * x * x), 0.012)]
        for x in np.linspace(0, 0.125, 5)
    ]
    return [cap(0.03, -0.2 - long, -0.06, 0.15), both(locks(*side)), both(locks(*fringe, melted=0.01))]


def _swept_long():
    side = [
        [
            ((0.05, 0.22, z), 0.04),
            ((0.17, 0.13, z), 0.05),
            ((0.225, -0.04, z - 0.01), 0.05),
            ((0.21, -0.2, z), 0.05),
            ((0.235, -0.33, z + 0.03), 0.02),
        ]
        for z in (-0.12, -0.06, 0.0, 0.055)
    ]
    front = [
        [
            ((0.0, 0.235, 0.06), 0.03),
            ((0.09, 0.215, 0.13), 0.03),
            ((0.165, 0.1, 0.12), 0.03),
            ((0.205, -0.02, 0.09), 0.022),
        ]
    ]
    return [cap(0.024, -0.2, -0.04, 0.16), both(locks(*side, *front))]


def _bun():
    return [
        cap(0.02, -0.12, -0.01, 0.155),
        ball((0, 0.275, -0.06), 0.085, (1.1, 0.85, 1)),
        ball((0, 0.225, -0.05), 0.06),
        both(
            locks(
                [
                    ((0.02, 0.22, 0.1), 0.026),
                    ((0.12, 0.17, 0.12), 0.03),
                    ((0.19, 0.06, 0.05), 0.028),
                    ((0.18, -0.02, -0.04), 0.02),
                ]
            )
        ),
    ]


def _ponytail():
    tail = locks(
        [
            ((0.02, 0.2, -0.16), 0.045),
            ((0.13, 0.24, -0.24), 0.062),
            ((0.24, 0.1, -0.25), 0.066),
            ((0.275, -0.09, -0.2), 0.045),
            ((0.25, -0.2, -0.17), 0.012),
        ]
    )
    fringe = locks(
        [
            ((-0.06, 0.21, 0.1), 0.03),
            ((0.05, 0.2, 0.15), 0.03),
            ((0.13, 0.13, 0.15), 0.02),
            ((0.165, 0.07, 0.12), 0.008),
        ]
    )
    return [cap(0.018, -0.11, 0.01, 0.155), tail, fringe]


def _curls(size, low):
    mass = melt(
        0.04, ball((0, 0.07, -0.03), size, (1.06, 1, 1)), ball((0.1, low, -0.05), 0.12 * size / 0.25, (1.1, 1, 1))
    )
    hollow = ball((0, -0.06, 0.19), 0.19, (0.98, 1.14, 1.1))
    return [mirrored(bumpy(carve(mass, hollow, 0.02), 34, 0.045))]


CUTS = {
    "bald": [],
    "fringe": [lambda p: np.maximum(cap(0.016, -0.13, -0.0)(p), p[:, 1] - 0.075 + 0.5 * np.maximum(0, p[:, 2]))],
    "short": [
        cap(0.014, -0.12, 0.0, 0.15, 0.012),
        locks(
            *[
                [((x, 0.21, 0.0), 0.03), ((x, 0.215, 0.11), 0.026), ((x + 0.012, 0.178, 0.162), 0.01)]
                for x in (-0.1, -0.06, -0.02, 0.02, 0.06, 0.1)
            ],
            melted=0.012
        ),
    ],
    "receding": [cap(0.016, -0.13, 0.0, 0.17, 0.05)],
    "quiff": _swept_up(0.062),
    "parted": _parted(),
    "pompadour": _swept_up(
        0.1, 0.13, [cap(0.022, -0.17, -0.03, 0.16), both(limb((0.197, 0.05, 0.03), (0.198, -0.06, 0.055), 0.02, 0.011))]
    ),
    "mullet": _mullet(),
    "messy": _messy(),
    "bob": _bob(),
    "long": _swept_long(),
    "bun": _bun(),
    "ponytail": _ponytail(),
    "curls": _curls(0.245, -0.07),
    "afro": _curls(0.278, -0.02),
}


def brows(look):
    lifted, tilted, thick = look.brow
    inner, outer = 0.098 + lifted + tilted, 0.09 + lifted - tilted
    return locks(
        [
            ((0.034, inner, 0.196), 0.0095 * thick),
            ((0.08, 0.5 * (inner + outer) + 0.014, 0.183), 0.011 * thick),
            ((0.128, outer - 0.004, 0.142), 0.005 * thick),
        ],
        melted=0.006,
    )


def whiskers(look):
    pieces, y = [], look.mouth_y
    if "moustache" in look.whiskers:
        pieces.append(
            both(
                locks(
                    [
                        ((0.008, y + 0.036, 0.213), 0.019),
                        ((0.05, y + 0.026, 0.196), 0.021),
                        ((0.095, y + 0.004, 0.165), 0.011),
                        ((0.118, y + 0.02, 0.15), 0.004),
                    ]
                )
            )
        )
    if "walrus" in look.whiskers:
        pieces.append(
            both(
                locks(
                    [
                        ((0.012, y + 0.034, 0.212), 0.026),
                        ((0.055, y + 0.014, 0.196), 0.027),
                        ((0.1, y + 0.002, 0.16), 0.015),
                        ((0.122, y + 0.022, 0.142), 0.005),
                    ]
                )
            )
        )
    if "goatee" in look.whiskers:
        pieces.append(melt(0.02, ball((0, -0.185, 0.13), 0.046, (1, 1.2, 0.9)), ball((0, -0.235, 0.125), 0.024)))
        pieces.append(both(limb((0.074, y - 0.01, 0.17), (0.05, -0.175, 0.15), 0.011, 0.014)))
    if "beard" in look.whiskers or "full" in look.whiskers:
        full = "full" in look.whiskers
        mass = melt(
            0.05,
            ball((0, -0.1, 0.028), 0.17, (look.jaw, 0.92, 1)),
            ball((0, -0.2 - 0.04 * full, 0.1), 0.085 + 0.025 * full),
        )
        cheeks = melt(0.02, ball((0, 0.045, 0.14), 0.165, (1.12, 0.78, 1)), ball((0, 0.1, -0.1), 0.19, (1.3, 0.75, 1)))
        pieces.append(carve(mass, cheeks, 0.02))
        pieces.append(
            both(
                locks(
                    [
                        ((0.004, y + 0.034, 0.208), 0.016),
                        ((0.05, y + 0.026, 0.193), 0.017),
                        ((0.09, y - 0.01, 0.16), 0.018),
                        ((0.1, y - 0.05, 0.13), 0.02),
                    ]
                )
            )
        )
    return pieces
