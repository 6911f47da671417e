#!/usr/bin/env python3
"""A header includes only its own folder and those above it in this list, so that it reads alone."""
import pathlib
import re
import sys

FOLDERS = """engine toolkit data state net shell battle quest deck unit story gacha shop arena home
             gallery""".split()

faults = []
source = pathlib.Path(__file__).parent.parent / "src"
for header in sorted(source.rglob("*.h")):
    own = header.relative_to(source).parts[0]
    for included in re.findall(r'^#include "(\w+)/', header.read_text(), re.M):
        if FOLDERS.index(included) > FOLDERS.index(own):
            faults.append(f"{header.relative_to(source)} includes {included}/")
sys.exit("\n".join(faults) or 0)
