"""The icons, 96 units square: assets/Icons/."""
import math

from drawing import *

GOLD, WHITE, STEEL, RED, GREEN, CYAN, VIOLET, ORANGE, CREAM, WOOD = (
    "#ffc42e", "#ffffff", "#a9b4c6", "#ee4b4b", "#6fc04a", "#35c4ee", "#9a6bff", "#ff9d2e", "#f3ead0", "#a8683a")
ICONS = {}


def icon(name):
    def keep(draw):
        ICONS[name] = draw
        return draw
    return keep


def symbol(name, shape):
    """A plain white sign."""
    ICONS[name] = lambda s: s.solid(shape, WHITE, "#c3cce0", depth=6, shine=False)


@icon("gold")
def _(s):
    s.solid(circle(48, 48, 41), GOLD, "#e08a1a", depth=7, shine=False)
    s.fill(circle(48, 47, 30), "#d98317")
    s.fill(circle(48, 49, 28), "#f2a922")
    s.fill(moved(star(48, 49, 21, 10, r=1.5), 0, 3), "#c87412")
    s.fill(star(48, 48, 21, 10, r=1.5), "#ffe98a")
    s.shine(circle(48, 48, 41), WHITE, gap=5, width=4)


@icon("gem")
def _(s):
    body = poly([(24, 14), (72, 14), (91, 38), (48, 88), (5, 38)], 3)
    s.fill(body, CYAN)
    s.fill(poly([(24, 14), (34, 38), (5, 38)]), "#8fe6ff")
    s.fill(poly([(24, 14), (48, 14), (34, 38)]), "#c9f5ff")
    s.fill(poly([(48, 14), (62, 38), (34, 38)]), "#6fdcff")
    s.fill(poly([(72, 14), (62, 38), (48, 14)]), "#4fd0f7")
    s.fill(poly([(72, 14), (91, 38), (62, 38)]), "#22a5d6")
    s.fill(poly([(62, 38), (91, 38), (48, 88)]), "#1483b8")
    s.fill(poly([(34, 38), (5, 38), (48, 88)]), "#5ad6fa")
    s.edge(body)


@icon("piggy")
def _(s):
    pink, dark = "#ff9dbb", "#d9648c"
    for x in (26, 60):
        s.solid(rect(x, 70, 13, 19, 4), dark, shine=False)
    s.solid(poly([(24, 26), (32, 8), (44, 24)], 3), pink, dark, shine=False)
    s.solid(join(oval(47, 52, 37, 29), rect(8, 44, 16, 20, 6)), pink, dark, depth=8)
    s.solid(oval(12, 54, 9, 11), "#ffc3d6", dark, shine=False)
    for y in (50, 58):
        s.fill(circle(11, y, 2.2), "#8a3355")
    s.fill(circle(28, 42, 4), INK)
    s.fill(rect(44, 26, 22, 5, 2), "#8a3355")
    s.solid(circle(55, 14, 11), GOLD, "#e08a1a", depth=4, shine=False)
    s.edge(line(curve([(83, 46), (92, 42), (90, 52), (84, 50)]), 2), dark, 4)


@icon("energy")
def _(s):
    s.solid(poly([(56, 6), (16, 54), (42, 54), (34, 90), (80, 38), (53, 38), (66, 6)], 3), "#ffe14a", "#f5a81c", depth=7)


@icon("home")
def _(s):
    s.solid(rect(62, 14, 14, 26, 2), RED, shine=False)
    s.solid(rect(18, 40, 60, 48, 5), CREAM, "#d3bf94", shine=False)
    s.solid(rect(38, 56, 20, 32, 3), WOOD, shine=False)
    s.solid(poly([(48, 8), (92, 46), (84, 56), (12, 56), (4, 46)], 5), ORANGE, "#d56a1c")


