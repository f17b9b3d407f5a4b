"""Draws all units on the shared rigs, their portraits, and the table of their measures (units.md). With a file name: also a sheet that shows each
of them in its first and last skin and in all animations; with names after it, like tank-4, only those, in every skin."""
import subprocess
import sys

import units_enemies
import units_tanks
import units_templates
from drawing import *

FIGURES = Path(__file__).with_name("units_figures.sh")

HEAD = """# Measures of the units

Written by `units_all.py`. In world units from the point on the ground below the unit's middle, y upwards; `Tanks` look to the right, `Enemies` to the left.

- **wheels**: x, y, radius and picture, from the back to the front. They stand on the ground; a track round them reaches 0.08 below it.
- **belly**: the middle of the picture `belly`, which lies behind the wheels.
- **gun**: where the barrel turns, and how far it is raised as it stands. **muzzle**: how far it is from there, along the barrel and across it, as the gun's bone sees it.
- **exhaust**: where smoke comes out.
- **outline**: a convex polygon round hull and turret, for the collider, from half a unit above the ground; a shield or plough in front has its own.

| unit | wheels | belly | gun | muzzle | exhaust | outline |
| --- | --- | --- | --- | --- | --- | --- |
"""


def portraits(tanks):
    """One for each evolution, number n in the folder of the tank. The first tank changes once, into tank-1-v2."""
    wanted = [("tank-1", "default", "tank-1/portrait-1"), ("tank-1-v2", "Gold", "tank-1-v2/portrait-gold")]
    wanted += [("tank-1-v2", "Level_2", f"tank-1/portrait-{i}") for i in range(2, 6)]
    wanted += [(tank, f"Level_{i}", f"{tank}/portrait-{i}") for tank in tanks for i in range(1, 6)]
    words = [word for tank, skin, file in wanted for word in (f"Units/Tanks/{tank}", skin, str(ASSETS / f"Units/Tanks/{file}.png"))]
    subprocess.run([FIGURES, "portraits", "256", *words], check=True)


def sheet(file, units, names):
    shown = [(unit, skin) for unit in units for skin, _ in unit.skins if skin != "Level_1" and (skin in (unit.skins[0][0], unit.skins[-1][0]) or names)
             and (not names or unit.path.split("/")[-1] in names)]
    looks = ["Idle:0.05", "Move:0.2", "Shoot:0.04", "Shoot:0.1", "Special:0.62", "Intro:0.1", "Intro:0.6", "Die:0.6"]
    cells = [f"{unit.path}:{skin}:{look}" for unit, skin in shown for look in looks]
    subprocess.run([FIGURES, "sheet", Path(file).resolve(), str(len(looks)), "330", "260", "46", *cells], check=True)


if __name__ == "__main__":
    tanks = units_tanks.save()
    everyone = tanks + units_enemies.save()
    later = {number: unit for unit in tanks if (number := unit.path.removeprefix("Units/Tanks/tank-")).isdigit() and number != "1"}
    for number, unit in later.items():
        units_templates.save(number, unit)
    Path(__file__).with_name("units.md").write_text(HEAD + "\n".join(unit.measures() for unit in everyone) + "\n")
    portraits([f"tank-{number}" for number in later])
    if len(sys.argv) > 1:
        sheet(sys.argv[1], everyone, sys.argv[2:])
