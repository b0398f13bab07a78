"""Cards 50 to 99, each composed by hand. a is the card's base colour, b its highlight."""
from .kit import INK, WHITE, Path, box, ellipse, gallery, mix, poly, shade, star
from .parts import (GOLD, IRON, STEEL, STONE, WOOD, bolt_path, cat_head, cloud_path, coin, flame, flame_path, leaf, plinth, pot, rocket,
                    skull, wheel)

DRAW, draws = gallery()


@draws("Molotov")
def _(p, a, b):
    plinth(p, "#7A5A48")
    flame(p, b, "#FFE27A", 150, 62, 0.42)
    p.add(Path("M104 84L152 84L152 112C190 130 190 150 190 208Q128 224 66 208C66 150 66 130 104 112Z"), a, 0.14)
    p.add(box(98, 74, 60, 22, 8), "#F3E7D0", 0.08)
    p.add(box(68, 146, 120, 40, 4), "#F3E7D0", 0.05, rim=False)
    p.add(flame_path(128, 166, 0.14), b, 0, 4, rim=False)
    p.shine(88, 138, 6, 12, 15)


@draws("Halt")
def _(p, a, b):
    plinth(p, "#7D7488")
    p.add(box(118, 120, 20, 90, 4), STEEL, 0.2)
    p.add(poly("90,12 166,12 220,66 220,122 166,176 90,176 36,122 36,66"), WHITE, 0)
    p.add(poly("95,24 161,24 208,71 208,117 161,164 95,164 48,117 48,71"), a, 0.08, 0, rim=False)
    p.flat(Path("M92 148L80 100C74 88 88 82 94 94L98 102L98 56C98 44 112 44 112 56L112 88L116 48C116 36 130 36 130 48L130 88L135 54"
                "C137 42 150 44 149 56L146 94L154 74C160 62 172 68 168 80L156 130L150 150Q120 158 92 148Z"), WHITE)


@draws("Quicksand")
def _(p, a, b):
    p.add(ellipse(128, 176, 114, 60), a, 0.06)
    p.add(ellipse(128, 168, 84, 38), shade(a, 0.12), 0, 5, rim=False)
    p.line(ellipse(128, 164, 56, 22), shade(a, 0.35), 6)
    p.add(Path("M92 164L92 104C92 56 164 56 164 104L164 164Q128 184 92 164Z"), "#7BC96F", 0.14)
    p.eyes(128, 112, 11, 18, "sad")
    p.line(Path("M116 142Q128 132 140 142"), INK, 6)
    p.rope(Path("M98 126C70 116 62 94 60 70"), "#7BC96F", 13)
    p.rope(Path("M158 126C186 116 194 94 196 70"), "#7BC96F", 13)
    p.flat(Path("M86 166Q128 188 170 166Q166 192 128 192Q90 192 86 166Z"), mix(a, WHITE, 0.2))


@draws("Barbed")
def _(p, a, b):
    plinth(p, "#8C7F6E")
    for x in (52, 204):
        p.add(box(x - 15, 52, 30, 160, 8), WOOD, 0.16)
        p.add(poly(f"{x - 15},56 {x},26 {x + 15},56"), mix(WOOD, WHITE, 0.25), 0.1)
    for y in (90, 136, 182):
        p.rope(Path(f"M36 {y}Q128 {y + 18} 220 {y}"), STEEL, 8, 6)
        for x in (92, 128, 164):
            p.add(star(x, y + 8, 22, 6, 4, -60), STEEL, 0, 5)


@draws("Nuke")
def _(p, a, b):
    plinth(p, "#5A5560")
    p.add(Path("M88 58L64 22L192 22L168 58Z"), IRON, 0.1)
    p.add(Path("M128 212C62 184 58 92 96 46L160 46C198 92 194 184 128 212Z"), a, 0.12)
    p.add(ellipse(128, 120, 42), b, 0, 6, rim=False)
    for i in range(3):
        p.flat(Path("M128 120L108 86Q128 74 148 86Z").turn(i * 120, 128, 120), a)
    p.flat(ellipse(128, 120, 12), b).flat(ellipse(128, 120, 7), a)


