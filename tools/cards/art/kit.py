"""The drawing kit: shapes, and a picture that gives every shape the game's look.

The look: a thick dark silhouette, flat colours, light from the upper left and a
darker side away from it. Only plain paths come out, as the game's renderer knows
no clipping, filters or text.
"""
import colorsys
import math
import re

INK = "#2B1D3A"
WHITE = "#FFFFFF"


def rgb(colour):
    return [int(colour[i:i + 2], 16) for i in (1, 3, 5)]


def mix(first, second, share):
    return "#" + "".join(f"{round(a + (b - a) * share):02X}" for a, b in zip(rgb(first), rgb(second)))


def shade(colour, amount=0.24):
    """The side away from the light: darker, a little richer, a little colder."""
    hue, light, saturation = colorsys.rgb_to_hls(*(part / 255 for part in rgb(colour)))
    dark = colorsys.hls_to_rgb(hue, light * (1 - amount), min(1, saturation * 1.05))
    return mix("#" + "".join(f"{round(part * 255):02X}" for part in dark), "#4A2E7A", 0.12)


class Path:
    """Absolute M, L, Q, C and Z commands that can be moved, turned and flattened."""

    def __init__(self, text="", commands=None):
        self.commands = commands or []
        for letter, numbers in re.findall(r"([MLQCZ])([^MLQCZ]*)", text):
            values = [float(value) for value in re.findall(r"-?\d*\.?\d+", numbers)]
            points = list(zip(values[::2], values[1::2]))
            size = {"M": 1, "L": 1, "Q": 2, "C": 3, "Z": 0}[letter]
            if size == 0:
                self.commands.append(("Z", []))
            for start in range(0, len(points), size or 1):
                self.commands.append((letter if start == 0 or letter != "M" else "L", points[start:start + size]))

    def map(self, change):
        return Path(commands=[(letter, [change(x, y) for x, y in points]) for letter, points in self.commands])

    def move(self, dx, dy):
        return self.map(lambda x, y: (x + dx, y + dy))

    def scale(self, kx, ky=None, cx=128, cy=128):
        ky = kx if ky is None else ky
        return self.map(lambda x, y: (cx + (x - cx) * kx, cy + (y - cy) * ky))

    def turn(self, degrees, cx=128, cy=128):
        c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
        return self.map(lambda x, y: (cx + (x - cx) * c - (y - cy) * s, cy + (x - cx) * s + (y - cy) * c))

    def flip(self, axis=128):
        return self.map(lambda x, y: (2 * axis - x, y))

    def outlines(self, steps=7):
        """One list of points for each closed part."""
        result, here = [], (0, 0)
        for letter, points in self.commands:
            if letter == "M":
                result.append([points[0]])
            elif letter == "L":
                result[-1].append(points[0])
            elif letter in "QC":
                for step in range(1, steps + 1):
                    result[-1].append(curve([here] + points, step / steps))
            if points:
                here = points[-1]
        return result

    def d(self):
        return "".join(letter + " ".join(f"{number(x)} {number(y)}" for x, y in points) for letter, points in self.commands)


def number(value):
    text = f"{value:.1f}"
    return text[:-2] if text.endswith(".0") else text


def curve(points, t):
    while len(points) > 1:
        points = [(a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t) for a, b in zip(points, points[1:])]
    return points[0]


def closed(points):
    return Path(commands=[("M", [points[0]])] + [("L", [point]) for point in points[1:]] + [("Z", [])])


# ---- Basic shapes ---------------------------------------------------------------

def ellipse(x, y, rx, ry=None):
    ry = rx if ry is None else ry
    k, j = rx * 0.5523, ry * 0.5523
    return Path(f"M{x - rx} {y}C{x - rx} {y - j} {x - k} {y - ry} {x} {y - ry}C{x + k} {y - ry} {x + rx} {y - j} {x + rx} {y}"
                f"C{x + rx} {y + j} {x + k} {y + ry} {x} {y + ry}C{x - k} {y + ry} {x - rx} {y + j} {x - rx} {y}Z")


def box(x, y, width, height, r=10):
    right, bottom = x + width, y + height
    return Path(f"M{x + r} {y}L{right - r} {y}Q{right} {y} {right} {y + r}L{right} {bottom - r}Q{right} {bottom} {right - r} {bottom}"
                f"L{x + r} {bottom}Q{x} {bottom} {x} {bottom - r}L{x} {y + r}Q{x} {y} {x + r} {y}Z")


