#!/usr/bin/env python3
"""Checks all includes: a file may include only files from its own row of the README's table "Source tree" and from the
rows above it."""
import pathlib
import re
import sys

root = pathlib.Path(__file__).resolve().parent.parent
rows = re.findall(r"^\| (`.*?/`) \|", (root / "README.md").read_text(), re.M)
row_of = {folder: row for row, folders in enumerate(rows) for folder in re.findall(r"`(.*?)`", folders)}


def row(path):
    return row_of[max((folder for folder in row_of if path.startswith(folder)), key=len)]


wrong = []
for file in sorted({file for folder in row_of for file in (root / folder).rglob("*.[ch]*")}):
    name = str(file.relative_to(root))
    for number, line in enumerate(file.read_text().splitlines(), 1):
        included = re.match(r'#include "(.*/.*)"', line)
        if included and row(included[1]) > row(name):
            wrong.append(f"{name}:{number}: {included[1]} is in a lower row of the README's table")
sys.exit("\n".join(wrong) or 0)
