"""Who lives in Korvane: portraits for players, and faces to pull in a match."""
from svg import INK, Picture, n, polygon, rounded, star


def solid(p, d, top, low, y1=40, y2=230, sw=9):
    p.path(d, p.down(y1, y2, top, low), stroke=INK, sw=sw, stroke_linejoin="round")


def both(draw):
    for side in (-1, 1):
        draw(side)


def eyes(p, y=132, gap=34, r=17, iris="#5A3320", look=(0, 0), tall=1.15, x=128):
    def eye(s):
        cx = x + s * gap
        p.ellipse(cx, y, r, r * tall, "#FFFFFF", stroke=INK, sw=7)
        p.circle(cx + look[0] - s * 2, y + 2 + look[1], r * .6, iris)
        p.circle(cx + look[0] - s * 2, y + 2 + look[1], r * .34, INK)
        p.circle(cx + look[0] - s * 2 - r * .2, y - r * .3 + look[1], r * .2, "#FFFFFF")
    both(eye)


def brows(p, y=104, gap=34, tilt=0.0, size=17, color=INK, width=10, x=128):
    """tilt over 0 is angry, under 0 is worried."""
    both(lambda s: p.line(f"M{x + s * (gap - size)} {y + tilt * 9}L{x + s * (gap + size)} {y - tilt * 9}", color, width))


def smile(p, y=170, w=24, depth=14, x=128):
    p.line(f"M{x - w} {y}Q{x} {y + depth * 2} {x + w} {y}", INK, 8)


def grin(p, y=162, w=32, h=30, x=128, tongue=True):
    p.path(f"M{x - w} {y}Q{x} {y + 7} {x + w} {y}Q{x + w - 3} {y + h} {x} {y + h}Q{x - w + 3} {y + h} {x - w} {y}Z", "#7A1730", stroke=INK, sw=8, stroke_linejoin="round")
    p.path(f"M{x - w + 7} {y + 4}Q{x} {y + 10} {x + w - 7} {y + 4}L{x + w - 10} {y + 11}Q{x} {y + 16} {x - w + 10} {y + 11}Z", "#FFFFFF")
    if tongue:
        p.ellipse(x, y + h - 6, w * .42, 5, "#FF7A8A")


def shoulders(p, top, low, collar=None):
    """The bust; its lower corners follow the tile's."""
    p.path("M22 214Q40 188 92 184H164Q216 188 234 214Q240 250 204 251H52Q16 250 22 214Z", p.down(184, 252, top, low), stroke=INK, sw=9, stroke_linejoin="round")
    if collar:
        p.path("M92 182H164L150 212L128 224L106 212Z", collar, stroke=INK, sw=7, stroke_linejoin="round")


def head(p, top="#FFDDB8", low="#F0A878", rx=64, ry=68, y=138):
    p.ellipse(128, y, rx, ry, p.down(y - ry, y + ry, top, low), stroke=INK, sw=9)


def cheeks(p, color="#FF7A70", y=158, gap=46):
    both(lambda s: p.ellipse(128 + s * gap, y, 11, 7, color, op=.55))


# Portraits ----------------------------------------------------------------

def knight(p):
    shoulders(p, "#D8E2F8", "#7F90BC", "#F0495C")
    p.path("M122 44Q140 4 184 18Q164 26 168 50Q150 40 134 54Z", p.down(10, 54, "#FF8A7E", "#E0354F"), stroke=INK, sw=8, stroke_linejoin="round")
    solid(p, "M60 138Q58 48 128 46Q198 48 196 138L188 190Q128 224 68 190Z", "#F8FBFF", "#94A6D0", 46, 210)
    p.path("M74 116Q128 100 182 116L176 158Q128 172 80 158Z", "#2A1A48", stroke=INK, sw=8, stroke_linejoin="round")
    both(lambda s: p.ellipse(128 + s * 24, 138, 10, 13, "#7FE8FF"))
    p.path("M120 52H136V206H120Z", "#FFC933", stroke=INK, sw=6)
    both(lambda s: p.line(f"M{128 + s * 28} 176V190M{128 + s * 44} 172V186", INK, 6))


