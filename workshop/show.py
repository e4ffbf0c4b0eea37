#!/usr/bin/env python3
"""Paints pictures side by side on one sheet, to look at them.

  show.py sheet.png icon/青釭剑 'kit/*' 'button w=300 danger'     names in the paint lists, patterns, or recipes
"""
import html
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from fnmatch import fnmatch
from pathlib import Path

import paint

WIDE, GAP = 1400, 10


def recipes(wanted):
    """The names and recipes of all pictures that the command line asks for."""
    listed = {name: words[:-1] for file in sorted((paint.HERE.parent / "content/pictures").glob("*.txt")) for name, *words in paint.lines(file)}
    for one in wanted:
        found = {name: words for name, words in listed.items() if fnmatch(name, one)}
        yield from (found or {one: one.split()}).items()


def main(sheet, *wanted):
    with tempfile.TemporaryDirectory() as folder:
        x = y = row = 0
        body, jobs = "", []
        for name, words in recipes(wanted):
            svg, facts = paint.picture(words, 1)
            _, _, w, h = facts["box"]
            size = min(1, 700 / w)
            w, h = w * size, h * size
            if x + w > WIDE:
                x, y, row = 0, y + row + GAP + 16, 0
            png = f"{folder}/{len(jobs)}.png"
            jobs.append((svg, png))
            body += (f'<image x="{x}" y="{y}" width="{w}" height="{h}" href="{png}"/>'
                     f'<text x="{x}" y="{y + h + 12}" font-family="LXGW WenKai" font-size="11">{html.escape(name)}</text>')
            x, row = x + max(w, 5.5 * len(name)) + GAP, max(row, h)
        with ThreadPoolExecutor(4) as pool:
            list(pool.map(lambda job: paint.paint(*job), jobs))
        page = Path(folder, "page.svg")
        page.write_text(f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDE}" height="{y + row + 20}"><path fill="#b9a27c" d="M0 0H9999V9999H0Z"/>{body}</svg>', "utf-8")
        subprocess.run(["rsvg-convert", "--unlimited", "-o", sheet, page], check=True)


if __name__ == "__main__":
    if len(sys.argv) < 3:
        sys.exit(__doc__)
    main(*sys.argv[1:])
