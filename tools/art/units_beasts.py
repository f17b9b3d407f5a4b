"""Three bosses that are no tanks: an ape, a rhinoceros and a fortress, with the bombs on wheels that it sends and what they throw.
assets/Units/Bosses/, Units/Enemies/sapper, Shots/. They are drawn facing left, the ground at y = 0 and x = 0 at their middle. This writes
their parts and set-up; how they move stands in gorilla.skel.json, rhino.skel.json and fortress.skel.json, written by hand."""
from units_rig import *

VIOLET, VIOLET_SHADE = "#7a5bb5", "#46327a"
FAR, FAR_SHADE = "#503b80", "#332556"
BRASS, BRASS_SHADE = "#e0ab45", "#9c6523"
FAR_BRASS, FAR_BRASS_SHADE = "#a87b34", "#6f4a20"
STONE, STONE_SHADE = "#8a7fa6", "#5a4f7a"


class Figure:
    """bones: name: (parent, x, y[, 180]). One that is turned points to the left; its children lie along it."""

    def __init__(self, name, bones):
        self.path, self.bones, self.slots, self.sheets = f"Units/Bosses/{name}", bones, {}, {}

    def part(self, slot, bone=None):
        """Slots from back to front."""
        self.slots[slot] = bone or slot
        self.sheets[slot] = Part(1)
        return self.sheets[slot]

    def save(self, wrecks):
        bones, slots = {}, {}
        for name, (parent, x, y, *angle) in self.bones.items():
            px, py, turned_by = (*self.bones[parent][1:3], self.bones[parent][3:]) if parent else (0, 0, ())
            at = (math.hypot(x - px, y - py), 0) if turned_by else (x - px, py - y)
            bones[name] = ({"parent": parent} if parent else {}) | {"at": near(at)} | ({"angle": angle[0]} if angle else {})
        for slot, sheet in self.sheets.items():
            x, y, _, _ = sheet.save(f"{self.path}/{slot}")
            _, bx, by, *angle = self.bones[self.slots[slot]]
            at, turn = ((bx - x, y - by), {"angle": 180}) if angle else ((x - bx, by - y), {})
            slots[slot] = ({"bone": self.slots[slot]} if self.slots[slot] != slot else {}) | {"picture": slot, "at": near(at)} | turn
        lines = ["// Written by tools/art: change the drawing there, and run it again.", "{", f'  "pictures": "{self.path}/",']
        for key, members in (("bones", bones), ("slots", slots)):
            lines.append(f'  "{key}": {{\n' + ",\n".join(f"    {json.dumps(n)}: {row(v)}" for n, v in members.items()) + "\n  },")
        lines[-1] = lines[-1][:-1]
        (ASSETS / f"{self.path}/parts.skel.json").write_text("\n".join(lines) + "\n}\n")
        for i, (slot, side) in enumerate(wrecks):
            x0, y0, x1, y1 = join(*(shape for shape, _, _ in self.sheets[slot].drawn)).bounds
            region = torn((x0 + x1) / 2, y0, y1, side) if side else box(-999, -999, 999, 999)
            burnt(self.sheets[slot], region.intersection(box(-999, -999, 999, 10))).save(f"{self.path}/wreck-{i + 1}")


def limb(s, a, b, wide_a, wide_b, light, dark, **look):
    """A tapering armour tube."""
    s.slab(join(circle(*a, wide_a), circle(*b, wide_b)).convex_hull, light, dark, **look)


def joint(s, x, y, r, light=BRASS, dark=BRASS_SHADE):
    s.plain(circle(x, y, r), light, dark, depth=5)
    s.paint(circle(x, y, r * 0.36), INK)


# --- the ape -----------------------------------------------------------------------------------------------------------------------------

