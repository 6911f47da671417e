"""The people of the islands, and the parts of their small figures. A new one is a row in PEOPLE, with a stance in `portraits`.

Each part is drawn around its joint: the head around the neck, an arm around the shoulder, a leg
around the hip. `cells.py` lays them side by side for the figures that move.
"""
import math
from dataclasses import dataclass, replace

import arms
from arms import ball, gem, ink
from svg import BROWN, ELEMENTS, GOLD, diamond, mix, star

LINE = "#2b1a30"
SKIN = ("#fff0e0", "#ffdcc0", "#eeb496")
WHITE = ("#ffffff", "#eef0fa", "#b4bbd8")
IRON = ("#8d93ad", "#4d5270", "#272a42")


@dataclass(frozen=True)
class Person:
    element: str
    weapon: str
    hair: tuple = ("#d98a5a", "#a34a2c", "#64252a")
    bangs: str = "spiky"
    back: str = ""
    eyes: tuple = ("#ffc46b", "#c2571f", "#5a1d1a")
    cloth: tuple = ("#e8604a", "#b8343a", "#6f1d30")
    trim: tuple = GOLD
    under: tuple = BROWN
    outfit: str = "tunic"
    apron: tuple = ("#8fc48a", "#3d8f56")
    bare_arms: bool = False
    scarf: tuple | None = None
    cape: tuple | None = None
    hat: str = ""
    wings: str = ""
    mount: str = ""
    beard: bool = False
    lantern: bool = False
    body: str = "human"
    skin: tuple = SKIN
    evolved: int = 0  # how often
    name: str = ""  # the id of the family


RED = ("#ff8a66", "#d83a34", "#8a1c2c")
PEOPLE = {
    "0000000010": Person("fire", "sword", scarf=RED, cloth=("#5b74b8", "#34477f", "#1f2a55"), cape=None, lantern=True),
    "1311000110": Person("light", "spear", ("#fff3b8", "#f0c860", "#b07c2e"), "side", "braid", ("#b9e8ff", "#3b8ed0", "#1d3c78"), WHITE, outfit="armour", hat="wings", wings="feather", cape=("#ffe9a8", "#e8b23e", "#9a661e")),
    "2411000110": Person("dark", "axe", ("#8c7a86", "#544653", "#2e2433"), "back", "", ("#e0b0ff", "#8a4cc4", "#3a1a68"), IRON, outfit="armour", cape=("#a878e0", "#6436a8", "#341a64"), beard=True, skin=("#f6d9c0", "#e6b793", "#bd8264")),
    "1412000110": Person("wood", "bow", ("#b98a5c", "#7d5233", "#47291f"), "side", "ponytail", ("#c9f09a", "#3fa553", "#175238"), ("#8fd08a", "#3d8f56", "#1f553c"), hat="hood", mount="stag", scarf=("#c9f09a", "#6fb35a", "#33703f")),
    "1431000110": Person("aqua", "wand", ("#a8dcff", "#4c8fdc", "#254a94"), "straight", "long", ("#b0f4ff", "#2f9ed0", "#174a80"), WHITE, outfit="robe", under=("#8fd4ff", "#3f86d8", "#204a94"), hat="drop"),
    "1112000110": Person("fire", "book", ("#ffc4dc", "#f27ba8", "#a83c70"), "fluffy", "twin", ("#ffd27a", "#e87a2a", "#80301c"), ("#7a5aa8", "#4a3278", "#281a4a"), outfit="dress", hat="witch", scarf=("#ffc46b", "#f08a2c", "#a04a1a")),
    "1251000110": Person("wood", "hand", ("#f0f8e8", "#b4d0a8", "#688c70"), "spiky", "", ("#d4f29a", "#5fa83c", "#245a30"), ("#5f8a78", "#355a50", "#1b3430"), hat="band", scarf=("#ffe58a", "#e8b03c", "#9c6a20")),
    "1332000110": Person("aqua", "spear", ("#d8fff4", "#6fd0c0", "#2f8088"), "fluffy", "ponytail", ("#b0f4ff", "#2f8ed0", "#173f78"), ("#8fc4ff", "#4a78d0", "#263f88"), outfit="armour", hat="shell", mount="horse"),
    "1223000110": Person("fire", "axe", ("#e87a5a", "#a83428", "#5c1820"), "side", "ponytail", ("#ffd27a", "#d8702a", "#6f2c1a"), BROWN, outfit="apron", apron=("#8c9cb4", "#4a5674"), bare_arms=True, hat="goggles", skin=("#f4cfae", "#dca680", "#ac7050")),
    "1414000110": Person("light", "sword", ("#fffbe0", "#f4dc94", "#bc9450"), "fluffy", "", ("#c4e4ff", "#4a80d8", "#203c80"), WHITE, outfit="armour", hat="coronet", cape=("#8fb4ff", "#3f62c0", "#22357c")),
    "2514000110": Person("dark", "wand", ("#8a78c0", "#4a3884", "#251a4c"), "straight", "", ("#ffb0b8", "#d83a54", "#6f1430"), ("#5c4a78", "#35284e", "#1a122c"), outfit="dress", hat="ribbon", wings="bat", skin=("#fff8f8", "#f8e0e4", "#d4b4c8")),
    "1341000110": Person("aqua", "bow", ("#ffe0a0", "#d8a04c", "#8c5c28"), "fluffy", "", ("#a8e8ff", "#3f98d8", "#1c4a84"), ("#c8ecff", "#6fb4e0", "#34709c"), hat="straw", scarf=WHITE),
    "9001000010": Person("dark", "sword", body="wraith", cloth=("#6b5590", "#3a2a5c", "#1a1030"), eyes=("#ffe0ff", "#d77bff", "#7a2cc0")),
    "9002000010": Person("aqua", "bow", body="wraith", cloth=("#dff4ff", "#93b8d8", "#4c6c9c"), eyes=("#ffffff", "#5fe0ff", "#2078c0")),
    "9003000010": Person("wood", "axe", body="golem", cloth=("#b6b8a6", "#7f8474", "#494d46"), eyes=("#fbffd0", "#a8f05a", "#3c8a2c")),
    "9004000010": Person("fire", "book", body="wraith", cloth=("#ff9a5a", "#a83428", "#481420"), eyes=("#ffffe0", "#ffd04a", "#f07a1c")),
    "9005000010": Person("dark", "hand", body="moth", cloth=("#8a6cc0", "#4a3080", "#20123c"), eyes=("#fff6c0", "#ffb43c", "#d05a1c"), wings="moth"),
    "9006000010": Person("fire", "hand", body="paper", cloth=("#ffd890", "#f0843c", "#a03424"), eyes=("#fff6b0", "#f0a030", "#8c3a1c")),
    "9007000010": Person("aqua", "wand", body="jelly", cloth=("#b8f0ff", "#5fb0f0", "#3a5cb8"), eyes=("#ffffff", "#ffe07a", "#c88a2c")),
    "13000010": Person("wood", "sword", ("#ffd9a0", "#d89a4a", "#8c5624"), "side", "", ("#c9f09a", "#4f9a4a", "#1f5238"), ("#fff3d8", "#e8cf9c", "#a88654"), outfit="apron", scarf=("#8fd08a", "#3d8f56", "#1f553c")),
}
PEOPLE = {key: replace(person, name=key) for key, person in PEOPLE.items()}
for family in [key for key in PEOPLE if key.endswith("10") and not key.startswith("9") and len(key) == 10]:
    young = PEOPLE[family]
    cape = young.cape or ELEMENTS[young.element]
    PEOPLE[family[:-2] + "20"] = replace(young, evolved=1, cape=cape)
