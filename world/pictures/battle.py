"""What the battle shows on its map and around it: tiles, marks, arrows, digits. All of it ships inside the client."""
from arms import ball, ink
from interface import GLYPH, LIGHT, lantern, on_round
from registry import picture
from svg import ELEMENTS, GOLD, INK, diamond, star

TILE = 125
# light, main and dark colour of what a tile can mean
MEANINGS = {
    "move": ("#b4e8ff", "#3f9cf0", "#1d4f9c"), "attack": ("#ffc0a8", "#f0483c", "#8c1c2c"), "support": ("#d0ffb0", "#4fc060", "#1c6a44"),
    "mystery": ("#ecc8ff", "#a04cf0", "#4a1c8c"), "first_position": ("#fff4b0", "#f0b83c", "#96601c"), "goal": ("#ffffff", "#ffd45c", "#c06a1c"),
}


def base(s, c):
    """The colour of a tile; the ground shines through."""
    s.rect(3, 3, 119, 119, 13, s.glow((0, c[1], 0.3), (0.62, c[1], 0.44), (1, c[1], 0.72), radius=0.75))
    s.rect(5, 5, 115, 115, 11, "none", stroke=c[2], stroke_width=2, opacity=0.5)
    s.rect(6.5, 6.5, 112, 112, 10, "none", stroke=c[0], stroke_width=2.5, opacity=0.9)


def cursor(s, c):
    """Four golden corners around a tile, on a ring of its colour."""
    s.rect(8, 8, 119, 119, 14, "none", stroke=c[1], stroke_width=7, opacity=0.45)
    s.rect(9, 9, 117, 117, 13, "none", stroke=c[0], stroke_width=2.5)
    corner = "M0 38L0 12Q0 0 12 0L38 0L30 9L14 9Q9 9 9 14L9 30Z"
    for x, y, turn in ((3, 3, 0), (132, 3, 90), (132, 132, 180), (3, 132, 270)):
        with s.group(f"translate({x} {y}) rotate({turn})"):
            ink(s, [(corner, s.gradient(*GOLD))], 2)
            s.path(diamond(6, 6, 5, 5), "#fffbe6")


for name, colours in MEANINGS.items():
    picture(f"battle/tile_{name}", TILE, TILE)(lambda s, c=colours: base(s, c))
    picture(f"battle/cursor_{name}", 135, 135)(lambda s, c=colours: cursor(s, c))


# --- the way a unit walks: pieces 1 to 14, each on a tile of its own ---------------------------------------------

MIDDLE = TILE / 2
SIDES = {"+y": (MIDDLE, 0), "+x": (TILE, MIDDLE), "-y": (MIDDLE, TILE), "-x": (0, MIDDLE)}
STARTS = [(None, side) for side in SIDES]  # leaving to a side
LANES = [("-x", "+x"), ("-y", "+y"), ("-x", "+y"), ("+x", "+y"), ("+x", "-y"), ("-x", "-y")]
HEADS = [(side, None) for side in ("-y", "-x", "+y", "+x")]  # arriving from a side


def way(s, enter, leave):
    middle = f"{MIDDLE} {MIDDLE}"
    points = [f"{x} {y}" for x, y in (SIDES[side] for side in (enter, leave) if side)]
    bent = enter and leave and enter[1] != leave[1]
    d = f"M{points[0]}Q{middle} {points[1]}" if bent else f"M{points[0]}L{points[1]}" if len(points) > 1 else f"M{points[0]}L{middle}"
    turn = {"-y": 0, "-x": 90, "+y": 180, "+x": 270}.get(enter, 0)
    head = "M-40 10L0 -44L40 10L14 6L14 16L-14 16L-14 6Z"
    for width, colour, grow in ((34, INK, 5), (28, "#fffbe6", 2), (20, "#ff9a3c", -2)):
        s.path(d, stroke=colour, stroke_width=width)
        if not enter:
            s.circle(MIDDLE, MIDDLE, 21 + grow, colour)
        if not leave:
            with s.group(f"translate({MIDDLE} {MIDDLE}) rotate({turn})"):
                s.path(head, colour, stroke=colour if grow > 0 else "none", stroke_width=max(0, 2 * grow), stroke_linejoin="round")


for i, (enter, leave) in enumerate(STARTS + LANES + HEADS, 1):
    picture(f"battle/arrow_{i}", TILE, TILE)(lambda s, enter=enter, leave=leave: way(s, enter, leave))


