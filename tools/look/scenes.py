"""The big pictures: name, app icon, splash, the menu's evening, the board's ground."""
import math
import random

from svg import INK, Picture, dark, light, mix, n, polygon, rounded

# The name -----------------------------------------------------------------

# Letters in a box 100 high; each entry: width, outlines (holes included).
LETTERS = {
    "K": (96, ["M0 4L34 0V34L56 2L97 0L63 46L101 100H58L34 66V100H0Z"]),
    "R": (93, ["M0 2L52 0Q92 0 92 35Q92 57 72 66L98 100H55L40 72H34V100H0Z", "M34 25V47H47Q58 46 58 36Q58 25 47 25Z"]),
    "V": (99, ["M-3 0H35L50 55L65 0H102L69 100H31Z"]),
    "A": (98, ["M31 0H67L102 100H65L60 84H38L33 100H-4Z", "M49 32L56 60H42Z"]),
    "N": (94, ["M0 0H31L61 46V0H94V100H64L33 53V100H0Z"]),
    "E": (80, ["M0 0H78L74 27H34V37H68V62H34V73H80L82 100H0Z"]),
}


def medal(p, r):
    """The O of the name: a round shield with the keep on it."""
    p.circle(0, 0, r, p.down(-r, r, "#FFF1A8", "#FF9A1F"))
    p.circle(0, 0, r * 0.71, p.down(-r, r, "#6A45D0", "#38207E"), stroke=INK, sw=5)
    d = polygon([(-25, -28), (-14, -28), (-14, -19), (-5.5, -19), (-5.5, -28), (5.5, -28), (5.5, -19), (14, -19),
                 (14, -28), (25, -28), (25, -8), (17, -1), (20, 28), (-20, 28), (-17, -1), (-25, -8)])
    p.path(d, p.down(-28, 28, "#FFFFFF", "#FFD98A"), stroke=INK, sw=4, stroke_linejoin="round")
    p.path("M-6 28V16Q-6 9 0 9Q6 9 6 16V28Z", "#38207E")


def name(p, x, y, scale):
    """KORVANE, centred on x, standing on a shallow arch."""
    word, gap = "KORVANE", 17
    widths = [108 if c == "O" else LETTERS[c][0] for c in word]
    total = sum(widths) + gap * (len(word) - 1)
    places, at = [], -total / 2
    for c, w in zip(word, widths):
        middle = (at + w / 2) / (total / 2)
        places.append((c, w, x + (at + w / 2) * scale, y + (middle * middle * 26 - 10) * scale, middle * 6, 1.0 + 0.12 * middle * middle))
        at += w + gap
    for layer in ("glow", "outline", "lip", "face"):
        for c, w, lx, ly, turn, size in places:
            with p.group(lx, ly, scale * size, turn):
                if c == "O":
                    r = 55
                    if layer == "glow":
                        p.circle(0, 4, r + 13, "#7A4BE0", stroke="#7A4BE0", sw=12)
                    elif layer == "outline":
                        p.circle(0, 4, r + 8, INK, stroke=INK, sw=8)
                    elif layer == "lip":
                        p.circle(0, 8, r, "#C2451A")
                    else:
                        medal(p, r)
                    continue
                outer, holes = LETTERS[c][1][0], LETTERS[c][1]
                with p.group(-w / 2, -50):
                    if layer == "glow":
                        p.path(outer, "#7A4BE0", stroke="#7A4BE0", sw=42, stroke_linejoin="round")
                    elif layer == "outline":
                        with p.group(0, 4):
                            p.path(outer, INK, stroke=INK, sw=26, stroke_linejoin="round")
                    elif layer == "lip":
                        with p.group(0, 9):
                            p.path(outer, "#C2451A", stroke="#C2451A", sw=3, stroke_linejoin="round")
                    else:
                        paint = p.down(0, 100, (0, "#FFFFFF"), (0.47, "#FFEFA0"), (0.49, "#FFC933"), (1, "#FF8F1C"))
                        p.path("".join(holes), paint, fill_rule="evenodd", stroke_linejoin="round")
                        for hole in holes[1:]:
                            p.path(hole, INK)


