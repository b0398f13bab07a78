"""Creeps and bosses, seen a little from above: round bodies that read at a glance."""
from .kit import INK, WHITE, Path, box, ellipse, gallery, mix, poly, shade, star
from .parts import GOLD, STEEL, leaf

DRAW, draws = gallery()


def feet(p, colour, y=214, gap=38, rx=27):
    for side in (-1, 1):
        p.add(ellipse(128 + side * gap, y, rx, 15), shade(colour, 0.2), 0.05)


def crown(p, x=128, y=60, k=1.0, colour=GOLD, gem="#E5393F"):
    p.add(Path("M74 64L62 6L100 34L128 -6L156 34L194 6L182 64Q128 80 74 64Z").scale(k, k, 128, 60).move(x - 128, y - 60), colour, 0.08)
    p.add(ellipse(x, y - 12 * k, 11 * k), gem, 0, 5, rim=False)


@draws("BaseCreep")
def _(p, c):
    feet(p, c)
    p.add(Path("M34 152C34 70 84 44 128 44C172 44 222 70 222 152C222 196 178 214 128 214C78 214 34 196 34 152Z"), c, 0.12)
    leaf(p, mix(c, WHITE, 0.3), 128, 50, 46, 24)
    p.eyes(128, 128, 17, 34).smile(128, 158, 14, 9)
    p.flat(ellipse(70, 156, 13, 8), "#FF8FA3", 0.7).flat(ellipse(186, 156, 13, 8), "#FF8FA3", 0.7)


@draws("ConjuredSprite")
def _(p, c):
    for side in (0, 1):
        wing = Path("M98 116C60 40 6 44 18 92C26 126 64 142 98 140Z")
        p.add(wing.flip() if side else wing, WHITE, 0.08)
    p.add(Path("M128 34C176 34 194 84 190 124C186 172 160 190 128 232C96 190 70 172 66 124C62 84 80 34 128 34Z"), c, 0.12)
    p.eyes(128, 114, 14, 26, "happy").smile(128, 138, 12, 8)
    p.add(star(128, 30, 24, 11), GOLD, 0, 6)


@draws("SpeederCreep")
def _(p, c):
    for y, x in ((92, 10), (132, -8), (172, 10)):
        p.rope(Path(f"M{x + 10} {y}L{x + 54} {y}"), WHITE, 9)
    feet(p, c, 204, 40, 30)
    p.add(Path("M52 146C44 92 92 56 150 60C212 62 246 112 240 150C232 190 190 204 140 204C92 204 60 190 52 146Z"), c, 0.12)
    p.add(Path("M74 104Q150 74 236 116L238 142Q150 102 66 134Z"), "#E5393F", 0, 6, rim=False)
    for x in (136, 192):
        p.add(ellipse(x, 130, 26, 24), "#D6F3FF", 0, 7, rim=False)
        p.flat(ellipse(x + 5, 133, 9, 12), INK)
    p.smile(166, 172, 13, 8)


@draws("ConjuredImp")
def _(p, c):
    for side in (0, 1):
        horn = Path("M82 78C52 70 40 40 52 14C66 38 88 44 106 58Z")
        wing = Path("M62 130L8 84L14 130L2 152L30 158L44 182L70 168Z")
        p.add(wing.flip() if side else wing, shade(c, 0.3), 0.1)
        p.add(horn.flip() if side else horn, "#FFD9A0", 0.1)
    feet(p, c)
    p.add(ellipse(128, 136, 80, 80), c, 0.12)
    p.eyes(128, 124, 15, 30, "angry", "#FFF1A8")
    p.flat(ellipse(100, 126, 6), INK).flat(ellipse(156, 126, 6), INK)
    p.add(Path("M94 158Q128 172 162 158Q156 188 128 188Q100 188 94 158Z"), "#3A1548", 0, 6, rim=False)
    p.flat(poly("108,165 120,167 114,178"), WHITE).flat(poly("148,165 136,167 142,178"), WHITE)


