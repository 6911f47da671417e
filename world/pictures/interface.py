"""The look of the screens: panels, buttons, badges and icons. All of it ships inside the client."""
import math

import arms
from arms import ball, gem, ink
from registry import picture
from signs import cell, coin, gem_icon, od
from svg import BROWN, ELEMENTS, GOLD, INDIGO, INK, PARCHMENT, diamond, mix, plate, shadow, star


def emblem(s, shapes, x=0, y=0, k=1.0):
    with s.group(f"translate({x} {y}) scale({k})"):
        ink(s, shapes, 5)


# --- panels -----------------------------------------------------------------------------------


@picture("panel", 96, 96, 32, colours=BROWN)
@picture("panel_indigo", 96, 96, 32, colours=INDIGO)
@picture("panel_dark", 96, 96, 32, colours=("#2a1f2b", "#1f1722", "#18121c"))
def panel(s, colours):
    plate(s, 2, 2, 92, 92, 16, colours, 2.5)
    s.rect(12, 12, 72, 72, 9, "none", stroke=GOLD[1], stroke_width=1, opacity=0.35)


@picture("row", 96, 96, 28, colours=(mix(BROWN[0], BROWN[1], 0.4), BROWN[1]))
@picture("row_on", 96, 96, 28, colours=("#9a6c3e", "#6d4527"))
@picture("row_indigo", 96, 96, 28, colours=("#3b4283", "#292e63"))
def row(s, colours):
    s.rect(2, 3, 92, 92, 13, "#0e0914", opacity=0.35)
    s.rect(2, 1, 92, 92, 13, mix(colours[1], INK, 0.55))
    s.rect(3.5, 2.5, 89, 89, 11.5, s.gradient(*colours))
    s.rect(4.5, 3.5, 87, 87, 10.5, "none", stroke=s.gradient((0, "#ffe9bd", 0.5), (0.5, "#ffe9bd", 0.12)), stroke_width=1.6)


@picture("dialog", 180, 180, (64, 64, 64, 64))
def dialog(s):
    plate(s, 8, 8, 164, 164, 26, ("#5d4335", "#43302a", "#2e2023"), 4)
    s.rect(22, 22, 136, 136, 14, "none", stroke=s.gradient(*GOLD), stroke_width=1.6, opacity=0.6)
    for x, y, turn in ((8, 8, 0), (172, 8, 90), (172, 172, 180), (8, 172, 270)):
        with s.group(f"translate({x} {y}) rotate({turn})"):
            corner = "M-4 30Q-6 -6 30 -4Q46 -3 52 8Q40 4 32 10Q40 22 24 24Q22 40 10 32Q4 40 8 52Q-3 46 -4 30Z"
            ink(s, [(corner, s.gradient(*GOLD, angle=45))], 2.5)
            gem(s, 13, 13, 6, ELEMENTS["aqua"])


@picture("ribbon", 420, 92, (110, 20, 110, 20))
@picture("ribbon_plain", 420, 92, (110, 20, 110, 20), gems=())  # for pictures at its ends
def ribbon(s, gems=(72, 348)):
    for side in (1, -1):
        with s.group(f"translate(210 0) scale({side} 1)"):
            ink(s, [("M120 22L206 22L186 50L206 80L120 80Z", s.gradient("#6b3a24", "#44221b", angle=0))], 2)
            s.path("M146 74L164 74L146 88Z", "#23110f")
    ink(s, [("M46 8L374 8L374 74L46 74Z", s.gradient("#b5623a", "#8a3f2a", "#6a2b22"))], 2)
    s.path("M46 14L374 14M46 68L374 68", stroke=s.gradient(*GOLD, box=(0, 0, 420, 92)), stroke_width=2.5)
    s.rect(46, 9, 328, 3, 0, "#ffffff", opacity=0.25)
    for x in gems:
        s.path(diamond(x, 41, 9, 15), s.gradient(*GOLD))


