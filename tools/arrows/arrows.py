#!/usr/bin/python3
"""Which features include headers of which others: src/arrows.txt lists them, so that a new arrow is a decision.

arrows.py        writes the list anew
arrows.py check  fails when the code has an arrow that the list lacks
"""
import collections
import pathlib
import re
import sys

SRC = pathlib.Path(__file__).resolve().parents[2] / "src"
LIST = SRC / "arrows.txt"
GROUND = ("engine", "core", "ui", "career")  # everybody stands on it
# Being built: their own arrows aren't listed yet.
NEW = ("phone/x", "phone/insta", "phone/fb", "phone/goggle", "phone/news", "phone/mail", "phone/wiki",
       "phone/vudevodoro", "business/stocks", "justice", "online", "saga")
TITLE = """\
# What each feature includes of others, besides the floors below them all. A new arrow is a decision: often a value in
# career/ or an entry of one's own (README.md) does without. Else write this list anew: tools/arrows/arrows.py
"""


def feature(path):
    room, *inside = pathlib.PurePath(path).parts[:-1] or [""]
    return "" if room in ("", *GROUND) else "/".join([room, *inside[:1]])


def arrows():
    found = collections.defaultdict(lambda: collections.defaultdict(str))
    for file in sorted([*SRC.rglob("*.h"), *SRC.rglob("*.cpp")]):
        path = file.relative_to(SRC).as_posix()
        if not (start := feature(path)) or path.startswith(tuple(f"{new}/" for new in NEW)):
            continue
        for header in re.findall(r'^#include "([^"]+)"', file.read_text(), re.M):
            if (end := feature(header)) and end != start:
                found[start][end] = f"{path} includes {header}"
    return found


def write():
    lines = [f"{start}: {' '.join(sorted(ends))}\n" for start, ends in sorted(arrows().items())]
    LIST.write_text(TITLE + "\n" + "".join(lines))


def check():
    lines = (line.partition(": ") for line in LIST.read_text().splitlines())
    listed = {start: ends.split() for start, _, ends in lines}
    new = [f"{start} -> {end}: {why}" for start, ends in arrows().items() for end, why in ends.items()
           if end not in listed.get(start, [])]
    if new:
        sys.exit("\n".join(new) + "\nNew arrows between features: to allow them, run tools/arrows/arrows.py and commit")


if __name__ == "__main__":
    check() if sys.argv[1:] == ["check"] else write()
