"""Shots, blasts and dust: assets/Shots/. Those in `glowing` are made for additive drawing: no outline, white core, coloured rim."""
import math
import random

from drawing import *

HOT = [(0, "#ffffff", 1), (0.35, "#fff3b0", 1), (0.6, "#ffc23a", 0.9), (0.82, "#ff7a1e", 0.5), (1, "#ff4a10", 0)]


def ball(s, x, y, r, stops):
    """A soft round light; a little wider than its gradient, which some renderers end early."""
    s.fill(circle(x, y, r), s.radial(x, y, r, [(o * 0.94, c, a) for o, c, a in stops]))


def shells():
    for name, length, height, tip, case in (("shell", 46, 22, "#ffd23a", "#d9822a"), ("heavy-shell", 62, 34, "#ffbe32", "#7c4a9a"),
                                            ("bullet", 26, 11, "#ffe98a", "#e09a2c"), ("enemy-shell", 46, 22, "#ff4a3c", "#9c2438"),
                                            ("enemy-bullet", 26, 11, "#ff5a4a", "#b02a3c"), ("enemy-heavy-shell", 62, 34, "#ff4a3c", "#7c4a9a")):
        s = Sheet()
        nose = length * 0.45
        body = join(oval(length - nose, height / 2, nose, height / 2), rect(0, 0, length - nose, height, 3))
        thick = 4 if height < 20 else OUTLINE
        s.solid(body, tip, darker(tip, 0.25), depth=height * 0.28, shine=False, outline=0)
        band = rect(0, 0, length * 0.3, height).intersection(body)
        s.fill(band, case)
        s.fill(band.difference(rect(0, 0, length, height * 0.68)), darker(case, 0.3))
        s.fill(rect(length * 0.42, height * 0.22, length * 0.34, height * 0.17, height * 0.08), "#ffffff")
        s.edge(body, width=thick)
        s.save(f"Shots/{name}")

    s = Sheet()
    for side in (1, -1):
        fin = poly([(-4, -7), (14, -7), (32, 12), (6, 12)], 1)
        s.solid(fin if side > 0 else affinity.scale(fin, 1, -1, origin=(0, 17)), "#ee4b4b", depth=3, shine=False, outline=4)
    s.solid(rect(-6, 11, 12, 12, 2), "#4a5268", depth=3, shine=False, outline=4)
    body = join(rect(4, 6, 50, 22, 5), oval(52, 17, 20, 11))
    s.solid(body, "#f4f6fb", "#b4bfd6", depth=7, shine=False)
    s.fill(body.intersection(box(52, 0, 99, 40)), "#ee4b4b")
    s.fill(body.intersection(box(52, 21, 99, 40)), "#b22c3c")
    s.fill(rect(20, 6, 7, 22), "#ee4b4b")
    s.edge(body)
    s.save("Shots/rocket")


def layered(s, shape, steps=((0, "#ff5a1e", 0.55), (4, "#ff9a2e", 0.9), (9, "#ffd75a", 1), (15, "#ffffff", 1))):
    """A flat glow that brightens in steps towards its core."""
    for inset, color, opacity in steps:
        s.fill(shape.buffer(-inset), color, opacity)


