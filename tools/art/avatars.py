"""Commanders' portraits, 160 units square, and the frames over them, 192 units square: assets/Avatars/."""
from drawing import *

SKIN, TAN, BROWN, HAIR = "#ffd3a6", "#e0a573", "#9c6440", "#5a3a2c"
GREEN, CREAM, STEEL, DARK, GLASS, GOLD, RED, WHITE = "#86b04a", "#f3ead0", "#a9b4c6", "#4a5268", "#7fe3fa", "#ffc42e", "#e2474c", "#ffffff"
CARD = rect(0, 0, 160, 160, 22)


class Portrait(Sheet):
    """Nothing leaves the card, outlines neither."""

    def fill(self, shape, color, opacity=1):
        super().fill(shape.intersection(CARD), color, opacity)

    def edge(self, shape, color=INK, width=OUTLINE):
        self.fill(shape.boundary.buffer(width / 2, 8), color)

    def ground(self, color):
        self.fill(CARD, self.linear(0, 0, 0, 160, [(0, lighter(color, 0.45), 1), (1, color, 1)]))
        for i in range(0, 12, 2):
            self.fill(turned(poly([(80, 90), (56, -90), (104, -90)]), 30 * i, 80, 90), WHITE, 0.13)

    def both(self, shape, light, dark=None, **look):
        self.solid(shape, light, dark, **look)
        self.solid(mirrored(shape, 80), light, dark, **look)

    def pair(self, shape, color):
        self.fill(shape, color)
        self.fill(mirrored(shape, 80), color)


def coat(s, color, collar=None, badge=True):
    s.solid(blob([(8, 178), (14, 138), (46, 122), (80, 118), (114, 122), (146, 138), (152, 178)]), color, depth=8, shine=False)
    if collar:
        s.both(poly([(80, 140), (54, 116), (44, 126), (62, 156)], 2), collar, depth=4, shine=False)
    if badge:
        s.fill(star(122, 146, 9, 4.3), GOLD)


def head(s, skin, ears=True):
    s.solid(rect(66, 96, 28, 32, 8), darker(skin, 0.15), shine=False)
    if ears:
        s.both(circle(43, 80, 9), skin, depth=4, shine=False)
    s.solid(blob([(44, 72), (50, 46), (80, 36), (110, 46), (116, 72), (108, 100), (80, 114), (52, 100)]), skin, darker(skin, 0.2), depth=7, shine=False)


def eyes(s, y=78, gap=15, color=INK, size=1):
    for x in (80 - gap, 80 + gap):
        s.fill(oval(x, y, 5 * size, 6.8 * size), color)
        s.fill(circle(x - 1.5, y - 2.5, 1.9 * size), WHITE)


def brows(s, color, y=66, tilt=3, width=5):
    s.pair(line([(58, y - tilt + 2), (72, y + tilt)], width), color)


def smile(s, y=97, wide=11, open_mouth=False):
    if open_mouth:
        mouth = poly([(80 - wide, y - 3), (80 + wide, y - 3), (80 + wide * 0.6, y + 6), (80 - wide * 0.6, y + 6)], 2)
        s.fill(mouth, "#8a2b34")
        s.fill(mouth.intersection(box(0, 0, 160, y)), WHITE)
    else:
        s.fill(LineString(curve([(80 - wide, y - 2), (80, y + 3), (80 + wide, y - 2)])).buffer(2.2), INK)


def blush(s, color="#ff8f8f"):
    for x in (56, 104):
        s.fill(oval(x, 91, 7, 4.5), color, 0.5)


def pilot(s):
    s.ground("#4a9cf0")
    coat(s, "#8a5a38")
    head(s, SKIN, ears=False)
    eyes(s)
    blush(s)
    smile(s, open_mouth=True)
    s.both(blob([(42, 60), (54, 62), (52, 92), (46, 106), (36, 92)]), "#a8683a", depth=5, shine=False)
    s.solid(blob([(38, 64), (44, 34), (80, 20), (116, 34), (122, 64), (80, 56)]), "#a8683a", "#74431f", depth=7)
    s.solid(rect(36, 44, 88, 9, 4), DARK, depth=3, shine=False, outline=4)
    for x in (62, 98):
        s.solid(oval(x, 47, 18, 14), GOLD, "#dc861b", depth=3, shine=False)
        s.fill(oval(x, 47, 12, 8.5), GLASS)
        s.fill(turned(rect(x - 6, 39, 4, 16), 24, x, 47).intersection(oval(x, 47, 12, 8.5)), WHITE)
    s.solid(blob([(46, 116), (80, 124), (114, 116), (118, 132), (80, 142), (42, 132)]), RED, depth=5, shine=False)


