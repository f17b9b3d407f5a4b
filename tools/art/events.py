"""The places where timed events happen, 1400 x 400: assets/Events/. The left stays calm, for what is said of them; a tank stands on the right."""
from landscapes import cactus, dead_tree, house, mesa, mill, peak, pine, round_tree, spire, volcano
from scenery import *

W, H = 1400, 400
FLOOR = 330


class Place(Scene):
    def __init__(self):
        super().__init__(W, H)
        self.area = rect(0, 0, W, H, 28)

    def glow(self, x, y, r, color, strength=0.9):
        self.put(circle(x, y, r), self.radial(x, y, r, [(0, color, strength), (0.3, color, strength * 0.6), (1, color, 0)]))

    def floor(self, light, dark):
        return self.hills(FLOOR, [(7, 1500, 2.2), (3, 420, 0)], light, dark, 30)


def heap(s, x, y, w, h, seed):
    """Scrap: plates, wheels and pipes over each other."""
    chance = random.Random(seed)
    for i in range(int(w / 11)):
        t = chance.uniform(-1, 1)
        px, py = x + t * w / 2, y - chance.uniform(0, 1) * h * (1 - abs(t)) ** 0.8
        k = chance.uniform(16, 34)
        color = chance.choice(("#8d97a8", "#6f7b90", "#b5674a", "#8f4f3e", "#a9b06a", "#c79a56"))
        kind = chance.random()
        if kind < 0.24:
            s.lit(circle(px, py, k * 0.72), "#5a6478", "#3d465a", -3, -3)
            s.put(circle(px, py, k * 0.34), "#a5b0c2")
        else:
            shape = turned(rect(px - k, py - k * 0.5, 2 * k, k * chance.uniform(0.6, 1.2), 3), chance.uniform(-50, 50), px, py)
            s.lit(shape, color, darker(color, 0.3), -3, -4)


def crane(s, x, y, h, reach, color, dark):
    s.lit(poly([(x - 16, y), (x - 9, y - h), (x + 9, y - h), (x + 16, y)]), color, dark, -4, 0)
    for i in range(1, int(h / 34)):
        s.put(line([(x - 13, y - i * 34), (x + 13, y - i * 34 + 26)], 4), dark)
    arm = poly([(x - reach * 0.3, y - h - 10), (x + reach, y - h - 4), (x + reach, y - h + 6), (x - reach * 0.3, y - h + 14)])
    s.lit(arm, color, dark, 0, -5)
    s.lit(rect(x - reach * 0.34, y - h - 4, 40, 34, 4), dark, darker(dark), -3, -3)
    s.put(rect(x + reach - 18, y - h, 4, h * 0.42), "#2c3448")
    return x + reach - 16, y - h * 0.58


def scrapyard():
    s = Place()
    s.sky("#e98a5a", "#fde0a8", 300)
    s.glow(980, 150, 260, "#fff3c4")
    for x, y, k in ((240, 80, 0.9), (620, 60, 0.7), (1240, 90, 0.8)):
        s.cloud(x, y, k, "#ffe9cf", "#f6cfae", 0.9)
    s.far("#f6c99a", 0.5)
    for x, w, h in ((80, 240, 90), (420, 320, 120), (760, 260, 90), (1180, 380, 130)):
        heap(s, x, 300, w, h, x)
    s.far("#f6c99a", 0.16)
    x, y = crane(s, 560, 312, 210, 190, "#e3a93f", "#a8702f")
    s.lit(poly([(x - 34, y), (x + 34, y), (x + 26, y + 18), (x - 26, y + 18)], 4), "#c8553d", "#8a3327", -4, -3)
    s.lit(turned(rect(x - 28, y + 18, 56, 22, 4), 8, x, y), "#8d97a8", "#6f7b90", -3, -4)
    heap(s, 700, 330, 330, 84, 5)
    heap(s, 1290, 330, 300, 130, 9)
    s.far("#f6c99a", 0)
    s.floor("#b58a5c", "#7f5c45")
    for x, k in ((90, 0.7), (210, 0.5), (880, 0.6)):
        s.lit(gear(x, 352, 26 * k, 19 * k, 8), "#c79a56", "#8f6a3a", -3, -3)
    s.done("Events/scrapyard")


