#!/usr/bin/python3
"""Writes the game's list of the generals' lines:  ./catalog.py CONTENT"""
import json
import sys
from pathlib import Path

from generals import LINES
from studio import RATE


def seconds_of(path):
    """The last page of an Ogg file knows how many samples there were."""
    data = path.read_bytes()
    last = data.rindex(b"OggS")
    return round(int.from_bytes(data[last + 6:last + 14], "little") / RATE, 2)


def entry(name, line, folder):
    return dict(
        generalId=line.general, skill=line.skill, kind=line.kind, resourcePath=f"Audio/Generals/{name}",
        sourceFile=f"{line.file}.ogg", **dict(cue=line.cue) if line.cue else {}, variant=line.variant, text=line.text,
        durationSeconds=seconds_of(folder / f"{name}.ogg"), **dict(avoidOverlap=True) if line.often else {})


if __name__ == "__main__":
    content = Path(sys.argv[1])
    folder = content / "Audio" / "Generals"
    rows = [json.dumps(entry(name, line, folder), ensure_ascii=False) for name, line in LINES.items()]
    Path(content, "GeneralVoiceCatalog.json").write_text('{"entries": [\n' + ",\n".join(rows) + "\n]}\n", "utf-8")