@draws("Wolf")
def _(p, a, b):
    p.add(Path("M46 20L96 62Q128 52 160 62L210 20L222 118L240 150L206 164L184 204L128 240L72 204L50 164L16 150L34 118Z"), a, 0.1)
    p.flat(poly("58,44 84,68 56,94"), "#3D4560").flat(poly("198,44 172,68 200,94"), "#3D4560")
    p.flat(Path("M128 130C160 130 200 122 206 148L180 196L128 230L76 196L50 148C56 122 96 130 128 130Z"), b)
    p.add(Path("M108 176Q128 166 148 176L128 200Z"), INK, 0, 4, rim=False)
    p.line(Path("M128 198L128 212"), INK, 6)
    for side in (-1, 1):
        p.flat(poly(f"{128 + side * 20},128 {128 + side * 60},102 {128 + side * 52},132"), "#FFD23E")
        p.line(Path(f"M{128 + side * 18} {122}L{128 + side * 64} 94"), INK, 8)
        p.flat(ellipse(128 + side * 42, 121, 6), INK)


@draws("Ninja")
def _(p, a, b):
    plinth(p, "#5B5F70")
    p.rope(Path("M186 78C214 60 222 84 240 66M186 86C212 88 220 108 238 104"), b, 11)
    p.add(ellipse(124, 118, 84, 86), a, 0.12)
    p.add(Path("M44 92Q124 70 204 92L206 116Q124 98 42 116Z"), b, 0.05, 6, rim=False)
    p.add(Path("M58 122Q124 106 190 122Q194 154 176 160Q124 148 72 160Q54 154 58 122Z"), "#F7D2A8", 0, 6, rim=False)
    p.eyes(124, 138, 11, 28, "angry")


@draws("Tide")
def _(p, a, b):
    p.add(Path("M14 222C20 110 78 26 160 30C214 34 242 78 232 112C224 140 190 142 184 118C198 114 196 94 176 92C144 90 132 124 150 156C166 182 202 196 242 196L242 222Q128 246 14 222Z"), a, 0.08)
    p.flat(Path("M36 216C44 138 82 70 138 58C96 96 92 164 150 216Z"), mix(a, WHITE, 0.35))
    p.line(Path("M184 118C190 142 224 140 232 112C242 78 214 34 160 30"), b, 11)
    for x, y, r in ((226, 52, 10), (206, 26, 8), (244, 84, 6)):
        p.add(ellipse(x, y, r), b, 0, 5)


@draws("Conjurer")
def _(p, a, b):
    plinth(p, "#5E5480")
    p.add(ellipse(128, 106, 84), b, 0.1)
    p.add(Path("M92 142L92 104C86 70 100 72 108 84Q128 76 148 84C156 72 170 70 164 104L164 142Q128 158 92 142Z"), a, 0.1, 6, rim=False)
    p.eyes(128, 112, 9, 15).smile(128, 130, 9, 6)
    p.shine(80, 66, 18, 9)
    p.add(Path("M60 166L196 166L214 212Q128 230 42 212Z"), GOLD, 0.1)
    for x in (92, 128, 164):
        p.flat(ellipse(x, 194, 8), a)


@draws("Catapult")
def _(p, a, b):
    p.rope(Path("M196 190L76 66"), a, 16)
    p.add(ellipse(66, 54, 38), STONE, 0.14)
    p.add(Path("M28 72Q60 104 104 70L98 104Q62 122 34 100Z"), mix(a, WHITE, 0.1), 0.1)
    p.add(poly("150,74 178,74 216,196 184,196 164,116 140,196 110,196"), a, 0.12)
    p.add(box(44, 176, 184, 30, 8), mix(a, WHITE, 0.15), 0.06)
    wheel(p, 80, 212, 27)
    wheel(p, 194, 212, 27)


@draws("Transform")
def _(p, a, b):
    plinth(p, "#4E7F86")
    p.rope(Path("M68 204L178 64"), WOOD, 15)
    p.add(star(184, 62, 56, 26, 5, -70), b, 0.08)
    p.add(Path("M34 92C30 52 92 40 108 74L100 84C84 62 56 70 60 92L76 92L46 130L18 92Z"), a, 0.08)
    p.add(Path("M226 142C228 186 166 194 152 160L162 152C176 172 202 166 200 142L184 142L214 106L240 142Z"), a, 0.08)


