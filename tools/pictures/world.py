#!/usr/bin/python3
"""Draws the world from its countries' outlines: world.py COUNTRIES.json FOLDER

globe.png is the whole world with a sea, map.png the land alone between 80 degrees north and 58 south.
"""
import json
import subprocess
import sys
from pathlib import Path


def outlines(file):
    """Each country as a list of rings of (longitude, latitude); the file keeps shared borders once, as arcs of steps."""
    world = json.loads(Path(file).read_text())
    scale, move = world["transform"]["scale"], world["transform"]["translate"]
    arcs = []
    for steps in world["arcs"]:
        x = y = 0
        arc = []
        for dx, dy in steps:
            x, y = x + dx, y + dy
            arc.append((x * scale[0] + move[0], y * scale[1] + move[1]))
        arcs.append(arc)

    def ring(indices):
        points = []
        for index in indices:
            arc = arcs[index] if index >= 0 else arcs[~index][::-1]
            points += arc if not points else arc[1:]
        return points

    for country in world["objects"]["countries"]["geometries"]:
        polygons = country["arcs"] if country["type"] == "MultiPolygon" else [country["arcs"]]
        yield [side for polygon in polygons for indices in polygon for side in unrolled(ring(indices))]


def unrolled(ring):
    """The same ring without its jumps at the date line, and once more on the map's other side where it reaches there."""
    points, turn = [], 0
    for longitude, latitude in ring:
        if points:
            turn += 360 * round((points[-1][0] - longitude - turn) / 360)
        points.append((longitude + turn, latitude))
    if abs(points[-1][0] - points[0][0]) > 180:  # Antarctica goes all the way round
        points += [(points[-1][0], -90), (points[0][0], -90)]
    for shift in (-360, 0, 360):
        if any(-180 < longitude + shift < 180 for longitude, _ in points):
            yield [(longitude + shift, latitude) for longitude, latitude in points]


def svg(countries, width, height, north, south, ground, land, border):
    def place(point):
        return f"{(point[0] + 180) / 360 * width:.1f} {(north - point[1]) / (north - south) * height:.1f}"

    paths = ["".join("M" + "L".join(map(place, ring)) + "Z" for ring in rings) for rings in countries]
    return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {width} {height}">{ground}'
            f'<path d="{"".join(paths)}" fill="{land}" fill-rule="evenodd" stroke="{border}" stroke-width="1.2"'
            ' stroke-linejoin="round"/></svg>')


SEA = """<linearGradient id="sea" x2="0" y2="1"><stop stop-color="#274a86"/><stop offset="0.5" stop-color="#13315f"/>
<stop offset="1" stop-color="#274a86"/></linearGradient><linearGradient id="land" x2="0" y2="1"><stop stop-color="#e6edf2"/>
<stop offset="0.2" stop-color="#7aa88f"/><stop offset="0.5" stop-color="#4a8f6a"/><stop offset="0.8" stop-color="#77a585"/>
<stop offset="0.92" stop-color="#e8eff2"/></linearGradient><rect width="100%" height="100%" fill="url(#sea)"/>"""


def main():
    countries, folder = list(outlines(sys.argv[1])), Path(sys.argv[2])
    for name, drawing in {
        "globe.png": svg(countries, 2048, 1024, 90, -90, SEA, "url(#land)", "#2c5f4a"),
        "map.png": svg(countries, 1080, 414, 80, -58, "", "#3a4058", "#1c1f2b"),
    }.items():
        scale = "2" if name == "map.png" else "1"  # the card shows it at several pixels a unit
        subprocess.run(["rsvg-convert", "--zoom", scale, "--output", folder / name], input=drawing.encode(), check=True)


main()
