"""What stands on the battle maps and can be struck, drawn 128 pixels square."""
import quest
from arms import ink
from fields import barrier, rubble, stone_lantern
from svg import GOLD, Sheet


def crate(s):
    wood = ("#d8a468", "#a06c42", "#5f3c2c")
    s.ellipse(64, 112, 46, 9, "#0c0818", opacity=0.35)
    ink(s, [("M18 34L110 34L110 112L18 112Z", s.gradient(*wood))], 4)
    for d in ("M18 34h92v15h-92Z", "M18 97h92v15h-92Z", "M18 34h15v78h-15Z", "M95 34h15v78h-15Z", "M33 49L48 49L95 97L80 97Z"):
        s.path(d, s.gradient(*wood), stroke="#4c2f22", stroke_width=3)


def treasure(s):
    with s.group("translate(8 20) scale(1.16)"):
        quest.chest(s, quest.WOOD, GOLD, False)


THINGS = {"crate": crate, "barrier": barrier, "lamp": stone_lantern, "rock": rubble, "chest": treasure}


def figure(draw):
    s = Sheet(320, 340)
    with s.group("translate(0 30) scale(2.5)"):
        draw(s)
    return s


def status(draw):
    """For the status panel, as large as the portraits of people."""
    s = Sheet(256, 256)
    with s.group("translate(19 12) scale(1.7)"):
        draw(s)
    return s
