"""The player's tanks 13 to 17: creatures and legends on wheels."""
from units_tanks_parts import *


# --- Tank 13: a dune buggy with two cannons --------------------------------------------------------------------------------------------------

def tank_13(t, level):
    body, shade = tones(level, "#f583ae", "#e02a78")
    trim, trim_shade = (GOLD, GOLD_SHADE) if level == 5 else ("#fff2f6", "#d9a9c0")
    frame, frame_shade = ("#59456b", "#3b2c4c")
    accent, accent_shade = "#43d6e0", "#238fae"

    s = t.part("exhaust")
    for y in (-94, -114, -134)[:1 + (level >= 2) + (level >= 5)]:
        s.plain(poly([(-110, y - 6), (-152, y - 22), (-158, y - 4), (-112, y + 8)], 2), STEEL if level < 5 else GOLD, STEEL_SHADE if level < 5 else GOLD_SHADE, depth=5)
        if level >= 3:
            flames(s, -157, y - 13, 17 + 2 * level, 20)

    s = t.part("extra-1")  # the wing at the stern
    high = -176 - 7 * level
    for x in (-118, -86):
        s.plain(poly([(x, -100), (x - 22, high + 4), (x - 10, high + 4), (x + 14, -100)], 1), frame, frame_shade)
    s.slab(poly([(-168, high - 6), (-72, high - 2), (-66, high + 10), (-168, high + 12)], 3), body, shade, depth=7)
    if level >= 3:
        s.slab(poly([(-160, high + 26), (-78, high + 26), (-72, high + 37), (-160, high + 40)], 3), trim, trim_shade, depth=5, shine=False)
    s.slab(poly([(-182, high - 24), (-158, high - 20), (-150, high + 22), (-168, high + 24)], 4), trim if level < 3 else accent, trim_shade if level < 3 else accent_shade, depth=6, shine=False)

    s = t.part("hull")
    for x0, x1 in ((-84, -66), (88, 62)):  # springs
        s.plain(line([(x0, -46), (x1, -88)], 11), accent, accent_shade, depth=4)
    s.plain(line([(-88, -48), (94, -42)], 12), frame, frame_shade, depth=4)
    s.slab(poly([(-126, -74), (-112, -108), (-26, -108), (34, -100), (108, -80), (164, -52), (152, -44), (60, -56), (-104, -56)], 7), body, shade, depth=9)
    s.plain(poly([(52, -90), (104, -76), (146, -55), (72, -64)], 3), trim, trim_shade)
    s.paint(poly([(-108, -78), (44, -78), (58, -68), (-112, -68)], 2), accent)
    s.glow(134, -66, 7, "#fff0a0")
    if level >= 4:
        for y in (-58, -40):
            s.slab(poly([(112, y - 10), (192, y + 8), (118, y + 12)], 2), trim, trim_shade, shine=False)

    if level >= 2:  # mudguards
        s = t.part("extra-2")
        for x, y, r in ((-86, -46, 62), (96, -38, 51))[:1 + (level >= 3)]:
            s.slab(circle(x, y, r).difference(circle(x, y, r - 14)).intersection(turned(box(-300, -300, 300, y - 14), -8, x, y)), trim, trim_shade, depth=6, shine=False)
        if level >= 3:
            s.slab(poly([(-30, -76), (34, -76), (26, -44), (-20, -44)], 4), trim, trim_shade, depth=6, shine=False)
            s.paint(star(2, -61, 12, 5.5, r=1), body)

    s = t.part("barrel")
    long = 140 + 5 * level
    for y in (-156, -130):
        thick = 8 + level * 0.6
        s.plain(rect(24, y - thick, long - 40, 2 * thick, 3), trim, trim_shade, depth=6)
        s.slab(rect(long - 26, y - thick - 4, 26, 2 * thick + 8, 5), body if level < 5 else accent, shade if level < 5 else accent_shade, depth=8, shine=False)
        if level >= 3:
            s.plain(rect(74, y - thick - 2, 10, 2 * thick + 4, 3), accent, accent_shade)
    s.slab(rect(8, -172, 44, 58, 9), frame, frame_shade, depth=9)

    s = t.part("turret")
    s.plain(poly([(-92, -104), (-66, -176), (18, -176), (54, -104), (40, -104), (10, -163), (-57, -163), (-78, -104)], 3), frame, frame_shade, depth=4)  # the cage
    s.slab(poly([(-70, -102), (-68, -128), (-40, -134), (-34, -102)], 5), accent, accent_shade, depth=6, shine=False)  # the seat
    with s.aboard():  # the driver
        s.slab(poly([(-42, -112), (-36, -126), (-12, -126), (-2, -112)], 4), body, shade, depth=5, shine=False)
        s.slab(blob([(-42, -124), (-44, -146), (-24, -160), (-2, -150), (4, -134), (0, -122), (-20, -118)]), trim, trim_shade, depth=8)
        s.plain(poly([(-20, -148), (2, -144), (6, -130), (-18, -132)], 4), accent, accent_shade, depth=4, outline=4)
        s.paint(poly([(-36, -150), (-28, -154), (-28, -122), (-36, -122)], 1), body)
    s.slab(poly([(-90, -110), (44, -110), (58, -92), (-94, -92)], 5), body, shade, depth=7, shine=False)
    s.plain(rect(-74, -184, 94, 14, 6), trim if level >= 2 else frame, trim_shade if level >= 2 else frame_shade, depth=5)
    for x in (-54, -30, -6)[:max(0, level - 1)]:
        s.glow(x, -192, 7, "#fff0a0")


