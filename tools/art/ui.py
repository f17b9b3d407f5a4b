"""The widget kit's pieces: assets/UI/. Families share their slice margins, see README.md."""
import math

from drawing import *

PANEL, FIELD, EDGE, LIP = "#1f2738", "#2c374f", "#46557a", "#151b29"
BUTTONS = {"orange": "#ff9d2e", "green": "#58c24a", "cyan": "#35c4ee", "violet": "#9a6bff", "grey": "#64718f"}
RANKS = {"grey": "#8d98b0", "green": "#58c24a", "blue": "#3d8bf0", "violet": "#9a6bff", "orange": "#ff9d2e", "red": "#ee4b4b"}


def plate(sheet, w, h, r, color, lip, lip_height=6, edge=None, edge_width=4):
    """A slab with a lip below it; the edge lies inside."""
    whole, top = rect(0, 0, w, h, r), rect(0, 0, w, h - lip_height, r)
    sheet.fill(whole, lip)
    sheet.fill(top, edge or color)
    if edge:
        sheet.fill(rect(edge_width, edge_width, w - 2 * edge_width, h - lip_height - 2 * edge_width, r - edge_width), color)


def panels():
    s = Sheet()
    plate(s, 96, 102, 20, PANEL, LIP, edge=EDGE)
    s.save("UI/panel")

    s = Sheet()
    s.fill(rect(0, 0, 64, 64, 14), "#202a3f")
    s.fill(rect(0, 4, 64, 60, 14), FIELD)
    s.save("UI/field")

    s = Sheet()
    s.fill(rect(0, 0, 64, 64, 14), EDGE)
    s.fill(rect(4, 4, 56, 56, 10), "#161d2c")
    s.fill(rect(4, 8, 56, 52, 10), "#202a3f")
    s.save("UI/input")

    s = Sheet()
    s.fill(rect(0, 0, 96, 72, 20), "#10141f", 0.86)
    s.fill(rect(0, 0, 96, 72, 20).difference(rect(3, 3, 90, 66, 17)), EDGE)
    s.save("UI/toast")


def popup():
    s = Sheet()
    outer = rect(0, 0, 160, 168, 28)
    s.fill(outer, INK)
    s.fill(rect(5, 5, 150, 158, 23), "#121826")
    s.fill(rect(5, 5, 150, 150, 23), EDGE)
    s.fill(rect(10, 10, 140, 140, 18), PANEL)
    s.save("UI/popup")

    # The title's ribbon lies over the popup's upper edge, wider than it.
    s = Sheet()
    for side in (1, -1):
        tail = poly([(-8, 26), (70, 26), (70, 104), (-8, 104), (16, 65)], 3)
        s.solid(tail if side > 0 else mirrored(tail, 160), "#c9701a", "#9c5112", shine=False)
        fold = poly([(34, 92), (70, 92), (70, 104)], 0)
        s.fill(fold if side > 0 else mirrored(fold, 160), "#6b3409")
    band = rect(34, 0, 252, 92, 12)
    s.fill(band, "#e07f1a")
    s.fill(rect(34, 0, 252, 84, 12), "#ff9d2e")
    s.fill(rect(42, 6, 236, 5, 2.5), "#ffd08a")
    s.edge(band)
    s.save("UI/ribbon")


def buttons():
    for name, color in BUTTONS.items():
        s = Sheet()
        whole = rect(0, 0, 112, 100, 24)
        s.fill(whole, INK)
        s.fill(rect(5, 5, 102, 90, 19), darker(color, 0.42))
        s.fill(rect(5, 5, 102, 80, 19), lighter(color, 0.5))
        s.fill(rect(5, 9, 102, 76, 19), color)
        s.fill(rect(5, 9, 102, 76, 19).difference(rect(5, -60, 102, 107, 0)), darker(color, 0.1))
        s.save(f"UI/button-{name}")

        s = Sheet()
        s.fill(circle(52, 52, 52), INK)
        s.fill(circle(52, 52, 47), darker(color, 0.42))
        s.fill(oval(52, 48, 47, 43), lighter(color, 0.5))
        s.fill(oval(52, 50, 46.5, 41), color)
        s.save(f"UI/round-{name}")

    s = Sheet()
    s.fill(circle(48, 48, 48), INK)
    s.fill(circle(48, 48, 43), "#8f2330")
    s.fill(oval(48, 44.5, 43, 39.5), "#ff9a8f")
    s.fill(oval(48, 46.5, 42.5, 37.5), "#ee4b4b")
    cross = join(line([(33, 31), (63, 61)], 13), line([(63, 31), (33, 61)], 13))
    s.fill(moved(cross, 0, 4), "#8f2330")
    s.fill(cross, "#ffffff")
    s.save("UI/close")


def tabs():
    for name, color, edge, drop in (("normal", FIELD, "#3a4765", 8), ("selected", "#46557a", "#7f92c2", 0)):
        s = Sheet()
        shape = join(rect(0, drop, 96, 60, 20), rect(0, 40, 96, 40))
        s.fill(shape, edge)
        s.fill(join(rect(4, drop + 4, 88, 60, 16), rect(4, 40, 88, 40)), color)
        if name == "selected":
            s.fill(rect(0, 72, 96, 8), "#ff9d2e")
        s.save(f"UI/tab-{name}", (0, 0, 96, 80))


