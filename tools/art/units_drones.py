"""The eight drones that fly with a tank, and what tanks call: assets/Units/Drones. Drawn facing right, around 0, 0. They are the toys of
rewards_machines.py, taken apart so that they move, each with a gun below."""
import json

from rewards_machines import *

HERE = "Units/Drones"


class Figure:
    """Pictures on bones. The first bone is the body; a turning gun has its own, and its muzzle."""

    def __init__(self, name, muzzle):
        self.name = name
        self.bones = {"body": {}}
        self.slots, self.idle, self.shoot = {}, {}, {}
        self.bone("gun", *muzzle[:2])
        self.bones["muzzle"] = {"parent": "gun", "at": [muzzle[2], 0]}

    def bone(self, name, x, y):
        self.bones[name] = {"parent": "body", "at": [x, -y]}

    def part(self, name, bone="body", glow=False):
        """To be drawn on; kept in the order of the calls."""
        toy = Toy(Sheet(), OUTLINE)
        self.slots[name] = (toy, bone, glow)
        return toy

    def rotor(self, name, x, y, w):
        """Its blades seem to turn."""
        self.bone(name, x, y)
        rotor(self.part(name, name), x, y, w)
        turning = [[0, 1, 1], [0.05, 0.25, 1, "Linear"], [0.1, 1, 1, "Linear"]]
        self.always(f"{name}.scale", [[round(t + 0.1 * i, 2), *rest] for i in range(3) for t, *rest in turning[(1 if i else 0):]])

    def always(self, what, keys):
        """A movement of 0.3 s that goes on while it shoots; the idle bobbing takes four of them."""
        self.shoot[what] = keys
        self.idle[what] = keys + [[round(key[0] + 0.3 * i, 2), *key[1:]] for i in range(1, 4) for key in keys[1:]]

    def save(self):
        slots = {}
        for name, (toy, bone, glow) in self.slots.items():
            x, y, _, _ = toy.s.save(f"{HERE}/{self.name}/{name}")
            bx, by = self.bones[bone].get("at", (0, 0))
            slots[name] = {"bone": bone, "at": [round(x - bx, 1), round(-y - by, 1)]} | ({"glow": True} if glow else {})
        kick = {"gun.x": [[0, 0], [0.04, -9, "OutQuad"], [0.22, 0]], "body.x": [[0, 0], [0.05, -5, "OutQuad"], [0.3, 0]]}
        bob = {"body.y": [[0, 0], [0.3, 3], [0.6, 0], [0.9, -3], [1.2, 0]]}
        data = {"pictures": f"{HERE}/{self.name}/", "mix": 0, "bones": self.bones, "slots": slots,
                "animations": {"Idle": {"loop": True, **bob, **self.idle}, "Shoot": {**kick, **self.shoot, "events": [[0.02, "shoot"]]}}}
        lines = lambda record, pad: ",\n".join(f'{pad}"{key}": {json.dumps(value)}' for key, value in record.items())
        text = ",\n".join(f'  "{key}": ' + ("{\n" + lines(value, "    ") + "\n  }" if key in ("bones", "slots") else
                                            "{\n" + ",\n".join(f'    "{a}": {{\n{lines(keys, "      ")}\n    }}' for a, keys in value.items()) + "\n  }"
                                            if key == "animations" else json.dumps(value)) for key, value in data.items())
        (ASSETS / HERE / f"{self.name}.skel.json").write_text("// Written by tools/art/units_drones.py.\n{\n" + text + "\n}\n")


def gun(f, x, y, long, color=STEEL, tip=DARK, thick=9):
    t = f.part("gun", "gun")
    t.put(rect(x - 8, y - thick / 2 - 2, 17, thick + 4, 4), DARK, depth=3)
    t.put(rect(x + 4, y - thick / 2, long - 8, thick, 2.5), color, depth=4)
    t.put(rect(x + long - 7, y - thick / 2 - 2, 8, thick + 4, 2.5), tip, depth=3)


