"""The game's mark, a tank that looks at you, and the app's icon with it: assets/UI/logo-mark.svg and app-icon.svg."""
import math

from drawing import *
from units_rig import CREAM, CREAM_SHADE, DARK, DARK_SHADE, GLASS, GREEN, GREEN_SHADE


def front_tank(s):
    """256 units wide; the outline is thicker, as it is often seen small."""
    line_width = 8
    for side in (0, 1):
        track = rect(18, 118, 58, 112, 18)
        s.solid(mirrored(track, 128) if side else track, DARK, DARK_SHADE, depth=10, shine=False, outline=line_width)
        for y in (138, 160, 182, 204):
            link = rect(28, y, 38, 11, 4)
            s.fill(mirrored(link, 128) if side else link, "#8590a8")
    s.solid(poly([(56, 142), (200, 142), (188, 214), (68, 214)], 12), GREEN, GREEN_SHADE, depth=14, shine=False, outline=line_width)
    s.solid(poly([(14, 116), (30, 96), (226, 96), (242, 116), (238, 138), (18, 138)], 9), CREAM, CREAM_SHADE, depth=10, shine=False, outline=line_width)
    s.solid(blob([(54, 106), (54, 66), (84, 30), (128, 22), (172, 30), (202, 66), (202, 106), (128, 116)]), GREEN, GREEN_SHADE, depth=14, outline=line_width)
    for side in (0, 1):
        eye = poly([(72, 58), (112, 70), (110, 92), (78, 90)], 7)
        s.solid(mirrored(eye, 128) if side else eye, GLASS, "#37a9d4", depth=6, shine=False, outline=6)
        lamp = circle(80, 166, 11)
        s.solid(mirrored(lamp, 128) if side else lamp, "#ffe98a", "#f0a92c", depth=5, shine=False, outline=6)
    s.fill(turned(rect(84, 67, 7, 18, 3), 18, 87, 76), "#ecfdff")
    s.fill(turned(rect(157, 71, 7, 16, 3), 18, 160, 78), "#ecfdff")
    s.solid(circle(128, 142, 42), CREAM, CREAM_SHADE, depth=11, outline=line_width)
    s.solid(circle(128, 142, 25), "#2b3449", INK, depth=-8, shine=False, outline=6)
    s.solid(star(128, 34, 23, 11, r=2), "#ffd23a", "#f09a1c", depth=6, shine=False, outline=6)


def mark():
    s = Sheet()
    front_tank(s)
    s.save("UI/logo-mark")


def app_icon():
    s = Sheet()
    tile = rect(0, 0, 256, 256, 56)
    s.fill(tile, s.linear(0, 0, 0, 256, [(0, "#ffb83a", 1), (1, "#f2642a", 1)]))
    rays = []
    for i in range(12):
        a, b = (math.radians(30 * i + k) for k in (-7.5, 7.5))
        rays.append(poly([(128, 128), (128 + 300 * math.cos(a), 128 + 300 * math.sin(a)), (128 + 300 * math.cos(b), 128 + 300 * math.sin(b))]))
    s.fill(join(*rays).intersection(tile), "#ffe27a", 0.55)
    s.fill(tile.intersection(oval(128, 262, 190, 62)), "#7a3f2c", 0.55)
    tank = Sheet()
    front_tank(tank)
    s.items += ['<g transform="translate(12 17) scale(0.906)">', *tank.items, "</g>"]
    s.edge(tile.buffer(-4), width=8)
    s.save("UI/app-icon", (0, 0, 256, 256))


if __name__ == "__main__":
    mark()
    app_icon()
