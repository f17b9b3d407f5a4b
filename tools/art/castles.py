"""The two fortresses of the lane battle, 64 units to the metre, their foot on y = 0. Both look to the right; the game mirrors the right one.
Tanks come out from behind `front` and pass before `back`. Run it: /usr/bin/python3 castles.py"""
from drawing import INK, Sheet, circle, curve, darker, join, line, oval, poly, rect, star

SIDES = {"green": ("#86b04a", "#56762f", "#f3ead0", "#cdb98c", "#f5c542"), "rust": ("#c8553d", "#8a3327", "#a9b4c4", "#71809a", "#ffd76a")}


def battlements(x, y, w, count, tall=30):
    """A parapet with its merlons, y is its lower edge."""
    step = w / (count * 2 - 1)
    return join(rect(x, y - tall, w, tall, 3), *(rect(x + 2 * i * step, y - 2 * tall, step, tall + 6, 3) for i in range(count)))


def bricks(s, area, color, rows, seed=3):
    """A few stones that show, scattered over a wall."""
    x0, y0, x1, y1 = area.bounds
    for i in range(rows):
        seed = (seed * 73 + 41) % 101
        x = x0 + 18 + (x1 - x0 - 80) * seed / 101
        stone = rect(x, y0 + 24 + (y1 - y0 - 60) * i / rows, 40, 17, 4)
        s.fill(stone.intersection(area.buffer(-10)), color)


def window(s, x, y, lit):
    hole = join(rect(x - 13, y, 26, 40), circle(x, y, 13))
    s.solid(hole.buffer(7), "#8d93a8", depth=4, shine=False, outline=4)
    s.fill(hole, "#2a2f45")
    s.fill(join(rect(x - 8, y + 14, 16, 26), circle(x, y + 12, 8)), lit)


def back(colors):
    main, dark, wall, shade, gold = colors
    s = Sheet()
    s.solid(rect(-36, -520, 128, 520, 4), wall, shade, depth=16)  # the keep
    bricks(s, rect(-36, -500, 128, 300), shade, 8)
    s.solid(battlements(-52, -500, 160, 4), wall, shade, depth=8)
    s.solid(poly([(-34, -560), (28, -690), (90, -560)], 5), main, dark, depth=12)
    window(s, 28, -420, gold)
    s.solid(rect(66, -300, 226, 300, 4), wall, shade, depth=14)  # the gatehouse
    bricks(s, rect(66, -300, 226, 110), shade, 3, 8)
    s.solid(battlements(54, -290, 250, 6), wall, shade, depth=8)
    s.solid(rect(60, -262, 238, 26, 4), main, dark, depth=6)
    arch = join(rect(104, -150, 150, 150), oval(179, -150, 75, 60))
    s.solid(arch.buffer(14).intersection(rect(0, -400, 400, 400)), "#7c8194", depth=6, shine=False)
    s.fill(arch, "#20253a")
    s.fill(arch.intersection(rect(0, -60, 400, 60)), "#2d3450")
    for i in range(5):  # the portcullis, drawn up
        s.solid(poly([(116 + i * 28, -215), (130 + i * 28, -215), (130 + i * 28, -150), (123 + i * 28, -134), (116 + i * 28, -150)], 1).intersection(arch),
                "#98a2b8", depth=3, shine=False, outline=3)
    return s


def front(colors):
    main, dark, wall, shade, gold = colors
    s = Sheet()
    body = poly([(-350, 0), (-330, -330), (50, -330), (70, 0)], 5)
    s.solid(body, wall, shade, depth=18)
    bricks(s, rect(-320, -230, 350, 220), shade, 9, 17)
    s.solid(battlements(-350, -318, 420, 7, 34), wall, shade, depth=9)
    s.solid(rect(-340, -292, 400, 40, 5), main, dark, depth=9)
    shield = poly([(-190, -236), (-90, -236), (-90, -160), (-140, -96), (-190, -160)], 8)
    s.solid(shield, main, dark, depth=8)
    s.solid(poly([(-166, -190), (-140, -216), (-114, -190), (-114, -170), (-140, -194), (-166, -170)], 2), gold, depth=4, shine=False, outline=3)
    s.solid(poly([(-166, -158), (-140, -184), (-114, -158), (-114, -138), (-140, -162), (-166, -138)], 2), gold, depth=4, shine=False, outline=3)
    window(s, -270, -190, gold)
    window(s, -10, -190, gold)
    s.solid(rect(-362, -38, 444, 40, 6), darker(shade, 0.12), depth=9)
    return s