PEOPLE["1112000130"] = replace(PEOPLE["1112000120"], name="1112000130", evolved=2, cloth=("#ffffff", "#fdeaf2", "#d8a6c4"), cape=("#7a6ad8", "#3c2f94", "#1c1450"), under=("#ff9a6a", "#d8484c", "#84243c"), scarf=None)


def lined(s, shapes, width=4.5, line=LINE):
    ink(s, shapes, width, line)


# --- the head: neck joint at (0, 0) --------------------------------------------------------------

FACE = "M-138 -150C-140 -74 -92 -18 0 -10C92 -18 140 -74 138 -150C138 -240 84 -284 0 -284C-84 -284 -138 -240 -138 -150Z"
FRONT = {
    "spiky": "M-158 -84C-178 -100 -186 -130 -186 -158L-214 -164C-196 -190 -188 -214 -178 -238L-200 -256C-164 -266 -140 -290 -112 -308L-118 -338C-80 -336 -50 -338 -22 -342C-6 -366 26 -374 58 -366C46 -356 42 -346 44 -338C84 -334 112 -316 132 -294L166 -296C160 -274 166 -252 178 -232L208 -222C188 -196 186 -176 184 -150C184 -124 176 -100 158 -84C148 -112 142 -140 138 -166C130 -150 118 -138 104 -132C108 -156 104 -178 94 -198C70 -166 38 -146 4 -140C16 -158 20 -176 18 -196C-14 -160 -50 -140 -88 -134C-80 -150 -78 -166 -80 -184C-104 -168 -126 -150 -136 -140C-146 -126 -152 -104 -158 -84Z",
    "side": "M-160 -84C-192 -236 -130 -330 0 -330C130 -330 192 -236 160 -84C150 -104 144 -140 134 -172C92 -176 40 -196 -4 -246C-30 -196 -78 -160 -130 -150C-140 -126 -150 -104 -160 -84Z",
    "straight": "M-164 -40C-196 -236 -130 -330 0 -330C130 -330 196 -236 164 -40C150 -60 138 -100 136 -156L112 -150L108 -164L58 -150L54 -162L4 -150L-2 -162L-52 -150L-58 -164L-110 -150L-136 -156C-138 -100 -150 -60 -164 -40Z",
    "fluffy": "M-158 -90C-196 -236 -130 -330 0 -330C130 -330 196 -236 158 -90C146 -110 140 -130 138 -152C126 -136 104 -134 92 -154C78 -134 48 -134 36 -156C20 -134 -14 -134 -26 -156C-42 -136 -72 -136 -84 -154C-98 -136 -124 -136 -138 -152C-140 -130 -146 -110 -158 -90Z",
    "back": "M-156 -110C-186 -240 -130 -326 0 -326C130 -326 186 -240 156 -110C146 -130 142 -160 134 -196C110 -228 60 -238 0 -232C-60 -238 -110 -228 -134 -196C-142 -160 -146 -130 -156 -110Z",
}
SHINE = "M-118 -222C-96 -272 -46 -296 10 -296C-30 -284 -66 -262 -84 -224C-92 -232 -106 -230 -118 -222Z"
BACK = {
    "": "M-150 -250C-176 -120 -150 -40 -96 -22L96 -22C150 -40 176 -120 150 -250Z",
    "braid": "M-150 -250C-184 -100 -160 -20 -100 -6L100 -6C160 -20 184 -100 150 -250Z",
    "ponytail": "M-150 -250C-176 -120 -150 -40 -96 -22L96 -22C150 -40 176 -120 150 -250Z",
    "long": "M-156 -250C-208 -60 -196 110 -176 206C-150 190 -130 196 -112 216C-80 196 -40 200 0 214C40 200 80 196 112 216C130 196 150 190 176 206C196 110 208 -60 156 -250Z",
    "twin": "M-150 -250C-176 -120 -150 -40 -96 -22L96 -22C150 -40 176 -120 150 -250Z",
}


def head_back(s, p):
    """What lies behind the body: the hair's back and its tails."""
    if p.body != "human":
        return
    hair = s.gradient(p.hair[1], p.hair[2])
    shapes = []
    if p.back == "twin":
        for k in (-1, 1):
            shapes.append((f"M{k * 128} -236C{k * 250} -290 {k * 262} -120 {k * 232} 40C{k * 226} 84 {k * 200} 110 {k * 176} 112C{k * 190} 60 {k * 150} -30 {k * 132} -120Z", s.gradient(p.hair[0], p.hair[1], p.hair[2])))
    if p.back == "ponytail":
        shapes.append(("M60 -260C190 -330 256 -210 214 -80C200 -30 206 20 236 60C170 60 128 10 128 -60C128 -130 100 -170 60 -190Z", s.gradient(p.hair[0], p.hair[1], p.hair[2])))
    lined(s, shapes + [(BACK[p.back], hair)])
    if p.back == "braid":
        x, y = 128, -20
        beads = [(ball(x + i * 9, y + i * 34, 28 - i * 2.4), s.gradient(*p.hair)) for i in range(5)]
        lined(s, beads + [(f"M{x + 40} 132L{x + 78} 128L{x + 76} 184L{x + 44} 176Z", s.gradient(*p.hair))])
        lined(s, [(ball(x + 54, 130, 13), s.gradient(*RED))], 3)
    if p.back == "twin":
        for k in (-1, 1):
            lined(s, [(ball(k * 148, -226, 20), s.gradient("#ffe08a", "#f08a2c"))], 3)


def eye(s, x, colours, mood, stern=False):
    k = 1 if x > 0 else -1
    closed = {"happy": f"M{x - 34} -104Q{x} -150 {x + 34} -104", "blink": f"M{x - 34} -112Q{x} -88 {x + 34} -112", "hurt": f"M{x - k * 26} -136L{x + k * 22} -116L{x - k * 26} -96"}
    if mood in closed:
        d = closed[mood]
        s.path(d, stroke=LINE, stroke_width=11, stroke_linecap="round", stroke_linejoin="round")
        return
    tall = {"surprised": 44, "sad": 32, "awkward": 26}.get(mood, 39) - (9 if stern else 0)
    wide = 28 if mood == "surprised" else 31
    s.ellipse(x, -116, wide + 4, tall + 3, "#ffffff")
    iris = wide * (0.74 if mood == "surprised" else 1)
    s.ellipse(x, -115, iris, tall * (0.8 if mood == "surprised" else 1), s.gradient(colours[2], colours[1], colours[0]))
    s.ellipse(x, -118, iris * 0.48, tall * 0.52, mix(colours[2], "#000000", 0.45))
    s.ellipse(x, -92 if tall > 30 else -98, iris * 0.55, tall * 0.22, colours[0], opacity=0.85)
    s.ellipse(x - 11, -133, 10.5, 12.5, "#ffffff")
    s.circle(x + 12, -99, 5, "#ffffff", opacity=0.9)
    top = -116 - tall
    if stern:  # a heavy lid
        s.path(f"M{x - 36} {top + 16}Q{x} {top - 6} {x + 36} {top + 16}", stroke=LINE, stroke_width=11, stroke_linecap="round")
        return
    lash = f"M{x - k * (wide + 7)} {top + 17}Q{x - k * 6} {top - 11} {x + k * (wide + 2)} {top + 15}L{x + k * (wide + 15)} {top + 13}L{x + k * (wide + 4)} {top + 34}Q{x} {top + 7} {x - k * (wide + 7)} {top + 17}Z"
    s.path(lash, LINE, stroke=LINE, stroke_width=3, stroke_linejoin="round")


