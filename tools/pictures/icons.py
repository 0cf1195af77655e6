#!/usr/bin/python3
"""Makes the pictures listed in icons.txt: icons.py PACKAGES ASSETS TARGET

Icons come out white on nothing, since the game tints them; emoji keep their colours.
"""
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

PIXELS = 192  # the largest icon is drawn 48 units wide, at up to 4 pixels a unit


def drawing(source, packages, assets):
    if source.startswith("own:"):
        return assets / "icons" / f"{source[4:]}.svg"
    if source.startswith("emoji:"):
        return packages / "@twemoji/svg" / f"{source[6:]}.svg"
    if source.startswith("flag:"):
        return packages / "flag-icons/flags/4x3" / f"{source[5:]}.svg"
    name, _, weight = source.partition("/")
    weight = weight or "bold"
    return packages / "@phosphor-icons/core/assets" / weight / f"{name}-{weight}.svg"


def main():
    packages, assets, target = map(Path, sys.argv[1:])
    lines = (Path(__file__).parent / "icons.txt").read_text().splitlines()
    icons = [line.split() for line in lines if line and not line.startswith("#")]
    with tempfile.NamedTemporaryFile("w", suffix=".css") as white, ThreadPoolExecutor() as pool:
        white.write("svg { color: white }")
        white.flush()

        def draw(icon):
            name, source = icon
            file = target / f"{name}.png"
            file.parent.mkdir(parents=True, exist_ok=True)
            height = PIXELS * 2 // 3 if source.startswith("flag:") else PIXELS
            subprocess.run(["rsvg-convert", "--stylesheet", white.name, "--width", str(PIXELS), "--height", str(height),
                            "--output", file, drawing(source, packages, assets)], check=True)

        list(pool.map(draw, icons))


main()