def crack(s, points, width=9):
    s.fill(line(points, width + 5), "#ffffff", 0.35)
    s.fill(line(points, width), INK)


def hole(s, x, y, r, wall):
    """Where a shell went in: a bitten edge, the dark behind it."""
    edge = star(x, y, r * 1.15, r * 0.78, 7, x, 3)
    s.solid(edge, darker(wall, 0.3), depth=5, shine=False, outline=4)
    s.fill(edge.buffer(-r * 0.25), "#20253a")


def scars(colors):
    first, second = Sheet(), Sheet()
    crack(first, [(-250, -120), (-232, -86), (-246, -58), (-222, -20)])
    crack(first, [(-232, -86), (-206, -74)], 6)
    crack(first, [(30, -250), (14, -214), (32, -176), (18, -140)])
    hole(first, -54, -98, 30, colors[2])
    hole(second, -300, -84, 34, colors[2])
    hole(second, -212, -268, 40, colors[2])
    hole(second, 26, -290, 36, colors[2])
    crack(second, [(-110, -100), (-120, -64), (-100, -40), (-112, -4)])
    crack(second, [(-180, -230), (-214, -204), (-204, -160)])
    return first, second


def ruin(colors):
    main, dark, wall, shade, _ = colors
    s = Sheet()
    s.solid(poly([(70, 0), (74, -120), (96, -96), (112, -170), (140, -120), (152, 0)], 3), wall, shade, depth=9)
    s.solid(poly([(232, 0), (238, -84), (262, -110), (290, -60), (292, 0)], 3), wall, shade, depth=9)
    s.solid(poly([(-350, 0), (-340, -150), (-306, -120), (-280, -186), (-246, -96), (-200, -118), (-160, -50), (-90, -80), (-40, -34), (30, -60), (70, 0)], 4),
            wall, shade, depth=12)
    bricks(s, rect(-330, -90, 200, 90), shade, 3, 5)
    s.solid(poly([(-150, 0), (-132, -42), (-60, -52), (-40, 0)], 5), main, dark, depth=7)
    for x, y, r in ((-10, -14, 26), (44, -10, 20), (196, -12, 24), (226, -8, 16), (-200, -12, 22)):
        s.solid(rect(x - r, y - r * 0.7, 2 * r, r * 1.5, 6), shade, depth=6)
    return s


def pieces(colors):
    main, dark, wall, shade, gold = colors
    shapes = [(poly([(-60, 60), (0, -64), (60, 60)], 5), main, dark), (battlements(-80, 40, 160, 3, 34), wall, shade), (rect(-50, -40, 100, 80, 6), wall, shade),
              (poly([(-46, 40), (-50, -30), (-12, -46), (40, -28), (50, 34)], 4), wall, shade), (rect(-70, -18, 140, 36, 5), main, dark),
              (rect(-30, -24, 60, 48, 6), shade, darker(shade)), (poly([(-34, 26), (-24, -28), (30, -22), (36, 22)], 4), wall, shade)]
    for shape, light, deep in shapes:
        s = Sheet()
        s.solid(shape, light, deep, depth=9)
        yield s


def flag(colors):
    main, dark, *_, gold = colors
    s = Sheet()
    cloth = poly(curve([(0, -34), (40, -42), (80, -30), (126, -38)]) + curve([(126, 30), (80, 38), (40, 26), (0, 34)]), 1)
    s.solid(cloth, main, dark, depth=7)
    s.fill(circle(56, -2, 15), gold)
    return s


if __name__ == "__main__":
    for name, colors in SIDES.items():
        folder = f"Level/CommanderMode/castle-{name}/"
        made = {"back": back(colors), "front": front(colors), "ruin": ruin(colors), "flag": flag(colors)}
        made["scars-1"], made["scars-2"] = scars(colors)
        made |= {f"wreck-{i + 1}": s for i, s in enumerate(pieces(colors))}
        for part, sheet in made.items():
            x, y, w, h = sheet.save(folder + part)
            if name == "green" and "wreck" not in part:
                print(f"{part}: at [{x / 64:.2f}, {-y / 64:.2f}], size {w / 64:.2f} x {h / 64:.2f}")
