"""What lies behind and under the battle: assets/Landscapes/. Layers and ground repeat sideways without a seam.

Far layers are mixed with the sky's lower colour, so depth needs no other trick."""
import math
import random

from drawing import *

W = 2048


def around(shape, width=W):
    """The part inside the picture, with what sticks out at one end coming in at the other."""
    return join(shape, moved(shape, width), moved(shape, -width))


class Layer(Sheet):
    def __init__(self, height, haze, amount):
        super().__init__()
        self.height, self.haze, self.amount = height, haze, amount
        self.area = box(-4, 0, W + 4, height + 4)  # beyond the picture's ends, or scaled copies show a seam

    def put(self, shape, color):
        shape = around(shape).intersection(self.area)
        self.fill(shape, mix(color, self.haze, self.amount))

    def lit(self, shape, light, dark, dx=-10, dy=-8):
        self.put(shape, dark)
        self.put(shape.intersection(moved(shape, dx, dy)), light)

    def ridge(self, base, waves, step=16):
        """Ground from a line of waves (height, count, phase) down to the picture's end; returns the line's height at x."""
        def top(x):
            return base - sum(h * math.sin(2 * math.pi * n * x / W + p) for h, n, p in waves)
        return top, Polygon([(-16, self.height + 9)] + [(x, top(x)) for x in range(-16, W + 17, step)] + [(W + 16, self.height + 9)])

    def hills(self, base, waves, light, dark, band=26):
        top, shape = self.ridge(base, waves)
        self.put(shape, light)
        self.put(moved(shape, 0, band), mix(light, dark, 0.5))
        self.put(moved(shape, 0, band * 2.6), dark)
        return top

    def done(self, path):
        self.save("Landscapes/" + path, (0, 0, W, self.height))


# Things that stand around. x, y: the middle of the foot; size 1 is about 100 units high.

def round_tree(l, x, y, k, leaf="#6fae45", shade="#4a8638", trunk="#7a5236"):
    l.put(rect(x - 5 * k, y - 40 * k, 10 * k, 46 * k), trunk)
    crown = join(circle(x, y - 74 * k, 28 * k), circle(x - 20 * k, y - 52 * k, 22 * k), circle(x + 21 * k, y - 50 * k, 21 * k))
    l.lit(crown, leaf, shade, -7 * k, -9 * k)


def house(l, x, y, k, wall="#f3e2bd", roof="#cf6a4a"):
    l.lit(rect(x - 34 * k, y - 42 * k, 68 * k, 50 * k), wall, darker(wall, 0.18), -14 * k, 0)
    l.put(rect(x + 12 * k, y - 84 * k, 11 * k, 30 * k), darker(roof, 0.3))
    l.lit(poly([(x - 44 * k, y - 40 * k), (x - 26 * k, y - 76 * k), (x + 26 * k, y - 76 * k), (x + 44 * k, y - 40 * k)], 3 * k), roof, darker(roof, 0.22), 0, -8 * k)
    l.put(rect(x - 20 * k, y - 30 * k, 13 * k, 14 * k, 2 * k), "#5b7f9c")
    l.put(rect(x + 6 * k, y - 30 * k, 13 * k, 38 * k, 2 * k), "#8a5a3c")


def mill(l, x, y, k):
    l.lit(poly([(x - 22 * k, y + 6), (x - 14 * k, y - 84 * k), (x + 14 * k, y - 84 * k), (x + 22 * k, y + 6)], 2), "#f6ead0", "#d6c29a", -10 * k, 0)
    l.put(poly([(x - 20 * k, y - 82 * k), (x, y - 108 * k), (x + 20 * k, y - 82 * k)], 3 * k), "#c4593f")
    for i in range(4):
        l.put(turned(join(rect(x - 2 * k, y - 150 * k, 4 * k, 62 * k), rect(x, y - 150 * k, 15 * k, 46 * k, 2)), 90 * i + 22, x, y - 88 * k), "#a4714a")
    l.put(circle(x, y - 88 * k, 5 * k), "#6d4630")


def mesa(l, x, y, w, h, light, dark):
    steps = poly([(x - w / 2 - 40, y), (x - w / 2 - 6, y - h * 0.52), (x - w / 2 + 6, y - h * 0.56), (x - w / 2 + 14, y - h), (x + w / 2 - 14, y - h), (x + w / 2 - 6, y - h * 0.56),
                  (x + w / 2 + 8, y - h * 0.5), (x + w / 2 + 44, y)], 7)
    l.lit(steps, light, dark, -w * 0.3, 0)
    for t, b in ((0.18, 9), (0.68, 12)):
        l.put(rect(x - w, y - h * (1 - t), 2 * w, b).intersection(steps), mix(light, dark, 0.75))