def harbour():
    s = Place()
    s.sky("#59a7dd", "#dff1ee", 250)
    s.glow(300, 110, 220, "#fffbe0")
    for x, y, k in ((170, 70, 0.8), (700, 56, 0.9), (1150, 100, 0.7)):
        s.cloud(x, y, k)
    s.far("#cfe8ea", 0.45)
    for x, k in ((520, 0.7), (860, 1), (1120, 0.8)):
        hull = poly([(x - 90 * k, 232), (x + 96 * k, 232), (x + 74 * k, 262), (x - 72 * k, 262)], 3)
        s.lit(hull, "#c8553d", "#8a3327", 0, -8)
        s.put(rect(x - 40 * k, 232 - 34 * k, 70 * k, 34 * k, 3), "#f3ead0")
        s.put(rect(x - 6 * k, 232 - 66 * k, 16 * k, 36 * k), "#7c8794")
    s.far("#cfe8ea", 0)
    s.put(rect(0, 256, W, 144), s.linear(0, 256, 0, 400, [(0, "#6cc1d6", 1), (1, "#2a7fa8", 1)]))
    for i in range(26):
        x, y = 37 + i * 187 % 1400, 270 + i * 31 % 56
        s.put(rect(x, y, 50 + i * 13 % 60, 4, 2), "#d8f4f6", 0.6)
    s.lit(poly([(630, 300), (650, 92), (700, 92), (720, 300)], 3), "#f6efe0", "#cfc5b4", -12, 0)
    for y in (130, 186, 242):
        s.put(poly([(648 - (y - 92) * 0.09, y), (702 + (y - 92) * 0.09, y), (704 + (y - 70) * 0.09, y + 26), (646 - (y - 70) * 0.09, y + 26)]), "#d8543f")
    s.lit(rect(640, 74, 70, 18, 3), "#4a566c", "#333d52", 0, -4)
    s.put(rect(654, 42, 42, 32), "#ffe98a")
    s.lit(poly([(646, 44), (704, 44), (675, 14)], 3), "#d8543f", "#a33b30", -5, 0)
    s.glow(675, 58, 120, "#fff3b0", 0.6)
    s.put(poly([(696, 50), (1180, 10), (1180, 120)]), s.linear(696, 0, 1180, 0, [(0, "#fff6c0", 0.5), (1, "#fff6c0", 0)]))
    s.lit(rect(-10, 312, W + 20, 100), "#c08c5c", "#8a6044", 0, -40)
    for x in range(-10, W, 74):
        s.put(rect(x, 312, 4, 90), "#8a6044")
    for x in (120, 560, 820, 1350):
        s.lit(rect(x, 284, 34, 40, 8), "#7a5236", "#573a2a", -8, 0)
        s.put(rect(x - 3, 292, 40, 8, 3), "#f3ead0")
    s.done("Events/harbour")


def storm():
    s = Place()
    s.sky("#27304f", "#8a93b8", 300)
    for x, y, k in ((120, 60, 1.5), (420, 40, 1.8), (800, 66, 1.6), (1180, 40, 2.0)):
        s.cloud(x, y, k, "#5b668c", "#434d72")
    def bolt(points, width):
        s.glow(points[2][0], points[2][1], 190, "#cfe4ff", 0.5)
        s.put(line(points, width + 8), "#a9ccff", 0.6)
        s.put(line(points, width), "#ffffff")
    bolt([(560, 70), (524, 140), (566, 150), (520, 236), (548, 244), (530, 300)], 8)
    bolt([(1230, 60), (1262, 126), (1220, 140), (1254, 210), (1232, 284)], 6)
    s.far("#7e88ae", 0.4)
    for x, w, h in ((200, 300, 120), (760, 340, 150), (1120, 300, 120)):
        peak(s, x, 300, w, h, "#5d6890", "#444d74")
    s.far("#7e88ae", 0.15)
    top = s.hills(286, [(10, 700, 1), (4, 260, 2)], "#55705f", "#3d5350", 20)
    for x, k in scatter(4, 0, W, 16):
        pine(s, x, top(x) + 6, 0.5 * k, "#3f6a62", "#2c4d50", "#5a8478")
    s.lit(poly([(664, 296), (676, 150), (700, 150), (712, 296)]), "#7c8794", "#566074", -6, 0)
    s.lit(rect(654, 120, 68, 34, 4), "#c8553d", "#8a3327", -6, -4)
    s.put(rect(686, 70, 5, 52), "#aeb8c8")
    s.put(circle(688, 68, 8), "#ff6a4a")
    s.far("#7e88ae", 0)
    s.floor("#4f7a52", "#33524a")
    for i in range(90):
        x, y = i * 173 % 1420, i * 97 % 400
        s.put(line([(x, y), (x - 9, y + 26)], 2.4), "#cfe0ff", 0.35)
    s.done("Events/storm")