def ranger(p):
    shoulders(p, "#4FB870", "#1F6E4C", "#8A5230")
    solid(p, "M46 190Q34 34 140 30Q226 44 210 190Q170 214 128 212Q86 214 46 190Z", "#5CCB7E", "#217A50", 30, 212)
    head(p, rx=56, ry=58, y=144)
    p.path("M74 124Q92 84 146 88Q178 94 184 128Q150 106 118 116Q92 118 74 124Z", "#D8662E", stroke=INK, sw=7, stroke_linejoin="round")
    eyes(p, 142, 26, 13, "#2F8A50")
    smile(p, 172, 16, 8)
    cheeks(p, y=164, gap=38)


def wizard(p):
    shoulders(p, "#6A7BFF", "#2F35A8", "#FFC933")
    head(p, y=140, ry=62)
    p.path("M66 150Q70 174 92 174Q112 172 128 162Q144 172 164 174Q186 174 190 150Q200 236 128 246Q56 236 66 150Z", p.down(150, 246, "#FFFFFF", "#C8CCEE"), stroke=INK, sw=8, stroke_linejoin="round")
    eyes(p, 141, 28, 13, "#3F6AE8")
    smile(p, 180, 14, 8)
    p.path("M28 106Q70 78 92 74Q116 14 176 14Q156 36 166 74Q190 78 228 106Q180 118 128 116Q76 118 28 106Z", p.down(10, 120, "#7F8CFF", "#3238B0"), stroke=INK, sw=9, stroke_linejoin="round")
    p.path("M88 76Q128 90 168 76L172 94Q128 106 84 94Z", "#FFC933", stroke=INK, sw=6)
    p.path(polygon(star(130, 50, 15, 7)), "#FFF3A8")


def queen(p):
    solid(p, "M54 222Q28 54 128 50Q228 54 202 222Z", "#5A3A8A", "#2E1A58", 50, 222)
    shoulders(p, "#FF8AB8", "#B8327A", "#FFE27A")
    head(p, "#E8B088", "#B87450", 56, 62, 142)
    p.path("M72 132Q78 80 128 82Q178 80 184 132Q160 106 128 102Q96 106 72 132Z", "#43286E", stroke=INK, sw=7, stroke_linejoin="round")
    eyes(p, 140, 26, 14, "#8A3FE8")
    both(lambda s: p.line(f"M{128 + s * 38} 130L{128 + s * 48} 122", INK, 6))
    p.path("M112 174Q128 168 144 174Q128 190 112 174Z", "#E0354F", stroke=INK, sw=5)
    solid(p, "M74 92L66 34L98 58L128 22L158 58L190 34L182 92Q128 78 74 92Z", "#FFE884", "#F59A1C", 22, 92)
    p.circle(128, 66, 9, "#2FE0C8", stroke=INK, sw=6)


def orc(p):
    shoulders(p, "#A8683A", "#5E3428", "#4A2A28")
    both(lambda s: solid(p, f"M{128 + s * 58} 120L{128 + s * 112} 92Q{128 + s * 104} 144 {128 + s * 60} 156Z", "#8FD05C", "#4F9A40", 92, 156))
    solid(p, "M58 120Q60 48 128 48Q196 48 198 120Q212 208 128 212Q44 208 58 120Z", "#A4E06A", "#4F9A40", 48, 212)
    eyes(p, 122, 30, 15, "#F0495C", tall=1)
    brows(p, 98, 30, 1.1, 20, "#2E5A2E", 12)
    p.path("M78 168Q128 150 178 168Q170 196 128 196Q86 196 78 168Z", "#6A2038", stroke=INK, sw=8, stroke_linejoin="round")
    both(lambda s: p.path(f"M{128 + s * 40} 184L{128 + s * 48} 142L{128 + s * 24} 180Z", "#FFF6E0", stroke=INK, sw=7, stroke_linejoin="round"))
    p.path("M104 52Q110 10 132 16Q154 12 152 52Q128 42 104 52Z", "#3A2348", stroke=INK, sw=8, stroke_linejoin="round")


def bones(p):
    shoulders(p, "#5A4A8A", "#2E2058", "#F0495C")
    solid(p, "M56 118Q54 44 128 44Q202 44 200 118Q200 150 176 160V200Q128 216 80 200V160Q56 150 56 118Z", "#FFFFFF", "#C4BCE4", 44, 210)
    both(lambda s: p.ellipse(128 + s * 32, 124, 23, 25, "#2A1A48", stroke=INK, sw=6))
    both(lambda s: p.circle(128 + s * 30, 126, 9, "#57F0A8"))
    p.path("M128 146L138 164H118Z", INK)
    p.path("M98 178V204M118 182V210M138 182V210M158 178V204M84 178Q128 190 172 178", stroke=INK, sw=6)
    p.path("M46 88Q128 28 210 88L196 60Q128 -6 60 60Z", "#E0354F", stroke=INK, sw=8, stroke_linejoin="round")


