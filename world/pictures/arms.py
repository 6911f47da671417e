"""Weapons, drawn once: the grip lies at (0, 0), the weapon points up. Icons, equipment pictures
and the weapons in the figures' hands are all made from these.

`tier` is 1 for a plain one, 2 for a richer one, and 3 for the two that have a name of their own.
"""
from svg import GOLD, INK, diamond, mix, star

STEEL = ("#fbfdff", "#b9c6dc", "#6b7a9c")
WOOD = ("#a8764c", "#7a4f33", "#4c2f22")


def ink(sheet, shapes, width=7, colour=INK):
    """Draws shapes that read as one thing: first their common dark outline, then their colours."""
    for d, _ in shapes:
        sheet.path(d, colour, stroke=colour, stroke_width=width * 2, stroke_linejoin="round", stroke_linecap="round")
    for d, fill in shapes:
        sheet.path(d, fill)


def bar(x, top, bottom, w, r=4):
    return f"M{x - w / 2} {top + r}Q{x - w / 2} {top} {x} {top}Q{x + w / 2} {top} {x + w / 2} {top + r}L{x + w / 2} {bottom - r}Q{x + w / 2} {bottom} {x} {bottom}Q{x - w / 2} {bottom} {x - w / 2} {bottom - r}Z"


def ball(x, y, r):
    return f"M{x - r} {y}A{r} {r} 0 1 1 {x + r} {y}A{r} {r} 0 1 1 {x - r} {y}Z"


def gem(sheet, x, y, r, colours):
    sheet.circle(x, y, r + 4, INK)
    sheet.circle(x, y, r, sheet.glow(colours[0], colours[1], colours[2], centre=(0.35, 0.3), radius=0.8))
    sheet.circle(x - r * 0.35, y - r * 0.4, r * 0.28, "#ffffff", opacity=0.85)


BLAZE = "M-26 -50C-70 -66 -92 -110 -80 -164C-74 -150 -66 -144 -58 -142C-80 -190 -82 -240 -60 -292C-58 -270 -52 -256 -42 -250C-54 -316 -30 -352 -4 -376C10 -386 14 -396 12 -414C46 -394 62 -356 46 -304C56 -310 64 -324 66 -342C92 -292 88 -236 58 -188C68 -190 78 -200 84 -216C104 -150 84 -78 26 -50Z"


def sword(s, c, tier):
    steel, gold = s.gradient(*STEEL, angle=0), s.gradient(*GOLD)
    if tier > 2:  # it burns
        ink(s, [(BLAZE, s.gradient(c[0], c[1], mix(c[1], c[2], 0.4)))])
        with s.group("translate(0 -20) scale(0.74 0.86)"):
            s.path(BLAZE, s.gradient("#fffbd0", "#ffd45c", "#ff9a3c"))
        steel = s.gradient("#ffffff", "#fff3c8", "#f0b45c", angle=0)
    wide = 20 + 4 * tier
    blade = f"M{-wide} -40L{-wide - 2} -250Q{-wide} -300 0 -345Q{wide} -300 {wide + 2} -250L{wide} -40Z"
    guard = "M-62 -52Q-70 -30 -50 -26L-14 -18L14 -18L50 -26Q70 -30 62 -52Q40 -44 0 -46Q-40 -44 -62 -52Z"
    if tier > 1:
        guard = "M-70 -78Q-92 -40 -52 -26L-14 -16L14 -16L52 -26Q92 -40 70 -78Q62 -50 24 -52L0 -40L-24 -52Q-62 -50 -70 -78Z"
    ink(s, [(blade, steel), (bar(0, -20, 62, 20), s.gradient(*WOOD, angle=0)), (guard, gold), (ball(0, 70, 14), gold)])
    s.path(f"M0 -44L0 -335Q{wide - 2} -296 {wide - 2} -250L{wide - 4} -44Z", "#3b4a78", opacity=0.28)
    s.path(f"M-5 -60L-4 -250L0 -290L4 -250L5 -60Z", c[1], opacity=0.75)
    for y in (-4, 14, 32):
        s.path(f"M-10 {y + 6}L10 {y - 4}", stroke=GOLD[1], stroke_width=4)
    gem(s, 0, -34, 10 + 2 * tier, c)


