"""The map's chapters, 640 x 360, each with its road: assets/Chapters/."""
from landscapes import cactus, dead_tree, house, mesa, mill, peak, pine, round_tree, spire, volcano
from lane import cabin, tent
from scenery import *

W, H = 640, 360
FRAME = rect(0, 0, W, H, 20)


class Chapter(Scene):
    def __init__(self):
        super().__init__(W, H)
        self.area = FRAME

    def road(self, top, light, dark, mark):
        """It vanishes behind the hill whose upper edge is told by `top`."""
        points = [(250, 380, 190), (330, 312, 118), (414, 274, 70), (388, 246, 40), (372, 226, 26)]
        hill = Polygon([(-9, H)] + [(x, top(x)) for x in range(-9, W + 10, 6)] + [(W + 9, H)])
        middle = curve([(x, y) for x, y, _ in points])
        widths = curve([(w, 0) for _, _, w in points])
        def band(share):
            left, right = [], []
            for i, (x, y) in enumerate(middle):
                half = widths[i][0] / 2 * share
                left.append((x - half, y))
                right.append((x + half, y + half * 0.12))
            return Polygon(left + right[::-1]).buffer(0).intersection(hill)
        self.put(band(1.16), dark)
        self.put(band(1), light)
        for i in range(2, len(middle) - 3, 5):
            (x0, y0), (x1, y1), w = middle[i], middle[i + 2], widths[i][0] * 0.055
            self.put(Polygon([(x0 - w, y0), (x0 + w, y0), (x1 + w * 0.8, y1), (x1 - w * 0.8, y1)]).buffer(0).intersection(hill), mark)


def meadow():
    s = Chapter()
    s.sky("#6fb7e9", "#fbe3b0", 230)
    s.put(circle(486, 104, 130), s.radial(486, 104, 130, [(0, "#fffbe0", 1), (0.24, "#fff0b8", 0.8), (1, "#fff0b8", 0)]))
    s.cloud(120, 70, 0.7)
    s.cloud(330, 48, 0.5)
    s.far("#d3e3c4", 0.6)
    s.hills(176, [(22, 300, 0.4), (9, 130, 1.2)], "#7fb8a0", "#5f9a8c", 14)
    s.far("#d3e3c4", 0.32)
    top = s.hills(206, [(12, 260, 2.2), (5, 120, 0.3)], "#8cc45e", "#69a553", 12)
    for x, k in scatter(3, 0, W, 9):
        if abs(x - 310) > 40:
            round_tree(s, x, top(x) + 4, 0.36 * k)
    mill(s, 480, top(480) + 4, 0.62)
    house(s, 160, top(160) + 6, 0.6)
    s.far("#d3e3c4", 0.06)
    top = s.hills(252, [(10, 520, 2.6), (4, 170, 1)], "#86c84e", "#5a9740", 34)
    s.road(top, "#e3c48c", "#b98f58", "#fff0c8")
    round_tree(s, 82, 316, 1.35)
    round_tree(s, 566, 300, 1.15)
    for x, y, k in ((150, 326, 0.9), (500, 326, 0.8), (606, 340, 1.1)):
        s.lit(join(circle(x, y, 18 * k), circle(x + 22 * k, y + 4, 14 * k), circle(x - 20 * k, y + 5, 13 * k)), "#73b046", "#4c8a3a", -4, -6)
    s.done("Chapters/meadow")


def desert():
    s = Chapter()
    s.sky("#f2a65a", "#fde2b8", 230)
    s.put(circle(168, 96, 110), s.radial(168, 96, 110, [(0, "#fffbe0", 1), (0.26, "#fff0b8", 0.9), (0.3, "#ffe9b0", 0.4), (1, "#ffe9b0", 0)]))
    s.far("#fbd9a6", 0.55)
    for x, w, h in ((60, 90, 80), (390, 130, 70), (560, 80, 110)):
        mesa(s, x, 240, w, h + 26, "#dd8a54", "#b8654a")
    s.far("#fbd9a6", 0.25)
    mesa(s, 480, 246, 92, 130, "#d97c48", "#ab5540")
    mesa(s, 170, 246, 70, 92, "#d97c48", "#ab5540")
    s.hills(222, [(9, 280, 2.4), (4, 130, 0.7)], "#efb468", "#d6924e", 14)
    s.far("#fbd9a6", 0.04)
    top = s.hills(254, [(10, 540, 1.4), (4, 190, 0)], "#f0b964", "#cf8a48", 34)
    s.road(top, "#fbe0a8", "#c9844a", "#d99a5c")
    cactus(s, 92, 322, 1.3)
    cactus(s, 548, 300, 1.0)
    cactus(s, 176, 274, 0.5)
    for x, y, k in ((160, 332, 0.8), (600, 336, 1.1), (490, 290, 0.5)):
        s.lit(blob([(x - 34 * k, y + 10), (x - 20 * k, y - 18 * k), (x + 8 * k, y - 26 * k), (x + 32 * k, y + 10)]), "#c9774a", "#9a5340", -8, -5)
    s.done("Chapters/desert")