def poly(text):
    values = [float(value) for value in re.findall(r"-?\d*\.?\d+", text)]
    return closed(list(zip(values[::2], values[1::2])))


def blob(text, pull=0.5):
    """A soft closed shape through the given points."""
    values = [float(value) for value in re.findall(r"-?\d*\.?\d+", text)]
    points = list(zip(values[::2], values[1::2]))
    count, commands = len(points), [("M", [points[0]])]
    for i in range(count):
        before, start, end, after = (points[(i + k) % count] for k in (-1, 0, 1, 2))
        commands.append(("C", [(start[0] + (end[0] - before[0]) * pull / 3, start[1] + (end[1] - before[1]) * pull / 3),
                               (end[0] - (after[0] - start[0]) * pull / 3, end[1] - (after[1] - start[1]) * pull / 3), end]))
    return Path(commands=commands + [("Z", [])])


def star(x, y, outer, inner, count=5, turn=-90):
    points = []
    for i in range(count * 2):
        radius, angle = (outer, inner)[i % 2], math.radians(turn + i * 180 / count)
        points.append((x + radius * math.cos(angle), y + radius * math.sin(angle)))
    return closed(points)


def gear(x, y, outer, teeth=8, depth=0.2, turn=0):
    points = []
    for i in range(teeth):
        for offset, radius in ((-0.3, 1 - depth), (-0.2, 1), (0.2, 1), (0.3, 1 - depth)):
            angle = math.radians(turn) + (i + offset) * 2 * math.pi / teeth
            points.append((x + outer * radius * math.cos(angle), y + outer * radius * math.sin(angle)))
    return closed(points)


# ---- Light and shade -------------------------------------------------------------

def clip(points, keep):
    """The part of a polygon on the side where keep(x, y) is not negative; keep is linear."""
    result = []
    for (ax, ay), (bx, by) in zip(points, points[1:] + points[:1]):
        a, b = keep(ax, ay), keep(bx, by)
        if a >= 0:
            result.append((ax, ay))
        if (a >= 0) != (b >= 0):
            t = a / (a - b)
            result.append((ax + (bx - ax) * t, ay + (by - ay) * t))
    return result


def turns(points):
    for a, b, c in zip(points, points[1:] + points[:1], points[2:] + points[:2]):
        yield (b[0] - a[0]) * (c[1] - b[1]) - (b[1] - a[1]) * (c[0] - b[0])


def lit_part(points, depth):
    """Where the light falls: a crescent of shade is left on round shapes, a straight edge of it on others."""
    xs, ys = [x for x, _ in points], [y for _, y in points]
    width, height = max(xs) - min(xs), max(ys) - min(ys)
    bends = [turn for turn in turns(points) if abs(turn) > 0.05]
    if bends and (all(turn > 0 for turn in bends) or all(turn < 0 for turn in bends)):
        way = 1 if bends[0] > 0 else -1
        moved = [(x - width * depth, y - height * depth * 0.75) for x, y in points]
        for a, b in zip(moved, moved[1:] + moved[:1]):
            if a != b and points:
                points = clip(points, lambda x, y: way * ((b[0] - a[0]) * (y - a[1]) - (b[1] - a[1]) * (x - a[0])))
        return points
    edge = min(xs) + width * (0.72 - depth / 2)
    middle = (min(ys) + max(ys)) / 2
    return clip(points, lambda x, y: edge - x - (y - middle) * 0.35)


def gallery():
    """Drawing functions by the name of what they draw, and the decorator that puts them there."""
    drawings = {}

    def draws(name):
        def keep(function):
            drawings[name] = function
            return function
        return keep
    return drawings, draws


