"""The animations that ship inside the client: the answer to a finger, the figure of units without one, the cut-in, the draw.

Run it after a change: it writes resources/animations, resources/templates and the pictures they need.
"""
import pathlib
import sys

WORLD = pathlib.Path(__file__).parents[1]
sys.path.insert(0, str(WORLD / "pictures"))

import cells
import cutin
import flashes
import people
import shapes
import summoning
from figures import PEOPLE
from stage import template
from svg import Sheet

RESOURCES = WORLD.parent / "resources"


def traveller():
    """A figure with its weapon in place."""
    body, weapon = cells.body(PEOPLE["13000010"], faces=False), Sheet(1, 1)
    weapon.known, weapon.defs = body.known, body.defs  # one list of colours for both
    weapon.body = body.body
    with weapon.group("translate(128 348) scale(0.9 0.8)"):
        cells.arms.KINDS["sword"](weapon, cells.figures.ELEMENTS["light"], 1)
    return body


def put(path, text):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(text)


def main():
    put(RESOURCES / "images/effects/sparks.svg", str(shapes.sparks()))
    put(RESOURCES / "images/effects/figure.svg", str(traveller()))
    put(RESOURCES / "images/battle/cutin.svg", str(cutin.sheet()))
    for name, size in (("body", (1024, 1024)), ("name", (480, 80))):  # empty until the game puts its own there
        put(RESOURCES / f"images/battle/cutin_{name}.svg", str(Sheet(*size)))
    put(RESOURCES / "animations/battle/cutin.json", str(cutin.cutin()) + "\n")
    for folder, name, stage, image in (
        ("tap", "tap", flashes.tap(), "sparks"),
        ("chara/battle/0_0", "0_0", people.figure("", people.MOVES["walk"], people.SWORD), "figure"),
    ):
        stage.textures[0]["image"] = f"effects/{image}"
        put(RESOURCES / f"animations/{folder}/{name}.json", str(stage) + "\n")
        first = "01_wait" if folder.startswith("chara") else ""  # nobody dresses the figure and has it stand there
        put(RESOURCES / f"templates/SpritePlay/{folder}/{name}_Control.json", template(f"{folder}/{name}", first) + "\n")
    draw = "effect/home/gacha"
    for name, picture in summoning.PICTURES.items():
        put(RESOURCES / f"images/effects/{name}.svg", str(picture()))
    put(RESOURCES / f"templates/SpritePlay/{draw}/Texture/gacha.svg", str(summoning.base()))
    for name, stage in summoning.STAGES.items():
        put(RESOURCES / f"animations/{draw}/{name}.json", str(stage()) + "\n")
        put(RESOURCES / f"templates/SpritePlay/{draw}/{name}_Control.json", template(f"{draw}/{name}") + "\n")


if __name__ == "__main__":
    main()