def design_13():
    t = Unit("Units/Tanks/tank-13", RIG, 1, {"hull": (0, -76), "turret": (-20, -104), "gun": (26, -143), "muzzle": (162, -143), "exhaust": (-158, -108)},
             [("big-wheel", -86, -46, 46), ("road-wheel", 96, -38, 38)], track=None, recoil=22)
    t.wheel("big-wheel", 46, "#fff2f6", "#b07a98", 5, teeth=16, cap="#e02a78")
    t.wheel("road-wheel", 38, "#fff2f6", "#b07a98", 5, teeth=14, cap="#e02a78")
    return evolutions(t, tank_13)


# --- Tank 14: a castle with a giant crossbow -------------------------------------------------------------------------------------------------

def bricks(s, x0, y0, x1, y1, color):
    for i, y in enumerate(range(int(y0), int(y1) - 8, 17)):
        for x in range(int(x0) + 14 * (i % 2), int(x1) - 14, 40):
            s.paint(rect(x, y, 17, 8, 2), color)


def battlement(x0, x1, top, high=20, merlons=4):
    """The wall's upper edge, as a shape that ends 12 below its gaps."""
    wide = (x1 - x0) / (2 * merlons - 1)
    return join(rect(x0, top + high - 4, x1 - x0, 16), *(rect(x0 + 2 * wide * i, top, wide, high + 6) for i in range(merlons)))


