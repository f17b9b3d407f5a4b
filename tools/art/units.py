"""The proving ground's tanks, part by part: assets/Units/Player, Scout, Cannon, Heavy and Wreck. `units.py FILE.svg` also draws them all put together.

Each tank is designed whole, with the ground at y = 0 and x = 0 at its middle, and facing right; enemies are turned to the left before they
are shaded, so the light stays where it is. README.md's table of places is printed from here."""
import sys

from drawing import *

GREEN, GREEN_SHADE, CREAM, CREAM_SHADE = "#86b04a", "#56762f", "#f3ead0", "#cdbb8e"
RUST, RUST_SHADE, STEEL, STEEL_SHADE = "#c8553d", "#8a3327", "#9aa6b6", "#66717f"
DARK, DARK_SHADE, GLASS, FIRE = "#4a5268", "#333a4d", "#7fe3fa", "#ffb347"


class Part(Sheet):
    def __init__(self, facing):
        super().__init__()
        self.facing = facing

    def face(self, shape):
        return shape if self.facing > 0 else mirrored(shape)

    def slab(self, shape, light, dark=None, **look):
        self.solid(self.face(shape), light, dark, **look)

    def paint(self, shape, color, opacity=1):
        self.fill(self.face(shape), color, opacity)

    def rivets(self, points, color):
        for x, y in points:
            self.paint(circle(x, y, 3), color)


class Tank:
    """Parts in drawing order; wheels: (picture, x, y, radius)."""

    def __init__(self, name, facing, pivot, muzzle, wheels):
        self.name, self.facing, self.pivot, self.muzzle, self.wheels = name, facing, pivot, muzzle, wheels
        self.parts = {}

    def part(self, name):
        self.parts[name] = Part(self.facing)
        return self.parts[name]

    def save(self):
        """Prints where the parts' middles lie, in world units: from the tank's middle on the ground, the barrel's from its pivot."""
        px, py = self.pivot[0] * self.facing, self.pivot[1]
        print(f"\n| {self.name} | x | y |\n| --- | --- | --- |")
        for name, sheet in self.parts.items():
            x, y, _, _ = sheet.save(f"Units/{self.name}/{name}")
            if name == "barrel":
                print(f"| pivot of the barrel | {px / 64:.2f} | {-py / 64:.2f} |")
                print(f"| barrel, from its pivot | {(x - px) / 64:.2f} | {(py - y) / 64:.2f} |")
                print(f"| muzzle, from the pivot | {(self.muzzle[0] * self.facing - px) / 64:.2f} | {(py - self.muzzle[1]) / 64:.2f} |")
            else:
                print(f"| {name} | {x / 64:.2f} | {-y / 64:.2f} |")
        for picture, x, y, radius in self.wheels:
            print(f"| {picture}, radius {radius / 64:.2f} | {x * self.facing / 64:.2f} | {-y / 64:.2f} |")


# Wheels turn, so their light comes from nowhere.

def wheel(path, radius, hub, hub_shade, spokes, tyre=DARK, teeth=0, cap=None):
    s = Sheet()
    outer = radius - OUTLINE / 2
    rim = gear(0, 0, outer, outer - 5, teeth, 1) if teeth else circle(0, 0, outer)
    s.fill(rim, tyre)
    s.edge(rim)
    disc = radius * 0.66
    s.fill(circle(0, 0, disc + 2.5), INK)
    s.fill(circle(0, 0, disc), hub_shade)
    for i in range(spokes):
        s.fill(turned(rect(-radius * 0.11, -disc + 1, radius * 0.22, disc), 360 * i / spokes), hub)
    s.fill(circle(0, 0, disc).difference(circle(0, 0, disc - 3.5)), hub)
    s.fill(circle(0, 0, radius * 0.27 + 2), INK)
    s.fill(circle(0, 0, radius * 0.27), cap or hub)
    s.save(path, (-radius, -radius, 2 * radius, 2 * radius))
    return s


