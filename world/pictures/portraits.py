"""People in large pictures: home, draws, stories and banners. Everyone has a stance of their own.

The neck lies at (0, 0), the ground about 545 below it. Heads are those of `figures`, so that the faces fit.
"""
import functools
import math
from dataclasses import dataclass, replace

import arms
import figures
from arms import ball, gem
from figures import LINE, MOUNTS, RED, WHITE, at, lined
from strips import Strip, paint
from svg import ELEMENTS, GOLD, Sheet, diamond, drawn, mix

GLOVES = ("#ffffff", "#d3d8ec", "#9099c0")
GROUND = 545
DARK = ("#6a6688", "#454160", "#25213c")  # trousers and stockings


@dataclass(frozen=True)
class Stance:
    """Left and right are the viewer's. A limb is two points: elbow and hand, knee and ankle."""

    hips: tuple = (0, 205)
    tilt: float = 0  # of the head
    left: tuple = ((-98, 130), (-112, 222))
    right: tuple = ((98, 130), (112, 222))
    legs: tuple = (((-42, 350), (-52, 505)), ((44, 350), (56, 505)))
    toes: tuple = (-1, 1)
    wind: float = 1  # to where hair, scarf and cloak fly
    hold: str = "left"
    turn: float = -30  # of the weapon
    size: float = 0.9
    behind: bool = False  # the weapon, and the arm that holds it
    broad: float = 1
    other: str = ""  # what the free hand holds
    armed: bool = True


STANCES = {
    # holds his lantern up into the dark, the sword low
    "0000000010": Stance((-8, 205), 4, ((-112, 104), (-158, 196)), ((112, 60), (158, -30)), (((-62, 345), (-92, 500)), ((48, 350), (84, 500))), wind=1, turn=-128, size=0.86, other="lantern"),
    # dives, her spear before her
    "1311000110": Stance((34, 196), -6, ((-110, 96), (-176, 150)), ((120, 70), (172, 140)), (((10, 330), (104, 420)), ((98, 320), (190, 372))), (1, 1), 1, turn=-118, size=0.92),
    # a gate that nobody passes: both hands on the axe
    "2411000110": Stance((0, 205), 0, ((-148, 150), (-26, 226)), ((148, 150), (30, 214)), (((-72, 350), (-92, 505)), ((72, 350), (92, 505))), wind=0.3, turn=180, size=1.02, broad=1.42),
    # a hand on the stag's neck
    "1412000110": Stance((10, 205), 5, ((-104, 110), (-170, 80)), ((112, 120), (150, 196)), (((-14, 350), (-34, 505)), ((48, 350), (58, 505))), hold="right", turn=14, size=0.92),
    # the wand across, waves around her
    "1431000110": Stance((-14, 205), -5, ((-116, 86), (-176, 16)), ((110, 116), (186, 132)), (((-30, 350), (-34, 512)), ((24, 350), (18, 512))), wind=1, turn=-14, size=0.8),
    # jumps for joy, the book open in the air
    "1112000110": Stance((6, 198), 7, ((-126, 96), (-206, 44)), ((122, 84), (196, 2)), (((-48, 330), (-34, 480)), ((74, 306), (148, 390))), (-1, 1), 0.8, turn=-14, size=0.7, other="spark"),
    # a great witch now: she floats, and the sky is hers
    "1112000130": Stance((4, 198), 5, ((-128, 118), (-232, 104)), ((126, 70), (206, -40)), (((-24, 332), (-62, 470)), ((62, 314), (40, 446))), (-1, 1), 0.9, turn=-16, size=0.86, other="spark"),
    # runs, as always
    "1251000110": Stance((46, 196), -8, ((-108, 96), (-186, 62)), ((118, 90), (176, 168)), (((-62, 282), (-54, 420)), ((112, 318), (214, 398))), (-1, 1), 1.5, turn=-70, size=0.56),
    # sits on her sea horse, the spear upright
    "1332000110": Stance((34, 200), 4, ((-100, 112), (-158, 104)), ((120, 108), (178, 66)), (((-58, 286), (-40, 420)), ((-20, 300), (20, 428))), (-1, -1), 1, hold="right", turn=9, size=0.88),
    # the axe over her shoulder, a hand on her hip
    "1223000110": Stance((14, 205), -4, ((-122, 120), (-62, 196)), ((128, 110), (112, 10)), (((-58, 350), (-86, 505)), ((50, 350), (66, 505))), wind=-0.8, hold="right", turn=48, size=0.92, behind=True, broad=1.1),
    # salutes with the sword
    "1414000110": Stance((6, 205), 3, ((-124, 92), (-178, -4)), ((114, 130), (64, 196)), (((-34, 350), (-44, 505)), ((50, 350), (74, 505))), wind=1.2, turn=-6, size=0.86),
    # floats with crossed legs
    "2514000110": Stance((0, 196), -7, ((-112, 112), (-172, 58)), ((108, 124), (84, 212)), (((-30, 326), (-62, 446)), ((50, 316), (104, 404))), (-1, 1), -0.7, turn=-12, size=0.78),
    # shows today's catch
    "1341000110": Stance((16, 205), -5, ((-110, 116), (-168, 196)), ((130, 84), (206, -10)), (((-56, 350), (-84, 502)), ((58, 350), (76, 502))), wind=-0.9, turn=-16, size=0.94, other="fish"),
    # holds out what the traveller needs
    "13000010": Stance((-8, 205), 5, ((-118, 120), (-64, 196)), ((120, 96), (184, 46)), other="lantern", armed=False),
}


