"""Three bosses: assets/Units/Bosses/colossus, devil and hydra. Drawn facing left, the ground at y = 0. For each, `rig.skel.json` says where its bones
and pictures are; the skeleton beside the folder extends it, and holds the movements."""
from units_rig import *

VIOLET, VIOLET_SHADE, BRASS, BRASS_SHADE = "#7a5bb0", "#4a3579", "#e0ab48", "#a8712a"
DEEP, DEEP_SHADE, BONE, BONE_SHADE = "#4b3a70", "#31254f", "#f2e3c2", "#c2a988"
BELLY = ("#352a4e", "#241c38")


class Boss(Unit):
    """bones: name: (parent, x, y) and the angle at which it stands, if any. Slots are drawn in the order of their parts."""

    def __init__(self, name, wheels, bones, hub=(BRASS, BRASS_SHADE), track=("#8a80a3", "#554b70")):
        super().__init__(f"Units/Bosses/{name}", None, 1, {}, wheels, track=track)
        self.bones = {"tank": (None, 0, 0), **{f"wheel-{i + 1}": ("tank", x, y) for i, (_, x, y, _) in enumerate(wheels)}, **bones}
        self.parts, self.on = {}, {}
        for picture, _, _, r in wheels:
            if picture not in self.wheel_pictures:
                self.wheel(picture, r, *hub, 6 if r > 40 else 5, teeth=0 if picture == "road-wheel" else round(r * 0.3), cap=VIOLET)

    def part(self, slot, bone=None):
        self.on[slot] = bone or slot
        return super().part(slot)

    def turn(self, bone):
        parent, _, _, *angle = self.bones[bone]
        return (angle[0] if angle else 0) + (self.turn(parent) if parent else 0)

    def seen_from(self, bone, x, y):
        """A place, as the bone has it: y upwards."""
        _, bx, by, *_ = self.bones[bone]
        a = math.radians(-self.turn(bone))
        dx, dy = x - bx, by - y
        return near((dx * math.cos(a) - dy * math.sin(a), dx * math.sin(a) + dy * math.cos(a)))

    def save(self):
        bones, slots = {}, {}
        for name, (parent, x, y, *angle) in self.bones.items():
            bones[name] = {"parent": parent, "at": self.seen_from(parent, x, y)} if parent else {}
            if angle:
                bones[name]["angle"] = angle[0]
        for name, sheet in self.wheel_pictures.items():
            sheet.save(f"{self.path}/{name}", sheet.area)
        behind = [slot for slot in self.parts if slot.startswith("far-")]
        order = [*behind, *(["belly"] if "belly" in self.parts else []), "wheels", *(slot for slot in self.parts if slot != "belly" and slot not in behind)]
        for slot in order:
            if slot == "wheels":
                slots |= {f"wheel-{i + 1}": {"picture": wheel[0]} for i, wheel in enumerate(self.wheels)}
                if self.track:
                    slots["track"] = {"bone": "tank"} | self.save_track()
                continue
            x, y, _, _ = self.parts[slot].save(f"{self.path}/{slot}")
            slots[slot] = {"bone": self.on[slot], "picture": slot, "at": self.seen_from(self.on[slot], x, y)}
            if turn := self.turn(self.on[slot]):
                slots[slot]["angle"] = -turn
        self.write({"bones": bones, "slots": slots}, f"{self.path}/rig")

    def wreck(self, *slots):
        """Burnt pieces; a slot with a side, -1 or 1, gives that half of it."""
        for i, (slot, side) in enumerate(slots):
            x0, y0, x1, y1 = join(*(shape for shape, _, _ in self.parts[slot].drawn)).bounds
            burnt(self.parts[slot], torn((x0 + x1) / 2 - 30 * side, y0, y1, side)).save(f"{self.path}/wreck-{i + 1}")


def eyes(s, *shapes):
    for shape in shapes:
        s.fill(shape.buffer(5), INK)
        s.fill(shape, "#ff5a2e")
        s.fill(shape.buffer(-3), "#ffc04a")
        s.fill(shape.buffer(-6.5), "#ffffff")


