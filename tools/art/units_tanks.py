"""The player's tanks: assets/Units/Tanks/. units_all.py draws them. Here are the first three; the others have their own files."""
import units_tanks_elite
import units_tanks_legend
import units_tanks_plain
import units_tanks_strong
from units_tanks_parts import *


# --- Tank 1: friendly and round, good at everything ----------------------------------------------------------------------------------------

def tank_1(t):
    flag(t, -52, -150, 66, "#ff9d2e", "#d9701b")
    t.part("belly").slab(rect(-98, -76, 196, 46, 12), "#3c4a35", "#2c3729", shine=False)

    s = t.part("exhaust")
    s.plain(poly([(-104, -92), (-118, -92), (-124, -128), (-106, -132)], 2), STEEL, STEEL_SHADE)
    s.plain(turned(rect(-130, -140, 30, 13, 5), -7, -115, -134), DARK, DARK_SHADE, depth=4)

    s = t.part("hull")
    s.slab(poly([(-124, -64), (-128, -84), (-112, -104), (58, -104), (116, -86), (130, -64)], 7), GREEN, GREEN_SHADE, depth=8)
    for y in (-93, -83):
        s.paint(rect(-96, y, 44, 6, 3), GREEN_SHADE)
    s.plain(poly([(-132, -72), (132, -72), (136, -60), (120, -54), (-120, -54), (-136, -60)], 5), CREAM, CREAM_SHADE, depth=6)
    s.plain(oval(106, -84, 9, 9), "#ffe98a", "#f0a92c", depth=4, outline=4)

    s = t.part("barrel")
    s.plain(rect(40, -138, 82, 28, 5), CREAM, CREAM_SHADE, depth=9)
    s.plain(rect(58, -141, 16, 34, 4), GREEN, GREEN_SHADE, depth=9)
    s.slab(rect(116, -145, 30, 42, 8), GREEN, GREEN_SHADE, depth=10)
    s.plain(circle(30, -124, 21), DARK, DARK_SHADE, depth=7)

    s = t.part("turret")
    s.plain(rect(-52, -172, 46, 20, 8), CREAM, CREAM_SHADE, depth=6)
    s.slab(blob([(-76, -104), (-74, -134), (-54, -158), (-12, -164), (24, -156), (42, -132), (46, -104), (0, -101)]), GREEN, GREEN_SHADE, depth=10)
    s.plain(rect(-4, -146, 36, 20, 9), GLASS, GLASS_SHADE)
    s.paint(turned(rect(4, -143, 6, 13, 2), 20, 7, -137), "#e9fcff")
    stars(s, [(-38, -128)], 17)