def cells():
    for name, color in RANKS.items():
        s = Sheet()
        s.fill(rect(0, 0, 128, 134, 22), INK)
        s.fill(rect(5, 5, 118, 124, 17), darker(color, 0.45))
        s.fill(rect(5, 5, 118, 118, 17), lighter(color, 0.25))
        s.fill(rect(5, 8, 118, 115, 17), color)
        inner = rect(13, 14, 102, 101, 11)
        s.fill(inner, s.linear(0, 14, 0, 115, [(0, mix(color, PANEL, 0.8), 1), (1, mix(color, PANEL, 0.45), 1)]))
        s.save(f"UI/cell-{name}")


def bars():
    s = Sheet()
    s.fill(rect(0, 0, 72, 36, 18), INK)
    s.fill(rect(4, 4, 64, 28, 14), "#2a3348")
    s.fill(rect(4, 4, 64, 28, 14).difference(rect(4, 9, 64, 28, 14)), "#10141f")
    s.save("UI/bar")
    s = Sheet()
    s.fill(rect(0, 0, 56, 28, 14), "#c4c9d6")
    s.fill(rect(0, 0, 56, 22, 11), "#eceef4")
    s.fill(rect(8, 4, 40, 6, 3), "#ffffff")
    s.save("UI/bar-fill")

    s = Sheet()
    s.fill(rect(0, 0, 120, 64, 32), INK)
    s.fill(rect(5, 5, 110, 54, 27), "#d4d9e6")
    s.fill(rect(5, 5, 110, 54, 27).difference(rect(5, 12, 110, 54, 27)), "#9aa3b8")
    s.save("UI/toggle")
    for name, size in (("toggle-knob", 30), ("slider-knob", 34)):
        s = Sheet()
        s.fill(circle(size, size, size), INK)
        s.fill(circle(size, size, size - 5), "#aab4cc")
        s.fill(oval(size, size - 3, size - 5, size - 8), "#ffffff")
        if name == "slider-knob":
            s.fill(circle(size, size - 3, 11), "#ff9d2e")
        s.save(f"UI/{name}")
    s = Sheet()
    s.fill(rect(0, 0, 20, 48, 10), "#7f8fb8")
    s.fill(rect(3, 3, 6, 42, 3), "#a9b7da")
    s.save("UI/scroll-thumb")


def badge():
    s = Sheet()
    s.solid(circle(22, 22, 19), "#f23d46", "#b3202f", depth=5)
    s.save("UI/badge")


def lights():
    # Soft edges are rings of falling strength: the slice keeps them in the corners.
    s = Sheet()
    for i in range(16):
        s.fill(rect(i * 2, i * 2, 128 - i * 4, 128 - i * 4, 44 - i * 2), "#0a0d16", 0.011 + 0.0048 * i)
    s.save("UI/shadow")

    s = Sheet()
    stops = [(i / 11, "#ffffff", round((1 - i / 10) ** 2.2, 3)) for i in range(11)]
    s.fill(circle(128, 128, 128), s.radial(128, 128, 128, stops))
    s.save("UI/glow", (0, 0, 256, 256))

    s = Sheet()
    paint = s.radial(256, 256, 256, [(0, "#ffffff", 0.95), (0.35, "#ffffff", 0.55), (0.88, "#ffffff", 0)])
    rays = []
    for i in range(12):
        wide, length = 9 if i % 2 else 6, 256
        a, b = (math.radians(i * 30 + k * wide) for k in (-1, 1))
        rays.append(poly([(256, 256), (256 + length * math.cos(a), 256 + length * math.sin(a)),
                          (256 + length * math.cos(b), 256 + length * math.sin(b))]))
    s.fill(join(*rays), paint)
    s.save("UI/rays", (0, 0, 512, 512))


def controls():
    """What lies over the battle: glass, so that the ground shows through."""
    s = Sheet()
    s.fill(circle(96, 96, 96), INK, 0.5)
    s.fill(circle(96, 96, 90).difference(circle(96, 96, 83)), "#ffffff", 0.75)
    s.fill(circle(96, 96, 83), "#dfe8ff", 0.16)
    s.save("UI/pad")

    s = Sheet()
    s.fill(circle(128, 128, 128).difference(circle(128, 128, 108)), "#ffffff")
    s.save("UI/dial")

    s = Sheet()
    band = rect(0, 0, 2880, 30)  # as wide as the widest screen
    s.fill(band, "#ffd23e")
    s.fill(join(*[poly([(x, 30), (x + 20, 0), (x + 40, 0), (x + 20, 30)]) for x in range(-40, 2880, 40)]).intersection(band), INK)
    s.save("UI/hazard")


if __name__ == "__main__":
    for draw in (panels, popup, buttons, tabs, cells, bars, badge, lights, controls):
        draw()