def axe(s, c, tier):
    steel = s.gradient(*STEEL, angle=20)
    head = "M6 -292Q78 -352 122 -300Q146 -226 104 -146Q72 -196 6 -198Z"
    back = "M-6 -292Q-78 -352 -122 -300Q-146 -226 -104 -146Q-72 -196 -6 -198Z" if tier > 1 else "M-6 -282L-58 -262L-58 -226L-6 -210Z"
    ink(s, [(bar(0, -322, 110, 24), s.gradient(*WOOD, angle=0)), (head, steel), (back, steel), (bar(0, -310, -186, 38, 8), s.gradient(*GOLD, angle=0)), (ball(0, 112, 16), s.gradient(*GOLD))])
    s.path("M108 -306Q134 -228 102 -158Q120 -230 96 -296Z", "#ffffff", opacity=0.8)
    s.path("M24 -270Q70 -292 84 -246Q82 -212 24 -222Z", c[1], opacity=0.8)
    if tier > 1:
        s.path("M-24 -270Q-70 -292 -84 -246Q-82 -212 -24 -222Z", c[1], opacity=0.8)
    gem(s, 0, -248, 13, c)


def spear(s, c, tier):
    steel, shaft, gold = s.gradient(*STEEL, angle=0), s.gradient(*WOOD, angle=0), s.gradient(*GOLD)
    head = "M0 -420Q34 -350 30 -308Q22 -280 0 -266Q-22 -280 -30 -308Q-34 -350 0 -420Z"
    crescent = "M-10 -270Q-54 -276 -62 -332Q-84 -262 -14 -238L14 -238Q84 -262 62 -332Q54 -276 10 -270Z"
    wings = (crescent, gold) if tier > 1 else ("M-16 -268L16 -268L12 -236L-12 -236Z", gold)
    if tier > 2:  # it carries the ring of light of those who have grown beyond themselves
        shaft, wings = s.gradient("#ffffff", "#f0e4d0", "#a890a0", angle=0), (crescent, s.gradient("#ffffff", "#c8d4ff"))
        with s.group("translate(0 -292) scale(0.82 1)"):
            s.circle(0, 0, 128, s.glow((0, "#ffffff", 0.9), (0.6, c[0], 0.6), (1, c[0], 0), at=(0, 0, 128)))
            for colour, wide in ((INK, 32), ("#ffd45c", 19), ("#fffbe0", 7)):
                s.circle(0, 0, 98, stroke=colour, stroke_width=wide)
            for turn in (45, 135, 225, 315):
                with s.group(f"rotate({turn}) translate(0 -98)"):
                    ink(s, [(diamond(0, 0, 22, 42), "#ffffff")], 5)
    ink(s, [(bar(0, -270, 170, 18), shaft), (bar(0, 150, 186, 22), gold), wings, (head, steel)])
    s.path("M0 -412Q30 -350 26 -308Q20 -284 0 -272Z", "#3b4a78", opacity=0.28)
    s.path("M-12 -232Q-34 -200 -22 -150Q-8 -168 0 -152Q8 -168 22 -150Q34 -200 12 -232Z", c[1], stroke=INK, stroke_width=5, stroke_linejoin="round")
    gem(s, 0, -252, 11, c)


def bow(s, c, tier):
    string = "M-44 -214L-44 214"
    s.path(string, stroke=INK, stroke_width=10)
    s.path(string, stroke="#fff6dc", stroke_width=4)
    limb = "M-50 -224Q-34 -234 -26 -214Q70 -130 60 0Q70 130 -26 214Q-34 234 -50 224Q-52 206 -38 200Q32 110 30 0Q32 -110 -38 -200Q-52 -206 -50 -224Z"
    shapes = [(limb, s.gradient(c[0], c[1], c[2], angle=0))]
    if tier > 1:
        shapes += [("M20 -150Q74 -168 92 -214Q98 -140 48 -96Z", s.gradient(*GOLD)), ("M20 150Q74 168 92 214Q98 140 48 96Z", s.gradient(*GOLD))]
    ink(s, shapes + [(bar(46, -48, 48, 34, 10), s.gradient(*WOOD, angle=0))])
    for y in (-44, 44):
        s.path(f"M28 {y}L64 {y}", stroke=GOLD[1], stroke_width=9, stroke_linecap="round")
    gem(s, 46, 0, 11, c)


