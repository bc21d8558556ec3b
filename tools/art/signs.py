"""Makes src/games/page/shanghai/signs.woff2, the few signs that the game shows, from the typeface Ma Shan Zheng.

python3 tools/art/signs.py ma-shan-zheng.woff2    (needs fonttools and brotli)
"""

import sys

from fontTools import subset
from fontTools.ttLib import TTFont

SIGNS = "一二三四五六七八九十上海福止梯蛇吞终"
# The typeface lacks the old form of "end". In a brush's running hand both look alike.
SAME = {"终": "終"}
KEPT_NAMES = [0, 1, 2, 3, 4, 5, 6, 13, 14]

font = TTFont(sys.argv[1])
options = subset.Options(hinting=False, layout_features=[], name_IDs=KEPT_NAMES, notdef_outline=False)
subsetter = subset.Subsetter(options)
subsetter.populate(text=SIGNS)
subsetter.subset(font)
for table in font["cmap"].tables:
    for drawn, wanted in SAME.items():
        if ord(drawn) in table.cmap:
            table.cmap[ord(wanted)] = table.cmap.pop(ord(drawn))
font["name"].setName("Under the SIL Open Font License, Version 1.1", 13, 3, 1, 0x409)
font.flavor = "woff2"
font.save("src/games/page/shanghai/signs.woff2")
