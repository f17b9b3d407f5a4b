"""Flags, 96 x 64 units, named by the country's two letters in lower case; `default` stands for all others: assets/Flags/."""
from drawing import *

W, H = 96, 64
FIELD = rect(1.5, 1.5, W - 3, H - 3, 8)
WHITE, BLACK, YELLOW = "#ffffff", "#1a1a1a", "#fcd116"
FLAGS = {}


def down(part):
    """The height at that part of what can be seen."""
    return 3 + (H - 6) * part


class Flag(Sheet):
    """Everything is cut to the field."""

    def put(self, shape, color):
        self.fill(shape.intersection(FIELD), color)

    def rows(self, *colors, parts=None):
        """Between the dark edges, so that the first and last stripes of many aren't thinner than the others."""
        parts, done = parts or [1] * len(colors), 0
        for color, part in zip(colors, parts):
            self.put(box(0, down(done / sum(parts)) if done else 0, W, H), color)
            done += part

    def columns(self, *colors, parts=None):
        parts, x = parts or [1] * len(colors), 0
        for color, part in zip(colors, parts):
            wide = W * part / sum(parts)
            self.put(box(x, 0, min(W, x + wide + 0.3), H), color)
            x += wide

    def disc(self, color, r, x=W / 2, y=H / 2):
        self.put(circle(x, y, r), color)

    def star(self, color, r, x=W / 2, y=H / 2, n=5, turn=-90, inner=0.382):
        self.put(star(x, y, r, r * inner, n, turn), color)

    def hoist(self, color, reach):
        self.put(Polygon([(0, 0), (reach, H / 2), (0, H)]), color)

    def crescent(self, color, x, y, r, dx=None, inner=0.8, turn=0):
        moon = circle(x, y, r).difference(circle(x + (r * 0.3 if dx is None else dx), y, r * inner))
        self.put(turned(moon, turn, x, y), color)


def flag(code):
    def keep(draw):
        FLAGS[code] = draw
        return draw
    return keep


def rows(code, *colors, parts=None):
    FLAGS[code] = lambda f: f.rows(*colors, parts=parts)


def columns(code, *colors, parts=None):
    FLAGS[code] = lambda f: f.columns(*colors, parts=parts)


def nordic(code, ground, cross, inner=None):
    def draw(f):
        f.put(FIELD, ground)
        for color, wide in ((cross, 16 if inner else 12), (inner, 8)):
            if color:
                f.put(join(box(0, H / 2 - wide / 2, W, H / 2 + wide / 2), box(34 - wide / 2, 0, 34 + wide / 2, H)), color)
    FLAGS[code] = draw


rows("de", BLACK, "#dd0000", "#ffce00")
rows("nl", "#ae1c28", WHITE, "#21468b")
rows("lu", "#ea141d", WHITE, "#51adda")
rows("at", "#ed2939", WHITE, "#ed2939")
rows("pl", WHITE, "#dc143c")
rows("id", "#e70011", WHITE)
rows("mc", "#ce1126", WHITE)
rows("ua", "#0057b7", "#ffd700")
rows("ru", WHITE, "#0039a6", "#d52b1e")
rows("hu", "#ce2939", WHITE, "#477050")
rows("bg", WHITE, "#00966e", "#d62612")
rows("ee", "#0072ce", BLACK, WHITE)
rows("lv", "#9e3039", WHITE, "#9e3039", parts=(2, 1, 2))
rows("lt", "#fdb913", "#006a44", "#c1272d")
rows("am", "#d90012", "#0033a0", "#f2a800")
rows("ye", "#ce1126", WHITE, BLACK)
rows("co", YELLOW, "#003893", "#ce1126", parts=(2, 1, 1))
rows("th", "#a51931", WHITE, "#2d2a4a", WHITE, "#a51931", parts=(1, 1, 2, 1, 1))
rows("cr", "#002b7f", WHITE, "#ce1126", WHITE, "#002b7f", parts=(1, 1, 2, 1, 1))
rows("bo", "#d52b1e", "#f9e300", "#007934")
rows("ga", "#009e60", YELLOW, "#3a75c4")
rows("sl", "#1eb53a", WHITE, "#0072c6")
rows("mu", "#ea2839", "#1a206d", "#ffd500", "#00a551")
columns("fr", "#0055a4", WHITE, "#ef4135")
columns("it", "#009246", WHITE, "#ce2b37")
columns("ie", "#169b62", WHITE, "#ff883e")
columns("be", BLACK, "#fae042", "#ed2939")
columns("ro", "#002b7f", YELLOW, "#ce1126")
columns("td", "#002664", "#fecb00", "#c60c30")
columns("ci", "#f77f00", WHITE, "#009e60")
columns("ng", "#008751", WHITE, "#008751")
columns("pe", "#d91023", WHITE, "#d91023")
columns("ml", "#14b53a", YELLOW, "#ce1126")
columns("gn", "#ce1126", YELLOW, "#009460")
nordic("se", "#006aa7", "#fecc02")
nordic("dk", "#c8102e", WHITE)
nordic("fi", WHITE, "#002f6c")
nordic("no", "#ba0c2f", WHITE, "#00205b")
nordic("is", "#02529c", WHITE, "#dc1e35")


