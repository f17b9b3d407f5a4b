"""What lies behind the home screen and the garage: assets/Backdrops/. Soft and without outlines, so that tanks and buttons stand out."""
from landscapes import house, mill, round_tree
from scenery import *

W, H, MIDDLE = 2400, 1080, 1200


def crate(s, x, y, w, h, light="#c9935a", dark="#9a6a40"):
    """x, y: the lower left corner."""
    body = rect(x, y - h, w, h, 4)
    s.lit(body, light, dark, -7, -6)
    for band in (rect(x, y - h, w, 13, 3), rect(x, y - 13, w, 13, 3), rect(x, y - h, 13, h, 3), rect(x + w - 13, y - h, 13, h, 3)):
        s.put(band, mix(light, "#ffe9c0", 0.3))
    s.put(line([(x + 15, y - 15), (x + w - 15, y - h + 15)], 10).intersection(rect(x + 13, y - h + 13, w - 26, h - 26)), mix(light, "#ffe9c0", 0.25))


def barrel(s, x, y, w, h, light, dark):
    s.lit(rect(x, y - h, w, h, 7), light, dark, -w * 0.3, 0)
    for t in (0.28, 0.68):
        s.put(rect(x - 2, y - h * t - 4, w + 4, 7, 3), dark)


def tyres(s, x, y, n):
    for i in range(n):
        s.lit(rect(x + (i % 2) * 4, y - 25 * (i + 1), 86, 24, 11), "#6d7688", "#505a6e", -9, -6)


def home_sky():
    s = Scene(W, H)
    s.sky("#6fb7e9", "#fbe3b0", 720)
    s.put(circle(1960, 420, 380), s.radial(1960, 420, 380, [(0, "#fff6d2", 0.95), (0.28, "#ffeeb8", 0.5), (1, "#ffeeb8", 0)]))
    for x, y, k in ((330, 200, 1.3), (760, 110, 0.8), (1690, 150, 1.0), (2180, 250, 1.25), (60, 330, 0.8)):
        s.cloud(x, y, k, opacity=0.85)
    s.far("#e3e6c2", 0.62)
    s.hills(560, [(46, 900, 0.4), (22, 410, 1.2)], "#7fb8a0", "#5f9a8c", 34)
    s.far("#dfe7bd", 0.4)
    top = s.hills(620, [(34, 800, 2.2), (14, 330, 0.3)], "#8cc45e", "#69a553")
    for x, k in scatter(3, 0, W, 15):
        round_tree(s, x, top(x) + 6, 0.7 * k)
    mill(s, 2110, top(2110) + 10, 1.1)
    for x, k in ((190, 1), (290, 0.8)):
        house(s, x, top(x) + 12, k)
    s.done("Backdrops/home-sky")


