"""A small pen for the game's pictures.

The game's renderer knows plain shapes, gradients, strokes and transforms, and
nothing else: no text, filter, mask, clip path, class or reuse. So this pen
offers exactly that. An opacity on a group is handed down to each shape, so
shapes that overlap should not be faded as a group.
"""
import json
import math
import os

ROOT = os.path.dirname(os.path.dirname(os.path.dirname(os.path.abspath(__file__))))
RESOURCES = os.path.join(ROOT, "content", "resources")
with open(os.path.join(ROOT, "content", "look.json"), encoding="utf-8") as f:
    LOOK = json.load(f)
C = LOOK["colors"]
INK = C["ink"]


def rgb(color):
    return tuple(int(color[i:i + 2], 16) for i in (1, 3, 5))


def mix(a, b, t):
    """The colour between a and b, at t from 0 to 1."""
    return "#" + "".join(f"{round(x + (y - x) * t):02X}" for x, y in zip(rgb(a), rgb(b)))


def light(color, t=0.3):
    return mix(color, "#FFFFFF", t)


def dark(color, t=0.3):
    return mix(color, INK, t)


def n(value):
    text = f"{value:.2f}".rstrip("0").rstrip(".")
    return "0" if text == "-0" else text


def attributes(values):
    out = []
    for key, value in values.items():
        if value is None:
            continue
        key = {"sw": "stroke-width", "op": "opacity"}.get(key, key.replace("_", "-"))
        out.append(f' {key}="{n(value) if isinstance(value, (int, float)) else value}"')
    return "".join(out)


class Picture:
    def __init__(self, width, height):
        self.width, self.height = width, height
        self.defs, self.body, self.known = [], [], {}

    # Paint ---------------------------------------------------------------
    def _gradient(self, key, head, tail, stops):
        key = (key, tuple(stops))
        if key not in self.known:
            name = f"g{len(self.known)}"
            self.known[key] = f"url(#{name})"
            inner = "".join(
                f'<stop offset="{n(s[0])}" stop-color="{s[1]}"'
                + (f' stop-opacity="{n(s[2])}"' if len(s) > 2 else "") + "/>" for s in stops)
            self.defs.append(f'<{head} id="{name}" gradientUnits="userSpaceOnUse"{tail}>{inner}</{head}>')
        return self.known[key]

    def linear(self, x1, y1, x2, y2, *stops):
        tail = attributes(dict(x1=x1, y1=y1, x2=x2, y2=y2))
        return self._gradient(("l", x1, y1, x2, y2), "linearGradient", tail, spread(stops))

    def down(self, y1, y2, *stops):
        return self.linear(0, y1, 0, y2, *stops)

    def radial(self, cx, cy, r, *stops):
        tail = attributes(dict(cx=cx, cy=cy, r=r))
        return self._gradient(("r", cx, cy, r), "radialGradient", tail, spread(stops))

    # Shapes --------------------------------------------------------------
    def raw(self, text):
        self.body.append(text)

    def path(self, d, fill="none", **more):
        self.raw(f'<path d="{d}" fill="{fill}"{attributes(more)}/>')

    def rect(self, x, y, w, h, r=0, fill="none", **more):
        self.raw(f'<rect x="{n(x)}" y="{n(y)}" width="{n(w)}" height="{n(h)}" rx="{n(r)}" ry="{n(r)}" fill="{fill}"{attributes(more)}/>')

    def circle(self, x, y, r, fill="none", **more):
        self.raw(f'<circle cx="{n(x)}" cy="{n(y)}" r="{n(r)}" fill="{fill}"{attributes(more)}/>')

    def ellipse(self, x, y, rx, ry, fill="none", **more):
        self.raw(f'<ellipse cx="{n(x)}" cy="{n(y)}" rx="{n(rx)}" ry="{n(ry)}" fill="{fill}"{attributes(more)}/>')

    def line(self, d, color, width, **more):
        self.path(d, stroke=color, sw=width, stroke_linecap="round", stroke_linejoin="round", **more)

    def group(self, x=0, y=0, scale=1, angle=0, scale_y=None):
        return Group(self, x, y, scale, angle, scale_y)

    def save(self, name):
        path = os.path.join(RESOURCES, name + ".svg")
        os.makedirs(os.path.dirname(path), exist_ok=True)
        defs = f"<defs>{''.join(self.defs)}</defs>\n" if self.defs else ""
        with open(path, "w", encoding="utf-8") as out:
            out.write(f'<svg xmlns="http://www.w3.org/2000/svg" width="{n(self.width)}" height="{n(self.height)}"'
                      f' viewBox="0 0 {n(self.width)} {n(self.height)}">\n{defs}' + "\n".join(self.body) + "\n</svg>\n")


class Group:
    def __init__(self, picture, x, y, scale, angle, scale_y):
        self.picture = picture
        parts = []
        if x or y:
            parts.append(f"translate({n(x)} {n(y)})")
        if angle:
            parts.append(f"rotate({n(angle)})")
        if scale != 1 or scale_y is not None:
            parts.append(f"scale({scale:.4g} {(scale if scale_y is None else scale_y):.4g})")
        self.transform = " ".join(parts)

    def __enter__(self):
        self.picture.raw(f'<g transform="{self.transform}">' if self.transform else "<g>")
        return self.picture

    def __exit__(self, *_):
        self.picture.raw("</g>")


def spread(stops):
    """Bare colours are spread evenly; (offset, colour[, opacity]) stay as given."""
    if all(isinstance(s, str) for s in stops):
        last = max(1, len(stops) - 1)
        return [(i / last, s) for i, s in enumerate(stops)]
    return list(stops)


def polygon(points, closed=True):
    return "M" + "L".join(f"{n(x)} {n(y)}" for x, y in points) + ("Z" if closed else "")


def regular(cx, cy, r, corners, turn=-90):
    return [(cx + r * math.cos(math.radians(turn + 360 * i / corners)),
             cy + r * math.sin(math.radians(turn + 360 * i / corners))) for i in range(corners)]


def star(cx, cy, outer, inner, corners=5, turn=-90):
    points = []
    for i in range(corners * 2):
        r = inner if i % 2 else outer
        a = math.radians(turn + 180 * i / corners)
        points.append((cx + r * math.cos(a), cy + r * math.sin(a)))
    return points


def rounded(points, radius):
    """A closed polygon with its corners rounded."""
    d, count = "", len(points)
    for i, (x, y) in enumerate(points):
        (ax, ay), (bx, by) = points[i - 1], points[(i + 1) % count]
        la, lb = math.hypot(ax - x, ay - y), math.hypot(bx - x, by - y)
        r = min(radius, la / 2, lb / 2)
        sx, sy = x + (ax - x) / la * r, y + (ay - y) / la * r
        ex, ey = x + (bx - x) / lb * r, y + (by - y) / lb * r
        d += f"{'L' if i else 'M'}{n(sx)} {n(sy)}Q{n(x)} {n(y)} {n(ex)} {n(ey)}"
    return d + "Z"
