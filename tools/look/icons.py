"""Icons on 128 x 128: thick ink outline, light from above, one glint."""
import math

from iconpen import (BLUE, CREAM, GOLD, GREEN, ICONS, RED, STEEL, TEAL, VIOLET, WOOD, box, disc, glint, icon, shape, sign, solid)
from svg import C, INK, Picture, dark, light, n, polygon, regular, rounded, star


# What a player owns ------------------------------------------------------

@icon
def coin(p):
    p.circle(64, 68, 52, "#B3560F", stroke=INK, sw=8)
    p.circle(64, 60, 52, p.down(8, 112, *GOLD), stroke=INK, sw=8)
    p.circle(64, 60, 37, p.down(22, 98, "#F0921A", "#FFC63B"))
    p.path("M42 36H52V44H59V36H69V44H76V36H86V57L78 63V84H50V63L42 57Z", "#FFF1A8", stroke="#B9600F", sw=5, stroke_linejoin="round")
    glint(p, "M24 46Q30 30 45 23")


@icon
def gem(p):
    points = [(36, 18), (92, 18), (118, 52), (64, 116), (10, 52)]
    p.path(polygon(points), "#12A8A6", stroke=INK, sw=10, stroke_linejoin="round")
    p.path("M36 18L44 52H10Z", "#6FF5E2")
    p.path("M36 18H92L84 52H44Z", "#C4FFF5")
    p.path("M92 18L118 52H84Z", "#37D9CB")
    p.path("M10 52H44L64 116Z", "#2FD0C4")
    p.path("M44 52H84L64 116Z", "#6BEFE0")
    p.path("M84 52H118L64 116Z", "#0E8F98")
    glint(p, "M50 30H66")


@icon
def trophy(p):
    for x in (1, -1):
        p.line(f"M{64 + x * 30} 30H{64 + x * 48}Q{64 + x * 50} 62 {64 + x * 24} 66", INK, 20)
        p.line(f"M{64 + x * 30} 30H{64 + x * 48}Q{64 + x * 50} 62 {64 + x * 24} 66", "#FFB52E", 7)
    solid(p, "M55 74H73V98H55Z", ("#E07B12", "#F79B1F"))
    solid(p, "M38 98H90L94 116H34Z", ("#8F5AE8", "#5B2FB0"), 98, 116)
    solid(p, "M30 14H98V44Q96 80 64 84Q32 80 30 44Z", GOLD, 14, 84)
    p.path(polygon(star(64, 45, 19, 9)), "#FFF7CF", stroke="#E07B12", sw=4, stroke_linejoin="round")
    glint(p, "M41 26V46")


@icon
def ticket(p):
    with p.group(64, 64, angle=-18):
        d = "M-54 -32H54V-12Q40 -10 40 2Q40 14 54 16V36H-54V16Q-40 14 -40 2Q-40 -10 -54 -12Z"
        p.path(d, p.down(-32, 36, "#FF9FD0", "#E23D8C"), stroke=INK, sw=9, stroke_linejoin="round")
        p.line("M24 -20V24", "#FFD9EC", 5, stroke_dasharray="7 10")
        p.path(polygon(star(-8, 2, 21, 10)), "#FFE884", stroke="#8E1E55", sw=4, stroke_linejoin="round")
        glint(p, "M-42 -22H-20", 6)


@icon
def hammer(p):
    with p.group(62, 68, 0.96, 40):
        p.rect(-10, -22, 20, 78, 9, p.linear(-10, 0, 10, 0, "#F2B27A", "#A85A28"), stroke=INK, sw=9)
        p.rect(-10, 28, 20, 28, 9, "#7A3FD6", stroke=INK, sw=9)
        p.rect(-33, -52, 66, 38, 4, p.down(-52, -14, "#FFB39C", "#E8453F"), stroke=INK, sw=9)
        for x in (-46, 30):
            p.rect(x, -58, 16, 50, 7, p.down(-58, -8, "#FFD65C", "#F08A1A"), stroke=INK, sw=9)
        glint(p, "M-18 -42H14", 7)


