"""The pen that all icons are drawn with: their colours, outline and glint."""
from svg import INK

GOLD = ("#FFE884", "#FFAE1E")
WOOD = ("#D98B4A", "#9A5226")
STEEL = ("#F4F8FF", "#A9B8D9")
CREAM = ("#FFF6E0", "#F0D3A4")
RED = ("#FF8A7E", "#E0354F")
BLUE = ("#8FCBFF", "#2F7BEA")
GREEN = ("#8CF0A0", "#1FA860")
VIOLET = ("#D5A6FF", "#8A3FE8")
TEAL = ("#A6FFF0", "#15BFB0")

ICONS = {}


def icon(function):
    ICONS[function.__name__.rstrip("_")] = function
    return function


def solid(p, d, colors, y1=14, y2=114, sw=8):
    p.path(d, p.down(y1, y2, *colors), stroke=INK, sw=sw, stroke_linejoin="round")


def disc(p, x, y, r, colors, sw=8):
    p.circle(x, y, r, p.down(y - r, y + r, *colors), stroke=INK, sw=sw)


def box(p, x, y, w, h, r, colors, sw=8):
    p.rect(x, y, w, h, r, p.down(y, y + h, *colors), stroke=INK, sw=sw)


def sign(p, d, width=15, color="#FFFFFF"):
    """A white sign with the same outline as text on pictures."""
    p.line(d, INK, width + 15)
    p.line(d, color, width)


def shape(p, d, color="#FFFFFF"):
    p.path(d, color, stroke=INK, sw=15, stroke_linejoin="round")
    p.path(d, color)


def glint(p, d, width=7, op=0.85):
    p.line(d, "#FFFFFF", width, op=op)