@flag("jp")
def _(f):
    f.put(FIELD, WHITE)
    f.disc("#bc002d", 19)


@flag("bd")
def _(f):
    f.put(FIELD, "#006a4e")
    f.disc("#f42a41", 19, 43)


@flag("pw")
def _(f):
    f.put(FIELD, "#4aadd6")
    f.disc("#ffde00", 18, 42)


@flag("la")
def _(f):
    f.rows("#ce1126", "#002868", "#ce1126", parts=(1, 2, 1))
    f.disc(WHITE, 13)


@flag("ne")
def _(f):
    f.rows("#e05206", WHITE, "#0db02b")
    f.disc("#e05206", 8.5)


@flag("in")
def _(f):
    f.rows("#ff9933", WHITE, "#138808")
    f.put(circle(48, 32, 9).difference(circle(48, 32, 7)), "#000080")
    for i in range(12):
        f.put(turned(rect(47.5, 24, 1, 16), 15 * i, 48, 32), "#000080")
    f.disc("#000080", 2)


@flag("ar")
def _(f):
    f.rows("#74acdf", WHITE, "#74acdf")
    f.star("#f6b40e", 9.5, n=16, inner=0.6)
    f.disc("#ffc93c", 5)


@flag("uy")
def _(f):
    f.rows(*(WHITE if i % 2 == 0 else "#0038a8" for i in range(9)))
    f.put(box(0, 0, 36, down(5 / 9)), WHITE)
    f.star("#fcd116", 13, 18, 18, 16, inner=0.6)
    f.disc("#f2b705", 6, 18, 18)


@flag("vn")
def _(f):
    f.put(FIELD, "#da251d")
    f.star("#ffff00", 20, y=33.5)


@flag("so")
def _(f):
    f.put(FIELD, "#4189dd")
    f.star(WHITE, 17, y=33)


@flag("cn")
def _(f):
    f.put(FIELD, "#ee1c25")
    f.star("#ffff00", 11, 17, 18)
    for x, y in ((32, 7.5), (38, 14), (38, 23), (32, 29)):
        f.star("#ffff00", 4, x, y, turn=math.degrees(math.atan2(18 - y, 17 - x)))


@flag("ma")
def _(f):
    f.put(FIELD, "#c1272d")
    points = [(48 + 16 * math.cos(math.radians(-90 + 144 * i)), 33 + 16 * math.sin(math.radians(-90 + 144 * i))) for i in range(6)]
    f.put(LineString(points).buffer(1.5, join_style=2), "#006233")


@flag("gh")
def _(f):
    f.rows("#ce1126", YELLOW, "#006b3f")
    f.star(BLACK, 11, y=33)


