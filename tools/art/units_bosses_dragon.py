"""The dragon, the two turtles and the small bosses of raided islands, in assets/Units/Bosses. Drawn facing left, the ground at y = 0; how they move stands
in the skeletons beside their folders."""
from units_bosses_titans import *

RUST, RUST_SHADE, STEEL_, STEEL_SHADE = "#c8553d", "#8a3327", "#8b96a8", "#5a6478"
RED, RED_SHADE, BLUE, BLUE_SHADE = "#e5484d", "#9c2a45", "#4a9dff", "#2b5fb8"
FIRE = "#ff9a3c"


def dragon():
    """A locomotive that became a dragon: fire in the boiler, spikes on the back, and a lamp that looks for the player."""
    t = Boss("dragon", [("big-wheel", 176, -68, 68), ("big-wheel", 28, -68, 68), ("small-wheel", -104, -48, 48)],
             {"hull": ("tank", 20, -110), "tail": ("hull", 216, -200), "tail-tip": ("tail", 318, -306), "spikes": ("hull", 110, -290), "neck": ("hull", -84, -206),
              "gun": ("neck", -150, -236, 180), "face": ("gun", -150, -236), "jaw": ("face", -186, -196), "muzzle": ("face", -330, -214), "lamp": ("neck", -116, -382)},
             hub=(RUST, RUST_SHADE), track=None)

    s = t.part("far-tail-tip", "tail-tip")
    s.solid(poly([(300, -300), (318, -372), (372, -420), (368, -372), (408, -356), (372, -318), (336, -290)], 4), FIRE, "#d8562e", depth=8, shine=False)
    s = t.part("far-tail", "tail")
    for x, y, r in ((312, -302, 22), (288, -262, 29), (254, -226, 37), (214, -196, 46)):
        s.solid(circle(x, y, r), VIOLET, VIOLET_SHADE, depth=11)
        s.solid(turned(poly([(x + r - 10, y - 14), (x + r + 22, y), (x + r - 10, y + 14)], 2), -20, x, y), BONE, BONE_SHADE, depth=4, shine=False, outline=4)

    s = t.part("spikes")
    for x, size, lean in ((40, 0.9, -14), (92, 1.15, -4), (146, 1.1, 8), (196, 0.85, 20)):
        s.solid(turned(poly([(x - 27 * size, -272), (x, -272 - 96 * size), (x + 27 * size, -272)], 3), lean, x, -272), BONE, BONE_SHADE, depth=12)
        s.solid(rect(x - 30 * size, -290, 60 * size, 26, 7), BRASS, BRASS_SHADE, depth=8, shine=False)

    s = t.part("hull")
    s.solid(poly([(-136, -84), (-128, -122), (236, -122), (244, -84), (212, -66), (-104, -66)], 10), DARK, DARK_SHADE, depth=12, shine=False)
    s.solid(poly([(-104, -118), (-120, -200), (-96, -268), (176, -280), (236, -240), (240, -122)], 26), VIOLET, VIOLET_SHADE, depth=20)
    for x in (-62, 46, 158):
        s.solid(rect(x, -284, 24, 166, 7), BRASS, BRASS_SHADE, depth=14, shine=False)
        s.rivets([(x + 12, y) for y in (-262, -200, -138)], BRASS_SHADE, 4)
    s.fill(rect(-26, -222, 62, 66, 15), INK)
    s.fill(rect(-19, -215, 48, 52, 11), "#c2381e")
    s.fill(rect(-12, -203, 34, 38, 9), FIRE)
    s.fill(rect(-5, -188, 20, 22, 8), "#fff0b0")
    for x in (-14, 3, 20):
        s.fill(rect(x - 3, -220, 7, 62, 3), INK)
    s.solid(poly([(84, -206), (146, -212), (146, -160), (84, -156)], 9), DEEP, DEEP_SHADE, depth=9, shine=False)
    for y in (-198, -184, -170):
        s.fill(rect(94, y, 42, 7, 3), INK)
    s = t.part("rod", "tank")
    s.solid(line([(28, -68), (176, -68)], 19), BRASS, BRASS_SHADE, depth=7, shine=False)
    for x in (28, 176):
        s.solid(circle(x, -68, 17), BRASS, BRASS_SHADE, depth=6, shine=False)

    s = t.part("neck")
    for x, y, r in ((-92, -204, 68), (-130, -226, 62)):
        s.solid(circle(x, y, r), DEEP, DEEP_SHADE, depth=15)
    s = t.part("lamp")
    s.solid(line([(-116, -282), (-108, -330), (-116, -378)], 22), BRASS, BRASS_SHADE, depth=7, shine=False)
    s.solid(circle(-116, -382, 38), DARK, DARK_SHADE, depth=11)
    s.solid(circle(-122, -382, 24), "#ff6ad2", "#b12d9c", depth=7, shine=False, outline=4)
    s.fill(circle(-130, -390, 8), "#ffffff")

    s = t.part("jaw")
    s.solid(join(poly([(-150, -196), (-302, -184), (-322, -166), (-292, -134), (-204, -126), (-144, -156)], 9),
                 *(poly([(x, -178), (x + 19, -178), (x + 8, -208)], 1) for x in (-304, -276, -248, -220))), BRASS, BRASS_SHADE, depth=11)
    s = t.part("head", "face")
    for points in ([(-150, -288), (-84, -330), (-8, -340), (-60, -300), (-112, -252)], [(-136, -250), (-72, -272), (-6, -262), (-66, -234), (-116, -212)]):
        s.solid(poly(points, 4), BONE, BONE_SHADE, depth=9, shine=False)
    for x in (-318, -288, -258, -228):
        s.solid(poly([(x, -204), (x + 21, -204), (x + 11, -170)], 1), BONE, BONE_SHADE, depth=5, shine=False, outline=4)
    s.solid(poly([(-118, -196), (-112, -268), (-166, -304), (-222, -284), (-254, -256), (-316, -262), (-342, -236), (-330, -200), (-240, -194)], 13), VIOLET, VIOLET_SHADE, depth=16)
    s.solid(poly([(-216, -288), (-166, -316), (-106, -282), (-144, -262), (-196, -262)], 5), BRASS, BRASS_SHADE, depth=8, shine=False)
    eyes(s, poly([(-222, -258), (-176, -262), (-174, -240), (-206, -236)], 3))
    s.fill(circle(-318, -240, 7), INK)
    t.save()
    t.wreck(("hull", -1), ("hull", 1), ("head", 1), ("jaw", 1), ("neck", -1), ("far-tail", 1), ("spikes", -1), ("spikes", 1))