def winter():
    s = Place()
    s.sky("#1f3564", "#86b4e0", 300)
    s.put(circle(1090, 88, 40), "#fff9e6")
    s.glow(1090, 88, 170, "#fff9e6", 0.5)
    for i in range(40):
        s.put(circle(i * 211 % 1400, i * 53 % 200, 1.6 + i % 3 * 0.6), "#ffffff", 0.8)
    s.far("#a9cbe8", 0.4)
    for x, w, h in ((150, 380, 160), (560, 420, 200), (960, 360, 150), (1290, 380, 170)):
        peak(s, x, 304, w, h, "#7b9cc8", "#5877a6", "#ffffff")
    s.far("#a9cbe8", 0.15)
    top = s.hills(290, [(9, 620, 1.1), (4, 240, 2)], "#e6f1fa", "#afc9e0", 18)
    for x, k in scatter(2, 0, W, 20):
        pine(s, x, top(x) + 6, 0.5 * k)
    for x in (520, 760):
        house(s, x, top(x) + 18, 1.05, "#b98a66", "#f4faff")
        s.glow(x, top(x) - 10, 70, "#ffd27a", 0.6)
    s.far("#a9cbe8", 0)
    s.floor("#f7fbff", "#bcd4e8")
    x, y = 640, 330
    for i, (w, h) in enumerate(((92, 70), (72, 62), (50, 56))):
        b = y - 16 - i * 46
        s.lit(poly([(x - w, b), (x + w, b), (x, b - h - 20)], 6), "#3f8a5e", "#2a6349", -12, -4)
        s.put(line(curve([(x - w * 0.82, b - 8), (x, b + 2), (x + w * 0.82, b - 8)]), 5), "#f4faff")
        for k in range(-2, 3):
            s.put(circle(x + k * w * 0.36, b - 6 - abs(k) * 2 + 6, 6), ("#ffd65a", "#ff6a5a", "#7fe3ff")[(k + i) % 3])
    s.put(rect(x - 9, y - 18, 18, 22), "#7a5236")
    s.put(star(x, y - 184, 24, 11, r=2), "#ffe14a")
    s.glow(x, y - 184, 80, "#fff3b0", 0.7)
    for gx, color, band in ((x - 92, "#d8543f", "#fff0c8"), (x + 72, "#35a6c4", "#ffe98a"), (x + 118, "#8a63c8", "#fff0c8")):
        s.lit(rect(gx - 20, y - 30, 42, 36, 4), color, darker(color), -5, -4)
        s.put(rect(gx - 3, y - 30, 8, 36), band)
        s.put(rect(gx - 20, y - 16, 42, 7), band)
    for i in range(46):
        s.put(circle(i * 137 % 1400, i * 71 % 390, 2.4 + i % 4), "#ffffff", 0.85)
    s.done("Events/winter")


def lantern(s, x, y, k, color="#ee4b3a"):
    s.glow(x, y, 60 * k, "#ffb04a", 0.7)
    s.put(rect(x - 1.5 * k, y - 46 * k, 3 * k, 24 * k), "#5a2430")
    s.lit(oval(x, y, 24 * k, 21 * k), color, darker(color, 0.35), -5 * k, -4 * k)
    for t in (-0.45, 0, 0.45):
        s.put(oval(x + t * 24 * k, y, 2.6 * k, 20 * k), "#ffc94e", 0.7)
    for dy in (-22, 17):
        s.put(rect(x - 11 * k, y + dy * k, 22 * k, 6 * k, 2), "#ffc94e")
    s.put(rect(x - 2 * k, y + 23 * k, 4 * k, 20 * k), "#ffc94e")