def veteran(s):
    s.ground("#5f9a8c")
    coat(s, "#6c8b4a", "#56762f")
    head(s, "#f3bd92")
    s.solid(blob([(45, 82), (58, 88), (80, 84), (102, 88), (115, 82), (114, 112), (98, 130), (80, 138), (62, 130), (46, 112)]), "#f4f6fb", "#bcc6d8", depth=7, shine=False)
    s.both(blob([(80, 88), (68, 84), (50, 94), (62, 102), (80, 97)]), WHITE, "#cfd7e4", depth=4, shine=False, outline=4)
    s.solid(oval(80, 84, 9, 8), "#f0a578", depth=3, shine=False, outline=4)
    eyes(s, 73, 17, size=0.85)
    brows(s, "#f4f6fb", 63, 2, 8)
    s.solid(blob([(38, 58), (36, 40), (62, 20), (110, 18), (134, 34), (124, 50), (110, 54)]), "#b23a3f", "#7c2433", depth=8)
    s.solid(poly([(42, 50), (112, 46), (114, 56), (44, 62)], 3), "#7c2433", depth=2, shine=False, outline=4)
    s.solid(circle(62, 44, 9), GOLD, "#dc861b", depth=3, shine=False, outline=4)


def mechanic(s):
    s.ground("#ffb13d")
    s.solid(blob([(112, 40), (140, 44), (148, 78), (138, 108), (126, 92), (118, 66)]), "#e2603a", "#a83c2c", depth=7, shine=False)
    coat(s, "#f0ead8", badge=False)
    s.both(poly([(42, 124), (56, 120), (60, 160), (40, 160)], 2), "#3d78c0", shine=False)
    s.solid(rect(44, 142, 72, 30, 5), "#3d78c0", shine=False)
    head(s, SKIN)
    eyes(s, size=1.1)
    blush(s)
    smile(s, open_mouth=True)
    s.fill(turned(rect(92, 88, 16, 5, 2.5), -20, 100, 90), "#7a6a68", 0.8)
    s.solid(blob([(40, 70), (46, 40), (80, 26), (114, 40), (120, 70), (104, 58), (84, 50), (62, 62)]), "#e2603a", "#a83c2c", depth=5, shine=False)
    s.solid(blob([(40, 50), (50, 28), (80, 18), (110, 28), (120, 50), (80, 40)]), "#e2474c", "#a32b3c", depth=6)
    for x, y in ((58, 34), (80, 29), (102, 34)):
        s.fill(circle(x, y, 3.6), WHITE)


def robot(s):
    s.ground("#8a6bd8")
    s.solid(rect(20, 124, 120, 60, 18), "#7c8aa0", "#566279", shine=False)
    s.solid(rect(64, 104, 32, 26, 4), DARK, shine=False)
    s.solid(rect(76, 12, 8, 26, 2), DARK, shine=False)
    s.solid(circle(80, 14, 9), "#ff6a3c", depth=3, shine=False)
    s.both(rect(24, 58, 20, 32, 6), "#f0b93a", shine=False)
    s.solid(rect(36, 34, 88, 78, 18), "#dfe7f0", "#9aa8bc", depth=9)
    s.solid(rect(47, 50, 66, 32, 13), "#26304a", depth=0, shine=False, outline=4)
    for x in (65, 95):
        s.fill(circle(x, 66, 9), GLASS)
        s.fill(circle(x, 66, 4.5), WHITE)
    for x in (62, 72, 82, 92):
        s.fill(rect(x, 91, 6, 11, 2), DARK)
    s.fill(circle(52, 140, 6), "#7df0a0")
    s.fill(circle(70, 140, 6), "#ffcc33")