def quad():
    f = Figure("drone-1", (6, 26, 42))
    f.rotor("rotor-1", -36, -32, 46)
    f.rotor("rotor-2", 36, -32, 46)
    gun(f, 6, 26, 42)
    t = f.part("body")
    for x in (-36, 36):
        t.put(rect(x - 7, -22, 14, 22, 5), STEEL, depth=3)
    t.put(line([(-36, -6), (36, -6)], 10), STEEL, depth=3)
    t.put(rect(-26, -24, 52, 42, 13), "#86b04a", depth=8, shine=True)
    t.put(circle(9, 2, 13), DARK, depth=4)
    t.dot(circle(10, 2, 7.5), GLASS)
    t.dot(circle(8, -1, 2.8), "#ffffff")
    return f


def ball():
    f = Figure("drone-2", (4, 30, 40))
    f.rotor("rotor", 0, -44, 84)
    gun(f, 4, 30, 40, "#dfe7ee", "#e08a1a")
    t = f.part("body")
    t.put(rect(-44, -6, 88, 12, 5), "#dfe7ee", depth=4)
    t.put(circle(0, 0, 29), "#f0b93a", depth=9, shine=True)
    t.put(circle(10, 0, 14), "#ffffff", "#cfd8e6", depth=4)
    t.dot(circle(14, 1, 7), INK)
    t.dot(circle(12, -2, 2.5), "#ffffff")
    return f


def flames(f, x, y, color="#ff9d2e", core="#fff0b0"):
    """Behind a jet; they flicker."""
    f.bone("flame", x, y)
    t = f.part("flame", "flame")
    t.dot(blob([(x + 4, y - 9), (x - 20, y - 8), (x - 34, y), (x - 20, y + 8), (x + 4, y + 9)]), color)
    t.dot(blob([(x + 4, y - 5), (x - 10, y - 4), (x - 19, y), (x - 10, y + 4), (x + 4, y + 5)]), core)
    f.always("flame.scale", [[0, 1, 1], [0.08, 0.65, 0.9, "Linear"], [0.15, 1.15, 1.05, "Linear"], [0.22, 0.75, 0.95, "Linear"], [0.3, 1, 1, "Linear"]])


def glider():
    f = Figure("drone-3", (8, 20, 40))
    flames(f, -50, 0, "#5ad6fa", "#ffffff")
    t = f.part("tail")
    t.put(poly([(-46, -12), (-56, -38), (-38, -36), (-24, -12)], 3), "#2c6fc0")
    gun(f, 8, 20, 40, "#dfe7ee")
    t = f.part("body")
    t.put(blob([(-50, -8), (-10, -18), (30, -16), (54, 0), (28, 13), (-20, 12)]), "#4a9cf0", depth=8, shine=True)
    t.put(poly([(-14, 0), (20, 0), (-10, 32), (-34, 32)], 4), "#dfe7ee", depth=5)
    t.put(blob([(18, -14), (32, -12), (40, -3), (20, -4)]), GLASS, "#37a9d4", depth=3)
    return f


def saucer():
    f = Figure("drone-4", (20, 17, 24))
    f.bone("beam", 0, 12)
    f.part("beam", "beam").dot(poly([(-18, 12), (18, 12), (32, 46), (-32, 46)]), "#b8ff7a", 0.45)
    f.always("beam.scale", [[0, 1, 1], [0.15, 0.86, 0.9, "Linear"], [0.3, 1, 1, "Linear"]])
    t = f.part("gun", "gun")
    t.put(rect(18, 12, 18, 11, 3), DARK, depth=3)
    t.put(circle(41, 18, 9), "#b8ff7a", "#63c24a", depth=4, shine=True)
    t = f.part("body")
    t.put(circle(0, -12, 23).intersection(box(-99, -99, 99, -6)), "#b8ff7a", "#63c24a", depth=6, shine=True)
    t.put(oval(0, 2, 52, 16), "#a3afc0", depth=7, shine=True)
    for x in (-32, -11, 11, 32):
        t.dot(circle(x, 3 + (0 if abs(x) > 20 else 3), 4.5), "#ffe14a")
    return f


