#!/usr/bin/python3
"""Draws the digits of the phone's clock, tall and of glass: clock.py FOLDER"""
import subprocess
import sys
from pathlib import Path

HEIGHT = 360  # pixels of every picture

# The middle of each line, in a box 28 wide and 88 high.
DIGITS = {
    "0": "M14 6a8 8 0 0 1 8 8V74a8 8 0 0 1-16 0V14a8 8 0 0 1 8-8z",
    "1": "M7.5 17C12 15 15.5 11 16.5 6V82",
    "2": "M6 19V14a8 8 0 0 1 16 0V22C22 42 6 56 6 82H22",
    "3": "M6 18V14a8 8 0 0 1 16 0V34a8 8 0 0 1-8 8H12.5M14 42a8 8 0 0 1 8 8V74a8 8 0 0 1-16 0V70",
    "4": "M15.5 6L5.5 60H23M18.5 40V82",
    "5": "M21.5 6H7.5V38C9 36.3 11.5 35.5 14 35.5a8 8 0 0 1 8 8V74a8 8 0 0 1-16 0V70",
    "6": "M21.5 18V14a7.75 8 0 0 0-15.5 0V74a8 8 0 0 0 16 0V47a8 8 0 0 0-16 0",
    "7": "M6 6H22C22 32 12 50 12 82",
    "8": "M14 42a8 8 0 0 1-8-8V14a8 8 0 0 1 16 0V34a8 8 0 0 1-8 8a8 8 0 0 1 8 8V74a8 8 0 0 1-16 0V50a8 8 0 0 1 8-8z",
    "9": "M6.5 70V74a7.75 8 0 0 0 15.5 0V14a8 8 0 0 0-16 0V41a8 8 0 0 0 16 0",
    "colon": "M6 30v.01M6 58v.01",
}

GLASS = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="{left} 0 {box} 88" preserveAspectRatio="none" fill="none"
    stroke-linecap="round" stroke-linejoin="round">
  <linearGradient id="body" x1="0" y1="0" x2="0" y2="88" gradientUnits="userSpaceOnUse">
    <stop offset="0" stop-color="#fff" stop-opacity=".8"/>
    <stop offset=".55" stop-color="#fff" stop-opacity=".42"/>
    <stop offset="1" stop-color="#fff" stop-opacity=".66"/>
  </linearGradient>
  <linearGradient id="rim" x1="0" y1="0" x2="{width}" y2="88" gradientUnits="userSpaceOnUse">
    <stop offset="0" stop-color="#fff"/>
    <stop offset=".5" stop-color="#fff" stop-opacity=".35"/>
    <stop offset="1" stop-color="#fff" stop-opacity=".95"/>
  </linearGradient>
  <mask id="edge" maskUnits="userSpaceOnUse" x="0" y="0" width="{width}" height="88">
    <path d="{line}" stroke="#fff" stroke-width="{thick}"/>
    <path d="{line}" stroke="#000" stroke-width="{inner}"/>
  </mask>
  <path d="{line}" stroke="url(#body)" stroke-width="{thick}"/>
  <rect width="{width}" height="88" fill="url(#rim)" mask="url(#edge)"/>
</svg>"""


def main():
    folder = Path(sys.argv[1])
    folder.mkdir(parents=True, exist_ok=True)
    for name, line in DIGITS.items():
        colon = name == "colon"
        width, air = (12, 0) if colon else (28, 2)  # free at each side, so that digits don't touch
        drawing = GLASS.format(line=line, width=width, left=-air, box=width + 2 * air, thick=9 if colon else 8,
                               inner=7.4 if colon else 6.6)
        subprocess.run(["rsvg-convert", "--width", str(HEIGHT * width // 88), "--height", str(HEIGHT), "--output",
                        folder / f"{name}.png"], input=drawing.encode(), check=True)


main()
