"""The player's tanks 18 to 21: legends, which shine from the first day on."""
from units_tanks_parts import *


# --- Tank 18: a winged guardian with a lance of light ----------------------------------------------------------------------------------------

def feather_wing(s, x, y, feathers, color, shade, tip, tip_shade):
    """feathers: (angle, length) from the lowest, drawn so that the upper ones lie in front."""
    for angle, long in feathers:
        feather = blob([(x, y - 8), (x + long * 0.5, y - 13), (x + long * 0.86, y - 11), (x + long, y + 2), (x + long * 0.8, y + 11), (x, y + 9)])
        s.slab(turned(feather, angle, x, y), color, shade, depth=6, shine=False)
        s.paint(turned(poly([(x + long * 0.74, y - 9), (x + long * 0.86, y - 8), (x + long - 4, y + 2), (x + long * 0.8, y + 7.5), (x + long * 0.7, y + 7)], 2), angle, x, y), tip)


def tank_18(t, level):
    body, shade = "#f7faff", [("#a9bfe2"), ("#a3bbe6"), ("#9cb4ec"), ("#96acf0"), ("#e0bd84")][level - 1]
    blue, blue_shade = [("#55a8f5", "#2f68c0"), ("#4a98f5", "#2a5cc0"), ("#3f86f2", "#2650bc"), ("#5a6cf5", "#343cb8"), ("#ff8a3c", "#c2472f")][level - 1]
    gold, gold_shade = GOLD, GOLD_SHADE
    light = "#9fe8ff" if level < 5 else "#fff0a0"
    t.part("belly").slab(rect(-106, -72, 212, 40, 10), "#3c4a72", "#2a3454", shine=False)

    s = t.part("exhaust")
    for y in (-78, -98)[:1 + (level >= 3)]:
        s.halo(-158, y, 30, light, 0.8)
        s.plain(poly([(-118, y - 8), (-150, y - 13), (-150, y + 13), (-118, y + 8)], 2), gold, gold_shade, depth=5)

    s = t.part("extra-1")
    if level >= 3:
        s.halo(-84, -180, 104, light, 0.55)
    count = 4 + (level >= 2) + (level >= 4)
    reach = 104 + 9 * level
    feather_wing(s, -44, -126, [(184 + 14 * i, reach * (0.66 + 0.34 * math.sin(math.pi * (i + 1.2) / (count + 1)))) for i in range(count)], body, shade, blue if level < 5 else gold, blue_shade)
    s.slab(circle(-48, -130, 21), gold, gold_shade, depth=8)

    s = t.part("hull")
    s.slab(poly([(-134, -54), (-146, -82), (-118, -110), (48, -110), (128, -88), (166, -56), (150, -50)], 8), body, shade, depth=10)
    s.plain(poly([(-140, -76), (82, -76), (142, -62), (150, -52), (-134, -62)], 3), gold, gold_shade)
    s.plain(poly([(60, -101), (118, -84), (138, -69), (76, -80)], 3), blue, blue_shade)
    if level >= 4:
        for x, y in ((130, -50), (118, -72)):
            s.slab(poly([(x - 20, y - 10), (x + 66, y + 4), (x - 16, y + 12)], 2), gold, gold_shade, shine=False)

    if level >= 2:
        s = t.part("extra-2")
        for i, x in enumerate((-130, -62, 6, 74)[:3 if level < 3 else 4]):
            s.slab(poly([(x, -70), (x + 64, -70), (x + 58, -42), (x + 32, -28), (x + 6, -42)], 4), body if level < 5 else gold, shade if level < 5 else gold_shade, depth=7, shine=False)
            s.paint(poly([(x + 32, -64), (x + 41, -52), (x + 32, -38), (x + 23, -52)], 1), blue)
        if level >= 3:
            s.glow(-22, -92, 12, light)

    s = t.part("barrel")
    long = 176 + 5 * level
    s.halo(long - 26, -134, 44, light, 0.75)
    s.plain(poly([(30, -146), (long - 44, -141), (long - 44, -127), (30, -122)], 2), body, shade, depth=7)
    s.slab(poly([(long - 62, -141), (long - 48, -156 - level), (long + 6, -134), (long - 48, -112 + level), (long - 62, -127)], 2), blue, blue_shade, depth=9)  # the lance's head
    s.paint(poly([(long - 46, -144), (long - 10, -134), (long - 46, -134)], 1), light)
    for x in (62, 84)[:1 + (level >= 2)]:
        s.plain(rect(x, -152, 11, 36, 4), gold, gold_shade, depth=8)
    if level >= 4:
        s.slab(poly([(76, -144), (62, -172), (92, -160), (118, -142)], 3), gold, gold_shade, depth=5, shine=False)
    s.slab(rect(18, -154, 38, 40, 9), blue, blue_shade, depth=9)

    s = t.part("turret")
    s.slab(blob([(-70, -106), (-68, -140), (-46, -166), (-8, -174), (26, -162), (44, -134), (46, -106), (-12, -103)]), body, shade, depth=11)
    s.slab(poly([(-4, -158), (22, -152), (38, -132), (-10, -132)], 6), blue if level < 5 else INK, blue_shade if level < 5 else INK, shine=False, depth=5)  # a knight's visor
    s.paint(rect(2, -147, 27, 6, 2), light)
    s.plain(poly([(-12, -172), (-2, -173), (-12, -128), (-22, -128)], 2), gold, gold_shade, depth=3)
    s.plain(rect(-74, -116, 122, 14, 6), gold, gold_shade)
    s.paint(star(-42, -138, 15, 6.5, r=1), gold)
    # What floats above.
    s.halo(-14, -200, 56, "#fff0a0", 0.75)
    ring = oval(-14, -200, 40, 11, -6).difference(oval(-14, -200, 29, 4.5, -6))
    s.plain(ring, "#ffe27a", GOLD, depth=3, outline=4)