@picture("header", 750, 96, (200, 20, 200, 30), colours=("#3d4488", "#272c61", "#1b1f45"))
@picture("header_battle", 750, 96, (200, 20, 200, 30), colours=("#7a3440", "#50222f", "#331722"))
def header(s, colours):
    s.rect(0, 88, 750, 8, 0, s.gradient((0, "#000000", 0.45), (1, "#000000", 0)))
    s.rect(0, 0, 750, 88, 0, s.gradient(*colours))
    s.rect(0, 82, 750, 6, 0, INK)
    s.rect(0, 83.5, 750, 3, 0, s.gradient(*GOLD))
    for x in range(20, 750, 50):
        s.path(diamond(x, 44, 10, 26), "#8f9cf0", opacity=0.07)


@picture("footer", 750, 130, (200, 40, 200, 20))
def footer(s):
    s.rect(0, 0, 750, 12, 0, s.gradient((0, "#000000", 0), (1, "#000000", 0.45)))
    s.rect(0, 12, 750, 118, 0, s.gradient("#5f4335", "#40302c", "#2a1d20"))
    s.rect(0, 11, 750, 6, 0, INK)
    s.rect(0, 12.5, 750, 3, 0, s.gradient(*GOLD))
    s.rect(0, 17, 750, 2, 0, "#ffffff", opacity=0.14)


@picture("chosen", 116, 116, 24)
def chosen(s):
    """Lies over a cell that the player has chosen."""
    s.rect(8, 8, 100, 100, 10, "#fff1a8", opacity=0.16)
    s.rect(4, 4, 108, 108, 13, "none", stroke=INK, stroke_width=8)
    s.rect(4, 4, 108, 108, 13, "none", stroke=s.gradient("#fffbe0", "#ffd45e", "#f09a2e"), stroke_width=5)


@picture("mark", 48, 28, (12, 10, 12, 10))
def mark(s):
    """The ground of a word on a cell."""
    s.rect(0.5, 0.5, 47, 27, 8, INK)
    s.rect(2, 2, 44, 24, 6.5, s.gradient("#fff0c8", "#c98b32"))
    s.rect(3.5, 3.5, 41, 21, 5, s.gradient("#6570bd", "#2d3374"))


@picture("choice", 72, 72, 18)
def choice(s):
    """One of many that may be chosen together; darkened as long as it is not."""
    s.rect(1, 3, 70, 68, 13, "#0c0710", opacity=0.4)
    plate(s, 1, 1, 70, 68, 13, ("#f2b95c", "#d58838", "#a85a22"), 3, 0.3)


# --- buttons and controls ---------------------------------------------------------------------


@picture("button", 200, 88, (44, 30, 44, 34), colours=("#f0b458", "#cd7f35", "#99501f"))
@picture("button_sub", 200, 88, (44, 30, 44, 34), colours=("#6570bd", "#3f478f", "#272c62"))
@picture("button_red", 200, 88, (44, 30, 44, 34), colours=("#e0664f", "#b03a3a", "#741f2c"))
@picture("button_off", 200, 88, (44, 30, 44, 34), colours=("#7d7478", "#5d565c", "#423c44"))
def button(s, colours):
    s.rect(3, 8, 194, 78, 26, "#0c0710", opacity=0.4)
    plate(s, 2, 2, 196, 80, 26, colours, 3.5, 0.3)
    s.rect(14, 11, 172, 26, 16, s.gradient((0, "#ffffff", 0.34), (1, "#ffffff", 0.04)))


@picture("button_round", 88, 88, colours=("#6570bd", "#3f478f", "#272c62"))
def button_round(s, colours):
    s.circle(44, 48, 39, "#0c0710", opacity=0.4)
    plate(s, 4, 3, 80, 80, 40, colours, 3.5, 0.3)
    s.ellipse(44, 25, 24, 12, s.gradient((0, "#ffffff", 0.4), (1, "#ffffff", 0.02)))


def on_round(s, shapes, k=0.44):
    button_round(s, ("#6570bd", "#3f478f", "#272c62"))
    emblem(s, shapes, 44, 43, k)


LIGHT = ("#fffdf0", "#f3dfb4", "#c99d5d")


@picture("back", 100, 88)
def back(s):
    s.rect(-40, 8, 136, 76, 34, "#0c0710", opacity=0.4)
    plate(s, -40, 2, 134, 78, 34, ("#f0b458", "#cd7f35", "#99501f"), 3.5, 0.3)
    emblem(s, [("M-46 0L4 -46Q14 -50 14 -38L14 -18L46 -18Q52 -18 52 -12L52 12Q52 18 46 18L14 18L14 38Q14 50 4 46Z", s.gradient(*LIGHT))], 46, 41, 0.5)


