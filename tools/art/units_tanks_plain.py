"""The player's tanks 4 to 7: everyday machines, each with one odd weapon."""
from units_tanks_parts import *


# --- Tank 4: a steam engine that fires out of a funnel ---------------------------------------------------------------------------------------

def tank_4(t, level):
    body, shade = tones(level, "#e0705a", "#b3243f")
    metal, metal_shade = (GOLD, GOLD_SHADE) if level == 5 else ("#e9b95c", "#a97a34")
    t.part("belly").slab(rect(-104, -78, 208, 48, 10), "#4a3238", "#33242b", shine=False)

    s = t.part("exhaust")
    for x, top in [(-112, -196), (-142, -172), (-84, -214)][:1 + (level >= 3) + (level >= 5)]:
        s.plain(poly([(x - 10, -96), (x - 9, top), (x + 9, top), (x + 10, -96)], 1), DARK, DARK_SHADE)
        s.plain(poly([(x - 9, top + 14), (x - 20, top - 14), (x + 20, top - 14), (x + 9, top + 14)], 3), body, shade, depth=6)
        s.plain(rect(x - 22, top - 20, 44, 11, 4), metal, metal_shade, depth=4)

    s = t.part("hull")
    if level >= 3:  # what clears the way
        for x, y in ((146, -26), (138, -40), (130, -54)):
            s.plain(poly([(104, y - 11), (x + 12, y + 2), (x + 30, y + 14), (104, y + 9)], 2), metal, metal_shade, depth=4)
        s.plain(poly([(112, -70), (128, -70), (122, -16), (108, -18)], 3), body, shade)
    s.slab(poly([(-136, -58), (-136, -104), (-126, -112), (120, -112), (132, -102), (134, -58)], 6), body, shade, depth=9)
    s.plain(rect(-142, -70, 284, 15, 6), metal, metal_shade)
    for x in (-118, -102, -86):
        s.paint(rect(x, -100, 8, 22, 4), shade)
    s.glow(112, -88, 8, "#ffe27a")

    if level >= 2:
        s = t.part("extra-2")
        for x in (-132, -66, 0, 66):
            skirt(s, x, 64, -66, -36, body if level < 4 else DARK, shade if level < 4 else DARK_SHADE, 6, metal if level >= 4 else None)
        # The rod that drives it.
        s.plain(line([(-40, -46), (38, -46)], 11), metal, metal_shade, depth=4)
        for x in (-40, 38):
            s.plain(circle(x, -46, 10), metal, metal_shade, depth=4)

    s = t.part("barrel")
    wide = 34 + 3 * level
    s.plain(rect(34, -157, 44, 30, 4), STEEL if level < 4 else metal, STEEL_SHADE if level < 4 else metal_shade, depth=9)
    s.slab(poly([(64, -155), (96, -159), (146, -142 - wide), (146, -142 + wide), (96, -125), (64, -129)], 3), body, shade, depth=14)
    s.plain(rect(84, -164, 13, 44, 4), metal, metal_shade, depth=9)
    s.slab(rect(139, -148 - wide, 17, 2 * wide + 12, 7), metal, metal_shade, depth=12, shine=False)
    s.plain(circle(36, -142, 20), DARK, DARK_SHADE, depth=7)

    s = t.part("turret")
    s.slab(rect(-64, -172, 100, 66, 22), body, shade, depth=14)
    for x in (-44, -8) if level < 4 else (-50, -26, -2):
        s.plain(rect(x, -174, 11, 70, 4), metal, metal_shade, depth=8)
    s.plain(poly([(-28, -172), (-26, -186), (-14, -196), (-2, -186), (0, -172)], 2), metal, metal_shade)  # the steam dome
    s.glow(18, -140, 14, FIRE if level >= 4 else "#f6f0dc")
    if level < 4:
        s.paint(turned(rect(16.5, -150, 3, 11), 40, 18, -140), "#c23a3a")
    if level == 5:
        for x in (-62, -42, -22, -2):
            spike(s, x + 4, -190 if x == -22 else -172, 16, 14, -90, GOLD, GOLD_SHADE)


def design_4():
    t = Unit("Units/Tanks/tank-4", RIG, 1, {"hull": (0, -74), "turret": (-14, -108), "gun": (36, -142), "muzzle": (156, -142), "exhaust": (-112, -216)},
             [("drive-wheel", -108, -42, 24), ("road-wheel", -40, -34, 34), ("road-wheel", 38, -34, 34), ("idler", 104, -42, 24)])
    t.wheel("road-wheel", 34, "#e0705a", "#8a3337", 8, cap="#e9b95c")
    t.wheel("drive-wheel", 24, "#e9b95c", "#a97a34", 4, teeth=9, cap=DARK)
    t.wheel("idler", 24, "#e9b95c", "#a97a34", 3, cap=DARK)
    return evolutions(t, tank_4)


