"""Cards 0 to 49, each composed by hand. a is the card's base colour, b its highlight."""
from .kit import INK, WHITE, Path, blob, box, ellipse, gallery, mix, poly, shade, star
from .parts import (GOLD, IRON, STEEL, WOOD, barrel, bolt_path, card, cloud_path, cog, coin, crystal, dice, flame, flame_path, leaf, plinth,
                    pot, rocket, skull, spiral, wheel)

DRAW, draws = gallery()


@draws("Flame")
def _(p, a, b):
    plinth(p, "#8A5A4A")
    flame(p, a, b, y=118, k=0.92)
    p.eyes(126, 152, 10, 20).smile(126, 170, 9, 6)


@draws("Freeze")
def _(p, a, b):
    plinth(p, "#7A9CC6", "#E4F8FF")
    crystal(p, a, 66, 96, 206, 26)
    crystal(p, a, 190, 84, 206, 28)
    crystal(p, a, 128, 16, 214, 50)
    p.eyes(128, 132, 10, 18, "closed")


@draws("Poison")
def _(p, a, b):
    plinth(p, "#6B5B7B")
    p.add(Path("M128 18C134 66 202 98 202 152C202 192 168 212 128 212C88 212 54 192 54 152C54 98 122 66 128 18Z"), a, 0.14)
    p.shine(88, 126, 12, 26, 20)
    p.eyes(128, 146, 12, 25, "angry")
    p.line(Path("M100 176Q128 198 156 176"), INK, 7)
    p.flat(poly("112,182 122,184 116,196"), WHITE).flat(poly("144,182 134,184 140,196"), WHITE)


@draws("Air")
def _(p, a, b):
    plinth(p, "#86A9B8")
    for path, width in ((Path("M40 82L150 82C196 82 196 26 154 28C132 30 130 54 146 56"), 20),
                        (Path("M28 124L180 124C236 124 228 62 190 72"), 22),
                        (Path("M52 166L150 166C192 166 188 216 152 208C138 204 138 190 148 188"), 20)):
        p.rope(path, a, width)
        p.line(path.move(-1, -4), WHITE, 5, 0.7)


@draws("Chance")
def _(p, a, b):
    plinth(p, "#9A6B7C")
    dice(p, a, WHITE, y=114, k=0.92, turn=-8)


@draws("Spark")
def _(p, a, b):
    plinth(p, "#5E5AA0")
    p.add(bolt_path(132, 112, 0.88), a, 0.1)
    p.flat(poly("150,34 94,118 118,118 160,34"), b)
    p.eyes(134, 112, 9, 15)


@draws("Hold")
def _(p, a, b):
    plinth(p, "#5F5678")
    p.rope(Path("M88 112L88 74C88 22 168 22 168 74L168 112"), STEEL, 18)
    p.add(box(56, 98, 144, 112, 22), a, 0.12)
    p.flat(ellipse(128, 142, 17), INK).flat(poly("118,148 138,148 144,186 112,186"), INK)
    p.shine(78, 118, 10)


@draws("Yin")
def _(p, a, b):
    plinth(p, "#4B4F6B")
    for side in (0, 1):
        horn = Path("M62 96C26 90 14 50 30 18C44 46 62 56 88 58Z")
        p.add(horn.flip() if side else horn, b, 0.12)
    p.add(box(92, 140, 72, 72, 4), "#15111F", 0)
    p.add(Path("M48 206L48 110C48 14 208 14 208 110L208 206L160 216L148 168L108 168L96 216Z"), mix(a, WHITE, 0.16), 0.12)
    p.add(Path("M66 108L116 124L128 118L140 124L190 108L184 146L140 152L128 142L116 152L72 146Z"), "#15111F", 0, 6, rim=False)
    p.flat(poly("82,122 112,132 108,142 84,138"), "#FF4757").flat(poly("174,122 144,132 148,142 172,138"), "#FF4757")
    p.add(Path("M118 34L138 34L136 116L128 122L120 116Z"), b, 0, 6, rim=False)


