"""Enemies of the waves that ask for aim and movement: a snail that slows, a lookout on stilts, a saw, a hopper, a catapult, a syringe, a furnace, a hive and the beetles that it sends.
assets/Units/Enemies/ and what they throw in Shots/. Designed facing right, drawn facing left, as those of units_enemies.py."""
from units_enemies import EMBER_BELLY, RIG, eye
from units_rig import *

GOO, GOO_SHADE = "#6fe6ff", "#2f9fd0"
POISON, POISON_SHADE = "#a6f04a", "#4fae3a"


class Foe(Unit):
    """moves: animations of its own, beside those of the rig. bare: its figure has no wheels, since nobody hides them."""

    def __init__(self, name, places, wheels, design, moves=None, hubs=None, bare=False, **more):
        super().__init__(f"Units/Enemies/{name}", RIG, -1, places, wheels, **{"track": None, **more})
        self.moves, self.bare = moves or {}, bare
        for picture, _, _, r in wheels:
            if picture not in self.wheel_pictures:
                hub, shade, cap = hubs or (STEEL, STEEL_SHADE, RUST)
                self.wheel(picture, r, hub, shade, 6 if r > 30 else 4, teeth=round(r * 0.4) if picture == "end-wheel" else 0, cap=cap)
        self.draw("default", design)

    def write(self, skeleton, file=None):
        for name, keys in self.moves.items():
            dark = {"flash.picture": None, "flash.alpha": None} if name == "Shoot" else {}  # what has an attack of its own uses no powder
            skeleton["animations"][name] = skeleton["animations"].get(name, {}) | dark | keys
        if self.bare:
            skeleton["slots"] = {name: look for name, look in skeleton["slots"].items() if not name.startswith("wheel")}
        super().write(skeleton, file)


# --- small -------------------------------------------------------------------------------------------------------------------------------

def snail(t):
    """A house of steel on a long foot, two lamps on stalks, and a snout full of goo."""
    s = t.part("antenna")
    for x0, x1, top in ((62, 50, -134), (82, 88, -140)):
        s.plain(line(curve([(x0, -82), (x0 + 3, -106), (x1, top)]), 9), RUST, RUST_SHADE, depth=3, outline=4)
        s.plain(circle(x1, top - 4, 12), FIRE, FIRE_SHADE, depth=4, outline=4)
        s.paint(circle(x1 + 3, top - 5, 4.5), INK)
    s = t.part("hull")
    s.slab(blob([(-104, -24), (-84, -42), (-30, -54), (30, -56), (54, -86), (84, -92), (104, -74), (98, -44), (84, -26), (0, -22)]), RUST, RUST_SHADE, depth=9)
    s.paint(line([(-70, -33), (72, -33)], 5), RUST_SHADE)
    s = t.part("barrel")
    s.plain(rect(88, -77, 22, 18, 4), DARK, DARK_SHADE)
    s.plain(poly([(106, -80), (124, -88), (124, -46), (106, -56)], 3), STEEL, STEEL_SHADE)
    s.paint(rect(117, -80, 4, 27, 2), GOO)
    s = t.part("turret")
    s.slab(circle(-22, -88, 51), STEEL, STEEL_SHADE, depth=12)
    spiral = [(-22 + (6 + 4.6 * a) * math.cos(a * 1.05 + 0.5), -88 + (6 + 4.6 * a) * math.sin(a * 1.05 + 0.5)) for a in [i * 0.25 for i in range(33)]]
    s.paint(line(spiral, 7), INK)
    s.glow(-20, -87, 11, GOO)
    s.rivets([(-60, -62), (-44, -46), (-20, -42)], STEEL_SHADE, 4)