def brows(s, p, mood):
    """Over the hair, as drawn heroes have them, and with them a drop of sweat."""
    outer, inner = {"angry": (-10, 16), "shout": (-12, 18), "sad": (14, -8), "surprised": (-12, -12), "awkward": (8, -4)}.get(mood, (0, 0))
    for k in (-1, 1):
        x = 62 * k
        s.path(f"M{x + k * 26} {-176 + outer}Q{x + k * 4} {-190 + (outer + inner) / 2} {x - k * 24} {-180 + inner}", stroke=mix(p.hair[2], LINE, 0.3), stroke_width=15 if p.beard else 10, stroke_linecap="round")
    if mood == "awkward":
        s.path("M118 -196Q134 -168 120 -160Q106 -164 118 -196Z", "#c4ecff", stroke="#5f9ed0", stroke_width=3)


def features(s, p, mood):
    for k in (-1, 1):
        x = 62 * k
        if not p.beard:
            s.ellipse(k * 92, -72, 24, 13, "#ff8a86", opacity=0.5 if mood in ("happy", "awkward") else 0.34)
        eye(s, x, p.eyes, mood, p.beard)
    mouth = {
        "normal": "M-14 -58Q0 -46 14 -58", "blink": "M-14 -58Q0 -46 14 -58", "angry": "M-16 -50Q0 -64 16 -50", "sad": "M-12 -50Q0 -60 12 -50",
        "awkward": "M-18 -54Q-9 -62 0 -54Q9 -46 18 -54",
    }.get(mood)
    if mouth:
        s.path(mouth, stroke="#7a2c34", stroke_width=6, stroke_linecap="round")
    elif mood in ("happy", "shout"):
        s.path("M-24 -66Q0 -72 24 -66Q20 -30 0 -30Q-20 -30 -24 -66Z", "#8c2434", stroke="#7a2c34", stroke_width=4, stroke_linejoin="round")
        s.path("M-13 -38Q0 -50 13 -38Q8 -32 0 -32Q-8 -32 -13 -38Z", "#ff8f8f")
    else:
        s.ellipse(0, -50, 11, 14 if mood == "surprised" else 10, "#8c2434", stroke="#7a2c34", stroke_width=4)


def firework(s, x, y, reach, colours, rays=12):
    """Sparks that fly apart; every second one is slower."""
    s.circle(x, y, reach * 0.8, s.glow((0, "#ffffff", 0.9), (0.25, colours[0], 0.5), (1, colours[1], 0)))
    for i in range(rays):
        a, far = math.radians(i * 360 / rays), reach * (1 if i % 2 else 0.66)
        dx, dy = math.sin(a), -math.cos(a)
        s.path(f"M{x + dx * far * 0.3:.1f} {y + dy * far * 0.3:.1f}L{x + dx * far:.1f} {y + dy * far:.1f}", stroke=colours[0], stroke_width=reach * 0.05, stroke_linecap="round")
        s.circle(x + dx * far, y + dy * far, reach * 0.07, "#ffffff", stroke=colours[1], stroke_width=reach * 0.035)


def halo(s, p):
    """The light over those who have grown beyond themselves."""
    if not p.evolved:
        return
    light = ELEMENTS[p.element][0]
    s.path("M0 -190L-262 -190A262 262 0 0 1 262 -190Z", s.glow((0.72, light, 0), (0.87, light, 0.8), (1, light, 0), at=(0, -190, 262)))
    for width, colour in ((22, LINE), (13, GOLD[1]), (5, GOLD[0])):
        s.path("M-216 -112A230 230 0 1 1 216 -112", stroke=colour, stroke_width=width, stroke_linecap="round")
    for i in range(-3, 4):
        a, far = math.radians(i * 35), 1.5 if i % 3 == 0 else 1.1
        lined(s, [(diamond(230 * math.sin(a), -190 - 230 * math.cos(a), 13 * far, 18 * far), s.gradient("#fffbe0", "#ffd45c"))], 3)
    if p.evolved > 1:
        for k in (-1, 1):
            firework(s, k * 196, -330, 74, ELEMENTS["light" if k > 0 else p.element])


def head(s, p, mood="normal"):
    """The face with the hair in front of it."""
    if p.body != "human":
        return BEINGS[p.body][0](s, p, mood)
    lined(s, [(ball(-136, -110, 22), s.gradient(p.skin[1], p.skin[2])), (ball(136, -110, 22), s.gradient(p.skin[1], p.skin[2])), (FACE, s.gradient(p.skin[0], p.skin[1], p.skin[1], p.skin[2]))])
    s.path("M-132 -150C-120 -200 -60 -214 0 -206C60 -214 120 -200 132 -150C110 -176 60 -182 0 -178C-60 -182 -110 -176 -132 -150Z", p.skin[2], opacity=0.55)
    if p.beard:
        beard = "M-140 -110C-138 -60 -128 -6 -84 24C-54 44 -30 40 0 62C30 40 54 44 84 24C128 -6 138 -60 140 -110C128 -84 112 -70 90 -62C60 -50 34 -58 30 -40C14 -30 -14 -30 -30 -40C-34 -58 -60 -50 -90 -62C-112 -70 -128 -84 -140 -110Z"
        whiskers = "M0 -76C-30 -88 -56 -74 -74 -50C-50 -46 -20 -46 0 -60C20 -46 50 -46 74 -50C56 -74 30 -88 0 -76Z"
        lined(s, [(beard, s.gradient(*p.hair))])
    features(s, p, mood)
    if p.beard:
        lined(s, [(whiskers, s.gradient(p.hair[0], p.hair[1]))], 3.5)
    if p.hat == "hood":
        lined(s, [("M-178 -60C-214 -250 -130 -372 12 -366C150 -360 210 -240 178 -60C164 -30 140 -30 130 -44C160 -160 130 -270 0 -276C-130 -270 -160 -160 -130 -44C-140 -30 -164 -30 -178 -60Z", s.gradient(*p.cloth))])
        lined(s, [("M-132 -120C-150 -220 -90 -282 0 -282C90 -282 150 -220 132 -120C118 -150 110 -176 94 -196C60 -176 20 -196 -10 -232C-30 -196 -70 -166 -116 -160Z", s.gradient(p.hair[0], p.hair[1], p.hair[2]))])
        s.path("M-150 -150C-150 -250 -90 -330 10 -340C-60 -310 -120 -250 -132 -150Z", "#ffffff", opacity=0.2)
        lined(s, [("M70 -330C120 -390 190 -380 206 -340C160 -336 130 -316 100 -300Z", s.gradient("#c9f09a", "#3fa553"))], 3.5)
        s.path("M84 -318Q140 -350 196 -342", stroke="#2a6a3c", stroke_width=4)
        brows(s, p, mood)
        return
    lined(s, [(FRONT[p.bangs], s.gradient(p.hair[0], p.hair[1], p.hair[1], p.hair[2]))])
    s.path(SHINE, "#ffffff", opacity=0.42)
    s.path("M40 -300C92 -288 124 -252 134 -206C104 -246 80 -272 40 -300Z", p.hair[2], opacity=0.4)
    brows(s, p, mood)
    if p.hat:
        HATS[p.hat](s, p)