def stance(person):
    return STANCES[person.name]


# --- what flies in the wind -----------------------------------------------------------------------


def lock(x, y, reach, drop, wide, wind):
    """A strand of hair from (x, y)."""
    return Strip([(x, y), (x + reach * 0.3 + wind * 6, y + drop * 0.36), (x + reach * 0.62 + wind * 52, y + drop * 0.72), (x + reach + wind * 120, y + drop)], (wide * 0.8, wide, wide * 0.72, 2))


def back_hair(s, p, wind):
    """Behind the head, in its place."""
    paint_hair = lambda strips: paint(s, strips, p.hair, rim=0.4)
    if p.back == "long":
        paint_hair([lock(x, -150, x * 0.5, 560 - abs(x - 20) * 0.7, 92, wind) for x in (118, -118, 74, -74, 26, -26)])
    if p.back == "twin":
        for k in (-1, 1):
            paint_hair([
                Strip([(k * 130, -232), (k * 232, -262), (k * 282 + wind * 12, -110), (k * 256 + wind * 40, 60), (k * 306 + wind * 70, 150)], (34, 92, 104, 72, 2)),
                Strip([(k * 130, -224), (k * 206, -196), (k * 222 + wind * 12, -60), (k * 190 + wind * 36, 70)], (30, 66, 62, 2)),
            ])
    if p.back == "ponytail":
        paint_hair([
            Strip([(84, -262), (190, -330), (270 + wind * 18, -230), (282 + wind * 44, -70), (350 + wind * 74, 40)], (40, 96, 112, 80, 2)),
            Strip([(84, -250), (190, -270), (232 + wind * 14, -160), (226 + wind * 40, -20)], (34, 70, 64, 2)),
        ])
    lined(s, [(figures.BACK[""], s.gradient(p.hair[1], p.hair[2]))])
    if p.back == "braid":
        braid(s, p, Strip([(118, -60), (196, 0), (214 + wind * 20, 120), (270 + wind * 40, 220)], (64, 62, 54, 40)))
    if p.back == "":
        paint_hair([lock(x, -84, x * 0.2, 90, 54, wind * 0.3) for x in (108, -104)])


def braid(s, p, way):
    count = 10
    for i in reversed(range(count)):
        t = i / (count - 1)
        x, y = way.at(t)
        size = 33 - 13 * t
        with at(s, x, y, way.turn(t)):
            lined(s, [(f"M0 {-size}C{size * 1.4:.0f} {-size} {size * 1.3:.0f} {size * 0.7:.0f} 0 {size * 1.1:.0f}C{-size * 1.3:.0f} {size * 0.7:.0f} {-size * 1.4:.0f} {-size} 0 {-size}Z", s.gradient(*p.hair, angle=50))], 4)
    x, y = way.at(1)
    with at(s, x, y + 8, way.turn(1)):
        lined(s, [("M-12 8C-30 40 -20 62 0 84C20 62 30 40 12 8Z", s.gradient(*p.hair)), ("M-17 -8L17 -8L17 12L-17 12Z", s.gradient(*RED))], 4)


def cloak(s, p, st):
    w, b = st.wind, st.broad
    long = 470 if not floats(p) else 380
    way = Strip([(0, 26), (w * 26 + st.hips[0] * 0.4, 150), (w * 82 + st.hips[0], 310), (w * 170 + st.hips[0], long)], (108 * b, 196 * b, 292 * b, 350 * b))
    paint(s, [way], (p.cape[1], mix(p.cape[1], p.cape[2], 0.45), p.cape[2]), hem=5, deep=12, rim=0.5)
    for a in (-0.3, -0.08, 0.16, 0.34):
        s.path(way.line(0.3, 0.98, a * 0.7, a), stroke=p.cape[2], stroke_width=6, opacity=0.5, stroke_linecap="round")
    if p.evolved or p.outfit == "armour":
        s.path(way.part(0.93, 0.985, hem=5, deep=12), "none", stroke=GOLD[1], stroke_width=6, stroke_linejoin="round")
    if p.evolved > 1:  # the night itself
        for t, across, size in ((0.46, 0.3, 8), (0.58, 0.12, 11), (0.66, 0.36, 9), (0.74, 0.02, 8), (0.8, 0.26, 13), (0.86, -0.16, 10), (0.88, 0.4, 8)):
            s.path(diamond(*way.at(t, across), size, size * 1.5), "#fff6c8")