def cat(s):
    s.ground("#6fc08a")
    coat(s, "#4f7fb8", CREAM)
    s.solid(blob([(36, 80), (46, 48), (80, 40), (114, 48), (124, 80), (110, 108), (80, 116), (50, 108)]), "#ffa63d", "#d2721c", depth=8, shine=False)
    s.fill(blob([(58, 98), (68, 86), (80, 90), (92, 86), (102, 98), (92, 110), (80, 113), (68, 110)]), "#fff3df")
    for x in (62, 98):
        s.fill(oval(x, 78, 9.5, 11), "#d9f07a")
        s.fill(oval(x, 78, 4, 9.5), INK)
        s.fill(circle(x - 2, 74, 2.2), WHITE)
    s.fill(poly([(74, 89), (86, 89), (80, 96)], 1), "#e2607a")
    s.fill(LineString(curve([(69, 99), (75, 103), (80, 97), (85, 103), (91, 99)])).buffer(1.9), INK)
    for y, d in ((93, -4), (100, 3)):
        s.pair(line([(52, y), (28, y + d)], 3.4), INK)
    s.solid(blob([(34, 64), (44, 32), (80, 18), (116, 32), (126, 64), (80, 56)]), GREEN, "#56762f", depth=8)
    s.both(poly([(38, 44), (32, 8), (66, 26)], 4), "#ffa63d", "#d2721c", depth=5, shine=False)
    s.pair(poly([(42, 34), (39, 18), (55, 27)], 2), "#ffd0b0")
    s.solid(rect(32, 54, 96, 11, 5), "#9cc45e", "#56762f", depth=4, shine=False)
    s.fill(star(80, 39, 11, 5.2), CREAM)


def scientist(s):
    s.ground("#35b8c8")
    coat(s, "#f4f6fb", "#dfe6f0", badge=False)
    s.solid(poly([(74, 132), (86, 132), (92, 170), (68, 170)], 2), RED, shine=False)
    tufts = [(38, 88), (22, 80), (30, 66), (16, 52), (32, 46), (28, 26), (48, 30), (58, 12), (72, 24), (86, 10), (96, 26), (116, 14), (118, 34), (138, 34), (130, 52), (146, 62), (130, 72), (136, 86), (120, 90), (80, 60)]
    s.solid(poly(tufts, 4), "#eef2f8", "#b5c0d4", depth=7, shine=False)
    head(s, SKIN)
    s.fill(blob([(50, 52), (80, 40), (110, 52), (80, 48)]), "#ffe4c4")
    for x in (62, 98):
        s.solid(circle(x, 76, 17), "#d8f6ff", "#a4dcef", depth=-4, shine=False)
    s.edge(LineString([(78, 74), (82, 74)]).buffer(1), width=4)
    eyes(s, 77, 18)
    brows(s, "#dfe5ee", 54, -1, 6)
    smile(s, 102, 9)


def gunner(s):
    s.ground("#f27a8a")
    s.both(circle(46, 32, 17), "#33283a", "#1f1a2a", depth=5, shine=False)
    coat(s, "#3f6f9c", "#2c5078")
    head(s, BROWN)
    s.solid(blob([(40, 74), (44, 42), (80, 26), (116, 42), (120, 74), (108, 56), (80, 46), (52, 56)]), "#33283a", "#1f1a2a", depth=5)
    eyes(s, size=1.1)
    s.pair(LineString(curve([(56, 68), (64, 64), (73, 67)])).buffer(2.2), "#33283a")
    smile(s, open_mouth=True)
    s.edge(LineString([(80 + 46 * math.cos(math.radians(a)), 74 + 48 * math.sin(math.radians(a))) for a in range(180, 361, 10)]).buffer(1), width=11)
    s.edge(LineString([(80 + 46 * math.cos(math.radians(a)), 74 + 48 * math.sin(math.radians(a))) for a in range(180, 361, 10)]).buffer(1), GOLD, 3)
    s.both(rect(26, 64, 20, 32, 9), GOLD, "#dc861b", depth=5)
    s.fill(LineString(curve([(36, 94), (44, 108), (62, 106)])).buffer(3.2), INK)
    s.solid(circle(64, 105, 5.5), DARK, depth=2, shine=False, outline=3)


def bear(s):
    s.ground("#c8a05a")
    coat(s, "#7c3f4a", GOLD)
    fur = "#a8704a"
    s.both(circle(44, 46, 16), fur, depth=5, shine=False)
    s.solid(blob([(36, 82), (46, 50), (80, 42), (114, 50), (124, 82), (108, 110), (80, 118), (52, 110)]), fur, "#774a34", depth=8, shine=False)
    s.fill(oval(80, 97, 24, 17), "#ecd0a4")
    s.fill(blob([(69, 88), (80, 85), (91, 88), (80, 98)]), INK)
    s.fill(LineString(curve([(69, 103), (75, 107), (80, 101), (85, 107), (91, 103)])).buffer(2), INK)
    eyes(s, 76, 20)
    brows(s, "#5a3628", 65, 2, 6)
    s.solid(blob([(34, 44), (40, 20), (80, 10), (120, 20), (126, 44), (80, 50)]), "#3f5a86", "#2a3d60", depth=7)
    s.solid(poly([(40, 42), (120, 42), (124, 56), (36, 56)], 3), RED, depth=3, shine=False)
    s.solid(blob([(34, 56), (80, 50), (126, 56), (112, 68), (80, 64), (48, 68)]), "#2a3348", "#1b2030", depth=4)
    s.solid(star(80, 33, 14, 6.6, r=1), GOLD, "#dc861b", depth=2, shine=False, outline=4)