@icon("garage")
def _(s):
    s.solid(line([(58, 32), (88, 26)], 11), CREAM, "#cdb98d", depth=4, shine=False)
    s.solid(poly([(24, 46), (30, 20), (58, 16), (68, 46)], 7), GREEN, "#467f2e")
    s.solid(poly([(6, 42), (84, 42), (92, 60), (4, 60)], 5), "#86b04a", "#56762f", depth=5, shine=False)
    s.solid(rect(6, 56, 84, 31, 15), "#4a5468", "#343c4f", shine=False)
    for x in (22, 48, 74):
        s.fill(circle(x, 71.5, 9.5), CREAM)
        s.fill(circle(x, 71.5, 4), "#4a5468")


@icon("tanks")
def _(s):
    """More than one: the next stands behind."""
    for x, y, color in ((22, 6, VIOLET), (4, 36, GREEN)):
        def at(shape):
            return moved(shape, x, y)
        s.solid(at(line([(40, 16), (64, 12)], 9)), CREAM, "#cdb98d", depth=3, shine=False)
        s.solid(at(poly([(14, 27), (19, 5), (42, 3), (50, 27)], 6)), color, darker(color), depth=4, shine=False)
        s.solid(at(rect(2, 23, 66, 26, 11)), darker(color, 0.12), "#343c4f", depth=13, shine=False)


@icon("shop")
def _(s):
    s.edge(LineString(curve([(32, 40), (33, 17), (48, 9), (63, 17), (64, 40)])).buffer(3), width=6)
    s.fill(LineString(curve([(32, 40), (33, 17), (48, 9), (63, 17), (64, 40)])).buffer(3), CREAM)
    s.solid(poly([(13, 30), (83, 30), (90, 88), (6, 88)], 7), VIOLET, "#6a3fd0")
    s.fill(star(48, 60, 18, 8.5, r=1.5), "#ffe14a")


@icon("map")
def _(s):
    left, middle, right = ([(6, 20), (35, 9), (35, 76), (6, 87)], [(35, 9), (62, 20), (62, 87), (35, 76)], [(62, 20), (90, 9), (90, 76), (62, 87)])
    whole = join(*(poly(p) for p in (left, middle, right)))
    s.fill(poly(left), "#f7eccb")
    s.fill(poly(middle), "#dcc793")
    s.fill(poly(right), "#f7eccb")
    s.fill(blob([(14, 32), (34, 24), (48, 34), (44, 52), (24, 54)]).intersection(whole), "#7fc253")
    s.fill(blob([(60, 52), (82, 44), (84, 66), (66, 72)]).intersection(whole), "#7fc253")
    for a, b in (((24, 68), (32, 64)), ((41, 64), (49, 58)), ((56, 50), (62, 43))):
        s.fill(line([a, b], 6), "#d0573a")
    s.edge(whole)
    s.solid(poly([(72, 44), (60, 26), (64, 14), (72, 10), (80, 14), (84, 26)], 4), RED, depth=4, shine=False, outline=4)
    s.fill(circle(72, 23, 4.5), WHITE)


def trophy(name, cup, shade, handles, sign):
    def draw(s):
        for side in (0, 1):
            ring = oval(22, 30, 16, 17).difference(oval(23, 30, 7, 8))
            s.solid(mirrored(ring, 48) if side else ring, handles, shine=False)
        s.solid(rect(40, 56, 16, 20), shade, shine=False)
        s.solid(poly([(20, 8), (76, 8), (73, 40), (58, 62), (38, 62), (23, 40)], 5), cup, shade)
        s.fill(star(49, 33, 14, 6.5, r=1), sign)
        s.solid(rect(24, 73, 48, 16, 4), "#7a4a2c", shine=False)
    ICONS[name] = draw


trophy("trophy", GOLD, "#e08a1a", "#f0a424", "#fff0a8")
trophy("trophy-silver", "#cfd9ea", "#8d9bb5", "#aab7cd", WHITE)
trophy("trophy-bronze", "#d98a55", "#a55a2c", "#c07040", "#ffd9b8")


@icon("settings")
def _(s):
    s.solid(gear(48, 48, 43, 31, 8, 3).difference(circle(48, 48, 13)), "#b7c2d6", "#76839d")


def speaker(s):
    s.solid(rect(6, 33, 24, 30, 5), "#8fa0c0", shine=False)
    s.solid(poly([(26, 34), (50, 13), (50, 83), (26, 62)], 4), WHITE, "#c3cce0", shine=False)