def scarf_tails(s, p, wind):
    k = 1 if wind >= 0 else -1
    wind = abs(wind)
    paint(s, [
        Strip([(k * 40, 14), (k * 110, 2 - 14 * wind), (k * (180 + 20 * wind), 40 - 30 * wind), (k * (262 + 44 * wind), 4 - 26 * wind)], (30, 42, 52, 62)),
        Strip([(k * 36, 22), (k * 100, 52), (k * (150 + 16 * wind), 110 - 26 * wind), (k * (214 + 36 * wind), 118 - 30 * wind)], (28, 38, 46, 52)),
    ], p.scarf)


def wings(s, p):
    size = 1.14 if p.evolved else 1
    for k in (-1, 1):
        if p.wings == "feather":
            edge = Strip([(k * 30, 70), (k * 120, -30), (k * 204, -140), (k * 268, -232)], (40, 44, 40, 18))
            for count, far, wide, colours in ((9, 250, 60, WHITE), (8, 150, 56, ("#ffffff", "#fbfaff", "#d4d8f0"))):
                feathers = []
                for i in range(count):
                    t = 0.16 + 0.84 * i / (count - 1)
                    x, y = edge.at(t)
                    a = math.radians(104 - 136 * t**1.5)
                    reach = far * (0.55 + 0.45 * math.sin(t * 2.2)) * size
                    dx, dy = k * math.cos(a) * reach, math.sin(a) * reach
                    feathers.append(Strip([(x, y), (x + dx * 0.5 + k * 8, y + dy * 0.5), (x + dx, y + dy)], (wide * 0.6, wide, wide * 0.5)))
                paint(s, feathers, colours, 4, hem=1, deep=13, rim=0)
            paint(s, [edge], ("#ffffff", "#ffffff", "#d4d8f0"), 4, hem=1, deep=8, round_=10)
        elif p.wings == "bat":
            with s.group(f"translate({k * 10} 30) scale({k * 1.5 * size:.2f} {1.5 * size:.2f})"):
                d = "M8 30C40 -60 96 -130 172 -142C196 -104 232 -50 236 26C212 6 186 10 172 44C152 20 124 26 110 62C88 42 52 44 8 60Z"
                lined(s, [(d, s.gradient("#8a68c4", "#4c3484", "#251848"))], 3.5)
                s.path("M236 26C212 6 186 10 172 44C152 20 124 26 110 62C88 42 52 44 8 60C60 20 140 -10 200 -40Z", "#1c1038", opacity=0.35)
                s.path("M14 36Q84 -62 170 -132M170 -132Q186 -50 172 38M164 -124Q128 -30 110 56", stroke="#b89cf0", stroke_width=5, opacity=0.8, stroke_linecap="round")


def floats(p):
    return p.wings in ("feather", "bat")


# --- limbs ----------------------------------------------------------------------------------------


def leg(s, p, st, side):
    k = (-1, 1)[side]
    (kx, ky), (ax, ay) = st.legs[side]
    hx, hy = st.hips[0] + k * 32 * st.broad, st.hips[1] - 4
    w = 0.5 + st.broad * 0.5
    way = Strip([(hx, hy), (kx, ky), (ax, ay)], (66 * w, 52 * w, 38 * w))
    paint(s, [way], p.skin if p.outfit == "dress" else (WHITE if p.outfit == "robe" else DARK))
    boots = {"armour": p.cloth, "robe": WHITE, "dress": DARK}.get(p.outfit, p.under)
    if p.outfit == "dress":  # stockings
        s.path(way.part(0.36, 0.8), DARK[1])
        s.path(way.part(0.36, 0.8, *sorted((0.1 * way.dark, 0.5 * way.dark))), DARK[2], opacity=0.6)
        s.path(way.line(0.38, 0.38, -0.5, 0.5), stroke=p.trim[1], stroke_width=6)
        boots = p.under
    high = {"robe": 0.86, "dress": 0.74, "armour": 0.52}.get(p.outfit, 0.62)
    shaft = Strip([way.at(high), way.at((high + 1) / 2), way.at(1)], (58 * w, 52 * w, 44 * w))
    turn, toe = way.turn(0.9) * 0.8, st.toes[side]
    s.path(shaft.part(), LINE, stroke=LINE, stroke_width=9, stroke_linejoin="round")
    with at(s, ax, ay, turn, w, flip=toe < 0):
        lined(s, [("M-22 -26L20 -26C24 -6 58 -4 64 22C65 30 62 34 56 34L-20 34C-26 34 -28 10 -22 -26Z", s.gradient(*boots))])
        s.path("M-24 28L62 28L60 36L-22 36Z", mix(boots[2], LINE, 0.5))
        s.path("M26 0C38 4 46 10 50 18", stroke=boots[0], stroke_width=5, opacity=0.6, stroke_linecap="round")
    paint(s, [shaft], boots, outline=False)
    s.path(shaft.part(0, 0.16, -0.58, 0.58), s.gradient(*p.trim), stroke=LINE, stroke_width=3, stroke_linejoin="round")
    if p.outfit == "armour":
        x, y = way.at(0.5)
        with at(s, x, y, way.turn(0.5)):
            lined(s, [("M0 -36C30 -24 32 12 0 34C-32 12 -30 -24 0 -36Z", s.gradient(*p.cloth))], 3.5)
            s.path("M0 -24L0 22", stroke=p.trim[1], stroke_width=5, stroke_linecap="round")