def shadow(s):
    s.ground("#5a4a8a")
    s.solid(poly([(116, 58), (150, 46), (144, 62), (156, 78), (118, 72)], 2), RED, shine=False)
    coat(s, "#2f3850", badge=False)
    head(s, TAN, ears=False)
    hood = blob([(36, 82), (42, 40), (80, 20), (118, 40), (124, 82), (110, 112), (80, 122), (50, 112)])
    slit = rect(48, 64, 64, 25, 11)
    s.solid(hood.difference(slit), "#3a4560", "#262e44", depth=8)
    s.solid(poly([(38, 48), (80, 40), (122, 48), (122, 62), (80, 55), (38, 62)], 2), RED, depth=4, shine=False)
    s.solid(rect(66, 42, 28, 18, 4), STEEL, depth=4, shine=False, outline=4)
    eyes(s, 77, 16)
    brows(s, HAIR, 69, 3, 4)


def diver(s):
    s.ground("#2f5f9c")
    for x, y, r in ((22, 30, 3), (136, 24, 4), (142, 70, 3), (16, 74, 4), (30, 108, 3)):
        s.fill(star(x, y, r * 2, r * 0.7, 4), WHITE, 0.9)
    s.solid(rect(16, 122, 128, 60, 24), "#f4f6fb", "#b4bfd6", depth=8, shine=False)
    s.fill(rect(98, 140, 24, 16, 4), "#ff9d2e")
    s.solid(circle(80, 70, 56), "#f4f6fb", "#b4bfd6", depth=9)
    s.solid(circle(80, 72, 43), "#26406a", depth=0, shine=False)
    visor = circle(80, 72, 40.5)
    s.fill(blob([(52, 74), (56, 50), (80, 42), (104, 50), (108, 74), (100, 98), (80, 106), (60, 98)]), SKIN)
    s.fill(blob([(50, 70), (54, 46), (80, 36), (106, 46), (110, 70), (96, 54), (80, 58), (66, 52)]), "#e8b84a")
    eyes(s, 77, 13)
    blush(s)
    smile(s, 93, 8)
    s.fill(visor, GLASS, 0.1)
    s.fill(visor.difference(circle(86, 78, 40)), WHITE, 0.65)
    s.solid(rect(50, 120, 60, 12, 6), "#ff9d2e", depth=4, shine=False)


def corsair(s):
    s.ground("#e0784a")
    coat(s, "#7a2f3c", GOLD, badge=False)
    head(s, TAN)
    s.solid(blob([(46, 84), (56, 96), (80, 92), (104, 96), (114, 84), (106, 112), (80, 132), (54, 112)]), "#3a2a2c", "#241a20", depth=5, shine=False)
    s.fill(oval(80, 103, 10, 4), "#c4706a")
    eyes(s, 77, 16)
    s.fill(line([(44, 56), (118, 84)], 4.5), INK)
    s.solid(blob([(84, 70), (96, 66), (110, 72), (106, 86), (96, 90), (86, 84)]), DARK, "#2a3042", depth=3, shine=False, outline=4)
    s.fill(line([(56, 65), (71, 68)], 5), "#3a2a2c")
    s.solid(blob([(12, 50), (34, 38), (48, 14), (80, 6), (112, 14), (126, 38), (148, 50), (120, 62), (80, 56), (40, 62)]), "#34405c", "#222a40", depth=8)
    s.fill(LineString(curve([(20, 50), (44, 52), (80, 47), (116, 52), (140, 50)])).buffer(2.6), GOLD)
    s.solid(circle(80, 29, 11), CREAM, "#cdbb8e", depth=3, shine=False, outline=4)
    s.fill(star(80, 29.5, 7, 3.3), "#7a2f3c")
    s.solid(circle(42, 96, 5), GOLD, depth=2, shine=False, outline=3.5)


