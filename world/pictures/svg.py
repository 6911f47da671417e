"""The drawing kit of every picture: a sheet that collects shapes, and the frames all panels share.

Pictures that ship inside the client are read as they stand by the game's small SVG reader, so a
sheet uses only paths, simple shapes, gradients, groups and outlines of texts: no filters or clips.
"""
import functools
import math
import re

import raster

INDIGO = ("#4a529a", "#2b3068", "#1a1d42")
BROWN = ("#77533f", "#4d362b", "#33231e")
GOLD = ("#fff0bd", "#d8a850", "#8d5f2a")
PARCHMENT = "#e7d6bc"
INK = "#1c1424"

# one strong colour an element: light, main, dark
ELEMENTS = {
    "fire": ("#ffb27a", "#e8472f", "#7d1a25"),
    "aqua": ("#9fe3ff", "#2f86e0", "#173a80"),
    "wood": ("#c9f09a", "#3fa553", "#175238"),
    "light": ("#fff6c4", "#f0b93a", "#96621b"),
    "dark": ("#d9a8ff", "#8145c4", "#3a1a68"),
}


class Sheet:
    """One picture of width × height pixels; shapes lie above each other in the order of the calls."""

    def __init__(self, width, height, scale=1.0):
        self.width, self.height, self.scale = width, height, scale
        self.defs, self.body, self.known = [], [], {}

    def gradient(self, *colours, angle=90, box=None):
        """A linear gradient: evenly spread colours, or (place, colour[, opacity]) rows; 90° runs down."""
        dx, dy = math.cos(math.radians(angle)), math.sin(math.radians(angle))
        x1, y1, x2, y2 = (0.5 - dx / 2, 0.5 - dy / 2, 0.5 + dx / 2, 0.5 + dy / 2)
        if box:
            x, y, w, h = box
            x1, x2, y1, y2 = x + w * x1, x + w * x2, y + h * y1, y + h * y2
            return self._paint("linearGradient", f'x1="{n(x1)}" y1="{n(y1)}" x2="{n(x2)}" y2="{n(y2)}" gradientUnits="userSpaceOnUse"', colours)
        # the game's reader takes plain numbers for pixels, so parts of the box are written as percentages
        return self._paint("linearGradient", " ".join(f'{k}="{n(v * 100.0)}%"' for k, v in zip(("x1", "y1", "x2", "y2"), (x1, y1, x2, y2))), colours)

    def glow(self, *colours, centre=(0.5, 0.5), radius=0.5, at=None):
        """A radial gradient from its centre outwards, in parts of the shape's own (square) box, or `at` x, y, radius."""
        if at:
            return self._paint("radialGradient", f'cx="{n(at[0])}" cy="{n(at[1])}" r="{n(at[2])}" gradientUnits="userSpaceOnUse"', colours)
        return self._paint("radialGradient", f'cx="{n(centre[0] * 100.0)}%" cy="{n(centre[1] * 100.0)}%" r="{n(radius * 100.0)}%"', colours)

    def _paint(self, kind, place, colours):
        rows = [c if isinstance(c, tuple) else (i / max(1, len(colours) - 1), c) for i, c in enumerate(colours)]
        stops = "".join(
            f'<stop offset="{n(r[0])}" stop-color="{r[1]}"' + (f' stop-opacity="{n(r[2])}"' if len(r) > 2 else "") + "/>"
            for r in rows
        )
        text = f"{place}>{stops}</{kind}>"
        if text not in self.known:
            self.known[text] = f"g{len(self.known)}"
            self.defs.append(f'<{kind} id="{self.known[text]}" {text}')
        return f"url(#{self.known[text]})"

    def add(self, text):
        self.body.append(text)

    def path(self, d, fill="none", **style):
        self.add(f'<path d="{d}" fill="{fill}"{attributes(style)}/>')

    def rect(self, x, y, w, h, r=0, fill="none", **style):
        self.add(f'<rect x="{n(x)}" y="{n(y)}" width="{n(w)}" height="{n(h)}" rx="{n(r)}" fill="{fill}"{attributes(style)}/>')

    def circle(self, x, y, r, fill="none", **style):
        self.add(f'<circle cx="{n(x)}" cy="{n(y)}" r="{n(r)}" fill="{fill}"{attributes(style)}/>')

    def ellipse(self, x, y, rx, ry, fill="none", **style):
        self.add(f'<ellipse cx="{n(x)}" cy="{n(y)}" rx="{n(rx)}" ry="{n(ry)}" fill="{fill}"{attributes(style)}/>')

    def group(self, transform="", **style):
        """`with sheet.group("translate(10 0)"):` moves everything drawn inside."""
        return Group(self, transform, style)

    def clip(self, d):
        """For a group's `clip_path`; only in pictures that are packed as pixels."""
        self.defs.append(f'<clipPath id="c{len(self.defs)}"><path d="{d}"/></clipPath>')
        return f"url(#c{len(self.defs) - 1})"

    def mask(self, fill):
        """For a group's `mask`: it shows where the fill is white. Only in pictures that are packed as pixels."""
        self.defs.append(f'<mask id="m{len(self.defs)}"><rect width="{n(self.width)}" height="{n(self.height)}" fill="{fill}"/></mask>')
        return f"url(#m{len(self.defs) - 1})"

    def text(self, text, x, y, size, fill=PARCHMENT, outline=None, width=6, anchor="middle", font="M PLUS 2", weight=800):
        """A text as outlines; y is its base line."""
        d, left, right = outlines(text, font, weight)
        shift = {"start": 0, "middle": -(left + right) / 2, "end": -right}[anchor]
        k = size / 100
        with self.group(f"translate({n(x)} {n(y)}) scale({n(k)}) translate({n(shift)} 0)"):
            if outline:
                self.path(d, outline, stroke=outline, stroke_width=width / k, stroke_linejoin="round")
            self.path(d, fill)
        return (right - left) * k

    def __str__(self):
        w, h, k = self.width, self.height, self.scale
        return (
            f'<svg xmlns="http://www.w3.org/2000/svg" width="{n(w * k)}" height="{n(h * k)}" viewBox="0 0 {n(w)} {n(h)}">\n'
            f'<defs>{"".join(self.defs)}</defs>\n' + "\n".join(self.body) + "\n</svg>\n"
        )

    def save(self, path):
        """Writes the picture unless the file holds it already."""
        path.parent.mkdir(parents=True, exist_ok=True)
        if not path.exists() or path.read_text() != str(self):
            path.write_text(str(self))