@draws("Morning")
def _(p, a, b):
    for i in range(9):
        p.add(poly("118,76 138,76 128,22").turn(-100 + i * 25, 128, 152), GOLD, 0)
    p.add(ellipse(128, 152, 70), a, 0.1)
    p.eyes(128, 136, 10, 24, "happy").smile(128, 152, 12, 8)
    p.add(Path("M14 238C20 190 72 170 128 186C184 170 236 190 242 238Q128 250 14 238Z"), "#6DBE57", 0.08)
    p.add(Path("M60 240C90 206 166 206 196 240Q128 250 60 240Z"), "#8FD66C", 0, rim=False)


@draws("Critical")
def _(p, a, b):
    plinth(p, "#8E4A55")
    p.add(star(128, 112, 108, 62, 10, -90), GOLD, 0.1)
    p.add(star(128, 112, 82, 48, 10, -72), a, 0.1, rim=False)
    p.add(poly("112,58 144,58 138,122 118,122"), WHITE, 0, 5, rim=False)
    p.add(ellipse(128, 146, 13), WHITE, 0, 5, rim=False)


@draws("Speed")
def _(p, a, b):
    plinth(p, "#4D7F86")
    for i, x in enumerate((28, 84, 140)):
        p.add(Path("M0 40L46 40L88 112L46 184L0 184L42 112Z").move(x, 0), (shade(a, 0.2), a, b)[i], 0)
        p.flat(Path("M6 46L40 46L58 78L24 78Z").move(x, 0), WHITE, 0.35)


@draws("Bonus")
def _(p, a, b):
    plinth(p, "#8C6A48")
    p.add(blob("128,78 188,112 208,168 176,208 80,208 48,168 68,112", 1), "#B5763E", 0.14)
    p.add(Path("M92 78L76 36Q102 50 128 34Q154 50 180 36L164 78Z"), "#C98A4E", 0.12)
    p.rope(Path("M86 82Q128 96 170 82"), GOLD, 9)
    coin(p, 128, 152, 38, GOLD, "hammer")


@draws("Machine")
def _(p, a, b):
    plinth(p, "#5D6577")
    cog(p, b, 74, 66, 50, 8, 10)
    cog(p, "#D98A3A", 196, 96, 40, 8)
    p.add(box(60, 96, 122, 110, 16), a, 0.12)
    p.add(ellipse(120, 150, 36), "#E9F1F7", 0.06, rim=False)
    p.line(Path("M120 150L142 132"), "#E5393F", 8)
    p.flat(ellipse(120, 150, 8), INK)
    for x, y in ((74, 112), (168, 112), (74, 190), (168, 190)):
        p.flat(ellipse(x, y, 5), INK)


@draws("Swap")
def _(p, a, b):
    plinth(p, "#61708F")
    up = Path("M44 118C44 62 92 34 142 44L142 14L214 64L142 112L142 82C110 76 86 88 84 118Z")
    p.add(up, a, 0.1)
    p.add(up.turn(180, 128, 116), b, 0.1)


@draws("Yang")
def _(p, a, b):
    plinth(p, "#8A7A52", GOLD)
    p.add(ellipse(128, 112, 92), "#F7F2E4", 0)
    p.flat(Path("M128 20C78 20 36 62 36 112C36 162 78 204 128 204C102 204 82 184 82 158C82 132 102 112 128 112C154 112 174 92 174 66C174 40 154 20 128 20Z"), "#34304A")
    p.flat(ellipse(128, 66, 15), "#34304A").flat(ellipse(128, 158, 15), GOLD)
    p.line(ellipse(128, 112, 92), INK, 7)
    p.line(ellipse(128, 112, 82), b, 6)


@draws("Clone")
def _(p, a, b):
    plinth(p, "#4F857E")
    ghost = Path("M36 206L36 112C36 58 120 58 120 112L120 206Z")
    p.add(ghost.move(96, -8).scale(1.05), mix(a, WHITE, 0.55), 0.12)
    p.eyes(176, 110, 9, 15)
    p.add(Path("M30 208L30 118C30 54 136 54 136 118L136 208Q83 222 30 208Z"), a, 0.12)
    p.eyes(84, 122, 11, 20).smile(84, 146, 10, 7)