def lookout(t):
    """A guard's cabin on legs so long that a level shot flies between them."""
    s = t.part("extra-1")
    s.plain(line([(26, -176), (-58, -36)], 11), DARK, DARK_SHADE, depth=3)
    s.plain(line([(-30, -176), (56, -36)], 11), DARK, DARK_SHADE, depth=3)
    s = t.part("hull")
    s.plain(line([(-32, -172), (-66, -34)], 14), STEEL, STEEL_SHADE, depth=4)
    s.plain(line([(32, -172), (66, -34)], 14), STEEL, STEEL_SHADE, depth=4)
    s.plain(rect(-50, -116, 100, 11, 3), STEEL, STEEL_SHADE, depth=4)
    for x in (-66, 66):
        s.plain(circle(x, -34, 10), RUST, RUST_SHADE, depth=3, outline=4)
    s = t.part("antenna")
    s.plain(rect(-33, -332, 7, 44, 2), DARK, DARK_SHADE, depth=2, outline=4)
    s.plain(poly([(-28, -332), (-72, -322), (-28, -308)], 1), RUST, RUST_SHADE, depth=4)
    s = t.part("barrel")
    s.plain(rect(22, -218, 72, 13, 3), STEEL, STEEL_SHADE, depth=4)
    s.plain(rect(86, -223, 17, 23, 4), DARK, DARK_SHADE)
    s = t.part("turret")
    s.slab(poly([(-60, -170), (-56, -232), (56, -232), (60, -170)], 6), RUST, RUST_SHADE, depth=11)
    s.paint(rect(-44, -274, 88, 44), "#40222a")
    s.plain(rect(-50, -276, 11, 48, 2), STEEL, STEEL_SHADE, depth=3, outline=4)
    s.plain(rect(39, -276, 11, 48, 2), STEEL, STEEL_SHADE, depth=3, outline=4)
    s.plain(circle(6, -244, 21), STEEL, STEEL_SHADE, depth=6, outline=4)
    s.plain(poly([(8, -254), (29, -250), (29, -238), (8, -240)], 2), FIRE, FIRE_SHADE, depth=3, outline=3)
    s.plain(rect(-64, -234, 128, 13, 4), STEEL, STEEL_SHADE, depth=5)
    s.slab(poly([(-76, -270), (-30, -304), (30, -304), (76, -270)], 5), STEEL, STEEL_SHADE, depth=9)
    s.rivets([(-42, -184), (42, -184), (0, -184)], DARK, 3.5)
    s.plain(rect(-72, -176, 144, 14, 4), DARK, DARK_SHADE, depth=5)


def saw(t):
    """A flat thing that hides under the line of fire, with a saw as large as itself."""
    s = t.part("exhaust")
    for x in (-92, -78):
        s.plain(turned(rect(x - 26, -44, 34, 10, 4), 24, x, -40), STEEL, STEEL_SHADE, depth=3, outline=4)
    s = t.part("barrel")
    blade = gear(76, -38, 40, 29, 11, 1)
    s.slab(blade, "#dfe5ee", STEEL, depth=6, shine=False)
    s.paint(circle(76, -38, 21), STEEL_SHADE)
    s.paint(circle(76, -38, 17), "#c3ccd8")
    for turn in range(0, 360, 90):
        s.paint(turned(circle(76, -51, 4), turn, 76, -38), INK)
    s = t.part("hull")
    s.slab(blob([(-98, -20), (-92, -38), (-50, -58), (6, -62), (50, -50), (66, -28), (56, -16), (0, -13)]), RUST, RUST_SHADE, depth=9)
    s.plain(line(curve([(-90, -27), (-10, -31), (58, -26)]), 11), STEEL, STEEL_SHADE, depth=4)
    s.rivets([(-66, -29), (-40, -30), (-14, -31)], INK)
    eye(s, [(8, -52), (34, -48), (46, -37), (14, -40)])
    s = t.part("turret")
    s.plain(line([(34, -24), (76, -38)], 15), DARK, DARK_SHADE)
    s.plain(circle(76, -38, 11), RUST, RUST_SHADE, depth=4, outline=4)