def flame(p):
    p.circle(128, 140, 112, p.radial(128, 140, 112, (0, "#FFF3A8", .8), (1, "#FF8A1F", 0)))
    solid(p, "M128 12Q138 58 172 66Q176 48 172 34Q224 84 216 156Q206 236 128 238Q50 236 40 156Q38 110 72 72Q78 96 92 96Q94 42 128 12Z", "#FFC933", "#F0402E", 12, 238)
    p.path("M128 84Q140 116 166 128Q190 196 128 218Q66 196 90 128Q112 116 128 84Z", p.down(84, 218, "#FFFFFF", "#FFE27A", "#FFB52E"))
    eyes(p, 150, 30, 15, "#B02A2A")
    brows(p, 124, 30, .8, 15, "#8A1E1E", 9)
    grin(p, 180, 22, 22)


def frost(p):
    solid(p, "M44 232Q30 50 128 44Q226 50 212 232Z", "#F4FCFF", "#8FCBF5", 44, 232)
    shoulders(p, "#7FD0FF", "#2F7BD8", "#FFFFFF")
    head(p, "#E8F4FF", "#A8CCF0", 56, 62, 144)
    p.path("M70 140Q72 84 128 82Q184 84 186 140Q168 112 138 102Q120 118 70 140Z", "#FFFFFF", stroke=INK, sw=7, stroke_linejoin="round")
    eyes(p, 146, 26, 14, "#2F9BFF")
    smile(p, 178, 14, 7)
    cheeks(p, "#7FB0FF", 166, 38)
    for x, h in ((82, 40), (105, 54), (128, 66), (151, 54), (174, 40)):
        p.path(polygon([(x - 11, 84), (x, 84 - h), (x + 11, 84), (x, 94)]), p.down(20, 94, "#FFFFFF", "#4FC3F7"), stroke=INK, sw=7, stroke_linejoin="round")


def golem(p):
    shoulders(p, "#D89A4C", "#8A5230")
    p.line("M128 56V24", INK, 19)
    p.line("M128 56V28", "#C8D2EE", 7)
    p.circle(128, 22, 13, "#FF5A6A", stroke=INK, sw=7)
    both(lambda s: p.rect(128 + s * 76 - 14, 114, 28, 46, 8, "#8A9AC4", stroke=INK, sw=8))
    p.rect(56, 54, 144, 148, 34, p.down(54, 202, "#FFE08A", "#E08A2E"), stroke=INK, sw=9)
    p.rect(72, 92, 112, 52, 22, "#241442", stroke=INK, sw=7)
    both(lambda s: p.circle(128 + s * 27, 118, 15, "#5FF5E0"))
    both(lambda s: p.circle(128 + s * 27 - 5, 112, 5, "#FFFFFF"))
    p.rect(92, 160, 72, 22, 7, "#5A3320", stroke=INK, sw=6)
    p.path("M110 160V182M128 160V182M146 160V182", stroke="#FFE08A", sw=5)
    both(lambda s: p.circle(128 + s * 56, 74, 5, "#8A4F1E"))


def dragon(p):
    shoulders(p, "#F0645A", "#98243F", "#FFD98A")
    both(lambda s: solid(p, f"M{128 + s * 34} 70Q{128 + s * 52} 26 {128 + s * 88} 14Q{128 + s * 84} 60 {128 + s * 58} 92Z", "#FFF3D0", "#E0A860", 14, 92))
    both(lambda s: solid(p, f"M{128 + s * 56} 124L{128 + s * 110} 104L{128 + s * 96} 130L{128 + s * 108} 154L{128 + s * 58} 158Z", "#FF9A6A", "#D83F4A", 104, 158))
    solid(p, "M64 120Q66 56 128 56Q190 56 192 120Q192 150 178 168Q172 214 128 216Q84 214 78 168Q64 150 64 120Z", "#FF8A70", "#D0324A", 56, 216)
    p.path("M92 166Q128 148 164 166Q166 202 128 204Q90 202 92 166Z", "#FFC48A", stroke=INK, sw=6)
    both(lambda s: p.ellipse(128 + s * 14, 172, 4, 6, INK))
    p.line("M104 188Q128 200 152 188", INK, 6)
    eyes(p, 124, 32, 17, "#FFB52E")
    brows(p, 100, 32, .7, 17, "#8A1E3A", 10)
    p.path(polygon([(128, 40), (140, 66), (128, 82), (116, 66)]), "#FFD65C", stroke=INK, sw=7, stroke_linejoin="round")


