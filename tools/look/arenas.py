"""A floating island for each arena, and the rank badges of the trophy road."""
import math
import random

from svg import INK, Picture, dark, light, n, polygon, rounded, star


class Island:
    def __init__(self, seed, ground, cliff):
        self.p, self.dice, self.ground, self.cliff = Picture(640, 624), random.Random(seed), ground, cliff

    def base(self, water=None):
        """The top is an ellipse around (320, 300), 270 wide and 104 deep; rock hangs below it."""
        p, dice = self.p, self.dice
        top, low = self.cliff
        under = [(66, 352), (104, 392), (134, 402), (168, 452), (206, 446), (246, 500), (292, 490), (328, 536), (366, 488), (410, 494), (446, 440), (486, 444), (520, 396), (552, 386), (578, 344)]
        under = [(x + dice.uniform(-8, 8), y + dice.uniform(-10, 10)) for x, y in under]
        p.path(polygon([(48, 306)] + under + [(592, 306)]), p.down(306, 530, top, low), stroke=INK, sw=11, stroke_linejoin="round")
        for i in range(0, len(under) - 3, 2):
            (x, y), (x2, y2) = under[i], under[i + 1]
            head = 306 + 106 * math.sqrt(max(0, 1 - ((x - 320) / 272) ** 2))
            p.path(polygon([(x, head - 6), (x2, head - 4), (x2, y2 - 8), ((x + x2) / 2, y2 - 34)]), dark(low, 0.2), op=0.55)
            p.path(polygon([(x2 + 2, head - 2), (x2 + 20, head), (x2 + 12, head + 38)]), light(top, 0.3), op=0.6)
        a, b = self.ground
        p.ellipse(320, 318, 274, 106, dark(b, 0.3), stroke=INK, sw=11)
        p.ellipse(320, 304, 274, 106, p.radial(290, 270, 300, light(a, 0.2), a, b), stroke=INK, sw=8)
        for _ in range(22):
            t, r = dice.uniform(0, 2 * math.pi), math.sqrt(dice.random()) * 0.86
            p.ellipse(320 + 262 * r * math.cos(t), 304 + 98 * r * math.sin(t), dice.uniform(10, 34), dice.uniform(4, 9), dice.choice((light(a, 0.35), dark(b, 0.15))), op=0.35)
        if water:
            self.lake(*water)

    def lake(self, x, y, rx, ry, a, b):
        p = self.p
        p.ellipse(x, y, rx + 7, ry + 5, dark(self.ground[1], 0.35))
        p.ellipse(x, y + 2, rx, ry, p.down(y - ry, y + ry, a, b), stroke=INK, sw=5)
        p.line(f"M{n(x - rx * .5)} {n(y)}H{n(x + rx * .1)}M{n(x)} {n(y + ry * .45)}H{n(x + rx * .45)}", "#FFFFFF", 4, op=0.6)

    def road(self, color):
        self.p.path("M250 404Q300 360 330 326Q350 300 322 268L352 262Q396 300 366 342Q340 372 330 409Z", color, op=0.9, stroke=dark(color, 0.4), sw=4)

    def tower(self, x, y, w, h, wall, roof, flag=None, flat=False):
        p, lit, shade = self.p, light(wall, 0.35), dark(wall, 0.35)
        p.ellipse(x, y + 4, w * 0.72, w * 0.2, INK, op=0.35)
        p.path(f"M{n(x - w / 2)} {n(y - h)}V{n(y)}Q{n(x)} {n(y + w * 0.2)} {n(x + w / 2)} {n(y)}V{n(y - h)}Z", p.linear(x - w / 2, 0, x + w / 2, 0, lit, wall, shade), stroke=INK, sw=8, stroke_linejoin="round")
        for dx, t in ((-0.22, 0.3), (0.2, 0.5), (-0.1, 0.7)):
            p.rect(x + dx * w - w * 0.09, y - h * t, w * 0.2, w * 0.09, 2, shade, op=0.5)
        p.path(f"M{n(x - w * .12)} {n(y - h * .5)}V{n(y - h * .62)}Q{n(x)} {n(y - h * .74)} {n(x + w * .12)} {n(y - h * .62)}V{n(y - h * .5)}Z", "#FFE27A", stroke=INK, sw=5)
        top = y - h
        if flat:
            crown = [(x - w * .68, top - w * .42), (x - w * .36, top - w * .42), (x - w * .36, top - w * .22), (x - w * .16, top - w * .22), (x - w * .16, top - w * .42), (x + w * .16, top - w * .42),
                     (x + w * .16, top - w * .22), (x + w * .36, top - w * .22), (x + w * .36, top - w * .42), (x + w * .68, top - w * .42), (x + w * .56, top + w * .12), (x - w * .56, top + w * .12)]
            p.path(polygon(crown), p.linear(x - w * .68, 0, x + w * .68, 0, lit, wall, shade), stroke=INK, sw=8, stroke_linejoin="round")
            tip = top - w * 0.3
        else:
            tip = top - w * 1.25
            p.path(f"M{n(x)} {n(tip)}L{n(x + w * .76)} {n(top + 2)}Q{n(x)} {n(top + w * .26)} {n(x - w * .76)} {n(top + 2)}Z", p.linear(x - w * .7, 0, x + w * .7, 0, light(roof, 0.4), roof, dark(roof, 0.35)), stroke=INK, sw=8, stroke_linejoin="round")
        if flag:
            p.line(f"M{n(x)} {n(tip)}V{n(tip - 48)}", INK, 9)
            p.path(f"M{n(x + 3)} {n(tip - 48)}L{n(x + 44)} {n(tip - 34)}L{n(x + 3)} {n(tip - 19)}Z", flag, stroke=INK, sw=6, stroke_linejoin="round")

    def pine(self, x, y, h, color):
        p = self.p
        p.ellipse(x, y + 2, h * .3, h * .08, INK, op=0.3)
        p.rect(x - h * .06, y - h * .2, h * .12, h * .22, 2, "#7A4526", stroke=INK, sw=5)
        for i in (2, 1, 0):
            w, top, low = h * (.2 + .08 * i), y - h + i * h * .2, y - h * .88 + (i + 1) * h * .24
            p.path(f"M{n(x)} {n(top)}L{n(x + w)} {n(low)}Q{n(x)} {n(low + h * .08)} {n(x - w)} {n(low)}Z", p.linear(x - w, 0, x + w, 0, light(color, 0.35), color, dark(color, 0.3)), stroke=INK, sw=6, stroke_linejoin="round")

    def tree(self, x, y, r, color, trunk="#8A5230"):
        p = self.p
        p.ellipse(x, y + 2, r * .8, r * .2, INK, op=0.3)
        p.rect(x - r * .15, y - r * .9, r * .3, r * .95, 3, trunk, stroke=INK, sw=6)
        p.circle(x, y - r * 1.5, r, p.radial(x - r * .35, y - r * 1.9, r * 1.5, light(color, 0.45), color, dark(color, 0.3)), stroke=INK, sw=7)
        p.circle(x - r * .35, y - r * 1.85, r * .2, "#FFFFFF", op=0.45)

    def rock(self, x, y, s, color):
        p = self.p
        p.path(polygon([(x - s, y), (x - s * .7, y - s * .7), (x, y - s), (x + s * .75, y - s * .55), (x + s, y)]), color, stroke=INK, sw=6, stroke_linejoin="round")
        p.path(polygon([(x - s * .62, y - s * .58), (x, y - s * .88), (x + s * .1, y - s * .4), (x - s * .5, y - s * .2)]), light(color, 0.4))

    def crystal(self, x, y, h, color, lean=0.0):
        p, w, t = self.p, h * .22, h * lean
        p.path(polygon([(x - w, y), (x - w + t, y - h * .7), (x + t * 1.3, y - h), (x + w + t, y - h * .66), (x + w, y)]), p.down(y - h, y, light(color, 0.5), color), stroke=INK, sw=7, stroke_linejoin="round")
        p.path(polygon([(x + w * .1, y - 3), (x + w * .1 + t, y - h * .62), (x + t * 1.3, y - h * .95), (x + w * .8 + t, y - h * .64), (x + w * .8, y - 3)]), dark(color, 0.3), op=0.6)

    def mountain(self, x, y, w, h, color, cap):
        p = self.p
        p.path(polygon([(x - w, y), (x - w * .35, y - h * .62), (x, y - h), (x + w * .4, y - h * .55), (x + w, y)]), p.linear(x - w, 0, x + w, 0, light(color, 0.3), color), stroke=INK, sw=9, stroke_linejoin="round")
        p.path(polygon([(x, y - h * .97), (x + w * .4, y - h * .54), (x + w * .92, y - 4), (x + w * .2, y - 4), (x + w * .08, y - h * .5)]), dark(color, 0.3), op=0.7)
        if cap:
            p.path(polygon([(x, y - h), (x + w * .27, y - h * .7), (x + w * .12, y - h * .62), (x, y - h * .72), (x - w * .12, y - h * .58), (x - w * .3, y - h * .68)]), cap, stroke=INK, sw=6, stroke_linejoin="round")

    def mushroom(self, x, y, s, color):
        p = self.p
        p.path(f"M{n(x - s * .22)} {n(y - s)}L{n(x - s * .3)} {n(y)}Q{n(x)} {n(y + s * .12)} {n(x + s * .3)} {n(y)}L{n(x + s * .22)} {n(y - s)}Z", "#FFF0DC", stroke=INK, sw=7, stroke_linejoin="round")
        p.path(f"M{n(x - s)} {n(y - s * .8)}Q{n(x - s * .9)} {n(y - s * 1.8)} {n(x)} {n(y - s * 1.8)}Q{n(x + s * .9)} {n(y - s * 1.8)} {n(x + s)} {n(y - s * .8)}Q{n(x)} {n(y - s * .55)} {n(x - s)} {n(y - s * .8)}Z", p.down(y - s * 1.8, y - s * .7, light(color, 0.35), color), stroke=INK, sw=8, stroke_linejoin="round")
        for dx, dy, r in ((-.42, -1.2, .16), (.1, -1.48, .19), (.5, -1.08, .14)):
            p.circle(x + dx * s, y + dy * s, r * s, "#FFFFFF", op=0.9)

    def save(self, number):
        self.p.save(f"Backgrounds/Arenas/arena_{number}")