@draws("Reaper")
def _(p, a, b):
    plinth(p, "#4C465C")
    p.rope(Path("M196 222L176 40"), WOOD, 11)
    p.add(Path("M186 44C140 4 74 8 34 62C84 36 140 46 182 74Z"), STEEL, 0.1)
    p.add(Path("M112 62C64 70 44 140 46 212Q108 226 172 212C174 140 160 70 112 62Z"), a, 0.14)
    p.flat(Path("M110 88C80 90 70 122 76 152Q108 172 142 152C146 122 138 90 110 88Z"), INK)
    p.flat(ellipse(94, 128, 10, 12), b).flat(ellipse(126, 128, 10, 12), b)


@draws("Sprout")
def _(p, a, b):
    p.rope(Path("M128 180C128 150 126 128 130 104"), "#4E9A3C", 13)
    leaf(p, a, 130, 112, 104, -58)
    leaf(p, mix(a, b, 0.4), 130, 108, 96, 52)
    pot(p)
    p.eyes(128, 204, 8, 17, "happy")


@draws("Helper")
def _(p, a, b):
    plinth(p, "#A8748C")
    heart = Path("M128 206C40 146 30 112 36 78C46 30 106 26 128 66C150 26 210 30 220 78C226 112 216 146 128 206Z")
    p.add(heart, a, 0.1)
    p.shine(72, 76, 20, 12)
    p.add(Path("M116 84L140 84L140 108L164 108L164 132L140 132L140 156L116 156L116 132L92 132L92 108L116 108Z"), WHITE, 0, 6, rim=False)


@draws("Storm")
def _(p, a, b):
    for x, y in ((64, 176), (104, 196), (146, 178), (186, 198)):
        p.add(Path("M0 -26C14 -4 18 6 18 16C18 36 -18 36 -18 16C-18 6 -14 -4 0 -26Z").move(x, y), "#58B4F0", 0.12)
    p.add(cloud_path(128, 92, 1.14), a, 0.1)
    p.eyes(124, 100, 11, 24, "angry").line(Path("M108 130Q124 118 140 130"), INK, 6)


@draws("Inferno")
def _(p, a, b):
    plinth(p, "#5B3B45")
    p.add(flame_path(70, 142, 0.56), "#FF8A2A", 0.1)
    p.add(flame_path(190, 142, 0.56), "#FF8A2A", 0.1)
    flame(p, a, b, y=112, k=1.0)
    p.eyes(128, 150, 13, 24, "angry")
    p.add(Path("M102 172Q128 182 154 172Q150 200 128 200Q106 200 102 172Z"), "#5A1420", 0, 5, rim=False)


@draws("Glacier")
def _(p, a, b):
    p.add(poly("128,14 162,70 186,58 236,206 196,236 60,236 20,202 66,84 92,96"), a, 0.12)
    p.flat(poly("128,22 156,72 140,92 124,78 104,98 98,92"), WHITE)
    p.flat(poly("186,68 206,122 188,132 172,112 164,76"), WHITE)
    p.flat(poly("66,96 86,106 74,140 56,130"), WHITE)
    p.eyes(122, 158, 13, 27, "closed")
    p.line(Path("M108 188Q122 196 136 188"), INK, 6)


@draws("Jackpot")
def _(p, a, b):
    p.rope(Path("M206 150L230 104L230 66"), STEEL, 10)
    p.add(ellipse(230, 58, 16), "#E5393F", 0.14)
    p.add(Path("M34 90C34 18 206 18 206 90L206 220Q120 240 34 220Z"), a, 0.08)
    p.add(box(48, 98, 144, 66, 10), "#FFF7E2", 0, rim=False)
    for x in (72, 120, 168):
        p.line(Path(f"M{x - 13} 116L{x + 13} 116L{x - 4} 150"), "#E5393F", 9)
    p.line(Path("M96 100L96 162M144 100L144 162"), INK, 5)
    p.add(star(120, 62, 26, 12), b, 0, 6, rim=False)
    p.add(box(70, 182, 100, 24, 8), b, 0.06, rim=False)


