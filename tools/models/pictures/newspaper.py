"""A front page with room for the app's own words and picture. Heights are shares of the page."""
import numpy as np

from workshop.maths import clouds, mix, noise, ramp
from workshop.pictures import rgb, save_webp

WIDTH, HEIGHT = 880, 1168
#: (height, thickness). The app writes the masthead, the headline, and the caption below the photo between them.
RULES = ((0.042, 2), (0.0475, 1), (0.146, 1), (0.1515, 4), (0.368, 1), (0.838, 1), (0.972, 2))
MARGIN, PHOTO, COLUMNS = 0.07, (0.38, 0.78), (0.85, 0.962)


def _line(ink, top, thick, left=MARGIN, right=1 - MARGIN):
    y = round(top * HEIGHT)
    ink[y : y + thick, round(left * WIDTH) : round(right * WIDTH)] = 0.86


def _columns(ink, luck):
    """Print too small to read."""
    gap, count = 0.022, 4
    wide = (1 - 2 * MARGIN - (count - 1) * gap) / count
    for column in range(count):
        left = MARGIN + column * (wide + gap)
        y = COLUMNS[0]
        if column:
            x = round((left - gap / 2) * WIDTH)
            ink[round(COLUMNS[0] * HEIGHT) : round(COLUMNS[1] * HEIGHT), x : x + 1] = 0.4
        for n in range(13):
            x, end = left, left + wide * (luck.uniform(0.35, 0.8) if n % 7 == 6 else 1)
            bold = n == 0 and column % 2 == 0
            while x < end - 0.004:
                word = min(luck.uniform(0.008, 0.032), end - x)
                rows = slice(round(y * HEIGHT), round(y * HEIGHT) + (7 if bold else 4))
                across = slice(round(x * WIDTH), round((x + word) * WIDTH))
                letters = luck.random((rows.stop - rows.start, across.stop - across.start)) * 0.35 + (
                    0.55 if bold else 0.32
                )
                ink[rows, across] = letters
                x += word + 0.006
            y += 0.0115 if bold else 0.0082


def make(folder, name, draft=False):
    luck = np.random.default_rng(9)
    y, x = np.mgrid[0:HEIGHT, 0:WIDTH].astype(np.float32)
    at = np.column_stack([x.ravel(), y.ravel(), np.zeros(x.size)])
    fibres = clouds(at * (0.05, 0.4, 1), 3).reshape(HEIGHT, WIDTH)
    stains = clouds(at * 0.006 + 40, 4).reshape(HEIGHT, WIDTH)

    ink = np.zeros((HEIGHT, WIDTH), dtype=np.float32)
    for top, thick in RULES:
        _line(ink, top, thick)
    _columns(ink, luck)
    top, bottom = (round(share * HEIGHT) for share in PHOTO)
    left, right = round(0.09 * WIDTH), round(0.91 * WIDTH)
    ink[top - 5 : bottom + 5, left - 5 : right + 5] = 0.8
    ink[top - 3 : bottom + 3, left - 3 : right + 3] = 0.25
    ink *= 0.82 + 0.3 * noise(at * 0.9).reshape(HEIGHT, WIDTH)

    # It has been folded twice and read over breakfast.
    across, down = (y - 0.5 * HEIGHT + 1.5 * np.sin(x / 90)) / 9, (x - 0.5 * WIDTH + 1.2 * np.sin(y / 110)) / 7
    fold = 0.1 * np.exp(-(across**2)) * np.sign(across) + 0.05 * np.exp(-(down**2)) * np.sign(down)
    curl = 0.05 * np.sin(y / HEIGHT * np.pi * 2) - 0.06 * (x / WIDTH - 0.5)
    light = 1 + fold + curl + 0.07 * (fibres - 0.5) - 0.16 * ramp(0.53, 0.75, stains)
    edge = (
        np.minimum.reduce([x, WIDTH - 1 - x, y, HEIGHT - 1 - y])
        - 5
        - 5 * (noise(at * 0.16).reshape(HEIGHT, WIDTH) - 0.3) * ramp(0.4, 0.6, noise(at * 0.02).reshape(HEIGHT, WIDTH))
    )
    paper = mix(
        np.broadcast_to(rgb("#efe5cc"), (HEIGHT, WIDTH, 3)), rgb("#c9ab74"), 0.5 * ramp(46, 0, edge) * (0.5 + stains)
    )
    ring = np.abs(np.hypot(x - 0.86 * WIDTH, y - 0.955 * HEIGHT) - 78)
    paper = mix(
        paper, rgb("#8a5a2c"), 0.34 * ramp(6, 2, ring) * ramp(0.35, 0.6, noise(at * 0.02 + 7).reshape(HEIGHT, WIDTH))
    )
    picture = mix(paper * light[..., None], rgb("#1d1a17"), ink)
    folder.mkdir(parents=True, exist_ok=True)
    save_webp(folder / f"{name}.webp", np.dstack([picture, ramp(-0.8, 0.8, edge)]).astype(np.float32), quality=80)