def witch_hat(s, p):
    brim = "M-226 -216C-190 -256 -110 -270 0 -270C110 -270 190 -256 226 -216C190 -190 110 -206 0 -206C-110 -206 -190 -190 -226 -216Z"
    cone = "M-124 -244C-100 -330 -60 -420 30 -462C84 -484 140 -458 150 -420C112 -430 92 -414 96 -384C110 -340 122 -290 124 -244C60 -260 -60 -260 -124 -244Z"
    lined(s, [(cone, s.gradient(*p.cloth)), (brim, s.gradient(p.cloth[0], p.cloth[1], p.cloth[2]))])
    lined(s, [("M-118 -276C-60 -296 60 -296 118 -276L124 -240C60 -258 -60 -258 -124 -240Z", s.gradient(*ELEMENTS["fire"]))], 3)
    s.path("M-84 -300C-64 -360 -30 -410 24 -438C-10 -392 -36 -350 -46 -304Z", "#ffffff", opacity=0.2)
    lined(s, [(star(0, -264, 30, 0.46), s.gradient(*GOLD))], 3)
    s.circle(152, -414, 34, s.glow((0, "#fff6b0", 0.95), (0.4, "#ffb04a", 0.6), (1, "#ff7a2a", 0)))
    s.path(diamond(152, -414, 14, 20), "#fffbe0")


def winged_band(s, p):
    for k in (-1, 1):
        d = f"M{k * 118} -210C{k * 150} -300 {k * 210} -330 {k * 262} -330C{k * 250} -306 {k * 240} -298 {k * 226} -292C{k * 236} -286 {k * 232} -268 {k * 206} -258C{k * 214} -246 {k * 200} -232 {k * 176} -226C{k * 170} -204 {k * 140} -196 {k * 118} -210Z"
        lined(s, [(d, s.gradient(*WHITE))], 4)
        s.path(f"M{k * 140} -224Q{k * 180} -280 {k * 228} -310M{k * 150} -216Q{k * 184} -250 {k * 212} -270", stroke=WHITE[2], stroke_width=4, stroke_linecap="round")
    lined(s, [("M-154 -190C-120 -250 -60 -272 0 -272C60 -272 120 -250 154 -190L146 -164C110 -216 60 -236 0 -236C-60 -236 -110 -216 -146 -164Z", s.gradient(*GOLD))], 3.5)
    gem(s, 0, -256, 17, ELEMENTS["light" if p.evolved else "aqua"])


def drop_band(s, p):
    s.path("M-150 -214C-90 -262 90 -262 150 -214", stroke=LINE, stroke_width=13, stroke_linecap="round")
    s.path("M-150 -214C-90 -262 90 -262 150 -214", stroke=GOLD[1], stroke_width=7, stroke_linecap="round")
    lined(s, [("M0 -262C20 -236 24 -224 22 -212C18 -194 -18 -194 -22 -212C-24 -224 -20 -236 0 -262Z", s.gradient("#e0fbff", "#4cc0f0", "#1c5cb0"))], 3.5)
    for k in (-1, 1):
        lined(s, [(f"M{k * 152} -216Q{k * 200} -260 {k * 214} -208Q{k * 200} -176 {k * 152} -200Z", s.gradient("#ffffff", "#8fd4ff", "#3f86d8"))], 3.5)


def head_band(s, p):
    for d in ("M140 -214C190 -210 214 -170 226 -120L196 -128C186 -160 170 -178 146 -186Z", "M144 -206C206 -224 246 -206 268 -172L236 -168C214 -186 184 -190 150 -184Z"):
        lined(s, [(d, s.gradient(*p.scarf))], 3.5)
    lined(s, [("M-158 -206C-100 -258 100 -258 158 -206L156 -168C100 -216 -100 -216 -156 -168Z", s.gradient(*p.scarf))], 4)
    lined(s, [("M-54 -242Q0 -256 54 -242L52 -200Q0 -214 -52 -200Z", s.gradient(*arms.STEEL))], 3.5)
    s.path(star(0, -226, 15, 0.45, 4), ELEMENTS[p.element][1])


def shell(s, p):
    with s.group("translate(-118 -268) rotate(-24)"):
        lined(s, [("M0 52C-46 40 -72 -2 -60 -34C-40 -58 40 -58 60 -34C72 -2 46 40 0 52Z", s.gradient("#fff6f0", "#ffc0b8", "#e0788c")), ("M-20 44L20 44L14 64L-14 64Z", s.gradient(*GOLD))], 4)
        s.path("M0 44L0 -46M-8 44L-34 -40M8 44L34 -40", stroke="#d86a80", stroke_width=5, stroke_linecap="round")
    for x, y, r in ((-50, -302, 13), (-20, -314, 10), (4, -320, 8)):
        lined(s, [(ball(x, y, r), s.gradient("#ffffff", "#c8e4f4"))], 3)


def goggles(s, p):
    s.path("M-156 -214C-90 -276 90 -276 156 -214", stroke=LINE, stroke_width=36, stroke_linecap="round")
    s.path("M-156 -214C-90 -276 90 -276 156 -214", stroke="#6b4630", stroke_width=26, stroke_linecap="round")
    for x in (-52, 52):
        lined(s, [(ball(x, -262, 44), s.gradient(*GOLD))], 4)
        s.circle(x, -262, 31, s.glow("#d8fbff", "#4cb0d8", "#1c4a78", centre=(0.35, 0.3), radius=0.8))
        s.path(f"M{x - 18} -268Q{x - 12} -282 {x + 4} -284", stroke="#ffffff", stroke_width=7, stroke_linecap="round", opacity=0.85)


def coronet(s, p):
    lined(s, [("M-92 -262L-104 -334L-58 -302L-30 -362L0 -314L30 -362L58 -302L104 -334L92 -262C40 -284 -40 -284 -92 -262Z", s.gradient(*GOLD))], 4)
    for x, y in ((-62, -288), (0, -296), (62, -288)):
        gem(s, x, y, 10, ELEMENTS["aqua" if x else "fire"])


def straw_hat(s, p):
    straw = ("#fff0b8", "#e0b864", "#a87834")
    lined(s, [("M-118 -236C-128 -340 -70 -380 0 -380C70 -380 128 -340 118 -236Z", s.gradient(*straw)), ("M-222 -212C-190 -262 -100 -270 0 -270C100 -270 190 -262 222 -212C150 -190 90 -206 0 -206C-90 -206 -150 -190 -222 -212Z", s.gradient(*straw))])
    lined(s, [("M-121 -290C-60 -312 60 -312 121 -290L119 -252C60 -270 -60 -270 -119 -252Z", s.gradient(*ELEMENTS[p.element]))], 3.5)
    for y in (-330, -350):
        s.path(f"M-84 {y}Q0 {y - 20} 84 {y}", stroke=straw[2], stroke_width=4, opacity=0.5, stroke_linecap="round")
    s.path("M-196 -216Q0 -254 196 -216", stroke=straw[2], stroke_width=4, opacity=0.5, stroke_linecap="round")


