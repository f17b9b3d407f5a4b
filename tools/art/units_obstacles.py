"""Obstacles that only themed levels bring: assets/Units/Air. Drawn facing left around their middle; urchin and minelayer are in units_air.py."""
from units_rig import *


def barrier():
    """A spiked plate that hangs from a small airship, in the way of flat shots. A gun looks out of its slit."""
    s = Sheet()
    for x, end in ((-44, -16), (44, 22)):
        s.edge(line([(x, -106), (end, -48)], 0.5), width=5)
    hull = blob([(-96, -142), (-62, -172), (0, -182), (62, -172), (92, -142), (62, -112), (0, -102), (-62, -112)])
    s.solid(join(hull, poly([(70, -142), (122, -178), (112, -142), (122, -106)], 5)), RUST, RUST_SHADE, depth=14)
    for x in (-34, 34):
        band = hull.intersection(poly([(x - 13, -190), (x + 11, -190), (x + 11, -90), (x - 13, -90)]))
        s.solid(band, CREAM, CREAM_SHADE, depth=9, shine=False, outline=4)
    s.solid(poly([(16, -40), (70, 30), (16, 96)], 6).difference(poly([(26, -8), (50, 30), (26, 64)], 4)), DARK, DARK_SHADE, depth=6, shine=False)
    for y in (-34, 70, 104):
        s.solid(poly([(-20, y - 15), (-66, y + 2), (-20, y + 17)], 2), "#dfe5ee", STEEL, depth=5, shine=False)
    s.solid(rect(-70, 10, 58, 20, 5), DARK, DARK_SHADE, depth=7)
    s.solid(rect(-78, 6, 16, 28, 4), DARK, DARK_SHADE, depth=6, shine=False)
    plate = poly([(-30, -52), (20, -62), (30, -50), (30, 112), (18, 124), (-30, 116)], 6)
    s.solid(plate, STEEL, STEEL_SHADE, depth=12)
    for y in (-26, 44, 78):
        s.fill(plate.intersection(poly([(-40, y + 20), (40, y - 16), (40, y), (-40, y + 36)])), GOLD if y > 0 else RUST)
    s.edge(plate)
    s.solid(rect(-34, 2, 34, 36, 6), DARK, DARK_SHADE, depth=7, shine=False, outline=4)
    for x, y in ((-18, -38), (18, -44), (18, 106), (-18, 100)):
        s.fill(circle(x, y, 5), STEEL_SHADE)
    s.save("Units/Air/barrier")
    for i, (y, side) in enumerate(((-80, -1), (-80, 1))):
        region = poly([(-200, y), (-60, y + 9), (0, y - 8), (60, y + 7), (200, y), (200, 400 * side), (-200, 400 * side)])
        burnt(s, region).save(f"Units/Air/barrier/wreck-{i + 1}")


if __name__ == "__main__":
    barrier()
