"""Bosses on legs: assets/Units/Bosses/crab, strider and scorpion, drawn as they stand, looking to the left, the ground at y = 0.

Each part is drawn where it is and hangs on a bone. Legs and arms are two bones and an end that the battle lets reach for a foot or a claw
(docs/skeletons.md), so animations move only the body, the claws and the gun. Movements are at the end of each boss's function."""
import json
import math

from drawing import *
from units_rig import Unit, burnt, near, row, torn

VIOLET, VIOLET_SHADE, DEEP, DEEP_SHADE = "#7d5db8", "#4a3579", "#54407f", "#352653"
BRASS, BRASS_SHADE, STEEL, STEEL_SHADE = "#e0ab4a", "#a06c26", "#8c86a6", "#5b5675"
DARK, DARK_SHADE = "#474057", "#2f2a3d"
LIGHT, LIGHT_SHADE = "#ff7ad9", "#c43a9e"


class Part(Sheet):
    def slab(self, shape, light, dark=None, **look):
        self.solid(shape, light, dark, **look)

    def plain(self, shape, light, dark=None, **look):
        self.solid(shape, light, dark, **{"shine": False, "depth": 5, **look})

    def rivets(self, points, color=BRASS_SHADE, r=4):
        for x, y in points:
            self.fill(circle(x, y, r), color)

    def lamp(self, x, y, r, color=LIGHT):
        self.fill(circle(x, y, r + 5), INK)
        self.fill(circle(x, y, r), darker(color, 0.3))
        self.fill(circle(x - r * 0.08, y - r * 0.08, r * 0.78), color)
        self.fill(circle(x - r * 0.16, y - r * 0.16, r * 0.42), "#ffffff")


class Boss:
    def __init__(self, name):
        self.path = f"Units/Bosses/{name}"
        self.bones, self.slots, self.animations = {}, {}, {}
        self.wheel_pictures = {}
        self.tilts = {}  # degrees that a bone is turned further than its pictures are drawn

    def bone(self, name, x, y, parent=None, angle=0):
        """angle: guns point along their own x axis, 180 to the left."""
        self.bones[name] = (x, y, parent, angle)

    def on_bone(self, bone, x, y):
        bx, by, _, angle = self.bones[bone]
        turn = math.radians(-angle)
        dx, dy = x - bx, by - y
        return near((dx * math.cos(turn) - dy * math.sin(turn), dx * math.sin(turn) + dy * math.cos(turn)))

    def part(self, slot, bone=None, **look):
        """Later ones lie nearer. look: members of the slot."""
        sheet = Part()
        self.slots[slot] = (sheet, bone or slot, look)
        return sheet

    def limb(self, name, hip, knee, foot, parent):
        """Two bones and the end that reaches."""
        self.bone(f"{name}-1", *hip, parent)
        self.bone(f"{name}-2", *knee, f"{name}-1")
        self.bone(f"{name}-end", *foot, f"{name}-2")

    def save(self, *wrecks):
        bones, slots = {}, {}
        for name, (x, y, parent, angle) in self.bones.items():
            at = self.on_bone(parent, x, y) if parent else near((x, -y))
            turn = angle - (self.bones[parent][3] if parent else 0) + self.tilts.get(name, 0)
            bones[name] = ({"parent": parent} if parent else {}) | {"at": at} | ({"angle": turn} if turn else {})
        for name, (sheet, bone, look) in self.slots.items():
            x, y, _, _ = sheet.save(f"{self.path}/{name}")
            angle = self.bones[bone][3]
            slots[name] = {"bone": bone, "at": self.on_bone(bone, x, y)} | ({"angle": -angle} if angle else {}) | look
        lines = ["// Written by tools/art: change the drawing or the movement there, and run it again.",
                 f'{{ "pictures": "{self.path}/", "mix": 0.15,']
        for key, members in {"bones": bones, "slots": slots}.items():
            lines.append(f'  "{key}": {{\n' + ",\n".join(f"    {json.dumps(n)}: {row(v)}" for n, v in members.items()) + "\n  },")
        moves = []
        for name, keys in self.animations.items():
            moves.append(f'    "{name}": {{\n' + ",\n".join(f"      {json.dumps(n)}: {json.dumps(v)}" for n, v in keys.items()) + "\n    }")
        lines.append('  "animations": {\n' + ",\n".join(moves) + "\n  }\n}\n")
        (ASSETS / f"{self.path}.skel.json").write_text("\n".join(lines))
        for i, (slot, side) in enumerate(wrecks):  # side: which half of it; 0 for all
            sheet = self.slots[slot][0]
            x0, y0, x1, y1 = join(*(shape for shape, _, _ in sheet.drawn)).bounds
            region = torn((x0 + x1) / 2, y0, y1, side) if side else box(x0 - 99, y0 - 99, x1 + 99, y1 + 99)
            burnt(sheet, region).save(f"{self.path}/wreck-{i + 1}")

    def preview(self, file):
        """All parts as they stand."""
        whole = Sheet()
        for sheet, _, _ in self.slots.values():
            shift = len(whole.gradients)
            whole.items += [item.replace("url(#g", f"url(#g{shift}_") for item in sheet.items]
            whole.gradients += [g.replace('id="g', f'id="g{shift}_') for g in sheet.gradients]
            whole.bounds += sheet.bounds
        whole.save(file)


