"""The lucky wheel: its disc of eight pieces, its rim, hub and pointer. UI/, around the same middle."""
from drawing import *

R = 380
PIECES = 8
COLOURS = ["#ffb52e", "#3f7fd0", "#f4f1e4", "#7c54c8"]


def sector(i, inner, outer):
    """The first one stands at the top; clockwise."""
    half = 180 / PIECES
    points = []
    for step in range(13):
        a = math.radians(360 / PIECES * i - half + 2 * half * step / 12 - 90)
        points.append((math.cos(a), math.sin(a)))
    return Polygon([(outer * x, outer * y) for x, y in points] + [(inner * x, inner * y) for x, y in reversed(points)]).buffer(0)


def disc():
    s = Sheet()
    for i in range(PIECES):
        colour = COLOURS[i % len(COLOURS)]
        s.fill(sector(i, 40, R), colour)
        s.fill(sector(i, R - 74, R), darker(colour, 0.14))
        s.fill(sector(i, 40, 150), darker(colour, 0.22), 0.5)
    for i in range(PIECES):
        a = math.radians(360 / PIECES * (i + 0.5) - 90)
        s.fill(line([(0, 0), (R * math.cos(a), R * math.sin(a))], 7), INK)
    s.save("UI/wheel-disc", (-R, -R, 2 * R, 2 * R))


def rim():
    s = Sheet()
    ring = circle(0, 0, R + 46).difference(circle(0, 0, R - 8))
    s.fill(ring, "#c8402f")
    s.fill(ring.difference(moved(ring, -5, -9)), "#8c2532")
    s.edge(circle(0, 0, R + 46), width=6)
    s.edge(circle(0, 0, R - 8), width=6)
    for i in range(2 * PIECES):
        a = math.radians(360 / (2 * PIECES) * i)
        x, y = (R + 19) * math.cos(a), (R + 19) * math.sin(a)
        s.fill(circle(x, y, 15), INK)
        s.fill(circle(x, y, 12), "#fff2b8" if i % 2 else "#ffd04a")
        s.fill(circle(x - 4, y - 4, 4), "#ffffff")
    s.save("UI/wheel-rim", (-R - 52, -R - 52, 2 * R + 104, 2 * R + 104))


def hub():
    s = Sheet()
    s.solid(circle(0, 0, 74), "#ffb52e", depth=10)
    s.solid(star(0, 2, 44, 21, r=3), "#fff6dc", depth=6, shine=False)
    s.save("UI/wheel-hub")


def pointer():
    s = Sheet()
    s.solid(poly([(-34, -46), (34, -46), (40, -14), (0, 62), (-40, -14)], 7), "#f4f1e4", depth=8)
    s.solid(circle(0, -16, 13), "#c8402f", depth=4, shine=False, outline=4)
    s.save("UI/wheel-pointer")


disc()
rim()
hub()
pointer()
