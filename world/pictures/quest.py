"""What the quest screens show beside the pictures of their places. All of it ships inside the client."""
from arms import ball, ink
from registry import picture
from svg import ELEMENTS, GOLD, INK, diamond, plate, star

WOOD = ("#d8a468", "#a06c42", "#5f3c2c")
SILVER = ("#f4f8ff", "#b4c0dc", "#66749c")
RED, BLUE = ("#ff9a7a", "#e0483c", "#8c1c2c"), ("#a8d8ff", "#4a8ce0", "#224a94")


# --- chests for missions: closed and open ---------------------------------------------------------------------------


def chest(s, body, trim, opened):
    s.ellipse(48, 82, 40, 8, "#0c0710", opacity=0.35)
    body, trim = s.gradient(*body), s.gradient(*trim)
    if opened:
        ink(s, [("M12 40L84 40L78 8Q48 -2 18 8Z", body), ("M12 40L84 40L83 33L13 33Z", trim)], 3)
        s.path("M18 14Q48 4 78 14L80 31L16 31Z", "#1c1424", opacity=0.75)
        s.ellipse(48, 42, 38, 10, "#1c1424")
        s.path("M14 42L82 42L74 6L22 6Z", s.gradient((0, "#fff0a0", 0), (1, "#fff0a0", 0.75)))
    else:
        ink(s, [("M10 44Q8 12 30 12L66 12Q88 12 86 44Z", body), ("M10 46L86 46L86 38L10 38Z", trim)], 3)
        s.path("M18 34Q18 19 32 18", stroke="#ffffff", stroke_width=4, opacity=0.6, stroke_linecap="round")
    ink(s, [("M10 44L86 44L82 80L14 80Z", body), ("M22 44L34 44L33 80L24 80Z", trim), ("M62 44L74 44L72 80L63 80Z", trim)], 3)
    if not opened:
        ink(s, [("M38 38L58 38L56 60L48 66L40 60Z", trim)], 2.5)
        s.path("M45 46L51 46L50 56L46 56Z", INK)


for i, (body, trim) in enumerate(((WOOD, SILVER), (SILVER, ELEMENTS["aqua"]), (GOLD, ELEMENTS["fire"])), 1):
    for end in ("", "_open"):
        picture(f"quest/chest_{i}{end}", 96, 92)(lambda s, body=body, trim=trim, end=end: chest(s, body, trim, bool(end)))


# --- marks --------------------------------------------------------------------------------------------------------


def mark(s, text, c, size=23):
    plate(s, 2, 3, s.width - 4, 38, 12, c, 2.5, 0.3)
    s.text(text, s.width / 2, 22 + size * 0.36, size, "#fffdf0", c[2], 5)


MARKS = {
    "new": ("NEW", RED), "clear": ("CLEAR", BLUE), "complete": ("COMPLETE", ("#ffe08a", "#e09a2c", "#8c4c14")), "boss": ("大将", ELEMENTS["dark"]),
}
for name, (text, c) in MARKS.items():
    picture(f"quest/mark_{name}", 132 if len(text) > 5 else 92, 44)(lambda s, text=text, c=c: mark(s, text, c, 19 if len(text) > 5 else 21))


# --- a quest on its map ----------------------------------------------------------------------------------------------


@picture("quest/piece", 150, 150)
def piece(s):
    """The stone on which a quest's lantern stands."""
    s.ellipse(75, 122, 70, 24, "#0c0710", opacity=0.35)
    ink(s, [("M12 104Q12 134 75 136Q138 134 138 104Z", s.gradient("#8f829a", "#5a4c68")), ("M12 104A63 22 0 1 1 138 104A63 22 0 1 1 12 104Z", s.gradient("#e8dce0", "#a89ab0"))], 3)
    s.ellipse(75, 104, 44, 14, "none", stroke=GOLD[1], stroke_width=4)
    s.circle(75, 62, 60, s.glow((0, "#ffe08a", 0.75), (0.5, "#ffb04a", 0.3), (1, "#ffb04a", 0)))
    ink(s, [
        ("M56 100L94 100L88 92L62 92Z", s.gradient(*GOLD)), ("M54 92L96 92L102 46L48 46Z", s.gradient("#fffbe0", "#ffd45c", "#f08a2c")),
        ("M40 46Q75 6 110 46Z", s.gradient(*RED)), (ball(75, 22, 7), s.gradient(*GOLD)),
    ], 3.5)
    s.path("M75 92L75 46M50 69L100 69", stroke="#a85a24", stroke_width=4)
    s.path(diamond(75, 69, 11, 17), "#ffffff")


@picture("quest/piece_next", 220, 220)
def piece_next(s):
    """Glows behind the quest that comes next."""
    s.circle(110, 110, 108, s.glow((0, "#fff0a0", 0.95), (0.45, "#ffc04a", 0.5), (1, "#ff9a3c", 0)))
    s.path(star(110, 110, 104, 0.5, 12), "#fff6c0", opacity=0.45)


@picture("quest/next", 110, 84)
def next_(s):
    ink(s, [("M14 6L96 6Q106 6 106 16L106 44Q106 54 96 54L68 54L55 74L42 54L14 54Q4 54 4 44L4 16Q4 6 14 6Z", s.gradient(*RED))], 3)
    s.text("NEXT", 55, 40, 30, "#fffdf0", RED[2], 6)


DIFFICULTIES = {"normal": ("N", BLUE), "hard": ("H", RED), "extra": ("E", ELEMENTS["dark"])}
for name, (text, c) in DIFFICULTIES.items():
    for end, trim in (("", c), ("_complete", ("#fff0a0", "#f0b03a", "#a8621e"))):

        def gauge(s, text=text, c=c, trim=trim, end=end):
            plate(s, 2, 2, 104, 34, 11, trim if end else ("#4a4058", "#2c2438", "#1c1628"), 2.5, 0.3)
            plate(s, 2, 2, 36, 34, 11, c, 2.5, 0.3)
            s.text(text, 20, 26, 19 if len(text) > 1 else 23, "#fffdf0", c[2], 4)
            if end:
                s.path(star(72, 19, 13, 0.5), "#fffdf0", stroke=trim[2], stroke_width=3)

        picture(f"quest/progress_{name}{end}", 108, 38)(gauge)
picture("quest/percent", 18, 24)(lambda s: s.text("%", 9, 19, 15, "#fffdf0", INK, 4, font="M PLUS 1", weight=900))
picture("quest/tap", 40, 40)(lambda s: ink(s, [("M4 6L36 6L20 34Z", s.gradient(*GOLD))], 3))
for i in range(10):
    picture(f"quest/digit_{i}", 16, 24)(lambda s, i=i: s.text(str(i), 8, 20, 21, "#fffdf0", INK, 5, font="M PLUS 1", weight=900))
