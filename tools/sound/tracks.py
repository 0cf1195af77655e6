#!/usr/bin/env python3
"""tracks.py: writes assets/audio/tracks.json, the list the soundtrack screen shows, from the scores and their files."""
import glob
import json
import os

from score import Song
from song import ASSETS, finished

COMPOSER = "Corner Store"  # the credit of every track that names nobody else


def seconds(ogg):
    """The last page of an OGG file says how many samples came before its end."""
    with open(ogg, "rb") as file:
        data = file.read()
    page = data.rindex(b"OggS")
    return int.from_bytes(data[page + 6:page + 14], "little") / 44100


def main():
    tracks = []
    for path in sorted(glob.glob(os.path.join(ASSETS, "sound", "scores", "*.song"))):
        song = Song(path)
        ogg = finished(path, song)
        track = dict(number=len(tracks) + 1, file="audio/" + os.path.basename(ogg), title=song.info["title"],
                     seconds=round(seconds(ogg)), year=int(song.info["year"]), style=song.info["style"],
                     gist=song.info["gist"])
        if song.info["by"]:
            track["by"] = song.info["by"]
        tracks.append(track)
    lines = ",\n  ".join(json.dumps(track, ensure_ascii=False) for track in tracks)
    with open(os.path.join(ASSETS, "audio", "tracks.json"), "w", encoding="utf-8") as file:
        file.write(f'{{"composer": {json.dumps(COMPOSER)}, "tracks": [\n  {lines}\n]}}\n')


if __name__ == "__main__":
    main()
