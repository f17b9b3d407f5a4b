"""Units on the shared rigs: skeletons with a skin for each evolution, their pictures, wrecks, portraits and measures.

A unit is designed whole, facing right, the ground at y = 0 and x = 0 at its middle; enemies are turned to the left before they are shaded, so the
light stays where it is. A design is a function that draws all parts for one level; what a level leaves as it was, its skin takes over."""
import json
from contextlib import contextmanager

from drawing import *

GREEN, GREEN_SHADE, CREAM, CREAM_SHADE = "#86b04a", "#56762f", "#f3ead0", "#cdbb8e"
RUST, RUST_SHADE, STEEL, STEEL_SHADE = "#c8553d", "#8a3327", "#9aa6b6", "#66717f"
DARK, DARK_SHADE = "#4a5268", "#333a4d"
GOLD, GOLD_SHADE = "#ffc93c", "#d08a1d"
GLASS, GLASS_SHADE, FIRE, FIRE_SHADE = "#7fe3fa", "#37a9d4", "#ffb347", "#f0702c"

# Slots from back to front, and the bone that each hangs on. rig.skel.json has the same.
SLOTS = {"exhaust": "exhaust", "extra-1": "hull", "antenna": "antenna", "belly": "hull", "hull": "hull", "extra-2": "hull", "barrel": "barrel",
         "extra-4": "barrel", "turret": "turret", "extra-3": "turret"}
PARENTS = {"hull": None, "exhaust": "hull", "turret": "hull", "antenna": "turret", "gun": "turret"}
GUNS = ("gun", "barrel", "gun-2")


class Part(Sheet):
    def __init__(self, facing):
        super().__init__()
        self.facing = facing
        self.crew = []  # what was drawn of them

    @contextmanager
    def aboard(self):
        """Who is drawn inside gets out in time: no wreck shows them."""
        first = len(self.drawn)
        yield
        self.crew += self.drawn[first:]

    def face(self, shape):
        return shape if self.facing > 0 else mirrored(shape)

    def slab(self, shape, light, dark=None, **look):
        self.solid(self.face(shape), light, dark, **look)

    def plain(self, shape, light, dark=None, **look):
        self.slab(shape, light, dark, **{"shine": False, "depth": 5, **look})

    def paint(self, shape, color):
        self.fill(self.face(shape), color)

    def halo(self, x, y, r, color, opacity=0.85):
        """Light around something that shines: behind all of this part, and no part of its shape."""
        if self.facing < 0:
            x = -x
        shape = circle(x, y, r)
        self.bounds.append(shape.bounds)
        light = self.radial(x, y, r, [(0, color, opacity), (0.45, color, opacity * 0.45), (1, color, 0)])
        self.items.insert(0, f'<path d="{outline_of(shape)}" fill="{light}"/>')

    def rivets(self, points, color=INK, r=3):
        for x, y in points:
            self.paint(circle(x, y, r), color)

    def glow(self, x, y, r, color=GLASS):
        """A lamp or a core that shines."""
        self.paint(circle(x, y, r + 4), INK)
        self.paint(circle(x, y, r), darker(color, 0.25))
        self.paint(circle(x, y, r * 0.75), color)
        self.paint(circle(x, y, r * 0.42), "#ffffff")


