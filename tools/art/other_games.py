"""Three other games, each with its hero: small pictures of 160 x 160, the second of which winks, and large ones of 556 x 256 and 256 x 292,
for a billboard 384 x 320, and for a banner 640 x 100: assets/OtherGames/."""
from scenery import *


class Card(Scene):
    def __init__(self, width, height, radius):
        super().__init__(width, height)
        self.area = rect(0, 0, width, height, radius)

    def hero(self, draw, x, y, k, wink=False):
        """draw gives (shape, light, dark) in units around its middle; without a dark tone it is flat, and without an outline."""
        for shape, light, dark in draw(wink):
            shape = moved(scaled(shape, k), x, y).intersection(self.area)
            if dark:
                self.solid(shape, light, dark, depth=9 * k, outline=max(4, 5 * min(k, 1.2)))
            else:
                self.fill(shape, light)

    def frame(self):
        self.edge(self.area.buffer(-3), width=6)


def eyes(x, y, gap, r, wink):
    left = (circle(x - gap, y, r), INK, None), (circle(x - gap - r * 0.3, y - r * 0.35, r * 0.36), "#ffffff", None)
    right = (circle(x + gap, y, r), INK, None), (circle(x + gap - r * 0.3, y - r * 0.35, r * 0.36), "#ffffff", None)
    shut = (line(curve([(x + gap - r, y + 1), (x + gap, y - r * 0.6), (x + gap + r, y + 1)]), r * 0.55), INK, None),
    return [*left, *(shut if wink else right)]


def smile(x, y, w, h, width=4):
    return line(curve([(x - w, y), (x, y + h), (x + w, y)]), width), INK, None


def apple(wink):
    body = blob([(0, -30), (22, -38), (44, -22), (46, 8), (28, 42), (8, 46), (0, 43), (-8, 46), (-28, 42), (-46, 8), (-44, -22), (-22, -38)])
    return [(line(curve([(0, -30), (3, -44), (12, -56)]), 8), "#8a5a3a", "#63402c"),
            (turned(oval(26, -50, 20, 10), -24, 26, -50), "#8ed04e", "#56903a"),
            (body, "#f0524a", "#b32c40"),
            *eyes(2, -2, 17, 7.5, wink), smile(2, 14, 11, 9),
            (circle(-26, 13, 6), "#ff8f86", None), (circle(30, 13, 6), "#ff8f86", None)]


def ferry(wink):
    balloon = oval(0, -22, 56, 32)
    return [(line([(-28, 2), (-20, 34)], 4), INK, None), (line([(28, 2), (20, 34)], 4), INK, None),
            (poly([(-50, -30), (-76, -48), (-78, 0), (-50, -14)], 4), "#f3ead0", "#c9b48a"),
            (balloon, "#ffab3d", "#d9702a"),
            (balloon.intersection(rect(-14, -60, 28, 90)), "#fff1d0", "#e8c690"),
            *eyes(0, -24, 12, 6.5, wink), smile(0, -11, 8, 6, 3.5),
            (poly([(-36, 28), (36, 28), (26, 50), (-24, 50)], 5), "#9a6a44", "#6d4632")]


def lantern(wink):
    body = oval(0, 6, 54, 34)
    return [(poly([(46, 6), (74, -16), (74, 28)], 5), "#ffb52e", "#c97a22"),
            (rect(-16, -46, 34, 26, 6), "#ffd84a", "#d9982a"),
            (line(curve([(-18, -38), (-40, -56), (-60, -40)]), 6), "#7c8794", "#56606e"),
            (circle(-62, -32, 11), "#fffbe0", "#ffe27a"),
            (body, "#ffd84a", "#d9982a"),
            (circle(-20, 4, 20), "#bdeeff", "#7fc4e6"),
            *eyes(-20, 3, 8, 5, wink), smile(-20, 12, 5, 4, 3),
            (circle(22, 4, 8), "#bdeeff", "#7fc4e6")]