@icon("sound")
def _(s):
    speaker(s)
    for r in (18, 35):
        wave = circle(50, 48, r + 4).difference(circle(50, 48, r - 4)).intersection(poly([(50, 48), (100, 10), (100, 86)]))
        s.solid(rounded(wave, 1.5), CYAN, depth=3, shine=False, outline=4)


@icon("sound-off")
def _(s):
    speaker(s)
    s.solid(join(line([(64, 36), (86, 60)], 9), line([(86, 36), (64, 60)], 9)), RED, depth=3, shine=False)


def note():
    return join(oval(24, 74, 16, 12, -15), oval(70, 66, 16, 12, -15), rect(31, 18, 9, 56), rect(77, 10, 9, 56), poly([(31, 16), (86, 7), (86, 25), (31, 34)], 1))


@icon("music")
def _(s):
    s.solid(note(), "#ff7fb0", "#c9407c", depth=5, shine=False)


@icon("music-off")
def _(s):
    s.solid(note(), "#a9b4c6", "#76839d", depth=5, shine=False)
    s.solid(line([(12, 12), (84, 84)], 9), RED, depth=3, shine=False)


@icon("vibration")
def _(s):
    for points in ([(14, 30), (7, 40), (14, 50), (7, 60), (14, 70)], [(82, 30), (89, 40), (82, 50), (89, 60), (82, 70)]):
        s.edge(LineString(points).buffer(2.5), width=5)
        s.fill(LineString(points).buffer(3), ORANGE)
    s.solid(rect(25, 8, 46, 80, 9), "#64718f", shine=False)
    s.fill(rect(33, 18, 30, 50, 3), "#a6ecff")
    s.fill(poly([(33, 18), (56, 18), (33, 50)]), "#dcf8ff")
    s.fill(circle(48, 78, 4), WHITE)


symbol("pause", join(rect(18, 12, 22, 72, 7), rect(56, 12, 22, 72, 7)))
symbol("play", poly([(22, 8), (86, 48), (22, 88)], 7))
ARROW = poly([(52, 8), (52, 30), (88, 30), (88, 66), (52, 66), (52, 88), (8, 48)], 5)
for direction, turn in (("left", 0), ("up", 90), ("right", 180), ("down", 270)):
    symbol(f"arrow-{direction}", turned(ARROW, turn, 48, 48))
symbol("close", turned(join(rect(6, 38, 84, 20, 6), rect(38, 6, 20, 84, 6)), 45, 48, 48))
symbol("plus", rounded(join(rect(8, 36, 80, 24, 6), rect(36, 8, 24, 80, 6)), 2))
symbol("more", join(*[rect(x, y, 33, 33, 9) for x in (10, 53) for y in (10, 53)]))


@icon("tick")
def _(s):
    s.solid(rounded(LineString([(16, 52), (38, 74), (80, 24)]).buffer(11, join_style=2), 3), "#7be05c", "#3f9a34", depth=6)


@icon("locked")
def _(s):
    s.solid(rect(22, 8, 52, 62, 26).difference(rect(36, 22, 24, 60, 12)), "#c3cce0", "#7e8ba6", shine=False)
    s.solid(rect(10, 40, 76, 48, 9), GOLD, "#dc861b")
    s.fill(join(circle(48, 59, 7.5), poly([(45, 60), (51, 60), (54, 77), (42, 77)], 1)), INK)


@icon("info")
def _(s):
    s.solid(circle(48, 48, 41), "#3d9bf0", "#2267b8")
    s.fill(join(circle(48, 26, 7.5), rect(41, 39, 14, 34, 4)), WHITE)


@icon("mail")
def _(s):
    body = rect(5, 18, 86, 62, 7)
    s.solid(body, "#f7f2e2", "#cfc4a4", shine=False)
    s.fill(poly([(8, 22), (88, 22), (48, 60)], 3), "#b9ab86")
    s.fill(poly([(8, 20), (88, 20), (48, 54)], 3), "#fffdf3")
    s.edge(body)
    s.solid(circle(48, 54, 11), RED, depth=4, shine=False, outline=4)