def between(a, b, t):
    return a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t


def taper(a, b, wa, wb):
    """A limb that grows thinner."""
    return join(circle(*a, wa / 2), circle(*b, wb / 2)).convex_hull


def leg(boss, name, hip, knee, foot, widths, colors, parent="hull"):
    """A thigh with a round knee, and a shin that ends in a spike."""
    thigh, shin, toe = widths
    light, shade, joint, joint_shade = colors
    boss.limb(name, hip, knee, foot, parent)
    s = boss.part(f"{name}-shin", f"{name}-2")
    length = math.dist(knee, foot)
    ankle = between(knee, foot, 1 - 54 / length)
    s.plain(taper(between(knee, foot, 1 - 84 / length), foot, toe * 1.25, 5), joint, joint_shade, depth=4)
    s.slab(taper(knee, ankle, shin, toe), light, shade, depth=8)
    s.plain(taper(between(knee, foot, 1 - 76 / length), ankle, toe + 9, toe + 7), joint, joint_shade, depth=4)
    s = boss.part(f"{name}-thigh", f"{name}-1")
    s.slab(taper(hip, knee, thigh, thigh * 0.78), light, shade, depth=8)
    s.plain(circle(*knee, thigh * 0.52), joint, joint_shade, depth=5)
    s.fill(circle(*knee, thigh * 0.18), INK)


NEAR = (VIOLET, VIOLET_SHADE, BRASS, BRASS_SHADE)
FAR = (DEEP, DEEP_SHADE, "#8d6b43", "#5e4430")


# --- the crab ----------------------------------------------------------------------------------------------------------------------------

def claw(s, x, y, size, colors, jaw):
    """The hand, or with jaw only its moving finger. It opens to the left; x, y is the wrist."""
    light, shade, tip, tip_shade = colors

    def place(points):
        return [(x + px * size, y + py * size) for px, py in points]
    if jaw:
        s.slab(poly(place([(-42, -22), (-60, -62), (-112, -74), (-168, -34), (-150, -34), (-120, -44), (-106, -30), (-92, -38), (-80, -22), (-66, -28)]), 3), tip, tip_shade, depth=8)
        return
    s.slab(poly(place([(18, -30), (-30, -46), (-66, -24), (-84, 8), (-104, -4), (-118, 10), (-136, 2), (-176, -8), (-150, 42), (-92, 66), (-30, 54), (16, 28)]), 6), light, shade, depth=12)
    s.plain(poly(place([(-84, 8), (-104, -4), (-118, 10), (-136, 2), (-176, -8), (-150, 42), (-112, 58), (-96, 30)]), 3), tip, tip_shade, depth=9)
    s.plain(circle(*place([(-46, -18)])[0], 17 * size), tip, tip_shade, depth=4)
    s.plain(circle(x, y, 21 * size), DARK, DARK_SHADE, depth=5)


