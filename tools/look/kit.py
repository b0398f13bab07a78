"""The pieces that every screen is built of: buttons, panels, frames, bars."""
import json
import math
import os

from svg import C, INK, RESOURCES, Picture, dark, mix, polygon, rounded

slices = {}


def save(picture, name, border=(0, 0, 0, 0)):
    picture.save("UI/" + name)
    slices[name] = {"size": [picture.width, picture.height], "border": list(border)}


# Buttons -----------------------------------------------------------------

KINDS = {
    "primary": (C["accentLight"], C["accent"], C["accentDark"]),
    "secondary": (C["secondaryLight"], C["secondary"], C["secondaryDark"]),
    "danger": (C["dangerLight"], C["danger"], C["dangerDark"]),
    "price": (C["successLight"], C["success"], C["successDark"]),
    "quiet": ("#8C70D6", C["panelLight"], "#3F2A78"),
    "disabled": ("#8E86A6", "#726A8C", "#463F5E"),
}


def cap(p, x, y, w, h, r, colors, lip, pressed=False):
    """A raised key: outline, lip and face. Stretches in the middle."""
    bright, base, deep = colors
    if pressed:
        bright, base = mix(bright, base, 0.75), mix(base, deep, 0.22)
    sink = lip * 0.7 if pressed else 0
    p.rect(x, y + 8 + sink, w, h - 8 - sink, r, INK, op=0.32)
    p.rect(x, y + sink, w, h - 8 - sink, r, INK)
    p.rect(x + 6, y + 6 + sink, w - 12, h - 20 - sink, r - 6, deep)
    face = h - 20 - lip
    p.rect(x + 6, y + 6 + sink, w - 12, face, r - 6, p.down(y + 6, y + 6 + face, bright, base))
    shine = p.down(y + 8, y + 8 + face * 0.75, (0, "#FFFFFF", 0.25 if pressed else 0.75), (1, "#FFFFFF", 0))
    p.rect(x + 9.5, y + 9.5 + sink, w - 19, face - 7, r - 9.5, stroke=shine, sw=5)


def buttons():
    for kind, colors in KINDS.items():
        for pressed in (False, True):
            if kind == "disabled" and pressed:
                continue
            state = "_pressed" if pressed else ""
            p = Picture(136, 136)
            cap(p, 0, 0, 136, 136, 38, colors, 13, pressed)
            save(p, f"button_{kind}{state}", (46, 46, 46, 60))
    for kind in ("primary", "secondary", "quiet", "danger"):
        for pressed in (False, True):
            p = Picture(144, 152)
            cap(p, 0, 0, 144, 152, 72, KINDS[kind], 11, pressed)
            save(p, f"button_round_{kind}" + ("_pressed" if pressed else ""))
    for pressed in (False, True):
        p = Picture(112, 120)
        cap(p, 0, 0, 112, 120, 36, KINDS["danger"], 10, pressed)
        y = 52 + (7 if pressed else 0)
        cross(p, 56, y, 17, 21, INK)
        cross(p, 56, y, 17, 12, "#FFFFFF")
        save(p, "button_close" + ("_pressed" if pressed else ""))


def cross(p, x, y, r, width, color):
    p.line(f"M{x - r} {y - r}L{x + r} {y + r}M{x + r} {y - r}L{x - r} {y + r}", color, width)


# Panels ------------------------------------------------------------------

def plate(name, r, top, base, edge, size=128, border=None, shadow=True):
    p = Picture(size, size)
    low = 8 if shadow else 0
    if shadow:
        p.rect(0, 8, size, size - 8, r, INK, op=0.3)
    p.rect(0, 0, size, size - low, r, INK)
    p.rect(5, 5, size - 10, size - 10 - low, r - 5, p.down(5, size - 5 - low, top, base))
    p.rect(7.5, 7.5, size - 15, size - 15 - low, r - 7.5, stroke=edge, sw=4, stroke_opacity=0.8)
    b = border or r + 8
    save(p, name, (b, b, b, b + low))


