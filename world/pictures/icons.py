"""Icons of items, skills, buffs and equipment."""
import arms
from arms import ball, ink
from scenery import lantern
from signs import SYMBOLS, cell, coin, gem_icon, od
from svg import ELEMENTS, GOLD, INDIGO, INK, Sheet, diamond, mix, star

RARITY = {"n": (("#77686a", "#3c3140"), ("#e8dccb", "#8d7b6c")), "r": (("#5e8fd0", "#25396f"), ("#d8efff", "#5b86bd")), "sr": (("#e0a040", "#7a3a24"), ("#fff3c4", "#c98b32")), "ssr": (("#c77be8", "#4b2c8e"), ("#fff0fb", "#e09be0"))}
STEEL = arms.STEEL


def framed(draw, rarity="n", size=116, k=0.86):
    """An icon of 116 pixels (or the same drawn smaller) on the frame of its rarity."""
    sheet = Sheet(116, 116, size / 116)
    cell(sheet, *RARITY[rarity])
    sheet.circle(58, 58, 46, sheet.glow((0, "#ffffff", 0.35), (1, "#ffffff", 0)))
    with sheet.group(f"translate(58 58) scale({k})"):
        draw(sheet)
    return sheet


def drop(s, colours=ELEMENTS["light"], k=1.0):
    with s.group(f"scale({k})"):
        ink(s, [("M0 -44Q32 -6 32 12Q30 40 0 42Q-30 40 -32 12Q-32 -6 0 -44Z", s.gradient(*colours))], 4)
        s.path(star(0, 12, 17, 0.42, 4), "#ffffff")
        s.path("M-20 12Q-20 -4 -8 -20", stroke="#ffffff", stroke_width=6, stroke_linecap="round", opacity=0.7)


def full_sky(s):
    for x, y, k, kind in ((-22, 12, 0.62, "aqua"), (22, 12, 0.62, "dark"), (0, -4, 0.8, "light")):
        with s.group(f"translate({x} {y})"):
            drop(s, ELEMENTS[kind], k)


def ticket(s, colours=("#ffd98a", "#e0913a", "#a85f22"), mark=None):
    with s.group("rotate(-12)"):
        d = "M-46 -26L46 -26L46 -10A10 10 0 0 0 46 10L46 26L-46 26L-46 10A10 10 0 0 0 -46 -10Z"
        ink(s, [(d, s.gradient(*colours))], 4)
        s.path("M-28 -22L-28 22", stroke="#ffffff", stroke_width=3, stroke_dasharray="4 5", opacity=0.8)
        s.path(mark or star(10, 0, 17, 0.45), "#fff8e0", stroke=colours[2], stroke_width=3, stroke_linejoin="round")


def wick(s, kind):
    c = ELEMENTS[kind]
    s.circle(0, -16, 44, s.glow((0, c[0], 0.9), (1, c[1], 0)))
    ink(s, [("M-8 -4L8 -4L12 40Q0 48 -12 40Z", s.gradient("#fff6e4", "#d9b98a")), ("M-20 34L20 34L26 46L-26 46Z", s.gradient(*GOLD)), ("M2 -48Q26 -20 22 -6Q16 10 0 10Q-18 10 -22 -6Q-22 -20 -8 -28Q-10 -40 2 -48Z", s.gradient("#fffbe0", c[0], c[1]))], 4)
    with s.group("translate(0 -10) scale(0.24)"):
        s.path(SYMBOLS[kind], c[2], opacity=0.75)


def sand(s):
    ink(s, [("M-14 -34L14 -34L12 -20L-12 -20Z", s.gradient("#b98153", "#5e3a26")), ("M-12 -22L12 -22Q36 0 34 26Q32 42 0 42Q-32 42 -34 26Q-36 0 -12 -22Z", s.gradient("#dff4ff", "#9fc4e0"))], 4)
    s.path("M-30 18Q-10 6 6 16Q22 22 30 12Q34 40 0 38Q-32 40 -30 18Z", s.gradient("#ffe9a8", "#e0a84a"))
    for x, y in ((-12, 26), (10, 30), (0, 20), (18, 24)):
        s.path(diamond(x, y, 4, 6), "#ffffff")
    s.path("M-22 4Q-18 -6 -10 -12", stroke="#ffffff", stroke_width=5, stroke_linecap="round", opacity=0.8)