def design_18():
    t = Unit("Units/Tanks/tank-18", RIG, 1, {"hull": (0, -74), "turret": (-10, -106), "gun": (24, -134), "muzzle": (186, -134), "exhaust": (-150, -78)},
             [("drive-wheel", -104, -38, 25), ("road-wheel", -53, -28, 28), ("road-wheel", 3, -28, 28), ("road-wheel", 59, -28, 28), ("idler", 108, -37, 22)], recoil=30,
             track=("#b9c6e0", "#7484ab"))
    t.wheel("road-wheel", 28, GOLD, "#a8762a", 6, tyre="#5a6a94", cap="#f7faff")
    t.wheel("drive-wheel", 25, "#f7faff", "#8ba0cc", 5, tyre="#5a6a94", teeth=10, cap=GOLD)
    t.wheel("idler", 22, "#f7faff", "#8ba0cc", 4, tyre="#5a6a94", cap=GOLD)
    return evolutions(t, tank_18)


# --- Tank 19: a scorpion with a storm of bullets ---------------------------------------------------------------------------------------------

def tank_19(t, level):
    body, shade = [("#4d5268", "#303449"), ("#474b64", "#2c2f46"), ("#413f5e", "#282642"), ("#3c3358", "#251d3c"), ("#38264e", "#221434")][level - 1]
    glow, glow_shade = [("#ff6a3c", "#b82c34"), ("#ff5a3c", "#b02434"), ("#ff4a4a", "#a81c3c"), ("#ff3c6a", "#a0184a"), ("#c8ff3c", "#4fae2c")][level - 1]
    metal, metal_shade = (GOLD, GOLD_SHADE) if level == 5 else ("#98a2ba", "#5f6a86")
    t.part("belly").slab(rect(-106, -74, 212, 42, 10), "#2c2838", "#1f1c29", shine=False)

    s = t.part("extra-1")  # the tail, from the stern up and over
    big = 1 + 0.045 * (level - 1)
    spine = curve([(-108, -96), (-150, -122), (-168, -164), (-152, -208), (-108, -234), (-62, -230)], steps=2)[:-1]
    spine = [(-108 + (x + 108) * big, -96 + (y + 96) * big) for x, y in spine]
    x, y = spine[-1]
    s.halo(x + 44, y + 24, 46 + 3 * level, glow, 0.9)
    sting = poly([(x - 2, y - 16), (x + 38, y - 10), (x + 60, y + 14), (x + 62, y + 52), (x + 38, y + 26), (x + 4, y + 18)], 2)
    s.slab(sting, glow, glow_shade, depth=8)
    for i, (x, y) in enumerate(spine):
        r = 27 - 1.1 * i
        if i in (2, 4, 6, 8) or level >= 3 and i > 1:
            angle = math.degrees(math.atan2(y + 150 * big, x + 92))
            spike(s, x, y, r + 12 + 2 * level, 20, angle, glow if level >= 3 else metal, glow_shade if level >= 3 else metal_shade)
    for i, (x, y) in enumerate(spine):
        r = 27 - 1.1 * i
        s.slab(circle(x, y, r), body, shade, depth=9)
        if i % 2 == 0:
            s.paint(circle(x, y, r * 0.36), glow)

    s = t.part("exhaust")
    for y in (-72, -92)[:1 + (level >= 3)]:
        s.plain(poly([(-118, y - 8), (-146, y - 11), (-146, y + 11), (-118, y + 8)], 2), metal, metal_shade, depth=5)
        flames(s, -146, y, 18 + level)

    s = t.part("hull")
    for x, y, a in ((120, -50, 6), (130, -76, -4)):  # the claws
        s.slab(turned(poly([(x - 12, y - 11), (x + 24, y - 17), (x + 62, y - 3), (x + 30, y - 4), (x + 24, y + 1), (x + 32, y + 6), (x + 58, y + 8), (x + 22, y + 17), (x - 12, y + 11)], 1.5), a, x, y),
               metal if level != 4 else glow, metal_shade if level != 4 else glow_shade, depth=6, shine=False)
    s.slab(poly([(-130, -54), (-146, -84), (-118, -114), (84, -114), (130, -96), (146, -62), (132, -54)], 7), body, shade, depth=10)
    for i in range(5):  # cracks that glow
        x = -112 + 40 * i
        s.paint(poly([(x, -104), (x + 9, -104), (x + 2, -84), (x + 12, -84), (x - 6, -66), (x, -80), (x - 8, -80)], 0.5), glow)
    s.plain(poly([(-148, -66), (146, -66), (140, -54), (-140, -54)], 4), metal, metal_shade)
    s.paint(poly([(96, -102), (122, -92), (128, -80), (104, -88)], 2), INK)
    s.paint(poly([(101, -98), (119, -91), (123, -84), (106, -91)], 1), "#fff27a")

    if level >= 2:
        s = t.part("extra-2")
        for x in (-136, -68, 0, 68):
            s.slab(poly([(x, -68), (x + 64, -68), (x + 58, -42), (x + 44, -44), (x + 34, -26), (x + 22, -44), (x + 8, -42)], 2), body if level < 5 else GOLD, shade if level < 5 else GOLD_SHADE, depth=7, shine=False)
            if level >= 3:
                s.paint(poly([(x + 32, -62), (x + 40, -53), (x + 32, -42), (x + 24, -53)], 1), glow)

    s = t.part("barrel")
    long = 150 + 6 * level
    count = 3 if level < 3 else 4
    half = 8 * count + 4
    for i in range(count):
        y = -142 + (i - (count - 1) / 2) * 16
        s.plain(rect(52, y - 6.5, long - 52, 13, 3), metal, metal_shade, depth=5)
        s.paint(rect(long - 8, y - 3, 5, 6), glow)
    for x in (84, 116, long - 22)[:2 + (level >= 2)]:
        s.plain(rect(x, -142 - half, 13, 2 * half, 4), glow if x != 116 else body, glow_shade if x != 116 else shade, depth=9)
    s.slab(rect(26, -146 - half, 42, 2 * half + 8, 8), body, shade, depth=11)
    s.paint(rect(36, -142 - half * 0.6, 8, half * 1.2, 3), glow)

    s = t.part("turret")
    s.slab(poly([(-84, -106), (-88, -134), (-62, -162), (10, -166), (40, -146), (48, -106)], 9), body, shade, depth=11)
    for x in (-64, -42, -20)[:2 + (level >= 2)]:
        spike(s, x, -162, 20 + 2 * level, 19, -98, glow, glow_shade)
    s.paint(poly([(-12, -152), (30, -142), (34, -126), (-4, -134)], 2), INK)
    s.paint(poly([(-5, -146), (25, -138), (29, -130), (2, -137)], 1), glow)
    s.paint(poly([(4, -143), (14, -140), (15, -136), (6, -138)], 1), "#ffffff")
    s.plain(rect(-90, -118, 140, 15, 6), metal, metal_shade)
    if level >= 4:
        s.glow(-48, -138, 13, glow)


