#!/usr/bin/python3
"""Makes the pictures listed in icons.txt: icons.py PACKAGES ASSETS TARGET

Icons come out white on nothing, since the game tints them; emoji keep their colours.
"""
import base64
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

from fontTools.ttLib import TTFont

EMOJI = "/usr/share/fonts/truetype/noto/NotoColorEmoji.ttf"
PIXELS = 192  # the largest icon is drawn 48 units wide, at up to 4 pixels a unit


def drawing(source, packages, assets):
    if source.startswith("own:"):
        return assets / "icons" / f"{source[4:]}.svg"
    if source.startswith("flag:"):
        return packages / "flag-icons/flags/4x3" / f"{source[5:]}.svg"
    name, _, weight = source.partition("/")
    weight = weight or "bold"
    return packages / "@phosphor-icons/core/assets" / weight / f"{name}-{weight}.svg"


def emoji(font, code):
    """The picture of the emoji font, so that an emoji looks the same in a text and beside it."""
    picture = font["CBDT"].strikeData[0][font.getBestCmap()[int(code, 16)]]
    data = base64.b64encode(picture.imageData).decode()
    return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 136 136">'
            f'<image y="4" width="136" height="128" href="data:image/png;base64,{data}"/></svg>').encode()


def main():
    packages, assets, target = map(Path, sys.argv[1:])
    lines = (Path(__file__).parent / "icons.txt").read_text().splitlines()
    icons = [line.split() for line in lines if line and not line.startswith("#")]
    font = TTFont(EMOJI)
    emojis = {source: emoji(font, source[6:]) for _, source in icons if source.startswith("emoji:")}
    with tempfile.NamedTemporaryFile("w", suffix=".css") as white, ThreadPoolExecutor() as pool:
        white.write("svg { color: white }")
        white.flush()

        def draw(icon):
            name, source = icon
            file = target / f"{name}.png"
            file.parent.mkdir(parents=True, exist_ok=True)
            size = ["--width", str(PIXELS), "--height", str(PIXELS), "--keep-aspect-ratio"]
            if source.startswith("flag:"):
                size = ["--width", str(PIXELS), "--height", str(PIXELS * 2 // 3)]
            command = ["rsvg-convert", "--stylesheet", white.name, *size, "--output", file]
            if source in emojis:
                subprocess.run(command, input=emojis[source], check=True)
            else:
                subprocess.run([*command, drawing(source, packages, assets)], check=True)

        list(pool.map(draw, icons))


main()