def fist(s, x, y, light, dark, metal, metal_dark):
    """Knuckles to the left and down."""
    s.slab(poly([(x - 50, y - 30), (x - 34, y - 54), (x + 34, y - 56), (x + 50, y - 28), (x + 46, y + 36), (x - 40, y + 44)], 14), light, dark, depth=11)
    for i in range(3):
        s.plain(rect(x - 60, y - 34 + 26 * i, 38, 27, 9), metal, metal_dark, depth=6)
    s.plain(poly([(x - 18, y + 14), (x + 30, y + 8), (x + 36, y + 30), (x - 14, y + 42)], 8), metal, metal_dark, depth=6)


def ape_arm(f, side, shoulder, elbow, hand):
    light, dark, metal, metal_dark = (VIOLET, VIOLET_SHADE, BRASS, BRASS_SHADE) if side == "near" else (FAR, FAR_SHADE, FAR_BRASS, FAR_BRASS_SHADE)
    s = f.part(f"arm-{side}")
    limb(s, shoulder, elbow, 44, 27, DARK if side == "near" else DARK_SHADE, DARK_SHADE, depth=10, shine=False)
    s = f.part(f"forearm-{side}")
    (ex, ey), (hx, hy) = elbow, hand
    limb(s, (ex, ey + 6), (hx + 4, hy - 46), 33, 47, light, dark, depth=13)
    joint(s, ex, ey, 17, metal, metal_dark)
    s.plain(line([(hx - 38, hy - 62), (hx + 48, hy - 48)], 22), metal, metal_dark, depth=7)
    fist(f.part(f"fist-{side}"), hx, hy, light, dark, metal, metal_dark)
    s = f.part(f"shoulder-{side}", f"arm-{side}")
    x, y = shoulder
    s.slab(blob([(x - 64, y + 10), (x - 52, y - 46), (x, y - 70), (x + 54, y - 44), (x + 66, y + 14), (x + 30, y + 34), (x - 34, y + 34)]), light, dark, depth=14)
    s.plain(line(curve([(x - 60, y + 14), (x - 20, y + 30), (x + 28, y + 30), (x + 62, y + 14)]), 15), metal, metal_dark, depth=5)
    s.rivets([(x - 26, y - 30), (x + 8, y - 42), (x + 36, y - 22)], metal, 5)


def leg(f, side, hip, knee, ankle, wide, foot):
    light, dark, metal, metal_dark = (VIOLET, VIOLET_SHADE, BRASS, BRASS_SHADE) if side.endswith("near") else (FAR, FAR_SHADE, FAR_BRASS, FAR_BRASS_SHADE)
    s = f.part(f"shin-{side}")
    limb(s, knee, ankle, wide * 0.62, wide * 0.5, DARK if side.endswith("near") else DARK_SHADE, DARK_SHADE, depth=8, shine=False)
    foot(f.part(f"foot-{side}"), ankle[0], light, dark, metal, metal_dark)
    s = f.part(f"thigh-{side}")
    limb(s, hip, knee, wide, wide * 0.72, light, dark, depth=11)
    joint(s, *knee, wide * 0.36, metal, metal_dark)


def ape_foot(s, x, light, dark, metal, metal_dark):
    s.slab(poly([(x - 66, -4), (x - 62, -30), (x - 20, -56), (x + 28, -54), (x + 44, -4)], 9), light, dark, depth=9)
    for i in range(3):
        s.plain(rect(x - 76 + 27 * i, -24, 25, 24, 7), metal, metal_dark, depth=5)