@draws("Moonlight")
def _(p, a, b):
    plinth(p, "#4E5A92")
    p.add(Path("M150 20C84 16 36 64 40 122C44 176 96 212 150 202C186 196 208 170 214 142C170 166 120 140 118 92C117 60 132 36 150 20Z"), b, 0.06)
    p.eyes(82, 118, 9, 14, "closed").smile(84, 140, 8, 5)
    p.add(star(184, 62, 24, 11), GOLD, 0, 6)
    p.add(star(212, 106, 14, 6), GOLD, 0, 5)


@draws("Lucky Sprout")
def _(p, a, b):
    p.rope(Path("M128 180C126 150 126 130 128 106"), "#4E9A3C", 12)
    clover = Path("M128 102C92 100 76 62 96 46C112 34 128 50 128 62C128 50 144 34 160 46C180 62 164 100 128 102Z")
    for turn in (0, 90, 270):
        p.add(clover.turn(turn, 128, 104).scale(0.96, 0.96, 128, 104), a, 0.1)
    pot(p, b)
    p.add(box(108, 190, 40, 36, 8), WHITE, 0.06, 5, rim=False)
    p.flat(ellipse(119, 200, 5), INK).flat(ellipse(137, 216, 5), INK).flat(ellipse(128, 208, 5), INK)


@draws("Cultist")
def _(p, a, b):
    plinth(p, "#63414E")
    p.add(Path("M128 14C82 22 60 76 48 208Q128 230 208 208C196 76 174 22 128 14Z"), a, 0.12)
    p.flat(Path("M128 52C98 58 88 96 94 126Q128 142 162 126C168 96 158 58 128 52Z"), INK)
    p.flat(ellipse(114, 102, 8, 11), b).flat(ellipse(142, 102, 8, 11), b)
    p.add(box(114, 160, 28, 46, 6), "#FFF4DC", 0.12, 6, rim=False)
    p.add(flame_path(128, 146, 0.19), "#FF9A2E", 0, 6, rim=False)


@draws("Focus")
def _(p, a, b):
    p.rope(Path("M168 160L214 218"), WOOD, 22)
    p.add(ellipse(112, 102, 92), GOLD, 0.08)
    p.add(ellipse(112, 102, 68), mix(a, WHITE, 0.55), 0.06, rim=False)
    p.add(star(112, 102, 44, 20, 4, -90), a, 0, 6, rim=False)
    p.line(Path("M66 84Q78 58 104 50"), WHITE, 10)


@draws("Forge")
def _(p, a, b):
    plinth(p, "#6A5A60")
    p.add(Path("M20 96L66 96L66 84L216 84Q224 122 172 130L166 160L196 208L66 208L96 160L90 134Q40 134 20 96Z"), IRON, 0.1)
    p.add(box(96, 56, 96, 28, 8), "#FF7A2F", 0, 7)
    p.flat(box(104, 62, 60, 9, 4), "#FFE27A")
    for x, y in ((80, 40), (216, 44), (148, 20), (60, 62)):
        p.add(star(x, y, 15, 5, 4, -90), b, 0, 5)


@draws("Amp")
def _(p, a, b):
    plinth(p, "#5F4A6C")
    p.add(box(46, 24, 164, 186, 18), a, 0.1)
    p.add(ellipse(128, 142, 54), INK, 0, rim=False)
    p.add(ellipse(128, 142, 38), b, 0.1, 5, rim=False)
    p.flat(ellipse(128, 142, 15), INK)
    p.add(ellipse(128, 58, 22), INK, 0, 6, rim=False).flat(ellipse(128, 58, 11), b)
    for x in (72, 184):
        p.add(ellipse(x, 52, 10), GOLD, 0, 5, rim=False)
    p.line(Path("M20 92Q6 128 20 164M236 92Q250 128 236 164"), b, 10)


@draws("Loner")
def _(p, a, b):
    plinth(p, "#5D6479")
    p.add(Path("M46 206L46 106C46 4 210 4 210 106L210 206L184 186L156 208L128 186L100 208L72 186Z"), mix(a, WHITE, 0.55), 0.12)
    p.eyes(128, 102, 14, 29, "sad")
    p.line(Path("M112 144Q128 132 144 144"), INK, 7)
    p.flat(Path("M176 122C184 134 184 146 176 146C168 146 168 134 176 122Z"), "#58B4F0")