@flag("mm")
def _(f):
    f.rows("#fecb00", "#34b233", "#ea2839")
    f.star(WHITE, 20, y=34)


@flag("sn")
def _(f):
    f.columns("#00853f", "#fdef42", "#e31b23")
    f.star("#00853f", 11, y=33)


@flag("cm")
def _(f):
    f.columns("#007a5e", "#ce1126", YELLOW)
    f.star(YELLOW, 10, y=33)


@flag("ch")
def _(f):
    f.put(FIELD, "#da291c")
    f.put(join(box(28, 26, 68, 38), box(42, 12, 54, 52)), WHITE)


@flag("ge")
def _(f):
    f.put(FIELD, WHITE)
    f.put(join(box(42, 0, 54, H), box(0, 26, W, 38)), "#ff0000")
    for x in (21, 75):
        for y in (13, 51):
            f.put(join(box(x - 6, y - 1.8, x + 6, y + 1.8), box(x - 1.8, y - 6, x + 1.8, y + 6)), "#ff0000")


def union(f, w, h):
    """The crosses in the upper left corner."""
    area = box(0, 0, w, h)
    f.put(area, "#012169")
    def across(width, a, b):
        return LineString([a, b]).buffer(width / 2, cap_style=2).intersection(area)
    wide = LineString([(-w * 0.2, -h * 0.2), (w * 1.2, h * 1.2)]), LineString([(-w * 0.2, h * 1.2), (w * 1.2, -h * 0.2)])
    for ray in wide:
        f.put(ray.buffer(h * 0.1, cap_style=2).intersection(area), WHITE)
    # The red diagonals lie off the middle of the white ones, turning round the centre.
    s = h * 0.033
    for a, b, dx, dy in (((0, 0), (w / 2, h / 2), -s * 0.55, s * 0.83), ((w, h), (w / 2, h / 2), s * 0.55, -s * 0.83), ((w, 0), (w / 2, h / 2), -s * 0.55, -s * 0.83), ((0, h), (w / 2, h / 2), s * 0.55, s * 0.83)):
        f.put(across(h / 15, (a[0] * 1.1 - b[0] * 0.1 + dx, a[1] * 1.1 - b[1] * 0.1 + dy), (b[0] + dx, b[1] + dy)), "#c8102e")
    for color, width in ((WHITE, h / 3), ("#c8102e", h / 5)):
        f.put(join(box(w / 2 - width / 2, 0, w / 2 + width / 2, h), box(0, h / 2 - width / 2, w, h / 2 + width / 2)), color)


@flag("gb")
def _(f):
    union(f, W, H)


@flag("au")
def _(f):
    f.put(FIELD, "#012169")
    union(f, 48, 32)
    f.star(WHITE, 9, 24, 48, 7, inner=0.45)
    for x, y, r in ((72, 11, 5), (61, 28, 5), (83, 24, 5), (72, 53, 5), (77, 35, 3)):
        f.star(WHITE, r, x, y, 7 if r > 3 else 5, inner=0.45)


@flag("nz")
def _(f):
    f.put(FIELD, "#012169")
    union(f, 48, 32)
    for x, y, r in ((72, 13, 5), (61, 28, 5.4), (82, 25, 4.8), (72, 50, 6)):
        f.star(WHITE, r + 1.8, x, y)
        f.star("#c8102e", r, x, y)


@flag("us")
def _(f):
    f.rows(*("#b22234" if i % 2 == 0 else WHITE for i in range(13)))
    f.put(box(0, 0, 40, down(7 / 13)), "#3c3b6e")
    for row in range(5):
        for i in range(5 if row % 2 == 0 else 4):
            f.star(WHITE, 2.5, 6 + 7.2 * i + (3.6 if row % 2 else 0), 6 + 5.8 * row)


@flag("ca")
def _(f):
    f.columns("#d52b1e", WHITE, "#d52b1e", parts=(1, 2, 1))
    half = [(48, 10), (52, 17), (57, 14.5), (55, 25), (60.5, 20), (62, 23.5), (68, 22.5), (65.5, 30), (68.5, 32), (58, 40.5), (59, 44), (49, 42.5), (49.3, 53), (48, 53)]
    f.put(Polygon(half + [(96 - x, y) for x, y in reversed(half)]).buffer(0), "#d52b1e")