@picture("close", 72, 72)
def close(s):
    s.circle(36, 39, 32, "#0c0710", opacity=0.4)
    plate(s, 4, 3, 64, 64, 32, ("#e0664f", "#b03a3a", "#741f2c"), 3, 0.3)
    cross = "M-34 -46L0 -14L34 -46L46 -34L14 0L46 34L34 46L0 14L-34 46L-46 34L-14 0L-46 -34Z"
    emblem(s, [(cross, s.gradient(*LIGHT))], 36, 35, 0.34)


@picture("tab", 160, 68, (30, 26, 30, 12), colours=("#4b3a38", "#372a2c"), on=False)
@picture("tab_on", 160, 68, (30, 26, 30, 12), colours=("#f0b458", "#b86c2e"), on=True)
def tab(s, colours, on):
    d = "M{0} 68L{0} {1}Q{0} {2} {3} {2}L{4} {2}Q{5} {2} {5} {1}L{5} 68Z"
    top = 2 if on else 8
    s.path(d.format(2, top + 20, top, 22, 138, 158), INK)
    s.path(d.format(3.5, top + 20, top + 1.5, 22, 138, 156.5), s.gradient(*GOLD) if on else "#8b6d4a")
    s.path(d.format(6.5, top + 21, top + 4.5, 24, 136, 153.5), s.gradient(*colours))
    if on:
        s.rect(16, 9, 128, 16, 8, s.gradient((0, "#ffffff", 0.4), (1, "#ffffff", 0.03)))


@picture("input", 96, 72, (24, 24, 24, 24))
def field(s):
    s.rect(1, 2, 94, 70, 14, "#ffffff", opacity=0.12)
    s.rect(1, 1, 94, 69, 14, GOLD[2])
    s.rect(3, 3, 90, 65, 12, s.gradient("#d6c09a", "#f3e6cb", "#f7ecd4"))
    s.rect(4, 4, 88, 10, 10, s.gradient((0, "#5a3d2a", 0.35), (1, "#5a3d2a", 0)))


@picture("slider", 96, 28, (16, 10, 16, 10), colours=("#120d18", "#2b2230"))
@picture("slider_fill", 96, 28, (16, 10, 16, 10), colours=("#ffd98a", "#e0913a", "#a85f22"))
def slider(s, colours):
    s.rect(1, 1, 94, 26, 13, GOLD[2])
    s.rect(3, 3, 90, 22, 11, s.gradient(*colours))
    if len(colours) > 2:
        s.rect(8, 6, 80, 6, 3, "#ffffff", opacity=0.45)


@picture("slider_knob", 64, 64)
def knob(s):
    s.circle(32, 35, 27, "#0c0710", opacity=0.4)
    plate(s, 5, 4, 54, 54, 27, LIGHT, 3, 0.4)
    s.path(diamond(32, 31, 10, 16), s.gradient("#d8a850", "#8d5f2a"))


@picture("toggle", 120, 60, on=False)
@picture("toggle_on", 120, 60, on=True)
def toggle(s, on):
    plate(s, 2, 4, 116, 52, 26, ("#3a8f6a", "#56b987") if on else ("#231a26", "#3a2d38"), 2.5, 0)
    x = 90 if on else 30
    s.circle(x, 33, 24, "#0c0710", opacity=0.35)
    plate(s, x - 24, 6, 48, 48, 24, LIGHT if on else ("#d6cbc2", "#a39489", "#75675f"), 2.5, 0.4)


@picture("checkbox", 60, 60, on=False)
@picture("checkbox_on", 60, 60, on=True)
def checkbox(s, on):
    plate(s, 3, 3, 54, 54, 12, ("#1f1722", "#3a2d38"), 2.5, 0)
    if on:
        emblem(s, [("M-44 2L-26 -16L-8 4L34 -44L52 -28L-6 40Z", s.gradient("#c9f09a", "#5fc07a", "#2c8a58"))], 29, 30, 0.52)