HEART = "M64 112C22 82 10 62 10 42C10 24 24 14 38 14C50 14 60 22 64 32C68 22 78 14 90 14C104 14 118 24 118 42C118 62 106 82 64 112Z"
EMPTY = ("#4A3A70", "#362757")


@icon
def heart(p):
    solid(p, HEART, RED, sw=9)
    glint(p, "M26 44Q26 32 38 29", 9)


@icon
def heart_empty(p):
    solid(p, HEART, EMPTY, sw=9)


@icon
def star_full(p):
    solid(p, rounded(star(64, 68, 58, 29), 9), GOLD, sw=9)
    glint(p, "M58 34L52 48", 7)


@icon
def star_empty(p):
    solid(p, rounded(star(64, 68, 58, 29), 9), EMPTY, sw=9)


@icon
def xp(p):
    solid(p, polygon(regular(64, 64, 56, 6, -90)), BLUE, sw=9)
    p.path(polygon(regular(64, 64, 41, 6, -90)), p.down(20, 108, "#1C57B8", "#2F7BEA"))
    shape(p, rounded(star(64, 66, 27, 13), 5), "#FFE884")
    glint(p, "M30 42L48 31", 6)


@icon
def crown(p):
    solid(p, "M14 38L40 56L64 18L88 56L114 38L104 104H24Z", GOLD, 18, 104, 9)
    p.path("M25 88H103", stroke="#D9680A", sw=8)
    for x, c in ((14, "#FF7A80"), (64, "#7FE8FF"), (114, "#FF7A80")):
        p.circle(x, 38 if x != 64 else 18, 9, c, stroke=INK, sw=6)
    p.path("M64 60L73 71L64 82L55 71Z", "#E0354F")


@icon
def gift(p):
    box(p, 18, 52, 92, 62, 10, RED)
    p.rect(54, 54, 20, 58, 0, "#FFD65C")
    for x in (1, -1):
        solid(p, f"M64 34C{64 + x * 12} 6 {64 + x * 44} 4 {64 + x * 44} 20C{64 + x * 44} 34 {64 + x * 20} 36 64 36Z", GOLD, 6, 36)
    box(p, 12, 34, 104, 26, 8, ("#FFA59A", "#F0495C"))
    p.rect(52, 38, 24, 18, 0, "#FFE37A")
    glint(p, "M24 46H38", 6)


# Places and windows -------------------------------------------------------

def padlock(p, shackle, colors):
    p.line(shackle, INK, 25)
    p.line(shackle, "#C9D3EC", 9)
    box(p, 20, 52, 88, 64, 16, colors)
    p.circle(64, 78, 10, INK)
    p.path("M64 80V97", stroke=INK, sw=9, stroke_linecap="round")
    glint(p, "M32 66H46")


@icon
def lock(p):
    padlock(p, "M42 58V40Q42 18 64 18Q86 18 86 40V58", GOLD)


@icon
def unlock(p):
    padlock(p, "M36 58V36Q36 14 58 14Q78 14 80 32", GREEN)


@icon
def settings(p):
    points = []
    for i in range(8):
        for turn, r in ((-13, 42), (-9, 57), (9, 57), (13, 42)):
            a = math.radians(i * 45 + turn)
            points.append((64 + r * math.cos(a), 64 + r * math.sin(a)))
    p.path(rounded(points, 5), p.down(8, 120, *STEEL), stroke=INK, sw=9, stroke_linejoin="round")
    p.circle(64, 64, 20, "#6A4CB5", stroke=INK, sw=9)
    glint(p, "M37 52Q42 40 54 36", 7)