def cat(p):
    shoulders(p, "#4A3F78", "#241A48", "#F0495C")
    both(lambda s: solid(p, f"M{128 + s * 26} 74L{128 + s * 72} 16L{128 + s * 78} 108Z", "#FFB86A", "#E07A2E", 16, 108))
    both(lambda s: p.path(f"M{128 + s * 44} 70L{128 + s * 65} 40L{128 + s * 68} 88Z", "#FF9A9A"))
    solid(p, "M52 136Q54 62 128 62Q202 62 204 136Q204 206 128 208Q52 206 52 136Z", "#FFC27A", "#E8833A", 62, 208)
    p.path("M116 64L128 92L140 64M96 68L106 88M160 68L150 88", stroke="#B8541E", sw=8, stroke_linejoin="round", stroke_linecap="round")
    p.path("M54 116Q128 96 202 116L200 150Q164 162 146 142Q128 132 110 142Q92 162 56 150Z", "#2E1E57", stroke=INK, sw=7, stroke_linejoin="round")
    eyes(p, 132, 34, 14, "#57C070")
    p.path("M118 160H138L128 172Z", "#E0354F", stroke=INK, sw=6, stroke_linejoin="round")
    p.line("M128 172Q126 186 108 184M128 172Q130 186 148 184", INK, 6)
    both(lambda s: p.line(f"M{128 + s * 54} 170L{128 + s * 92} 164M{128 + s * 52} 182L{128 + s * 88} 188", INK, 5))


def owl(p):
    solid(p, "M46 242Q18 90 62 70L52 28L98 56H158L204 28L194 70Q238 90 210 242Q128 262 46 242Z", "#A884E8", "#5A35A8", 28, 250)
    p.path("M76 248Q70 176 128 172Q186 176 180 248Q128 256 76 248Z", "#F0E0FF")
    for y, xs in ((196, (108, 148)), (216, (92, 128, 164)), (236, (108, 148))):
        for x in xs:
            p.line(f"M{x - 9} {y}Q{x} {y + 10} {x + 9} {y}", "#9A78D8", 5)
    both(lambda s: p.circle(128 + s * 38, 118, 41, "#FFF4DF", stroke=INK, sw=8))
    eyes(p, 118, 36, 23, "#FFB52E", tall=1)
    p.path("M112 144Q128 132 144 144L128 176Z", p.down(136, 176, "#FFD65C", "#F08A1A"), stroke=INK, sw=8, stroke_linejoin="round")


AVATARS = [
    (knight, "#7FB8FF", "#3A5AD8"), (ranger, "#FFE08A", "#F0953A"), (wizard, "#FFB0D8", "#C0509A"), (queen, "#FFE8A8", "#F5A83A"),
    (orc, "#FFB88A", "#D8584A"), (bones, "#A8E8C0", "#2F9A80"), (flame, "#8A5AD8", "#3A2080"), (frost, "#6A8AF0", "#3438A8"),
    (golem, "#8FE8E0", "#2A98B0"), (dragon, "#FFE89A", "#F0A83A"), (cat, "#A0A8FF", "#5A4AD0"), (owl, "#FFC88A", "#F0707A"),
]


def avatar(number, who, top, low):
    p = Picture(256, 256)
    p.rect(4, 4, 248, 248, 56, p.down(4, 252, top, low))
    p.circle(128, 112, 118, p.radial(128, 112, 118, (0, "#FFFFFF", .45), (1, "#FFFFFF", 0)))
    with p.group(12.8, 17, 0.9):
        who(p)
    p.rect(4.5, 4.5, 247, 247, 55.5, stroke=INK, sw=9)
    p.save(f"Icons/Avatars/avatar_{number}")


# Faces --------------------------------------------------------------------

def imp(p, top, low, droop=0):
    """One of the creeps that walk the roads: round, horned, never at a loss for a face."""
    p.ellipse(128, 238, 78, 10, INK, op=.3)
    both(lambda s: solid(p, f"M{128 + s * 40} 74Q{128 + s * 58} {34 + droop} {128 + s * 92} {24 + droop * 2}Q{128 + s * 98} {70 + droop} {128 + s * 72} 106Z", "#FFF3D0", "#E8B870", 20, 106))
    solid(p, "M128 50Q222 52 226 148Q226 236 128 236Q30 236 30 148Q34 52 128 50Z", top, low, 50, 236, 10)
    p.path("M70 92Q84 70 112 66", stroke="#FFFFFF", sw=11, stroke_linecap="round", op=.55)