def design_19():
    t = Unit("Units/Tanks/tank-19", RIG, 1, {"hull": (0, -76), "turret": (-18, -108), "gun": (34, -142), "muzzle": (172, -142), "exhaust": (-150, -80)},
             [("drive-wheel", -108, -39, 25), ("road-wheel", -56, -29, 29), ("road-wheel", 2, -29, 29), ("road-wheel", 60, -29, 29), ("idler", 110, -39, 23)], recoil=12,
             track=("#6b6f8a", "#44475f"))
    t.wheel("road-wheel", 29, "#ff6a3c", "#7a2434", 6, cap="#fff27a")
    t.wheel("drive-wheel", 25, "#98a2ba", "#4f586f", 5, teeth=10, cap="#ff6a3c")
    t.wheel("idler", 23, "#ff6a3c", "#7a2434", 4, cap=DARK)
    return evolutions(t, tank_19)


# --- Tank 20: the king's own -----------------------------------------------------------------------------------------------------------------

def tank_20(t, level):
    gold, gold_shade = [("#ffc93c", "#cf8422"), ("#ffcb3a", "#d0801e"), ("#ffce38", "#d27c1a"), ("#ffd236", "#d47816"), ("#ffd834", "#d87412")][level - 1]
    red, red_shade = tones(level, "#e0404a", "#b8123f")
    fur, fur_shade = "#fdf8ee", "#d0c3b4"
    gem, gem_shade = [("#5fe0ff", "#2c8fd8"), ("#5fe0ff", "#2c8fd8"), ("#6affa0", "#22a86a"), ("#6affa0", "#22a86a"), ("#ff8af2", "#c232c8")][level - 1]

    def jewel(s, x, y, r):
        s.slab(poly([(x, y - r), (x + r, y - r * 0.2), (x, y + r), (x - r, y - r * 0.2)], 1), gem, gem_shade, depth=4, shine=False, outline=4)
        s.paint(poly([(x - r * 0.45, y - r * 0.2), (x, y - r * 0.65), (x, y - r * 0.1)]), "#ffffff")

    s = t.part("antenna")  # the royal banner
    s.paint(rect(-103.5, -250, 7, 136, 3), INK)
    s.slab(poly([(-100, -246), (-166, -240), (-150, -218), (-168, -196), (-100, -202)], 2), red, red_shade, depth=8, shine=False)
    s.paint(star(-126, -221, 13, 6, r=1), gold)
    s.plain(circle(-100, -252, 8), gold, gold_shade, depth=4, outline=4)
    t.part("belly").slab(rect(-110, -76, 220, 44, 10), "#5a2430", "#3c1a26", shine=False)

    s = t.part("exhaust")
    for x in (-140, -118)[:1 + (level >= 3)]:
        pipe(s, x, -152 + (x + 140) * 0.7, -100, 16, gold, gold_shade, red, red_shade)

    if level >= 3:  # golden rays behind the throne
        s = t.part("extra-1")
        s.halo(-30, -150, 128, "#ffe27a", 0.6)
        for i in range(7):
            a = -90 + 24 * (i - 3)
            spike(s, -20 + 50 * math.cos(math.radians(a)), -170 + 50 * math.sin(math.radians(a)), 44 + 6 * level - 16 * (i % 2 == 0), 32, a, gold, gold_shade)

    s = t.part("hull")
    s.slab(poly([(-142, -58), (-150, -108), (-136, -120), (-104, -112), (92, -112), (130, -98), (152, -58)], 8), red, red_shade, depth=10)
    scroll = [(-150, -60), (-150, -74), (-90, -76), (-40, -68), (10, -76), (60, -68), (112, -78), (152, -70), (156, -56)]
    s.slab(poly(scroll, 3), gold, gold_shade, depth=6, shine=False)
    s.slab(blob([(110, -100), (136, -104), (162, -90), (166, -68), (150, -54), (140, -66), (148, -76), (138, -84), (120, -80)]), gold, gold_shade, depth=7, shine=False)  # a scroll at the bow
    for x in (-116, -70, -24, 22, 68):
        s.paint(poly([(x, -102), (x + 8, -92), (x, -82), (x - 8, -92)], 1), gold)
    if level >= 4:
        for y in (-50, -72):
            spike(s, 150, y, 44, 20, 6, gold, gold_shade)

    if level >= 2:  # ermine hangs over the wheels
        s = t.part("extra-2")
        for x in (-144, -72, 0, 72):
            s.slab(poly([(x, -68), (x + 70, -68), (x + 66, -38), (x + 35, -28), (x + 4, -38)], 5), red if level < 4 else gold, red_shade if level < 4 else gold_shade, depth=7, shine=False)
            if level < 4:
                s.paint(star(x + 35, -50, 11, 5, r=1), gold)
            else:
                jewel(s, x + 35, -50, 11)

    s = t.part("barrel")
    long = 152 + 5 * level
    s.plain(rect(24, -153, long - 40, 28, 4), fur, fur_shade, depth=9)
    for x in (58, 84, 110)[:1 + min(2, level - 1)]:
        s.plain(rect(x, -160, 13, 42, 4), gold, gold_shade, depth=9)
    s.halo(long, -139, 46, gem, 0.75)
    s.slab(poly([(long - 30, -154), (long - 16, -172 - level), (long + 6, -166 - level), (long + 2, -139), (long + 6, -112 + level), (long - 16, -106 + level), (long - 30, -124)], 4), gold, gold_shade, depth=11)
    jewel(s, long - 10, -139, 12 + level * 0.6)
    s.slab(rect(14, -162, 36, 46, 8), gold, gold_shade, depth=10)

    s = t.part("turret")
    s.slab(blob([(-84, -110), (-82, -144), (-58, -164), (-16, -168), (22, -162), (42, -140), (48, -110), (-18, -107)]), red, red_shade, depth=11)
    window(s, 0, -152, 34, 20, 8, gem, gem_shade)
    s.paint(star(-42, -134, 17, 8, r=1), gold)
    trimmed = blob([(-92, -116), (-70, -121), (-20, -123), (30, -121), (54, -116), (52, -103), (20, -101), (-20, -100), (-66, -101), (-90, -103)])
    s.slab(trimmed, fur, fur_shade, depth=6, shine=False)
    for x in range(-76, 50, 22):
        s.paint(poly([(x - 3, -116), (x + 3, -116), (x, -106)], 0.5), INK)
    # The crown.
    tall = 1 + 0.08 * level
    x0, x1, y = -66, 26, -160
    crown = [(x0, y), (x0 - 12, y - 44 * tall), (x0 + 18, y - 26 * tall), (-20, y - 60 * tall), (x1 - 18, y - 26 * tall), (x1 + 12, y - 44 * tall), (x1, y)]
    s.slab(poly(crown, 2), gold, gold_shade, depth=10)
    for a, b in ((x0 - 12, y - 44 * tall), (-20, y - 60 * tall), (x1 + 12, y - 44 * tall)):
        s.plain(circle(a, b, 8), red if level < 5 else gem, red_shade if level < 5 else gem_shade, depth=4, outline=4)
    s.plain(rect(x0 - 4, y - 8, x1 - x0 + 8, 15, 5), fur, fur_shade, depth=5)
    jewel(s, -20, y - 24 * tall, 10 + level * 0.5)