def tank_1_evolved(t, body, shade, trim, trim_shade, mark, flag_color):
    """The same face, grown up: plates over the track, a bustle behind the dome, two pipes and a gun with a double collar."""
    flag(t, -60, -168, 70, flag_color, darker(flag_color, 0.25), 2)
    t.part("belly").slab(rect(-98, -76, 196, 46, 12), "#3c4a35", "#2c3729", shine=False)

    s = t.part("exhaust")
    for x in (-132, -106):
        s.plain(poly([(x + 8, -92), (x - 6, -92), (x - 12, -142), (x + 6, -146)], 2), STEEL, STEEL_SHADE)
        s.plain(turned(rect(x - 18, -156, 30, 14, 5), -7, x, -148), DARK, DARK_SHADE, depth=4)

    s = t.part("hull")
    s.slab(poly([(-132, -64), (-138, -90), (-118, -112), (62, -112), (126, -90), (150, -60)], 7), body, shade, depth=9)
    for y in (-101, -90):
        s.paint(rect(-104, y, 44, 6, 3), shade)
    s.slab(poly([(112, -98), (140, -84), (160, -56), (152, -42), (120, -42), (112, -70)], 4), trim, trim_shade, depth=7, shine=False)
    s.plain(oval(112, -84, 8, 8), "#ffe98a", "#f0a92c", depth=4, outline=4)

    s = t.part("extra-2")
    for x, width in ((-136, 84), (-50, 84), (36, 88)):
        s.slab(poly([(x, -76), (x + width, -76), (x + width - 4, -42), (x + 8, -42)], 5), trim, trim_shade, depth=7, shine=False)
        s.rivets([(x + 15, -65), (x + width - 14, -65)], trim_shade, 3.5)
    s.paint(poly([(-16, -66), (-6, -66), (4, -54), (-6, -50), (-16, -50), (-6, -58)], 1), mark)

    s = t.part("barrel")
    s.plain(rect(44, -148, 92, 32, 5), trim, trim_shade, depth=10)
    s.plain(rect(66, -153, 17, 42, 4), body, shade, depth=10)
    s.slab(rect(126, -156, 20, 48, 6), body, shade, depth=11)
    s.slab(rect(150, -158, 24, 52, 8), body, shade, depth=11)
    s.plain(circle(34, -132, 24), DARK, DARK_SHADE, depth=8)

    s = t.part("turret")
    s.slab(poly([(-112, -124), (-108, -152), (-60, -158), (-60, -116)], 6), trim, trim_shade, depth=8, shine=False)
    s.plain(rect(-56, -190, 54, 24, 9), trim, trim_shade, depth=7)
    s.slab(blob([(-86, -110), (-84, -146), (-60, -174), (-14, -181), (28, -172), (48, -142), (52, -110), (0, -107)]), body, shade, depth=11)
    s.slab(poly([(-8, -124), (58, -130), (64, -112), (52, -104), (-2, -104)], 5), trim, trim_shade, depth=6, shine=False)
    s.plain(rect(-2, -160, 40, 22, 9), GLASS, GLASS_SHADE)
    s.paint(turned(rect(7, -157, 6, 15, 2), 20, 10, -150), "#e9fcff")
    s.paint(star(-42, -140, 25, 12, r=1), INK)
    stars(s, [(-42, -140)], 19, mark)


FIRST_WHEELS = [("drive-wheel", -104, -43, 23), ("road-wheel", -56, -29, 29), ("road-wheel", 0, -29, 29), ("road-wheel", 56, -29, 29),
                ("idler", 104, -43, 23)]


def design_1():
    t = Unit("Units/Tanks/tank-1", RIG, 1, {"turret": (-14, -104), "gun": (30, -124), "muzzle": (146, -124), "exhaust": (-116, -140), "antenna": (-52, -152)},
             FIRST_WHEELS)
    t.wheel("road-wheel", 29, CREAM, "#a89566", 5, cap=GREEN)
    t.wheel("drive-wheel", 23, GREEN, GREEN_SHADE, 4, teeth=9, cap=CREAM)
    t.wheel("idler", 23, CREAM, "#a89566", 3, cap=DARK)
    t.draw("default", tank_1)
    t.draw("Level_1", tank_1)
    return t


def design_1_evolved():
    t = Unit("Units/Tanks/tank-1-v2", RIG, 1, {"turret": (-16, -110), "gun": (34, -132), "muzzle": (174, -132), "exhaust": (-126, -158), "antenna": (-60, -168)},
             FIRST_WHEELS)
    t.wheel("road-wheel", 29, CREAM, "#a89566", 6, cap="#ff9d2e")
    t.wheel("drive-wheel", 23, GREEN, GREEN_SHADE, 4, teeth=9, cap=CREAM)
    t.wheel("idler", 23, CREAM, "#a89566", 3, cap=DARK)
    green = ("#6fae3f", "#467428", CREAM, CREAM_SHADE, "#ff9d2e", "#ff9d2e")
    t.draw("default", tank_1_evolved, *green)
    t.draw("Level_2", tank_1_evolved, *green)
    t.draw("Gold", tank_1_evolved, GOLD, GOLD_SHADE, "#3d4668", "#2a3150", "#fff3c4", "#e8455a")
    return t


# --- Tank 2: a dart with two long thin guns ----------------------------------------------------------------------------------------------