def hand(s, c, tier):
    steel = s.gradient(*STEEL, angle=0)
    blades = [(f"M{x - 13} -60Q{x - 16} -150 {x + lean} {top}Q{x + 18} -140 {x + 13} -60Z", steel) for x, top, lean in ((-44, -196, -16), (0, -226, 0), (44, -196, 16))]
    glove = "M-70 -70Q-74 -92 -50 -92L50 -92Q74 -92 70 -70L66 -6Q60 20 40 24L-40 24Q-60 20 -66 -6Z"
    ink(s, blades + [("M-46 16L46 16L58 76Q0 96 -58 76Z", s.gradient(*GOLD)), (glove, s.gradient(*c))])
    for x in (-35, 0, 35):
        s.path(f"M{x} -88L{x} -40", stroke=c[2], stroke_width=6, stroke_linecap="round")
    s.path("M-52 50Q0 66 52 50", stroke=GOLD[2], stroke_width=6)
    gem(s, 0, -8, 14 + 2 * tier, c if tier == 1 else ("#ffffff", c[0], c[1]))


def book(s, c, tier):
    cover = "M-88 -150Q-88 -166 -72 -166L72 -166Q88 -166 88 -150L88 70Q88 86 72 86L-72 86Q-88 86 -88 70Z"
    ink(s, [("M-72 -150L98 -150L98 98L-60 98Q-82 96 -82 76Z", s.gradient("#fff8e4", "#cdb68e")), (cover, s.gradient(*c, angle=60))])
    s.path("M-58 -166L-58 86", stroke=c[2], stroke_width=8)
    s.rect(-44, -148, 116, 216, 8, "none", stroke=s.gradient(*GOLD), stroke_width=6)
    for x, y in ((72, -150), (72, 70)):
        s.path(f"M{x + 14} {y - (14 if y < 0 else -14)}L{x - 24} {y - (14 if y < 0 else -14)}L{x + 14} {y + (24 if y < 0 else -24)}Z", s.gradient(*GOLD))
    s.path(star(14, -40, 44, 0.42, 8 if tier > 1 else 4), s.gradient(*GOLD), stroke=INK, stroke_width=4, stroke_linejoin="round")
    gem(s, 14, -40, 14, c)


def wand(s, c, tier):
    shaft = bar(0, -250, 150, 18)
    moon = "M-10 -236Q-78 -262 -74 -330Q-66 -392 -8 -404Q-40 -366 -36 -326Q-30 -286 10 -276Q52 -284 56 -322Q60 -346 48 -366Q88 -338 78 -292Q66 -240 10 -236Z"
    ink(s, [(shaft, s.gradient(*WOOD, angle=0)), (moon, s.gradient(*GOLD)), (bar(0, -244, -204, 30, 8), s.gradient(*GOLD)), (ball(0, 152, 12), s.gradient(*GOLD))])
    gem(s, 8, -330, 30 + 3 * tier, c)
    if tier > 1:
        s.path(diamond(64, -404, 16, 22), "#fffbe0")
        s.path(diamond(-70, -250, 10, 14), "#fffbe0")
    s.path("M-9 -190L9 -176M-9 -170L9 -156", stroke=c[1], stroke_width=6)


KINDS = {"sword": sword, "axe": axe, "spear": spear, "bow": bow, "hand": hand, "book": book, "wand": wand}
# where the weapon's middle lies, and how much of a 100-pixel icon's diagonal it may fill
FIT = {"sword": (0, -135, 0.25), "axe": (19, -145, 0.21), "spear": (0, -120, 0.2), "bow": (14, 0, 0.225), "hand": (0, -70, 0.28), "book": (5, -35, 0.31), "wand": (0, -128, 0.205)}


def icon(sheet, kind, colours, x=50, y=50, size=100, tier=1):
    """The weapon slanted into a square, middle at (x, y)."""
    turn = {"hand": 20, "book": -10}.get(kind, 40)
    cx, cy, k = FIT[kind]
    k *= size / 100
    stout = 1 if kind in ("hand", "book") else 1.35  # slender weapons read better a little wider
    with sheet.group(f"translate({x} {y}) rotate({turn}) scale({k * stout:.4f} {k:.4f}) translate({-cx} {-cy})"):
        KINDS[kind](sheet, colours, tier)