@draws("Starscale")
def _(p, a, b):
    p.add(Path("M22 30C92 60 134 82 166 112L112 168C82 134 60 92 22 30Z"), "#5B7BFF", 0)
    p.flat(Path("M58 62C102 86 130 104 150 124L124 152C102 130 84 106 58 62Z"), "#AFC4FF")
    p.add(Path("M96 16C134 54 160 78 184 100L160 120C136 90 116 60 96 16Z"), "#7D95FF", 0)
    p.add(Path("M18 106C52 140 76 160 100 184L122 158C90 134 62 118 18 106Z"), "#7D95FF", 0)
    p.add(star(164, 164, 80, 38, 5, -100), b, 0.06)
    p.eyes(164, 160, 10, 18, "angry").smile(164, 180, 9, 5)


@draws("Ballista")
def _(p, a, b):
    plinth(p, "#74675C")
    p.add(box(112, 70, 32, 146, 8), a, 0.14)
    p.rope(Path("M24 130C46 70 92 52 128 52C164 52 210 70 232 130"), mix(a, WHITE, 0.2), 17)
    p.rope(Path("M26 130L128 164L230 130"), "#F4EFE2", 5, 5)
    p.rope(Path("M128 164L128 44"), STEEL, 9)
    p.add(poly("128,4 158,56 128,46 98,56"), b, 0.2)


@draws("Sword")
def _(p, a, b):
    plinth(p, "#7C8496", GOLD)
    p.add(poly("104,98 152,98 152,178 128,214 104,178"), "#E9F1F9", 0)
    p.flat(poly("128,98 152,98 152,178 128,210"), a)
    p.add(Path("M44 72Q128 98 212 72L216 98Q128 126 40 98Z"), b, 0.08)
    p.add(box(114, 26, 28, 54, 6), "#A23B4A", 0.12)
    p.add(ellipse(128, 24, 18), b, 0.1)
    p.add(ellipse(128, 98, 13), "#4AA8F0", 0.1, 5, rim=False)
    for side in (0, 1):
        wing = Path("M98 120C62 104 28 120 14 150C34 146 40 150 36 164C54 154 62 158 58 174C76 164 92 156 98 146Z")
        p.add(wing.flip() if side else wing, WHITE, 0.08)


@draws("Bullseye")
def _(p, a, b):
    plinth(p, "#82606A")
    for r, colour in ((96, a), (72, b), (48, a), (23, b)):
        p.add(ellipse(120, 112, r), colour, 0.05 if r == 96 else 0, 6, rim=r == 96)
    p.rope(Path("M122 110L206 32"), WOOD, 9)
    p.add(poly("196,24 204,2 234,14 246,42 226,50 212,42"), "#FFC93C", 0)


@draws("Mirror")
def _(p, a, b):
    plinth(p, "#71809A", GOLD)
    p.add(ellipse(128, 106, 82, 96), GOLD, 0.08)
    p.add(ellipse(128, 106, 61, 75), mix(a, WHITE, 0.25), 0, rim=False)
    p.flat(Path("M92 134L140 48L160 56L102 160Z"), WHITE, 0.85)
    p.flat(Path("M126 170L172 84L180 100L142 172Z"), WHITE, 0.85)
    p.add(star(128, 12, 18, 8), a, 0, 6)


@draws("Swamp")
def _(p, a, b):
    p.add(ellipse(128, 190, 112, 46), a, 0.06)
    p.add(ellipse(76, 84, 31), b, 0.1)
    p.add(ellipse(180, 84, 31), b, 0.1)
    p.add(Path("M28 158C28 70 228 70 228 158C228 210 28 210 28 158Z"), mix(a, b, 0.55), 0.1)
    for x in (76, 180):
        p.add(ellipse(x, 80, 19), WHITE, 0, 5, rim=False)
        p.flat(ellipse(x + 2, 84, 9, 11), INK)
    p.line(Path("M54 146Q128 190 202 146"), INK, 8)
    p.flat(ellipse(112, 122, 5), INK).flat(ellipse(144, 122, 5), INK)
    for x, y, r in ((40, 208, 11), (208, 212, 14), (126, 222, 9)):
        p.add(ellipse(x, y, r), b, 0, 5, rim=False)


