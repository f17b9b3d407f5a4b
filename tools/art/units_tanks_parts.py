"""What several of the player's tanks are built of, so that each one's own file only tells what makes it that tank."""
from units_rig import *

RIG = "Units/Tanks/rig"
PEARL, PEARL_SHADE = "#f4f8ff", "#a9bcdc"


def tones(level, first, last):
    """A body's colour grows richer with each evolution."""
    color = mix(first, last, (level - 1) / 4)
    return color, darker(color, 0.36)


def flag(t, x, y, height, color, shade, tails=1):
    """On a pole that sways; it flies backwards."""
    s = t.part("antenna")
    s.paint(rect(x - 3.5, y - height, 7, height + 8, 3), INK)
    for i in range(tails):
        top = y - height + 4 + 20 * i
        s.plain(poly([(x, top), (x - 40, top + 2), (x - 28, top + 10), (x - 40, top + 18), (x, top + 20)], 1), color, shade, depth=6, outline=4)
    s.plain(circle(x, y - height, 6), GOLD, GOLD_SHADE, depth=3, outline=4)


def stars(s, places, r, color=CREAM):
    for x, y in places:
        s.paint(star(x, y, r, r * 0.47, r=0.8), color)


def window(s, x, y, w, h, r=7, light=GLASS, shade=GLASS_SHADE):
    s.plain(rect(x, y, w, h, r), light, shade)
    s.paint(turned(rect(x + w * 0.2, y + h * 0.2, 6, h * 0.6, 2), 20, x + w * 0.2 + 3, y + h * 0.5), "#f2feff")


def skirt(s, x, width, top, bottom, color, shade, lean=8, mark=None, rivets=True):
    """One plate that hangs over the wheels."""
    s.slab(poly([(x, top), (x + width, top), (x + width - lean, bottom), (x + lean, bottom)], 4), color, shade, depth=7, shine=False)
    if mark:
        middle = x + width / 2
        s.paint(poly([(middle - 2, top + 7), (middle + 11, top + 7), (middle + 2, bottom - 7), (middle - 11, bottom - 7)], 1), mark)
    elif rivets:
        s.rivets([(x + 14, top + 11), (x + width - 14, top + 11)], shade, 3.5)


def pipe(s, x, top, bottom, width, color, shade, cap=DARK, cap_shade=DARK_SHADE):
    """An upright exhaust."""
    s.plain(rect(x - width / 2, top, width, bottom - top, 3), color, shade)
    s.plain(rect(x - width / 2 - 5, top - 8, width + 10, 15, 5), cap, cap_shade, depth=4)


def spike(s, x, y, length, width, angle, color, shade):
    """From its foot at x, y."""
    s.plain(turned(poly([(x - 4, y - width / 2), (x + length, y), (x - 4, y + width / 2)], 1), angle, x, y), color, shade)


def flames(s, x, y, size, turn=0):
    """Backwards out of a nozzle at x, y."""
    for scale, color in ((1, "#ff7a2e"), (0.62, "#ffe98a")):
        d = size * scale
        flame = blob([(x + 4, y - 0.34 * d), (x - 0.5 * d, y - 0.4 * d), (x - 1.25 * d, y), (x - 0.5 * d, y + 0.4 * d), (x + 4, y + 0.34 * d)])
        s.paint(turned(flame, turn, x, y), color)


def evolutions(t, design):
    """Draws the tank as it is at first and at each of its five levels."""
    t.draw("default", design, 1)
    for level in range(1, 6):
        t.draw(f"Level_{level}", design, level)
    return t