def pack(s):
    ink(s, [("M-24 -40Q0 -24 24 -40L12 -16L-12 -16Z", s.gradient(*ELEMENTS["fire"])), ("M-40 34Q-46 -16 0 -18Q46 -16 40 34Q0 48 -40 34Z", s.gradient(*ELEMENTS["fire"]))], 4)
    for x, y in ((-22, 10), (0, 24), (22, 8), (2, -2)):
        s.circle(x, y, 5, "#ffe0b8")


def token(s):
    lantern(s, 0, -4, 0.78)


def medal(s):
    ink(s, [("M-26 -46L-6 -46L8 0L-12 6Z", s.gradient(*ELEMENTS["dark"])), ("M26 -46L6 -46L-8 0L12 6Z", s.gradient(*ELEMENTS["fire"])), (ball(0, 16, 28), s.gradient("#fff3b4", "#e8a93a", "#9a5a1c"))], 4)
    s.path(star(0, 16, 18, 0.5), "#fff8d4", stroke="#9a5a1c", stroke_width=3)


def scroll(s, colours):
    with s.group("rotate(-14)"):
        ink(s, [("M-30 -30L30 -30L30 30L-30 30Z", s.gradient("#fff4d8", "#e0c08c")), ("M-40 -42L40 -42L40 -26L-40 -26Z", s.gradient(*colours)), ("M-40 26L40 26L40 42L-40 42Z", s.gradient(*colours))], 4)
        s.path(star(0, 0, 17, 0.45, 8), colours[1])


BOLT = "M6 -19L-12 4L0 4L-5 19L14 -4L2 -4Z"


def small(draw, k):
    """A drawing made for a square of 64, brought around the middle."""

    def drawn(s):
        with s.group(f"scale({k}) translate(-32 -32)"):
            width, s.width = s.width, 64
            draw(s)
            s.width = width

    return drawn


ITEMS = {
    "10000": (small(gem_icon, 1.3), "ssr"), "20000": (small(coin, 1.3), "r"), "30000": (small(od, 1.3), "r"),
    "100100": (drop, "r"), "100200": (full_sky, "sr"), "110100": (lambda s: ticket(s, ELEMENTS["dark"]), "r"),
    "200100": (lambda s: wick(s, "fire"), "r"), "200200": (lambda s: wick(s, "aqua"), "r"), "200300": (lambda s: wick(s, "wood"), "r"),
    "200400": (lambda s: wick(s, "light"), "r"), "200500": (lambda s: wick(s, "dark"), "r"), "200600": (sand, "n"),
    "100300": (lambda s: drop(s, ELEMENTS["fire"]), "r"), "400100": (pack, "r"), "400200": (pack, "ssr"), "800100": (token, "sr"), "500100": (token, "r"), "500200": (medal, "sr"),
    "600000": (lambda s: scroll(s, ELEMENTS["wood"]), "r"), "600100": (lambda s: scroll(s, ELEMENTS["aqua"]), "sr"), "600200": (lambda s: scroll(s, ELEMENTS["fire"]), "ssr"),
    "700100": (lambda s: ticket(s), "sr"), "700200": (lambda s: ticket(s, ELEMENTS["light"]), "ssr"), "700400": (lambda s: ticket(s, ELEMENTS["aqua"], mark=BOLT), "r"),
}


# --- skills and buffs --------------------------------------------------------------------------------