@flag("br")
def _(f):
    f.put(FIELD, "#009739")
    f.put(Polygon([(48, 8), (87, 32), (48, 56), (9, 32)]), "#fedd00")
    f.disc("#012169", 14)
    f.put(circle(42, 56, 30.5).difference(circle(42, 56, 27)).intersection(circle(48, 32, 14)), WHITE)


@flag("kr")
def _(f):
    f.put(FIELD, WHITE)
    turn = 33.7
    f.disc("#0047a0", 16)
    top = join(circle(48, 32, 16).intersection(box(0, 0, W, 32)).difference(circle(56, 32, 8)), circle(40, 32, 8))
    f.put(turned(top, turn, 48, 32), "#cd2e3a")
    for x, y, bars in ((20, 13.5, (0, 0, 0)), (76, 13.5, (1, 0, 1)), (20, 50.5, (0, 1, 0)), (76, 50.5, (1, 1, 1))):
        lean = -56.3 if (x < 48) == (y < 32) else 56.3
        for i, broken in enumerate(bars):
            bar = box(x - 7, y - 6 + 4.6 * i, x + 7, y - 3 + 4.6 * i)
            f.put(turned(bar.difference(box(x - 1, 0, x + 1, H)) if broken else bar, lean, x, y), BLACK)


@flag("tr")
def _(f):
    f.put(FIELD, "#e30a17")
    f.crescent(WHITE, 36, 32, 16, 4)
    f.star(WHITE, 8, 57, 32, turn=180)


@flag("tn")
def _(f):
    f.put(FIELD, "#e70013")
    f.disc(WHITE, 17)
    f.crescent("#e70013", 48, 32, 12.5, 4)
    f.star("#e70013", 7, 51.5, 32, turn=180)


@flag("pk")
def _(f):
    f.columns(WHITE, "#01411c", parts=(1, 3))
    f.crescent(WHITE, 60, 32, 16, 5, 0.88, -40)
    f.star(WHITE, 6.5, 69, 23, turn=-40)


@flag("dz")
def _(f):
    f.columns("#006633", WHITE)
    f.crescent("#d21034", 48, 32, 15, 4)
    f.star("#d21034", 8, 55, 32, turn=180)


@flag("my")
def _(f):
    f.rows(*("#cc0001" if i % 2 == 0 else WHITE for i in range(14)))
    f.put(box(0, 0, 48, down(8 / 14)), "#010066")
    f.crescent("#ffcc00", 19, 18.5, 12, 4, 0.85)
    f.star("#ffcc00", 9.5, 31, 18.5, 14, inner=0.5)


@flag("sg")
def _(f):
    f.rows("#ef3340", WHITE)
    f.crescent(WHITE, 20, 16.5, 11, 4, 0.92)
    for i in range(5):
        a = math.radians(-90 + 72 * i)
        f.star(WHITE, 2.9, 30 + 6.2 * math.cos(a), 17 + 6.2 * math.sin(a))


@flag("il")
def _(f):
    f.put(FIELD, WHITE)
    for y in (7, 47):
        f.put(box(0, y, W, y + 10), "#0038b8")
    for turn in (-90, 90):
        triangle = Polygon([(48 + 11.5 * math.cos(math.radians(turn + 120 * i)), 32 + 11.5 * math.sin(math.radians(turn + 120 * i))) for i in range(3)])
        f.put(triangle.boundary.buffer(1.1, join_style=2), "#0038b8")


@flag("za")
def _(f):
    f.rows("#e03c31", "#001489")
    arms = join(LineString([(-12, -8), (38, 32), (110, 32)]).buffer(1), LineString([(-12, 72), (38, 32)]).buffer(1))
    f.put(arms.buffer(10, join_style=2), WHITE)
    f.put(Polygon([(0, 9), (30, 32), (0, 55)]), "#ffb81c")
    f.put(Polygon([(0, 14), (24, 32), (0, 50)]), BLACK)
    f.put(arms.buffer(5.6, join_style=2), "#007749")


