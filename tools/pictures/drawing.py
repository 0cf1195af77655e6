#!/usr/bin/python3
"""Turns a vector drawing into a picture: drawing.py SOURCE.svg TARGET WIDTH"""
import io
import subprocess
import sys

from PIL import Image, ImageChops


def main():
    source, target, width = sys.argv[1:]
    png = subprocess.run(["rsvg-convert", "--width", width, source], check=True, capture_output=True).stdout
    if target.endswith(".png"):
        with open(target, "wb") as file:
            file.write(png)
        return
    picture = Image.open(io.BytesIO(png)).convert("RGB")
    # A breath of grain: long gradients would show as bands otherwise.
    grain = Image.merge("RGB", [Image.effect_noise(picture.size, 3)] * 3)
    ImageChops.add(picture, grain, offset=-128).save(target, quality=88)


main()
