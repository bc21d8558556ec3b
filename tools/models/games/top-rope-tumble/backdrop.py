"""The hall in the dark: tiers of people with lights in their hands, screens and lamps. Its edges join."""
import numpy as np

from workshop.maths import clouds, mix, ramp, scatter
from workshop.pictures import Backdrop, rgb

WIDTH_PX, HEIGHT_PX = 1344, 576
#: From the top, as shares of the height: the lamps' truss, the upper tier, the gangway, the lower tier, the floor.
TRUSS, UPPER, GANGWAY, LOWER, FLOOR = 0.1, 0.28, 0.47, 0.52, 0.775


def round_the_hall(across, down, size):
    """Places on a cylinder, so that the noise has no seam."""
    angle = across * 2 * np.pi
    return np.stack([np.cos(angle) * size, np.sin(angle) * size, down * size * 3], axis=-1) + 40


def crowd(across, down, rows, seats):
    """Heads in rows, each a little lighter at its top, one in nine with a light."""
    row = np.floor(down * rows)
    seat = across * seats + 0.5 * (row % 2)
    who = np.floor(seat) % seats
    x, y = seat % 1 - 0.5, (down * rows) % 1 - 0.5
    size = 0.32 + 0.1 * scatter(who, row, 3)
    head = ramp(size, size - 0.14, np.hypot(x, 1.1 * (y + 0.08)))
    body = ramp(0.48, 0.4, np.abs(x)) * ramp(0.05, 0.2, y)
    tone = scatter(who, row, 1)[..., None] * (rgb("#6b4fb0") - rgb("#2a1a5c")) + rgb("#2a1a5c")
    colour = rgb("#0d0822") + np.maximum(head, 0.7 * body)[..., None] * tone
    lamp = (scatter(who, row, 5) > 0.9) * np.exp(-((x / 0.2) ** 2 + ((y + 0.2) / 0.22) ** 2))
    hue = mix(rgb("#ffd98a"), rgb("#ff7ac4"), scatter(who, row, 7))
    return colour + 1.1 * lamp[..., None] * hue


def make():
    across, down = np.meshgrid((np.arange(WIDTH_PX) + 0.5) / WIDTH_PX, (np.arange(HEIGHT_PX) + 0.5) / HEIGHT_PX)
    picture = mix(rgb("#080418") + 0 * across[..., None], rgb("#2a1258"), ramp(0.0, 0.3, down))
    haze = clouds(round_the_hall(across, down, 2.2), 4)
    for low, high, rows, seats in ((UPPER, GANGWAY, 9, 150), (LOWER, FLOOR, 9, 112)):
        tier = crowd(across, (down - low) / (high - low), rows, seats)
        inside = (down > low) & (down < high)
        lit = 0.55 + 0.6 * ramp(low, high, down) + 0.3 * np.cos(across * 8 * np.pi)
        picture = np.where(inside[..., None], tier * lit[..., None], picture)
    # A band of lights runs round the gangway, and gold rails edge the tiers.
    band = (down > GANGWAY) & (down < LOWER)
    dashes = ramp(0.42, 0.36, np.abs((across * 48) % 1 - 0.5))
    colours = mix(rgb("#ff2f8f"), rgb("#4fb4ff"), 0.5 + 0.5 * np.sin(across * 12 * np.pi))
    picture = np.where(band[..., None], colours * (0.25 + 0.9 * dashes * ramp(0.5, 0.3, np.abs((down - GANGWAY) / (LOWER - GANGWAY) - 0.5)))[..., None], picture)
    for rail in (UPPER, FLOOR):
        picture = mix(picture, rgb("#ffb84a"), 0.8 * ramp(0.006, 0.002, np.abs(down - rail)))
    # Lamps on the truss, each with its cone of light.
    lamp = across * 16
    off = (lamp % 1 - 0.5) / 16 * WIDTH_PX / HEIGHT_PX
    tint = mix(rgb("#fff0c8"), rgb("#b78cff"), np.floor(lamp) % 2)
    below = np.maximum(0, down - TRUSS)
    cone = ramp(0.02 + 0.32 * below, 0, np.abs(off)) * np.exp(-below / 0.22) * (down > TRUSS)
    picture = picture + tint * (0.32 * cone + 1.4 * np.exp(-((off**2 + (down - TRUSS) ** 2) / 0.00016)))[..., None]
    picture = picture + rgb("#5a2a9a") * (0.22 * haze * ramp(0.05, 0.3, down) * ramp(0.9, 0.5, down))[..., None]
    floor = mix(rgb("#1a0f3a"), rgb("#07041a"), ramp(FLOOR, 1, down))
    return Backdrop(np.where((down > FLOOR)[..., None], floor, picture))