def ribbon(s, p):
    with s.group("translate(96 -296) rotate(20)"):
        for k in (-1, 1):
            lined(s, [(f"M0 0C{k * 30} -56 {k * 92} -66 {k * 104} -40C{k * 112} -10 {k * 100} 34 {k * 84} 42C{k * 50} 44 {k * 20} 20 0 0Z", s.gradient(*RED))], 4)
            s.path(f"M{k * 18} -4Q{k * 54} -22 {k * 80} -20", stroke=RED[2], stroke_width=6, stroke_linecap="round")
        lined(s, [(ball(0, 0, 19), s.gradient(*RED))], 4)


HATS = {
    "witch": witch_hat, "wings": winged_band, "drop": drop_band, "band": head_band, "shell": shell, "goggles": goggles,
    "coronet": coronet, "straw": straw_hat, "ribbon": ribbon,
}


# --- the body: neck at (0, 0), hips at y 128 -----------------------------------------------------


def cape(s, p):
    """Cloak or wings, hung from the shoulders, behind everything."""
    if p.wings == "moth":
        for k in (-1, 1):
            up = f"M{k * 20} 20C{k * 90} -170 {k * 250} -250 {k * 330} -200C{k * 350} -110 {k * 300} 20 {k * 180} 50C{k * 120} 60 {k * 60} 50 {k * 20} 40Z"
            low = f"M{k * 20} 40C{k * 110} 40 {k * 230} 70 {k * 236} 150C{k * 230} 200 {k * 180} 190 {k * 170} 230C{k * 100} 200 {k * 50} 130 {k * 20} 60Z"
            lined(s, [(low, s.gradient(p.cloth[1], p.cloth[2])), (up, s.gradient(*p.cloth))], 6)
            for x, y, r in ((228, -110, 44), (150, 120, 28)):
                s.circle(k * x, y, r, "#160c28")
                s.circle(k * x, y, r * 0.78, s.glow("#fff6c0", "#ff9a3c", "#8c2c5c"))
                s.circle(k * x, y, r * 0.3, "#160c28")
            s.path(f"M{k * 30} 20Q{k * 130} -110 {k * 300} -176M{k * 40} 30Q{k * 160} 0 {k * 300} -50", stroke=p.cloth[0], stroke_width=6, opacity=0.6, stroke_linecap="round")
        return
    if p.wings == "bat":
        for k in (-1.25, 1.25) if p.evolved else (-1, 1):
            d = f"M{k * 24} 40C{k * 70} -50 {k * 130} -110 {k * 190} -116C{k * 216} -92 {k * 250} -40 {k * 252} 30C{k * 226} 10 {k * 200} 14 {k * 186} 48C{k * 166} 24 {k * 136} 30 {k * 122} 66C{k * 100} 46 {k * 60} 50 {k * 24} 70Z"
            lined(s, [(d, s.gradient("#7a5ab0", "#45307a", "#241848"))])
            s.path(f"M{k * 34} 44Q{k * 100} -50 {k * 188} -104M{k * 186} -104Q{k * 200} -30 {k * 186} 40M{k * 180} -100Q{k * 150} -20 {k * 124} 56", stroke="#a88ce0", stroke_width=6, opacity=0.7, stroke_linecap="round")
    if p.wings == "feather":
        k0 = 1.3 if p.evolved else 1
        for k in (-k0, k0):
            d = f"M{k * 30} 50C{k * 90} -40 {k * 170} -80 {k * 250} -70C{k * 246} -40 {k * 232} -28 {k * 214} -20C{k * 226} 0 {k * 206} 24 {k * 180} 28C{k * 186} 50 {k * 160} 70 {k * 132} 66C{k * 110} 90 {k * 60} 84 {k * 30} 70Z"
            lined(s, [(d, s.gradient(*WHITE))])
            s.path(f"M{k * 60} 44Q{k * 130} -30 {k * 214} -48M{k * 80} 52Q{k * 140} 10 {k * 184} 4", stroke=WHITE[2], stroke_width=5, stroke_linecap="round")
    if not p.cape:
        return
    w = 1.16 if p.evolved else 1
    d = f"M-52 8C{-90 * w} 60 {-136 * w} 130 {-140 * w} 210C{-110 * w} 200 {-90 * w} 206 {-70 * w} 222C{-46 * w} 206 {-20 * w} 206 0 222C{20 * w} 206 {46 * w} 206 {70 * w} 222C{90 * w} 206 {110 * w} 200 {140 * w} 210C{136 * w} 130 {90 * w} 60 52 8Z"
    lined(s, [(d, s.gradient(p.cape[1], p.cape[2]))])
    if p.evolved:
        s.path(f"M{-134 * w} 196C{-110 * w} 188 {-90 * w} 192 {-70 * w} 208C{-46 * w} 192 {-20 * w} 192 0 208C{20 * w} 192 {46 * w} 192 {70 * w} 208C{90 * w} 192 {110 * w} 188 {134 * w} 196", stroke=GOLD[1], stroke_width=7, stroke_linecap="round")


