"""Where the lane battle is fought: Landscapes/Valley, at sunset, and Landscapes/Frost, by night. Their layers are shown twice as large as others."""
from landscapes import *


def tent(l, x, y, k, color="#d9604a"):
    roof = poly([(x - 46 * k, y - 34 * k), (x, y - 92 * k), (x + 46 * k, y - 34 * k)], 2)
    wall = poly([(x - 40 * k, y - 36 * k), (x + 40 * k, y - 36 * k), (x + 46 * k, y + 8), (x - 46 * k, y + 8)])
    l.put(rect(x - 1.5 * k, y - 122 * k, 3 * k, 34 * k), "#6d4630")
    l.put(poly([(x + 1 * k, y - 122 * k), (x + 26 * k, y - 114 * k), (x + 1 * k, y - 106 * k)]), "#ffd65a")
    l.lit(wall, "#fff0d2", "#dcb98e", -16 * k, 0)
    l.put(poly([(x - 9 * k, y + 8), (x, y - 36 * k), (x + 9 * k, y + 8)]), darker(color, 0.4))
    l.lit(roof, color, darker(color, 0.25), -14 * k, 0)
    for i in (-1, 1):
        l.put(poly([(x, y - 92 * k), (x + i * 30 * k, y - 34 * k), (x + i * 14 * k, y - 34 * k)]), "#fff0d2")


def cabin(l, x, y, k):
    house(l, x, y, k, "#7d6a86", "#e6f0fb")
    for dx in (-20, 6):
        l.fill(rect(x + dx * k, y - 30 * k, 13 * k, 14 * k, 2 * k), "#ffd98a")


def lake(l, y, h, color, glint):
    l.put(rect(-9, y, W + 18, h), color)
    for i, (x, k) in enumerate(scatter(44, 26)):
        l.put(rect(x, y + 5 + i * 7 % int(h - 12), 70 * k, 4, 2), glint)


def light(path, r, core, color, size=0.2):
    """A sun or a moon with the air around it."""
    s = Sheet()
    s.fill(circle(0, 0, r), s.radial(0, 0, r, [(0, color, 0.9), (0.3, color, 0.42), (1, color, 0)]))
    s.fill(circle(0, 0, r * size), core)
    s.save(path, (-r, -r, 2 * r, 2 * r))
    return s


def valley():
    haze = "#ffd0a0"
    light("Landscapes/Valley/sun", 420, "#fff6d8", "#ffe9a8")
    l = Layer(640, haze, 0.34)
    for x, w, h in ((90, 620, 330), (470, 540, 450), (800, 460, 280), (1130, 640, 520), (1500, 480, 340), (1810, 600, 430)):
        peak(l, x, 560, w, h, "#c7788f", "#665a9e", "#fff4e2")
    l.amount = 0.42
    l.hills(520, [(20, 3, 0), (9, 7, 2)], "#a8809f", "#8a6c96", 24)
    lake(l, 574, 70, "#ffd9a0", "#fff4d0")
    l.done("Valley/far")

    l = Layer(520, haze, 0.3)
    top = l.hills(250, [(40, 2, 2.2), (20, 5, 0.3), (7, 11, 1)], "#8fb765", "#5f9468", 34)
    for x, k in scatter(31, 30):
        round_tree(l, x, top(x) + 8, 0.55 * k, "#7fa95a", "#4f8360")
    for x, k in ((250, 0.8), (330, 0.62), (400, 0.74), (1330, 0.8), (1410, 0.66), (1770, 0.7)):
        house(l, x, top(x) + 12, k)
    for x in (560, 1560):
        mill(l, x, top(x) + 10, 0.9)
    l.done("Valley/middle")

    l = Layer(440, haze, 0.14)
    top = l.hills(220, [(24, 2, 1), (12, 5, 2.6)], "#7fb552", "#4f8f55", 30)
    for x, k in scatter(12, 19):
        round_tree(l, x, top(x) + 10, 0.95 * k, "#6fa64c", "#3f7d52")
    for x, k, color in ((210, 0.8, "#d9604a"), (330, 0.62, "#4f8fc0"), (900, 0.76, "#4f8fc0"), (1020, 0.6, "#d9604a"), (1105, 0.7, "#e0a03c"), (1690, 0.78, "#d9604a"), (1800, 0.6, "#e0a03c")):
        tent(l, x, top(x) + 26, k, color)
    for x, k in scatter(5, 22):
        l.lit(join(circle(x, top(x) + 44, 20 * k), circle(x + 24 * k, top(x) + 49, 15 * k), circle(x - 22 * k, top(x) + 50, 14 * k)), "#78b04c", "#468a4c", -5, -7)
    l.done("Valley/near")


