"""Enemies on the ground: assets/Units/Enemies/. units_all.py draws them. Designed facing right, drawn facing left."""
from units_rig import *

RIG = "Units/Enemies/rig"
EMBER_BELLY = ("#4b2f33", "#38232a")


def enemy(name, places, wheels, design, **more):
    t = Unit(f"Units/Enemies/{name}", RIG, -1, places, wheels, track=more.pop("track", ("#8d7f86", "#5f5058")), **more)
    for picture, _, _, r in wheels:
        if picture not in t.wheel_pictures:
            big = picture == "road-wheel"
            t.wheel(picture, r, STEEL if big else RUST, STEEL_SHADE if big else RUST_SHADE, 5 if r > 24 else 4,
                    teeth=0 if big or picture == "wheel" else round(r * 0.4), cap=RUST if big else STEEL)
    t.draw("default", design)
    return t


def eye(s, points, outline=4):
    """The glowing slit that all of them look through."""
    s.plain(poly(points, 3), FIRE, FIRE_SHADE, depth=4, outline=outline)


# --- small -------------------------------------------------------------------------------------------------------------------------------

def scout(t):
    """Quick and thin: a wedge with a big rear wheel, a fin and a long gun."""
    s = t.part("extra-1")
    s.plain(poly([(-80, -44), (-100, -112), (-72, -102), (-48, -60)], 4), DARK, DARK_SHADE, depth=6)
    s = t.part("hull")
    s.slab(poly([(-84, -40), (-82, -66), (-56, -80), (14, -78), (92, -40), (88, -26), (-30, -26)], 6), RUST, RUST_SHADE, depth=8)
    s.plain(poly([(46, -62), (94, -40), (89, -25), (58, -25)], 4), STEEL, STEEL_SHADE, depth=6)
    s.rivets([(-34, -56), (-16, -56), (2, -56)], RUST_SHADE)
    s = t.part("barrel")
    s.plain(rect(-6, -98, 78, 12, 4), STEEL, STEEL_SHADE, depth=4)
    s.plain(rect(64, -102, 22, 20, 5), DARK, DARK_SHADE)
    s = t.part("turret")
    s.slab(poly([(-50, -74), (-46, -102), (-18, -114), (8, -98), (16, -74)], 6), STEEL, STEEL_SHADE, depth=7)
    eye(s, [(-24, -103), (4, -94), (4, -85), (-24, -90)])


def buggy(t):
    """Two big wheels, a bent frame between them and a rifle over the handlebar."""
    s = t.part("exhaust")
    s.plain(turned(rect(-112, -66, 56, 13, 5), 14, -84, -60), STEEL, STEEL_SHADE, depth=4)
    s.plain(turned(rect(-120, -69, 17, 19, 5), 14, -84, -60), DARK, DARK_SHADE, depth=4)
    s = t.part("hull")
    s.plain(line([(66, -34), (44, -88)], 13), STEEL, STEEL_SHADE, depth=4)
    s.plain(line([(-58, -34), (-6, -54)], 13), STEEL, STEEL_SHADE, depth=4)
    s.slab(poly([(-78, -78), (-70, -90), (-28, -82), (0, -92), (44, -94), (58, -76), (22, -44), (-20, -40), (-44, -64)], 6), RUST, RUST_SHADE, depth=8)
    s.plain(circle(2, -62, 12), STEEL, STEEL_SHADE, depth=4, outline=4)
    s.plain(circle(56, -86, 9), FIRE, FIRE_SHADE, depth=3, outline=4)
    s = t.part("barrel")
    s.plain(rect(-30, -119, 34, 20, 5), DARK, DARK_SHADE)
    s.plain(rect(0, -114, 92, 10, 3), STEEL, STEEL_SHADE, depth=4)
    s.plain(rect(6, -128, 30, 10, 4), DARK, DARK_SHADE, depth=3, outline=4)
    s.plain(rect(84, -117, 14, 16, 4), DARK, DARK_SHADE, depth=4)
    s = t.part("turret")  # the driver: a helmet that is all machine
    s.slab(poly([(-52, -82), (-46, -108), (-16, -108), (-8, -82)], 5), DARK, DARK_SHADE, depth=6, shine=False)
    s.slab(blob([(-60, -112), (-58, -138), (-34, -152), (-8, -144), (2, -122), (-4, -108), (-30, -104)]), RUST, RUST_SHADE, depth=8)
    eye(s, [(-28, -134), (0, -132), (2, -118), (-26, -118)])


