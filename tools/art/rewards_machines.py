"""Small tanks and drones for the reward pictures: 21 and 8 toys, each told by its silhouette, its gun and its colours.

Tanks stand on y = 0 and look right, about 112 wide and 76 high; drones hover around 0, 0."""
from contextlib import contextmanager

from drawing import *

RANKS = {"D": "#8f9bb0", "C": "#58c24a", "B": "#3d8bf0", "A": "#9a5cff", "S": "#ff9d2e", "SSS": "#ee4040"}
DARK, STEEL, CREAM, GOLD, GLASS = "#4a5268", "#a3afc0", "#f3ead0", "#ffc42e", "#7fe3fa"


def rank_of_tank(n):
    return "D" if n < 4 else "C" if n < 8 else "B" if n < 12 else "A" if n < 16 else "S" if n < 20 else "SSS"


@contextmanager
def placed(s, x, y, size=1, turn=0):
    """Whatever is drawn inside lies there, at that size."""
    rotation = f" rotate({turn:g})" if turn else ""
    s.items.append(f'<g transform="translate({x:g} {y:g}){rotation} scale({size:g})">')
    yield
    s.items.append("</g>")


class Toy:
    """Draws with one width of outline, so that small copies keep theirs."""

    def __init__(self, sheet, outline):
        self.s, self.o = sheet, outline

    def put(self, shape, light, dark=None, depth=5, shine=False):
        self.s.solid(shape, light, dark, depth=depth, shine=shine, outline=self.o)

    def dot(self, shape, color, opacity=1):
        self.s.fill(shape, color, opacity)


# What tanks drive on

def track(t, main, second, x0=-48, x1=48, hubs=4, high=27):
    t.put(rect(x0, -high, x1 - x0, high, high / 2), DARK, "#333a4d", depth=4)
    for i in range(hubs):
        x = x0 + high / 2 + i * (x1 - x0 - high) / max(1, hubs - 1)
        t.dot(circle(x, -high / 2, high * 0.3), second)
        t.dot(circle(x, -high / 2, high * 0.12), DARK)


def wheels(t, main, second, places=((-36, 14), (0, 14), (36, 14))):
    for x, r in places:
        t.put(circle(x, -r, r), DARK, "#333a4d", depth=3)
        t.dot(circle(x, -r, r * 0.52), second)
        t.dot(circle(x, -r, r * 0.2), DARK)


def big_rear(t, main, second):
    wheels(t, main, second, ((2, 11), (32, 11)))
    wheels(t, main, second, ((-33, 19),))


def half_track(t, main, second):
    track(t, main, second, -50, 12, 3, 25)
    wheels(t, main, second, ((34, 14),))


def two_tracks(t, main, second):
    track(t, main, second, -52, -4, 2, 25)
    track(t, main, second, 4, 52, 2, 25)


def hover(t, main, second):
    for x in (-32, 0, 32):
        t.dot(oval(x, -3, 18, 7), GLASS, 0.45)
        t.dot(oval(x, -5, 11, 4), "#ffffff", 0.8)
        t.put(poly([(x - 13, -20), (x + 13, -20), (x + 9, -9), (x - 9, -9)], 2), second, depth=4)


# Hulls, their upper edge at y = -42

HULLS = {
    "slope": [(-50, -22), (-50, -36), (-42, -43), (26, -43), (53, -30), (52, -22)],
    "box": [(-50, -20), (-52, -43), (46, -43), (52, -20)],
    "boat": [(-44, -18), (-54, -43), (58, -43), (40, -18)],
    "wedge": [(-52, -22), (-46, -46), (-10, -46), (58, -24), (54, -19)],
    "step": [(-52, -20), (-52, -47), (-14, -47), (-10, -38), (50, -38), (56, -20)],
    "round": [(-50, -20), (-54, -34), (-38, -45), (38, -45), (54, -34), (50, -20)],
}


# Guns, from their pivot at 0, 0 to the right

def gun_plain(t, main, second):
    t.put(rect(0, -6, 34, 12, 3), second, depth=4)
    t.put(rect(29, -9, 14, 18, 4), main)


def gun_long(t, main, second):
    t.put(rect(0, -4, 50, 8, 2), second, depth=3)
    t.put(rect(42, -7, 10, 14, 3), DARK, depth=3)


def gun_twin(t, main, second):
    for y in (-8, 6):
        t.put(rect(0, y - 5, 40, 10, 3), second, depth=3)
        t.put(rect(33, y - 6, 9, 12, 3), main, depth=3)