def torso(s, p):
    if p.body != "human":
        return BEINGS[p.body][1](s, p)
    trim = s.gradient(*p.trim)
    if p.outfit in ("robe", "dress"):
        long = 196 if p.outfit == "robe" else 168
        skirt = f"M-44 70C-80 110 -108 150 -112 {long}C-70 {long + 20} 70 {long + 20} 112 {long}C108 150 80 110 44 70Z"
        lined(s, [(skirt, s.gradient(*p.cloth)), ("M-52 6C-66 40 -58 80 -46 96L46 96C58 80 66 40 52 6C30 18 -30 18 -52 6Z", s.gradient(*p.cloth))])
        s.path(f"M-110 {long - 16}C-70 {long + 4} 70 {long + 4} 110 {long - 16}", stroke=p.under[1] if p.outfit == "robe" else GOLD[1], stroke_width=11)
        if p.outfit == "robe":
            s.path(f"M-20 100L-36 {long + 12}L36 {long + 12}L20 100Z", s.gradient(*p.under))
            for y in (128, 152, 176):
                s.path(f"M-26 {y}q9 -11 18 0t18 0t16 0", stroke="#ffffff", stroke_width=4, opacity=0.85)
        else:
            s.path("M0 100L-26 186M0 100L26 186M-30 100L-76 178M30 100L76 178", stroke=p.cloth[2], stroke_width=5, opacity=0.6)
        lined(s, [("M-50 80L50 80L48 104L-48 104Z", s.gradient(*(p.under if p.outfit == "robe" else RED)))], 3.5)
    elif p.outfit == "armour":
        lined(s, [
            ("M-56 92C-84 120 -92 150 -88 166L-34 158L0 172L34 158L88 166C92 150 84 120 56 92Z", s.gradient(*p.cloth)),
            ("M-64 2C-76 40 -66 84 -52 104L52 104C66 84 76 40 64 2C36 18 -36 18 -64 2Z", s.gradient(*p.cloth)),
        ])
        s.path("M-50 34Q0 78 50 34", stroke=p.trim[1], stroke_width=7, stroke_linecap="round")
        s.path("M-82 158L-34 150L0 164L34 150L82 158", stroke=p.trim[1], stroke_width=6, stroke_linejoin="round")
        s.path("M-48 18C-54 40 -50 60 -42 76L-28 70C-36 50 -36 34 -32 20Z", "#ffffff", opacity=0.4)
        lined(s, [("M-54 90L54 90L52 110L-52 110Z", s.gradient(*p.under))], 3.5)
    else:
        lined(s, [
            ("M-52 88C-76 118 -86 142 -86 160L86 160C86 142 76 118 52 88Z", s.gradient(*p.cloth)),
            ("M-56 4C-68 40 -60 80 -50 100L50 100C60 80 68 40 56 4C32 18 -32 18 -56 4Z", s.gradient(*p.cloth)),
        ])
        s.path("M-84 150L84 150", stroke=trim if p.evolved else p.trim[1], stroke_width=8)
        if p.outfit == "apron":
            s.path("M-34 30L34 30L40 158L-40 158Z", s.gradient(*p.apron), stroke=LINE, stroke_width=4)
            s.path("M-20 112L20 112L18 140L-18 140Z", mix(p.apron[1], "#000000", 0.2))
        else:
            s.path("M0 14L0 150", stroke=p.trim[1], stroke_width=7)
        lined(s, [("M-54 86L54 86L52 106L-52 106Z", s.gradient(*p.under))], 3.5)
    lined(s, [(ball(0, 96, 12), trim)], 3)
    if p.evolved:
        gem(s, 0, 40, 13, ELEMENTS[p.element])
    if p.scarf:
        lined(s, [("M28 20C60 30 84 70 92 116C74 112 60 116 50 126C40 90 26 60 4 36Z", s.gradient(*p.scarf)), ("M-72 -4C-60 -22 60 -22 72 -4C76 26 40 44 0 44C-40 44 -76 26 -72 -4Z", s.gradient(*p.scarf))])
        s.path("M-52 12Q0 34 52 12", stroke=p.scarf[2], stroke_width=5, opacity=0.6, stroke_linecap="round")
    elif p.outfit == "armour" and p.cape:
        lined(s, [("M-74 -6C-50 -20 50 -20 74 -6C70 22 40 30 0 34C-40 30 -70 22 -74 -6Z", s.gradient(*p.cape))])
        gem(s, 0, 22, 10, ELEMENTS[p.element])
    if p.lantern:
        s.path("M-46 98L-66 112", stroke=LINE, stroke_width=6)
        s.circle(-72, 136, 58, s.glow((0, "#ffe08a", 0.75), (0.4, "#ffb04a", 0.3), (1, "#ffb04a", 0)))
        lined(s, [("M-88 112L-56 112L-52 120L-92 120Z", trim), ("M-90 120L-54 120L-54 150L-90 150Z", s.gradient("#fffbe0", "#ffd45c", "#f08a2c")), ("M-92 150L-52 150L-58 160L-86 160Z", trim)], 3)


def arm(s, p):
    """From the shoulder down; the hand lies at (0, 96)."""
    if p.body != "human":
        return BEINGS[p.body][2](s, p)
    sleeve = p.skin if p.bare_arms else p.cloth if p.outfit != "apron" else WHITE
    wide = 40 if p.outfit in ("robe", "dress") else 24
    shapes = [(ball(0, 92, 20), s.gradient(p.skin[1], p.skin[2])), (f"M-24 -6C-30 30 {-wide} 64 {-wide} 78C-14 90 14 90 {wide} 78C{wide} 64 30 30 24 -6C14 -22 -14 -22 -24 -6Z", s.gradient(*sleeve))]
    lined(s, shapes)
    s.path(f"M{-wide + 2} 74C-14 86 14 86 {wide - 2} 74", stroke=p.trim[1], stroke_width=7)
    if p.outfit == "armour":
        lined(s, [("M-36 12C-42 -30 42 -30 36 12C20 26 -20 26 -36 12Z", s.gradient(*p.cloth))])
        s.path("M-32 10C-18 20 18 20 32 10", stroke=p.trim[1], stroke_width=6)


def leg(s, p):
    """From the hip down; the sole lies at y 92."""
    if p.body != "human":
        return BEINGS[p.body][3](s, p)
    boots = p.cloth if p.outfit == "armour" else p.under if p.outfit != "robe" else WHITE
    lined(s, [("M-24 -10L24 -10L24 40L-24 40Z", s.gradient(*(("#54506a", "#3a3650") if p.outfit != "dress" else p.skin[1:]))), ("M-27 28L27 28L28 60C40 66 44 80 42 92L-28 92Z", s.gradient(*boots))])
    s.path("M-25 36L26 36", stroke=p.trim[1], stroke_width=7)


MOUNTS = {"stag": (("#e8bc86", "#b97f4c", "#7c4a30"), ("#b97f4c", "#6b3d28")), "horse": (("#ffffff", "#dfe6f8", "#98a4cc"), ("#b8c0dc", "#7c86b0"))}


def shank(s, p):
    """One of the mount's legs, hung from (0, 0)."""
    lined(s, [("M-18 0L18 0L12 130L-10 130Z", s.gradient(*MOUNTS[p.mount][0])), ("M-13 120L15 120L18 144L-16 144Z", "#3a2430")])


def mount(s, p):
    """What carries the rider, but for its legs: its back lies at (0, 0), the ground at y 210."""
    coat = s.gradient(*MOUNTS[p.mount][0])
    if p.mount == "stag":
        antler = "M{0} -180C{1} -240 {2} -230 {3} -290M{1} -222C{4} -240 {4} -250 {5} -270"
        for a in (antler.format(-170, -196, -176, -200, -226, -232), antler.format(-136, -120, -130, -104, -92, -84)):
            s.path(a, stroke=LINE, stroke_width=22, stroke_linecap="round")
            s.path(a, stroke="#f0dcb0", stroke_width=12, stroke_linecap="round")
        tail = [("M118 -6C150 -30 160 0 146 26C134 30 122 24 116 16Z", "#fff4e0")]
    else:
        lined(s, [("M-176 -180L-206 -290L-150 -190Z", s.gradient(*GOLD))], 4)
        tail = [("M120 -6C176 -20 188 40 160 110C150 84 140 70 126 60C124 40 120 20 112 10Z", s.gradient(*p.hair))]
    lined(s, tail + [
        ("M-130 20C-140 -10 -60 -16 0 -8C60 -16 130 -20 134 30C136 90 90 108 0 104C-80 108 -124 90 -130 20Z", coat),
        ("M-134 60C-190 0 -196 -60 -190 -110L-110 -120C-104 -70 -90 -30 -50 0Z", coat),
        ("M-120 -170C-96 -196 -70 -194 -60 -182C-70 -162 -96 -150 -116 -150Z", coat),
        ("M-112 -100C-96 -160 -130 -196 -170 -188C-206 -180 -250 -128 -252 -104C-246 -76 -206 -82 -180 -84C-150 -84 -120 -84 -112 -100Z", coat),
    ])
    s.path("M-150 10C-140 60 -110 84 -60 92C-90 60 -110 20 -116 -20C-130 -20 -146 -10 -150 10Z", "#fff4e0", opacity=0.8)
    if p.mount == "horse":
        lined(s, [("M-150 -192C-96 -206 -66 -160 -70 -110C-60 -70 -44 -40 -30 -12C-70 -16 -100 -50 -108 -96C-112 -130 -124 -160 -150 -192Z", s.gradient(*p.hair))])
    s.ellipse(-172, -132, 11, 15, LINE)
    s.circle(-176, -138, 5, "#ffffff")
    s.ellipse(-244, -104, 9, 7, LINE)
    lined(s, [("M-60 -20C-20 -30 30 -30 64 -20L76 60C30 76 -40 76 -72 60Z", s.gradient(*p.cloth))])
    s.path("M-70 50C-40 64 30 64 74 50", stroke=GOLD[1], stroke_width=8)