@draws("Peer Pressure")
def _(p, a, b):
    plinth(p, "#8A8560")
    for x, y, colour, r in ((64, 92, b, 44), (192, 92, b, 44), (128, 64, b, 46)):
        p.add(Path(f"M{x - r} 206L{x - r} {y}C{x - r} {y - r * 1.3} {x + r} {y - r * 1.3} {x + r} {y}L{x + r} 206Z"), colour, 0.14)
        p.eyes(x, y - 4, 9, 14)
    p.add(Path("M86 212L86 154C86 104 170 104 170 154L170 212Q128 222 86 212Z"), a, 0.14)
    p.eyes(128, 152, 10, 17, "sad")
    p.line(Path("M116 176L140 176"), INK, 6)


@draws("Banker")
def _(p, a, b):
    p.add(box(22, 196, 212, 38, 8), STONE, 0.06)
    p.add(box(42, 94, 172, 110, 4), a, 0.05)
    for x in (64, 108, 148, 192):
        p.add(box(x - 13, 98, 26, 102, 4), "#F4EFE2", 0.2, 6, rim=False)
    p.add(poly("128,14 240,74 240,100 16,100 16,74"), mix(a, WHITE, 0.2), 0.08)
    coin(p, 128, 66, 25, GOLD, None)


@draws("Bully")
def _(p, a, b):
    plinth(p, "#7F5F5A")
    p.add(Path("M84 212L84 164L172 164L172 212Q128 224 84 212Z"), "#3F7AD8", 0.12)
    p.add(Path("M44 74C44 40 84 26 100 44C112 24 142 26 150 44C168 32 194 42 194 70C216 76 218 112 200 126C198 170 168 182 128 182C82 182 48 166 44 122C28 110 30 82 44 74Z"), b, 0.1)
    p.line(Path("M98 52L98 86M146 52L146 86"), INK, 8)
    p.eyes(122, 118, 12, 26, "angry")
    p.line(Path("M96 154Q122 138 150 154"), INK, 7)


@draws("Dojo")
def _(p, a, b):
    plinth(p, "#7D6258")
    p.add(box(66, 124, 124, 86, 4), b, 0.1)
    p.add(Path("M104 210L104 158Q128 136 152 158L152 210Z"), "#5B3A34", 0, 6, rim=False)
    p.add(Path("M14 126C50 120 62 108 70 88L186 88C194 108 206 120 242 126L232 144L24 144Z"), a, 0.08)
    p.add(box(88, 60, 80, 30, 4), b, 0.1)
    p.add(Path("M48 62C76 58 92 44 98 24L158 24C164 44 180 58 208 62L200 76L56 76Z"), a, 0.08)
    p.add(ellipse(128, 18, 11), GOLD, 0)


@draws("Sigil")
def _(p, a, b):
    p.add(ellipse(128, 128, 108), a, 0.06)
    p.line(ellipse(128, 128, 86), b, 8)
    p.line(star(128, 128, 84, 84, 3, -90), b, 8)
    p.line(star(128, 128, 84, 84, 3, 90), b, 8)
    p.add(Path("M82 128Q128 84 174 128Q128 172 82 128Z"), WHITE, 0, 6, rim=False)
    p.flat(ellipse(128, 128, 19), a).flat(ellipse(128, 128, 9), INK).flat(ellipse(121, 121, 5), WHITE)


@draws("Math")
def _(p, a, b):
    plinth(p, "#586C74")
    p.add(box(46, 14, 164, 196, 20), a, 0.08)
    p.add(box(66, 34, 124, 44, 8), b, 0.05, 6, rim=False)
    p.line(Path("M160 46L172 46L172 68M140 46L152 46L152 56L140 56L140 68L152 68"), INK, 6)
    signs = ("M-14 0L14 0M0 -14L0 14", "M-14 0L14 0", "M-11 -11L11 11M-11 11L11 -11", "M-14 0L14 0M0 -13L0 -12M0 12L0 13")
    for i, sign in enumerate(signs):
        x, y = 96 + i % 2 * 64, 112 + i // 2 * 58
        p.add(box(x - 26, y - 22, 52, 46, 10), ("#FF8A5C", "#FFD04A", "#6DC7F2", "#F27BA5")[i], 0.08, 6, rim=False)
        p.line(Path(sign).move(x, y), INK, 8)