def hopper(t):
    """A grasshopper of steel: two long legs, folded until it leaps."""
    s = t.part("exhaust")  # the far leg
    leg(s, -30, DARK, DARK_SHADE, DARK_SHADE, INK)
    s = t.part("antenna")
    for x1, y1 in ((104, -158), (84, -166)):
        s.plain(line(curve([(62, -108), (72, -140), (x1, y1)]), 6), DARK, DARK_SHADE, depth=2, outline=3)
        s.plain(circle(x1, y1, 7), FIRE, FIRE_SHADE, depth=2, outline=3)
    s = t.part("hull")
    s.slab(blob([(-118, -66), (-104, -84), (-30, -104), (30, -108), (48, -84), (40, -58), (-40, -50)]), RUST, RUST_SHADE, depth=10)
    for x in (-78, -44, -10):
        s.paint(line(curve([(x, -94 - x * 0.06), (x + 8, -74), (x + 2, -54)]), 4), INK)
    s.plain(line([(34, -58), (48, -24)], 11), STEEL, STEEL_SHADE, depth=3)
    s = t.part("barrel")
    s.plain(rect(78, -80, 42, 13, 3), STEEL, STEEL_SHADE, depth=4)
    s.plain(rect(112, -84, 13, 21, 4), DARK, DARK_SHADE, depth=4)
    s = t.part("turret")
    s.slab(blob([(34, -96), (46, -118), (78, -120), (98, -98), (94, -72), (66, -56), (40, -66)]), STEEL, STEEL_SHADE, depth=9)
    eye(s, [(64, -108), (84, -104), (90, -88), (66, -92)])
    s = t.part("extra-3")  # the near leg
    leg(s, -14, STEEL, STEEL_SHADE, RUST, RUST_SHADE)


def leg(s, x, light, dark, knee, knee_dark):
    s.plain(line([(x - 62, -142), (x - 40, -26)], 13), light, dark, depth=4)
    s.slab(poly([(x + 8, -58), (x + 16, -78), (x - 52, -152), (x - 72, -140)], 6), light, dark, depth=8)
    s.plain(circle(x - 62, -142, 13), knee, knee_dark, depth=4, outline=4)


# --- medium ------------------------------------------------------------------------------------------------------------------------------

def catapult(t):
    """Two tall wheels, a frame of beams and a long arm with a bomb in its spoon."""
    s = t.part("extra-1")
    s.plain(line([(-46, -52), (4, -150)], 15), DARK, DARK_SHADE)
    s = t.part("barrel")  # lies along the arm, as if it pointed ahead
    s.plain(rect(-66, -157, 190, 17, 4), "#b98a5c", "#7d5638", depth=6)
    s.slab(rect(-84, -176, 44, 54, 7), DARK, DARK_SHADE, depth=12)
    s.paint(rect(-67, -173.5, 10, 49), RUST)
    s.plain(rect(22, -161, 11, 25, 3), STEEL, STEEL_SHADE, outline=4)
    s.plain(poly([(112, -158), (164, -158), (156, -126), (120, -126)], 5), STEEL, STEEL_SHADE, depth=7)
    s = t.part("extra-4")
    bomb(s, 138, -120, 20)
    s = t.part("hull")
    s.slab(poly([(-104, -46), (-104, -68), (100, -68), (112, -46)], 5), "#b98a5c", "#7d5638", depth=8)
    s.plain(line([(66, -56), (10, -146)], 17), RUST, RUST_SHADE, depth=7)
    s.plain(rect(-100, -72, 18, 30, 3), STEEL, STEEL_SHADE, outline=4)
    s.slab(poly([(50, -62), (54, -106), (84, -108), (108, -84), (112, -50), (56, -46)], 6), RUST, RUST_SHADE, depth=9)
    eye(s, [(76, -98), (88, -96), (102, -80), (78, -80)])
    s = t.part("turret")
    s.plain(circle(8, -148, 15), STEEL, STEEL_SHADE, depth=5)
    s.paint(circle(8, -148, 5), INK)