# --- turtles -----------------------------------------------------------------------------------------------------------------------------

def plates(s, dome, color, shade, size=62):
    """Six-cornered plates on a shell."""
    x0, y0, x1, y1 = dome.bounds
    inner = dome.buffer(-17)
    for row, y in enumerate(range(round(y0), round(y1) + size, round(size * 1.5))):
        for x in range(round(x0) - size, round(x1) + size, round(size * 1.76)):
            plate = star(x + (size * 0.88 if row % 2 else 0), y, size - 7, (size - 7) * 0.87, 6, -90).intersection(inner)
            for each in getattr(plate, "geoms", [plate]):
                if each.area > 500:
                    s.solid(rounded(each, 5), color, shade, depth=9, shine=False, outline=4)


def ball(name, ring, ring_shade, spiked):
    """The rolled-up turtle, half red and half blue, its middle at 0, 0."""
    s, whole = Sheet(), circle(0, 0, 219)
    for side, color, shade in ((-1, RED, RED_SHADE), (1, BLUE, BLUE_SHADE)):
        half = whole.intersection(rect(-400 if side < 0 else 0, -400, 400, 800))
        s.solid(half, shade, darker(shade), depth=0.1, shine=False)
        plates(s, half, color, mix(color, shade, 0.6), 58)
    s.solid(rect(-21, -218, 42, 436, 8).intersection(whole), ring, ring_shade, depth=7, shine=False)
    for y in range(-180, 200, 45):
        s.fill(circle(0, y, 7), ring_shade)
    if spiked:
        for i in range(8):
            x, y = 160 * math.cos(i * math.pi / 4 + 0.4), 160 * math.sin(i * math.pi / 4 + 0.4)
            s.solid(star(x, y, 30, 15, 4, 45 * i, 2), BONE, BONE_SHADE, depth=5, shine=False, outline=4)
    s.edge(whole, width=10)
    s.save(f"Units/Bosses/{name}/ball", (-224, -224, 448, 448))


