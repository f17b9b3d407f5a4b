#!/usr/bin/python3
"""Writes the terrain: assets/Level/Module/. Each piece begins and ends level at height 0, so that any two fit together.

A piece is a list of landmarks, (x, height); the ground draws one smooth line through them. Its heights are scaled a little, until the line
is a whole number of repeats of the edge's picture long: then grass and snow go on across the joints too."""
import json, math, os

FOLDER = os.path.join(os.path.dirname(__file__), "../../assets/Level/Module")
REPEAT = 4  # units that one picture of the edge, and one of the body, takes
BEYOND = 2  # units that a piece reaches into its neighbours
STEEPEST = 21  # degrees


def curve(points):
    """The line as the ground draws it (src/engine/stage/ground.cpp)."""
    def handle(i, side):
        if i in (0, len(points) - 1):
            return (0, 0)
        (x0, y0), (x1, y1) = points[i - 1], points[i + 1]
        length = math.dist(points[i], points[i + side]) / 3 * side / math.dist((x0, y0), (x1, y1))
        return ((x1 - x0) * length, (y1 - y0) * length)

    line = [points[0]]
    for i in range(len(points) - 1):
        a, d = points[i], points[i + 1]
        b, c = handle(i, 1), handle(i + 1, -1)
        b, c = (a[0] + b[0], a[1] + b[1]), (d[0] + c[0], d[1] + c[1])
        steps = math.ceil((math.dist(a, b) + math.dist(b, c) + math.dist(c, d)) / 0.5)
        for k in range(1, steps + 1):
            t, s = k / steps, 1 - k / steps
            line.append(tuple(p * s**3 + q * 3 * s * s * t + r * 3 * s * t * t + e * t**3 for p, q, r, e in zip(a, b, c, d)))
    return line


def length(line):
    return sum(math.dist(p, q) for p, q in zip(line, line[1:])) - 2 * BEYOND


def piece(name, width, landmarks, **more):
    def points(scale):
        inside = [(x, round(y * scale, 3)) for x, y in landmarks]
        return [(-BEYOND, 0), (0, 0), (4, 0), (10, 0)] + inside + [(width - 10, 0), (width - 4, 0), (width, 0), (width + BEYOND, 0)]

    scale = 1
    if landmarks:
        extra = length(curve(points(1))) - width
        wanted = max(1, round(extra / REPEAT)) * REPEAT
        low, high = 0.3, 2
        for _ in range(40):
            scale = (low + high) / 2
            low, high = (scale, high) if length(curve(points(scale))) - width < wanted else (low, scale)
    line = curve(points(scale))
    steepest = max(abs(math.degrees(math.atan2(q[1] - p[1], q[0] - p[0]))) for p, q in zip(line, line[1:]))
    print(f"{name}: heights times {scale:.2f}, {min(y for _, y in line):.1f} to {max(y for _, y in line):.1f}, up to {steepest:.0f} degrees")
    assert steepest <= STEEPEST and width % REPEAT == 0

    ground = {"depth": 30, "points": [{"at": p} for p in points(scale)]}
    node = {"layer": "Ground", "Module": {}, "Ground": ground, "EdgeCollider": {"friction": 1}} | more
    with open(os.path.join(FOLDER, name + ".json"), "w") as file:
        file.write("// Written by tools/level/modules.py.\n" + json.dumps(node) + "\n")


# The first battle's lessons are learnt on level ground. Its second child, ground that ends at a wall, is there when the tank may not drive
# back without end.
end = {"name": "Barrier", "layer": "Ground", "Ground": {"depth": 30, "points": [{"at": (x, 0)} for x in (-56, -28, -20, -10, 0)]},
       "EdgeCollider": {"friction": 1}, "children": [{"name": "Wall", "at": [-19, 10], "layer": "Ground", "BoxCollider": {"size": [21, 20]}}]}
piece("0-start", 56, [], children=[{"name": "Scenery"}, end])

# Soft hills and hollows, no two alike.
piece("1-hills", 288, [(26, 2.2), (44, 0.6), (62, 3.4), (84, -0.6), (104, 2.6), (122, 1.4), (146, 5.2), (172, 0.2), (190, 1.8), (208, -1),
                       (234, 3.6), (258, 0.8)])