def tear(p, x, y, s):
    p.path(f"M{x} {y}Q{x + s} {y + s * 1.4} {x} {y + s * 2}Q{x - s} {y + s * 1.4} {x} {y}Z", "#7FE0FF", stroke=INK, sw=6, stroke_linejoin="round")


def laugh(p):
    imp(p, "#A8F07A", "#3FA85A")
    both(lambda s: p.line(f"M{128 + s * 24} 134Q{128 + s * 44} 104 {128 + s * 66} 130", INK, 11))
    grin(p, 152, 50, 56)
    both(lambda s: tear(p, 128 + s * 84, 136, 13))


def angry(p):
    imp(p, "#FF9A7A", "#D8324A")
    eyes(p, 136, 40, 22, "#FFB52E", tall=1)
    brows(p, 108, 42, 1.8, 28, INK, 15)
    p.path("M82 186Q128 162 174 186V204Q128 186 82 204Z", "#FFFFFF", stroke=INK, sw=8, stroke_linejoin="round")
    p.path("M105 178V196M128 174V192M151 178V196", stroke=INK, sw=6)
    for x, s in ((38, 1), (218, -1)):
        p.circle(x, 50, 15, "#FFFFFF", stroke=INK, sw=7)
        p.circle(x + s * 16, 36, 11, "#FFFFFF", stroke=INK, sw=7)


def cry(p):
    imp(p, "#9ACBFF", "#3F74D8", 16)
    both(lambda s: p.path(f"M{128 + s * 44 - 17} 146Q{128 + s * 44 - 14} 196 {128 + s * 52 - 18} 232H{128 + s * 52 + 16}Q{128 + s * 44 + 20} 190 {128 + s * 44 + 17} 146Z", "#C4F0FF", stroke=INK, sw=6, stroke_linejoin="round"))
    eyes(p, 136, 42, 24, "#2F5AC8", (0, 5))
    brows(p, 100, 44, -1.4, 20, INK, 11)
    p.path("M104 204Q128 168 152 204Q128 194 104 204Z", "#7A1730", stroke=INK, sw=8, stroke_linejoin="round")


def love(p):
    imp(p, "#FFB8E0", "#E0509A")
    heart = "M0 32C-26 14 -34 2 -34 -10C-34 -22 -25 -28 -17 -28C-9 -28 -2 -22 0 -15C2 -22 9 -28 17 -28C25 -28 34 -22 34 -10C34 2 26 14 0 32Z"
    for s in (-1, 1):
        with p.group(128 + s * 42, 132, 1.0, s * 8):
            p.path(heart, p.down(-28, 32, "#FF8A9A", "#E0203F"), stroke=INK, sw=8, stroke_linejoin="round")
    grin(p, 172, 30, 34)
    with p.group(214, 46, .62, 14):
        p.path(heart, "#FF5A7A", stroke=INK, sw=12, stroke_linejoin="round")


def shock(p):
    imp(p, "#E0B0FF", "#8A45D8")
    eyes(p, 128, 42, 31, "#5A2FA8", tall=1.12)
    brows(p, 78, 44, -.6, 18, INK, 10)
    p.ellipse(128, 194, 20, 26, "#7A1730", stroke=INK, sw=9)
    p.ellipse(128, 208, 11, 8, "#FF7A8A")


def cool(p):
    imp(p, "#FFE27A", "#F0982A")
    p.path("M40 112H216L208 146Q200 166 172 164Q146 162 138 132H118Q110 162 84 164Q56 166 48 146Z", p.down(112, 164, "#3A2766", "#1D1033"), stroke=INK, sw=9, stroke_linejoin="round")
    both(lambda s: p.path(f"M{128 + s * 44 - 22} 122H{128 + s * 44 - 6}L{128 + s * 44 - 20} 148Z", "#A8C8FF", op=.85))
    p.line("M100 194Q136 212 162 184", INK, 10)