def cactus(l, x, y, k, light="#6f9c4a", dark="#4d7a3c"):
    shape = join(line([(x, y + 5), (x, y - 84 * k)], 19 * k), line([(x, y - 30 * k), (x - 25 * k, y - 34 * k), (x - 25 * k, y - 60 * k)], 13 * k), line([(x, y - 42 * k), (x + 24 * k, y - 46 * k), (x + 24 * k, y - 72 * k)], 13 * k))
    l.lit(shape, light, dark, -5 * k, -2 * k)


def pine(l, x, y, k, leaf="#4f8a84", shade="#35676c", snow="#f4fbff"):
    l.put(rect(x - 5 * k, y - 16 * k, 10 * k, 20 * k), "#6a4c45")
    for base, half, top in ((-10, 34, -62), (-38, 27, -88), (-64, 19, -116)):
        tier = poly([(x - half * k, y + base * k), (x, y + top * k), (x + half * k, y + base * k)], 3 * k)
        l.lit(tier, leaf, shade, -9 * k, 0)
        if snow:
            l.put(tier.intersection(blob([(x - 30 * k, y + (top + 30) * k), (x, y + (top - 20) * k), (x + 30 * k, y + (top + 30) * k), (x + 8 * k, y + (top + 20) * k), (x - 4 * k, y + (top + 30) * k)])), snow)


def peak(l, x, y, w, h, light, dark, cap=None):
    shape = poly([(x - w / 2, y), (x - w * 0.2, y - h * 0.66), (x, y - h), (x + w * 0.14, y - h * 0.74), (x + w * 0.24, y - h * 0.6), (x + w / 2, y)], 5)
    shadow = poly([(x, y - h - 9), (x + w, y - h), (x + w, y), (x + w * 0.12, y), (x + w * 0.02, y - h * 0.4), (x + w * 0.07, y - h * 0.62)])
    l.put(shape, light)
    l.put(shape.intersection(shadow), dark)
    if cap:
        c = h * 0.3
        snow = shape.intersection(poly([(x - w, y - h - 20), (x + w, y - h - 20), (x + w, y - h + c), (x + w * 0.09, y - h + c * 0.8), (x + w * 0.04, y - h + c * 1.25), (x - w * 0.03, y - h + c * 0.85), (x - w * 0.1, y - h + c * 1.35), (x - w, y - h + c)]))
        l.put(snow, cap)
        l.put(snow.intersection(shadow), mix(cap, dark, 0.45))


def volcano(l, x, y, w, h, light, dark, lava="#ffb04a"):
    left = curve([(x - w / 2, y), (x - w * 0.22, y - h * 0.5), (x - w * 0.09, y - h)])
    right = curve([(x + w * 0.09, y - h), (x + w * 0.22, y - h * 0.5), (x + w / 2, y)])
    shape = Polygon(left + right)
    l.put(shape, light)
    l.put(shape.intersection(poly([(x + w * 0.05, y - h - 9), (x + w, y - h), (x + w, y), (x + w * 0.2, y), (x + w * 0.07, y - h * 0.3), (x + w * 0.1, y - h * 0.55)])), dark)
    l.put(oval(x, y - h, w * 0.09, h * 0.03), lava)
    for dx, length in ((-0.035, 0.34), (0.01, 0.52), (0.055, 0.25)):
        l.put(Polygon(curve([(x + w * dx - 8, y - h), (x + w * dx * 1.7 - 7, y - h * (1 - length * 0.5)), (x + w * dx * 2.3, y - h * (1 - length)),
                             (x + w * dx * 1.7 + 7, y - h * (1 - length * 0.5)), (x + w * dx + 8, y - h)])).buffer(0), lava)


def spire(l, x, y, k, light, dark):
    shape = poly([(x - 20 * k, y + 8), (x - 11 * k, y - 70 * k), (x + 3 * k, y - 112 * k), (x + 14 * k, y - 60 * k), (x + 24 * k, y + 8)], 3)
    l.lit(shape, light, dark, -12 * k, 0)


