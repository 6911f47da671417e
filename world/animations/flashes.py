"""The effects: hits, spells, words and rewards, each a handful of sparks on a stage."""
import math
import random

import shapes
from shapes import BANNER, BONUS, MARK_CELLS, NUMBER, SHINE, SLOTS, SPARKS, TOUCH
from stage import Stage, pop

TINT = {"fire": ("#ffb04a", "#ff5a2c"), "water": ("#b0ecff", "#3f9cf8"), "leaf": ("#d8ff9a", "#4fc05a"), "light": ("#fffbc0", "#ffd03c"), "dark": ("#e0a8ff", "#8a3ce0")}


class Flash(Stage):
    """Sparks over a moment; they are added one by one and share one animation."""

    def __init__(self, frames, name=""):
        super().__init__("sparks", SPARKS)
        self.frames, self.name, self.keys = frames, name, {}
        self.all = self.part("all")

    def spark(self, cell, start, end, at=(0, 0), size=1.0, color=None, add=True, **more):
        name = f"{cell}{len(self.keys)}"
        look = {"at": list(at)} | ({"color": color} if color else {}) | ({"add": True} if add else {})
        self.part(name, cell, self.all, **look)
        self.keys[name] = pop(start, end, at, size, **more)
        return self.keys[name]

    def ring(self, cell, count, start, end, reach, size=0.5, color=None, seed=1, spin=90, **more):
        """Sparks that fly to all sides."""
        dice = random.Random(seed)
        for i in range(count):
            a, far = math.tau * i / count + dice.uniform(-0.2, 0.2), reach * dice.uniform(0.7, 1.1)
            turn = (math.degrees(a) - 90, math.degrees(a) - 90 + (0 if cell in ("spark", "ray") else spin))
            self.spark(cell, start + dice.randrange(3), end, (20 * math.cos(a), 20 * math.sin(a)), size * dice.uniform(0.7, 1.2), color, move=(far * math.cos(a), far * math.sin(a)), turn=turn, **more)

    def __str__(self):
        if self.keys:
            self.clip(self.name, self.frames, **self.keys)
            self.keys = {}
        return super().__str__()


