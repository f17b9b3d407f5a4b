"""All that flies: assets/Units/Air, the obstacles that float, the crate and the warning sign. Drawn facing left around their middle; the friendly
bomber flies to the right. For each, `rig.skel.json` says where its bones and pictures are; the skeleton beside the folder holds the movements."""
from units_bosses_titans import Boss
from units_rig import *

CREAM_BODY, LEAF = (CREAM, CREAM_SHADE), (GREEN, GREEN_SHADE)
ENEMY, METAL, COAL = (RUST, RUST_SHADE), (STEEL, STEEL_SHADE), (DARK, DARK_SHADE)


class Flyer(Boss):
    def __init__(self, name, bones, facing=-1):
        side = -facing
        placed = {bone: (parent, x * side, y, *turn) for bone, (parent, x, y, *turn) in bones.items()}
        super().__init__(name, [], {"body": ("tank", 0, 0), **placed}, track=None)
        self.path, self.facing = f"Units/Air/{name}", side


def slit(s, points):
    s.plain(poly(points, 3), FIRE, FIRE_SHADE, depth=4, outline=4)


def propeller(t, slot, x, y, r, color):
    """Seen from the side: two blades in their blur, and a cap."""
    s = t.part(slot)
    s.fill(s.face(oval(x, y, 9, r)), "#ffffff", 0.35)
    s.plain(join(oval(x, y - r / 2, 6, r / 2), oval(x, y + r / 2, 6, r / 2)), "#e9edf4", STEEL, depth=3, outline=4)
    return lambda: t.part(slot + "-cap", "body").slab(blob([(x - 17, y), (x - 2, y - 15), (x + 12, y - 14), (x + 12, y + 14), (x - 2, y + 15)]), *color, depth=6)


def raider():
    """A jet with the jaw of a shark, swept fins and a burning tail."""
    t = Flyer("raider", {"flame": ("body", 138, -6)})
    s = t.part("flame")
    for inset, color in ((0, "#ff7a2a"), (5, "#ffb83a"), (10, "#fff3c4")):
        s.fill(blob([(136, -25), (166, -22), (214, -6), (166, 10), (136, 12)]).buffer(-inset), color)
    s = t.part("far-wing", "body")
    s.slab(poly([(-4, -26), (48, -82), (78, -82), (62, -22)], 5), *COAL, depth=6, shine=False)
    s = t.part("hull", "body")
    s.plain(rect(104, -32, 40, 50, 8), *COAL, depth=9)
    s.slab(poly([(60, -34), (108, -104), (142, -110), (132, -24)], 7), *ENEMY, depth=9)
    s.paint(poly([(93, -72), (101, -84), (136, -88), (135, -74)], 1), "#ffd27a")
    s.slab(blob([(-168, -2), (-128, -30), (-50, -46), (50, -40), (124, -26), (128, 8), (60, 28), (-40, 38), (-104, 34), (-96, 16)]), *ENEMY, depth=13)
    s.paint(blob([(-92, 20), (-20, 12), (70, 10), (116, 4), (60, 23), (-40, 32), (-96, 29)]), "#f0d9c0")
    mouth = poly([(-160, 2), (-122, 4), (-74, -4), (-56, 4), (-82, 24), (-104, 32), (-112, 16)], 2)
    s.paint(mouth, INK)
    for x, y, way in ((-142, 3, 1), (-125, 3, 1), (-108, 2, 1), (-91, 0, 1), (-74, -2, 1), (-101, 29, -1), (-86, 23, -1), (-71, 15, -1)):
        s.paint(poly([(x - 8, y), (x + 8, y), (x, y + 14 * way)], 1), "#fffbe6")
    slit(s, [(-104, -30), (-62, -38), (-56, -22), (-88, -17)])
    s.rivets([(10, -28), (28, -27), (46, -25)], RUST_SHADE)
    s = t.part("wing", "body")
    s.slab(poly([(-34, 6), (26, 2), (112, 42), (104, 56), (60, 54)], 6), *METAL, depth=8)
    s.plain(poly([(64, 24), (112, 42), (104, 56), (76, 55)], 4), *ENEMY, depth=6)
    t.save()
    t.wreck(("hull", -1), ("hull", 1), ("wing", 1), ("far-wing", 1), ("hull", 1))