class Unit:
    """places: of the bones hull, turret, gun (the barrel's pivot), muzzle, exhaust (its mouth) and antenna (its foot).
    wheels: (picture, x, y, radius), from the back to the front. raised: how far the gun is turned up as it stands.
    second_gun: its pivot and muzzle; extra-2 is its barrel then, and extra-4 the turret before it, which stands on the hull.
    hang: slots that are on other bones than those of the rig. recoil: how far the barrel jumps back. tracked: how many wheels, from the back, the
    track runs round; the others roll freely. Wheels without a picture are hidden: the unit
    hovers, and its belly is the light that carries it."""

    def __init__(self, path, rig, facing, places, wheels, raised=0, track=("#7d879c", "#545d73"), second_gun=None, hang=None, recoil=26, tracked=None):
        self.tracked = wheels if tracked is None else wheels[:tracked]
        self.path, self.rig, self.facing, self.wheels, self.raised, self.track = path, rig, facing, wheels, raised, track
        self.places = {"hull": (0, -70), "exhaust": (-90, -100), "antenna": (-40, -150), **places}
        self.recoil, self.belly, self.wrecks = recoil, None, 0
        self.wheel_pictures = {}
        self.skins = []  # (name, {slot: sheet})
        self.slot_bones = {**SLOTS, **(hang or {})}
        self.hovers = not any(picture for picture, *_ in wheels)
        if self.hovers:  # the light on the ground lies still
            self.places["tank"], self.slot_bones["belly"] = (0, 0), "tank"
        if second_gun:
            self.places["gun-2"], self.places["muzzle-2"] = second_gun
            self.slot_bones |= {"extra-2": "gun-2", "extra-4": "hull"}

    def draw(self, skin, design, *how):
        self.parts = {}
        design(self, *how)
        self.skins.append((skin, self.parts))

    def part(self, slot):
        self.parts[slot] = Part(self.facing)
        return self.parts[slot]

    # Places in the skeleton: y upwards, as seen from a bone.
    def world(self, point):
        return (point[0] * self.facing, -point[1])

    def on_bone(self, bone, x, y):
        """Guns point along their own x axis, whichever way they face."""
        origin = self.world(self.places["gun" if bone == "barrel" else bone])
        turn = self.facing if bone in GUNS else 1
        return ((x - origin[0]) * turn, (y - origin[1]) * turn)

    def save(self):
        bones, slots, skins, names = {}, {}, {}, {}
        for bone, parent in PARENTS.items():
            x, y = self.world(self.places[bone])
            bones[bone] = {"at": near(self.on_bone(parent, x, y) if parent else (x, y))}
        if self.raised:
            bones["gun"]["angle"] = self.raised if self.facing > 0 else 180 - self.raised
        bones["muzzle"] = {"at": near(self.on_bone("gun", *self.world(self.places["muzzle"])))}
        if "gun-2" in self.places:
            bones["gun-2"] = {"parent": "hull", "at": near(self.on_bone("hull", *self.world(self.places["gun-2"]))), "angle": 90 - 90 * self.facing}
            bones["muzzle-2"] = {"parent": "gun-2", "at": near(self.on_bone("gun-2", *self.world(self.places["muzzle-2"])))}
        for name, sheet in self.wheel_pictures.items():
            sheet.save(f"{self.path}/{name}", sheet.area)
        for i, (picture, x, y, _) in enumerate(self.wheels):
            bones[f"wheel-{i + 1}"] = {"at": near(self.world((x, y)))}
            if picture:
                slots[f"wheel-{i + 1}"] = {"picture": picture}
        if self.track:
            slots["track"] = self.save_track()
        for skin, parts in self.skins:
            changed = skins.setdefault(skin, {})
            for slot, bone in self.slot_bones.items():
                look = self.save_part(skin, slot, bone, parts.get(slot), names)
                if skin == self.skins[0][0]:
                    moved_to = {"bone": bone} if bone != SLOTS[slot] else {}
                    if look["picture"] or moved_to:
                        slots[slot] = look | moved_to
                elif look != {key: value for key, value in slots.get(slot, {"picture": ""}).items() if key != "bone"}:
                    changed[slot] = look
        del skins[self.skins[0][0]]
        animations = {}
        if self.recoil != 26:
            animations["Shoot"] = {"barrel.x": [[0, 0], [0.02, 0], [0.07, -self.recoil, "OutQuad"], [0.35, 0]]}
            animations["Special"] = {"barrel.x": [[0, 0], [0.5, -self.recoil / 2], [0.64, -self.recoil, "OutQuad"], [1, 0]]}
        if self.hovers:
            animations["Die"] = {"belly.alpha": [[0, 1], [0.2, 0]]}
        self.write({"bones": bones, "slots": slots, "skins": skins, "animations": animations})
        self.save_wreck()

    def save_part(self, skin, slot, bone, sheet, names):
        """A part that looks as in another skin shares its picture."""
        if not sheet or not sheet.items:
            return {"picture": ""}
        key = (slot, "".join(sheet.gradients + sheet.items))
        if key not in names:
            level = skin.removeprefix("Level_").lower()
            name = slot if skin == self.skins[0][0] else f"{slot}-{level}"
            x, y, _, _ = sheet.save(f"{self.path}/{name}")
            if slot == "belly":
                self.belly = (x, -y)
            names[key] = {"picture": name, "at": near(self.on_bone(bone, x, -y))}
            if bone in GUNS and self.facing < 0:
                names[key]["angle"] = 180
        return names[key]

    def save_track(self):
        """The closed track as a picture, and four of its links, whose upper edge is the outer side, for a track that moves."""
        light, dark = self.track
        links = Sheet()
        links.fill(rect(-4, 2, 72, 12), INK)
        for i in range(4):
            links.fill(rect(16 * i + 1.5, 4.5, 13, 7, 2), dark)
            links.fill(rect(16 * i + 1.5, 4.5, 13, 3.5, 1.7), light)
            links.fill(rect(16 * i + 4, 0, 8, 5, 1.5), INK)
        links.save(f"{self.path}/links", (0, 0, 64, 14))
        loop = join(*(circle(x * self.facing, y, r) for _, x, y, r in self.tracked)).convex_hull
        whole = Sheet()
        count = round(loop.length / 16)
        step = loop.length / count
        whole.fill(loop.buffer(5).difference(loop.buffer(-7)), INK)
        for i in range(count):
            whole.fill(line([at(loop.buffer(4), (i + k) / count) for k in (0.3, 0.7)], 4), INK)
            points = [at(loop, (i + k) / count) for k in (0.22, 0.5, 0.78)]
            whole.fill(line(points, 7), dark)
            whole.fill(line([at(loop.buffer(1.2), (i + k) / count) for k in (0.22, 0.5, 0.78)], 4), light)
        x, y, _, _ = whole.save(f"{self.path}/track")
        return {"picture": "track", "at": near((x, -y))}

    def write(self, skeleton, file=None):
        extends = f'"extends": "{self.rig}",\n  ' if self.rig else ""
        lines = ["// Written by tools/art: change the drawing there, and run it again.", f'{{ {extends}"pictures": "{self.path}/",']
        for key, members in skeleton.items():
            if members:
                rows = [f"    {json.dumps(name)}: {row(value, key == 'skins')}" for name, value in members.items()]
                lines.append(f'  "{key}": {{\n' + ",\n".join(rows) + "\n  },")
        lines[-1] = lines[-1][:-1]
        (ASSETS / f"{file or self.path}.skel.json").write_text("\n".join(lines) + "\n}\n")

    # What others build from: colliders, joints, fire points.
    def outline(self, *slots):
        """The convex polygon of 8 points that comes nearest to these parts, as far as they won't scrape along the ground."""
        parts = self.skins[0][1]
        shapes = [shape for slot in slots if slot in parts for shape, _, _ in parts[slot].drawn]
        points = list(join(*shapes).intersection(box(-999, -999, 999, -32)).convex_hull.exterior.coords)[:-1]
        while len(points) > 8:
            loss = [Polygon([points[i - 1], points[i], points[(i + 1) % len(points)]]).area for i in range(len(points))]
            del points[loss.index(min(loss))]
        return "[" + ", ".join(f"[{units(x, -y)}]" for x, y in points) + "]"

    def measures(self):
        def place(bone):
            return units(*self.world(self.places[bone]))

        def length(gun, muzzle):
            along, across = self.on_bone(gun, *self.world(self.places[muzzle]))
            return f"{along / 64:.2f}" + (f", {across / 64:.2f}" if across else "")
        wheels = "<br>".join(f"{units(*self.world((x, y)))} r {r / 64:.2f} {picture or 'hidden'}" for picture, x, y, r in self.wheels)
        gun, muzzle = place("gun") + (f", raised {self.raised}°" if self.raised else ""), length("gun", "muzzle")
        if "gun-2" in self.places:
            gun, muzzle = f"{gun}<br>gun-2: {place('gun-2')}", f"{muzzle}<br>{length('gun-2', 'muzzle-2')}"
        outline = f"`{self.outline('hull', 'turret')}`"
        if self.slot_bones["extra-3"] == "hull":
            outline += f"<br>plate: `{self.outline('extra-3')}`"
        belly = units(*self.belly) if self.belly else ""
        return f"| `{self.path.removeprefix('Units/')}` | {wheels} | {belly} | {gun} | {muzzle} | {place('exhaust')} | {outline} |"

    def save_wreck(self):
        """Burnt chunks of its own parts."""
        parts = self.skins[0][1]
        chunks = []
        for slot in ("hull", "turret", "barrel"):
            if slot not in parts:
                continue
            x0, y0, x1, y1 = join(*(shape for shape, _, _ in parts[slot].drawn)).bounds
            middle = x0 + (x1 - x0) * 0.5
            if slot == "barrel":
                chunks.append(burnt(parts[slot], torn(middle, y0, y1, self.facing)))
            elif slot == "hull" or x1 - x0 > 130:
                chunks += [burnt(parts[slot], torn(middle, y0, y1, side)) for side in (-1, 1)]
            else:
                chunks.append(burnt(parts[slot], torn(x0 + (x1 - x0) * 0.72, y0, y1, -1)))
        if "extra-3" in parts:
            x0, y0, x1, y1 = join(*(shape for shape, _, _ in parts["extra-3"].drawn)).bounds
            chunks.append(burnt(parts["extra-3"], turned(torn((x0 + x1) / 2 + (y1 - y0) * 0.2, y0, y1, -1), 90, (x0 + x1) / 2, (y0 + y1) / 2)))
        shown = [wheel for wheel in self.wheels if wheel[0]]
        if shown:
            biggest = max(shown, key=lambda wheel: wheel[3])
            chunks.append(burnt(self.wheel_pictures[biggest[0]], box(-99, -99, 99, 99)))
        self.wrecks = min(len(chunks), 6)
        for i, chunk in enumerate(chunks[:6]):
            chunk.save(f"{self.path}/wreck-{i + 1}")

    # Wheels turn, so their light comes from nowhere.
    def wheel(self, name, radius, hub, hub_shade, spokes, tyre=DARK, teeth=0, cap=None):
        s = Sheet()
        outer = radius - OUTLINE / 2
        rim = gear(0, 0, outer, outer - 5, teeth, 1) if teeth else circle(0, 0, outer)
        s.fill(rim, tyre)
        s.edge(rim)
        disc = radius * 0.66
        s.fill(circle(0, 0, disc + 2.5), INK)
        s.fill(circle(0, 0, disc), hub_shade)
        for i in range(spokes):
            s.fill(turned(rect(-radius * 0.11, -disc + 1, radius * 0.22, disc), 360 * i / spokes), hub)
        s.fill(circle(0, 0, disc).difference(circle(0, 0, disc - 3.5)), hub)
        s.fill(circle(0, 0, radius * 0.27 + 2), INK)
        s.fill(circle(0, 0, radius * 0.27), cap or hub)
        s.area = (-radius, -radius, 2 * radius, 2 * radius)
        self.wheel_pictures[name] = s


