"""Shots, traps, status effects and currencies: small pictures with few parts."""
from .kit import INK, WHITE, Path, blob, box, ellipse, gear, poly, shade, star
from .parts import (GOLD, IRON, STEEL, STONE, WOOD, bolt_path, card, cloud_path, coin, crystal, dice, flame_path, hammer, rocket, skull,
                    spiral)


def shape(path, colour, mark=None, ink=WHITE):
    """Most of them are one solid shape with one mark."""
    def draw(p):
        p.add(path, colour, 0.14, 12)
        if mark:
            p.flat(mark, ink)
    return draw


def flame_shot(p):
    p.add(flame_path(128, 120), "#FF7A2F", 0.1, 12)
    p.flat(flame_path(128, 150, 0.55), "#FFE27A")


def gust(p):
    p.rope(spiral(128, 128, 96, 1.9), "#DDF6FA", 22, 10)


def blade(colour, edge):
    def draw(p):
        p.add(Path("M40 40C120 20 220 90 216 216C190 150 130 110 62 112Z"), colour, 0.1, 12)
        p.line(Path("M52 44C124 30 202 92 206 180"), edge, 10)
    return draw


def marble(colour):
    def draw(p):
        p.add(ellipse(128, 128, 92), colour, 0.14, 12)
        p.shine(92, 88, 24, 15)
    return draw


def bee(p):
    p.add(ellipse(110, 66, 34, 52).turn(-24, 110, 66), WHITE, 0.1, 10)
    p.add(ellipse(128, 146, 96, 68), "#FFD23E", 0.1, 12)
    p.line(Path("M100 84L100 208M146 84L146 208"), INK, 20)
    p.flat(ellipse(192, 132, 12), INK)


def rocket_shot(p):
    rocket(p, "#F2F2F2", "#E5393F", 128, 120, 0.95)


def bubble(p):
    p.add(ellipse(128, 128, 96), "#A6E3FF", 0.1, 10, dark=0.12)
    p.line(Path("M60 124C62 82 92 60 126 58"), WHITE, 16)


def face(path, colour, mood="angry"):
    def draw(p):
        p.add(path, colour, 0.12, 12)
        p.eyes(128, 120, 18, 34, mood)
    return draw


def bottle(p):
    p.add(Path("M100 30L156 30L156 88C204 112 204 160 196 222Q128 240 60 222C52 160 52 112 100 88Z"), "#6FA04A", 0.14, 12)
    p.add(box(92, 18, 72, 30, 8), WOOD, 0.1, 10)


def portal(p):
    p.add(ellipse(128, 128, 96), "#6C5CE7", 0.08, 12)
    p.line(spiral(128, 128, 74, 1.8), "#74F2CE", 15)


def hole(p):
    p.add(ellipse(128, 128, 96), "#8E79F2", 0, 12)
    p.add(ellipse(128, 128, 62), "#17112E", 0, 0, rim=False)
    p.line(spiral(128, 128, 52, 1.5), "#B9A8FF", 10)


def atom(p):
    p.add(ellipse(128, 128, 74), "#7DF0C0", 0.14, 12)
    p.rope(ellipse(128, 128, 112, 40).turn(-25, 128, 128), "#FF7A59", 12, 9)


def number(p):
    p.rope(Path("M60 70L190 70L120 210"), "#FF9F43", 36, 12)


def note(p):
    p.add(ellipse(90, 190, 46, 34).turn(-18, 90, 190), "#FF7AA2", 0.1, 12)
    p.add(Path("M114 30Q160 80 212 92L206 130Q160 120 138 92L138 192L114 192Z"), "#FF7AA2", 0, 12)


def comet(p):
    p.add(poly("20,20 170,100 100,170"), "#7D95FF", 0, 12)
    p.add(star(160, 160, 84, 40), "#FFE66D", 0.06, 12)


def candy(p):
    p.add(poly("70,128 10,80 10,176"), "#4DE1C1", 0.1, 12)
    p.add(poly("186,128 246,80 246,176"), "#4DE1C1", 0.1, 12)
    p.add(ellipse(128, 128, 66), "#FF5FA2", 0.1, 12)
    p.line(Path("M84 152Q128 148 172 104"), WHITE, 14)


