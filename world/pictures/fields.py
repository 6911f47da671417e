"""The ground of the battle maps: sheets of chips, 128 pixels square, and the lights that lie over a map."""
import random

from arms import ball, ink
from scenery import pine, tree
from svg import INK, Sheet, mix

# ground, its tufts, path, water, rock, leaves
GROUNDS = {
    "100010": ("#7fa878", "#98c08a", "#d6b98c", ("#4a86c8", "#8fd0ee"), ("#8a7a90", "#6a5a78"), ("#8fc88a", "#3f8a6a", "#235058")),
    "100020": ("#4f7f6c", "#6a9a80", "#9a8a70", ("#3a7a94", "#7fc8c8"), ("#5f6f78", "#46565f"), ("#6fb08a", "#2f6f60", "#183f48")),
    "100030": ("#a8947c", "#c0ac90", "#d8c4a0", ("#3f6ab0", "#86b8ec"), ("#786888", "#5a4a70"), ("#a0b070", "#5f7a50", "#3a4a48")),
}
C = 128


def at(number):
    return number % 16 * C, number // 16 * C


def ground(s, g, seed):
    s.rect(0, 0, C, C, 0, g[0])
    dice = random.Random(seed)
    for _ in range(5 + 4 * (seed % 3)):
        x, y = dice.uniform(14, 112), dice.uniform(22, 114)
        s.path(f"M{x:.0f} {y:.0f}q-4 -10 -8 -12q6 2 9 8q1 -9 5 -13q0 8 -1 13q4 -6 8 -7q-5 5 -6 11Z", g[1])
    for _ in range(3):
        s.ellipse(dice.uniform(24, 104), dice.uniform(24, 104), dice.uniform(8, 18), dice.uniform(4, 8), mix(g[0], "#20304a", 0.35), opacity=0.25)


def region(s, shape, i, fill):
    """What a chip of an area covers, `i` pixels in from its edges."""
    if shape == "island":
        s.rect(i, i, C - 2 * i, C - 2 * i, 34 - i, fill)
    elif shape == "column":
        s.rect(i, 0, C - 2 * i, C, 0, fill)
    elif shape == "row":
        s.rect(0, i, C, C - 2 * i, 0, fill)
    else:
        s.rect(0, 0, C, C, 0, fill)


def area(s, g, shape, bands, details):
    """Ground, then ever more inner bands of an area: banks, foam, water."""
    s.rect(0, 0, C, C, 0, g[0])
    if shape == "corners":
        s.rect(0, 0, C, C, 0, bands[-1][1])
        for i, fill in [*reversed([(inset, bands[k - 1][1] if k else g[0]) for k, (inset, _) in enumerate(bands)])]:
            for x in (0, C):
                for y in (0, C):
                    s.path(f"M{x} {y}L{abs(x - i)} {y}A{i} {i} 0 0 {1 if (x == 0) == (y == 0) else 0} {x} {abs(y - i)}Z", fill)
    else:
        for i, fill in bands:
            region(s, shape, i, fill)
    details()


def water(s, g, shape):
    deep, light = g[3]

    def waves():
        for x, y in ((34, 40), (78, 62), (40, 90), (84, 24)):
            s.path(f"M{x - 12} {y}q6 -6 12 0t12 0", stroke=light, stroke_width=3.5, opacity=0.7, stroke_linecap="round")

    area(s, g, shape, [(5, mix(g[0], "#3a2a3c", 0.45)), (9, mix(light, "#ffffff", 0.5)), (13, light), (20, deep)], waves)


def rock(s, g, shape):
    top, side = g[4]

    def cracks():
        for d in ("M34 36L56 46L50 66", "M86 80L70 90L74 104", "M88 34L98 44"):
            s.path(d, stroke=side, stroke_width=4, stroke_linecap="round", stroke_linejoin="round")
        s.ellipse(44, 84, 14, 8, mix(top, "#ffffff", 0.2), opacity=0.6)
        s.ellipse(84, 54, 12, 7, mix(top, "#ffffff", 0.2), opacity=0.6)

    area(s, g, shape, [(5, mix(side, INK, 0.45)), (9, side), (17, mix(top, "#ffffff", 0.25)), (20, top)], cracks)


def lane(s, g, shape):
    def pebbles():
        for x, y, w in ((40, 34, 20), (82, 40, 18), (52, 70, 24), (90, 84, 16), (40, 94, 18)):
            s.ellipse(x, y, w / 2, w / 3.4, mix(g[2], "#5a4a58", 0.22), opacity=0.7)

    area(s, g, shape, [(8, mix(g[0], "#3a2a3c", 0.25)), (11, mix(g[2], g[0], 0.45)), (18, g[2])], pebbles)