def bomber(name, body, trim, belly, friendly):
    """A fat machine with a glass nose, propellers at its wing and an open bay full of bombs."""
    t = Flyer(name, {"prop": ("body", -106, 4), "far-prop": ("body", -78, -32)}, facing=1 if friendly else -1)
    cap = propeller(t, "far-prop", -78, -32, 42, trim)
    t.part("far-wing", "body").slab(poly([(-70, -50), (8, -50), (70, -78), (92, -78), (60, -22), (-70, -18)], 8), *COAL, depth=6, shine=False)
    s = t.part("hull", "body")
    s.slab(poly([(140, -36), (176, -124), (222, -132), (226, -16), (160, -8)], 10), *trim, depth=10)
    s.slab(blob([(-206, 12), (-186, -34), (-120, -60), (40, -58), (170, -40), (232, -28), (236, -10), (150, 34), (60, 58), (-110, 62), (-180, 46)]), *body, depth=17)
    s.paint(poly([(108, -48), (134, -45), (128, 40), (102, 47)], 1), trim[0])
    s.plain(rect(-66, 40, 138, 26, 7), *COAL, depth=5)
    for x in (-44, -12, 20, 52):
        s.plain(join(rect(x - 9, 48, 18, 16, 2), circle(x, 64, 9)), *belly, depth=4, outline=4)
    if friendly:
        s.plain(blob([(-200, 8), (-180, -30), (-136, -49), (-116, -22), (-130, 12)]), GLASS, GLASS_SHADE, depth=8)
        s.paint(line([(-164, -38), (-158, 10)], 5), INK)
        s.plain(circle(166, -8, 21), "#ffffff", "#dfe5ee", depth=5, outline=4)
        s.paint(star(166, -8, 16, 7), GREEN_SHADE)
    else:
        s.slab(poly([(-208, 2), (-188, -34), (-134, -54), (-112, -28), (-122, 14), (-196, 22)], 8), *METAL, depth=10)
        slit(s, [(-192, -20), (-134, -38), (-126, -22), (-184, -2)])
        for x in (-186, -166, -146):
            s.paint(poly([(x, 26), (x + 17, 26), (x + 8, 42)], 1), "#fffbe6")
    cap = propeller(t, "prop", -106, 4, 54, trim)
    s = t.part("wing", "body")
    s.slab(poly([(-60, -14), (60, -14), (120, 8), (116, 22), (-50, 24)], 8), *trim, depth=9)
    s.slab(rect(-98, -18, 108, 44, 16), *METAL, depth=11)
    s.paint(rect(-70, -8, 8, 24, 3), STEEL_SHADE)
    s.paint(rect(-54, -8, 8, 24, 3), STEEL_SHADE)
    cap()
    t.save()
    if not friendly:
        t.wreck(("hull", -1), ("hull", 1), ("wing", -1), ("far-wing", 1), ("hull", 1))


def wasp():
    """Hangs under two ring fans; one big eye, a sting for a tail, and a gun of many barrels below."""
    t = Flyer("wasp", {"fan": ("body", -92, -54), "fan-2": ("body", 84, -54), "gun": ("body", -12, 46, 200), "barrel": ("gun", -46, 58), "muzzle": ("barrel", -76, 69)})
    s = t.part("hull", "body")
    s.plain(line([(-92, -44), (-8, -14), (84, -44)], 17), *METAL, depth=5)
    s.slab(blob([(20, -18), (78, -20), (128, 2), (150, 44), (154, 62), (134, 50), (98, 34), (40, 34)]), *COAL, depth=9, shine=False)
    for x, y in ((60, 6), (92, 14), (120, 30)):
        s.paint(turned(rect(x - 6, y - 20, 12, 38, 5), -24, x, y), "#ffb83a")
    s.slab(blob([(-104, 6), (-80, -32), (-20, -46), (44, -30), (56, 10), (20, 44), (-50, 48), (-92, 32)]), *ENEMY, depth=15)
    s.plain(blob([(-100, 6), (-80, -24), (-42, -27), (-34, 2), (-56, 24), (-90, 24)]), FIRE, FIRE_SHADE, depth=8)
    s.paint(oval(-74, -4, 9, 12), "#fffbe6")
    s.plain(poly([(-100, -26), (-28, -42), (-26, -26), (-92, -8)], 4), *METAL, depth=6)
    s.rivets([(2, -22), (20, -18), (34, -8)], RUST_SHADE)
    s = t.part("barrel", "barrel")
    lean = lambda shape: turned(shape, -20, -12, 46)
    for y in (38, 46, 54):
        s.plain(lean(rect(-76, y - 4, 62, 8, 2)), *METAL, depth=3, outline=4)
    s.plain(lean(rect(-72, 33, 10, 26, 3)), *COAL, depth=4, outline=4)
    t.part("mount", "body").plain(circle(-12, 46, 17), *COAL, depth=6)
    for slot, x in (("fan", -92), ("fan-2", 84)):
        s = t.part(slot)
        s.paint(oval(x, -62, 50, 7), "#e9edf4")
        s.paint(join(oval(x - 26, -62, 22, 4), oval(x + 26, -62, 22, 4)), STEEL_SHADE)
        s = t.part(slot + "-ring", "body")
        ring = rect(x - 60, -66, 120, 24, 11)
        s.slab(ring, *ENEMY, depth=8)
        s.plain(rect(x - 9, -78, 18, 40, 6), *METAL, depth=5)
    t.save()
    t.wreck(("hull", -1), ("hull", 1), ("fan-ring", -1), ("fan-2-ring", 1))


