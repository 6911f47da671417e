"""Pictures of people and places for the screens: icons, portraits, standing pictures, banners, pages."""
import math
import random

import figures
import icons
import portraits
import scenery
from arms import ink
from interface import ribbon
from scenery import H, W, island, lanterns, lighthouse, pine, tree
from svg import ELEMENTS, GOLD, INK, Sheet, diamond, mix, plate, star

FACES = ("normal", "happy", "angry", "sad", "surprised", "awkward")


def person_icon(person):
    """116 pixels: the face before its element's colour, with a golden frame for the evolved."""
    s = Sheet(116, 116)
    light, main, dark = ELEMENTS[person.element]
    s.rect(1, 1, 114, 114, 15, INK)
    s.rect(2.5, 2.5, 111, 111, 13.5, s.gradient(*(("#fffbe0", "#ffc94a", "#c9742a") if person.evolved else ("#efe3d2", "#a8927c", "#6b5a50")), angle=60))
    with s.group(clip_path=s.clip("M17 7H99A10 10 0 0 1 109 17V99A10 10 0 0 1 99 109H17A10 10 0 0 1 7 99V17A10 10 0 0 1 17 7Z")):
        s.rect(7, 7, 102, 102, 10, s.gradient(mix(light, main, 0.4), main, dark))
        s.circle(58, 50, 60, s.glow((0, "#ffffff", 0.5), (1, "#ffffff", 0)))
        if person.evolved:
            s.path(star(58, 58, 80, 0.5, 12), "#ffffff", opacity=0.2)
        tall = {"witch": 0.235, "wings": 0.26}.get(person.hat, 0.215 if person.body == "moth" else 0.285)
        with s.group(f"translate(58 {95 if person.hat != 'witch' else 99}) scale({tall})"):
            portraits.bust(s, person)
        s.rect(7, 84, 102, 25, 0, s.gradient((0, dark, 0), (1, dark, 0.8)))
    s.rect(7.5, 7.5, 101, 101, 9.5, "none", stroke=INK, stroke_width=1.6)
    return s


CRYSTAL = "M-12 -54L27 -42L45 0L16 54L-30 44L-46 -8Z"


def memory(s, person):
    """A memory of someone, for an item's icon: his face in a crystal of his element's colour."""
    light, main, dark = ELEMENTS[person.element]
    ink(s, [(CRYSTAL, s.gradient(mix(light, "#ffffff", 0.4), light, main))], 4)
    with s.group(clip_path=s.clip(CRYSTAL)):
        with s.group(f"translate(0 {36 if person.hat != 'witch' else 40}) scale({0.24 if person.hat in ('witch', 'wings') else 0.29})"):
            portraits.bust(s, person)
        s.path("M-12 -54L27 -42L-24 14L-46 -8Z", "#ffffff", opacity=0.26)
        s.path("M45 0L16 54L-30 44L30 26Z", dark, opacity=0.4)
    s.path(CRYSTAL, stroke="#ffffff", stroke_width=2.5, stroke_linejoin="round", opacity=0.8)


def sign_icon(text, d):
    """The fixed icons of a deck's slots."""
    s = icons.framed(lambda s: s.path(d, s.gradient("#fff8e4", "#d9b98a"), stroke=INK, stroke_width=5, stroke_linejoin="round"), "n")
    s.text(text, 58, 101, 19, "#fff6e4", INK, 5)
    return s


def status(person):
    """The portrait of the status panel, 256 pixels, without a ground."""
    s = Sheet(256, 256)
    s.circle(128, 130, 126, s.glow((0, ELEMENTS[person.element][0], 0.8), (1, ELEMENTS[person.element][1], 0)))
    k = {"witch": 0.48, "wings": 0.47}.get(person.hat, 0.45 if person.body == "moth" else 0.5)
    with s.group(f"translate({124 if person.back == 'ponytail' else 128} {228 if person.hat == 'witch' else 194}) scale({k})"):
        portraits.bust(s, person)
    return s


def standing(person, face=None):
    """1024 pixels square: the whole figure, or only the head with another face at the same place."""
    s = Sheet(1024, 1024)
    x, y, k = portraits.place(person)
    with s.group(f"translate({x:.1f} {y:.1f}) scale({k:.4f})"):
        if face is None:
            portraits.figure(s, person)
        else:
            portraits.head(s, person, face)
    return s


# --- banners ----------------------------------------------------------------------------------------