def marshal(s):
    s.ground("#c2447a")
    s.solid(blob([(36, 60), (80, 30), (124, 60), (132, 110), (116, 130), (80, 120), (44, 130), (28, 110)]), "#ffd45a", "#dc9a2c", depth=7, shine=False)
    coat(s, "#f7f9fc", "#c9382f")
    s.both(poly([(14, 134), (42, 122), (50, 134), (18, 150)], 4), GOLD, "#dc861b", depth=4, shine=False)
    head(s, SKIN, ears=False)
    s.both(blob([(42, 62), (64, 48), (54, 74), (48, 94), (40, 86)]), "#ffd45a", "#dc9a2c", depth=4, shine=False, outline=4)
    s.solid(join(rect(52, 68, 25, 18, 7), rect(83, 68, 25, 18, 7), rect(72, 70, 16, 5)), "#2a3348", "#1b2030", depth=3, shine=False, outline=3)
    s.fill(join(poly([(57, 71), (66, 71), (60, 82), (56, 80)]), poly([(88, 71), (97, 71), (91, 82), (87, 80)])), "#7fa5e0")
    s.fill(LineString(curve([(71, 98), (80, 102), (91, 95)])).buffer(3), "#c9304a")
    s.solid(blob([(30, 42), (36, 18), (80, 8), (124, 18), (130, 42), (80, 48)]), "#f7f9fc", "#bcc8dc", depth=7)
    s.solid(poly([(42, 40), (118, 40), (121, 53), (39, 53)], 3), "#c9382f", depth=3, shine=False)
    s.solid(blob([(38, 54), (80, 49), (122, 54), (110, 65), (80, 61), (50, 65)]), "#2a3348", "#1b2030", depth=4)
    s.solid(poly([(80, 18), (92, 27), (88, 42), (72, 42), (68, 27)], 2), GOLD, "#dc861b", depth=2, shine=False, outline=4)


AVATARS = (pilot, veteran, mechanic, robot, cat, scientist, gunner, bear, shadow, diver, corsair, marshal)


# Frames from grey to red; each keeps what the one before had.

def frame(rank, color):
    s = Sheet()
    outer, inner = rect(12, 12, 168, 168, 28), rect(26, 26, 140, 140, 16)
    dark = darker(color, 0.35)
    metal = GOLD if rank > 3 else lighter(color, 0.5)
    ring = outer.difference(inner)
    s.solid(ring, color, dark, depth=6)
    if rank > 1:
        groove = rect(18.5, 18.5, 155, 155, 22).difference(rect(21.5, 21.5, 149, 149, 19))
        s.fill(groove, lighter(color, 0.6), 0.7)
    if rank > 2:
        for x in (0, 1):
            for y in (0, 1):
                corner = poly([(6, 6), (50, 6), (42, 22), (22, 22), (22, 42), (6, 50)], 4)
                corner = mirrored(corner, 96) if x else corner
                s.solid(scaled(corner, 1, -1, 0, 96) if y else corner, metal, darker(metal, 0.3), depth=4, shine=False, outline=4.5)
    if rank > 4:
        for side in (0, 1):
            stud = poly([(4, 96), (18, 70), (32, 96), (18, 122)], 2)
            jewel = poly([(11, 96), (18, 83), (25, 96), (18, 109)], 1)
            s.solid(mirrored(stud, 96) if side else stud, metal, "#dc861b", depth=4, shine=False, outline=4.5)
            s.fill(mirrored(jewel, 96) if side else jewel, "#7ff0ff" if rank > 5 else RED)
    if rank > 5:
        s.solid(poly([(66, 30), (60, 2), (80, 14), (96, 2), (112, 14), (132, 2), (126, 30)], 2), GOLD, "#dc861b", depth=4, shine=False)
        s.fill(circle(96, 20, 4.5), RED)
    elif rank > 3:
        s.solid(star(96, 17, 14, 7, r=1), "#fff0a8", "#f0a92c", depth=3, shine=False, outline=4.5)
    if rank > 1:
        gem = poly([(96, 160), (110, 173), (96, 187), (82, 173)], 2)
        s.solid(gem, lighter(color, 0.55), color, depth=5, shine=False, outline=4.5)
    s.save(f"Avatars/frame-{rank}", (0, 0, 192, 192))


if __name__ == "__main__":
    for number, draw in enumerate(AVATARS, 1):
        portrait = Portrait()
        draw(portrait)
        portrait.save(f"Avatars/avatar-{number}", (0, 0, 160, 160))
    for number, tone in enumerate(("#8f9bb0", "#58c24a", "#3d8bf0", "#9a5cff", "#ff9d2e", "#ee4040"), 1):
        frame(number, tone)
