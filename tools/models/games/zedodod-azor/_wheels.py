"""What all the road's vehicles share. They are built driving towards +x, as they cross the picture."""
import numpy as np

from workshop.maths import ramp
from workshop.paints import plain
from workshop.shapes import dome, lathe

TYRE = plain("#2a2c33", 0.1, 9)
GLASS = plain("#a9dcf5", 0.1, 3)
CREAM = plain("#fbf1d8", 0.05)
LAMP = plain("#ffe583", 0.03)


def wheels(model, places, hub):
    """`places` are (x, radius, half track)."""
    for x, radius, track in places:
        tread = [(radius * 0.72, -0.06), (radius, -0.045), (radius, 0.045), (radius * 0.72, 0.06)]
        for side in (-1, 1):
            at = (x, radius, side * track)
            model.add(TYRE, lathe(tread, 12, capped=False).turned(x=np.pi / 2).at(*at), detail=0.6)
            cap = lathe([(radius * 0.6, 0), (radius * 0.5, 0.03), (0, 0.045)], 8, capped=False)
            model.add(hub, cap.turned(x=side * np.pi / 2).at(at[0], at[1], at[2] + side * 0.055), detail=0.8)


def lamps(model, x, y, apart, radius=0.06):
    for side in (-1, 1):
        model.add(LAMP, dome(radius, 6).turned(y=np.pi / 2).at(x, y, side * apart))


def glossy(code, up_from=0.0):
    """Paintwork, lighter towards the sky."""
    paint = plain(code, 0.05, 4)
    return lambda s: paint(s) * (0.88 + 0.2 * ramp(up_from - 0.3, 1, s.normal[:, 1]))[:, None]
