"""The campaign's maps, 2400 x 1440: four lands side by side, those in which their levels are fought, with a road through them on which eight
levels lie. assets/Chapters/map-1 to 6, and Tables/map-layouts.json, which tells where the levels are."""
import json
import random

from landscapes import cactus, dead_tree, house, mesa, peak, pine, round_tree, spire, volcano
from lane import cabin, tent
from scenery import *

W, H = 2400, 1440
MIDDLE = (1200, 720)
# Canvas points, from the middle and upwards: two levels a land.
LAYOUTS = [
    [(-690, -150), (-520, 90), (-300, 190), (-130, -30), (70, -190), (270, -10), (470, 170), (670, -20)],
    [(-700, 130), (-500, -60), (-310, -200), (-120, 10), (60, 190), (270, 60), (450, -150), (660, 40)],
    [(-680, -40), (-520, 180), (-310, 50), (-140, -190), (80, -60), (250, 180), (480, 60), (660, -170)],
    [(-700, 170), (-540, -30), (-330, 110), (-120, 190), (40, -40), (250, -200), (470, -60), (650, 150)],
    [(-690, 20), (-560, -190), (-330, -100), (-150, 120), (60, 190), (230, -20), (440, -180), (670, -60)],
    [(-700, -120), (-500, 60), (-320, -150), (-90, -60), (80, 150), (290, 190), (450, -20), (660, -180)],
]
NAMES = ["Meadow", "Desert", "Snow", "Embers", "Valley", "Frost"]  # as the battles go through them: "backGround" in Prefabs/Battle/Battle.json
LANDS = [  # ground, its shade, patches, rim
    ("#8ccb55", "#6fae45", "#a3da6a", "#5a9740"),
    ("#f0bd6c", "#dd9d52", "#f8d28c", "#c4824a"),
    ("#eef5fb", "#c6dbec", "#ffffff", "#a9c5de"),
    ("#5f3f60", "#4a2f4d", "#6e4a6c", "#38233c"),
    ("#64986a", "#4f7c68", "#8cb56c", "#3f6658"),
    ("#7f9fdc", "#6684c8", "#a4c0f0", "#4a62a8"),
]


def thing(s, land, x, y, k, chance):
    roll = chance.random()
    if land == 0:
        house(s, x, y, 0.75 * k) if roll < 0.1 else round_tree(s, x, y, 0.8 * k)
    elif land == 1:
        if roll < 0.22:
            mesa(s, x, y, 120 * k, 120 * k, "#dd8a54", "#b8654a")
        elif roll < 0.7:
            cactus(s, x, y, 0.95 * k)
        else:
            s.lit(blob([(x - 34 * k, y + 6), (x - 20 * k, y - 20 * k), (x + 8 * k, y - 28 * k), (x + 32 * k, y + 6)]), "#c9774a", "#9a5340", -8, -5)
    elif land == 2:
        peak(s, x, y, 170 * k, 130 * k, "#8aa9cc", "#6483ae", "#ffffff") if roll < 0.18 else pine(s, x, y, 0.95 * k)
    elif land == 4:  # in the evening
        if roll < 0.16:
            peak(s, x, y, 170 * k, 130 * k, "#d98a94", "#7a62a0", "#fff0d8")
        elif roll < 0.34:
            tent(s, x, y, 0.75 * k, "#d9604a" if roll < 0.25 else "#4f8fc0")
        else:
            round_tree(s, x, y, 0.8 * k, "#96b450", "#5c8a48")
    elif land == 5:  # by night
        if roll < 0.18:
            peak(s, x, y, 170 * k, 130 * k, "#5f7cc4", "#34468c", "#eef7ff")
        elif roll < 0.28:
            cabin(s, x, y, 0.75 * k)
        else:
            pine(s, x, y, 0.95 * k, "#35607c", "#234468", "#dcecff")
    elif roll < 0.15:
        volcano(s, x, y, 210 * k, 130 * k, "#7a4f70", "#553a56", "#ffd27a")
    elif roll < 0.6:
        spire(s, x, y, 0.95 * k, "#7a5374", "#45304f")
    elif roll < 0.8:
        dead_tree(s, x, y, 1.1 * k, "#2c1d33")
    else:
        s.put(blob([(x - 60 * k, y), (x - 16 * k, y - 12 * k), (x + 60 * k, y + 2), (x + 8 * k, y + 14 * k)]), "#ff8a3c")
        s.put(blob([(x - 36 * k, y + 1), (x - 8 * k, y - 4), (x + 36 * k, y + 2), (x + 6 * k, y + 6)]), "#ffd27a")