@draws("Nova")
def _(p, a, b):
    plinth(p, "#6E5490", GOLD)
    p.add(star(128, 110, 110, 56, 8, -90), a, 0.08)
    p.add(star(128, 110, 82, 44, 8, -67.5), "#FF6FC8", 0, 0, rim=False)
    p.add(ellipse(128, 110, 42), b, 0.08, rim=False)
    p.eyes(128, 106, 9, 16).smile(128, 122, 8, 5)


@draws("Hive")
def _(p, a, b):
    plinth(p, "#7B5530")
    for y, width in ((186, 62), (150, 78), (112, 76), (76, 60), (44, 36)):
        p.add(box(128 - width, y - 22, width * 2, 44, 22), a, 0.1)
    p.flat(Path("M104 206C98 160 158 160 152 206Z"), INK)
    p.flat(ellipse(120, 188, 7), WHITE).flat(ellipse(138, 188, 7), WHITE)
    p.add(ellipse(200, 70, 22, 17), "#FFD23E", 0)
    p.line(Path("M194 56L194 84M206 56L206 84"), INK, 6)
    p.add(ellipse(196, 48, 10, 16).turn(-20, 196, 48), WHITE, 0, 5)


@draws("Evens")
def _(p, a, b):
    plinth(p, "#566C94")
    for x in (76, 180):
        p.add(Path("M0 208L-36 208L-36 86C-36 34 36 34 36 86L36 208Z").move(x, 0), a, 0.14)
        p.flat(ellipse(x, 84, 13), WHITE).flat(ellipse(x, 130, 13), WHITE)
    p.rope(Path("M112 170L144 170"), STEEL, 14)


@draws("Odds")
def _(p, a, b):
    plinth(p, "#94565A")
    for x, y, k in ((60, 24, 0.84), (196, 24, 0.84), (128, 0, 1.16)):
        p.add(Path("M0 208L-34 208L-34 86C-34 34 34 34 34 86L34 208Z").scale(k, k, 0, 208).move(x, -y * 0.1), a, 0.14)
        p.flat(ellipse(x, 208 - 114 * k, 12 * k), WHITE)


@draws("Spy")
def _(p, a, b):
    plinth(p, "#5A6474")
    p.add(Path("M44 208C48 148 92 130 128 130C164 130 208 148 212 208Q128 226 44 208Z"), a, 0.1)
    p.add(ellipse(128, 112, 50, 46), "#F2C9A0", 0.1, rim=True)
    p.add(box(70, 94, 116, 32, 14), INK, 0, 0, rim=False)
    p.flat(ellipse(104, 110, 11), WHITE).flat(ellipse(152, 110, 11), WHITE).flat(ellipse(108, 110, 5), INK).flat(ellipse(156, 110, 5), INK)
    p.add(Path("M68 74L84 24Q128 38 172 24L188 74Z"), a, 0.12)
    p.add(ellipse(128, 78, 88, 17), a, 0.06)
    p.add(Path("M74 56L182 56L186 72Q128 84 70 72Z"), b, 0, 5, rim=False)


@draws("Volcano")
def _(p, a, b):
    p.add(ellipse(96, 40, 20), "#5C3A3A", 0.14)
    p.add(ellipse(172, 30, 15), "#5C3A3A", 0.14)
    p.add(Path("M84 98C90 60 112 78 116 46C142 62 134 80 152 72C172 78 170 94 172 98Z"), b, 0)
    p.add(Path("M86 92Q128 106 170 92L240 226Q128 250 16 226Z"), a, 0.12)
    p.flat(Path("M90 96Q128 108 166 96L176 118C164 124 164 156 150 156C138 156 142 130 128 130C112 130 118 186 102 186C88 186 96 130 78 122Z"), b)
    p.flat(ellipse(128, 93, 36, 9), "#FFE27A")


@draws("Tornado")
def _(p, a, b):
    plinth(p, "#6E8E88")
    for y, width, x in ((196, 22, 126), (170, 36, 136), (140, 52, 122), (106, 70, 132), (66, 90, 126)):
        p.add(ellipse(x, y, width, width * 0.3 + 7), a if y != 140 else mix(a, WHITE, 0.2), 0.08)
        p.line(Path(f"M{x - width * 0.6} {y - 4}Q{x} {y + 8} {x + width * 0.5} {y - 2}"), WHITE, 6, 0.8)
    p.eyes(126, 106, 10, 20)