def tank_14(t, level):
    stone, stone_shade = tones(level, "#a9b48a", "#7f9c7a")
    stone_shade = mix("#75805f", "#47685a", (level - 1) / 4)
    wood, wood_shade = "#a5713f", "#6c4432"
    roof, roof_shade = [("#4f8f4a", "#33603a"), ("#3f8f5a", "#28603f"), ("#2f8a78", "#1f5c58"), ("#c23f4a", "#84284a"), ("#c23f4a", "#84284a")][level - 1]
    trim, trim_shade = (GOLD, GOLD_SHADE) if level >= 4 else (STEEL, STEEL_SHADE)
    s = t.part("antenna")
    s.paint(rect(-67.5, -282, 7, 84, 3), INK)
    s.plain(poly([(-64, -278), (-118, -272), (-104, -262), (-120, -250), (-64, -248)], 1), roof, roof_shade, depth=7, outline=4)
    s.plain(circle(-64, -283, 7), GOLD, GOLD_SHADE, depth=3, outline=4)
    t.part("belly").slab(rect(-118, -84, 236, 52, 8), "#4c4438", "#342f2a", shine=False)

    s = t.part("extra-1")  # towers grow behind the keep
    for x, top in [(-122, -186)][:level >= 2]:
        s.slab(rect(x - 23, top, 46, 100), stone, stone_shade, depth=8)
        s.paint(rect(x - 5, top + 24, 10, 24, 5), INK)
        if level >= 4:
            s.slab(poly([(x - 33, top + 4), (x, top - 62), (x + 33, top + 4)], 3), roof, roof_shade, depth=9)
            s.plain(circle(x, top - 62, 7), GOLD, GOLD_SHADE, depth=3, outline=4)
        else:
            s.slab(battlement(x - 30, x + 30, top - 14, 16, 3), stone, stone_shade, depth=6, shine=False)

    s = t.part("hull")
    s.slab(poly([(-148, -62), (-142, -122), (138, -122), (148, -62)], 4), stone, stone_shade, depth=10)
    bricks(s, -130, -108, 72, -76, stone_shade)
    s.plain(rect(-152, -128, 300, 15, 4), wood, wood_shade)
    gate = join(rect(90, -88, 38, 26), circle(109, -88, 19)).intersection(box(0, -200, 200, -64))
    s.plain(gate, wood, wood_shade)
    for x in (102, 115):
        s.paint(rect(x - 1.5, -102, 3.5, 36), INK)
    s.plain(rect(-152, -70, 304, 13, 4), wood, wood_shade)
    if level >= 3:
        for y in (-104, -78):
            spike(s, 142, y, 38, 24, 4, trim, trim_shade)

    if level >= 2:  # shields along the wall
        s = t.part("extra-2")
        for i, x in enumerate((-112, -52, 8, 68)):
            shield = poly([(x - 23, -78), (x + 23, -78), (x + 22, -54), (x, -32), (x - 22, -54)], 4)
            color, color_shade = (roof, roof_shade) if i % 2 == 0 else (trim if level == 5 else CREAM, trim_shade if level == 5 else CREAM_SHADE)
            s.slab(shield, color, color_shade, depth=7, shine=False)
            s.paint(rect(x - 3.5, -72, 7, 30), trim if i % 2 == 0 else roof)
            s.paint(rect(x - 15, -65, 30, 7), trim if i % 2 == 0 else roof)

    s = t.part("barrel")
    reach = 62 + 5 * level
    s.paint(line([(88, -162 - reach), (44, -162), (88, -162 + reach)], 7), INK)  # the string
    s.paint(line([(88, -162 - reach), (44, -162), (88, -162 + reach)], 3), CREAM)
    s.slab(rect(-6, -174, 132, 24, 4), wood, wood_shade, depth=8)
    s.plain(rect(40, -177 - level, 106, 11, 3), trim if level >= 3 else CREAM, trim_shade if level >= 3 else CREAM_SHADE, depth=4)  # the bolt
    s.plain(poly([(140, -188 - level), (176, -171.5 - level), (140, -155 - level)], 2), trim, trim_shade)
    bow = Polygon(curve([(82, -162 - reach), (112, -162 - reach * 0.62), (122, -162), (112, -162 + reach * 0.62), (82, -162 + reach)])
                  + curve([(82, -162 + reach), (94, -162 + reach * 0.55), (98, -162), (94, -162 - reach * 0.55), (82, -162 - reach)])).buffer(2.5)
    s.slab(bow, roof if level >= 2 else wood, roof_shade if level >= 2 else wood_shade, depth=8, shine=False)
    for a in (-1, 1):
        s.plain(circle(84, -162 + a * reach, 8), trim, trim_shade, depth=4)
    s.plain(rect(96, -180, 20, 36, 4), trim, trim_shade, depth=8)
    if level == 5:
        s.halo(170, -176, 34, "#fff27a", 0.8)

    s = t.part("turret")
    s.slab(poly([(-88, -122), (-80, -198), (22, -198), (30, -122)], 3), stone, stone_shade, depth=11)
    bricks(s, -74, -186, -10, -132, stone_shade)
    s.slab(battlement(-92, 34, -222, 22, 4), stone, stone_shade, depth=8)
    s.paint(join(rect(-52, -168, 16, 26), circle(-44, -168, 8)), INK)
    if level >= 3:
        s.paint(join(rect(-49, -166, 10, 21), circle(-44, -166, 5)), "#ffcf5a")
    s.slab(circle(4, -162, 23), trim, trim_shade, depth=8, shine=False)
    s.paint(circle(4, -162, 9), INK)
    if level == 5:
        s.glow(4, -162, 12, "#8affb0")