def mortar(t):
    """A low cart that carries a fat tube turned to the sky."""
    s = t.part("hull")
    s.plain(line([(-60, -40), (-100, -58), (-112, -52)], 11), DARK, DARK_SHADE, depth=4)
    s.slab(poly([(-76, -36), (-80, -62), (56, -62), (78, -44), (74, -30), (-64, -28)], 6), STEEL, STEEL_SHADE, depth=8)
    s.plain(poly([(-82, -64), (60, -64), (66, -52), (-80, -52)], 3), RUST, RUST_SHADE)
    s.rivets([(-54, -42), (-34, -42)], STEEL_SHADE)
    eye(s, [(30, -49), (62, -47), (66, -37), (34, -37)])
    s = t.part("barrel")
    s.slab(rect(-30, -92, 68, 46, 8), DARK, DARK_SHADE, depth=13, shine=False)
    s.plain(rect(-4, -96, 16, 54, 4), RUST, RUST_SHADE, depth=10)
    s.slab(rect(30, -99, 26, 60, 7), RUST, RUST_SHADE, depth=14)
    s = t.part("turret")
    s.slab(poly([(-44, -54), (-22, -92), (2, -92), (24, -54)], 6), STEEL, STEEL_SHADE, depth=7, shine=False)
    s.plain(circle(-10, -74, 10), RUST, RUST_SHADE, depth=4, outline=4)


def ram(t):
    """A barrel of powder on wheels behind a plough of spikes; its fuse burns."""
    s = t.part("exhaust")
    s.plain(poly([(-84, -62), (-110, -74), (-110, -32), (-84, -42)], 3), DARK, DARK_SHADE)
    s = t.part("antenna")
    s.edge(s.face(line([(-26, -102), (-32, -122), (-48, -128)], 2)), width=6)
    s.paint(star(-52, -130, 19, 8, 7), FIRE_SHADE)
    s.paint(star(-52, -130, 12, 6, 7), "#ffe98a")
    s = t.part("hull")
    s.slab(poly([(-84, -30), (-86, -56), (54, -56), (66, -30)], 5), STEEL, STEEL_SHADE, depth=7, shine=False)
    s = t.part("turret")
    s.slab(rect(-74, -104, 96, 60, 15), RUST, RUST_SHADE, depth=13)
    for x in (-56, -4):
        s.plain(rect(x, -107, 13, 66, 4), DARK, DARK_SHADE, depth=7, outline=4)
    s.paint(star(-24, -74, 19, 10, 8), INK)
    s.paint(star(-24, -74, 12, 6, 8), FIRE)
    s = t.part("extra-3")
    for tip in ((104, -116), (124, -84), (126, -50), (110, -18)):
        s.plain(poly([(42, tip[1] * 0.7 - 34), tip, (42, tip[1] * 0.7 - 6)], 1), "#dfe5ee", STEEL)
    s.slab(poly([(22, -112), (48, -122), (66, -64), (58, -8), (34, -10), (40, -62)], 5), STEEL, STEEL_SHADE, depth=8, shine=False)
    eye(s, [(34, -92), (50, -94), (56, -78), (42, -78)])


# --- medium ------------------------------------------------------------------------------------------------------------------------------