@picture("battle/danger_area", 256, 384)
def danger_area(s):
    """Cells of 64. Upper left: a tile by itself; upper right: corners that turn inwards; below: edges around a middle."""
    red, bright = "#e83040", "#ffb0a0"

    def ground(x, y, w, h):
        s.rect(x, y, w, h, 0, red, opacity=0.34)
        for i in range(-h, w, 32):  # stripes that go on from cell to cell
            left, right = max(0, i), min(w, i + h)
            s.path(f"M{x + left} {y + h - (left - i)}L{x + right} {y + h - (right - i)}", stroke=red, stroke_width=7, opacity=0.3)

    ground(0, 0, 128, 128)
    ground(128, 0, 128, 128)
    ground(0, 128, 256, 256)
    for x, y, size in ((0, 0, 128), (0, 128, 256)):
        s.rect(x + 4, y + 4, size - 8, size - 8, 9, "none", stroke=red, stroke_width=7, opacity=0.7)
        s.rect(x + 4, y + 4, size - 8, size - 8, 9, "none", stroke=bright, stroke_width=3)
    for x, y, dx, dy in ((128, 0, 1, 1), (256, 0, -1, 1), (256, 128, -1, -1), (128, 128, 1, -1)):
        s.path(f"M{x} {y + 4 * dy}L{x + 4 * dx} {y + 4 * dy}L{x + 4 * dx} {y}", stroke=red, stroke_width=7, opacity=0.7)
        s.path(f"M{x} {y + 4 * dy}L{x + 4 * dx} {y + 4 * dy}L{x + 4 * dx} {y}", stroke=bright, stroke_width=3)


@picture("battle/crest", 620, 150)
def crest(s):
    """What the header shows while nobody is chosen: a lantern between two golden rules."""
    s.circle(310, 75, 74, s.glow((0, "#ffd45c", 0.4), (1, "#ffd45c", 0)))
    for side in (-1, 1):
        x = 310 + side * 60
        s.path(f"M{x} 71L{x + side * 225} 75L{x} 79Z", GOLD[1], opacity=0.75)
        s.path(diamond(x + side * 24, 75, 10, 16), "#fff0b0")
    with s.group("translate(310 78) scale(0.95)"):
        ink(s, lantern(s), 4)


# --- digits and marks over the units -------------------------------------------------------------------------------


def digits(name, width, height, size, colours, line=6):
    for i in range(10):
        picture(f"{name}_{i}", width, height)(lambda s, i=i: s.text(str(i), width / 2, height / 2 + size * 0.365, size, s.gradient(*colours), INK, line, font="M PLUS 1", weight=900))


digits("battle/hp", 17, 26, 24, ("#ffffff", "#f4ead8"), 4.5)


@picture("battle/hp_base", 100, 20, 6, pivot=(0, 0.5))
def hp_base(s):
    s.rect(0, 0, 100, 20, 6, INK)
    s.rect(1.5, 1.5, 97, 17, 5, s.gradient("#3a3048", "#241a30"))


@picture("battle/hp_bar", 100, 20, 6, pivot=(0, 0.5), c=("#d4f8a0", "#5fc855", "#2a8a48"))
@picture("battle/hp_bar_enemy", 100, 20, 6, pivot=(0, 0.5), c=("#ffc0a0", "#f0584a", "#a02838"))
def hp_bar(s, c):
    """It grows from the left."""
    s.rect(2.5, 2.5, 95, 15, 4, s.gradient(*c))
    s.rect(4.5, 4, 91, 4.5, 2, "#ffffff", opacity=0.45)


def charge(s, number):
    """How many turns a mystery still needs; at 0 it is ready."""
    c = ELEMENTS["dark"] if number else ("#fffbd0", "#ffc63e", "#d8602a")
    if not number:
        s.path(star(36, 36, 35, 0.72, 10), "#ffe08a", opacity=0.9)
    ink(s, [("M36 5L63 20L63 52L36 67L9 52L9 20Z", s.gradient(*GOLD))], 2)
    s.path("M36 11L58 23L58 49L36 61L14 49L14 23Z", s.glow(*c, radius=0.6))
    if number:
        s.text(str(number), 36, 52, 44, "#ffffff", c[2], 8, font="M PLUS 1", weight=900)
    else:
        s.path(star(36, 36, 18, 0.42, 4), "#ffffff", stroke=c[2], stroke_width=2)


for i in range(10):
    picture(f"battle/mystery_{i}", 72, 72)(lambda s, i=i: charge(s, i))

SIGNS = {  # over those whom a skill can reach
    "attack": ("attack", ["M-6 34L-6 14L-20 14L-20 5L-8 5L-8 -26L0 -40L8 -26L8 5L20 5L20 14L6 14L6 34Z"]),
    "heal": ("support", ["M-11 -34L11 -34L11 -11L34 -11L34 11L11 11L11 34L-11 34L-11 11L-34 11L-34 -11L-11 -11Z"]),
    "support": ("first_position", ["M0 -36L32 -2L14 -2L14 32L-14 32L-14 -2L-32 -2Z"]),
}


