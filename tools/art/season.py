"""The lane between two castles, 1080 x 728: assets/Events/season. Most screens show 388 of its middle; tablets see more sky and earth."""
from landscapes import mill, round_tree
from scenery import *

W, H = 1080, 728
MORE = 170
GROUND = 300 + MORE


def crown(x, y, w, h, tooth):
    """The upper end of a wall: a band with teeth."""
    n = max(2, round(w / tooth / 2))
    step = w / (2 * n - 1)
    return join(rect(x, y, w, h, 3), *(rect(x + 2 * i * step, y - step * 0.8, step, step, 2) for i in range(n)))


def castle(s, x, y, k, way, wall, band, roof, glow):
    def at(shape):
        return moved(scaled(shape, k * way, k), x, y)
    def put(shape, color, depth=8, shine=False):
        s.solid(at(shape), color, depth=depth, shine=shine, outline=4)
    put(rect(-66, -300, 6, 76), "#7c8794", 2)
    put(poly([(-60, -298), (4, -282), (-60, -262)], 3), roof, 4)
    put(rect(-96, -176, 66, 176), wall)
    put(poly([(-112, -170), (-63, -236), (-14, -170)], 4), roof, 8, True)
    put(rect(-60, -112, 164, 112), wall, 10)
    put(crown(-68, -128, 180, 24, 13), band, 6)
    barrel = turned(rect(106, -160, 66, 22, 4), -8, 106, -150)
    put(join(barrel, turned(rect(160, -165, 18, 32, 4), -8, 106, -150)), "#5d6880", 6)
    put(rect(72, -170, 54, 170), wall)
    put(crown(62, -186, 74, 24, 9), band, 6)
    put(join(rect(-16, -46, 56, 46), circle(12, -46, 28)), "#5b3b2a", 6)
    for i in (-1, 1):
        s.fill(at(rect(10 + 14 * i, -66, 4, 66)), "#3a2419")
    for px, py in ((-70, -132), (92, -128), (92, -88)):
        s.fill(at(join(rect(px - 3, py, 16, 18), circle(px + 5, py, 8)).buffer(4)), INK)
        s.fill(at(join(rect(px - 3, py, 16, 18), circle(px + 5, py, 8))), glow)


def season():
    s = Scene(W, H)
    s.area = rect(0, 0, W, H, 22)
    s.sky("#4f9fe0", "#fde9bd", 250 + MORE)
    s.put(circle(540, 170 + MORE, 230), s.radial(540, 170 + MORE, 230, [(0, "#fffbe0", 1), (0.25, "#fff0b8", 0.75), (1, "#fff0b8", 0)]))
    for x, y, k in ((330, 60, 0.7), (760, 84, 0.6), (560, 40, 0.45)):
        s.cloud(x, y + MORE, k)
    s.far("#d3e3c4", 0.55)
    s.hills(206 + MORE, [(26, 420, 0.4), (10, 170, 1.2)], "#7fb8a0", "#5f9a8c", 16)
    s.far("#d3e3c4", 0.3)
    top = s.hills(246 + MORE, [(14, 380, 2.2), (6, 150, 0.3)], "#8cc45e", "#69a553", 14)
    for x, k in scatter(5, 290, 800, 9):
        round_tree(s, x, top(x) + 5, 0.42 * k)
    mill(s, 640, top(640) + 4, 0.6)
    s.far("#d3e3c4", 0)
    s.put(rect(-9, GROUND - 22, W + 18, 300), "#86c84e")
    s.put(rect(-9, GROUND - 4, W + 18, 300), "#b98f58")
    s.put(rect(-9, GROUND, W + 18, 34), "#e3c48c")
    for x in range(20, W, 92):
        s.put(rect(x, GROUND + 14, 44, 6, 3), "#fff0c8")
    s.put(rect(-9, GROUND + 40, W + 18, 300), "#5a9740")
    s.put(rect(-9, GROUND + 40, W + 18, 12), "#86c84e")
    castle(s, 158, GROUND + 4, 0.92, 1, "#f3ead0", "#86b04a", "#56762f", "#ffe08a")
    castle(s, W - 158, GROUND + 4, 0.92, -1, "#9aa5b4", "#c8553d", "#8a3327", "#ffb04a")
    s.done("Events/season")


if __name__ == "__main__":
    season()
