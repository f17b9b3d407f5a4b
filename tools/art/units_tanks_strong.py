"""The player's tanks 8 to 12: machines that master an element."""
from units_tanks_parts import *


# --- Tank 8: a flame thrower between bottles of fuel -----------------------------------------------------------------------------------------

def tank_8(t, level):
    body, shade = tones(level, "#f58a3c", "#e2491f")
    trim, trim_shade = (GOLD, GOLD_SHADE) if level == 5 else ("#5d4d58", "#3f3340")
    red, red_shade = "#e23d3d", "#98233f"
    t.part("belly").slab(rect(-106, -74, 212, 44, 10), "#4a3634", "#33262a", shine=False)

    s = t.part("extra-1")  # the bottles, strapped to the stern
    for x, top in [(-118, -204), (-78, -204), (-152, -176)][:1 + (level >= 2) + (level >= 4)]:
        s.plain(rect(x - 7, top - 14, 14, 20, 4), STEEL, STEEL_SHADE, depth=4)
        s.slab(rect(x - 19, top, 38, 116 if x > -150 else 78, 18), red, red_shade, depth=10)
        s.paint(rect(x - 16.5, top + 44, 33, 12), trim if level == 5 else CREAM)
    if level >= 3:
        s.plain(rect(-140 if level < 4 else -174, -128, 84 if level < 4 else 118, 13, 4), trim, trim_shade, depth=5)

    s = t.part("hull")
    s.slab(poly([(-140, -58), (-144, -116), (-58, -118), (-42, -104), (116, -102), (142, -84), (146, -58)], 7), body, shade, depth=10)
    s.plain(rect(-146, -70, 294, 14, 5), trim, trim_shade)
    for x in (-124, -106, -88):  # heat glows through the grille
        s.paint(rect(x, -106, 10, 28, 4), INK)
        s.paint(rect(x + 2.5, -98, 5, 18, 2), "#ffcf5a")
    s.glow(122, -84, 8, "#ffe27a")
    if level >= 4:
        for y, long in ((-92, 30), (-68, 40)):
            spike(s, 138, y, long, 22, 8, trim, trim_shade)

    if level >= 2:
        s = t.part("extra-2")
        for x in (-140, -68, 4, 76):
            skirt(s, x, 70, -64, -32, trim, trim_shade, 7, None if level < 3 else "#ff9d2e" if level < 5 else red)
        if level >= 4:
            s.glow(0, -82, 11, FIRE)

    s = t.part("barrel")
    thick = 10 + level
    s.plain(rect(40, -138 - thick, 74, 2 * thick, 4), STEEL if level < 5 else trim, STEEL_SHADE if level < 5 else trim_shade, depth=9)
    for x in (62, 80)[:1 + (level >= 3)]:
        s.plain(rect(x, -141 - thick, 11, 2 * thick + 6, 4), red, red_shade, depth=8)
    s.plain(line(curve([(34, -118), (62, -112), (92, -120), (112, -128)]), 11), DARK, DARK_SHADE, depth=4)  # the hose
    s.slab(poly([(106, -138 - thick), (146, -146 - 1.5 * thick), (150, -130 + 1.5 * thick), (106, -138 + thick)], 4), trim if level == 5 else DARK, trim_shade if level == 5 else DARK_SHADE, depth=11)

    d = 15 + 2.4 * level
    s.halo(160, -139, 2.3 * d, "#ff8a2e", 0.7)
    s = t.part("extra-4")  # the pilot flame
    for scale, color in ((1, "#ff7a2e"), (0.6, "#ffe98a")):
        w = d * scale
        s.paint(blob([(148, -139 - 0.7 * w), (152 + 0.9 * w, -139 - 1.15 * w), (152 + 1.1 * w, -139 - 0.45 * w), (152 + 2 * w, -139 - 0.3 * w), (152 + 1.2 * w, -139 + 0.3 * w),
                      (152 + 1.5 * w, -139 + 0.8 * w), (148, -139 + 0.7 * w)]), color)

    s = t.part("turret")
    s.plain(rect(-44, -122, 88, 18, 6), trim, trim_shade)
    s.slab(circle(2, -144, 42), body, shade, depth=12)
    s.plain(poly([(2, -162), (36, -160), (41, -140), (4, -140)], 5), GLASS if level < 5 else "#ffe98a", GLASS_SHADE if level < 5 else "#f0702c")
    s.paint(poly([(10, -157), (17, -157), (21, -144), (14, -144)], 1), "#f2feff")
    if level >= 3:  # a comb of flames on its head
        for x, y, long, a in ((-14, -182, 26 + 4 * level, -122), (8, -184, 18 + 4 * level, -106), (-33, -168, 18 + 4 * level, -146)):
            spike(s, x, y, long, 24, a, "#ffb52e", "#f0602c")
    if level >= 2:
        s.plain(line(curve([(-38, -126), (-20, -112), (12, -116), (36, -128)]), 12), trim, trim_shade, depth=5)