def banner(w, h, scene, title, note="", people=(), top=420, closed=""):
    """A strip of a place with people on the right and words on the left, in the frame of the panels. One that is closed is grey and says so."""
    s, r = Sheet(w, h), 16
    with s.group(clip_path=s.clip(f"M{r + 2} 2H{w - r - 2}A{r} {r} 0 0 1 {w - 2} {r + 2}V{h - r - 2}A{r} {r} 0 0 1 {w - r - 2} {h - 2}H{r + 2}A{r} {r} 0 0 1 2 {h - r - 2}V{r + 2}A{r} {r} 0 0 1 {r + 2} 2Z")):
        k = w / W
        with s.group(f"translate(0 {-top * k:.0f}) scale({k:.3f})"):
            scene(s)
        s.rect(0, 0, w, h, 0, s.gradient((0, "#15123a", 0.82), (0.55, "#15123a", 0.3), (1, "#15123a", 0), angle=0))
        tall = min(h, 200, w * 0.36)
        for i, (key, mood) in enumerate(people):
            x, y = w - tall * (0.55 + 0.72 * i), h - tall * 0.26
            with s.group(f"translate({x:.0f} {y:.0f}) scale({tall / 400:.3f})"):
                portraits.figure(s, figures.PEOPLE[key], mood)
    s.rect(2.5, 2.5, w - 5, h - 5, r, "none", stroke=INK, stroke_width=5)
    s.rect(4, 4, w - 8, h - 8, r - 1, "none", stroke=s.gradient(*GOLD), stroke_width=3)
    free = w - h * 0.2 - (tall * (0.68 + 0.6 * len(people)) if people else h * 0.2)  # beside the people
    size = min(h * 0.34, free / max(4, len(title)))
    y = h * (0.5 if note or closed else 0.5 + size / h * 0.36)
    s.text(title, h * 0.18, y, size, s.gradient("#fffdf0", "#ffe3a0", "#f0a850"), "#3a1530", size * 0.22, "start")
    if note and not closed:
        s.text(note, h * 0.19, h * 0.78, min(h * 0.17, free / len(note)), "#fff0d8", "#241638", size * 0.15, "start", weight=700)
    if closed:
        s.rect(0, 0, w, h, r, "#3c3a4c", opacity=0.62)
        s.text(closed, h * 0.19, h * 0.8, h * 0.19, "#f0e8e0", INK, 6, "start")
    return s


def small_banner(scene, title, key, mood, top=420, h=176, closed=""):
    """For the side of the home screen, half as large there: a face on the left, the words beside it, below the time that is left."""
    w, r = 448, 28
    s = Sheet(w, h)
    with s.group(clip_path=s.clip(f"M{r} 4H{w - r}A{r} {r} 0 0 1 {w - 4} {r}V{h - r}A{r} {r} 0 0 1 {w - r} {h - 4}H{r}A{r} {r} 0 0 1 4 {h - r}V{r}A{r} {r} 0 0 1 {r} 4Z")):
        with s.group(f"translate(0 {-top * w / W:.0f}) scale({w / W:.3f})"):
            scene(s)
        light, main, dark = ELEMENTS[figures.PEOPLE[key].element]
        s.rect(0, 0, w, h, 0, s.gradient((0, dark, 0.2), (0.4, "#15123a", 0.75), (1, "#15123a", 0.9), angle=0))
        s.circle(h * 0.52, h * 0.48, h * 0.62, s.glow((0, light, 0.75), (1, main, 0)))
        with s.group(f"translate({h * 0.52:.0f} {h * 0.81:.0f}) scale({h * 0.0023:.3f})"):
            portraits.bust(s, figures.PEOPLE[key], mood)
    s.rect(4, 4, w - 8, h - 8, r, "none", stroke=INK, stroke_width=8)
    s.rect(7, 7, w - 14, h - 14, r - 3, "none", stroke=s.gradient(*GOLD), stroke_width=5)
    free = w - h * 1.04
    size, middle = min(h * 0.34, (free - 26) / len(title)), w - free / 2 - 14
    s.text(title, middle, h * 0.7 + size * 0.2, size, s.gradient("#fffdf0", "#ffe3a0", "#f0a850"), "#3a1530", size * 0.24)
    if closed:
        s.rect(0, 0, w, h, r, "#3c3a4c", opacity=0.62)
        s.text(closed, middle, h * 0.38, min(h * 0.17, (free - 26) / len(closed)), "#f0e8e0", INK, 6)
    return s