def flashes():
    # The muzzle lies at the left edge's middle.
    s = Sheet()
    ball(s, 60, 60, 60, [(0, "#ffb03a", 0.65), (1, "#ff6a1e", 0)])
    layered(s, rounded(poly([(3, 48), (40, 34), (52, 6), (70, 36), (104, 16), (98, 44), (146, 60), (98, 76), (104, 104), (70, 84), (52, 114), (40, 86), (3, 72)]), 3))
    s.save("Shots/muzzle-flash-1", (0, 0, 148, 120))
    s = Sheet()
    ball(s, 60, 60, 58, [(0, "#ff9a2e", 0.5), (1, "#ff5a1e", 0)])
    for x, y, r in ((40, 44, 17), (66, 60, 21), (42, 78, 15), (96, 54, 12), (100, 74, 9), (120, 62, 7)):
        layered(s, circle(x, y, r), ((0, "#ff5a1e", 0.5), (4, "#ffa63a", 0.9), (9, "#fff0b8", 1)))
    s.save("Shots/muzzle-flash-2", (0, 0, 148, 120))

    s = Sheet()
    ball(s, 64, 64, 64, [(0, "#ffb03a", 0.7), (1, "#ff6a1e", 0)])
    points = []
    for i in range(18):
        angle, r = math.radians(20 * i - 90), 23 if i % 2 else (62, 48, 55)[i // 2 % 3]
        points.append((64 + r * math.cos(angle), 64 + r * math.sin(angle)))
    layered(s, poly(points, 0.8), ((0, "#ff6a1e", 0.7), (3, "#ffb03a", 1), (7, "#ffe98a", 1), (11, "#ffffff", 1)))
    s.save("Shots/impact", (0, 0, 128, 128))


def blasts():
    chance = random.Random(4)

    def lumps(n, spread, size):
        out = [circle(64, 64, 34)]
        for i in range(n):
            angle = 2 * math.pi * i / n + chance.uniform(-0.2, 0.2)
            out.append(circle(64 + spread * math.cos(angle), 64 + spread * math.sin(angle), size * chance.uniform(0.8, 1.2)))
        return rounded(join(*out), 2)

    s = Sheet()
    ball(s, 64, 64, 64, HOT)
    s.save("Shots/fireball-glow", (0, 0, 128, 128))
    s = Sheet()
    layered(s, lumps(8, 34, 18), ((0, "#f0501e", 0.9), (7, "#ff8f2a", 1), (16, "#ffd04a", 1), (27, "#fffbe0", 1)))
    s.save("Shots/fireball", (0, 0, 128, 128))

    for name, light, dark in (("smoke", "#6f6a7c", "#4d485c"), ("dust", "#e9d9b4", "#c9b184")):
        s = Sheet()
        shape = lumps(7, 30, 19)
        s.fill(shape, dark)
        s.fill(shape.intersection(moved(shape, -7, -11)).buffer(-3).buffer(3), light)
        s.fill(shape.buffer(-9).intersection(moved(shape, -26, -36)).buffer(-4).buffer(4), lighter(light, 0.3))
        s.save(f"Shots/{name}", (0, 0, 128, 128))

    s = Sheet()
    ball(s, 24, 24, 24, [(0, "#ffffff", 1), (0.25, "#fff3b0", 1), (0.5, "#ffb03a", 0.6), (1, "#ff6a1e", 0)])
    s.save("Shots/spark", (0, 0, 48, 48))
    for name, rim, middle in (("streak", "#ff8a2e", "#ffe08a"), ("enemy-streak", "#ff2420", "#ff7060")):
        s = Sheet()
        streak = blob([(0, 10), (60, 3), (76, 10), (60, 17)])
        s.fill(streak, rim, 0.7)
        s.fill(scaled(streak, 0.85, 0.55, 76, 10), middle)
        s.fill(scaled(streak, 0.6, 0.3, 72, 10), "#ffffff")
        s.save(f"Shots/{name}")

    s = Sheet()
    paint = s.radial(128, 128, 128, [(0.6, "#ffffff", 0), (0.78, "#ffc86a", 0.35), (0.87, "#ffffff", 1), (0.92, "#ffb03a", 0.7), (0.97, "#ff6a1e", 0)])
    s.fill(circle(128, 128, 128).difference(circle(128, 128, 70)), paint)
    s.save("Shots/ring", (0, 0, 256, 256))


def debris():
    for i, (points, color) in enumerate((([(0, 4), (14, 0), (24, 10), (16, 20), (4, 16)], "#9aa6b6"), ([(0, 0), (26, 4), (20, 14), (4, 12)], "#7a6a6e"),
                                         ([(6, 0), (20, 6), (14, 22), (0, 14)], "#c8553d"))):
        s = Sheet()
        s.solid(poly(points, 1.5), color, depth=5, shine=False, outline=4)
        s.save(f"Shots/debris-{i + 1}")


if __name__ == "__main__":
    for draw in (shells, flashes, blasts, debris):
        draw()