def colossus():
    """A giant in armour that grew out of a tank: one arm is a cannon, the back an organ of mortars, and the tank below has a mouth."""
    t = Boss("colossus", [("end-wheel", 172, -56, 42), ("road-wheel", 100, -42, 42), ("road-wheel", 8, -42, 42), ("road-wheel", -84, -42, 42), ("end-wheel", -164, -56, 42)],
             {"hull": ("tank", 0, -100), "jaw": ("hull", -150, -112), "mouth": ("hull", -214, -112, 180), "torso": ("hull", 30, -150), "pipes": ("torso", 120, -300),
              "head": ("torso", -48, -330), "gun": ("torso", -8, -262, 180), "barrel": ("gun", -8, -262), "muzzle": ("barrel", -262, -262),
              **{f"pipe-{i + 1}": ("pipes", x, y) for i, (x, y) in enumerate(((74, -392), (112, -412), (150, -402), (188, -380)))}})
    t.part("belly", "hull").slab(rect(-176, -112, 352, 76, 16), *BELLY, shine=False)

    for i, (x, top) in enumerate(((74, -386), (112, -408), (150, -398), (188, -374))):
        s = t.part(f"pipe-{i + 1}")
        lean = lambda shape: turned(shape, 9, 130, -250)
        s.solid(lean(rect(x - 15, top, 30, -top - 205, 4)), BRASS, BRASS_SHADE, depth=9)
        s.solid(lean(rect(x - 21, top - 12, 42, 30, 7)), DARK, DARK_SHADE, depth=8, shine=False)
        s.fill(lean(oval(x, top - 7, 12, 4)), "#ff8a3c")

    s = t.part("torso")
    s.solid(poly([(-96, -128), (-118, -200), (-112, -300), (-60, -344), (110, -348), (192, -296), (196, -196), (150, -128)], 22), VIOLET, VIOLET_SHADE, depth=20)
    s.solid(poly([(96, -312), (168, -296), (182, -214), (170, -176), (104, -186)], 10), DEEP, DEEP_SHADE, depth=10, shine=False)
    for y in (-282, -256, -230, -204):
        s.fill(rect(116, y, 50, 10, 5), INK)
        s.fill(rect(120, y + 3, 42, 4, 2), "#ff9a3c")
    s.solid(poly([(-104, -176), (-94, -150), (152, -150), (164, -176)], 8), BRASS, BRASS_SHADE, depth=9)
    s.rivets([(x, -164) for x in (-70, -30, 10, 50, 90, 130)], BRASS_SHADE, 5)

    s = t.part("far-shoulder", "torso")
    s.solid(circle(-74, -292, 44), DEEP, DEEP_SHADE, depth=12, shine=False)
    s.solid(join(circle(-74, -292, 44).difference(rect(-160, -290, 300, 200)), rect(-122, -298, 96, 14, 5)), BRASS_SHADE, darker(BRASS_SHADE), depth=8, shine=False)

    s = t.part("head")
    crest = circle(-34, -404, 88).difference(join(circle(-40, -392, 62), rect(-200, -400, 400, 200))).difference(rect(-200, -480, 96, 200))
    s.solid(rounded(join(crest, poly([(6, -420), (58, -410), (66, -352), (44, -330), (36, -376)], 4)), 4), "#e2553a", "#a8322e", depth=9)
    s.solid(join(circle(-40, -392, 62), rect(-102, -396, 124, 76, 16)), VIOLET, VIOLET_SHADE, depth=14)
    s.solid(poly([(-50, -462), (-30, -462), (-24, -380), (-56, -380)], 5), BRASS, BRASS_SHADE, depth=6, shine=False)
    s.solid(poly([(-118, -384), (-104, -412), (-20, -414), (-4, -390), (-14, -364), (-108, -360)], 8), DARK, DARK_SHADE, depth=8, shine=False)
    eyes(s, poly([(-108, -400), (-72, -390), (-74, -374), (-104, -376)], 2), poly([(-50, -390), (-18, -400), (-20, -378), (-50, -374)], 2))
    s.solid(poly([(-112, -360), (-16, -362), (-2, -336), (-36, -312), (-92, -314)], 9), BRASS, BRASS_SHADE, depth=9)
    for x in (-94, -76, -58, -40):
        s.fill(rect(x, -350, 7, 22, 3), INK)

    s = t.part("hull")
    s.solid(poly([(-208, -82), (-222, -122), (-190, -160), (186, -160), (226, -126), (218, -82)], 12), DEEP, DEEP_SHADE, depth=14)
    s.solid(poly([(-120, -98), (-112, -140), (180, -140), (206, -116), (204, -98)], 8), VIOLET, VIOLET_SHADE, depth=9)
    s.rivets([(x, -118) for x in (-84, -40, 4, 48, 92, 136, 176)], VIOLET_SHADE, 5)
    s.fill(rect(-222, -172, 92, 92, 12), INK)
    s.fill(rect(-212, -160, 74, 72, 10), "#c2381e")
    s.fill(rect(-200, -146, 56, 52, 10), "#ff9a3c")
    s.fill(rect(-186, -132, 38, 32, 10), "#fff0b0")

    s = t.part("jaw")  # two rows of teeth before the furnace
    upper = join(poly([(-232, -146), (-206, -170), (-128, -166), (-122, -136), (-140, -128), (-212, -126)], 7),
                 *(poly([(x, -134), (x + 20, -134), (x + 9, -108)], 1) for x in (-222, -198, -174, -150)))
    s.solid(upper, BRASS, BRASS_SHADE, depth=9)
    s = t.part("chin", "hull")
    lower = join(poly([(-228, -88), (-214, -64), (-134, -64), (-124, -90), (-140, -98), (-214, -98)], 6),
                 *(poly([(x, -92), (x + 20, -92), (x + 11, -114)], 1) for x in (-212, -188, -164)))
    s.solid(lower, BRASS, BRASS_SHADE, depth=8)

    s = t.part("barrel")
    s.solid(rect(-196, -294, 150, 64, 10), DARK, DARK_SHADE, depth=18)
    for x in (-168, -126):
        s.solid(rect(x, -302, 22, 80, 6), BRASS, BRASS_SHADE, depth=14, shine=False)
    s.solid(poly([(-188, -300), (-258, -312), (-268, -304), (-268, -220), (-258, -212), (-188, -224)], 6), VIOLET, VIOLET_SHADE, depth=18)
    s.solid(rect(-276, -318, 24, 112, 8), BRASS, BRASS_SHADE, depth=18, shine=False)
    s = t.part("shoulder", "torso")
    s.solid(circle(-4, -262, 66), VIOLET, VIOLET_SHADE, depth=18)
    s.solid(join(circle(-4, -262, 66).difference(rect(-120, -262, 300, 200)), rect(-76, -268, 144, 18, 6)), BRASS, BRASS_SHADE, depth=10)
    for x, y in ((-52, -322), (-4, -336), (44, -322)):
        s.solid(turned(poly([(x - 13, y + 10), (x, y - 30), (x + 13, y + 10)], 2), (x + 4) * 0.55, x, y), BONE, BONE_SHADE, depth=5, shine=False)
    s.solid(circle(-4, -232, 19), DARK, DARK_SHADE, depth=6, shine=False)
    t.save()
    t.wreck(("torso", -1), ("torso", 1), ("head", 1), ("barrel", -1), ("hull", -1), ("hull", 1), ("shoulder", 1), ("jaw", 1))