def bee():
    f = Figure("drone-5", (10, 28, 36))
    for i, a in enumerate((-118, -62)):
        name = f"wing-{i + 1}"
        f.bone(name, -2, -10)
        f.part(name, name).put(moved(turned(oval(30, 0, 29, 12), a), -2, -10), "#e4f7ff", "#a8dcf2", depth=4)
        f.always(f"{name}.angle", [[0, 0], [0.05, 34, "Linear"], [0.1, 0, "Linear"], [0.15, 34, "Linear"], [0.2, 0, "Linear"], [0.25, 34, "Linear"], [0.3, 0, "Linear"]])
    t = f.part("gun", "gun")
    t.put(rect(0, 21, 20, 14, 5), DARK, depth=4)
    t.put(poly([(18, 23), (48, 28), (18, 33)], 1), "#b8ff7a", "#63c24a", depth=3)
    t = f.part("body")
    t.put(poly([(-34, -6), (-58, 4), (-34, 12)], 1), DARK, depth=3)
    shape = oval(0, 4, 40, 23)
    t.put(shape, "#ffcc33", depth=8)
    for x in (-26, -8):
        t.dot(rect(x, -40, 10, 80).intersection(shape.buffer(-2)), DARK)
    t.put(circle(27, 2, 16), "#ffdf6a", depth=4)
    t.dot(oval(32, 0, 4.5, 6.5), INK)
    t.dot(circle(30.5, -3, 1.8), "#ffffff")
    return f


def airship():
    f = Figure("drone-6", (10, 28, 44))
    f.bone("screw", -54, -12)
    f.part("screw", "screw").put(rect(-58, -34, 8, 44, 4), "#dfe7ee", depth=3)
    f.always("screw.scale", [[0, 1, 1], [0.05, 1, 0.25, "Linear"], [0.1, 1, 1, "Linear"], [0.15, 1, 0.25, "Linear"], [0.2, 1, 1, "Linear"], [0.25, 1, 0.25, "Linear"], [0.3, 1, 1, "Linear"]])
    t = f.part("body")
    t.put(poly([(-34, -14), (-54, -38), (-54, 10)], 3), "#a83442")
    t.put(oval(4, -14, 52, 26), "#e8505b", depth=9, shine=True)
    t.dot(rect(-46, -17, 100, 8, 3).intersection(oval(4, -14, 48, 24)), CREAM)
    gun(f, 10, 28, 44, DARK, "#c58a54", 13)
    f.bones["gun"]["angle"] = 40  # a mortar
    t = f.part("cabin")
    t.put(rect(-22, 15, 42, 22, 7), "#c58a54", depth=5)
    for x in (-9, 7):
        t.dot(circle(x, 25, 4.5), "#ffe98a")
    return f


def jet():
    f = Figure("drone-7", (-2, 22, 46))
    flames(f, -46, 2)
    t = f.part("far-wing")
    t.put(poly([(-14, -6), (-46, -42), (-24, -42), (20, -8)], 3), "#5b3fa0")
    t = f.part("gun", "gun")
    for y in (17, 28):
        t.put(rect(-4, y - 4, 42, 9, 2), STEEL, depth=4)
        t.put(poly([(36, y - 5), (48, y), (36, y + 6)], 1), "#ee4040", depth=3)
    t = f.part("body")
    t.put(poly([(-48, -10), (10, -18), (58, 4), (10, 16), (-48, 14)], 5), "#9a6bff", depth=8, shine=True)
    t.put(poly([(-18, 4), (-44, 34), (-22, 32), (16, 6)], 3), "#7b4fe0")
    t.put(poly([(12, -11), (32, -3), (14, -2)], 1), "#ffe14a", depth=2)
    return f


