"""A picture for each kind of reward, 128 units square: assets/Rewards/. Files are named as the kinds are in src/base/reward_type.h."""
import re

from icons import ICONS
from rewards_machines import *
from units_icons import small_tank, tanks

RED, WHITE, WOOD, VIOLET, BLUE, GREEN = "#ee4b4b", "#ffffff", "#a8683a", "#9a6bff", "#3d8bf0", "#58c24a"
REWARDS = {}


def reward(name):
    def keep(draw):
        REWARDS[name] = draw
        return draw
    return keep


def as_icon(s, name, x, y, size, turn=0):
    """One of the icons, with its middle there."""
    with placed(s, x, y, size, turn), placed(s, -48, -48):
        ICONS[name](s)


def glow(s, x, y, r, color, strength=0.9):
    s.fill(circle(x, y, r), s.radial(x, y, r, [(0, color, strength), (0.55, color, strength * 0.55), (1, color, 0)]))


def question(x, y, k):
    arc = LineString([(x - 17 * k, y - 14 * k)] + [(x + 17 * k * math.cos(math.radians(a)), y - 14 * k + 17 * k * math.sin(math.radians(a))) for a in range(180, 396, 12)] + [(x + 1 * k, y + 9 * k), (x, y + 16 * k)])
    return join(arc.buffer(6.5 * k), circle(x, y + 33 * k, 7.5 * k))


def glint(s, x, y, r):
    s.fill(star(x, y, r, r * 0.26, 4), WHITE)


# Money and tickets

def coin(s, x, y, r=21, squash=0.5, thick=8):
    """Lying flat."""
    low = join(oval(x, y + thick, r, r * squash), rect(x - r, y, 2 * r, thick), oval(x, y, r, r * squash))
    s.fill(low, "#d98317")
    s.fill(low.intersection(box(0, 0, x - r * 0.35, 200)), "#f7b530")
    s.fill(oval(x, y, r, r * squash), "#ffd23f")
    s.fill(oval(x, y, r * 0.66, r * squash * 0.62), "#f0a424")
    s.edge(low, width=4)


def standing_coin(s, x, y, r, mark=None):
    s.solid(circle(x, y, r), GOLD, "#e08a1a", depth=5, outline=4.5)
    s.fill(circle(x, y, r * 0.7), "#e8951d")
    s.fill(mark or star(x, y, r * 0.56, r * 0.27, r=1), "#ffe98a")


@reward("GOLD")
def _(s):
    glow(s, 64, 70, 62, "#ffdf70", 0.8)
    for x, tops in ((32, 2), (97, 3)):
        for i in range(tops):
            coin(s, x, 92 - 10 * i)
    for i in range(5):
        coin(s, 64, 94 - 11 * i, 23)
    standing_coin(s, 43, 92, 21)
    standing_coin(s, 86, 95, 18)
    glint(s, 88, 32, 11)
    glint(s, 30, 52, 8)


@reward("GEM")
def _(s):
    glow(s, 64, 66, 62, "#8ff0ff", 0.8)
    as_icon(s, "gem", 31, 84, 0.58, -24)
    as_icon(s, "gem", 98, 86, 0.54, 22)
    as_icon(s, "gem", 64, 58, 0.94)
    glint(s, 112, 44, 10)
    glint(s, 16, 34, 8)


@reward("GOLD_CM")
def _(s):
    for side in (0, 1):
        band = poly([(34, 8), (58, 8), (76, 54), (56, 60)], 2)
        s.solid(mirrored(band, 64) if side else band, BLUE if side else RED, shine=False)
    s.solid(gear(64, 78, 42, 37, 16, 1), "#f4a52a", "#c87412", depth=5)
    s.solid(circle(64, 78, 28), "#ffe07a", "#f0a92c", depth=-4, shine=False, outline=4)
    for y in (68, 80):
        s.fill(poly([(64, y - 9), (82, y + 3), (82, y + 12), (64, y), (46, y + 12), (46, y + 3)], 1), "#a8541c")
    s.fill(star(64, 97, 7, 3.2), "#a8541c")