def design_8():
    t = Unit("Units/Tanks/tank-8", RIG, 1, {"hull": (0, -76), "turret": (0, -108), "gun": (14, -138), "muzzle": (152, -138), "exhaust": (-118, -218)},
             [("drive-wheel", -112, -41, 25), ("road-wheel", -60, -29, 29), ("road-wheel", 0, -29, 29), ("road-wheel", 60, -29, 29), ("idler", 112, -41, 25)], recoil=12)
    t.wheel("road-wheel", 29, "#f5a05c", "#8f4a32", 6, cap="#e23d3d")
    t.wheel("drive-wheel", 25, "#e2653c", "#8f3a2c", 5, teeth=10, cap=CREAM)
    t.wheel("idler", 25, "#f5a05c", "#8f4a32", 3, cap=DARK)
    return evolutions(t, tank_8)


# --- Tank 9: a hovercraft with a lens of light -----------------------------------------------------------------------------------------------

def tank_9(t, level):
    body, shade = tones(level, "#4d8fe0", "#2443b8")
    trim, trim_shade = (GOLD, GOLD_SHADE) if level == 5 else ("#e4eefc", "#9db2d6")
    ray, ray_shade = [(GLASS, GLASS_SHADE), (GLASS, GLASS_SHADE), ("#7dffd8", "#22b59a"), ("#7dffd8", "#22b59a"), ("#ff8af2", "#c43ad0")][level - 1]

    s = t.part("exhaust")  # the fan that drives it
    big = 50 + 3 * level
    s.plain(rect(-148, -108, 22, 40, 4), DARK, DARK_SHADE)
    s.slab(oval(-134, -136, 25, big), trim, trim_shade, depth=7, shine=False)
    s.paint(oval(-138, -136, 15, big - 12), INK)
    for a in (0, 60, 120):
        s.paint(scaled(turned(rect(-142.5, -136 - big + 15, 9, 2 * big - 30, 4), a, -138, -136), 0.34, 1, -138, -136), "#7f94bd")
    s.plain(circle(-138, -136, 8), ray, ray_shade, depth=4, outline=4)
    if level >= 4:
        s.slab(poly([(-146, -136 - big), (-188, -158 - big), (-176, -134 - big + 18), (-150, -150)], 3), body, shade, depth=6, shine=False)

    s = t.part("belly")
    for x in (-96, -32, 32, 96):
        s.halo(x, -22, 30, ray, 0.9)
    s.paint(oval(0, -7, 126, 6), "#ffffff")

    s = t.part("hull")
    bag = blob([(-150, -44), (-146, -62), (-100, -70), (100, -70), (150, -62), (156, -44), (140, -16), (96, -9), (0, -8), (-96, -9), (-138, -16)])
    s.slab(bag, "#4b5673", "#333b54", depth=12, shine=False)
    for x in range(-112, 128, 32):
        s.paint(line([(x, -58), (x - x * 0.05, -14)], 5), INK)
    s.slab(poly([(-152, -58), (-140, -92), (-96, -104), (20, -104), (116, -78), (174, -54), (160, -48), (-144, -48)], 6), body, shade, depth=9)
    s.plain(poly([(62, -86), (112, -74), (150, -58), (82, -62)], 3), trim, trim_shade)
    s.paint(poly([(-134, -72), (46, -72), (58, -63), (-136, -63)], 2), ray)

    if level >= 2:
        s = t.part("extra-2")
        for x in (-144, -76, -8)[:2 + (level >= 3)]:
            s.slab(poly([(x, -62), (x + 62, -62), (x + 74, -38), (x + 8, -38)], 4), trim, trim_shade, depth=6, shine=False)
            if level >= 3:
                s.paint(poly([(x + 28, -56), (x + 40, -56), (x + 47, -44), (x + 35, -44)], 1), ray_shade)
        if level >= 4:  # blades along the bow
            for x, y in ((120, -62), (104, -44)):
                s.slab(poly([(x - 26, y - 9), (x + 74, y + 14), (x - 18, y + 13)], 2), trim, trim_shade, shine=False)
        if level == 5:
            s.glow(-20, -84, 12, ray)

    s = t.part("barrel")
    rings = 2 + (level >= 2) + (level >= 4)
    s.plain(poly([(20, -145), (136, -136), (136, -124), (20, -115)], 3), DARK, DARK_SHADE, depth=7)
    for i in range(rings):
        x, r = 50 + 80 * i / rings, 27 - 12 * i / rings
        s.plain(rect(x, -130 - r, 13, 2 * r, 5), trim, trim_shade, depth=8)
    lens = 21 + 2 * level
    s.halo(150, -130, 2.2 * lens, ray, 0.7)
    s.slab(oval(142, -130, 13, lens), body, shade, depth=8, shine=False)
    s.slab(oval(149, -130, 11, lens - 4), ray, ray_shade, depth=8, shine=False)
    s.paint(oval(147, -139, 3.5, 7), "#ffffff")

    s = t.part("turret")
    s.slab(poly([(-96, -98), (-78, -136), (-34, -152), (12, -152), (46, -126), (50, -98)], 9), body, shade, depth=9)
    s.slab(poly([(-22, -144), (10, -143), (32, -124), (-22, -124)], 5), ray, ray_shade, shine=False)
    s.paint(poly([(-14, -140), (-6, -140), (-1, -127), (-9, -127)], 1), "#ffffff")
    if level >= 2:
        s.plain(poly([(-104, -112), (-36, -112), (-26, -94), (-100, -94)], 4), trim, trim_shade)
        stars(s, [(-84 + 18 * i, -103) for i in range(min(level - 1, 3))], 7.5, ray_shade)
    if level >= 3:
        s.slab(poly([(-70, -134), (-104, -168 - 4 * level), (-78, -168 - 4 * level), (-30, -148)], 3), trim, trim_shade, depth=7, shine=False)