def cannon(t):
    """A crate of a tank: a toothed plough in front and a wide, short trumpet of a gun."""
    t.part("belly").slab(rect(-84, -66, 142, 40, 10), *EMBER_BELLY, shine=False)
    s = t.part("barrel")
    s.plain(poly([(22, -126), (66, -126), (100, -142), (110, -142), (110, -82), (100, -82), (66, -98), (22, -98)], 4), STEEL, STEEL_SHADE, depth=11)
    s.plain(rect(96, -145, 16, 66, 6), RUST, RUST_SHADE, depth=10)
    s.plain(rect(48, -132, 13, 40, 4), DARK, DARK_SHADE, depth=7)
    s.plain(circle(14, -112, 20), DARK, DARK_SHADE, depth=7)
    s = t.part("turret")
    s.plain(poly([(-66, -158), (-52, -172), (-34, -172), (-30, -152)], 3), DARK, DARK_SHADE, depth=6)
    s.slab(poly([(-86, -90), (-78, -156), (4, -156), (32, -124), (32, -90)], 7), RUST, RUST_SHADE, depth=10)
    eye(s, [(-28, -142), (12, -126), (12, -114), (-26, -120)])
    s.plain(rect(-70, -130, 26, 26, 4), STEEL, STEEL_SHADE, outline=4)
    s.rivets([(-63, -123), (-51, -123), (-63, -111), (-51, -111)], DARK)
    s = t.part("hull")
    s.slab(poly([(-106, -56), (-110, -92), (66, -92), (82, -56)], 6), STEEL, STEEL_SHADE, depth=8)
    s.paint(rect(-92, -82, 26, 5, 2.5), STEEL_SHADE)
    s.paint(rect(-92, -73, 26, 5, 2.5), STEEL_SHADE)
    s.plain(poly([(-112, -66), (74, -66), (78, -52), (-112, -52)], 4), RUST, RUST_SHADE, depth=6)
    teeth = [(70, -84), (96, -80), (108, -62), (100, -56), (116, -44), (104, -38), (118, -24), (102, -20), (114, -6), (90, -8), (78, -34)]
    s.plain(poly(teeth, 2), STEEL, STEEL_SHADE, depth=7)


def rockets(t):
    """A truck with a cab in front and two rockets on a ramp, their noses to the sky."""
    t.part("belly").slab(rect(-96, -62, 190, 34, 10), *EMBER_BELLY, shine=False)
    s = t.part("hull")
    s.slab(poly([(-118, -52), (-118, -80), (28, -80), (34, -124), (76, -124), (104, -86), (112, -52)], 6), RUST, RUST_SHADE, depth=9)
    eye(s, [(50, -114), (72, -114), (90, -90), (50, -90)])
    s.plain(poly([(-122, -66), (114, -66), (118, -50), (-122, -50)], 4), STEEL, STEEL_SHADE, depth=6)
    s.plain(rect(98, -62, 26, 32, 5), DARK, DARK_SHADE, depth=6)
    s.rivets([(-96, -73), (-72, -73), (-48, -73)], RUST_SHADE)
    s = t.part("barrel")
    for y in (-166, -128):
        s.plain(poly([(-96, y - 22), (-62, y - 12), (-62, y + 12), (-96, y + 22), (-86, y)], 2), RUST, RUST_SHADE)
        body = join(rect(-84, y - 14, 124, 28, 5), poly([(34, y - 14), (54, y - 12), (82, y), (54, y + 12), (34, y + 14)], 3))
        s.slab(body, "#e6e9f0", "#a9b2c4", depth=9, shine=False)
        s.paint(join(*[body]).intersection(box(36, y - 20, 99, y + 20)).buffer(-2), RUST)
        s.paint(rect(-46, y - 11.5, 12, 23), RUST)
        s.edge(s.face(body))
    s.plain(rect(-34, -186, 15, 78, 4), DARK, DARK_SHADE)
    s.plain(rect(10, -186, 15, 78, 4), DARK, DARK_SHADE)
    s = t.part("turret")
    s.slab(poly([(-86, -76), (-62, -124), (-36, -124), (-12, -76)], 6), STEEL, STEEL_SHADE, depth=8, shine=False)
    s.plain(circle(-49, -108, 12), RUST, RUST_SHADE, depth=5, outline=4)