# --- those who are not people ---------------------------------------------------------------------


def glow_eye(s, x, y, r, colours):
    s.circle(x, y, r * 2.6, s.glow((0, colours[1], 0.85), (0.4, colours[1], 0.35), (1, colours[1], 0)))
    s.circle(x, y, r, s.glow(colours[0], colours[1], colours[2]))
    s.circle(x - r * 0.25, y - r * 0.3, r * 0.4, "#ffffff")


def wraith_head(s, p, mood):
    lined(s, [("M-164 -30C-196 -200 -130 -330 -20 -346C20 -376 70 -380 108 -360C84 -350 76 -336 78 -322C160 -270 188 -150 164 -30C120 10 -120 10 -164 -30Z", s.gradient(*p.cloth))])
    s.path("M-140 -150C-130 -240 -80 -300 -10 -316C-60 -270 -96 -220 -104 -140Z", "#ffffff", opacity=0.22)
    s.path("M-118 -60C-140 -180 -80 -244 0 -244C80 -244 140 -180 118 -60C70 -20 -70 -20 -118 -60Z", s.gradient("#0e0818", "#1d1230"), stroke=p.cloth[2], stroke_width=8)
    if mood == "hurt":
        for x in ((0,) if p.element == "dark" else (-50, 50)):
            s.path(f"M{x - 30} -126L{x + 30} -126", stroke=p.eyes[1], stroke_width=10, stroke_linecap="round")
    elif p.element == "dark":
        glow_eye(s, 6, -128, 34, p.eyes)
    else:
        for x in (-52, 52):
            glow_eye(s, x, -124, 24, p.eyes)
    if p.element == "fire":
        for x, y, k in ((-96, -320, 0.8), (0, -380, 1.2), (92, -330, 0.9)):
            with s.group(f"translate({x} {y}) scale({k})"):
                s.path("M2 -60Q44 -12 34 26Q20 52 0 52Q-26 50 -34 24Q-36 0 -16 -18Q-14 0 -6 2Q-10 -30 2 -60Z", s.gradient("#fff6b0", "#ffb03a", "#f0502a"), stroke=LINE, stroke_width=5)


def wraith_torso(s, p):
    d = "M-60 -6C-100 60 -126 120 -130 190C-110 176 -96 180 -84 214C-66 190 -50 190 -36 224C-20 196 -4 196 8 230C24 198 40 196 54 218C68 190 90 186 104 206C114 180 122 180 130 190C126 120 100 60 60 -6Z"
    lined(s, [(d, s.gradient((0, p.cloth[0]), (0.45, p.cloth[1]), (1, p.cloth[2])))])
    s.path("M-30 20C-50 80 -64 130 -66 180M30 20C50 80 60 130 62 180", stroke=p.cloth[2], stroke_width=7, opacity=0.7, stroke_linecap="round")
    gem(s, 0, 26, 13, ELEMENTS[p.element])


def wraith_arm(s, p):
    lined(s, [("M-14 70C-20 100 -8 112 0 104C8 114 22 104 16 70Z", s.gradient("#3a2c50", "#120a20")), ("M-24 -10C-34 30 -46 60 -44 84C-20 74 -10 92 4 84C20 92 30 74 46 82C44 60 34 30 24 -10C10 -24 -10 -24 -24 -10Z", s.gradient(*p.cloth))])


def nothing(s, p):
    pass


def golem_head(s, p, mood):
    lined(s, [("M-150 -40L-166 -170L-110 -264L0 -290L116 -258L164 -160L148 -40L70 -6L-70 -6Z", s.gradient(*p.cloth))])
    s.path("M-150 -170L-104 -248L0 -274L20 -220L-80 -200Z", "#ffffff", opacity=0.25)
    s.path("M164 -160L148 -40L70 -6L96 -90Z", p.cloth[2], opacity=0.5)
    s.path("M-120 -96L-30 -84L0 -96L30 -84L120 -96L104 -150L-104 -150Z", "#20241f")
    for x in (-58, 58):
        if mood == "hurt":
            s.path(f"M{x - 20} -120L{x + 20} -120", stroke=p.eyes[1], stroke_width=9, stroke_linecap="round")
        else:
            glow_eye(s, x, -120, 19, p.eyes)
    lined(s, [("M-128 -234C-96 -330 110 -330 130 -226C110 -206 96 -232 80 -212C60 -196 48 -226 24 -214C0 -196 -16 -226 -44 -212C-64 -196 -80 -226 -96 -212C-114 -206 -120 -220 -128 -234Z", s.gradient("#b6e07a", "#5f9c48", "#335f34"))])
    s.path("M8 -290C0 -330 20 -350 46 -356C50 -326 34 -302 8 -290Z", "#8fd05a", stroke=LINE, stroke_width=5)


def golem_torso(s, p):
    lined(s, [("M-104 0L-120 70L-84 150L84 150L120 70L104 0L40 -16L-40 -16Z", s.gradient(*p.cloth))])
    s.path("M-90 10L-104 66L-60 60L-40 4Z", "#ffffff", opacity=0.22)
    s.path("M-40 150L-20 100L20 110L30 150M60 60L100 74", stroke=p.cloth[2], stroke_width=7)
    gem(s, 0, 56, 26, ELEMENTS["wood"])
    lined(s, [("M-110 -2C-70 -20 -40 -14 -20 -4C-30 22 -50 10 -62 26C-80 34 -100 26 -110 -2Z", s.gradient("#b6e07a", "#5f9c48"))])


def golem_arm(s, p):
    lined(s, [("M-40 -24L30 -30L44 20L30 56L-30 56L-44 10Z", s.gradient(*p.cloth)), ("M-42 56L40 52L52 100L20 126L-30 124L-52 96Z", s.gradient(*p.cloth))])
    s.path("M-34 64L-40 92L-16 96L-10 62Z", "#ffffff", opacity=0.22)


def golem_leg(s, p):
    lined(s, [("M-36 -10L34 -10L46 92L-42 92Z", s.gradient(*p.cloth))])


def moth_head(s, p, mood):
    for k in (-1, 1):
        s.path(f"M{k * 40} -230C{k * 60} -310 {k * 110} -350 {k * 170} -350", stroke=LINE, stroke_width=24, stroke_linecap="round")
        s.path(f"M{k * 40} -230C{k * 60} -310 {k * 110} -350 {k * 170} -350", stroke=p.cloth[0], stroke_width=13, stroke_linecap="round")
        for i in range(5):
            x, y = k * (62 + i * 22), -284 - i * 16
            s.path(f"M{x} {y}L{x + k * 24} {y + 34}", stroke=p.cloth[0], stroke_width=7, stroke_linecap="round")
    lined(s, [("M-140 -120C-150 -220 -80 -262 0 -262C80 -262 150 -220 140 -120C130 -50 80 -16 0 -10C-80 -16 -130 -50 -140 -120Z", s.gradient(*p.cloth))])
    lined(s, [("M-130 -30C-110 -70 -80 -60 -66 -40C-50 -64 -20 -64 0 -40C20 -64 50 -64 66 -40C80 -60 110 -70 130 -30C140 20 80 40 0 44C-80 40 -140 20 -130 -30Z", s.gradient("#f4e6ff", "#b79ae0", "#6c4ca4"))])
    for x in (-66, 66):
        if mood == "hurt":
            s.path(f"M{x - 30} -140L{x + 30} -140", stroke=p.eyes[1], stroke_width=12, stroke_linecap="round")
        else:
            s.ellipse(x, -140, 46, 54, "#160c28")
            glow_eye(s, x, -140, 34, p.eyes)