def design_9():
    t = Unit("Units/Tanks/tank-9", RIG, 1, {"hull": (0, -64), "turret": (-20, -98), "gun": (22, -130), "muzzle": (160, -130), "exhaust": (-158, -100)},
             [("", -96, -29, 29), ("", 0, -29, 29), ("", 96, -29, 29)], track=None, recoil=14)
    return evolutions(t, tank_9)


# --- Tank 10: an ice crawler with a long howitzer --------------------------------------------------------------------------------------------

def tank_10(t, level):
    body, shade = tones(level, "#f2f6fa", "#cfe4ff")
    shade = mix("#b4c3d6", "#7f9fdc", (level - 1) / 4)
    red, red_shade = [("#e8654f", "#a83a42"), ("#e8654f", "#a83a42"), ("#dd4a58", "#942f50"), ("#3a78d8", "#264a9c"), ("#2c5fd0", "#20398c")][level - 1]
    trim, trim_shade = (GOLD, GOLD_SHADE) if level == 5 else (red, red_shade)
    ice, ice_shade = "#a8ecff", "#4fb0e8"
    if level < 4:
        flag(t, -92, -170, 54, red, red_shade)
    t.part("belly").slab(poly([(-112, -88), (110, -76), (92, -34), (-96, -34)], 8), "#3f4a5c", "#2c3444", shine=False)

    s = t.part("exhaust")
    for x in (-136, -114)[:1 + (level >= 3)]:
        pipe(s, x, -176 + (x + 136) * 0.6, -100, 15, STEEL, STEEL_SHADE)

    if level >= 3:  # ice grows on its back
        s = t.part("extra-1")
        for x, high, lean in [(-112, 40 + 5 * level, -8), (-134, 20 + 4 * level, -16), (-150, 2 + 3 * level, -22)][:level - 1]:
            s.slab(poly([(x - 13, -118), (x - 13 + lean / 2, -138 - high * 0.5), (x + lean, -150 - high), (x + 12 + lean / 2, -138 - high * 0.5), (x + 13, -118)], 2), ice, ice_shade, depth=6)

    s = t.part("hull")
    s.plain(poly([(100, -84), (160, -66), (160, -50), (100, -62)], 3), STEEL, STEEL_SHADE)
    s.slab(poly([(144, -104), (164, -98), (158, -60), (190, -10), (158, -8), (140, -50)], 4), trim, trim_shade, depth=8)  # the plough
    if level >= 4:
        for x, y in ((164, -92), (166, -60)):
            spike(s, x, y, 32, 20, 16, ice, ice_shade)
    s.slab(poly([(-142, -80), (-146, -116), (-130, -130), (100, -128), (124, -108), (128, -74)], 8), body, shade, depth=11)
    s.plain(poly([(-148, -92), (130, -84), (130, -70), (-148, -78)], 4), red, red_shade)
    for x in (-124, -106, -88):
        s.paint(rect(x, -120, 9, 22, 4), shade)
    s.glow(106, -104, 9, "#ffe98a")

    if level >= 2:
        s = t.part("extra-2")
        for i, x in enumerate((-114, -44, 26)):
            top = -82 + 3 * i
            skirt(s, x, 68, top, top + 34, body if level < 5 else GOLD, shade if level < 5 else GOLD_SHADE, 6, None if level < 3 else red if level < 5 else "#ffffff")
            if level >= 4:
                for d in (16, 34, 50):
                    s.paint(poly([(x + d - 7, top + 35), (x + d + 7, top + 35), (x + d, top + 52 - abs(d - 34) * 0.4)]), INK)
                    s.paint(poly([(x + d - 4, top + 36), (x + d + 4, top + 36), (x + d, top + 46 - abs(d - 34) * 0.4)]), ice)

    s = t.part("barrel")
    long = 158 + 5 * level
    s.plain(rect(20, -169, long - 20, 24, 4), STEEL, STEEL_SHADE, depth=8)
    s.slab(rect(20, -178, 62, 42, 7), body, shade, depth=12, shine=False)
    s.plain(rect(58, -182, 13, 50, 4), trim, trim_shade, depth=10)
    if level >= 3:
        s.plain(rect(96, -174, 14, 34, 4), red, red_shade, depth=8)
    for x in (long - 42, long - 18):
        s.slab(rect(x, -178 - level, 19, 42 + 2 * level, 5), trim, trim_shade, depth=10, shine=False)

    s = t.part("turret")
    s.slab(poly([(-98, -122), (-98, -178), (-84, -192), (14, -192), (40, -164), (42, -122)], 8), body, shade, depth=12)
    s.slab(circle(18, -152, 25), DARK, DARK_SHADE, depth=8, shine=False)
    s.plain(circle(18, -152, 11), trim, trim_shade, outline=4)
    window(s, -66, -180, 54, 22)
    s.paint(rect(-95, -146, 80, 9), red)
    if level >= 2:  # snow on the roof
        s.plain(blob([(-100, -186), (-84, -202), (-50, -205), (-16, -200), (14, -201), (24, -190), (6, -184), (-10, -190), (-32, -183), (-56, -190), (-76, -181)]), "#ffffff", "#c4dcf4")
    if level == 5:
        s.glow(-56, -126, 12, ice)