def person(p, x, y, s, colors):
    with p.group(x, y, s):
        p.path("M-40 52Q-42 8 0 8Q42 8 40 52Z", p.down(8, 52, *colors), stroke=INK, sw=9 / s, stroke_linejoin="round")
        p.circle(0, -16, 26, p.down(-42, 10, "#FFE3C2", "#F2A978"), stroke=INK, sw=9 / s)
        p.path("M-26 -18Q-24 -44 0 -44Q24 -44 26 -18Q8 -20 0 -32Q-8 -20 -26 -18Z", "#6B3A2A" if colors is BLUE else "#3A2766", stroke=INK, sw=5, stroke_linejoin="round")


@icon
def friends(p):
    person(p, 90, 58, 0.82, VIOLET)
    person(p, 48, 66, 0.98, BLUE)


@icon
def add_friend(p):
    person(p, 52, 62, 1.04, BLUE)
    sign(p, "M98 76V108M82 92H114", 12, "#8CF0A0")


@icon
def mail(p):
    box(p, 10, 24, 108, 82, 14, CREAM, 9)
    p.line("M18 98L48 66M110 98L80 66", "#D9A86A", 6)
    solid(p, "M14 30L64 74L114 30Q112 24 104 24H24Q16 24 14 30Z", ("#FFFFFF", "#FFE2B0"), 24, 74)
    p.circle(64, 66, 13, "#E0354F", stroke=INK, sw=6)


@icon
def chat(p):
    solid(p, "M58 46H104Q118 46 118 60V86Q118 98 106 98V116L86 99H58Z", BLUE, 46, 116)
    solid(p, "M24 12H82Q98 12 98 28V60Q98 76 82 76H50L28 96V76H24Q10 76 10 60V28Q10 12 24 12Z", ("#FFFFFF", "#E3D8FA"), 12, 96)
    for x in (34, 54, 74):
        p.circle(x, 45, 7, "#6A4CB5")


@icon
def shop(p):
    box(p, 20, 50, 88, 64, 8, CREAM)
    box(p, 66, 70, 28, 44, 4, WOOD, 7)
    box(p, 32, 70, 24, 22, 4, TEAL, 7)
    for i, c in enumerate(("#F0495C", "#FFFFFF", "#F0495C", "#FFFFFF", "#F0495C")):
        x = 9 + i * 22
        p.path(f"M{x + 4 if i else x + 8} 14H{x + 22 if i < 4 else x + 14}L{x + 22} 46Q{x + 22} 60 {x + 11} 60Q{x} 60 {x} 46Z", c, stroke=INK, sw=7, stroke_linejoin="round")


def card(p, x, y, angle, colors, mark=True):
    with p.group(x, y, angle=angle):
        p.rect(-27, -40, 54, 80, 10, p.down(-40, 40, *colors), stroke=INK, sw=8)
        if mark:
            p.rect(-17, -29, 34, 44, 5, dark(colors[1], 0.4))
            p.path(polygon(star(0, -7, 14, 7)), "#FFF3B8")
            p.rect(-13, 22, 26, 7, 3.5, "#FFFFFF", op=0.8)


@icon
def cards(p):
    card(p, 36, 66, -20, BLUE, False)
    card(p, 92, 66, 20, VIOLET, False)
    card(p, 64, 62, 0, ("#FFD65C", "#FF8A1F"))


def sword(p, angle):
    with p.group(64, 60, angle=angle):
        p.path("M-13 20V-46L0 -64L13 -46V20Z", p.linear(-13, 0, 13, 0, (0, "#FFFFFF"), (0.5, "#E8EEFF"), (0.51, "#A9B9DE"), (1, "#8FA2CE")), stroke=INK, sw=9, stroke_linejoin="round")
        p.rect(-8, 30, 16, 26, 6, "#A85A28", stroke=INK, sw=9)
        p.rect(-29, 17, 58, 17, 8, p.down(17, 34, *GOLD), stroke=INK, sw=9)
        p.circle(0, 58, 9, "#F0495C", stroke=INK, sw=8)


@icon
def battle(p):
    sword(p, 45)
    sword(p, -45)


