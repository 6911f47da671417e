"""Signs that many pictures carry: the frames of rarities, the currencies and the elements."""
from registry import picture
from svg import ELEMENTS, GOLD, INK, diamond, star


@picture("cell", 116, 116, 24, glow=("#3a3552", "#241f38"), trim=("#a08f7c", "#6b5b50"))
@picture("cell_n", 116, 116, 24, glow=("#77686a", "#3c3140"), trim=("#e8dccb", "#8d7b6c"))
@picture("cell_r", 116, 116, 24, glow=("#5e8fd0", "#25396f"), trim=("#d8efff", "#5b86bd"))
@picture("cell_sr", 116, 116, 24, glow=("#e0a040", "#7a3a24"), trim=("#fff3c4", "#c98b32"))
@picture("cell_ssr", 116, 116, 24, glow=("#c77be8", "#4b2c8e"), trim=("#fff0fb", "#e09be0"))
def cell(s, glow, trim):
    """The frame behind a unit or item; its colour tells the rarity."""
    s.rect(1, 1, 114, 114, 15, INK)
    s.rect(2.5, 2.5, 111, 111, 13.5, s.gradient(trim[0], trim[1], trim[0], angle=60))
    s.rect(7, 7, 102, 102, 10, INK)
    s.rect(8.5, 8.5, 99, 99, 8.5, s.gradient(*glow))
    s.rect(9.5, 9.5, 97, 97, 8, "none", stroke="#ffffff", stroke_width=1.5, opacity=0.22)


SLOTS = {
    "unit": "M58 24Q76 24 76 44Q76 56 68 62Q90 68 92 94L24 94Q26 68 48 62Q40 56 40 44Q40 24 58 24Z",
    "equip": "M88 24L86 42L54 74L62 82L55 89L46 80L32 94L24 86L38 72L29 63L36 56L44 64L76 32Z",
}


@picture("slot_unit", 116, 116, kind="unit")
@picture("slot_equip", 116, 116, kind="equip")
def slot(s, kind):
    """An empty place, and what belongs there."""
    cell(s, ("#3a3552", "#241f38"), ("#a08f7c", "#6b5b50"))
    s.path(SLOTS[kind], "#8d86b4", opacity=0.4)
    s.path("M58 36L58 80M36 58L80 58", stroke=INK, stroke_width=17, stroke_linecap="round")
    s.path("M58 36L58 80M36 58L80 58", stroke=s.gradient(*GOLD, box=(36, 36, 44, 44)), stroke_width=10, stroke_linecap="round")


@picture("coin", 64, 64)
@picture("coin_mini", 40, 40)
def coin(s):
    with s.group(f"scale({s.width / 64})"):
        s.circle(32, 32, 30, INK)
        s.circle(32, 32, 27, s.gradient("#fff3b4", "#e8a93a", "#9a5a1c", angle=60))
        s.circle(32, 32, 20.5, s.gradient("#d08c2c", "#f7cf6a", angle=60), stroke="#8d5f2a", stroke_width=1.5)
        s.path(star(32, 32, 14, 0.42, 4), "#fff8d4", stroke="#9a5a1c", stroke_width=1.5)
        s.path("M12 24Q18 11 32 9", stroke="#ffffff", stroke_width=3.5, stroke_linecap="round", opacity=0.85)


@picture("gem", 64, 64)
@picture("gem_mini", 40, 40)
def gem_icon(s):
    with s.group(f"scale({s.width / 64})"):
        d = "M18 7L46 7L60 25L32 59L4 25Z"
        s.path(d, INK, stroke=INK, stroke_width=6, stroke_linejoin="round")
        s.path(d, "#ff8fc4")
        s.path("M18 7L46 7L44 25L20 25Z", "#ffe3f2")
        s.path("M4 25L20 25L32 59Z", "#e8559e")
        s.path("M60 25L44 25L32 59Z", "#a82c7c")
        s.path("M18 7L20 25L4 25Z", "#ffb8dc")
        s.path("M20 25L44 25L32 59Z", "#f77fbc")
        s.path(diamond(20, 16, 6, 9), "#ffffff")


@picture("od", 64, 64)
@picture("od_mini", 40, 40)
def od(s):
    with s.group(f"scale({s.width / 64})"):
        d = "M32 3Q52 28 52 40Q52 60 32 61Q12 60 12 40Q12 28 32 3Z"
        s.path(d, INK, stroke=INK, stroke_width=5, stroke_linejoin="round")
        s.path(d, s.gradient("#d9fff4", "#46c9c0", "#136a8a"))
        s.path(star(32, 40, 12, 0.4, 4), "#f4fffb")
        s.path("M20 40Q20 30 27 20", stroke="#ffffff", stroke_width=4, stroke_linecap="round", opacity=0.8)


SYMBOLS = {
    "fire": "M2 -40Q34 -12 28 16Q22 40 0 40Q-24 40 -28 16Q-30 -2 -14 -14Q-14 0 -6 2Q-10 -22 2 -40Z",
    "aqua": "M0 -42Q30 -8 30 12Q28 38 0 40Q-28 38 -30 12Q-30 -8 0 -42Z",
    "wood": "M-30 28Q-40 -30 34 -36Q40 32 -18 26L-30 40L-36 36Z",
    "light": star(0, 0, 42, 0.5, 8),
    "dark": "M14 -38Q-34 -36 -34 4Q-30 40 8 38Q28 36 36 18Q8 24 0 2Q-4 -20 14 -38Z",
}


def element(s, x, y, r, kind):
    light, main, dark = ELEMENTS[kind]
    s.circle(x, y, r, INK)
    s.circle(x, y, r * 0.93, s.gradient(*GOLD))
    s.circle(x, y, r * 0.82, dark)
    s.circle(x, y, r * 0.78, s.glow(light, main, dark, centre=(0.38, 0.3), radius=0.85))
    with s.group(f"translate({x} {y}) scale({r * 0.0118:.4f})"):
        s.path(SYMBOLS[kind], dark, stroke=dark, stroke_width=10, stroke_linejoin="round", opacity=0.75)
        s.path(SYMBOLS[kind], s.gradient("#ffffff", light))
    s.ellipse(x - r * 0.2, y - r * 0.5, r * 0.36, r * 0.18, "#ffffff", opacity=0.45)


for kind in ELEMENTS:
    picture(f"element_{kind}", 60, 60)(lambda s, kind=kind: element(s, 30, 30, 29, kind))