def still(scene, people, top=420, lit=True):
    """A moment of a story, 640 × 430: people stand in it at (x, size, mood)."""
    s = Sheet(640, 430)
    with s.group(clip_path=s.clip("M14 3H626A11 11 0 0 1 637 14V416A11 11 0 0 1 626 427H14A11 11 0 0 1 3 416V14A11 11 0 0 1 14 3Z")):
        with s.group(f"translate(0 {-top * 0.854:.0f}) scale(0.854)"):
            scene(s)
        if not lit:
            s.rect(0, 0, 640, 430, 0, "#140c34", opacity=0.55)
        for key, x, k, mood in people:
            with s.group(f"translate({x} {430 + 40 * k:.0f}) scale({k})"):
                portraits.stand(s, figures.PEOPLE[key], mood)
    s.rect(2.5, 2.5, 635, 425, 12, "none", stroke=INK, stroke_width=5)
    s.rect(4, 4, 632, 422, 11, "none", stroke=s.gradient(*GOLD), stroke_width=3.5)
    return s


def medal(scene, top=420):
    """A quest's place in a round golden frame, 150 pixels."""
    s = Sheet(150, 150)
    s.circle(75, 75, 73, INK)
    s.circle(75, 75, 70, s.gradient(*GOLD))
    s.circle(75, 75, 61, INK)
    with s.group(clip_path=s.clip("M16 75A59 59 0 1 1 134 75A59 59 0 1 1 16 75Z")):
        with s.group(f"translate(9 {8 - top * 0.176:.0f}) scale(0.176)"):
            scene(s)
    s.path("M26 62A52 52 0 0 1 92 25", stroke="#ffffff", stroke_width=5, opacity=0.5, stroke_linecap="round")
    return s


def cut_in():
    """What lies behind a unit that calls out its skill, 1024 × 2048: light that rushes outwards."""
    s, dice = Sheet(1024, 2048), random.Random(6)
    s.rect(0, 0, 1024, 2048, 0, s.gradient("#2a1c58", "#7a3c9c", "#f0904c", "#7a2c54", "#1c1238"))
    s.circle(512, 620, 700, s.glow((0, "#fff6d0", 0.95), (0.4, "#ffc46b", 0.5), (1, "#ff8a3c", 0)))
    for _ in range(90):
        a, near, wide = dice.uniform(0, 6.283), dice.uniform(330, 620), dice.uniform(0.006, 0.03)
        corner = lambda turn, far: f"{512 + far * math.cos(turn):.0f} {620 + far * math.sin(turn):.0f}"
        s.path(f"M{corner(a, near)}L{corner(a - wide, 1700)}L{corner(a + wide, 1700)}Z", "#ffffff", opacity=dice.uniform(0.08, 0.35))
    return s


def words(title, width, height, colours):
    """A name plate: the skill's or chapter's name on a brush stroke of light."""
    s = Sheet(width, height)
    s.rect(0, height * 0.12, width, height * 0.76, 0, s.gradient((0, colours[2], 0), (0.16, colours[2], 0.95), (0.8, colours[1], 0.85), (1, colours[1], 0), angle=0))
    for y in (0.12, 0.85):
        s.rect(0, height * y, width, 2.5, 0, s.gradient((0, GOLD[0], 0), (0.3, GOLD[0]), (0.7, GOLD[0]), (1, GOLD[0], 0), angle=0))
    size = min(height * 0.52, width * 0.8 / max(1, len(title)))
    s.text(title, width / 2, height * 0.5 + size * 0.37, size, s.gradient("#ffffff", colours[0]), mix(colours[2], INK, 0.5), size * 0.2)
    return s


def chapter(number, title):
    """The plate of a quest on the map."""
    s = Sheet(320, 96)
    plate(s, 4, 16, 312, 66, 20, ("#6a4a3a", "#46302a", "#2e2023"), 3.5)
    plate(s, 104, 2, 112, 30, 14, ("#f0b458", "#cd7f35", "#99501f"), 2.5, 0.3)
    s.text(number, 160, 24, 18, "#fffdf0", "#5c2a14", 4)
    s.text(title, 160, 66, min(32, 270 / len(title)), s.gradient("#fffdf0", "#f3d9a4"), "#1c1018", 6)
    return s


# --- maps, gacha, event -------------------------------------------------------------------------------


