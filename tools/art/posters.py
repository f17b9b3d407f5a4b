"""What hangs on the billboards of the landscapes, and these themselves: assets/Ads/Posters/. A thin veil of air lies over all of it, so that
tanks and shots in front stay the clearest things to be seen."""
from logo import front_tank
from rewards_machines import placed
from scenery import *
from units_icons import small_tank

W, H = 384, 320
AIR, VEIL = "#bccad6", 0.3


class Poster(Scene):
    def __init__(self):
        super().__init__(W, H)

    def rays(self, x, y, color, opacity, n=12):
        for i in range(n):
            a, b = (math.radians(360 / n * i + k) for k in (-90 / n, 90 / n))
            self.put(poly([(x, y), (x + 500 * math.cos(a), y + 500 * math.sin(a)), (x + 500 * math.cos(b), y + 500 * math.sin(b))]), color, opacity)

    def hang(self, name):
        self.put(self.area, AIR, VEIL)
        self.done("Ads/Posters/" + name)


# Our own game

def charge():
    """A tank jumps over a hill and fires."""
    s = Poster()
    s.sky("#4aa6e0", "#ffe3a6")
    s.rays(250, 210, "#fff3c8", 0.5)
    s.cloud(70, 66, 0.6)
    s.hills(262, [(16, 620, 0.2)], "#8fce55", "#5f9f44", 16)
    with placed(s, 168, 246, 1, -9):
        small_tank(s, 1, 5, width=236, height=190)
    s.solid(star(330, 108, 46, 21, 9, r=2), "#ffc23a", "#ff8a2e", depth=6, shine=False, outline=5)
    s.fill(star(330, 108, 27, 13, 9), "#fff6d0")
    for x, y, r in ((44, 272, 17), (72, 286, 22), (20, 292, 20)):
        s.solid(circle(x, y, r), "#f3e6cc", "#cdb48c", depth=5, shine=False, outline=4)
    s.hang("charge")


def mark():
    """The tank that looks at you."""
    s = Poster()
    s.put(s.area, s.linear(0, 0, 0, H, [(0, "#ffb83a", 1), (1, "#ee5f2a", 1)]))
    s.rays(192, 168, "#ffe27a", 0.6)
    s.put(oval(192, 300, 170, 34), "#7a3f2c", 0.5)
    with placed(s, 66, 36, 0.98):
        front_tank(s)
    s.hang("mark")


# Three that nobody can play

def submarine():
    s = Poster()
    s.sky("#39b6c9", "#124a7c")
    s.put(poly([(60, -9), (150, -9), (96, 330), (-60, 330)]), "#c8fbff", 0.16)
    s.put(poly([(220, -9), (264, -9), (300, 330), (190, 330)]), "#c8fbff", 0.13)
    s.hills(286, [(12, 300, 1.2)], "#2c7f93", "#1c5d7c", 14)
    for x, k, color in ((36, 1.1, "#ff7f8a"), (74, 0.7, "#ffb04a"), (350, 1.0, "#b07bf0")):
        s.solid(join(line([(x, 300), (x, 300 - 56 * k)], 15 * k), line([(x, 280), (x - 20 * k, 280 - 22 * k)], 11 * k), line([(x, 272), (x + 20 * k, 272 - 24 * k)], 11 * k)), color, depth=5, shine=False)
    yellow, shade = "#ffd23a", "#ee9a2a"
    s.solid(join(rect(146, 62, 18, 52, 4), rect(146, 60, 44, 18, 7)), "#a3afc0", "#6b7890", depth=5, shine=False)
    s.solid(poly([(130, 132), (142, 92), (222, 92), (236, 132)], 8), yellow, shade, shine=False)
    s.solid(poly([(48, 128), (86, 156), (86, 186), (48, 214), (36, 200), (36, 142)], 7), "#f05a4a", "#b23a44")
    s.solid(oval(190, 170, 128, 58), yellow, shade, depth=13)
    for x in (142, 200, 258):
        s.solid(circle(x, 166, 22), "#a3afc0", "#6b7890", depth=5, shine=False)
        s.solid(circle(x, 166, 13), "#8ff0ff", "#37a9d4", depth=5, shine=False, outline=4)
    for x, y, r in ((334, 126, 9), (350, 92, 13), (338, 52, 8), (24, 108, 8), (40, 74, 11)):
        s.fill(circle(x, y, r), "#d6fbff", 0.75)
        s.fill(circle(x - r * 0.3, y - r * 0.3, r * 0.3), "#ffffff")
    s.hang("submarine")