def lanterns():
    s = Place()
    s.sky("#4a1f4a", "#f0835a", 310)
    s.put(circle(300, 100, 46), "#fff0c8")
    s.glow(300, 100, 190, "#ffe0a0", 0.5)
    s.far("#c9605a", 0.35)
    top = s.hills(276, [(26, 700, 0.6), (8, 240, 1.4)], "#7a3a58", "#57294a", 26)
    s.far("#c9605a", 0.1)
    # A gate with a curved roof.
    x = 660
    for px in (x - 130, x + 106):
        s.lit(rect(px, 150, 26, 190, 3), "#c23b34", "#8a2430", -7, 0)
    s.lit(rect(x - 160, 176, 322, 20, 3), "#c23b34", "#8a2430", 0, -6)
    for w, y in ((230, 132), (170, 84)):
        roof = Polygon(curve([(x - w, y - 12), (x - w * 0.6, y + 6), (x, y + 10), (x + w * 0.6, y + 6), (x + w, y - 12)]) +
                       curve([(x + w * 0.62, y - 34), (x, y - 40), (x - w * 0.62, y - 34)])).buffer(0)
        s.lit(roof, "#3c8a72", "#235c56", 0, -9)
        s.put(line(curve([(x - w, y - 12), (x - w * 0.6, y + 6), (x, y + 10), (x + w * 0.6, y + 6), (x + w, y - 12)]), 7), "#ffc94e")
    s.lit(rect(x - 60, 92, 120, 40, 3), "#c23b34", "#8a2430", 0, -8)
    s.floor("#7d4a52", "#4f2c42")
    rope = curve([(360, 96), (460, 136), (560, 120)]) + curve([(760, 120), (900, 160), (1060, 120), (1220, 160), (1400, 110)])
    s.put(line(curve([(330, 90), (440, 140), (540, 112)]), 3), "#5a2430")
    s.put(line(curve([(780, 112), (920, 160), (1080, 110), (1240, 160), (1410, 100)]), 3), "#5a2430")
    for lx, ly, k in ((380, 168, 1), (470, 184, 1.1), (850, 186, 1.1), (940, 206, 1.2), (1080, 160, 1), (1210, 200, 1.2), (1330, 186, 1.05), (610, 240, 1), (710, 240, 1)):
        lantern(s, lx, ly, k)
    for lx, ly, k in ((60, 70, 0.6), (150, 190, 0.5), (230, 40, 0.45), (1010, 50, 0.5), (1180, 46, 0.6)):
        lantern(s, lx, ly, k, "#ff8a4a")
    s.done("Events/lanterns")


def stall(s, x, y, k, color, night=False):
    white = "#f6efe0"
    for px in (-84, 72):
        s.put(rect(x + px * k, y - 150 * k, 12 * k, 150 * k), "#8a6044")
    s.lit(rect(x - 92 * k, y - 62 * k, 184 * k, 62 * k, 4), "#b98250", "#8a6044", 0, -12 * k)
    for i, (dx, c) in enumerate(((-66, "#c79a56"), (-30, "#8d97a8"), (6, "#d8674c"), (44, "#86b04a"))):
        s.lit(circle(x + dx * k + 10 * k, y - 72 * k, 15 * k), c, darker(c), -3 * k, -3 * k)
    for i in range(6):
        a, b = -108 + i * 36, -108 + (i + 1) * 36
        c = color if i % 2 else white
        s.lit(join(poly([(x + a * 0.86 * k, y - 186 * k), (x + b * 0.86 * k, y - 186 * k), (x + b * k, y - 140 * k), (x + a * k, y - 140 * k)]),
                   oval(x + (a + b) / 2 * k, y - 140 * k, 18 * k, 14 * k)), c, darker(c, 0.22), 0, -9 * k)
    if night:
        s.glow(x, y - 104 * k, 120 * k, "#ffd27a", 0.75)


