#!/usr/bin/python3
"""Fails for every include that goes up in the house, whose floors src/floors.txt lists from the ground."""
import pathlib
import re
import sys

SRC = pathlib.Path(__file__).resolve().parents[2] / "src"
ROOF = 1000


def floors():
    lines = (line for line in (SRC / "floors.txt").read_text().splitlines() if line and line[0] != "#")
    return {feature: floor for floor, line in enumerate(lines) for feature in line.partition("  ")[0].split()}


def check(floors):
    def feature(path):
        return next((folder for folder in map(str, pathlib.PurePath(path).parents) if folder in floors), None)

    for file in sorted([*SRC.rglob("*.h"), *SRC.rglob("*.cpp")]):
        path = file.relative_to(SRC).as_posix()
        start = feature(path)
        if not start:
            if "/" in path:
                yield f"{path}: its feature has no line in floors.txt"
            continue
        top = ROOF if "/screens/" in path else floors[start]
        for header in re.findall(r'^#include "([^"]+)"', file.read_text(), re.M):
            end = feature(header)
            if end and end != start and (floors[end] > top or "/screens/" in header):
                yield f"{path} includes {header}, from further up"


if __name__ == "__main__":
    sys.exit("\n".join(check(floors())) or None)