def logo():
    p = Picture(1000, 300)
    name(p, 500, 150, 1.19)
    p.save("UI/logo")


def app_icon():
    p = Picture(512, 512)
    p.rect(0, 0, 512, 512, 0, p.down(0, 512, "#FF6F61", "#7A2FB8"))
    rays(p, 256, 250, 420, 14, "#FFFFFF", 0.14)
    p.circle(256, 250, 230, p.radial(256, 250, 230, (0, "#FFE884", 0.9), (1, "#FFB52E", 0)))
    for s in (1, -1):
        with p.group(256, 262, 3.3, 45 * s):
            p.rect(-6, 50, 12, 24, 4, "#A85A28", stroke=INK, sw=6)
            p.circle(0, 76, 7, "#F0495C", stroke=INK, sw=6)
            p.path("M-12 44V-70L0 -86L12 -70V44Z", p.linear(-12, 0, 12, 0, (0, "#FFFFFF"), (0.5, "#E8EEFF"), (0.51, "#A9B9DE"), (1, "#8FA2CE")), stroke=INK, sw=6, stroke_linejoin="round")
            p.rect(-25, 42, 50, 13, 6, p.down(42, 55, "#FFE884", "#FFAE1E"), stroke=INK, sw=6)
    with p.group(256, 250, 2.5):
        p.circle(0, 5, 62, INK)
        p.circle(0, 3, 57, "#C2451A")
        medal(p, 55)
    p.save("UI/app_icon")


