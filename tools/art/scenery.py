"""Pictures of places that don't repeat sideways, built with the landscapes' trees and houses."""
import random

from drawing import *


class Scene(Sheet):
    """haze and amount: what every colour is mixed with, and how much; changed as the scene comes nearer."""

    def __init__(self, width, height):
        super().__init__()
        self.width, self.height = width, height
        self.area = box(0, 0, width, height)
        self.haze, self.amount = "#ffffff", 0

    def far(self, haze, amount):
        self.haze, self.amount = haze, amount

    def put(self, shape, color, opacity=1):
        shape = shape.intersection(self.area)
        self.fill(shape, color if color.startswith("url") else mix(color, self.haze, self.amount), opacity)

    def lit(self, shape, light, dark, dx=-10, dy=-8):
        self.put(shape, dark)
        self.put(shape.intersection(moved(shape, dx, dy)), light)

    def sky(self, top, bottom, until=None):
        self.put(self.area, self.linear(0, 0, 0, until or self.height, [(0, top, 1), (1, bottom, 1)]))

    def hills(self, base, waves, light, dark, band=26):
        """waves: (height, length, phase). Returns the line's height at x."""
        def top(x):
            return base - sum(h * math.sin(2 * math.pi * x / n + p) for h, n, p in waves)
        shape = Polygon([(-16, self.height + 9)] + [(x, top(x)) for x in range(-16, self.width + 17, 16)] + [(self.width + 16, self.height + 9)])
        self.put(shape, light)
        self.put(moved(shape, 0, band), mix(light, dark, 0.5))
        self.put(moved(shape, 0, band * 2.6), dark)
        return top

    def cloud(self, x, y, k, color="#ffffff", shade="#e6eef6", opacity=1):
        puffs = [(-62, 0, 28), (-26, -22, 38), (24, -16, 34), (62, 2, 24)]
        shape = join(*(circle(x + a * k, y + b * k, r * k) for a, b, r in puffs)).intersection(box(-999, -999, 9999, y + 16 * k))
        shape = rounded(shape, 6 * k)
        self.put(shape, shade, opacity)
        self.put(shape.intersection(moved(shape, -5 * k, -11 * k)), color, opacity)

    def done(self, path):
        self.save(path, (0, 0, self.width, self.height))


def scatter(seed, first, last, n, gap=0.35):
    """n places between first and last, evenly but not in rank and file, each with a random size."""
    chance = random.Random(seed)
    step = (last - first) / n
    return [(first + (i + chance.uniform(-gap, gap) + 0.5) * step, chance.uniform(0.75, 1.25)) for i in range(n)]