@draws("Rewind")
def _(p, a, b):
    plinth(p, "#5A5590")
    p.add(ellipse(128, 112, 96), a, 0.06)
    p.add(ellipse(128, 112, 72), b, 0.05, rim=False)
    p.add(poly("122,68 122,156 70,112"), a, 0, 7, rim=False)
    p.add(poly("178,68 178,156 126,112"), a, 0, 7, rim=False)


@draws("Sapling")
def _(p, a, b):
    p.rope(Path("M126 180C124 140 132 110 122 78"), a, 14)
    leaf(p, b, 124, 92, 62, 8)
    leaf(p, b, 126, 120, 68, 66)
    leaf(p, "#C9A24E", 126, 132, 60, -68)
    pot(p, "#B9AFC4")
    p.line(Path("M112 178L122 194L110 206L124 222M122 194L140 202"), INK, 7)


@draws("Flower")
def _(p, a, b):
    p.rope(Path("M128 240C124 210 132 190 128 160"), "#4E9A3C", 13)
    leaf(p, "#6DBE57", 130, 226, 64, 62)
    leaf(p, "#6DBE57", 126, 230, 60, -64)
    for i in range(7):
        p.add(ellipse(128, 44, 27, 38).turn(i * 360 / 7, 128, 100), a, 0.1)
    p.add(ellipse(128, 100, 39), b, 0.1, rim=False)
    p.eyes(128, 96, 8, 15, "happy").smile(128, 110, 9, 6)


@draws("Pinata")
def _(p, a, b):
    colours = ("#FF5FA2", "#FFD04A", "#4DE1C1", "#5AA8FF")
    body = Path("M70 206L62 132L54 96L36 90Q16 84 26 64L58 42L64 14L80 38Q100 44 104 84L104 104L182 104Q214 106 212 146L214 206L180 206L176 164L108 164L104 206Z")
    p.add(body, colours[0], 0)
    p.flat(poly("57,88 104,84 104,104 182,104 200,110 206,122 62,122"), colours[1])
    p.flat(poly("62,122 206,122 210,144 64,148"), colours[2])
    p.flat(poly("64,148 210,144 212,170 178,172 176,164 108,164 106,178 68,178"), colours[3])
    p.line(body, INK, 7)
    p.eyes(62, 66, 7, 9)
    p.rope(Path("M210 118C240 116 236 150 244 170"), colours[1], 11)
    for x, y, colour in ((146, 44, b), (182, 66, "#FFD04A"), (212, 36, a), (128, 68, "#5AA8FF")):
        p.add(star(x, y, 14, 6), colour, 0, 5)


@draws("Tri-Missile")
def _(p, a, b):
    plinth(p, "#56697C")
    rocket(p, "#F2F2F2", a, 60, 116, 0.55, -16, fire=False)
    rocket(p, "#F2F2F2", a, 196, 116, 0.55, 16, fire=False)
    rocket(p, "#F2F2F2", b, 128, 98, 0.68, 0, fire=False)
    p.add(Path("M36 168L220 168L204 212Q128 228 52 212Z"), IRON, 0.1)
    for x in (78, 128, 178):
        p.flat(ellipse(x, 193, 8), GOLD)


@draws("Leyline")
def _(p, a, b):
    p.add(Path("M98 170C104 110 70 104 62 66C56 34 88 20 104 40C110 10 148 10 154 40C170 20 202 34 194 66C186 104 152 110 158 170Z"), b, 0.1)
    p.flat(Path("M118 170C124 120 104 100 106 70C120 60 138 60 150 72C152 100 134 120 138 170Z"), WHITE)
    for x, y in ((30, 72), (226, 72), (44, 32), (212, 30)):
        p.add(ellipse(x, y, 10), b, 0, 6)
    p.add(Path("M14 210C22 160 62 176 84 162Q128 148 172 162C194 176 234 160 242 210Q128 248 14 210Z"), "#6E7F8C", 0.08)
    p.line(Path("M44 206L84 196L104 214L150 200L178 214L214 202"), a, 9)


