"""Chests: one carpenter, many owners. Closed, and open with light inside."""
from svg import INK, Picture, dark, light, polygon, regular, rounded, star

#  kind        wood, light and deep     metal, light and deep   lock
KINDS = {
    "wooden": ("#D08A4C", "#8A4A24", "#C3CCE0", "#75829F", "#FFD65C"),
    "silver": ("#7FA0D8", "#3E5C9E", "#FFFFFF", "#A3B4D6", "#7FE8FF"),
    "gold": ("#E05A4E", "#97233A", "#FFE884", "#F29A1C", "#FFFFFF"),
    "platinum": ("#48C6C0", "#16747E", "#FFFFFF", "#B8D9E6", "#FFD65C"),
    "king": ("#5A6BF0", "#2C2F9E", "#FFE884", "#F29A1C", "#FF5A6A"),
    "goal": ("#57C46E", "#1B7A50", "#FFF1C4", "#E0B26A", "#FF7A59"),
    "event": ("#FF7FB4", "#B32A72", "#FFF0D0", "#FFB54A", "#7FE8FF"),
    "support": ("#F2A45A", "#B5562A", "#FFFFFF", "#D9CBF7", "#F0495C"),
    "lightning": ("#47589E", "#242A5E", "#FFF07A", "#FFC021", "#8FE6FF"),
    "giant": ("#A9694A", "#5B2E2A", "#FFD89A", "#C7803A", "#57E08A"),
    "magical": ("#B765F5", "#5A1FA8", "#FFC9F2", "#E56BC4", "#7FF5E6"),
    "legendary": ("#4A2C8F", "#241250", "#FFE27A", "#FF8A1F", "#FF4F6E"),
}


def strap(p, x, y, w, h, metal):
    p.rect(x, y, w, h, 5, p.linear(x, 0, x + w, 0, metal[0], metal[1]), stroke=INK, sw=7)


def body(p, wood, metal):
    top, low = 134, 232
    p.path(rounded([(30, top), (226, top), (218, low), (38, low)], 14), p.down(top, low, *wood), stroke=INK, sw=10, stroke_linejoin="round")
    for y in (166, 198):
        p.line(f"M42 {y}H214", dark(wood[1], 0.25), 5)
    for x in (52, 178):
        strap(p, x, top + 2, 26, low - top - 4, metal)
        for y in (162, 214):
            p.circle(x + 13, y, 5, light(metal[0], 0.5), stroke=dark(metal[1], 0.4), sw=3)


def lock(p, kind, y, metal, gem):
    if kind in ("magical", "legendary", "king", "platinum"):
        p.path(polygon(regular(128, y, 33, 6)), p.down(y - 33, y + 33, *metal), stroke=INK, sw=8, stroke_linejoin="round")
        p.path(polygon([(128, y - 19), (145, y), (128, y + 19), (111, y)]), p.down(y - 19, y + 19, light(gem, 0.6), gem), stroke=INK, sw=6, stroke_linejoin="round")
    else:
        p.rect(102, y - 27, 52, 54, 13, p.down(y - 27, y + 27, *metal), stroke=INK, sw=8)
        p.circle(128, y - 5, 9, INK)
        p.line(f"M128 {y - 3}V{y + 12}", INK, 8)