GRASS, EARTH = ("#8FDB62", "#48A551"), ("#B57A4C", "#6B3F3A")


def training(i):
    i.base()
    i.road("#EBCB92")
    i.tree(150, 280, 34, "#57C05A")
    i.tower(336, 268, 84, 118, "#D9C3A0", "#E8543F", "#FFC933")
    i.tree(494, 282, 30, "#57C05A")
    for x, y in ((176, 344), (462, 352)):
        i.p.line(f"M{x} {y}V{y - 52}M{x - 26} {y - 40}H{x + 26}", INK, 17)
        i.p.line(f"M{x} {y}V{y - 52}M{x - 26} {y - 40}H{x + 26}", "#C98A4C", 7)
        i.p.circle(x, y - 62, 18, "#F3D08C", stroke=INK, sw=7)
    i.rock(236, 372, 16, "#A8A0B8")


def forest(i):
    i.base()
    i.road("#D9B27C")
    for x, y, h in ((200, 258, 118), (452, 250, 128), (142, 290, 104), (258, 248, 96), (512, 284, 108)):
        i.pine(x, y, h, "#2F9A5C")
    i.tower(346, 274, 66, 120, "#A87448", "#2F7A4E", "#FFC933")
    for x, y, h in ((110, 330, 92), (190, 356, 100), (452, 366, 104), (536, 336, 90)):
        i.pine(x, y, h, "#3FAE66")