@draws("Exhaust")
def _(p, a, b):
    plinth(p, "#6A6474")
    for x, y, k in ((66, 62, 0.52), (184, 46, 0.56), (122, 36, 0.66)):
        p.add(cloud_path(x, y, k), mix(a, WHITE, 0.45), 0.1)
    for x in (86, 170):
        p.add(Path(f"M{x - 26} 92L{x + 26} 92L{x + 20} 208Q{x} 216 {x - 20} 208Z"), IRON, 0.2)
        p.add(ellipse(x, 92, 32, 13), STEEL, 0.05)
        p.flat(ellipse(x, 92, 20, 7), INK)
    p.add(box(96, 146, 64, 40, 8), b, 0.08)


@draws("Wild Hurricane")
def _(p, a, b):
    for i in range(6):
        p.add(Path("M128 108C140 40 190 14 236 34C204 44 178 74 172 124Z").turn(i * 60, 128, 128).scale(0.98), b if i % 2 else a, 0.08)
    p.add(ellipse(128, 128, 56), "#2F2458", 0.1)
    p.eyes(128, 118, 13, 23, "angry", WHITE)
    p.line(Path("M98 148L110 138L122 150L134 138L146 150L158 140"), b, 7)


@draws("Bruiser")
def _(p, a, b):
    plinth(p, "#7A5A58")
    p.add(Path("M84 212L76 152L180 152L172 212Q128 224 84 212Z"), "#F4EFE2", 0.1)
    p.add(Path("M50 92C50 60 62 52 78 56C78 30 108 26 116 42C128 22 156 28 160 46C180 36 204 50 200 82L202 124C200 160 172 172 128 172C80 172 50 156 50 92Z"), a, 0.12)
    p.line(Path("M116 46L112 86M158 50L154 86M78 60L80 92"), INK, 8)
    p.add(Path("M46 106C40 84 96 84 112 104C118 122 96 132 78 130C58 130 50 124 46 106Z"), mix(a, WHITE, 0.2), 0.08)
    p.shine(150, 64, 12, 6)


@draws("Bubble")
def _(p, a, b):
    plinth(p, "#6C97B8")
    p.add(ellipse(122, 106, 92), mix(a, WHITE, 0.3), 0.08, dark=0.12)
    p.line(Path("M54 104C54 66 80 42 110 38"), WHITE, 13)
    p.flat(ellipse(60, 134, 8), WHITE)
    p.eyes(128, 106, 12, 24, "happy").smile(128, 124, 11, 8)
    p.flat(ellipse(86, 128, 11, 7), b).flat(ellipse(170, 128, 11, 7), b)
    p.add(ellipse(218, 40, 21), mix(a, WHITE, 0.3), 0.1, dark=0.12)
    p.add(ellipse(230, 84, 11), mix(a, WHITE, 0.3), 0, 6)


@draws("Witch")
def _(p, a, b):
    plinth(p, "#544A70")
    p.add(Path("M82 122L118 34Q130 6 168 20L188 34Q164 32 160 48L180 122Z"), a, 0.1)
    p.add(Path("M84 102L172 102L180 126L78 126Z"), "#FF9A2E", 0, 6, rim=False)
    p.add(box(114, 98, 30, 28, 4), "#FFE27A", 0, 5, rim=False)
    p.add(ellipse(128, 134, 106, 22), a, 0.06)
    p.add(Path("M66 150Q128 166 190 150C192 190 168 212 128 212C88 212 64 190 66 150Z"), b, 0.1)
    p.eyes(128, 174, 10, 23, "angry")
    p.line(Path("M108 196Q128 206 148 196"), INK, 6)


@draws("Tesla")
def _(p, a, b):
    plinth(p, "#4F5684")
    p.add(Path("M96 208L110 96L146 96L160 208Q128 218 96 208Z"), a, 0.14)
    for y, w in ((182, 36), (154, 32), (126, 28)):
        p.add(box(128 - w, y - 8, w * 2, 16, 8), "#E09A5B", 0.1, 6)
    p.add(ellipse(128, 74, 70, 30), STEEL, 0.1)
    p.add(ellipse(128, 68, 36, 14), mix(STEEL, WHITE, 0.5), 0, 0, rim=False)
    for path in ("M62 62L40 44L46 24L18 14", "M194 62L216 44L210 24L238 14", "M60 88L34 104L42 122L16 146", "M196 88L222 104L214 122L240 146"):
        p.rope(Path(path), b, 8, 6)


