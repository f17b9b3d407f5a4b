"""The slot machine's body, 840 x 780: assets/UI/slot-machine. Its window is cut out, for the reels run behind it. And the lever at its side, in
three parts, which the code puts together: assets/UI/slot-lever-..."""
from drawing import *

s = Sheet()
window = rect(100, 125, 640, 470, 18)
face = join(rect(20, 60, 800, 690, 70), rect(120, 10, 600, 130, 50)).difference(window)
s.fill(face, "#a82c34")
s.fill(face.intersection(moved(face, -14, -16)), "#e8483f")
rim = rect(78, 103, 684, 514, 34).difference(window)
s.fill(rim, "#d98317")
s.fill(rim.intersection(moved(rim, -5, -6)), "#ffc42e")
for x in (310, 520):
    s.fill(rect(x, 125, 10, 470), "#d98317")
for i in range(15):
    s.fill(circle(150 + i * 38.5, 66, 11), "#fff3b0" if i % 2 else "#ffb52e")
s.solid(rect(140, 640, 560, 74, 30), "#3a4560", "#28324a", shine=False)
for i in range(9):
    s.fill(circle(190 + i * 57, 677, 12), ("#ffd65a", "#7fe3ff", "#ff9dbb")[i % 3])
s.edge(face)
s.save("UI/slot-machine", (0, 0, 840, 780))

s = Sheet()
s.solid(rect(3, 3, 50, 122, 14), "#d9a441", "#a8701f", depth=9, shine=False)
s.solid(rect(34, 32, 50, 64, 20), "#7c8794", "#525c6b", depth=8)
s.save("UI/slot-lever-mount", (0, 0, 88, 128))

s = Sheet()
s.solid(rect(3, 3, 18, 74, 9), "#dfe6f0", "#9aa6b8", depth=5, shine=False)
s.save("UI/slot-lever-arm", (0, 0, 24, 80))

s = Sheet()
s.solid(circle(36, 36, 33), "#e8483f", "#a82c34", depth=9)
s.save("UI/slot-lever-ball", (0, 0, 72, 72))