@icon
def home(p):
    box(p, 28, 54, 72, 58, 6, CREAM)
    box(p, 52, 76, 24, 36, 10, WOOD, 7)
    solid(p, rounded([(64, 12), (120, 62), (8, 62)], 9), RED, 12, 62)


@icon
def events(p):
    box(p, 14, 24, 100, 90, 16, ("#FFFFFF", "#E3D8FA"))
    solid(p, "M14 54V40Q14 24 30 24H98Q114 24 114 40V54Z", RED, 24, 54)
    for x in (40, 88):
        p.line(f"M{x} 14V34", INK, 17)
        p.line(f"M{x} 16V32", "#FFE884", 6)
    p.path(rounded(star(64, 84, 24, 12), 4), p.down(60, 108, *GOLD), stroke=INK, sw=6, stroke_linejoin="round")


@icon
def quests(p):
    box(p, 28, 14, 76, 94, 8, CREAM)
    for y in (16, 104):
        box(p, 14, y - 9, 100, 20, 10, WOOD)
    for i, y in enumerate((42, 62, 82)):
        p.line(f"M62 {y}H90", "#C08A55", 7)
        if i < 2:
            p.line(f"M38 {y}L44 {y + 6}L54 {y - 7}", "#1FA860", 7)
        else:
            p.rect(39, y - 6, 13, 13, 3, stroke="#C08A55", sw=5)


@icon
def battle_pass(p):
    solid(p, "M22 12H106V102L64 120L22 102Z", VIOLET, 12, 120, 9)
    p.path("M35 24H93V93L64 106L35 93Z", p.down(24, 106, "#5B2FB0", "#7F3FE0"))
    with p.group(22, 17, 0.66):
        crown(p)
    glint(p, "M33 20V34", 6, 0.6)


@icon
def leaderboard(p):
    box(p, 12, 64, 34, 50, 6, STEEL)
    box(p, 82, 76, 34, 38, 6, ("#F2A978", "#B5622F"))
    box(p, 46, 44, 36, 70, 6, GOLD)
    p.path(rounded(star(64, 22, 20, 10), 3), "#FFE884", stroke=INK, sw=7, stroke_linejoin="round")


# Signs on buttons ---------------------------------------------------------

@icon
def plus(p):
    sign(p, "M64 28V100M28 64H100", 22)


@icon
def minus(p):
    sign(p, "M28 64H100", 22)


for direction, turn in (("right", 0), ("down", 90), ("left", 180), ("up", 270)):
    def arrow(p, turn=turn):
        with p.group(64, 64, angle=turn):
            sign(p, "M-16 -34L18 0L-16 34", 20)
    ICONS["arrow_" + direction] = arrow


@icon
def back(p):
    sign(p, "M104 64H30M58 32L26 64L58 96", 18)


@icon
def check(p):
    sign(p, "M26 66L54 94L102 36", 21, "#A8F7B8")


@icon
def cross(p):
    sign(p, "M34 34L94 94M94 34L34 94", 21)


@icon
def info(p):
    disc(p, 64, 64, 52, BLUE, 9)
    p.line("M64 62V92", "#FFFFFF", 15)
    p.circle(64, 38, 9.5, "#FFFFFF")


@icon
def question(p):
    disc(p, 64, 64, 52, VIOLET, 9)
    p.line("M47 48Q49 32 65 32Q81 33 81 47Q80 57 70 62Q64 66 64 74", "#FFFFFF", 13)
    p.circle(64, 93, 8.5, "#FFFFFF")


@icon
def warning(p):
    solid(p, rounded([(64, 8), (124, 114), (4, 114)], 16), GOLD, sw=9)
    p.line("M64 46V74", INK, 14)
    p.circle(64, 94, 8.5, INK)


def speaker(p):
    shape(p, "M18 48H38L64 24V104L38 80H18Z")


@icon
def sound_on(p):
    speaker(p)
    sign(p, "M80 48Q90 64 80 80M98 34Q116 64 98 94", 10)


@icon
def sound_off(p):
    speaker(p)
    sign(p, "M82 50L110 78M110 50L82 78", 11, "#FF8A8F")