def snow():
    s = Chapter()
    s.sky("#7fa9dc", "#eef5fb", 230)
    s.cloud(520, 62, 0.7)
    s.cloud(96, 96, 0.5)
    s.far("#e0ecf6", 0.35)
    for x, w, h in ((90, 220, 120), (250, 260, 170), (430, 230, 126), (570, 260, 160)):
        peak(s, x, 216, w, h, "#8aa9cc", "#6483ae", "#ffffff")
    s.far("#e0ecf6", 0.2)
    top = s.hills(216, [(9, 280, 1.1), (4, 130, 2)], "#e9f3fa", "#b7d0e4", 14)
    for x, k in scatter(2, 0, W, 15):
        if abs(x - 320) > 46:
            pine(s, x, top(x) + 4, 0.36 * k)
    house(s, 500, top(500) + 10, 0.6, "#b98a66", "#f4faff")
    s.far("#e0ecf6", 0.02)
    top = s.hills(254, [(10, 540, 2.6), (4, 180, 1)], "#f4f9fd", "#bdd5e8", 36)
    s.road(top, "#c3d4e6", "#94aecb", "#eef5fb")
    pine(s, 84, 326, 1.35)
    pine(s, 154, 306, 0.85)
    pine(s, 556, 318, 1.2)
    pine(s, 612, 338, 0.9)
    for x, y, r in ((60, 40, 3), (140, 150, 3), (220, 70, 4), (300, 130, 3), (372, 44, 3), (410, 190, 4), (470, 120, 3), (590, 150, 4), (350, 262, 4), (200, 236, 3), (620, 60, 3)):
        s.put(circle(x, y, r), "#ffffff", 0.9)
    s.done("Chapters/snow")


def embers():
    s = Chapter()
    s.sky("#3a2a4d", "#e8734a", 230)
    for x, y in ((50, 40), (120, 90), (210, 30), (560, 50), (610, 110), (470, 28)):
        s.put(circle(x, y, 2.2), "#ffe0b0", 0.7)
    s.far("#c9655a", 0.35)
    volcano(s, 110, 246, 290, 136, "#6d4562", "#4d3150", "#ffd27a")
    s.put(circle(440, 70, 120), s.radial(440, 70, 120, [(0, "#ffb04a", 0.8), (1, "#ff7a3c", 0)]))
    s.far("#c9655a", 0.16)
    for x, y, r in ((436, 58, 20), (456, 36, 26), (488, 18, 32)):
        s.put(circle(x, y, r), "#6b4560", 0.75)
    volcano(s, 440, 246, 420, 180, "#6d4562", "#4d3150", "#ffc25a")
    top = s.hills(222, [(8, 280, 2), (4, 120, 0.4)], "#5d3b58", "#4a2f4d", 14)
    for x, k in scatter(6, 0, W, 11):
        if abs(x - 320) > 50:
            spire(s, x, top(x) + 4, 0.42 * k, "#5d3c56", "#41294a")
    s.far("#c9655a", 0.04)
    top = s.hills(254, [(10, 540, 1), (4, 170, 2)], "#553a56", "#3a2740", 34)
    s.road(top, "#8a6a7c", "#33233b", "#ffb04a")
    dead_tree(s, 86, 322, 1.4, "#2c1d33")
    spire(s, 572, 330, 1.2, "#5d3c56", "#35213e")
    spire(s, 612, 340, 0.9, "#5d3c56", "#35213e")
    for x, y, k in ((130, 338, 0.8), (520, 300, 0.55), (190, 284, 0.4)):
        s.put(blob([(x - 70 * k, y), (x - 20 * k, y - 9 * k), (x + 70 * k, y + 2), (x + 10 * k, y + 11 * k)]), "#ff8a3c")
        s.put(blob([(x - 44 * k, y + 1), (x - 10 * k, y - 3), (x + 44 * k, y + 2), (x + 8 * k, y + 5)]), "#ffd27a")
    for x, y, r in ((300, 90, 3), (350, 150, 2.5), (230, 170, 3), (520, 190, 3), (390, 250, 3), (160, 220, 2.5), (590, 230, 3)):
        s.put(circle(x, y, r), "#ffc25a", 0.9)
    s.done("Chapters/embers")