def tank_2(t, level):
    body, shade = [("#8ecf7a", "#55915a"), ("#63c08a", "#35805f"), ("#3fb09a", "#227468"), ("#2f9fb0", "#1d6680"), ("#2b7fc0", "#204f8c")][level - 1]
    trim, trim_shade = (GOLD, GOLD_SHADE) if level == 5 else (CREAM, CREAM_SHADE)
    accent, accent_shade = "#ff9d2e", "#d9701b"
    if level < 3:
        flag(t, -78, -128, 50, accent, accent_shade)
    t.part("belly").slab(rect(-90, -66, 176, 38, 10), "#2f4646", "#223436", shine=False)

    s = t.part("exhaust")
    for y in ((-82,), (-88, -70), (-88, -70), (-90, -70), (-90, -70))[level - 1]:
        s.plain(poly([(-112, y - 9), (-146, y - 14), (-146, y + 10), (-112, y + 7)], 2), STEEL, STEEL_SHADE)
        s.plain(rect(-156, y - 17, 13, 30, 4), DARK if level < 5 else GOLD, DARK_SHADE if level < 5 else GOLD_SHADE)

    if level >= 3:  # a tail fin that grows
        s = t.part("extra-1")
        high = (-172, -186, -200)[level - 3]
        if level >= 4:
            s.slab(poly([(-92, -88), (-124, -96), (-176, -136), (-150, -142), (-92, -118)], 4), accent, accent_shade, depth=7, shine=False)
        s.slab(poly([(-44, -92), (-112, -88), (-150, high), (-112, high - 4), (-84, -146)], 5), body, shade, depth=8)
        s.slab(poly([(-134, high + 34), (-156, high - 8), (-106, high - 12), (-96, high + 28)], 4), trim, trim_shade, depth=7, shine=False)

    s = t.part("hull")
    if level >= 4:  # blades before the nose
        for x, y in ((124, -40), (112, -66)):
            s.slab(poly([(x - 20, y - 14), (x + 46, y + 2), (x - 16, y + 12)], 2), trim if level == 5 else STEEL, trim_shade if level == 5 else STEEL_SHADE, shine=False)
    s.slab(poly([(-118, -50), (-126, -84), (-112, -98), (10, -100), (96, -74), (142, -46), (130, -38), (-104, -40)], 6), body, shade, depth=8)
    s.plain(poly([(36, -82), (92, -66), (124, -48), (60, -52)], 3), trim, trim_shade)
    s.paint(poly([(-112, -66), (30, -66), (42, -58), (-110, -58)], 2), accent)
    for x in (-104, -90, -76):
        s.paint(poly([(x + 4, -90), (x + 11, -90), (x + 5, -74), (x - 2, -74)], 1), shade)

    if level >= 2:  # plates over the track
        s = t.part("extra-2")
        plates = ((-112, 66), (-42, 66), (28, 66))
        for x, width in plates:
            s.slab(poly([(x, -58), (x + width, -58), (x + width - 12, -28), (x - 10, -28)], 4), trim, trim_shade, depth=6, shine=False)
            if level >= 3:
                s.paint(poly([(x + 24, -52), (x + 36, -52), (x + 26, -34), (x + 14, -34)], 1), accent if level < 5 else "#ffffff")
        if level == 5:
            s.glow(-62, -78, 13)

    s = t.part("barrel")
    length = 172
    thick = 11 if level < 3 else 14
    for y in (-128, -108):
        s.plain(rect(30, y - thick / 2, length - 40, thick, 3), STEEL if level < 5 else GOLD, STEEL_SHADE if level < 5 else GOLD_SHADE, depth=4)
        if level < 3:
            s.plain(rect(length - 22, y - 9, 22, 18, 4), DARK, DARK_SHADE)
        else:
            for x in (length - 38, length - 18):
                s.plain(rect(x, y - 10.5, 18, 21, 4), accent if level < 5 else "#f4f8ff", accent_shade if level < 5 else "#a9bcdc")
    s.slab(rect(8, -140, 52, 44, 8), trim, trim_shade, depth=8, shine=False)
    if level >= 4:
        s.plain(rect(84, -139, 15, 42, 4), body, shade)

    s = t.part("turret")
    s.slab(poly([(-106, -94), (-96, -130), (-50, -146), (6, -142), (42, -112), (40, -94)], 8), body, shade, depth=9)
    s.slab(poly([(-34, -138), (4, -135), (28, -115), (-26, -118)], 5), GLASS, GLASS_SHADE, shine=False)
    s.paint(poly([(-24, -134), (-16, -134), (-10, -121), (-18, -121)], 1), "#e9fcff")
    if level == 1:
        stars(s, [(-64, -116)], 13)
    if level >= 2:
        s.plain(poly([(-112, -112), (-44, -112), (-38, -92), (-104, -92)], 4), trim, trim_shade)
        stars(s, [(-90 + 18 * i, -102) for i in range(min(level - 1, 3))], 7.5, accent_shade if level < 5 else "#ffffff")
    if level == 5:
        s.slab(poly([(-92, -134), (-104, -170), (-78, -152), (-64, -178), (-48, -152), (-24, -166), (-36, -140)], 2), GOLD, GOLD_SHADE, depth=7)
        s.glow(-64, -148, 7, "#ff6a7d")


