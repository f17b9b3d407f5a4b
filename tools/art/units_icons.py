"""The player's tanks as small pictures, from the same shapes, with outlines that stay clear: for rewards and cards."""
import re
from functools import cache

import units_tanks
from units_rig import *

LAYERS = ["exhaust", "extra-1", "antenna", "belly", "wheels", "hull", "extra-2", "barrel", "extra-4", "turret", "extra-3"]


@cache
def tanks():
    return units_tanks.all_tanks()


def shapes(unit, level):
    """All that is seen of it, from back to front: (shape, colour, width of the outline or 0)."""
    parts = dict(unit.skins).get(f"Level_{level}") or unit.skins[0][1]
    for slot in LAYERS:
        if slot == "wheels":
            if unit.track:
                loop = join(*(circle(x, y, r) for _, x, y, r in unit.tracked)).convex_hull
                yield loop.buffer(5), INK, 0
                yield loop.buffer(1).difference(loop.buffer(-6)), unit.track[0], 0
                yield loop.buffer(-6), "#333a4d", 0
            for picture, x, y, _ in unit.wheels:
                if picture:
                    for shape, color, width in unit.wheel_pictures[picture].drawn:
                        yield moved(shape, x, y), color, width
        elif slot in parts:
            for shape, color, width in parts[slot].drawn:
                if color.startswith("url"):  # light: its brightest colour
                    color = re.findall('stop-color="([^"]+)', parts[slot].gradients[int(color[6:-1])])[0]
                if unit.slot_bones[slot] == "barrel":
                    shape = turned(shape, -unit.raised, *unit.places["gun"])
                yield shape, color, width


def small_tank(sheet, number, outline, level=1, width=118, height=92):
    """Stands on y = 0, its middle at x = 0. outline: how thick it is around the whole."""
    drawn = list(shapes(tanks()[number], level))
    x0, y0, x1, _ = join(*(shape for shape, _, _ in drawn)).bounds
    size = min(width / (x1 - x0), height / -y0)

    def small(shape):
        return moved(scaled(shape, size), -(x0 + x1) / 2 * size)
    sheet.fill(join(*(small(shape) for shape, _, _ in drawn)).buffer(outline * 0.62), INK)
    for shape, color, line_width in drawn:
        shape = small(shape)
        if line_width:
            sheet.edge(shape, color, line_width * size + outline * 0.12)
        elif shape.area > 1.2:
            sheet.fill(shape, color)
