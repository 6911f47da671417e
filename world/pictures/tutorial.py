"""The signs of the guide through the first hour: the lit place, the hand that shows what to do, and its way."""
from arms import ink
from registry import picture
from svg import GOLD, INK


@picture("tutorial/light", 96, 96, 32)
def light(s):
    for width, opacity in ((14, 0.16), (9, 0.3)):
        s.rect(8, 8, 80, 80, 12, "none", stroke="#ffd45e", stroke_width=width, opacity=opacity)
    s.rect(8, 8, 80, 80, 12, "none", stroke=s.gradient("#fffbe0", "#ffd45e", "#f09a2e"), stroke_width=4)


@picture("tutorial/way", 70, 70, (4, 48, 4, 12))
def way(s):
    arrow = "M35 6L64 44L47 44L47 64L23 64L23 44L6 44Z"
    s.path(arrow, "#fff1a8", stroke=INK, stroke_width=5, stroke_linejoin="round", opacity=0.8)


@picture("tutorial/hand", 120, 160)
def hand(s):
    glove = ("M36 14Q36 4 46 4Q56 4 56 14L56 60Q58 51 67 52Q75 53 75 62Q78 55 86 57Q93 59 93 68Q96 62 103 65Q109 67 109 76"
             "L109 104Q108 124 96 134L52 134Q44 122 32 108L14 86Q8 76 15 71Q22 67 29 74L36 82Z")
    cuff = "M46 130L102 130Q108 130 108 136L108 148Q108 154 102 154L46 154Q40 154 40 148L40 136Q40 130 46 130Z"
    ink(s, [(glove, s.gradient("#ffffff", "#f4e6cc", "#d9b98a")), (cuff, s.gradient(*GOLD))], 4)
    s.path("M75 62L75 82M93 68L93 86M56 60L56 80", stroke="#a8865e", stroke_width=3, stroke_linecap="round")
