"""How fights ended, the cells of scratch cards, and what is told when units grow."""
from arms import ink
from registry import picture
from svg import ELEMENTS, GOLD, INK, outlines, plate, star


@picture("won", 180, 70, text="勝利", kind="fire")
@picture("lost", 180, 70, text="敗北", kind="aqua")
def outcome(s, text, kind):
    light, main, dark = ELEMENTS[kind]
    ink(s, [("M6 12L174 12L158 35L174 58L6 58L22 35Z", s.gradient(main, dark))], 4)
    s.path("M16 17L164 17M16 53L164 53", stroke=GOLD[1], stroke_width=3)
    s.text(text, 90, 47, 34, s.gradient("#ffffff", light), INK, 7)


@picture("streak", 230, 64)
def streak(s):
    """A ribbon on which the number of victories in a row is written."""
    for k, x in ((1, 4), (-1, 226)):
        ink(s, [(f"M{x} 20L{x + 46 * k} 20L{x + 46 * k} 60L{x} 60L{x + 14 * k} 40Z", s.gradient("#a83a3c", "#5c1c34"))], 3)
    ink(s, [("M32 6L198 6L198 50L32 50Z", s.gradient("#ff9a6a", "#d83a34"))], 4)
    s.path("M38 12L192 12M38 44L192 44", stroke=GOLD[0], stroke_width=2.5)


@picture("scratch_cover", 150, 166)
def scratch_cover(s):
    """A cell of a scratch card that is still covered with silver."""
    plate(s, 2, 2, 146, 162, 20, ("#f4f6fc", "#c2c8da", "#868ea8"), 3)
    for i in range(5):
        s.path(f"M{18 + i * 24} 148L{42 + i * 24} 18", stroke="#ffffff", stroke_width=7, opacity=0.22, stroke_linecap="round")
    s.path(star(75, 80, 46, 0.78, 12), "#ffffff", opacity=0.5)
    s.text("?", 75, 106, 72, "#ffffff", "#5a6284", 10, font="M PLUS 1", weight=900)


@picture("scratch_open", 150, 166)
def scratch_open(s):
    plate(s, 2, 2, 146, 162, 20, ("#4a3c7c", "#352a62", "#231a48"), 3)
    s.path(star(75, 74, 66, 0.8, 16), "#8a78d8", opacity=0.35)


# --- growing ----------------------------------------------------------------------------------


@picture("result_level_up", 640, 170, text="LEVEL UP!", kind="light")
@picture("result_evolution", 640, 170, text="進化！", kind="fire")
@picture("result_obtain", 640, 170, text="新しい仲間！", kind="aqua")
def growth_banner(s, text, kind):
    """What has been reached, between two wings of light."""
    light, main, dark = ELEMENTS[kind]
    _, left, right = outlines(text, "M PLUS 1", 900)
    size = min(82, 100 * 430 / (right - left))
    end = (right - left) * size / 200  # of the words: there the wings begin
    s.circle(320, 85, 85, s.glow((0, light, 0.7), (1, light, 0)))
    for side in (1, -1):
        with s.group(f"translate(320 88) scale({side} 1)"):
            for y, reach, rise in ((-22, 92, 40), (0, 74, 30), (22, 52, 20)):
                tip = end + reach
                ink(s, [(f"M{end - 12:.0f} {y - 9}Q{end + reach * 0.5:.0f} {y - 8} {tip:.0f} {y - rise}Q{tip - reach * 0.2:.0f} {y + 8} {end - 12:.0f} {y + 12}Z", s.gradient("#fffbe6", *GOLD[:2]))], 3)
    for colour, wide in ((dark, 22), (INK, 8)):
        s.text(text, 320, 86 + size * 0.37, size, s.gradient("#ffffff", "#ffe9a0", "#f0b040"), colour, wide, font="M PLUS 1", weight=900)


@picture("hold_ring", 460, 460, colours=("#fff6c8", "#ffc84a"), line=22)
@picture("hold_ring_base", 460, 460, colours=("#2a2350", "#1c1838"), line=30)
def hold_ring(s, colours, line):
    """The ring of light that a held button fills."""
    s.circle(230, 230, 206, "none", stroke=s.gradient(*colours), stroke_width=line)