def river(i):
    i.base((322, 328, 170, 46, "#7FE0FF", "#2A8FE0"))
    i.tower(212, 262, 62, 96, "#E8DCC8", "#3F8CF5")
    i.tower(430, 262, 62, 96, "#E8DCC8", "#3F8CF5")
    i.p.path("M184 318Q320 222 456 318V344Q320 262 184 344Z", i.p.down(262, 340, "#F0D6AC", "#B98A5C"), stroke=INK, sw=8, stroke_linejoin="round")
    for k in (-2, -1, 0, 1, 2):
        i.p.line(f"M{320 + k * 46} {284 + k * k * 8}V{302 + k * k * 8}", "#8A6242", 5)
    i.tree(128, 318, 28, "#57C05A")
    i.tree(516, 320, 30, "#57C05A")
    i.rock(300, 392, 15, "#A8B4C8")


def desert(i):
    i.base()
    i.p.path(polygon([(318, 84), (446, 274), (190, 274)]), i.p.linear(190, 0, 446, 0, "#FFE2A0", "#E8A850"), stroke=INK, sw=9, stroke_linejoin="round")
    i.p.path(polygon([(318, 90), (442, 270), (352, 270)]), "#B06A34", op=0.55)
    i.p.path("M240 200H390M214 238H420", stroke="#B87838", sw=5, op=0.6)
    i.tower(168, 302, 50, 96, "#F0C27A", "#2FB5A8", None, True)
    i.tower(476, 302, 50, 96, "#F0C27A", "#2FB5A8", None, True)
    for x, y, s in ((258, 356, 1), (418, 364, .8)):
        for width, color in ((34 * s, INK), (20 * s, "#3FA868")):
            i.p.line(f"M{x} {y}V{y - 70 * s}M{x} {y - 22 * s}H{x + 24 * s}V{y - 48 * s}M{x} {y - 32 * s}H{x - 24 * s}V{y - 54 * s}", color, width * .75)