def hits():
    """The effects of a battle by name. They lie around the middle of the one that is hit."""
    f = Flash(22)
    f.spark("arc", 0, 12, size=1.6, color="#ffe0c0", turn=(40, -50), grow=1.2)
    f.spark("arc", 2, 16, size=1.1, turn=(30, -70), grow=1.3)
    f.spark("burst", 4, 12, size=0.9, color="#ffd08a", turn=(0, 30), grow=0.5)
    f.ring("spark", 9, 5, 20, 140, 0.8, "#fff0b0")
    yield "slash", f
    f = Flash(26)
    f.spark("burst", 1, 10, size=1.6, color="#ffb05a", turn=(0, 20), grow=0.5)
    f.spark("ring", 2, 20, (0, -110), 1.1, "#ffe0a0", grow=1.7, flat=0.36)
    f.ring("shard", 12, 3, 25, 160, 0.8, "#d8c0a8", add=False, spin=260)
    for x in (-90, 0, 90):
        f.spark("glow", 3, 24, (x, -110), 0.7, "#8a7060", add=False, move=(x * 0.5, 40), strong=0.6)
    yield "smash", f
    f = Flash(20)
    f.spark("beam", 0, 9, (-190, 0), 0.8, "#fff6d0", move=(80, 0), flat=0.7)
    f.spark("burst", 3, 12, size=1.1, color="#ffe08a", grow=0.4)
    f.spark("ring", 3, 15, (30, 0), 0.5, "#fff6d0", grow=2)
    f.ring("spark", 8, 4, 18, 130, 0.7, "#ffffff", 4)
    yield "pierce", f
    f = Flash(24)
    f.spark("arrow", 0, 10, (-290, 26), 1.1, add=False, move=(290, -20), grow=1)
    f.spark("burst", 8, 16, size=0.9, color="#e0ffb0", grow=0.4)
    f.ring("spark", 7, 8, 23, 120, 0.6, "#f0ffd0")
    yield "arrow", f
    f = Flash(22)
    f.spark("fist", 0, 8, (-110, -6), 1.2, add=False, move=(110, 6), grow=1.1)
    f.spark("burst", 4, 13, size=1.4, color="#fff0a0", turn=(0, 30), grow=0.5)
    f.spark("ring", 4, 16, size=0.7, color="#ffe9a0", grow=2)
    f.ring("star", 7, 5, 22, 140, 0.5, add=False, spin=180)
    yield "punch", f
    yield "simple_attack", strike()
    for name, spell in {"fire": fire, "water": water, "leaf": leaf, "light": light, "dark": dark}.items():
        f, (bright, deep) = Flash(40), TINT[name]
        f.spark("glow", 0, 38, size=1.9, color=deep, grow=1.3)
        spell(f, random.Random(name), bright, deep)
        yield name, f
    f = Flash(44)
    f.spark("glow", 0, 42, size=1.7, color="#9aff9a")
    f.spark("ring", 0, 36, (0, -120), 1, "#c0ffb0", grow=1.1, move=(0, 210), flat=0.34)
    f.ring("spark", 10, 8, 40, 120, 0.7, "#f0ffd0", 7)
    for i, x in enumerate((-80, 50, -20, 90, -50, 20)):
        f.spark("heart", 2 + i * 4, 24 + i * 4, (x, -90), 0.7, add=False, move=(0, 170))
    yield "heal", f
    f = Flash(40)
    f.spark("glow", 0, 38, size=1.6, color="#ffc060")
    for start in (0, 9):
        f.spark("ring", start, start + 28, (0, -120), 1, "#ffe9a0", grow=1.1, move=(0, 230), flat=0.34)
    for i, x in enumerate((-84, 0, 80, -40, 44)):
        f.spark("up", 2 + i * 4, 24 + i * 4, (x, -110), 1, "#ffe08a", move=(0, 190))
    yield "buff", f


def fire(f, dice, bright, deep):
    """A pillar that bursts out of the ground."""
    f.spark("ring", 0, 22, (0, -120), 1, bright, grow=1.9, flat=0.34)
    for x, size, start in ((-70, 1.3, 4), (72, 1.2, 6), (-30, 1.9, 5), (36, 1.8, 7), (0, 2.5, 8)):
        f.spark("flame", start, start + 24, (x, -110), size, add=False, move=(x * 0.2, 50), grow=1.05, turn=(-x * 0.1, x * 0.1))
    for _ in range(12):
        x, start = dice.uniform(-90, 90), dice.randrange(6, 20)
        f.spark("spark", start, start + 18, (x, -80), 0.5, "#ffd070", move=(dice.uniform(-50, 50), dice.uniform(140, 240)))


def water(f, dice, bright, deep):
    """A breaker that rolls over the one it hits and runs out on the ground."""
    f.part("breaker", "wave", f.all)
    f.keys["breaker"] = {
        "at": [[0, [-200, -124]], [10, [-10, -124], "out"], [26, [70, -124], "out"]],
        "scale": [[0, [0.7, 0.3]], [7, [1.45, 1.6], "out"], [12, [1.6, 1.5]], [26, [2.05, 0.13], "in"]],
        "alpha": [[0, 1], [18, 1], [26, 0]],
    }
    f.spark("ring", 10, 34, (0, -120), 1, bright, grow=1.9, flat=0.34)
    f.spark("burst", 9, 18, (0, -20), 1.1, bright, grow=0.5)
    for i in range(20):  # drops fly up and fall again, their points behind them
        name, start, size, x, up = f"drop{i}", dice.randrange(8, 14), dice.uniform(0.3, 0.65), dice.uniform(-250, 250), dice.uniform(120, 290)
        f.part(name, "drop", f.all)
        way = [(t, x * t, -90 + 4 * up * t * (1 - t)) for t in (0, 0.25, 0.5, 0.75, 1)]
        f.keys[name] = {
            "at": [[start + 22 * t, [px, py]] for t, px, py in way],
            "turn": [[start + 22 * t, math.degrees(math.atan2(4 * up * (1 - 2 * t), x)) + 90] for t, _, _ in way],
            "scale": [[0, size]], "alpha": [[0, 0], [start, 1, "hold"], [start + 16, 1], [start + 22, 0]],
        }