def rocket():
    s = Poster()
    s.sky("#2b2158", "#a64b9c")
    for x, y, r in ((30, 40, 4), (86, 96, 3), (148, 28, 3), (44, 176, 3), (330, 220, 3), (300, 30, 4), (362, 120, 3), (118, 240, 3), (232, 18, 3)):
        s.put(star(x, y, 2.4 * r, r, 4), "#ffeec0")
    s.solid(circle(88, 258, 92), "#ffb45a", "#d8654a", depth=18)
    for x, y, r in ((60, 220, 17), (118, 262, 12), (78, 292, 10)):
        s.fill(circle(x, y, r).intersection(s.area), "#d8704a", 0.8)
    ring = oval(318, 92, 62, 17, -18).difference(oval(318, 92, 46, 8, -18))
    s.solid(circle(318, 92, 34), "#6fe0c8", "#2f9aa6", depth=9)
    s.solid(ring.difference(circle(318, 92, 34).intersection(poly([(240, 116), (396, 66), (396, -9), (240, -9)]))), "#fff0b8", "#e0b060", depth=4, shine=False, outline=4)
    with placed(s, 200, 160, 1.12, 38):
        s.solid(blob([(-17, 78), (-20, 104), (0, 140), (20, 104), (17, 78)]), "#ffc23a", "#ff7a2e", depth=6, shine=False)
        s.fill(blob([(-8, 80), (-8, 98), (0, 116), (8, 98), (8, 80)]), "#fff6d0")
        for side in (0, 1):
            fin = poly([(-28, 30), (-58, 76), (-54, 92), (-24, 74)], 5)
            s.solid(mirrored(fin) if side else fin, "#f0565a", "#a8354f", shine=False)
        s.solid(blob([(0, -104), (-28, -52), (-34, 10), (-24, 78), (24, 78), (34, 10), (28, -52)]), "#f6f0e4", "#b9c0d4", depth=12)
        nose = blob([(0, -104), (-28, -52), (-34, 10), (-24, 78), (24, 78), (34, 10), (28, -52)]).intersection(box(-60, -120, 60, -56))
        s.solid(nose, "#f0565a", "#a8354f", shine=False)
        s.solid(circle(0, -14, 20), "#ffd23a", "#e0952a", depth=4, shine=False)
        s.solid(circle(0, -14, 12), "#8ff0ff", "#37a9d4", depth=5, shine=False, outline=4)
    s.hang("rocket")


