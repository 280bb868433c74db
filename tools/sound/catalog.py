#!/usr/bin/python3
"""Writes the game's list of the generals' lines, and those of the chat:  ./catalog.py CONTENT"""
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


def chat_with(entries, chat):
    """Adds what the generals say to the chat; the lines for everybody stay."""
    own = [dict(generalId=e["generalId"], text=e["text"], voiceAddress=e["resourcePath"])
           for e in entries if e["kind"] in ("skill", "kill")]
    return dict(gifts=chat["gifts"], lines=[line for line in chat["lines"] if "generalId" not in line] + own)


def write(path, lists):
    parts = (f'"{name}": [\n' + ",\n".join(json.dumps(row, ensure_ascii=False) for row in rows) + "\n]" for name, rows in lists.items())
    path.write_text("{" + ", ".join(parts) + "}\n", "utf-8")


if __name__ == "__main__":
    content = Path(sys.argv[1])
    entries = [entry(name, line, content / "Audio" / "Generals") for name, line in LINES.items()]
    write(content / "GeneralVoiceCatalog.json", dict(entries=entries))
    chat = content / "UI" / "BattleSocial" / "Config.json"
    write(chat, chat_with(entries, json.loads(chat.read_text("utf-8"))))