def gorilla():
    shoulder, elbow, hand = (10, -352), (62, -232), (-6, -92)
    far_shoulder, far_elbow, far_hand = (-92, -346), (-128, -226), (-176, -100)
    hip, knee, ankle = (96, -174), (28, -118), (84, -46)
    far_hip, far_knee, far_ankle = (30, -172), (-40, -116), (12, -46)
    f = Figure("gorilla", {
        "body": (None, 60, -180), "torso": ("body", 60, -196), "head": ("torso", -92, -392), "jaw": ("head", -96, -372),
        "gun": (None, -30, -262, 180), "muzzle": ("gun", -250, -262),
        "thigh-far": ("body", *far_hip), "shin-far": ("thigh-far", *far_knee), "ankle-far": ("shin-far", *far_ankle), "foot-far": (None, 12, 0),
        "thigh-near": ("body", *hip), "shin-near": ("thigh-near", *knee), "ankle-near": ("shin-near", *ankle), "foot-near": (None, 84, 0),
        "arm-far": ("torso", *far_shoulder), "forearm-far": ("arm-far", *far_elbow), "fist-far": ("forearm-far", *far_hand),
        "arm-near": ("torso", *shoulder), "forearm-near": ("arm-near", *elbow), "fist-near": ("forearm-near", *hand)})
    ape_arm(f, "far", far_shoulder, far_elbow, far_hand)
    leg(f, "far", far_hip, far_knee, far_ankle, 42, ape_foot)
    s = f.part("boiler", "torso")  # on its back, with two pipes
    for x, top, turn in ((116, -474, 16), (160, -428, 26)):
        s.plain(turned(rect(x - 17, top, 34, 120, 5), turn, x, top + 120), DARK, DARK_SHADE, depth=9)
        s.plain(turned(rect(x - 23, top - 6, 46, 24, 6), turn, x, top + 120), BRASS, BRASS_SHADE, depth=7)
    s.slab(oval(118, -318, 74, 96, 24), BRASS, BRASS_SHADE, depth=16)
    s.plain(line(curve([(60, -372), (112, -330), (182, -300)]), 13), DARK, DARK_SHADE, depth=4, outline=4)
    s.plain(line(curve([(52, -300), (104, -262), (166, -240)]), 13), DARK, DARK_SHADE, depth=4, outline=4)
    s = f.part("torso")
    s.slab(blob([(-120, -330), (-112, -392), (-52, -430), (30, -432), (96, -384), (122, -300), (124, -210), (96, -160), (24, -156), (-14, -196), (-76, -238)]),
           VIOLET, VIOLET_SHADE, depth=20)
    s.slab(blob([(-128, -318), (-104, -366), (-52, -372), (-24, -330), (-32, -268), (-66, -240), (-106, -262)]), BRASS, BRASS_SHADE, depth=13)
    s.plain(line([(-74, -370), (-70, -244)], 6), BRASS_SHADE, BRASS_SHADE, outline=0)
    s.glow(-74, -308, 19, FIRE)
    for i in range(3):  # the belly's plates
        s.plain(line(curve([(-40 + 20 * i, -226 + 26 * i), (10 + 12 * i, -206 + 21 * i), (66 + 10 * i, -208 + 20 * i)]), 15), DARK, DARK_SHADE, depth=5, outline=4)
    leg(f, "near", hip, knee, ankle, 46, ape_foot)
    s = f.part("jaw")
    s.slab(poly([(-168, -372), (-160, -338), (-120, -326), (-72, -340), (-66, -376)], 10), DARK, DARK_SHADE, depth=9, shine=False)
    for x in (-156, -134, -112):
        s.plain(poly([(x - 8, -366), (x, -386), (x + 8, -366)], 1), CREAM, CREAM_SHADE, depth=3, outline=4)
    s = f.part("head")
    s.slab(blob([(-170, -396), (-160, -440), (-122, -474), (-70, -468), (-38, -428), (-44, -384), (-78, -366), (-150, -370)]), VIOLET, VIOLET_SHADE, depth=13)
    s.plain(poly([(-132, -474), (-110, -500), (-58, -494), (-34, -440), (-56, -446), (-78, -470)], 7), BRASS, BRASS_SHADE, depth=8)  # a crest
    s.plain(poly([(-180, -398), (-172, -372), (-130, -364), (-122, -394)], 8), DARK, DARK_SHADE, depth=6)
    s.rivets([(-166, -384), (-152, -381)], INK, 4)
    s.paint(poly([(-172, -430), (-108, -428), (-106, -402), (-166, -404)], 6), INK)
    for x in (-158, -128):
        s.paint(oval(x, -414, 11, 8, 12), FIRE_SHADE)
        s.paint(oval(x, -414, 8, 6, 12), "#ffe08a")
    s.plain(poly([(-182, -424), (-176, -446), (-104, -446), (-94, -424)], 7), VIOLET, VIOLET_SHADE, depth=6)  # the brow
    ape_arm(f, "near", shoulder, elbow, hand)
    f.save([("torso", -1), ("torso", 1), ("head", 0), ("fist-near", 0), ("forearm-near", 0), ("boiler", 0)])