def shield(t):
    """A small tank that hides behind a wall as tall as itself; the gun looks out of a slot."""
    t.part("belly").slab(rect(-84, -66, 150, 40, 10), *EMBER_BELLY, shine=False)
    s = t.part("exhaust")
    s.plain(rect(-108, -132, 18, 60, 3), DARK, DARK_SHADE)
    s.plain(rect(-113, -140, 28, 14, 5), RUST, RUST_SHADE)
    s = t.part("hull")
    s.slab(poly([(-112, -54), (-116, -78), (-98, -92), (62, -92), (74, -54)], 6), RUST, RUST_SHADE, depth=9)
    s.plain(line([(30, -72), (86, -72)], 16), DARK, DARK_SHADE)
    s = t.part("barrel")
    s.plain(rect(0, -121, 130, 18, 4), STEEL, STEEL_SHADE, depth=6)
    s.plain(rect(126, -127, 26, 30, 5), DARK, DARK_SHADE, depth=8)
    s = t.part("turret")
    s.slab(poly([(-78, -88), (-70, -128), (-48, -142), (2, -142), (22, -120), (26, -88)], 7), STEEL, STEEL_SHADE, depth=9)
    eye(s, [(-26, -130), (6, -128), (14, -114), (-24, -116)])
    s = t.part("extra-3")
    s.slab(poly([(40, -176), (70, -196), (104, -152), (116, -98), (112, -44), (92, -6), (52, -8), (62, -52), (64, -104), (56, -146)], 6), STEEL, STEEL_SHADE, depth=12)
    for y, x0, x1 in ((-158, 54, 98), (-38, 60, 108)):
        s.plain(poly([(x0 - 4, y - 12), (x1 - 3, y - 10), (x1 + 4, y + 9), (x0 + 2, y + 11)], 3), RUST, RUST_SHADE, depth=6)
        s.rivets([(x0 + 12, y), (x1 - 10, y)], INK, 3.5)
    s.paint(poly([(76, -126), (104, -120), (108, -100), (92, -84), (78, -100)], 4), INK)
    s.paint(poly([(81, -119), (100, -115), (103, -102), (92, -91), (83, -102)], 3), RUST)


# --- big ---------------------------------------------------------------------------------------------------------------------------------

def heavy(t):
    """A rolling fortress: stepped towers, two chimneys, a jaw and one huge gun."""
    t.part("belly").slab(rect(-124, -90, 232, 58, 12), *EMBER_BELLY, shine=False)
    s = t.part("exhaust")
    for x, top in ((-128, -206), (-98, -226)):
        s.plain(rect(x, top, 22, 110, 4), DARK, DARK_SHADE, depth=6)
        s.plain(rect(x - 5, top - 6, 32, 16, 5), RUST, RUST_SHADE)
    s = t.part("barrel")
    s.plain(rect(40, -188, 104, 40, 5), STEEL, STEEL_SHADE, depth=13)
    s.plain(rect(74, -194, 18, 52, 5), RUST, RUST_SHADE, depth=11)
    s.slab(rect(136, -198, 50, 60, 10), DARK, DARK_SHADE, depth=13)
    s.paint(rect(150, -195, 8, 54), RUST)
    s.paint(rect(166, -195, 8, 54), RUST)
    s.plain(circle(28, -168, 29), DARK, DARK_SHADE, depth=7)
    s = t.part("turret")
    s.plain(poly([(-56, -204), (-52, -236), (-8, -236), (2, -204)], 5), STEEL, STEEL_SHADE, depth=7)
    s.slab(poly([(-84, -136), (-80, -196), (-64, -212), (22, -212), (52, -180), (56, -136)], 8), RUST, RUST_SHADE, depth=12)
    eye(s, [(-22, -198), (34, -178), (34, -162), (-18, -170)], OUTLINE)
    s.plain(rect(-68, -184, 32, 34, 5), STEEL, STEEL_SHADE, depth=6, outline=4)
    s.rivets([(-60, -176), (-44, -176), (-60, -158), (-44, -158)], DARK)
    s = t.part("hull")
    s.slab(poly([(-156, -72), (-150, -118), (-128, -144), (70, -144), (112, -118), (138, -72)], 8), STEEL, STEEL_SHADE, depth=11)
    for x in (-130, -112, -94):
        s.paint(rect(x, -128, 9, 30, 4), STEEL_SHADE)
    s.rivets([(x, -110) for x in (-60, -36, -12, 12, 36, 60)], STEEL_SHADE)
    s.plain(poly([(-160, -88), (134, -88), (140, -68), (-160, -68)], 5), RUST, RUST_SHADE, depth=8)
    s.slab(poly([(112, -106), (140, -98), (166, -62), (150, -60), (160, -40), (142, -42), (146, -20), (128, -30), (116, -60)], 2), DARK, DARK_SHADE, depth=8)