def autumn(i):
    i.base((410, 346, 92, 28, "#8FD8FF", "#3F8CD8"))
    for x, y, r, c in ((168, 272, 42, "#F2743A"), (250, 250, 36, "#FFB52E"), (468, 262, 42, "#E8483F")):
        i.tree(x, y, r, c)
    i.tower(344, 270, 76, 112, "#E8D0B0", "#A83F5A", "#FFE27A")
    i.tree(128, 338, 34, "#FFB52E")
    i.tree(222, 372, 30, "#F2743A")
    i.tree(530, 326, 32, "#FF8F3A")


def swamp(i):
    i.base((254, 346, 118, 34, "#B8F07A", "#4FA83F"))
    i.mushroom(190, 274, 50, "#9A4BF0")
    i.mushroom(444, 262, 66, "#F0495C")
    i.tower(318, 264, 62, 104, "#7A8A78", "#4A7A5A")
    i.mushroom(528, 330, 28, "#FF9A3A")
    i.mushroom(398, 372, 32, "#9A4BF0")
    for x, y, r in ((226, 340, 10), (282, 352, 7), (252, 326, 6)):
        i.p.circle(x, y, r, "#E4FFB0", stroke=INK, sw=4)


def ice(i):
    i.base((300, 352, 120, 32, "#FFFFFF", "#8FD8FF"))
    i.mountain(216, 274, 104, 168, "#7FA8E0", "#FFFFFF")
    i.mountain(440, 272, 88, 134, "#7FA8E0", "#FFFFFF")
    i.tower(334, 276, 64, 118, "#C8E4FF", "#3F7FE0", "#FF7A80")
    for x, y, h, t in ((120, 330, 66, -.1), (148, 344, 46, .15), (508, 342, 74, .12), (476, 358, 48, -.12)):
        i.crystal(x, y, h, "#4FC3F7", t)