@flag("ph")
def _(f):
    f.rows("#0038a8", "#ce1126")
    f.hoist(WHITE, 55)
    f.star(YELLOW, 10.5, 18, 32, 8, inner=0.5)
    for x, y in ((6.5, 13), (6.5, 51), (47, 32)):
        f.star(YELLOW, 4, x, y)


@flag("cz")
def _(f):
    f.rows(WHITE, "#d7141a")
    f.hoist("#11457e", 48)


@flag("cu")
def _(f):
    f.rows("#002a8f", WHITE, "#002a8f", WHITE, "#002a8f")
    f.hoist("#cf142b", 50)
    f.star(WHITE, 9.5, 17, 32)


@flag("pr")
def _(f):
    f.rows("#ed0000", WHITE, "#ed0000", WHITE, "#ed0000")
    f.hoist("#0050f0", 50)
    f.star(WHITE, 9.5, 17, 32)


@flag("bs")
def _(f):
    f.rows("#00778b", "#ffc72c", "#00778b")
    f.hoist(BLACK, 50)


@flag("sd")
def _(f):
    f.rows("#d21034", WHITE, BLACK)
    f.hoist("#007229", 32)


@flag("ps")
def _(f):
    f.rows(BLACK, WHITE, "#009736")
    f.hoist("#ee2a35", 36)


@flag("jo")
def _(f):
    f.rows(BLACK, WHITE, "#007a3d")
    f.hoist("#ce1126", 48)
    f.star(WHITE, 5, 16, 32, 7, inner=0.5)


@flag("kw")
def _(f):
    f.rows("#007a3d", WHITE, "#ce1126")
    f.put(Polygon([(0, 0), (24, H / 3), (24, H * 2 / 3), (0, H)]), BLACK)


@flag("ae")
def _(f):
    f.rows("#00732f", WHITE, BLACK)
    f.put(box(0, 0, 25, H), "#ff0000")


@flag("cl")
def _(f):
    f.rows(WHITE, "#d52b1e")
    f.put(box(0, 0, 32, 32), "#0039a6")
    f.star(WHITE, 9.5, 17, 17)


@flag("gr")
def _(f):
    f.rows(*("#0d5eaf" if i % 2 == 0 else WHITE for i in range(9)))
    side = down(5 / 9)
    f.put(box(0, 0, side, side), "#0d5eaf")
    f.put(join(box(down(2 / 9), 0, down(3 / 9), side), box(0, down(2 / 9), side, down(3 / 9))), WHITE)


@flag("tw")
def _(f):
    f.put(FIELD, "#fe0000")
    f.put(box(0, 0, 48, 32), "#000095")
    f.star(WHITE, 12, 24, 16.5, 12, inner=0.62)
    f.put(circle(24, 16.5, 7.2).difference(circle(24, 16.5, 6)), "#000095")


@flag("hk")
def _(f):
    f.put(FIELD, "#de2910")
    for i in range(5):
        f.put(turned(blob([(48, 30), (42, 24), (43, 14), (51, 12), (55, 19), (52, 27)]), 72 * i, 48, 32), WHITE)


@flag("qa")
def _(f):
    f.put(FIELD, "#8a1538")
    f.put(Polygon([(0, 0), (28, 0)] + [(39 if i % 2 else 28, H * i / 18) for i in range(19)] + [(0, H)]), WHITE)


@flag("bh")
def _(f):
    f.put(FIELD, "#ce1126")
    f.put(Polygon([(0, 0)] + [(46 if i % 2 else 28, H * i / 10) for i in range(11)] + [(0, H)]), WHITE)