def valley():
    s = Chapter()
    s.sky("#7a78c4", "#ffd0a0", 230)
    s.put(circle(470, 120, 150), s.radial(470, 120, 150, [(0, "#fff6d8", 1), (0.26, "#ffe9a8", 0.9), (0.3, "#ffe9a8", 0.4), (1, "#ffe9a8", 0)]))
    s.cloud(130, 66, 0.6, "#ffe4d8", "#f0bcc0")
    s.far("#ffd0a0", 0.3)
    for x, w, h in ((80, 230, 130), (250, 270, 176), (420, 210, 104), (580, 260, 160)):
        peak(s, x, 220, w, h, "#c7788f", "#665a9e", "#fff4e2")
    s.far("#ffd0a0", 0.2)
    top = s.hills(216, [(10, 280, 0.6), (4, 130, 2)], "#8fb765", "#5f9468", 14)
    for x, k in scatter(8, 0, W, 13):
        if abs(x - 320) > 50:
            round_tree(s, x, top(x) + 4, 0.36 * k, "#7fa95a", "#4f8360")
    mill(s, 176, top(176) + 4, 0.55)
    s.far("#ffd0a0", 0.04)
    top = s.hills(254, [(10, 540, 2.2), (4, 180, 0)], "#7fb552", "#4f8f55", 34)
    s.road(top, "#e6cfa4", "#8f7350", "#fff0c8")
    tent(s, 96, 318, 0.9)
    tent(s, 178, 296, 0.55, "#4f8fc0")
    tent(s, 520, 306, 0.75, "#e0a03c")
    round_tree(s, 592, 322, 1.2, "#6fa64c", "#3f7d52")
    s.done("Chapters/valley")


def frost():
    s = Chapter()
    s.sky("#1a2258", "#7fb8dc", 260)
    for x, y, r in ((50, 40, 2.2), (130, 84, 2), (220, 30, 2.6), (300, 70, 2), (390, 26, 2.2), (600, 50, 2.4), (560, 120, 2)):
        s.put(circle(x, y, r), "#ffffff", 0.9)
    s.put(circle(486, 84, 120), s.radial(486, 84, 120, [(0, "#fbfdff", 1), (0.26, "#fbfdff", 1), (0.3, "#bfe0ff", 0.45), (1, "#bfe0ff", 0)]))
    s.far("#6f9fd0", 0.3)
    for x, w, h in ((100, 250, 150), (270, 240, 110), (420, 260, 140), (590, 250, 166)):
        peak(s, x, 220, w, h, "#6f93d0", "#3a4f94", "#eef7ff")
    s.far("#6f9fd0", 0.2)
    top = s.hills(216, [(9, 280, 1.6), (4, 130, 0.5)], "#b4d0f0", "#7f9fd4", 14)
    for x, k in scatter(4, 0, W, 14):
        if abs(x - 320) > 50:
            pine(s, x, top(x) + 4, 0.36 * k, "#3f6f94", "#2a4a7c", "#dcecff")
    cabin(s, 190, top(190) + 10, 0.6)
    s.far("#6f9fd0", 0.04)
    top = s.hills(254, [(10, 540, 0.8), (4, 180, 1)], "#d4e6fa", "#94b4e0", 36)
    s.road(top, "#9fb8dc", "#6f86ac", "#eef5fb")
    cabin(s, 110, 320, 1)
    pine(s, 190, 304, 0.8, "#3f7890", "#28507c", "#eef7ff")
    pine(s, 556, 320, 1.25, "#3f7890", "#28507c", "#eef7ff")
    pine(s, 612, 338, 0.9, "#3f7890", "#28507c", "#eef7ff")
    s.done("Chapters/frost")


if __name__ == "__main__":
    for draw in (meadow, desert, snow, embers, valley, frost):
        draw()