def balloon():
    s = Sheet()
    for dx in (-13, 13):
        s.fill(line([(dx, 76), (dx * 2, 36)], 2.5), "#7a5236")
    s.fill(rect(-16, 74, 32, 22, 5), "#a8683a")
    skin = blob([(0, -70), (50, -48), (62, -4), (38, 36), (16, 56), (-16, 56), (-38, 36), (-62, -4), (-50, -48)])
    s.fill(skin, "#e8695a")
    for i in (-1, 1):
        s.fill(blob([(i * 6, -70), (i * 34, -46), (i * 40, -4), (i * 24, 38), (i * 11, 56), (i * 4, 56), (i * 13, 30), (i * 17, -4), (i * 14, -46)]).intersection(skin), "#fff0d2")
    s.fill(skin.difference(moved(skin, -14, -8)), "#7f4a7a", 0.4)
    s.save("Landscapes/Valley/balloon")


def aurora():
    s = Sheet()
    for i, (y, h, color, phase) in enumerate(((330, 250, "#58f0b8", 0), (250, 210, "#52c8f0", 1.7), (190, 150, "#b58aff", 3.1))):
        def edge(x):
            return y + 46 * math.sin(2 * math.pi * 2 * x / W + phase) + 20 * math.sin(2 * math.pi * 5 * x / W + 2 * phase)
        for x in range(0, W, 16):
            strength = 0.2 + 0.13 * math.sin(2 * math.pi * 7 * x / W + phase) + 0.09 * math.sin(2 * math.pi * 23 * x / W)
            a, b = edge(x), edge(x + 16)
            paint = s.linear(0, a, 0, a - h, [(0, color, 0), (0.08, color, strength * 1.6), (0.4, color, strength), (1, color, 0)])
            s.fill(poly([(x, a), (x + 16, b), (x + 16, b - h), (x, a - h)]), paint)
    s.save("Landscapes/Frost/aurora", (0, 0, W, 440))


def stars():
    chance = random.Random(4)
    s = Sheet()
    for _ in range(120):
        x, y, r = chance.uniform(6, W - 6), chance.uniform(6, 594), chance.choice((1.6, 2, 2.4, 3.6))
        s.fill(star(x, y, r * 2.2, r * 0.8, 4) if r > 3 else circle(x, y, r), "#ffffff", round(chance.uniform(0.4, 0.95), 2))
    s.save("Landscapes/Frost/stars", (0, 0, W, 600))


def frost():
    haze = "#6f9fd0"
    light("Landscapes/Frost/moon", 360, "#fbfdff", "#bfe0ff", 0.22)
    stars()
    aurora()
    l = Layer(640, haze, 0.34)
    for x, w, h in ((150, 560, 400), (520, 600, 300), (860, 520, 470), (1230, 660, 360), (1600, 560, 500), (1930, 480, 300)):
        peak(l, x, 560, w, h, "#6f93d0", "#3a4f94", "#eef7ff")
    l.hills(520, [(18, 3, 0), (9, 7, 2)], "#7fa6d8", "#5f86c4", 24)
    lake(l, 580, 64, "#8fd0e0", "#d8fff4")
    l.done("Frost/far")
    l = Layer(520, haze, 0.26)
    top = l.hills(250, [(40, 2, 1.1), (16, 5, 2)], "#b4d0f0", "#7f9fd4", 30)
    for x, k in scatter(2, 34):
        pine(l, x, top(x) + 8, 0.6 * k, "#3f6f94", "#2a4a7c", "#dcecff")
    for x, k in ((420, 0.85), (520, 0.66), (1240, 0.8), (1340, 0.7), (1430, 0.6)):
        cabin(l, x, top(x) + 14, k)
    l.done("Frost/middle")
    l = Layer(440, haze, 0.1)
    top = l.hills(220, [(24, 3, 2.9), (12, 5, 1)], "#d4e6fa", "#94b4e0", 26)
    for x, k in scatter(17, 20):
        pine(l, x, top(x) + 10, 0.95 * k, "#3f7890", "#28507c", "#eef7ff")
    for x, k in ((700, 0.95), (1580, 0.9)):
        cabin(l, x, top(x) + 22, k)
    l.done("Frost/near")


