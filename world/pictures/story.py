"""What stands around a story: the message window and its buttons. All of it ships inside the client."""
from arms import ink
from interface import LIGHT, SIGNS, emblem, on_round
from registry import picture
from svg import ELEMENTS, GOLD, INK, diamond


@picture("story/window", 730, 300)
def window(s):
    s.rect(4, 26, 722, 270, 24, INK, opacity=0.55)
    s.rect(6, 24, 718, 268, 22, s.gradient((0, "#2c2f6b", 0.93), (0.4, "#1d1f4d", 0.95), (1, "#131436", 0.97)))
    s.rect(6, 24, 718, 268, 22, "none", stroke=s.gradient(*GOLD), stroke_width=3)
    s.rect(15, 33, 700, 250, 15, "none", stroke="#ffe9bd", stroke_width=1, opacity=0.25)
    s.path("M40 88H430", stroke=s.gradient((0, GOLD[1], 0.9), (1, GOLD[1], 0), angle=0, box=(40, 88, 390, 1)), stroke_width=2)
    s.path(diamond(40, 88, 6, 9), s.gradient(*GOLD))


@picture("story/dusk", 8, 560)
def dusk(s):
    """Darkens the lower end of the stage, so that the window lies calmly on it."""
    s.rect(0, 0, 8, 560, 0, s.gradient((0, "#0b0a22", 0), (0.45, "#0b0a22", 0.6), (0.8, "#0b0a22", 0.96), (1, "#0b0a22", 1)))


@picture("story/next", 40, 44)
def next_page(s):
    s.circle(20, 20, 20, s.glow((0, ELEMENTS["fire"][0], 0.8), (1, ELEMENTS["fire"][0], 0), at=(20, 20, 20)))
    ink(s, [("M6 12L34 12L20 34Z", s.gradient(*GOLD))], 3)


picture("story/log", 88, 88)(lambda s: on_round(s, [("M-44 -34L44 -34L44 -20L-44 -20ZM-44 -7L44 -7L44 7L-44 7ZM-44 20L14 20L14 34L-44 34Z", s.gradient(*LIGHT))], 0.42))
picture("story/menu", 88, 88)(lambda s: on_round(s, SIGNS["menu"](s), 0.5))