def leaf(f, dice, bright, deep):
    """Leaves that whirl around."""
    f.spark("ring", 0, 30, (0, -110), 1.1, bright, grow=1.2, move=(0, 190), flat=0.34)
    f.spark("ring", 8, 38, (0, -110), 0.8, bright, grow=1.2, move=(0, 190), flat=0.34)
    for i in range(14):
        start, high, first = i, -100 + i * 15, i * 2.1
        name = f"whirl{i}"
        f.part(name, "leaf", f.all)
        steps = range(7)
        at = [[start + step * 3.5, [140 * math.cos(first + step * 0.9), high + 9 * step + 34 * math.sin(first + step * 0.9)]] for step in steps]
        f.keys[name] = {"at": at, "turn": [[start, 0], [start + 21, 420]], "scale": [[0, 0.9]], "alpha": [[0, 0], [start + 0.1, 1, "hold"], [start + 16, 1], [start + 21, 0]]}
    f.spark("burst", 16, 27, size=1.1, color=bright, turn=(0, 40), grow=0.5)


def light(f, dice, bright, deep):
    """Rays that fall from the sky."""
    for x, start, wide in ((-80, 0, 0.5), (74, 3, 0.6), (0, 6, 1.5)):
        f.spark("beam", start, start + 18, (x, 430), 1.09, bright, turn=(-90, -90), grow=1.01, flat=wide)
        f.spark("ring", start + 4, start + 22, (x, -120), 0.3 + 0.5 * wide, bright, grow=1.8, flat=0.34)
    f.spark("burst", 9, 22, size=1.7, color="#fff6c0", turn=(0, 30), grow=0.5)
    f.ring("spark", 12, 10, 36, 170, 0.9, "#ffffff")


def dark(f, dice, bright, deep):
    """Night that closes in, and breaks."""
    f.spark("glow", 0, 30, size=1.5, color="#1c0838", add=False, grow=0.7)
    for i in range(9):
        a = math.tau * i / 9
        f.spark("moon", i % 3, 16 + i % 3, (200 * math.cos(a), 200 * math.sin(a)), 0.8, bright, move=(-180 * math.cos(a), -180 * math.sin(a)), turn=(0, 260), grow=0.6)
    f.spark("ring", 0, 16, size=2, color=deep, grow=0.2)
    f.spark("burst", 15, 27, size=1.8, color=bright, turn=(0, -40), grow=0.6)
    f.ring("shard", 10, 15, 37, 180, 0.9, deep, spin=300)


def strike():
    f = Flash(18)
    f.spark("arc", 0, 10, size=1.6, turn=(40, -60))
    f.spark("burst", 3, 12, size=1.3, color="#ffd08a", turn=(0, 30), grow=0.5)
    f.ring("spark", 8, 3, 17, 170, 0.9, "#fff0b0")
    return f


def beam():
    f = Flash(34, "beam")
    f.spark("beam", 0, 30, (-250, 0), 1.2, "#b0d8ff")
    f.spark("glow", 4, 30, (240, 0), 1.4, "#6ab0ff")
    return f


def critical():
    f = Flash(26, "critical")
    f.spark("burst", 0, 15, size=1.8, color="#ffb04a", turn=(0, 25), grow=0.5)
    f.ring("ray", 12, 0, 20, 80, 1.0, "#fff0a0")
    return f


def tap():
    """What answers a finger: a ring and a few sparks."""
    f = Flash(16, "tap")
    f.spark("ring", 0, 15, size=0.34, color="#ffe9b0", grow=1.9)
    f.spark("glow", 0, 12, size=0.5, color="#ffd88a")
    f.ring("spark", 6, 1, 15, 56, 0.34, "#fff6d0", 2)
    return f