def market():
    s = Place()
    s.sky("#6fb7e9", "#fbe8c4", 260)
    s.glow(1120, 90, 220, "#fffbe0")
    for x, y, k in ((220, 76, 0.9), (720, 50, 0.7)):
        s.cloud(x, y, k)
    s.far("#d9e6c8", 0.45)
    top = s.hills(250, [(24, 640, 0.4), (8, 240, 1)], "#8cc45e", "#69a553", 20)
    mill(s, 430, top(430) + 6, 0.9)
    for x, k in scatter(3, 0, W, 12):
        round_tree(s, x, top(x) + 5, 0.5 * k)
    s.far("#d9e6c8", 0.12)
    for x in (140, 300, 1260):
        house(s, x, 312, 1.3)
    s.far("#d9e6c8", 0)
    s.floor("#dcc08c", "#b08c5c")
    stall(s, 560, 336, 0.95, "#d8543f")
    stall(s, 770, 340, 1.05, "#35a6c4")
    stall(s, 1330, 336, 0.9, "#ff9d2e")
    for i in range(15):
        x = 20 + i * 98
        y = 34 + 14 * math.sin(i * 1.3)
        s.put(poly([(x, y), (x + 30, y + 3), (x + 14, y + 34)]), ("#d8543f", "#ffc94e", "#58c24a", "#35c4ee")[i % 4])
    s.put(line(curve([(-5, 30), (350, 46), (700, 30), (1050, 46), (1405, 30)]), 4), "#7a5236")
    s.done("Events/market")


def palm(s, x, y, k):
    s.put(line(curve([(x, y), (x + 8 * k, y - 60 * k), (x + 26 * k, y - 116 * k)]), 13 * k), "#9a6a40")
    for a in (-160, -130, -95, -60, -25, 5):
        dx, dy = math.cos(math.radians(a)), math.sin(math.radians(a))
        tip = (x + 26 * k + dx * 76 * k, y - 116 * k + dy * 40 * k + 20 * k)
        s.lit(blob([(x + 26 * k, y - 120 * k), (x + 26 * k + dx * 40 * k, y - 126 * k + dy * 34 * k), tip, (x + 26 * k + dx * 34 * k, y - 104 * k + dy * 22 * k)]), "#6fae45", "#3f7a38", -3, -4)


def caravan():
    s = Place()
    s.sky("#f2a65a", "#fdeac4", 280)
    s.glow(250, 120, 240, "#fff3c4")
    s.far("#fbd9a6", 0.5)
    for x, w, h in ((90, 140, 120), (500, 200, 110), (1180, 220, 150)):
        mesa(s, x, 290, w, h, "#dd8a54", "#b8654a")
    s.far("#fbd9a6", 0.18)
    s.hills(280, [(14, 640, 2.4), (5, 260, 0.7)], "#efb468", "#d6924e", 20)
    s.far("#fbd9a6", 0)
    s.floor("#f2c06c", "#cf9048")
    s.put(oval(690, 366, 190, 22), "#5fb8c8")
    s.put(oval(680, 363, 150, 14), "#a5e2e6")
    for x, k in ((480, 1.15), (850, 1.3), (1350, 1.2)):
        palm(s, x, 350, k)
    for x, color in ((580, "#c8553d"), (740, "#3f8a9e")):
        y = 326
        s.lit(rect(x - 62, y - 30, 124, 22, 4), "#9a6a40", "#6f4a30", 0, -6)
        cover = Polygon([(x - 58, y - 28)] + [(x - 58 + 116 * i / 20, y - 34 - 54 * math.sin(math.pi * i / 20) ** 0.6) for i in range(21)] + [(x + 58, y - 28)]).buffer(0)
        s.lit(cover, color, darker(color), -10, -6)
        for t in (-28, 6):
            s.put(rect(x + t, y - 90, 8, 62).intersection(cover), "#f6efe0", 0.8)
        for wx in (x - 38, x + 38):
            s.put(circle(wx, y - 4, 19), "#5a3b28")
            s.put(circle(wx, y - 4, 12), "#c08c5c")
            s.put(circle(wx, y - 4, 5), "#5a3b28")
    cactus(s, 160, 350, 1)
    s.done("Events/caravan")