def mid_map(s, feast=False):
    """The map, whose sides go over into the sea behind it: wide screens show both."""
    sides = s.gradient((0, "#000000"), (0.1, "#ffffff"), (0.9, "#ffffff"), (1, "#000000"), angle=0)
    with s.group(mask=s.mask(sides)):
        cape(s, feast)


def cape(s, feast):
    """灯台岬 from above: the lighthouse in the south-west, the misty wood in the east, the watchtower in the north."""
    w, h, dice = s.width, s.height, random.Random(8)
    s.rect(0, 0, w, h, 0, s.gradient(*(("#1a1c50", "#2c3474", "#1c2058") if feast else ("#2a3f8c", "#3f6cb0", "#2b4a94"))))
    for _ in range(260):
        x, y = dice.uniform(0, w), dice.uniform(0, h)
        s.path(f"M{x:.0f} {y:.0f}q10 -9 20 0t20 0", stroke="#c8e0ff", stroke_width=3, opacity=0.25, stroke_linecap="round")
    land = "M330 1440C170 1420 90 1300 130 1170C70 1080 110 930 220 880C190 760 250 660 270 560C230 420 330 300 470 290C600 210 760 270 790 390C900 430 960 560 930 680C1030 790 1010 960 920 1040C910 1180 790 1240 690 1250C620 1390 470 1470 330 1440Z"
    s.path(land, "#8fd0ee", stroke="#8fd0ee", stroke_width=90, stroke_linejoin="round", opacity=0.3)
    with s.group("translate(0 30)"):
        s.path(land, "#e8cf9c", stroke="#5f4a5c", stroke_width=8, stroke_linejoin="round")
    s.path(land, s.gradient("#b8d890", "#7ab07c", "#4f8a74"), stroke="#35585c", stroke_width=6)
    for x, y, rx, ry, c in ((730, 850, 230, 200, "#3f7f68"), (480, 480, 170, 130, "#a89a94"), (320, 1150, 150, 130, "#c8e0a0")):
        s.ellipse(x, y, rx, ry, c, opacity=0.55)
    road = "M470 1400C430 1320 330 1290 335 1170C345 1040 600 1060 700 930C780 800 560 760 490 660C450 600 460 570 470 540"
    s.path(road, stroke="#8a6a5c", stroke_width=34, stroke_linecap="round", opacity=0.6)
    s.path(road, stroke="#f0d8a8", stroke_width=24, stroke_linecap="round")
    for _ in range(60):
        x, y = dice.gauss(740, 95), dice.gauss(830, 90)
        if abs(x - 700) > 70 or not 800 < y < 960:
            (pine if dice.random() < 0.7 else tree)(s, x, y, dice.uniform(0.46, 0.66), ("#7fc08a", "#3a7f68", "#1f4c50"))
    for x, y in ((190, 1010), (240, 980), (560, 1330), (600, 1290), (330, 700), (860, 560), (820, 600)):
        tree(s, x, y, 0.5)
    for x, y, k in ((330, 440, 1), (600, 430, 1.2), (640, 500, 0.8), (350, 530, 0.8)):
        with s.group(f"translate({x} {y}) scale({k})"):
            s.path("M-60 30L-44 -40L-10 -64L30 -50L58 30Z", s.gradient("#c9b8c4", "#6f5f80"), stroke=INK, stroke_width=5, stroke_linejoin="round")
            s.path("M-44 -40L-10 -64L30 -50L10 -30Z", "#ffffff", opacity=0.35)
    with s.group("translate(480 440) scale(0.5)"):
        scenery.ink(s, [("M-70 0L-56 -270L56 -270L70 0Z", s.gradient("#d8c4cc", "#5f4a70", angle=0)), ("M-76 -270L-76 -320L-44 -320L-44 -296L-16 -296L-16 -320L16 -320L16 -296L44 -296L44 -320L76 -320L76 -270Z", s.gradient("#e0d0d8", "#7a6084"))], 6)
        s.path("M-16 -120L-16 -170Q0 -190 16 -170L16 -120Z", "#ffe08a", stroke=INK, stroke_width=5)
    lighthouse(s, 240, 1150, 0.6)
    for x, y, k, roof in ((430, 1210, 0.6, "#c04a44"), (510, 1240, 0.5, "#3a4690"), (440, 1290, 0.5, "#3f7a70")):
        scenery.cottage(s, x, y, k, (mix(roof, "#ffffff", 0.4), roof, mix(roof, INK, 0.4)))
    island(s, 130, 380, 0.8)
    island(s, 960, 1380, 0.8)
    for x, y, k in ((90, 150, 1.4), (1000, 260, 1.3), (60, 700, 1.1), (1060, 620, 1.2), (80, 1480, 1.5), (960, 1210, 1.1), (800, 960, 1.3), (650, 740, 1)):
        scenery.cloud(s, x, y, k, "#f0f4ff", "#9aa8d8", 0.45)
    if feast:
        s.rect(0, 0, w, h, 0, "#241a5c", opacity=0.35)
        lanterns(s, w, 200, 1500, 60, 4, ("light", "fire", "aqua"))
    scenery.compass(s, 960, 140, 74)