def turtle(name, red, body, body_shade, metal, metal_shade, spiked):
    """What comes out of the ball: with half of the shell on its back, red over a mouth that burns, or blue under a gun."""
    shell, shell_shade = (RED, RED_SHADE) if red else (BLUE, BLUE_SHADE)
    bones = {"hull": ("tank", 0, -110), "shell": ("hull", 30, -150), "tail": ("hull", 200, -140)}
    if red:
        bones |= {"gun": ("hull", -150, -180, 180), "face": ("gun", -150, -180), "jaw": ("face", -226, -158), "muzzle": ("face", -342, -176), "crater": ("shell", 40, -404)}
    else:
        bones |= {"face": ("hull", -150, -180), "jaw": ("face", -226, -158), "gun": ("shell", -24, -352, 180), "barrel": ("gun", -24, -352), "muzzle": ("barrel", -232, -352)}
    t = Boss(f"{name}/{'red' if red else 'blue'}", [("end-wheel", 186, -54, 42), ("road-wheel", 96, -42, 42), ("road-wheel", 0, -42, 42), ("road-wheel", -96, -42, 42), ("end-wheel", -186, -54, 42)],
             bones, hub=(metal, metal_shade))

    t.part("belly", "hull").slab(rect(-200, -116, 400, 80, 18), *BELLY, shine=False)
    s = t.part("far-tail", "tail")
    s.solid(poly([(176, -176), (262, -152), (316, -112), (256, -106), (182, -116)], 7), body, body_shade, depth=10)

    s = t.part("neck", "hull")
    s.solid(poly([(-104, -204), (-190, -220), (-196, -140), (-104, -120)], 14), body_shade, darker(body_shade), depth=12, shine=False)

    s = t.part("jaw")
    s.solid(poly([(-150, -150), (-310, -158), (-326, -140), (-284, -114), (-170, -112)], 10), metal, metal_shade, depth=9)
    s = t.part("head", "face")
    if red:
        s.fill(circle(-322, -170, 26), INK)
        s.fill(circle(-322, -170, 19), FIRE)
    s.solid(poly([(-138, -150), (-140, -236), (-196, -270), (-264, -262), (-318, -226), (-352, -168), (-326, -152), (-300, -170), (-230, -152)], 13), body, body_shade, depth=15)
    s.solid(poly([(-266, -258), (-206, -284), (-146, -250), (-178, -234), (-244, -232)], 6), metal, metal_shade, depth=8, shine=False)
    eyes(s, poly([(-270, -226), (-226, -230), (-222, -208), (-254, -204)], 3))

    s = t.part("shell")
    dome = join(circle(16, -150, 240).intersection(rect(-240, -420, 520, 268)), rect(-216, -170, 464, 30)).difference(rect(-400, -150, 900, 100))
    for i in range(6):
        angle = math.radians(28 + 25 * i)
        x, y = 16 - 232 * math.cos(angle), -150 - 232 * math.sin(angle)
        spike = turned(poly([(x - 27, y + 16), (x, y - 62), (x + 27, y + 16)], 3), 28 + 25 * i - 90, x, y)
        s.bounds.append(spike.buffer(OUTLINE / 2).bounds)  # without spikes it is as large: both turtles move alike
        if spiked:
            s.solid(spike, BONE, BONE_SHADE, depth=8, shine=False)
    s.solid(rounded(dome, 14), shell_shade, darker(shell_shade), depth=16, shine=False)
    plates(s, dome, shell, mix(shell, shell_shade, 0.6), 64)
    s.shine(dome, lighter(shell, 0.6), 9, 6, 0.4)
    if red:
        s.solid(poly([(-34, -372), (-16, -418), (96, -418), (116, -366)], 7), metal, metal_shade, depth=10)
        s.fill(oval(40, -414, 44, 9), FIRE)
        s.fill(oval(40, -414, 26, 5), "#fff0b0")
    s = t.part("hull")
    s.solid(poly([(-232, -104), (-240, -148), (-206, -176), (240, -176), (268, -146), (256, -104)], 13), metal, metal_shade, depth=12)
    s.rivets([(x, -140) for x in range(-196, 240, 48)], metal_shade, 6)
    for x in (-176, 150):  # feet that became mudguards
        s.solid(poly([(x - 66, -96), (x - 50, -140), (x + 40, -140), (x + 66, -92), (x + 40, -74), (x - 44, -74)], 12), body, body_shade, depth=13)
        for k in (-40, -12, 16):
            s.solid(poly([(x + k, -84), (x + k + 18, -84), (x + k + 5, -58)], 2), BONE, BONE_SHADE, depth=4, shine=False, outline=4)
    if not red:
        s = t.part("barrel")
        for y in (-384, -352, -320):
            s.solid(rect(-224, y - 12, 190, 24, 6), DARK, DARK_SHADE, depth=9, shine=False)
        for x in (-206, -120):
            s.solid(rect(x, -402, 25, 100, 7), metal, metal_shade, depth=12, shine=False)
        s = t.part("mount", "shell")
        s.solid(circle(-12, -352, 52), body, body_shade, depth=15)
        s.solid(circle(-12, -352, 22), metal, metal_shade, depth=7, shine=False)
    t.save()
    t.wreck(("shell", -1), ("shell", 1), ("head", 1), ("hull", -1), ("hull", 1), ("jaw", 1))