def rays(p, x, y, r, count, color, op, above=False):
    """Sunbeams; with above=True only those that rise."""
    paint = p.radial(x, y, r, (0, color, op), (1, color, 0))
    for i in range(count // 2 if above else 0, count):
        a, b = (2 * math.pi * (i + t) / count for t in (0.0, 0.5))
        p.path(polygon([(x, y), (x + r * math.cos(a), y + r * math.sin(a)), (x + r * math.cos(b), y + r * math.sin(b))]), paint)


# Land and sky -------------------------------------------------------------

def ridge(dice, width, y, height, step, rough=0.5):
    """A soft skyline from left to right."""
    points, x = [], -step
    while x <= width + step * 2:
        points.append((x, y - height * (dice.random() * rough + (1 - rough) * (0.5 + 0.5 * math.sin(x / width * 5 + y)))))
        x += step * dice.uniform(0.7, 1.3)
    d = f"M{n(points[0][0])} {n(points[0][1])}"
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        m = (ax + bx) / 2
        d += f"C{n(m)} {n(ay)} {n(m)} {n(by)} {n(bx)} {n(by)}"
    return d, points


def height_at(points, x):
    for (ax, ay), (bx, by) in zip(points, points[1:]):
        if ax <= x <= bx:
            t = (x - ax) / (bx - ax)
            t = t * t * (3 - 2 * t)
            return ay + (by - ay) * t
    return points[-1][1]


def peaks(p, dice, width, y, height, count, far, near, snow):
    """Sharp mountains with a lit and a shaded side."""
    step = width / count
    for i in sorted(range(-1, count + 1), key=lambda i: dice.random()):
        x = (i + 0.5) * step + dice.uniform(-0.2, 0.2) * step
        h, w = height * dice.uniform(0.6, 1.0), step * dice.uniform(0.85, 1.25)
        tip = (x, y - h)
        ridgeline = [(x + w * 0.08, y - h * 0.7), (x - w * 0.05, y - h * 0.42), (x + w * 0.14, y)]
        p.path(polygon([tip, (x + w, y), (x - w, y)]), p.down(y - h, y, far, near))
        p.path(polygon([tip] + ridgeline + [(x - w, y)]), p.down(y - h, y, light(far, 0.22), near), op=0.8)
        cut = 0.24
        p.path(polygon([tip, (x + w * cut, y - h * (1 - cut)), (x + w * 0.1, y - h * 0.7), (x + w * 0.02, y - h * 0.8),
                        (x - w * 0.1, y - h * 0.68), (x - w * cut, y - h * (1 - cut))]), snow, op=0.85)


def cloud(p, dice, x, y, w, top, low, op=1.0):
    """Flat below, heaped above. One path, so that its puffs don't show through each other."""
    d, high = "", 0
    for t, size in ((-0.38, 0.08), (-0.24, 0.13), (-0.06, 0.19), (0.13, 0.15), (0.28, 0.11), (0.4, 0.07)):
        r = w * size * dice.uniform(0.85, 1.15)
        cx, cy = x + w * t, y - r * 0.55
        high = max(high, r * 1.55)
        d += f"M{n(cx - r)} {n(cy)}A{n(r)} {n(r)} 0 1 1 {n(cx + r)} {n(cy)}A{n(r)} {n(r)} 0 1 1 {n(cx - r)} {n(cy)}Z"
    r = w * 0.045
    d += (f"M{n(x - w * 0.5)} {n(y - r)}H{n(x + w * 0.52)}A{n(r)} {n(r)} 0 0 1 {n(x + w * 0.52)} {n(y + r)}"
          f"H{n(x - w * 0.5)}A{n(r)} {n(r)} 0 0 1 {n(x - w * 0.5)} {n(y - r)}Z")
    p.path(d, p.down(y - high, y + w * 0.1, (0, top, op), (0.8, low, op * 0.8), (1, low, 0)))


def pine(p, x, y, h, color, lit):
    for i in range(3):
        w, top, low = h * (0.2 + i * 0.075), y - h + i * h * 0.23, y - h + (i + 1.75) * h * 0.26
        p.path(f"M{n(x)} {n(top)}L{n(x + w)} {n(low)}Q{n(x)} {n(low + h * 0.06)} {n(x - w)} {n(low)}Z", color)
        p.path(f"M{n(x)} {n(top)}L{n(x + w)} {n(low)}L{n(x + w * 0.2)} {n(low - h * 0.02)}Z", lit)


def keep(p, x, y, w, h, wall, shade, roof, roof_lit, glow, flag=None):
    """A round tower with a pointed roof; the sun stands on its right."""
    p.rect(x - w / 2, y - h, w, h + 30, 0, p.linear(x - w / 2, 0, x + w / 2, 0, shade, wall))
    p.path(polygon([(x - w * 0.62, y - h - w * 0.18), (x + w * 0.62, y - h - w * 0.18), (x + w * 0.5, y - h + w * 0.2), (x - w * 0.5, y - h + w * 0.2)]), p.linear(x - w * 0.6, 0, x + w * 0.6, 0, shade, light(wall, 0.15)))
    tip = y - h - w * 1.75
    p.path(f"M{n(x)} {n(tip)}Q{n(x + w * 0.25)} {n(y - h - w * 0.7)} {n(x + w * 0.8)} {n(y - h - w * 0.12)}H{n(x - w * 0.8)}Q{n(x - w * 0.25)} {n(y - h - w * 0.7)} {n(x)} {n(tip)}Z", roof)
    p.path(f"M{n(x)} {n(tip)}Q{n(x + w * 0.25)} {n(y - h - w * 0.7)} {n(x + w * 0.8)} {n(y - h - w * 0.12)}H{n(x + w * 0.12)}Q{n(x + w * 0.1)} {n(y - h - w * 0.8)} {n(x)} {n(tip)}Z", roof_lit)
    for dx, t in ((0.02, 0.75), (-0.2, 0.45), (0.18, 0.22)):
        if h * t > w * 0.5:
            wx, wy, r = x + dx * w, y - h * t, w * 0.09
            p.path(f"M{n(wx - r)} {n(wy + r * 2)}V{n(wy)}Q{n(wx)} {n(wy - r * 2)} {n(wx + r)} {n(wy)}V{n(wy + r * 2)}Z", glow)
    if flag:
        p.line(f"M{n(x)} {n(tip + 4)}V{n(tip - w * 0.7)}", shade, max(2, w * 0.05))
        p.path(f"M{n(x)} {n(tip - w * 0.7)}Q{n(x - w * 0.4)} {n(tip - w * 0.85)} {n(x - w * 0.8)} {n(tip - w * 0.55)}Q{n(x - w * 0.4)} {n(tip - w * 0.45)} {n(x)} {n(tip - w * 0.3)}Z", flag)


def castle(p, x, y, s, wall, shade, roof, roof_lit, glow, flag):
    p.path(polygon([(x - 150 * s, y - 62 * s), (x + 150 * s, y - 62 * s), (x + 165 * s, y + 40), (x - 165 * s, y + 40)]), p.linear(x - 150 * s, 0, x + 150 * s, 0, shade, wall))
    for i in range(11):
        p.rect(x - 148 * s + i * 28 * s, y - 76 * s, 16 * s, 18 * s, 2, mix(shade, wall, i / 10))
    for dx, w, h, f in ((-112, 34, 100, None), (-52, 44, 168, None), (62, 40, 138, None), (122, 36, 92, None), (4, 58, 236, flag)):
        keep(p, x + dx * s, y, w * s, h * s, wall, shade, roof, roof_lit, glow, f)
    p.path(f"M{n(x - 20 * s)} {n(y + 6)}V{n(y - 30 * s)}Q{n(x)} {n(y - 56 * s)} {n(x + 20 * s)} {n(y - 30 * s)}V{n(y + 6)}Z", glow)


def evening(p, w, h, horizon, seed=5):
    """Sky, sun, far castle and hills; the lower third stays dark and quiet for what lies on it.

    The game draws this while the player waits, and what costs time is covered
    area: land ends where the next hill hides it, and light is no wider than seen.
    """
    dice = random.Random(seed)
    p.rect(0, 0, w, h, 0, p.down(0, horizon + 60, (0, "#2B1A5E"), (0.28, "#5A2E92"), (0.52, "#B5458E"), (0.74, "#FF7F62"), (0.9, "#FFB869"), (1, "#FFE2A0")))
    for _ in range(70):
        x, y = dice.uniform(0, w), dice.uniform(0, horizon * 0.42)
        p.circle(x, y, dice.choice((1.5, 2, 2.5, 3.5)), "#FFFFFF", op=dice.uniform(0.25, 0.9) * (1 - y / (horizon * 0.5)))
    sx, sy = w * 0.62, horizon - 90
    p.circle(sx, sy, 560, p.radial(sx, sy, 560, (0, "#FFF3C0", 0.85), (0.36, "#FFD07A", 0.4), (1, "#FF8A5C", 0)))
    rays(p, sx, sy, 820, 18, "#FFF0C0", 0.13, above=True)
    p.circle(sx, sy, 118, p.down(sy - 118, sy + 118, "#FFFDF0", "#FFE08A"))
    for x, y, cw, op in ((0.16, 0.30, 420, 0.45), (0.9, 0.24, 380, 0.4), (0.5, 0.41, 300, 0.35), (0.05, 0.56, 560, 0.75), (0.97, 0.60, 600, 0.8), (0.42, 0.70, 360, 0.6), (0.2, 0.80, 520, 0.75), (0.95, 0.84, 420, 0.7)):
        y = horizon * y
        t = y / horizon
        cloud(p, dice, w * x, y, cw, mix("#9A5AC8", "#FFB08A", t), mix("#E0709A", "#FFE9B8", t), op)
    peaks(p, dice, w, horizon + 40, 330, 5, "#9A5AB8", "#F09A8A", "#FFE6D0")
    p.rect(0, horizon - 150, w, 260, 0, p.down(horizon - 150, horizon + 110, (0, "#FFD9A0", 0), (0.75, "#FFD9A0", 0.6), (1, "#FFD9A0", 0)))
    d, points = ridge(dice, w, horizon + 50, 90, 170)
    p.path(d + f"V{horizon + 210}H0Z", p.down(horizon - 40, horizon + 260, "#C8659A", "#7A3F9A"))
    castle(p, w * 0.27, height_at(points, w * 0.27) + 26, 1.15, "#D77BA0", "#74408F", "#5A2E8A", "#B0558F", "#FFE9A0", "#FF6F61")
    for _ in range(26):
        x = dice.uniform(0, w)
        if abs(x - w * 0.27) > 190:
            pine(p, x, height_at(points, x) + 12, dice.uniform(36, 62), "#8A4A9A", "#C0659A")
    d, points = ridge(dice, w, horizon + 190, 120, 210)
    p.path(d + f"V{horizon + 420}H0Z", p.down(horizon + 60, horizon + 460, "#8A4AA8", "#48287E"))
    p.path(d, stroke="#FFB08A", sw=6, op=0.55)
    for x, tw, th in ((0.86, 62, 190), (0.97, 46, 120)):
        keep(p, w * x, height_at(points, w * x) + 12, tw, th, "#B065A8", "#4A2A80", "#3A2070", "#8A4AA0", "#FFE08A", "#FFB52E" if tw > 50 else None)
    for _ in range(24):
        x = dice.uniform(0, w * 0.78)
        pine(p, x, height_at(points, x) + 16, dice.uniform(70, 120), "#5A3290", "#9A55A8")
    d, points = ridge(dice, w, horizon + 400, 130, 260)
    p.path(d + f"V{h}H0Z", p.down(horizon + 270, h, "#5A3596", "#22123F"))
    p.path(d, stroke="#D070A0", sw=7, op=0.5)
    # A road that leads from the reader to the castle.
    r = horizon + 360
    p.path(f"M{n(w * 0.30)} {n(h)}C{n(w * 0.36)} {n(r + 420)} {n(w * 0.80)} {n(r + 300)} {n(w * 0.50)} {n(r + 120)}C{n(w * 0.40)} {n(r + 60)} {n(w * 0.47)} {n(r)} {n(w * 0.5)} {n(r - 40)}"
           f"C{n(w * 0.50)} {n(r)} {n(w * 0.46)} {n(r + 50)} {n(w * 0.60)} {n(r + 110)}C{n(w * 1.02)} {n(r + 300)} {n(w * 0.74)} {n(r + 440)} {n(w * 0.78)} {n(h)}Z",
           p.down(r - 40, h, (0, "#E8909A", 0.75), (0.35, "#9A5AA8", 0.6), (1, "#3A2266", 0.5)))
    for _ in range(44):
        x = dice.choice((dice.uniform(-20, w * 0.32), dice.uniform(w * 0.8, w + 20)))
        y = height_at(points, x) + dice.uniform(10, 260)
        s = 1 + (y - horizon - 300) / 400
        pine(p, x, y, 90 * s * dice.uniform(0.8, 1.2), mix("#3D2474", "#1F1140", min(1, (y - horizon - 300) / 420)), mix("#7A479C", "#35206A", min(1, (y - horizon - 300) / 420)))
    p.rect(0, h - 620, w, 620, 0, p.down(h - 620, h, (0, "#1D1033", 0), (1, "#1D1033", 0.8)))


def menu():
    p = Picture(1080, 2400)
    evening(p, 1080, 2400, 1130)
    p.save("Backgrounds/menu")


def splash():
    p = Picture(1080, 2400)
    evening(p, 1080, 2400, 1300, 11)
    name(p, 540, 700, 1.26)
    p.save("Backgrounds/splash")


# The board ----------------------------------------------------------------

def board():
    """Meadow above and below a river; the two boards and their roads are laid on it by the match."""
    dice = random.Random(3)
    w, h = 1080, 2400
    p = Picture(w, h)
    for top, low, a, b in ((0, h / 2, "#7A4FA8", "#9A5FA0"), (h / 2, h, "#5FB36A", "#3E8F62")):
        p.rect(0, top, w, low - top, 0, p.down(top, low, a, b))
        for _ in range(150):
            x, y = dice.uniform(0, w), dice.uniform(top, low)
            p.ellipse(x, y, dice.uniform(40, 170), dice.uniform(14, 50), dice.choice((light(a, 0.16), dark(b, 0.2))), op=dice.uniform(0.08, 0.22))
        for _ in range(120):
            x, y, s = dice.uniform(0, w), dice.uniform(top, low), dice.uniform(6, 12)
            p.path(f"M{n(x - s)} {n(y)}Q{n(x - s * .6)} {n(y - s)} {n(x - s * .9)} {n(y - s * 1.5)}Q{n(x - s * .1)} {n(y - s)} {n(x)} {n(y - s * 2)}Q{n(x + s * .2)} {n(y - s)} {n(x + s)} {n(y - s * 1.4)}Q{n(x + s * .6)} {n(y - s * .6)} {n(x + s)} {n(y)}Z", light(a, 0.2), op=0.5)
        for _ in range(26):
            x, y = dice.uniform(0, w), dice.uniform(top, low)
            c = dice.choice(("#FFE884", "#FFFFFF", "#FF9FD0"))
            for i in range(5):
                t = i * 2 * math.pi / 5
                p.circle(x + 5.5 * math.cos(t), y + 5.5 * math.sin(t), 4.2, c, op=0.9)
            p.circle(x, y, 3.6, "#FFB52E")
    river = h / 2
    wave = "".join(f"Q{n(x + 45)} {n(river - 74 - 16 * (i % 2 * 2 - 1))} {n(x + 90)} {n(river - 74)}" for i, x in enumerate(range(0, w, 90)))
    back = "".join(f"Q{n(x - 45)} {n(river + 74 + 16 * (i % 2 * 2 - 1))} {n(x - 90)} {n(river + 74)}" for i, x in enumerate(range(w, 0, -90)))
    bank = f"M0 {river - 74}{wave}V{river + 74}{back}Z"
    p.path(bank, "#3A2560", stroke="#3A2560", sw=26, op=0.75)
    p.path(bank, "#E8C28A", stroke="#E8C28A", sw=12)
    p.path(bank, p.down(river - 74, river + 74, "#2A7FD0", "#4CC0F0"))
    for _ in range(34):
        x, y, s = dice.uniform(0, w), dice.uniform(river - 52, river + 56), dice.uniform(20, 60)
        p.line(f"M{n(x)} {n(y)}q{n(s / 2)} -7 {n(s)} 0", "#FFFFFF", 4, op=dice.uniform(0.25, 0.6))
    for x in (190, 890):
        p.rect(x - 66, river - 104, 132, 216, 12, INK, op=0.35)
        p.rect(x - 62, river - 108, 124, 208, 10, "#A8683A", stroke=INK, sw=7)
        for i in range(8):
            p.rect(x - 52, river - 100 + i * 25, 104, 20, 4, p.down(river - 100 + i * 25, river - 80 + i * 25, "#E0A468", "#BC7C46"))
        for s in (-1, 1):
            p.rect(x + s * 60 - 8, river - 116, 16, 224, 8, "#8A4F2A", stroke=INK, sw=6)
    for y, trunk in ((0, -1), (h, 1)):
        for i in range(13):
            x = i * 92 - 10 + dice.uniform(-14, 14)
            r = dice.uniform(58, 84)
            cy = y - trunk * dice.uniform(-6, 34)
            a, b = (("#A45FD0", "#6A3AA8") if y == 0 else ("#57C070", "#23805A"))
            p.circle(x, cy + 12, r, INK, op=0.3)
            p.circle(x, cy, r, p.radial(x - r * .3, cy - r * .35, r * 1.3, a, b), stroke=dark(b, 0.55), sw=6)
            p.circle(x - r * .28, cy - r * .3, r * .38, light(a, 0.3), op=0.4)
    p.save("Backgrounds/board")

    # One build node, and one tile of the creeps' road.
    p = Picture(160, 160)
    p.rect(8, 14, 144, 142, 30, INK, op=0.32)
    p.rect(8, 6, 144, 142, 30, p.down(6, 148, "#F3E2C8", "#C9A987"), stroke=INK, sw=6)
    p.rect(20, 18, 120, 112, 20, p.down(18, 130, "#C7A27C", "#E5CBA6"))
    p.path(rounded([(80, 40), (112, 74), (80, 108), (48, 74)], 8), "#A67F5C", op=0.35)
    p.save("Backgrounds/node")
    p = Picture(160, 160)
    p.rect(0, 0, 160, 160, 0, "#E2BC8A")
    for _ in range(14):
        x, y, r = dice.uniform(16, 144), dice.uniform(16, 144), dice.uniform(5, 12)
        p.ellipse(x, y + 2, r, r * 0.7, "#B98A5C", op=0.6)
        p.ellipse(x, y, r, r * 0.7, "#F4D9AE", op=0.9)
    p.save("Backgrounds/road")


def draw():
    logo()
    app_icon()
    menu()
    splash()
    board()