# --- Tank 5: a truck with a ramp of rockets --------------------------------------------------------------------------------------------------

def tank_5(t, level):
    body, shade = tones(level, "#f2c14e", "#f08a24")
    trim, trim_shade = (PEARL, PEARL_SHADE) if level == 5 else ("#7c5c3c", "#553c2c")
    red, red_shade = "#ee4b4b", "#a62b44"
    if level < 3:
        flag(t, -124, -96, 62, red, red_shade)
    t.part("belly").slab(rect(-116, -72, 222, 26, 8), "#54463c", "#3a312e", shine=False)

    s = t.part("exhaust")
    for y in (-70, -88)[:1 + (level >= 2)]:
        s.plain(rect(-158, y - 7, 40, 14, 4), STEEL, STEEL_SHADE, depth=4)
        s.plain(rect(-168, y - 10, 16, 20, 4), DARK, DARK_SHADE, depth=4)

    s = t.part("hull")
    if level >= 4:
        s.slab(poly([(118, -76), (150, -64), (172, -24), (152, -20), (126, -44)], 3), trim if level == 5 else STEEL, trim_shade if level == 5 else STEEL_SHADE, shine=False)
    s.slab(poly([(-132, -64), (-138, -96), (-20, -98), (60, -98), (62, -62), (44, -56)], 5), body, shade, depth=8)
    s.slab(poly([(44, -56), (46, -142), (60, -150), (96, -150), (122, -108), (144, -100), (146, -56)], 7), body, shade, depth=10)  # the cab
    s.plain(poly([(68, -140), (92, -140), (110, -108), (68, -108)], 4), GLASS, GLASS_SHADE)
    s.paint(poly([(76, -135), (84, -135), (90, -114), (82, -114)], 1), "#f2feff")
    s.plain(rect(-140, -70, 290, 13, 5), trim, trim_shade)
    s.glow(136, -86, 7, "#ffe98a")
    for x in (-116, -96, -76) if level < 3 else ():
        s.paint(rect(x, -90, 10, 14, 3), shade)

    if level >= 2:  # mudguards, then plates
        s = t.part("extra-2")
        s.slab(circle(-78, -42, 56).difference(circle(-78, -42, 42)).intersection(box(-200, -200, 200, -46)), trim, trim_shade, depth=6, shine=False)
        if level >= 3:
            skirt(s, -24, 66, -62, -34, trim if level == 5 else red, trim_shade if level == 5 else red_shade, 6, body)
        if level == 5:
            s.glow(0, -82, 12, FIRE)

    s = t.part("barrel")
    rows = 2 if level < 3 else 3
    high = 27 * rows + 8
    top = -142 - high / 2
    for i in range(rows):
        y = top + 17.5 + 27 * i
        s.plain(poly([(60, y - 9), (84, y - 9), (112 + 3 * level, y), (84, y + 9), (60, y + 9)], 2), red if level < 5 else GOLD, red_shade if level < 5 else GOLD_SHADE)
        s.plain(poly([(-88, y - 10), (-74, y - 8), (-74, y + 8), (-88, y + 10)], 1), DARK, DARK_SHADE)
    s.slab(rect(-78, top, 154, high, 7), body, shade, depth=11)
    for i in range(rows):
        s.paint(rect(-48, top + 13 + 27 * i, 92, 9, 4), trim_shade if level < 5 else shade)
    for x in (-66, 54):
        s.plain(rect(x, top - 4, 13, high + 8, 4), trim, trim_shade, depth=6)
    if level >= 4:
        s.plain(poly([(-70, top), (-92, top - 30), (-58, top - 26), (-22, top)], 3), red, red_shade)

    s = t.part("turret")
    s.slab(poly([(-66, -94), (-42, -142), (-18, -142), (4, -94)], 5), trim, trim_shade, depth=7, shine=False)
    s.plain(circle(-30, -142, 15), STEEL, STEEL_SHADE)
    s.paint(circle(-30, -142, 6), INK)


def design_5():
    t = Unit("Units/Tanks/tank-5", RIG, 1, {"hull": (0, -74), "turret": (-30, -96), "gun": (-30, -142), "muzzle": (124, -142), "exhaust": (-168, -70), "antenna": (-124, -98)},
             [("big-wheel", -78, -42, 42), ("road-wheel", 16, -28, 28), ("road-wheel", 98, -28, 28)], raised=16, track=None, recoil=14)
    t.wheel("big-wheel", 42, "#f2c14e", "#a8702c", 6, cap="#ee4b4b")
    t.wheel("road-wheel", 28, "#f2c14e", "#a8702c", 5, cap="#ee4b4b")
    return evolutions(t, tank_5)