def track(path, light, dark):
    """Four links; the upper edge is the outer side."""
    s = Sheet()
    s.fill(rect(-4, 2, 72, 12), INK)
    for i in range(4):
        s.fill(rect(16 * i + 1.5, 4.5, 13, 7, 2), dark)
        s.fill(rect(16 * i + 1.5, 4.5, 13, 3.5, 1.7), light)
        s.fill(rect(16 * i + 4, 0, 8, 5, 1.5), INK)
    s.save(path, (0, 0, 64, 14))
    return s


def player():
    t = Tank("Player", 1, (30, -124), (146, -124),
             [("drive-wheel", -104, -43, 23), ("road-wheel", -56, -29, 29), ("road-wheel", 0, -29, 29), ("road-wheel", 56, -29, 29), ("idler", 104, -43, 23)])
    s = t.part("belly")
    s.slab(rect(-98, -76, 196, 46, 12), "#3c4a35", "#2c3729", shine=False)

    s = t.part("exhaust")
    s.slab(poly([(-104, -92), (-118, -92), (-124, -128), (-106, -132)], 2), STEEL, STEEL_SHADE, depth=5, shine=False)
    s.slab(turned(rect(-130, -140, 30, 13, 5), -7, -115, -134), DARK, DARK_SHADE, depth=4, shine=False)

    s = t.part("hull")
    body = poly([(-124, -64), (-128, -84), (-112, -104), (58, -104), (116, -86), (130, -64)], 7)
    s.slab(body, GREEN, GREEN_SHADE, depth=8)
    s.paint(rect(-96, -93, 44, 6, 3), GREEN_SHADE)
    s.paint(rect(-96, -83, 44, 6, 3), GREEN_SHADE)
    s.slab(poly([(-132, -72), (132, -72), (136, -60), (120, -54), (-120, -54), (-136, -60)], 5), CREAM, CREAM_SHADE, depth=6, shine=False)
    s.slab(oval(106, -84, 9, 9), "#ffe98a", "#f0a92c", depth=4, shine=False, outline=4)

    s = t.part("barrel")
    s.slab(rect(40, -138, 82, 28, 5), CREAM, CREAM_SHADE, depth=9, shine=False)
    s.slab(rect(58, -141, 16, 34, 4), GREEN, GREEN_SHADE, depth=9, shine=False)
    s.slab(rect(116, -145, 30, 42, 8), GREEN, GREEN_SHADE, depth=10)
    s.slab(circle(30, -124, 21), DARK, DARK_SHADE, shine=False)

    s = t.part("turret")
    s.slab(rect(-52, -172, 46, 20, 8), CREAM, CREAM_SHADE, depth=6, shine=False)
    dome = blob([(-76, -104), (-74, -134), (-54, -158), (-12, -164), (24, -156), (42, -132), (46, -104), (0, -101)])
    s.slab(dome, GREEN, GREEN_SHADE, depth=10)
    s.slab(rect(-4, -146, 36, 20, 9), GLASS, "#37a9d4", depth=5, shine=False)
    s.paint(turned(rect(4, -143, 6, 13, 2), 20, 7, -137), "#e9fcff")
    s.paint(star(-38, -128, 17, 8, r=1), CREAM)
    t.save()

    wheels = {"road-wheel": wheel("Units/Player/road-wheel", 29, CREAM, "#a89566", 5, cap=GREEN),
              "drive-wheel": wheel("Units/Player/drive-wheel", 23, GREEN, GREEN_SHADE, 4, teeth=9, cap=CREAM),
              "idler": wheel("Units/Player/idler", 23, CREAM, "#a89566", 3, cap=DARK)}
    track("Units/Player/track", "#7d879c", "#545d73")
    return t, wheels