# --- the rhinoceros ----------------------------------------------------------------------------------------------------------------------

def hoof(s, x, light, dark, metal, metal_dark):
    s.slab(poly([(x - 40, -30), (x - 30, -54), (x + 30, -54), (x + 38, -30)], 7), light, dark, depth=7, shine=False)
    s.plain(poly([(x - 50, 0), (x - 42, -32), (x + 38, -32), (x + 44, 0)], 6), metal, metal_dark, depth=8)


def rhino():
    legs = {"fore-far": ((-150, -166), (-200, -104), (-152, -44)), "hind-far": ((112, -168), (164, -106), (120, -44)),
            "fore-near": ((-98, -162), (-150, -102), (-102, -44)), "hind-near": ((172, -164), (224, -104), (176, -44))}
    bones = {"body": (None, 20, -190), "head": ("body", -196, -214), "jaw": ("head", -262, -150), "horn": ("head", -372, -236),
             "tail": ("body", 240, -238), "gun": (None, -180, -200, 180), "muzzle": ("gun", -330, -200)}
    for side, (hip, knee, ankle) in legs.items():
        bones |= {f"thigh-{side}": ("body", *hip), f"shin-{side}": (f"thigh-{side}", *knee), f"ankle-{side}": (f"shin-{side}", *ankle),
                  f"foot-{side}": (None, ankle[0], 0)}
    f = Figure("rhino", bones)
    for side in ("fore-far", "hind-far"):
        leg(f, side, *legs[side], 40, hoof)
    s = f.part("tail")
    s.plain(line(curve([(232, -244), (272, -226), (282, -178), (272, -140)]), 15), DARK, DARK_SHADE, depth=4)
    s.plain(star(272, -128, 24, 15, 6), BRASS, BRASS_SHADE, depth=5)
    s = f.part("pipes", "body")
    for x, top in ((150, -392), (96, -410), (42, -402)):
        s.plain(turned(rect(x - 16, top, 32, 110, 5), 16, x, top + 110), DARK, DARK_SHADE, depth=8)
        s.plain(turned(rect(x - 22, top - 4, 44, 22, 6), 16, x, top + 110), BRASS, BRASS_SHADE, depth=6)
    s = f.part("body")
    s.slab(blob([(-220, -250), (-170, -322), (-80, -344), (60, -326), (190, -306), (250, -240), (240, -164), (170, -116), (10, -104), (-130, -112), (-212, -160)]),
           VIOLET, VIOLET_SHADE, depth=22)
    s.slab(blob([(-238, -226), (-206, -322), (-122, -366), (-48, -336), (-30, -240), (-64, -158), (-150, -130), (-214, -158)]), VIOLET, VIOLET_SHADE, depth=18)
    s.slab(blob([(96, -322), (176, -326), (244, -268), (256, -190), (214, -130), (140, -132), (104, -200)]), VIOLET, VIOLET_SHADE, depth=16)
    s.plain(line(curve([(-48, -330), (-28, -240), (-62, -154)]), 17), BRASS, BRASS_SHADE, depth=6)
    s.plain(line(curve([(98, -318), (96, -220), (138, -132)]), 17), BRASS, BRASS_SHADE, depth=6)
    for i in range(3):  # the furnace in its flank
        s.plain(rect(-6 + 28 * i, -250, 20, 84, 9), FIRE, FIRE_SHADE, depth=6)
    s.rivets([(-176, -300), (-126, -326), (-84, -310), (166, -292), (210, -256), (222, -206)], BRASS, 6)
    for side in ("fore-near", "hind-near"):
        leg(f, side, *legs[side], 44, hoof)
    s = f.part("jaw")
    s.slab(poly([(-350, -152), (-336, -122), (-250, -112), (-196, -140), (-204, -172)], 9), DARK, DARK_SHADE, depth=8, shine=False)
    s = f.part("horn")
    s.halo(-392, -300, 62, "#ffb84a", 0.5)
    s.slab(Polygon(curve([(-366, -206), (-408, -262), (-424, -372), (-424, -374)]) + curve([(-424, -376), (-372, -316), (-318, -262), (-306, -214)])).buffer(0),
           BRASS, BRASS_SHADE, depth=11)
    for t in (0, 1):
        s.plain(line([(-388 + 0 * t, -238 - 34 * t), (-316 - 24 * t, -254 - 34 * t)], 9), DARK, DARK_SHADE, depth=3, outline=3)
    s = f.part("head")
    s.slab(blob([(-384, -184), (-376, -226), (-318, -238), (-262, -280), (-196, -292), (-152, -246), (-162, -176), (-214, -142), (-320, -144), (-368, -152)]),
           VIOLET, VIOLET_SHADE, depth=15)
    s.plain(Polygon(curve([(-300, -240), (-304, -292), (-300, -310)]) + curve([(-298, -310), (-258, -282), (-246, -258)])).buffer(0), BRASS, BRASS_SHADE, depth=7)
    s.plain(poly([(-230, -276), (-214, -336), (-186, -330), (-184, -276)], 8), VIOLET, VIOLET_SHADE, depth=8)  # an ear
    s.plain(poly([(-388, -196), (-382, -158), (-330, -148), (-318, -200)], 10), DARK, DARK_SHADE, depth=8)
    s.paint(oval(-362, -178, 9, 7), INK)
    s.paint(poly([(-290, -236), (-232, -246), (-234, -216), (-280, -212)], 6), INK)
    s.paint(poly([(-280, -229), (-242, -236), (-244, -222), (-274, -219)], 3), FIRE_SHADE)
    s.paint(poly([(-274, -228), (-250, -232), (-252, -224), (-270, -222)], 2), "#ffe08a")
    s.plain(line([(-300, -240), (-222, -262)], 13), VIOLET, VIOLET_SHADE, depth=4)
    f.save([("body", -1), ("body", 1), ("head", 0), ("horn", 0), ("pipes", 0), ("thigh-hind-near", 0)])