def arm(s, p, st, side):
    k = (-1, 1)[side]
    elbow, hand = (st.left, st.right)[side]
    b = 0.5 + st.broad * 0.5
    shoulder = (k * 56 * st.broad, 46)
    cloth = p.skin if p.bare_arms else WHITE if p.outfit == "apron" else p.cloth
    glove = {"armour": GLOVES if p.cloth is WHITE else p.cloth}.get(p.outfit, p.skin)
    way = Strip([shoulder, elbow, hand], (50 * b, 42 * b, 30 * b))
    x, y = hand
    turn = way.turn(1)
    with at(s, x, y, turn, b):
        lined(s, [("M-16 -14C-24 4 -22 26 -8 31C8 35 22 26 21 8C20 -6 18 -12 14 -16Z", s.gradient(*glove))], 4)
        s.path("M-4 30L-3 18M7 30L7 18", stroke=mix(glove[2], LINE, 0.3), stroke_width=3, stroke_linecap="round", opacity=0.7)
    if p.outfit in ("robe", "dress"):
        end = 120 if p.outfit == "robe" else 66
        sleeve = Strip([shoulder, elbow, way.at(0.93)], (52, 58, end))
        paint(s, [sleeve], cloth, hem=1, deep=5, round_=22)
        s.path(sleeve.part(0.9, 0.985), p.under[1] if p.outfit == "robe" else GOLD[1])
    else:
        paint(s, [way], cloth, round_=22)
        if p.outfit == "armour" or p.bare_arms or p.weapon == "hand":
            guard = Strip([way.at(0.6), way.at(0.78), way.at(0.95)], (52 * b, 50 * b, 42 * b))
            paint(s, [guard], p.under if p.bare_arms or p.weapon == "hand" else p.cloth)
            s.path(guard.part(0, 0.16), p.trim[1])
        else:
            s.path(way.part(0.84, 1, -0.62, 0.62), s.gradient(*p.trim), stroke=LINE, stroke_width=3, stroke_linejoin="round")
    if p.outfit == "armour":
        with at(s, *shoulder, way.turn(0.1) * 0.5, b * (1.16 if p.evolved else 1)):
            lined(s, [("M-40 26C-52 -30 52 -30 40 26C20 42 -20 42 -40 26Z", s.gradient(*p.cloth))])
            s.path("M-35 22C-16 36 16 36 35 22", stroke=p.trim[1], stroke_width=7, stroke_linecap="round")
            s.path("M-28 2C-24 -12 -8 -16 4 -15", stroke="#ffffff", stroke_width=6, opacity=0.7, stroke_linecap="round")


# --- the body -------------------------------------------------------------------------------------