def scout():
    """Quick and thin: a wedge with a big rear wheel, a fin and a long gun."""
    t = Tank("Scout", -1, (-14, -92), (86, -92), [("big-wheel", -48, -29, 29), ("wheel", 14, -21, 21), ("wheel", 62, -21, 21)])
    s = t.part("barrel")
    s.slab(rect(-6, -98, 78, 12, 4), STEEL, STEEL_SHADE, depth=4, shine=False)
    s.slab(rect(64, -102, 22, 20, 5), DARK, DARK_SHADE, depth=5, shine=False)
    s.slab(circle(-14, -92, 13), DARK, DARK_SHADE, depth=5, shine=False)

    s = t.part("turret")
    s.slab(poly([(-44, -74), (-40, -100), (-16, -108), (4, -92), (10, -74)], 6), STEEL, STEEL_SHADE, depth=6)
    s.slab(poly([(-24, -98), (-2, -90), (-4, -82), (-24, -86)], 2), FIRE, "#f0702c", depth=3, shine=False, outline=4)

    s = t.part("hull")
    s.slab(poly([(-82, -44), (-98, -104), (-74, -96), (-52, -60)], 4), DARK, DARK_SHADE, depth=6, shine=False)
    s.slab(poly([(-84, -40), (-82, -66), (-56, -80), (14, -78), (92, -40), (88, -26), (-30, -26)], 6), RUST, RUST_SHADE, depth=8)
    s.slab(poly([(46, -62), (94, -40), (89, -25), (58, -25)], 4), STEEL, STEEL_SHADE, depth=6, shine=False)
    s.rivets([(-14, -62), (4, -62), (22, -60)], RUST_SHADE)
    t.save()
    return t, {"big-wheel": wheel("Units/Scout/big-wheel", 29, STEEL, STEEL_SHADE, 5, teeth=12, cap=RUST),
               "wheel": wheel("Units/Scout/wheel", 21, STEEL, STEEL_SHADE, 4, cap=RUST)}


def cannon():
    """A crate of a tank: a toothed plough in front and a wide, short trumpet of a gun."""
    t = Tank("Cannon", -1, (14, -112), (110, -112),
             [("end-wheel", -87, -39, 21), ("road-wheel", -45, -27, 27), ("road-wheel", 8, -27, 27), ("end-wheel", 52, -39, 21)])
    s = t.part("belly")
    s.slab(rect(-84, -66, 142, 40, 10), "#4b2f33", "#38232a", shine=False)

    s = t.part("barrel")
    s.slab(poly([(22, -126), (66, -126), (100, -142), (110, -142), (110, -82), (100, -82), (66, -98), (22, -98)], 4), STEEL, STEEL_SHADE, depth=11, shine=False)
    s.slab(rect(96, -145, 16, 66, 6), RUST, RUST_SHADE, depth=10, shine=False)
    s.slab(rect(48, -132, 13, 40, 4), DARK, DARK_SHADE, depth=7, shine=False)
    s.slab(circle(14, -112, 20), DARK, DARK_SHADE, shine=False)

    s = t.part("turret")
    s.slab(poly([(-66, -158), (-52, -172), (-34, -172), (-30, -152)], 3), DARK, DARK_SHADE, depth=6, shine=False)
    s.slab(poly([(-86, -90), (-78, -156), (4, -156), (32, -124), (32, -90)], 7), RUST, RUST_SHADE, depth=10)
    s.slab(poly([(-28, -142), (12, -126), (12, -114), (-26, -120)], 3), FIRE, "#f0702c", depth=4, shine=False, outline=4)
    s.slab(rect(-70, -130, 26, 26, 4), STEEL, STEEL_SHADE, depth=5, shine=False, outline=4)
    s.rivets([(-63, -123), (-51, -123), (-63, -111), (-51, -111)], DARK)

    s = t.part("hull")
    s.slab(poly([(-106, -56), (-110, -92), (66, -92), (82, -56)], 6), STEEL, STEEL_SHADE, depth=8)
    s.paint(rect(-92, -82, 26, 5, 2.5), STEEL_SHADE)
    s.paint(rect(-92, -73, 26, 5, 2.5), STEEL_SHADE)
    s.slab(poly([(-112, -66), (74, -66), (78, -52), (-112, -52)], 4), RUST, RUST_SHADE, depth=6, shine=False)
    teeth = [(70, -84), (96, -80), (108, -62), (100, -56), (116, -44), (104, -38), (118, -24), (102, -20), (114, -6), (90, -8), (78, -34)]
    s.slab(poly(teeth, 2), STEEL, STEEL_SHADE, depth=7, shine=False)
    t.save()
    track("Units/Cannon/track", "#8d7f86", "#5f5058")
    return t, {"road-wheel": wheel("Units/Cannon/road-wheel", 27, STEEL, STEEL_SHADE, 4, cap=RUST),
               "end-wheel": wheel("Units/Cannon/end-wheel", 21, RUST, RUST_SHADE, 4, teeth=8, cap=STEEL)}


