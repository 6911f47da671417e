"""Writes the pictures that ship inside the client. Run it after a change.

They go to resources/images/*.svg; slices.json there names the borders (left, top, right, bottom) of those that
stretch in the middle, and the pivot of those that have it elsewhere.
"""
import json
import pathlib

import awards  # noqa: enters its pictures
import battle  # noqa
import cards
import figures
import icons
import interface
import portraits
import quest  # noqa: enters its pictures
import registry
import scenery
import story  # noqa: enters its pictures
import tutorial  # noqa: enters its pictures
from registry import picture
from svg import ELEMENTS, Sheet

OUT = pathlib.Path(__file__).parents[2] / "resources/images"


def guide(s, person):
    s.circle(350, 470, 340, s.glow((0, ELEMENTS[person.element][0], 0.55), (1, ELEMENTS[person.element][1], 0)))
    x, y, k = portraits.place(person, 700, 920)
    with s.group(f"translate({x:.1f} {y:.1f}) scale({k:.4f})"):
        portraits.figure(s, person)


def guide_night(s):
    """The sea at night, taller than any phone and wider than a tablet; wide screens show mirror images beside it."""
    scenery.sky(s, 1040, 1180, scenery.NIGHT, 160, 4)
    scenery.sea(s, 1040, 1180, 1680, ("#b4707a", "#3a3474", "#131640"), 520, 8)
    scenery.halo(s, 520, 1180, 420, "#ffb27a", 0.5)
    scenery.lanterns(s, 1040, 120, 1120, 28, 11, ("light", "fire"))


def main():
    # who tells of themselves while the rest is downloaded
    for key in ("1311000110", "2411000110", "0000000010", "1412000110", "1431000110", "1112000110"):
        picture(f"guide/{key}", 700, 920)(lambda s, p=figures.PEOPLE[key]: guide(s, p))
    picture("guide/night", 1040, 1680)(guide_night)
    picture("guide/moon", 368, 368)(lambda s: scenery.moon(s, 184, 184, 46))

    picture("chara_icon_dammy", 116, 116)(interface.unknown)
    for name in icons.BUFFS:
        picture(f"buff/{name}", 56, 56)(lambda s, name=name: icons.buff_on(s, name))

    picture("title", 750, 1334)(scenery.title)
    picture("title_keepers", 950, 1334)(scenery.keepers)
    picture("logo", 700, 320)(scenery.logo)

    for name, (width, height, draw, values) in registry.PICTURES.items():
        sheet = Sheet(width, height)
        draw(sheet, **values)
        sheet.save(OUT / f"{name}.svg")
    # for arenas and events that have none of their own
    for name, height, place, words in (
        ("arena", 150, scenery.arena, "闘技場"), ("event", 150, scenery.event, "イベントクエスト"), ("event_top", 260, scenery.event, "イベント"),
    ):
        cards.banner(680, height, place, words).save(OUT / f"banner_{name}.svg")
    lines = ",\n".join(f'  "{name}": {json.dumps(border)}' for name, border in sorted(registry.SLICES.items()))
    (OUT / "slices.json").write_text("{\n" + lines + "\n}\n")


if __name__ == "__main__":
    main()
