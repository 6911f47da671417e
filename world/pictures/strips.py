"""Soft shapes along a curve: limbs, hair, cloth in the wind. All are lit from the upper left, in two tones with a rim of light."""
import math

from svg import mix

LINE = "#2b1a30"


def curve(rows, t):
    """The value at t, from 0 to 1, of a smooth curve through the rows of numbers."""
    last = len(rows) - 1
    i = min(int(t * last), last - 1)
    u = t * last - i
    a, b, c, d = (rows[max(0, min(last, j))] for j in range(i - 1, i + 3))
    return [0.5 * (2 * q + (r - p) * u + (2 * p - 5 * q + 4 * r - o) * u * u + (3 * q - p - 3 * r + o) * u**3) for p, q, r, o in zip(a, b, c, d)]


def smooth(points):
    """Path commands through the points, beginning at the first one."""
    at = lambda i: points[max(0, min(len(points) - 1, i))]
    text = f"{at(0)[0]:.0f} {at(0)[1]:.0f}"
    for i in range(len(points) - 1):
        (ax, ay), (bx, by), (cx, cy), (dx, dy) = (at(i + j) for j in (-1, 0, 1, 2))
        text += f"C{bx + (cx - ax) / 6:.0f} {by + (cy - ay) / 6:.0f} {cx - (dx - bx) / 6:.0f} {cy - (dy - by) / 6:.0f} {cx:.0f} {cy:.0f}"
    return text


class Strip:
    """A band of changing width. Across it, -0.5 is the left edge of one that runs downwards and 0.5 the right one."""

    def __init__(self, points, widths):
        self.points, self.widths = points, [(w,) for w in widths]
        ends = self.points[-1][0] - self.points[0][0], self.points[-1][1] - self.points[0][1]
        self.dark = 1 if ends[1] * 0.6 - ends[0] * 0.8 >= 0 else -1  # the side away from the light

    def way(self, t):
        near, far = curve(self.points, max(0, t - 0.02)), curve(self.points, min(1, t + 0.02))
        length = math.hypot(far[0] - near[0], far[1] - near[1]) or 1
        return (far[0] - near[0]) / length, (far[1] - near[1]) / length

    def turn(self, t):
        """Degrees by which what points down has to be turned to follow the strip."""
        x, y = self.way(t)
        return math.degrees(math.atan2(y, x)) - 90

    def at(self, t, across=0.0):
        (x, y), (dx, dy), wide = curve(self.points, t), self.way(t), max(0, curve(self.widths, t)[0])
        return x + dy * wide * across, y - dx * wide * across

    def part(self, start=0.0, end=1.0, low=-0.5, high=0.5, hem=0, deep=14, round_=0):
        """The outline between two places along and across the strip; its end has `hem` waves, its start bulges by `round_`."""
        steps = max(2, round((end - start) * (len(self.points) - 1) * 2.4))
        places = [start + (end - start) * i / steps for i in range(steps + 1)]
        left, right = [self.at(t, low) for t in places], [self.at(t, high) for t in reversed(places)]
        (x, y), (a, b), (dx, dy) = left[-1], right[0], self.way(end)
        text = "M" + smooth(left)
        for i in range(hem):
            u, v = (i + 0.5) / hem, (i + 1) / hem
            text += f"Q{x + (a - x) * u + dx * deep * 2:.0f} {y + (b - y) * u + dy * deep * 2:.0f} {x + (a - x) * v:.0f} {y + (b - y) * v:.0f}"
        text += "L" + smooth(right)
        if round_:
            (x, y), (a, b), (dx, dy) = right[-1], left[0], self.way(start)
            text += f"C{x - dx * round_:.0f} {y - dy * round_:.0f} {a - dx * round_:.0f} {b - dy * round_:.0f} {a:.0f} {b:.0f}"
        return text + "Z"

    def line(self, start, end, across, to=None):
        to = across if to is None else to
        return "M" + smooth([self.at(start + (end - start) * i / 4, across + (to - across) * i / 4) for i in range(5)])


def paint(s, strips, colours, width=4.5, hem=0, deep=14, rim=0.55, round_=0, outline=True):
    """Strips of one material: a common outline, then each in two tones."""
    for strip in strips if outline else ():
        s.path(strip.part(hem=hem, deep=deep, round_=round_), LINE, stroke=LINE, stroke_width=width * 2, stroke_linejoin="round", stroke_linecap="round")
    light, main, dark = colours[0], colours[1], colours[-1]
    for strip in strips:
        k = strip.dark
        s.path(strip.part(hem=hem, deep=deep, round_=round_), s.gradient(mix(light, main, 0.45), main))
        s.path(strip.part(0, 1, *sorted((0.1 * k, 0.5 * k)), hem=max(1, hem // 2) if hem else 0, deep=deep), dark, opacity=0.5)
        s.path(strip.part(0.06, 0.9, *sorted((-0.46 * k, -0.34 * k))), mix(light, "#ffffff", 0.5), opacity=rim)