def gun_trumpet(t, main, second):
    t.put(poly([(0, -7), (18, -7), (38, -17), (44, -17), (44, 17), (38, 17), (18, 7), (0, 7)], 2), second, depth=7)
    t.put(rect(37, -19, 9, 38, 4), main)


def gun_howitzer(t, main, second):
    def up(shape):
        return turned(shape, -32, 0, 0)
    t.put(up(rect(0, -9, 34, 18, 4)), second)
    t.put(up(rect(26, -12, 14, 24, 5)), main)


def gun_gatling(t, main, second):
    for y in (-9, -1, 7):
        t.put(rect(6, y - 3, 36, 7, 2), STEEL, depth=2)
    t.put(rect(2, -13, 14, 25, 5), second)
    t.put(rect(29, -12, 7, 23, 3), main, depth=3)


def gun_rockets(t, main, second):
    def up(shape):
        return turned(shape, -18, 0, 0)
    for y in (-11, 4):
        t.put(up(poly([(20, y - 5), (34, y - 5), (46, y + 1), (34, y + 7), (20, y + 7)], 2)), "#ee4b4b", depth=3)
    t.put(up(rect(-20, -20, 46, 34, 5)), main, depth=7)
    t.dot(up(rect(-12, -11, 30, 5, 2)), second)
    t.dot(up(rect(-12, 1, 30, 5, 2)), second)


def gun_mortar(t, main, second):
    def up(shape):
        return turned(shape, -58, 0, 0)
    t.put(up(rect(-4, -13, 34, 26, 6)), second, depth=6)
    t.put(up(rect(22, -17, 12, 34, 5)), main)


def gun_flame(t, main, second):
    t.s.fill(blob([(36, -4), (50, -15), (54, -6), (64, -7), (58, 2), (62, 9), (48, 10), (36, 5)]), "#ff8a2e")
    t.s.fill(blob([(37, -2), (47, -6), (54, 0), (47, 5), (37, 3)]), "#ffe98a")
    t.put(rect(0, -5, 30, 10, 3), second, depth=3)
    t.put(poly([(26, -7), (38, -11), (38, 11), (26, 7)], 2), DARK, depth=4)


def gun_laser(t, main, second):
    t.put(rect(0, -7, 26, 14, 3), main, depth=4)
    for x in (10, 20):
        t.put(rect(x, -11, 6, 22, 3), second, depth=3)
    t.put(poly([(28, -7), (48, -2), (48, 2), (28, 7)], 1), GLASS, "#37a9d4", depth=3)


def gun_rail(t, main, second):
    t.dot(rect(4, -4, 48, 8), GLASS)
    for y in (-11, 4):
        t.put(poly([(0, y), (50, y), (54, y + 3.5), (50, y + 7), (0, y + 7)], 1), second, depth=3)
    t.put(rect(14, -14, 8, 28, 3), main, depth=4)


def gun_coil(t, main, second):
    t.put(rect(0, -4, 30, 8, 2), second, depth=3)
    for x in (8, 16, 24):
        t.put(rect(x - 3, -9, 7, 18, 3), GOLD, depth=3)
    t.put(circle(38, 0, 10), GLASS, "#37a9d4", depth=4, shine=True)


def gun_drill(t, main, second):
    t.put(rect(0, -9, 16, 18, 3), main)
    t.put(poly([(14, -17), (22, -17), (56, 0), (22, 17), (14, 17)], 2), second, depth=7)
    for a in (26, 36):
        w = 16 - (a - 22) * 0.47
        t.dot(poly([(a, -w), (a + 4, -w + 2), (a - 2, w - 1), (a - 6, w)]), DARK)


# Turrets, standing on y = -42 around x = -8

TURRETS = {
    "dome": blob([(-32, -40), (-31, -56), (-16, -69), (4, -68), (16, -56), (18, -40)]),
    "box": poly([(-34, -40), (-34, -66), (10, -66), (18, -54), (18, -40)], 4),
    "flat": poly([(-34, -40), (-26, -57), (16, -57), (24, -40)], 4),
    "wedge": poly([(-40, -40), (-34, -68), (-20, -68), (22, -48), (22, -40)], 4),
    "ball": circle(-8, -57, 18),
    "tower": poly([(-28, -40), (-30, -70), (12, -70), (14, -40)], 3),
    "shell": blob([(-40, -40), (-32, -60), (-6, -70), (18, -56), (24, -40)]),
}

