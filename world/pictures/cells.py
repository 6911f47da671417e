"""The texture of a figure that moves: its parts side by side, 1024 × 1024 pixels.

The upper left holds the weapon, which the game copies in from a picture of its own.
"""
import math

import arms
import figures
from icons import equipment
from svg import ELEMENTS, Sheet, n

K = 0.62  # how large the parts are drawn
# name: left, top, width, height, and where the joint lies within
CELLS = {
    "weapon": (0, 0, 256, 512, 128, 348),
    "head": (256, 0, 352, 352, 176, 300),
    "hair": (608, 0, 352, 352, 176, 196),
    "cape": (608, 352, 416, 320, 208, 164),
    "mount": (608, 672, 288, 336, 172, 192),
    "torso": (0, 512, 256, 176, 128, 18),
    "blink": (256, 352, 176, 144, 88, 143),  # other faces, cut from the same head
    "shout": (432, 352, 176, 144, 88, 143),
    "hurt": (256, 496, 176, 144, 88, 143),
    "arm": (432, 496, 96, 128, 48, 28),
    "leg": (528, 496, 80, 96, 34, 20),
    "shadow": (432, 624, 160, 64, 80, 32),
    "trail": (0, 704, 272, 312, 208, 204),  # what a blade leaves in the air
    "glow": (288, 704, 144, 144, 72, 72),
    "shank": (448, 704, 64, 112, 32, 10),  # a leg of the mount
    "arrow": (288, 864, 176, 32, 20, 16),
}
WEAPON = (248, 504)  # the weapon's own picture, copied in 4 pixels from the corner


def place(s, name, draw, k=K):
    left, top, width, height, x, y = CELLS[name]
    with s.group(clip_path=s.clip(f"M{left + 1} {top + 1}h{width - 2}v{height - 2}h{2 - width}Z")):
        with s.group(f"translate({left + x} {top + y}) scale({k})"):
            draw()


def trail(s, colours):
    """A crescent around the shoulder, from behind the head down to the front; it is widest where the blade is now."""
    steps = [i / 16 for i in range(17)]
    corner = lambda t, r: f"{n(r * math.sin(t))} {n(-r * math.cos(t))}"
    angle = lambda t: math.radians(24 - 138 * t)
    outer, inner = [corner(angle(t), 198) for t in steps], [corner(angle(t), 198 - 96 * t**1.4) for t in reversed(steps)]
    s.path("M" + "L".join(outer + inner) + "Z", s.gradient((0, "#ffffff", 0), (0.45, colours[0], 0.5), (1, "#ffffff", 0.95), angle=100))


def arrow(s, colours):
    s.path("M0 0L128 0", stroke="#6b4630", stroke_width=6)
    arms.ink(s, [("M-14 0L10 -11L6 0L10 11Z", s.gradient(*arms.STEEL)), ("M118 -11L146 -11L136 0L146 11L118 11L108 0Z", s.gradient(*colours))], 2.5)


def body(person, faces=True):
    """Without faces nothing overlaps, as the small reader of built-in pictures needs it."""
    s, colours = Sheet(1024, 1024), ELEMENTS[person.element]
    place(s, "head", lambda: (figures.halo(s, person), figures.head(s, person)))
    for mood in ("blink", "shout", "hurt") if faces else ():
        place(s, mood, lambda: figures.head(s, person, mood))
    place(s, "hair", lambda: figures.head_back(s, person))
    place(s, "cape", lambda: figures.cape(s, person))
    place(s, "torso", lambda: figures.torso(s, person))
    place(s, "arm", lambda: figures.arm(s, person))
    place(s, "leg", lambda: figures.leg(s, person))
    if person.mount:
        place(s, "mount", lambda: figures.mount(s, person))
        place(s, "shank", lambda: figures.shank(s, person))
    place(s, "shadow", lambda: s.circle(0, 0, 78, s.glow((0, "#0c0818", 0.6), (0.6, "#0c0818", 0.35), (1, "#0c0818", 0))), "1 0.36")
    place(s, "trail", lambda: trail(s, colours), 1)
    place(s, "glow", lambda: s.circle(0, 0, 70, s.glow((0, "#ffffff", 1), (0.2, colours[0], 0.8), (0.5, colours[1], 0.35), (1, colours[1], 0))), 1)
    place(s, "arrow", lambda: arrow(s, colours), 1)
    return s


def weapon(number):
    s = Sheet(*WEAPON)
    kind, colours, tier, _ = equipment(number)
    x, y = CELLS["weapon"][4:]
    with s.group(f"translate({x - 4} {y - 4}) scale({-0.98 if kind == 'bow' else 0.9} 0.8)"):
        arms.KINDS[kind](s, colours, tier)
    return s