@icon("chest")
def _(s):
    body, lid = rect(8, 44, 80, 42, 6), join(rect(5, 14, 86, 34, 14), rect(5, 34, 86, 16, 3))
    s.solid(body, "#c07a3e", "#86491f", shine=False)
    s.solid(lid, "#d98d4a", "#a05c2a")
    for x in (16, 68):
        s.fill(rect(x, 16.5, 12, 67), "#ffc42e")
        s.fill(rect(x + 8, 16.5, 4, 67), "#dc861b")
    s.edge(body)
    s.edge(lid)
    s.solid(rect(37, 38, 22, 26, 5), "#ffe28a", "#e9a52c", depth=4, shine=False)
    s.fill(circle(48, 51, 4.5), INK)


@icon("star")
def _(s):
    s.solid(star(48, 51, 45, 23, r=4), "#ffd23a", "#f09a1c", depth=8)


@icon("star-second")
def _(s):
    s.solid(star(48, 51, 45, 23, r=4), "#ff6f9d", "#d63b78", depth=8)


@icon("star-empty")
def _(s):
    s.solid(star(48, 51, 45, 23, r=4), "#3a4560", "#2b3449", depth=-5, shine=False)


@icon("heart")
def _(s):
    s.solid(rounded(join(circle(29, 33, 22), circle(67, 33, 22), poly([(9.5, 43), (48, 30), (86.5, 43), (48, 87)])), 3), "#ff5566", "#c22546", depth=8)


@icon("shield")
def _(s):
    body = blob([(48, 5), (66, 13), (88, 15), (86, 50), (72, 76), (48, 91), (24, 76), (10, 50), (8, 15), (30, 13)])
    s.solid(body, "#d9e2f2", "#9aa8c4", shine=False)
    inner = body.buffer(-11)
    s.solid(inner, "#3d9bf0", "#2267b8", depth=0, shine=False, outline=0)
    s.fill(inner.intersection(box(48, 0, 96, 96)), "#2a78c8")
    s.shine(inner, "#c7e6ff", gap=3)


@icon("rocket")
def _(s):
    def tilt(shape):
        return moved(scaled(turned(shape, 45, 48, 48), 0.92, x=48, y=48), -1, 1)
    s.solid(tilt(blob([(38, 76), (58, 76), (54, 94), (48, 103), (42, 94)])), "#ffe14a", "#ff9d2e", depth=5, shine=False)
    s.solid(tilt(poly([(16, 88), (20, 60), (34, 44), (62, 44), (76, 60), (80, 88), (60, 76), (36, 76)], 3)), RED, "#a82a3c", shine=False)
    body = tilt(blob([(48, -10), (63, 16), (65, 44), (60, 76), (36, 76), (31, 44), (33, 16)]))
    s.solid(body, "#f4f6fb", "#b4bfd6", depth=6, shine=False)
    s.fill(body.intersection(tilt(rect(0, -30, 96, 42))), RED)
    s.edge(body)
    s.solid(tilt(circle(48, 36, 9)), CYAN, depth=4, shine=False, outline=4)


@icon("attack")
def _(s):
    def sword(turn):
        blade = turned(poly([(40, 2), (48, -8), (56, 2), (56, 62), (40, 62)], 1), turn, 48, 48)
        s.solid(blade, "#e8eef8", "#9fadc8", depth=5, shine=False)
        s.solid(turned(rect(43, 66, 10, 30, 4), turn, 48, 48), WOOD, depth=3, shine=False)
        s.solid(turned(rect(28, 60, 40, 11, 5), turn, 48, 48), GOLD, depth=4, shine=False)
    sword(-45)
    sword(45)


@icon("clock")
def _(s):
    s.solid(circle(48, 48, 41), ORANGE, "#c9631a")
    s.fill(circle(48, 48, 30), "#fdf8e8")
    s.fill(circle(48, 48, 30).difference(circle(51, 52, 30)), "#cfc4a4")
    s.fill(LineString([(48, 28), (48, 49), (62, 58)]).buffer(4), INK)