def zeppelin():
    """An armoured balloon with a grin, fins, a gun deck below and a propeller behind."""
    t = Flyer("zeppelin", {"prop": ("body", 206, 2), "gun": ("body", -44, 104, 190), "barrel": ("gun", -84, 111), "muzzle": ("barrel", -122, 118)})
    s = t.part("prop")
    s.fill(oval(206, 2, 10, 56), "#ffffff", 0.35)
    s.plain(join(oval(206, -26, 8, 28), oval(206, 30, 8, 28)), "#e9edf4", STEEL, depth=3, outline=4)
    s = t.part("hull", "body")
    s.plain(poly([(104, -40), (150, -116), (200, -116), (188, -18)], 8), *ENEMY, depth=9)
    s.plain(poly([(104, 40), (160, 98), (204, 92), (188, 18)], 8), *ENEMY, depth=9)
    s.plain(rect(166, -13, 40, 30, 8), *COAL, depth=8)
    balloon = blob([(-196, 4), (-160, -60), (-70, -92), (40, -88), (134, -54), (184, 2), (134, 56), (40, 84), (-70, 88), (-160, 62)])
    s.slab(balloon, *METAL, depth=24)
    for x, bow in ((-84, 12), (24, 0), (112, -10)):
        s.fill(poly(curve([(x, -110), (x - bow, 0), (x, 110)]) + curve([(x + 26, 110), (x + 26 - bow, 0), (x + 26, -110)])).intersection(balloon.buffer(-2.5)), RUST)
    s.fill(balloon.difference(moved(balloon, -14, -24)).buffer(-2), RUST_SHADE, 0.4)
    s.edge(balloon)
    slit(s, [(-172, -28), (-112, -46), (-104, -24), (-162, -6)])
    s.paint(poly([(-186, 22), (-100, 14), (-108, 40), (-158, 50)], 4), INK)
    for x, y in ((-170, 22), (-150, 20), (-130, 18), (-112, 16)):
        s.paint(poly([(x - 8, y), (x + 9, y - 1), (x + 1, y + 15)], 1), "#fffbe6")
    for x in (-136, -118):
        s.paint(poly([(x - 9, 46), (x + 8, 44), (x, 30)], 1), "#fffbe6")
    s = t.part("barrel", "barrel")
    lean = lambda shape: turned(shape, -10, -44, 104)
    s.slab(lean(rect(-116, 92, 76, 24, 5)), *COAL, depth=8, shine=False)
    s.plain(lean(rect(-126, 87, 22, 34, 6)), *METAL, depth=8)
    s = t.part("deck", "body")
    s.slab(poly([(-70, 76), (74, 76), (58, 122), (-50, 122)], 10), *ENEMY, depth=10)
    s.plain(circle(-44, 104, 21), *COAL, depth=7)
    for x in (0, 26, 50):
        s.plain(circle(x, 96, 8), FIRE, FIRE_SHADE, depth=3, outline=4)
    t.save()
    t.wreck(("hull", -1), ("hull", 1), ("deck", -1), ("deck", 1), ("hull", -1), ("barrel", 1))


