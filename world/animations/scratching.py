"""What a scratched cell gives: a card turns over, and the prize shines out of it; a jackpot fills the sky.

The game copies the prize's icon into the picture, at the cell `prize`.
"""
import math
import random

from stage import Stage
from summoning import RAINBOW, Scene
from svg import GOLD, INK, Sheet, diamond, plate, star

CELLS = {  # left, top, width, height, joint
    "sun": (0, 0, 460, 460, 230, 230), "card": (480, 0, 300, 360, 150, 180), "back": (480, 380, 300, 360, 150, 180), "prize": (220, 478, 116, 116, 58, 58),
    "won": (0, 620, 470, 120, 235, 60), "jackpot": (0, 760, 620, 180, 310, 90), "star": (800, 0, 120, 120, 60, 60), "glow": (800, 140, 200, 200, 100, 100), "spark": (940, 0, 60, 100, 30, 50), "dust": (800, 360, 60, 60, 30, 30),
    "beam": (800, 440, 220, 90, 0, 45),
}


def sheet():
    s = Sheet(1024, 1024)

    def at(name):
        left, top, _, _, x, y = CELLS[name]
        return s.group(f"translate({left + x} {top + y})")

    white = lambda *stops, r: s.glow(*[(place, "#ffffff", strong) for place, strong in stops], at=(0, 0, r))
    with at("sun"):
        for i in range(12):
            a, wide = math.radians(i * 30), 0.12
            s.path(f"M0 0L{226 * math.cos(a - wide):.0f} {226 * math.sin(a - wide):.0f}L{226 * math.cos(a + wide):.0f} {226 * math.sin(a + wide):.0f}Z", white((0, 1), (1, 0), r=226))
    with at("beam"):
        s.path("M0 -13L220 -40L220 40L0 13Z", s.gradient((0, "#ffffff", 0), (0.4, "#ffffff", 1), (1, "#ffffff", 0), angle=0))
    for name, colours in (("card", ("#fffbe8", "#ffe9b8", "#f0c070")), ("back", ("#b8bccc", "#8a90a8", "#5c6280"))):
        with at(name):
            plate(s, -144, -174, 288, 348, 30, colours, 7)
            if name == "back":
                for i in range(7):
                    s.path(f"M{-116 + i * 34} 140L{-60 + i * 34} -140", stroke="#ffffff", stroke_width=10, opacity=0.16, stroke_linecap="round")
                s.text("?", 0, 62, 170, "#e8ecff", INK, 14, font="M PLUS 1", weight=900)
            else:
                s.path(star(0, 0, 122, 0.8, 16), "#ffffff", opacity=0.7)
    with at("won"):
        s.text("あたり！", 0, 32, 96, s.gradient("#ffffff", "#ffe08a", "#f0963c"), INK, 22, font="M PLUS 1", weight=900)
    with at("jackpot"):
        s.text("大当たり！", 0, 44, 124, "#fff6dc", "#7a1c4c", 40, font="M PLUS 1", weight=900)
        s.text("大当たり！", 0, 44, 124, s.gradient("#fffbd0", "#ffc63e", "#ff6a8a"), "#ffffff", 8, font="M PLUS 1", weight=900)
    with at("star"):
        s.path(star(0, 2, 54, 0.52), s.gradient("#fffbd0", "#ffc63e", "#f08a2c"), stroke=INK, stroke_width=6, stroke_linejoin="round")
    with at("glow"):
        s.circle(0, 0, 99, white((0, 1), (0.25, 0.6), (0.6, 0.15), (1, 0), r=99))
    with at("spark"):
        s.path(diamond(0, 0, 26, 48), "#ffffff")
    with at("dust"):
        s.path("M-22 -8L4 -24L24 -2L8 22L-18 18Z", s.gradient("#d8dcec", "#8a90a8"))
    return s


def scratched(image):
    s = Stage(image, CELLS)
    scene = Scene(s)
    for name, frames, colours in (("win", 66, GOLD[:1]), ("jackpot", 105, RAINBOW)):
        big, out = name == "jackpot", frames - 10
        scene.add("glow", None, "#0c0820", scale=[[0, 14]], alpha=[[0, 0], [6, 0.75], [out, 0.75], [frames, 0]])
        for i, colour in enumerate(colours[:: 2 if big else 1]):
            scene.add("sun", None, colour, True, turn=[[0, i * 9], [frames, i * 9 + (70 if i % 2 else -70)]], scale=[[0, 0.2], [18, 0.2], [30, 3.2 if big else 2.2, "out"]], alpha=[[0, 0], [18, 0.6 if big else 0.8, "hold"], [out, 0.6], [frames, 0]])
        for i in range(16 if big else 0):  # the light goes on at the sides of wider windows, where a phone shows nothing
            first = i % 2 * 180 + i // 2 * 9 - 38
            wheel = scene.add(None, turn=[[0, first], [frames, first + 14]], alpha=[[0, 0], [20, 0], [30, 0.4], [out, 0.4], [frames, 0]])
            scene.add("beam", wheel, colours[i // 2], True, at=(550, 0), scale=[[0, 5]])
        scene.add("glow", None, "#fff0b0", True, scale=[[0, 2], [18, 2], [24, 9, "out"], [40, 4]], alpha=[[0, 0], [17, 0], [20, 1], [out, 0.7], [frames, 0]])
        leave = [[0, 1], [out, 1], [frames, 0]]
        scene.add("back", scale=[[0, [0.2, 0.2]], [8, [1, 1], "back"], [12, [1, 1]], [18, [0, 1.08], "in"]], turn=[[0, -10], [8, 0]])
        scene.add("card", scale=[[0, [0, 1.08]], [18, [0, 1.08]], [24, [1.1, 1.1], "out"], [30, [1, 1]]], alpha=leave)
        scene.add("prize", scale=[[0, [0, 1.6]], [18, [0, 1.6]], [25, [2.1, 2.1], "out"], [31, [1.8, 1.8]], [48, [1.9, 1.9], "inOut"], [64, [1.8, 1.8], "inOut"]], alpha=leave)
        dice = random.Random(name)
        for i in range(60 if big else 26):
            a, far, start = dice.uniform(0, math.tau), dice.uniform(240, 640 if big else 420), 18 + dice.uniform(0, 34 if big else 4)
            cell = ("spark", "star", "dust")[i % 3]
            part = scene.add(cell, None, colours[i % len(colours)] if cell == "spark" else None, cell == "spark", scale=[[0, dice.uniform(0.4, 1)]], turn=[[0, 0], [start, 0], [start + 34, dice.uniform(-300, 300)]], alpha=[[0, 0], [start, 1, "hold"], [start + 22, 1], [start + 34, 0]])
            scene.keys[part["name"]]["at"] = [[0, [0, 0]], [start, [0, 0]], [start + 34, [far * math.cos(a), far * math.sin(a) - (60 if cell != "spark" else 0)], "out"]]
        scene.add("jackpot" if big else "won", at=(0, 300), scale=[[0, 2.6], [26, 2.6], [34, 0.94, "in"], [38, 1.08], [42, 1]], alpha=[[0, 0], [26, 0], [32, 1], [out, 1], [frames, 0]], turn=[[0, 4]])
        scene.clip(name, frames)
    return s
