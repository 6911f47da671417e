"""The draw, which ships with the client: a night sky, a book of lanterns that opens, and light in the colour of what comes.

The game names frames, animations by their number, and textures by theirs: the cover of what was drawn takes the place
of texture 0 of a book, and the picture of a reveal that of texture 1, its upper left quarter; what `base` draws lies below it.
"""
import math
import random

import icons
import scenery
from arms import ball, gem, ink
from shapes import SPARKS
from signs import SYMBOLS
from stage import COLUMNS, Stage
from strips import Strip
from svg import ELEMENTS, GOLD, INK, Sheet, diamond, mix, plate, star

RAINBOW = ("#ff6a7a", "#ffa04a", "#ffe05a", "#8af07a", "#5ae0e8", "#6a9cff", "#b07aff", "#ff7ad8")
LIGHTS = {"n": ("#c8d8ff",), "r": ("#5fb0ff", "#9fe0ff"), "sr": ("#ffc23c", "#fff0a0"), "ssr": RAINBOW}
LEATHER = {"n": "#a08478", "r": "#4a78d0", "sr": "#e89a34", "ssr": "#a858e0"}
SKY = (1040, 1680)  # covers all upright screens

# --- pictures -----------------------------------------------------------------------------------------

ART = {  # left, top, width, height, joint
    "cover": (0, 0, 360, 460, 0, 230), "trim": (364, 0, 360, 460, 0, 230), "trim_arms": (0, 464, 360, 460, 0, 230), "page": (364, 464, 344, 436, 0, 218),
    "circle": (728, 0, 560, 560, 280, 280), "shelf": (728, 570, 320, 56, 160, 12), "new": (728, 640, 240, 120, 120, 60), "full_moon": (980, 636, 124, 124, 62, 62), "touch": (728, 770, 560, 90, 280, 45),
}


def art():
    s = Sheet(1296, 928)

    def at(name):
        left, top, _, _, x, y = ART[name]
        return s.group(f"translate({left + x} {top + y})")

    with at("cover"):  # white, as each book has its colour
        s.rect(4, -226, 352, 452, 22, "#34304a")
        s.rect(9, -221, 342, 442, 18, s.gradient("#ffffff", "#d8d4e4", "#9a94b4", angle=60))
        s.rect(9, -221, 44, 442, 18, s.gradient((0, "#4a4468", 0.7), (1, "#4a4468", 0.1), angle=0))
        s.path("M60 -212L140 -212L60 -60Z", "#ffffff", opacity=0.5)
    for name in ("trim", "trim_arms"):
        with at(name):
            gold = s.gradient(*GOLD, GOLD[1])
            for i, (wide, colour) in enumerate(((15, INK), (8, gold))):
                s.rect(70, -196, 256, 392, 16, "none", stroke=colour, stroke_width=wide)
            for x, k in ((352, 1), (62, -1)):
                for y, j in ((-222, 1), (222, -1)):
                    s.path(f"M{x} {y}L{x - 84 * k} {y}Q{x - 74 * k} {y + 34 * j} {x - 42 * k} {y + 40 * j}Q{x - 36 * k} {y + 74 * j} {x} {y + 84 * j}Z", gold, stroke=INK, stroke_width=5, stroke_linejoin="round")
            s.path(star(198, 0, 128, 0.72, 12), gold, stroke=INK, stroke_width=6, stroke_linejoin="round")
            s.circle(198, 0, 82, s.glow((0, "#4a4a9c"), (1, "#17153e")), stroke=INK, stroke_width=5)
            if name == "trim":
                scenery.lantern(s, 198, -8, 1.0, light=74)
            else:
                icons.arms.icon(s, "sword", ELEMENTS["light"], 198, 0, 150, 2)
            for y in (-158, 158):
                gem(s, 198, y, 13, ELEMENTS["fire" if name == "trim" else "aqua"])
    with at("page"):
        s.path("M0 -214L324 -214Q340 -212 340 -200L340 200Q340 212 324 214L0 214Z", s.gradient("#cdb48c", "#fff8e4", "#fff8e4", "#f0dcb4", angle=0), stroke=INK, stroke_width=5, stroke_linejoin="round")
        s.rect(44, -176, 262, 352, 12, "none", stroke="#d8b070", stroke_width=4)
        for i in range(5):
            s.path(f"M70 {70 + i * 20}L{280 - (i % 3) * 26} {70 + i * 20}", stroke="#c8a878", stroke_width=5, stroke_linecap="round")
        s.path(star(176, -56, 84, 0.6, 12), "#f0c878")
        scenery.lantern(s, 176, -62, 0.9, light=70)
    with at("circle"):
        for r, wide in ((272, 5), (236, 3), (150, 4)):
            s.circle(0, 0, r, "none", stroke="#ffffff", stroke_width=wide)
        for turn in (0, 30, 60):
            s.path(star(0, 0, 236, 0.707, 4, turn), stroke="#ffffff", stroke_width=3, opacity=0.85)
        for i in range(12):
            a = math.radians(i * 30)
            s.path(diamond(254 * math.sin(a), -254 * math.cos(a), 9, 14), "#ffffff")
        s.circle(0, 0, 272, s.glow((0, "#ffffff", 0.25), (0.6, "#ffffff", 0.05), (1, "#ffffff", 0.22)))
    with at("shelf"):
        s.rect(-150, -8, 300, 20, 8, INK)
        s.rect(-147, -5, 294, 14, 6, s.gradient("#e0b070", "#8a5834"))
        for x in (-110, 110):
            s.path(f"M{x - 14} 12L{x + 14} 12L{x} 38Z", s.gradient(*GOLD), stroke=INK, stroke_width=4, stroke_linejoin="round")
    with at("new"):
        s.path(star(0, 0, 58, 0.8, 14), "none")
        s.path("M-104 -30L104 -42L112 30L-98 42Z", INK, stroke=INK, stroke_width=10, stroke_linejoin="round")
        s.path("M-104 -30L104 -42L112 30L-98 42Z", s.gradient("#ff9a5a", "#f0385a"), stroke="#fff0c0", stroke_width=4, stroke_linejoin="round")
        s.text("NEW!", 2, 22, 62, "#fffdf0", "#7a1430", 9, font="M PLUS 1", weight=900)
    with at("full_moon"):
        scenery.face_of_the_moon(s, 0, 0, 60)
    with at("touch"):
        s.text("灯をタップして召喚", 0, 20, 58, s.gradient("#ffffff", "#ffe9b0"), INK, 14)
    return s