def healer():
    """A friendly flying boat: round and cream, a green wing on top, and the crate below until it lets go."""
    t = Flyer("healer", {"prop": ("body", -72, -62)})
    s = t.part("hull", "body")
    s.slab(poly([(100, -20), (136, -86), (172, -90), (170, -8)], 12), *LEAF, depth=9)
    s.slab(blob([(-146, 0), (-118, -34), (-40, -44), (80, -30), (164, -22), (168, -4), (80, 30), (-40, 44), (-120, 34)]), *CREAM_BODY, depth=14)
    s.paint(blob([(-140, 14), (-40, 18), (80, 12), (150, -2), (78, 26), (-40, 39), (-116, 30)]), GREEN)
    s.plain(blob([(-132, -10), (-108, -34), (-66, -38), (-62, -12), (-90, -4)]), GLASS, GLASS_SHADE, depth=7)
    s.plain(circle(44, -6, 23), "#ffffff", "#dfe5ee", depth=5, outline=4)
    s.paint(join(rect(39, -20, 10, 28, 2), rect(30, -11, 28, 10, 2)), "#3fae4a")
    s = t.part("strut", "body")
    s.plain(line([(-20, -36), (-30, -66)], 10), *COAL, depth=3, outline=4)
    s.plain(line([(44, -32), (36, -66)], 10), *COAL, depth=3, outline=4)
    cap = propeller(t, "prop", -72, -62, 40, LEAF)
    s = t.part("wing", "body")
    s.slab(rect(-66, -82, 140, 28, 13), *LEAF, depth=9)
    s.paint(rect(20, -78, 12, 20, 2), CREAM)
    s.paint(rect(40, -78, 12, 20, 2), CREAM)
    cap()
    t.save()


def crate():
    s = Sheet()
    s.solid(rect(-42, -34, 84, 68, 9), "#ffffff", "#cfd8e2", depth=10)
    for x in (-42, 26):
        s.solid(rect(x, -34, 16, 68, 5), GREEN, GREEN_SHADE, depth=7, shine=False, outline=4)
    s.fill(join(rect(-7, -22, 14, 44, 3), rect(-22, -7, 44, 14, 3)), "#3fae4a")
    s.edge(rect(-42, -34, 84, 68, 9))
    s.save("Units/Air/crate", (-48, -40, 96, 80))

    s = Sheet()  # above it, until it has landed
    for x in (-62, -22, 22, 62):
        s.edge(line([(x, -44), (x * 0.4, 40)], 0.5), width=4)
    dome = blob([(-84, -42), (-66, -88), (0, -110), (66, -88), (84, -42), (42, -52), (0, -42), (-42, -52)])
    s.solid(dome, "#ffffff", "#cfd8e2", depth=10)
    for x0, x1 in ((-52, -18), (18, 52)):
        s.fill(poly([(x0 * 1.1, -30), (x0 * 0.3, -120), (x1 * 0.3, -120), (x1 * 1.1, -30)]).intersection(dome.buffer(-2)), GREEN)
    s.edge(dome)
    s.save("Units/Air/parachute")


def warning():
    s = Sheet()
    sign = poly([(0, -78), (86, 70), (-86, 70)], 16)
    s.solid(sign.buffer(5), "#ffffff", "#e6e9f0", depth=4, shine=False)
    s.solid(sign.buffer(-4), "#ffc93c", "#f0702c", depth=12, outline=0)
    plane = join(blob([(-52, 30), (-30, 18), (44, 20), (50, 30), (44, 38), (-30, 41)]), poly([(26, 26), (42, -4), (56, -4), (52, 28)], 2), poly([(-16, 26), (12, 54), (28, 54), (18, 26)], 2),
                 poly([(-14, 24), (6, 2), (18, 2), (14, 24)], 2))
    s.fill(plane, INK)
    s.save("Units/Air/warning")


def urchin():
    """A ball of spikes round a hot core. It turns."""
    s = Sheet()
    for i in range(8):
        s.solid(turned(poly([(-15, -50), (0, -100), (15, -50)], 2), 45 * i), "#dfe5ee", STEEL, depth=5, shine=False)
    s.solid(circle(0, 0, 62), RUST, RUST_SHADE, depth=0)
    for i in range(8):
        x, y = (47 * f(math.radians(45 * i + 22.5)) for f in (math.cos, math.sin))
        s.fill(circle(x, y, 5), RUST_SHADE)
    s.solid(circle(0, 0, 32), DARK, DARK_SHADE, depth=0, shine=False)
    for r, color in ((23, "#ff7a2a"), (16, "#ffc04a"), (8, "#ffffff")):
        s.fill(circle(0, 0, r), color)
    s.save("Units/Air/urchin", (-104, -104, 208, 208))
    for i, side in enumerate((-1, 1)):
        burnt(s, torn(0, -104, 104, side)).save(f"Units/Air/urchin/wreck-{i + 1}")