def devil():
    """A horned demon on two spiked wheels. Before its face hangs a mace, as an angler's bait; its wings are full of missiles."""
    t = Boss("devil", [("big-wheel", 120, -74, 74), ("small-wheel", -96, -56, 56)],
             {"hull": ("tank", 0, -100), "body": ("hull", 40, -130), "wing": ("body", 110, -290), "far-wing": ("body", 70, -300), "pod": ("body", 86, -318, 122),
              "boom": ("body", 40, -318), "tip": ("boom", -318, -436), "head": ("body", -70, -250, 180), "face": ("head", -70, -250), "jaw": ("face", -96, -196),
              "muzzle": ("face", -196, -206), "arm": ("body", -34, -168), "hand": ("arm", -150, -122)}, hub=(VIOLET, VIOLET_SHADE), track=None)

    def wing(slot, bone, x, y, skin, skin_shade, edge, edge_shade, size):
        s = t.part(slot, bone)
        at = lambda points: [(x + px * size, y + py * size) for px, py in points]
        s.solid(poly(at([(0, 0), (-22, -120), (-8, -214), (44, -162), (96, -206), (122, -130), (186, -132), (172, -62), (206, -18), (130, 6), (60, 34)]), 3), skin, skin_shade, depth=11, shine=False)
        for tip in ((-8, -214), (96, -206), (186, -132), (206, -18)):
            s.solid(line(at([(4, 6), (tip[0] * 0.5 + 8, tip[1] * 0.5 - 10), tip]), 15 * size), edge, edge_shade, depth=5, shine=False, outline=4)
            (px, py), = at([tip])
            s.solid(turned(poly([(px - 9, py + 8), (px, py - 24), (px + 9, py + 8)], 1), math.degrees(math.atan2(tip[0], -tip[1])), px, py), BONE, BONE_SHADE, depth=4, shine=False, outline=4)

    wing("far-wing", "far-wing", 60, -300, "#7a2844", "#571c38", DEEP, DEEP_SHADE, 0.92)
    s = t.part("far-boom", "boom")
    path = curve([(70, -280), (20, -400), (-90, -478), (-220, -480), (-318, -436)])
    s.solid(line(path, 26), BRASS, BRASS_SHADE, depth=8)
    for i in range(4, len(path) - 3, 5):
        s.solid(circle(*path[i], 17), DEEP, DEEP_SHADE, depth=6, shine=False, outline=4)
    s.solid(circle(-318, -436, 22), DARK, DARK_SHADE, depth=7, shine=False)
    s.solid(circle(-318, -436, 8), BRASS, BRASS_SHADE, depth=3, shine=False, outline=4)

    wing("wing", "wing", 110, -280, "#b03a52", "#7d2644", VIOLET, VIOLET_SHADE, 1)
    s = t.part("pod")
    lean = lambda shape: turned(shape, -32, 86, -318)
    s.solid(lean(rect(44, -372, 92, 96, 9)), DARK, DARK_SHADE, depth=12, shine=False)
    for x in (54, 80, 106):
        s.solid(lean(rect(x, -390, 21, 36, 5)), BRASS, BRASS_SHADE, depth=6, shine=False, outline=4)
        s.fill(lean(circle(x + 10.5, -388, 6.5)), "#ff6a3c")

    s = t.part("hull")
    s.solid(poly([(-118, -66), (-108, -112), (146, -124), (152, -82), (96, -60)], 12), DARK, DARK_SHADE, depth=12, shine=False)
    s.solid(line([(-96, -58), (-40, -96)], 20), BRASS, BRASS_SHADE, depth=6, shine=False)
    s.solid(line([(120, -74), (60, -104)], 22), BRASS, BRASS_SHADE, depth=6, shine=False)

    s = t.part("body")
    shell = blob([(-86, -110), (-92, -210), (-50, -296), (40, -338), (130, -318), (192, -240), (204, -150), (168, -104), (40, -92)])
    s.solid(shell, VIOLET, VIOLET_SHADE, depth=20)
    for x, y, turn in ((60, -352, 8), (122, -334, 26), (172, -286, 48), (204, -222, 72)):
        s.solid(turned(poly([(x - 17, y + 18), (x, y - 30), (x + 17, y + 18)], 2), turn, x, y), BONE, BONE_SHADE, depth=7, shine=False)
    for shift in (0, 46, 92):
        rib = LineString(curve([(30 + shift, -322 + shift * 0.35), (64 + shift, -220), (40 + shift, -108)])).buffer(5)
        s.fill(rib.intersection(shell.buffer(-6)), VIOLET_SHADE)
    s.solid(poly([(-74, -116), (-84, -170), (-20, -186), (34, -168), (40, -112)], 12), BRASS, BRASS_SHADE, depth=9)
    for x in (-58, -34, -10, 14):
        s.fill(rect(x, -164, 12, 42, 5), INK)
        s.fill(rect(x + 3, -158, 6, 30, 3), "#ff8a3c")

    s = t.part("jaw")
    chin = join(poly([(-172, -196), (-66, -204), (-58, -170), (-100, -150), (-156, -162)], 9), *(poly([(x, -194), (x + 17, -194), (x + 7, -220)], 1) for x in (-164, -140, -112)))
    s.solid(chin, BONE, BONE_SHADE, depth=8)
    s = t.part("head", "face")
    for side, far in ((1, False), (0, True)):  # the crescent on its brow
        horn = blob([(-120, -300), (-150, -352), (-214, -384), (-262, -372), (-218, -346), (-186, -312), (-166, -280)]) if far else \
            blob([(-70, -306), (-62, -376), (-92, -436), (-134, -458), (-116, -412), (-122, -354), (-122, -300)])
        s.solid(horn, BRASS if not far else BRASS, BRASS_SHADE, depth=9, shine=not far)
    s.solid(poly([(-172, -262), (-158, -306), (-112, -334), (-48, -328), (-4, -286), (22, -216), (-8, -190), (-44, -232), (-120, -240)], 12), DEEP, DEEP_SHADE, depth=12)
    for y in (0, 20):
        s.fill(line([(-44 + y * 0.4, -246 + y), (4 + y * 0.6, -232 + y)], 6), BRASS)
    s.solid(poly([(-184, -254), (-168, -276), (-74, -272), (-44, -236), (-60, -200), (-116, -194), (-178, -208)], 10), "#c8413f", "#8f2838", depth=10)
    eyes(s, poly([(-166, -252), (-136, -236), (-140, -224), (-166, -230)], 2), poly([(-112, -236), (-72, -252), (-76, -228), (-110, -222)], 2))
    for x in (-166, -138, -106, -82):
        s.solid(poly([(x - 8, -208), (x + 10, -206), (x + 1, -180)], 1), BONE, BONE_SHADE, depth=4, shine=False, outline=4)

    s = t.part("arm")
    s.solid(line([(-34, -172), (-96, -96), (-146, -118)], 34), DEEP, DEEP_SHADE, depth=10)
    s.solid(circle(-34, -176, 36), BRASS, BRASS_SHADE, depth=11)
    s.solid(circle(-34, -176, 13), DARK, DARK_SHADE, depth=4, shine=False, outline=4)
    s = t.part("hand")
    for points in ([(-150, -140), (-204, -176), (-246, -142), (-206, -150), (-168, -118)], [(-160, -126), (-222, -134), (-252, -88), (-214, -110), (-166, -98)],
                   [(-150, -110), (-196, -94), (-208, -48), (-184, -74), (-142, -90)]):
        s.solid(poly(points, 3), BONE, BONE_SHADE, depth=7, shine=False)
    s.solid(circle(-146, -118, 29), BRASS, BRASS_SHADE, depth=9)
    t.save()
    t.wreck(("body", -1), ("body", 1), ("head", 1), ("hand", -1), ("wing", 1), ("wing", -1), ("jaw", 1), ("far-boom", -1))

    s = Sheet()  # the mace: its middle is the picture's
    for i in range(10):
        s.solid(turned(poly([(-15, -54), (0, -92), (15, -54)], 2), 36 * i + 18), BONE, BONE_SHADE, depth=6, shine=False)
    s.solid(circle(0, 0, 62), DARK, DARK_SHADE, depth=18)
    s.solid(rect(-66, -13, 132, 26, 6), BRASS, BRASS_SHADE, depth=8, shine=False)
    for x in (-38, 0, 38):
        s.fill(circle(x, -1, 6), INK)
    s.save("Units/Bosses/devil/mace", (-96, -96, 192, 192))
    s = Sheet()  # a piece of its chain, to be repeated
    for y, thin in ((0, 0), (22, 1), (44, 0)):
        link = rect(-3, y - 15, 6, 30, 3) if thin else rect(-9, y - 15, 18, 30, 8).difference(rect(-3.5, y - 9, 7, 18, 3))
        s.solid(link, "#a8a0b8", "#6a6280", depth=3, shine=False, outline=4)
    s.save("Units/Bosses/devil/chain", (-12, 0, 24, 44))