def home_yard():
    """The hangar stands open behind the stage; its dark inside carries the tank's outline."""
    s = Scene(W, H)
    ground = 760
    s.far("#f4e4b8", 0.2)
    for x, k in ((60, 1.5), (215, 1.2), (2215, 1.3), (2350, 1.6)):
        round_tree(s, x, ground - 6, 1.5 * k)
    # A grass rim, then the yard's pale concrete.
    s.far("#f4e4b8", 0.12)
    s.put(Polygon([(-9, H + 9)] + [(x, ground - 28 + 7 * math.sin(x / 130)) for x in range(-9, W + 20, 14)] + [(W + 9, H + 9)]), "#86bf55")
    s.put(rect(-9, ground, W + 18, H), s.linear(0, ground, 0, H, [(0, "#d9cdb0", 1), (0.35, "#c6b999", 1), (1, "#9d9381", 1)]))
    for y, x in ((820, 0), (905, 130), (1010, -80)):
        s.put(rect(-9, y, W + 18, 4), "#a89c84", 0.55)
    for i in range(-7, 8):
        if i:
            s.put(line([(MIDDLE + i * 190, ground), (MIDDLE + i * 290, H)], 4), "#a89c84", 0.4)

    s.far("#e9dcb8", 0.1)
    left, right, roof = 500, 1900, 150

    def arch(x0, x1, top, y=ground, rise=250):
        points = [(x0, y), (x0, top + rise)]
        for i in range(1, 24):
            a = math.pi * (1 - i / 24)
            points.append(((x0 + x1) / 2 + (x1 - x0) / 2 * math.cos(a), top + rise - rise * math.sin(a) ** 0.85))
        return Polygon(points + [(x1, top + rise), (x1, y)]).buffer(0)

    s.put(rect(left - 40, ground - 4, right - left + 80, 22, 10), "#8d8570", 0.5)
    s.put(arch(left - 26, right + 26, roof - 26), "#d9704f")
    s.put(arch(left - 26, right + 26, roof - 26).difference(arch(left - 17, right + 17, roof - 17)), "#ee9272")
    front = arch(left, right, roof + 4)
    s.put(front, "#e8dcc0")
    for x in range(left + 35, right, 70):
        s.put(rect(x, roof, 8, ground).intersection(front), "#d3c4a1")
    s.put(front.difference(moved(front, 0, 26)), "#c0ad88")

    # The doorway, its inside, and both doors slid to the sides.
    door_l, door_r, door_top = 800, 1600, 356
    inside = rect(door_l, door_top, door_r - door_l, ground - door_top)
    s.far("#e9dcb8", 0)
    s.put(inside, s.linear(0, door_top, 0, ground, [(0, "#3d4c66", 1), (0.7, "#587089", 1), (1, "#748799", 1)]))
    for x in range(door_l + 60, door_r, 136):
        s.put(rect(x, door_top, 12, ground - door_top), "#4a5c78", 0.6)
    s.put(rect(door_l, door_top + 74, door_r - door_l, 12), "#4a5c78", 0.7)
    for x in (MIDDLE - 250, MIDDLE, MIDDLE + 250):
        s.put(poly([(x - 30, door_top + 52), (x + 30, door_top + 52), (x + 150, ground), (x - 150, ground)]), s.linear(0, door_top + 50, 0, ground, [(0, "#ffeeb0", 0.42), (1, "#ffeeb0", 0)]))
        s.put(rect(x - 3, door_top, 6, 34), "#2c3850")
        s.put(poly([(x - 16, door_top + 30), (x + 16, door_top + 30), (x + 38, door_top + 52), (x - 38, door_top + 52)], 3), "#3a4865")
        s.put(rect(x - 28, door_top + 50, 56, 8, 4), "#fff3c4")
    s.far("#e9dcb8", 0.1)
    for x0 in (door_l - 262, door_r - 18):
        panel = rect(x0, door_top - 6, 280, ground - door_top + 6, 5)
        s.lit(panel, "#8fae62", "#6c8b4a", -8, 0)
        for k in range(4):
            s.put(rect(x0 + 16 + k * 64, door_top + 16, 52, ground - door_top - 40, 5), "#7f9e56")
            s.put(rect(x0 + 16 + k * 64, door_top + 16, 52, 96, 5), "#b9d8dc")
            s.put(poly([(x0 + 16 + k * 64, door_top + 60), (x0 + 68 + k * 64, door_top + 20), (x0 + 68 + k * 64, door_top + 48), (x0 + 16 + k * 64, door_top + 90)]), "#dcefee")
        s.put(rect(x0 + 10, door_top + 226, 260, 24, 3), "#f0e2b8")
    s.put(rect(door_l - 274, door_top - 22, door_r - door_l + 548, 20, 6), "#7e7768")
    s.lit(circle(MIDDLE, 246, 34), "#8fae62", "#6c8b4a", -5, -5)
    s.put(star(MIDDLE, 247, 23, 10.8, r=1.5), "#f6ecd0")

    # Crates, drums and tyres at both sides, and a lamp post.
    s.far("#e9dcb8", 0.08)
    for x in (345, 2055):
        s.put(rect(x - 7, 330, 14, ground - 320, 4), "#7d8796")
        s.put(line([(x, 338), (x + (60 if x < MIDDLE else -60), 330)], 12), "#7d8796")
        lamp = x + (70 if x < MIDDLE else -70)
        s.put(rect(lamp - 30, 322, 60, 20, 8), "#5f6a7c")
        s.put(rect(lamp - 22, 340, 44, 9, 4), "#fff6d8")
    s.put(oval(430, 800, 260, 16), "#8d8570", 0.45)
    s.put(oval(1995, 800, 250, 16), "#8d8570", 0.45)
    crate(s, 215, 800, 150, 128)
    crate(s, 375, 800, 124, 104, "#a9b06a", "#7f8a4c")
    crate(s, 270, 672, 108, 94, "#d6a468", "#a87848")
    barrel(s, 515, 800, 66, 92, "#cf6f52", "#a04f3e")
    tyres(s, 1800, 800, 3)
    barrel(s, 1902, 800, 66, 92, "#6f9fb8", "#4e7b95")
    barrel(s, 1976, 800, 66, 92, "#cf6f52", "#a04f3e")
    crate(s, 2060, 800, 150, 128)
    s.done("Backdrops/home-yard")