def crab():
    """A dome of plates on six legs, periscopes for eyes, a cannon on its back, and one claw like a steam hammer."""
    t = Boss("crab")
    t.bone("hull", 0, -160)
    t.bone("gun", 78, -352, "hull", 180)
    t.bone("barrel", 78, -352, "gun", 180)
    t.bone("muzzle", -88, -352, "barrel", 180)
    t.bone("eye-1", -158, -246, "hull")
    t.bone("eye-2", -106, -268, "hull")
    t.limb("far-arm", (-150, -190), (-232, -262), (-300, -220), "hull")
    t.bone("far-claw", -300, -220, "hull")
    t.bone("far-jaw", -332, -234, "far-claw")

    s = t.part("far-arm-lower", "far-arm-2")
    s.plain(taper((-232, -262), (-300, -220), 34, 26), FAR[0], FAR[1])
    s = t.part("far-arm-upper", "far-arm-1")
    s.plain(taper((-150, -190), (-232, -262), 40, 32), FAR[0], FAR[1])
    s.plain(circle(-232, -262, 21), FAR[2], FAR[3])
    claw(t.part("far-jaw"), -300, -220, 0.74, FAR, True)
    claw(t.part("far-claw"), -300, -220, 0.74, FAR, False)
    for i, (hip, knee, foot) in enumerate((((-60, -140), (-140, -206), (-146, -3)), ((10, -136), (74, -204), (62, -3)), ((90, -140), (168, -200), (152, -3)))):
        leg(t, f"far-leg-{i + 1}", hip, knee, foot, (34, 32, 18), FAR)

    for name, x, y in (("eye-2", -106, -268), ("eye-1", -158, -246)):
        s = t.part(name)
        s.plain(rect(x - 9, y - 34, 18, 44, 5), STEEL, STEEL_SHADE)
        s.slab(rounded(join(circle(x, y - 48, 25), rect(x - 36, y - 60, 30, 26, 6)), 3), VIOLET, VIOLET_SHADE, depth=7)
        s.lamp(x - 19, y - 47, 12)

    s = t.part("barrel")
    s.slab(poly([(78, -378), (-50, -374), (-50, -330), (78, -326)], 4), STEEL, STEEL_SHADE, depth=14, shine=False)
    for x in (-14, 28):
        s.plain(rect(x, -381, 17, 58, 5), BRASS, BRASS_SHADE, depth=11)
    s.slab(poly([(-38, -380), (-86, -392), (-86, -312), (-38, -324)], 6), BRASS, BRASS_SHADE, depth=14)
    s.fill(rect(-82, -381, 9, 58, 4), INK)
    s = t.part("mount", "hull")
    s.plain(poly([(30, -286), (48, -338), (112, -338), (138, -276)], 6), DARK, DARK_SHADE, depth=10)
    s.slab(circle(80, -350, 37), VIOLET, VIOLET_SHADE, depth=10)
    s.plain(circle(80, -350, 14), BRASS, BRASS_SHADE, outline=4)

    s = t.part("belly", "hull")
    s.plain(poly([(-176, -180), (186, -180), (150, -102), (90, -80), (-80, -80), (-140, -106)], 14), DARK, DARK_SHADE, depth=16)
    for x in (-84, -28, 28, 84):
        s.fill(rect(x, -138, 14, 46, 6), DARK_SHADE)
    s = t.part("shell", "hull")
    dome = blob([(-212, -168), (-196, -222), (-140, -272), (-50, -304), (50, -304), (142, -270), (204, -216), (220, -168), (150, -148), (0, -140), (-150, -148)])
    s.slab(dome, VIOLET, VIOLET_SHADE, depth=26)
    for x in (-88, 0, 100):  # seams between the plates
        s.fill(line(curve([(x, -310), (x - 16, -230), (x - 6, -170)]), 6).intersection(dome.buffer(-6)), VIOLET_SHADE)
    for x, y, r in ((-136, -226, 19), (-46, -258, 25), (50, -252, 25), (144, -224, 21)):  # knobs
        s.plain(circle(x, y, r), BRASS, BRASS_SHADE, depth=8)
        s.fill(circle(x - r * 0.3, y - r * 0.35, r * 0.24), lighter(BRASS, 0.7))
    rim = poly([(-226, -182), (-206, -196), (-60, -178), (60, -178), (212, -196), (234, -182), (214, -150), (60, -132), (-60, -132), (-206, -150)], 8)
    s.slab(rim, BRASS, BRASS_SHADE, depth=13)
    s.rivets([(-180, -168), (-130, -162), (-78, -157), (-26, -155), (26, -155), (78, -157), (130, -162), (186, -168)])

    for i, (hip, knee, foot) in enumerate((((-112, -134), (-214, -206), (-226, 0)), ((-14, -126), (-64, -206), (-66, 0)), ((116, -132), (206, -206), (216, 0)))):
        leg(t, f"leg-{i + 1}", hip, knee, foot, (46, 42, 24), NEAR)

    t.limb("arm", (-176, -156), (-286, -216), (-346, -112), "hull")
    t.bone("claw", -346, -112, "hull")
    t.bone("jaw", -400, -132, "claw")
    s = t.part("arm-lower", "arm-2")
    s.slab(taper((-286, -216), (-346, -112), 54, 44), STEEL, STEEL_SHADE, depth=10)
    s.plain(taper((-298, -194), (-326, -146), 66, 60), BRASS, BRASS_SHADE, depth=8)
    s = t.part("arm-upper", "arm-1")
    s.slab(taper((-176, -156), (-286, -216), 62, 50), VIOLET, VIOLET_SHADE, depth=11)
    s.plain(circle(-286, -216, 32), BRASS, BRASS_SHADE, depth=8)
    s.fill(circle(-286, -216, 11), INK)
    claw(t.part("jaw"), -346, -112, 1.3, NEAR, True)
    claw(t.part("claw"), -346, -112, 1.3, NEAR, False)

    t.animations = {
        "Idle": {
            "loop": True,
            "hull.y": [[0, 0], [0.8, -7], [1.6, 0]],
            "hull.angle": [[0, 0], [0.4, 0.6], [1.2, -0.6], [1.6, 0]],
            "eye-1.angle": [[0, -4], [0.7, 6], [1.6, -4]],
            "eye-2.angle": [[0, 5], [0.9, -5], [1.6, 5]],
            "claw.at": [[0, 0, 0], [0.9, 4, 12], [1.6, 0, 0]],
            "jaw.angle": [[0, 0], [0.5, 0], [0.6, -14], [0.7, 0], [0.8, -14], [0.9, 0], [1.6, 0]],
            "far-claw.at": [[0, 0, 0], [0.6, -6, 12], [1.6, 0, 0]],
            "far-jaw.angle": [[0, -10], [0.8, 0], [1.6, -10]]},
        "Intro": {  # it rises, and its claws clap
            "hull.y": [[0, -62], [0.4, -62], [0.9, 26, "OutBack"], [2.2, 26], [2.6, 0]],
            "hull.angle": [[0, 0], [0.9, -7], [2.2, -7], [2.6, 0]],
            "eye-1.at": [[0, 0, -44], [0.9, 0, -44], [1.15, 0, 8, "OutBack"], [2.6, 0, 0]],
            "eye-2.at": [[0, 0, -44], [1, 0, -44], [1.25, 0, 8, "OutBack"], [2.6, 0, 0]],
            "claw.at": [[0, 60, -10], [0.5, 60, -10], [1, 40, 190, "OutBack"], [2.2, 40, 190], [2.6, 0, 0]],
            "claw.angle": [[0, 0], [1, -38], [2.2, -38], [2.6, 0]],
            "far-claw.at": [[0, 40, -60], [0.5, 40, -60], [1, 20, 110, "OutBack"], [2.2, 20, 110], [2.6, 0, 0]],
            "jaw.angle": [[0, 0], [1, -34], [1.2, -34], [1.28, 10], [1.5, -34], [1.58, 10], [1.8, -34], [1.88, 10], [2.6, 0]],
            "far-jaw.angle": [[0, 0], [1, -30], [1.3, -30], [1.38, 8], [1.6, -30], [1.68, 8], [2.6, 0]],
            "events": [[0.45, "stomp"], [1.26, "snap"], [1.56, "snap"], [1.86, "snap"]]},
        "Shoot": {
            "mix": 0,
            "barrel.x": [[0, 0], [0.04, 0], [0.1, -34, "OutQuad"], [0.5, 0]],
            "hull.angle": [[0, 0], [0.04, 0], [0.12, -2.5, "OutQuad"], [0.5, 0]],
            "events": [[0.04, "shoot"]]},
        "Pinch": {  # it draws the claw back, wide open, and lunges
            "hull.x": [[0, 0], [0.5, 46, "OutQuad"], [0.95, 52], [1.08, -120, "OutQuad"], [1.35, -120], [1.7, 0]],
            "hull.y": [[0, 0], [0.5, -22], [0.95, -26], [1.08, 4], [1.7, 0]],
            "hull.angle": [[0, 0], [0.5, -4], [0.95, -4], [1.08, 4], [1.35, 3], [1.7, 0]],
            "claw.at": [[0, 0, 0], [0.5, 66, 46, "OutQuad"], [0.95, 72, 46], [1.08, -66, 10, "OutQuad"], [1.35, -66, 10], [1.7, 0, 0]],
            "jaw.angle": [[0, 0], [0.5, -44, "OutBack"], [0.6, -38], [0.7, -46], [0.8, -38], [0.95, -46], [1.06, -46], [1.12, 14], [1.35, 12], [1.7, 0]],
            "far-claw.at": [[0, 0, 0], [0.5, 30, 30], [0.95, 30, 30], [1.08, 0, 0], [1.7, 0, 0]],
            "events": [[0.1, "open"], [1.1, "shoot"], [1.1, "snap"]]},
        "Slam": {  # the claw goes up like a hammer
            "hull.x": [[0, 0], [0.6, 40, "OutQuad"], [1.05, 44], [1.18, -104, "InQuad"], [1.6, -104], [2.1, 0]],
            "hull.y": [[0, 0], [0.6, 26], [1.05, 30], [1.18, -30, "InQuad"], [1.3, -16], [2.1, 0]],
            "hull.angle": [[0, 0], [0.6, -9], [1.05, -10], [1.18, 5, "InQuad"], [2.1, 0]],
            "claw.at": [[0, 0, 0], [0.6, 120, 252, "OutBack"], [0.75, 116, 246], [0.9, 120, 254], [1.05, 116, 248], [1.18, -58, 44, "InQuad"], [1.6, -58, 44], [2.1, 0, 0]],
            "claw.angle": [[0, 0], [0.6, -58], [1.05, -60], [1.18, 6, "InQuad"], [1.6, 6], [2.1, 0]],
            "jaw.angle": [[0, 0], [0.5, 14], [1.6, 14], [2.1, 0]],
            "events": [[0.1, "hiss"], [1.18, "shoot"], [1.18, "stomp"]]},
    }
    return t


