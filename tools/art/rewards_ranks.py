"""Badges of military ranks and of honoured guests, 128 units square: assets/Rewards/Ranks/.

Three ranks share a tier: its colour, metal and build; chevrons, bars or stars count within it."""
from rewards import glint, glow
from drawing import *

BRONZE, SILVER, GOLD = ("#e0955a", "#9a5a30"), ("#e4ebf5", "#8f9db6"), ("#ffd23f", "#dc861b")
#        plate      metal   wings  crown  rays
TIERS = [("#7d8a5a", BRONZE, 0, False, None), ("#4f9a4a", SILVER, 0, False, None), ("#2f78d8", GOLD, 0, False, None),
         ("#8348e0", SILVER, 2, False, None), ("#f07f22", GOLD, 3, False, None), ("#dc2f3c", GOLD, 3, True, "#ffe07a")]


def wings(s, feathers, metal, y=64):
    for side in (0, 1):
        for i in reversed(range(feathers)):
            long = (72, 64, 56, 47)[i]
            feather = moved(turned(blob([(0, -9), (long - 20, -10), (long, -3), (long - 14, 8), (0, 9)]), -42 + 20 * i), 64, y)
            s.solid(mirrored(feather, 64) if side else feather, *metal, depth=4, shine=False, outline=4)


def crown(s, y, size=1, metal=GOLD, jewel="#ee4040"):
    shape = poly([(-24, 10), (-29, -14), (-13, -4), (0, -20), (13, -4), (29, -14), (24, 10)], 2)
    s.solid(moved(scaled(shape, size), 64, y), *metal, depth=5, shine=False, outline=4.5)
    s.fill(circle(64, y + 2 * size, 4.5 * size), jewel)


def chevron(s, y, metal, half=22):
    s.solid(poly([(64, y - 9), (64 + half, y + 5), (64 + half, y + 15), (64, y + 2), (64 - half, y + 15), (64 - half, y + 5)], 1), *metal, depth=3, shine=False, outline=4)


def stars(s, n, y, metal, size=12):
    places = {1: [(0, 0, 1.55)], 2: [(-14, 0, 1.15), (14, 0, 1.15)], 3: [(-14, 9, 1.05), (14, 9, 1.05), (0, -12, 1.05)]}[n]
    for dx, dy, k in places:
        s.solid(star(64 + dx, y + dy, size * k, size * k * 0.48, r=1), *metal, depth=3, shine=False, outline=4)


def rank(number):
    s = Sheet()
    tier, step = min(5, (number - 1) // 3), (number - 1) % 3 + 1
    plate, metal, feathers, crowned, rays = TIERS[tier]
    top = number == 19
    if top:
        glow(s, 64, 64, 63, "#fff0a8", 1)
        s.fill(star(64, 66, 62, 36, 12, turn=-75), "#ffe07a", 0.8)
        step, feathers, plate = 1, 4, "#3a2fb0"
    elif rays:
        glow(s, 64, 64, 63, rays, 0.8)
    if feathers:
        wings(s, feathers, metal if tier != 5 else ("#fff6dc", "#e0b060"), 60 if crowned else 62)
    lift = 8 if crowned else 0
    if tier == 0:
        shape = poly([(28, 20), (100, 20), (100, 82), (64, 112), (28, 82)], 8)
    elif tier == 1:
        shape = poly([(64, 10), (104, 26), (104, 80), (64, 116), (24, 80), (24, 26)], 7)
    else:
        shape = blob([(64, 10), (82, 19), (106, 20), (105, 62), (90, 94), (64, 118), (38, 94), (23, 62), (22, 20), (46, 19)])
    if feathers:
        shape = scaled(shape, 0.84, 0.92, 64, 68)
    shape = scaled(shape, 1, 1 - lift / 90, 64, 118)
    s.solid(shape, *metal, depth=7)
    inner = shape.buffer(-9 if feathers else -10)
    s.solid(inner, plate, darker(plate, 0.3), depth=-5, shine=False, outline=4)
    middle = 63 + lift * 0.6
    if tier == 0:
        for i in range(step):
            chevron(s, 56 + (i - (step - 1) / 2) * 15, metal, 19)
    elif tier == 1:
        for i in range(step):
            s.solid(rect(43, 77 - 13 * i, 42, 8, 2), *metal, depth=2, shine=False, outline=4)
        stars(s, 1, 72 - 13 * step, metal, 8.5)
    elif top:
        s.solid(poly([(64, middle - 22), (84, middle - 4), (64, middle + 26), (44, middle - 4)], 2), "#7ff0ff", "#2f9fe0", depth=5, shine=False, outline=4)
        s.fill(poly([(64, middle - 18), (64, middle + 20), (49, middle - 4)]), "#d4fbff", 0.8)
    else:
        stars(s, step, middle, metal, 12 if feathers else 14)
    if tier == 4:
        s.solid(poly([(64, 4), (76, 16), (64, 28), (52, 16)], 2), "#ff6a5a", "#b8242f", depth=3, shine=False, outline=4)
    if crowned:
        crown(s, 25, 1.05 if top else 0.88, jewel="#7ff0ff" if top else "#ee4040")
    if top:
        glint(s, 20, 26, 10)
        glint(s, 108, 100, 9)
    s.save(f"Rewards/Ranks/rank-{number}", (0, 0, 128, 128))


def vip(number):
    """A crowned medal over a ribbon; jewels count within the tier."""
    s = Sheet()
    tier, step = (number - 1) // 3, (number - 1) % 3 + 1
    metal, plate, jewel = [(BRONZE, "#4f8f6a", "#9af0b0"), (SILVER, "#2f78d8", "#8fe6ff"), (GOLD, "#8348e0", "#ff8ad0"), (GOLD, "#c9243c", "#7ff0ff")][tier]
    if tier > 1:
        glow(s, 64, 62, 63, "#ffe98a", 0.8 if tier == 2 else 1)
    if tier == 3:
        wings(s, 3, ("#fff6dc", "#e0b060"), 58)
        step = 3
    points = (8, 12, 16, 16)[tier]
    s.solid(star(64, 56, 50 if tier < 3 else 46, 42 if tier < 3 else 38, points, r=2), *metal, depth=6)
    s.solid(circle(64, 56, 34 if tier < 3 else 31), plate, darker(plate, 0.3), depth=-5, shine=False, outline=4)
    crown(s, 59, (0.94, 0.98, 1.02, 0.98)[tier], metal, jewel)
    for side in (0, 1):
        tail = poly([(24, 92), (4, 88), (11, 101), (4, 114), (30, 116)], 1)
        s.solid(mirrored(tail, 64) if side else tail, darker(plate, 0.2), shine=False, outline=4.5)
    s.solid(poly([(18, 86), (64, 94), (110, 86), (110, 112), (64, 120), (18, 112)], 3), plate, depth=4, shine=False)
    for i in range(step):
        x = 64 + (i - (step - 1) / 2) * 24
        s.solid(poly([(x, 96), (x + 10, 106), (x, 116), (x - 10, 106)], 1), jewel, darker(jewel, 0.3), depth=3, shine=False, outline=3.5)
    s.save(f"Rewards/Ranks/vip-{number}", (0, 0, 128, 128))


if __name__ == "__main__":
    for n in range(1, 20):
        rank(n)
    for n in range(1, 11):
        vip(n)