def home_stage():
    """Steel with a wooden deck. Its upper surface's front edge is where tracks stand."""
    s = Scene(W, H)
    top, left, right = 800, 760, 1640
    s.put(oval(MIDDLE, 902, 520, 30), "#5e5747", 0.4)
    deck = poly([(left + 60, top - 44), (right - 60, top - 44), (right, top + 14), (left, top + 14)], 5)
    s.put(deck, "#d8ab72")
    for i in range(1, 11):
        t = i / 11
        s.put(line([(left + 60 + t * (right - left - 120), top - 44), (left + t * (right - left), top + 14)], 4), "#b98a56")
    s.put(poly([(left + 60, top - 44), (right - 60, top - 44), (right - 50, top - 35), (left + 50, top - 35)]), "#eccb95")
    s.put(oval(MIDDLE, top - 8, 330, 20), "#7a5636", 0.28)
    front = rect(left, top + 12, right - left, 62, 8)
    s.lit(front, "#8793a6", "#626e83", 0, -12)
    s.put(rect(left + 4, top + 14, right - left - 8, 7, 3), "#b6c0ce")
    for i in range(11):
        x = left + 40 + i * 80
        if i % 2 == 0:
            s.put(poly([(x - 22, top + 32), (x + 14, top + 32), (x - 2, top + 58), (x - 38, top + 58)], 2), "#ffc94e")
        else:
            s.put(circle(x, top + 45, 6), "#4c576c")
    for x in (left + 46, right - 116):
        s.lit(poly([(x, top + 72), (x + 70, top + 72), (x + 60, top + 102), (x + 10, top + 102)], 4), "#5d687d", "#454f63", -8, 0)
    s.edge(join(deck, front), "#3a4152", 4)
    return s.save("Backdrops/home-stage")


def tool(s, kind, x, y):
    steel, wood = "#a9b7c8", "#c58a54"
    if kind == "wrench":
        s.put(join(line([(x, y), (x, y + 84)], 13), circle(x, y, 18), circle(x, y + 86, 14)).difference(join(rect(x - 6, y - 22, 12, 24), circle(x, y + 86, 6))), steel)
    elif kind == "hammer":
        s.put(rect(x - 6, y, 12, 100, 5), wood)
        s.put(rect(x - 30, y - 14, 60, 26, 6), steel)
    elif kind == "saw":
        s.put(poly([(x - 16, y - 10), (x + 16, y - 10), (x + 7, y + 82), (x - 7, y + 82)], 2), steel)
        s.put(rect(x - 19, y - 30, 38, 28, 8), wood)
    elif kind == "driver":
        s.put(rect(x - 4, y + 30, 8, 58, 2), steel)
        s.put(rect(x - 10, y - 16, 20, 50, 8), "#d8674c")
    else:
        s.put(circle(x, y + 30, 34).difference(circle(x, y + 30, 20)), "#e0a94a")


