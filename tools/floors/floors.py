#!/usr/bin/python3
"""Fails for whatever goes up in the house, whose floors src/floors.txt lists from the ground: an include, or SQL on a
table that a later feature makes."""
import pathlib
import re
import sys

SRC = pathlib.Path(__file__).resolve().parents[2] / "src"
ROOF = 1000

# Tables that earlier features may ask for, too.
ASKED = {
    "data": "the difficulty is the character's",
    "platform_profile": "who listens on a service may follow",
    "tour_state": "a tour is heard where it goes",
    "partners": "one who is upset weighs on the player",
    "rival": "a feud keeps artists and juries away",
    "staff": "a manager opens doors",
    "stock_ipo stock_holding online_listing": "a label on the market has other owners, too",
    "brand_offer brand_deal": "brands also pay in shares",
}


def floors():
    lines = (line for line in (SRC / "floors.txt").read_text().splitlines() if line and line[0] != "#")
    return {feature: floor for floor, line in enumerate(lines) for feature in line.partition("  ")[0].split()}


def check(floors):
    def feature(path):
        return next((folder for folder in map(str, pathlib.PurePath(path).parents) if folder in floors), None)

    files = {}
    makers = {}
    for file in sorted([*SRC.rglob("*.h"), *SRC.rglob("*.cpp")]):
        path = file.relative_to(SRC).as_posix()
        files[path] = text = re.sub(r'//.*|"\s+"', "", file.read_text())  # a long literal has several lines
        if "CREATE TABLE" in text:
            for table in re.findall(r'"(?:CREATE TABLE IF NOT EXISTS )?(\w+) \(', text):
                makers[table] = feature(path)
    for table in " ".join(ASKED).split():
        del makers[table]

    for path, text in files.items():
        start = feature(path)
        if not start:
            if "/" in path:
                yield f"{path}: its feature has no line in floors.txt"
            continue
        top = ROOF if "/screens/" in path else floors[start]
        for header in re.findall(r'^#include "([^"]+)"', text, re.M):
            end = feature(header)
            if end and end != start and (floors[end] > top or "/screens/" in header):
                yield f"{path} includes {header}, from further up"
        for table in re.findall(r"\b(?:FROM|JOIN|INTO|UPDATE) (\w+)", text):
            if floors.get(makers.get(table), 0) > top:
                yield f"{path} asks for {table}, which {makers[table]} makes, from further up"


if __name__ == "__main__":
    sys.exit("\n".join(check(floors())) or None)
