"""Shapes and the one style that all pictures share.

A shape is a polygon, in SVG units with y downwards, so shapes can be joined, cut and grown freely. Sheet collects what is drawn and writes it,
cropped to its content. `solid` is the game's look: two tones lit from the upper left, one highlight, a thick outline."""
import colorsys
import math
from pathlib import Path

try:
    from shapely import affinity
    from shapely.geometry import LineString, MultiPolygon, Point, Polygon, box
    from shapely.ops import unary_union
except ImportError:
    raise SystemExit("This needs the Debian package python3-shapely: apt-get install python3-shapely")

ASSETS = Path(__file__).resolve().parents[2] / "assets"
INK = "#1b2030"
OUTLINE = 5


# Shapes

def rect(x, y, w, h, r=0):
    return box(x, y, x + w, y + h) if r <= 0 else box(x + r, y + r, x + w - r, y + h - r).buffer(r, 12)


def circle(x, y, r):
    return Point(x, y).buffer(r, 20)


def oval(x, y, rx, ry, turn=0):
    return affinity.rotate(affinity.scale(circle(x, y, 1), rx, ry, origin=(x, y)), turn, origin=(x, y))


def rounded(shape, r):
    """Rounds outer and inner corners."""
    return shape.buffer(-r, 10).buffer(2 * r, 10).buffer(-r, 10)


def poly(points, r=0):
    shape = Polygon(points).buffer(0)
    return rounded(shape, r) if r else shape


def line(points, width):
    return LineString(points).buffer(width / 2, 10)


def curve(points, closed=False, steps=10):
    """A smooth line through the points."""
    n, out = len(points), []
    for i in range(n if closed else n - 1):
        pick = (lambda k: points[k % n]) if closed else (lambda k: points[min(max(k, 0), n - 1)])
        a, b, c, d = pick(i - 1), pick(i), pick(i + 1), pick(i + 2)
        for s in range(steps):
            t = s / steps
            out.append(tuple(0.5 * (2 * b[k] + (c[k] - a[k]) * t + (2 * a[k] - 5 * b[k] + 4 * c[k] - d[k]) * t * t
                                    + (3 * b[k] - a[k] - 3 * c[k] + d[k]) * t ** 3) for k in (0, 1)))
    return out if closed else out + [points[-1]]


def blob(points):
    return Polygon(curve(points, True)).buffer(0)


def star(x, y, outer, inner, n=5, turn=-90, r=0):
    points = []
    for i in range(2 * n):
        angle, size = math.radians(turn + 180 * i / n), inner if i % 2 else outer
        points.append((x + size * math.cos(angle), y + size * math.sin(angle)))
    return poly(points, r)


def gear(x, y, outer, inner, teeth, r=2, turn=0):
    width = 0.55 * 2 * math.pi * inner / teeth
    parts = [circle(x, y, inner)]
    for i in range(teeth):
        parts.append(turned(rect(x - width / 2, y - outer, width, outer), turn + 360 * i / teeth, x, y))
    return rounded(join(*parts), r)


def join(*shapes):
    return unary_union(shapes)


def moved(shape, x, y=0):
    return affinity.translate(shape, x, y)


def turned(shape, degrees, x=0, y=0):
    return affinity.rotate(shape, degrees, origin=(x, y))


def scaled(shape, sx, sy=None, x=0, y=0):
    return affinity.scale(shape, sx, sx if sy is None else sy, origin=(x, y))


def mirrored(shape, x=0):
    return affinity.scale(shape, -1, 1, origin=(x, 0))


# Colours

def mix(a, b, t):
    pair = [[int(c[i:i + 2], 16) for i in (1, 3, 5)] for c in (a, b)]
    return "#" + "".join(f"{round(p + (q - p) * t):02x}" for p, q in zip(*pair))


def darker(color, t=0.3):
    """Shade stays colourful: it gains saturation and turns a little towards violet."""
    h, s, v = colorsys.rgb_to_hsv(*(int(color[i:i + 2], 16) / 255 for i in (1, 3, 5)))
    h += (-0.05 if h < 0.2 else 0.05) * t * min(1, 3 * s)
    r, g, b = colorsys.hsv_to_rgb(h % 1, min(1, s * (1 + 0.35 * t) + 0.06 * t), v * (1 - 0.85 * t))
    return f"#{round(r * 255):02x}{round(g * 255):02x}{round(b * 255):02x}"


def lighter(color, t=0.3):
    return mix(color, "#fffbe6", t)


# Pictures

