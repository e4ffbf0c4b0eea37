#!/usr/bin/env python3
"""Renders the scores that have changed to Ogg Vorbis files, in FOLDER/music and FOLDER/sound.

  render.py SYNTH FOLDER

SYNTH is the program built from synth.cpp. oggenc is part of vorbis-tools."""
import hashlib
import json
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

HERE = Path(__file__).resolve().parent


def render(synth, score, ogg):
    ogg.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.TemporaryDirectory() as folder:
        wav, new = f"{folder}/{score.stem}.wav", ogg.with_suffix(".new")
        subprocess.run([synth, score, wav], check=True)
        subprocess.run(["oggenc", "-Q", "-q", "5", "-s", "1", "-o", new, wav], check=True)
    new.replace(ogg)


def main(synth, folder):
    band = b"".join((HERE / name).read_bytes() for name in ("synth.cpp", "instruments.txt", "bars.txt"))
    scores = {f"{place}/{score.stem}": score for place, scores in (("music", "music"), ("sound", "effects"))
              for score in sorted((HERE / scores).glob("*.txt"))}
    made_from = {name: hashlib.sha1(band + score.read_bytes()).hexdigest() for name, score in scores.items()}
    memory = Path(folder) / "painted/sounds.json"
    old = json.loads(memory.read_text()) if memory.exists() else {}
    ogg = {name: Path(folder) / f"{name}.ogg" for name in scores.keys() | old.keys()}
    wanted = [name for name in scores if old.get(name) != made_from[name] or not ogg[name].exists()]
    if not wanted and old.keys() == scores.keys():
        return
    with ThreadPoolExecutor() as pool:
        list(pool.map(lambda name: render(synth, scores[name], ogg[name]), wanted))
    for name in old.keys() - scores.keys():
        ogg[name].unlink(missing_ok=True)
    memory.parent.mkdir(parents=True, exist_ok=True)
    memory.unlink(missing_ok=True)      # it may be a hard link into another build folder
    memory.write_text(json.dumps(made_from, indent=0))


if __name__ == "__main__":
    if len(sys.argv) != 3:
        sys.exit(__doc__)
    main(*sys.argv[1:])