def shields():
    """Pieces of each half of the ball, and the spikes that come out of it."""
    for color, shade, side in ((RED, RED_SHADE, "red"), (BLUE, BLUE_SHADE, "blue")):
        for i, (x, y, turn) in enumerate(((0, 0, 0), (30, 20, 30), (-20, 40, 75))):
            s = Sheet()
            piece = star(x, y, 74 - 10 * i, 60 - 8 * i, 6, turn).difference(turned(rect(x + 18, y - 100, 90, 120), turn, x, y))
            s.solid(rounded(piece, 4), color, shade, depth=13)
            s.save(f"Units/Bosses/turtle/{side}-piece-{i + 1}")
        s = Sheet()  # points to the middle of the ball
        s.solid(poly([(-60, 0), (52, -29), (60, 0), (52, 29)], 3), color, shade, depth=9)
        s.save(f"Units/Bosses/turtle/{side}-spike")


# --- small bosses ------------------------------------------------------------------------------------------------------------------------

def toad():
    """Sits low, and throws bombs out of its wide mouth."""
    t = Boss("mini-toad", [("wheel", 96, -38, 38), ("wheel", 4, -38, 38), ("wheel", -88, -38, 38)],
             {"hull": ("tank", 0, -70), "jaw": ("hull", 60, -112), "gun": ("hull", -90, -130, 150), "muzzle": ("gun", -150, -164)}, hub=(BRASS, BRASS_SHADE), track=None)
    s = t.part("hull")
    s.solid(poly([(-150, -56), (-164, -106), (160, -112), (176, -70), (130, -48)], 14), RUST, RUST_SHADE, depth=13)
    s.fill(poly([(-158, -100), (-140, -142), (120, -146), (140, -100)], 10), INK)
    s.fill(poly([(-148, -102), (-130, -134), (96, -138), (112, -102)], 10), "#8e2240")
    s.fill(poly([(-124, -100), (-100, -122), (60, -122), (80, -100)], 8), "#ff8a6a")
    s.rivets([(x, -80) for x in range(-128, 150, 40)], RUST_SHADE, 5)
    s = t.part("jaw")
    s.solid(poly([(-168, -126), (-150, -170), (-60, -216), (70, -222), (156, -176), (178, -108), (140, -114)], 20), "#7d9a4a", "#4d6a34", depth=18)
    for x, y, r in ((20, -186, 15), (70, -168, 20), (118, -152, 13), (-30, -176, 11)):
        s.solid(circle(x, y, r), BRASS, BRASS_SHADE, depth=6, shine=False, outline=4)
    for x in (-146, -118, -90, -62):
        s.solid(poly([(x, -130), (x + 20, -130), (x + 10, -104)], 1), BONE, BONE_SHADE, depth=4, shine=False, outline=4)
    for x, r in ((-92, 40), (-8, 34)):
        s.solid(circle(x, -216, r), "#7d9a4a", "#4d6a34", depth=10)
        eyes(s, circle(x - 7, -216, r - 17))
        s.fill(rect(x - 10, -216 - r + 19, 7, 2 * r - 38, 3), INK)
    t.save()
    t.wreck(("jaw", -1), ("jaw", 1), ("hull", -1), ("hull", 1))