def design_14():
    t = Unit("Units/Tanks/tank-14", RIG, 1, {"hull": (0, -86), "turret": (-30, -124), "gun": (4, -162), "muzzle": (178, -166), "exhaust": (-150, -118), "antenna": (-64, -200)},
             [("drive-wheel", -122, -45, 27), ("road-wheel", -66, -33, 33), ("road-wheel", 0, -33, 33), ("road-wheel", 66, -33, 33), ("idler", 122, -45, 27)], raised=8, recoil=14)
    t.wheel("road-wheel", 33, "#b9834c", "#6c4432", 8, cap=STEEL)
    t.wheel("drive-wheel", 27, "#b9834c", "#6c4432", 6, teeth=10, cap=STEEL)
    t.wheel("idler", 27, "#b9834c", "#6c4432", 6, cap=STEEL)
    return evolutions(t, tank_14)


# --- Tank 15: a shark with a rail gun --------------------------------------------------------------------------------------------------------

def tank_15(t, level):
    body, shade = tones(level, "#8fa9c4", "#3f62a8")
    pale, pale_shade = "#eef4fa", "#b3c4d8"
    trim, trim_shade = (GOLD, GOLD_SHADE) if level == 5 else ("#56657f", "#3a4560")
    ray, ray_shade = [("#7fe3fa", "#37a9d4"), ("#7fe3fa", "#37a9d4"), ("#6affd0", "#1fae98"), ("#ff7a8a", "#c02f5c"), ("#ff7a8a", "#c02f5c")][level - 1]
    t.part("belly").slab(rect(-104, -72, 208, 40, 10), "#33405a", "#252e44", shine=False)

    s = t.part("extra-1")  # the tail
    s.slab(poly([(-104, -100), (-146, -126), (-190, -184 - 3 * level), (-152, -172), (-132, -140), (-100, -122)], 5), body, shade, depth=8)
    s.slab(poly([(-112, -94), (-148, -104), (-182, -76), (-150, -80), (-110, -70)], 4), body, shade, depth=7, shine=False)
    if level >= 3:
        s.plain(poly([(-190, -184 - 3 * level), (-152, -172), (-144, -158), (-172, -160)], 2), trim, trim_shade)

    s = t.part("hull")
    s.slab(blob([(-136, -84), (-112, -112), (-40, -118), (40, -114), (112, -104), (168, -82), (178, -70), (150, -62), (116, -58), (-110, -52)]), body, shade, depth=9)
    jaw = blob([(64, -72), (104, -70), (148, -62), (156, -50), (132, -34), (96, -34), (60, -46)])
    s.slab(jaw, pale, pale_shade, depth=7, shine=False)
    s.paint(poly([(78, -74), (150, -68), (162, -62), (142, -50), (100, -52)], 2), "#a82f4a")
    for x in range(88, 158, 13):  # teeth
        top = -73 + (x - 78) * 0.1
        s.paint(poly([(x - 6, top), (x + 7, top + 1), (x + 1, top + 13)]), "#ffffff")
    for x in (96, 110, 124, 138):
        s.paint(poly([(x - 6, -49), (x + 6, -49), (x + 1, -61)]), "#ffffff")
    s.edge(poly([(78, -74), (150, -68), (162, -62), (142, -50), (100, -52)], 2), width=4)
    s.paint(circle(116, -89, 10), INK)
    s.paint(circle(117, -89, 7), "#ffffff" if level < 4 else ray)
    s.paint(circle(119, -88, 3.5), INK)
    s.paint(poly([(100, -102), (130, -95), (128, -89), (102, -95)], 1), INK)  # it frowns
    for x in (48, 62, 76):
        s.paint(poly([(x, -100), (x + 5, -100), (x, -80), (x - 5, -80)], 1), INK)
    s.paint(poly([(-122, -72), (40, -72), (52, -60), (-116, -60)], 3), pale)

    if level >= 2:
        s = t.part("extra-2")
        for x in (-126, -64, -2)[:3 if level >= 3 else 2]:
            s.slab(poly([(x, -72), (x + 58, -72), (x + 46, -34), (x - 12, -34)], 5), trim, trim_shade, depth=7, shine=False)
            if level >= 3:
                s.paint(poly([(x + 20, -65), (x + 33, -65), (x + 24, -41), (x + 11, -41)], 1), ray)
        if level >= 4:
            s.slab(poly([(20, -88), (2, -78), (-38, -36), (-10, -42), (36, -74)], 4), body, shade, depth=7, shine=False)

    s = t.part("barrel")
    long = 156 + 6 * level
    s.halo(long - 20, -138, 40, ray, 0.6)
    s.paint(rect(40, -145, long - 44, 14), ray_shade)
    s.paint(rect(40, -141, long - 40, 6), "#ffffff")
    for a in (-1, 1):
        y = -138 + a * 15
        s.plain(poly([(24, y - 9), (long - 12, y - 7), (long + 6, y + a * 2), (long - 12, y + 8), (24, y + 9)], 1), pale if level < 5 else GOLD, pale_shade if level < 5 else GOLD_SHADE, depth=6)
    for i in range(2 + (level >= 2) + (level >= 4)):
        s.plain(rect(56 + 26 * i, -166, 12, 56, 4), trim if level < 5 else body, trim_shade if level < 5 else shade, depth=8)
    s.slab(rect(10, -164, 38, 52, 8), trim, trim_shade, depth=9)

    s = t.part("turret")
    fin = -208 - 5 * level
    s.slab(poly([(-74, -150), (-66, -176), (-88, fin), (-48, fin + 16), (-16, -166), (-8, -146)], 5), body, shade, depth=9)
    if level >= 3:
        s.plain(poly([(-88, fin), (-48, fin + 16), (-38, fin + 30), (-80, fin + 26)], 2), trim, trim_shade)
    s.slab(blob([(-92, -106), (-78, -142), (-36, -160), (10, -156), (40, -134), (46, -106), (-20, -103)]), body, shade, depth=10)
    s.plain(poly([(-8, -149), (12, -147), (30, -128), (-10, -128)], 5), ray, ray_shade)
    s.paint(poly([(0, -145), (6, -145), (10, -132), (4, -132)], 1), "#ffffff")
    for x in (-62, -48, -34):
        s.paint(poly([(x, -136), (x + 6, -136), (x, -114), (x - 6, -114)], 1), shade)
    if level == 5:
        s.glow(-76, -116, 10, ray)


