"""The sheets of small shapes that effects are made of. White ones take on any colour."""
import math

import figures
import icons
import portraits
import scenery
from arms import ink
from interface import title
from signs import SYMBOLS
from svg import ELEMENTS, GOLD, INK, Sheet, diamond, mix, plate, star

SPARKS = {  # on a sheet of 768 × 512: left, top, width, height and the joint
    "glow": (0, 0, 192, 192, 96, 96), "ring": (192, 0, 192, 192, 96, 96), "burst": (384, 0, 192, 192, 96, 96), "arc": (576, 0, 192, 192, 96, 96),
    "spark": (0, 192, 64, 96, 32, 48), "flame": (64, 192, 96, 128, 48, 110), "drop": (160, 192, 64, 96, 32, 48), "leaf": (224, 192, 96, 64, 48, 32),
    "ray": (320, 192, 32, 192, 16, 186), "moon": (352, 192, 96, 96, 48, 48), "heart": (448, 192, 96, 96, 48, 48), "arrow": (544, 192, 192, 48, 160, 24),
    "up": (544, 240, 64, 80, 32, 40), "shard": (608, 240, 64, 80, 32, 40), "fist": (672, 240, 96, 96, 48, 48), "star": (0, 320, 96, 96, 48, 48),
    "lantern": (96, 320, 96, 128, 48, 64), "wave": (512, 336, 256, 176, 128, 155), "beam": (0, 448, 512, 48, 8, 24),
}


def sparks():
    s = Sheet(768, 512)

    def at(name, draw):
        left, top, _, _, x, y = SPARKS[name]
        with s.group(f"translate({left + x} {top + y})"):
            draw()

    white = lambda *stops: s.glow(*[(p, "#ffffff", o) for p, o in stops])
    at("glow", lambda: s.circle(0, 0, 95, white((0, 1), (0.2, 0.7), (0.5, 0.2), (1, 0))))
    at("ring", lambda: (s.circle(0, 0, 84, "none", stroke="#ffffff", stroke_width=9), s.circle(0, 0, 84, white((0.6, 0), (1, 0.35)))))
    at("burst", lambda: (s.path(star(0, 0, 92, 0.34, 9), "#ffffff"), s.circle(0, 0, 60, white((0, 1), (1, 0)))))
    at("arc", lambda: s.path("M-86 58C-70 -40 10 -92 90 -74C30 -62 -30 -24 -86 58Z", s.gradient((0, "#ffffff", 0.2), (0.5, "#ffffff", 1), (1, "#ffffff", 0.9), angle=-30)))
    at("spark", lambda: s.path(diamond(0, 0, 24, 46), "#ffffff"))
    at("flame", lambda: s.path("M4 -106Q46 -40 38 -14Q28 14 0 14Q-30 14 -38 -16Q-40 -40 -18 -62Q-16 -40 -6 -38Q-14 -70 4 -106Z", s.gradient("#fffbd0", "#ffc23c", "#f0502a")))
    at("drop", lambda: (s.path("M0 -44Q26 -4 24 14Q20 38 0 38Q-20 38 -24 14Q-26 -4 0 -44Z", s.gradient("#e8fbff", "#5fc0f8", "#2f78d8")), s.path("M-12 14Q-12 2 -4 -10", stroke="#ffffff", stroke_width=6, stroke_linecap="round")))
    at("leaf", lambda: (s.path("M-44 10Q-20 -34 44 -22Q30 30 -44 10Z", s.gradient("#d8f8a0", "#5fc060", "#2f8048")), s.path("M-40 8Q0 0 36 -18", stroke="#2f8048", stroke_width=4)))
    at("ray", lambda: s.path("M0 0L-15 -184L15 -184Z", s.gradient((0, "#ffffff", 0), (1, "#ffffff", 0.9))))
    at("moon", lambda: s.path("M14 -42Q-38 -38 -38 4Q-34 44 8 42Q32 40 40 18Q8 24 0 2Q-4 -24 14 -42Z", "#ffffff"))
    at("heart", lambda: s.path("M0 42Q-52 4 -42 -22Q-28 -46 0 -20Q28 -46 42 -22Q52 4 0 42Z", s.gradient("#ffd0e0", "#f0608c")))
    at("arrow", lambda: (s.path("M-150 0L10 0", stroke="#8a5a3c", stroke_width=7), s.path("M6 -14L30 0L6 14Z", "#e8f0ff", stroke=INK, stroke_width=3), s.path("M-156 -14L-130 -14L-116 0L-130 14L-156 14L-144 0Z", "#8fe08a", stroke=INK, stroke_width=3)))
    at("up", lambda: s.path("M0 -36L28 0L12 0L12 34L-12 34L-12 0L-28 0Z", "#ffffff"))
    at("shard", lambda: s.path("M0 -38L20 -4L6 38L-18 6Z", "#ffffff"))
    at("fist", lambda: (
        ink(s, [("M-40 -16L-20 -20L-20 22L-40 18Z", s.gradient("#ff9a6a", "#c8402f")), *[(f"M-18 {y - 9}Q-18 {y - 10} 22 {y - 10}Q40 {y - 8} 40 {y}Q40 {y + 8} 22 {y + 10}L-18 {y + 10}Z", s.gradient("#fff0dc", "#f0b890")) for y in (-22, -4, 14)], ("M-14 18Q6 10 20 20Q24 34 6 36L-14 34Z", s.gradient("#fff0dc", "#f0b890"))], 3.5)))
    at("star", lambda: s.path(star(0, 0, 44, 0.5), s.gradient("#fffbd0", "#ffc63e"), stroke="#ffffff", stroke_width=3))
    at("lantern", lambda: scenery.lantern(s, 0, -6, 0.72, light=64))
    at("wave", lambda: breaker(s))
    at("beam", lambda: s.rect(0, -22, 500, 44, 22, s.gradient((0, "#ffffff", 0), (0.5, "#ffffff", 1), (1, "#ffffff", 0))))
    return s