def road(name, slab, joint, under, tuft=None):
    """The lane is paved: its slabs tell from afar where tanks drive."""
    s = Sheet()
    area = box(-4, 0, 260, 64)
    drops = [(0, 40), (30, 50), (62, 42), (96, 54), (130, 44), (164, 56), (200, 42), (230, 50)]
    edge = curve([(x - 256, y) for x, y in drops] + drops + [(x + 256, y) for x, y in drops])
    s.fill(Polygon([(-256, 3), *edge, (480, 3)]).buffer(0).intersection(area), under)
    if tuft:
        s.fill(Polygon([(-256, 3), *[(x, y - 9) for x, y in edge], (480, 3)]).buffer(0).intersection(area), tuft)
    s.fill(rect(-4, 2, 264, 30), joint)
    for i in range(-1, 5):
        x = i * 64 + (8 if i % 2 else 0)
        shape = rect(x + 2, 4, (56 if i % 2 else 68) - 4, 24, 5).intersection(area)
        s.fill(shape, darker(slab, 0.16))
        s.fill(shape.intersection(moved(shape, 0, -6)), slab)
        s.fill(rect(x + 8, 7, 26, 4, 2).intersection(area), lighter(slab, 0.6))
    s.fill(rect(-4, -4, 264, 9), INK)
    s.save(f"Landscapes/{name}/ground-edge", (0, 0, 256, 64))


def along_the_lane():
    for name, light_color, dark in (("green", "#86b04a", "#56762f"), ("rust", "#d8604a", "#8a3327")):
        s = Sheet()
        s.solid(rect(-6, -300, 12, 300, 3), "#a8683a", "#6d4529", shine=False)
        s.solid(rect(-8, -282, 84, 11, 4), "#a8683a", "#6d4529", depth=4, shine=False)
        cloth = poly([(6, -270), (72, -270), (72, -132), (39, -156), (6, -132)], 2)
        s.solid(cloth, light_color, dark, depth=8)
        s.fill(star(39, -214, 21, 10, r=1), "#f3ead0")
        s.solid(circle(0, -306, 11), "#ffc42e", "#d98317", depth=4, shine=False)
        s.save(f"Landscapes/Valley/banner-{name}")
    s = Sheet()
    s.solid(poly([(-8, 0), (-12, -96), (12, -96), (8, 0)]), "#7c8794", "#4f5a6c", shine=False)
    s.solid(poly([(-34, -122), (34, -122), (22, -92), (-22, -92)], 3), "#7c8794", "#4f5a6c", shine=False)
    s.save("Landscapes/Valley/brazier")


def edge_glow():
    """Round the whole screen, to be tinted: drawn small and stretched."""
    s = Sheet()
    s.fill(rect(0, 0, 320, 180), s.radial(160, 90, 186, [(0, "#ffffff", 0), (0.62, "#ffffff", 0), (1, "#ffffff", 0.85)]))
    s.save("UI/edge-glow", (0, 0, 320, 180))


if __name__ == "__main__":
    for draw in (valley, balloon, frost, along_the_lane, edge_glow):
        draw()
    road("Valley", "#e6cfa4", "#8f7350", "#6c4a32", "#7cb04a")
    road("Frost", "#dfeaf6", "#6f86ac", "#4a5a84", "#f4fafe")