def sleep(p):
    imp(p, "#A8E8E0", "#3A9AA8", 10)
    both(lambda s: p.line(f"M{128 + s * 24} 138Q{128 + s * 44} 156 {128 + s * 66} 138", INK, 11))
    p.ellipse(128, 190, 15, 12, "#7A1730", stroke=INK, sw=8)
    p.circle(166, 178, 25, "#E8FBFF", stroke=INK, sw=6, fill_opacity=.8)
    p.circle(158, 168, 6, "#FFFFFF")
    for x, y, s in ((196, 60, 1.0), (226, 26, .7)):
        d = f"M{n(x - 15 * s)} {n(y - 14 * s)}H{n(x + 15 * s)}L{n(x - 15 * s)} {n(y + 16 * s)}H{n(x + 15 * s)}"
        p.line(d, INK, 19 * s + 4)
        p.line(d, "#FFFFFF", 9 * s)


def wink(p):
    imp(p, "#FFB87A", "#E8643A")
    p.ellipse(86, 132, 23, 26, "#FFFFFF", stroke=INK, sw=8)
    p.circle(90, 134, 13, "#5A3320")
    p.circle(90, 134, 7, INK)
    p.circle(85, 126, 5, "#FFFFFF")
    p.line("M148 138Q170 116 194 134", INK, 11)
    brows(p, 92, 44, .3, 20, INK, 11)
    p.path("M128 184Q154 190 168 178Q176 220 150 222Q130 220 128 184Z", "#FF6F8A", stroke=INK, sw=8, stroke_linejoin="round")
    p.path("M88 174Q130 200 178 172", stroke=INK, sw=10, stroke_linecap="round")


def cheer(p):
    imp(p, "#8FD8FF", "#3A7BF0")
    both(lambda s: p.path(rounded(star(128 + s * 42, 134, 33, 16), 4), p.down(100, 168, "#FFF3A8", "#FFB01F"), stroke=INK, sw=8, stroke_linejoin="round"))
    grin(p, 172, 40, 42)
    for x, y, c in ((28, 40, "#FF7A80"), (228, 60, "#57E08A"), (206, 20, "#FFD65C"), (52, 14, "#D58AFF")):
        p.rect(x - 8, y - 8, 16, 16, 4, c, stroke=INK, sw=5)


def think(p):
    imp(p, "#D8E08A", "#8A9A3F")
    eyes(p, 132, 40, 21, "#6A5A20", (6, -8))
    p.line("M64 98L106 92", INK, 11)
    p.line("M150 84Q170 70 194 86", INK, 11)
    p.line("M106 192Q128 182 154 190", INK, 10)
    p.circle(206, 52, 12, "#FFFFFF", stroke=INK, sw=7)
    p.circle(230, 24, 17, "#FFFFFF", stroke=INK, sw=7)


def thumb(p):
    imp(p, "#8CF0B0", "#2FA870")
    eyes(p, 126, 40, 20, "#1F6E4C")
    smile(p, 164, 30, 14)
    with p.group(186, 196, 1.0, 8):
        p.path("M-30 -8H-8Q6 -20 4 -46Q24 -50 26 -28L22 -10H40Q52 -6 46 8Q50 20 40 26Q40 40 26 42H-12L-30 36Z", p.down(-50, 42, "#FFE8B0", "#F0A850"), stroke=INK, sw=9, stroke_linejoin="round")
        p.path("M22 8H42M22 25H38", stroke=INK, sw=5, stroke_linecap="round")


def wave(p):
    imp(p, "#C8B0FF", "#6A55E0")
    eyes(p, 130, 40, 20, "#3F2FA8")
    grin(p, 164, 30, 32)
    with p.group(218, 120, 1.0, 22):
        p.path("M-22 36Q-34 6 -26 -6Q-18 -10 -14 6L-16 -32Q-8 -42 -2 -32L0 -6L4 -38Q14 -44 18 -34L16 -4L24 -26Q36 -28 34 -16L24 22Q16 44 -4 44Q-16 44 -22 36Z", p.down(-42, 44, "#E4D8FF", "#8A74F0"), stroke=INK, sw=8, stroke_linejoin="round")


# The first six belong to every player from the start.
EMOTES = [wave, laugh, thumb, angry, cry, shock, love, cool, sleep, wink, cheer, think]


def draw():
    for number, (who, top, low) in enumerate(AVATARS):
        avatar(number, who, top, low)
    for number, face in enumerate(EMOTES):
        p = Picture(256, 256)
        with p.group(10, 12, 0.92):
            face(p)
        p.save(f"Icons/Emotes/emote_{number}")