@icon("film")
def _(s):
    s.solid(rect(5, 14, 86, 68, 10), "#4a3a78", "#32265a", shine=False)
    for x in (15, 33, 51, 69):
        for y in (21, 66):
            s.fill(rect(x, y, 12, 9, 2.5), "#e6dcff")
    s.fill(rect(12, 34, 72, 28, 3), "#b896ff")
    s.solid(poly([(36, 24), (69, 48), (36, 72)], 5), WHITE, "#cfc4ee", depth=5, shine=False)


@icon("gift")
def _(s):
    s.solid(rect(13, 46, 70, 42, 5), "#ff6b81", "#c43558", shine=False)
    for side in (0, 1):
        loop = oval(32, 19, 17, 10, 25).difference(oval(32, 19, 7, 3, 25))
        s.solid(mirrored(loop, 48) if side else loop, GOLD, "#dc861b", depth=4, shine=False)
    s.solid(rect(6, 28, 84, 22, 5), "#ff8796", "#dd4c69", depth=5)
    s.solid(rect(39, 28, 18, 60), GOLD, "#dc861b", depth=5, shine=False)


@icon("guild")
def _(s):
    s.solid(rect(6, 6, 84, 11, 5), WOOD, depth=4, shine=False)
    s.solid(poly([(16, 15), (80, 15), (80, 90), (48, 72), (16, 90)], 3), "#3d8bf0", "#2459b0", shine=False)
    s.fill(rect(18.5, 17.5, 8, 64), "#ffc42e")
    s.fill(rect(69.5, 17.5, 8, 64), "#dc861b")
    s.fill(star(48, 45, 19, 9, r=1.5), "#fff3c2")


@icon("island")
def _(s):
    s.solid(poly([(4, 56), (92, 56), (74, 78), (58, 91), (36, 89), (18, 74)], 5), "#a8683a", "#74431f", shine=False)
    s.solid(join(oval(48, 56, 44, 11), rect(8, 52, 80, 10, 5)), "#86cf52", "#549a34", depth=5)
    trunk = LineString(curve([(46, 56), (50, 40), (60, 24)])).buffer(4.5)
    s.solid(trunk, "#c98a4c", depth=3, shine=False)
    leaves = join(*(blob([(60, 24), (60 + 11 * a, 24 + b), (60 + 26 * a, 24 + c), (60 + 12 * a, 24 + b + 9)]) for a, b, c in ((1, -13, -2), (-1, -13, -2), (1, -2, 14), (-1, -2, 14))), circle(60, 22, 7))
    s.solid(leaves, "#5dbb4a", "#348436", depth=4, shine=False)


@icon("boss")
def _(s):
    for side in (0, 1):
        horn = blob([(26, 36), (10, 28), (6, 8), (17, 18), (38, 22)])
        s.solid(mirrored(horn, 48) if side else horn, "#d9a441", "#a06f22", depth=4, shine=False)
    s.solid(join(circle(48, 44, 34), rect(26, 56, 44, 33, 9)), "#f3ead0", "#c7b48a", depth=8)
    for side in (0, 1):
        eye = blob([(22, 40), (42, 47), (41, 60), (28, 61)])
        pupil = circle(34, 53, 4)
        s.fill(mirrored(eye, 48) if side else eye, INK)
        s.fill(mirrored(pupil, 48) if side else pupil, "#ff6a3c")
    s.fill(poly([(48, 60), (53, 69), (43, 69)], 1), INK)
    for x in (38, 48, 58):
        s.fill(rect(x - 2, 76, 4, 13), INK)