def low_sky():
    """Over the islands, before the draw."""
    s = Sheet(*SKY)
    scenery.sky(s, 1040, 1320, ((0, "#0d1036"), (0.5, "#2a2a78"), (0.8, "#6a449c"), (1, "#e0886c")), 240, 71)
    for x, y, k in ((150, 900, 1.5), (860, 820, 1.7), (560, 1010, 1.2)):
        scenery.cloud(s, x, y, k, "#c8a0d8", "#4a3a8c", 0.7)
    scenery.sea(s, 1040, 1260, 1680, ("#c8787a", "#4a3c84", "#15183f"), 520, 72)
    scenery.halo(s, 520, 1260, 460, "#ffb27a", 0.5)
    for x, k in ((170, 0.9), (880, 1.1)):
        scenery.island(s, x, 1330, k)
        with s.group(f"translate({x} 1330) scale({k})"):
            scenery.lighthouse(s, 10, 8, 0.28, beam=False)
    return s


def high_sky():
    """Above the clouds, where the books wait."""
    s = Sheet(*SKY)
    scenery.sky(s, 1040, 1680, ((0, "#070820"), (0.45, "#171a52"), (0.8, "#3a2c80"), (1, "#7a4a9c")), 420, 73)
    for points, colours in (
        ([(-60, 520), (240, 380), (560, 520), (860, 330), (1120, 420)], ("#4ae0c8", "#5a7aff")), ([(-60, 860), (300, 700), (600, 820), (1100, 600)], ("#b06aff", "#ff7ac8")),
    ):
        for wide, strong in [(330 - 34 * i, 0.035 + 0.003 * i) for i in range(9)]:
            s.path(Strip(points, (wide * 0.5, wide, wide * 0.8, wide)).part(), s.gradient((0, colours[0], strong), (1, colours[1], strong), angle=0))
    dice = random.Random(74)
    for _ in range(30):
        x, y, r = dice.uniform(0, 1040), dice.uniform(0, 1300), dice.uniform(5, 13)
        s.path(diamond(x, y, r * 0.5, r), "#ffffff", opacity=0.8)
    for x, y, k in ((120, 1560, 2.4), (560, 1620, 2.8), (940, 1540, 2.3), (330, 1660, 2.2), (780, 1680, 2.6)):
        scenery.cloud(s, x, y, k, "#c8b0f0", "#4a3a94", 0.8)
    return s


