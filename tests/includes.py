#!/usr/bin/env python3
"""What may include what, so that each piece reads alone.

A header includes only its own folder and those above it in FOLDERS; so does the battle, room by room. A new
feature comes after all of them until its place is written there. The engine knows nothing of the game, in its
sources either.
"""
import pathlib
import re
import sys

FOLDERS = """engine toolkit data state net shell title download debug battle/rules battle/field battle/view
             battle/course battle/orders battle quest deck unit story gacha shop arena event mission present
             friend profile option home gallery tutorial""".split()


def place(path):
    """The position of the folder that a file of src/ lies in."""
    parts = path.split("/")
    room = "/".join(parts[:2])
    folder = room if room in FOLDERS else parts[0]
    return FOLDERS.index(folder) if folder in FOLDERS else len(FOLDERS)


faults = []
source = pathlib.Path(__file__).parent.parent / "src"
for file in sorted(source.rglob("*/*")):
    own = str(file.relative_to(source))
    if file.suffix != ".h" and not (file.suffix == ".cpp" and own.startswith("engine/")):
        continue
    for included in re.findall(r'^#include "(\w+/.+)"', file.read_text(), re.M):
        if place(included) > place(own):
            faults.append(f"{own} includes {included}")
sys.exit("\n".join(faults) or 0)