def syringe(t):
    """A huge syringe on a gun carriage, full of something green; its plunger goes in when it fires."""
    s = t.part("exhaust")
    s.plain(rect(-132, -123, 84, 12, 3), STEEL, STEEL_SHADE, depth=4)
    s.slab(rect(-140, -148, 17, 62, 6), RUST, RUST_SHADE, depth=8)
    s = t.part("barrel")
    s.plain(rect(92, -121, 74, 8, 1), "#e8eef6", STEEL, depth=3, outline=4)
    s.plain(poly([(74, -138), (96, -125), (96, -109), (74, -96)], 3), DARK, DARK_SHADE)
    glass = rect(-62, -149, 140, 64, 12)
    s.paint(glass, "#dff6ee")
    s.paint(rect(-40, -129, 118, 44, 8).intersection(glass), POISON_SHADE)
    s.paint(poly([(-40, -131), (-14, -126), (16, -132), (46, -126), (78, -131), (78, -100), (-40, -100)]).intersection(glass), POISON)
    for x, y, r in ((-16, -108, 6), (12, -98, 4), (32, -112, 7), (54, -102, 4)):
        s.paint(circle(x, y, r), "#dcff9a")
    s.plain(rect(-52, -146, 14, 58, 4), DARK, DARK_SHADE, depth=4, outline=0)
    s.paint(rect(-30, -142, 92, 6, 3), "#ffffff")
    s.edge(s.face(glass))
    for x in (-68, 64):
        s.plain(rect(x, -154, 18, 74, 5), RUST, RUST_SHADE, depth=9)
    s = t.part("hull")
    s.slab(poly([(-112, -30), (-104, -50), (-50, -74), (36, -74), (82, -48), (84, -30), (-20, -38)], 6), STEEL, STEEL_SHADE, depth=8)
    s.rivets([(-66, -54), (-40, -60), (-14, -60)], STEEL_SHADE)
    s = t.part("turret")
    s.slab(poly([(-30, -56), (-22, -92), (34, -92), (58, -72), (60, -50)], 6), RUST, RUST_SHADE, depth=8)
    eye(s, [(20, -84), (36, -82), (50, -68), (22, -68)])


def furnace(t):
    """A fat iron stove on tracks: plates all round, a grate full of embers and a wide nozzle below."""
    t.part("belly").slab(rect(-104, -70, 196, 44, 10), *EMBER_BELLY, shine=False)
    s = t.part("exhaust")
    s.plain(rect(-76, -262, 34, 90, 4), DARK, DARK_SHADE, depth=9)
    s.plain(poly([(-86, -268), (-32, -268), (-40, -246), (-78, -246)], 3), RUST, RUST_SHADE, depth=6)
    s = t.part("barrel")
    s.plain(rect(66, -112, 40, 34, 5), DARK, DARK_SHADE, depth=9)
    s.slab(poly([(98, -114), (132, -128), (140, -122), (140, -68), (132, -62), (98, -76)], 4), STEEL, STEEL_SHADE, depth=11)
    s.paint(rect(129, -118, 6, 46, 3), FIRE)
    s = t.part("turret")
    s.slab(blob([(-98, -88), (-104, -140), (-78, -186), (-20, -204), (44, -192), (82, -150), (84, -92), (60, -72), (-70, -72)]), RUST, RUST_SHADE, depth=14)
    s.plain(line(curve([(-101, -140), (-30, -152), (40, -150), (86, -138)]), 13), STEEL, STEEL_SHADE, depth=5)
    s.rivets([(-82, -144), (-50, -149), (-16, -151)], INK, 3.5)
    door = poly([(10, -134), (66, -130), (72, -90), (14, -88)], 7)
    s.paint(door, "#5a1f1c")
    s.paint(poly([(14, -108), (28, -122), (38, -108), (50, -124), (60, -108), (70, -114), (71, -92), (16, -90)]).intersection(door), FIRE_SHADE)
    s.paint(poly([(18, -100), (30, -110), (40, -98), (52, -110), (68, -98), (70, -92), (18, -91)]).intersection(door), "#ffe08a")
    for x in (24, 38, 52, 65):
        s.paint(rect(x, -134, 5, 48), INK)
    s.edge(s.face(door))
    eye(s, [(22, -178), (44, -176), (62, -158), (26, -162)])
    s = t.part("hull")
    s.slab(poly([(-122, -58), (-126, -96), (-104, -104), (-30, -84), (92, -84), (112, -58)], 7), STEEL, STEEL_SHADE, depth=11)
    s.slab(poly([(-112, -180), (-92, -196), (-84, -150), (-88, -92), (-112, -88), (-120, -130)], 5), STEEL, STEEL_SHADE, depth=10)
    s.rivets([(-100, -170), (-104, -110), (-106, -76), (-78, -72), (-50, -68), (-22, -68), (6, -68), (34, -68), (62, -68)], DARK, 3.5)


# --- big ---------------------------------------------------------------------------------------------------------------------------------