def heavy():
    """A rolling fortress: stepped towers, two chimneys, a jaw and one huge gun."""
    t = Tank("Heavy", -1, (28, -168), (186, -168),
             [("end-wheel", -132, -50, 27), ("road-wheel", -78, -34, 34), ("road-wheel", -10, -34, 34), ("road-wheel", 58, -34, 34), ("end-wheel", 110, -50, 27)])
    s = t.part("belly")
    s.slab(rect(-124, -90, 232, 58, 12), "#4b2f33", "#38232a", shine=False)

    s = t.part("chimneys")
    for x, top in ((-128, -206), (-98, -226)):
        s.slab(rect(x, top, 22, 110, 4), DARK, DARK_SHADE, depth=6, shine=False)
        s.slab(rect(x - 5, top - 6, 32, 16, 5), RUST, RUST_SHADE, depth=5, shine=False)

    s = t.part("barrel")
    s.slab(rect(40, -188, 104, 40, 5), STEEL, STEEL_SHADE, depth=13, shine=False)
    s.slab(rect(74, -194, 18, 52, 5), RUST, RUST_SHADE, depth=11, shine=False)
    s.slab(rect(136, -198, 50, 60, 10), DARK, DARK_SHADE, depth=13)
    s.paint(rect(150, -195, 8, 54), RUST)
    s.paint(rect(166, -195, 8, 54), RUST)
    s.slab(circle(28, -168, 29), DARK, DARK_SHADE, shine=False)

    s = t.part("turret")
    s.slab(poly([(-56, -204), (-52, -236), (-8, -236), (2, -204)], 5), STEEL, STEEL_SHADE, depth=7)
    s.slab(poly([(-84, -136), (-80, -196), (-64, -212), (22, -212), (52, -180), (56, -136)], 8), RUST, RUST_SHADE, depth=12)
    s.slab(poly([(-22, -198), (34, -178), (34, -162), (-18, -170)], 3), FIRE, "#f0702c", depth=5, shine=False)
    s.slab(rect(-68, -184, 32, 34, 5), STEEL, STEEL_SHADE, depth=6, shine=False, outline=4)
    s.rivets([(-60, -176), (-44, -176), (-60, -158), (-44, -158)], DARK)

    s = t.part("hull")
    s.slab(poly([(-156, -72), (-150, -118), (-128, -144), (70, -144), (112, -118), (138, -72)], 8), STEEL, STEEL_SHADE, depth=11)
    for x in (-130, -112, -94):
        s.paint(rect(x, -128, 9, 30, 4), STEEL_SHADE)
    s.rivets([(x, -110) for x in (-60, -36, -12, 12, 36, 60)], STEEL_SHADE)
    s.slab(poly([(-160, -88), (134, -88), (140, -68), (-160, -68)], 5), RUST, RUST_SHADE, depth=8, shine=False)
    jaw = [(112, -106), (140, -98), (166, -62), (150, -60), (160, -40), (142, -42), (146, -20), (128, -30), (116, -60)]
    s.slab(poly(jaw, 2), DARK, DARK_SHADE, depth=8)
    t.save()
    track("Units/Heavy/track", "#8d7f86", "#5f5058")
    return t, {"road-wheel": wheel("Units/Heavy/road-wheel", 34, STEEL, STEEL_SHADE, 6, cap=RUST),
               "end-wheel": wheel("Units/Heavy/end-wheel", 27, RUST, RUST_SHADE, 5, teeth=10, cap=STEEL)}


