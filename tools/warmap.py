#!/usr/bin/env python3
"""Writes the tables of the war map from the page that the painter draws: workshop/scenes/cities.txt.

  warmap.py          writes content/tables/countrycity.tsv, cityroad.tsv and cityroad_edit.json
  warmap.py check    says which of them is out of date

So a town stands where it is painted, and its roads run as they are painted. In the tables y points up.
"""
import json
import sys
from pathlib import Path

PROJECT = Path(__file__).resolve().parent.parent
sys.dont_write_bytecode = True
sys.path.insert(0, str(PROJECT / "workshop"))
from scenes.worldmap import places, point, rows      # noqa: E402

HEIGHT, LINKS, BENDS = 4480, 5, 4
OWNERS = "wei shu wu qun beidi xirong dongyi huangjin".split()
FLAMES = {1: 8, 2: 7, 3: 6, 4: 6}                       # which movement burns over a town of that size
CAPITALS = {"wei": 20004, "shu": 20009, "wu": 20014}    # rows of `resani`; a kingdom's smaller towns lie before its capital
PASS, HARBOUR, FARM, FORTRESS, FREE = 20015, 20018, 20019, 20020, 20021


def figure(size, owner, words):
    """The town's picture, a row of `resani`."""
    for word in words:
        if word.startswith("figure="):
            return int(word[7:])
    if "farm" in words or "water" in words:
        return FARM if "farm" in words else HARBOUR
    if owner in CAPITALS:
        return CAPITALS[owner] - (0 if size == 4 else 5 - size)
    return FORTRESS if size == 4 else FREE if size == 3 else PASS + size - 1


def up(x, y):
    return round(x, 4), round(HEIGHT - y, 4)


def tables():
    towns = {name: (int(number), int(size), owner, words)
             for kind, name, _, size, owner, number, *words in (row + [""] * 4 for row in rows("cities.txt") if row[0] == "city")}
    ways = {name: {} for name in towns}                 # town: neighbour: bends, points
    roads = places()[1]
    for a, b, *bends in (row[1:] for row in rows("cities.txt") if row[0] == "road"):
        bends, points = [up(*point(word)) for word in bends], [up(*p) for p in roads[a, b][1:-1]]
        ways[a][b], ways[b][a] = (bends, points), (bends[::-1], points[::-1])

    cities = ["Index CityID InitialCoun CityName AttackWhether CityType CityTrait DefenseType RecoveryRate".split()
              + [f"LinkCity{n}" for n in range(1, LINKS + 1)] + "AIGroupID AIScriptName EffRes CityImg".split()]
    links = ["Index CityID InitialAlliance CityName".split()
             + [name for n in range(1, LINKS + 1) for name in (f"LinkCity{n}", *(f"Road{n}-{k}" for k in range(1, BENDS + 1)))]]
    net = []
    for index, (name, (number, size, owner, words)) in enumerate(sorted(towns.items(), key=lambda town: town[1][0]), 1):
        neighbours = [towns[other][0] for other in ways[name]]
        if len(neighbours) > LINKS or any(len(bends) > BENDS for bends, _ in ways[name].values()):
            sys.exit(f"cities.txt: {name} has more than {LINKS} roads, or a road with more than {BENDS} bends")
        kind, walls, rate = (4, 0, .5) if "wild" in words else (5 if size == 4 else 3, 1, .6)
        cities.append([index, number, OWNERS.index(owner) + 1, name, 1, kind, 2, walls, rate,
                       *neighbours, *[0] * (LINKS - len(neighbours)), 1, 0, FLAMES[size], figure(size, owner, words)])
        row = [index, number, 1, name]
        for other, (bends, _) in ways[name].items():
            row += [towns[other][0], *(f"{x:g}|{y:g}" for x, y in bends), *[""] * (BENDS - len(bends))]
        links.append(row + [0, "", "", "", ""] * (LINKS - len(neighbours)))
        net.append([number, [[towns[other][0], points] for other, (_, points) in ways[name].items()]])
    return {"countrycity.tsv": text(cities), "cityroad.tsv": text(links),
            "cityroad_edit.json": "[" + ",\n".join(json.dumps(node, separators=(",", ":")) for node in net) + "]\n"}


def text(lines):
    return "".join("\t".join(map(str, cells)).rstrip("\t") + "\n" for cells in lines)


old = []
for name, content in tables().items():
    file = PROJECT / "content/tables" / name
    if not file.exists() or file.read_text("utf-8") != content:
        old.append(name)
        if "check" not in sys.argv:
            file.write_text(content, "utf-8")
if "check" in sys.argv and old:
    sys.exit(f"Run tools/warmap.py: {', '.join(old)} and workshop/scenes/cities.txt differ.")
