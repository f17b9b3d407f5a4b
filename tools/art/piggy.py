"""The piggy bank, 360 x 340: assets/UI/piggy-bank, and piggy-bank-full, which is glad and can't close its slot any more."""
from drawing import *

PINK, DARK, PALE, DEEP = "#ff9dbb", "#d9648c", "#ffc3d6", "#8a3355"


def gem(s, x, y, size, turn=0):
    shapes = [([(24, 14), (72, 14), (91, 38), (48, 88), (5, 38)], "#35c4ee"), ([(24, 14), (34, 38), (5, 38)], "#8fe6ff"),
              ([(24, 14), (72, 14), (62, 38), (34, 38)], "#b9f0ff"), ([(72, 14), (91, 38), (62, 38)], "#22a5d6"),
              ([(62, 38), (91, 38), (48, 88)], "#1483b8"), ([(34, 38), (5, 38), (48, 88)], "#5ad6fa")]
    placed = [(turned(scaled(moved(poly(points), x - 48, y - 50), size / 96, x=x, y=y), turn, x, y), color) for points, color in shapes]
    for shape, color in placed:
        s.fill(shape, color)
    s.edge(placed[0][0])


def pig(full):
    s = Sheet()
    s.edge(line(curve([(300, 196), (330, 188), (338, 164), (318, 158), (314, 180), (340, 188)]), 3), INK, 17)
    s.edge(line(curve([(300, 196), (330, 188), (338, 164), (318, 158), (314, 180), (340, 188)]), 3), DARK, 7)
    for x in (108, 226):
        s.solid(rect(x, 262, 40, 62, 12), DARK, "#b04a72", shine=False)
    for x in (86, 204):
        s.solid(rect(x, 270, 42, 62, 12), PINK, DARK, shine=False)
        s.fill(rect(x + 2.5, 316, 37, 13, 6), DEEP)
    if full:
        for x, y, size, turn in ((166, 66, 56, -24), (232, 64, 56, 22), (199, 50, 66, 2)):
            gem(s, x, y, size, turn)
    s.solid(rounded(poly([(142, 118), (150, 58), (98, 84)]), 8), DARK, "#b04a72", depth=6, shine=False)
    body = join(oval(184, 190, 132, 108 if full else 102), rect(44, 158, 50, 62, 20))
    s.solid(body, PINK, DARK, depth=20)
    s.solid(rounded(poly([(112, 128), (104, 58), (56, 102)]), 8), PINK, DARK, depth=6, shine=False)
    s.fill(rounded(poly([(102, 118), (98, 78), (70, 104)]), 4), "#e77fa1")
    s.solid(rect(150, 86, 98, 18, 9), DEEP, "#5f1f3a", depth=5, shine=False)
    s.solid(oval(44, 192, 26, 33), PALE, "#e895b0", depth=7, shine=False)
    for y in (179, 204):
        s.fill(oval(39, y, 5.5, 7.5), DEEP)
    s.fill(oval(118, 208, 21, 14), "#ff7fa6")
    if full:
        s.edge(line(curve([(86, 166), (96, 150), (110, 150), (118, 166)]), 1), INK, 8)
        mouth = blob([(70, 228), (92, 236), (116, 230), (106, 252), (84, 252)])
        s.fill(mouth, DEEP)
        s.fill(mouth.intersection(oval(96, 254, 16, 9)), "#ff7f8f")
        s.edge(mouth)
    else:
        s.fill(circle(103, 160, 11), INK)
        s.fill(circle(99, 156, 4), "#ffffff")
        s.edge(line(curve([(76, 232), (92, 240), (108, 234)]), 1), INK, 6)
    s.save("UI/piggy-bank" + ("-full" if full else ""), (0, 0, 360, 340))


pig(False)
pig(True)