def dead_tree(l, x, y, k, color="#33233b"):
    l.put(join(line([(x, y + 5), (x + 2 * k, y - 48 * k)], 11 * k), line([(x + 2 * k, y - 40 * k), (x - 20 * k, y - 74 * k)], 7 * k), line([(x + 2 * k, y - 44 * k), (x + 20 * k, y - 88 * k)], 7 * k),
               line([(x - 10 * k, y - 58 * k), (x - 26 * k, y - 60 * k)], 5 * k), line([(x + 12 * k, y - 68 * k), (x + 30 * k, y - 76 * k)], 5 * k)), color)


def scatter(seed, n, gap=0.35):
    """n places along the picture, evenly but not in rank and file, each with a random size."""
    chance = random.Random(seed)
    return [((i + chance.uniform(-gap, gap) + 0.5) * W / n, chance.uniform(0.75, 1.25)) for i in range(n)]


def meadow():
    haze = "#d3e3c4"
    l = Layer(440, haze, 0.62)
    l.hills(150, [(46, 2, 0.4), (26, 5, 1.2), (10, 9, 2)], "#7fb8a0", "#5f9a8c", 34)
    l.done("Meadow/far")
    l = Layer(512, haze, 0.36)
    top = l.hills(190, [(38, 3, 2.2), (18, 7, 0.3)], "#8cc45e", "#69a553")
    for x, k in scatter(3, 13):
        round_tree(l, x, top(x) + 6, 0.62 * k)
    for x, k in ((330, 0.95), (420, 0.75), (1390, 0.9)):
        house(l, x, top(x) + 12, k)
    mill(l, 1500, top(1500) + 10, 1)
    l.done("Meadow/middle")
    l = Layer(440, haze, 0.24)
    top = l.hills(190, [(26, 2, 1), (14, 5, 2.6)], "#7dba4c", "#5a9740")
    for x, k in scatter(11, 9):
        round_tree(l, x, top(x) + 8, 1.15 * k)
    for x, k in scatter(5, 14):
        l.lit(join(circle(x, top(x) + 2, 20 * k), circle(x + 24 * k, top(x) + 6, 15 * k), circle(x - 22 * k, top(x) + 7, 14 * k)), "#73b046", "#4c8a3a", -5, -7)
    l.done("Meadow/near")


def desert():
    haze = "#fbd9a6"
    l = Layer(460, haze, 0.6)
    for x, w, h in ((180, 210, 210), (440, 120, 130), (880, 300, 160), (1250, 150, 250), (1420, 110, 170), (1800, 230, 190)):
        mesa(l, x, 360, w, h, "#dd8a54", "#b8654a")
    l.hills(335, [(12, 2, 0), (7, 5, 1)], "#e7a766", "#d08c54", 24)
    l.done("Desert/far")
    l = Layer(480, haze, 0.34)
    for x, w, h in ((620, 230, 200), (1620, 170, 240), (1760, 120, 130)):
        mesa(l, x, 300, w, h, "#d97c48", "#ab5540")
    l.hills(230, [(34, 2, 2.4), (14, 5, 0.7)], "#efb468", "#d6924e", 24)
    l.done("Desert/middle")
    l = Layer(420, haze, 0.18)
    top = l.hills(190, [(30, 3, 0.5), (10, 7, 1.9)], "#eab062", "#cb8747", 22)
    for x, k in scatter(8, 8):
        cactus(l, x, top(x) + 6, 0.95 * k)
    for x, k in scatter(21, 9):
        l.lit(blob([(x - 34 * k, top(x) + 14), (x - 20 * k, top(x) - 18 * k), (x + 8 * k, top(x) - 26 * k), (x + 32 * k, top(x) + 14)]), "#c9774a", "#9a5340", -9, -6)
    l.done("Desert/near")


def snow():
    haze = "#e0ecf6"
    l = Layer(512, haze, 0.52)
    for x, w, h in ((120, 420, 250), (420, 520, 350), (800, 400, 230), (1100, 560, 390), (1460, 430, 270), (1790, 500, 330)):
        peak(l, x, 440, w, h, "#8aa9cc", "#6483ae", "#ffffff")
    l.hills(410, [(14, 3, 0), (7, 5, 2)], "#c4d9ea", "#a5c0da", 20)
    l.done("Snow/far")
    l = Layer(480, haze, 0.32)
    top = l.hills(200, [(34, 2, 1.1), (16, 5, 2)], "#e9f3fa", "#b7d0e4", 24)
    for x, k in scatter(2, 24):
        pine(l, x, top(x) + 8, 0.62 * k)
    for x, k in ((900, 0.9), (1010, 0.7)):
        house(l, x, top(x) + 12, k, "#b98a66", "#f4faff")
    l.done("Snow/middle")
    l = Layer(440, haze, 0.16)
    top = l.hills(200, [(24, 3, 2.9), (12, 5, 1)], "#f2f8fd", "#bdd5e8", 22)
    for x, k in scatter(17, 13):
        pine(l, x, top(x) + 8, 1.05 * k)
    l.done("Snow/near")