def ribbon(name, bright, base, deep, tail, tail_low, fold):
    """Carries a title across the upper edge of a popup."""
    p = Picture(320, 152)
    for side in (1, -1):
        with p.group(160, 0):
            end = [(-156 * side, 44), (-84 * side, 44), (-84 * side, 140), (-156 * side, 140), (-132 * side, 92)]
            p.path(rounded(end, 8), p.down(44, 140, tail, tail_low), stroke=INK, sw=7, stroke_linejoin="round")
            p.path(polygon([(-84 * side, 140), (-118 * side, 140), (-84 * side, 118)]), fold)
    p.rect(38, 4, 244, 120, 24, INK)
    p.rect(44, 10, 232, 108, 18, deep)
    p.rect(44, 10, 232, 99, 18, p.down(10, 109, bright, base))
    p.rect(47.5, 13.5, 225, 92, 15, stroke=p.down(12, 90, (0, "#FFFFFF", 0.8), (1, "#FFFFFF", 0)), sw=5)
    save(p, name, (112, 60, 112, 60))


def panels():
    plate("panel", 40, "#54398F", C["panel"], "#7454BE")
    plate("panel_light", 40, "#7C5DCB", C["panelLight"], "#A084EA")
    plate("panel_row", 28, "#6144A6", "#553A95", "#7D5FC9", 96)
    plate("panel_player", 28, "#3F86E8", "#2C62C4", "#7FB8FF", 96)
    plate("panel_gold", 40, "#FFE08A", "#FFB733", "#FFF3C4")
    plate("popup", 52, "#5C3F9C", "#432C7A", "#8A6BD8", 160)

    # Sunk into what lies below: lists, counters, fields.
    for name, r, size in (("panel_inset", 32, 96), ("counter", 34, 72)):
        p = Picture(size, size)
        p.rect(0, 0, size, size, r, INK, op=0.62)
        p.rect(1.5, 1.5, size - 3, size - 3, r - 1.5, sw=3,
               stroke=p.down(0, size, (0, INK, 0.9), (1, "#A98BF0", 0.45)))
        save(p, name, (r + 1,) * 4)

    # A window: frame with a band for the title, and its body.
    p = Picture(224, 288)
    w, h, r = 224, 280, 60
    p.rect(0, 10, w, h - 2, r, INK, op=0.35)
    p.rect(0, 0, w, h, r, INK)
    p.rect(6, 6, w - 12, h - 12, r - 6, p.down(0, h, "#8E6BE0", "#6A48BC"))
    p.rect(8.5, 8.5, w - 17, h - 17, r - 8.5, stroke=p.down(8, 140, (0, "#FFFFFF", 0.6), (1, "#FFFFFF", 0.08)), sw=5)
    p.rect(20, 128, w - 40, h - 148, 42, INK, op=0.85)
    p.rect(25, 133, w - 50, h - 158, 37, p.down(133, h - 25, "#4B3284", "#402B74"))
    save(p, "window", (72, 184, 72, 84))

    ribbon("ribbon", "#FFCB4D", "#FF9420", C["accentDark"], "#D4361E", "#A31F24", "#5C0E1F")
    for name, kind in (("blue", "secondary"), ("red", "danger"), ("green", "price"), ("purple", "quiet"), ("grey", "disabled")):
        bright, base, deep = KINDS[kind]
        ribbon("ribbon_" + name, bright, base, deep, deep, mix(deep, INK, 0.3), mix(deep, INK, 0.65))

    p = Picture(112, 112)
    p.rect(0, 0, 112, 112, 40, INK, op=0.88)
    p.rect(2.5, 2.5, 107, 107, 37.5, stroke=C["accent"], sw=5)
    save(p, "toast", (44,) * 4)

    p = Picture(112, 112)
    p.rect(0, 6, 112, 106, 28, INK, op=0.3)
    p.rect(0, 0, 112, 106, 28, INK)
    p.rect(5, 5, 102, 96, 23, "#FFF4DF")
    save(p, "tooltip", (34, 34, 34, 40))
    p = Picture(56, 36)
    p.path("M2 0L28 32L54 0Z", INK)
    p.path("M9 0L28 24L47 0Z", "#FFF4DF")
    save(p, "tooltip_arrow")

    p = Picture(112, 112)
    p.rect(0, 0, 112, 112, 32, "#FFF4DF")
    p.rect(3, 3, 106, 106, 29, p.down(3, 109, "#E9DCF7", "#FFFFFF"), stroke=INK, sw=6)
    save(p, "input", (38,) * 4)
    p = Picture(112, 112)
    p.rect(3, 3, 106, 106, 29, "#FFFFFF", stroke=C["accent"], sw=6)
    save(p, "input_focus", (38,) * 4)


