#!/usr/bin/env python3
"""What may include what, so that each piece reads alone.

A header includes only its own folder and those above it in FOLDERS; so does the battle, room by room. A new
feature comes after all of them until its place is written there.

Sources keep to the same order, so that no two features need each other. But they may call the shell from below,
to tell the player something, and the battle's scene from its rooms. The engine knows nothing of the game.
"""
import pathlib
import re
import sys

FOLDERS = """engine toolkit data state net shell title download debug battle/rules battle/field battle/view
             battle/course battle/orders battle unit deck quest story gacha shop arena event mission present
             friend profile option home gallery tutorial""".split()


def place(path):
    """The position of the folder that a file of src/ lies in."""
    parts = path.split("/")
    room = "/".join(parts[:2])
    folder = room if room in FOLDERS else parts[0]
    return FOLDERS.index(folder) if folder in FOLDERS else len(FOLDERS)


def allowed(own, included):
    if place(included) <= place(own):
        return True
    if own.endswith(".h") or own.startswith("engine/"):
        return False
    is_own_scene = own.startswith("battle/") and included == "battle/CBattleInnerManager.h"
    return is_own_scene or place(included) <= FOLDERS.index("shell")


faults = []
source = pathlib.Path(__file__).parent.parent / "src"
for file in sorted(source.rglob("*/*")):
    own = str(file.relative_to(source))
    if file.suffix not in (".h", ".cpp"):
        continue
    for included in re.findall(r'^#include "(\w+/.+)"', file.read_text(), re.M):
        if not allowed(own, included):
            faults.append(f"{own} includes {included}")
sys.exit("\n".join([*faults, f"\nThe rule, from tests/includes.py: {__doc__}"]) if faults else 0)