class Group:
    def __init__(self, sheet, transform, style):
        self.sheet, self.open = sheet, (f' transform="{transform}"' if transform else "") + attributes(style)

    def __enter__(self):
        self.sheet.add(f"<g{self.open}>")

    def __exit__(self, *_):
        self.sheet.add("</g>")


def n(value):
    """A number as short as it reads: two places at most, four for small ones."""
    if isinstance(value, str):
        return value
    return f"{value:.{2 if abs(value) >= 10 else 4}f}".rstrip("0").rstrip(".") if isinstance(value, float) else str(value)


def attributes(style):
    return "".join(f' {key.replace("_", "-")}="{n(value)}"' for key, value in style.items())


@functools.lru_cache(None)
def outlines(text, font="M PLUS 2", weight=800):
    """The text's outline at size 100 with its base line at 0, and its left and right edge."""
    escaped = text.replace("&", "&amp;").replace("<", "&lt;")
    source = (
        f'<svg xmlns="http://www.w3.org/2000/svg" width="{120 * len(text) + 100}" height="300"><text x="50" y="150" '
        f'font-family="\'{font}\'" font-weight="{weight}" font-size="100">{escaped}</text></svg>'
    )
    moved, xs = [], []
    for d in re.findall(r' d="([^"]+)"', raster.shapes(source.encode())):
        place = 0
        for part in d.split():
            if part.isalpha():
                moved.append(part)
                continue
            value = float(part) - (150 if place % 2 else 50)
            if place % 2 == 0:
                xs.append(value)
            moved.append(f"{value:.1f}".rstrip("0").rstrip("."))
            place += 1
    return " ".join(moved), min(xs, default=0), max(xs, default=0)


def drawn(sheet, width=240):
    """The box of what a square sheet shows clearly: left, top, right, bottom."""
    covered = raster.opacity(str(sheet).encode(), width)
    seen = [(at % width, at // width) for at, opacity in enumerate(covered) if opacity > 110]
    k = sheet.width / width
    return min(x for x, _ in seen) * k, min(y for _, y in seen) * k, (max(x for x, _ in seen) + 1) * k, (max(y for _, y in seen) + 1) * k


def mix(a, b, share):
    """The colour that lies `share` of the way from a to b."""
    pairs = zip(*(bytes.fromhex(c[1:]) for c in (a, b)))
    return "#" + "".join(f"{round(x + (y - x) * share):02x}" for x, y in pairs)


def star(x, y, r, inner=0.5, points=5, turn=-90):
    corners = []
    for i in range(points * 2):
        a, far = math.radians(turn + i * 180 / points), r if i % 2 == 0 else r * inner
        corners.append(f"{n(x + far * math.cos(a))} {n(y + far * math.sin(a))}")
    return "M" + "L".join(corners) + "Z"


def diamond(x, y, w, h):
    """A sparkle: four points joined by inward curves."""
    return f"M{n(x)} {n(y - h)}Q{n(x)} {n(y)} {n(x + w)} {n(y)}Q{n(x)} {n(y)} {n(x)} {n(y + h)}Q{n(x)} {n(y)} {n(x - w)} {n(y)}Q{n(x)} {n(y)} {n(x)} {n(y - h)}Z"


def plate(sheet, x, y, w, h, r, colours, trim=3, gloss=0.16):
    """A body with a thin gold trim between two dark lines, lit from above: the look of every panel and button."""
    sheet.rect(x, y, w, h, r, INK)
    sheet.rect(x + 1.5, y + 1.5, w - 3, h - 3, r - 1.5, sheet.gradient(*GOLD, GOLD[1]))
    i = 1.5 + trim
    sheet.rect(x + i, y + i, w - 2 * i, h - 2 * i, r - i, mix(colours[-1], INK, 0.6))
    i += 1.5
    sheet.rect(x + i, y + i, w - 2 * i, h - 2 * i, r - i, sheet.gradient(*colours))
    if gloss:
        i += 1
        sheet.rect(x + i, y + i, w - 2 * i, h - 2 * i, r - i, "none", stroke=sheet.gradient((0, "#ffffff", gloss * 2), (0.4, "#ffffff", 0)), stroke_width=2)


def shadow(sheet, x, y, rx, ry, strength=0.45):
    with sheet.group(f"translate({n(x)} {n(y)}) scale(1 {n(ry / rx)})"):
        sheet.circle(0, 0, rx, sheet.glow((0, "#0c0818", strength), (0.6, "#0c0818", strength * 0.5), (1, "#0c0818", 0)))