def crest(p, kind, metal, gem, y):
    """What tells the rich chests apart from afar."""
    if kind == "legendary":
        for s in (1, -1):
            p.path(f"M{128 + s * 92} {y + 62}Q{128 + s * 126} {y + 46} {128 + s * 118} {y + 2}Q{128 + s * 100} {y + 16} {128 + s * 78} {y + 20}Z", p.down(y, y + 62, *metal), stroke=INK, sw=8, stroke_linejoin="round")
    if kind in ("king", "legendary"):
        p.path(rounded([(96, y + 14), (88, y - 24), (110, y - 10), (128, y - 34), (146, y - 10), (168, y - 24), (160, y + 14)], 4), p.down(y - 34, y + 14, *metal), stroke=INK, sw=8, stroke_linejoin="round")
        p.circle(128, y - 4, 6, gem, stroke=INK, sw=4)
    if kind == "lightning":
        p.path(rounded([(138, y - 30), (104, y + 8), (126, y + 8), (116, y + 34), (154, y - 4), (132, y - 4)], 3), "#FFF07A", stroke=INK, sw=8, stroke_linejoin="round")
    if kind in ("support", "event", "goal"):
        p.path(rounded(star(128, y + 4, 30, 14), 4), p.down(y - 26, y + 34, "#FFFFFF", metal[1]), stroke=INK, sw=8, stroke_linejoin="round")


def closed(p, kind, wood, metal, gem):
    p.ellipse(128, 234, 104, 12, INK, op=0.35)
    body(p, wood, metal)
    p.path("M22 138V104Q22 50 78 50H178Q234 50 234 104V138Z", p.down(50, 138, light(wood[0], 0.15), wood[1]), stroke=INK, sw=10, stroke_linejoin="round")
    p.line("M36 96Q42 66 76 62H180", light(wood[0], 0.5), 6, op=0.8)
    p.line("M32 108H224", dark(wood[1], 0.2), 5)
    for x in (50, 178):
        strap(p, x, 52, 28, 86, metal)
    p.rect(18, 122, 220, 26, 9, p.down(122, 148, *metal), stroke=INK, sw=9)
    p.rect(28, 128, 200, 5, 2.5, "#FFFFFF", op=0.6)
    crest(p, kind, metal, gem, 46)
    lock(p, kind, 146, metal, gem)


def opened(p, kind, wood, metal, gem):
    p.ellipse(128, 234, 104, 12, INK, op=0.35)
    p.path("M26 120V62Q28 14 78 14H178Q228 14 230 62V120Z", p.down(14, 120, wood[0], wood[1]), stroke=INK, sw=10, stroke_linejoin="round")
    p.path("M42 124V70Q44 32 82 32H174Q212 32 214 70V124Z", p.down(32, 124, dark(wood[1], 0.55), "#FFB52E"), stroke=INK, sw=7, stroke_linejoin="round")
    for x in (54, 176):
        p.rect(x, 14, 26, 20, 4, p.linear(x, 0, x + 26, 0, *metal), stroke=INK, sw=7)
    p.ellipse(128, 112, 116, 78, p.radial(128, 112, 116, (0, "#FFFFFF", 1), (0.35, "#FFF3A8", 0.85), (1, "#FFD65C", 0)))
    for x, y, r in ((66, 126, 17), (188, 126, 18), (100, 118, 20), (158, 120, 18), (128, 108, 20), (80, 106, 13), (176, 104, 13)):
        p.circle(x, y, r, p.down(y - r, y + r, "#FFF1A0", "#FFA51E"), stroke=INK, sw=6)
        p.circle(x, y, r * 0.5, stroke="#D9780F", sw=3.5)
    for x, y, c in ((146, 92, gem), (108, 90, "#FF6F8E")):
        p.path(polygon([(x - 15, y - 8), (x - 8, y - 17), (x + 8, y - 17), (x + 15, y - 8), (x, y + 13)]), p.down(y - 17, y + 13, light(c, 0.55), c), stroke=INK, sw=6, stroke_linejoin="round")
    body(p, wood, metal)
    p.rect(20, 126, 216, 26, 9, p.down(126, 152, *metal), stroke=INK, sw=9)
    p.rect(30, 132, 196, 5, 2.5, "#FFFFFF", op=0.6)
    lock(p, kind, 168, metal, gem)


def draw():
    for kind, (a, b, c, d, gem) in KINDS.items():
        for state, paint in (("closed", closed), ("open", opened)):
            p = Picture(256, 256)
            paint(p, kind, (a, b), (c, d), gem)
            p.save(f"Icons/Chests/{kind}_{state}")