#   hull     drives on   turret   gun, its pivot            main       second     extra
TANKS = {
    1: ("slope", track, "dome", gun_plain, (12, -54), "#86b04a", CREAM, "star"),
    2: ("box", wheels, "box", gun_twin, (12, -55), "#5f9fc0", "#dfe7ee", None),
    3: ("wedge", half_track, "flat", gun_long, (8, -52), "#d9ac62", "#8d6a4a", None),
    4: ("box", track, None, gun_trumpet, (10, -58), "#d65a44", "#aeb8c6", "case"),
    5: ("slope", big_rear, None, gun_rockets, (-6, -60), "#f0b93a", "#6b5233", None),
    6: ("boat", wheels, "dome", gun_gatling, (12, -54), "#35a99a", CREAM, "antenna"),
    7: ("round", two_tracks, None, gun_mortar, (-6, -44), "#8a68c8", "#e2d8f2", "ammo"),
    8: ("step", track, "ball", gun_flame, (8, -56), "#ef7d32", "#5a4a52", "bottle"),
    9: ("wedge", hover, "flat", gun_laser, (8, -51), "#3565c4", "#dce8fa", None),
    10: ("box", track, "box", gun_howitzer, (6, -60), "#eef2f7", "#e0604a", "plough"),
    11: ("round", half_track, "shell", gun_drill, (14, -53), "#ffcc33", "#98a5b8", "stripes"),
    12: ("boat", two_tracks, "ball", gun_coil, (10, -57), "#28b5c8", "#e8f4f6", "ring"),
    13: ("wedge", big_rear, "wedge", gun_twin, (8, -53), "#ee6b9a", "#fff0f4", "fin"),
    14: ("step", track, "tower", gun_trumpet, (12, -56), "#5c7d4b", "#c8b57c", "castle"),
    15: ("wedge", track, "shell", gun_rail, (10, -54), "#8fa2ba", "#e9f0f7", "shark"),
    16: ("round", track, "dome", gun_flame, (14, -54), "#c9382f", GOLD, "horns"),
    17: ("boat", hover, "shell", gun_laser, (16, -54), "#7b3fd6", "#ffd45a", "saucer"),
    18: ("slope", two_tracks, "dome", gun_long, (12, -55), "#f7f9fc", "#4a9cf0", "wings"),
    19: ("box", track, "box", gun_gatling, (14, -55), "#3a3f52", "#ff5a3c", "spikes"),
    20: ("step", two_tracks, "box", gun_rail, (14, -54), "#d92f3a", GOLD, "crown"),
    21: ("wedge", hover, "ball", gun_coil, (8, -57), "#5b3fd0", "#7ff0ff", "crystals"),
}


def behind(t, extra, main, second):
    if extra == "antenna":
        t.put(rect(-28, -86, 5, 28, 2), DARK, depth=2)
        t.put(circle(-25.5, -86, 6), "#ee4b4b", depth=3)
    elif extra == "ammo":
        t.put(rect(-48, -62, 26, 24, 4), "#f0b93a")
    elif extra == "bottle":
        t.put(rect(-50, -70, 19, 32, 9), "#e0433a", depth=5, shine=True)
    elif extra == "fin":
        t.put(poly([(-52, -44), (-60, -76), (-44, -72), (-26, -46)], 3), "#c9407c")
    elif extra == "shark":
        t.put(poly([(-30, -58), (-36, -88), (-14, -78), (2, -60)], 4), main)
        t.put(poly([(-48, -34), (-62, -56), (-46, -54), (-36, -38)], 3), main)
    elif extra == "horns":
        for x, lean in ((-26, -12), (2, 10)):
            t.put(blob([(x - 6, -60), (x + lean * 0.7, -76), (x + lean * 1.3, -90), (x + 7, -72), (x + 7, -60)]), GOLD, depth=4)
    elif extra == "wings":
        for a, long in ((-152, 48), (-168, 44), (-184, 36)):
            t.put(moved(turned(rect(0, -7, long, 14, 7), a), -16, -50), "#cfe4ff", "#8fb8ee", depth=4)
    elif extra == "crown":
        t.put(poly([(-30, -62), (-36, -86), (-22, -76), (-10, -92), (2, -76), (16, -86), (10, -62)], 2), GOLD, "#e08a1a", depth=5)
        t.dot(circle(-10, -72, 4), "#ee4040")
    elif extra == "crystals":
        for x, y, lean in ((-42, -78, -10), (-24, -90, -4)):
            crystal = poly([(x - 8, -42), (x - 9 + lean / 2, y + 16), (x + lean, y), (x + 9 + lean / 2, y + 18), (x + 10, -42)], 1)
            t.put(crystal, "#7ff0ff", "#3a9fe0", depth=3)