def body(s, p, st):
    b, (hx, hy) = st.broad, st.hips
    slim = p.outfit in ("robe", "dress") or p.back in ("braid", "ponytail")
    way = Strip([(0, 8), (hx * 0.1, 48), (hx * 0.5, 130), (hx, hy)], (84 * b, 136 * b, (92 if slim else 106) * b, 122 * b))
    paint(s, [Strip([(0, -30), (0, 24)], (50 * b, 56 * b))], p.skin)
    paint(s, [way], WHITE if p.outfit == "apron" and not p.bare_arms else p.cloth, round_=8)
    if p.outfit != "apron":
        skirt(s, p, st, way)
    gold = s.gradient(*p.trim)
    if p.outfit == "armour":
        s.path(way.part(0.16, 0.62, -0.44, 0.44), s.gradient(p.cloth[0], p.cloth[1], p.cloth[2]), stroke=p.trim[1], stroke_width=6, stroke_linejoin="round")
        s.path(way.line(0.2, 0.6, 0), stroke=p.cloth[2], stroke_width=5, opacity=0.7)
        s.path(way.part(0.24, 0.46, -0.36, -0.2), "#ffffff", opacity=0.5)
    elif p.outfit == "tunic":
        s.path(way.part(0.05, 0.8, -0.08, 0.08), gold, stroke=LINE, stroke_width=2.5)
        for t in (0.34, 0.5):
            s.path(way.line(t, t, -0.3, 0.3), stroke=p.trim[1], stroke_width=5, stroke_linecap="round")
    elif p.outfit == "apron":
        skirt(s, p, st, way)
        s.path(way.part(0.26, 0.86, -0.34, 0.34, hem=1, deep=26), s.gradient(*p.apron), stroke=LINE, stroke_width=4, stroke_linejoin="round")
        s.path(way.line(0.02, 0.27, -0.3), stroke="#6b4630", stroke_width=9)
        s.path(way.line(0.02, 0.27, 0.3), stroke="#6b4630", stroke_width=9)
    elif p.outfit == "dress":
        s.path(way.line(0.2, 0.64, -0.2, -0.1) + way.line(0.2, 0.64, 0.2, 0.1), stroke=p.trim[1], stroke_width=5, stroke_linecap="round")
        for t in (0.36, 0.5):
            x, y = way.at(t)
            s.circle(x, y, 6, gold, stroke=LINE, stroke_width=2.5)
    else:
        s.path(way.line(0.04, 0.42, -0.34, 0) + way.line(0.04, 0.42, 0.34, 0), stroke=p.under[1], stroke_width=9, stroke_linecap="round")
    belt = p.under if p.outfit != "dress" else RED
    s.path(way.part(0.66, 0.79, -0.54, 0.54), s.gradient(*belt), stroke=LINE, stroke_width=4, stroke_linejoin="round")
    x, y = way.at(0.725)
    lined(s, [(ball(x, y, 14), gold)], 3)
    if p.evolved:
        gem(s, *way.at(0.36), 15, ELEMENTS[p.element])
    if p.name == "1251000110":  # the post must arrive
        s.path(way.line(0.06, 0.8, -0.4, 0.5), stroke=LINE, stroke_width=17)
        s.path(way.line(0.06, 0.8, -0.4, 0.5), stroke="#b07a48", stroke_width=10)
        with at(s, hx + 74, hy + 12, 12):
            lined(s, [("M-44 -30L44 -30L50 36L-50 36Z", s.gradient("#d8a060", "#9a6238", "#5c3826")), ("M-47 -32L47 -32L34 10L-34 10Z", s.gradient("#e8b878", "#b0743f"))])
            s.path("M-13 -6L13 -6L0 10Z", "#fff4dc", stroke=LINE, stroke_width=3)


def skirt(s, p, st, way):
    hx, hy = st.hips
    w = st.wind
    x, y = way.at(0.7)
    if p.outfit == "robe":
        drop = Strip([(x, y), (hx + w * 8, hy + 80), (hx + w * 30, 380), (hx + w * 66, 506)], (96, 176, 250, 330))
        paint(s, [drop], p.cloth, hem=5, deep=10)
        for a in (-0.3, 0.28):
            s.path(drop.line(0.2, 0.97, a * 0.8, a), stroke=p.cloth[2], stroke_width=6, opacity=0.6, stroke_linecap="round")
        s.path(drop.part(0.1, 0.98, -0.12, 0.12), s.gradient(*p.under), stroke=LINE, stroke_width=3.5)
        for t in (0.84, 0.9):
            s.path(drop.line(t, t, -0.5, 0.5), stroke=p.under[1], stroke_width=7, opacity=0.9)
        return
    long = {"dress": 128, "armour": 92, "apron": 88}.get(p.outfit, 104)
    wide = {"dress": 270, "armour": 180}.get(p.outfit, 176) * st.broad
    drop = Strip([(x, y), (hx * 1.05 + w * 6, hy + long * 0.4), (hx * 1.1 + w * 16, hy + long)], (100 * st.broad, wide * 0.72, wide))
    if p.outfit == "dress":  # a frill looks out
        frill = Strip([(x, y), (hx * 1.05 + w * 6, hy + long * 0.5), (hx * 1.1 + w * 18, hy + long + 16)], (90, wide * 0.7, wide * 0.96))
        paint(s, [frill], ("#ffffff", "#ffe8ee", "#d0a8c0"), hem=9, deep=8)
    paint(s, [drop], p.cloth, hem={"dress": 7, "armour": 3}.get(p.outfit, 2), deep=12)
    s.path(drop.part(0.86, 0.95, -0.5, 0.5), p.trim[1], opacity=0.95)
    for a in (-0.28, 0, 0.28):
        s.path(drop.line(0.25, 0.85, a * 0.8, a), stroke=p.cloth[2], stroke_width=5, opacity=0.6, stroke_linecap="round")