def numbers(digits=True):
    """A word, and up to five digits that spring up one after the other; the animation's name is their count.

    Three of them are as wide as a tile of the battle's map, where neighbours are struck at once."""
    s = Stage("number", NUMBER)
    s.part("word", "word", at=[0, 78 if digits else 30])
    for i in range(5):
        s.part(f"digit{i}", f"digit{i}")
    for count in range(1, 6):
        keys = {"word": {"scale": [[0, 0.3], [6, 1, "back"], [34, 0.85]], "alpha": [[0, 1], [30, 1], [38, 0]]}}
        for i in range(5):
            x = ((count - 1) / 2 - i) * 40
            late = 1.5 * (count - 1 - i)
            keys[f"digit{i}"] = {"alpha": [[0, 0]]} if i >= count else {
                "at": [[0, [x, 0]], [late + 0.1, [x, 0]], [late + 5, [x, 46], "out"], [late + 10, [x, 10], "in"], [late + 13, [x, 18], "out"], [late + 16, [x, 10], "in"], [38, [x, 26]]],
                "scale": [[0, 0.4], [late + 5, 1.25, "out"], [late + 10, 0.88]], "alpha": [[0, 1], [30, 1], [38, 0]],
            }
        s.clip(str(count), 40, **keys)
    return s


def announcements():
    """Words that sweep over the screen; the last words of a battle stay."""
    s = Stage("words", BANNER | SHINE | TOUCH)
    for i in range(2):
        s.part(f"shine{i}", "shine", alpha=0, add=True)
    s.part("word", "03_battle_start")
    s.part("touch", "touch", at=[0, -150], alpha=0)
    for name in sorted(BANNER):
        keys = {"word": {"cell": [[0, name]], "scale": [[0, [1.6, 0.05]], [7, [1, 1], "back"], [42, [1, 1]], [50, [1.5, 0.05], "in"]], "alpha": [[0, 0], [5, 1], [44, 1], [50, 0]]}}
        if name in ("07_game_over", "08_quest_clear"):
            keys = {"word": {"cell": [[0, name]], "scale": [[0, 2.4], [12, 1, "in"], [18, 1.12, "out"], [24, 1.06], [34, 1.06], [66, 1.11, "inOut"], [99, 1.06, "inOut"]], "alpha": [[0, 0], [10, 1]]}}
            keys["touch"] = {"alpha": [[0, 0], [34, 0], [66, 1, "out"], [99, 0, "in"]]}
        if name == "08_quest_clear":  # twelve rays look the same again after each 30 degrees, so that frames 34 to 99 repeat without a seam
            for i, way in enumerate((1, -1)):
                keys[f"shine{i}"] = {"alpha": [[0, 0], [12, 0], [18, 0.4, "out"]], "scale": [[0, 1], [12, 1], [24, 3.2 + i, "out"]], "turn": [[0, -16 * way], [34, 0], [99, 30 * way]]}
        # Only the condition of a victory has to be read; the turns must not hold the player up.
        s.clip(name, 100 if "touch" in keys else 52, fps=45 if name[:2] in ("03", "04", "05") else 30, **keys)
    return s


def level_up():
    """Light that streams upwards; frames 15 to 40 repeat while a unit is fed."""
    f = Flash(60, "lvup")
    f.part("floor", "glow", f.all, at=[0, -240], scale=[4, 1.2], color="#ffc860", add=True)
    f.keys["floor"] = {"alpha": [[0, 0], [12, 0.8], [45, 0.8], [60, 0]]}
    dice = random.Random(3)
    for i in range(26):
        name, x, start = f"rise{i}", dice.uniform(-260, 260), dice.uniform(0, 25)
        f.part(name, dice.choice(("spark", "spark", "ray")), f.all, at=[x, -260], add=True, color=dice.choice(("#fff0b0", "#ffd070", "#ffffff")))
        # the same picture at frame 15 and 40, so that the repeat has no seam
        y = lambda frame: -260 + ((frame - start) % 25) / 25 * 640
        turn = 15 + (start - 15) % 25
        f.keys[name] = {"at": [[0, [x, y(15) - 15 / 25 * 640]], [15, [x, y(15)]], [turn, [x, 380]], [turn + 0.1, [x, -260], "hold"], [40.2, [x, y(40)]], [60, [x, y(40) + 500]]], "alpha": [[0, 0], [10, 0.9], [46, 0.9], [60, 0]], "scale": [[0, dice.uniform(0.5, 1.1)]]}
    return f