def design_10():
    t = Unit("Units/Tanks/tank-10", RIG, 1, {"hull": (0, -84), "turret": (-28, -124), "gun": (18, -157), "muzzle": (166, -157), "exhaust": (-136, -186), "antenna": (-92, -172)},
             [("drive-wheel", -112, -70, 31), ("road-wheel", -76, -27, 27), ("road-wheel", -10, -27, 27), ("road-wheel", 56, -27, 27), ("idler", 106, -48, 25)], raised=20)
    t.wheel("road-wheel", 27, "#f2f6fa", "#8b9cb8", 6, cap="#e8654f")
    t.wheel("drive-wheel", 31, "#e8654f", "#9c3a42", 6, teeth=12, cap="#f2f6fa")
    t.wheel("idler", 25, "#f2f6fa", "#8b9cb8", 4, cap=DARK)
    return evolutions(t, tank_10)


# --- Tank 11: a miner that drills ------------------------------------------------------------------------------------------------------------

def tank_11(t, level):
    body, shade = tones(level, "#ffd04a", "#ffab1f")
    trim, trim_shade = (PEARL, PEARL_SHADE) if level == 5 else (DARK, DARK_SHADE)
    bit, bit_shade = [(STEEL, STEEL_SHADE), (STEEL, STEEL_SHADE), ("#c6d4e6", "#7e90aa"), ("#ff8a5c", "#b83f3c"), ("#8af0ff", "#2fa4dc")][level - 1]
    t.part("belly").slab(rect(-116, -72, 222, 40, 10), "#54482e", "#3a3324", shine=False)

    s = t.part("exhaust")
    for x in (-130, -106)[:1 + (level >= 3)]:
        pipe(s, x, -160 + (x + 130) * 0.7, -96, 16, STEEL, STEEL_SHADE)

    s = t.part("extra-1")  # what it has dug out
    for x, y, r in [(-92, -126, 17), (-66, -134, 19), (-42, -128, 15)][:1 + min(level, 2)]:
        s.slab(poly([(x - r, y + 6), (x - r * 0.6, y - r * 0.8), (x + r * 0.3, y - r), (x + r, y - r * 0.1), (x + r * 0.8, y + r), (x - r * 0.6, y + r)], 2),
               "#b98a5c" if level < 3 else "#7fe3fa" if x == -66 else "#e07af0", "#7d5840" if level < 3 else "#37a9d4" if x == -66 else "#9a3fc4", depth=6)

    s = t.part("hull")
    s.slab(poly([(-142, -58), (-150, -122), (-126, -122), (-116, -106), (92, -106), (128, -88), (142, -58)], 7), body, shade, depth=10)
    stripe = poly([(-136, -80), (124, -80), (134, -64), (-138, -64)])
    s.paint(stripe, body)
    for x in range(-130, 130, 30):
        s.paint(poly([(x + 8, -80), (x + 22, -80), (x + 12, -64), (x - 2, -64)]).intersection(stripe), INK)
    s.paint(line([(-138, -83), (126, -83)], 4), INK)
    s.glow(112, -92, 7, "#ffffff")

    if level >= 2:
        s = t.part("extra-2")
        for x in (-140, -72, -4)[:2 + (level >= 3)]:
            skirt(s, x, 66, -64, -36, trim, trim_shade, 7, body if level >= 3 else None)
        if level >= 4:  # a guard over the front wheel
            s.slab(circle(98, -33, 48).difference(circle(98, -33, 37)).intersection(box(-200, -200, 200, -36)), trim, trim_shade, depth=6, shine=False)

    s = t.part("barrel")
    long, wide = 146 + 9 * level, 37 + 3 * level
    s.plain(rect(10, -154, 44, 40, 5), trim, trim_shade, depth=10)
    s.slab(rect(42, -134 - wide * 0.72, 20, wide * 1.44, 5), body, shade, depth=12, shine=False)
    cone = poly([(60, -134 - wide), (72, -134 - wide), (long, -137), (long, -131), (72, -134 + wide), (60, -134 + wide)], 2)
    s.slab(cone, bit, bit_shade, depth=14)
    for i in range(4):
        x = 76 + (long - 84) * i / 4
        s.paint(poly([(x + 2, -200), (x + 10, -200), (x + 1, -70), (x - 13, -70)]).intersection(cone.buffer(-1)), INK)
        if level >= 3:  # teeth
            d = wide * (1 - (x - 72) / (long - 72))
            s.plain(poly([(x - 4, -134 - d + 3), (x + 4, -134 - d - 11), (x + 16, -134 - d + 9)], 1), bit, bit_shade, depth=3, outline=4)
            s.plain(poly([(x - 10, -134 + d - 3), (x - 4, -134 + d + 10), (x + 8, -134 + d - 8)], 1), bit, bit_shade, depth=3, outline=4)
    if level >= 4:
        s.halo(long - 4, -134, 34, "#ffd27a" if level == 4 else "#b8f6ff", 0.9)

    s = t.part("turret")
    s.slab(blob([(-62, -100), (-62, -140), (-44, -168), (-8, -180), (22, -166), (34, -134), (34, -100), (-14, -97)]), body, shade, depth=12)
    s.plain(poly([(-22, -166), (8, -166), (20, -138), (-26, -138)], 6), GLASS, GLASS_SHADE)
    s.paint(poly([(-12, -161), (-4, -161), (-5, -143), (-14, -143)], 1), "#f2feff")
    s.plain(rect(-66, -114, 104, 16, 6), trim, trim_shade)
    # The lamp on its helmet.
    s.plain(rect(-24, -192, 26, 18, 4), trim, trim_shade)
    s.halo(12, -184, 30, "#fff0a0", 0.8)
    s.glow(8, -184, 10 + level * 0.6, "#fff0a0")
    if level == 5:
        s.slab(poly([(-60, -150), (-92, -170), (-76, -182), (-44, -170)], 3), trim, trim_shade, shine=False)