def balloon(s, c, shapes):
    s.ellipse(42, 44, 32, 30, "#0c0710", opacity=0.35)
    ink(s, [("M42 6C66 6 78 20 78 38C78 54 66 66 52 69L42 84L32 69C18 66 6 54 6 38C6 20 18 6 42 6Z", s.gradient(*GOLD))], 2.5)
    s.path("M42 11C62 11 73 23 73 38C73 53 61 63 42 64C23 63 11 53 11 38C11 23 22 11 42 11Z", s.gradient(*c))
    with s.group("translate(42 38) scale(0.56)"):
        ink(s, [(d, s.gradient(*GLYPH)) for d in shapes], 4)


for name, (meaning, shapes) in SIGNS.items():
    picture(f"battle/balloon_{name}", 84, 88)(lambda s, c=MEANINGS[meaning], shapes=shapes: balloon(s, c, shapes))


def arrow(s, c, turn):
    with s.group(f"translate(20 20) rotate({turn})"):
        ink(s, [("M0 -15L14 1L6 1L6 14L-6 14L-6 1L-14 1Z", s.gradient(*c))], 2.5)


picture("battle/up", 40, 40)(lambda s: arrow(s, ("#fff3a0", "#ff9a3c", "#e0482c"), 0))
picture("battle/down", 40, 40)(lambda s: arrow(s, ("#e0f4ff", "#5fa8f0", "#2f5fb8"), 180))


# --- the buttons around the map ------------------------------------------------------------------------------------

BUTTONS = {
    "menu": ["M-38 -36L38 -36L38 -20L-38 -20Z", "M-38 -8L38 -8L38 8L-38 8Z", "M-38 20L38 20L38 36L-38 36Z"],
    "auto": ["M-40 -34L-2 0L-40 34Z", "M2 -34L40 0L2 34Z"],
    "turn_end": ["M-34 -8Q-30 -38 2 -38Q38 -36 38 0Q36 36 0 38Q-20 38 -32 22L-18 12Q-10 22 0 22Q20 20 21 0Q20 -20 2 -21Q-14 -21 -18 -8L-4 -8L-28 18L-50 -8Z"],
    "danger": ["M0 -44L46 38L-46 38Z"],
    "formation": ["M-42 -31L10 -31L10 -46L44 -21L10 4L10 -11L-42 -11Z", "M42 11L-10 11L-10 -4L-44 21L-10 46L-10 31L42 31Z"],
    "party": [ball(0, -18, 18), "M-34 42Q-32 6 0 6Q32 6 34 42Z"],
}


def button(s, name):
    on_round(s, [(d, s.gradient(*LIGHT)) for d in BUTTONS[name]], 0.44)
    if name == "danger":
        s.path("M41 35L47 35L46 48L42 48ZM41 51L47 51L47 56L41 56Z", "#8c1c2c")


for name in BUTTONS:
    picture(f"battle/button_{name}", 88, 88)(lambda s, name=name: button(s, name))


@picture("battle/push", 160, 56)
def push(s):
    """Lights up at the edge of the screen when the map goes no further. It points up."""
    s.ellipse(80, 56, 78, 50, s.gradient((0, "#ffe08a", 0.1), (1, "#ffb03c", 0.75)))
    ink(s, [("M80 12L112 40L100 48L80 32L60 48L48 40Z", s.gradient(*GOLD))], 2)


@picture("battle/turn_bar", 96, 16, (8, 6, 8, 6))
def turn_bar(s):
    s.rect(0, 0, 96, 16, 5, s.gradient("#fff0a8", "#f0963c", "#c0482c"))
    s.rect(2, 2, 92, 5, 2.5, "#ffffff", opacity=0.4)


BOWL = "M36 0L134 0Q170 26 170 73Q170 120 134 146L36 146Q0 120 0 73Q0 26 36 0Z"  # 170 × 146, as the gauge in it


@picture("battle/all_mystery", 194, 190)
def all_mystery(s):
    """The footer's lantern, empty; its fire lies over it."""
    ink(s, [("M62 6Q97 -6 132 6L126 20L68 20Z", s.gradient(*GOLD)), ("M58 170L136 170L126 186L68 186Z", s.gradient(*GOLD))], 2)
    with s.group("translate(12 22)"):
        s.path(BOWL, INK, stroke=INK, stroke_width=20, stroke_linejoin="round")
        s.path(BOWL, s.gradient(*GOLD), stroke=s.gradient(*GOLD, box=(0, 0, 170, 146)), stroke_width=14, stroke_linejoin="round")
        s.path(BOWL, s.glow("#54447c", "#2a2048", "#150e28", radius=0.7))
        s.path(star(85, 73, 56, 0.44, 8), "#8a7ab0", opacity=0.4)


@picture("battle/all_mystery_fill", 170, 146)
def all_mystery_fill(s):
    s.path(BOWL, s.gradient("#fffbd0", "#ffc63e", "#f0602a"))
    s.path(star(85, 73, 56, 0.44, 8), "#ffffff", opacity=0.75)
