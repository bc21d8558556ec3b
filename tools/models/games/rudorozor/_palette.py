"""What a wizard's study is made of."""
from workshop.paints import metal, plain, tinted, wood

OAK = wood("#7a4526")
DARK_OAK = wood("#4c2a18")
IRON = metal("#453c52", "#b8accf")
GOLD = metal("#eaa52e", "#fff3c0")
#: Takes the colour of its side.
TRIM = tinted(metal("#dcdcdc", "#ffffff"))
VELVET = plain("#5b2a86", 0.2, 12)
CREAM = plain("#f7ecd2", 0.06)