def design_15():
    t = Unit("Units/Tanks/tank-15", RIG, 1, {"hull": (0, -74), "turret": (-20, -106), "gun": (26, -138), "muzzle": (182, -138), "exhaust": (-130, -92)},
             [("drive-wheel", -106, -37, 25), ("road-wheel", -54, -26, 26), ("road-wheel", 0, -26, 26), ("road-wheel", 54, -26, 26), ("idler", 104, -32, 22)], recoil=18)
    t.wheel("road-wheel", 26, "#eef4fa", "#7c8fae", 5, cap="#3f62a8")
    t.wheel("drive-wheel", 25, "#8fa9c4", "#4a5f84", 5, teeth=10, cap="#eef4fa")
    t.wheel("idler", 22, "#eef4fa", "#7c8fae", 3, cap=DARK)
    return evolutions(t, tank_15)


# --- Tank 16: a dragon -----------------------------------------------------------------------------------------------------------------------

def tank_16(t, level):
    body, shade = tones(level, "#e2503c", "#a81a3c")
    gold, gold_shade = GOLD, GOLD_SHADE
    skin, skin_shade = [("#ffb45c", "#d9762f"), ("#ffb45c", "#d9762f"), ("#ff9a3c", "#c9562a"), ("#ffd23f", "#e08a24"), ("#6a2f8a", "#421c60")][level - 1]
    t.part("belly").slab(rect(-108, -74, 216, 42, 10), "#52282e", "#381c24", shine=False)

    s = t.part("exhaust")  # the tail
    tail = Polygon(curve([(-108, -112), (-140, -108), (-168, -124), (-176, -156)]) + curve([(-164, -158), (-156, -136), (-134, -88), (-104, -72)])).buffer(2)
    s.slab(tail, body, shade, depth=8, shine=False)
    s.slab(poly([(-180, -148), (-200, -178), (-172, -204 - 2 * level), (-150, -176), (-160, -150)], 2), gold, gold_shade, depth=7)

    s = t.part("extra-1")  # the wing
    x, y = -34, -124
    reach = 1 + 0.09 * (level - 1)
    tips = [(-26, -118), (-78, -112), (-118, -84), (-136, -46)]
    points = [(x + 8, y)]
    for i, (a, b) in enumerate(tips):
        points.append((x + a * reach, y + b * reach))
        if i + 1 < len(tips):
            c, d = tips[i + 1]
            points.append((x + (a + c) * 0.39 * reach, y + (b + d) * 0.37 * reach))
    points.append((x - 60, y + 8))
    s.slab(poly(points, 1.5), skin, skin_shade, depth=9, shine=False)
    for a, b in tips:
        bone = line([(x, y), (x + a * reach * 0.97, y + b * reach * 0.97)], 8)
        s.plain(bone, body if level < 5 else gold, shade if level < 5 else gold_shade, depth=3, outline=4)

    s = t.part("hull")
    s.slab(poly([(-132, -56), (-142, -92), (-112, -114), (90, -114), (132, -94), (146, -56)], 10), body, shade, depth=10)
    s.plain(poly([(-146, -70), (146, -70), (150, -57), (-146, -57)], 4), gold, gold_shade)
    for i in range(7):  # scales
        s.paint(circle(-104 + 30 * i, -92, 10).difference(circle(-104 + 30 * i, -97, 10)), shade)
    for i in range(6):
        s.paint(circle(-89 + 30 * i, -80, 10).difference(circle(-89 + 30 * i, -85, 10)), shade)
    for x, y in ((124, -62), (108, -50), (140, -74))[:2 + (level >= 3)]:  # claws at the bow
        s.plain(poly([(x - 10, y - 10), (x + 24, y), (x + 34, y + 20), (x + 8, y + 12), (x - 12, y + 10)], 2), gold if level >= 3 else CREAM, gold_shade if level >= 3 else CREAM_SHADE)

    if level >= 2:
        s = t.part("extra-2")
        for x in (-138, -70, -2)[:3]:
            s.slab(blob([(x, -72), (x + 34, -76), (x + 68, -72), (x + 64, -48), (x + 34, -28), (x + 4, -48)]), gold if level == 5 else body, gold_shade if level == 5 else shade, depth=7, shine=False)
            if level >= 3:
                s.paint(poly([(x + 34, -66), (x + 43, -54), (x + 34, -40), (x + 25, -54)], 1), skin if level == 5 else gold)
        if level >= 4:
            s.glow(78, -92, 11, FIRE)

    s = t.part("barrel")  # its neck and head
    neck = poly([(10, -172), (70, -178), (74, -130), (10, -124)], 8)
    s.slab(neck, body, shade, depth=12, shine=False)
    for i in range(3):
        s.plain(poly([(18 + 20 * i, -132), (36 + 20 * i, -134), (36 + 20 * i, -120), (20 + 20 * i, -118)], 2), skin if level < 5 else gold, skin_shade if level < 5 else gold_shade, depth=4, outline=4)
    horn = 1 + 0.12 * level
    for dx, dy in ((0, 0), (18, -4))[:1 + (level >= 3)]:
        s.plain(poly([(76 + dx, -186 + dy), (58 + dx - 26 * horn, -200 + dy - 14 * horn), (40 + dx - 40 * horn, -196 + dy - 14 * horn), (64 + dx, -172 + dy)], 2), gold, gold_shade, depth=6)
    s.halo(150, -148, 44 + 3 * level, "#ff8a2e", 0.75)
    s.slab(poly([(72, -136), (150, -134), (158, -124), (140, -114), (84, -116)], 4), body, shade, depth=7, shine=False)  # the lower jaw
    s.paint(blob([(96, -148), (132, -156), (162, -146), (150, -138), (128, -134), (98, -136)]), "#ff7a2e")
    s.paint(blob([(104, -146), (132, -150), (154, -145), (130, -139), (106, -140)]), "#fff0a0")
    s.slab(poly([(58, -170), (72, -194), (104, -196), (124, -178), (156, -178), (170, -164), (166, -152), (120, -152), (96, -138), (66, -134)], 5), body, shade, depth=10)
    for x in (124, 138, 152):
        s.paint(poly([(x - 5, -153), (x + 5, -153), (x, -141)]), "#ffffff")
    for x in (114, 130, 144):
        s.paint(poly([(x - 5, -133), (x + 5, -133), (x, -144)]), "#ffffff")
    s.paint(circle(156, -169, 3.5), INK)
    s.paint(poly([(92, -184), (116, -174), (112, -163), (94, -168)], 2), INK)
    s.paint(poly([(96, -179), (112, -172), (109, -166), (97, -170)], 1), "#ffe14a")
    s.paint(circle(105, -171, 2.6), INK)

    s = t.part("turret")
    s.slab(blob([(-80, -108), (-76, -140), (-50, -166), (-10, -172), (24, -160), (40, -134), (42, -108), (-20, -105)]), body, shade, depth=11)
    for i, (x, y, a) in enumerate(((-66, -154, -136), (-42, -170, -116), (-14, -175, -98), (12, -170, -84))):
        spike(s, x, y + 6, 22 + 3 * level, 22, a, gold, gold_shade)
    for x, y in ((-50, -136), (-24, -144), (-36, -120), (-10, -126)):
        s.paint(circle(x, y, 10).difference(circle(x, y - 5, 10)), shade)
    s.slab(circle(14, -148, 19), gold, gold_shade, depth=8, shine=False)
    s.glow(14, -148, 8 + level * 0.6, FIRE if level < 5 else "#ff7af0")