@draws("Grim")
def _(p, a, b):
    plinth(p, "#4C485E")
    skull(p, 128, 118, 0.98, "#EFE9F5", b)


@draws("Sparky")
def _(p, a, b):
    plinth(p, "#4E4A8E")
    p.add(box(66, 64, 124, 144, 18), b, 0.1)
    p.add(box(100, 40, 56, 28, 8), STEEL, 0.1)
    p.add(bolt_path(128, 138, 0.5), a, 0, 6, rim=False)
    p.shine(84, 92, 8, 18, 10)


@draws("Thunderhead")
def _(p, a, b):
    p.add(bolt_path(84, 176, 0.5), b, 0.1)
    p.add(bolt_path(164, 168, 0.62), b, 0.1)
    p.add(cloud_path(128, 84, 1.2), a, 0.1)
    p.eyes(124, 92, 12, 26, "angry", b)
    p.line(Path("M100 126L112 118L124 126L136 118L148 126"), b, 6)


@draws("Wildcard")
def _(p, a, b):
    plinth(p, "#6B5590")
    card(p, "#FDF8EC", 128, 116, 0.98, 8)
    p.add(Path("M70 116C60 78 82 56 104 84C108 44 150 44 154 84C176 56 198 78 186 116Q128 136 70 116Z"), a, 0)
    p.flat(Path("M104 84C108 44 150 44 154 84L150 122Q128 126 106 122Z"), "#F2476A")
    for x, y in ((74, 78), (128, 46), (184, 78)):
        p.add(ellipse(x, y, 11), b, 0, 5)
    p.add(ellipse(128, 146, 34, 30), "#F7D2A8", 0.08, 6, rim=False)
    p.eyes(128, 142, 7, 13, "happy").smile(128, 154, 11, 7)


@draws("Present")
def _(p, a, b):
    plinth(p, "#7E8B83")
    p.add(Path("M128 66C96 12 38 36 60 68Q92 84 128 70Z"), b, 0.1)
    p.add(Path("M128 66C160 12 218 36 196 68Q164 84 128 70Z"), b, 0.3)
    p.add(box(54, 104, 148, 106, 10), a, 0.12)
    p.add(box(42, 70, 172, 44, 10), a, 0.1)
    p.add(box(112, 70, 32, 140, 2), b, 0, 6, rim=False)


@draws("Snap")
def _(p, a, b):
    plinth(p, "#5B4A78")
    p.add(Path("M92 214L84 168C52 150 40 118 58 104C70 96 84 108 96 122L98 66C98 44 126 44 126 66L130 100C130 84 156 80 160 100"
               "C172 88 194 98 190 118L184 160Q182 176 172 184L172 214Q128 224 92 214Z"), WHITE, 0.12, dark=0.14)
    p.rope(Path("M112 60L150 30"), WHITE, 20)
    p.line(Path("M130 102L130 128M160 104L158 130"), INK, 6)
    p.add(box(82, 186, 100, 30, 10), a, 0.1)
    for x, y, r in ((190, 34, 24), (222, 74, 15), (204, 4, 11)):
        p.add(star(x, y, r, r * 0.4, 4), b, 0, 6)


@draws("Saver")
def _(p, a, b):
    coin(p, 132, 50, 30)
    for x in (84, 172):
        p.add(box(x - 15, 186, 30, 42, 8), shade(a, 0.15), 0)
    p.add(Path("M178 92L206 58L210 104Z"), a, 0.1)
    p.add(ellipse(126, 144, 94, 68), a, 0.12)
    p.line(Path("M104 88L152 88"), INK, 10)
    p.add(ellipse(206, 150, 24, 29), mix(a, WHITE, 0.35), 0.08)
    p.flat(ellipse(200, 150, 5, 8), INK).flat(ellipse(214, 150, 5, 8), INK)
    p.flat(ellipse(164, 124, 10, 12), INK).flat(ellipse(161, 120, 4), WHITE)
    p.rope(Path("M34 136C10 132 18 108 32 116"), a, 9)
    p.shine(80, 112, 18, 9)