def wave(p):
    p.rope(Path("M20 150C60 60 100 60 128 128C156 196 196 196 236 106"), "#58C6F0", 40, 12)


def paw(p):
    p.add(Path("M128 118C176 118 206 176 184 206C168 226 146 210 128 210C110 210 88 226 72 206C50 176 80 118 128 118Z"), "#F79D5C", 0.1, 12)
    for x, y in ((50, 112), (96, 66), (160, 66), (206, 112)):
        p.add(ellipse(x, y, 24, 32), "#F79D5C", 0.1, 12)


def claw(p):
    for x in (0, 60, 120):
        p.add(Path("M70 20C100 90 90 170 40 236C40 160 30 80 70 20Z").move(x, 0), "#E6ECF7", 0.1, 11)


def fist(p):
    p.add(Path("M48 92C48 56 72 46 92 56C100 34 132 34 140 54C160 40 190 52 192 76C222 84 224 122 214 146C204 200 172 216 128 216C76 216 44 180 48 92Z"), "#F2A06A", 0.12, 12)
    p.line(Path("M96 62L96 112M142 58L142 112M188 80L186 116"), INK, 11)


def clock_hand(p):
    p.add(Path("M128 10L156 60L140 150L116 150L100 60Z"), "#C69749", 0.1, 12)
    p.add(ellipse(128, 186, 48), "#C69749", 0.1, 12)
    p.add(ellipse(128, 186, 18), INK, 0, 0, rim=False)


def bolt(p):
    p.add(gear(128, 128, 106, 6, 0.12), STEEL, 0.1, 12)
    p.add(ellipse(128, 128, 40), IRON, 0.1, 10, rim=False)


def lava(p):
    p.add(poly("60,60 130,24 204,58 232,136 186,212 104,230 34,178 28,110"), "#6B3A38", 0.12, 12)
    p.line(Path("M70 90L118 116L108 164L160 190M118 116L176 92"), "#FF9A2E", 16)


def arrow(p):
    p.rope(Path("M128 232L128 90"), WOOD, 18, 11)
    p.add(poly("128,10 178,104 128,86 78,104"), STEEL, 0.1, 12)
    for side in (-1, 1):
        p.add(poly(f"128,190 {128 + side * 40},216 {128 + side * 40},250 128,226"), "#E5393F", 0, 10)


def skull_shot(p):
    skull(p, 128, 120, 1.1, "#F7E6F0", "#FF6B9E")


