#!/usr/bin/env python3
"""balance.py SCORE.song ...: plays each score once with meters on and rewrites every vol=, so that each track reaches
the level of its role. The role is the track's name without digits, or what role= says; lift=2 adds 2 dB to it."""
import os
import re
import sys
import tempfile

from score import Song
from song import render

# Loudness while playing, dB: the beat, the bass and the tune stand in front.
ROLES = dict(kick=-20.5, snare=-22, clap=-27, toms=-23, cym=-34, hats=-34, perc=-33, bass=-22.5, sub=-20.5, lead=-22,
             solo=-22.5, second=-28, keys=-26.5, gtr=-31, pad=-31, horns=-28, arp=-31.5, voices=-31, drone=-36)


def balance(path):
    song = Song(path)
    with tempfile.TemporaryDirectory() as folder:
        _, printed = render(song, folder, meters=True)
    with open(path, encoding="utf-8") as file:
        text = file.read()
    for track, level in re.findall(r"LEVEL (\w+) (-?[\d.]+)", printed):
        options = song.tracks[track]
        role = options.get("role", track.rstrip("0123456789"))
        if role not in ROLES:
            sys.exit(f"{path}: track {track} needs role=, one of {' '.join(ROLES)}")
        change = ROLES[role] + float(options.get("lift", 0)) - float(level)
        volume = float(options.get("vol", 0)) + change
        text, found = re.subn(rf"(?m)^(track\s+{track}\s.*?\bvol=)-?[\d.]+", rf"\g<1>{volume:.1f}", text)
        if not found:
            text = re.sub(rf"(?m)^(track\s+{track}\s+\S+)", rf"\g<1> vol={volume:.1f}", text)
        if abs(change) > .5:
            print(f"{os.path.basename(path)} {track}: {change:+.1f} dB")
    with open(path, "w", encoding="utf-8") as file:
        file.write(text)


if __name__ == "__main__":
    for score in sys.argv[1:]:
        balance(score)