def breaker(s):
    """A wave that curls over to the right and runs out on the ground."""
    s.path("M-116 9C-85 -4 -64 -39 -42 -81C-20 -125 22 -153 61 -140C96 -129 107 -96 90 -72C85 -92 70 -101 52 -96C28 -88 20 -61 33 -37C44 -17 77 2 116 7C88 18 55 13 37 18C9 24 -9 13 -37 18C-64 22 -88 17 -116 9Z", s.gradient("#dff8ff", "#6cc6f8", "#2f80dc"))
    s.path("M90 -72C85 -92 70 -101 52 -96C28 -88 20 -61 33 -37C44 -17 77 2 116 7C64 7 9 0 2 -46C-4 -86 28 -116 61 -112C83 -109 94 -90 90 -72Z", s.gradient("#3f98e8", "#1f5cb8"))
    for d in ("M-85 2C-53 -15 -40 -55 -22 -88C-6 -116 22 -131 52 -129", "M-53 7C-29 -9 -24 -46 -9 -75C0 -94 13 -107 31 -112", "M-20 9C-9 0 -11 -24 -7 -40"):
        s.path(d, stroke="#ffffff", stroke_width=5, stroke_linecap="round", opacity=0.75)
    crest = ((-37, -90, 6), (-28, -105, 9), (-11, -121, 11), (11, -134, 13), (35, -140, 14), (59, -136, 16), (81, -123, 16), (94, -103, 13), (95, -85, 9), (88, -72, 6))
    foot = ((-105, 6, 6), (-90, 5, 10), (-72, 2, 13), (-50, 5, 13), (-28, 0, 16), (-4, 4, 14), (18, 0, 17), (42, 4, 14), (63, 2, 14), (83, 4, 11), (99, 6, 8))
    for shift, colour in ((4, "#b4e2fa"), (0, "#ffffff")):  # foam, and its shade
        for x, y, r in crest + foot:
            s.circle(x, y + shift, r, colour)


# --- words of the battle: rows of 1024 × 128 ------------------------------------------------------------