def before(t, extra, main, second):
    if extra == "star":
        t.dot(star(-9, -54, 9, 4.2), second)
    elif extra == "stripes":
        for x in (-34, -16, 2, 20):
            t.dot(poly([(x, -37), (x + 8, -37), (x + 3, -27), (x - 5, -27)]), DARK)
    elif extra == "ring":
        t.put(oval(-8, -57, 28, 7, -8).difference(oval(-8, -58, 20, 3, -8)).difference(rect(-24, -80, 32, 22)), GOLD, depth=2)
    elif extra == "plough":
        t.put(poly([(46, -40), (60, -34), (54, -20), (63, -3), (50, -3), (44, -20)], 2), "#e0604a", depth=4)
    elif extra == "castle":
        t.put(poly([(-34, -66), (-34, -82), (-24, -82), (-24, -76), (-14, -76), (-14, -82), (-3, -82), (-3, -76), (7, -76), (7, -82), (17, -82), (17, -66)], 1), second, depth=5)
    elif extra == "saucer":
        t.put(circle(-8, -64, 13).intersection(box(-99, -99, 99, -60)), GLASS, "#37a9d4", depth=4, shine=True)
    elif extra == "spikes":
        for x in (-44, -30, -16, -2):
            t.put(poly([(x - 6, -64), (x, -80), (x + 6, -64)], 1), second, depth=3)
    elif extra == "shark":
        t.dot(circle(-2, -56, 4.5), DARK)
        t.dot(poly([(26, -34), (30, -26), (34, -32), (38, -25), (42, -29), (44, -24), (24, -25)]), "#ffffff")
    elif extra == "horns":
        t.dot(poly([(-16, -57), (-2, -53), (-3, -48), (-14, -50)]), "#ffe14a")


def tank(sheet, n, outline=4.5):
    hull, drive, turret, gun, pivot, main, second, extra = TANKS[n]
    t = Toy(sheet, outline)
    behind(t, extra, main, second)
    body = poly(HULLS[hull], 3)
    if drive is not hover:
        t.put(body, main, depth=6)
    with placed(sheet, *pivot):
        if turret or extra == "case":
            gun(t, main, second)
    if extra == "case":
        t.put(poly([(-44, -40), (-38, -76), (0, -76), (14, -60), (16, -40)], 5), main, depth=8, shine=True)
        t.dot(rect(-14, -66, 18, 8, 3), "#ffb347")
    if turret:
        t.put(TURRETS[turret], main, depth=7, shine=True)
        if extra not in ("star", "shark", "horns", "saucer"):
            t.dot(rect(-9, -55, 17, 7, 3), GLASS if main != "#28b5c8" else DARK)
    elif extra != "case":
        with placed(sheet, *pivot):
            gun(t, main, second)
    drive(t, main, second)
    # The hull comes last, over the wheels' upper edge.
    t.put(body, main, depth=6)
    t.dot(line([(-40, -29), (36, -29)], 4), second if extra != "stripes" else main)
    before(t, extra, main, second)


# Drones

def rotor(t, x, y, w, color="#dfe7ee"):
    t.put(rect(x - 2.5, y, 5, 12), DARK, depth=2)
    t.put(rect(x - w / 2, y - 4, w, 7, 3.5), color, depth=2)


