"""The bundles of the sprite animations: their pictures, their files and the templates that play them."""
import catalogue
import cells
import flashes
import people
import scenery
import scratching
import shapes
import things
from figures import PEOPLE
from stage import COLUMNS, template
from svg import Sheet

FOLDER = "spriteplay"


def sheet(width, height, draw):
    s = Sheet(width, height)
    draw(s)
    return s


def rows():
    """Bundle, asset, the animation, and its picture's name with how to draw it."""
    sparks = ("sparks", shapes.sparks)
    for move in people.MOVES.values():
        for weapon in range(1, 8):
            key = f"{move}_{weapon}"
            yield f"chara/battle/{key}", key, lambda image, m=move, w=weapon: people.figure(image, m, w), ("figure", lambda: cells.body(PEOPLE["0000000010"]))  # until the unit's own takes its place
    for name, draw in things.THINGS.items():
        yield f"chara/battle/{name}", name, people.thing, (name, lambda d=draw: things.figure(d))

    for name, flash in flashes.hits():
        yield f"effect/battle/{name}", name, flash, sparks
    for kind in shapes.HITS:
        name = "damage" if kind == "damage" else f"damage_{kind}"
        yield f"effect/battle/{name}", name, flashes.numbers(kind != "miss"), (kind, lambda k=kind: shapes.number_base(k))
    conditions = {row["id"]: row["name"] for row in catalogue.table("winlose_condition")}
    yield "effect/battle/turn_change", "turn_change", flashes.announcements(), ("turn_change", lambda: shapes.banners(conditions))
    yield "touch", "touch", flashes.tap(), sparks
    for bundle, asset, flash in (
        ("effect/battle/beam01", "beam", flashes.beam()), ("effect/battle/critical", "critical", flashes.critical()), ("effect/home/bg", "bg", flashes.evening()),
        ("effect/home/gacha", "gacha", flashes.level_burst()), ("effect/home/gacha", "star", flashes.critical()), ("effect/home/scratch", "scratch", flashes.strike()),
        ("effect/home/scratch", "radial_light", flashes.critical()), ("effect/lvup", "lvup", flashes.level_up()), ("effect/lvup", "lvup2", flashes.level_burst()),
        ("effect/worldmap/100_010", "100_010", flashes.floating(150, 14, 1000, 1500, 8)), ("effect/worldmap/200_010", "200_010", flashes.floating(150, 34, 1000, 1500, 9)),
    ):
        yield bundle, asset, flash, sparks
    yield "effect/scratch_get", "scratch_get", scratching.scratched, ("scratch_get", scratching.sheet)
    for name in shapes.MARKS:
        for end in ("", "_r"):
            yield "scenario_effects", f"effect_{name}{end}", flashes.mark(name, bool(end)), ("marks", shapes.marks)
    for place in scenery.RINGS:
        yield f"effect/battle/battle_bg/{place}", place, flashes.backdrop, (place, lambda p=place: scenery.painted(scenery.RINGS[p], 900, 1150))
        yield f"effect/battle/battle_front/{place}", place, lambda image: flashes.backdrop(image, True), (place, lambda p=place: sheet(900, 300, lambda s: scenery.front(s, p)))
    for row in catalogue.table("loginBonus"):
        number, sheet_of = row["resourceId"], lambda name=row["name"]: shapes.bonus(name)
        for end, stage in {"": flashes.bonus_day(), "_login_today": flashes.bonus_card("today"), "_login_next": flashes.bonus_card("next"), "_LoginBonus_Stamp": flashes.bonus_stamp()}.items():
            yield f"effect/login_bonus/{number}", number + end, stage, (number, sheet_of)
        yield f"effect/login_bonus/{number}", f"{number}_login_bg", flashes.floating(180, 18, 700, 1300, 6, COLUMNS), sparks


def place(bundle, name):
    """The folder of a bundle's animations, and where their picture lies."""
    return f"{FOLDER}/{bundle}", f"{FOLDER}/{bundle}/Texture/{name}.png"


def assets():
    """Rows of bundle, asset path, kind and bytes. Templates come first: they are what a bundle is about."""
    templates, others = [], []
    for bundle, asset, stage, (name, _) in rows():
        folder, image = place(bundle, name)
        path = f"{folder}/{asset}"
        if callable(stage):
            stage = stage(image)
        stage.textures[0]["image"] = image
        templates.append((folder, f"{path}_Control.json", "template", template(path, "01_wait" if "/battle_" in folder else "").encode()))
        others.append((folder, f"{path}.json", "animation", str(stage).encode()))
    return templates + others


def pictures():
    """What the animations show: rows of bundle, asset path and a function that draws its sheet."""
    drawn = {place(bundle, name): draw for bundle, _, _, (name, draw) in rows()}
    for (folder, image), draw in drawn.items():
        yield folder, image, draw
    digits = "images/battle/damage_number"
    for kind in (kind for kind in shapes.HITS if kind != "miss"):
        for i in range(10):
            yield digits, f"{digits}/{kind}_{i}.png", lambda kind=kind, i=i: shapes.digit(kind, i)
    yield digits, f"{digits}/damage_null.png", lambda: Sheet(*shapes.DIGIT)