# --- Tank 6: a boat on wheels with a rotating machine gun ------------------------------------------------------------------------------------

def tank_6(t, level):
    body, shade = tones(level, "#46b8a4", "#147a9c")
    trim, trim_shade = (GOLD, GOLD_SHADE) if level == 5 else (CREAM, CREAM_SHADE)
    accent, accent_shade = "#ff6b57", "#b33a4a"
    s = t.part("antenna")
    s.paint(rect(-83.5, -232, 7, 76, 3), INK)
    s.plain(circle(-80, -234, 10), accent, accent_shade, depth=4)
    t.part("belly").slab(rect(-92, -74, 184, 40, 10), "#24474c", "#1b353c", shine=False)

    s = t.part("exhaust")  # the propeller
    s.plain(rect(-152, -71, 40, 12, 4), STEEL, STEEL_SHADE, depth=4)
    for y in (-84, -46):
        s.plain(oval(-153, y, 9 + level * 0.5, 20), trim, trim_shade, depth=5)
    s.plain(circle(-154, -65, 8), DARK, DARK_SHADE, depth=3)

    s = t.part("hull")
    s.slab(poly([(-108, -46), (-136, -112), (162, -116), (146, -88), (98, -46)], 8), body, shade, depth=10)
    s.plain(poly([(-142, -120), (170, -124), (162, -104), (-136, -104)], 4), trim, trim_shade)
    for x in (-92, -58, -24) if level < 4 else ():
        s.plain(circle(x, -84, 9), GLASS, GLASS_SHADE, depth=4, outline=4)
    s.paint(poly([(104, -92), (148, -92), (140, -80), (90, -80)], 2), accent)

    if level >= 2:
        s = t.part("extra-2")
        for x in (14, 52)[:1 + (level >= 3)]:  # lifebuoys
            ring = circle(x, -82, 18).difference(circle(x, -82, 7))
            s.plain(ring, accent, accent_shade, depth=5)
            for a in (45, 135, 225, 315):
                s.paint(turned(rect(x - 4, -98, 8, 10), a, x, -82), CREAM)
        if level >= 4:
            for x in (-116, -70, -24):
                s.slab(poly([(x, -102), (x + 44, -102), (x + 46, -60), (x + 12, -56)], 4), trim, trim_shade, depth=7, shine=False)
                s.paint(poly([(x + 18, -94), (x + 30, -94), (x + 32, -66), (x + 22, -64)], 1), accent if level == 4 else body)

    s = t.part("barrel")
    count = 3 if level < 4 else 4
    long = 140 + 7 * level
    for i in range(count):
        y = -148 + (i - (count - 1) / 2) * 15
        s.plain(rect(60, y - 6, long - 60, 12, 3), STEEL if level < 5 else GOLD, STEEL_SHADE if level < 5 else GOLD_SHADE, depth=4)
    half = 7.5 * count + 4
    for x in (88, long - 16):
        s.plain(rect(x, -148 - half, 12, 2 * half, 4), DARK if level < 3 else accent, DARK_SHADE if level < 3 else accent_shade, depth=7)
    s.slab(rect(34, -148 - half - 4, 38, 2 * half + 8, 8), body, shade, depth=10)
    s.slab(circle(52, -119 + level, 17 + level), trim, trim_shade, depth=8, shine=False)  # the drum with its rounds
    for a in range(0, 360, 60):
        s.paint(circle(52 + 11 * math.cos(math.radians(a)), -119 + level + 11 * math.sin(math.radians(a)), 3), trim_shade)

    s = t.part("turret")
    s.slab(blob([(-92, -116), (-88, -146), (-58, -168), (-18, -172), (20, -160), (40, -138), (44, -116), (-20, -113)]), body, shade, depth=11)
    s.plain(poly([(-12, -160), (14, -154), (30, -134), (-12, -134)], 5), GLASS, GLASS_SHADE)
    s.paint(poly([(-4, -155), (3, -154), (8, -139), (1, -139)], 1), "#f2feff")
    if level < 3:
        stars(s, [(-60 + 20 * i, -136) for i in range(level)], 12 if level > 1 else 15, trim)
    else:
        s.slab(poly([(-104, -128), (-98, -146), (-34, -128), (-30, -110), (-98, -110)], 4), trim, trim_shade, depth=6, shine=False)
        stars(s, [(-86 + 17 * i, -122) for i in range(level - 2)], 8, accent)
    if level == 5:
        s.glow(-50, -178, 13, accent)


def design_6():
    t = Unit("Units/Tanks/tank-6", RIG, 1, {"hull": (0, -80), "turret": (-24, -116), "gun": (42, -148), "muzzle": (172, -148), "exhaust": (-154, -65), "antenna": (-80, -152)},
             [("road-wheel", -76, -31, 31), ("road-wheel", 0, -31, 31), ("road-wheel", 76, -31, 31)], track=None, recoil=12)
    t.wheel("road-wheel", 31, CREAM, "#a89566", 5, cap="#ff6b57")
    return evolutions(t, tank_6)