def crystal():
    f = Figure("drone-8", (0, 0, 30))
    f.bone("halo", 0, 0)
    light = f.part("halo", "halo", glow=True).s
    light.fill(circle(0, 0, 64), light.radial(0, 0, 64, [(0, "#7ff0ff", 0.7), (0.5, "#3aa8ff", 0.35), (0.95, "#3a6bff", 0)]))
    f.always("halo.scale", [[0, 1], [0.15, 1.12, "InOutSine"], [0.3, 1]])
    rings = [oval(0, 0, 54, 17, turn).difference(oval(0, 0, 44, 9, turn)) for turn in (-24, 24)]
    for i, ring in enumerate(rings):
        f.bone(f"ring-{i + 1}", 0, 0)
        f.part(f"ring-{i + 1}", f"ring-{i + 1}").put(ring, GOLD, "#e08a1a", depth=3)
        f.idle[f"ring-{i + 1}.angle"] = [[0, 0], [0.6, 14 if i else -14], [1.2, 0]]
    t = f.part("gun", "gun")
    t.put(poly([(0, -42), (20, -14), (20, 14), (0, 42), (-20, 14), (-20, -14)], 2), "#5ad6fa", "#2a78e0", depth=6)
    t.dot(poly([(0, -38), (0, 38), (-17, 13), (-17, -13)]), "#b8f2ff", 0.75)
    f.part("front").put(rings[0].intersection(turned(box(-38, 0, 38, 60), -24)), GOLD, "#e08a1a", depth=3)
    return f


def racer():
    """What the buggy sends out: a bomb on wheels, wound up, with a lit fuse. It stands on y = 30."""
    f = Figure("racer", (30, -4, 10))
    f.bone("key", -38, -6)
    t = f.part("key", "key")
    t.put(join(rect(-52, -9, 16, 6, 2), circle(-56, -13, 8), circle(-56, 1, 8)).difference(join(circle(-56, -13, 3), circle(-56, 1, 3))), GOLD, "#e08a1a", depth=3)
    f.always("key.scale", [[0, 1, 1], [0.15, 1, -1, "Linear"], [0.3, 1, 1, "Linear"]])
    t = f.part("body")
    t.put(circle(-4, -12, 26), "#3c4258", "#262b3d", depth=9, shine=True)
    t.put(turned(rect(-10, -46, 12, 12, 3), 18, -4, -12), STEEL, depth=3)
    t.put(poly([(-42, 8), (-30, -8), (24, -6), (46, 6), (48, 18), (-40, 18)], 5), "#f06aa0", "#b03a78", depth=7, shine=True)
    t.put(circle(32, 6, 6), "#fff0b0", "#ffc42e", depth=2)
    t.dot(poly([(-22, 0), (10, 0), (14, 8), (-24, 8)], 2), "#3ad0dc")
    for i, x in enumerate((-24, 26)):
        name = f"wheel-{i + 1}"
        f.bone(name, x, 18)
        t = f.part(name, name)
        t.put(circle(x, 18, 13), "#2c3145", depth=4)
        t.put(circle(x, 18, 5.5), "#f7e9f0", "#d8a8bf", depth=2)
        t.dot(rect(x - 1.5, 7, 3, 7), "#8a90a8")
        f.always(f"{name}.angle", [[0, 0], [0.3, -360, "Linear"]])
    return f


def tower():
    """What the castle builds: a keep with a crossbow of its own. It stands on y = 64."""
    f = Figure("tower", (2, -26, 50))
    t = f.part("flag")
    t.put(rect(-25, -92, 5, 50, 1), "#6a4a30", depth=2)
    t.put(poly([(-22, -92), (-58, -84), (-48, -76), (-58, -66), (-22, -68)], 1), "#5fa04a", depth=4)
    t = f.part("body")
    wall = join(poly([(-36, 64), (-28, -16), (28, -16), (36, 64)], 2), rect(-36, -34, 72, 26, 3))
    wall = join(wall, *(rect(x, -48, 15, 20, 2) for x in (-36, -7.5, 21)))
    t.put(wall, "#a3b48a", "#71855e", depth=10, shine=True)
    for x, y in ((-22, 2), (10, 12), (-18, 30), (14, 40), (-24, 48)):
        t.dot(rect(x, y, 15, 8, 2), "#7f936a")
    t.put(join(rect(-9, 34, 18, 30), circle(0, 34, 9)), "#8a5a34", depth=4)
    t = f.part("gun", "gun")
    t.put(line(curve([(30, -56), (44, -40), (46, -26), (44, -12), (30, 4)]), 7), "#b0703a", depth=3)
    t.put(rect(-10, -31, 58, 10, 3), "#8a5a34", depth=3)
    t.put(poly([(46, -34), (62, -26), (46, -18)], 1), STEEL, depth=3)
    t.put(circle(0, -26, 10), STEEL, depth=4)
    return f


