"""Parts that several pictures share. Each draws into a picture."""
import math

from .kit import INK, WHITE, Path, box, ellipse, gear, mix, poly, shade, star

STONE, WOOD, IRON, GOLD, STEEL = "#A9A3B8", "#B07A4A", "#6D7389", "#FFC93C", "#C9D4E3"


def plinth(pic, colour=STONE, top=None, y=206, rx=78):
    """The round foot that every tower stands on, seen slightly from above."""
    ry = rx * 0.26
    pic.add(Path(f"M{128 - rx} {y}L{128 - rx} {y + 18}C{128 - rx} {y + 18 + ry * 1.25} {128 + rx} {y + 18 + ry * 1.25} {128 + rx} {y + 18}"
                 f"L{128 + rx} {y}Z"), colour, 0.1)
    pic.add(ellipse(128, y, rx, ry), top or mix(colour, WHITE, 0.35), 0.05, rim=False)
    return pic


def pot(pic, colour="#C96F43", y=176, width=54):
    pic.add(Path(f"M{128 - width} {y}L{128 - width * 0.72} {y + 52}Q128 {y + 66} {128 + width * 0.72} {y + 52}L{128 + width} {y}Z"), colour, 0.14)
    pic.add(box(128 - width - 8, y - 14, width * 2 + 16, 26, 10), mix(colour, WHITE, 0.18), 0.06)
    return pic


def flame_path(x=128, y=128, k=1.0):
    return Path("M128 214C76 214 52 178 60 138C66 110 88 98 90 62C112 74 118 92 118 104C130 88 136 60 126 26"
                "C168 46 178 84 176 104C184 98 188 90 188 80C208 108 212 214 128 214Z").scale(k, k, 128, 128).move(x - 128, y - 128)


def flame(pic, outer, inner, x=128, y=128, k=1.0):
    pic.add(flame_path(x, y, k), outer, 0.12, dark=0.16)
    pic.flat(Path("M128 204C92 204 78 178 88 148C94 132 108 126 112 106C128 116 130 128 132 140C142 130 146 118 146 108C166 130 176 204 128 204Z")
             .scale(k, k, 128, 128).move(x - 128, y - 128), inner)
    return pic


def bolt_path(x=128, y=128, k=1.0):
    return poly("148,10 66,138 116,138 96,246 192,100 138,100 168,10").scale(k).move(x - 128, y - 128)


def crystal(pic, colour, x=128, top=30, bottom=200, width=44):
    """A tall cut stone: bright left face, dark right face."""
    neck = top + (bottom - top) * 0.3
    foot = bottom - (bottom - top) * 0.14
    pic.add(poly(f"{x},{top} {x + width},{neck} {x + width * 0.8},{foot} {x},{bottom} {x - width * 0.8},{foot} {x - width},{neck}"), colour, 0)
    pic.flat(poly(f"{x},{top + 6} {x + width - 4},{neck} {x + width * 0.8 - 3},{foot - 2} {x},{bottom - 5} {x + width * 0.16},{neck + 8}"), shade(colour, 0.22))
    pic.flat(poly(f"{x},{top + 6} {x - width + 5},{neck} {x + width * 0.16},{neck + 8}"), mix(colour, WHITE, 0.55))
    return pic


def coin(pic, x=128, y=128, r=60, colour=GOLD, mark="star"):
    pic.add(ellipse(x, y, r), colour, 0.1)
    pic.line(ellipse(x, y, r * 0.74), shade(colour, 0.3), r * 0.08)
    if mark == "star":
        pic.flat(star(x, y + r * 0.04, r * 0.5, r * 0.22), mix(colour, WHITE, 0.65))
    if mark == "hammer":
        hammer(pic, x, y, r / 130, flat=True)
    pic.shine(x - r * 0.42, y - r * 0.5, r * 0.16)
    return pic


def hammer(pic, x=128, y=128, k=1.0, head=STEEL, grip=WOOD, turn=35, flat=False):
    handle = box(116, 92, 24, 134, 8).scale(k).turn(turn).move(x - 128, y - 128)
    block = Path("M62 44Q62 34 72 34L172 34Q196 42 200 66Q184 64 176 92L72 92Q62 92 62 82Z").scale(k).turn(turn).move(x - 128, y - 128)
    if flat:
        pic.flat(handle, INK)
        return pic.flat(block, INK)
    pic.add(handle, grip, 0.12)
    return pic.add(block, head, 0.12)


def skull(pic, x=128, y=116, k=1.0, colour="#F4EFE2", glow=INK):
    def at(path):
        return path.scale(k).move(x - 128, y - 128)
    pic.add(at(Path("M128 40C70 40 46 84 54 126C58 148 78 152 82 162L82 188Q128 204 174 188L174 162C178 152 198 148 202 126C210 84 186 40 128 40Z")), colour, 0.1)
    for side in (-1, 1):
        pic.flat(at(ellipse(128 + side * 34, 122, 22, 25).turn(side * 12, 128 + side * 34, 122)), INK)
        if glow != INK:
            pic.flat(at(ellipse(128 + side * 33, 124, 10)), glow)
    pic.flat(at(poly("128,142 140,160 116,160")), INK)
    for tooth in (-22, 0, 22):
        pic.line(at(Path(f"M{128 + tooth} 174L{128 + tooth} 192")), INK, 6 * k)
    return pic