SHOTS = {
    "Fireball": flame_shot, "Gust": gust, "Bee": bee, "Rocket": rocket_shot, "Bubble": bubble, "Bottle": bottle, "Portal": portal,
    "BlackHole": hole, "Atom": atom, "Number": number, "Note": note, "Comet": comet, "Candy": candy, "Wave": wave, "Paw": paw,
    "Claw": claw, "Fist": fist, "ClockHand": clock_hand, "Bolt": bolt, "LavaRock": lava, "Arrow": arrow, "Skull": skull_shot,
    "IceShard": lambda p: crystal(p, "#4FC3F7", 128, 8, 248, 58),
    "Snowball": shape(ellipse(128, 128, 92), "#F4FBFF"),
    "Drop": shape(Path("M128 16C136 76 206 110 206 160C206 206 170 236 128 236C86 236 50 206 50 160C50 110 120 76 128 16Z"), "#7CC534", ellipse(98, 160, 14, 28)),
    "Mud": shape(blob("60,80 128,40 196,70 220,140 170,210 90,214 30,150", 1), "#6B5A3A", ellipse(100, 96, 20, 12), "#B7D968"),
    "Dice": lambda p: dice(p, "#E94F64", WHITE, 128, 126, 1.15),
    "GoldenDice": lambda p: dice(p, GOLD, "#B3246B", 128, 126, 1.15),
    "Hook": shape(Path("M108 20L148 20L148 120C220 120 226 236 128 236C70 236 44 196 50 160L88 160C88 190 106 200 128 200C170 200 170 156 128 156L108 156Z"), STEEL),
    "DarkBlade": blade("#3B3F60", "#C9D2F2"), "LightBlade": blade("#F7F2E4", "#E8B84B"), "Slash": blade("#E9F1F9", "#FFD34E"),
    "Scythe": blade("#8C7BB5", "#B9F06D"),
    "Coin": lambda p: coin(p, 128, 128, 100),
    "Card": lambda p: (card(p, "#FDF8EC", 128, 128, 1.2), p.flat(poly("128,78 168,128 128,178 88,128"), "#E5393F")),
    "Heart": shape(Path("M128 228C40 160 20 124 28 86C40 36 106 32 128 78C150 32 216 36 228 86C236 124 216 160 128 228Z"), "#FF8FB1", ellipse(72, 88, 20, 13)),
    "SunOrb": lambda p: (p.add(star(128, 128, 116, 82, 10), "#FFB52E", 0, 12), p.add(ellipse(128, 128, 62), "#FFF2B0", 0.06, 0, rim=False)),
    "BlueMarble": marble("#3B7DD8"), "RedMarble": marble("#D8483B"), "Cannonball": marble("#4A4A5C"), "MagicOrb": marble("#8E5BE8"),
    "Thorn": shape(poly("128,8 168,150 150,240 106,240 88,150"), "#B59A6B"),
    "Rock": shape(poly("60,60 130,24 204,58 232,136 186,212 104,230 34,178 28,110"), STONE),
    "Bullet": shape(Path("M128 20C170 60 176 120 172 220L84 220C80 120 86 60 128 20Z"), GOLD),
    "Ribbon": shape(Path("M128 110C80 30 10 60 40 120C10 180 80 220 128 146C176 220 246 180 216 120C246 60 176 30 128 110Z"), "#7BE0AD", ellipse(128, 128, 20), "#E23E57"),
    "Block": shape(box(36, 60, 184, 150, 16), "#FF7F50", box(70, 84, 40, 24, 8)),
    "Sand": shape(blob("50,100 110,50 190,70 220,140 160,206 70,196", 1), "#EFC26A", ellipse(104, 98, 18, 11)),
    "Germ": face(star(128, 128, 118, 86, 9), "#5BBF4A"),
    "Shuriken": shape(star(128, 128, 120, 44, 4), STEEL, ellipse(128, 128, 20), INK),
    "Ghost": face(Path("M40 216L40 110C40 10 216 10 216 110L216 216L172 190L128 220L84 190Z"), "#C6D0E6", "sad"),
    "Seed": shape(Path("M128 20C190 70 200 150 128 236C56 150 66 70 128 20Z"), "#B5803E", ellipse(106, 110, 10, 34)),
    "Petal": shape(Path("M128 20C210 80 200 180 128 236C56 180 46 80 128 20Z"), "#F06BA8", ellipse(106, 110, 10, 34)),
    "Star": shape(star(128, 136, 120, 56), GOLD),
    "Smoke": shape(cloud_path(128, 128, 1.1), "#B9B4C6"),
}


def mine(light):
    def draw(p):
        for turn in range(0, 360, 60):
            p.add(box(118, 16, 20, 40, 6).turn(turn, 128, 140), IRON, 0.1)
        p.add(ellipse(128, 140, 92, 80), "#59764A" if light == "#FF4757" else GOLD, 0.1)
        p.add(ellipse(128, 124, 34, 26), light, 0.1, rim=False)
    return draw


def barbed(p):
    for x in (60, 128, 196):
        p.rope(ellipse(x, 128, 44, 70), STEEL, 9)
    for x in (34, 94, 162, 222):
        p.add(star(x, 128, 26, 8, 4, 45), STEEL, 0, 5)


def stop(p):
    p.add(poly("84,20 172,20 236,84 236,172 172,236 84,236 20,172 20,84"), "#D9343A", 0.06)
    p.add(box(54, 106, 148, 44, 8), WHITE, 0, rim=False)


def pit(p):
    p.add(ellipse(128, 128, 116, 104), "#C99A4B", 0.05)
    for r in (82, 50, 20):
        p.line(ellipse(128, 128, r, r * 0.88), shade("#C99A4B", 0.3), 10)