# --- the fortress ------------------------------------------------------------------------------------------------------------------------

def tower(s, x, top, wide, light, dark, bottom=200):
    s.slab(poly([(x - wide * 0.5, top), (x + wide * 0.5, top), (x + wide * 0.6, bottom), (x - wide * 0.6, bottom)], 4), light, dark, depth=22)
    crown = [rect(x - wide * 0.64, top - 10, wide * 1.28, 36, 5)]
    crown += [rect(x - wide * 0.64 + i * wide * 0.337, top - 40, wide * 0.27, 44, 4) for i in range(4)]
    s.slab(join(*crown), light, dark, depth=9)
    s.plain(rect(x - wide * 0.56, top + 34, wide * 1.12, 17, 4), BRASS, BRASS_SHADE, depth=5)


def bricks(s, places, dark):
    for x, y in places:
        s.paint(rect(x, y, 34, 15, 4), dark)


def fortress():
    f = Figure("fortress", {"wall": (None, 0, 0), "gate": ("wall", -150, -20), "eye-tower": ("wall", -10, -420), "dome": ("wall", 176, -400), "lid": ("dome", 176, -400),
                            "eye": ("eye-tower", -34, -520, 180), "gun": (None, -120, -250, 180), "muzzle": ("gun", -230, -250), "flag": ("wall", 92, -640), "banner": ("wall", 40, -176)})
    s = f.part("tower-back", "wall")
    tower(s, 92, -430, 92, FAR, FAR_SHADE)
    s.plain(poly([(40, -470), (92, -566), (144, -470)], 4), FAR_BRASS, FAR_BRASS_SHADE, depth=9)
    s.plain(rect(88, -650, 9, 100, 3), DARK, DARK_SHADE, depth=2, outline=4)
    s = f.part("flag")
    s.slab(Polygon(curve([(96, -644), (130, -652), (164, -636), (198, -644)]) + curve([(190, -616), (196, -592), (164, -586), (130, -600), (96, -592)])).buffer(0),
           "#d13a6a", "#8f2050", depth=8)
    s = f.part("shell", "dome")  # what the meteors are called with
    s.slab(rect(150, -470, 52, 92, 8), DARK, DARK_SHADE, depth=10, shine=False)
    s.slab(join(rect(138, -500, 76, 40, 10)), BRASS, BRASS_SHADE, depth=9)
    s.paint(oval(176, -490, 26, 8), INK)
    s.paint(oval(176, -490, 18, 5), FIRE)
    s = f.part("tower-right", "wall")
    tower(s, 190, -360, 150, VIOLET, VIOLET_SHADE)
    bricks(s, [(150, -270), (206, -240), (140, -170), (212, -130), (160, -70)], VIOLET_SHADE)
    s.plain(join(rect(172, -236, 34, 40), circle(189, -236, 17)), FIRE, FIRE_SHADE, depth=6)
    s = f.part("eye-tower")
    tower(s, -10, -440, 150, VIOLET, VIOLET_SHADE, bottom=-180)
    bricks(s, [(-60, -350), (10, -330), (-40, -290), (26, -270)], VIOLET_SHADE)
    s.slab(join(oval(-14, -520, 78, 66), rect(-70, -500, 112, 42, 8)), BRASS, BRASS_SHADE, depth=18)
    s.plain(line(curve([(-70, -566), (-14, -600), (42, -566)]), 16), VIOLET, VIOLET_SHADE, depth=6)
    s.paint(circle(-34, -520, 49), INK)
    s = f.part("eye")
    s.plain(circle(-34, -520, 42), CREAM, "#c9b7d8", depth=8, outline=0)
    s.paint(circle(-52, -520, 25), "#d13a6a")
    s.paint(circle(-52, -520, 17), "#ff6a8e")
    s.paint(oval(-55, -520, 7, 12), INK)
    s.paint(circle(-60, -528, 5), "#ffffff")
    s = f.part("lids", "eye-tower")
    s.plain(Polygon(curve([(-90, -532), (-62, -566), (-20, -574), (20, -548)]) + curve([(18, -540), (-30, -552), (-88, -526)])).buffer(0), VIOLET, VIOLET_SHADE, depth=7)
    s = f.part("wall")
    s.slab(poly([(-216, -216), (140, -216), (152, 230), (-236, 230)], 4), VIOLET, VIOLET_SHADE, depth=26)
    s.slab(join(rect(-232, -232, 388, 34, 5), *(rect(-232 + 58.6 * i, -262, 36, 40, 4) for i in range(7))), VIOLET, VIOLET_SHADE, depth=9)
    s.plain(rect(-226, -196, 376, 16, 4), BRASS, BRASS_SHADE, depth=5)
    bricks(s, [(-30, -160), (40, -140), (88, -100), (16, -96), (60, -50), (-20, -30), (104, -20)], VIOLET_SHADE)
    s.plain(join(rect(-206, -100, 132, 300), circle(-140, -100, 66)), BRASS, BRASS_SHADE, depth=9)
    s.paint(join(rect(-190, -96, 100, 290), circle(-140, -98, 50)), "#2a1a2e")
    s.paint(join(rect(-176, -40, 72, 230), circle(-140, -42, 36)), "#7a2f2a")
    s = f.part("banner")
    s.slab(poly([(2, -178), (78, -178), (78, -66), (40, -40), (2, -66)], 3), "#d13a6a", "#8f2050", depth=8)
    s.plain(rect(-6, -186, 92, 14, 5), BRASS, BRASS_SHADE, depth=4)
    s.paint(oval(40, -118, 27, 19), BRASS)
    s.paint(circle(40, -118, 11), INK)
    s.paint(circle(36, -122, 4), CREAM)
    s = f.part("gate")
    for i in range(4):  # drawn up
        s.plain(poly([(-187 + 25 * i, -150), (-173 + 25 * i, -150), (-173 + 25 * i, -92), (-180 + 25 * i, -78), (-187 + 25 * i, -92)], 1), DARK, DARK_SHADE, depth=3, outline=4)
    s.plain(rect(-190, -122, 100, 12, 3), DARK, DARK_SHADE, depth=3, outline=4)
    s = f.part("arch", "wall")
    ring = join(rect(-206, -100, 132, 300), circle(-140, -100, 66)).difference(join(rect(-188, -96, 96, 310), circle(-140, -98, 48)))
    s.plain(ring, BRASS, BRASS_SHADE, depth=9)
    s.plain(poly([(-160, -176), (-120, -176), (-126, -142), (-154, -142)], 4), VIOLET, VIOLET_SHADE, depth=7)
    f.save([("wall", -1), ("wall", 1), ("eye-tower", -1), ("eye-tower", 1), ("tower-right", 0), ("eye", 0), ("flag", 0), ("shell", 0)])


