"""Makes a game's models and backdrops again.

    npm run models -- <key> [name ...]

Needs Blender 3.4 or later with numpy, and cwebp. What it makes is committed; the build needs none of this.

Each module in games/<key>/ makes the asset of its own name: its `make()` returns a Model or a Backdrop.
Everything is built in the scenes' frame: y up, the front towards +z.
"""
import importlib
import sys
import time
from pathlib import Path

HERE = Path(__file__).resolve().parent
sys.path.insert(0, str(HERE))


def main(key, *names):
    recipes = sorted(path.stem for path in (HERE / "games" / key).glob("[!_]*.py"))
    if not recipes:
        raise SystemExit(f"No recipes in tools/models/games/{key}")
    games = HERE.parents[1] / "src/games"
    home = next((games / kind / key for kind in ("lab", "page") if (games / kind / key).exists()), games / "lab" / key)
    folder = home / f"{key}-assets"
    folder.mkdir(parents=True, exist_ok=True)
    for name in names or recipes:
        began = time.time()
        summary = importlib.import_module(f"games.{key}.{name}").make().save(folder, name)
        print(f"{name}: {summary}, {time.time() - began:.0f} s")


arguments = sys.argv[sys.argv.index("--") + 1:]
if not arguments:
    raise SystemExit(__doc__)
main(*arguments)