def volcano(i):
    i.base()
    i.p.circle(320, 96, 92, i.p.radial(320, 96, 92, (0, "#FFD65C", .9), (1, "#FF5A2E", 0)))
    i.p.path("M150 284L262 104Q320 128 378 104L492 284Z", i.p.linear(150, 0, 492, 0, "#8A5A78", "#4A2848"), stroke=INK, sw=10, stroke_linejoin="round")
    i.p.path("M262 106Q320 130 378 106Q366 150 348 148Q346 196 330 194Q320 232 306 190Q290 196 288 150Q272 152 262 106Z", i.p.down(104, 230, "#FFF0A0", "#FF8A1F", "#F0402E"), stroke=INK, sw=7, stroke_linejoin="round")
    i.lake(338, 346, 110, 30, "#FFE27A", "#FF5A2E")
    i.tower(162, 316, 54, 90, "#7A5A70", "#E8403F")
    i.tower(496, 316, 54, 90, "#7A5A70", "#E8403F")
    i.rock(230, 376, 18, "#6A4A68")
    i.rock(452, 372, 22, "#6A4A68")


def crystal(i):
    i.base((322, 350, 128, 32, "#D8B0FF", "#7A3FE0"))
    for x, y, h, t, c in ((226, 268, 150, -.14, "#E060D8"), (424, 266, 158, .14, "#3FC8F0"), (272, 262, 110, -.05, "#9A5CF8"), (376, 262, 108, .06, "#9A5CF8")):
        i.crystal(x, y, h, c, t)
    i.tower(324, 278, 60, 116, "#B8A0E0", "#5A2FB8", "#7FF5E6")
    for x, y, h, t, c in ((120, 330, 84, -.12, "#3FC8F0"), (158, 346, 54, .1, "#E060D8"), (520, 332, 84, .12, "#E060D8"), (484, 350, 54, -.1, "#3FC8F0")):
        i.crystal(x, y, h, c, t)


def ruins(i):
    i.base()
    for x, h in ((176, 116), (236, 150), (408, 150), (470, 92)):
        i.p.ellipse(x, 282, 28, 8, INK, op=.3)
        i.p.rect(x - 18, 280 - h, 36, h, 3, i.p.linear(x - 18, 0, x + 18, 0, "#FFFFFF", "#B8C4E0"), stroke=INK, sw=8)
        i.p.rect(x - 26, 270 - h, 52, 16, 4, "#F4F0FF", stroke=INK, sw=7)
        i.p.rect(x - 26, 272, 52, 16, 4, "#D8D8F0", stroke=INK, sw=7)
    i.p.path(polygon([(202, 118), (322, 62), (442, 118)]), i.p.down(62, 118, "#FFF4D0", "#F0B85C"), stroke=INK, sw=9, stroke_linejoin="round")
    i.p.path(rounded(star(322, 98, 17, 8), 2), "#FFFFFF", stroke="#C07A2E", sw=4)
    i.tower(322, 288, 54, 84, "#F0E8FF", "#FFB52E", None, True)
    for x, y, w in ((96, 392, 96), (540, 404, 110), (322, 424, 130)):
        for dx, r in ((-.3, .2), (0, .3), (.3, .2)):
            i.p.circle(x + dx * w, y - r * w * .4, r * w, "#FFFFFF", op=.95)
        i.p.rect(x - w * .55, y - w * .06, w * 1.1, w * .2, w * .1, "#FFFFFF")
    i.tree(126, 330, 26, "#7FD88A")
    i.tree(520, 326, 28, "#7FD88A")


