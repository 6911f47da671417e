"""The cut-in of a skill: whoever uses it crosses the screen over the colour of the element.

The game puts its own pictures in the place of three of the four textures: 1 the body, 2 the face, 3 the skill's name.
The screen is 577 × 1026 pixels large, since the game shows the cut-in at 1.3 times its size.
"""
import random

from stage import Stage
from svg import ELEMENTS, GOLD, INK, Sheet

CELLS = {"ground": (0, 0, 640, 512, 320, 256), "line": (0, 520, 512, 16, 256, 8), "edge": (0, 544, 640, 24, 320, 12), "glow": (0, 576, 256, 256, 128, 128)}
ASIDE = 2200  # takes what stands beside a phone's screen out of the widest ones, too
COLOURS = [c[1] for c in ELEMENTS.values()] + ["#ff9ac8"]  # by the element's number; the last one is for all


def sheet():
    s = Sheet(640, 832)
    s.rect(0, 0, 640, 512, 0, s.gradient("#50505c", "#ffffff", "#50505c"))
    dice = random.Random(5)
    for _ in range(60):
        y, thick = dice.uniform(6, 506), dice.uniform(1, 7)
        x, long = dice.uniform(-100, 500), dice.uniform(160, 480)
        s.path(f"M{x:.0f} {y:.0f}L{x + long:.0f} {y - thick / 2:.1f}L{x + long:.0f} {y + thick / 2:.1f}Z", "#ffffff" if dice.random() < 0.6 else "#3a3a4a", opacity=0.5)
    s.path("M0 528L512 520L512 536Z", "#ffffff")
    s.rect(0, 544, 640, 24, 0, INK)
    s.rect(0, 548, 640, 16, 0, s.gradient(*GOLD))
    s.circle(128, 704, 126, s.glow((0, "#ffffff", 1), (0.3, "#ffffff", 0.5), (1, "#ffffff", 0)))
    return s


def band(s, name, cell, inside):
    """Five pictures side by side, each the mirror image of the next: they reach across the widest screens."""
    middle = s.part(name, cell, inside, scale=[1.25, 1])
    for i in (-2, -1, 1, 2):
        s.part(f"{name}{i}", cell, middle, at=[i * 639, 0], scale=[(-1) ** i, 1])


def cutin():
    s = Stage("battle/cutin", CELLS)
    for image, name, width, height, x, y in (("body", "body", 1024, 1024, 512, 560), ("body", "face", 1024, 1024, 512, 560), ("name", "skillname", 480, 80, 240, 40)):
        s.textures.append({"image": f"battle/cutin_{image}", "cells": {name: [0, 0, width, height, x, y]}})
    s.part("shade", "ground", scale=[6, 4], color="#000000", alpha=0)
    panel = s.part("panel", turn=7)
    band(s, "ground", "ground", panel)
    for i in range(7):
        line = s.part(f"line{i}", "line", panel, add=True, alpha=0)
        for side in (-1, 1):
            s.part(f"line{i}{side}", "line", line, add=True, at=[side * 1400, 0])
    band(s, "top", "edge", panel)
    band(s, "bottom", "edge", panel)
    unit = s.part("unit", inside=s.part("unitWay"), at=[-900, 0])
    for name in ("body", "face"):
        s.part(name, name, unit)
    for name in ("body", "face"):
        s.part(name + "Add", name, unit, add=True, alpha=0)
    s.part("flash", "glow", add=True, alpha=0)
    s.part("skillname", "skillname", s.part("nameWay"), at=[700, -310])
    states = [("normal", "", "#8fa4e0", 26, 0.62, 0.7)] + [("skill", i, colour, 44, 1.45, 0.7) for i, colour in enumerate(COLOURS, 1)]
    for kind, number, colour, end, high, size in states:
        for side, k in (("chara", 1), ("enemy", -1)):
            s.clip(f"cutin_{kind}_{side}{number}", end + 1, **keys(k, colour, end, high, size))
    return s


def way(first, x, end):
    """Keys of a parent that stands at x before the frame `first`, and on the other side in the last one."""
    return {"at": [[first - 1, [x, 0]], [first, [0, 0]], [end - 1, [0, 0]], [end, [-x, 0]]]}


def keys(k, colour, end, high, size):
    """k is 1 when the unit comes from the left, and −1 when from the right."""
    out, tall = end - 6, 256 * high
    name = -tall * 0.72
    low, lean = (-40, 0) if end < 40 else (-70, -9 * k)  # a mystery comes rushing
    moved = {
        "shade": {"alpha": [[0, 0], [4, 0.55], [out, 0.55], [end, 0]]},
        "panel": {"scale": [[0, [1, 0.02]], [6, [1, 1], "out"], [out, [1, 1]], [end, [1, 0.01], "in"]], "turn": [[0, 7 * k]]},
        "ground": {"color": [[0, colour]], "scale": [[0, [1.25, high]]]},
        "top": {"at": [[0, [0, tall]]]}, "bottom": {"at": [[0, [0, -tall]]]},
        "unitWay": way(1, -ASIDE * k, end), "nameWay": way(8, ASIDE * k, end),
        "unit": {"at": [[0, [-760 * k, low]], [9, [-30 * k, low], "out"], [out, [26 * k, low]], [end, [820 * k, low], "in"]], "scale": [[0, [-k * size, size]]], "turn": [[0, lean]]},
        "flash": {"alpha": [[0, 0], [7, 0], [9, 0.9], [16, 0]], "scale": [[0, 2], [7, 2], [16, 5, "out"]]},
        "skillname": {"at": [[0, [620 * k, name]], [8, [620 * k, name]], [14, [0, name], "back"], [out, [-10 * k, name]], [end, [-700 * k, name], "in"]], "scale": [[0, 1.12]]},
    }
    for part in ("bodyAdd", "faceAdd"):
        moved[part] = {"alpha": [[0, 0], [8, 0], [9, 0.8], [17, 0]], "scale": [[0, 1], [9, 1], [17, 1.06, "out"]]}
    dice = random.Random(3)
    for i in range(7):
        y, first, pace = tall * (i / 3 - 1) * 0.86, dice.uniform(-8, 0), dice.uniform(8, 12)
        rows = [[0, [700 * k * (1 + first / pace * 2), y]]]
        at = first + pace
        while at < end:
            rows += [[at, [-700 * k, y]], [at + 0.1, [700 * k, y], "hold"]]
            at += pace
        moved[f"line{i}"] = {"at": rows, "alpha": [[0, 0], [5, 0.7], [out, 0.7], [end, 0]]}
        last = at - pace
        for side in (-1, 1):  # the middle has seen its last line then, and the sides see theirs fly on
            moved[f"line{i}{side}"] = {"at": [[last, [side * 1400, 0]], [end, [side * 1400 - 1400 * k * (end - last) / pace, 0]]]}
    return moved