def note(p):
    d = "M46 92V32L96 22V80"
    p.line(d, INK, 27)
    p.path("M46 32L96 22V38L46 48Z", INK)
    for x, y in ((34, 92), (84, 81)):
        p.ellipse(x, y, 16, 13, "#FFFFFF", stroke=INK, sw=15)
    p.line(d, "#FFFFFF", 12)
    for x, y in ((34, 92), (84, 81)):
        p.ellipse(x, y, 16, 13, "#FFFFFF")
    p.line("M46 44L96 34", "#FFFFFF", 12)


@icon
def music_on(p):
    note(p)


@icon
def music_off(p):
    note(p)
    sign(p, "M18 20L110 108", 11, "#FF8A8F")


@icon
def vibration(p):
    sign(p, "M20 44V84M108 44V84", 9)
    box(p, 40, 18, 48, 92, 11, ("#FFFFFF", "#D9CBF7"), 9)
    p.rect(49, 32, 30, 54, 3, "#6A4CB5")
    p.circle(64, 98, 5, "#6A4CB5")


@icon
def language(p):
    disc(p, 64, 64, 52, BLUE, 9)
    p.ellipse(64, 64, 22, 50, stroke="#FFFFFF", sw=7)
    p.path("M64 14V114M14 64H114M22 40H106M22 88H106", stroke="#FFFFFF", sw=7)
    p.circle(64, 64, 52, stroke=INK, sw=9)


@icon
def play(p):
    shape(p, rounded([(36, 20), (108, 64), (36, 108)], 10))


@icon
def pause(p):
    sign(p, "M44 32V96M84 32V96", 22)


@icon
def ad(p):
    box(p, 10, 28, 108, 82, 14, ("#4A3A70", "#2E1E57"), 9)
    for i in range(5):
        for y in (37, 93):
            p.rect(19 + i * 20, y, 11, 8, 2.5, "#FFFFFF")
    box(p, 22, 50, 84, 38, 6, GREEN, 5)
    p.path(rounded([(53, 54), (80, 69), (53, 84)], 4), "#FFFFFF")


@icon
def clock(p):
    p.line("M30 20L20 30M98 20L108 30", INK, 18)
    disc(p, 64, 68, 48, ("#FFFFFF", "#DCCFF8"), 10)
    p.line("M64 42V68L82 78", INK, 10)
    p.circle(64, 68, 6, "#E0354F")


@icon
def search(p):
    p.line("M82 82L106 106", INK, 31)
    p.line("M84 84L106 106", "#FFB52E", 15)
    p.circle(54, 54, 36, "#A6F0FF", fill_opacity=0.55, stroke=INK, sw=24)
    p.circle(54, 54, 36, stroke="#FFFFFF", sw=9)
    glint(p, "M36 50Q40 38 52 36", 7)


@icon
def edit(p):
    with p.group(64, 64, angle=45):
        p.rect(-14, -56, 28, 22, 7, "#FF8A8F", stroke=INK, sw=8)
        p.rect(-14, -38, 28, 66, 0, p.linear(-14, 0, 14, 0, "#FFE27A", "#FF9A1F"), stroke=INK, sw=8)
        p.path("M-14 28H14L0 58Z", "#FFE3C2", stroke=INK, sw=8, stroke_linejoin="round")


@icon
def share(p):
    sign(p, "M34 64L94 32M34 64L94 96", 10)
    for x, y in ((32, 64), (94, 30), (94, 98)):
        p.circle(x, y, 17, "#FFFFFF", stroke=INK, sw=8)


@icon
def refresh(p):
    sign(p, "M100 58A38 38 0 1 0 98 80", 15)
    shape(p, rounded([(112, 28), (114, 66), (78, 58)], 4))


@icon
def menu(p):
    sign(p, "M26 36H102M26 64H102M26 92H102", 15)