def level_burst():
    f = Flash(36, "lvup2")
    f.spark("glow", 0, 34, size=3.4, color="#ffd070")
    f.spark("ring", 0, 24, size=1.2, color="#fff0b0", grow=2.6)
    f.ring("ray", 14, 0, 28, 160, 1.5, "#fff0b0")
    f.ring("star", 9, 2, 34, 330, 0.8, add=False, spin=300)
    return f


def mark(name, mirrored):
    s = Stage("marks", MARK_CELLS)
    s.part("mark", name, scale=[-1, 1] if mirrored else 1)
    k = -1 if mirrored else 1
    s.clip(name, 50, mark={"scale": [[0, [0.2 * k, 0.2]], [7, [1.3 * k, 1.3], "back"], [40, [1.25 * k, 1.25]], [50, [1.3 * k, 1.3]]], "turn": [[0, 0], [12, 9 * k], [20, -7 * k, "inOut"], [28, 6 * k, "inOut"], [36, 0, "inOut"]], "alpha": [[0, 1], [40, 1], [50, 0]], "at": [[0, [0, 0]], [10, [0, 14], "out"], [50, [0, 20]]]})
    return s


def floating(frames=180, count=16, wide=700, high=1300, seed=4, columns=(0,)):
    """Lanterns that rise for ever, so many around each column's middle: each ends where it began."""
    f = Flash(frames, "float")
    dice = random.Random(seed)
    for i in range(count * len(columns)):
        name, x, start, size = f"up{i}", columns[i // count] + dice.uniform(-wide / 2, wide / 2), dice.uniform(0.1, 0.9) * frames, dice.uniform(0.25, 0.7)
        cell = dice.choice(("lantern", "lantern", "spark"))
        f.part(name, cell, f.all, scale=size, **({"add": True} if cell == "spark" else {}))
        low, top = -high / 2, high / 2
        middle = low + (top - low) * (1 - start / frames)
        f.keys[name] = {"at": [[0, [x, middle]], [start, [x + dice.uniform(-40, 40), top]], [start + 0.1, [x, low], "hold"], [frames, [x, middle]]], "alpha": [[0, 0.9], [start - 0.05, 0], [start + 12 if start + 12 < frames else frames - 0.01, 0.9], [frames, 0.9]] if start > 1 else [[0, 0.9]]}
    return f


def evening(frames=180):
    """Home at nightfall: the beam sweeps, the sea glitters, windows flicker. It lies over the background of the same name."""
    f, dice = floating(frames), random.Random(12)
    breathe = lambda low, high, turns: [[frames * i / (2 * turns), high if i % 2 else low, "inOut"] for i in range(2 * turns + 1)]
    for way in (1, -1):  # the lamp turns, and with it a beam on each side
        name = f"beam{way}"
        f.part(name, "beam", f.all, at=[205, 298], add=True, color="#ffe9b0")
        f.keys[name] = {"scale": [[at, [1.3 * way * math.cos(math.tau * at / frames), 2.6]] for at in range(0, frames + 1, 15)], "alpha": breathe(0.34, 0.1, 2)}
    f.part("lamp", "glow", f.all, at=[205, 298], add=True, color="#fff0c0")
    f.keys["lamp"] = {"scale": breathe(0.7, 1.3, 2), "alpha": [[0, 0.5]]}
    for i in range(26):
        start, name = dice.uniform(2, frames - 34), f"glint{i}"
        f.part(name, "spark", f.all, at=[dice.uniform(-370, 60), dice.uniform(-250, -96)], add=True, color="#ffe0b8", alpha=0)
        f.keys[name] = {"scale": [[0, [dice.uniform(0.5, 1), 0.2]]], "alpha": [[0, 0], [start, 0], [start + 10, 0.95], [start + 30, 0]]}
    for i, (x, y) in enumerate(((-290, -349), (-200, -349), (290, -27), (337, -27))):
        f.part(f"window{i}", "glow", f.all, at=[x, y], add=True, color="#ffc060")
        f.keys[f"window{i}"] = {"scale": [[0, 0.55]], "alpha": [[at, 0.35 if at in (0, frames) else dice.uniform(0.2, 0.7)] for at in range(0, frames + 1, 12)]}
    return f


def backdrop(image, front=False):
    """The place behind two fighters, or the grass before them. They stand 450 pixels below the middle, 880 apart.
    Wide screens show more of it on both sides, every other copy mirrored."""
    s = Stage(image, {"all": (0, 0, 900, 300, 450, 0) if front else (0, 0, 900, 1150, 450, 575)})
    place = s.part("all", "all", at=[0, -640 if front else 0], scale=2)
    for i in (-2, -1, 1, 2):
        s.part(f"copy{i}", "all", place, at=[899 * i, 0], scale=[-1 if i % 2 else 1, 1])
    s.clip("01_wait", 150, all={"at": [[0, [0, -640]], [75, [12, -646], "inOut"], [150, [0, -640], "inOut"]]} if front else {"scale": [[0, 2], [75, 2.03, "inOut"], [150, 2, "inOut"]]})
    return s


# --- the login bonus --------------------------------------------------------------------------------------


def bonus_day(days=7):
    """One animation a day: the board comes, the days before are stamped, and the stamp of today falls."""
    s = Stage("bonus", BONUS)
    board = s.part("board", "board", at=[0, 20])
    for i, (x, y) in enumerate(SLOTS):
        s.part(f"item{i}", f"item{i}", board, at=[x, y - 8], scale=0.95)
    for i, (x, y) in enumerate(SLOTS):
        s.part(f"stamp{i}", "stamp", board, at=[x, y - 6], scale=0.62)
    for day in range(days):
        keys = {"board": {"at": [[0, [0, 1200]], [22, [0, 20], "back"]]}}
        for i in range(days):
            if i > day:
                keys[f"stamp{i}"] = {"alpha": [[0, 0]]}
        keys[f"stamp{day}"] = {"alpha": [[0, 0], [50, 0], [56, 1]], "scale": [[0, 2.6], [50, 2.6], [62, 0.56, "in"], [68, 0.66, "out"], [74, 0.62]], "turn": [[0, 30], [50, 30], [62, 0, "in"]]}
        keys[f"item{day}"] = {"scale": [[0, 0.95], [62, 0.95], [66, 1.2, "out"], [76, 0.95, "inOut"], [90, 1.05, "inOut"], [104, 0.95, "inOut"]]}
        s.clip(f"day{day + 1}", 120, fps=60, **keys)  # the stamp falls with its sound, after a second
    return s


def bonus_card(which):
    s = Stage("bonus", BONUS)
    s.part("rays", "ray", scale=2.4, add=True)
    card = s.part("card", which)
    s.part("item", f"{which}_item", card, at=[0, -14], scale=1.05)
    s.part("touch", "touch", at=[0, -470])
    s.clip(which, 120, card={"scale": [[0, 0.1], [14, 1, "back"]], "alpha": [[0, 0], [8, 1]]}, item={"scale": [[0, 0.6], [10, 0.6], [22, 1.05, "back"]]}, rays={"turn": [[0, 0], [120, 40]], "alpha": [[0, 0], [20, 0.7]]}, touch={"alpha": [[0, 0], [30, 0], [50, 1]]})
    return s


def bonus_stamp():
    s = Stage("bonus", BONUS)
    s.part("stamp", "stamp")
    s.clip("stamp", 120, stamp={"scale": [[0, 2.4], [10, 0.9, "in"], [16, 1]], "alpha": [[0, 0], [6, 1]]})
    return s