@icon("boss-hunt")
def _(s):
    """What research adds to the damage against bosses: a horned skull in the sight."""
    ring = join(circle(48, 48, 40).difference(circle(48, 48, 29)), *(turned(rect(43, 2, 10, 24, 4), 90 * i, 48, 48) for i in range(4)))
    s.solid(ring, RED, "#a82c34", depth=5, shine=False, outline=4)
    for side in (0, 1):
        horn = blob([(34, 42), (25, 36), (23, 22), (30, 28), (43, 31)])
        s.solid(mirrored(horn, 48) if side else horn, "#d9a441", "#a06f22", depth=3, shine=False, outline=4)
    s.solid(join(circle(48, 46, 19), rect(36, 52, 24, 19, 5)), "#f3ead0", "#c7b48a", depth=5, shine=False, outline=4)
    for side in (0, 1):
        eye = blob([(34, 44), (45, 48), (44, 55), (37, 55)])
        s.fill(mirrored(eye, 48) if side else eye, INK)
    for x in (43, 53):
        s.fill(rect(x - 1.5, 63, 3, 8), INK)


@icon("plating")
def _(s):
    """What research keeps off: riveted plates, one over the other."""
    for points, light in (([(30, 6), (88, 6), (92, 18), (92, 58), (80, 70), (30, 70)], "#7c8794"), ([(6, 26), (14, 20), (66, 20), (74, 28), (74, 78), (62, 91), (18, 91), (6, 80)], "#b9c4d4")):
        s.solid(poly(points, 5), light, darker(light, 0.35), depth=7)
    s.fill(poly([(16, 46), (40, 32), (64, 46), (64, 56), (40, 42), (16, 56)], 1.5), "#3d9bf0")
    s.fill(poly([(16, 64), (40, 50), (64, 64), (64, 74), (40, 60), (16, 74)], 1.5), "#3d9bf0")
    for x, y in ((16, 32), (64, 32), (18, 81), (62, 81)):
        s.fill(circle(x, y, 4), "#4c5768")
        s.fill(circle(x - 1, y - 1, 2), "#e6edf7")


@icon("flame")
def _(s):
    s.solid(blob([(52, 4), (58, 24), (72, 34), (82, 58), (70, 84), (48, 91), (24, 84), (14, 60), (24, 38), (32, 46), (38, 24)]), "#ff7a2e", "#d9402a", depth=7, shine=False)
    s.fill(blob([(50, 36), (58, 52), (66, 66), (58, 82), (46, 86), (34, 80), (30, 64), (38, 58), (42, 62)]), "#ffc42e")
    s.fill(blob([(48, 60), (55, 72), (49, 82), (41, 78), (42, 70)]), "#fff6c2")


@icon("search")
def _(s):
    s.solid(line([(60, 60), (82, 82)], 16), WOOD, shine=False)
    s.solid(circle(40, 40, 33), "#d9e2f2", "#9aa8c4", shine=False)
    s.solid(circle(40, 40, 21), "#8fe0fa", "#55b8dc", depth=-5, shine=False, outline=4)
    s.shine(circle(40, 40, 21), WHITE, gap=5, width=5)


@icon("refresh")
def _(s):
    def at(angle, r):
        return 48 + r * math.cos(math.radians(angle)), 48 + r * math.sin(math.radians(angle))
    arc = LineString([at(a, 30) for a in range(188, 312, 6)]).buffer(7.5)
    head = poly([at(306, 10), at(306, 50), at(352, 33)], 2)
    for turn in (0, 180):
        s.solid(turned(join(arc, head), turn, 48, 48), WHITE, "#c3cce0", depth=5, shine=False)


@icon("language")
def _(s):
    globe = circle(48, 48, 41)
    s.solid(globe, "#4fb8f2", "#2878c4", depth=8, shine=False)
    land = join(blob([(16, 22), (40, 12), (50, 22), (40, 34), (42, 46), (28, 50), (12, 38)]), blob([(56, 40), (74, 32), (94, 44), (84, 66), (66, 70), (62, 54)]), blob([(26, 66), (44, 62), (50, 76), (40, 92), (28, 84)]))
    land = land.intersection(globe)
    s.fill(land, "#7fd05a")
    s.fill(land.difference(moved(globe, -5, -8)), "#4f9a3c")
    s.edge(globe)
    s.shine(globe, WHITE, width=4, reach=0.25)