@icon
def bell(p):
    p.circle(64, 104, 14, "#D9680A", stroke=INK, sw=8)
    solid(p, "M64 14Q98 16 98 56Q98 80 112 98H16Q30 80 30 56Q30 16 64 14Z", GOLD, 14, 98, 9)
    glint(p, "M44 48Q45 34 56 29")


@icon
def region(p):
    for i in range(4):
        h = 24 + i * 24
        box(p, 12 + i * 27, 112 - h, 22, h, 6, GREEN, 8)


# The match ----------------------------------------------------------------

@icon
def shield(p):
    solid(p, "M64 8Q88 24 114 24Q116 92 64 120Q12 92 14 24Q40 24 64 8Z", BLUE, 8, 120, 9)
    p.path("M64 24V104Q30 84 28 38Q48 36 64 24Z", "#C4E6FF", op=0.8)


@icon
def boss(p):
    for x in (1, -1):
        solid(p, f"M{64 + x * 28} 40Q{64 + x * 56} 36 {64 + x * 54} 6Q{64 + x * 34} 14 {64 + x * 16} 26Z", CREAM, 6, 40)
    solid(p, "M64 20Q110 22 108 66Q108 82 92 88V112H36V88Q20 82 20 66Q18 22 64 20Z", ("#FFFFFF", "#CDBCEB"), 20, 112, 9)
    for x in (1, -1):
        p.path(f"M{64 + x * 10} 68L{64 + x * 32} 48Q{64 + x * 36} 76 {64 + x * 18} 76Z", "#E0354F", stroke=INK, sw=7, stroke_linejoin="round")
    p.path("M64 78L70 90H58Z", INK)
    p.path("M52 100V112M64 100V112M76 100V112", stroke=INK, sw=6)


@icon
def merge(p):
    box(p, 8, 10, 46, 46, 11, BLUE)
    box(p, 74, 10, 46, 46, 11, BLUE)
    p.path(rounded([(52, 30), (64, 42), (76, 30), (76, 52), (52, 52)], 2), "#FFFFFF", stroke=INK, sw=6)
    box(p, 36, 62, 56, 56, 13, GOLD, 9)
    p.path(rounded(star(64, 92, 19, 9), 3), "#FFFFFF", stroke="#D9680A", sw=4, stroke_linejoin="round")


@icon
def upgrade(p):
    solid(p, rounded([(64, 8), (116, 62), (88, 62), (88, 84), (40, 84), (40, 62), (12, 62)], 8), GREEN, 8, 84, 9)
    box(p, 40, 94, 48, 22, 8, GREEN, 8)
    glint(p, "M44 42L60 26", 7)


@icon
def wheel(p):
    disc(p, 64, 68, 52, GOLD, 9)
    colors = ("#F0495C", "#FFFFFF", "#3F8CF5", "#FFFFFF", "#9A4BF0", "#FFFFFF")
    for i, c in enumerate(colors):
        a, b = math.radians(i * 60 - 90), math.radians(i * 60 - 30)
        p.path(f"M64 68L{n(64 + 41 * math.cos(a))} {n(68 + 41 * math.sin(a))}A41 41 0 0 1 {n(64 + 41 * math.cos(b))} {n(68 + 41 * math.sin(b))}Z", c, stroke=INK, sw=4, stroke_linejoin="round")
    disc(p, 64, 68, 12, GOLD, 6)
    p.path(rounded([(48, 4), (80, 4), (64, 34)], 5), "#FF5A6A", stroke=INK, sw=7, stroke_linejoin="round")


@icon
def range_(p):
    p.circle(64, 64, 40, "#FF8A8F", fill_opacity=0.25, stroke=INK, sw=25)
    p.circle(64, 64, 40, stroke="#FF7A80", sw=10)
    sign(p, "M64 10V36M64 92V118M10 64H36M92 64H118", 9)
    p.circle(64, 64, 8, "#FFFFFF", stroke=INK, sw=5)