# Bars and controls -------------------------------------------------------

def fill(name, bright, base, deep, size=36):
    p = Picture(size, size)
    r = size / 2
    p.rect(0, 0, size, size, r, deep)
    p.rect(0, 0, size, size - 5, r - 2, p.down(0, size - 5, bright, base))
    p.rect(9, 5, size - 18, 6, 3, "#FFFFFF", op=0.55)
    save(p, name, (r - 1, 13, r - 1, 13))


def controls():
    p = Picture(48, 48)
    p.rect(0, 0, 48, 48, 24, INK)
    p.rect(6, 6, 36, 36, 18, p.down(6, 42, "#251445", "#3B2770"))
    save(p, "bar_track", (23, 20, 23, 20))
    fill("bar_gold", "#FFE27A", "#FFAE1E", "#D9680A")
    fill("bar_green", "#8CF0A0", "#2FBE68", "#0F7A4C")
    fill("bar_blue", "#8FD0FF", "#2F8BFF", "#2148B4")
    fill("bar_red", "#FF9A94", "#EE4358", "#A31E42")
    fill("bar_violet", "#DDA6FF", "#A24BF5", "#5C1FB0")

    p = Picture(48, 48)
    p.rect(0, 0, 48, 48, 24, INK)
    p.rect(5, 5, 38, 38, 19, "#3B2770")
    save(p, "slider_track", (23, 20, 23, 20))
    p = Picture(88, 96)
    cap(p, 0, 0, 88, 96, 44, ("#FFFFFF", "#E3D8FA", "#A893DB"), 9)
    save(p, "slider_knob")

    for on in (True, False):
        p = Picture(176, 104)
        top, base = (("#3FCB76", "#1FA860") if on else ("#3A2766", "#4A3480"))
        p.rect(0, 8, 176, 88, 44, INK)
        p.rect(6, 14, 164, 76, 38, p.down(14, 90, dark(base, 0.25), base if on else top))
        with p.group(84 if on else 0, 3):
            cap(p, 0, 0, 92, 98, 46, ("#FFFFFF", "#EFE7FF", "#B7A5E2") if on else ("#B7A5E2", "#8F7BC2", "#5E4A93"), 9)
        save(p, "toggle_on" if on else "toggle_off")
        p = Picture(88, 88)
        p.rect(0, 0, 88, 88, 26, INK)
        p.rect(6, 6, 76, 76, 20, p.down(6, 82, "#251445", "#3B2770"))
        if on:
            p.rect(6, 6, 76, 76, 20, p.down(6, 82, C["successLight"], C["success"]))
            tick = "M24 46L39 61L65 29"
            p.line(tick, INK, 21)
            p.line(tick, "#FFFFFF", 12)
        save(p, "checkbox_on" if on else "checkbox_off")

    p = Picture(16, 48)
    p.rect(0, 0, 16, 48, 8, INK, op=0.45)
    save(p, "scroll_track", (7, 9, 7, 9))
    p = Picture(16, 48)
    p.rect(0, 0, 16, 48, 8, "#C9B5F7")
    save(p, "scroll_thumb", (7, 9, 7, 9))

    for name, a, b in (("badge", "#FF7A80", "#E32C48"), ("badge_new", "#8CF0A0", "#1FA860")):
        p = Picture(60, 64)
        p.rect(0, 4, 60, 60, 30, INK, op=0.35)
        p.rect(0, 0, 60, 60, 30, INK)
        p.rect(5, 5, 50, 50, 25, p.down(5, 55, a, b))
        save(p, name, (29, 28, 29, 32))

    # The two bars that frame the menu.
    p = Picture(64, 212)
    p.rect(-10, 0, 84, 212, 0, INK)
    p.rect(-10, 6, 84, 206, 0, p.down(6, 212, "#5B3F9E", "#38246A"))
    p.rect(-10, 6, 84, 5, 0, "#A084EA", op=0.8)
    save(p, "tab_bar", (8, 24, 8, 24))
    p = Picture(160, 232)
    p.path("M0 232V44Q0 0 44 0H116Q160 0 160 44V232Z", INK)
    p.path("M6 232V46Q6 6 46 6H114Q154 6 154 46V232Z", p.down(6, 232, "#A078F5", "#6541BC"))
    p.path("M10 150V48Q10 10 48 10H112Q150 10 150 48V150", stroke=p.down(8, 150, (0, "#FFFFFF", 0.75), (1, "#FFFFFF", 0)), sw=5)
    save(p, "tab_selected", (52, 56, 52, 40))
    p = Picture(6, 120)
    p.rect(0, 0, 3, 120, 1.5, INK, op=0.45)
    p.rect(3, 0, 3, 120, 1.5, "#A084EA", op=0.35)
    save(p, "divider_vertical", (0, 8, 0, 8))
    p = Picture(120, 6)
    p.rect(0, 0, 120, 3, 1.5, INK, op=0.45)
    p.rect(0, 3, 120, 3, 1.5, "#A084EA", op=0.35)
    save(p, "divider", (8, 0, 8, 0))
    p = Picture(64, 168)
    p.rect(0, 0, 64, 168, 0, p.down(0, 168, (0, INK, 0.85), (0.6, INK, 0.55), (1, INK, 0)))
    save(p, "header_shade", (0, 0, 0, 0))

    # Light and shade.
    p = Picture(128, 128)
    for i in range(16):
        p.rect(i * 2, i * 2, 128 - i * 4, 128 - i * 4, 44 - i * 1.5, INK, op=0.035)
    save(p, "shadow", (56,) * 4)
    p = Picture(256, 256)
    p.circle(128, 128, 128, p.radial(128, 128, 128, (0, "#FFFFFF", 0.95), (0.35, "#FFFFFF", 0.45), (1, "#FFFFFF", 0)))
    save(p, "glow")
    p = Picture(512, 512)
    shine = p.radial(256, 256, 256, (0, "#FFFFFF", 0.85), (0.5, "#FFFFFF", 0.35), (1, "#FFFFFF", 0))
    for i in range(12):
        a, b = math.radians(i * 30 - 7.5), math.radians(i * 30 + 7.5)
        p.path(polygon([(256, 256), (256 + 300 * math.cos(a), 256 + 300 * math.sin(a)),
                        (256 + 300 * math.cos(b), 256 + 300 * math.sin(b))]), shine)
    save(p, "rays")
    p = Picture(128, 128)
    for i, op in enumerate((0.12, 0.2, 0.35, 1)):
        width = 26 - i * 7
        p.rect(14, 14, 100, 100, 34, stroke=C["accentLight"], sw=max(width, 6), op=op)
    save(p, "focus", (50,) * 4)
    p = Picture(16, 16)
    p.rect(0, 0, 16, 16, 0, INK)
    save(p, "veil", (4,) * 4)