def hydra():
    """Two dragons on one armoured hull, with a jewel between them that nobody should look at."""
    bones = {"hull": ("tank", 0, -100), "tail": ("hull", 190, -150), "tail-tip": ("tail", 266, -186), "gem": ("hull", -190, -146)}
    necks = {1: curve([(40, -190), (84, -300), (40, -404), (-40, -450)], steps=12), 2: curve([(-70, -176), (-100, -256), (-156, -304), (-218, -306)], steps=12)}
    joints = {n: [path[round(i * (len(path) - 1) / 4)] for i in range(5)] for n, path in necks.items()}
    for n, places in joints.items():
        for i, place in enumerate(places[:-1]):
            bones[f"neck-{n}{'abcd'[i]}"] = (f"neck-{n}{'abcd'[i - 1]}" if i else "hull", *place)
        x, y = places[-1]
        bones[f"head-{n}"] = (f"neck-{n}d", x, y, 180)
        bones[f"face-{n}"] = (f"head-{n}", x, y)
        bones[f"jaw-{n}"] = (f"face-{n}", x - 12, y + 20)
        bones[f"muzzle-{n}" if n == 1 else "muzzle"] = (f"face-{n}", x - 128, y + 12)
    t = Boss("hydra", [("end-wheel", 190, -52, 38), ("road-wheel", 122, -40, 40), ("road-wheel", 40, -40, 40), ("road-wheel", -42, -40, 40), ("road-wheel", -124, -40, 40), ("end-wheel", -192, -52, 38)], bones)

    def dragon(n, skin, shade, plate, plate_shade, fin):
        places = joints[n]
        for i in range(4):
            (x0, y0), (x1, y1) = places[i], places[i + 1]
            wide = (88, 80, 72, 66)[i]
            s = t.part(f"neck-{n}{'abcd'[i]}")
            turn = math.degrees(math.atan2(x1 - x0, y0 - y1))
            long, mx, my = math.hypot(x1 - x0, y1 - y0), (x0 + x1) / 2, (y0 + y1) / 2
            s.solid(turned(poly([(mx + wide / 2 - 8, my - 24), (mx + wide / 2 + 32, my + 4), (mx + wide / 2 - 8, my + 24)], 2), turn, mx, my), fin, darker(fin), depth=5, shine=False)
            s.solid(line([(x0, y0), (x1, y1)], wide), skin, shade, depth=12)
            for k in (-0.26, 0.26):
                s.solid(turned(rect(mx - wide / 2 - 4, my + long * k - 15, wide * 0.44, 30, 7), turn, mx, my), plate, plate_shade, depth=6, shine=False, outline=4)
        x, y = places[-1]
        at = lambda points: [(x + px, y + py) for px, py in points]
        s = t.part(f"jaw-{n}")
        s.solid(join(poly(at([(20, 14), (-108, 26), (-122, 40), (-96, 56), (-20, 56), (22, 44)]), 8), *(poly(at([(px, 30), (px + 15, 30), (px + 6, 8)]), 1) for px in (-108, -84, -58))),
                plate, plate_shade, depth=8)
        s = t.part(f"head-{n}", f"face-{n}")
        for points in ([(-6, -34), (40, -76), (104, -92), (70, -58), (42, -14)], [(14, -14), (70, -34), (118, -20), (70, 0), (34, 20)]):
            s.solid(poly(at(points), 4), BONE, BONE_SHADE, depth=7, shine=False)
        for px in (-130, -104, -74, -46):
            s.solid(poly(at([(px, 12), (px + 18, 12), (px + 9, 42)]), 1), BONE, BONE_SHADE, depth=4, shine=False, outline=4)
        s.solid(poly(at([(48, 0), (34, -44), (-22, -56), (-66, -32), (-122, -24), (-142, 0), (-132, 22), (-60, 24), (0, 36), (40, 36)]), 12), skin, shade, depth=13)
        s.solid(poly(at([(-64, -36), (-20, -62), (30, -46), (-2, -34), (-38, -20)]), 4), plate, plate_shade, depth=6, shine=False)
        eyes(s, poly(at([(-56, -24), (-22, -30), (-18, -14), (-46, -8)]), 3))
        s.fill(circle(x - 122, y - 4, 5), INK)

    s = t.part("far-tail-tip", "tail-tip")
    s.solid(poly([(256, -168), (300, -208), (352, -254), (334, -206), (362, -182), (310, -170), (270, -150)], 4), BONE, BONE_SHADE, depth=8, shine=False)
    s = t.part("far-tail", "tail")
    for x, y, r in ((272, -178, 26), (242, -163, 33), (210, -146, 41)):
        s.solid(circle(x, y, r), VIOLET, VIOLET_SHADE, depth=10)
    t.part("belly", "hull").slab(rect(-206, -112, 410, 78, 16), *BELLY, shine=False)
    dragon(1, "#b8475a", "#7d2b48", BRASS, BRASS_SHADE, "#ff9a3c")

    s = t.part("hull")
    for x in (30, 92, 150):
        s.solid(poly([(x - 26, -206), (x + 12, -262 + (x - 30) * 0.2), (x + 34, -196)], 4), BONE, BONE_SHADE, depth=9, shine=False)
    s.solid(poly([(-232, -86), (-250, -128), (-196, -188), (-60, -216), (120, -214), (222, -166), (246, -112), (230, -86)], 18), VIOLET, VIOLET_SHADE, depth=18)
    for x in (-30, 44, 118):
        s.solid(poly([(x, -202), (x + 62, -202 + max(0, x - 60) * 0.24), (x + 76, -140), (x + 34, -116), (x - 8, -140)], 8), DEEP, DEEP_SHADE, depth=9)
    s.solid(poly([(-240, -112), (232, -112), (240, -86), (-236, -86)], 8), BRASS, BRASS_SHADE, depth=8)
    s.rivets([(x, -100) for x in range(-210, 220, 42)], BRASS_SHADE, 5)
    s = t.part("gem", "gem")
    s.solid(circle(-190, -146, 40), BRASS, BRASS_SHADE, depth=9)
    s.solid(circle(-190, -146, 27), "#ff6ad2", "#b12d9c", depth=8, shine=False, outline=4)
    s.fill(circle(-197, -154, 8), "#ffffff")
    dragon(2, "#5a6fc0", "#374684", BRASS, BRASS_SHADE, "#7fe3fa")
    s = t.part("collar", "hull")
    s.solid(poly([(-128, -132), (-124, -202), (-76, -222), (-24, -206), (-14, -138)], 12), BRASS, BRASS_SHADE, depth=9)
    t.save()
    for n, i in ((1, "d"), (2, "d")):  # what is left when a head is gone
        part = t.parts[f"neck-{n}{i}"]
        x0, y0, x1, y1 = join(*(shape for shape, _, _ in part.drawn)).bounds
        burnt(part, torn((x0 + x1) / 2, y0, y1, 1)).save(f"{t.path}/stump-{n}")
    t.wreck(("hull", -1), ("hull", 1), ("head-1", 1), ("head-2", 1), ("neck-1b", 1), ("neck-2b", 1), ("far-tail", 1), ("jaw-1", 1))