# --- Tank 7: a low beetle with a fat mortar --------------------------------------------------------------------------------------------------

def tank_7(t, level):
    body, shade = tones(level, "#a184d6", "#6a37b8")
    trim, trim_shade = (GOLD, GOLD_SHADE) if level == 5 else ("#efe6fa", "#b7a4d6")
    amber, amber_shade = "#ffb83d", "#c9762a"
    t.part("belly").slab(rect(-110, -70, 220, 40, 10), "#3f3654", "#2c2640", shine=False)

    s = t.part("exhaust")
    for y in (-74, -94)[:1 + (level >= 3)]:
        s.plain(poly([(-118, y - 8), (-150, y - 12), (-150, y + 10), (-118, y + 8)], 2), STEEL, STEEL_SHADE, depth=4)

    s = t.part("extra-1")  # shells, ready at hand
    for i in range(2 + (level >= 2) + (level >= 4)):
        x = -112 + 25 * i
        s.plain(blob([(x - 10, -96), (x - 11, -130), (x, -152 - 2 * level), (x + 11, -130), (x + 10, -96)]), amber, amber_shade, depth=6)
        s.paint(rect(x - 9, -122, 18, 6), "#ee4b4b")

    s = t.part("hull")
    s.slab(poly([(-134, -50), (-146, -76), (-122, -108), (-60, -116), (84, -112), (128, -96), (150, -66), (138, -50)], 10), body, shade, depth=10)
    s.plain(rect(-120, -120, 104 if level >= 2 else 84, 26, 6), trim, trim_shade)
    s.plain(poly([(92, -100), (122, -92), (134, -74), (96, -76)], 4), GLASS, GLASS_SHADE)
    s.plain(poly([(-150, -66), (150, -66), (154, -54), (-150, -54)], 4), trim, trim_shade)
    if level >= 4:
        for y in (-54, -76):
            spike(s, 148, y, 38, 20, 14, trim, trim_shade)

    if level >= 2:
        s = t.part("extra-2")
        for x in (-140, -68, 4, 76):
            skirt(s, x, 70, -62, -30 if level < 4 else -26, body if level < 5 else GOLD, shade if level < 5 else GOLD_SHADE, 10, amber if 3 <= level < 5 else "#fff6dc" if level == 5 else None)

    s = t.part("barrel")
    bore = 36 + 3 * level
    s.slab(poly([(-30, -124 - bore * 0.7), (64, -124 - bore), (64, -124 + bore), (-30, -124 + bore * 0.7)], 8), trim if level < 5 else body, trim_shade if level < 5 else shade, depth=15)
    for x in (6, 32)[:1 + (level >= 3)]:
        s.plain(rect(x, -124 - bore - 1, 14, 2 * bore + 2, 4), amber if level >= 3 else body, amber_shade if level >= 3 else shade, depth=12)
    s.slab(rect(56, -124 - bore - 8, 28, 2 * bore + 16, 9), body if level < 5 else GOLD, shade if level < 5 else GOLD_SHADE, depth=15)
    if level == 5:
        s.paint(rect(64, -140, 9, 32, 4), "#ffffff")

    s = t.part("turret")
    s.slab(poly([(-44, -96), (-20, -138), (30, -138), (60, -96)], 8), DARK, DARK_SHADE, depth=9)
    s.slab(circle(4, -124, 21), amber if level >= 2 else STEEL, amber_shade if level >= 2 else STEEL_SHADE, depth=8, shine=False)
    s.paint(circle(4, -124, 8), INK)
    if level >= 4:
        s.glow(4, -124, 10, "#ff7af0" if level == 5 else FIRE)


def design_7():
    t = Unit("Units/Tanks/tank-7", RIG, 1, {"hull": (0, -72), "turret": (4, -100), "gun": (4, -124), "muzzle": (84, -124), "exhaust": (-150, -74)},
             [("drive-wheel", -112, -38, 25), ("road-wheel", -58, -27, 27), ("road-wheel", 0, -27, 27), ("road-wheel", 58, -27, 27), ("idler", 112, -38, 25)],
             raised=34, recoil=18)
    t.wheel("road-wheel", 27, "#efe6fa", "#8b7bb0", 5, cap="#ffb83d")
    t.wheel("drive-wheel", 25, "#a184d6", "#5a3a92", 4, teeth=9, cap="#efe6fa")
    t.wheel("idler", 25, "#efe6fa", "#8b7bb0", 3, cap=DARK)
    return evolutions(t, tank_7)
