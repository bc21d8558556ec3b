"""What both astronauts wear. Half-alpha parts take the colour, or the metal, that the scene gives the suit."""
import numpy as np

from people.body import SHOULDER, WAIST_Y, WRIST_AT
from people.clothes import armband, band, gloves, shoes, top, trousers
from people.person import on_head, person
from workshop.clay import ball, carve, fire
from workshop.maths import ramp
from workshop.paints import metal, plain, shaded, tinted, where
from workshop.shapes import box, hoop, lathe, prism, tube

DARK = plain("#343b4a")
STEEL = metal("#97a2b5")
VISOR_Y, VISOR = -0.01, (0.215, 0.18)
HELMET = 0.292


def quilted(s):
    """Seams round the limbs and the trunk."""
    seams = ramp(0.05, 0.2, np.abs((s.at[:, 1] * 13) % 1 - 0.5) * 2)
    return shaded(np.ones(3), (0.8 + 0.2 * seams) * 0.92)


CLOTH = tinted(quilted)


def outfit(trim):
    return (
        top(CLOTH, sleeve=WRIST_AT - 0.01, thickness=0.042),
        trousers(CLOTH, hem_y=0.16, thickness=0.036),
        armband(trim, 0.13, 0.165, 0.05),
        armband(STEEL, WRIST_AT - 0.06, WRIST_AT, 0.05),
        gloves(DARK),
        band(trim, WAIST_Y - 0.035, WAIST_Y + 0.025, 0.056),
        band(trim, 0.36, 0.4, 0.048),
        shoes(DARK, top_y=0.2, thickness=0.04),
        band(STEEL, 0.185, 0.215, 0.05),
    )


def _helmet(look, trim):
    shell = carve(ball((0, 0.03, -0.02), HELMET), ball((0, 0.03, -0.02), HELMET - 0.035), 0.01)
    opening = ball((0, VISOR_Y, 0.33), 0.25, (VISOR[0] / 0.2, VISOR[1] / 0.2, 1))
    neck = ball((0, -0.31, 0), 0.19)
    body = carve(carve(shell, opening, 0.012), neck, 0.01)
    inside = where(lambda s: np.linalg.norm(s.local - (0, 0.03, -0.02), axis=1) < HELMET - 0.016, DARK, tinted())
    shape = fire(body, (-0.33, -0.3, -0.34), (0.33, 0.35, 0.33), 0.01, 1500)
    angles = np.linspace(0, 2 * np.pi, 25)
    reach = 0.262, 0.222
    rim = []
    for a in angles:
        x, y = reach[0] * 0.83 * np.cos(a), VISOR_Y + reach[1] * 0.83 * np.sin(a)
        rim.append((x, y, -0.02 + np.sqrt(max(0, HELMET**2 - x * x - (y - 0.03) ** 2))))
    ear = lathe([(0.075, -0.03), (0.075, 0.02), (0.05, 0.04), (0, 0.042)], 14)
    pieces = [(inside, shape), (trim, tube(rim, 0.022, 6))]
    pieces += [(trim, ear.turned(z=-way * np.pi / 2).at(way * (HELMET - 0.012), 0, -0.02)) for way in (-1, 1)]
    return pieces


def astronaut(look, trim, lights):
    model = person(look, picture_px=1024)
    for paint, shape in _helmet(look, trim):
        model.add(paint, on_head(look, shape), weights="Head")
    collar = hoop(0.15, 0.225, 0.07, 20, 0.015).at(0, 1.255, 0.01)
    model.add(STEEL, collar, weights="Spine")

    chest = box(0.25, 0.15, 0.08, 0.02)
    model.add(DARK, chest.at(0, 1.06, 0.235), weights="Spine")
    for place, code in enumerate(lights):
        model.add(plain(code, 0), box(0.05, 0.035, 0.02, 0.006).at(-0.07 + 0.07 * place, 1.09, 0.28), weights="Spine")
    model.add(STEEL, box(0.19, 0.03, 0.02, 0.006).at(0, 1.03, 0.28), weights="Spine")

    pack = prism([(-0.19, -0.26), (0.19, -0.26), (0.23, -0.2), (0.23, 0.2), (0.17, 0.28), (-0.17, 0.28), (-0.23, 0.2), (-0.23, -0.2)], 0.19, 0.03)
    model.add(tinted(plain("#c8c8c8")), pack.at(0, 1.04, -0.3), weights="Spine")
    tank = lathe([(0, -0.22), (0.06, -0.19), (0.075, -0.12), (0.075, 0.14), (0.05, 0.2), (0, 0.215)], 12)
    nozzle = lathe([(0.03, 0), (0.065, -0.09), (0.05, -0.09), (0.02, -0.02)], 12, capped=False)
    for way in (-1, 1):
        model.add(STEEL, tank.at(way * 0.12, 1.05, -0.41), weights="Spine")
        model.add(DARK, nozzle.at(way * 0.12, 0.8, -0.36), weights="Spine")
        hose = [(way * 0.2, 1.2, -0.2), (way * 0.25, 1.26, -0.05), (way * 0.2, 1.2, 0.14), (way * 0.1, 1.08, 0.22)]
        model.add(DARK, tube(hose, 0.02, 6), weights="Spine")
        pad = lathe([(0.13, 0), (0.115, 0.055), (0.07, 0.095), (0, 0.11)], 12).turned(z=-0.55)
        bone = "LeftArm" if way > 0 else "RightArm"
        model.add(trim, pad.at(*SHOULDER).at(0.03, 0.0).scaled(way, 1, 1), weights=bone)
    return model