def wreck():
    """Burnt pieces that fly out of any tank."""
    burnt, shade, ember = "#6b5f66", "#453c46", "#ff8a3c"
    plates = {"plate-1": [(0, 6), (34, 0), (58, 14), (50, 26), (62, 40), (30, 46), (22, 36), (4, 40)],
              "plate-2": [(0, 20), (18, 0), (44, 8), (40, 30), (28, 28), (20, 46), (6, 40)],
              "plate-3": [(2, 2), (70, 0), (74, 14), (54, 18), (48, 28), (36, 18), (0, 20)]}
    for name, points in plates.items():
        s = Sheet()
        shape = poly(points, 2)
        s.solid(shape, burnt, shade, depth=6, shine=False)
        s.fill(shape.buffer(-2.5).intersection(moved(shape.boundary.buffer(3.5), 0, 0)).intersection(box(30, -9, 99, 99)), ember)
        s.edge(shape)
        s.save(f"Units/Wreck/{name}")
    s = Sheet()
    s.solid(rect(0, 0, 66, 20, 4), burnt, shade, depth=6, shine=False)
    s.solid(rect(54, -5, 22, 30, 5), burnt, shade, depth=7, shine=False)
    s.fill(poly([(0, 0), (9, 0), (4, 7), (11, 12), (3, 20), (0, 20)]), ember)
    s.edge(rect(0, 0, 66, 20, 4))
    s.save("Units/Wreck/barrel")
    s = Sheet()
    s.solid(blob([(0, 40), (4, 16), (24, 0), (58, 2), (76, 20), (80, 40), (60, 34), (46, 44), (30, 35), (16, 44)]), burnt, shade, depth=8)
    s.fill(circle(38, 18, 6), INK)
    s.save("Units/Wreck/turret")
    wheel("Units/Wreck/wheel", 25, "#7c7077", shade, 5, tyre="#3a343f")


def assembled(tanks, file):
    """All tanks on one line, for a look at the whole."""
    out, x = [], 180
    for t, wheels in tanks:
        order = list(t.parts)
        before = [n for n in order if n in ("belly", "exhaust", "chimneys")]
        after = [n for n in ("hull", "barrel", "turret") if n in order]
        if t.name == "Scout":
            after = ["barrel", "turret", "hull"]
        out.append(f'<g transform="translate({x} 300)">')
        for n in before:
            out += t.parts[n].items
        if t.name != "Scout":
            loop = join(*(circle(wx * t.facing, wy, r) for _, wx, wy, r in t.wheels)).convex_hull
            band = loop.buffer(6).difference(loop.buffer(-6))
            layer = Sheet()
            layer.fill(band, INK)
            for i in range(int(loop.length / 16)):
                a, b = (loop.exterior.interpolate(16 * i + k) for k in (2, 13))
                layer.fill(line([(a.x, a.y), (b.x, b.y)], 6), "#6d7389")
            out += layer.items
        for name, wx, wy, r in t.wheels:
            out += [f'<g transform="translate({wx * t.facing} {wy})">', *wheels[name].items, "</g>"]
        if t.name != "Scout":
            out += layer.items
        for n in after:
            out += t.parts[n].items
        out.append("</g>")
        x += 350
    Path(file).write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{x - 100}" height="320" viewBox="0 0 {x - 100} 320">' + "\n".join(out) + "</svg>")


if __name__ == "__main__":
    tanks = [player(), scout(), cannon(), heavy()]
    wreck()
    if len(sys.argv) > 1:
        assembled(tanks, sys.argv[1])
