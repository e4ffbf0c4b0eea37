#!/usr/bin/env python3
"""Generates the war's tables and its map's layout from workshop/scenes/cities.txt.

  warmap.py          writes the tables countrycity, cityroad and cityroad_edit, and the layout of the map's scene
  warmap.py check    fails if one of them is out of date, and names it

The map is painted from the same file, so that towns and roads match it. In the game y points up.
"""
import json
import math
import sys
from pathlib import Path

PROJECT = Path(__file__).resolve().parent.parent
sys.dont_write_bytecode = True
sys.path.insert(0, str(PROJECT / "workshop"))
from scenes.worldmap import places, point, rows      # noqa: E402

HEIGHT, LINKS, BENDS, CLEAR = 4480, 5, 4, 220
OWNERS = "wei shu wu qun beidi xirong dongyi huangjin".split()
CAPITALS = {"wei": "luoyang01", "shu": "chengdu01", "wu": "jianye01"}
FLAMES = {1: 8, 2: 7, 3: 6, 4: 6}       # the number of the fire's animation, by the town's size
# The figures in the table `resani`, from row 20000 on. The scene also has qun01 to qun03, for free towns.
FIGURES = """wei01 wei02 wei03 wei04 luoyang01 shu01 shu02 shu03 shu04 chengdu01 wu01 wu02 wu03 wu04 jianye01
             guanka01 guanka02 guanka03 shuiyu01 tuntian01 xiangyang01 zhucheng juntuan""".split()


class Town:
    def __init__(self, name, place, size, owner, number, *words):
        self.name, self.place, self.size, self.owner = name, up(*point(place)), int(size), owner
        self.number, self.words, self.ways = int(number), words, {}        # by neighbour: the bends and all points of the road

    def figure(self):
        if "farm" in self.words:
            return "tuntian01"
        if "water" in self.words:
            return "shuiyu01"
        if self.size == 4:
            return CAPITALS.get(self.owner, "xiangyang01")
        return f"{'guanka' if 'pass' in self.words else self.owner if self.owner in CAPITALS else 'qun'}0{self.size}"

    def picture(self):
        """The id of the town's row in `resani`."""
        own = [int(word[7:]) for word in self.words if word.startswith("figure=")]
        return own[0] if own else 20000 + FIGURES.index(self.figure() if self.figure() in FIGURES else "zhucheng")


def up(x, y):
    return round(x, 4), round(HEIGHT - y, 4)


def read():
    """All towns, sorted by number, each with its roads in the order of cities.txt."""
    towns, roads = {row[1]: Town(*row[1:]) for row in rows("cities.txt") if row[0] == "city"}, places()[1]
    for a, b, *bends in (row[1:] for row in rows("cities.txt") if row[0] == "road"):
        bends, points = [up(*point(word)) for word in bends], [up(*p) for p in roads[a, b][1:-1]]
        towns[a].ways[towns[b]], towns[b].ways[towns[a]] = (bends, points), (bends[::-1], points[::-1])
        if len(bends) > BENDS or max(len(towns[a].ways), len(towns[b].ways)) > LINKS:
            sys.exit(f"cities.txt: {a} or {b} has more than {LINKS} roads, or the road between them more than {BENDS} bends")
    return sorted(towns.values(), key=lambda town: town.number)


def countrycity(towns):
    yield ("Index CityID InitialCoun CityName AttackWhether CityType CityTrait DefenseType RecoveryRate".split()
           + [f"LinkCity{n}" for n in range(1, LINKS + 1)] + "AIGroupID AIScriptName EffRes CityImg".split())
    for index, town in enumerate(towns, 1):
        kind, walls, rate = (4, 0, .5) if "wild" in town.words else (5 if town.size == 4 else 3, 1, .6)
        links = [other.number for other in town.ways]
        yield [index, town.number, OWNERS.index(town.owner) + 1, town.name, 1, kind, 2, walls, rate,
               *links, *[0] * (LINKS - len(links)), 1, 0, FLAMES[town.size], town.picture()]


