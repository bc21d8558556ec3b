"""The materials that the siege's models share."""
from workshop.paints import metal, plain, stone, wood

OAK = wood("#a8682f")
DARK_OAK = wood("#74421f")
IRON = metal("#4b4f5c", "#b9c2d6")
STEEL = metal("#9aa5b8")
GOLD = metal("#f0ac2c", "#fff0b8")
DRESSED_STONE = stone("#e2d0b0")
LEATHER = plain("#7a4526")
GLOOM = plain("#1c1216")
WALL_COLOURS = ("#d3b892", "#a9a29e")