@draws("Stacker")
def _(p, a, b):
    plinth(p, "#6A8792")
    for x, y, width, colour in ((128, 184, 78, a), (120, 136, 66, b), (136, 90, 54, "#FFD04A"), (126, 48, 40, "#9B6BE0")):
        p.add(box(x - width, y - 23, width * 2, 46, 9), colour, 0.08)
        for i in (-1, 1):
            p.add(box(x + i * width * 0.5 - 13, y - 34, 26, 14, 4), mix(colour, WHITE, 0.25), 0, 5, rim=y == 48)


@draws("Delayed")
def _(p, a, b):
    p.add(Path("M70 40C70 92 112 102 112 128C112 154 70 164 70 216L186 216C186 164 144 154 144 128C144 102 186 92 186 40Z"), "#DDF1FA", 0.1)
    p.flat(Path("M86 74Q128 84 170 74C164 96 138 106 132 122L124 122C118 106 92 96 86 74Z"), "#F4B43E")
    p.flat(Path("M78 212C82 184 114 172 128 158C142 172 174 184 178 212Z"), "#F4B43E")
    p.line(Path("M128 120L128 164"), "#F4B43E", 6)
    p.add(box(50, 18, 156, 32, 10), a, 0.08)
    p.add(box(50, 206, 156, 32, 10), a, 0.08)


@draws("Gatling")
def _(p, a, b):
    plinth(p, "#6A6F5E", rx=84)
    p.add(Path("M100 208L116 150L186 150L202 208Z"), IRON, 0.12)
    p.add(box(104, 44, 128, 120, 30), a, 0.12)
    for y in (62, 104, 146):
        p.add(box(8, y - 19, 130, 38, 8), STEEL, 0.06)
    p.add(box(26, 34, 30, 140, 10), IRON, 0.1)
    p.add(box(92, 30, 32, 148, 10), IRON, 0.1)
    p.add(star(178, 104, 36, 16), b, 0, 6, rim=False)


@draws("Sniper")
def _(p, a, b):
    p.add(ellipse(128, 124, 106), a, 0.08)
    p.add(ellipse(128, 124, 80), "#DFF3EA", 0.05, rim=False)
    p.line(Path("M128 30L128 92M128 156L128 218M34 124L96 124M160 124L222 124"), INK, 10)
    p.add(ellipse(128, 124, 15), b, 0, 6, rim=False)
    p.line(Path("M78 84Q92 64 114 58"), WHITE, 9, 0.9)


@draws("Virus")
def _(p, a, b):
    plinth(p, "#61527A")
    for i in range(9):
        p.rope(Path("M128 70L128 28").turn(i * 40, 128, 116), a, 10)
        p.add(ellipse(128, 24, 12).turn(i * 40, 128, 116), b, 0, 6)
    p.add(ellipse(128, 116, 66), a, 0.12)
    p.eyes(128, 104, 13, 22, "angry")
    p.add(Path("M98 128Q128 140 158 128Q150 156 128 156Q106 156 98 128Z"), "#40204A", 0, 5, rim=False)
    p.flat(poly("110,134 122,136 116,146"), WHITE).flat(poly("146,134 134,136 140,146"), WHITE)


@draws("Beam")
def _(p, a, b):
    p.add(poly("104,18 152,18 146,126 110,126"), a, 0)
    p.flat(poly("120,18 136,18 133,126 123,126"), WHITE)
    plinth(p, "#7A5866")
    p.add(Path("M62 210L82 138L174 138L194 210Q128 226 62 210Z"), IRON, 0.12)
    p.add(ellipse(128, 134, 50, 20), STEEL, 0.06)
    p.add(ellipse(128, 130, 28, 13), b, 0, 6, rim=False)
    p.line(Path("M72 40L90 56M184 40L166 56M62 84L84 88M194 84L172 88"), a, 8)