# A run-up, then a row of even waves to dance over.
piece("2-waves", 288, [(28, 1), (48, -1), (62, 2.4), (76, -1), (90, 2.6), (104, -1), (118, 2.8), (132, -1), (146, 2.6), (160, -1), (174, 2.4),
                       (190, -0.6), (214, 1.6), (232, 1.4), (256, -0.8)])

# The long climb: one mountain with a shoulder on the way up and a wide view on top.
piece("3-mountain", 320, [(30, 0.6), (54, 5), (72, 6.2), (88, 6.6), (112, 12), (132, 15), (148, 15.6), (164, 15), (186, 9), (204, 6.2),
                          (220, 5.8), (244, 1.4), (266, -0.6), (288, 0.8)])

# Terraces: up in steps, a plateau, down in steps.
piece("4-terraces", 320, [(22, 0.2), (40, 4), (54, 4.4), (68, 4.2), (86, 8), (102, 8.4), (124, 8.2), (144, 8.4), (162, 5), (178, 4.4),
                          (194, 4.6), (212, 0.6), (228, -1.8), (246, -2.2), (264, -1.6), (286, 1.2)])

# From here on, ground that a flat shot hits. Ridges as far apart as two tanks that fight: whoever waits behind the next one has cover.
piece("5-ridges", 288, [(34, 3.6), (53, -0.4), (72, 3.8), (91, -0.2), (113, 4.4), (134, 0), (154, 3.6), (173, -0.6), (194, 4), (216, 0.2),
                        (238, 3.4), (259, 0.2)])

# Steps up, each as high as a tank, then one long way down: enemies stand above.
piece("6-stairs", 336, [(22, 0.2), (38, 3.2), (55, 3.4), (72, 6.6), (89, 6.8), (106, 10), (122, 10.2), (139, 13.4), (163, 13.6),
                        (192, 9.6), (223, 5.8), (254, 2.4), (286, -0.6), (310, 0.4)])

# Steps down: shots fly over who waits below.
piece("7-descent", 336, [(29, 1.2), (60, 5), (91, 9), (120, 12.6), (142, 13), (161, 9.6), (178, 9.4), (197, 6), (214, 5.8), (233, 2.4),
                         (250, 2.2), (269, -1.2), (290, -1.4), (312, 0.4)])

# Deep hollows in level ground.
piece("8-hollows", 312, [(26, 0), (48, -4.4), (58, -4.4), (79, 0.2), (98, 0.2), (122, -5), (132, -5), (156, 0.4), (175, 0.2), (197, -4.2),
                         (209, -4.2), (230, 0.2), (250, 0.4), (269, -2.4), (288, 0.2)])

# A wide valley with a hump in its middle, and its slopes face each other.
piece("9-valley", 288, [(31, -3), (53, -7), (74, -8), (96, -5), (110, -4.2), (125, -5), (146, -8.4), (168, -7.4), (192, -3), (214, 1),
                        (235, 2.6), (257, 0.8)])

# Lone mounds on a plain, far enough apart to take aim between them.
piece("a-mounds", 336, [(31, 0), (50, 4.2), (70, 0), (101, 0.2), (122, 4.8), (144, 0), (173, -0.2), (192, 4), (211, 0), (240, 0.2),
                        (262, 4.8), (283, 0), (307, 0.2)])

# Two tops with a saddle between them.
piece("b-saddle", 312, [(31, 2), (58, 7), (79, 10.4), (98, 9.6), (120, 5.4), (137, 4.6), (154, 5.6), (175, 10), (192, 11), (214, 8.4),
                        (240, 3.4), (266, -0.4), (288, -0.4)])

# Small humps on the way up a hill, small hollows on the way down.
piece("c-rough-hill", 312, [(29, 2.4), (43, 1.6), (62, 5), (77, 4.2), (96, 7.8), (110, 7), (132, 10.4), (154, 10), (173, 6.2), (187, 7.2),
                            (209, 3), (223, 4), (245, -0.2), (262, 1), (283, -0.8)])
