"""The texture of a figure that moves: its parts side by side, 1024 × 1024 pixels.

The upper left holds the weapon, which the game copies in from a picture of its own.
"""
import arms
import figures
from icons import equipment
from svg import Sheet

K = 0.62  # how large the parts are drawn
# name: left, top, width, height, and where the joint lies within
CELLS = {
    "weapon": (0, 0, 256, 512, 128, 348),
    "head": (256, 0, 352, 352, 176, 300),
    "hurt": (256, 352, 352, 352, 176, 300),
    "hair": (608, 0, 352, 352, 176, 196),
    "cape": (608, 352, 416, 320, 208, 164),
    "torso": (0, 512, 256, 176, 128, 18),
    "arm": (256, 704, 96, 128, 48, 28),
    "leg": (352, 704, 96, 96, 48, 20),
    "mount": (608, 672, 288, 336, 172, 192),
    "shadow": (448, 704, 160, 64, 80, 32),
}
WEAPON = (248, 504)  # the weapon's own picture, copied in 4 pixels from the corner


def place(s, name, draw):
    left, top, width, height, x, y = CELLS[name]
    with s.group(clip_path=s.clip(f"M{left + 1} {top + 1}h{width - 2}v{height - 2}h{2 - width}Z")):
        with s.group(f"translate({left + x} {top + y}) scale({K})"):
            draw()


def body(person):
    s = Sheet(1024, 1024)
    place(s, "head", lambda: figures.head(s, person))
    place(s, "hurt", lambda: figures.head(s, person, "hurt"))
    place(s, "hair", lambda: figures.head_back(s, person))
    place(s, "cape", lambda: figures.cape(s, person))
    place(s, "torso", lambda: figures.torso(s, person))
    place(s, "arm", lambda: figures.arm(s, person))
    place(s, "leg", lambda: figures.leg(s, person))
    if person.mount:
        place(s, "mount", lambda: figures.stag(s, person))
    with s.group("translate(528 736) scale(1 0.36)"):
        s.circle(0, 0, 78, s.glow((0, "#0c0818", 0.6), (0.6, "#0c0818", 0.35), (1, "#0c0818", 0)))
    return s


def weapon(number):
    s = Sheet(*WEAPON)
    kind, colours, tier, _ = equipment(number)
    x, y = CELLS["weapon"][4:]
    with s.group(f"translate({x - 4} {y - 4}) scale({-0.98 if kind == 'bow' else 0.9} 0.8)"):
        arms.KINDS[kind](s, colours, tier)
    return s