@picture("gauge", 96, 30, (14, 12, 14, 12))
def gauge(s):
    s.rect(0, 0, 96, 30, 10, INK)
    s.rect(1.5, 1.5, 93, 27, 8.5, s.gradient(*GOLD))
    s.rect(4, 4, 88, 22, 6.5, s.gradient("#0f0a14", "#2c2230"))


@picture("gauge_green", 48, 20, (8, 6, 8, 6), colours=("#c7f59a", "#5fc35a", "#2b8748"))
@picture("gauge_red", 48, 20, (8, 6, 8, 6), colours=("#ffb09a", "#e04f43", "#98232f"))
@picture("gauge_blue", 48, 20, (8, 6, 8, 6), colours=("#a8e6ff", "#3f9fe6", "#1f5aa8"))
@picture("gauge_gold", 48, 20, (8, 6, 8, 6), colours=("#fff0a8", "#f0b03a", "#b56a1e"))
def gauge_fill(s, colours):
    s.rect(0, 0, 48, 20, 5, s.gradient(*colours))
    s.rect(2, 2, 44, 6, 3, "#ffffff", opacity=0.42)


@picture("badge", 44, 44, (18, 18, 18, 18))
def badge(s):
    s.circle(22, 24, 20, "#0c0710", opacity=0.35)
    s.circle(22, 21, 20, "#fff3dc")
    s.circle(22, 21, 17, s.gradient("#ff7a62", "#e03a44", "#a81f38"))
    s.ellipse(22, 12, 10, 5, "#ffffff", opacity=0.4)


@picture("plate", 200, 44, (60, 20, 60, 20))
def name_plate(s):
    """A dark band that fades out at its ends: the ground of short texts over pictures."""
    s.rect(0, 2, 200, 40, 0, s.gradient((0, "#120c1c", 0), (0.3, "#120c1c", 0.78), (0.7, "#120c1c", 0.78), (1, "#120c1c", 0), angle=0))
    for y in (2, 40):
        s.rect(0, y, 200, 1.6, 0, s.gradient((0, GOLD[1], 0), (0.3, GOLD[1]), (0.7, GOLD[1]), (1, GOLD[1], 0), angle=0))


@picture("line", 400, 12, (150, 4, 150, 4))
def line(s):
    s.rect(0, 5, 400, 2, 0, s.gradient((0, GOLD[1], 0), (0.3, GOLD[1]), (0.7, GOLD[1]), (1, GOLD[1], 0), angle=0))
    s.path(diamond(200, 6, 14, 6), GOLD[0])


@picture("spinner", 120, 120)
def spinner(s):
    for i in range(8):
        a = math.radians(i * 45 - 90)
        size = 4 + 1.1 * i
        x, y = 60 + 42 * math.cos(a), 60 + 42 * math.sin(a)
        s.path(diamond(x, y, size, size * 1.25), "#fff0bd" if i > 3 else GOLD[1], opacity=0.25 + i * 0.107)
    s.circle(60, 60, 22, s.glow((0, "#ffe9a8", 0.8), (1, "#ffe9a8", 0)))
    s.path(star(60, 60, 15, 0.42, 4), "#fffbe6")


@picture("white", 8, 8, 3)
def white(s):
    s.rect(0, 0, 8, 8, 0, "#ffffff")


@picture("shadow", 128, 64)
def soft_shadow(s):
    shadow(s, 64, 32, 64, 32, 0.6)


@picture("glow", 256, 256)
def soft_glow(s):
    s.circle(128, 128, 128, s.glow((0, "#ffffff", 1), (0.25, "#ffffff", 0.55), (0.55, "#ffffff", 0.16), (1, "#ffffff", 0)))


@picture("sparkle", 64, 64)
def sparkle(s):
    s.circle(32, 32, 22, s.glow((0, "#ffffff", 0.6), (1, "#ffffff", 0)))
    s.path(diamond(32, 32, 20, 31), "#ffffff")


@picture("rays", 750, 750)
def rays(s):
    for i in range(16):
        a, w = math.radians(i * 22.5), math.radians(5.2 if i % 2 else 3.2)
        far = 375
        d = f"M375 375L{375 + far * math.cos(a - w):.1f} {375 + far * math.sin(a - w):.1f}L{375 + far * math.cos(a + w):.1f} {375 + far * math.sin(a + w):.1f}Z"
        s.path(d, s.glow((0, "#ffffff", 0.55), (1, "#ffffff", 0), at=(375, 375, 375)))
    s.circle(375, 375, 200, s.glow((0, "#ffffff", 0.9), (0.3, "#ffffff", 0.35), (1, "#ffffff", 0)))