def haunted(i):
    i.base()
    i.p.circle(196, 120, 62, i.p.radial(196, 120, 62, "#FFF8D8", "#FFE08A"), stroke=INK, sw=8)
    i.tower(336, 272, 82, 146, "#6A5A8A", "#3F2A78", "#57E08A")
    i.tower(430, 280, 48, 92, "#6A5A8A", "#3F2A78")
    for x, y in ((158, 286), (512, 300)):
        d = f"M{x} {y}Q{x + 8} {y - 40} {x - 4} {y - 70}L{x - 34} {y - 104}M{x - 4} {y - 66}L{x + 28} {y - 104}M{x + 14} {y - 88}L{x + 12} {y - 116}M{x - 20} {y - 88}L{x - 42} {y - 84}"
        i.p.line(d, INK, 19)
        i.p.line(d, "#6B4A5E", 8)
    for x, y in ((206, 352), (270, 376), (430, 366)):
        i.p.path(f"M{x - 20} {y}V{y - 32}Q{x} {y - 62} {x + 20} {y - 32}V{y}Z", i.p.down(y - 50, y, "#D0CCE4", "#8C86AC"), stroke=INK, sw=7, stroke_linejoin="round")
        i.p.line(f"M{x} {y - 36}V{y - 14}M{x - 8} {y - 28}H{x + 8}", "#5A5078", 5)
    i.p.path("M474 374V334Q474 300 502 300Q530 300 530 334V374L516 364L502 376L488 364Z", "#FFFFFF", stroke=INK, sw=7, stroke_linejoin="round", fill_opacity=.92)
    i.p.circle(494, 332, 5, INK)
    i.p.circle(512, 332, 5, INK)


def gear(p, x, y, r, color):
    points = []
    for k in range(10):
        for turn, size in ((-11, .8), (-7, 1), (7, 1), (11, .8)):
            a = math.radians(k * 36 + turn)
            points.append((x + r * size * math.cos(a), y + r * size * math.sin(a)))
    p.path(polygon(points), p.down(y - r, y + r, light(color, .4), color), stroke=INK, sw=8, stroke_linejoin="round")
    p.circle(x, y, r * .35, "#3A2A50", stroke=INK, sw=7)


def forge(i):
    i.base()
    gear(i.p, 206, 214, 70, "#C98A3A")
    gear(i.p, 452, 204, 82, "#A8B4D0")
    i.tower(330, 276, 94, 128, "#B87850", "#5A6A98", None, True)
    i.p.path("M300 276V236Q330 204 360 236V276Z", i.p.down(214, 276, "#FFF0A0", "#FF6A2E"), stroke=INK, sw=8)
    for x, y in ((386, 236), (412, 258)):
        i.p.rect(x - 10, y - 90, 22, 94, 4, "#6A7AA8", stroke=INK, sw=7)
    for x, y, r in ((386, 128, 20), (408, 102, 26), (440, 84, 18)):
        i.p.circle(x, y, r, "#F4F0FF", stroke=INK, sw=6)
    gear(i.p, 162, 338, 32, "#E0A040")
    i.rock(470, 366, 24, "#4A4060")
    i.rock(236, 376, 16, "#4A4060")


def royal(i):
    i.base((322, 366, 84, 18, "#8FE0FF", "#3F8CF5"))
    i.tower(206, 268, 58, 120, "#F4E8FF", "#5A6BF0", "#FFC933")
    i.tower(438, 268, 58, 120, "#F4E8FF", "#5A6BF0", "#FFC933")
    i.tower(322, 258, 92, 156, "#FFFFFF", "#E8403F", "#FFC933")
    i.p.path("M168 222H184V236H200V222H216V236H232V222H248V236H264V222H280V236H296V222H348V236H364V222H380V236H396V222H412V236H428V222H444V236H460V222H476V306H168Z", i.p.down(222, 306, "#FFF8E8", "#D8C0E0"), stroke=INK, sw=8, stroke_linejoin="round")
    i.p.path("M294 308V270Q322 236 350 270V308Z", "#8A4F2A", stroke=INK, sw=8)
    for x in (128, 514):
        i.tree(x, 322, 27, "#3FB868")