def leg():
    """One of the tower's, on slopes: its foot is at 0, 0, and its upper end behind the wall."""
    s = Sheet()
    t = Toy(s, OUTLINE)
    t.put(line([(0, -6), (30, -66)], 13), "#8a5a34", depth=3)
    t.put(rect(-17, -11, 34, 11, 4), "#71855e", depth=3)
    return s.save(f"{HERE}/tower/leg")


def shots():
    """What flies, pointing to the right."""
    s = Sheet()  # a shark's torpedo
    t = Toy(s, 4)
    t.put(poly([(-30, 0), (-50, -17), (-44, 0), (-50, 17)], 2), "#5b7392", depth=4)
    t.put(poly([(-8, -10), (-16, -28), (12, -11)], 2), "#5b7392", depth=4)
    t.put(blob([(-34, 0), (-10, -14), (22, -12), (40, 0), (22, 12), (-10, 14)]), "#8fa9c8", depth=6, shine=True)
    t.dot(blob([(-20, 5), (6, 6), (32, 4), (20, 10), (-8, 11)]), "#f4f8fc")
    t.dot(circle(22, -3, 4.5), "#ffffff")
    t.dot(circle(23.5, -3, 2.3), INK)
    s.save("Shots/torpedo")

    s = Sheet()  # a scorpion's sting, full of poison
    t = Toy(s, 4)
    t.put(poly([(-4, -9), (44, 0), (-4, 9)], 1), "#4a5068", depth=4)
    t.put(blob([(-30, 0), (-18, -14), (2, -11), (8, 0), (2, 11), (-18, 14)]), "#a6f04a", "#4fae3a", depth=6, shine=True)
    s.save("Shots/sting")

    for i, (w, h, lean) in enumerate(((24, 104, 0), (20, 84, 5))):  # a crystal that grows out of the ground, its foot at the lower edge
        s = Sheet()
        t = Toy(s, 4)
        gem = poly([(-w * 0.7, 0), (-w, -h * 0.55), (lean, -h), (w, -h * 0.6), (w * 0.7, 0)], 1)
        t.put(gem, "#8fe4ff", "#6a5cf0", depth=7)
        t.dot(poly([(-w * 0.45, -4), (-w * 0.66, -h * 0.53), (lean - 1, -h * 0.9), (-2, -h * 0.5), (-3, -4)]), "#e4faff", 0.85)
        s.save(f"Shots/crystal-{i + 1}")

    s = Sheet()  # a tesla coil's bolt
    zig = line([(-52, 2), (-26, -9), (-18, 9), (8, -8), (16, 8), (46, -1)], 9)
    s.fill(zig.buffer(9), "#7a5cff", 0.45)
    s.fill(zig.buffer(4), "#5ad6fa", 0.9)
    s.fill(zig, "#ffffff")
    s.save("Shots/bolt")

    s = Sheet()  # poisonous steam and what rises in it; white, to be coloured
    s.fill(circle(0, 0, 20), "#ffffff")
    s.fill(circle(0, 0, 20).difference(circle(-3, -3, 17)), "#d0d8d0")
    s.fill(circle(-8, -8, 4.5), "#ffffff")
    s.save("Effects/bubble")


if __name__ == "__main__":
    for figure in (quad(), ball(), glider(), saucer(), bee(), airship(), jet(), crystal(), racer(), tower()):
        figure.save()
    leg()
    shots()