@picture("wreath", 520, 520)
def wreath(s):
    """The lantern in its wreath of stars, to lie faintly on large panels."""
    for r, width in ((252, 3), (238, 1.5), (150, 2)):
        s.circle(260, 260, r, "none", stroke="#ffffff", stroke_width=width)
    for i in range(16):
        a, long = math.radians(i * 22.5), i % 2 == 0
        x, y = 260 + 194 * math.cos(a), 260 + 194 * math.sin(a)
        s.path(star(x, y, 26 if long else 12, 0.36, 4), "#ffffff")
    s.path("M214 194Q260 116 306 194", stroke="#ffffff", stroke_width=9)
    s.path("M206 196L314 196L326 216L194 216Z", "#ffffff")
    s.path("M204 226L316 226L316 330L204 330ZM220 242L220 314L300 314L300 242Z", "#ffffff", fill_rule="evenodd")
    s.path("M194 340L326 340L314 360L206 360Z", "#ffffff")
    s.path(star(260, 278, 38, 0.34, 4), "#ffffff")


@picture("shade", 8, 8, 3)
def shade(s):
    s.rect(0, 0, 8, 8, 0, "#0d0918", opacity=0.72)


# --- small icons ------------------------------------------------------------------------------


@picture("star", 48, 48, on=True)
@picture("star_off", 48, 48, on=False)
def star_icon(s, on):
    d = star(24, 25.5, 21, 0.52)
    s.path(d, INK, stroke=INK, stroke_width=5, stroke_linejoin="round")
    if not on:
        s.path(d, s.gradient("#5b5162", "#3a3142"))
        return
    s.path(d, s.gradient("#fff7bd", "#ffc63e", "#e07f1c"), stroke="#fff0b0", stroke_width=1, stroke_linejoin="round")
    s.path("M24 8L29 19L24 25L19 19Z", "#ffffff", opacity=0.6)


# As large as the icons of items, which they stand beside.
@picture("item_gem", 116, 116, draw=gem_icon, glow=("#c77be8", "#4b2c8e"), trim=("#fff0fb", "#e09be0"))
@picture("item_coin", 116, 116, draw=coin, glow=("#5e8fd0", "#25396f"), trim=("#d8efff", "#5b86bd"))
@picture("item_od", 116, 116, draw=od, glow=("#5e8fd0", "#25396f"), trim=("#d8efff", "#5b86bd"))
def currency(s, draw, glow, trim):
    cell(s, glow, trim)
    with s.group("translate(18 18) scale(0.69)"):
        draw(s)


@picture("stamina", 64, 64)
def stamina(s):
    d = "M37 3L12 37L28 37L23 61L52 25L35 25Z"
    s.path(d, INK, stroke=INK, stroke_width=7, stroke_linejoin="round")
    s.path(d, s.gradient("#f4ffb0", "#8fdc48", "#2f9c4c"), stroke="#eaffb0", stroke_width=1, stroke_linejoin="round")
    s.path("M34 10L19 34L30 33Z", "#ffffff", opacity=0.55)


def backing(s, kind, r=12):
    light, main, dark = ELEMENTS[kind]
    s.rect(1, 1, s.width - 2, s.height - 2, r, INK)
    s.rect(2.5, 2.5, s.width - 5, s.height - 5, r - 1.5, s.gradient(*GOLD))
    s.rect(5, 5, s.width - 10, s.height - 10, r - 3, s.gradient(main, dark))
    s.rect(6, 6, s.width - 12, (s.height - 12) * 0.45, r - 4, s.gradient((0, "#ffffff", 0.35), (1, "#ffffff", 0.04)))


GLYPH = ("#ffffff", "#f6e6c4", "#cda56a")
for kind in arms.KINDS:
    picture(f"weapon_{kind}", 64, 64)(lambda s, kind=kind: arms.icon(s, kind, ("#ffe0a0", "#d8a850", "#8d5f2a"), 32, 32, 62))
    for e in ELEMENTS:
        picture(f"badge_{e}_{kind}", 56, 56)(lambda s, kind=kind, e=e: (backing(s, e), arms.icon(s, kind, ELEMENTS[e], 28, 28, 50)))