def hive(t):
    """A beehive of iron rings on a cart, with glowing holes, and a tube on top that lobs what lives in it."""
    t.part("belly").slab(rect(-130, -84, 250, 44, 10), *EMBER_BELLY, shine=False)
    s = t.part("barrel")
    s.slab(rect(8, -284, 74, 44, 6), STEEL, STEEL_SHADE, depth=13)
    s.slab(rect(74, -292, 24, 60, 7), DARK, DARK_SHADE, depth=12, shine=False)
    s.paint(rect(84, -288, 6, 52, 3), FIRE)
    s = t.part("turret")
    for i, (y, half) in enumerate(((-226, 58), (-192, 96), (-154, 120), (-114, 128))):
        light, dark = ((RUST, RUST_SHADE), (STEEL, STEEL_SHADE))[i % 2]
        s.slab(rect(-half - 6, y - 24, 2 * half, 47, 20), light, dark, depth=13, shine=i < 3)
    s.plain(circle(-6, -254, 24), DARK, DARK_SHADE, depth=9)
    for x, y, r in ((60, -152, 21), (-58, -190, 15)):
        s.paint(circle(x, y, r + 5), INK)
        s.paint(circle(x, y, r), FIRE_SHADE)
        s.paint(circle(x + 2, y + 3, r * 0.66), "#ffd27a")
    s.paint(join(circle(56, -144, 7), circle(67, -145, 6)), INK)
    s = t.part("hull")
    s.slab(poly([(-152, -58), (-160, -92), (134, -92), (158, -58)], 7), STEEL, STEEL_SHADE, depth=10)
    s.plain(poly([(-158, -74), (148, -74), (156, -56), (-154, -56)], 4), RUST, RUST_SHADE, depth=6)
    for x in (-112, -66, -20, 26, 72, 116):
        s.paint(circle(x, -65, 4), INK)
    eye(s, [(100, -90), (130, -89), (136, -78), (104, -78)])


def beetle(t):
    """What lives in the hive: a shell, a pair of pincers and too much temper."""
    s = t.part("antenna")
    s.plain(line(curve([(20, -50), (34, -70), (50, -72)]), 6), DARK, DARK_SHADE, depth=2, outline=3)
    s = t.part("barrel")
    for turn in (-16, 22):
        s.plain(turned(poly([(28, -36), (48, -46), (64, -34), (46, -34), (30, -26)], 1), turn, 28, -32), "#dfe5ee", STEEL, depth=3, outline=4)
    s = t.part("hull")
    s.slab(blob([(-44, -18), (-46, -40), (-22, -62), (8, -60), (30, -42), (38, -20), (0, -14)]), RUST, RUST_SHADE, depth=8)
    s.paint(line(curve([(-12, -61), (-8, -40), (-14, -18)]), 4), INK)
    s.paint(circle(-28, -38, 6), RUST_SHADE)
    s.paint(circle(4, -44, 5), RUST_SHADE)
    eye(s, [(14, -44), (24, -42), (32, -30), (16, -30)], 3)


# --- what they throw ---------------------------------------------------------------------------------------------------------------------

def bomb(s, x, y, r):
    s.plain(rect(x - r * 0.3, y - r * 1.45, r * 0.6, r * 0.7, 3), STEEL, STEEL_SHADE, depth=3, outline=4)
    s.slab(circle(x, y, r), DARK, DARK_SHADE, depth=r * 0.4, outline=4)
    band = rect(x - r, y - r * 0.2, 2 * r, r * 0.4).intersection(circle(x, y, r - 2))
    s.paint(band, FIRE)


def shots():
    s = Part(1)
    bomb(s, 0, 0, 24)
    s.paint(star(0, -36, 14, 6, 7), FIRE)
    s.paint(star(0, -36, 8, 4, 7), "#ffffff")
    s.save("Shots/charge")
    s = Part(1)
    drop = blob([(-40, 0), (-22, -9), (0, -20), (20, -14), (28, 0), (20, 14), (0, 20), (-22, 9)])
    s.slab(drop, GOO, GOO_SHADE, depth=8, shine=False, outline=4)
    s.paint(oval(8, -5, 11, 7), "#ffffff")
    s.save("Shots/goo")
    s = Part(1)
    s.slab(oval(0, 0, 30, 24), STEEL, STEEL_SHADE, depth=9)
    s.paint(rect(-8, -24, 15, 48).intersection(oval(0, 0, 28, 22)), RUST)
    s.paint(circle(16, 0, 7), INK)
    s.paint(circle(16, 0, 4), FIRE)
    s.edge(oval(0, 0, 30, 24))
    s.save("Shots/egg")