WORDS = {  # what lies below the picture of a reveal: left and top count from the upper left of the whole
    **{name: (i * 512, 1024, 512, 256, 256, 128) for i, name in enumerate(("word_n", "word_r", "word_sr", "word_ssr"))},
    "friend": (0, 1290, 1024, 150, 512, 75), "gear": (1024, 1290, 1024, 150, 512, 75), "medal": (0, 1450, 128, 128, 64, 64),
}
PICTURE = {"picture": (0, 0, 1024, 1024, 512, 512)}


def base():
    s = Sheet(2048, 1024)
    for rarity, look in (("n", ("#ffffff", "#c8d0e8", "#7a84ac")), ("r", ("#f0fbff", "#7ac0ff", "#2a5cc8")), ("sr", ("#fffbd0", "#ffc93c", "#e0702a")), ("ssr", ("#fff6b0", "#ff8ac0", "#8a5aff"))):
        left, top, *_ = WORDS[f"word_{rarity}"]
        text, x, y = rarity.upper(), left + 256, top - 1024 + 196
        for width, fill, outline in ((34, INK, INK), (16, "#fff6dc", "#fff0c0"), (5, s.gradient(*look), mix(look[2], INK, 0.5))):
            s.text(text, x, y, 190, fill, outline, width, font="M PLUS 1", weight=900)
    for name, text, colours in (("friend", "灯に応えた仲間！", ("#e0664f", "#b03a3a", "#741f2c")), ("gear", "灯が鍛えたひと品！", ("#6570bd", "#3f478f", "#1f2355"))):
        left, top, *_ = WORDS[name]
        with s.group(f"translate({left + 512} {top - 1024 + 75})"):
            for k in (-1, 1):
                s.path(f"M{k * 250} -34L{k * 390} -34L{k * 350} 8L{k * 390} 50L{k * 250} 50Z", s.gradient(colours[1], colours[2]), stroke=INK, stroke_width=6, stroke_linejoin="round")
            plate(s, -300, -56, 600, 104, 22, colours, 5, 0.3)
            s.text(text, 0, 16, 52, s.gradient("#ffffff", "#ffe9b0"), INK, 12)
    s.path(star(64, 490, 54, 0.52), s.gradient("#fffbd0", "#ffc63e", "#f08a2c"), stroke=INK, stroke_width=7, stroke_linejoin="round")
    return s


# --- movement -------------------------------------------------------------------------------------------


def stage(images, *cells):
    """`images`: the textures in the order that the game knows them by."""
    s = Stage(images[0], cells[0])
    s.textures += [{"image": image, "cells": {name: list(place) for name, place in each.items()}} for image, each in zip(images[1:], cells[1:])]
    return s


SPARK, DRAW = "effects/sparks", "effects/gacha"


class Scene:
    """Adds parts for one animation after another. An animation takes up what earlier ones left, as long as the order is right."""

    def __init__(self, s):
        self.s, self.keys, self.next, self.count = s, {}, {}, 0

    def add(self, cell, inside=None, color=None, add=False, at=(0, 0), **keys):
        beside = self.s.parts if inside is None else inside.setdefault("children", [])
        place = inside["name"] if inside else ""
        free = range(self.next.get(place, 0), len(beside))
        number = next((i for i in free if beside[i].get("cell") == cell and beside[i].get("add", False) == add), len(beside))
        if number == len(beside):
            self.s.part(f"{cell or 'all'}{self.count}", cell, inside, alpha=0, **({"add": True} if add else {}))
            self.count += 1
        self.next[place] = number + 1
        part = beside[number]
        self.keys[part["name"]] = {"alpha": [[0, 1]], "at": [[0, list(at)]]} | ({"color": [[0, color]]} if color else {}) | keys
        return part

    def clip(self, name, frames):
        in_order = lambda rows: [row for _, row in sorted({row[0]: row for row in rows}.items())]  # the last of those at one frame
        self.s.clip(name, frames, **{part: {value: in_order(rows) for value, rows in keys.items()} for part, keys in self.keys.items()})
        self.keys, self.next = {}, {}


def rays(scene, colours, start, end, reach, frames, wide=2.6, strong=0.6):
    """Twelve beams that shoot out, turn and fade."""
    wheel = scene.add(None, turn=[[0, 0], [frames, 30]], scale=[[0, 0.2], [start, 0.2], [start + 12, 1, "out"]], alpha=[[0, 0], [start, 1, "hold"], [end - 10, 1], [end, 0]])
    beams(scene, wheel, colours, reach, wide, strong)