def nightmarket():
    s = Place()
    s.sky("#1c2148", "#5b4a86", 320)
    for i in range(34):
        s.put(circle(i * 191 % 1400, i * 47 % 170, 1.5 + i % 3 * 0.5), "#ffffff", 0.75)
    s.put(circle(180, 84, 36).difference(circle(198, 74, 32)), "#fff3c4")
    s.far("#4b4378", 0.35)
    for i, (x, w, h) in enumerate(((40, 120, 150), (170, 100, 110), (290, 130, 170), (430, 100, 130), (980, 130, 150), (1110, 100, 120), (1240, 150, 180))):
        s.lit(rect(x, 320 - h, w, h + 20, 4), "#4a4a7c", "#35355f", -10, 0)
        s.lit(poly([(x - 12, 322 - h), (x + w + 12, 322 - h), (x + w / 2, 284 - h)], 3), "#7a4a72", "#57305a", -8, 0)
        for k in range(2):
            for r in range(int(h / 60)):
                s.put(rect(x + 20 + k * (w - 62), 340 - h + r * 50, 22, 26, 3), "#ffd27a" if (i + k + r) % 3 else "#5b5b92")
    s.far("#4b4378", 0)
    s.floor("#54487a", "#352f5a")
    stall(s, 560, 336, 0.95, "#8a63c8", True)
    stall(s, 770, 340, 1.05, "#e0567a", True)
    stall(s, 1330, 336, 0.9, "#3f8ac8", True)
    s.put(line(curve([(-5, 60), (300, 96), (640, 56), (980, 100), (1405, 50)]), 3), "#2a2a52")
    for i in range(17):
        x = 24 + i * 84
        y = 80 + 15 * math.sin(i * 0.95 + 1)
        s.glow(x, y + 8, 34, "#ffd27a", 0.8)
        s.put(circle(x, y + 8, 7), ("#ffe98a", "#ffb0a0", "#a5e8ff")[i % 3])
    s.done("Events/nightmarket")


def calendar():
    """For the gifts of a month."""
    s = Place()
    s.sky("#f7a94a", "#ffe2a0", 400)
    for i in range(12):
        a, b = i * math.pi / 6, (i + 0.5) * math.pi / 6
        s.put(poly([(700, 200), (700 + 900 * math.cos(a), 200 + 900 * math.sin(a)), (700 + 900 * math.cos(b), 200 + 900 * math.sin(b))]), "#ffffff", 0.22)
    for k in range(7):
        x, y = 120 + k * 172, 110 + (k % 2) * 40
        s.lit(rect(x, y, 136, 150, 14), "#fffbe8", "#e2cfa0", -6, -6)
        s.lit(join(rect(x, y, 136, 42, 14), rect(x, y + 20, 136, 22)), "#d8543f", "#a33b30", 0, -8)
        if k % 3 == 0:
            s.lit(gear(x + 68, y + 98, 34, 25, 8), "#ffc42e", "#e08a1a", -4, -4)
        elif k % 3 == 1:
            s.lit(poly([(x + 44, y + 70), (x + 92, y + 70), (x + 108, y + 92), (x + 68, y + 134), (x + 28, y + 92)], 3), "#35c4ee", "#1483b8", -6, -4)
        else:
            s.lit(rect(x + 34, y + 66, 68, 60, 6), "#a8683a", "#7a4a2a", -6, -6)
    s.done("Events/calendar")


def codes():
    """For codes that are given away."""
    s = Place()
    s.sky("#5b4fb0", "#c58be0", 400)
    s.glow(700, 210, 420, "#fff0c8", 0.8)
    for i in range(40):
        x, y = i * 211 % 1400, i * 97 % 380
        s.put(turned(rect(x, y, 22, 11, 3), i * 47, x, y), ("#ffd65a", "#35c4ee", "#ff7a6a", "#8dff7a")[i % 4], 0.9)
    for x, k, color in ((700, 1.5, "#ff9d2e"), (420, 1, "#35a6c4"), (980, 1, "#58c24a")):
        s.lit(rect(x - 90 * k, 330 - 120 * k, 180 * k, 120 * k, 8), color, darker(color), -9, -6)
        s.lit(rect(x - 102 * k, 330 - 154 * k, 204 * k, 42 * k, 8), lighter(color, 0.2), darker(color, 0.2), -9, -6)
        s.put(rect(x - 17 * k, 330 - 154 * k, 34 * k, 154 * k), "#fff6dc")
        for side in (-1, 1):
            s.lit(turned(oval(x + side * 36 * k, 330 - 176 * k, 36 * k, 19 * k), side * 24, x + side * 36 * k, 330 - 176 * k), "#fff6dc", "#e2cfa0", -4, -4)
    s.done("Events/codes")