def all_foes():
    yield Foe("snail", {"hull": (0, -40), "turret": (-22, -60), "gun": (90, -68), "muzzle": (124, -68), "exhaust": (-80, -50), "antenna": (70, -84)},
              [("wheel", -58, -19, 19), ("wheel", 2, -19, 19), ("wheel", 60, -19, 19)], snail, recoil=8,
              moves={"Shoot": {"hull.angle": None, "turret.x": None, "events": [[0.3, "shoot"]], "barrel.scale": [[0, 1, 1], [0.25, 0.7, 1.35], [0.32, 1.35, 0.85, "OutQuad"], [0.55, 1, 1]],
                               "barrel.x": None, "antenna.angle": [[0, 0], [0.25, -14], [0.35, 12, "OutQuad"], [0.6, 0]]}})
    yield Foe("lookout", {"hull": (0, -170), "turret": (0, -172), "gun": (26, -212), "muzzle": (103, -212), "exhaust": (-40, -180), "antenna": (-30, -290)},
              [("wheel", -66, -22, 22), ("wheel", 66, -22, 22)], lookout, raised=-8, recoil=9,
              moves={"Shoot": {"hull.angle": None, "turret.x": None, "turret.angle": [[0, 0], [0.3, 2], [0.4, -2, "OutQuad"], [0.9, -1], [1.2, 0]], "events": [[0.35, "shoot"]],
                               "barrel.x": [[0, 0], [0.35, 0], [0.4, -9], [0.48, 0], [0.54, -9], [0.62, 0], [0.68, -9], [0.76, 0], [0.82, -9], [0.95, 0]]}})
    yield Foe("saw", {"hull": (0, -34), "turret": (40, -30), "gun": (76, -38), "muzzle": (112, -38), "exhaust": (-100, -44), "antenna": (-30, -50)},
              [("wheel", -54, -16, 16), ("wheel", 2, -16, 16), ("wheel", 44, -16, 16)], saw,
              moves={"Idle": {"gun.angle": [[0, 0], [1.2, 720, "Linear"]]}, "Move": {"gun.angle": [[0, 0], [0.6, 360, "Linear"]]},
                     "Shoot": {"hull.angle": [[0, 0], [0.4, 7], [0.5, -5, "OutQuad"], [0.8, 0]], "hull.x": [[0, 0], [0.4, 16], [0.5, -34, "OutQuad"], [0.62, -30], [1, 0]], "turret.x": None, "barrel.x": None,
                               "barrel.scale": [[0, 1], [0.4, 1.18], [0.5, 1.4, "OutQuad"], [0.65, 1.35], [1, 1]], "events": [[0.05, "whirr"], [0.5, "shoot"]]}})
    fold = {"exhaust.angle": [[0, 0], [0.1, -14], [0.25, 44, "OutQuad"], [1.1, 34], [1.6, 0]], "turret.angle": [[0, 0], [0.1, 5], [0.3, -9, "OutQuad"], [1.2, 4], [1.6, 0]]}
    yield Foe("hopper", {"hull": (0, -70), "turret": (44, -84), "gun": (80, -74), "muzzle": (125, -74), "exhaust": (-14, -66), "antenna": (62, -110)},
              [("wheel", -54, -18, 18), ("wheel", 50, -18, 18)], hopper, raised=-7, recoil=9, hang={"extra-3": "exhaust"},
              moves={"Jump": fold})
    yield Foe("catapult", {"hull": (0, -56), "turret": (8, -148), "gun": (8, -148), "muzzle": (138, -122), "exhaust": (-90, -60), "antenna": (-40, -100)},
              [("big-wheel", -62, -37, 37), ("big-wheel", 62, -37, 37)], catapult, raised=152, hubs=("#b98a5c", "#7d5638", STEEL), hang={"turret": "turret"},
              moves={"Shoot": {"barrel.x": None, "turret.x": None, "hull.angle": [[0, 0], [0.55, -1], [0.7, 4, "OutQuad"], [0.9, -1], [1.1, 0]], "events": [[0.62, "shoot"]],
                               "gun.angle": [[0, 0], [0.5, -12], [0.66, 78, "InQuad"], [0.74, 66], [0.84, 72], [1.7, 0]],
                               "extra-4.alpha": [[0, 1], [0.61, 1], [0.62, 0, "Jump"], [1.7, 0], [1.9, 1]]}})
    yield Foe("syringe", {"hull": (0, -56), "turret": (10, -70), "gun": (10, -117), "muzzle": (166, -117), "exhaust": (-60, -117), "antenna": (-40, -100)},
              [("big-wheel", -58, -34, 34), ("wheel", 56, -24, 24)], syringe, raised=7, recoil=8,
              hang={"exhaust": "exhaust"},
              moves={"Shoot": {"events": [[0.4, "shoot"]], "exhaust.x": [[0, 0], [0.34, 12], [0.46, -34, "OutQuad"], [0.8, -34], [1.3, 0]],
                               "barrel.x": [[0, 0], [0.34, -8], [0.42, 8, "OutQuad"], [0.7, 0]], "turret.x": None, "hull.angle": [[0, 0], [0.34, 3], [0.44, -3, "OutQuad"], [0.7, 0]]}})
    yield Foe("furnace", {"hull": (0, -70), "turret": (-8, -90), "gun": (70, -95), "muzzle": (140, -95), "exhaust": (-60, -262), "antenna": (-40, -100)},
              [("end-wheel", -100, -44, 24), ("road-wheel", -50, -31, 31), ("road-wheel", 14, -31, 31), ("end-wheel", 74, -44, 24)], furnace, track=("#8d7f86", "#5f5058"), recoil=6,
              moves={"Shoot": {"barrel.x": None, "hull.angle": None, "turret.x": None, "events": [[0.02, "shoot"]], "length": 3,
                               "turret.scale": [[0, 1, 1], [0.7, 1.07, 0.95], [0.85, 0.97, 1.04, "OutQuad"], [1.1, 1, 1], [1.5, 1.02, 0.99], [1.9, 1, 1], [2.3, 1.02, 0.99], [2.7, 1, 1]]}})
    yield Foe("hive", {"hull": (0, -80), "turret": (-6, -100), "gun": (-6, -254), "muzzle": (98, -262), "exhaust": (-130, -110), "antenna": (-40, -160)},
              [("road-wheel", -106, -40, 40), ("road-wheel", -6, -40, 40), ("road-wheel", 98, -40, 40)], hive, raised=52, recoil=20,
              moves={"Shoot": {"events": [[0.5, "shoot"]], "turret.x": None, "hull.angle": None,
                               "barrel.x": [[0, 0], [0.42, -14], [0.5, -26, "OutQuad"], [0.9, 0]],
                               "turret.scale": [[0, 1, 1], [0.14, 1.03, 0.97], [0.28, 0.98, 1.02], [0.42, 1.06, 0.92], [0.54, 0.96, 1.06, "OutQuad"], [0.9, 1, 1]]}})
    yield Foe("beetle", {"hull": (0, -36), "turret": (0, -40), "gun": (28, -32), "muzzle": (56, -32), "exhaust": (-40, -40), "antenna": (20, -50)},
              [("wheel", -24, -13, 13), ("wheel", 18, -13, 13)], beetle, recoil=4, bare=True)


def preview(unit, file):
    """The whole figure as it is designed, without the turns of its bones."""
    whole, parts = Sheet(), unit.skins[0][1]
    for slot in ("exhaust", "extra-1", "antenna", "belly", "wheels", "hull", "extra-2", "barrel", "extra-4", "turret", "extra-3"):
        if slot == "wheels":
            for picture, x, y, _ in unit.wheels:
                for shape, color, width in unit.wheel_pictures[picture].drawn:
                    shape = moved(shape, -x, y)
                    whole.edge(shape, color, width) if width else whole.fill(shape, color)
        elif slot in parts:
            for shape, color, width in parts[slot].drawn:
                if slot in ("barrel", "extra-4"):
                    x, y = unit.places["gun"]
                    shape = turned(shape, unit.raised, -x, y)
                whole.edge(shape, color, width) if width else whole.fill(shape, color)
    whole.save(file)


if __name__ == "__main__":
    import sys
    shots()
    for foe in all_foes():
        foe.save()
        print(foe.measures())
        if len(sys.argv) > 1:
            preview(foe, f"{sys.argv[1]}{foe.path.split('/')[-1]}")
