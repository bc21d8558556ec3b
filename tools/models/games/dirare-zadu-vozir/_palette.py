"""What the corner of the pub is made of."""
from workshop.paints import metal, plain, wood

OAK = wood("#8a5228")
DARK_OAK = wood("#5a3016")
IRON = metal("#3a312b", "#a89a8c")
BRASS = metal("#d79a32", "#fff0b8")
GREEN = plain("#2f6b3a", 0.1)
CREAM = plain("#f4ead2", 0.06)
INK = plain("#16100d", 0.1)