class Picture:
    def __init__(self, size=256, rim=20):
        self.size, self.rim = size, rim
        self.back, self.front, self.reach = [], [], []

    def add(self, path, colour, depth=0.16, line=7, dark=0.24, rim=True):
        """A solid part of the figure: shaded, outlined and part of the silhouette."""
        d = path.d()
        if rim:
            wide = self.rim if self.touch(path, self.rim / 2) > 44 else self.rim * 0.55
            self.back.append(f'<path d="{d}"/>' if wide == self.rim else f'<path d="{d}" stroke-width="{wide:.0f}"/>')
        if depth:
            self.front.append(f'<path d="{d}" fill="{shade(colour, dark)}"/>')
            lit = [part for part in (lit_part(points, depth) for points in path.outlines()) if len(part) > 2]
            if lit:
                self.front.append(f'<path d="{"".join(closed(part).d() for part in lit)}" fill="{colour}"/>')
        else:
            self.front.append(f'<path d="{d}" fill="{colour}"/>')
        if line:
            self.front.append(f'<path d="{d}" fill="none" stroke="{INK}" stroke-width="{line}"/>')
        return self

    def flat(self, path, colour, opacity=1):
        """A mark on a part: no outline, no shade."""
        see = f' opacity="{opacity}"' if opacity != 1 else ""
        self.front.append(f'<path d="{path.d()}" fill="{colour}"{see}/>')
        return self

    def line(self, path, colour=INK, width=7, opacity=1):
        see = f' opacity="{opacity}"' if opacity != 1 else ""
        self.front.append(f'<path d="{path.d()}" fill="none" stroke="{colour}" stroke-width="{width}"{see}/>')
        return self

    def rope(self, path, colour, width=12, line=7):
        """A thick outlined line: cables, arms, handles."""
        d = path.d()
        wide = width + self.rim * (1 if width > 9 else 0.7)
        self.back.append(f'<path d="{d}" fill="none" stroke-width="{wide:.0f}"/>')
        self.touch(path, wide / 2)
        self.front.append(f'<path d="{d}" fill="none" stroke="{INK}" stroke-width="{width + 2 * line - 3}"/>')
        self.front.append(f'<path d="{d}" fill="none" stroke="{colour}" stroke-width="{width}"/>')
        return self

    def shine(self, x, y, rx, ry=None, turn=-35, opacity=0.75):
        return self.flat(ellipse(x, y, rx, ry or rx * 0.6).turn(turn, x, y), WHITE, opacity)

    def eyes(self, x, y, size=9, gap=17, mood="calm", colour=INK):
        """Two eyes around a point; the mood is in the lids."""
        for side in (-1, 1):
            ex = x + side * gap
            if mood == "closed":
                self.line(Path(f"M{ex - size} {y}Q{ex} {y + size} {ex + size} {y}"), colour, 6)
                continue
            if mood == "happy":
                self.line(Path(f"M{ex - size} {y + 3}Q{ex} {y - size * 1.3} {ex + size} {y + 3}"), colour, 6)
                continue
            self.flat(ellipse(ex, y, size * 0.85, size * 1.15), colour)
            self.flat(ellipse(ex - size * 0.25, y - size * 0.4, size * 0.36), WHITE)
            if mood == "angry":
                self.line(Path(f"M{ex - side * size * 1.2} {y - size * 0.7}L{ex + side * size * 1.1} {y - size * 1.7}"), colour, 6)
            if mood == "sad":
                self.line(Path(f"M{ex - side * size * 1.2} {y - size * 1.9}L{ex + side * size * 1.1} {y - size * 1.2}"), colour, 5)
        return self

    def smile(self, x, y, width=10, depth=7, colour=INK, line=5):
        return self.line(Path(f"M{x - width} {y}Q{x} {y + depth * 2} {x + width} {y}"), colour, line)

    def touch(self, path, margin):
        """Remembers how far the figure reaches and returns the size of the path."""
        xs, ys = zip(*(point for outline in path.outlines() for point in outline))
        self.reach += [(min(xs) - margin, min(ys) - margin), (max(xs) + margin, max(ys) + margin)]
        return max(max(xs) - min(xs), max(ys) - min(ys))

    def svg(self, behind="", edge=0.015):
        """The figure, centred and as large as its frame allows, in front of an optional backdrop."""
        size, edge = self.size, self.size * edge
        xs, ys = [x for x, _ in self.reach], [y for _, y in self.reach]
        k = min((size - 2 * edge) / max(max(xs) - min(xs), max(ys) - min(ys)), 1.15)
        dx, dy = (size - k * (max(xs) + min(xs))) / 2, (size - k * (max(ys) + min(ys))) / 2
        return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {size} {size}">\n{behind}'
                f'<g transform="translate({dx:.1f} {dy:.1f}) scale({k:.3f})">\n'
                f'<g fill="{INK}" stroke="{INK}" stroke-width="{self.rim}" stroke-linejoin="round" stroke-linecap="round">'
                f'{"".join(self.back)}</g>\n<g stroke-linejoin="round" stroke-linecap="round">{"".join(self.front)}</g>\n</g>\n</svg>\n')
