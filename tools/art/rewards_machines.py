"""Small drones for the reward pictures: 8 toys, each told by its silhouette and its colours. They hover around 0, 0. The tanks are those of
units_icons.py."""
from contextlib import contextmanager

from drawing import *

RANKS = {"D": "#8f9bb0", "C": "#58c24a", "B": "#3d8bf0", "A": "#9a5cff", "S": "#ff9d2e", "SSS": "#ee4040"}
DARK, STEEL, CREAM, GOLD, GLASS = "#4a5268", "#a3afc0", "#f3ead0", "#ffc42e", "#7fe3fa"


def rank_of_tank(n):
    return "D" if n < 4 else "C" if n < 8 else "B" if n < 12 else "A" if n < 16 else "S" if n < 20 else "SSS"


@contextmanager
def placed(s, x, y, size=1, turn=0):
    """Whatever is drawn inside lies there, at that size."""
    rotation = f" rotate({turn:g})" if turn else ""
    s.items.append(f'<g transform="translate({x:g} {y:g}){rotation} scale({size:g})">')
    yield
    s.items.append("</g>")


class Toy:
    """Draws with one width of outline, so that small copies keep theirs."""

    def __init__(self, sheet, outline):
        self.s, self.o = sheet, outline

    def put(self, shape, light, dark=None, depth=5, shine=False):
        self.s.solid(shape, light, dark, depth=depth, shine=shine, outline=self.o)

    def dot(self, shape, color, opacity=1):
        self.s.fill(shape, color, opacity)


# Drones

def rotor(t, x, y, w, color="#dfe7ee"):
    t.put(rect(x - 2.5, y, 5, 12), DARK, depth=2)
    t.put(rect(x - w / 2, y - 4, w, 7, 3.5), color, depth=2)


def drone(sheet, n, outline=4.5):
    t = Toy(sheet, outline)
    if n == 1:  # four rotors and a camera
        for x in (-36, 36):
            rotor(t, x, -32, 42)
            t.put(rect(x - 7, -22, 14, 22, 5), STEEL, depth=3)
        t.put(line([(-36, -6), (36, -6)], 10), STEEL, depth=3)
        t.put(rect(-26, -24, 52, 40, 13), "#86b04a", depth=8, shine=True)
        t.put(circle(0, 12, 15), DARK, depth=4)
        t.dot(circle(0, 12, 8), GLASS)
        t.dot(circle(-3, 9, 2.8), "#ffffff")
    elif n == 2:  # a ball with one eye under a single rotor
        rotor(t, 0, -42, 74)
        t.put(rect(-42, -6, 84, 12, 5), "#dfe7ee", depth=4)
        t.put(circle(0, 0, 28), "#f0b93a", depth=9, shine=True)
        t.put(circle(8, 2, 14), "#ffffff", "#cfd8e6", depth=4)
        t.dot(circle(12, 3, 7), INK)
        t.dot(circle(10, 0, 2.5), "#ffffff")
    elif n == 3:  # a glider
        t.put(poly([(-46, -12), (-56, -36), (-40, -34), (-26, -12)], 3), "#2c6fc0")
        t.put(blob([(-50, -8), (-10, -18), (30, -16), (54, 0), (28, 13), (-20, 12)]), "#4a9cf0", depth=8, shine=True)
        t.put(poly([(-14, 0), (20, 0), (-10, 34), (-32, 34)], 4), "#dfe7ee", depth=5)
        t.put(blob([(18, -14), (32, -12), (40, -3), (20, -4)]), GLASS, "#37a9d4", depth=3)
    elif n == 4:  # a saucer
        t.dot(poly([(-18, 12), (18, 12), (32, 44), (-32, 44)]), "#b8ff7a", 0.45)
        t.put(circle(0, -12, 23).intersection(box(-99, -99, 99, -6)), "#b8ff7a", "#63c24a", depth=6, shine=True)
        t.put(oval(0, 2, 52, 16), "#a3afc0", depth=7, shine=True)
        for x in (-32, -11, 11, 32):
            t.dot(circle(x, 3 + (0 if abs(x) > 20 else 3), 4.5), "#ffe14a")
    elif n == 5:  # a bee
        for a in (-118, -62):
            t.put(moved(turned(oval(28, 0, 27, 12), a), -2, -10), "#e4f7ff", "#a8dcf2", depth=4)
        t.put(poly([(-36, -6), (-58, 4), (-36, 12)], 1), DARK, depth=3)
        body = oval(0, 4, 40, 23)
        t.put(body, "#ffcc33", depth=8)
        for x in (-26, -8):
            t.dot(rect(x, -40, 10, 80).intersection(body.buffer(-2)), DARK)
        t.put(circle(27, 4, 16), "#ffdf6a", depth=4)
        t.dot(oval(31, 2, 4.5, 6.5), INK)
        t.dot(circle(29.5, -1, 1.8), "#ffffff")
    elif n == 6:  # an airship
        t.put(poly([(-38, -14), (-58, -36), (-56, 6)], 3), "#a83442")
        t.put(oval(2, -12, 50, 24), "#e8505b", depth=9, shine=True)
        t.dot(rect(-46, -15, 96, 8, 3).intersection(oval(2, -12, 46, 22)), CREAM)
        t.put(rect(-18, 15, 40, 19, 7), "#c58a54", depth=5)
        for x in (-6, 10):
            t.dot(circle(x, 24, 4), "#ffe98a")
    elif n == 7:  # a jet with a beak
        t.s.fill(blob([(-44, -4), (-66, -8), (-56, 2), (-66, 10), (-44, 10)]), "#ff9d2e")
        t.put(poly([(-14, -6), (-46, -42), (-24, -42), (20, -8)], 3), "#5b3fa0")
        t.put(poly([(-48, -10), (10, -18), (58, 4), (10, 16), (-48, 14)], 5), "#9a6bff", depth=8, shine=True)
        t.put(poly([(-12, 6), (-40, 40), (-18, 38), (22, 8)], 3), "#7b4fe0")
        t.put(poly([(12, -11), (32, -3), (14, -2)], 1), "#ffe14a", depth=2)
    else:  # a crystal held by two golden rings
        t.dot(circle(0, 0, 50), "#7ff0ff", 0.25)
        rings = [(turn, oval(0, 0, 52, 17, turn).difference(oval(0, 0, 43, 9, turn))) for turn in (-24, 24)]
        for _, ring in rings:
            t.put(ring, GOLD, "#e08a1a", depth=3)
        gem = poly([(0, -42), (20, -14), (20, 14), (0, 42), (-20, 14), (-20, -14)], 2)
        t.put(gem, "#5ad6fa", "#2a78e0", depth=6)
        t.dot(poly([(0, -38), (0, 38), (-17, 13), (-17, -13)]), "#b8f2ff", 0.75)
        turn, ring = rings[0]
        t.put(ring.intersection(turned(box(-38, 0, 38, 60), turn)), GOLD, "#e08a1a", depth=3)