def design_2():
    t = Unit("Units/Tanks/tank-2", RIG, 1, {"hull": (0, -64), "turret": (-30, -94), "gun": (20, -118), "muzzle": (172, -118), "exhaust": (-156, -80), "antenna": (-78, -130)},
             [("drive-wheel", -88, -34, 25), ("road-wheel", -40, -22, 22), ("road-wheel", 8, -22, 22), ("idler", 62, -29, 22)])
    t.wheel("road-wheel", 22, CREAM, "#a89566", 4, cap="#ff9d2e")
    t.wheel("drive-wheel", 25, "#63c08a", "#35805f", 5, teeth=10, cap=CREAM)
    t.wheel("idler", 22, CREAM, "#a89566", 3, cap=DARK)
    return evolutions(t, tank_2)


# --- Tank 3: a fortress round one huge howitzer --------------------------------------------------------------------------------------------

def tank_3(t, level):
    body, shade = [("#a3a552", "#6d6f35"), ("#8c9c45", "#5a692e"), ("#6f8f3e", "#46602b"), ("#4f7d45", "#32523a"), ("#456b4c", "#2b463b")][level - 1]
    trim, trim_shade = (GOLD, GOLD_SHADE) if level == 5 else (CREAM, CREAM_SHADE)
    accent, accent_shade = "#e2553f", "#9f3034"
    flag(t, -84, -196, 50, accent, accent_shade, 1 + (level > 3))
    t.part("belly").slab(rect(-118, -88, 236, 56, 12), "#3d4030", "#2c2f27", shine=False)

    s = t.part("exhaust")
    for x, top in [(-134, -168), (-110, -186), (-158, -150)][:1 + (level >= 2) + (level >= 4)]:
        s.plain(rect(x - 10, top, 20, 90, 3), STEEL, STEEL_SHADE)
        s.plain(rect(x - 15, top - 8, 30, 16, 5), accent if level >= 3 else DARK, accent_shade if level >= 3 else DARK_SHADE)

    s = t.part("hull")
    if level >= 4:  # a toothed plough
        for y in (-92, -66, -40):
            s.slab(poly([(136, y - 14), (204, y + 6), (138, y + 16)], 2), trim if level == 5 else STEEL, trim_shade if level == 5 else STEEL_SHADE, shine=False)
    s.slab(poly([(-144, -70), (-152, -104), (-136, -130), (96, -130), (136, -112), (150, -70)], 8), body, shade, depth=11)
    for x in (-126, -110, -94):
        s.paint(rect(x, -118, 9, 28, 4), shade)
    s.slab(poly([(-154, -80), (152, -80), (158, -64), (146, -56), (-146, -56), (-158, -64)], 5), trim, trim_shade, depth=7, shine=False)
    s.plain(circle(122, -98, 10), "#ffe98a", "#f0a92c", depth=4, outline=4)
    if level >= 4:
        s.slab(poly([(82, -84), (110, -120), (148, -112), (164, -30), (140, -22), (122, -40), (82, -40)], 5), trim, trim_shade, depth=8, shine=False)

    if level >= 2:  # heavy plates hang over the wheels
        s = t.part("extra-2")
        for x in (-146, -72, 2, 76) if level < 4 else (-146, -72, 2):
            s.slab(rect(x, -84, 70, 46, 5), trim if level == 5 else body, trim_shade if level == 5 else shade, depth=8, shine=False)
            s.rivets([(x + 12, -73), (x + 58, -73), (x + 12, -52), (x + 58, -52)], trim_shade if level == 5 else shade, 3.5)
            if level >= 3:
                s.paint(poly([(x + 26, -78), (x + 40, -78), (x + 32, -45), (x + 18, -45)], 1), accent)
        if level == 5:
            s.glow(-2, -104, 15, FIRE)

    s = t.part("barrel")
    s.slab(rect(20, -192, 84, 56, 5), trim if level < 5 else "#59658c", trim_shade if level < 5 else "#3a4468", depth=17, shine=False)
    s.plain(rect(46, -199, 22, 70, 5), body, shade, depth=15)
    s.slab(poly([(92, -198), (146, -206), (146, -122), (92, -130)], 8), body if level < 3 else accent, shade if level < 3 else accent_shade, depth=18)
    if level >= 3:
        s.slab(rect(130, -211, 24, 94, 7), trim, trim_shade, depth=15, shine=False)
    else:
        s.slab(rect(136, -207, 16, 86, 6), DARK, DARK_SHADE, depth=13, shine=False)
    if level == 5:
        s.paint(rect(104, -178, 14, 28, 6), "#ffe98a")

    s = t.part("turret")
    s.slab(poly([(-92, -124), (-88, -186), (-66, -208), (6, -210), (34, -190), (24, -158), (34, -124)], 8), body, shade, depth=12)
    s.slab(circle(10, -164, 33), DARK, DARK_SHADE, depth=10, shine=False)
    s.plain(circle(10, -164, 15), trim, trim_shade, outline=4)
    s.plain(rect(-70, -196, 44, 18, 7), GLASS, GLASS_SHADE)
    s.paint(turned(rect(-60, -193, 6, 12, 2), 20, -57, -187), "#e9fcff")
    stars(s, [(-64 + 21 * (i % 2), -156 + 19 * (i // 2)) for i in range(level if level < 5 else 4)], 10 if level > 1 else 16, trim)

    if level >= 4:  # a second, small gun on the roof
        s = t.part("extra-3")
        s.plain(rect(-16, -234, 62, 12, 3), STEEL, STEEL_SHADE, depth=4)
        s.slab(poly([(-50, -206), (-44, -240), (-8, -242), (4, -206)], 6), trim, trim_shade, depth=7, shine=False)


def design_3():
    t = Unit("Units/Tanks/tank-3", RIG, 1, {"hull": (0, -80), "turret": (-24, -126), "gun": (10, -164), "muzzle": (152, -164), "exhaust": (-134, -176), "antenna": (-76, -200)},
             [("drive-wheel", -124, -48, 27), ("road-wheel", -68, -33, 33), ("road-wheel", 0, -33, 33), ("road-wheel", 68, -33, 33), ("idler", 124, -48, 27)], raised=14)
    t.wheel("road-wheel", 33, CREAM, "#a89566", 6, cap="#e2553f")
    t.wheel("drive-wheel", 27, "#8c9c45", "#5a692e", 5, teeth=10, cap=CREAM)
    t.wheel("idler", 27, CREAM, "#a89566", 4, cap=DARK)
    return evolutions(t, tank_3)


def all_tanks():
    """By their number."""
    designs = {}
    for module in (units_tanks_plain, units_tanks_strong, units_tanks_elite, units_tanks_legend):
        designs |= {int(name[7:]): make for name, make in vars(module).items() if name.startswith("design_")}
    return {1: design_1(), 2: design_2(), 3: design_3(), **{number: designs[number]() for number in sorted(designs)}}


def save():
    tanks = all_tanks()
    units = [tanks.pop(1), design_1_evolved(), *tanks.values()]
    for unit in units:
        unit.save()
    return units