def sigil(p):
    p.line(ellipse(128, 128, 108), "#FF9AF5", 14)
    p.line(star(128, 128, 104, 104, 3, -90), "#FF9AF5", 12)
    p.line(star(128, 128, 104, 104, 3, 90), "#FF9AF5", 12)
    p.touch(ellipse(128, 128, 108), 10)


def sky_sword(p):
    p.add(poly("100,80 156,80 156,200 128,246 100,200"), "#E9F1F9", 0.2)
    p.add(box(56, 58, 144, 28, 10), GOLD, 0.06)
    p.add(box(112, 12, 32, 50, 8), "#A23B4A", 0.1)


def geyser(p):
    p.add(ellipse(128, 200, 108, 40), "#1B998B", 0.05)
    p.add(Path("M88 200C96 120 60 90 64 40C96 20 160 20 192 40C196 90 160 120 168 200Z"), "#C5FFEF", 0.12)


def nuke(p):
    p.add(Path("M88 58L64 14L192 14L168 58Z"), IRON, 0.1)
    p.add(Path("M128 244C56 200 54 96 96 46L160 46C202 96 200 200 128 244Z"), "#F5C400", 0.12)
    p.add(ellipse(128, 130, 40), INK, 0, 0, rim=False)
    p.flat(ellipse(128, 130, 16), "#F5C400")


TRAPS = {"Mine": mine("#FF4757"), "NuclearMine": mine("#2B2B2B"), "BarbedWire": barbed, "StopSign": stop, "SandPit": pit,
         "GermCloud": shape(cloud_path(128, 128, 1.1), "#9BD84F", ellipse(110, 120, 14), "#5B2A86"), "Atom": atom, "Sigil": sigil,
         "SkySword": sky_sword, "Geyser": geyser, "Nuke": nuke}


def badge(colour, mark, line=0):
    """A status effect: a bold sign on a round button."""
    def draw(p):
        p.add(ellipse(128, 128, 108), colour, 0.06, 12)
        if line:
            p.line(mark, WHITE, line)
        else:
            p.flat(mark, WHITE)
    return draw


UP = Path("M128 50L200 126L156 126L156 206L100 206L100 126L56 126Z")
EFFECTS = {
    "Slow": badge("#3F86D8", UP.turn(180, 128, 128)), "Speed": badge("#2FB6A8", Path("M56 70L100 128L56 186M112 70L156 128L112 186M168 70L212 128L168 186").move(-6, 0), 20),
    "Burn": badge("#F26B21", flame_path(128, 128, 0.78)), "Poison": badge("#6AA82B", Path("M128 44C134 92 186 116 186 156C186 190 160 212 128 212C96 212 70 190 70 156C70 116 122 92 128 44Z")),
    "Stun": badge("#E0A81C", spiral(128, 128, 72, 1.8), 18), "Curse": badge("#7A3BA8", Path("M62 84L194 84L128 204Z")),
    "Damage": badge("#D8483B", UP), "Crit": badge("#E5393F", star(128, 134, 88, 40)), "Star": badge("#E8A91C", star(128, 134, 88, 40)),
    "Target": badge("#2AA5A0", ellipse(128, 128, 56), 18), "Time": badge("#A47B3C", Path("M128 60L128 132L176 160"), 20),
    "Skull": badge("#4C485E", Path("M128 50C84 50 64 86 72 124C74 140 90 146 92 156L92 190L164 190L164 156C166 146 182 140 184 124C192 86 172 50 128 50Z")),
    "Spark": badge("#5661C9", bolt_path(128, 128, 0.7)), "Gear": badge("#7D8CA3", gear(128, 128, 76, 8)),
    "Moon": badge("#3A4A8C", Path("M150 48C96 54 66 96 70 136C76 188 130 216 184 196C130 184 106 112 150 48Z")),
    "Leaf": badge("#5DBB46", Path("M128 212C56 170 60 96 128 44C196 96 200 170 128 212Z")),
    "Claw": badge("#6C7A96", Path("M92 60C104 110 96 160 70 200M138 56C150 110 142 164 116 206M184 60C194 108 188 160 162 200"), 18),
}

MONEY = {"Hammer": lambda p: hammer(p, 128, 120, 1.05), "Spark": lambda p: p.add(bolt_path(128, 128, 0.95), "#7FE3FF", 0.08, 10)}