@flag("pa")
def _(f):
    f.put(FIELD, WHITE)
    f.put(box(48, 0, W, 32), "#da121a")
    f.put(box(0, 32, 48, H), "#072357")
    f.star("#072357", 8.5, 24, 17)
    f.star("#da121a", 8.5, 72, 49)


@flag("do")
def _(f):
    f.put(FIELD, WHITE)
    for x, y, color in ((0, 0, "#002d62"), (53, 0, "#ce1126"), (0, 37, "#ce1126"), (53, 37, "#002d62")):
        f.put(box(x, y, x + 43, y + 27), color)
    f.disc("#3f8a4a", 3.5)


@flag("hn")
def _(f):
    f.rows("#18a7dc", WHITE, "#18a7dc")
    for x, y in ((48, 32), (38, 27), (58, 27), (38, 37), (58, 37)):
        f.star("#18a7dc", 3.4, x, y)


@flag("ve")
def _(f):
    f.rows("#ffcc00", "#00247d", "#cf142b")
    for i in range(8):
        a = math.radians(200 + 20 * i)
        f.star(WHITE, 2.8, 48 + 17 * math.cos(a), 41 + 17 * math.sin(a))


@flag("es")
def _(f):
    f.rows("#aa151b", "#f1bf00", "#aa151b", parts=(1, 2, 1))
    f.put(rect(25, 26, 12, 14, 3), "#aa151b")
    f.put(box(27.5, 22, 34.5, 25.5), "#c8901a")
    f.put(box(31, 27.5, 35, 33), WHITE)
    for x in (21, 38.5):
        f.put(box(x, 26, x + 2.5, 40), "#d9d9d9")


@flag("pt")
def _(f):
    f.columns("#046a38", "#da291c", parts=(2, 3))
    f.disc("#ffe900", 11.5, 38.4)
    f.put(rect(32.5, 25, 12, 14, 4), "#da291c")
    f.put(rect(34.5, 27, 8, 10, 3), WHITE)
    f.disc("#002d72", 1.9, 38.5, 32)


@flag("mx")
def _(f):
    f.columns("#006341", WHITE, "#c8102e")
    f.put(blob([(43, 26), (48, 23), (54, 27), (53, 34), (47, 37), (42, 33)]), "#8a5a2c")
    f.put(LineString(curve([(40, 35), (48, 42), (56, 35)])).buffer(1.5), "#5a8a3c")


@flag("eg")
def _(f):
    f.rows("#ce1126", WHITE, BLACK)
    f.put(poly([(48, 23.5), (55, 26), (52.5, 38), (55, 40.5), (41, 40.5), (43.5, 38), (41, 26)], 1), "#c09300")


@flag("ke")
def _(f):
    f.rows(BLACK, WHITE, "#bb0000", WHITE, "#006600", parts=(6, 1, 6, 1, 6))
    f.put(oval(48, 32, 9, 19), "#bb0000")
    f.put(oval(48, 32, 3, 15), WHITE)
    f.put(oval(42, 32, 2.5, 7), BLACK)
    f.put(oval(54, 32, 2.5, 7), BLACK)


@flag("et")
def _(f):
    f.rows("#078930", "#fcdd09", "#da121a")
    f.disc("#0f47af", 15)
    f.star("#fcdd09", 11, y=33)


@flag("default")
def _(f):
    f.put(FIELD, "#3d5f96")
    globe = circle(48, 32, 22)
    f.put(globe, "#bfe0fa")
    for band in (oval(48, 32, 10, 22), globe):
        f.put(band.boundary.buffer(1.5), "#2c4674")
    for lines in ([(48, 10), (48, 54)], [(26, 32), (70, 32)], [(30, 21), (66, 21)], [(30, 43), (66, 43)]):
        f.put(LineString(lines).buffer(1.3).intersection(globe), "#2c4674")


if __name__ == "__main__":
    for code, draw in FLAGS.items():
        sheet = Flag()
        draw(sheet)
        sheet.edge(FIELD, width=3)
        sheet.save(f"Flags/{code}", (0, 0, W, H))
    print(len(FLAGS), "flags")