WORDS = {"03_battle_start": ("戦闘開始", "fire"), "04_player_turn": ("味方のターン", "aqua"), "05_enemy_turn": ("敵のターン", "dark"), "07_game_over": ("灯が消えた…", "dark"), "08_quest_clear": ("クエストクリア！", "light")}
CONDITIONS = {"02": "100000", "10": "120000"} | {str(i): f"1100{i - 9:02}" for i in range(13, 20)}  # the banner of each win condition
BANNER = {name: (0, i * 128, 1024, 128, 512, 64) for i, name in enumerate([*WORDS, *(f"{number}_victory_condion" for number in CONDITIONS)])}
SHINE = {"shine": (0, 1792, 256, 256, 128, 128)}
TOUCH = {"touch": (300, 1800, 480, 60, 240, 30)}


def ask_for_touch(s, cell):
    """What waits for a finger says so."""
    left, top, width, height = cell[:4]
    s.rect(left, top, width, height, 0, s.gradient((0, INK, 0), (0.25, INK, 0.7), (0.75, INK, 0.7), (1, INK, 0), angle=0))
    s.text("タップしてすすむ", left + width / 2, top + height - 16, 34, "#fffdf0", INK, 9)


def banners(names):
    s = Sheet(1024, 2048)
    rows = [*WORDS.values(), *((names.get(id, "敵の大将を倒す"), "light") for id in CONDITIONS.values())]
    for i, (text, kind) in enumerate(rows):
        c = ELEMENTS[kind]
        with s.group(f"translate(0 {i * 128})"):
            s.rect(0, 16, 1024, 96, 0, s.gradient((0, c[2], 0), (0.2, c[2], 0.92), (0.5, mix(c[1], c[2], 0.4), 0.95), (0.8, c[2], 0.92), (1, c[2], 0), angle=0))
            for y in (16, 109):
                s.rect(0, y, 1024, 3, 0, s.gradient((0, GOLD[0], 0), (0.3, GOLD[0]), (0.7, GOLD[0]), (1, GOLD[0], 0), angle=0))
            white, ink_ = s.gradient("#ffffff", c[0], mix(c[0], c[1], 0.5)), mix(c[2], INK, 0.6)
            if i < len(WORDS):
                s.text(text, 512, 90, 72, white, ink_, 14)
            else:
                s.text("勝利条件", 512, 42, 25, "#fffdf0", ink_, 8)
                s.text(text, 512, 98, min(52, 660 / len(text)), white, ink_, 12)
    s.path(star(128, 1920, 126, 0.42, 12), s.glow((0, "#ffffff", 0.9), (0.5, "#ffe08a", 0.5), (1, "#ffb03c", 0), at=(128, 1920, 126)))
    ask_for_touch(s, TOUCH["touch"])
    return s


# --- damage numbers: five cells for digits, and a word below --------------------------------------------

DIGIT = (64, 80)
HITS = {  # label: its word and the colours of word and digits
    "damage": ("", ("#ffffff", "#ffe9d0", "#f0b890")), "heal": ("", ("#f8ffd8", "#9fe86a", "#3fa553")), "critical": ("CRITICAL!", ("#fffbd0", "#ffc63e", "#f0602a")),
    "weak": ("WEAK!", ("#ffe8c0", "#ff8a4a", "#d8303a")), "resist": ("RESIST", ("#e0f0ff", "#9ab8e8", "#5f78b8")), "miss": ("MISS", ("#ffffff", "#d8e0f4", "#8f9cc0")),
    "guard": ("GUARD", ("#f0fbff", "#8fd0f8", "#3f78d0")), "guardbreak": ("GUARD BREAK!", ("#ffe9f4", "#f08ac8", "#a83a9c")),
}
NUMBER = {f"digit{i}": (4 + 64 * i, 4, 64, 80, 32, 40) for i in range(5)} | {"word": (0, 96, 512, 80, 256, 40)}


def digit(kind, number):
    s = Sheet(*DIGIT)
    s.text(str(number), 32, 65, 74, s.gradient(*HITS[kind][1]), INK, 10, font="M PLUS 1", weight=900)
    return s


def number_base(kind):
    s = Sheet(512, 256)
    if HITS[kind][0]:
        s.text(HITS[kind][0], 256, 152, 52, s.gradient(*HITS[kind][1]), INK, 10, font="M PLUS 1", weight=900)
    return s


# --- marks of feeling: cells of 128 ---------------------------------------------------------------------

