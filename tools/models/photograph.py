"""Takes the career's pictures again.

    npm run pictures -- [draft] <name ...>

Each module in pictures/ has `make(folder, name, draft)`; PICTURES tells which of them takes which.
"""
import sys
import time
from pathlib import Path

HERE = Path(__file__).resolve().parent
sys.path.insert(0, str(HERE))


def main(*names):
    import importlib

    from pictures import ALL

    draft = "draft" in names
    folder = HERE.parents[1] / ("scratch/pictures" if draft else "public/assets/rud-ir-izi")
    for name in [name for name in names if name != "draft"] or ALL:
        began = time.time()
        importlib.import_module(f"pictures.{ALL[name]}").make(folder, name, draft)
        print(f"{name}: {time.time() - began:.0f} s", flush=True)


main(*sys.argv[sys.argv.index("--") + 1:])