def design_11():
    t = Unit("Units/Tanks/tank-11", RIG, 1, {"hull": (0, -74), "turret": (-14, -102), "gun": (12, -134), "muzzle": (156, -134), "exhaust": (-130, -170)},
             [("drive-wheel", -112, -40, 25), ("road-wheel", -62, -27, 27), ("road-wheel", -4, -27, 27), ("idler", 40, -36, 21), ("big-wheel", 98, -33, 33)], tracked=4, recoil=-20)
    t.wheel("road-wheel", 27, "#ffd04a", "#a8752c", 5, cap=DARK)
    t.wheel("drive-wheel", 25, STEEL, STEEL_SHADE, 5, teeth=10, cap="#ffd04a")
    t.wheel("idler", 21, "#ffd04a", "#a8752c", 3, cap=DARK)
    t.wheel("big-wheel", 33, "#ffd04a", "#a8752c", 6, cap=DARK)
    return evolutions(t, tank_11)


# --- Tank 12: a thunderstorm between coils ---------------------------------------------------------------------------------------------------

def coil(s, x, foot, high, metal, metal_shade, spark, spark_shade, r=13):
    """An upright coil with a ball on top."""
    s.plain(rect(x - 5, foot - high, 10, high, 2), DARK, DARK_SHADE, depth=3)
    turns = int(high / 15)
    for i in range(turns):
        wide = 18 - 8 * i / turns
        s.plain(rect(x - wide, foot - 10 - 15 * i, 2 * wide, 12, 5), metal, metal_shade, depth=5, outline=4)
    s.halo(x, foot - high, 2.4 * r, spark, 0.7)
    s.slab(circle(x, foot - high, r), spark, spark_shade, depth=6, outline=4)


