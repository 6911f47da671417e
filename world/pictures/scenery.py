"""Places: skies, seas, cliffs, houses and lanterns, and the backgrounds composed of them."""
import math
import random

import arms
import figures
import portraits
from arms import ink
from signs import SYMBOLS, element
from svg import ELEMENTS, GOLD, INK, Sheet, diamond, mix, shadow, star

NIGHT = ((0, "#0f1338"), (0.45, "#2a2f74"), (0.75, "#6a4a94"), (1, "#d9806a"))
DUSK = ((0, "#1c2058"), (0.35, "#4a3f8c"), (0.62, "#a85a86"), (0.82, "#f0915e"), (1, "#ffd08a"))
DAWN = ((0, "#5a78c8"), (0.35, "#a8b8e8"), (0.6, "#ffd9c0"), (0.8, "#ffe9b0"), (1, "#fffbe0"))
DEEP = ((0, "#0c0f2c"), (0.5, "#1e2358"), (1, "#3a3a7c"))


def sky(s, w, h, colours=DUSK, stars=90, seed=1):
    s.rect(0, 0, w, h, 0, s.gradient(*colours))
    dice = random.Random(seed)
    for _ in range(stars):
        x, y = dice.uniform(0, w), dice.uniform(0, h * 0.6) ** 1.0
        r = dice.choice((1, 1, 1.4, 1.8, 2.4))
        s.circle(x, y, r, "#fff6dc", opacity=round(dice.uniform(0.25, 0.9) * (1 - y / h), 2))
    for _ in range(stars // 12):
        x, y, r = dice.uniform(0, w), dice.uniform(0, h * 0.45), dice.uniform(5, 10)
        s.path(diamond(x, y, r * 0.7, r), "#fffbe6", opacity=0.85)


def halo(s, x, y, r, colour="#ffd88a", strength=0.8):
    s.circle(x, y, r, s.glow((0, colour, strength), (0.25, colour, strength * 0.45), (0.6, colour, strength * 0.12), (1, colour, 0)))


def moon(s, x, y, r):
    halo(s, x, y, r * 4, "#cfd8ff", 0.5)
    face_of_the_moon(s, x, y, r)


def face_of_the_moon(s, x, y, r):
    s.circle(x, y, r, s.glow("#fffdf0", "#fff0c4", "#e8cfa0", centre=(0.4, 0.35), radius=0.7))
    for dx, dy, k in ((-0.3, -0.2, 0.2), (0.3, 0.25, 0.15), (0.05, 0.5, 0.1), (0.35, -0.35, 0.09)):
        s.circle(x + dx * r, y + dy * r, r * k, "#d9bc8c", opacity=0.45)


def cloud(s, x, y, k, light="#ffd9c0", dark="#8c5c94", opacity=0.9):
    d = "M-150 30C-190 30 -190 -14 -150 -14C-150 -50 -100 -62 -76 -38C-56 -84 20 -84 36 -40C70 -62 116 -44 112 -10C158 -14 166 30 126 30Z"
    with s.group(f"translate({x:.0f} {y:.0f}) scale({k})", opacity=opacity):
        s.path(d, s.gradient(light, mix(light, dark, 0.45), dark))


def sea(s, w, top, bottom, colours=("#e88f6c", "#5a4a94", "#1f2a66"), glitter=None, seed=3):
    s.rect(0, top, w, bottom - top, 0, s.gradient(*colours))
    dice = random.Random(seed)
    for _ in range(int((bottom - top) / 3.4)):
        y = top + (bottom - top) * dice.random() ** 1.4
        near = (y - top) / (bottom - top)
        long = 20 + 110 * near * dice.random()
        x = dice.uniform(-40, w) if glitter is None or dice.random() < 0.45 else dice.gauss(glitter, 20 + 90 * near) - long / 2
        s.rect(x, y, long, 1.5 + 2.5 * near, 2, "#ffe4b8", opacity=round(dice.uniform(0.12, 0.5), 2))


def ridge(s, w, y, high, fill, seed, steps=9, bottom=1400):
    """A line of rounded hills from side to side, down to the bottom."""
    dice = random.Random(seed)
    d, x, step = f"M0 {bottom}L0 {y}", 0, w / steps
    for _ in range(steps):
        top = y - dice.uniform(0.2, 1) * high
        d += f"Q{x + step / 2:.0f} {top:.0f} {x + step:.0f} {y + dice.uniform(-0.2, 0.2) * high:.0f}"
        x += step
    s.path(d + f"L{w} {bottom}Z", fill)


def rock(s, d, light="#8d6f86", dark="#3c2f5a"):
    s.path(d, s.gradient(light, dark), stroke="#2a2044", stroke_width=5, stroke_linejoin="round")


def lighthouse(s, x, y, k=1.0, lit="#ffe08a", beam=True):
    """Without a colour in `lit` its lamp is out."""
    beam = beam and lit
    with s.group(f"translate({x:.0f} {y:.0f}) scale({k})"):
        if beam:
            s.path("M0 -386L-620 -520L-620 -300Z", s.gradient((0, lit, 0), (1, lit, 0.62), angle=0))
            s.path("M0 -386L620 -470L620 -270Z", s.gradient((0, lit, 0.62), (1, lit, 0), angle=0))
        shapes = [
            ("M-58 0L-38 -330L38 -330L58 0Z", s.gradient("#fff6e4", "#e8cdb4", "#8c6c8c", angle=0)),
            ("M-52 -340L52 -340L46 -322L-46 -322Z", s.gradient(*GOLD)),
            ("M-30 -410L30 -410L34 -340L-34 -340Z", s.gradient("#fffdf0", lit, "#f0963c") if lit else s.gradient("#6c6c94", "#34345c")),
            ("M-44 -408L0 -470L44 -408Z", s.gradient("#ff8a66", "#b8343a", "#6f1d30", angle=20)),
        ]
        ink(s, shapes, 4)
        for y0, a, b in ((-60, 54, 51), (-150, 49, 46), (-240, 43, 40)):
            s.path(f"M{-a} {y0}L{a} {y0}L{b} {y0 - 42}L{-b} {y0 - 42}Z", s.gradient("#e86a54", "#b8343a", "#6a2040", angle=0))
        s.path("M-10 -408L-11 -340M10 -408L11 -340", stroke="#8d5f2a", stroke_width=4)
        for y0 in (-104, -196, -286):
            s.path(f"M-9 {y0}L-9 {y0 - 18}Q0 {y0 - 30} 9 {y0 - 18}L9 {y0}Z", "#ffd45c", stroke="#6a3a44", stroke_width=4)
        s.path("M-16 0L-16 -34Q0 -52 16 -34L16 0Z", "#5a3428", stroke=INK, stroke_width=4)
        if lit:
            halo(s, 0, -376, 190, lit, 0.95)
            s.path(diamond(0, -376, 20, 34), "#ffffff")


def cottage(s, x, y, k=1.0, roof=("#6f7fd0", "#3a4690", "#232a60")):
    with s.group(f"translate({x:.0f} {y:.0f}) scale({k})"):
        shapes = [
            ("M34 -150L58 -150L58 -90L34 -110Z", s.gradient("#b08a7c", "#6a4a50")),
            ("M-70 0L-70 -84L70 -84L70 0Z", s.gradient("#f6dfc0", "#b98f80")),
            ("M-92 -78L-54 -152L54 -152L92 -78Z", s.gradient(*roof)),
        ]
        ink(s, shapes, 4)
        s.path("M-80 -100L80 -100M-68 -124L68 -124", stroke=roof[2], stroke_width=4, opacity=0.6)
        s.path("M-14 0L-14 -40Q0 -54 14 -40L14 0Z", "#6a3d2c", stroke=INK, stroke_width=4)
        for x0 in (-46, 46):
            halo(s, x0, -44, 46, "#ffc45c", 0.7)
            s.rect(x0 - 13, -58, 26, 26, 5, "#ffe08a", stroke="#6a3d2c", stroke_width=4)
            s.path(f"M{x0} -58L{x0} -32M{x0 - 13} -45L{x0 + 13} -45", stroke="#8a5636", stroke_width=3)


def tree(s, x, y, k=1.0, leaf=("#7fc08a", "#3a7a6a", "#1f4458")):
    with s.group(f"translate({x:.0f} {y:.0f}) scale({k})"):
        ink(s, [("M-12 0L-8 -60L8 -60L12 0Z", s.gradient("#9a6c50", "#4c2f3a")), ("M-70 -70C-104 -120 -60 -156 -44 -150C-50 -210 50 -216 48 -156C84 -160 100 -100 66 -70C40 -48 -44 -48 -70 -70Z", s.gradient(*leaf))], 4)
        s.path("M-46 -130C-40 -170 -10 -186 14 -180C-10 -166 -26 -150 -30 -126Z", "#ffffff", opacity=0.22)


def pine(s, x, y, k=1.0, leaf=("#5f9a90", "#2c5a66", "#1a3048")):
    with s.group(f"translate({x:.0f} {y:.0f}) scale({k})"):
        shapes = [("M-9 0L-9 -30L9 -30L9 0Z", "#4c2f3a")]
        shapes += [(f"M0 {t}L{w} {t + 78}Q0 {t + 92} {-w} {t + 78}Z", s.gradient(*leaf)) for t, w in ((-110, 62), (-156, 50), (-200, 36))]
        ink(s, shapes, 4)


def lantern(s, x, y, k=1.0, colours=("#fffbe0", "#ffd45c", "#f08a2c"), tail=True, light=120):
    """A paper lantern that floats in the evening air."""
    with s.group(f"translate({x:.0f} {y:.0f}) scale({k:.3f})"):
        halo(s, 0, 0, light, colours[1], 0.75)
        if tail:
            s.path("M0 44L0 78", stroke="#e8604a", stroke_width=6, stroke_linecap="round")
        ink(s, [("M-20 -46L20 -46L18 -36L-18 -36Z", s.gradient(*GOLD)), ("M-22 -38C-46 -26 -46 26 -22 38L22 38C46 26 46 -26 22 -38Z", s.glow(*colours, radius=0.6)), ("M-18 36L18 36L16 46L-16 46Z", s.gradient(*GOLD))], 3.5)
        s.path("M-10 -38C-20 -20 -20 20 -10 38M10 -38C20 -20 20 20 10 38", stroke=colours[2], stroke_width=3, opacity=0.7)


def lanterns(s, w, top, bottom, count, seed=5, kinds=("light",)):
    dice = random.Random(seed)
    for i in range(count):
        k = dice.choice((0.16, 0.2, 0.28, 0.4))
        c = ELEMENTS[kinds[i % len(kinds)]]
        lantern(s, dice.uniform(20, w - 20), dice.uniform(top, bottom), k, ("#fffbe0", c[0], c[1]), k > 0.25)


def string_of_lights(s, x1, y1, x2, y2, sag, count, kinds=("light", "fire")):
    s.path(f"M{x1} {y1}Q{(x1 + x2) / 2} {(y1 + y2) / 2 + sag * 2} {x2} {y2}", stroke="#2a1c30", stroke_width=4)
    for i in range(1, count):
        t = i / count
        x = (1 - t) ** 2 * x1 + 2 * t * (1 - t) * (x1 + x2) / 2 + t * t * x2
        y = (1 - t) ** 2 * y1 + 2 * t * (1 - t) * ((y1 + y2) / 2 + sag * 2) + t * t * y2
        c = ELEMENTS[kinds[i % len(kinds)]]
        lantern(s, x, y + 26, 0.42, ("#fffbe0", c[0], c[1]))


def grass(s, w, y, colours=("#6fa080", "#3a5f68", "#1f2f4c"), seed=2):
    ridge(s, w, y, 36, s.gradient(*colours), seed, 6)
    dice = random.Random(seed)
    for _ in range(int(w / 14)):
        x, h = dice.uniform(0, w), dice.uniform(12, 30)
        s.path(f"M{x - 5:.0f} {y + 26:.0f}Q{x:.0f} {y + 14 - h:.0f} {x + dice.uniform(-10, 10):.0f} {y + 6 - h:.0f}Q{x + 6:.0f} {y + 10:.0f} {x + 6:.0f} {y + 26:.0f}Z", colours[0], opacity=0.8)


def vignette(s, w, h, strength=0.5):
    s.rect(0, 0, w, h * 0.16, 0, s.gradient((0, "#0b0a20", strength), (1, "#0b0a20", 0)))
    s.rect(0, h * 0.8, w, h * 0.2, 0, s.gradient((0, "#0b0a20", 0), (1, "#0b0a20", strength)))


def boards(s, w, y, h):
    """A wooden floor that runs into the distance."""
    s.rect(0, y, w, h, 0, s.gradient("#3f2a2c", "#8a5f48"))
    for i in range(-12, 13):
        s.path(f"M{w / 2 + i * 34} {y}L{w / 2 + i * 150} {y + h}", stroke="#2a1a20", stroke_width=4, opacity=0.55)
    for i in range(1, 8):
        yy = y + h * (i / 8) ** 2
        s.path(f"M0 {yy:.0f}L{w} {yy:.0f}", stroke="#2a1a20", stroke_width=2, opacity=0.25)


def wall(s, w, h, light, dark):
    """Big soft stones."""
    s.rect(0, 0, w, h, 0, s.gradient(dark, light, dark))
    dice = random.Random(1)
    y, odd = 0, 0
    while y < h:
        high, x = 78, -60 if odd else 0
        while x < w:
            long = dice.choice((110, 140, 170))
            s.rect(x + 4, y + 4, long - 8, high - 8, 14, dice.choice(("#ffffff", "#000000", "#ffffff")), opacity=round(dice.uniform(0.02, 0.07), 3))
            x += long
        y, odd = y + high, not odd


def arch(s, x, y, w, h, fill):
    d = f"M{x - w / 2} {y}L{x - w / 2} {y - h + w / 2}A{w / 2} {w / 2} 0 0 1 {x + w / 2} {y - h + w / 2}L{x + w / 2} {y}Z"
    s.path(d, INK, stroke=INK, stroke_width=30)
    s.path(d, "none", stroke=s.gradient("#b39a9c", "#5f4c60"), stroke_width=22)
    s.path(d, fill, stroke=INK, stroke_width=4)


def banner(s, x, y, w, h, colours, kind):
    d = f"M{x - w / 2} {y}L{x + w / 2} {y}L{x + w / 2} {y + h}L{x} {y + h - w * 0.35}L{x - w / 2} {y + h}Z"
    s.path(d, s.gradient(*colours), stroke=INK, stroke_width=5, stroke_linejoin="round")
    s.path(f"M{x - w / 2 + 9} {y}L{x - w / 2 + 9} {y + h - 16}L{x} {y + h - w * 0.35 - 14}L{x + w / 2 - 9} {y + h - 16}L{x + w / 2 - 9} {y}", stroke=GOLD[1], stroke_width=4)
    s.rect(x - w / 2 - 12, y - 9, w + 24, 14, 7, s.gradient(*GOLD), stroke=INK, stroke_width=4)
    with s.group(f"translate({x} {y + h * 0.4:.0f}) scale({w / 120:.2f})"):
        s.path(SYMBOLS[kind], GOLD[0], stroke=colours[2], stroke_width=5)


# --- the backgrounds of the inner screens, 750 × 1334 -----------------------------------------------

W, H = 750, 1334


def cape(s, horizon=0.56, lit="#ffe08a"):
    """The cape with its lighthouse at dusk."""
    sky(s, W, H * 0.75, DUSK, 110)
    moon(s, W * 0.18, H * 0.14, 42)
    for x, y, k, o in ((0.8, 0.25, 0.9, 0.75), (0.25, 0.36, 1.2, 0.7), (0.95, 0.44, 1.3, 0.8), (0.05, 0.48, 0.8, 0.85)):
        cloud(s, W * x, H * y, k, opacity=o)
    y = H * horizon
    sea(s, W, y, H, glitter=W * 0.3)
    s.path(f"M0 {y}L0 {y - 34}Q70 {y - 70} 130 {y - 30}Q180 {y - 44} 220 {y}Z", "#5f4482", opacity=0.85)
    rock(s, f"M{W + 9} {y + 250}L{W + 9} {y - 60}Q{W - 60} {y - 92} {W - 130} {y - 74}Q{W - 230} {y - 70} {W - 290} {y - 8}Q{W - 330} {y + 40} {W - 300} {y + 110}Q{W - 330} {y + 160} {W - 260} {y + 210}Z")
    s.path(f"M{W + 9} {y - 60}Q{W - 60} {y - 92} {W - 130} {y - 74}Q{W - 230} {y - 70} {W - 290} {y - 8}Q{W - 200} {y - 30} {W - 150} {y - 14}Q{W - 70} {y - 36} {W + 9} {y - 8}Z", s.gradient("#9ac08c", "#4a7a70"))
    lighthouse(s, W - 170, y - 50, 0.85, lit)
    cottage(s, W - 60, y - 30, 0.5)


def home(s, lit="#ffe08a"):
    cape(s, lit=lit)
    ridge(s, W, 980, 70, s.gradient("#5f7f88", "#33446c"), 4, 4)
    for x, y, k in ((60, 990, 0.9), (190, 1010, 0.7)):
        pine(s, x, y, k)
    cottage(s, 130, 1060, 1.0, ("#ff9a7a", "#c04a44", "#74283c"))
    cottage(s, 640, 1050, 1.15)
    grass(s, W, 1070, ("#86b88a", "#3f6a70", "#202e50"), 8)
    s.path("M270 1334Q340 1250 350 1160L400 1160Q410 1250 480 1334Z", s.gradient("#e8c8a0", "#8a6a70"), opacity=0.85)
    for rx, ry, colour in ((226, 62, "#6a5a78"), (214, 54, "#d8b898"), (160, 38, "#e8cca8"), (92, 21, "#f4dcb4")):  # where somebody stands
        s.ellipse(375, 1136, rx, ry, colour)
    for x, y, k in ((96, 1150, 0.8), (668, 1160, 0.85)):
        s.path(f"M{x} {y + 120}L{x} {y - 20}", stroke=INK, stroke_width=16, stroke_linecap="round")
        s.path(f"M{x} {y + 120}L{x} {y - 20}", stroke="#7a5040", stroke_width=9, stroke_linecap="round")
        lantern(s, x, y - 10, k, tail=False)
    lanterns(s, W, 160, 720, 14, 12)
    vignette(s, W, H, 0.45)


def open_sea(s):
    """What lies around and below the quest map: it stays for a moment when the map has gone."""
    s.rect(0, 0, W, H, 0, s.gradient("#2a3f8c", "#3f6cb0", "#2b4a94"))
    dice = random.Random(4)
    for _ in range(150):
        x, y = dice.uniform(0, W), dice.uniform(0, H)
        s.path(f"M{x:.0f} {y:.0f}q10 -9 20 0t20 0", stroke="#c8e0ff", stroke_width=3, opacity=0.25, stroke_linecap="round")
    for x, y, k in ((700, 240, 1), (40, 620, 0.9), (720, 860, 1.1), (80, 1180, 1.3)):
        cloud(s, x, y, k, "#e4ecff", "#8c9cd0", 0.5)


def islands(s):
    """The five islands from high above, 750 × 500: their great lamps burn, one for each element, and hold off the night."""
    open_sea(s)
    s.rect(0, 0, W, 510, 0, s.glow((0, "#ffe9b0", 0.35), (0.4, "#ffe9b0", 0.1), (0.62, "#0f1338", 0.25), (1, "#0f1338", 0.95), at=(375, 270, 470)))
    places = ((375, 160, 0.7), (612, 258, 0.78), (520, 424, 0.88), (230, 424, 0.88), (138, 258, 0.78))
    s.path("M" + "L".join(f"{x} {y}" for x, y, _ in places) + "Z", stroke="#fff0bd", stroke_width=6, stroke_dasharray="3 16", stroke_linecap="round", opacity=0.8)
    for (x, y, k), kind in sorted(zip(places, ("light", "aqua", "dark", "fire", "wood")), key=lambda row: row[0][1]):
        island(s, x, y, k)
        halo(s, x + 4 * k, y - 120 * k, 190 * k, ELEMENTS[kind][1], 0.9)
        lighthouse(s, x + 4 * k, y + 14 * k, 0.36 * k, ELEMENTS[kind][0], beam=False)


def island(s, x, y, k):
    with s.group(f"translate({x} {y}) scale({k})"):
        s.ellipse(0, 34, 170, 80, "#9fd8f0", opacity=0.25)
        d = "M-140 10C-150 -40 -90 -70 -40 -58C0 -84 70 -74 96 -46C150 -40 156 20 110 40C60 74 -20 66 -60 54C-110 56 -136 40 -140 10Z"
        with s.group("translate(0 22)"):
            s.path(d, "#e8cf9c", stroke="#5f4a5c", stroke_width=6)
        s.path(d, s.gradient("#a8d08a", "#5f9a6c", "#3a6a60"), stroke="#2f4a50", stroke_width=5)
        pine(s, -84, 22, 0.42)
        pine(s, -54, 34, 0.5)
        tree(s, 70, 20, 0.4)


def compass(s, x, y, r):
    s.circle(x, y, r, "#14183c", opacity=0.55, stroke=GOLD[1], stroke_width=3)
    s.circle(x, y, r * 0.74, "none", stroke=GOLD[1], stroke_width=1.5)
    s.path(star(x, y, r * 0.66, 0.26, 4, -45), GOLD[2])
    s.path(star(x, y, r * 0.94, 0.2, 4), s.gradient(*GOLD), stroke=INK, stroke_width=2)


def room(s, floor=980, light="#5a4a78", dark="#2a2248", glass=DEEP, arches=(375,)):
    wall(s, W, floor, light, dark)
    for x in arches:
        arch(s, x, floor - 180, 250 if len(arches) == 1 else 160, 500 if len(arches) == 1 else 380, s.gradient(*glass))
    boards(s, W, floor, H - floor)
    s.rect(0, floor - 16, W, 20, 0, s.gradient("#7a5040", "#3f2a2c"), stroke=INK, stroke_width=4)


def quest_menu(s):
    """The map room in the lighthouse."""
    room(s)
    halo(s, 375, 560, 90, "#ffe08a", 0.6)
    moon(s, 400, 470, 30)
    for x, kind in ((110, "fire"), (640, "aqua")):
        banner(s, x, 210, 130, 330, ELEMENTS[kind], kind)
    for x in (110, 640):
        lantern(s, x, 660, 0.9, tail=False)
    s.ellipse(375, 1130, 330, 70, "#120c20", opacity=0.4)
    ink(s, [("M60 1040L690 1040L720 1130L30 1130Z", s.gradient("#a8764c", "#7a4f33")), ("M30 1130L720 1130L714 1160L36 1160Z", "#4c2f22")], 4)
    s.path("M150 1052L600 1052L620 1118L130 1118Z", s.gradient("#fff0cf", "#e0c08c"), stroke="#8a5636", stroke_width=3)
    s.path("M200 1100Q280 1060 360 1090T540 1070", stroke="#b8343a", stroke_width=5, stroke_dasharray="10 8")
    compass(s, 560, 1092, 22)
    vignette(s, W, H)


def deck(s):
    """The camp by the sea, where the units rest."""
    sky(s, W, 900, DUSK, 100, 9)
    for x, y, k in ((180, 300, 1.2), (620, 420, 1.3), (60, 520, 0.9)):
        cloud(s, x, y, k, opacity=0.7)
    ridge(s, W, 800, 120, s.gradient("#5a4a88", "#33346c"), 5, 5)
    grass(s, W, 900, ("#6fa080", "#3a5f68", "#1f2a4c"), 3)
    for x, y, k, c in ((130, 990, 1.1, ELEMENTS["fire"]), (630, 1000, 1.2, ELEMENTS["aqua"])):
        with s.group(f"translate({x} {y}) scale({k})"):
            ink(s, [("M0 -250L150 0L-150 0Z", s.gradient(c[1], c[2])), ("M0 -250L44 0L-44 0Z", s.gradient("#ffe8b0", "#f0a04a")), ("M-4 -290L34 -274L-4 -258Z", s.gradient(*GOLD))], 5)
            s.path("M0 -250L-96 0M0 -250L96 0", stroke=c[0], stroke_width=5, opacity=0.5)
    halo(s, 375, 1090, 230, "#ff9a3c", 0.85)
    for turn in (-16, 16):
        with s.group(f"translate(375 1128) rotate({turn})"):
            s.rect(-64, -10, 128, 20, 10, "#6a4030", stroke=INK, stroke_width=5)
    with s.group("translate(375 1070) scale(1.3)"):
        s.path("M2 -64Q44 -12 36 22Q26 46 0 46Q-30 46 -38 20Q-40 0 -18 -18Q-14 0 -6 2Q-12 -34 2 -64Z", s.gradient("#fff6b0", "#ffb03a", "#f0502a"), stroke=INK, stroke_width=4)
    vignette(s, W, H)


def equip(s):
    """The smithy."""
    room(s, 980, "#6a4a48", "#2e2028", ((0, "#ffcf6a"), (0.5, "#f0692c"), (1, "#7a1f24")))
    halo(s, 375, 700, 420, "#ff8a3c", 0.7)
    for x, kind, k in ((90, "sword", 0.8), (205, "axe", 0.8), (545, "spear", 0.66), (660, "hand", 0.8)):
        with s.group(f"translate({x} 520) scale({k})"):
            arms.KINDS[kind](s, ELEMENTS["fire"], 1)
    s.rect(30, 610, 240, 16, 6, "#7a5040", stroke=INK, stroke_width=4)
    s.rect(480, 610, 240, 16, 6, "#7a5040", stroke=INK, stroke_width=4)
    s.ellipse(375, 1180, 210, 36, "#120c18", opacity=0.5)
    iron = s.gradient("#a8b0c8", "#4d5270", "#272a42")
    ink(s, [("M300 1090L450 1090L480 1180L270 1180Z", iron), ("M230 1030L520 1030L560 1050L500 1094L270 1094Q200 1080 190 1044Z", iron)], 5)
    s.path("M240 1040L520 1040", stroke="#ffffff", stroke_width=6, opacity=0.4, stroke_linecap="round")
    for x, y, r in ((330, 980, 12), (410, 950, 16), (460, 990, 9), (290, 940, 8)):
        s.path(diamond(x, y, r * 0.7, r), "#ffe08a")
    vignette(s, W, H)


def gacha(s):
    """The shrine where the lanterns call."""
    sky(s, W, H, ((0, "#120c34"), (0.5, "#3a2478"), (1, "#7a3c94")), 160, 21)
    halo(s, 375, 660, 520, "#c78aff", 0.55)
    for r, wide in ((254, 5), (210, 2), (150, 3)):
        s.circle(375, 660, r, "none", stroke="#ffe8b0", stroke_width=wide, opacity=0.75)
    s.path(star(375, 660, 208, 0.5, 6), "none", stroke="#ffe8b0", stroke_width=3, opacity=0.6)
    s.path(star(375, 660, 150, 0.62, 8), "none", stroke="#ffe8b0", stroke_width=2, opacity=0.6)
    for i, kind in enumerate(ELEMENTS):
        a = math.radians(i * 72 - 90)
        element(s, 375 + 232 * math.cos(a), 660 + 232 * math.sin(a), 36, kind)
    lantern(s, 375, 660, 1.7)
    for x in (60, 690):
        ink(s, [(f"M{x - 34} 1334L{x - 28} 330L{x + 28} 330L{x + 34} 1334Z", s.gradient("#c9455a", "#6f1d44", angle=0))], 6)
    ink(s, [("M-20 300L770 300L750 350L0 350Z", s.gradient("#e8604a", "#8a1c3c")), ("M-40 240Q375 300 790 240L770 296Q375 340 -20 296Z", s.gradient("#3a2c5c", "#1a1238"))], 6)
    for i in range(7):
        w = 330 + i * 66
        s.path(f"M{375 - w / 2} {1010 + i * 50}L{375 + w / 2} {1010 + i * 50}L{375 + w / 2 + 20} {1062 + i * 50}L{375 - w / 2 - 20} {1062 + i * 50}Z", s.gradient("#a890c8", "#4c3a78"), stroke="#20143c", stroke_width=5)
    lanterns(s, W, 360, 960, 16, 31, ("fire", "aqua", "wood", "light", "dark"))
    vignette(s, W, H)


def stall(s, x, y, k, c, goods):
    with s.group(f"translate({x} {y}) scale({k})"):
        ink(s, [("M-130 0L-130 -240L-112 -240L-112 0Z", "#7a5040"), ("M112 0L112 -240L130 -240L130 0Z", "#7a5040"), ("M-140 -90L140 -90L140 0L-140 0Z", s.gradient("#a8764c", "#5c3a2c"))], 5)
        halo(s, 0, -160, 150, "#ffc45c", 0.6)
        for i, kind in enumerate(goods):
            gx = -84 + i * 56
            s.circle(gx, -108, 21, s.glow(*ELEMENTS[kind], centre=(0.35, 0.3), radius=0.8), stroke=INK, stroke_width=4)
        for i in range(6):
            left = -156 + i * 52
            s.path(f"M{left + 12} -300L{left + 52 - 6} -300L{left + 52} -232Q{left + 26} -200 {left} -232Z", s.gradient(c[0], c[1]) if i % 2 else s.gradient("#fff6e4", "#e0c4a0"), stroke=INK, stroke_width=4)


def shop(s):
    """The market street in the evening."""
    sky(s, W, 800, DUSK, 80, 14)
    for x, y, k in ((110, 640, 1.5), (380, 620, 1.3), (640, 650, 1.6)):
        cottage(s, x, y + 120, k, (("#ff9a7a", "#c04a44", "#74283c"), ("#6f7fd0", "#3a4690", "#232a60"), ("#8fc0a0", "#3f7a70", "#224858"))[int(x / 280)])
    s.rect(0, 760, W, H - 760, 0, s.gradient("#6a5070", "#b08a80"))
    dice = random.Random(3)
    for i in range(9):
        for j in range(9):
            s.ellipse(j * 94 + (47 if i % 2 else 0), 790 + i * i * 7 + i * 10, 42, 8 + i * 2, "#ffe8c8", opacity=round(dice.uniform(0.05, 0.16), 2))
    stall(s, 160, 1000, 0.95, ELEMENTS["fire"], ("fire", "light", "wood", "aqua"))
    stall(s, 600, 1010, 1.0, ELEMENTS["aqua"], ("dark", "aqua", "fire", "wood"))
    string_of_lights(s, -20, 260, 770, 300, 70, 9)
    string_of_lights(s, -20, 430, 770, 400, 60, 8, ("aqua", "light", "wood"))
    vignette(s, W, H)


def arena(s):
    """The ring of the shadow lights."""
    sky(s, W, 700, ((0, "#1a0f34"), (0.6, "#5c2a5c"), (1, "#d0603c")), 100, 17)
    for row, (y, c) in enumerate(((470, "#4a3358"), (560, "#5f4268"), (650, "#7a5674"))):
        s.path(f"M-20 {y + 300}L-20 {y - 90}Q375 {y + 50} 770 {y - 90}L770 {y + 300}Z", s.gradient(c, mix(c, INK, 0.5)), stroke=INK, stroke_width=6)
        for i in range(9 - row):
            t = (i + 0.5) / (9 - row)
            x, yy = t * W, y - 90 + 70 * 4 * t * (1 - t) + 26
            s.path(f"M{x - 22:.0f} {yy + 50:.0f}L{x - 22:.0f} {yy + 14:.0f}A22 22 0 0 1 {x + 22:.0f} {yy + 14:.0f}L{x + 22:.0f} {yy + 50:.0f}Z", "#ffb45c" if (i + row) % 3 == 0 else "#24163a", opacity=0.85)
    s.ellipse(375, 1130, 560, 330, s.gradient("#f0c08c", "#b87a5c"), stroke=INK, stroke_width=7)
    s.ellipse(375, 1130, 400, 220, "none", stroke="#fff0cf", stroke_width=7, opacity=0.7)
    s.path(star(375, 1130, 130, 0.45, 8), "#fff0cf", opacity=0.35)
    for x, kind in ((110, "dark"), (640, "fire")):
        banner(s, x, 250, 110, 290, ELEMENTS[kind], kind)
    for x in (60, 690):
        s.rect(x - 14, 860, 28, 170, 6, "#5f4268", stroke=INK, stroke_width=5)
        halo(s, x, 820, 180, "#ff9a3c", 0.8)
        with s.group(f"translate({x} 826)"):
            s.path("M2 -60Q44 -12 34 20Q24 40 0 40Q-26 40 -34 20Q-36 0 -16 -18Q-14 0 -6 2Q-10 -30 2 -60Z", s.gradient("#fff6b0", "#ffb03a", "#f0502a"), stroke=INK, stroke_width=4)
    vignette(s, W, H)


def option(s):
    """A quiet night above the clouds."""
    sky(s, W, H, DEEP, 220, 40)
    moon(s, 560, 250, 74)
    dice = random.Random(7)
    for i in range(16):
        cloud(s, dice.uniform(0, W), 900 + i * 30, 1.1 + i * 0.09, "#8c9ce0", "#3a4290", 0.5)
    lanterns(s, W, 300, 900, 9, 8)
    vignette(s, W, H)


def event(s):
    """The lantern feast."""
    sky(s, W, H, NIGHT, 150, 50)
    dice = random.Random(9)
    for x, y, r, kind in ((180, 260, 130, "fire"), (560, 200, 160, "light"), (400, 420, 110, "aqua"), (660, 470, 90, "dark")):
        c = ELEMENTS[kind]
        halo(s, x, y, r * 1.4, c[1], 0.5)
        for i in range(24):
            a = math.radians(i * 15)
            for far in (0.55, 0.8, 1.0):
                s.circle(x + r * far * math.cos(a), y + r * far * math.sin(a) + r * far * far * 0.08, 2 + 3 * far, c[0] if far < 1 else "#fffbe0")
    ridge(s, W, 820, 90, s.gradient("#3a3474", "#221f50"), 6, 6)
    for x, k in ((70, 0.9), (250, 1.1), (470, 1), (670, 1.15)):
        cottage(s, x, 930, k, (("#ff9a7a", "#c04a44", "#74283c"), ("#6f7fd0", "#3a4690", "#232a60"))[int(x / 100) % 2])
    grass(s, W, 950, ("#5f8a88", "#33506c", "#1c2450"), 12)
    stall(s, 130, 1150, 0.8, ELEMENTS["fire"], ("fire", "light", "wood", "aqua"))
    stall(s, 630, 1150, 0.8, ELEMENTS["dark"], ("dark", "aqua", "fire", "wood"))
    string_of_lights(s, -20, 600, 770, 620, 80, 9, ("light", "fire", "aqua", "wood"))
    lanterns(s, W, 100, 800, 22, 77, ("light", "fire"))
    vignette(s, W, H)


def wood(s):
    """The misty wood: trunks behind trunks, paler the farther they stand."""
    s.rect(0, 0, W, H, 0, s.gradient("#173250", "#3f7f88", "#a8d8b0", "#3a7064"))
    halo(s, 400, 640, 520, "#f0ffd8", 0.75)
    dice = random.Random(11)
    for depth, (tone, count) in enumerate((("#78b0a4", 9), ("#4a8286", 7), ("#2a5664", 5), ("#16324a", 3))):
        light, wide = mix(tone, "#ffffff", 0.16), 20 + depth * 15
        for i in range(count):
            x = (i + dice.uniform(0.15, 0.85)) * W / count
            if depth == 3 and 200 < x < 550:
                x = 60 if x < 375 else 700
            foot, lean = 860 + depth * 60, dice.uniform(-30, 30)
            d = f"M{x - wide * 1.5:.0f} {foot}Q{x - wide * 0.5:.0f} {foot - 90} {x - wide * 0.45 + lean:.0f} 0L{x + wide * 0.45 + lean:.0f} 0Q{x + wide * 0.5:.0f} {foot - 90} {x + wide * 1.5:.0f} {foot}Z"
            s.path(d, s.gradient(light, tone, mix(tone, INK, 0.2), angle=0))
        for i in range(count + 3):
            x, y = (i + dice.random()) * W / (count + 2), 250 - depth * 60 + dice.uniform(-40, 40)
            s.ellipse(x, y - 60, 110 + depth * 24, 100 + depth * 14, tone)
            s.ellipse(x - 20, y - 90, 70 + depth * 14, 50 + depth * 8, light, opacity=0.35)
        s.rect(0, 660 + depth * 70, W, 210, 0, s.gradient((0, "#e8fff0", 0), (0.7, "#e8fff0", 0.3), (1, "#e8fff0", 0)))
    for x, w in ((300, 60), (420, 90), (520, 40)):
        s.path(f"M{x + 120} 0L{x + 120 + w} 0L{x - 60 + w * 1.8:.0f} 980L{x - 60} 980Z", s.gradient((0, "#fffbd8", 0.28), (1, "#fffbd8", 0)))
    grass(s, W, 1010, ("#7fc08a", "#2f6a5c", "#14303c"), 15)
    lanterns(s, W, 420, 960, 12, 3, ("wood", "light"))
    vignette(s, W, H, 0.4)


def cliff(s):
    """The cliff with the old watchtower."""
    sky(s, W, H, ((0, "#141a48"), (0.5, "#46407c"), (1, "#c0708a")), 120, 33)
    moon(s, 160, 230, 60)
    for x, y, k in ((560, 380, 1.3), (120, 560, 1.2), (690, 680, 1.4)):
        cloud(s, x, y, k, "#e0c0e8", "#5a4488", 0.75)
    ridge(s, W, 800, 160, "#4a3c78", 9, 4)
    rock(s, "M330 1334L350 1040Q330 960 390 900L420 800Q470 730 560 744L770 720L770 1334Z", "#9a7c98", "#33284c")
    s.path("M420 800Q470 730 560 744L770 720L770 770Q640 790 560 786Q470 790 420 800Z", s.gradient("#9ac08c", "#4a7a70"))
    ink(s, [("M540 750L556 480L664 480L680 750Z", s.gradient("#c9b0c0", "#5f4a70", angle=0)), ("M536 480L536 440L560 440L560 458L588 458L588 440L632 440L632 458L660 458L660 440L684 440L684 480Z", s.gradient("#d8c0cc", "#7a6084"))], 5)
    halo(s, 610, 600, 80, "#ffc45c", 0.8)
    s.path("M596 620L596 584Q610 566 624 584L624 620Z", "#ffe08a", stroke=INK, stroke_width=4)
    grass(s, W, 1120, ("#7a9a88", "#3a4a6c", "#1c1f48"), 22)
    vignette(s, W, H)


def inside(s, lit=True):
    """Inside the lighthouse, below the great lamp."""
    room(s, 940, *(("#6a5a80", "#2e2648", DUSK) if lit else ("#3c3c68", "#16183c", DEEP)), (140, 610))
    if lit:
        halo(s, 375, 330, 560, "#ffd45c", 0.75)
    for i in range(10):
        y = 920 - i * 40
        s.path(f"M{250 + i * 6} {y}L{500 - i * 6} {y}L{500 - i * 6} {y + 22}L{250 + i * 6} {y + 22}Z", s.gradient("#a8764c", "#5c3a2c"), stroke=INK, stroke_width=4)
    if lit:
        lantern(s, 375, 330, 3, tail=False)
    else:
        lantern(s, 375, 330, 3, ("#8c8cb0", "#5c5c88", "#34345c"), tail=False, light=0)
        s.rect(0, 0, W, H, 0, "#0c0e30", opacity=0.25)
    vignette(s, W, H)


def keepsake(s):
    """The grandfather's lantern in the dark, near enough to feel its warmth."""
    s.rect(0, 0, W, H, 0, s.gradient(*DEEP))
    halo(s, 375, 250, 420, "#ffc45c", 0.9)
    lantern(s, 375, 250, 3.2, tail=False)


def night_sea(s):
    """Nothing but water, and a boat's lantern far out."""
    sky(s, W, 760, DEEP, 150, 51)
    moon(s, 560, 210, 50)
    for x, y, k in ((120, 420, 1.2), (660, 520, 1.4)):
        cloud(s, x, y, k, "#8c9cd0", "#2c3468", 0.6)
    sea(s, W, 720, H, ("#4a5aa0", "#28346c", "#10163c"), glitter=560, seed=52)
    halo(s, 210, 800, 130, "#ffc45c", 0.8)
    ink(s, [("M150 818L270 818Q256 850 230 852L188 852Q160 850 150 818Z", s.gradient("#a8764c", "#4a2c2c"))], 4)
    lantern(s, 210, 784, 0.45, tail=False, light=0)
    vignette(s, W, H, 0.5)


def shrine(s):
    """The shrine of the waves: a gate in the water, with a lantern on each side."""
    sky(s, W, 760, NIGHT, 110, 61)
    moon(s, 375, 250, 74)
    sea(s, W, 690, H, ("#8c6aa8", "#3c3c88", "#171c4c"), glitter=375, seed=62)
    red = s.gradient("#f0785c", "#a83a3c", "#5c1c34")
    ink(s, [("M190 1010L214 520L256 520L246 1010ZM560 1010L536 520L494 520L504 1010Z", red), ("M180 610L570 610L570 644L180 644Z", red), ("M120 486Q375 540 630 486L640 440Q375 494 110 440Z", red), ("M104 446Q375 500 646 446L652 418Q375 470 98 418Z", s.gradient("#4a3c5c", "#1c1630"))], 6)
    for x in (90, 660):
        s.path(f"M{x} 1130L{x} 930", stroke=INK, stroke_width=16, stroke_linecap="round")
        lantern(s, x, 920, 1, tail=False)
    rock(s, "M-20 1334L-20 1130Q180 1080 375 1110Q570 1080 770 1130L770 1334Z")
    vignette(s, W, H, 0.45)


def dawn(s):
    """What everybody waits for: the first morning over the sea."""
    s.rect(0, 0, W, H, 0, s.gradient(*DAWN))
    halo(s, 300, 720, 620, "#fff0b0", 1)
    s.circle(300, 720, 78, "#fffdf0")
    for x, y, k in ((600, 250, 1.2), (110, 390, 1.1), (690, 530, 1.3)):
        cloud(s, x, y, k, "#ffffff", "#f0b8a8", 0.85)
    sea(s, W, 740, H, ("#ffe0b0", "#8cb8e0", "#4a78b8"), glitter=300, seed=72)
    ridge(s, W, 748, 40, "#8c9cc8", 73, 5, 760)
    rock(s, "M770 1334L770 800Q680 770 610 800Q540 850 570 930Q500 990 560 1060L520 1334Z", "#d8b8a0", "#7a6a88")
    lighthouse(s, 672, 806, 0.95, beam=False)
    grass(s, W, 1130, ("#b8dc98", "#6aa880", "#3c6c70"), 74)


BACKGROUNDS = {
    "home": home, "quest": open_sea, "questMenu": quest_menu, "deck": deck, "equip": equip,
    "gacha": gacha, "shop": shop, "arena": arena, "option": option, "event": event, "notice": option,
}
PLACES = {
    "100010": lambda s: (cape(s, lit=None), grass(s, W, 1080)), "100020": wood, "100030": cliff, "100040": inside,
    "100050": lambda s: home(s, None), "100060": night_sea, "100070": shrine, "100080": dawn, "100090": lambda s: inside(s, lit=False),
}


# --- the same places around two fighters: 900 × 1150, who stand on the grass from y 760 on ------------------------------


def clearing(s, light, dark, petals, seed):
    """What grows and lies around their feet: a trodden place, tufts, flowers and stones, larger towards the eye."""
    for i in range(9):
        s.ellipse(450, 838, 290 - i * 22, 42 - i * 3.4, light, opacity=0.065)
    dice = random.Random(seed)
    for i in range(130):
        x, y = dice.uniform(0, 900), 785 + 345 * (i / 130) ** 1.4
        if ((x - 450) / 290) ** 2 + ((y - 838) / 40) ** 2 < 1:
            continue
        k = 0.5 + (y - 780) / 260
        with s.group(f"translate({x:.0f} {y:.0f}) scale({k:.2f})"):
            kind = i % 7
            if kind == 0:
                s.path("M-16 6Q-18 -8 -4 -11Q12 -13 17 0Q18 6 12 7Z", s.gradient("#c8c0c8", "#6a6480"), stroke=INK, stroke_width=2.2)
                continue
            s.path("M-13 4Q-13 -9 -20 -17Q-8 -12 -5 -4Q-4 -19 2 -28Q6 -16 5 -4Q9 -12 20 -15Q12 -7 12 4Q0 8 -13 4Z", dark if kind % 2 else light, opacity=0.55)
            if kind in (2, 5):
                for px, py in ((0, -34), (6.5, -29), (4, -21), (-4, -21), (-6.5, -29)):
                    s.circle(px, py, 4.6, petals)
                s.circle(0, -27, 3.6, "#fff0a8")


def cape_ring(s):
    sky(s, 900, 600, DUSK, 110, 4)
    moon(s, 240, 180, 44)
    for x, y, k in ((690, 230, 1.1), (110, 350, 1), (820, 420, 1.2)):
        cloud(s, x, y, k, opacity=0.8)
    sea(s, 900, 560, 800, glitter=260)
    for x, y, k in ((560, 566, 0.9), (80, 570, 0.6)):
        s.path(f"M{x - 190 * k:.0f} {y}Q{x - 100 * k:.0f} {y - 70 * k:.0f} {x} {y - 58 * k:.0f}Q{x + 130 * k:.0f} {y - 86 * k:.0f} {x + 230 * k:.0f} {y}Z", "#5f4482")
    lighthouse(s, 600, 516, 0.42, lit=None)
    for x, k in ((40, 0.9), (850, 1), (760, 0.7)):
        tree(s, x, 772, k)
    grass(s, 900, 750, ("#7fb08a", "#4a7a74", "#2a4a60"), 5)
    clearing(s, "#b8d49a", "#3f7468", "#ffe6f0", 7)


def wood_ring(s):
    with s.group("translate(-110 -604) scale(1.35)"):
        wood(s)
    clearing(s, "#a8e0a0", "#2c6a5c", "#d8f4ff", 12)


def cliff_ring(s):
    sky(s, 900, 800, ((0, "#141a48"), (0.6, "#46407c"), (1, "#c0708a")), 130, 33)
    moon(s, 660, 190, 54)
    for x, y, k in ((200, 260, 1.2), (820, 380, 1.1), (80, 470, 0.9)):
        cloud(s, x, y, k, "#e0c0e8", "#5a4488", 0.75)
    ridge(s, 900, 640, 190, "#5c4a8c", 9)
    with s.group("translate(60 310) scale(0.55)"):
        ink(s, [("M540 780L556 480L664 480L680 780Z", s.gradient("#b8a0b8", "#54426a", angle=0)), ("M536 480L536 440L560 440L560 458L588 458L588 440L632 440L632 458L660 458L660 440L684 440L684 480Z", s.gradient("#c8b0c0", "#6a5478"))], 6)
        halo(s, 610, 600, 90, "#ffc45c", 0.9)
        s.path("M594 624L594 584Q610 564 626 584L626 624Z", "#ffe08a")
    ridge(s, 900, 730, 110, "#453a74", 4)
    for x, k in ((60, 0.8), (800, 1), (880, 0.8)):
        pine(s, x, 776, k)
    grass(s, 900, 750, ("#a09a84", "#6a6474", "#38345c"), 22)
    clearing(s, "#d0c4a0", "#5a5470", "#c8b8ff", 9)


def front(s, place):
    """The grass before the fighters, 900 × 300."""
    with s.group("translate(0 -1000) scale(1.2 1)"):
        grass(s, 750, 1060, {"100030": ("#6a6478", "#322e50", "#12122c")}.get(place, ("#4f8a66", "#24484c", "#101c30")), 31)


RINGS = {"100010": cape_ring, "100020": wood_ring, "100030": cliff_ring}


def painted(draw, w=W, h=H):
    sheet = Sheet(w, h)
    draw(sheet)
    return sheet


# --- the title ---------------------------------------------------------------------------------------


def title(s):
    """The cape under the first lanterns of the evening. It covers screens of any shape."""
    cape(s, horizon=0.52)
    lanterns(s, W, 60, 760, 26, 19, ("light", "fire"))
    grass(s, W, 850, ("#86b88a", "#3f6a70", "#1c2448"), 8)
    s.rect(0, 1130, W, 204, 0, s.gradient((0, "#0b0a20", 0), (1, "#0b0a20", 0.75)))


def keepers(s):
    """Those who stand there, always as large as the design: wider than it, so that a tablet cuts nobody."""
    crew = (("1311000110", 300, 745, 0.46), ("1431000110", 478, 850, 0.5), ("2411000110", 182, 945, 0.5), ("1412000110", 768, 950, 0.48), ("1112000110", 352, 1140, 0.6), ("0000000010", 620, 1145, 0.7))
    for key, x, y, k in crew:
        if not portraits.floats(figures.PEOPLE[key]):
            shadow(s, x, y, 150 * k, 34 * k, 0.6)
        with s.group(f"translate({x} {y}) scale({k})"):
            portraits.stand(s, figures.PEOPLE[key], "happy" if key in ("1112000110", "1311000110") else "normal")
    lantern(s, 790, 1120, 0.8)
    lantern(s, 450, 1010, 0.5)


def logo(s):
    """宵灯りのクロニクル: 700 × 330."""
    with s.group("translate(350 160) scale(1 0.46)"):
        halo(s, 0, 0, 345, "#ffb45c", 0.6)
    lantern(s, 92, 84, 0.85)
    lantern(s, 612, 84, 0.85)
    with s.group("translate(350 250)"):
        ink(s, [("M-330 -8Q0 -44 330 -8L312 22L330 52Q0 72 -330 52L-312 22Z", s.gradient("#4a529a", "#262b62"))], 4)
    night, gold = "#1a1440", s.gradient("#fffdf0", "#ffe08a", "#f09a3c", "#c95a2c")
    for text, y, size in (("宵灯りの", 118, 92), ("クロニクル", 246, 134)):
        s.text(text, 350, y, size, night, night, 26, font="M PLUS 1", weight=900)
        s.text(text, 350, y, size, "#fff6dc", "#fff0c4", 11, font="M PLUS 1", weight=900)
        s.text(text, 350, y, size, gold, "#7a2c34", 4, font="M PLUS 1", weight=900)
    s.text("V E S S A R I N E", 350, 299, 30, "#ffe9b8", night, 6, font="M PLUS 2", weight=800)
    for x, y, r in ((36, 130, 16), (672, 112, 24), (560, 34, 14), (146, 30, 13)):
        s.path(diamond(x, y, r * 0.7, r), "#fffbe6")