def round_badge(s, colours):
    s.circle(0, 0, 47, INK)
    s.circle(0, 0, 44.5, s.gradient(*GOLD))
    s.circle(0, 0, 39.5, INK)
    s.circle(0, 0, 38, s.glow(colours[0], colours[1], colours[2], radius=0.62))
    s.path("M-30 -14Q-20 -34 4 -36", stroke="#ffffff", stroke_width=5, stroke_linecap="round", opacity=0.5)


HEART = "M0 34Q-42 4 -34 -18Q-24 -38 0 -16Q24 -38 34 -18Q42 4 0 34Z"
SHIELD = "M0 -36L30 -26Q32 14 0 36Q-32 14 -30 -26Z"
UP = "M0 -34L30 0L13 0L13 32L-13 32L-13 0L-30 0Z"
CROWN = "M-34 24L-38 -18L-16 0L0 -30L16 0L38 -18L34 24Z"
SKILLS = {
    "heal": (ELEMENTS["wood"], HEART, ("#ffd0e0", "#f0608c")), "guard": (ELEMENTS["aqua"], SHIELD, ("#ffffff", "#9fb4e0")),
    "rise": (ELEMENTS["fire"], UP, ("#fff8c0", "#ffb43c")), "passive": (INDIGO, star(0, 0, 34, 0.45, 8), ("#e0e8ff", "#8fa4f0")),
    "status": (INDIGO, "M-30 30L-30 4L-14 4L-14 30ZM-8 30L-8 -14L8 -14L8 30ZM14 30L14 -32L30 -32L30 30Z", ("#fff8c0", "#f0b23e")),
    "leader": (ELEMENTS["dark"], CROWN, ("#fff3b4", "#f0b23e")), "mystery": (ELEMENTS["dark"], star(0, 0, 38, 0.4, 4), ("#ffffff", "#e0a0ff")),
    "all_mystery": (("#ffe9a8", "#d8552e", "#6f1d44"), star(0, 0, 38, 0.6, 12), ("#ffffff", "#ffd45c")),
}


def skill(name):
    def draw(s):
        if name in arms.KINDS:
            round_badge(s, ("#ffcf8a", "#c4512e", "#5c1c28"))
            arms.icon(s, name, ELEMENTS["light"], 0, 0, 78)
            return
        colours, d, fill = SKILLS[name]
        round_badge(s, colours)
        with s.group("scale(0.78)"):
            ink(s, [(d, s.gradient(*fill))], 4)
        if name.endswith("mystery"):
            s.circle(0, 0, 30, s.glow((0, "#ffffff", 0.9), (0.4, "#ffffff", 0.2), (1, "#ffffff", 0)))

    return draw


def plain(draw, size):
    """A drawing around the middle of a square of 100, without a frame."""
    sheet = Sheet(100, 100, size / 100)
    with sheet.group("translate(50 50)"):
        draw(sheet)
    return sheet


SWORD = "M-5 34L-5 14L-20 14L-20 5L-8 5L-8 -24L0 -38L8 -24L8 5L20 5L20 14L5 14L5 34Z"
BUFFS = {
    "atk_up": (SWORD, "up"), "atk_down": (SWORD, "down"), "def_up": (SHIELD, "up"), "def_down": (SHIELD, "down"),
    "mdef_up": (star(0, 0, 36, 0.5, 6), "up"), "crit_up": (star(0, 0, 38, 0.4, 4), "up"),
    "poison": ("M0 -36Q30 -4 28 14Q24 36 0 36Q-24 36 -28 14Q-30 -4 0 -36Z", "#9a4cd0"), "sleep": ("M-24 -30L24 -30L24 -20L-6 20L24 20L24 32L-26 32L-26 22L4 -18L-24 -18Z", "#5f7fd0"),
    "paralysis": ("M8 -38L-22 6L-2 6L-10 38L24 -8L2 -8Z", "#e0b030"), "silence": ("M-34 -22L34 -22L34 14L4 14L-14 34L-12 14L-34 14Z", "#7a7488"),
    "regene": (HEART, "#3fa553"), "counter": ("M-30 -6Q-26 -34 2 -34Q32 -32 32 0Q30 32 0 34L0 20Q18 18 18 0Q16 -18 2 -20Q-12 -20 -16 -6L-4 -6L-24 18L-42 -6Z", "#d8552e"),
    "chaser": ("M-36 -28L-4 0L-36 28L-36 -28ZM2 -28L36 0L2 28Z", "#f08a2c"),
}