MOVES = {
    "walk": "M-18 -40L12 -40L12 -2Q14 8 34 12Q44 16 42 32L-22 32Z",
    "heavy": "M0 -44L36 -30Q38 18 0 42Q-38 18 -36 -30Z",
    "horse": "M-34 40Q-30 6 -12 -8L-38 2L-44 -10L-20 -32L-12 -46L-2 -34Q36 -30 38 40Z",
    "fly": "M-42 14Q-30 -32 42 -40Q40 -24 26 -18Q36 -14 20 -2Q28 4 10 12Q14 22 -10 24Q-26 26 -34 38Z",
}
for kind, d in MOVES.items():
    for e in ELEMENTS:

        def move(s, d=d, e=e):
            backing(s, e)
            emblem(s, [(d, s.gradient(*GLYPH))], 28, 28, 0.42)

        picture(f"move_{e}_{kind}", 56, 56)(move)

RARITIES = {"n": ("#e8dccb", "#a08f7c", "#5f5048"), "r": ("#e2f5ff", "#63a4e8", "#2a4f9a"), "sr": ("#fff6c8", "#f2ab35", "#a3541a"), "ssr": ("#ffe2fb", "#d56ff0", "#5b36c0")}
for kind, colours in RARITIES.items():

    def rarity(s, text=kind.upper(), colours=colours):
        s.text(text, 48, 37, 42, s.gradient(*colours), INK, 9, font="M PLUS 1", weight=900)

    picture(f"rarity_{kind}", 96, 48)(rarity)


# --- the bar at the bottom, and what else needs a drawn sign -----------------------------------


def house(s):
    return [
        ("M18 -44L34 -44L34 -14L18 -26Z", s.gradient("#b5623a", "#6a2b22")),
        ("M-36 -6L36 -6L36 42L-36 42Z", s.gradient("#fff4d8", "#d9b98a")),
        ("M0 -52L54 -4L44 8L0 -32L-44 8L-54 -4Z", s.gradient("#ff9a6a", "#cf4a34", "#8c2530")),
        ("M-12 42L-12 14Q0 2 12 14L12 42Z", s.gradient("#8a5636", "#4c2f22")),
        (ball(0, -8, 7), "#6fb8f0"),
    ]


def lantern(s):
    return [
        ("M-14 -50Q0 -62 14 -50L10 -42L-10 -42Z", s.gradient(*GOLD)),
        ("M-30 -40L30 -40L36 -26L-36 -26Z", s.gradient(*GOLD)),
        ("M-30 -26L30 -26L36 26L-36 26Z", s.glow("#fffbe0", "#ffd45c", "#f08a2c", radius=0.65)),
        ("M-36 26L36 26L28 42L-28 42Z", s.gradient(*GOLD)),
        (star(0, 0, 20, 0.42, 4), "#ffffff"),
    ]


def cards(s):
    return [
        ("M-44 -30L-4 -42L16 30L-24 42Z", s.gradient("#8fb8ff", "#3f62c0")),
        ("M-2 -44L42 -32L24 40L-20 28Z", s.gradient("#fff4d8", "#dcb67a")),
        (star(11, -3, 17, 0.5), s.gradient("#ffb04a", "#d8552e")),
    ]


def hammer(s):
    return [
        ("M-8 -20L10 -20L14 50L-12 50Z", s.gradient("#b98153", "#5e3a26", angle=0)),
        ("M-46 -46L28 -46Q46 -40 50 -24L28 -12L-46 -12Z", s.gradient("#ffffff", "#a8b8d8", "#5c6a92")),
        ("M-16 -50L12 -50L12 -8L-16 -8Z", s.gradient(*GOLD)),
    ]


def bag(s):
    return [
        ("M-20 -48Q0 -40 20 -48L12 -22L-12 -22Z", s.gradient("#d89a5c", "#8a5636")),
        ("M-14 -26L14 -26Q50 4 42 36Q0 52 -42 36Q-50 4 -14 -26Z", s.gradient("#e8b070", "#a86a3c", "#6a3d26")),
        ("M-18 -32L18 -32L18 -22L-18 -22Z", s.gradient(*GOLD)),
        (ball(0, 12, 17), s.gradient("#fff3b4", "#e8a93a", "#9a5a1c")),
    ]