@draws("Gravity")
def _(p, a, b):
    plinth(p, "#4E4880")
    p.add(ellipse(128, 112, 104, 34).turn(-24, 128, 112), b, 0.06)
    p.add(ellipse(128, 112, 74, 20).turn(-24, 128, 112), a, 0, 6, rim=False)
    p.add(ellipse(128, 112, 56), "#17112E", 0, 7)
    p.line(spiral(128, 112, 44, 1.7), "#8E79F2", 7)
    p.add(ellipse(54, 64, 14), "#FFB84D", 0.14)
    p.add(ellipse(206, 158, 11), "#FF6B8B", 0.14)


@draws("Conductor")
def _(p, a, b):
    p.rope(Path("M186 124L222 66"), "#2F3550", 22)
    p.rope(Path("M212 84L240 20"), WHITE, 8)
    p.add(Path("M58 222C26 190 34 122 56 96C56 10 186 10 186 96C212 126 218 190 190 222Q124 240 58 222Z"), "#2F3550", 0.1)
    p.add(Path("M88 214C62 190 70 142 88 126C62 108 74 62 100 72Q121 84 142 72C168 62 180 108 154 126C174 142 180 190 158 214Q122 226 88 214Z"), WHITE, 0.08, 0, dark=0.14, rim=False)
    p.eyes(121, 92, 9, 24)
    p.add(poly("106,106 136,106 121,126"), "#FFB52E", 0.1, 6, rim=False)
    p.add(poly("86,136 86,164 121,150 156,164 156,136 121,150"), a, 0, 6, rim=False)
    for x in (84, 158):
        p.add(ellipse(x, 226, 27, 13), "#FFB52E", 0.05)
    for path in ("M222 34L196 24L204 8L178 4", "M236 50L250 70L238 82L252 100"):
        p.rope(Path(path), b, 8, 6)


@draws("Hurricane")
def _(p, a, b):
    arm = Path("M128 124C160 60 216 70 236 122C208 96 178 112 176 140Z")
    for i in range(4):
        p.add(arm.turn(i * 90, 128, 128), a if i % 2 else mix(a, b, 0.5), 0.1)
    p.add(ellipse(128, 128, 58), b, 0.08)
    p.add(ellipse(128, 128, 34), a, 0, 6, rim=False)
    p.flat(ellipse(128, 128, 16), WHITE).flat(ellipse(128, 128, 8), INK)


@draws("Claymore")
def _(p, a, b):
    plinth(p, "#68705A")
    for x, turn in ((84, -16), (172, 16)):
        p.rope(Path(f"M{x} 170L{x + turn} 212"), IRON, 10)
    p.add(Path("M28 92Q128 42 228 92L216 178Q128 138 40 178Z"), a, 0.1)
    p.line(Path("M56 112Q128 78 200 112M52 142Q128 108 204 142"), shade(a, 0.35), 8)
    p.add(ellipse(128, 110, 17), b, 0.1, 6, rim=False)
    p.rope(Path("M128 60L128 28"), STEEL, 8)
    p.add(ellipse(128, 24, 11), b, 0)


@draws("Missile")
def _(p, a, b):
    plinth(p, "#6E6778")
    rocket(p, b, a, 128, 104, 0.82, 0)


@draws("Orbit")
def _(p, a, b):
    plinth(p, "#4B5C8C")
    for turn in (0, 60, 120):
        p.rope(ellipse(128, 112, 98, 34).turn(turn, 128, 112), b if turn else a, 9)
    p.add(ellipse(128, 112, 32), "#FF7A59", 0.14)
    p.shine(117, 101, 8)
    for x, y in ((30, 112), (176, 28), (178, 196)):
        p.add(ellipse(x, y, 15), WHITE, 0.14)


@draws("Misfire")
def _(p, a, b):
    p.add(star(50, 58, 44, 20, 9, 0), "#FFD04A", 0)
    barrel(p, IRON, 156, 166, 76, 118, -52)
    p.add(Path("M92 222L120 150L214 150L230 222Z"), a, 0.1)
    wheel(p, 120, 206, 32)
    wheel(p, 204, 206, 32)
    p.line(Path("M34 34L18 20M74 28L84 10M28 82L8 92"), b, 8)
