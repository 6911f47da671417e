"""Packs the world's pictures, sounds and animations into bundles, one file at the path of each bundle's name.

    world/pack.py [OUT]        OUT is build/bundles

The format is described in src/engine/Bundle.h. What was drawn or played before lies in build/world under a name
made of its source, so that only new things cost time. Drawings read no tables by themselves: what comes from one
is handed to them when they are listed, and so counts as their source.
"""
import concurrent.futures
import contextlib
import hashlib
import json
import multiprocessing
import os
import pathlib
import shutil
import sys

WORLD = pathlib.Path(__file__).resolve().parent
ROOT = WORLD.parent
KEPT = ROOT / "build/world"
for folder in ("pictures", "sounds", "animations"):
    sys.path.insert(0, str(WORLD / folder))


def digest(*parts):
    whole = hashlib.sha256()
    for part in parts:
        whole.update(part if isinstance(part, bytes) else str(part).encode())
    return whole.hexdigest()[:24]


def state(*folders):
    """A word for all that these folders hold."""
    files = [f for folder in folders for f in (WORLD / folder).glob("**/*") if f.suffix in (".py", ".json")]
    return digest(*(part for f in sorted([*files, pathlib.Path(__file__)]) for part in (f.relative_to(WORLD), f.read_bytes())))


DRAWN = KEPT / "drawn" / state("pictures", "animations")


def kept(name, make):
    """The bytes of a file in build/world; it is made when it is missing."""
    file = KEPT / name
    if not file.exists():
        file.parent.mkdir(parents=True, exist_ok=True)
        fresh = file.with_name(f"{os.getpid()}-{file.name}")
        make(fresh)
        with contextlib.suppress(FileExistsError):  # another worker was quicker, and somebody may be linking to that one
            os.link(fresh, file)
        fresh.unlink()
    return file.read_bytes()


def source(value):
    """What a drawing is given, as a text that is the same in the next run: of functions, where they stand."""
    if hasattr(value, "__code__"):
        given = [value.__defaults__, [cell.cell_contents for cell in value.__closure__ or ()]]
        return f"{value.__module__} {list(value.__code__.co_positions())} {source(given)}"
    if isinstance(value, dict):
        return source(list(value.items()))
    if isinstance(value, (list, tuple)):
        return f"[{', '.join(map(source, value))}]"
    return source(vars(value)) if hasattr(value, "__dict__") else repr(value)


def render(draw):
    """The pixels of a drawing as PNG. As long as no drawing's code changes, only those given something new draw."""
    import raster

    def rendered(file):
        svg = str(draw()).encode()
        name = f"pictures/{digest(svg)}.png"
        kept(name, lambda file: raster.save(svg, file))
        os.link(KEPT / name, file)

    return kept(DRAWN / f"{digest(source(draw))}.png", rendered)


def picture(row):
    bundle, path, draw = row
    return bundle, path, "texture", render(draw)


def sound(row):
    import synth

    bundle, path, source, loud, make = row
    return bundle, path, "sound", kept(f"sounds/{source}-{loud}.wav", lambda file: synth.save(make(), file, loud))


def atlases(assets):
    """Each standing picture's parts by name, as the main asset of its bundle."""
    parts = {}
    for bundle, path, _, _ in assets:
        if bundle.startswith("images/character/"):
            parts.setdefault(bundle, {})[pathlib.PurePosixPath(path).stem] = path
    return [(bundle, bundle + ".json", "atlas", json.dumps(names).encode()) for bundle, names in parts.items()]


def pack(assets):
    """One bundle's bytes; its first asset is the main one."""
    index, at = [], 0
    for path, kind, content in assets:
        index.append({"path": "assets/editor/resources/asset/" + path, "kind": kind, "at": at, "size": len(content)})
        at += len(content)
    head = json.dumps({"main": index[0]["path"], "assets": index}).encode()
    return b"BUNDLE1\n" + len(head).to_bytes(4, "little") + head + b"".join(content for _, _, content in assets)


def write(file, content):
    """Leaves a file alone that holds the same already: its age is the bundle's version."""
    if not file.exists() or file.read_bytes() != content:
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_bytes(content)


def rows():
    """What each worker finds by its number."""
    import catalogue
    import motion
    import pieces

    return [*catalogue.pictures(), *motion.pictures()], list(pieces.sounds())


def make(job):
    kind, number = job
    return (sound if kind else picture)(ROWS[kind][number])


def counted(number, count, asset):
    """Tells whoever watches how far it is."""
    if sys.stderr.isatty():
        print(f"\r\033[Kdrawing the world: {number} of {count}", end="" if number < count else "\r\033[K", file=sys.stderr, flush=True)
    return asset


def main():
    global ROWS
    out = pathlib.Path(sys.argv[1] if len(sys.argv) > 1 else ROOT / "build/bundles")
    now, stamp = state("pictures", "sounds", "animations", "tables", "scenarios"), out.parent / f"{out.name}.stamp"
    title = ROOT / "resources/sound/bgm/title.wav"  # ships inside the client
    if stamp.exists() and stamp.read_text() == now and out.is_dir() and title.exists():
        return
    for old in DRAWN.parent.glob("*"):
        if old != DRAWN:
            shutil.rmtree(old)
    ROWS = rows()
    jobs = [(kind, i) for kind in (1, 0) for i in range(len(ROWS[kind]))]
    forked = multiprocessing.get_context("fork")  # so that they know ROWS
    with concurrent.futures.ProcessPoolExecutor(os.cpu_count(), forked) as workers:
        assets = [counted(number, len(jobs), asset) for number, asset in enumerate(workers.map(make, jobs, chunksize=2), 1)]
    import motion

    assets = atlases(assets) + motion.assets() + assets

    bundles = {}
    for bundle, path, kind, content in assets:
        bundles.setdefault(bundle.lower(), []).append((path, kind, content))
    for name, contents in bundles.items():
        write(out / name, pack(contents))
    for file in out.glob("**/*"):
        if file.is_file() and str(file.relative_to(out)) not in bundles:
            file.unlink()
    write(title, title_music())
    stamp.write_text(now)
    size = sum(f.stat().st_size for f in out.glob("**/*") if f.is_file())
    print(f"{len(bundles)} bundles, {size / 1e6:.1f} MB, in {out}")


def title_music():
    import pieces

    row = next(row for row in pieces.music() if row[0] == "title")
    return sound((None, None, row[1], pieces.MUSIC, row[2]))[3]


if __name__ == "__main__":
    main()
