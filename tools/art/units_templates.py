"""What a tank's template needs of its measures: Units/Tanks/tank-4/body.json, which Units/Tanks/Tank_4.json extends. That one is written only once,
so that its guns can be tuned by hand."""
import json

from units_rig import *

GROUND = 64  # a tank's origin lies this far above it
SPEED = 900 * 29  # all drive equally fast, whatever the size of their wheels: degrees a second times radius
HIGH_ENOUGH = 2.6  # where the health bar is, unless the tank is taller


def seen(x, y):
    return [round(x / 64, 2), round((-y - GROUND) / 64, 2)]


def tangent(a, b, below):
    """Where a line along both wheels touches them, as an angle in degrees, y upwards."""
    dx, dy = b[1] - a[1], a[2] - b[2]
    lean = math.degrees(math.acos((a[3] - b[3]) / math.hypot(dx, dy)))
    return math.degrees(math.atan2(dy, dx)) + (-lean if below == (dx > 0) else lean)


def arc(wheel, before, after):
    """A wheel at an end of the track: the track bends from where it leaves the one before to where it meets the one after."""
    end, start = tangent(wheel, before, wheel[1] > before[1]), tangent(wheel, after, wheel[1] < after[1])
    span = (start - end) % 360
    steps = max(1, round(9 * 180 / span - 10))  # ten points, and so many steps of the half circle that have none
    return {"diff2": steps, "angleRot": (round(end + span / 2 - 180 * 5.5 / (10 + steps)) + 180) % 360 - 180}


def wheel(unit, number, role=None):
    picture, x, y, r = unit.wheels[number]
    out = {"name": f"Wheel{number + 1}", "extends": "Units/Parts/Wheel", "at": seen(x, y), "Sprite": {"picture": f"{unit.path}/{picture}" if picture else ""},
           "CircleCollider": {"radius": round(r / 64, 2)}}
    return out | ({"SingleWheel": role} if role else {})


def rolling(unit):
    """The wheels that the track runs round, in its order; then those that it doesn't."""
    count = len(unit.tracked) if unit.track else 0
    children = []
    if count:
        w = unit.tracked
        children = [wheel(unit, i) for i in range(count - 2, 0, -1)]
        children.append(wheel(unit, 0, {"Type": "back", **arc(w[0], w[1], w[-1])}))
        children.append(wheel(unit, count - 1, {"Type": "front", **arc(w[-1], w[0], w[-2])}))
    free = [wheel(unit, i) for i in range(count, len(unit.wheels))]
    return children + ([{"name": "Free", "children": free}] if free else [])


def body(unit):
    outline = [[x, round(y - 1, 2)] for x, y in json.loads(unit.outline("hull", "turret"))]
    top = -min(shape.bounds[1] for _, parts in unit.skins for sheet in parts.values() for shape, _, _ in sheet.drawn)
    aim = {"at": [6.5, seen(*unit.places["gun"])[1]]}
    children = [{"name": "TrackMain", **({"TrackMain": {"texture": f"{unit.path}/links"}} if unit.track else {}), "children": rolling(unit)},
                {"name": "MainBody", "children": [{"name": "Figure", "Skeleton": {"data": unit.path}}]},
                {"name": "GunPoint", **aim}, {"name": "RootBarrel", **aim},
                {"name": "HealthBar", "at": [0, max(HIGH_ENOUGH, round(top / 64 - 1 + 0.3, 1))]},
                {"name": "TankDeath", "PlayerDeath": {"Body": [f"{unit.path}/wreck-{i + 1}" for i in range(unit.wrecks)]}}]
    if unit.belly and not unit.hovers:
        children.insert(0, {"name": "Belly", "at": seen(unit.belly[0], -unit.belly[1]), "Sprite": {"picture": f"{unit.path}/belly"}})
    return outline, children


def text(child, indent):
    """A child with children of its own has them on lines of their own."""
    own = {key: value for key, value in child.items() if key != "children"}
    line = json.dumps(own).replace("{", "{ ").replace("}", " }")
    if "children" not in child:
        return indent + line
    return f'{indent}{line[:-2]}, "children": [\n' + ",\n".join(text(each, indent + "  ") for each in child["children"]) + " ] }"


def save(number, unit):
    outline, children = body(unit)
    path = ASSETS / f"{unit.path}/body.json"
    player = {"moterSpeed": round(SPEED / min(r for _, _, y, r in unit.wheels if y + r > -2))}  # by the smallest that carry it: they would brake
    if unit.hovers:  # no wheels roll behind its skeleton, which keeps the light that it floats on
        player["inGameHideSlot"] = []
    path.write_text("// Written by tools/art: change the drawing there, and run it again. Its guns are in the template that extends this one.\n"
                    f'{{ "extends": "Units/Tanks/Base",\n  "PolygonCollider": {{ "points": {json.dumps(outline)} }},\n  "PlayerController": {text(player, "")},\n  "children": [\n'
                    + ",\n".join(text(child, "    ") for child in children) + " ] }\n")
    template = ASSETS / f"Units/Tanks/Tank_{number}.json"
    if not template.exists():
        template.write_text(f'{{ "extends": "{unit.path}/body" }}\n')