def burger():
    s = Poster()
    s.sky("#ff8fb0", "#ffd9a0")
    s.rays(192, 170, "#fff0d8", 0.45, 14)
    s.put(oval(192, 292, 150, 22), "#b04a6a", 0.45)
    s.solid(rect(76, 238, 232, 50, 22), "#eda24a", "#b8692f", depth=10, shine=False)
    s.solid(rect(66, 208, 252, 38, 18), "#8a4a34", "#5a2d2a", depth=9, shine=False)
    s.solid(poly([(62, 196), (322, 196), (286, 214), (268, 236), (244, 214), (150, 214), (124, 230), (104, 214)], 4), "#ffd23a", "#ee9a2a", depth=4, shine=False)
    s.solid(join(*(circle(74 + 26.2 * i, 190, 17) for i in range(10)), rect(70, 176, 244, 18, 6)), "#8fd04a", "#4f9a3c", depth=7, shine=False)
    bun = oval(192, 172, 130, 112).intersection(box(0, 0, W, 172))
    s.solid(rounded(bun, 10), "#f6b255", "#cf7836", depth=15)
    for x, y, turn in ((128, 98, -30), (176, 74, 10), (236, 84, 30), (270, 118, 50), (212, 106, -12), (100, 134, -50)):
        s.fill(oval(x, y, 9, 5, turn), "#fff3cf")
    for x in (158, 226):
        s.solid(oval(x, 138, 15, 18), "#ffffff", "#dfe6f2", depth=4, shine=False)
        s.fill(circle(x + 3, 142, 8), INK)
        s.fill(circle(x, 138, 3), "#ffffff")
    s.solid(rounded(join(circle(164, 38, 18), circle(192, 32, 21), circle(220, 38, 18), rect(164, 40, 56, 30, 4)), 3), "#ffffff", "#cfd8e8", depth=7, shine=False)
    s.hang("burger")


# The boards. Their middle is left open for a poster of 6 x 5 units, or of 4.8 x 4.

def frame(name, w, h, wide, light, dark, studs):
    s = Sheet()
    inner = rect(-w / 2, -h / 2, w, h)
    outer = rect(-w / 2 - wide, -h / 2 - wide, w + 2 * wide, h + 2 * wide, 9)
    s.solid(outer.difference(inner), light, dark, depth=7)
    if studs:
        for x in (-1, 1):
            for y in (-1, 0, 1):
                s.fill(circle(x * (w + wide) / 2, y * (h + wide) / 2, 4.5), INK, 0.6)
    else:  # planks meet at the corners
        for x in (-1, 1):
            for y in (-1, 1):
                s.fill(line([(x * w / 2, y * h / 2), (x * (w / 2 + wide - 3), y * (h / 2 + wide - 3))], 3.5), INK, 0.7)
                s.fill(circle(x * (w / 2 - 22), y * (h / 2 + wide / 2), 3.5), INK, 0.6)
    s.fill(outer.difference(inner).buffer(OUTLINE / 2), AIR, VEIL)
    s.save("Ads/Posters/" + name)


def pole(name, w, light, dark, marks):
    """Repeats downwards."""
    s = Sheet()
    h = 128
    s.fill(rect(-w / 2, 0, w, h), light)
    s.fill(rect(w * 0.12, 0, w * 0.38, h), dark)
    for x, y, length in marks:
        s.fill(rect(x, y, 3, length, 1.5), dark)
    for x in (-w / 2, w / 2 - OUTLINE):
        s.fill(rect(x, 0, OUTLINE, h), INK)
    s.fill(rect(-w / 2, 0, w, h), AIR, VEIL)
    s.save("Ads/Posters/" + name, (-w / 2, 0, w, h))


def lamp():
    """Stands on a frame's upper edge and shines down on the poster."""
    s = Sheet()
    s.fill(poly([(-15, 10), (15, 10), (50, 96), (-50, 96)]), s.linear(0, 10, 0, 96, [(0, "#fff3b8", 0.5), (1, "#fff3b8", 0)]))
    s.solid(rect(-4, 0, 8, 36), "#7c8794", "#4f5a6c", shine=False, depth=3)
    s.solid(poly([(-11, -10), (11, -10), (21, 8), (-21, 8)], 3), "#7c8794", "#4f5a6c", shine=False, depth=5)
    s.save("Ads/Posters/lamp", (-52, -16, 104, 112))


if __name__ == "__main__":
    charge(), mark(), submarine(), rocket(), burger()
    frame("frame-wood", W, H, 20, "#c98d55", "#925c34", False)
    frame("frame-steel", W * 0.8, H * 0.8, 16, "#93a1b4", "#5e6b80", True)
    pole("pole-wood", 30, "#b57c49", "#85532f", ((-8, 14, 38), (-4, 76, 30)))
    pole("pole-steel", 34, "#8794a8", "#58657a", ())
    lamp()