def drone(sheet, n, outline=4.5):
    t = Toy(sheet, outline)
    if n == 1:  # four rotors and a camera
        for x in (-36, 36):
            rotor(t, x, -32, 42)
            t.put(rect(x - 7, -22, 14, 22, 5), STEEL, depth=3)
        t.put(line([(-36, -6), (36, -6)], 10), STEEL, depth=3)
        t.put(rect(-26, -24, 52, 40, 13), "#86b04a", depth=8, shine=True)
        t.put(circle(0, 12, 15), DARK, depth=4)
        t.dot(circle(0, 12, 8), GLASS)
        t.dot(circle(-3, 9, 2.8), "#ffffff")
    elif n == 2:  # a ball with one eye under a single rotor
        rotor(t, 0, -42, 74)
        t.put(rect(-42, -6, 84, 12, 5), "#dfe7ee", depth=4)
        t.put(circle(0, 0, 28), "#f0b93a", depth=9, shine=True)
        t.put(circle(8, 2, 14), "#ffffff", "#cfd8e6", depth=4)
        t.dot(circle(12, 3, 7), INK)
        t.dot(circle(10, 0, 2.5), "#ffffff")
    elif n == 3:  # a glider
        t.put(poly([(-46, -12), (-56, -36), (-40, -34), (-26, -12)], 3), "#2c6fc0")
        t.put(blob([(-50, -8), (-10, -18), (30, -16), (54, 0), (28, 13), (-20, 12)]), "#4a9cf0", depth=8, shine=True)
        t.put(poly([(-14, 0), (20, 0), (-10, 34), (-32, 34)], 4), "#dfe7ee", depth=5)
        t.put(blob([(18, -14), (32, -12), (40, -3), (20, -4)]), GLASS, "#37a9d4", depth=3)
    elif n == 4:  # a saucer
        t.dot(poly([(-18, 12), (18, 12), (32, 44), (-32, 44)]), "#b8ff7a", 0.45)
        t.put(circle(0, -12, 23).intersection(box(-99, -99, 99, -6)), "#b8ff7a", "#63c24a", depth=6, shine=True)
        t.put(oval(0, 2, 52, 16), "#a3afc0", depth=7, shine=True)
        for x in (-32, -11, 11, 32):
            t.dot(circle(x, 3 + (0 if abs(x) > 20 else 3), 4.5), "#ffe14a")
    elif n == 5:  # a bee
        for a in (-118, -62):
            t.put(moved(turned(oval(28, 0, 27, 12), a), -2, -10), "#e4f7ff", "#a8dcf2", depth=4)
        t.put(poly([(-36, -6), (-58, 4), (-36, 12)], 1), DARK, depth=3)
        body = oval(0, 4, 40, 23)
        t.put(body, "#ffcc33", depth=8)
        for x in (-26, -8):
            t.dot(rect(x, -40, 10, 80).intersection(body.buffer(-2)), DARK)
        t.put(circle(27, 4, 16), "#ffdf6a", depth=4)
        t.dot(oval(31, 2, 4.5, 6.5), INK)
        t.dot(circle(29.5, -1, 1.8), "#ffffff")
    elif n == 6:  # an airship
        t.put(poly([(-38, -14), (-58, -36), (-56, 6)], 3), "#a83442")
        t.put(oval(2, -12, 50, 24), "#e8505b", depth=9, shine=True)
        t.dot(rect(-46, -15, 96, 8, 3).intersection(oval(2, -12, 46, 22)), CREAM)
        t.put(rect(-18, 15, 40, 19, 7), "#c58a54", depth=5)
        for x in (-6, 10):
            t.dot(circle(x, 24, 4), "#ffe98a")
    elif n == 7:  # a jet with a beak
        t.s.fill(blob([(-44, -4), (-66, -8), (-56, 2), (-66, 10), (-44, 10)]), "#ff9d2e")
        t.put(poly([(-14, -6), (-46, -42), (-24, -42), (20, -8)], 3), "#5b3fa0")
        t.put(poly([(-48, -10), (10, -18), (58, 4), (10, 16), (-48, 14)], 5), "#9a6bff", depth=8, shine=True)
        t.put(poly([(-12, 6), (-40, 40), (-18, 38), (22, 8)], 3), "#7b4fe0")
        t.put(poly([(12, -11), (32, -3), (14, -2)], 1), "#ffe14a", depth=2)
    else:  # a crystal held by two golden rings
        t.dot(circle(0, 0, 50), "#7ff0ff", 0.25)
        rings = [(turn, oval(0, 0, 52, 17, turn).difference(oval(0, 0, 43, 9, turn))) for turn in (-24, 24)]
        for _, ring in rings:
            t.put(ring, GOLD, "#e08a1a", depth=3)
        gem = poly([(0, -42), (20, -14), (20, 14), (0, 42), (-20, 14), (-20, -14)], 2)
        t.put(gem, "#5ad6fa", "#2a78e0", depth=6)
        t.dot(poly([(0, -38), (0, 38), (-17, 13), (-17, -13)]), "#b8f2ff", 0.75)
        turn, ring = rings[0]
        t.put(ring.intersection(turned(box(-38, 0, 38, 60), turn)), GOLD, "#e08a1a", depth=3)
