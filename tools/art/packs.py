"""What the shop sells of gems and gold, and timed offers, 128 units square: assets/Rewards/Packs/. A larger pack is a larger pile."""
from rewards import *


def gems(s, *places):
    glow(s, 64, 66, 62, "#8ff0ff", 0.8)
    for x, y, size, turn in places:
        as_icon(s, "gem", x, y, size, turn)


def crate(s, x, y, w, h, band):
    """Its front, so that what it holds lies behind."""
    s.solid(rect(x, y, w, h, 6), WOOD, "#7d4a22", depth=6)
    for bx in (x + w * 0.16, x + w * 0.84 - 12):
        s.solid(rect(bx, y - 2, 12, h + 4, 3), band, darker(band), depth=4, shine=False, outline=4)
    s.solid(circle(x + w / 2, y + h / 2, 10), band, darker(band), depth=3, outline=4)


def gems_1(s):
    gems(s, (90, 84, 0.56, 20), (54, 66, 0.8, -6))


def gems_2(s):
    gems(s, (31, 84, 0.58, -24), (98, 86, 0.54, 22), (64, 58, 0.94, 0))


def gems_3(s):
    gems(s, (40, 44, 0.56, -18), (90, 46, 0.56, 18), (26, 86, 0.6, -26), (102, 86, 0.6, 26), (64, 72, 0.92, 0))


def gems_4(s):
    gems(s, (64, 34, 0.62, 4), (36, 50, 0.62, -22), (94, 50, 0.62, 22), (64, 60, 0.72, 0))
    crate(s, 16, 70, 96, 46, "#aab6c8")


def gems_5(s):
    gems(s, (46, 34, 0.5, -14), (82, 34, 0.5, 14), (34, 54, 0.52, -24), (94, 54, 0.52, 24), (64, 48, 0.84, 0))
    crate(s, 8, 70, 112, 48, GOLD)
    glint(s, 112, 24, 11)
    glint(s, 16, 28, 9)


def gold_1(s):
    glow(s, 64, 70, 62, "#ffdf70", 0.8)
    for i in range(2):
        coin(s, 80, 92 - 10 * i, 23)
    standing_coin(s, 48, 84, 24)


def gold_3(s):
    glow(s, 64, 66, 62, "#ffdf70", 0.9)
    for x, tops in ((36, 3), (92, 3), (64, 5)):
        for i in range(tops):
            coin(s, x, 70 - 10 * i, 22)
    standing_coin(s, 40, 62, 19)
    standing_coin(s, 90, 64, 18)
    crate(s, 10, 70, 108, 48, GOLD)
    glint(s, 104, 20, 11)
    glint(s, 20, 28, 9)


def no_ads(s):
    as_icon(s, "film", 50, 50, 0.98)
    ring = circle(82, 82, 38).difference(circle(82, 82, 27))
    s.solid(join(ring, line([(60, 60), (104, 104)], 11)), "#f0524a", "#b32c40", depth=4, shine=False, outline=4)


# Offers: their occasion, and before it what they hold.
OFFERS = {
    "gems-clock": (ICONS["clock"], ICONS["gem"]),
    "gems-ticket": (REWARDS["SpinTicket"], ICONS["gem"]),
    "winter-chest": (REWARDS["EVENT_COLLECTION_NOEL"], REWARDS["CHEST_COMMON"]),
    "winter-gems": (REWARDS["EVENT_COLLECTION_NOEL"], ICONS["gem"]),
    "winter-gold": (REWARDS["EVENT_COLLECTION_NOEL"], ICONS["gold"]),
    "winter-treasure": (REWARDS["EVENT_COLLECTION_NOEL"], gems_5),
    "new-year-gems": (REWARDS["EVENT_COLLECTION_TET"], ICONS["gem"]),
}


def offer(s, occasion, gift):
    for draw, x, y, size in ((occasion, 44, 44, 88), (gift, 84, 84, 86)):
        square = 96 if draw in ICONS.values() else 128
        with placed(s, x, y, size / square), placed(s, -square / 2, -square / 2):
            draw(s)


if __name__ == "__main__":
    for draw in (gems_1, gems_2, gems_3, gems_4, gems_5, gold_1, gold_3, no_ads):
        sheet = Sheet()
        draw(sheet)
        sheet.save("Rewards/Packs/" + draw.__name__.replace("_", "-"), (0, 0, 128, 128))
    for name, both in OFFERS.items():
        sheet = Sheet()
        offer(sheet, *both)
        sheet.save("Rewards/Packs/" + name, (0, 0, 128, 128))