MARKS = ("angry", "annoy", "anxiety", "eerie", "exclamation", "flowers", "heart", "magic", "notes", "notes02", "notice", "question", "shine", "silence", "surprise", "sweat", "unclear", "unifla", "upset")
MARK_CELLS = {name: (i % 5 * 128, i // 5 * 128, 128, 128, 64, 64) for i, name in enumerate(MARKS)}


def marks():
    s = Sheet(640, 512)
    red, blue, gold, dim = ("#ffb0a0", "#e8402f"), ("#d8f4ff", "#4a9cf0"), ("#fff6b0", "#ffb43c"), ("#d8c8f0", "#6a4a9c")
    note = lambda x, y: f"M{x} {y - 44}L{x + 34} {y - 52}L{x + 34} {y - 38}L{x + 8} {y - 32}L{x + 8} {y + 14}A15 12 0 1 1 {x} {y + 4}Z"
    wave = lambda y: f"M-42 {y}q14 -18 28 0t28 0t28 0l0 10q-14 -18 -28 0t-28 0t-28 0Z"
    drop = "M0 -44Q28 -4 26 14Q22 40 0 40Q-22 40 -26 14Q-28 -4 0 -44Z"
    drawn = {
        "angry": ([("M-10 -44L4 -44Q2 -14 -14 -8Q-34 0 -46 -4L-46 -18Q-12 -14 -10 -44Z"), ("M14 -44L28 -44Q28 -16 48 -16L48 -2Q14 -4 14 -44Z"), ("M-46 10Q-12 8 -12 46L-26 46Q-26 24 -46 24Z"), ("M14 46Q12 12 48 10L48 24Q28 24 28 46Z")], red),
        "annoy": ([wave(-26), wave(0), wave(26)], dim), "anxiety": (["M-34 -44L-26 -44L-26 24L-34 24ZM-4 -44L4 -44L4 44L-4 44ZM26 -44L34 -44L34 14L26 14Z"], blue),
        "eerie": (["M-36 40Q-44 -44 0 -44Q44 -44 36 40L18 26L0 40L-18 26Z"], dim), "exclamation": (["M-13 -48L13 -48L8 14L-8 14Z", "M-11 24L11 24L11 46L-11 46Z"], red),
        "flowers": ([star(-18, -10, 34, 0.6, 6), star(26, 22, 24, 0.6, 6)], ("#ffe0f0", "#ff7ab0")), "heart": (["M0 42Q-52 4 -42 -22Q-28 -46 0 -20Q28 -46 42 -22Q52 4 0 42Z"], ("#ffd0e0", "#f0508c")),
        "magic": ([star(0, 0, 46, 0.42, 6), diamond(38, -36, 10, 16)], ("#f0d8ff", "#a04cf0")), "notes": ([note(-14, 16)], gold), "notes02": ([note(-28, 22), note(14, 4)], ("#d8ffd0", "#4fb868")),
        "notice": (["M-46 -16L-34 -26L-18 -4L-28 4Z", "M-8 -46L8 -46L6 -14L-6 -14Z", "M46 -16L34 -26L18 -4L28 4Z"], gold), "question": (["M-30 -20Q-30 -48 0 -48Q32 -46 32 -18Q32 0 10 8L10 18L-10 18L-10 -2Q14 -8 12 -20Q8 -30 0 -30Q-10 -30 -11 -18Z", "M-11 26L11 26L11 46L-11 46Z"], blue),
        "shine": ([diamond(-8, 4, 28, 44), diamond(34, -30, 12, 20), diamond(30, 32, 9, 15)], gold), "silence": (["M-44 -8h20v20h-20Z", "M-10 -8h20v20h-20Z", "M24 -8h20v20h-20Z"], ("#ffffff", "#a8a8c0")),
        "surprise": ([star(0, 0, 48, 0.6, 10)], ("#fff6b0", "#ff7a3c")), "sweat": ([drop], blue), "unclear": (["M-40 6Q-44 -34 0 -34Q44 -34 40 6Q36 34 0 32Q-40 34 -40 6Z"], ("#f0f0f8", "#9a9ab8")),
        "unifla": ([SYMBOLS["fire"]], ("#fff6b0", "#ff7a3c")), "upset": (["M-40 -30L-8 -44L-16 -14L20 -28L-4 14L36 4L-24 46L-12 12L-44 20L-24 -8Z"], dim),
    }
    for name, (shapes, colours) in drawn.items():
        left, top, _, _, x, y = MARK_CELLS[name]
        with s.group(f"translate({left + x} {top + y}) scale(1.1)"):
            ink(s, [(d, s.gradient(*colours)) for d in shapes], 5)
    return s


# --- the login bonus: icons are copied into the row from y 1032, today's and tomorrow's below it ----------

BONUS = {
    "board": (0, 0, 680, 860, 340, 430), "today": (700, 0, 560, 420, 280, 210), "next": (700, 440, 560, 420, 280, 210), "stamp": (1290, 0, 200, 200, 100, 100),
    "ray": (1290, 220, 400, 400, 200, 200), "touch": (1290, 640, 480, 60, 240, 30), "today_item": (1750, 1150, 116, 116, 58, 58), "next_item": (1875, 1150, 116, 116, 58, 58),
} | {f"item{i}": (4 + i * 125, 1032, 116, 116, 58, 58) for i in range(7)}
SLOTS = [(-216, 152), (-72, 152), (72, 152), (216, 152), (-144, -32), (0, -32), (144, -32)]  # from the board's middle, y upwards


def bonus(name):
    s = Sheet(2048, 2048)
    with s.group("translate(340 430)"):
        plate(s, -332, -350, 664, 770, 34, ("#5d4335", "#43302a", "#2e2023"), 5)
        s.rect(-306, -276, 612, 440, 22, s.gradient("#fff4dc", "#ecd4a8"), stroke=INK, stroke_width=4)
        with s.group("translate(-294 -425) scale(1.4)"):
            title(s, name)
        for i, (x, y) in enumerate(SLOTS):
            s.rect(x - 64, -y - 84, 128, 158, 16, s.gradient("#e8c890", "#c89a5c") if i < 6 else s.gradient("#ffe08a", "#f0963c"), stroke="#8a5a3c", stroke_width=4)
            s.text(f"{i + 1}日目", x, -y - 60, 21, "#fffdf0", "#7a4a2c", 5)
        for k, x in ((0.34, -212), (0.34, 222)):
            with s.group(f"translate({x} 396) scale({k})"):
                portraits.stand(s, figures.PEOPLE["0000000010" if x < 0 else "1112000110"], "happy")
        s.text("毎日灯をともして", -9, 268, 26, "#ffe9b8", INK, 7)
        s.text("報酬を受け取ろう！", -9, 310, 26, "#ffe9b8", INK, 7)
    for y, words, colours in ((210, "本日の報酬", ("#f0b458", "#b8602c", "#6f2f24")), (650, "明日の報酬", ("#6570bd", "#3f478f", "#1f2355"))):
        with s.group(f"translate(980 {y})"):
            plate(s, -270, -160, 540, 350, 30, colours, 5, 0.3)
            with s.group("translate(-210 -204)"):
                title(s, words)
            s.circle(0, 14, 130, s.glow((0, "#fff6d0", 0.9), (1, "#fff6d0", 0)))
            s.rect(-72, -58, 144, 144, 22, "#fff4dc", stroke=INK, stroke_width=4)
            s.text("プレゼントに送りました" if y == 210 else "また明日もともしに来てね", 0, 146, 30, "#fff6e4", INK, 7)
    with s.group("translate(1390 100) rotate(-14)"):
        s.circle(0, 0, 86, "none", stroke="#d8303a", stroke_width=12)
        s.text("受取", 0, 24, 66, "#d8303a", weight=900)
    for i in range(12):
        a = math.radians(i * 30)
        s.path(f"M1490 420L{1490 + 198 * math.cos(a - 0.1):.0f} {420 + 198 * math.sin(a - 0.1):.0f}L{1490 + 198 * math.cos(a + 0.1):.0f} {420 + 198 * math.sin(a + 0.1):.0f}Z", s.glow((0, "#fff6c0", 0.8), (1, "#fff6c0", 0), at=(1490, 420, 198)))
    ask_for_touch(s, BONUS["touch"])
    return s