def orchard_place(s):
    s.sky("#7cc4ee", "#fdf0c4", s.height * 0.75)
    s.cloud(s.width * 0.24, s.height * 0.2, 0.5)
    s.hills(s.height * 0.62, [(10, 260, 0.6), (5, 130, 1.4)], "#a4d468", "#7fb858", 16)
    for x, k in scatter(5, 0, s.width, max(2, s.width // 110)):
        trunk, crown = rect(x - 4, s.height * 0.56, 8, s.height * 0.12), circle(x, s.height * 0.5, 24 * k)
        s.put(trunk, "#8a5a3a")
        s.lit(crown, "#6fb046", "#4c8a3a", -5, -6)
        for a, b in ((-10, -4), (6, -10), (9, 8)):
            s.put(circle(x + a * k, s.height * 0.5 + b * k, 4), "#f0524a")
    s.hills(s.height * 0.8, [(7, 340, 2.4)], "#86c84e", "#5a9740", 20)


def ferry_place(s):
    s.sky("#5a8fe0", "#ffd9a8")
    s.put(circle(s.width * 0.8, s.height * 0.26, 70), s.radial(s.width * 0.8, s.height * 0.26, 70, [(0, "#fffbe0", 1), (0.35, "#fff0b8", 0.8), (1, "#fff0b8", 0)]))
    for x, k in scatter(8, 0, s.width, max(3, s.width // 90)):
        s.cloud(x, s.height * (0.98 - 0.08 * k), 1.0 * k, "#ffffff", "#f3d9d0")
    s.cloud(s.width * 0.14, s.height * 0.3, 0.45)


def lantern_place(s):
    s.sky("#2f7fb8", "#182c5e")
    for x in (0.2, 0.45, 0.78):
        s.put(Polygon([(s.width * x, -5), (s.width * x + 26, -5), (s.width * x - 30, s.height), (s.width * x - 100, s.height)]), "#9fe0ff", 0.12)
    for x, k in scatter(11, 0, s.width, max(3, s.width // 70)):
        reed = line(curve([(x, s.height), (x - 8 * k, s.height - 26 * k), (x + 6 * k, s.height - 52 * k), (x - 3, s.height - 74 * k)]), 9)
        s.put(reed, "#2fa58c" if k > 1 else "#23807e")
    s.hills(s.height * 0.92, [(7, 190, 1.2)], "#3d5a94", "#2c4374", 12)
    for x, y, r in ((0.7, 0.22, 6), (0.74, 0.36, 4), (0.9, 0.6, 5), (0.1, 0.42, 4)):
        s.edge(circle(s.width * x, s.height * y, r), "#bdeeff", 2.5)


for name, place, hero, size, band in (("tumble-orchard", orchard_place, apple, 1.12, ("#7cc46e", "#4f9a4a")),
                                      ("cloud-ferry", ferry_place, ferry, 0.86, ("#5a8fe0", "#3f6cc0")),
                                      ("deep-lantern", lantern_place, lantern, 0.88, ("#2f9fb8", "#1c5a8e"))):
    for ending in ("", "-wink"):
        s = Card(160, 160, 34)
        place(s)
        s.hero(hero, 80, 88, size, ending != "")
        s.frame()
        s.done(f"OtherGames/{name}{ending}")
    s = Card(556, 256, 20)
    place(s)
    s.hero(hero, 390, 134, size * 1.7)
    s.done(f"OtherGames/{name}-wide")
    s = Card(256, 292, 20)
    place(s)
    s.hero(hero, 128, 160, size * 1.5)
    s.done(f"OtherGames/{name}-tall")
    s = Card(384, 320, 0)
    place(s)
    s.hero(hero, 192, 176, size * 2.2)
    s.done(f"OtherGames/{name}-board")
    s = Card(640, 100, 14)
    s.sky(*band)
    for x in range(150, 640, 120):
        s.put(Polygon([(x, 0), (x + 56, 0), (x + 26, 100), (x - 30, 100)]), "#ffffff", 0.16)
    for x, y, k in ((568, 58, 0.36), (462, 46, 0.4), (352, 60, 0.46), (236, 46, 0.52), (96, 56, 0.8)):
        s.hero(hero, x, y, size * k, k in (0.4, 0.52))
    s.frame()
    s.done(f"OtherGames/{name}-banner")