def minelayer():
    """A patched balloon that carries a kettle of mines."""
    s = Sheet()
    for x in (-34, 34):
        s.edge(line([(x, -20), (x * 0.8, 52)], 0.5), width=5)
    balloon = blob([(0, -132), (58, -112), (76, -62), (48, -14), (0, 4), (-48, -14), (-76, -62), (-58, -112)])
    s.solid(balloon, RUST, RUST_SHADE, depth=17)
    s.solid(poly([(14, -88), (46, -92), (50, -58), (18, -56)], 3), "#e0b183", "#a8744e", depth=5, shine=False, outline=4)
    s.solid(poly([(-58, -66), (-14, -52), (-18, -36), (-56, -46)], 3), FIRE, FIRE_SHADE, depth=4, shine=False, outline=4)
    s.solid(blob([(-46, 52), (46, 52), (50, 80), (26, 108), (-26, 108), (-50, 80)]), STEEL, STEEL_SHADE, depth=12)
    s.solid(rect(-54, 42, 108, 18, 7), DARK, DARK_SHADE, depth=6, shine=False)
    s.solid(rect(-19, 96, 38, 22, 5), DARK, DARK_SHADE, depth=7, shine=False)
    s.save("Units/Air/minelayer")
    for i, side in enumerate((-1, 1)):
        burnt(s, torn(0, -132, 108, side)).save(f"Units/Air/minelayer/wreck-{i + 1}")


def shots():
    s = Sheet()  # a bomb with fins; it flies to the right
    s.solid(poly([(-52, -23), (-24, -10), (-24, 10), (-52, 23), (-42, 0)], 2), RUST, RUST_SHADE, depth=5, shine=False)
    s.solid(blob([(-36, 0), (-18, -19), (18, -21), (46, 0), (18, 21), (-18, 19)]), DARK, DARK_SHADE, depth=9)
    s.fill(poly([(14, -18), (26, -17), (26, 17), (14, 18)]), "#ffc93c")
    s.save("Shots/air-bomb")
    s = Sheet()
    s.solid(poly([(-52, -23), (-24, -10), (-24, 10), (-52, 23), (-42, 0)], 2), CREAM, CREAM_SHADE, depth=5, shine=False)
    s.solid(blob([(-36, 0), (-18, -19), (18, -21), (46, 0), (18, 21), (-18, 19)]), GREEN, GREEN_SHADE, depth=9)
    s.fill(poly([(14, -18), (26, -17), (26, 17), (14, 18)]), "#ffffff")
    s.save("Shots/ally-bomb")

    s = Sheet()  # a mine that hangs in the air
    for i in range(8):
        s.solid(turned(rect(-6, -46, 12, 18, 4), 45 * i), STEEL, STEEL_SHADE, depth=3, shine=False, outline=4)
    s.solid(circle(0, 0, 33), "#f3f5fa", "#aab4c4", depth=12)
    s.solid(circle(0, 0, 13), "#ff5a3a", "#b02a24", depth=4, outline=4)
    s.save("Shots/air-mine")

    s = Sheet()  # the shield round a tank
    s.fill(circle(0, 0, 190), s.radial(0, 0, 190, [(0, "#8ae8ff", 0), (0.72, "#8ae8ff", 0.06), (0.93, "#8ae8ff", 0.42), (1, "#ffffff", 0.9)]))
    s.fill(circle(0, 0, 190).difference(circle(0, 0, 184)), "#ffffff", 0.95)
    s.fill(circle(0, 0, 172).difference(join(circle(10, 14, 174), rect(20, -200, 200, 400))), "#ffffff", 0.7)
    s.save("Shots/shield")


if __name__ == "__main__":
    for draw in (raider, wasp, zeppelin, healer, crate, warning, urchin, minelayer, shots):
        draw()
    bomber("bomber", METAL, ENEMY, (FIRE, FIRE_SHADE), False)
    bomber("air-strike", CREAM_BODY, LEAF, LEAF, True)