def outline_of(shape):
    """A shape as path data."""
    shape = shape.simplify(0.04)
    polygons = shape.geoms if isinstance(shape, MultiPolygon) or shape.geom_type == "GeometryCollection" else [shape]
    data = []
    for polygon in polygons:
        if polygon.geom_type != "Polygon" or polygon.area < 0.3:
            continue
        for ring in [polygon.exterior, *polygon.interiors]:
            data.append("M" + " ".join(f"{x:.1f},{y:.1f}".replace(".0", "") for x, y in ring.coords[:-1]) + "Z")
    return "".join(data)


class Sheet:
    def __init__(self):
        self.items, self.gradients, self.bounds = [], [], []
        self.drawn = []  # (shape, colour, width of the outline or 0): for whoever cuts it up again

    def fill(self, shape, color, opacity=1):
        if shape.is_empty:
            return
        self.bounds.append(shape.bounds)
        self.drawn.append((shape, color, 0))
        alpha = f' fill-opacity="{opacity:g}"' if opacity < 1 else ""
        self.items.append(f'<path d="{outline_of(shape)}" fill="{color}" fill-rule="evenodd"{alpha}/>')

    def edge(self, shape, color=INK, width=OUTLINE):
        self.bounds.append(shape.buffer(width / 2).bounds)
        self.drawn.append((shape, color, width))
        self.items.append(f'<path d="{outline_of(shape)}" fill="none" stroke="{color}" stroke-width="{width:g}" stroke-linejoin="round"/>')

    def solid(self, shape, light, dark=None, depth=7, shine=True, outline=OUTLINE):
        self.fill(shape, light)
        self.fill(shape.difference(moved(shape, -depth * 0.6, -depth)), dark or darker(light))
        if shine:
            self.shine(shape, lighter(light, 0.6))
        if outline:
            self.edge(shape, width=outline)

    def shine(self, shape, color="#ffffff", gap=6, width=4, reach=0.34, opacity=1):
        """A short bright stroke along the upper left edge."""
        inner = shape.buffer(-gap)
        if inner.is_empty:
            return
        x0, y0, x1, y1 = inner.bounds
        rim = inner.difference(moved(inner, width * 0.7, width))
        reach *= max(x1 - x0, y1 - y0)
        corner = min(((x + y * 1.2, x, y) for part in getattr(inner, "geoms", [inner]) for x, y in part.exterior.coords))
        glint = rim.intersection(circle(corner[1], corner[2], max(reach, 7))).buffer(-0.6).buffer(0.6)
        if glint.geom_type == "MultiPolygon":
            glint = max(glint.geoms, key=lambda part: part.area)
        self.fill(glint, color, opacity)

    def radial(self, x, y, r, stops):
        """A gradient for `fill`; stops: (offset, colour, opacity)."""
        return self._gradient("radialGradient", f'cx="{x:g}" cy="{y:g}" r="{r:g}"', stops)

    def linear(self, x1, y1, x2, y2, stops):
        return self._gradient("linearGradient", f'x1="{x1:g}" y1="{y1:g}" x2="{x2:g}" y2="{y2:g}"', stops)

    def _gradient(self, kind, where, stops):
        name = f"g{len(self.gradients)}"
        inner = "".join(f'<stop offset="{o:g}" stop-color="{c}" stop-opacity="{a:g}"/>' for o, c, a in stops)
        self.gradients.append(f'<{kind} id="{name}" gradientUnits="userSpaceOnUse" {where}>{inner}</{kind}>')
        return f"url(#{name})"

    def save(self, path, area=None):
        """Writes assets/PATH.svg. area: x, y, width and height, when it isn't to be cropped. Returns its middle and size."""
        if area is None:
            x0, y0 = (min(b[i] for b in self.bounds) for i in (0, 1))
            x1, y1 = (max(b[i] for b in self.bounds) for i in (2, 3))
            w, h = math.ceil(x1 - x0 - 0.05), math.ceil(y1 - y0 - 0.05)
            area = ((x0 + x1 - w) / 2, (y0 + y1 - h) / 2, w, h)
        x, y, w, h = area
        file = ASSETS / (path + ".svg")
        file.parent.mkdir(parents=True, exist_ok=True)
        defs = f"<defs>{''.join(self.gradients)}</defs>\n" if self.gradients else ""
        body = "\n".join(self.items)
        file.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{w:g}" height="{h:g}" viewBox="{x:g} {y:g} {w:g} {h:g}">\n'
                        f"{defs}{body}\n</svg>\n")
        return x + w / 2, y + h / 2, w, h