def collar(s, p, st):
    """What lies around the neck, over the arms."""
    b = st.broad
    if p.scarf:
        lined(s, [("M-76 -2C-60 -24 60 -24 76 -2C82 34 44 54 0 54C-44 54 -82 34 -76 -2Z", s.gradient(*p.scarf))])
        s.path("M-60 18Q0 46 60 16M-48 36Q0 54 44 34", stroke=p.scarf[2], stroke_width=5, opacity=0.6, stroke_linecap="round")
    elif p.cape:
        with s.group(f"scale({b} 1)"):
            lined(s, [("M-76 2C-50 -16 50 -16 76 2C74 34 40 44 0 56C-40 44 -74 34 -76 2Z", s.gradient(*p.cape))])
            s.path("M-66 18C-40 34 -20 38 0 46C20 38 40 34 66 18", stroke=GOLD[1], stroke_width=6, stroke_linecap="round")
        gem(s, 0, 40, 14, ELEMENTS[p.element])


# --- what hands hold --------------------------------------------------------------------------------


def weapon(s, p, st):
    if not st.armed:
        return
    x, y = (st.left if st.hold == "left" else st.right)[1]
    k = st.size
    with at(s, x, y + (0 if p.weapon != "book" else -64), st.turn):
        if p.weapon == "hand":
            with s.group(f"scale({k} {k})"):
                arms.KINDS["hand"](s, ELEMENTS[p.element], 2 if p.evolved else 1)
            return
        side = -1 if p.weapon == "bow" else 1
        with s.group(f"scale({side * k * 1.15:.3f} {k})"):
            arms.KINDS[p.weapon](s, ELEMENTS[p.element], 2 if p.evolved else 1)


def lantern(s, x, y):
    s.circle(x, y + 66, 150, s.glow((0, "#fff0a8", 0.9), (0.3, "#ffc45a", 0.5), (1, "#ff9a3c", 0)))
    with at(s, x, y + 14):
        gold = s.gradient(*GOLD)
        s.path("M-22 26C-22 -10 22 -10 22 26", stroke=LINE, stroke_width=12)
        s.path("M-22 26C-22 -10 22 -10 22 26", stroke=GOLD[1], stroke_width=6)
        lined(s, [("M-30 24L30 24L38 40L-38 40Z", gold), ("M-34 40L34 40L34 94L-34 94Z", s.gradient("#fffbe0", "#ffd45c", "#f08a2c")), ("M-38 94L38 94L28 110L-28 110Z", gold)], 4)
        s.path("M-12 40L-12 94M12 40L12 94", stroke=GOLD[2], stroke_width=5)
        s.path(diamond(0, 68, 12, 22), "#ffffff")


def fish(s, x, y):
    s.path(f"M{x} {y - 4}L{x + 4} {y + 42}", stroke=LINE, stroke_width=5)
    with at(s, x + 4, y + 40, 8):
        scales = ("#ffffff", "#7fc4f0", "#3468b0")
        lined(s, [("M-8 108L8 108L40 150L0 138L-36 152Z", s.gradient(*scales)), ("M34 46C62 50 66 70 60 86L34 78Z", s.gradient(*scales)), ("M0 0C34 14 46 60 8 116L-8 116C-46 60 -34 14 0 0Z", s.gradient(*scales, angle=0))])
        s.path("M-22 34Q0 48 22 34M-24 62Q0 76 24 62M-16 86Q0 96 16 86", stroke=scales[2], stroke_width=4, opacity=0.6, stroke_linecap="round")
        s.circle(-12, 24, 6, LINE)


def free_hand(s, st):
    x, y = (st.right if st.hold == "left" else st.left)[1]
    if st.other == "lantern":
        lantern(s, x, y)
    if st.other == "fish":
        fish(s, x, y)
    if st.other == "spark":
        s.circle(x + 8, y - 46, 62, s.glow((0, "#ffffff", 1), (0.25, "#fff0a0", 0.9), (0.6, "#ff9a4a", 0.4), (1, "#ff7a2a", 0)))
        s.path(diamond(x + 8, y - 46, 24, 36), "#ffffff")


# --- companions -------------------------------------------------------------------------------------