def cityroad(towns):
    yield "Index CityID InitialAlliance CityName".split() + [
        name for n in range(1, LINKS + 1) for name in (f"LinkCity{n}", *(f"Road{n}-{k}" for k in range(1, BENDS + 1)))]
    for index, town in enumerate(towns, 1):
        links = [[other.number, *(f"{x:g}|{y:g}" for x, y in bends), *[""] * (BENDS - len(bends))]
                 for other, (bends, _) in town.ways.items()]
        yield [index, town.number, 1, town.name, *sum(links + [[0, "", "", "", ""]] * (LINKS - len(links)), [])]


def cloud(place, exits):
    """Position and scale of the fog over a town. Near an exit it is smaller and further away, to keep the exit visible."""
    near = min(exits, key=lambda exit: math.dist(exit, place))
    far = math.dist(near, place)
    if far > CLEAR:
        return *place, .7
    return *(round(own + (own - other) / far * (CLEAR - far) * .5) for own, other in zip(place, near)), .5


def scene(towns):
    """The layout: the map's tiles, the towns and exits by number, and the fog that covers each region."""
    yield "# Written by tools/warmap.py from workshop/scenes/cities.txt: the tiles of the map, its towns, its fog."
    for figure in sorted({town.figure() for town in towns} | {"zhucheng", "juntuan"}):
        yield f"{figure}: Figure figure=Scene_guozhan_{figure} play=putong_n"
    yield "\nmap/whole 10002 0,0 w=5700 h=4480 left bottom"
    yield "# The code gives the tiles their pictures when they come near the screen."
    yield "panel 10003"
    for tile in range(35):
        yield f"    Sprite {10001 + tile} {1140 * (tile % 5)},{640 * (tile // 5)} w=1140 h=640 left bottom"
    yield "\npanel 12000"
    for town in towns:
        yield f"    {town.figure()} {town.number} {town.place[0]:g},{town.place[1]:g}"
    exits = {int(row[1]): up(*point(row[2])) for row in rows("cities.txt") if row[0] == "exit"}
    for number, (x, y) in exits.items():
        yield f"    {'zhucheng' if number % 2 else 'juntuan'} {number} {x:g},{y:g}"
    yield "\npanel 13000 hidden"
    where = {str(town.number): town.place for town in towns}
    lines = [line.split("\t") for line in (PROJECT / "content/tables/misty.tsv").read_text("utf-8").splitlines()]
    regions = {}        # some regions have several rows, one for each garrison
    for row in (dict(zip(lines[0], line)) for line in lines[1:]):
        regions.setdefault(row["CityID"], [row["CityID"], *(row[f"MistyCityID{n}"] for n in range(1, 11))])
    for number, cities in enumerate(regions.values(), 1):
        yield f"    panel {number}"
        for x, y, size in (cloud(where[city], exits.values()) for city in cities if city != "0"):
            yield f"        map/fog {x:g},{y:g} scale={size:g}"


def net(towns):
    nodes = [[town.number, [[other.number, points] for other, (_, points) in town.ways.items()], town.place]
             for town in towns]
    return "[" + ",\n".join(json.dumps(node, separators=(",", ":")) for node in nodes) + "]\n"


def table(lines):
    return "".join("\t".join(map(str, cells)).rstrip("\t") + "\n" for cells in lines)


towns, old = read(), []
for name, content in {"tables/countrycity.tsv": table(countrycity(towns)), "tables/cityroad.tsv": table(cityroad(towns)),
                      "tables/cityroad_edit.json": net(towns), "layouts/warmap/Scene_guozhan.txt": "\n".join(scene(towns)) + "\n"}.items():
    file = PROJECT / "content" / name
    if not file.exists() or file.read_text("utf-8") != content:
        old.append(name)
        if "check" not in sys.argv:
            file.parent.mkdir(exist_ok=True)
            file.write_text(content, "utf-8")
if "check" in sys.argv and old:
    sys.exit(f"{', '.join(old)} do not match workshop/scenes/cities.txt: run tools/warmap.py.")