def embers():
    haze = "#c9655a"
    l = Layer(512, haze, 0.5)
    for x, w, h in ((330, 760, 320), (1010, 520, 200), (1570, 900, 400)):
        volcano(l, x, 440, w, h, "#6d4562", "#4d3150", "#ffd27a")
    l.hills(400, [(18, 3, 0), (10, 7, 2)], "#5d3b58", "#4a2f4d", 22)
    l.done("Embers/far")
    l = Layer(490, haze, 0.27)
    top = l.hills(230, [(30, 2, 2), (18, 5, 0.4), (8, 11, 1)], "#54354f", "#3f2843", 26)
    for x, k in scatter(6, 15):
        spire(l, x, top(x) + 4, 0.95 * k, "#5d3c56", "#41294a")
    l.done("Embers/middle")
    l = Layer(430, haze, 0.1)
    top, ground = l.ridge(190, [(24, 3, 1), (10, 7, 2)])
    l.put(ground, "#47304a")
    l.put(moved(ground, 0, 24), "#3a2740")
    for x, k in scatter(13, 9):
        dead_tree(l, x, top(x) + 4, 1.1 * k, "#3a2740")
    for x, k in scatter(30, 7):
        y = top(x) + 60
        l.put(blob([(x - 70 * k, y), (x - 20 * k, y - 7), (x + 70 * k, y + 2), (x + 10 * k, y + 9)]), "#ff8a3c")
        l.put(blob([(x - 44 * k, y + 1), (x - 10 * k, y - 3), (x + 44 * k, y + 2), (x + 8 * k, y + 5)]), "#ffd27a")
    l.done("Embers/near")


def clouds():
    """White, so that each sky can tint them."""
    for i, puffs in enumerate((((40, 62, 26), (78, 42, 36), (122, 52, 30), (156, 66, 20)), ((34, 44, 20), (64, 32, 26), (100, 46, 18)),
                               ((40, 74, 30), (84, 50, 42), (136, 40, 36), (184, 58, 34), (222, 78, 24)))):
        bottom = max(y + r for _, y, r in puffs) - 8
        left, right = puffs[0][0], puffs[-1][0]
        shape = rounded(join(*(circle(*puff) for puff in puffs), rect(left, bottom - 30, right - left, 30)).intersection(box(-99, -99, 999, bottom)), 7)
        s = Sheet()
        s.fill(shape, "#dfe8f4")
        s.fill(shape.intersection(moved(shape, -6, -13)), "#ffffff")
        s.save(f"Landscapes/cloud-{i + 1}")


# The ground: a strip along its upper edge, and what fills it.

GROUNDS = {  # crust, its light and shade; fill, its spots
    "Meadow": ("#7cc244", "#a9e060", "#4f8f34", "#9a6b45", "#87593a", "#b07f55"),
    "Desert": ("#f2c476", "#ffe3a4", "#cf9350", "#d79a5a", "#c4854b", "#e5ae6e"),
    "Snow": ("#f4fafe", "#ffffff", "#b4d0e6", "#7c93b4", "#6b82a5", "#8fa6c4"),
    "Embers": ("#5a4460", "#866a86", "#3c2b45", "#4a3348", "#3c283d", "#5a4055"),
}


