"""A wooden tray for buns."""
from workshop.model import Model
from workshop.paints import wood
from workshop.shapes import box


def make():
    model = Model(picture_px=256, shade_reach=0.1)
    model.add(wood("#b98150"), box(1.06, 0.035, 0.66, 0.008).at(y=0.0175))
    for side in (-1, 1):
        model.add(wood("#a56c3c"), box(1.06, 0.085, 0.03, 0.008).at(0, 0.045, 0.325 * side), box(0.03, 0.085, 0.62, 0.008).at(0.515 * side, 0.045, 0))
    return model