def marks():
    """What announces a blow from above: an arrow that points to a ring on the ground, one unit below the picture's middle."""
    s = Sheet()
    ring = oval(0, 64, 92, 21)
    s.fill(ring.buffer(5).difference(scaled(ring, 0.62, 0.5, 0, 64)), INK, 0.75)
    s.fill(ring.difference(scaled(ring, 0.7, 0.6, 0, 64)), "#ff4a2e")
    s.fill(scaled(ring, 0.4, 0.36, 0, 64), "#ff4a2e")
    for y, size in ((-52, 0.8), (-8, 1)):
        arrow = scaled(poly([(-34, -22), (0, 2), (34, -22), (34, 0), (0, 28), (-34, 0)], 3), size, size, 0, 0)
        s.solid(moved(arrow, 0, y), "#ffd24a", "#ff7a2e", depth=9, shine=False)
    s.save("Shots/mark", (-100, -92, 200, 184))

    s = Sheet()  # three claws, on their way
    for y, long in ((-34, 1), (0, 1.2), (34, 0.95)):
        claw = blob([(-92 * long, y + 26), (-40, y - 4), (30, y - 14), (96 * long, y - 2), (28, y + 2), (-38, y + 14)])
        for inset, color, opacity in ((0, "#ff3a6a", 0.6), (2, "#ff8ab0", 1), (5, "#ffffff", 1)):
            s.fill(claw.buffer(-inset), color, opacity)
    s.save("Shots/claws")

    s = Sheet()
    s.solid(poly([(0, 12), (20, 0), (66, 12), (20, 24)], 1), "#d8f8ff", "#6fc8ea", depth=6, shine=False, outline=4)
    s.save("Shots/dart")

    s = Sheet()  # what turns somebody's head
    for arm in range(3):
        way = [((12 + 3.1 * i) * math.cos(0.17 * i + arm * 2.094), (12 + 3.1 * i) * math.sin(0.17 * i + arm * 2.094)) for i in range(26)]
        for width, color in ((22, "#b12d9c"), (14, "#ff6ad2"), (5, "#ffffff")):
            s.fill(line(way, width), color)
    s.save("Shots/spiral", (-106, -106, 212, 212))


if __name__ == "__main__":
    for draw in (colossus, devil, hydra, marks):
        draw()