# --- its bomb on wheels ------------------------------------------------------------------------------------------------------------------

def sapper(t):
    s = t.part("extra-1")
    s.plain(line(curve([(-30, -96), (-44, -128), (-70, -132)]), 9), CREAM, CREAM_SHADE, depth=3)
    s.plain(star(-76, -132, 17, 8, 6), FIRE, FIRE_SHADE, depth=4, outline=4)
    s = t.part("hull")
    s.slab(circle(0, -64, 47), VIOLET, VIOLET_SHADE, depth=11)
    s.plain(line(curve([(-46, -52), (0, -38), (46, -52)]), 13), BRASS, BRASS_SHADE, depth=4)
    s.plain(rect(-46, -114, 32, 20, 5), BRASS, BRASS_SHADE, depth=5)
    for angle in (-62, -20, 22):
        s.plain(turned(poly([(44, -74), (70, -64), (44, -54)], 2), angle, 0, -64), BRASS, BRASS_SHADE, depth=4, outline=4)
    s.plain(poly([(-2, -90), (34, -80), (34, -66), (-2, -72)], 3), FIRE, FIRE_SHADE, depth=4, outline=4)


def small_tank():
    t = Unit("Units/Enemies/sapper", "Units/Enemies/rig", -1, {"hull": (0, -40), "turret": (0, -60), "gun": (20, -64), "muzzle": (70, -64)},
             [("wheel", -34, -22, 22), ("wheel", 34, -22, 22)], track=None)
    t.wheel("wheel", 22, BRASS, BRASS_SHADE, 4, teeth=9, cap=VIOLET)
    t.draw("default", sapper)
    t.save()