def rooster():
    """A proud weathercock on two wheels. It breathes fire."""
    t = Boss("mini-rooster", [("big-wheel", 54, -58, 58), ("wheel", -120, -34, 34)],
             {"hull": ("tank", 10, -100), "tail": ("hull", 90, -170), "wing": ("hull", 50, -176), "gun": ("hull", -62, -236, 180), "face": ("gun", -62, -236), "jaw": ("face", -96, -240),
              "muzzle": ("face", -156, -236)}, hub=(RUST, RUST_SHADE), track=None)
    s = t.part("far-tail", "tail")
    for i, color in enumerate(("#4a7a8c", RUST, BRASS, "#4a7a8c", RUST)):
        s.solid(turned(blob([(82, -150), (116, -240), (180, -286), (206, -262), (168, -230), (128, -140)]), -30 + 22 * i, 90, -160), color, darker(color), depth=8, shine=i == 4)
    s = t.part("hull")
    s.solid(line([(-120, -34), (-48, -92), (54, -58)], 22), DARK, DARK_SHADE, depth=7, shine=False)
    s.solid(blob([(-96, -150), (-94, -236), (-50, -268), (-16, -220), (60, -190), (112, -166), (94, -100), (10, -72), (-64, -92)]), STEEL_, STEEL_SHADE, depth=17)
    for y in (-214, -184, -154):
        s.solid(poly([(-88, y), (-12, y + 8), (-16, y + 24), (-50, y + 34), (-90, y + 18)], 5), BRASS, BRASS_SHADE, depth=6, shine=False, outline=4)
    s = t.part("wing")
    s.solid(blob([(2, -190), (70, -190), (136, -140), (96, -130), (84, -108), (52, -116), (24, -102), (4, -134)]), RUST, RUST_SHADE, depth=11)
    s = t.part("jaw")
    s.solid(poly([(-88, -240), (-150, -228), (-136, -212), (-90, -212)], 5), BRASS, BRASS_SHADE, depth=6)
    s.solid(blob([(-92, -214), (-70, -214), (-66, -178), (-82, -164), (-98, -182)]), "#e2413a", "#a2263a", depth=7)
    s = t.part("head", "face")
    s.solid(join(circle(-82, -316, 22), circle(-52, -328, 25), circle(-22, -312, 22), rect(-90, -310, 80, 40)), "#e2413a", "#a2263a", depth=9)
    s.solid(circle(-56, -252, 48), STEEL_, STEEL_SHADE, depth=12)
    s.solid(poly([(-90, -274), (-168, -244), (-162, -230), (-92, -234)], 5), BRASS, BRASS_SHADE, depth=7)
    eyes(s, poly([(-84, -272), (-50, -266), (-52, -246), (-78, -248)], 4))
    t.save()
    t.wreck(("hull", -1), ("hull", 1), ("head", 1), ("wing", 1), ("far-tail", 1))