@draws("Jolt")
def _(p, a, b):
    plinth(p, "#54548A")
    p.add(box(84, 14, 20, 56, 6), STEEL, 0.2)
    p.add(box(152, 14, 20, 56, 6), STEEL, 0.2)
    p.add(Path("M58 66L198 66L198 110C198 152 168 168 146 172L146 212L110 212L110 172C88 168 58 152 58 110Z"), b, 0.12)
    p.add(bolt_path(128, 120, 0.4), a, 0, 6, rim=False)


@draws("Time")
def _(p, a, b):
    plinth(p, "#8C7452", GOLD)
    p.add(ellipse(128, 16, 18), GOLD, 0.1)
    p.add(ellipse(128, 118, 90), a, 0.08)
    p.add(ellipse(128, 118, 68), b, 0.04, rim=False)
    for i in range(12):
        p.line(Path("M128 60L128 68" if i % 3 else "M128 58L128 74").turn(i * 30, 128, 118), INK, 6)
    p.line(Path("M128 118L128 78"), INK, 10).line(Path("M128 118L160 134"), "#E5393F", 9)
    p.flat(ellipse(128, 118, 10), INK)


@draws("Snowball")
def _(p, a, b):
    p.add(Path("M8 226L242 158L248 228Q128 248 8 226Z"), mix(a, WHITE, 0.3), 0)
    p.add(ellipse(132, 112, 88), b, 0.12, dark=0.2)
    p.eyes(132, 94, 13, 28, "angry")
    p.add(Path("M102 126Q132 138 162 126Q158 158 132 158Q106 158 102 126Z"), "#3B4C78", 0, 6, rim=False)
    p.line(Path("M24 96L4 102M28 64L10 58M40 36L28 22"), a, 9)


@draws("Copycat")
def _(p, a, b):
    plinth(p, "#7E6A66")
    cat_head(p, b, 168, 98, 0.8, "#6A6080")
    p.eyes(188, 100, 8, 17, "calm", "#FFE27A")
    cat_head(p, a, 104, 124, 0.98, "#FFD7C2")
    p.eyes(104, 124, 12, 27)
    p.flat(poly("96,144 112,144 104,153"), "#D8506B")
    p.line(Path("M92 164Q98 170 104 160Q110 170 116 164"), INK, 6)
    p.line(Path("M50 142L28 136M52 156L30 160"), INK, 5)


@draws("Curse")
def _(p, a, b):
    plinth(p, "#4C4268")
    p.add(Path("M128 208C70 214 36 170 42 118C46 78 68 66 66 26C92 36 100 52 102 66C112 50 116 34 112 14C150 30 152 52 150 68C164 58 172 44 172 28C206 58 216 92 214 128C212 180 176 210 128 208Z"), a, 0.1)
    skull(p, 128, 140, 0.62, "#F7E6F0", b)


@draws("Star")
def _(p, a, b):
    plinth(p, "#94804C", GOLD)
    p.add(star(128, 112, 112, 54, 5, -90), a, 0.06)
    for i in range(5):
        p.flat(poly("128,112 128,14 150,76").turn(i * 72, 128, 112), mix(a, WHITE, 0.55))
    p.add(ellipse(128, 114, 34), b, 0, 6, rim=False)
    p.eyes(128, 110, 8, 14).smile(128, 124, 8, 5)


@draws("Six Seven")
def _(p, a, b):
    plinth(p, "#557E8A")
    p.rope(Path("M96 40C48 50 32 96 38 140C44 196 112 192 112 146C112 104 52 104 40 140"), a, 28)
    p.rope(Path("M140 52L222 52L176 186"), b, 28)


@draws("Inspire")
def _(p, a, b):
    plinth(p, "#9A7488")
    p.add(ellipse(84, 170, 36, 27).turn(-18, 84, 170), a, 0.12)
    p.add(ellipse(178, 150, 36, 27).turn(-18, 178, 150), a, 0.12)
    p.add(Path("M102 44L212 18L212 148L194 150L194 66L120 84L120 170L102 172Z"), a, 0)
    p.flat(poly("108,50 206,27 206,42 108,66"), b)
    p.add(Path("M34 40L54 40L54 22L72 22L72 40L92 40L92 58L72 58L72 76L54 76L54 58L34 58Z"), GOLD, 0, 7)