def gear(s, r=46):
    points = []
    for i in range(8):
        for turn, far in ((-13, 0.76), (-9, 1), (9, 1), (13, 0.76)):
            a = math.radians(i * 45 + turn)
            points.append(f"{r * far * math.cos(a):.1f} {r * far * math.sin(a):.1f}")
    return [("M" + "L".join(points) + "Z", s.gradient("#fbfdff", "#b9c6dc", "#6b7a9c")), (ball(0, 0, 15), "#3a4270")]


def blades(s):
    for turn in (-1, 1):
        with s.group(f"translate({turn * 4} 10) scale({turn} 1) rotate(42) scale(0.27)"):
            arms.sword(s, ELEMENTS["aqua" if turn > 0 else "fire"], 1)
    return []


def book_sign(s):
    with s.group("scale(0.42) translate(-5 36)"):
        arms.book(s, ELEMENTS["aqua"], 1)
    return []


def parcel(s):
    return [
        ("M-38 -10L38 -10L38 42L-38 42Z", s.gradient("#8f7be0", "#4b3a9e")),
        ("M-46 -26L46 -26L46 -6L-46 -6Z", s.gradient("#b3a2f5", "#6250bd")),
        ("M-9 -26L9 -26L9 42L-9 42Z", s.gradient(*GOLD)),
        ("M0 -26Q-38 -28 -34 -44Q-22 -56 0 -26Q22 -56 34 -44Q38 -28 0 -26Z", s.gradient(*GOLD)),
    ]


def list_sign(s):
    return [("M-36 -46L36 -46L36 46L-36 46Z", s.gradient("#fff8e4", "#dcc193"))] + [(f"M-10 {y - 5}L26 {y - 5}L26 {y + 5}L-10 {y + 5}Z", "#9a765e") for y in (-24, 0, 24)] + [(ball(-22, y, 5), "#d8552e") for y in (-24, 0, 24)]


def people(s):
    return [
        (ball(20, -20, 17), s.gradient("#ffd9b0", "#e0a070")),
        ("M-6 40Q-4 2 20 2Q46 2 48 40Z", s.gradient("#7fd08a", "#2f7d52")),
        (ball(-16, -14, 20), s.gradient("#ffe4c4", "#e8ac7c")),
        ("M-48 46Q-46 10 -16 10Q14 10 16 46Z", s.gradient("#8fb8ff", "#3f62c0")),
    ]


def cup(s):
    return [
        ("M-30 -38Q-60 -40 -50 -10Q-40 8 -14 8L-20 -2Q-44 -6 -40 -24Q-36 -28 -28 -26Z", s.gradient(*GOLD)),
        ("M30 -38Q60 -40 50 -10Q40 8 14 8L20 -2Q44 -6 40 -24Q36 -28 28 -26Z", s.gradient(*GOLD)),
        ("M-7 4L7 4L10 32L-10 32Z", s.gradient(*GOLD)),
        ("M-30 -46L30 -46Q32 14 0 16Q-32 14 -30 -46Z", s.gradient("#fff3b4", "#f0b23e", "#a8621e", angle=30)),
        ("M-26 30L26 30L30 46L-30 46Z", s.gradient("#8a5636", "#4c2f22")),
        (star(0, -18, 15, 0.5), "#fffbe6"),
    ]


def bell(s):
    return [(ball(0, 38, 10), s.gradient(*GOLD)), ("M0 -48Q30 -44 30 -6Q32 18 46 32L-46 32Q-32 18 -30 -6Q-30 -44 0 -48Z", s.gradient("#fff3b4", "#f0b23e", "#a8621e"))]


SIGNS = {
    "home": house, "quest": blades, "deck": cards, "equip": hammer, "gacha": lantern, "shop": bag, "menu": gear,
    "story": book_sign, "present": parcel, "mission": list_sign, "friend": people, "arena": cup, "notice": bell,
}
for name, sign in SIGNS.items():
    picture(f"icon_{name}", 88, 88)(lambda s, sign=sign: emblem_later(s, sign))