@draws("BigCreepMiniBoss")
def _(p, c):
    feet(p, c, 226, 56, 36)
    p.add(Path("M14 146C8 60 70 24 128 24C186 24 248 60 242 146C238 206 184 228 128 228C72 228 18 206 14 146Z"), c, 0.1)
    p.flat(Path("M62 190C56 150 92 138 128 138C164 138 200 150 194 190C178 218 78 218 62 190Z"), mix(c, WHITE, 0.4))
    p.eyes(128, 98, 14, 40, "closed")
    p.line(Path("M104 130Q128 140 152 130"), INK, 8)
    for x, y in ((66, 60), (94, 44), (190, 62)):
        p.flat(ellipse(x, y, 12, 9), shade(c, 0.2))


@draws("RoyalGuard")
def _(p, c):
    feet(p, c)
    p.add(ellipse(128, 138, 82, 78), c, 0.12)
    p.add(Path("M46 118C46 30 210 30 210 118Q128 92 46 118Z"), STEEL, 0.1)
    p.add(Path("M120 46C106 10 150 -8 168 22C152 20 142 30 138 48Z"), "#E5393F", 0.1)
    p.add(box(118, 70, 20, 70, 6), STEEL, 0.1, 6, rim=False)
    p.eyes(128, 136, 13, 34, "angry").smile(128, 168, 13, 4)


@draws("KingBoss")
def _(p, c):
    feet(p, "#8E2F3E", 232, 48, 34)
    p.add(Path("M20 226C22 120 70 92 128 92C186 92 234 120 236 226Q128 250 20 226Z"), "#C23B4E", 0.1)
    p.add(ellipse(128, 124, 78, 72), "#F6C9A0", 0.08)
    p.add(Path("M50 130C64 148 92 140 128 140C164 140 192 148 206 130C214 190 172 232 128 232C84 232 42 190 50 130Z"), WHITE, 0.1)
    p.eyes(128, 112, 13, 30, "angry")
    p.line(Path("M98 158Q114 142 128 156Q142 142 158 158"), INK, 8)
    crown(p, 128, 66, 1.02, c)


@draws("GolemBoss")
def _(p, c):
    for side in (0, 1):
        arm = poly("58,104 14,122 4,182 28,212 66,196 72,140")
        p.add(arm.flip() if side else arm, c, 0.12)
    p.add(poly("70,236 78,196 120,196 118,240"), shade(c, 0.15), 0.1)
    p.add(poly("186,236 178,196 136,196 138,240"), shade(c, 0.15), 0.1)
    p.add(poly("52,92 82,32 146,18 202,50 212,126 184,206 72,206 46,150"), c, 0.12)
    p.flat(poly("82,36 145,24 160,42 98,60"), "#7FBF5A")
    p.line(Path("M60 150L92 160L84 186M196 100L172 112"), INK, 7)
    for side in (-1, 1):
        p.add(poly(f"{128 + side * 14},110 {128 + side * 52},96 {128 + side * 50},120 {128 + side * 20},126"), "#FFB52E", 0, 6, rim=False)
    p.line(Path("M104 158L118 150L134 160L152 150"), INK, 8)


@draws("MageBoss")
def _(p, c):
    p.rope(Path("M216 232L206 92"), "#8A5A34", 12)
    p.add(ellipse(204, 76, 25), "#7CF5E3", 0.1)
    p.add(Path("M32 232C36 160 76 130 118 130C160 130 196 160 200 232Q116 250 32 232Z"), c, 0.1)
    p.add(Path("M54 120Q116 144 178 120C178 164 148 214 116 226C84 214 54 164 54 120Z"), WHITE, 0.1)
    p.add(Path("M58 106L106 18Q120 -4 148 12L136 30L174 106Z"), c, 0.1)
    p.add(ellipse(116, 112, 92, 20), mix(c, "#2B1D6A", 0.25), 0.05)
    p.eyes(116, 144, 11, 24, "angry")
    p.add(star(114, 66, 22, 10), GOLD, 0, 6, rim=False)