def moth_torso(s, p):
    lined(s, [("M-80 0C-116 60 -110 150 0 214C110 150 116 60 80 0Z", s.gradient(*p.cloth))])
    s.circle(0, 92, 92, s.glow((0, "#ffe08a", 0.9), (0.5, "#ffa03a", 0.4), (1, "#ffa03a", 0)))
    lined(s, [("M-40 50L40 50L48 62L-48 62Z", s.gradient(*GOLD)), ("M-44 62L44 62L36 128L-36 128Z", s.gradient("#fffbe0", "#ffd45c", "#f08a2c")), ("M-40 128L40 128L24 144L-24 144Z", s.gradient(*GOLD))], 4)
    s.path("M-14 62L-12 128M14 62L12 128", stroke=GOLD[2], stroke_width=6)
    s.path(diamond(0, 94, 14, 24), "#ffffff")


def moth_arm(s, p):
    lined(s, [("M-16 -10C-24 30 -20 60 -16 84L-26 116L-6 100L2 122L12 100L28 112L16 80C24 50 24 20 16 -10Z", s.gradient(p.cloth[1], p.cloth[2]))])


def paper_head(s, p, mood):
    """A paper lantern that was left hanging for a hundred years."""
    rim = s.gradient("#5a4a68", "#2a2038")
    lined(s, [("M-96 -330L96 -330L110 -294L-110 -294Z", rim), ("M-110 -298C-190 -240 -190 -90 -110 -30L110 -30C190 -90 190 -240 110 -298Z", s.glow("#fffbe0", p.cloth[0], p.cloth[1], radius=0.7)), ("M-110 -34L110 -34L92 0L-92 0Z", rim)])
    for y in (-262, -214, -166, -118, -70):
        wide = 158 - abs(y + 166) * 0.3
        s.path(f"M{-wide} {y}Q0 {y + 20} {wide} {y}", stroke=p.cloth[2], stroke_width=5, opacity=0.45)
    if mood == "hurt":
        s.path("M-50 -216L20 -190L-50 -164", stroke=LINE, stroke_width=14, stroke_linecap="round", stroke_linejoin="round")
    else:
        s.ellipse(-12, -192, 58, 56, LINE)
        s.ellipse(-12, -192, 51, 49, "#ffffff")
        s.circle(-18, -190, 30, s.glow(*p.eyes))
        s.circle(-18, -190, 14, LINE)
        s.circle(-30, -204, 9, "#ffffff")
    lined(s, [("M-104 -112Q0 -76 104 -112Q96 -46 0 -46Q-96 -46 -104 -112Z", "#5a1830")])
    lined(s, [("M-34 -78Q0 -96 34 -78L30 -4Q20 34 -8 26Q-34 18 -34 -10Z", s.gradient("#ff9ab0", "#e0406a"))], 4)
    s.path("M-2 -72L-4 0", stroke="#a82850", stroke_width=5, stroke_linecap="round")


def wisp_torso(s, p):
    d = "M-54 -10C-80 50 -66 110 -30 140C-36 170 -10 196 26 214C14 186 24 168 40 146C76 112 82 50 54 -10Z"
    lined(s, [(d, s.gradient(p.cloth[0], p.cloth[1], p.cloth[2]))])
    s.path("M-26 14C-40 60 -30 100 -4 122", stroke="#ffffff", stroke_width=8, opacity=0.35, stroke_linecap="round")


def jelly_head(s, p, mood):
    s.circle(0, -170, 220, s.glow((0, p.cloth[0], 0.5), (1, p.cloth[1], 0)))
    lined(s, [("M-170 -50C-190 -220 -110 -310 0 -310C110 -310 190 -220 170 -50C146 -24 130 -50 106 -34C84 -14 62 -44 36 -28C14 -14 -14 -14 -36 -28C-62 -44 -84 -14 -106 -34C-130 -50 -146 -24 -170 -50Z", s.gradient("#f4ffff", *p.cloth))])
    s.path("M-130 -130C-126 -220 -80 -270 -20 -284C-64 -240 -92 -190 -96 -120Z", "#ffffff", opacity=0.55)
    for x, y, r in ((60, -236, 17), (100, -190, 11), (24, -262, 9)):
        s.circle(x, y, r, "#ffffff", opacity=0.4)
    for x in (-62, 62):
        if mood == "hurt":
            s.path(f"M{x - 24} -126L{x + 24} -126", stroke=LINE, stroke_width=11, stroke_linecap="round")
        else:
            glow_eye(s, x, -124, 24, p.eyes)
    s.path("M-16 -84Q0 -70 16 -84", stroke=LINE, stroke_width=7, stroke_linecap="round")


def jelly_torso(s, p):
    for x, way in ((-62, -1), (-24, 1), (24, -1), (62, 1)):
        d = f"M{x} -30C{x + way * 34} 20 {x - way * 30} 70 {x + way * 20} 120C{x + way * 34} 150 {x} 176 {x + way * 10} 206"
        s.path(d, stroke=LINE, stroke_width=30, stroke_linecap="round")
        s.path(d, stroke=p.cloth[1], stroke_width=20, stroke_linecap="round")
        s.path(d, stroke=p.cloth[0], stroke_width=7, stroke_linecap="round", opacity=0.8)


def jelly_arm(s, p):
    lined(s, [("M-14 -14C-24 30 -20 60 -16 88C-10 106 10 106 16 88C20 60 24 30 14 -14Z", s.gradient(p.cloth[0], p.cloth[1]))])


BEINGS = {
    "paper": (paper_head, wisp_torso, jelly_arm, nothing),
    "jelly": (jelly_head, jelly_torso, jelly_arm, nothing),
    "wraith": (wraith_head, wraith_torso, wraith_arm, nothing),
    "golem": (golem_head, golem_torso, golem_arm, golem_leg),
    "moth": (moth_head, moth_torso, moth_arm, nothing),
}


# --- the whole -------------------------------------------------------------------------------------


def at(s, x, y, turn=0, k=1, flip=False):
    return s.group(f"translate({x} {y}) rotate({turn}) scale({-k if flip else k} {k})")


def weapon(s, p):
    with s.group("scale(0.75 0.6)"):
        arms.KINDS[p.weapon](s, ELEMENTS[p.element], 1)


def being(s, p, mood="normal"):
    """The whole of one who is no person, the neck at (0, 0) and the ground at 220."""
    cape(s, p)
    with at(s, 60, 26, -24):
        arm(s, p)
    for x in (-32, 32):
        with at(s, x, 128):
            leg(s, p)
    torso(s, p)
    with at(s, -62, 26, 30):
        if p.weapon != "hand":
            with at(s, 0, 94, -44):
                weapon(s, p)
        arm(s, p)
    head(s, p, mood)