def lands_of(number):
    return [(4 * number + i) % len(LANDS) for i in range(4)]


def draw(number, points):
    kinds = lands_of(number - 1)
    chance = random.Random(number)
    s = Scene(W, H)
    places = [(MIDDLE[0] + x, MIDDLE[1] - y) for x, y in points]

    def border(i):
        """The line between land i - 1 and land i."""
        if i in (0, 4):
            return [(-40 if i == 0 else W + 40, y) for y in range(-40, H + 81, 40)]
        x = (places[2 * i - 1][0] + places[2 * i][0]) / 2
        return [(x + 46 * math.sin(y / 120 + 2 * i + number) + 18 * math.sin(y / 41 + i), y) for y in range(-40, H + 81, 40)]

    lands = [Polygon(border(i) + border(i + 1)[::-1]).buffer(0) for i in range(4)]
    for i, (ground, shade, patch, rim) in enumerate(LANDS[kind] for kind in kinds):
        s.put(lands[i], ground)
        for _ in range(16):
            x0, _, x1, _ = lands[i].bounds
            x, y, r = chance.uniform(max(0, x0), min(W, x1)), chance.uniform(0, H), chance.uniform(60, 150)
            spot = oval(x, y, r, r * 0.45).intersection(lands[i].buffer(-12))
            s.put(spot, patch if chance.random() < 0.5 else shade, 0.55)
        if i:
            edge = line(border(i), 16)
            s.put(edge, rim)
            s.put(moved(edge, 9, 0).intersection(lands[i]), shade, 0.7)
    (left, first), (right, last) = places[0], places[-1]  # beyond them it goes on to the next chapters
    middle = curve([(min(left - 420, -60), first + 60), (left - 200, first + 30), *places, (right + 220, last - 30), (max(right + 460, W + 60), last)])
    road = line(middle, 46)
    s.put(line(middle, 62), "#3c3246", 0.35)
    s.put(road, "#e9d3a4")
    s.put(moved(road, 0, 8).difference(road), "#b98f58")
    s.put(moved(line(middle, 30), 0, -5), "#f7e8c2")

    free = line(middle, 150)
    stands = []
    for row in range(26):
        for column in range(34):
            x, y = (column + chance.uniform(0.1, 0.9)) * W / 34, (row + chance.uniform(0.1, 0.9)) * H / 26
            if chance.random() < 0.4 and not free.contains(Point(x, y - 16)) and not free.contains(Point(x, y - 80)):
                stands.append((y, x))
    taken = []
    for y, x in sorted(stands):
        land = next((i for i in range(4) if lands[i].buffer(-34).contains(Point(x, y))), None)
        if land is None or any(abs(x - a) < 74 and abs(y - b) < 52 for a, b in taken):
            continue
        taken.append((x, y))
        s.put(oval(x + 10, y + 3, 34, 11), "#1b2030", 0.16)
        thing(s, kinds[land], x, y, chance.uniform(0.7, 1.05), chance)
    s.done(f"Chapters/map-{number}")


def mist():
    s = Scene(320, 200)
    for x, y, r in ((70, 110, 46), (120, 80, 58), (180, 84, 62), (236, 108, 50), (150, 128, 60)):
        s.put(circle(x, y, r), s.radial(x, y, r, [(0, "#ffffff", 0.85), (0.6, "#ffffff", 0.5), (1, "#ffffff", 0)]))
    s.done("Chapters/mist")


if __name__ == "__main__":
    for i, points in enumerate(LAYOUTS, 1):
        draw(i, points)
    mist()
    rows = ",\n".join("  " + json.dumps({"picture": f"Chapters/map-{i}", "lands": [NAMES[kind] for kind in lands_of(i - 1)], "levels": [list(p) for p in points]}) for i, points in enumerate(LAYOUTS, 1))
    (ASSETS / "Tables/map-layouts.json").write_text(
        "// Written by tools/art/maps.py, as the roads lie where the levels do: canvas points from the middle of the chapter's map, upwards.\n// Two of them are fought in each of its lands.\n[\n" + rows + "\n]\n")