def beast(s, p):
    """The stag stands behind his friend; the sea horse carries hers."""
    coat, far = MOUNTS[p.mount]
    neck = Strip([(-80, 268), (-150, 130), (-186, 10), (-196, -70)], (150, 132, 88, 76))
    if p.mount == "stag":
        hooves = [Strip([(x, 508), (x - 2, 546)], (30, 44)) for x in (-122, 192, -70, 236)]
        legs = [Strip([(x + 4, 250), (x + (14 if x > 0 else -2), 396), (x, 516)], (74, 34, 24)) for x in (-118, 196, -66, 240)]
        paint(s, hooves, ("#6a4a52", "#3a2430", "#24141e"))
        paint(s, legs[:2], (far[0], far[0], far[1]))
        paint(s, [Strip([(272, 206), (296, 176), (330, 170)], (44, 52, 14))], ("#ffffff", "#fff4e0", "#d8c0a0"))
        whole = [*legs[2:], Strip([(-104, 226), (20, 244), (150, 234), (250, 230)], (130, 142, 132, 120))]
    else:
        coat = ("#ffffff", "#f0f4ff", "#a4b4e0")
        fan = [Strip([(180, 136), (180 + x, 96 + y), (180 + x * 2.2, 60 + y * 2)], (18, 58, 6)) for x, y in ((-46, 24), (-26, -14), (10, -24))]
        paint(s, fan, p.hair)
        hooves = [Strip([(x + 32, 432), (x + 40, 466)], (30, 46)) for x in (-186, -128)]
        paint(s, hooves, p.hair)
        whole = [Strip([(-100, 260), (x, 350), (x + 34, 440)], (60, 40, 24)) for x in (-186, -128)]
        whole += [Strip([(-106, 262), (20, 338), (160, 346), (266, 262), (256, 150), (180, 132)], (140, 156, 126, 88, 50, 18))]
        paint(s, [lock(x, y, 84, 130, 66, 0.5) for x, y in ((-170, -100), (-150, -50), (-134, 10), (-110, 70))], p.hair)
    paint(s, [*whole, neck], coat, round_=34, hem=1, deep=16, rim=0.3)
    if p.mount == "stag":
        for x, y, r in ((70, 200, 9), (104, 216, 7), (140, 196, 10), (176, 214, 8), (206, 194, 8), (120, 240, 6)):
            s.circle(x, y, r, "#fff4e0", opacity=0.85)
        for k, x in ((-1, -214), (1, -176)):
            antler = f"M{x} -96C{x - 10} -170 {x + k * 70} -190 {x + k * 62} -300M{x + k * 30} -176C{x + k * 90} -180 {x + k * 110} -210 {x + k * 112} -246M{x - k * 2} -140C{x - k * 40} -170 {x - k * 40} -190 {x - k * 34} -220"
            for colour, wide in ((LINE, 25), ("#f0dcb0", 15), ("#ffffff", 4)):
                s.path(antler, stroke=colour, stroke_width=wide, stroke_linecap="round")
    else:
        for t in (0.4, 0.5, 0.6, 0.7, 0.8):
            s.path(whole[-1].line(t, t + 0.03, -0.4, 0.4), stroke=p.hair[1], stroke_width=7, opacity=0.7, stroke_linecap="round")
        lined(s, [("M-214 -120L-262 -250L-186 -130Z", s.gradient(*GOLD))], 4)
    paint(s, [Strip([(-168, -96), (-128, -132), (-110, -150)], (26, 40, 4))], coat)
    face = Strip([(-176, -84), (-226, -74), (-284, -28), (-306, -8)], (78, 84, 54, 44))
    paint(s, [face], coat, hem=1, deep=10, round_=26)
    s.ellipse(-222, -84, 10, 14, LINE)
    s.circle(-225, -89, 4.5, "#ffffff")
    s.ellipse(-302, -14, 5, 7, LINE)
    if p.mount == "stag":
        s.path(neck.line(0.56, 0.6, -0.5, 0.5), stroke=LINE, stroke_width=20)
        s.path(neck.line(0.56, 0.6, -0.5, 0.5), stroke=p.cloth[1], stroke_width=13)
    else:
        s.path("M-262 -88Q-250 -50 -268 -18M-250 -66Q-200 -30 -160 -40", stroke=GOLD[1], stroke_width=7, stroke_linecap="round")


def waves(s):
    """Water that follows the wand."""
    for points, widths in (
        ([(-330, 330), (-200, 420), (0, 440), (200, 390), (330, 250), (300, 130)], (4, 30, 44, 40, 26, 3)),
        ([(-250, 140), (-300, 230), (-240, 330)], (3, 22, 3)),
    ):
        way = Strip(points, widths)
        s.path(way.part(), "#3f86d8", stroke="#2a4a90", stroke_width=5, stroke_linejoin="round")
        s.path(way.part(), s.gradient("#e0fbff", "#7fd0f8", "#3f98e8"))
        s.path(way.part(0.1, 0.9, -0.3, -0.1), "#ffffff", opacity=0.8)
    for x, y, r in ((-286, 108, 13), (-252, 88, 8), (330, 96, 12), (290, 84, 7)):
        lined(s, [(ball(x, y, r), s.gradient("#ffffff", "#5fc0f8"))], 3, "#2a4a90")