def ruin(s, high):
    stone = ("#d8ccd4", "#9a8ca4", "#5f5070")
    ink(s, [(f"M14 112L14 {high}L40 {high}L40 {high + 20}L66 {high + 20}L66 {high + 4}L92 {high + 4}L92 {high + 30}L114 {high + 30}L114 112Z", s.gradient(*stone))], 4)
    for x, y in ((20, 96), (56, 96), (34, 78), (74, 78), (24, 62)):
        s.rect(x, y, 28, 12, 3, "none", stroke=stone[2], stroke_width=2.5, opacity=0.6)


def stone_lantern(s):
    stone = ("#e0d6da", "#a296a8", "#5f5470")
    s.ellipse(64, 112, 36, 9, "#0c0818", opacity=0.35)
    s.circle(64, 56, 54, s.glow((0, "#ffd45c", 0.8), (1, "#ffb04a", 0)))
    ink(s, [("M46 112L82 112L78 100L50 100Z", s.gradient(*stone)), ("M56 100L72 100L70 76L58 76Z", s.gradient(*stone)), ("M42 76L86 76L82 68L46 68Z", s.gradient(*stone)), ("M48 68L80 68L78 42L50 42Z", s.gradient("#fffbe0", "#ffd45c", "#f08a2c")), ("M32 44Q64 6 96 44Z", s.gradient(*stone)), (ball(64, 22, 6), stone[1])], 3.5)
    s.path("M64 68L64 42M50 55L78 55", stroke=stone[2], stroke_width=4)


def rubble(s):
    stone = ("#cfc2ca", "#8f829a", "#5a4c68")
    ink(s, [("M18 108L26 84L50 78L62 108Z", s.gradient(*stone)), ("M58 108L66 70L94 66L108 108Z", s.gradient(*stone)), ("M44 110L52 92L74 92L80 110Z", s.gradient(*stone))], 4)


def barrier(s):
    wood = ("#c08a5a", "#8a5a3c", "#54342a")
    ink(s, [("M22 112L22 40L32 28L42 40L42 112Z", s.gradient(*wood)), ("M86 112L86 40L96 28L106 40L106 112Z", s.gradient(*wood)), ("M8 66L120 52L120 66L8 80Z", s.gradient(*wood)), ("M8 92L120 84L120 98L8 106Z", s.gradient(*wood))], 4)


def bush(s, g):
    s.ellipse(64, 106, 46, 10, "#0c0818", opacity=0.3)
    ink(s, [("M16 100C4 70 26 52 42 60C46 36 82 36 86 60C104 52 126 72 112 100C90 112 36 112 16 100Z", s.gradient(*g[5]))], 4)
    for x, y in ((44, 78), (70, 70), (88, 90), (58, 96)):
        s.circle(x, y, 5, "#ff9a7a", stroke=INK, stroke_width=2)


def flowers(s):
    for x, y, c in ((28, 40, "#ffd45c"), (74, 30, "#ff9ac0"), (50, 74, "#fff6e4"), (96, 70, "#ffd45c"), (30, 102, "#ff9ac0"), (84, 106, "#c0a0ff")):
        for dx, dy in ((-5, 0), (5, 0), (0, -5), (0, 5)):
            s.circle(x + dx, y + dy, 5, c)
        s.circle(x, y, 3.5, "#e88a3a")


def stones(s, g):
    for x, y, r in ((30, 50, 12), (82, 36, 9), (94, 88, 14), (48, 96, 10), (62, 66, 6)):
        ink(s, [(f"M{x - r} {y + r * 0.6:.0f}Q{x - r} {y - r * 0.7:.0f} {x} {y - r * 0.7:.0f}Q{x + r} {y - r * 0.6:.0f} {x + r} {y + r * 0.6:.0f}Z", s.gradient(mix(g[4][0], "#ffffff", 0.4), g[4][1]))], 2.5)


def thorns(s):
    s.ellipse(64, 70, 56, 46, "#3a1a40", opacity=0.28)
    for path in ("M8 96C30 40 62 108 84 52S118 30 122 44", "M10 44C36 74 50 20 74 66S104 110 120 92", "M26 116C34 84 60 96 70 30"):
        s.path(path, stroke=INK, stroke_width=13, stroke_linecap="round")
        s.path(path, stroke="#8a4a7c", stroke_width=7, stroke_linecap="round")
    for x, y, a in ((28, 72, -40), (52, 84, 30), (84, 56, 60), (104, 36, 0), (40, 50, 10), (66, 50, -60), (92, 92, 20), (110, 96, 70), (34, 100, -20), (62, 70, 90)):
        with s.group(f"translate({x} {y}) rotate({a})"):
            s.path("M-6 0L0 -17L6 0Z", "#ffb8d8", stroke=INK, stroke_width=2.5, stroke_linejoin="round")