@reward("SpinTicket")
def _(s):
    def tilt(shape):
        return turned(shape, -14, 64, 64)
    body = rect(6, 30, 116, 68, 9).difference(join(circle(6, 64, 10), circle(122, 64, 10)))
    s.solid(tilt(body), "#ff9d2e", "#d2641c", depth=6)
    s.fill(tilt(rect(24, 39, 80, 50, 5)), "#fff0c8")
    s.solid(circle(64, 64, 30), "#ffffff", depth=0, shine=False, outline=5)
    for i, color in enumerate((RED, GOLD, BLUE, GREEN, RED, GOLD, VIOLET, GREEN)):
        s.fill(turned(Polygon([(64, 64), (53.5, 38.6), (58, 36.9), (64, 36), (70, 36.9), (74.5, 38.6)]), 45 * i, 64, 64), color)
    s.solid(circle(64, 64, 8), WHITE, depth=3, shine=False, outline=4)
    s.solid(poly([(55, 26), (73, 26), (64, 46)], 2), RED, depth=3, shine=False, outline=4)


@reward("GUILD_TECH")
def _(s):
    s.solid(poly([(64, 6), (115, 35), (115, 93), (64, 122), (13, 93), (13, 35)], 7), BLUE, "#2459b0")
    s.solid(gear(64, 66, 38, 28, 8, 2), "#dfe7f4", "#9fadc8", shine=False)
    s.fill(circle(64, 66, 18), INK)
    s.fill(poly([(67, 50), (52, 69), (62, 69), (59, 84), (77, 62), (66, 62), (71, 50)], 1), "#ffe14a")


@reward("POINT_VIP")
def _(s):
    s.solid(circle(64, 66, 54), VIOLET, "#5b35b8", depth=8)
    s.solid(circle(64, 66, 40), "#6a3fd0", depth=0, shine=False, outline=4)
    s.solid(poly([(34, 88), (28, 50), (46, 64), (64, 38), (82, 64), (100, 50), (94, 88)], 3), GOLD, "#e08a1a", depth=7, shine=False)
    for x, y, r in ((28, 48, 6), (64, 36, 7), (100, 48, 6)):
        s.solid(circle(x, y, r), "#fff0a8", "#f0a92c", depth=3, shine=False, outline=4)
    s.fill(poly([(64, 66), (72, 76), (64, 86), (56, 76)], 1), RED)


@reward("POINT_PVP")
def _(s):
    s.solid(star(64, 66, 58, 45, 12, r=3), RED, "#a32b3c", depth=7)
    s.solid(circle(64, 66, 37), "#3a4560", "#2b3449", depth=-4, shine=False, outline=4)
    as_icon(s, "attack", 64, 66, 0.78)


# Tanks and drones

def ring(s, color):
    s.fill(circle(64, 64, 62), s.radial(64, 64, 62, [(0, lighter(color, 0.55), 0.95), (0.5, lighter(color, 0.25), 0.9), (0.8, color, 0.95), (0.88, color, 0.6), (1, color, 0)]))


def tank_reward(n):
    def draw(s):
        ring(s, RANKS[rank_of_tank(n)])
        with placed(s, 64, 107):
            small_tank(s, n, 4.8)
    return draw


def drone_reward(n):
    def draw(s):
        s.fill(oval(64, 114, 30, 7), INK, 0.25)
        with placed(s, 64, 66 if n == 5 else 60, 1.02):
            drone(s, n, 4.8)
    return draw


for number in tanks():
    REWARDS[f"TANK_{number}"] = tank_reward(number)
for number in range(1, 9):
    REWARDS[f"DRONE_{number}"] = drone_reward(number)


# Evolution cards: the frame tells the rank, the double chevron that something rises.

def card(s, color):
    s.solid(rect(18, 4, 92, 120, 13), color, darker(color, 0.35), depth=6)
    s.solid(rect(27, 13, 74, 102, 7), s.linear(0, 13, 0, 115, [(0, lighter(color, 0.75), 1), (1, lighter(color, 0.25), 1)]), lighter(color, 0.3), depth=0, shine=False, outline=3.5)