# --- the strider -------------------------------------------------------------------------------------------------------------------------

def strider():
    """A pod high up on four thin legs, with one huge eye that burns, and a small turret below."""
    t = Boss("strider")
    t.bone("hull", 0, -380)
    t.bone("gun", -92, -352, "hull", 180)
    t.bone("barrel", -92, -352, "gun", 180)
    t.tilts["barrel"] = 12  # bosses aim above a tank, so that shells fall on it; light doesn't fall
    t.bone("muzzle", -206, -352, "barrel", 180)
    t.bone("laser", 44, -290, "hull")
    t.bone("crest", 96, -430, "hull")

    for i, (hip, knee, foot) in enumerate((((-20, -392), (-118, -520), (-120, -3)), ((80, -392), (186, -512), (176, -3)))):
        leg(t, f"far-leg-{i + 1}", hip, knee, foot, (30, 26, 18), FAR)

    s = t.part("crest")
    for i, (x, y, size) in enumerate(((60, -420, 62), (104, -414, 84), (146, -398, 66))):
        s.plain(poly([(x - 20, y), (x + 22, y - size), (x + 34, y - size - 4), (x + 24, y + 6)], 3), BRASS, BRASS_SHADE, depth=7)

    s = t.part("orb", "laser")
    s.plain(rect(30, -318, 28, 34, 5), STEEL, STEEL_SHADE)
    s.slab(circle(44, -276, 31), BRASS, BRASS_SHADE, depth=9)
    s.lamp(42, -272, 17)

    s = t.part("pod", "hull")
    s.plain(poly([(-120, -330), (150, -350), (90, -304), (-60, -296)], 10), DARK, DARK_SHADE, depth=10)
    body = blob([(-176, -372), (-130, -436), (-30, -462), (90, -446), (190, -410), (232, -368), (150, -336), (20, -322), (-110, -322)])
    s.slab(body, VIOLET, VIOLET_SHADE, depth=24)
    for x in (0, 74, 142):
        s.fill(line(curve([(x, -470), (x + 16, -396), (x - 4, -310)]), 6).intersection(body.buffer(-6)), VIOLET_SHADE)
    for x in (24, 96):
        s.fill(rect(x, -420, 34, 10, 5), VIOLET_SHADE)
        s.fill(rect(x, -402, 34, 10, 5), VIOLET_SHADE)
    s.plain(poly([(-112, -330), (166, -350), (196, -374), (214, -358), (150, -328), (20, -312), (-100, -314)], 6), BRASS, BRASS_SHADE, depth=8)

    for i, (hip, knee, foot) in enumerate((((-56, -376), (-176, -540), (-196, 0)), ((124, -376), (262, -520), (262, 0)))):
        leg(t, f"leg-{i + 1}", hip, knee, foot, (40, 34, 24), NEAR)

    s = t.part("lens", "barrel")
    s.plain(poly([(-70, -410), (-140, -404), (-140, -300), (-70, -294)], 8), STEEL, STEEL_SHADE, depth=16)
    s.slab(rect(-166, -414, 36, 124, 9), BRASS, BRASS_SHADE, depth=16)
    s.plain(poly([(-162, -398), (-206, -386), (-206, -318), (-162, -306)], 6), DARK, DARK_SHADE, depth=12)
    s.plain(rect(-212, -390, 16, 76, 6), BRASS, BRASS_SHADE, depth=10)
    s.slab(circle(-78, -352, 40), BRASS, BRASS_SHADE, depth=11)
    s.lamp(-78, -352, 23)

    t.animations = {
        "Idle": {
            "loop": True,
            "hull.y": [[0, 0], [1, -12], [2, 0]],
            "hull.angle": [[0, 0], [0.5, 0.8], [1.5, -0.8], [2, 0]],
            "crest.angle": [[0, -3], [1, 4], [2, -3]]},
        "Intro": {  # it looks down, then rises to its full height
            "hull.y": [[0, 0], [0.4, -52], [0.8, -52], [1.5, 62, "OutBack"], [2.2, 56], [2.6, 0]],
            "hull.angle": [[0, 0], [0.4, 13], [0.8, 13], [1.5, -12, "OutBack"], [2.2, -11], [2.6, 0]],
            "crest.angle": [[0, -50], [1.4, -50], [1.8, 12, "OutBack"], [2.6, -3]],
            "crest.scale": [[0, 0.5], [1.4, 0.5], [1.8, 1.15, "OutBack"], [2.6, 1]],
            "events": [[0.6, "hiss"], [1.5, "stomp"]]},
        "Laser": {
            "hull.y": [[0, 0], [0.6, -26], [2.2, -26], [2.6, 0]],
            "hull.angle": [[0, 0], [0.6, 3], [2.2, -3], [2.6, 0]],
            "laser.scale": [[0, 1], [0.5, 1.3], [0.9, 1.15], [2.3, 1.15], [2.6, 1]],
            "events": [[0.05, "shoot"]]},
        "Kameha": {  # it leans back and gathers light, then the burning beam pushes it
            "hull.x": [[0, 0], [1.3, 44], [1.5, 44], [1.6, 78, "OutQuad"], [3.1, 66], [3.7, 0]],
            "hull.y": [[0, 0], [1.3, -34], [1.5, -34], [1.6, -16, "OutQuad"], [1.8, -24], [2, -16], [2.2, -24], [2.4, -16], [2.6, -24], [2.8, -16], [3.1, -22], [3.7, 0]],
            "crest.angle": [[0, -3], [1.3, 22], [3.1, 26], [3.7, -3]],
            "crest.scale": [[0, 1], [1.4, 1.3], [3.1, 1.3], [3.7, 1]],
            "gun.scale": [[0, 1], [1.4, 1.12], [1.55, 0.94], [1.7, 1.06], [3.1, 1.06], [3.7, 1]],
            "events": [[0.05, "shoot"], [0.06, "charge"]]},
        "Stomp": {  # it rises, and comes down with all its weight
            "hull.y": [[0, 0], [0.9, 76, "OutQuad"], [1.05, 80], [1.2, -84, "InQuad"], [1.5, -60], [2.2, 0]],
            "hull.angle": [[0, 0], [0.9, -9], [1.05, -9], [1.2, 6, "InQuad"], [2.2, 0]],
            "crest.angle": [[0, -3], [0.9, 16], [1.2, -30], [1.6, 8], [2.2, -3]],
            "events": [[0.05, "shoot"], [0.1, "hiss"], [1.2, "stomp"]]},
    }
    return t