def design_20():
    t = Unit("Units/Tanks/tank-20", RIG, 1, {"hull": (0, -78), "turret": (-20, -110), "gun": (24, -139), "muzzle": (168, -139), "exhaust": (-140, -164), "antenna": (-100, -118)},
             [("drive-wheel", -114, -42, 26), ("road-wheel", -60, -31, 31), ("road-wheel", 2, -31, 31), ("road-wheel", 64, -31, 31), ("idler", 116, -42, 24)],
             track=("#e0b04a", "#94652a"))
    t.wheel("road-wheel", 31, GOLD, "#a8622a", 8, tyre="#6a3040", cap="#e0404a")
    t.wheel("drive-wheel", 26, "#e0404a", "#8c2434", 6, tyre="#6a3040", teeth=10, cap=GOLD)
    t.wheel("idler", 24, GOLD, "#a8622a", 6, tyre="#6a3040", cap="#e0404a")
    return evolutions(t, tank_20)


# --- Tank 21: a crystal that came to fight ---------------------------------------------------------------------------------------------------

def crystal(s, x, y, long, wide, turn, light, shade, face):
    """From its foot at x, y, growing upwards before it is turned."""
    whole = poly([(x - wide * 0.5, y), (x - wide, y - long * 0.62), (x - wide * 0.1, y - long), (x + wide, y - long * 0.66), (x + wide * 0.55, y)], 1)
    left = poly([(x - wide * 0.5, y), (x - wide, y - long * 0.62), (x - wide * 0.1, y - long), (x - wide * 0.1, y)])
    s.paint(turned(whole, turn, x, y), shade)
    s.paint(turned(left, turn, x, y), light)
    s.paint(turned(poly([(x - wide * 0.66, y - long * 0.6), (x - wide * 0.1, y - long * 0.9), (x - wide * 0.4, y - long * 0.3)]), turn, x, y), face)
    s.edge(s.face(turned(whole, turn, x, y)))