def chevrons(s, y, color=GOLD):
    mark = join(*(poly([(64, y + d), (80, y + 10 + d), (80, y + 18 + d), (64, y + 8 + d), (48, y + 18 + d), (48, y + 10 + d)], 1) for d in (0, 12)))
    s.solid(mark, color, "#e08a1a", depth=2, shine=False, outline=4)


def pips(s, n, y):
    for row, count in enumerate([n] if n < 4 else [n // 2, n - n // 2]):
        for i in range(count):
            at = 64 + (i - (count - 1) / 2) * 20, y + (0 if n < 4 else 17 * row - 13)
            s.solid(star(*at, 10, 4.8, r=0.8), "#ffe14a", "#f09a1c", depth=2, shine=False, outline=3.5)


def silhouette(s, draw, x, y, size, color):
    """The machine in one dark tone with darker edges."""
    layer = Sheet()
    draw(layer)
    with placed(s, x, y, size):
        for item in layer.items:
            s.items.append(re.sub(r'stroke="#[0-9a-f]{6}"', f'stroke="{darker(color, 0.4)}"', re.sub(r'fill="#[0-9a-f]{6}"', f'fill="{color}"', item)))


def tank_card(n):
    def draw(s):
        card(s, RANKS[rank_of_tank(n)])
        with placed(s, 64, 78, 0.62):
            small_tank(s, n, 5.2)
        chevrons(s, 82)
    return draw


def rank_card(rank, draw_machine, y):
    def draw(s):
        color = RANKS[rank]
        card(s, color)
        silhouette(s, draw_machine, 62 if y > 60 else 64, y, 0.62, darker(color, 0.4))
        pips(s, list(RANKS).index(rank) + 1, 97)
    return draw


def random_card(draw_machine, y, color):
    def draw(s):
        card(s, color)
        silhouette(s, draw_machine, 62 if y > 60 else 64, y, 0.66, darker(color, 0.3))
        s.solid(question(64, 59, 1.05), WHITE, "#cfd8ea", depth=5, shine=False)
    return draw


def plain_card(draw_machine, y, color):
    def draw(s):
        card(s, color)
        with placed(s, 62 if y > 60 else 64, y, 0.66):
            draw_machine(s, 5.2)
        chevrons(s, 82)
    return draw


def any_tank(s, outline=5):
    small_tank(s, 1, outline, width=104, height=72)


def any_drone(s, outline=5):
    drone(s, 1, outline)


for number in tanks():
    REWARDS[f"EVOLUTION_CARD_TANK_{number}"] = tank_card(number)
for name in RANKS:
    REWARDS[f"EVOLUTION_CARD_TYPE_{name}"] = rank_card(name, any_tank, 70)
    if name != "SSS":
        REWARDS[f"EVOLUTION_CARD_TYPE_DRONE_{name}"] = rank_card(name, any_drone, 48)
REWARDS["EVOLUTION_CARD_TANK"] = plain_card(any_tank, 76, "#35a9c4")
REWARDS["EVOLUTION_CARD_DRONE"] = plain_card(any_drone, 50, "#e0608a")
REWARDS["EVOLUTION_CARD_TANK_RANDOM"] = random_card(any_tank, 90, "#35a9c4")
REWARDS["EVOLUTION_CARD_DRONE_RANDOM"] = random_card(any_drone, 64, "#e0608a")


# Chests: the same build each time, more and more splendid.

def chest(s, body, lid, metal, shade, lock="#ffe28a", studs=0, gems=None, crown=False, feet=False, ribbon=None, shine=None):
    if shine:
        glow(s, 64, 66, 63, shine, 0.95)
    if crown:
        s.solid(poly([(36, 34), (28, 2), (48, 14), (64, -12), (80, 14), (100, 2), (92, 34)], 2), GOLD, "#e08a1a", shine=False)
        s.fill(circle(64, 14, 5.5), RED)
    if feet:
        for x in (10, 96):
            s.solid(rect(x, 104, 22, 17, 6), metal, shade, depth=4, shine=False)
    front = rect(12, 60, 104, 54, 7)
    top = join(rect(8, 26, 112, 42, 19), rect(8, 50, 112, 20, 3))
    s.solid(front, body, shine=False)
    s.solid(top, lid, depth=8)
    for x in (20, 92):
        s.fill(rect(x, 28.5, 16, 83), metal)
        s.fill(rect(x + 11, 28.5, 5, 83), shade)
        for y in ((38, 58, 82, 101) if studs else ()):
            s.fill(circle(x + 7, y, 3.2), lighter(metal, 0.7))
    if studs > 1:
        s.fill(rect(14.5, 100, 99, 11.5), metal)
        s.fill(rect(14.5, 107, 99, 4.5), shade)
    s.edge(front)
    s.edge(top)
    s.fill(rect(10.5, 63, 107, 4.5), shade)
    if gems:
        for x in (50, 78):
            s.solid(poly([(x, 34), (x + 8, 43), (x, 53), (x - 8, 43)], 1), gems, depth=4, shine=False, outline=3.5)
    if ribbon:
        s.solid(rect(56, 28, 16, 84), ribbon, depth=4, shine=False, outline=4)
        for side in (0, 1):
            loop = oval(46, 24, 18, 11, 24).difference(oval(46, 24, 8, 3.5, 24))
            s.solid(mirrored(loop, 64) if side else loop, ribbon, depth=4, shine=False, outline=4)
        s.solid(circle(64, 29, 7.5), ribbon, depth=3, shine=False, outline=4)
    s.solid(rect(51, 56, 26, 30, 6), lock, "#e9a52c" if lock != "#dfe7f4" else "#9fadc8", depth=4, shine=False)
    s.fill(join(circle(64, 68, 4.5), poly([(62, 69), (66, 69), (67.5, 79), (60.5, 79)])), INK)


CHESTS = {
    "CHEST_FREE_1": dict(body="#b87a42", lid="#cf9256", metal=STEEL, shade="#76839d", lock="#dfe7f4", ribbon="#58c24a"),
    "CHEST_FREE_2": dict(body="#4f9a4a", lid="#6fbc5c", metal=STEEL, shade="#76839d", lock="#dfe7f4", ribbon="#ff9d2e"),
    "CHEST_FREE_3": dict(body="#2f78c8", lid="#4fa0ee", metal="#dfe7f4", shade="#9fadc8", ribbon="#ee4b6b"),
    "CHEST_COMMON": dict(body="#a8683a", lid="#c07f48", metal=STEEL, shade="#76839d", lock="#dfe7f4", studs=1),
    "CHEST_SPECIAL": dict(body="#2459b0", lid="#3d8bf0", metal=GOLD, shade="#dc861b", studs=1, gems="#8fe6ff"),
    "CHEST_EPIC": dict(body="#5b35b8", lid="#8f5cf5", metal=GOLD, shade="#dc861b", studs=2, gems="#ff6bb0", feet=True, shine="#c9a0ff"),
    "CHEST_SUPPER": dict(body="#a82436", lid="#e8414b", metal="#ffd23f", shade="#e08a1a", studs=2, gems="#7ff0ff", feet=True, crown=True),
}
for name, look in CHESTS.items():
    REWARDS[name] = lambda s, look=look: chest(s, **look)


@reward("CHEST_SUPPER")
def _(s):
    glow(s, 64, 64, 63, "#ffd45a")
    with placed(s, 7, 15, 0.89):
        chest(s, **CHESTS["CHEST_SUPPER"])


@reward("CHEST_DROP")
def _(s):
    canopy = poly([(8, 50)] + [(64 - 56 * math.cos(math.radians(a)), 50 - 45 * math.sin(math.radians(a))) for a in range(8, 180, 8)] + [(120, 50), (101, 43), (83, 51), (64, 44), (45, 51), (27, 43)], 1)
    for a, b in ((11, 44), (45, 56), (83, 72), (117, 84)):
        s.fill(line([(a, 49), (b, 78)], 4), INK)
    s.solid(canopy, "#ff7a3c", "#c9482f", depth=7, shine=False)
    s.fill(canopy.intersection(poly([(44, 60), (50, 0), (78, 0), (84, 60)])), "#fff3df")
    s.edge(canopy)
    s.shine(canopy, "#ffd2b0", reach=0.25)
    s.solid(rect(32, 74, 64, 48, 5), "#7f9a52", "#566e38", shine=False)
    for x in (32, 84):
        s.fill(rect(x + 2.5, 76.5, 8, 43), "#c8b57c")
    s.fill(rect(34.5, 93, 59, 8), "#c8b57c")
    s.edge(rect(32, 74, 64, 48, 5))
    s.solid(circle(64, 97, 13), CREAM, "#cdbb8e", depth=4, shine=False, outline=4)
    s.fill(star(64, 97.5, 8.5, 4), "#c9482f")


@reward("CHEST_ADVENTURE")
def _(s):
    s.solid(line([(30, 26), (98, 26)], 22), "#6fae8a", "#467a62", depth=5)
    s.fill(circle(98, 26, 5), "#dff0d8")
    s.solid(rect(8, 36, 112, 78, 10), "#b5743c", "#7f4a24", depth=8)
    s.fill(rect(10.5, 66, 107, 6), INK)
    for x in (24, 90):
        s.solid(rect(x, 36, 14, 78), "#ecd29a", "#c79c5c", depth=3, shine=False, outline=4)
        s.solid(rect(x - 3, 58, 20, 18, 3), GOLD, "#dc861b", depth=3, shine=False, outline=4)
    s.solid(circle(64, 76, 24), GOLD, "#dc861b", depth=4, shine=False)
    s.fill(circle(64, 76, 16), "#fffbe6")
    needle = turned(poly([(64, 62), (69, 76), (59, 76)]), 35, 64, 76)
    s.fill(needle, RED)
    s.fill(turned(needle, 180, 64, 76), "#5a6a86")
    s.fill(circle(64, 76, 2.5), INK)


# Battle items

@reward("ITEM_HP")
def _(s):
    s.edge(rect(44, 16, 40, 34, 9), width=17)
    s.edge(rect(44, 16, 40, 34, 9), "#c3cce0", 8)
    s.solid(rect(8, 34, 112, 80, 12), "#5cc94e", "#348a36", depth=8)
    s.fill(rect(10.5, 60, 107, 6), "#2c7430")
    s.solid(circle(64, 75, 30), "#fffdf3", "#d3cbb0", depth=5, shine=False)
    wrench = join(line([(64, 61), (64, 86)], 11), circle(64, 58, 12), circle(64, 92, 9)).difference(rect(59, 44, 10, 15, 2))
    s.solid(turned(wrench, 45, 64, 75), "#ff5566", "#c22546", depth=3, shine=False, outline=4)


@reward("ITEM_SHIELD")
def _(s):
    s.fill(circle(64, 64, 60), s.radial(64, 64, 60, [(0, "#aef0ff", 0.25), (0.75, "#5ad6fa", 0.55), (1, "#35c4ee", 0.95)]))
    s.edge(circle(64, 64, 58), "#c8f6ff", 5)
    as_icon(s, "shield", 64, 66, 0.92)
    s.fill(oval(36, 32, 13, 6, -42), WHITE, 0.9)


@reward("ITEM_ROCKET")
def _(s):
    with placed(s, 34, 2, 0.62):
        ICONS["rocket"](s)
    with placed(s, 2, 34, 0.62):
        ICONS["rocket"](s)
    with placed(s, 24, 24, 1.04):
        ICONS["rocket"](s)


@reward("ITEM_BOOSTER_RANDOM")
def _(s):
    glow(s, 64, 64, 63, "#ffe14a", 0.8)
    bolt_shape = poly([(26, 30), (4, 66), (19, 66), (10, 98), (38, 56), (22, 56), (34, 30)], 1)
    for side in (0, 1):
        s.solid(mirrored(bolt_shape, 64) if side else bolt_shape, "#ffe14a", "#f5a81c", depth=4, shine=False, outline=4)
    s.solid(rect(43, 8, 42, 20, 6), STEEL, "#66717f", shine=False)
    s.solid(rect(31, 24, 66, 96, 18), "#9a6bff", "#5b35b8", depth=8)
    s.solid(question(64, 69, 0.95), WHITE, "#cfd8ea", depth=4, shine=False)


# What is collected at events

def bolt(s, x, y, turn, color=STEEL, shade="#66717f"):
    def put(shape):
        return turned(moved(shape, x, y), turn, x, y)
    s.solid(put(rect(-9, -8, 18, 50, 4)), color, shade, depth=4, shine=False)
    for d in (8, 18, 28):
        s.fill(put(poly([(-6, d), (6, d - 5), (6, d - 1), (-6, d + 4)])), shade)
    s.solid(put(poly([(-20, -16), (-12, -28), (12, -28), (20, -16), (12, -4), (-12, -4)], 3)), lighter(color, 0.2), shade, depth=5)


@reward("EVENT_COLLECTION_FILL")
def _(s):
    bolt(s, 42, 50, 38)
    bolt(s, 88, 48, -32, "#f4b53a", "#c07a1c")
    s.solid(poly([(64, 64), (92, 78), (92, 106), (64, 121), (36, 106), (36, 78)], 4).difference(circle(64, 92, 13)), "#c3cedd", "#7f8da3", depth=6)


@reward("EVENT_COLLECTION_EXCHANGE")
def _(s):
    for x, y, r, teeth, turn, light, dark in ((88, 38, 33, 8, 12, STEEL, "#66717f"), (96, 98, 24, 7, 0, "#4fb8a0", "#2c7f74"), (48, 76, 43, 10, 0, "#f4b53a", "#c07a1c")):
        s.solid(gear(x, y, r, r * 0.76, teeth, 2, turn).difference(circle(x, y, r * 0.3)), light, dark, depth=6)


@reward("EVENT_COLLECTION_FILL_BATTLEPASS")
def _(s):
    for side in (0, 1):
        wing = join(*(moved(turned(rect(0, -8, long, 16, 8), a), 70, 66) for a, long in ((-24, 50), (-4, 50), (16, 44))))
        s.solid(mirrored(wing, 64) if side else wing, "#ffe07a", "#e08a1a", depth=4, shine=False)
    s.solid(poly([(64, 8), (102, 28), (102, 78), (64, 118), (26, 78), (26, 28)], 6), "#ff6b3c", "#b8352f", depth=8)
    s.fill(poly([(64, 22), (90, 36), (90, 74), (64, 101), (38, 74), (38, 36)], 4), "#8a2436")
    s.solid(star(64, 61, 27, 13, r=2), "#ffe14a", "#f09a1c", shine=False, outline=4)


@reward("EVENT_COLLECTION_COMMANDER")
def _(s):
    for i in range(4):
        x = 35 + i * 16
        s.solid(rect(x, 8, 10, 112, 3), GOLD, "#dc861b", depth=3, shine=False, outline=4)
        s.solid(rect(8, x, 112, 10, 3), GOLD, "#dc861b", depth=3, shine=False, outline=4)
    s.solid(rect(20, 20, 88, 88, 11), "#2f9a76", "#1d6656", depth=7)
    s.solid(rect(35, 35, 58, 58, 6), "#2c374f", "#1f2738", depth=4, shine=False, outline=4)
    for y in (46, 60):
        s.fill(poly([(64, y - 4), (82, y + 9), (82, y + 18), (64, y + 6), (46, y + 18), (46, y + 9)], 1), "#7df0c0")
    s.fill(star(64, 82, 6.5, 3), "#ffe14a")


@reward("EVENT_COLLECTION_FILL_PUMPKIN")
def _(s):
    s.solid(LineString(curve([(62, 38), (60, 22), (74, 10)])).buffer(7), "#6fae45", "#467f2e", depth=4, shine=False)
    body = join(oval(34, 74, 27, 39), oval(94, 74, 27, 39), oval(64, 75, 36, 44))
    s.solid(body, "#ff9230", "#cf5a1e", depth=8, shine=False)
    for x, r in ((64, 22), (64, 44)):
        s.fill(oval(x, 75, r, 40).difference(oval(x, 75, r - 3.5, 42)).intersection(body.buffer(-3)), "#d9661f")
    s.edge(body)
    s.shine(oval(34, 74, 27, 39), "#ffd2a0")
    for side in (0, 1):
        eye = poly([(38, 56), (57, 70), (35, 73)], 1.5)
        s.fill(mirrored(eye, 64) if side else eye, INK)
    smile = poly([(32, 82), (44, 88), (50, 84), (56, 91), (64, 86), (72, 91), (78, 84), (84, 88), (96, 82), (86, 101), (64, 108), (42, 101)], 1)
    s.fill(smile, INK)
    s.fill(smile.buffer(-4.5), "#ffe14a")


@reward("EVENT_COLLECTION_NOEL")
def _(s):
    s.solid(poly([(26, 90), (102, 90), (112, 120), (16, 120)], 5), "#d6434c", "#98293c", depth=6, shine=False)
    s.fill(rect(28, 102, 72, 7, 3), "#ffd23f")
    ball = circle(64, 56, 48)
    s.solid(ball, "#9fdcf5", "#6bb8de", depth=-6, shine=False)
    inner = ball.buffer(-2.5)
    s.fill(oval(64, 96, 60, 24).intersection(inner), "#ffffff")
    for base, half, top in ((82, 25, 54), (66, 20, 38), (50, 14, 20)):
        tier = poly([(64 - half, base), (64, top), (64 + half, base)], 2)
        s.fill(tier, "#3f9a5a")
        s.fill(tier.intersection(box(66, 0, 128, 128)), "#2c7448")
    s.fill(rect(60, 81, 8, 9), "#8a5a38")
    s.fill(star(64, 22, 9, 4), "#ffe14a")
    for x, y, c in ((56, 62, RED), (72, 74, "#ffd23f"), (54, 77, "#6fd8ff"), (68, 49, RED)):
        s.fill(circle(x, y, 3.6), c)
    for x, y in ((30, 56), (38, 34), (92, 40), (98, 66), (36, 76), (86, 24)):
        s.fill(circle(x, y, 3.2), WHITE)
    s.edge(ball)
    s.shine(ball, WHITE, gap=8, width=5, reach=0.28)


@reward("EVENT_COLLECTION_GUILD")
def _(s):
    for side in (0, 1):
        tail = poly([(40, 78), (62, 86), (52, 122), (40, 112), (24, 116)], 2)
        s.solid(mirrored(tail, 64) if side else tail, BLUE, "#2459b0", shine=False)
    s.solid(blob([(64 + (46 + 4 * (-1) ** i) * math.cos(math.radians(30 * i + 8)), 56 + (46 + 4 * (-1) ** i) * math.sin(math.radians(30 * i + 8))) for i in range(12)]), "#e0434c", "#98293c", depth=7)
    s.fill(circle(64, 56, 33), "#a82e40")
    s.fill(circle(64, 58, 31), "#cf3a48")
    s.fill(poly([(46, 38), (82, 38), (82, 66), (64, 80), (46, 66)], 3), "#ffb0a8")
    s.fill(star(64, 56, 12, 5.6), "#a82e40")


@reward("EVENT_COLLECTION_TET")
def _(s):
    red, shade, gold = "#e8353f", "#a3202f", "#ffc42e"
    s.fill(line([(64, 4), (64, 18)], 6), INK)
    tassels = [line([(64, 98), (64, 122)], 5), line([(54, 102), (54, 116)], 5), line([(74, 102), (74, 116)], 5)]
    s.fill(join(*tassels).buffer(3), INK)
    s.fill(join(*tassels), gold)
    body = oval(64, 57, 50, 37)
    s.fill(body, red)
    s.fill(body.difference(oval(64, 54, 56, 32)).intersection(rect(0, 60, 128, 60)), shade)
    for rib in ([(46, 22), (32.5, 57), (46, 92)], [(82, 22), (95.5, 57), (82, 92)], [(64, 20), (64, 94)]):
        s.fill(line(curve(rib), 4), shade)
    s.fill(line(curve([(27, 50), (32, 38), (41, 30)]), 5), "#ffbbad")
    s.fill(circle(64, 57, 16), "#ffdf7a")
    s.fill(star(64, 58, 12, 5), "#e08a1a")
    s.edge(body)
    for y, color in ((13, gold), (87, "#e08a1a")):
        s.fill(rect(42, y, 44, 14, 5), color)
        s.edge(rect(42, y, 44, 14, 5))


# Chips for the slot machine

def chip(s, light, dark, mark):
    rim = circle(64, 68, 54)
    s.solid(rim, darker(light, 0.35), shine=False)
    face = circle(64, 62, 54)
    s.fill(face, light)
    for i in range(8):
        s.fill(turned(poly([(54, 0), (74, 0), (71, 26), (57, 26)]), 45 * i, 64, 62).intersection(face), WHITE)
    s.edge(face)
    s.solid(circle(64, 62, 34), dark, depth=-4, shine=False, outline=4)
    s.edge(circle(64, 62, 29), lighter(light, 0.4), 3)
    mark(s)


@reward("CHIP_SLOTMACHINE_1")
def _(s):
    def cherries(s):
        s.fill(join(line([(54, 70), (64, 42)], 4), line([(76, 68), (64, 42)], 4)), "#7fd05a")
        s.fill(oval(73, 43, 10, 5, 10), "#7fd05a")
        for x, y in ((53, 71), (76, 69)):
            s.fill(circle(x, y, 9.5), "#ff5566")
            s.fill(circle(x - 3, y - 3, 2.6), WHITE)
    chip(s, "#4a9cf0", "#1f3f78", cherries)


@reward("CHIP_SLOTMACHINE_2")
def _(s):
    chip(s, "#a45cf5", "#46237f", lambda s: s.fill(poly([(69, 38), (48, 65), (61, 65), (57, 86), (81, 57), (67, 57), (74, 38)], 1), "#ffe14a"))


@reward("CHIP_SLOTMACHINE_3")
def _(s):
    def seven(s):
        s.fill(poly([(46, 42), (83, 42), (83, 52), (68, 84), (54, 84), (68, 54), (46, 54)], 1.5), "#ffe98a")
    chip(s, "#f5a524", "#a32b3c", seven)


@reward("SKIN_TANK_1_0")
def _(s):
    glow(s, 64, 60, 62, "#ffe07a", 0.85)
    s.edge(LineString(curve([(20, 48), (24, 16), (64, 6), (104, 16), (108, 48)])).buffer(1), width=9)
    s.edge(LineString(curve([(20, 48), (24, 16), (64, 6), (104, 16), (108, 48)])).buffer(1), "#c3cce0", 3)
    can = join(rect(16, 42, 96, 62), oval(64, 104, 48, 16), oval(64, 42, 48, 16))
    s.solid(can, "#dfe7f4", "#9aa8c4", depth=8, shine=False)
    label = join(rect(16, 66, 96, 26), oval(64, 92, 48, 15)).difference(oval(64, 62, 48, 15)).intersection(can.buffer(-2.5))
    s.fill(label, "#86b04a")
    s.fill(star(64, 92, 13, 6), CREAM)
    s.fill(oval(64, 42, 48, 16), "#f0a424")
    s.fill(oval(64, 44, 43, 12), "#ffd23f")
    s.fill(oval(50, 40, 16, 4), "#fff0a8")
    s.edge(oval(64, 42, 48, 16))
    drip = join(rect(27, 46, 14, 32, 7), rect(39, 48, 14, 18, 7), rect(51, 52, 12, 28, 6))
    s.fill(drip.buffer(2.5), INK)
    s.fill(join(drip, poly([(22, 47), (70, 52), (64, 42), (30, 40)])), "#ffd23f")
    s.fill(rect(30, 56, 4, 16, 2), "#fff0a8")


if __name__ == "__main__":
    kinds = Path(__file__).resolve().parents[2] / "src/base/reward_type.h"
    for name, draw in REWARDS.items():
        sheet = Sheet()
        draw(sheet)
        sheet.save(f"Rewards/{name}", (0, 0, 128, 128))
    if kinds.exists():
        wanted = set(re.findall(r"(\w+) = \d+", kinds.read_text()))
        print("no picture:", sorted(wanted - set(REWARDS)), "no such kind:", sorted(set(REWARDS) - wanted))