def wind(s):
    s.circle(64, 64, 54, s.glow((0, "#e8fff8", 0.75), (0.7, "#a8f0e0", 0.3), (1, "#a8f0e0", 0)))
    for turn in (0, 120, 240):
        with s.group(f"rotate({turn} 64 64)"):
            s.path("M40 64C40 38 74 28 90 48", stroke="#3a9a94", stroke_width=11, stroke_linecap="round")
            s.path("M40 64C40 38 74 28 90 48", stroke="#ffffff", stroke_width=5.5, stroke_linecap="round")
            s.path("M80 52L98 60L97 39Z", "#ffffff", stroke="#3a9a94", stroke_width=3, stroke_linejoin="round")


def tiles(name):
    """The sheet of chips of a battle map, 2048 × 768; the places are listed in world/README.md."""
    g, s = GROUNDS[name], Sheet(2048, 768)

    shapes = ("inside", "island", "column", "row", "corners")
    chips = {i: (lambda i=i: ground(s, g, i + 7)) for i in range(3)}
    chips |= {4 + i: (lambda shape=shape: water(s, g, shape)) for i, shape in enumerate(shapes)}
    chips |= {9 + i: (lambda shape=shape: rock(s, g, shape)) for i, shape in enumerate(shapes)}
    chips |= {32 + i: (lambda shape=shape: lane(s, g, shape)) for i, shape in enumerate(shapes)}
    chips |= {
        16: lambda: (s.ellipse(64, 114, 40, 9, "#0c0818", opacity=0.3), tree(s, 64, 116, 0.56, g[5])),
        17: lambda: (s.ellipse(64, 114, 36, 9, "#0c0818", opacity=0.3), pine(s, 64, 118, 0.56, g[5])),
        18: lambda: bush(s, g), 19: lambda: ruin(s, 40), 20: lambda: ruin(s, 22), 21: lambda: stone_lantern(s),
        22: lambda: rubble(s), 23: lambda: barrier(s), 24: lambda: flowers(s), 25: lambda: stones(s, g),
        26: lambda: thorns(s), 27: lambda: wind(s),
    }
    for number, draw in chips.items():
        x, y = at(number)
        with s.group(f"translate({x} {y})"):
            with s.group(clip_path=s.clip(f"M0 0h{C}v{C}h-{C}Z")):
                draw()
    return s


def lights(name):
    """Light, pulse, shade and mist: four pictures of 339 × 512 that are stretched over the map."""
    s, w, h = Sheet(678, 1024), 339, 512
    warm = {"100010": "#ffd09a", "100020": "#d8ffd0", "100030": "#d8c8ff"}[name]
    dice = random.Random(name)
    parts = [(0, 0), (w, 0), (0, h), (w, h)]
    for i, (x, y) in enumerate(parts):
        with s.group(f"translate({x} {y})"), s.group(clip_path=s.clip(f"M0 0h{w}v{h}h{-w}Z")):
            if i == 0:
                s.circle(40, 30, 420, s.glow((0, warm, 0.42), (0.5, warm, 0.14), (1, warm, 0)))
            elif i == 1:
                for _ in range(9):
                    px, py, r = dice.uniform(20, w - 20), dice.uniform(20, h - 20), dice.uniform(14, 34)
                    s.circle(px, py, r, s.glow((0, "#fff0b0", 0.8), (0.3, "#ffd06a", 0.35), (1, "#ffd06a", 0)))
            elif i == 2:
                s.rect(0, 0, w, h, 0, s.gradient((0, "#1a1a48", 0), (0.55, "#1a1a48", 0.06), (1, "#1a1a48", 0.42), angle=55))
            else:
                for _ in range(7):
                    px, py, r = dice.uniform(0, w), dice.uniform(30, h - 30), dice.uniform(50, 100)
                    for shift in (-w, 0, w):
                        with s.group(f"translate({px + shift:.0f} {py:.0f}) scale(1 0.42)"):
                            s.circle(0, 0, r, s.glow((0, "#f0f6ff", 0.3), (0.5, "#f0f6ff", 0.14), (1, "#f0f6ff", 0)))
    return s