def cosmos(i):
    i.base()
    i.p.circle(322, 170, 150, i.p.radial(322, 170, 150, (0, "#B070FF", .9), (.6, "#5A6BF0", .5), (1, "#5A6BF0", 0)))
    i.p.circle(322, 150, 62, i.p.radial(302, 124, 96, "#FFF0B0", "#FF9A5A", "#D8408A"), stroke=INK, sw=9)
    i.p.path("M222 178Q322 232 424 130", stroke=INK, sw=25, stroke_linecap="round")
    i.p.path("M222 178Q322 232 424 130", stroke="#7FF5E6", sw=11, stroke_linecap="round")
    i.tower(184, 292, 54, 104, "#5A4AA8", "#FF6FA8", "#FFE27A")
    i.tower(464, 292, 54, 104, "#5A4AA8", "#FF6FA8", "#FFE27A")
    i.tower(322, 306, 66, 70, "#6A5AC0", "#3FC8F0", None, True)
    for x, y, r in ((96, 150, 18), (550, 170, 22), (420, 60, 14), (214, 66, 16)):
        i.p.path(rounded(star(x, y, r, r * .36, 4), 2), "#FFF3B8", stroke=INK, sw=6, stroke_linejoin="round")
    i.crystal(258, 372, 50, "#7FF5E6", -.1)
    i.crystal(400, 370, 54, "#FF6FD8", .1)


def storm(i):
    i.base((330, 366, 88, 19, "#8FD0FF", "#3A5AC8"))
    i.tower(322, 276, 86, 140, "#9AA4C8", "#3A4A98", "#FFD03A")
    i.tower(196, 288, 54, 84, "#9AA4C8", "#3A4A98")
    i.tower(450, 288, 54, 84, "#9AA4C8", "#3A4A98")
    for x, y, w in ((176, 106, 190), (476, 96, 210)):
        for dx, dy, r in ((-.34, .02, .2), (-.08, -.12, .28), (.22, -.04, .24)):
            i.p.circle(x + dx * w, y + dy * w, r * w, "#6A74A8", stroke=INK, sw=9)
        for dx, dy, r in ((-.34, .02, .2), (-.08, -.12, .28), (.22, -.04, .24)):
            i.p.circle(x + dx * w, y + dy * w, r * w - 4, i.p.down(y - .4 * w, y + .2 * w, "#B8C2E8", "#6A74A8"))
        i.p.path(polygon([(x + 6, y + 34), (x - 26, y + 92), (x, y + 88), (x - 12, y + 134), (x + 34, y + 70), (x + 8, y + 74), (x + 26, y + 34)]), "#FFE14A", stroke=INK, sw=7, stroke_linejoin="round")
    i.rock(140, 348, 26, "#7A84A8")
    i.rock(508, 350, 22, "#7A84A8")


def observatory(i):
    i.base((210, 356, 84, 20, "#FFD0E0", "#E88AB0"))
    i.p.ellipse(330, 286, 104, 26, INK, op=.3)
    i.p.path("M236 282V200H424V282Q330 312 236 282Z", i.p.linear(236, 0, 424, 0, "#FFFFFF", "#C8C0E0"), stroke=INK, sw=9, stroke_linejoin="round")
    i.p.path("M226 204Q226 96 330 96Q434 96 434 204Q330 230 226 204Z", i.p.linear(226, 0, 434, 0, "#8FE8F0", "#3F9CC8", "#2A5A98"), stroke=INK, sw=9, stroke_linejoin="round")
    i.p.path("M308 100L372 44L404 78L346 142Z", i.p.linear(308, 44, 404, 142, "#FFE08A", "#D88A3A"), stroke=INK, sw=8, stroke_linejoin="round")
    i.p.path("M312 292V250Q330 226 348 250V292Z", "#7A4A38", stroke=INK, sw=7)
    i.tower(486, 290, 46, 92, "#F4F0FF", "#3F9CC8", "#FFD03A")
    for x, y, h in ((132, 318, 62), (160, 334, 40), (430, 366, 52), (458, 356, 36), (300, 384, 34)):
        i.crystal(x, y, h, "#F4E8FF", .06)


