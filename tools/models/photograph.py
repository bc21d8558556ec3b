"""Takes the career's pictures again.

    npm run pictures -- [draft] [name ...]

Drafts are small and quick, and go to scratch/pictures. The names are those in pictures/__init__.py, where each has the
module whose `make(folder, name, draft)` takes it.
"""
import sys
import time
from importlib import import_module
from pathlib import Path

HERE = Path(__file__).resolve().parent
sys.path.insert(0, str(HERE))


def main(*arguments):
    modules = import_module("pictures").ALL
    draft = "draft" in arguments
    folder = HERE.parents[1] / ("scratch/pictures" if draft else "public/assets/rud-ir-izi")
    for name in [name for name in arguments if name != "draft"] or modules:
        began = time.time()
        import_module(f"pictures.{modules[name]}").make(folder, name, draft)
        print(f"{name}: {time.time() - began:.0f} s", flush=True)


main(*sys.argv[sys.argv.index("--") + 1 :])