def design_16():
    t = Unit("Units/Tanks/tank-16", RIG, 1, {"hull": (0, -76), "turret": (-18, -110), "gun": (14, -148), "muzzle": (160, -146), "exhaust": (-130, -96)},
             [("drive-wheel", -106, -40, 25), ("road-wheel", -56, -29, 29), ("road-wheel", 0, -29, 29), ("road-wheel", 56, -29, 29), ("idler", 106, -40, 25)], raised=6, recoil=12)
    t.wheel("road-wheel", 29, GOLD, "#a8622a", 6, cap="#e2503c")
    t.wheel("drive-wheel", 25, "#e2503c", "#8c2434", 5, teeth=10, cap=GOLD)
    t.wheel("idler", 25, GOLD, "#a8622a", 4, cap=DARK)
    return evolutions(t, tank_16)


# --- Tank 17: a visitor from afar ------------------------------------------------------------------------------------------------------------

def tank_17(t, level):
    body, shade = tones(level, "#9a63e6", "#5a24b8")
    trim, trim_shade = (GOLD, GOLD_SHADE) if level >= 4 else ("#d9def0", "#9aa2c4")
    ray, ray_shade = [("#b6ff6a", "#5cc244"), ("#b6ff6a", "#5cc244"), ("#6affd8", "#26b59c"), ("#6affd8", "#26b59c"), ("#ffe95a", "#f0a02c")][level - 1]

    s = t.part("belly")  # it floats on its rays
    for x in (-84, 0, 84):
        beam = poly([(x - 15, -52), (x + 15, -52), (x + 34, -4), (x - 34, -4)])
        s.fill(beam, s.linear(0, -52, 0, -2, [(0, ray, 0.95), (1, ray, 0.15)]))
        s.paint(oval(x, -5, 32, 4.5), "#ffffff")

    s = t.part("exhaust")
    s.plain(line(curve([(-116, -100), (-140, -126), (-144, -156 - 2 * level)]), 10), trim, trim_shade, depth=3)
    s.halo(-144, -164 - 2 * level, 26, ray, 0.7)
    s.slab(circle(-144, -164 - 2 * level, 11), ray, ray_shade, depth=5)

    if level >= 3:  # fins
        s = t.part("extra-1")
        high = -172 - 6 * level
        s.slab(poly([(-52, -112), (-104, -100), (-112, high + 34), (-88, high), (-78, high + 6)], 5), trim, trim_shade, depth=8)
        s.paint(poly([(-88, -116), (-78, -118), (-88, high + 26), (-96, high + 40)], 1), ray)

    s = t.part("hull")
    for x in (-84, 0, 84):
        s.plain(poly([(x - 24, -68), (x + 24, -68), (x + 17, -46), (x - 17, -46)], 3), trim, trim_shade)
        s.paint(oval(x, -47, 13, 4), ray)
    s.slab(blob([(-158, -88), (-130, -106), (-60, -122), (0, -126), (60, -122), (130, -106), (164, -88), (130, -70), (60, -60), (0, -58), (-60, -60), (-130, -70)]), body, shade, depth=13)
    s.plain(blob([(-164, -88), (-120, -98), (0, -104), (120, -98), (170, -88), (120, -80), (0, -76), (-120, -80)]), trim, trim_shade)
    for i, x in enumerate(range(-120, 140, 40)):
        s.glow(x, -89 + abs(x) * 0.004, 7, ray if i % 2 or level < 3 else "#ff8af2")

    if level >= 2:
        s = t.part("extra-2")
        for x in (-104, -36, 32)[:3 if level >= 3 else 2]:
            s.slab(poly([(x, -82), (x + 66, -82), (x + 54, -52), (x + 12, -52)], 5), body if level < 5 else GOLD, shade if level < 5 else GOLD_SHADE, depth=7, shine=False)
            s.paint(oval(x + 33, -68, 12, 6), ray)
        if level >= 4:
            for a in (-1, 1):
                x = a * 118
                s.slab(poly([(x - a * 14, -80), (x + a * 62, -62), (x + a * 30, -30), (x + a * 22, -54), (x - a * 12, -62)], 3), trim, trim_shade, depth=7, shine=False)

    s = t.part("barrel")
    s.slab(poly([(16, -166), (66, -160), (112, -148), (112, -140), (66, -128), (16, -122)], 7), trim, trim_shade, depth=10)
    s.plain(rect(60, -151, 62, 14, 3), DARK, DARK_SHADE, depth=5)
    for i in range(3 + (level >= 3)):
        x, r = 62 + 15 * i, 29 + level - 4 * i
        s.slab(oval(x, -144, 7, r), body, shade, depth=7, shine=False)
    s.halo(134, -144, 36 + 3 * level, ray, 0.85)
    s.slab(circle(132, -144, 15 + level), ray, ray_shade, depth=6)

    s = t.part("turret")
    dome = circle(-4, -122, 58).intersection(box(-99, -220, 99, -116))
    s.fill(dome, mix(ray, "#d8f6ff", 0.65))
    s.fill(dome.difference(moved(dome, -7, -6)), mix(ray, "#7cb8e8", 0.6))
    with s.aboard():
        s.paint(blob([(-32, -112), (-26, -130), (-12, -136), (8, -136), (20, -128), (24, -112)]), "#3a2a62")
        s.plain(blob([(-24, -150), (-12, -164), (6, -164), (18, -150), (10, -134), (-3, -128), (-16, -134)]), "#8fe06a", "#4f9f4a", depth=5, outline=4)
        for x in (-12, 6):
            s.paint(oval(x, -147, 5, 7, 16 if x < 0 else -16), INK)
            s.paint(circle(x - 1.5, -150, 1.8), "#ffffff")
    s.paint(poly([(-44, -148), (-34, -160), (-28, -156), (-38, -130), (-46, -130)], 2), "#ffffff")
    s.edge(dome)
    s.plain(rect(-72, -124, 136, 16, 7), trim, trim_shade)
    if level == 5:
        s.slab(poly([(-32, -172), (-40, -204), (-20, -190), (-4, -212), (12, -190), (32, -204), (24, -172)], 2), GOLD, GOLD_SHADE, depth=7)
        s.glow(-4, -185, 7, "#ff6ad8")


def design_17():
    t = Unit("Units/Tanks/tank-17", RIG, 1, {"hull": (0, -88), "turret": (-4, -114), "gun": (26, -144), "muzzle": (148, -144), "exhaust": (-144, -176)},
             [("", -84, -29, 29), ("", 0, -29, 29), ("", 84, -29, 29)], track=None, recoil=12)
    return evolutions(t, tank_17)