def hedgehog():
    """Its quills are rockets."""
    t = Boss("mini-hedgehog", [("wheel", 104, -36, 36), ("wheel", 8, -36, 36), ("wheel", -92, -36, 36)],
             {"hull": ("tank", 0, -80), "quills": ("hull", 40, -140), "gun": ("quills", 20, -210, 112), "muzzle": ("gun", -10, -290)}, hub=(BRASS, BRASS_SHADE), track=None)
    s = t.part("quills")
    for ring, count, size, color in ((118, 9, 1.0, STEEL_), (88, 8, 0.95, RUST)):
        for i in range(count):
            angle = -12 + (204 / (count - 1)) * i
            x, y = 42 - ring * math.cos(math.radians(angle)), -116 - ring * math.sin(math.radians(angle))
            s.solid(turned(join(rect(x - 11 * size, y - 34, 22 * size, 60, 3), poly([(x - 11 * size, y - 32), (x, y - 62), (x + 11 * size, y - 32)], 1)), angle - 90, x, y),
                    color, darker(color), depth=7, shine=False, outline=4)
            s.solid(turned(poly([(x - 11 * size, y - 34), (x, y - 64), (x + 11 * size, y - 34)], 1), angle - 90, x, y), FIRE, "#c2381e", depth=5, shine=False, outline=4)
    s.solid(circle(42, -116, 82).intersection(rect(-100, -300, 400, 212)), DEEP, DEEP_SHADE, depth=15)
    s = t.part("hull")
    s.solid(poly([(-196, -104), (-186, -122), (-128, -138), (-96, -182), (-40, -176), (-10, -112), (150, -112), (156, -70), (110, -52), (-90, -52), (-150, -82)], 13), "#c9a27a", "#8f6a55", depth=14)
    s.solid(circle(-194, -110, 17), DARK, DARK_SHADE, depth=5)
    s.solid(circle(-62, -166, 23), "#c9a27a", "#8f6a55", depth=7, shine=False)
    eyes(s, poly([(-130, -130), (-98, -142), (-92, -122), (-118, -116)], 3))
    s.solid(poly([(-60, -104), (140, -104), (146, -78), (-66, -78)], 6), BRASS, BRASS_SHADE, depth=7)
    s.rivets([(x, -91) for x in range(-40, 140, 36)], BRASS_SHADE, 4)
    t.save()
    t.wreck(("quills", -1), ("quills", 1), ("hull", -1), ("hull", 1))


def spike():
    """What the dragon throws."""
    s = Sheet()
    s.solid(poly([(-46, -18), (50, 0), (-46, 18), (-34, 0)], 2), BONE, BONE_SHADE, depth=7, shine=False)
    s.save("Units/Bosses/dragon/spike")


if __name__ == "__main__":
    dragon()
    spike()
    shields()
    for name, look, spiked in (("turtle", (VIOLET, VIOLET_SHADE, BRASS, BRASS_SHADE), False), ("turtle-2", ("#3f8f86", "#25605f", "#a9b4c4", "#66718a"), True)):
        ball(name, *look[2:], spiked)
        for red in (True, False):
            turtle(name, red, *look, spiked)
    for draw in (toad, rooster, hedgehog):
        draw()