def ground(name, crust, light, shade, fill, dark_spot, light_spot):
    chance = random.Random(name)
    s = Sheet()
    drops = [(0, 26), (18, 40), (36, 28), (56, 50), (78, 30), (98, 42), (118, 28), (142, 54), (166, 30), (186, 40), (208, 28), (230, 46)]
    if name in ("Desert", "Snow"):
        drops = [(x, 30 + (y - 26) * 0.45) for x, y in drops]
    edge = curve([(x - 256, y) for x, y in drops] + drops + [(x + 256, y) for x, y in drops])
    def tile(shape):
        return shape.intersection(box(-4, 0, 260, 64))
    def down(shift):
        return Polygon([(-256, 3), *[(x, y + shift) for x, y in edge], (480, 3)]).buffer(0)
    s.fill(tile(down(7)), darker(fill, 0.35), 0.55)
    s.fill(tile(down(0)), shade)
    s.fill(tile(down(-7)), crust)
    s.fill(rect(-4, 5, 264, 6), light)
    if name == "Embers":
        for x, w in ((30, 26), (108, 40), (196, 30)):
            s.fill(rect(x, 16, w, 6, 3), "#ff8a3c")
            s.fill(rect(x + 5, 17.5, w - 10, 3, 1.5), "#ffd27a")
    else:
        for x in (24, 66, 104, 150, 190, 238):
            s.fill(rect(x - 8, 17 + x % 3 * 2, 16 + x % 9, 4, 2), light, 0.7)
    s.fill(rect(-4, -4, 264, 9), INK)
    s.save(f"Landscapes/{name}/ground-edge", (0, 0, 256, 64))

    s = Sheet()
    area = box(-4, -4, 260, 260)
    s.fill(area, fill)
    placed = []
    while len(placed) < 15:
        x, y, r = chance.uniform(0, 256), chance.uniform(0, 256), chance.uniform(9, 24)
        if all(math.hypot((x - a + 128) % 256 - 128, (y - b + 128) % 256 - 128) > r + c + 10 for a, b, c in placed):
            placed.append((x, y, r))
    for i, (x, y, r) in enumerate(placed):
        stone = blob([(x + r * (1.25 if k % 2 else 1.05) * chance.uniform(0.8, 1.1) * math.cos(k * 1.05), y + r * 0.62 * math.sin(k * 1.05)) for k in range(6)])
        stone = join(*(moved(stone, dx, dy) for dx in (-256, 0, 256) for dy in (-256, 0, 256)))
        s.fill(stone.intersection(area), mix(fill, dark_spot if i % 3 else light_spot, 0.62))
    s.save(f"Landscapes/{name}/ground-fill", (0, 0, 256, 256))