def gacha_main(title, note, people):
    """The picture of a summoning, 690 × 700: its first guest stands in the middle, the others in front, where nothing hides their faces."""
    s = Sheet(690, 700)
    with s.group(clip_path=s.clip("M20 2H670A18 18 0 0 1 688 20V680A18 18 0 0 1 670 698H20A18 18 0 0 1 2 680V20A18 18 0 0 1 20 2Z")):
        with s.group("translate(-86 -245) scale(1.15)"):
            scenery.gacha(s)
        scenery.halo(s, 345, 460, 400, "#ffd8a0", 1)
        left, top, whole = portraits.place(figures.PEOPLE[people[0]], 660, 570)
        places = ((15 + left, 100 + top, whole, "normal"), (136, 460, 0.43, "normal"), (560, 460, 0.43, "happy"))
        for key, (x, y, k, mood) in zip(people, places):
            with s.group(f"translate({x:.0f} {y:.0f}) scale({k:.3f})"):
                portraits.figure(s, figures.PEOPLE[key], mood)
        s.rect(0, 540, 690, 160, 0, s.gradient((0, "#160c38", 0), (1, "#160c38", 0.95)))
    s.rect(2.5, 2.5, 685, 695, 18, "none", stroke=INK, stroke_width=5)
    s.rect(4, 4, 682, 692, 17, "none", stroke=s.gradient(*GOLD), stroke_width=3.5)
    s.text(title, 345, 80, 66, s.gradient("#fffdf0", "#ffe3a0", "#f09a50"), "#3a1040", 15)
    s.text(note, 345, 662, 31, "#fff0d8", "#2a1048", 8)
    return s


def merit(text):
    s = Sheet(190, 54)
    plate(s, 2, 2, 186, 48, 14, ("#e0664f", "#b03a3a", "#741f2c"), 2.5, 0.3)
    s.text(text, 95, 34, 24, "#fff8e4", "#4a1020", 5)
    return s


def page(title, lines, key="0000000010", drawn=None):
    """A help page, 640 × 800: a title, a picture and three short sentences."""
    s = Sheet(640, 800)
    plate(s, 4, 4, 632, 792, 26, ("#5d4335", "#43302a", "#2e2023"), 4)
    with s.group("translate(110 22)"):
        ribbon(s)
    s.text(title, 320, 76, min(36, 250 / len(title) * 1.05), s.gradient("#fffdf0", "#f3d9a4"), "#3a1714", 7)
    with s.group(clip_path=s.clip("M46 130H594A14 14 0 0 1 608 144V476A14 14 0 0 1 594 490H46A14 14 0 0 1 32 476V144A14 14 0 0 1 46 130Z")):
        with s.group("translate(-60 -380)"):
            scenery.home(s)
        s.rect(0, 130, 640, 360, 0, s.gradient((0, "#1a1440", 0.1), (1, "#1a1440", 0.5)))
        with s.group("translate(180 484) scale(0.46)"):
            portraits.stand(s, figures.PEOPLE[key], "happy")
        with s.group("translate(440 315) scale(2)"):
            s.circle(0, 0, 78, s.glow((0, "#fff6d0", 0.8), (1, "#ffd06a", 0)))
            if drawn:
                drawn(s)
    s.rect(32, 130, 576, 360, 14, "none", stroke=s.gradient(*GOLD), stroke_width=3)
    for i, line in enumerate(lines):
        y = 560 + i * 78
        s.path(diamond(66, y - 10, 11, 16), GOLD[1])
        s.text(line, 94, y, min(29, 500 / len(line)), "#e7d6bc", anchor="start", weight=700)
    return s
