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
end = {"name": "Barrier", "layer": "Ground", "Ground": {"depth": 30, "points": [{"at": (x, 0)} for x in (-30, -28, -20, -10, 0)]},
       "EdgeCollider": {"friction": 1}, "children": [{"name": "Wall", "at": [-9, 10], "layer": "Ground", "BoxCollider": {"size": [1, 20]}}]}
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