def decorations():
    """Outlined like the machines: they stand on the ground beside them."""
    def tree(s):
        s.solid(poly([(-9, 0), (-7, -70), (7, -70), (11, 0)], 2), "#9a6a42", "#6d4529", shine=False)
        s.solid(rounded(join(circle(0, -128, 44), circle(-34, -90, 34), circle(35, -88, 33), circle(0, -84, 34)), 3), "#7cc244", "#4f8f34", depth=13)

    def bush(s):
        s.solid(rounded(join(circle(-30, -20, 20), circle(0, -32, 28), circle(30, -19, 19), rect(-44, -14, 88, 14, 6)), 2), "#7cc244", "#4f8f34", depth=9)

    def rock(s, light="#a9b0bd", dark="#767f92"):
        s.solid(poly([(-46, 0), (-40, -28), (-14, -48), (16, -42), (38, -20), (44, 0)], 5), light, dark, depth=12)
        s.fill(poly([(-4, -30), (10, -24), (4, -12), (-2, -18)], 1), dark)

    def sign(s):
        s.solid(rect(-6, -74, 12, 74, 2), "#8a5a38", "#5f3c24", shine=False)
        s.solid(poly([(-44, -92), (30, -92), (52, -72), (30, -52), (-44, -52)], 4), "#d9a066", "#a86f3e")
        s.fill(poly([(-22, -77), (4, -77), (4, -84), (22, -72), (4, -60), (4, -67), (-22, -67)], 1), "#7a4c2c")

    def cactus_plant(s):
        s.solid(join(line([(0, -4), (0, -104)], 32).difference(box(-30, 0, 30, 30)), line([(0, -34), (-36, -36), (-36, -70)], 21), line([(0, -52), (35, -54), (35, -90)], 21)), "#7cb04a", "#4c8038", depth=8)
        s.solid(star(4, -122, 13, 7, 6, r=1.5), "#ff7fa5", "#d14a78", depth=3, shine=False, outline=4)

    def pine_tree(s):
        s.solid(rect(-9, -26, 18, 26, 2), "#86604a", "#5d4034", shine=False)
        for base, half, top in ((-18, 56, -92), (-66, 46, -136), (-108, 34, -178)):
            tier = poly([(-half, base), (0, top), (half, base)], 5)
            s.solid(tier, "#4f9a8c", "#33706c", depth=9, shine=False)
            cap = tier.intersection(blob([(-44, top + 52), (0, top - 30), (44, top + 52), (14, top + 34), (0, top + 50), (-14, top + 34)]))
            s.fill(cap, "#f4fbff")
            s.edge(tier)

    def crystal(s, light="#ff9a4a", dark="#c9482f"):
        for points in ([(-34, 0), (-44, -44), (-30, -62), (-12, -40), (-8, 0)], [(10, 0), (16, -36), (34, -52), (42, -30), (36, 0)], [(-20, 0), (-22, -74), (0, -108), (20, -70), (16, 0)]):
            shape = poly(points, 2)
            x = max(points, key=lambda p: -p[1])[0]
            s.fill(shape, light)
            s.fill(shape.intersection(box(x + 3, -200, 99, 0)), dark)
            s.fill(shape.intersection(box(-99, -200, x - 10, 0)), "#ffd08a")
            s.edge(shape)

    def fence(s, light="#d9a066", dark="#a86f3e", cap=None):
        for y in (-26, -50):
            s.solid(poly([(-78, y), (78, y + 4), (78, y - 9), (-78, y - 13)], 2), light, dark, depth=5, shine=False)
        for x, top in ((-56, -70), (0, -76), (56, -68)):
            s.solid(poly([(x - 9, 0), (x - 9, top), (x, top - 9), (x + 9, top), (x + 9, 0)], 2), light, dark, depth=5, shine=False)
            if cap:
                s.solid(rounded(join(circle(x, top - 5, 10), rect(x - 12, top - 6, 24, 9, 4)), 2), cap, "#b4d0e6", depth=4, shine=False, outline=4)

    def tumbleweed(s):
        s.solid(circle(0, -27, 27), "#d0a35c", "#9c6f3c", depth=9, shine=False)
        for r, turn in ((19, 0), (11, 130)):
            arc = [(r * math.cos(math.radians(turn + a)), -27 + r * math.sin(math.radians(turn + a))) for a in range(0, 250, 10)]
            s.fill(line(arc, 4), "#7d5630")

    def snowman(s):
        for y, r in ((-25, 30), (-68, 22)):
            s.solid(circle(0, y, r).intersection(box(-60, -200, 60, 0)), "#f7fbff", "#b4d0e6", depth=9, shine=False)
        s.solid(join(rect(-23, -92, 46, 8, 3), rect(-14, -116, 28, 26, 3)), "#5b6478", "#3c4356", depth=6, shine=False)
        s.fill(join(circle(4, -72, 3), circle(16, -72, 3), circle(4, -36, 3), circle(4, -22, 3)), INK)
        s.solid(poly([(10, -68), (34, -61), (10, -60)], 1), "#ff9d2e", "#d9741a", depth=2, shine=False, outline=3)

    def charred_tree(s):
        s.solid(join(poly([(-14, 0), (-8, -50), (-6, -96), (6, -96), (9, -50), (15, 0)], 2), line([(0, -52), (-30, -80), (-34, -106)], 11), line([(2, -66), (30, -92), (30, -122)], 11),
                     line([(0, -90), (-6, -132)], 10)), "#6d5470", "#3f2c47", depth=6, shine=False)
        s.fill(poly([(-4, -12), (0, -40), (5, -12)], 1), "#ff8a3c")

    for path, draw in {"Meadow/fence": fence, "Desert/tumbleweed": tumbleweed, "Desert/sign": sign, "Snow/fence": lambda s: fence(s, cap="#f7fbff"),
                       "Snow/snowman": snowman, "Embers/tree": charred_tree, "Meadow/tree": tree, "Meadow/bush": bush, "Meadow/rock": rock, "Meadow/sign": sign, "Desert/cactus": cactus_plant,
                       "Desert/rock": lambda s: rock(s, "#e0a06a", "#a8654a"), "Snow/pine": pine_tree, "Snow/rock": lambda s: rock(s, "#dcebf6", "#93b0cc"),
                       "Embers/crystal": crystal, "Embers/rock": lambda s: rock(s, "#6d5470", "#463349")}.items():
        s = Sheet()
        draw(s)
        s.save("Landscapes/" + path)


if __name__ == "__main__":
    for draw in (meadow, desert, snow, embers, clouds, decorations):
        draw()
    for name, colors in GROUNDS.items():
        ground(name, *colors)