def emblem_later(s, sign):
    with s.group("translate(44 44) scale(0.74)"):
        ink(s, sign(s), 5)


ARROW = "M-20 -44Q-8 -54 2 -42L34 -8Q42 0 34 8L2 42Q-8 54 -20 44Q-28 34 -18 24L4 0L-18 -24Q-28 -34 -20 -44Z"
GLYPHS = {
    "plus": "M-12 -44L12 -44L12 -12L44 -12L44 12L12 12L12 44L-12 44L-12 12L-44 12L-44 -12L-12 -12Z",
    "minus": "M-44 -12L44 -12L44 12L-44 12Z",
    "sort": "M-44 -40L44 -40L44 -22L-44 -22ZM-44 -9L22 -9L22 9L-44 9ZM-44 22L0 22L0 40L-44 40Z",
    "filter": "M-46 -42L46 -42L12 2L12 34L-12 46L-12 2Z",
    "arrow": ARROW,
}
for name, d in GLYPHS.items():
    picture(f"button_{name}", 88, 88)(lambda s, d=d: on_round(s, [(d, s.gradient(*LIGHT))], 0.42))
picture("arrow", 48, 64)(lambda s: emblem(s, [(ARROW, s.gradient(*GOLD))], 22, 32, 0.56))
picture("lock", 48, 48)(lambda s: emblem(s, [("M-30 -6L-30 -20Q-28 -48 0 -48Q28 -48 30 -20L30 -6L16 -6L16 -20Q14 -34 0 -34Q-14 -34 -16 -20L-16 -6Z", s.gradient("#fbfdff", "#7a88aa")), ("M-38 -8L38 -8L38 44L-38 44Z", s.gradient(*GOLD)), (ball(0, 14, 9), INK)], 24, 24, 0.44))
picture("heart", 48, 48)(lambda s: emblem(s, [("M0 44Q-54 4 -44 -24Q-30 -50 0 -22Q30 -50 44 -24Q54 4 0 44Z", s.gradient("#ff9ab8", "#e83e6a", "#a01f4c"))], 24, 24, 0.44))


# --- texts that are pictures ------------------------------------------------------------------

for i in range(10):
    picture(f"digit_{i}", 24, 36)(lambda s, i=i: s.text(str(i), 12, 29, 32, "#fffbe6", INK, 6, font="M PLUS 1", weight=900))
for name, text in {"day": "日", "hour": "時間", "minute": "分"}.items():
    picture(f"unit_{name}", 28 * len(text) + 4, 36)(lambda s, text=text: s.text(text, s.width / 2, 27, 24, PARCHMENT, INK, 6))

TITLES = {
    "deck": "編成", "defence": "防衛編成", "enhance": "ユニット強化", "friend": "フレンド", "gacha": "召喚", "menu": "メニュー", "quest_confirm": "出撃準備",
    "quest_select": "クエスト選択", "unit": "ユニット", "battle_select": "バトル選択", "equip_enhance": "装備強化", "story": "ストーリー", "unit_enhance": "強化",
    "option": "オプション", "shop": "ショップ", "item_repository": "アイテム倉庫", "friend_list": "フレンド一覧", "present": "プレゼント", "mission": "ミッション",
    "item_shop": "お買いもの", "supporter_select": "助っ人選択", "arena": "闘技場", "arena_deck": "闘技場編成", "arena_reward": "報酬", "oponent_select": "対戦相手選択", "ranking": "ランキング",
    "picture_book": "図鑑",
}


def title(s, text):
    """A screen's name on its ribbon, as the navigation bar shows it."""
    with s.group("translate(0 0)"):
        ribbon(s)
    s.text(text, 210, 55, 37 if len(text) < 7 else 33, s.gradient("#fffdf0", "#f3d9a4"), "#3a1714", 7)


for name, text in TITLES.items():
    picture(f"title_{name}", 420, 92)(lambda s, text=text: title(s, text))


def unknown(s):
    """Stands where a unit's icon is still on its way."""
    cell(s, ("#5a5068", "#2c2438"), ("#d6cbc2", "#75675f"))
    s.circle(58, 46, 21, s.gradient("#a89cb4", "#7a6e8a"))
    s.path("M22 105Q22 70 58 70Q94 70 94 105Z", s.gradient("#a89cb4", "#6a5e7a"))