def aureole(s, p):
    """The arch of light behind those who have grown beyond themselves."""
    light, main, _ = ELEMENTS[p.element]
    s.circle(0, -60, 420, s.glow((0, light, 0.8), (0.5, main, 0.28), (1, main, 0)))
    for r, wide in ((330, 10), (292, 4)):
        s.circle(0, -90, r, "none", stroke=LINE, stroke_width=wide + 8)
        s.circle(0, -90, r, "none", stroke=s.gradient(*GOLD, GOLD[1]), stroke_width=wide)
    for i in range(12):
        a, far = math.radians(i * 30), 1.5 if i % 3 == 0 else 1
        x, y = 330 * math.sin(a), -90 - 330 * math.cos(a)
        with at(s, x, y, i * 30):
            lined(s, [(diamond(0, 0, 15 * far, 26 * far), s.gradient("#ffffff", light))], 3.5)
    if p.evolved > 1:
        for x, y, reach, element in ((-282, -300, 150, p.element), (300, -270, 140, "light"), (-290, 290, 90, "dark"), (330, 120, 104, "aqua"), (-60, -420, 84, "wood")):
            figures.firework(s, x, y, reach, ELEMENTS[element], 16)


# --- the whole ----------------------------------------------------------------------------------------


def figure(s, p, mood="normal"):
    """Everything of a person and what they carry, the neck at (0, 0)."""
    if p.body != "human":
        return figures.being(s, p, mood)
    st = stance(p)
    held = (0 if st.hold == "left" else 1)
    if p.evolved:
        aureole(s, p)
    if p.cape:
        cloak(s, p, st)
    wings(s, p)
    if p.mount:
        beast(s, p)
    with at(s, 0, 0, st.tilt):
        back_hair(s, p, st.wind)
    if st.behind:
        weapon(s, p, st)
        arm(s, p, st, held)
    if p.scarf:
        scarf_tails(s, p, st.wind)
    for side in (1, 0):
        leg(s, p, st, side)
    body(s, p, st)
    free_hand(s, st)
    arm(s, p, st, 1 - held)
    if not st.behind:
        if p.weapon != "hand":
            weapon(s, p, st)
        arm(s, p, st, held)
        if p.weapon == "hand":
            weapon(s, p, st)
    if p.weapon == "wand" and p.element == "aqua":
        waves(s)
    collar(s, p, st)
    head(s, p, mood)


def head(s, p, mood="normal"):
    """The head alone, where `figure` has it."""
    with at(s, 0, 0, stance(p).tilt):
        figures.head(s, p, mood)


def bust(s, p, mood="normal"):
    """Head and shoulders, for icons: the arms hang, and nothing lies before the face."""
    if p.body != "human":
        return figures.being(s, p, mood)
    st = replace(stance(p), hips=(0, 205), left=Stance.left, right=Stance.right)
    if p.evolved:
        with at(s, 0, -46, 0, 0.7):
            aureole(s, p)
    if p.cape:
        cloak(s, p, st)
    wings(s, p)
    with at(s, 0, 0, st.tilt):
        back_hair(s, p, st.wind)
    if p.scarf:
        with at(s, 0, 0, 0, 0.8):
            scarf_tails(s, p, st.wind)
    body(s, p, st)
    for side in (0, 1):
        arm(s, p, st, side)
    collar(s, p, st)
    head(s, p, mood)


def stand(s, p, mood="normal"):
    """The figure on the ground at (0, 0), some 700 high."""
    with at(s, 0, -GROUND * 0.8 if p.body == "human" else -220, 0, 0.8 if p.body == "human" else 1):
        figure(s, p, mood)


@functools.lru_cache(None)
def place(p, width=1024, height=1024, most=1.1):
    """Where the neck lies, and how large all is, so that the whole figure fits into a picture."""
    sheet = Sheet(2400, 2400)
    with sheet.group("translate(1200 1200)"):
        figure(sheet, p)
    left, top, right, bottom = (edge - 1200 for edge in drawn(sheet))
    k = min(most if p.body == "human" else 1.58, (width - 24) / (right - left), (height - 24) / (bottom - top))
    x = min(max(width / 2, 12 - left * k), width - 12 - right * k)
    hangs = floats(p) or p.body == "moth"
    return x, height / 2 - (top + bottom) / 2 * k if hangs else height - 12 - bottom * k, k
