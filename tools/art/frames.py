"""Frames of the cards that show a tank, by its rank: assets/Sprites/UI/FrameTank/. `default` is for a rank without one."""
from drawing import *
from rewards_machines import RANKS

PANEL = "#1f2738"
W, H = 240, 320


def frame(name, color):
    s = Sheet()
    s.fill(rect(0, 0, W, H, 26), INK)
    s.fill(rect(5, 5, W - 10, H - 10, 21), darker(color, 0.45))
    s.fill(rect(5, 5, W - 10, H - 17, 21), lighter(color, 0.25))
    s.fill(rect(5, 8, W - 10, H - 20, 21), color)
    inner = rect(15, 18, W - 30, H - 86, 13)
    s.fill(inner, s.linear(0, 18, 0, H - 68, [(0, mix(color, PANEL, 0.75), 1), (1, mix(color, PANEL, 0.3), 1)]))
    with_light = poly([(40, 18), (110, 18), (60, H - 68), (15, H - 68), (15, 90)]).intersection(inner)
    s.fill(with_light, "#ffffff", 0.07)
    s.fill(rect(15, H - 60, W - 30, 38, 10), darker(color, 0.6))  # the name lies here
    s.save(f"Sprites/UI/FrameTank/{name}", (-4, -6, W + 8, H + 10))


if __name__ == "__main__":
    for rank, color in RANKS.items():
        frame(f"Rality_{rank}", color)
    frame("default", "#64718f")