# Cards -------------------------------------------------------------------

CARDS = {
    "common": ("#C9D6EE", C["common"], "#5C6E96", "#6F80A8", "#46557C"),
    "rare": ("#8FD3FF", C["rare"], "#1A55B8", "#2F7FE0", "#1D3F9C"),
    "epic": ("#E3A6FF", C["epic"], "#6320AE", "#8A35DB", "#4B1A94"),
    "legendary": ("#FFE680", C["legendary"], "#B8301C", "#F08A24", "#B02A3A"),
}


def cards():
    for name, (bright, base, deep, inner, low) in CARDS.items():
        p = Picture(192, 240)
        w, h = 192, 232
        p.rect(0, 8, w, h, 36, INK, op=0.35)
        p.rect(0, 0, w, h, 36, INK)
        p.rect(6, 6, w - 12, h - 12, 30, deep)
        p.rect(6, 6, w - 12, h - 20, 30, p.down(6, h - 14, bright, base))
        p.rect(18, 18, w - 36, h - 44, 20, dark(deep, 0.35))
        p.rect(21, 22, w - 42, h - 51, 17, p.down(22, h - 29, inner, low))
        p.rect(9.5, 9.5, w - 19, h - 27, 26.5, stroke=p.down(9, h * 0.7, (0, "#FFFFFF", 0.8), (1, "#FFFFFF", 0)), sw=4)
        save(p, "card_" + name, (48, 48, 48, 60))

    p = Picture(192, 240)
    p.rect(0, 8, 192, 232, 36, INK, op=0.3)
    p.rect(0, 0, 192, 232, 36, INK)
    p.rect(6, 6, 180, 220, 30, "#3B3452")
    p.rect(6, 6, 180, 212, 30, p.down(6, 218, "#77708F", "#5A5373"))
    p.rect(18, 18, 156, 188, 20, "#2B2440")
    p.rect(21, 22, 150, 181, 17, p.down(22, 203, "#4B4463", "#383150"))
    save(p, "card_locked", (48, 48, 48, 60))

    p = Picture(192, 240)
    p.rect(3, 3, 186, 226, 34, INK, fill_opacity=0.38)
    p.rect(5, 5, 182, 222, 32, stroke="#A084EA", sw=6, stroke_opacity=0.75)
    save(p, "slot_empty", (48, 48, 48, 60))

    # The back of a card, shown before it turns.
    p = Picture(384, 480)
    p.rect(0, 12, 384, 468, 60, INK, op=0.35)
    p.rect(0, 0, 384, 464, 60, INK)
    p.rect(10, 10, 364, 444, 50, p.down(10, 454, "#FFD65C", "#E8781A"))
    p.rect(28, 28, 328, 408, 36, INK)
    p.rect(34, 34, 316, 396, 30, p.down(34, 430, "#7B54D6", "#3F2583"))
    diamond = [(192, 84), (306, 232), (192, 380), (78, 232)]
    p.path(rounded(diamond, 24), "#2E1860", op=0.6)
    p.path(rounded(diamond, 24), stroke="#A98BF0", sw=8)
    p.path(rounded([(192, 132), (268, 232), (192, 332), (116, 232)], 16), p.down(132, 332, "#FFE27A", "#FF8A1F"), stroke=INK, sw=10)
    keep(p, 192, 236, 0.62, "#5B2A0E")
    save(p, "card_back")

    for kind, (a, b) in {"player": ("#8FD0FF", "#2F7BEA"), "opponent": ("#FF9A94", "#D92F4B"), "vip": ("#FFE680", "#FF9A1F")}.items():
        p = Picture(192, 192)
        p.rect(4, 4, 184, 184, 50, stroke=INK, sw=8)
        p.rect(12, 12, 168, 168, 42, stroke=p.down(8, 184, a, b), sw=12)
        p.rect(20, 20, 152, 152, 34, stroke=INK, sw=5)
        save(p, "frame_" + kind, (60,) * 4)


def keep(p, x, y, scale, color):
    """The game's sign: a tower with its crown of battlements."""
    with p.group(x, y, scale):
        p.path(polygon([(-58, -84), (-34, -84), (-34, -64), (-13, -64), (-13, -84), (13, -84), (13, -64), (34, -64),
                        (34, -84), (58, -84), (58, -34), (38, -18), (46, 84), (-46, 84), (-38, -18), (-58, -34)]), color,
               stroke=color, sw=8, stroke_linejoin="round")


def draw():
    buttons()
    panels()
    controls()
    cards()
    rows = [f'  "{name}": {json.dumps(value)}' for name, value in sorted(slices.items())]
    with open(os.path.join(RESOURCES, "UI", "slices.json"), "w", encoding="utf-8") as out:
        out.write("{\n" + ",\n".join(rows) + "\n}\n")