def siege(t):
    """A flat carriage under a gun twice as long as itself, with a spade behind that holds it when it fires."""
    t.part("belly").slab(rect(-120, -76, 236, 46, 12), *EMBER_BELLY, shine=False)
    s = t.part("extra-1")
    s.plain(line([(-110, -84), (-164, -58)], 18), STEEL, STEEL_SHADE)
    s.slab(poly([(-150, -80), (-176, -70), (-196, -10), (-170, -6), (-152, -44)], 4), DARK, DARK_SHADE, depth=8, shine=False)
    s = t.part("hull")
    s.slab(poly([(-146, -62), (-140, -96), (-112, -106), (84, -106), (136, -82), (142, -62)], 7), STEEL, STEEL_SHADE, depth=10)
    s.plain(poly([(-150, -78), (140, -78), (148, -60), (-152, -60)], 5), RUST, RUST_SHADE, depth=7)
    s.rivets([(x, -69) for x in (-120, -80, -40, 0, 40, 80, 116)], RUST_SHADE, 3.5)
    s = t.part("barrel")
    s.slab(rect(-104, -188, 78, 50, 8), DARK, DARK_SHADE, depth=13, shine=False)
    s.slab(rect(-40, -182, 126, 38, 6), RUST, RUST_SHADE, depth=12)
    s.plain(rect(80, -177, 152, 28, 4), STEEL, STEEL_SHADE, depth=10)
    for x in (96, 146):
        s.plain(rect(x, -181, 13, 36, 4), DARK, DARK_SHADE, depth=8)
    s.slab(rect(222, -186, 22, 46, 6), RUST, RUST_SHADE, depth=11, shine=False)
    s.slab(rect(248, -186, 22, 46, 6), RUST, RUST_SHADE, depth=11, shine=False)
    s = t.part("turret")
    s.slab(poly([(-92, -102), (-62, -168), (-30, -178), (12, -168), (52, -102)], 8), STEEL, STEEL_SHADE, depth=11)
    s.slab(circle(-16, -152, 19), RUST, RUST_SHADE, depth=7, shine=False)
    eye(s, [(4, -142), (24, -134), (34, -116), (2, -118)])


def cruiser(t):
    """A ship on tracks: a ramming bow, a bridge, a funnel, and two turrets one behind the other."""
    t.part("belly").slab(rect(-170, -84, 330, 52, 12), *EMBER_BELLY, shine=False)
    s = t.part("exhaust")
    for x, top in ((-156, -206), (-120, -222)):
        s.slab(poly([(x - 4, top), (x + 22, top), (x + 28, -110), (x - 6, -110)], 3), DARK, DARK_SHADE, depth=7, shine=False)
        s.paint(rect(x - 1, top + 16, 24, 13), RUST)
    s = t.part("hull")
    s.slab(poly([(-192, -66), (-204, -126), (150, -126), (236, -138), (214, -92), (176, -56), (-176, -56)], 7), STEEL, STEEL_SHADE, depth=12)
    s.slab(poly([(-200, -92), (216, -96), (190, -66), (176, -54), (-178, -54), (-192, -66)], 5), RUST, RUST_SHADE, depth=10, shine=False)
    for x in range(-168, 100, 38):
        s.paint(circle(x, -109, 7), INK)
        s.paint(circle(x, -109, 4), FIRE)
    s.plain(circle(170, -110, 13), DARK, DARK_SHADE, outline=4)
    s = t.part("extra-4")  # the front turret, low on the deck, with a gun that can be aimed too
    s.slab(poly([(60, -122), (66, -150), (84, -162), (122, -160), (140, -142), (144, -122)], 6), RUST, RUST_SHADE, depth=8)
    eye(s, [(104, -151), (128, -147), (130, -136), (104, -139)])
    s = t.part("extra-2")
    s.plain(rect(126, -151, 78, 15, 4), STEEL, STEEL_SHADE, depth=5)
    s.plain(rect(196, -156, 20, 25, 5), DARK, DARK_SHADE, depth=6)
    s = t.part("barrel")
    s.plain(rect(30, -218, 106, 25, 4), STEEL, STEEL_SHADE, depth=9)
    s.plain(rect(64, -223, 15, 35, 4), RUST, RUST_SHADE, depth=8)
    s.slab(rect(130, -225, 30, 39, 7), DARK, DARK_SHADE, depth=10, shine=False)
    s = t.part("turret")
    s.slab(poly([(-78, -122), (-72, -170), (26, -170), (34, -122)], 5), STEEL, STEEL_SHADE, depth=9, shine=False)
    s.rivets([(-54, -146), (-32, -146), (-10, -146), (12, -146)], STEEL_SHADE, 4)
    s.plain(poly([(-66, -226), (-60, -264), (-20, -264), (-10, -226)], 5), STEEL, STEEL_SHADE, depth=8)
    s.slab(poly([(-84, -168), (-80, -214), (-60, -232), (14, -232), (42, -206), (46, -168)], 8), RUST, RUST_SHADE, depth=11)
    eye(s, [(-18, -219), (26, -206), (28, -192), (-14, -198)], OUTLINE)
    s.plain(rect(-66, -208, 30, 28, 5), DARK, DARK_SHADE, depth=6, outline=4)