def tank_21(t, level):
    body, shade = [("#7a5af0", "#4530a8"), ("#704cf0", "#3e28a8"), ("#6540ee", "#3720a6"), ("#4f38d8", "#2c1c90"), ("#34308e", "#1f1a5c")][level - 1]
    ice, ice_shade, face = [("#8af4ff", "#3aa6ea", "#dcfdff"), ("#8af4ff", "#3aa6ea", "#dcfdff"), ("#8affd8", "#2fbaa6", "#e2fff4"), ("#ff9af4", "#c23ce0", "#ffe6fd"), ("#ffe27a", "#f08a2c", "#fffbe0")][level - 1]
    trim, trim_shade = (GOLD, GOLD_SHADE) if level >= 4 else ("#e3e0ff", "#a29ad8")

    s = t.part("belly")  # light carries it
    for x in (-92, -10, 72):
        s.fill(poly([(x - 20, -34), (x + 20, -34), (x + 32, -4), (x - 32, -4)]), s.linear(0, -34, 0, -2, [(0, ice, 0.95), (1, ice, 0.2)]))
    s.paint(oval(-6, -6, 120, 5), "#ffffff")

    s = t.part("exhaust")
    for y in (-62, -86)[:1 + (level >= 3)]:
        s.halo(-158, y, 40, ice, 0.9)
        s.plain(poly([(-122, y - 10), (-154, y - 14), (-148, y + 12), (-122, y + 9)], 2), trim, trim_shade, depth=5)

    s = t.part("extra-1")  # crystals grow from its back, and some float
    s.halo(-92, -150, 104, ice, 0.5)
    for x, long, wide, turn in [(-58, 92, 17, -12), (-126, 78, 17, -46), (-94, 122, 22, -29), (-40, 112, 15, 4)][:3 if level < 3 else 4]:
        crystal(s, x, -92, long + 6 * level, wide, turn, ice, ice_shade, face)
    for x, y, size in [(-196, -112, 26), (-190, -206, 28), (-64, -244, 28)][:max(0, level - 2)]:
        crystal(s, x, y, size * 1.5, size * 0.36, -20, ice, ice_shade, face)

    s = t.part("hull")
    s.slab(poly([(-142, -44), (-134, -92), (-96, -108), (-20, -104), (96, -72), (192, -40), (176, -32), (60, -28), (-116, -30)], 4), body, shade, depth=11)
    s.slab(poly([(52, -82), (112, -64), (178, -40), (84, -46)], 2), trim, trim_shade, depth=6, shine=False)
    s.paint(poly([(-130, -62), (60, -62), (84, -52), (-132, -52)], 1), ice)
    s.paint(poly([(-130, -58), (56, -58), (66, -55), (-131, -55)], 1), "#ffffff")
    for x in (-92, -10, 72):
        s.plain(poly([(x - 28, -40), (x + 28, -40), (x + 18, -24), (x - 18, -24)], 2), trim, trim_shade, depth=4)
        s.paint(rect(x - 12, -29, 24, 5, 2), ice)

    if level >= 2:
        s = t.part("extra-2")
        for x in (-130, -62, 6)[:2 + (level >= 3)]:
            s.slab(poly([(x, -76), (x + 56, -76), (x + 76, -50), (x + 44, -34), (x + 8, -44)], 2), body if level < 4 else trim, shade if level < 4 else trim_shade, depth=7, shine=False)
            s.paint(poly([(x + 32, -70), (x + 44, -57), (x + 36, -43), (x + 22, -54)], 1), ice)
        if level >= 4:  # a blade of crystal at the bow
            crystal(s, 118, -50, 50 + 5 * level, 13, 101, ice, ice_shade, face)

    s = t.part("barrel")
    r = 17 + 1.3 * level
    for a in (-1, 1):
        prong = poly([(24, -136 + a * 6), (44, -136 + a * 30), (112, -136 + a * 38), (172 + level, -136 + a * 17), (112, -136 + a * 24), (64, -136 + a * 12)], 1.5)
        s.slab(prong, trim, trim_shade, depth=7, shine=False)
    s.plain(poly([(30, -146), (88, -140), (88, -132), (30, -126)], 2), DARK, DARK_SHADE, depth=5)
    s.halo(122, -136, 54 + 3 * level, ice, 0.9)
    s.slab(circle(122, -136, r), ice, ice_shade, depth=8)
    s.paint(circle(120, -138, r * 0.48), "#ffffff")

    s = t.part("turret")
    s.slab(poly([(-66, -98), (-58, -140), (-28, -168), (14, -166), (42, -138), (44, -98)], 4), body, shade, depth=11)
    s.slab(poly([(-20, -156), (8, -156), (30, -134), (-4, -122), (-30, -134)], 2), ice, ice_shade, depth=7, shine=False)
    s.paint(poly([(-16, -152), (0, -152), (-6, -132), (-24, -136)], 1), face)
    s.plain(poly([(-74, -108), (48, -108), (56, -92), (-78, -92)], 3), trim, trim_shade)
    s.paint(star(-42, -122, 14, 5, 4, r=0.6), "#ffffff")
    for x, long, turn in ((-6, 34 + 5 * level, 0), (-34, 44, -16), (20, 42, 16))[:0 if level < 3 else 1 if level < 5 else 3]:
        crystal(s, x, -160, long, 11, turn, ice, ice_shade, face)


def design_21():
    t = Unit("Units/Tanks/tank-21", RIG, 1, {"hull": (0, -66), "turret": (-12, -98), "gun": (22, -136), "muzzle": (156, -136), "exhaust": (-156, -66)},
             [("", -92, -29, 29), ("", -6, -29, 29), ("", 80, -29, 29)], track=None, recoil=12)
    return evolutions(t, tank_21)