def dice(pic, colour, dots, x=128, y=118, k=1.0, turn=0):
    """A die seen from above: top, left and right face."""
    def at(path):
        return path.scale(k).turn(turn).move(x - 128, y - 128)
    left, right, top = poly("48,88 128,130 128,222 48,176"), poly("208,88 128,130 128,222 208,176"), poly("128,44 208,88 128,130 48,88")
    pic.add(at(left), colour, 0)
    pic.add(at(right), shade(colour, 0.25), 0)
    pic.add(at(top), mix(colour, WHITE, 0.5), 0)
    pic.flat(at(ellipse(128, 87, 17, 11)), dots)
    for px, py in ((70, 122), (106, 182)):
        pic.flat(at(ellipse(px, py, 11, 15).turn(-12, px, py)), dots)
    for px, py in ((150, 142), (188, 122), (150, 190), (188, 168), (169, 156)):
        pic.flat(at(ellipse(px, py, 8, 11).turn(12, px, py)), dots)
    return pic


def rocket(pic, body, tip, x=128, y=120, k=1.0, turn=0, fire=True):
    def at(path):
        return path.scale(k).turn(turn).move(x - 128, y - 128)
    if fire:
        pic.add(at(Path("M104 196Q100 230 128 250Q156 230 152 196Z")), "#FF9A2E", 0)
        pic.flat(at(Path("M116 200Q114 220 128 234Q142 220 140 200Z")), "#FFF0A0")
    for side in (0, 1):
        fin = Path("M96 140L62 176L62 214L98 196Z")
        pic.add(at(fin.flip() if side else fin), tip, 0.1 if not side else 0.5)
    pic.add(at(Path("M128 12C168 44 172 104 164 200L92 200C84 104 88 44 128 12Z")), body, 0.2)
    pic.add(at(Path("M128 12C148 28 158 48 163 72Q128 84 93 72C98 48 108 28 128 12Z")), tip, 0.2, rim=False)
    pic.add(at(ellipse(128, 118, 19)), "#7FD6FF", 0.1, rim=False)
    pic.flat(at(ellipse(122, 112, 6)), WHITE)
    return pic


def cloud_path(x=128, y=128, k=1.0):
    return Path("M70 172C34 172 24 126 58 116C56 76 106 62 126 88C150 60 204 76 200 114C236 122 228 172 190 172Z").scale(k).move(x - 128, y - 128)


def leaf(pic, colour, x, y, length, turn, width=0.42, vein=True):
    path = Path(f"M{x} {y}C{x - length * width} {y - length * 0.3} {x - length * width * 0.8} {y - length * 0.8} {x} {y - length}"
                f"C{x + length * width * 0.8} {y - length * 0.8} {x + length * width} {y - length * 0.3} {x} {y}Z").turn(turn, x, y)
    pic.add(path, colour, 0.12)
    if vein:
        pic.line(Path(f"M{x} {y - length * 0.12}L{x} {y - length * 0.7}").turn(turn, x, y), shade(colour, 0.3), 4)
    return pic


def card(pic, face, x=128, y=120, k=1.0, turn=0):
    pic.add(box(74, 36, 108, 168, 16).scale(k).turn(turn).move(x - 128, y - 128), face, 0.06)
    return pic


def barrel(pic, colour, x, y, width, length, turn):
    """A cannon barrel that points up before it is turned."""
    pic.add(box(x - width / 2, y - length, width, length, width * 0.2).turn(turn, x, y), colour, 0.2)
    pic.add(box(x - width * 0.62, y - length - 4, width * 1.24, width * 0.42, width * 0.16).turn(turn, x, y), mix(colour, WHITE, 0.2), 0.2)
    return pic


def wheel(pic, x, y, r, colour=WOOD):
    pic.add(ellipse(x, y, r), colour, 0.1)
    for i in range(3):
        pic.line(Path(f"M{x - r} {y}L{x + r} {y}").turn(60 * i + 15, x, y), INK, 5)
    pic.add(ellipse(x, y, r * 0.3), GOLD, 0.1, 5, rim=False)
    return pic


def cog(pic, colour, x, y, r, teeth=8, turn=0, hole=True):
    pic.add(gear(x, y, r, teeth, 0.2, turn), colour, 0.14)
    if hole:
        pic.add(ellipse(x, y, r * 0.34), INK, 0, 0, rim=False)
    return pic


def spiral(x, y, r, turns=2.2, squash=1.0):
    """An open line that winds outwards."""
    points = []
    steps = int(turns * 20)
    for i in range(steps + 1):
        angle, radius = i / 20 * 2 * math.pi, r * (0.12 + 0.88 * i / steps)
        points.append((x + radius * math.cos(angle), y + radius * math.sin(angle) * squash))
    return Path(commands=[("M", [points[0]])] + [("L", [point]) for point in points[1:]])


def cat_head(pic, colour, x=128, y=128, k=1.0, ear="#FFB5B5"):
    def at(path):
        return path.scale(k).move(x - 128, y - 128)
    pic.add(at(Path("M56 38Q62 30 74 38L112 70Q128 66 144 70L182 38Q194 30 200 38L212 120C212 176 176 204 128 204C80 204 44 176 44 120Z")), colour, 0.12)
    pic.flat(at(poly("66,52 94,76 62,98")), ear)
    pic.flat(at(poly("190,52 162,76 194,98")), ear)
    return pic