def units(x, y):
    return f"{x / 64:.2f}, {y / 64:.2f}"


def near(point):
    return [int(v) if v == int(v) else v for v in (round(p * 2) / 2 for p in point)]


def row(value, many=False):
    if many and value:
        return "{\n" + ",\n".join(f"      {json.dumps(name)}: {row(each)}" for name, each in value.items()) + " }"
    return json.dumps(value).replace("{", "{ ").replace("}", " }") if value else "{}"


def at(loop, part):
    point = loop.exterior.interpolate(part % 1, normalized=True)
    return point.x, point.y


def torn(x, y0, y1, side):
    """All that lies on one side of a ragged line."""
    edge, y, i = [], y0 - 20, 0
    while y < y1 + 30:
        edge.append((x + (9, -7, 4, -10)[i % 4] + (y - y0) * 0.12, y))
        y, i = y + (13, 9, 16)[i % 3], i + 1
    return poly([*edge, (x + side * 999, edge[-1][1]), (x + side * 999, edge[0][1])])


def burnt(sheet, region):
    out = Sheet()
    drawn = [each for each in sheet.drawn if each not in getattr(sheet, "crew", [])]
    whole = join(*(shape.buffer(width / 2) for shape, _, width in drawn))
    kept = max(getattr(whole.intersection(region), "geoms", [whole.intersection(region)]), key=lambda part: part.area)
    for shape, color, width in drawn:
        piece = (shape.boundary.buffer(width / 2) if width else shape).intersection(kept)
        if not piece.is_empty:
            out.fill(piece, color if color == INK else mix(darker(color, 0.3), "#43373c", 0.64))
    tear = region.boundary.buffer(7).intersection(kept)
    out.fill(tear, "#ff8a3c")
    out.fill(region.boundary.buffer(3.5).intersection(kept), "#ffd27a")
    out.edge(kept.buffer(-1))
    return out