def road(s, light, dark, mark):
    """It winds from the lower right into the distance, with a flag at each tenth of the way."""
    points = [(1150, 420, 230), (820, 366, 120), (960, 322, 74), (740, 292, 44), (820, 270, 26), (770, 254, 14)]
    middle, widths = curve([(x, y) for x, y, _ in points]), curve([(w, 0) for _, _, w in points])
    for share, color in ((1.16, dark), (1, light)):
        edge = [(x - w[0] / 2 * share, y) for (x, y), w in zip(middle, widths)], [(x + w[0] / 2 * share, y + w[0] * 0.06) for (x, y), w in zip(middle, widths)]
        s.put(Polygon(edge[0] + edge[1][::-1]).buffer(0), color)
    for x, y, k in ((690, 360, 1.3), (1060, 318, 0.9), (676, 288, 0.55)):
        s.put(rect(x - 3 * k, y - 84 * k, 6 * k, 84 * k), "#5a4a3c")
        s.lit(poly([(x + 2 * k, y - 84 * k), (x + 52 * k, y - 68 * k), (x + 2 * k, y - 50 * k)], 2 * k), mark, darker(mark), 0, -5 * k)


def iron_road():
    s = Place()
    s.sky("#6fb7e9", "#fbe3b0", 260)
    s.glow(790, 190, 220, "#fff3c4")
    for x, y, k in ((200, 80, 0.9), (1200, 70, 0.9)):
        s.cloud(x, y, k)
    s.far("#cfe0d0", 0.4)
    for x, w, h in ((300, 360, 130), (640, 300, 110), (980, 380, 160), (1300, 300, 120)):
        peak(s, x, 268, w, h, "#7f95ae", "#5f7590", "#ffffff")
    s.far("#cfe0d0", 0.1)
    top = s.hills(256, [(10, 700, 1.4), (4, 220, 0)], "#86c84e", "#5a9740", 34)
    for x, k in scatter(5, 0, W, 16):
        if abs(x - 790) > 90:
            round_tree(s, x, top(x) + 8, 0.55 * k)
    s.far("#cfe0d0", 0)
    road(s, "#e3c48c", "#b98f58", "#ff9d2e")
    s.done("Events/iron-road")


def dune_road():
    s = Place()
    s.sky("#ee9a52", "#fde8c0", 260)
    s.glow(790, 180, 240, "#fff3c4")
    s.far("#fbd9a6", 0.45)
    for x, w, h in ((200, 150, 120), (520, 110, 90), (1080, 180, 140), (1320, 120, 100)):
        mesa(s, x, 270, w, h, "#dd8a54", "#b8654a")
    s.far("#fbd9a6", 0.05)
    top = s.hills(256, [(12, 700, 1.4), (5, 260, 0)], "#f0b964", "#cf8a48", 34)
    road(s, "#fbe6b8", "#c9844a", "#35a6c4")
    for x, y, k in ((140, 350, 1.2), (330, 320, 0.8), (1330, 340, 1.1)):
        cactus(s, x, y, k)
    s.done("Events/dune-road")


def frost_road():
    s = Place()
    s.sky("#5f8fd0", "#eef5fb", 260)
    s.far("#dcebf7", 0.3)
    for x, w, h in ((200, 420, 170), (620, 380, 150), (1000, 420, 190), (1340, 320, 150)):
        peak(s, x, 270, w, h, "#8aa9cc", "#6483ae", "#ffffff")
    s.far("#dcebf7", 0.05)
    top = s.hills(256, [(10, 700, 1.4), (4, 240, 0)], "#f4f9fd", "#bdd5e8", 34)
    for x, k in scatter(7, 0, W, 18):
        if abs(x - 790) > 100:
            pine(s, x, top(x) + 10, 0.6 * k)
    road(s, "#c9d9ea", "#94aecb", "#e8483f")
    for i in range(40):
        s.put(circle(i * 137 % 1400, i * 71 % 390, 2.2 + i % 4 * 0.8), "#ffffff", 0.85)
    s.done("Events/frost-road")


if __name__ == "__main__":
    for draw in (calendar, codes, scrapyard, harbour, storm, winter, lanterns, market, caravan, nightmarket, iron_road, dune_road, frost_road):
        draw()
