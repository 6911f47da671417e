"""Writes files for the game's sprite animations; their format is described in src/engine/animation/Animation.h."""
import json

COLUMNS = (0, -860, 860, -1720, 1720)  # the middle of what a phone shows, and of what wide windows show beside it


class Stage:
    """One file: pictures with their cells, a tree of parts and the animations that move them."""

    def __init__(self, image, cells):
        self.textures = [{"image": image, "cells": {name: list(place) for name, place in cells.items()}}]
        self.parts, self.clips, self.named = [], [], {}

    def part(self, name, cell=None, inside=None, **look):
        """Adds a part, on top of its parent's earlier ones. `look`: at, turn, scale, alpha, color, add."""
        row = {"name": name} | ({"cell": cell} if cell else {}) | look
        (inside.setdefault("children", []) if inside is not None else self.parts).append(row)
        self.named[name] = row
        return row

    def clip(self, name, frames, fps=30, **keys):
        """`keys`: for each part the rows of each value, such as head={"turn": [[0, 0], [10, 5]]}."""
        self.clips.append({"name": name, "frames": frames} | ({"fps": fps} if fps != 30 else {}) | {"keys": keys})
        return keys

    def __str__(self):
        whole = {"textures": self.textures, "parts": self.parts, "animations": self.clips}
        return json.dumps(short(whole), ensure_ascii=False, separators=(",", ":"))


def short(value):
    """The same with no number longer than two places behind the point."""
    if isinstance(value, dict):
        return {key: short(each) for key, each in value.items()}
    if isinstance(value, (list, tuple)):
        return [short(each) for each in value]
    return round(value, 2) if isinstance(value, float) else value


def template(path, first=""):
    """The object that plays an animation; `first` begins by itself."""
    return json.dumps({"children": [{"name": "player", "AnimationPlayer": {"animation": path} | ({"first": first} if first else {})}]})


def pop(start, end, at, size=1.0, grow=1.3, turn=None, move=None, strong=1.0, flat=1.0):
    """Keys of a spark: it springs up at `start`, moves on, and is gone at `end`. A flat one lies on the ground."""
    middle = start + (end - start) * 0.35
    scale = lambda k: [k, k * flat]
    keys = {
        "scale": [[start, scale(size * 0.2)], [middle, scale(size), "out"], [end, scale(size * grow)]],
        "alpha": [[0, 0], [start, strong, "hold"], [middle, strong], [end, 0, "in"]] if start else [[0, strong], [middle, strong], [end, 0, "in"]],
    }
    if move:
        keys["at"] = [[start, list(at)], [end, [at[0] + move[0], at[1] + move[1]], "out"]]
    if turn:
        keys["turn"] = [[start, turn[0]], [end, turn[1], "out"]]
    return keys