def bolt(s, points, color):
    s.paint(line(points, 9), color)
    s.paint(line(points, 4), "#ffffff")


def tank_12(t, level):
    body, shade = tones(level, "#2fc0c4", "#1b6fb8")
    metal, metal_shade = "#ffb648", "#b8692c"
    trim, trim_shade = (GOLD, GOLD_SHADE) if level == 5 else ("#e9f6f6", "#a2c4cc")
    spark, spark_shade = [("#8af0ff", "#3aa8e0"), ("#8af0ff", "#3aa8e0"), ("#b8ff8a", "#4fbf5c"), ("#c9a0ff", "#7c4fe0"), ("#fff27a", "#f0a02c")][level - 1]
    t.part("belly").slab(rect(-104, -74, 208, 42, 10), "#23424e", "#1a303c", shine=False)

    s = t.part("extra-1")
    towers = [(-116, 104 + 6 * level), (-72, 78 + 5 * level)][:1 + (level >= 2)] + ([(-148, 72)] if level >= 4 else [])
    if level >= 2:
        a, b = (-116, -104 - towers[0][1]), (-72, -104 - towers[1][1])
        bolt(s, [a, (a[0] + 16, a[1] - 6), (a[0] + 20, a[1] + 14), (b[0] - 12, b[1] - 8), b], spark)
    for x, high in towers:
        coil(s, x, -104, high, metal, metal_shade, spark, spark_shade)

    s = t.part("hull")
    s.slab(poly([(-122, -52), (-152, -88), (-140, -110), (116, -110), (156, -84), (124, -52)], 8), body, shade, depth=10)
    s.plain(poly([(-158, -92), (160, -92), (150, -76), (-146, -76)], 4), trim, trim_shade)
    s.paint(poly([(-60, -72), (-36, -72), (-44, -64), (-32, -64), (-56, -50), (-50, -60), (-64, -60)], 0.5), spark)
    s.glow(124, -100, 7, spark)

    if level >= 3:
        s = t.part("extra-2")
        for x in (-136, -66, 4, 74):
            skirt(s, x, 68, -80, -44, trim if level == 5 else body, trim_shade if level == 5 else shade, 9, spark)
        if level >= 4:
            for y in (-92, -68):
                spike(s, 146, y, 36, 20, 6, metal, metal_shade)

    s = t.part("barrel")
    s.plain(rect(20, -150, 116, 14, 3), DARK, DARK_SHADE, depth=5)
    for i in range(4 + (level >= 3)):
        half = 24 - 2.6 * i
        s.plain(rect(48 + 16 * i, -143 - half, 13, 2 * half, 5), metal, metal_shade, depth=8)
    r = 19 + 1.5 * level
    if level >= 4:
        for a in (-1, 1):
            s.plain(poly([(104, -143 + a * 10), (132, -143 + a * (r + 22)), (178, -143 + a * (r + 6)), (142, -143 + a * (r + 4)), (124, -143 + a * 4)], 1), trim, trim_shade)
    s.halo(146, -143, 2.2 * r, spark, 0.8)
    s.slab(circle(146, -143, r), spark, spark_shade, depth=9)
    s.paint(poly([(148, -156), (139, -141), (146, -141), (142, -129), (155, -146), (148, -146)]), "#ffffff")

    s = t.part("turret")
    s.slab(circle(0, -142, 38), body, shade, depth=11)
    window(s, -4, -160, 34, 22, 9)
    ring = oval(0, -134, 60, 15, -8)
    ring = ring.difference(oval(0, -137, 47, 7, -8)).difference(turned(rect(-44, -170, 88, 35), -8, 0, -134))
    s.plain(ring, metal if level < 5 else GOLD, metal_shade if level < 5 else GOLD_SHADE, depth=4)
    if level >= 3:
        coil(s, -6, -176, 26 + 2 * level, metal, metal_shade, spark, spark_shade, 9)


def design_12():
    t = Unit("Units/Tanks/tank-12", RIG, 1, {"hull": (0, -76), "turret": (0, -108), "gun": (20, -143), "muzzle": (166, -143), "exhaust": (-150, -96)},
             [("drive-wheel", -102, -36, 25), ("road-wheel", -52, -26, 26), ("road-wheel", 0, -26, 26), ("road-wheel", 52, -26, 26), ("idler", 102, -36, 25)], recoil=12)
    t.wheel("road-wheel", 26, "#e9f6f6", "#7aa2b0", 5, cap="#ffb648")
    t.wheel("drive-wheel", 25, "#2fc0c4", "#1d7488", 5, teeth=10, cap="#ffb648")
    t.wheel("idler", 25, "#e9f6f6", "#7aa2b0", 4, cap=DARK)
    return evolutions(t, tank_12)