def beams(scene, wheel, colours, reach, wide, strong):
    for i in range(12):
        scene.add("ray", wheel, colours[i % len(colours)], True, turn=[[0, i * 30]], scale=[[0, [wide, reach / 184]]], alpha=[[0, strong if i % 2 else strong * 0.6]])


def flash(scene, colour, at, size=16, long=16, strong=1.0):
    scene.add("glow", None, colour, True, scale=[[0, size * 0.4], [at, size * 0.4], [at + 3, size, "out"]], alpha=[[0, 0], [at, 0], [at + 2, strong], [at + long, 0, "out"]])


def rise(scene, count, frames, seed, size):
    """Lights that float upwards for ever: each ends where it began."""
    dice = random.Random(seed)
    for i in range(count * len(COLUMNS)):
        cell, x, k, turn = dice.choice(("lantern", "lantern", "spark")), COLUMNS[i // count] + dice.uniform(-370, 370), dice.uniform(*size), dice.uniform(0.15, 0.85) * frames
        low, top = -720, 720
        middle = low + (top - low) * (1 - turn / frames)
        part = scene.add(cell, add=cell != "lantern", scale=[[0, k]], alpha=[[0, 0.9]], at=(x, middle))
        scene.keys[part["name"]]["at"] = [[0, [x, middle]], [turn, [x + dice.uniform(-50, 50), top]], [turn + 0.1, [x, low], "hold"], [frames, [x, middle]]]


def book(scene, colour, trim, inside, opens, ends):
    """A book around (0, 0), its back to the left; it opens between two frames."""
    half = (opens + ends) / 2
    whole = scene.add(None, inside)
    scene.keys[whole["name"]]["at"] = [[0, [-180, 0]], [opens, [-180, 0]], [ends, [0, 0], "inOut"]]
    fold = [[0, [0, 1]], [half, [0, 1]], [ends, [-1, 1], "out"]]
    scene.add("cover", whole, mix(colour, "#000000", 0.25), scale=fold)
    scene.add("cover", whole, mix(colour, "#000000", 0.25), scale=[[0, 1]])
    paper = mix(colour, "#ffffff", 0.72)
    scene.add("page", whole, paper, scale=[[0, 1]])
    scene.add("page", whole, paper, scale=[[0, [0, 1]], [half, [0, 1]], [ends, [-1, 1], "out"]])
    lid = [[0, [1, 1]], [opens, [1, 1]], [half, [0, 1.04], "in"]]
    scene.add("cover", whole, colour, scale=lid)
    scene.add(trim, whole, scale=lid)
    return whole


def sky(scene, name, **keys):
    """A sky, with its mirror images on both sides for screens that are wider than high."""
    part = scene.add(name, **keys)
    for side in (-2, -1, 1, 2):
        scene.add(name, part, at=(side * (SKY[0] - 1), 0), scale=[[0, [(-1) ** side, 1]]])
    if name == "low":
        scene.add("glow", part, "#cfd8ff", at=(-270, 450), scale=[[0, 2]], alpha=[[0, 0.5]])
        scene.add("full_moon", part, at=(-270, 450))
    return part


def background():
    s = stage(("effects/gacha_low", "effects/gacha_high", SPARK, DRAW), {"low": (0, 0, *SKY, 520, 840)}, {"high": (0, 0, *SKY, 520, 840)}, SPARKS, ART)
    scene = Scene(s)
    for name, place, seed in (("wait", "low", 1), ("ascend", None, 2), ("books", "high", 3)):
        if place:
            sky(scene, place, alpha=[[0, 1]])
            rise(scene, 18 if place == "low" else 12, 240, seed, (0.25, 0.8) if place == "low" else (0.16, 0.4))
            scene.clip(name, 240)
            continue
        for each, way in (("low", (0, -1600)), ("high", (1600, 0))):
            part = sky(scene, each)
            scene.keys[part["name"]]["at"] = [[0, [0, way[0]]], [14, [0, way[0]]], [104, [0, way[1]], "inOut"], [112, [0, way[1]]]]
        for i in range(-27, 41):  # clouds where the one sky ends
            x, deep = -480 + i * 74, -830 - 60 * (i % 2)
            part = scene.add("glow", None, "#b8a4ec", scale=[[0, [3.2, 2.4]]])
            scene.keys[part["name"]]["at"] = [[0, [x, 1600 + deep]], [14, [x, 1600 + deep]], [104, [x, deep], "inOut"], [112, [x, deep]]]
        dice = random.Random(seed)
        for i in range(26 * len(COLUMNS)):  # the wind of the way up
            x, start = COLUMNS[i // 26] + dice.uniform(-370, 370), dice.uniform(20, 80)
            part = scene.add("ray", None, "#c8d8ff", True, scale=[[0, [0.3, dice.uniform(1, 2.4)]]], alpha=[[0, 0], [start, 0.7, "hold"], [start + 14, 0.7], [start + 18, 0]])
            scene.keys[part["name"]]["at"] = [[0, [x, 900]], [start, [x, 900]], [start + 18, [x, -1100]]]
        scene.clip(name, 112)
    return s


MOODS = (("#ffd08a", ("#ffe0a0", "#ffb45c")), ("#ffc23c", ("#fff0a0", "#ffc23c", "#ff9a3c")), ("#d89aff", RAINBOW))  # of the prompts and intros


def touch():
    """The book waits for a finger."""
    s = stage((DRAW, SPARK), ART, SPARKS)
    scene = Scene(s)
    for i, (glow, colours) in enumerate(MOODS):
        scene.add("glow", None, glow, True, scale=[[0, 4.6], [30, 5.4, "inOut"], [60, 4.6, "inOut"]], alpha=[[0, 0.75]])
        scene.add("circle", None, glow, True, turn=[[0, 0], [60, 30]], scale=[[0, 1.2]], alpha=[[0, 0.7]])
        if i:
            wheel = scene.add(None, scale=[[0, 0.94], [30, 1.08, "inOut"], [60, 0.94, "inOut"]])
            beams(scene, wheel, colours, 520, 2.6, 0.3 * i)
        float_ = scene.add(None, scale=[[0, 0.82]])
        scene.keys[float_["name"]]["at"] = [[0, [0, 20]], [30, [0, 38], "inOut"], [60, [0, 20], "inOut"]]
        book(scene, ("#3f56b0", "#c8862c", "#7a3cc0")[i], "trim", float_, 900, 999)
        dice = random.Random(i)
        for j in range(8 + 7 * i):
            a, far, start = dice.uniform(0, math.tau), dice.uniform(190, 350), dice.uniform(2, 38)
            scene.add("spark", None, colours[j % len(colours)], True, at=(far * math.cos(a), far * math.sin(a)), scale=[[0, dice.uniform(0.4, 1)]], alpha=[[0, 0], [start, 0], [start + 9, 1], [start + 20, 0]])
        scene.add("touch", scale=[[0, 1], [30, 1.06, "inOut"], [60, 1, "inOut"]], alpha=[[0, 1], [30, 0.75, "inOut"], [60, 1, "inOut"]], at=(0, -400))
        scene.clip(f"touch_{i}", 60)
    return s


def intro():
    """The book opens at frame 18; at 60 its light breaks out. Both have their sounds."""
    s = stage((DRAW, SPARK), ART, SPARKS)
    scene = Scene(s)
    for i, (glow, colours) in enumerate(MOODS):
        scene.add("glow", None, glow, True, scale=[[0, 4.6], [56, 8, "in"], [62, 14], [110, 12]], alpha=[[0, 0.75], [56, 1], [86, 0.6], [110, 0]])
        scene.add("circle", None, glow, True, turn=[[0, 0], [60, 90, "in"], [110, 150, "out"]], scale=[[0, 1.2], [58, 1.4], [84, 3, "out"]], alpha=[[0, 0.7], [60, 1], [90, 0]])
        rays(scene, colours, 40, 104, 1100, 110, wide=3 + 1.4 * i, strong=0.45 + 0.2 * i)
        held = scene.add(None, scale=[[0, 0.82], [14, 0.74, "inOut"], [36, 0.86, "back"], [56, 0.94], [62, 1.1, "out"], [100, 0.7, "in"]], alpha=[[0, 1], [74, 1], [96, 0]])
        scene.keys[held["name"]]["at"] = [[0, [0, 20]], [56, [0, -20]], [74, [0, -60]], [104, [0, -700], "in"]]
        scene.keys[held["name"]]["turn"] = [[0, 0], *([f, (-1) ** f * 1.6] for f in range(6, 18, 2)), [18, 0], *([f, (-1) ** (f // 2) * 1.2] for f in range(42, 58, 2)), [60, 0]]
        book(scene, ("#3f56b0", "#c8862c", "#7a3cc0")[i], "trim", held, 18, 34)
        scene.add("glow", held, "#fff6d0", True, scale=[[0, [0.5, 2]], [20, [0.5, 2]], [40, [4, 2.6], "out"], [60, [5, 3.4]]], alpha=[[0, 0], [20, 0.2], [34, 0.85], [80, 0.9]])
        dice = random.Random(20 + i)
        for j in range(18 + 10 * i):  # lanterns rise out of the pages
            start, x, k = dice.uniform(34, 78), dice.uniform(-360, 360), dice.uniform(0.5, 1.3)
            part = scene.add("lantern" if j % 3 else "star", scale=[[0, 0.1], [start, 0.1], [start + 20, k, "out"]], alpha=[[0, 0], [start, 1, "hold"], [start + 24, 1], [start + 32, 0]], turn=[[0, 0], [start, -20], [start + 32, 20]])
            scene.keys[part["name"]]["at"] = [[0, [0, -30]], [start, [0, -30]], [start + 32, [x, dice.uniform(160, 760)], "out"]]
        for j, colour in enumerate(colours[:: 1 + i // 2] if i else colours[:1]):
            flash(scene, colour, 58 + j * 4, 15, 22, 0.9 - 0.25 * i)
        if i == 2:
            for j, colour in enumerate(RAINBOW[::2]):
                scene.add("ring", None, colour, True, scale=[[0, 0.2], [60 + 5 * j, 0.2], [88 + 5 * j, 10, "out"]], alpha=[[0, 0], [60 + 5 * j, 1, "hold"], [88 + 5 * j, 0]])
        scene.clip(f"intro_{i}", 110)
    return s


def choice():
    """The circle behind the books, from frame 5 on without end."""
    s = stage((DRAW, SPARK), ART, SPARKS)
    scene = Scene(s)
    for size, way, colour in ((1.3, 1, "#8fa8ff"), (0.86, -1, "#ffd08a")):
        scene.add("circle", None, colour, True, turn=[[0, 0], [5, 0], [57, 30 * way]], scale=[[0, 0.3], [5, size, "out"]], alpha=[[0, 0], [5, 0.4]])
    dice = random.Random(31)
    for _ in range(22):
        start = dice.uniform(6, 36)
        scene.add("spark", None, "#ffe9b0", True, at=(dice.uniform(-350, 350), dice.uniform(-640, 620)), scale=[[0, dice.uniform(0.3, 0.8)]], alpha=[[0, 0], [start, 0], [start + 8, 1], [start + 20, 0]])
    scene.clip("choice", 58)
    return s


BOOKS = (("n", "trim"), ("r", "trim"), ("sr", "trim"), ("ssr", "trim"), ("n", "trim_arms"), ("r", "trim_arms"), ("sr", "trim_arms"), ("ssr", "trim_arms"), ("ssr", "trim_arms"))


def books():
    """One small book for each thing drawn: it lands, waits (35 to 45), starts at a touch, swells with light (75 to 80) and lies open (145 to 148)."""
    s = stage(("effects/gacha_cover", DRAW, SPARK), {"thing": (0, 0, 256, 256, 128, 128)}, ART, SPARKS)
    scene = Scene(s)
    for number, (rarity, trim) in enumerate(BOOKS):
        colours, rank = LIGHTS[rarity], ("n", "r", "sr", "ssr").index(rarity)
        scene.add("shelf", scale=[[0, [0.1, 0.4]], [11, [0.1, 0.4]], [16, [0.52, 0.5], "back"]], alpha=[[0, 0], [11, 1, "hold"]], at=(0, -76))
        scene.add("glow", None, colours[0], True, scale=[[0, 1.1 + 0.2 * rank], [45, 1.1 + 0.2 * rank], [80, 2.2 + 0.3 * rank, "in"], [96, 2.6], [110, 1.5]], alpha=[[0, 0.2 + 0.16 * rank], [45, 0.2 + 0.16 * rank], [48, 0.5 + 0.12 * rank], [80, 1], [110, 0.75]])
        if rank > 1:
            wheel = scene.add(None, alpha=[[0, 0], [78, 0], [90, 1]], turn=[[0, 0], [148, 40]])
            for i in range(12):
                scene.add("ray", wheel, colours[i % len(colours)], True, turn=[[0, i * 30]], scale=[[0, [0.7, 0.55 + 0.1 * rank]]], alpha=[[0, 0.8]])
        held = scene.add(None, scale=[[0, 0.36], [10, 0.36], [12, [0.41, 0.31]], [17, 0.36, "back"], [45, 0.36], [48, 0.4, "out"], [53, 0.37], [74, 0.39], [80, 0.4], [84, 0.34], [98, 0.38, "back"], [116, [0.36, 0.22], "inOut"]])
        scene.keys[held["name"]] |= {
            "at": [[0, [0, 0]], [98, [0, 0]], [116, [0, -46], "inOut"]],
            "turn": [[0, 0], [45, 0], *([f, (-1) ** (f // 3) * (2.4 + (f - 46) / 15)] for f in range(46, 78, 3)), *([f, (-1) ** f * 5] for f in range(78, 84)), [86, 0]],
        }
        book(scene, LEATHER[rarity], trim, held, 84, 98)
        scene.add("burst", None, colours[-1], True, scale=[[0, 0.3], [82, 0.3], [92, 1.8 + 0.3 * rank, "out"]], alpha=[[0, 0], [82, 1, "hold"], [98, 0]], turn=[[0, 0], [82, 0], [98, 40]])
        scene.add("ring", None, colours[0], True, scale=[[0, 0.2], [84, 0.2], [104, 1.6, "out"]], alpha=[[0, 0], [84, 1, "hold"], [104, 0]])
        for size in (1.5, 0.9):  # what lies open still tells its rank
            scene.add("glow", None, colours[0], True, scale=[[0, size + 0.1 * rank]], alpha=[[0, 0], [98, 0], [112, 0.9]], at=(0, 24))
        thing = scene.add("thing", scale=[[0, 0.1], [94, 0.1], [114, 0.78, "back"]], alpha=[[0, 0], [94, 0], [100, 1]])
        scene.keys[thing["name"]]["at"] = [[0, [0, -40]], [94, [0, -40]], [116, [0, 18], "out"]]
        dice = random.Random(number)
        for i in range(4 + 4 * rank):
            a, far, start = dice.uniform(0, math.tau), dice.uniform(60, 130), dice.uniform(84, 92)
            spark = scene.add("spark" if i % 3 else "star", None, None if not i % 3 else colours[i % len(colours)], bool(i % 3), scale=[[0, dice.uniform(0.25, 0.6)]], alpha=[[0, 0], [start, 1, "hold"], [start + 26, 0]], turn=[[0, 0], [start + 26, 200]])
            scene.keys[spark["name"]]["at"] = [[0, [0, 0]], [start, [0, 0]], [start + 26, [far * math.cos(a), far * math.sin(a)], "out"]]
        scene.clip(f"book_{number}", 149)
    return s


REVEALS = {  # name: rarity, ribbon, stars
    "00_n_chara": ("n", "friend", 0), "02_r_chara": ("r", "friend", 0), "04_sr_chara": ("sr", "friend", 0), "05_ssr_chara": ("ssr", "friend", 5), "06_ssr_chara": ("ssr", "friend", 6), "07_ssr_chara": ("ssr", "friend", 7),
    "10_n2": ("n", "gear", 0), "12_r2": ("r", "gear", 0), "14_sr2": ("sr", "gear", 0), "16_ssr2": ("ssr", "gear", 0),
}


def emission():
    """Who has come: a shape in the light, then the picture, then its rank. From 130 to 190 it goes on for ever."""
    s = stage((SPARK, "effects/gacha_reveal", DRAW), SPARKS, PICTURE | WORDS, ART)
    scene, last = Scene(s), 190
    for name, (rarity, ribbon, stars) in REVEALS.items():
        colours, rank = LIGHTS[rarity], ("n", "r", "sr", "ssr").index(rarity)
        shown = 30 + 4 * rank  # when the shape gets its colours
        scene.add("glow", None, "#0a0820", scale=[[0, 14]], alpha=[[0, 0], [4, 0.8]])
        scene.add("glow", None, colours[0], True, scale=[[0, 2], [20, 7, "out"], [130, 7], [160, 7.6, "inOut"], [last, 7, "inOut"]], alpha=[[0, 0], [6, 0.9]], at=(0, 60))
        wheel = scene.add(None, at=(0, 60), turn=[[0, -60], [130, 0], [last, 30]], scale=[[0, 0.1], [4, 0.1], [24, 1, "out"]])
        for i in range(12):
            scene.add("ray", wheel, colours[0] if rank < 3 else "#ffffff", True, turn=[[0, i * 30]], scale=[[0, [3 + rank, 4.6]]], alpha=[[0, 0.22 + 0.1 * rank]])
        if rank == 3:  # the colours of the rainbow stay where they are, and breathe
            for i, colour in enumerate(RAINBOW):
                strong = 0.65 if i % 2 else 0.35
                scene.add("ray", None, colour, True, at=(0, 60), turn=[[0, i * 45 + 10]], scale=[[0, [0.1, 0.1]], [6, [0.1, 0.1]], [26, [7, 4.8], "out"]], alpha=[[0, strong], [130, strong], [160, 1 - strong, "inOut"], [last, strong, "inOut"]])
        scene.add("circle", None, colours[-1], True, at=(0, 60), turn=[[0, 90], [130, 0, "out"], [last, -30]], scale=[[0, 0.2], [8, 0.2], [30, 1.24, "out"]], alpha=[[0, 0], [8, 0.6]])
        picture = scene.add("picture", scale=[[0, 0.3], [6, 0.3], [24, 0.64, "out"], [shown, 0.66], [shown + 8, 0.72, "back"]], alpha=[[0, 0], [6, 0], [14, 1]], color="#ffffff")
        scene.keys[picture["name"]] |= {"at": [[0, [0, 40]], [130, [0, 66]], [160, [0, 76], "inOut"], [last, [0, 66], "inOut"]], "color": [[0, "#0c0824"], [shown, "#0c0824"], [shown + 7, "#ffffff"]]}
        flash(scene, colours[0], 0, 15, 20)
        for i, colour in enumerate(colours[:: max(1, rank - 1)] if rank > 1 else colours[:1]):
            flash(scene, colour, shown - 1 + i * 2, 9 + rank, 15, 0.8 if rank < 3 else 0.45)
        scene.add("ring", None, colours[-1], True, at=(0, 60), scale=[[0, 0.3], [shown, 0.3], [shown + 24, 6, "out"]], alpha=[[0, 0], [shown, 1, "hold"], [shown + 24, 0]])
        scene.add(ribbon, at=(0, -420), scale=[[0, [0, 0.8]], [shown + 14, [0, 0.8]], [shown + 24, [0.9, 0.9], "back"]], alpha=[[0, 0], [shown + 14, 1, "hold"]])
        scene.add(f"word_{rarity}", at=(-262 + 36 * rank, 468), scale=[[0, 3], [shown + 22, 3], [shown + 30, 0.72 + 0.08 * rank, "in"], [shown + 34, 0.8 + 0.08 * rank], [shown + 38, 0.72 + 0.08 * rank]], alpha=[[0, 0], [shown + 22, 0], [shown + 28, 1]], turn=[[0, 8]])
        for i in range(stars):
            start = shown + 38 + i * 5
            scene.add("medal", at=((i - (stars - 1) / 2) * 78, -320 - abs(i - (stars - 1) / 2) * -5), scale=[[0, 2.4], [start, 2.4], [start + 7, 0.62, "back"]], alpha=[[0, 0], [start, 0], [start + 4, 1]])
        dice = random.Random(name)
        for i in range(10 + 7 * rank):  # what glitters is as bright at the end of the round as at its start
            start, spot = 134 + dice.uniform(0, 34), (dice.uniform(-360, 360), dice.uniform(-460, 620))
            scene.add("spark", None, colours[i % len(colours)], True, at=spot, scale=[[0, dice.uniform(0.5, 1.3)]], alpha=[[0, 0], [start - 80, 0], [start - 70, 1], [start - 58, 0], [start, 0], [start + 10, 1], [start + 21, 0]])
        scene.clip(name, last + 1)
    return s


def mark():
    """NEW, at a book's upper corner."""
    s = stage((DRAW, SPARK), ART, SPARKS)
    scene = Scene(s)
    scene.add("new", at=(-108, 70), scale=[[0, 0.5], [15, 0.56, "inOut"], [30, 0.5, "inOut"]], turn=[[0, 8]], alpha=[[0, 1]])
    scene.clip("new", 30)
    return s


PICTURES = {"gacha": art, "gacha_low": low_sky, "gacha_high": high_sky, "gacha_cover": lambda: Sheet(256, 256), "gacha_reveal": lambda: Sheet(2048, 2048)}
STAGES = {"00_gacha_bg": background, "01_gacha_touch": touch, "02_gacha_intro": intro, "03_gacha_book": books, "04_gacha_choice": choice, "05_gacha_emission": emission, "06_new": mark}