@icon("player")
def _(s):
    s.solid(join(oval(48, 90, 40, 28), rect(8, 86, 80, 20)).intersection(rect(0, 0, 96, 91)), "#86b04a", "#56762f", shine=False)
    s.solid(circle(48, 48, 25), "#ffd3a6", "#e3a273", shine=False)
    helmet = join(circle(48, 38, 31).intersection(rect(0, 0, 96, 40)), rect(12, 34, 72, 11, 5))
    s.solid(helmet, "#86b04a", "#56762f", depth=6)
    s.solid(rect(24, 24, 48, 15, 7), "#8fe0fa", "#4aa9cf", depth=4, shine=False, outline=4)
    for x in (39, 57):
        s.fill(oval(x, 54, 3.4, 4.6), INK)
    s.fill(LineString(curve([(41, 64), (48, 67), (55, 64)])).buffer(1.8), INK)


@icon("skull")
def _(s):
    head = rounded(join(oval(48, 40, 36, 33), rect(28, 58, 40, 28, 7)), 4)
    s.solid(head, "#f4f6fb", "#b4bfd6", depth=7, shine=False)
    for x in (33, 63):
        s.fill(oval(x, 43, 10, 11.5), INK)
    s.fill(poly([(48, 54), (54, 64), (42, 64)], 1.5), INK)
    for x in (41, 48, 55):
        s.fill(rect(x - 1.7, 73, 3.4, 12, 1.5), INK)


@icon("aim")
def _(s):
    ring = circle(48, 48, 32).difference(circle(48, 48, 20))
    ticks = [turned(rect(42.5, 5, 11, 26, 4), 90 * i, 48, 48) for i in range(4)]
    s.solid(rounded(join(ring, *ticks), 1), WHITE, "#c3cce0", depth=6, shine=False)
    s.solid(circle(48, 48, 7.5), RED, shine=False)


@icon("hunter")
def _(s):
    """Three claws: who breaks the sturdy, in the lane battle."""
    for x, y, size in ((-28, 4, 0.9), (0, 0, 1), (28, 4, 0.9)):
        claw = blob([(62, 4), (64, 34), (57, 64), (36, 92), (36, 60), (42, 30)])
        s.solid(moved(scaled(claw, size, x=49, y=48), x, y), "#ff5a4a", "#b8283a", depth=5, shine=False)


@icon("warning")
def _(s):
    s.solid(poly([(48, 6), (94, 88), (2, 88)], 8), "#ffd23e", "#e8961c", depth=7, shine=False)
    s.fill(poly([(40, 32), (56, 32), (53, 62), (43, 62)], 2), INK)
    s.fill(circle(48, 73, 6), INK)


@icon("hand")
def _(s):
    """It points up: the finger's tip is in the middle of the upper edge."""
    palm = join(rect(26, 46, 54, 34, 13), rect(29, 5, 19, 60, 9.5), rect(46, 38, 18, 30, 9), rect(62, 43, 17, 28, 8.5))
    thumb = turned(rect(15, 46, 15, 32, 7.5), -24, 22, 72)
    s.solid(rounded(join(palm, thumb), 1), "#fff6e2", "#dcc493", depth=6, shine=False)
    for x in (48.5, 63):
        s.fill(rect(x - 1.5, 48, 3, 15, 1.5), "#b79a66")
    s.solid(rect(30, 75, 46, 16, 5), RED, shine=False)


@icon("mana")
def _(s):
    """What tanks cost in the lane battle: a number stands on it."""
    drop = join(circle(48, 57, 34), poly([(48, 3), (21, 40), (75, 40)], 2))
    s.solid(rounded(drop, 2), VIOLET, "#5a3fc0", depth=8)


if __name__ == "__main__":
    for name, draw in ICONS.items():
        sheet = Sheet()
        draw(sheet)
        sheet.save(f"Icons/{name}", (0, 0, 96, 96))
        x0, y0, x1, y1 = (f(b[i] for b in sheet.bounds) for i, f in enumerate((min, min, max, max)))
        if min(x0, y0) < -0.5 or max(x1, y1) > 96.5:
            print(f"{name} leaves its square: {x0:.0f} {y0:.0f} {x1:.0f} {y1:.0f}")