ARENAS = [ # as the arenas are called
    (training, GRASS, EARTH), (river, ("#9BE070", "#4CAE5A"), ("#A8A0B0", "#5A5478")), (forest, ("#6CC85E", "#2F8A50"), EARTH),
    (desert, ("#FFDE96", "#E8AE5C"), ("#D88A4C", "#8A4638")), (swamp, ("#8FA860", "#4E7048"), ("#6E6A58", "#3A3C40")),
    (autumn, ("#F0C860", "#C8903A"), ("#A86444", "#5E3438")), (ice, ("#FFFFFF", "#B8DCF8"), ("#7FB0E8", "#3A5AA8")),
    (ruins, ("#A8E8B0", "#5CBF92"), ("#C8BCE0", "#7868A8")), (storm, ("#7FC8A8", "#3F8A88"), ("#6A7AA8", "#343E70")),
    (haunted, ("#7A9A88", "#46605E"), ("#5E5078", "#2E2448")), (volcano, ("#8A6078", "#5A3854"), ("#6A4058", "#33203F")),
    (observatory, ("#FFF4F8", "#E0C8DC"), ("#C8A8C8", "#7A5A88")), (forge, ("#C8A890", "#8A6A68"), ("#7A5A60", "#3E2C44")),
    (crystal, ("#B490F0", "#7A55C8"), ("#6A48B0", "#33206A")), (cosmos, ("#7A68D8", "#43359A"), ("#4A3AA0", "#1F1650")),
    (royal, ("#A0E478", "#4FB45E"), ("#D8B890", "#8A5A68")),
]


def rank(number):
    """Four metals; within each, one more star a rank, then wings and a crown."""
    metals = (("#E8A878", "#A85A34"), ("#F0F4FF", "#94A4C8"), ("#FFE884", "#F09A1C"), ("#A8F8F0", "#2AA8C8"), ("#F0B0FF", "#9A3FE8"))
    tier, step = min(4, (number - 1) // 4), (number - 1) % 4
    a, b = metals[tier]
    p = Picture(128, 128)
    with p.group(8.3, 9.6, 0.87):
        badge(p, a, b, tier, step)
    p.save(f"Icons/Ranks/rank_{number}")


def badge(p, a, b, tier, step):
    if step >= 2:
        for s in (1, -1):
            for k in range(step):
                p.path(f"M{64 + s * 30} {54 + k * 15}L{64 + s * (62 - k * 5)} {38 + k * 17}L{64 + s * (50 - k * 4)} {66 + k * 15}L{64 + s * 28} {76 + k * 10}Z", p.down(30, 110, "#FFFFFF", b), stroke=INK, sw=6, stroke_linejoin="round")
    p.path("M64 14L104 26Q108 88 64 118Q20 88 24 26Z", p.down(14, 118, a, b), stroke=INK, sw=8, stroke_linejoin="round")
    p.path("M64 27L92 36Q94 80 64 103Q34 80 36 36Z", p.down(27, 103, dark(b, 0.45), dark(b, 0.15)), stroke=dark(b, 0.55), sw=3)
    places = {0: ((64, 62, 20),), 1: ((51, 58, 13), (77, 58, 13)), 2: ((64, 47, 12), (50, 68, 12), (78, 68, 12)), 3: ((50, 50, 11), (78, 50, 11), (54, 74, 11), (75, 74, 11))}[step]
    for x, y, r in places:
        p.path(rounded(star(x, y, r, r * .48), 1.5), "#FFF6C8", stroke=INK, sw=4, stroke_linejoin="round")
    if tier == 4 or step == 3:
        p.path(rounded([(44, 26), (40, 4), (54, 13), (64, 2), (74, 13), (88, 4), (84, 26)], 2), "#FFD03A", stroke=INK, sw=6, stroke_linejoin="round")


def draw():
    for number, (scene, ground, cliff) in enumerate(ARENAS):
        island = Island(number + 1, ground, cliff)
        with island.p.group(0, 60):
            scene(island)
        island.save(number)
    for number in range(1, 20):
        rank(number)