def buff(name):
    d, kind = BUFFS[name]
    colour = {"up": "#d8452e", "down": "#3f62c0"}.get(kind, kind)

    def draw(s):
        s.rect(-46, -46, 92, 92, 20, INK)
        s.rect(-42, -42, 84, 84, 17, s.gradient(mix(colour, "#ffffff", 0.35), colour, mix(colour, INK, 0.45)))
        ink(s, [(d, s.gradient("#ffffff", "#f6e6c4"))], 3)
        if kind in ("up", "down"):
            with s.group(f"translate(26 24) scale(0.52 {0.52 if kind == 'up' else -0.52})"):
                ink(s, [(UP, s.gradient("#fff3a0", "#ff9a3c") if kind == "up" else s.gradient("#c0f0ff", "#4c9cf0"))], 6)

    return draw


def buff_on(s, name):
    with s.group("translate(28 28) scale(0.56)"):
        buff(name)(s)


# --- equipment ---------------------------------------------------------------------------------------

KINDS = tuple(arms.KINDS)
LOOK = {  # beside the plain ones, whose element follows from the kind
    "1002005": ("fire", 3, "ssr"), "3002005": ("light", 3, "ssr"), "1001004": ("fire", 2, "sr"), "2001004": ("wood", 2, "sr"), "7001004": ("aqua", 2, "sr"), "3001004": ("light", 2, "sr"), "4001004": ("wood", 2, "sr"),
}
PLAIN = {"sword": "aqua", "axe": "fire", "spear": "light", "bow": "wood", "hand": "fire", "book": "dark", "wand": "aqua"}
EQUIPMENT = ["1001003", "2001003", "3001003", "4001003", "5001003", "6001003", "7001003", "1001004", "2001004", "3001004", "4001004", "7001004", "1002005", "3002005"]
BASES = [f"{i}000000" for i in range(1, 8)]


def equipment(number):
    """Kind, colours, tier and rarity of a piece, from its number."""
    if number == "0000000":
        return None
    kind = KINDS[int(number[0]) - 1]
    colour, tier, rarity = LOOK.get(number, (PLAIN[kind], 1, "r" if number in EQUIPMENT else "n"))
    return kind, ELEMENTS[colour], tier, rarity


def equip_icon(number, size):
    look = equipment(number)
    if not look:
        return framed(lambda s: s.path("M-22 0L22 0M0 -22L0 22", stroke="#ffffff", stroke_width=8, stroke_linecap="round", opacity=0.3), "n", size)
    kind, colours, tier, rarity = look

    def draw(s):
        with s.group(opacity=0.3 if number in BASES else 1):  # it only says what would fit there
            arms.icon(s, kind, colours, 0, 0, 94, tier)

    return framed(draw, rarity, size, 1)


def equip_picture(number):
    """The large picture, 1024 × 1024."""
    s = Sheet(1024, 1024)
    kind, colours, tier, rarity = equipment(number)
    s.circle(512, 512, 480, s.glow((0, colours[0], 0.8), (0.5, colours[1], 0.25), (1, colours[1], 0)))
    if tier > 1:
        s.path(star(512, 512, 470, 0.62, 12), "#ffffff", opacity=0.12)
    arms.icon(s, kind, colours, 512, 512, 860, tier)
    for x, y, r in ((180, 250, 44), (840, 300, 34), (800, 800, 50), (230, 760, 30)):
        s.path(diamond(x, y, r * 0.65, r), "#fffbe6")
    return s