# --- what they throw ---------------------------------------------------------------------------------------------------------------------

def shots():
    s = Part(1)  # flies to the left: drawn as shots are, to the right
    fist(s, 0, 0, VIOLET, VIOLET_SHADE, BRASS, BRASS_SHADE)
    hand = Part(1)
    for shape, color, width in s.drawn:
        hand.edge(mirrored(shape), color, width) if width else hand.fill(mirrored(shape), color)
    hand.plain(rect(-86, -30, 34, 56, 6), DARK, DARK_SHADE, depth=7)
    hand.save("Shots/fist")
    s = Part(1)
    s.slab(blob([(-34, -8), (-22, -34), (8, -38), (34, -18), (36, 14), (14, 36), (-18, 32)]), "#6a3b52", "#3d2238", depth=9)
    for x, y, r in ((-10, -12, 9), (14, 8, 11), (-12, 16, 6)):
        s.paint(circle(x, y, r + 3), FIRE_SHADE)
        s.paint(circle(x, y, r), "#ffe08a")
    s.save("Shots/meteor")
    for name, light, dark, hot in (("rocks", "#8c6f63", "#57413f", FIRE), ("shards", "#b79cf0", "#6b4fb0", "#ffffff")):
        s = Part(1)
        for x, height, lean, wide in ((-52, 62, -24, 21), (50, 70, 22, 22), (-22, 108, -9, 24), (22, 126, 8, 26)):
            s.slab(poly([(x - wide, 6), (x - wide * 0.7 + lean * 0.4, -height * 0.6), (x + lean, -height), (x + wide * 0.8 + lean * 0.4, -height * 0.5), (x + wide, 6)], 2),
                   light, dark, depth=9)
            s.paint(poly([(x - 5, 4), (x - 2 + lean * 0.4, -height * 0.45), (x + 3 + lean * 0.6, -height * 0.62), (x + 4 + lean * 0.3, -height * 0.3), (x + 7, 4)]), hot)
        s.save(f"Shots/{name}")
    s = Sheet()  # a stretch of the eye's beam
    s.bounds.append((0, 0, 64, 32))
    glow = s.linear(0, 0, 0, 32, [(0, "#ff3a78", 0), (0.25, "#ff3a78", 0.75), (0.38, "#ffd0e0", 1), (0.5, "#ffffff", 1), (0.62, "#ffd0e0", 1), (0.75, "#ff3a78", 0.75), (1, "#ff3a78", 0)])
    s.items.append(f'<path d="M0,0 64,0 64,32 0,32Z" fill="{glow}"/>')
    s.save("Shots/eye-beam", (0, 0, 64, 32))
    s = Sheet()  # the rim of a blow that runs through the ground; its lower side is the outer one
    s.bounds.append((0, 0, 64, 128))
    rim = s.linear(0, 0, 0, 128, [(0, "#ff2a1e", 0), (0.55, "#ff2a1e", 0.45), (0.72, "#ff4a2e", 0.9), (0.78, "#ffe0c8", 1), (0.88, "#ffffff", 1), (0.91, "#ff4a2e", 1), (0.98, "#e5261c", 1), (1, "#e5261c", 0)])
    s.items.append(f'<path d="M0,0 64,0 64,128 0,128Z" fill="{rim}"/>')
    s.save("Shots/shock-wave", (0, 0, 64, 128))
    s = Sheet()  # a stretch of the way that missiles will take
    s.bounds.append((0, 0, 64, 24))
    for y, color, wide in ((12, "#1b2030", 20), (12, "#ff4a2e", 11), (10, "#ffb08a", 4)):
        s.items.append(f'<path d="M14,{y} 50,{y}" fill="none" stroke="{color}" stroke-width="{wide}" stroke-linecap="round"/>')
    s.save("Shots/strike-way", (0, 0, 64, 24))
    s = Sheet()  # where it looks: the template shows a slice of this disc
    light = s.radial(256, 256, 256, [(0, "#ffe0ea", 0.95), (0.12, "#ff8ab0", 0.7), (0.6, "#ff4a84", 0.42), (1, "#ff3a78", 0.16)])
    s.items.append(f'<path d="{outline_of(circle(256, 256, 256))}" fill="{light}"/>')
    s.save("Shots/gaze", (0, 0, 512, 512))


def save():
    gorilla()
    rhino()
    fortress()
    small_tank()
    shots()


if __name__ == "__main__":
    save()
