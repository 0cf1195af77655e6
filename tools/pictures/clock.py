#!/usr/bin/python3
"""Cuts the digits of the phone's clock out of glass: clock.py FONT FOLDER"""
import subprocess
import sys
from pathlib import Path

from fontTools.pens.svgPathPen import SVGPathPen
from fontTools.ttLib import TTFont

HEIGHT = 360  # pixels of every picture
GLASS = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="{left} {top} {width} {height}" stroke-linejoin="round">
  <linearGradient id="body" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="#fff" stop-opacity=".72"/>
    <stop offset=".55" stop-color="#fff" stop-opacity=".36"/>
    <stop offset="1" stop-color="#fff" stop-opacity=".58"/>
  </linearGradient>
  <linearGradient id="rim" x1="0" y1="0" x2="1" y2="1">
    <stop offset="0" stop-color="#fff"/>
    <stop offset=".5" stop-color="#fff" stop-opacity=".35"/>
    <stop offset="1" stop-color="#fff" stop-opacity=".9"/>
  </linearGradient>
  <clipPath id="inside"><path d="{shape}"/></clipPath>
  <path d="{shape}" transform="scale(1 -1)" fill="url(#body)"/>
  <path d="{shape}" transform="scale(1 -1)" clip-path="url(#inside)" fill="none" stroke="url(#rim)" stroke-width="{rim}"/>
</svg>"""


def main():
    font, folder = TTFont(sys.argv[1]), Path(sys.argv[2])
    glyphs, names, em = font.getGlyphSet(), font.getBestCmap(), font["head"].unitsPerEm
    folder.mkdir(parents=True, exist_ok=True)
    digit = glyphs[names[ord("0")]].width
    for character in "0123456789:":
        name = names[ord(character)]
        pen = SVGPathPen(glyphs)
        glyphs[name].draw(pen)
        # Digits are equally wide, so the clock doesn't move when a minute passes.
        width = digit if character != ":" else glyphs[name].width
        rise = em * 0.05 if character == ":" else 0  # to the middle of the digits
        drawing = GLASS.format(shape=pen.getCommands(), rim=em * 0.03, left=(glyphs[name].width - width) / 2,
                               top=-em * 0.76 + rise, width=width, height=em * 0.79)
        target = folder / f"{'colon' if character == ':' else character}.png"
        subprocess.run(["rsvg-convert", "--height", str(HEIGHT), "--output", target], input=drawing.encode(), check=True)


main()