# --- the scorpion ------------------------------------------------------------------------------------------------------------------------

def scorpion():
    """First a long tank with folded claws and a gun on a bent arm. The legs lie folded behind its hull; the arm is a tail."""
    t = Boss("scorpion")
    t.bone("hull", 0, -100)
    t.limb("tail", (166, -166), (226, -292), (22, -262), "hull")
    t.bone("gun", 22, -262, "hull", 180)
    t.bone("barrel", 22, -262, "gun", 180)
    t.tilts["barrel"] = 7
    t.bone("muzzle", -178, -262, "barrel", 180)
    t.limb("far-arm", (-130, -150), (-196, -196), (-218, -120), "hull")
    t.bone("far-claw", -218, -120, "hull", 0)
    t.bone("far-jaw", -244, -134, "far-claw")

    s = t.part("far-arm-lower", "far-arm-2")
    s.plain(taper((-196, -196), (-218, -120), 34, 28), FAR[0], FAR[1])
    s = t.part("far-arm-upper", "far-arm-1")
    s.plain(taper((-130, -150), (-196, -196), 40, 34), FAR[0], FAR[1])
    s.plain(circle(-196, -196, 20), FAR[2], FAR[3])
    claw(t.part("far-jaw"), -218, -120, 0.8, FAR, True)
    claw(t.part("far-claw"), -218, -120, 0.8, FAR, False)
    # Folded: a knee on the right makes a leg that steps to the left.
    for prefix, widths, colors in (("far-leg", (32, 30, 17), FAR), ("leg", (40, 36, 21), NEAR)):
        near_side = prefix == "leg"
        for i, (x, way) in enumerate(((-96, 1), (-20, 1), (60, -1), (120, -1))):
            if near_side or i != 3:
                x += 0 if near_side else 30
                leg(t, f"{prefix}-{i + 1}", (x, -126), (x + 112 * way, -112), (x - 40 * way, -142), widths, colors)

    s = t.part("belly", "hull")
    s.plain(poly([(-190, -120), (190, -120), (168, -34), (-168, -34)], 12), DARK, DARK_SHADE, depth=16)

    s = t.part("body", "hull")
    deck = poly([(-222, -126), (-196, -168), (-120, -196), (60, -206), (168, -190), (226, -150), (222, -92), (-206, -92)], 10)
    s.slab(deck, VIOLET, VIOLET_SHADE, depth=20)
    for x in (-60, 26, 112):
        s.fill(line(curve([(x, -210), (x + 14, -150), (x, -88)]), 6).intersection(deck.buffer(-6)), VIOLET_SHADE)
    for x in (-20, 68):
        s.plain(poly([(x - 30, -196), (x, -222), (x + 34, -198), (x + 30, -180), (x - 30, -178)], 5), BRASS, BRASS_SHADE, depth=7)
    s.plain(poly([(-232, -118), (230, -118), (236, -94), (214, -74), (-212, -74), (-236, -94)], 6), BRASS, BRASS_SHADE, depth=11)
    s.rivets([(x, -97) for x in (-180, -120, -60, 0, 60, 120, 180)])
    for x, y, r in ((-176, -146, 13), (-140, -162, 15), (-102, -172, 11)):
        s.lamp(x, y, r)

    for name, radius, spokes, teeth in (("road-wheel", 34, 5, 0), ("end-wheel", 40, 6, 14)):
        Unit.wheel(t, name, radius, VIOLET, VIOLET_SHADE, spokes, DARK, teeth, BRASS)
        t.wheel_pictures[name].save(f"{t.path}/{name}", t.wheel_pictures[name].area)

    t.limb("arm", (-150, -128), (-236, -190), (-262, -92), "hull")
    t.bone("claw", -262, -92, "hull")
    t.bone("jaw", -304, -110, "claw")
    s = t.part("arm-lower", "arm-2")
    s.slab(taper((-236, -190), (-262, -92), 48, 40), STEEL, STEEL_SHADE, depth=9)
    s = t.part("arm-upper", "arm-1")
    s.slab(taper((-150, -128), (-236, -190), 56, 46), VIOLET, VIOLET_SHADE, depth=10)
    s.plain(circle(-236, -190, 28), BRASS, BRASS_SHADE, depth=8)
    s.fill(circle(-236, -190, 10), INK)
    claw(t.part("jaw"), -262, -92, 1.05, NEAR, True)
    claw(t.part("claw"), -262, -92, 1.05, NEAR, False)

    s = t.part("tail-upper", "tail-2")
    a, b = (226, -292), (22, -262)
    s.slab(taper(a, b, 56, 40), VIOLET, VIOLET_SHADE, depth=11)
    for k, size in ((0.22, 68), (0.5, 62), (0.78, 56)):
        s.plain(taper(between(a, b, k - 0.07), between(a, b, k + 0.07), size, size - 4), BRASS, BRASS_SHADE, depth=9)
    s = t.part("tail-lower", "tail-1")
    a, b = (166, -166), (226, -292)
    s.slab(taper(a, b, 76, 62), VIOLET, VIOLET_SHADE, depth=13)
    s.plain(taper(between(a, b, 0.4), between(a, b, 0.62), 86, 80), BRASS, BRASS_SHADE, depth=11)
    s.slab(circle(*b, 38), BRASS, BRASS_SHADE, depth=10)
    s.fill(circle(*b, 13), INK)

    s = t.part("barrel")
    s.plain(rect(-118, -284, 110, 44, 5), STEEL, STEEL_SHADE, depth=13)
    s.plain(rect(-92, -291, 17, 58, 5), BRASS, BRASS_SHADE, depth=11)
    s.slab(poly([(-112, -290), (-150, -284), (-182, -266), (-182, -258), (-150, -240), (-112, -234)], 4), BRASS, BRASS_SHADE, depth=11)
    s = t.part("sting", "gun")
    s.slab(blob([(-50, -262), (-34, -306), (14, -316), (60, -296), (70, -262), (50, -226), (4, -212), (-36, -224)]), VIOLET, VIOLET_SHADE, depth=15)
    s.lamp(6, -264, 21)

    high, rear, claws, far = 82, [-32, 168], [-46, 6], [-30, 14]  # how it stands on its legs: hull, gun and claws

    def off(place, x, y):
        return [place[0] + x, place[1] + y]
    t.animations = {
        "Idle": {
            "loop": True,
            "hull.y": [[0, 0], [0.1, 1.5], [0.2, 0], [0.3, 1.5], [0.4, 0], [0.5, 1.5], [0.6, 0], [0.7, 1.5], [0.8, 0]],
            "gun.at": [[0, 0, 0], [0.4, 0, 4], [0.8, 0, 0]]},
        "Intro": {  # the gun unfolds
            "gun.at": [[0, 56, -34], [0.6, 56, -34], [1.3, -10, 26, "OutBack"], [1.8, 0, 0]],
            "claw.at": [[0, 0, 0], [0.8, 0, 0], [1.1, -24, 40, "OutQuad"], [1.5, 0, 0, "InQuad"]],
            "jaw.angle": [[0, 0], [0.9, 0], [1.1, -32], [1.3, 0]],
            "events": [[0.5, "hiss"], [1.3, "snap"]]},
        "Shoot": {
            "mix": 0.05,
            "barrel.x": [[0, 0], [0.06, 0], [0.12, -44, "OutQuad"], [0.55, 0]],
            "gun.at": [[0, 0, 0], [0.06, 0, 0], [0.14, 24, 6, "OutQuad"], [0.6, 0, 0]],
            "hull.angle": [[0, 0], [0.06, 0], [0.14, -2.5, "OutQuad"], [0.3, 0.6], [0.6, 0]],
            "events": [[0.06, "shoot"]]},
        "Transform": {  # legs come out during the first 2 s; it stands up, rears its tail, claps its claws and threatens
            "hull.x": [[0, 0], [0.1, 4], [0.2, -4], [0.3, 4], [0.4, -4], [0.5, 4], [0.6, -4], [0.8, 0]],
            "hull.y": [[0, 0], [0.5, -8], [2, -8], [2.9, high + 22, "OutBack"], [3.3, high], [5.6, high], [5.9, high - 24], [6.2, high + 30, "OutQuad"], [6.9, high + 26], [7.4, high]],
            "hull.angle": [[0, 0], [2, 0], [2.6, 5], [3.3, 0], [5.6, 0], [5.9, 3], [6.2, -11, "OutQuad"], [6.9, -10], [7.4, 0]],
            "gun.at": [[0, 0, 0], [0.5, 30, -20], [3.3, 30, -20], [3.9, 60, 120], [4.4, *off(rear, 0, 8), "OutBack"], [5.7, *rear], [6.2, *off(rear, 60, 14)], [6.9, *off(rear, 56, 14)], [7.4, *rear]],
            "claw.at": [[0, 0, 0], [4.3, 0, 0], [4.7, *off(claws, 10, 80), "OutBack"], [5.6, *claws], [5.9, *claws], [6.2, *off(claws, 20, 110), "OutQuad"], [6.9, *off(claws, 20, 106)], [7.4, *claws]],
            "far-claw.at": [[0, 0, 0], [4.4, 0, 0], [4.8, *off(far, 0, 70), "OutBack"], [5.9, *far], [6.2, *off(far, 10, 90)], [6.9, *off(far, 10, 86)], [7.4, *far]],
            "jaw.angle": [[0, 0], [4.5, 0], [4.7, -36], [4.9, 10], [5.1, -36], [5.3, 10], [5.9, 0], [6.2, -42], [6.9, -42], [7, 10], [7.4, 0]],
            "far-jaw.angle": [[0, 0], [4.6, 0], [4.8, -34], [5, 8], [5.2, -34], [5.4, 8], [6.2, -36], [6.9, -36], [7.4, 0]],
            "events": [[0.05, "hiss"], [1.95, "stomp"], [2.1, "hiss"], [3.4, "rear"], [4.88, "snap"], [5.28, "snap"], [6.15, "roar"], [6.98, "snap"]]},
        "Idle_Scorpion": {
            "loop": True,
            "hull.y": [[0, high], [0.7, high - 8], [1.4, high]],
            "hull.angle": [[0, 0], [0.35, 0.8], [1.05, -0.8], [1.4, 0]],
            "gun.at": [[0, *rear], [0.7, *off(rear, 14, -8)], [1.4, *rear]],
            "claw.at": [[0, *claws], [0.6, *off(claws, 6, 16)], [1.4, *claws]],
            "far-claw.at": [[0, *far], [0.8, *off(far, -6, 14)], [1.4, *far]],
            "jaw.angle": [[0, -8], [0.7, -22], [1.4, -8]],
            "far-jaw.angle": [[0, -20], [0.7, -6], [1.4, -20]]},
        "Laser": {  # light gathers on the raised tail
            "hull.y": [[0, high], [0.9, high - 18], [1.2, high - 18], [1.3, high - 4], [2.9, high - 4], [3.2, high]],
            "hull.angle": [[0, 0], [1, -3], [1.2, -3], [1.3, 2], [2.9, 2], [3.2, 0]],
            "gun.at": [[0, *rear], [0.9, *off(rear, 40, 8)], [1.2, *off(rear, 40, 8)], [1.3, *off(rear, -6, -14), "OutQuad"], [1.6, *off(rear, 0, -8)], [1.9, *off(rear, -6, -14)],
                       [2.2, *off(rear, 0, -8)], [2.5, *off(rear, -6, -14)], [2.9, *off(rear, 0, -10)], [3.2, *rear]],
            "claw.at": [[0, *claws], [1, *off(claws, 20, -10)], [2.9, *off(claws, 20, -10)], [3.2, *claws]],
            "far-claw.at": [[0, *far], [3.2, *far]],
            "jaw.angle": [[0, -8], [1, 6], [2.9, 6], [3.2, -8]],
            "events": [[0.05, "shoot"], [0.06, "charge"], [1.25, "burn"]]},
        "Sting": {  # it crouches, then stabs with its tail, and with a claw right after
            "hull.x": [[0, 0], [0.5, 50, "OutQuad"], [0.9, 56], [1.02, -84, "OutQuad"], [1.2, -70], [1.36, -104, "OutQuad"], [1.7, -104], [2.3, 0]],
            "hull.y": [[0, high], [0.5, high - 34], [0.9, high - 36], [1.02, high - 20], [1.7, high - 20], [2.3, high]],
            "hull.angle": [[0, 0], [0.5, -5], [0.9, -6], [1.02, 5], [1.7, 5], [2.3, 0]],
            "gun.at": [[0, *rear], [0.5, *off(rear, 96, 0), "OutQuad"], [0.9, *off(rear, 100, -4)], [1.02, -182, -100, "InQuad"], [1.3, -178, -96], [1.7, *off(rear, 30, 0)], [2.3, *rear]],
            "claw.at": [[0, *claws], [0.5, *off(claws, 60, 40)], [1.2, *off(claws, 66, 44)], [1.36, *off(claws, -34, -6), "OutQuad"], [1.7, *off(claws, -34, -6)], [2.3, *claws]],
            "far-claw.at": [[0, *far], [0.5, *off(far, 30, 30)], [1.7, *off(far, 30, 30)], [2.3, *far]],
            "jaw.angle": [[0, -8], [0.5, -44], [1.32, -44], [1.4, 12], [1.7, 10], [2.3, -8]],
            "events": [[0.1, "open"], [0.85, "shoot"], [1.02, "stomp"], [1.38, "snap"]]},
    }
    return t