@draws("DragonBoss")
def _(p, c):
    for side in (0, 1):
        wing = Path("M70 120C50 60 20 36 2 44C14 70 4 92 8 116C22 112 28 126 26 144C44 140 56 152 66 166Z")
        horn = Path("M84 56C60 46 52 20 62 -4C78 18 96 24 112 40Z")
        p.add(wing.flip() if side else wing, "#FFB347", 0.1)
        p.add(horn.flip() if side else horn, "#FFF1D0", 0.1)
    p.add(Path("M50 102C46 46 96 26 128 26C160 26 210 46 206 102C204 134 194 150 192 178C188 220 160 236 128 236C96 236 68 220 64 178C62 150 52 134 50 102Z"), c, 0.12)
    p.add(Path("M76 170C84 148 172 148 180 170C184 208 156 226 128 226C100 226 72 208 76 170Z"), mix(c, "#FFD0A0", 0.45), 0.05, 6, rim=False)
    p.flat(ellipse(110, 176, 7, 9), INK).flat(ellipse(146, 176, 7, 9), INK)
    for side in (-1, 1):
        p.add(ellipse(128 + side * 36, 104, 20, 22), "#FFE14A", 0, 6, rim=False)
        p.flat(ellipse(128 + side * 34, 106, 6, 15), INK)
        p.line(Path(f"M{128 + side * 12} 92L{128 + side * 62} 74"), INK, 9)
    p.line(Path("M100 202Q128 214 156 202"), INK, 7)


@draws("QueenBoss")
def _(p, c):
    p.add(Path("M22 232C40 170 78 136 128 136C178 136 216 170 234 232Q128 252 22 232Z"), c, 0.1)
    p.add(Path("M36 140C20 52 82 34 128 34C174 34 236 52 220 140C214 190 186 196 180 160L76 160C70 196 42 190 36 140Z"), "#7A3B5E", 0.1)
    p.add(ellipse(128, 118, 66, 64), "#F9D5B8", 0.08)
    p.flat(Path("M64 112C72 70 110 62 128 80C146 62 184 70 192 112C174 96 146 100 128 88C110 100 82 96 64 112Z"), "#7A3B5E")
    p.eyes(128, 124, 12, 27)
    p.line(Path("M86 112L96 104M170 112L160 104"), INK, 6)
    p.add(Path("M112 152Q120 146 128 150Q136 146 144 152Q128 168 112 152Z"), "#D8324F", 0, 4, rim=False)
    crown(p, 128, 52, 0.8, GOLD, "#5AA8FF")


@draws("JesterBoss")
def _(p, c):
    for path, colour in ((Path("M122 96C90 20 30 20 14 84C44 66 60 84 62 122Z"), c), (Path("M134 96C166 20 226 20 242 84C212 66 196 84 194 122Z"), "#F2476A"),
                         (Path("M84 104C92 30 164 30 172 104Z"), GOLD)):
        p.add(path, colour, 0.08)
    for x, y in ((14, 94), (242, 94), (128, 38)):
        p.add(ellipse(x, y, 13), GOLD, 0, 6)
    p.add(Path("M52 226L40 192L74 206L98 180L128 208L158 180L182 206L216 192L204 226Q128 246 52 226Z"), "#F2476A", 0.08)
    p.add(ellipse(128, 142, 68, 64), "#FFF4E6", 0.08)
    p.eyes(128, 132, 12, 26)
    for x in (102, 154):
        p.line(Path(f"M{x} 110L{x} 116M{x} 150L{x} 158"), c, 6)
    p.add(ellipse(128, 150, 11), "#E5393F", 0.1, 5, rim=False)
    p.line(Path("M92 164Q128 202 164 164"), INK, 7)