@icon
def damage(p):
    solid(p, rounded(star(64, 64, 60, 32, 9, -80), 3), ("#FFD65C", "#F2552C"), 4, 124, 9)
    p.path(rounded(star(64, 64, 36, 19, 9, -70), 3), "#FFF3B8")


@icon
def speed(p):
    solid(p, rounded([(74, 6), (24, 72), (58, 72), (46, 122), (104, 50), (68, 50)], 5), GOLD, 6, 122, 9)
    glint(p, "M66 30L50 52", 6)


@icon
def special(p):
    solid(p, rounded(star(60, 68, 52, 18, 4), 6), VIOLET, 16, 120, 9)
    p.path(rounded(star(60, 68, 27, 11, 4), 4), "#FFFFFF", op=0.9)
    solid(p, rounded(star(102, 26, 23, 8, 4), 3), GOLD, 4, 48, 7)


@icon
def tower(p):
    solid(p, "M30 12H46V24H56V12H72V24H82V12H98V50L86 60L92 114H36L42 60L30 50Z", STEEL, 12, 114, 9)
    box(p, 54, 78, 20, 32, 10, WOOD, 6)
    p.rect(58, 42, 12, 20, 6, "#46307D")


@icon
def creep(p):
    solid(p, "M14 108Q8 40 40 26L34 8L56 20H72L94 8L88 26Q120 40 114 108Q100 96 90 110Q78 98 64 112Q50 98 38 110Q28 96 14 108Z", GREEN, 8, 112, 9)
    for x in (46, 82):
        p.circle(x, 56, 13, "#FFFFFF", stroke=INK, sw=6)
        p.circle(x + 2, 59, 5.5, INK)
    p.line("M50 82Q64 94 78 82", INK, 7)


@icon
def emote(p):
    disc(p, 64, 64, 54, GOLD, 9)
    p.line("M42 46V56M86 46V56", INK, 13)
    p.path("M34 70H94Q90 102 64 102Q38 102 34 70Z", "#8E1E3A", stroke=INK, sw=7, stroke_linejoin="round")
    p.path("M40 74H88V80H40Z", "#FFFFFF")


@icon
def surrender(p):
    p.line("M28 14V116", INK, 21)
    p.line("M28 14V116", "#D98B4A", 7)
    solid(p, "M34 18Q54 8 74 20T112 18V72Q92 82 72 70T34 72Z", ("#FFFFFF", "#D9CBF7"), 14, 76)


# Rarities -----------------------------------------------------------------

def rarity(p, color, mark):
    with p.group(64, 64, angle=0):
        p.rect(-38, -52, 76, 104, 15, p.down(-52, 52, light(color, 0.45), color), stroke=INK, sw=9)
        p.rect(-25, -39, 50, 78, 8, p.down(-39, 39, dark(color, 0.45), dark(color, 0.2)))
        p.path(mark, "#FFFFFF")


MARKS = {
    "common": rounded([(0, -18), (18, 0), (0, 18), (-18, 0)], 4),
    "rare": rounded([(0, -27), (20, 0), (0, 27), (-20, 0)], 3),
    "epic": rounded(star(0, 0, 30, 11, 4), 2),
    "legendary": rounded(star(0, 2, 27, 13), 3),
}
for kind, mark in MARKS.items():
    ICONS["rarity_" + kind] = lambda p, kind=kind, mark=mark: rarity(p, C[kind], mark)


# The tab bar: the menu's five places, one drawing each.
for tab, place in {"collection": cards, "home": battle, "shop": shop, "events": events, "social": friends}.items():
    ICONS["tab_" + tab] = place


# Drawn a little smaller, since their outline would touch the edge.
WIDE = {"add_friend", "cards", "damage", "friends", "hammer", "leaderboard", "range", "special", "tab_collection", "tab_social", "ticket", "wheel"}


def draw():
    for name, function in ICONS.items():
        p = Picture(128, 128)
        if name in WIDE:
            with p.group(5.76, 5.76, 0.91):
                function(p)
        else:
            function(p)
        p.save("Icons/" + name)