def garage_wall():
    s = Scene(W, H)
    floor = 760
    s.put(rect(0, 0, W, floor), s.linear(0, 0, 0, floor, [(0, "#2b3650", 1), (0.55, "#3c4d6b", 1), (1, "#4b6080", 1)]))
    for x in range(-40, W, 160):
        s.put(rect(x, 110, 8, floor - 110), "#34435f", 0.7)
    s.put(rect(0, 560, W, floor - 560), "#5b6d6a", 0.55)
    s.put(rect(0, 552, W, 10), "#d9c48c", 0.6)

    # Windows with the morning outside, and the roof's beams.
    for x in (330, 1200, 2070):
        s.put(rect(x - 170, 196, 340, 170, 14), "#25304a")
        pane = rect(x - 158, 208, 316, 146, 8)
        s.put(pane, s.linear(0, 200, 0, 360, [(0, "#7fb4d6", 1), (1, "#e6d9b4", 1)]))
        s.put(pane.intersection(Polygon([(x - 200, 400)] + [(x + i, 320 - 16 * math.sin((x + i) / 60)) for i in range(-200, 201, 12)] + [(x + 200, 400)])), "#92b98a")
        for k in (-79, 0, 79):
            s.put(rect(x + k - 4, 204, 8, 154), "#25304a")
        s.put(rect(x - 162, 276, 324, 7), "#25304a")
    s.put(rect(0, 96, W, 30), "#222c44")
    s.put(rect(0, 40, W, 14), "#222c44")
    for x in range(0, W, 120):
        s.put(line([(x, 104), (x + 60, 46), (x + 120, 104)], 9), "#222c44")

    # Tool walls left and right; the middle stays empty for the tank.
    for x0, kinds in ((470, ("wrench", "hammer", "ring", "saw", "driver")), (1540, ("driver", "saw", "wrench", "ring", "hammer"))):
        s.lit(rect(x0, 404, 390, 156, 10), "#7c6a58", "#5c4e47", -6, -6)
        for i, kind in enumerate(kinds):
            s.far("#5c6a80", 0.2)
            tool(s, kind, x0 + 46 + i * 75, 440)
            s.far("#5c6a80", 0)
    s.far("#4b6080", 0.25)
    for x0 in (60, 2020):
        s.lit(rect(x0, 470, 320, 290, 6), "#7a8aa2", "#5c6b83", -10, 0)
        for row in range(3):
            s.put(rect(x0 + 14, 484 + row * 92, 292, 80, 4), "#35425a")
            for k in range(4):
                w = (52, 62, 44, 56)[(k + row) % 4]
                h = (44, 58, 36, 52)[(k * 3 + row) % 4]
                s.put(rect(x0 + 22 + k * 72, 564 + row * 92 - h, w, h, 5), ("#c9935a", "#cf6f52", "#8fae62", "#d9b25a", "#7ba3bd")[(k * 2 + row) % 5])
    for x0 in (452, 1528):
        s.lit(rect(x0, 654, 420, 26, 5), "#c9935a", "#9a6a40", 0, -8)
        for x in (x0 + 18, x0 + 250):
            s.lit(rect(x, 680, 152, 80, 4), "#a8564a", "#84443f", -6, 0)
            for y in (690, 724):
                s.put(rect(x + 12, y, 128, 27, 4), "#bb6656")
                s.put(rect(x + 56, y + 10, 40, 6, 3), "#e8d9b4")
    s.put(rect(500, 628, 78, 26, 5), "#6f9fb8")
    s.put(rect(1830, 616, 56, 38, 5), "#8fae62")

    # The floor and the light on it.
    s.far("#ffffff", 0)
    s.put(rect(0, floor, W, H), s.linear(0, floor, 0, H, [(0, "#56617a", 1), (0.4, "#465169", 1), (1, "#2f3950", 1)]))
    s.put(rect(0, floor, W, 8), "#2b3650", 0.6)
    for y in (828, 930):
        s.put(rect(0, y, W, 4), "#38435a", 0.7)
    for i in range(-6, 7):
        if i:
            s.put(line([(MIDDLE + i * 210, floor), (MIDDLE + i * 330, H)], 4), "#38435a", 0.6)
    for x, wide in ((560, 300), (1200, 460), (1840, 300)):
        s.put(poly([(x - 44, 176), (x + 44, 176), (x + wide, 850), (x - wide, 850)]), s.linear(0, 176, 0, 850, [(0, "#ffe9a6", 0.34), (1, "#ffe9a6", 0)]))
        s.put(rect(x - 4, 100, 8, 40), "#1d2538")
        s.put(poly([(x - 22, 134), (x + 22, 134), (x + 58, 174), (x - 58, 174)], 5), "#4c7a54")
        s.put(rect(x - 44, 170, 88, 12, 6), "#fff6d2")
    s.done("Backdrops/garage-wall")


def garage_turntable():
    s = Scene(W, H)
    y, rx, ry = 800, 450, 66
    s.put(oval(MIDDLE, y + 50, rx + 60, ry + 16), "#1b2233", 0.45)
    side = join(oval(MIDDLE, y + 34, rx, ry), rect(MIDDLE - rx, y, 2 * rx, 34), oval(MIDDLE, y, rx, ry))
    s.put(side, "#56627a")
    s.put(side.intersection(box(0, 0, MIDDLE - 120, H)), "#6c7991")
    for i in range(-6, 7):
        a = math.radians(90 + i * 13)
        x, low = MIDDLE + rx * math.cos(a), y + ry * math.sin(a)
        w = 44 * math.sin(a)
        s.put(poly([(x - w / 2, low + 8), (x + w / 2, low + 8), (x + w / 2 - 8, low + 27), (x - w / 2 - 8, low + 27)]), "#ffc94e" if i % 2 else "#333d52")
    s.put(oval(MIDDLE, y, rx, ry), "#a5b1c3")
    s.put(oval(MIDDLE, y + 3, rx - 14, ry - 5), "#7b889e")
    s.put(oval(MIDDLE, y + 2, rx - 100, ry - 17), "#8f9cb1")
    s.put(oval(MIDDLE, y + 3, rx - 110, ry - 19), "#7b889e")
    for i in range(12):
        a = math.radians(15 + 30 * i)
        s.put(oval(MIDDLE + (rx - 56) * math.cos(a), y + 2 + (ry - 11) * math.sin(a), 11, 4), "#566279")
    s.put(oval(MIDDLE, y + 4, 300, 24), "#2f394e", 0.35)
    s.edge(side, "#262f43", 4)
    return s.save("Backdrops/garage-turntable")


if __name__ == "__main__":
    home_sky()
    home_yard()
    garage_wall()
    for name, place in (("home-stage", home_stage()), ("garage-turntable", garage_turntable())):
        print(f"{name}: {place[2]} x {place[3]}, middle at {place[0]:.0f}, {place[1]:.0f} of {W} x {H}")