ALL = {"crab": (crab, [("shell", -1), ("shell", 1), ("claw", 0), ("arm-upper", 0), ("barrel", 0), ("eye-1", 0), ("leg-1-shin", 0)]),
       "strider": (strider, [("pod", -1), ("pod", 1), ("lens", 0), ("crest", 0), ("leg-1-thigh", 0), ("leg-2-shin", -1), ("orb", 0)]),
       "scorpion": (scorpion, [("body", -1), ("body", 1), ("barrel", 0), ("tail-lower", 0), ("claw", 0), ("arm-upper", 0), ("leg-1-thigh", 0)])}

def beams():
    """To be repeated along a line: a white core, a coloured rim."""
    for name, rim, glow in (("beam-pink", "#ff4fc8", "#c43aff"), ("beam-blue", "#3fd0ff", "#2a7cff")):
        s = Sheet()
        s.fill(rect(0, 0, 128, 64), s.linear(0, 0, 0, 64, [(0, glow, 0), (0.2, glow, 0.5), (0.3, rim, 1), (0.4, "#ffffff", 1), (0.6, "#ffffff", 1), (0.7, rim, 1), (0.8, glow, 0.5), (1, glow, 0)]))
        for x, y, w in ((8, 22, 34), (60, 39, 40), (92, 19, 26), (20, 43, 22)):
            s.fill(rect(x, y, w, 3, 1.5), rim, 0.8)
        s.save(f"Shots/{name}", (0, 0, 128, 64))
    s = Sheet()  # the arc of a blade
    for r, hole, color, opacity in ((120, 36, "#8fdcff", 0.35), (114, 32, "#c8f0ff", 0.8), (108, 26, "#ffffff", 1)):
        s.fill(circle(128, 128, r).difference(circle(128 - hole, 128, r)), color, opacity)
    s.save("Shots/slash", (0, 0, 256, 256))


if __name__ == "__main__":
    import sys
    beams()
    for name, (draw, wrecks) in ALL.items():
        boss = draw()
        boss.save(*wrecks)
        if len(sys.argv) > 1:
            boss.preview(f"{sys.argv[1]}/{name}")