def all_enemies():
    ends = "end-wheel"
    yield enemy("scout", {"hull": (0, -50), "turret": (-16, -76), "gun": (-14, -92), "muzzle": (86, -92), "exhaust": (-88, -60), "antenna": (-46, -96)},
                [("big-wheel", -48, -29, 29), ("wheel", 14, -21, 21), ("wheel", 62, -21, 21)], scout, track=None, recoil=14)
    yield enemy("buggy", {"hull": (0, -56), "turret": (-30, -84), "gun": (-10, -109), "muzzle": (98, -109), "exhaust": (-114, -66)},
                [("big-wheel", -62, -33, 33), ("big-wheel", 66, -33, 33)], buggy, track=None, recoil=12)
    yield enemy("mortar", {"hull": (0, -46), "turret": (-10, -58), "gun": (-10, -74), "muzzle": (56, -69), "exhaust": (-80, -50)},
                [("big-wheel", -30, -27, 27), ("wheel", 44, -19, 19)], mortar, track=None, raised=58, recoil=10)
    yield enemy("ram", {"hull": (0, -40), "turret": (-20, -56), "gun": (20, -64), "muzzle": (110, -64), "exhaust": (-110, -53), "antenna": (-26, -102)},
                [("wheel", -54, -24, 24), ("wheel", 6, -24, 24)], ram, track=None, hang={"extra-3": "hull"})
    yield enemy("cannon", {"hull": (0, -66), "turret": (-26, -92), "gun": (14, -112), "muzzle": (112, -112), "exhaust": (-100, -100)},
                [(ends, -87, -39, 21), ("road-wheel", -45, -27, 27), ("road-wheel", 8, -27, 27), (ends, 52, -39, 21)], cannon)
    yield enemy("rockets", {"hull": (0, -60), "turret": (-49, -80), "gun": (-49, -108), "muzzle": (82, -147), "exhaust": (-118, -70)},
                [("road-wheel", -82, -29, 29), ("road-wheel", -16, -29, 29), ("road-wheel", 74, -29, 29)], rockets, track=None, raised=24, recoil=10)
    yield enemy("shield", {"hull": (0, -66), "turret": (-26, -90), "gun": (0, -112), "muzzle": (152, -112), "exhaust": (-99, -140)},
                [(ends, -88, -39, 21), ("road-wheel", -46, -27, 27), ("road-wheel", 8, -27, 27), (ends, 50, -39, 21)], shield, hang={"extra-3": "hull"})
    yield enemy("heavy", {"hull": (0, -90), "turret": (-14, -140), "gun": (28, -168), "muzzle": (186, -168), "exhaust": (-102, -232)},
                [(ends, -132, -50, 27), ("road-wheel", -78, -34, 34), ("road-wheel", -10, -34, 34), ("road-wheel", 58, -34, 34), (ends, 110, -50, 27)], heavy)
    yield enemy("siege", {"hull": (0, -76), "turret": (-20, -104), "gun": (-16, -163), "muzzle": (270, -163), "exhaust": (-140, -90)},
                [(ends, -120, -44, 24), ("road-wheel", -66, -30, 30), ("road-wheel", -2, -30, 30), ("road-wheel", 62, -30, 30), (ends, 114, -44, 24)], siege, raised=9)
    yield enemy("cruiser", {"hull": (0, -90), "turret": (-20, -124), "gun": (24, -205), "muzzle": (160, -205), "exhaust": (-128, -222)},
                [(ends, -160, -50, 27), ("road-wheel", -92, -35, 35), ("road-wheel", -10, -35, 35), ("road-wheel", 72, -35, 35), (ends, 146, -50, 27)], cruiser,
                second_gun=((118, -143), (216, -143)))


def save():
    units = list(all_enemies())
    for unit in units:
        unit.save()
    return units
