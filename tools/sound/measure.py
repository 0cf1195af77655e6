#!/usr/bin/env python3
"""measure.py SCORE.song [PICTURE.png [FIRST LAST]]: measures a finished track and its notes, and draws loudness,
spectrogram and piano roll; with bar numbers it draws those bars close up. Needs python3-numpy and python3-matplotlib."""
import os
import re
import sys

import numpy as np

from perform import Performance
from samples import run
from score import BAR, Song
from song import finished

RATE = 44100


def decode(ogg):
    import subprocess
    raw = subprocess.run(["ffmpeg", "-v", "error", "-i", ogg, "-f", "f32le", "-ac", "2", "-ar", str(RATE), "-"],
                         capture_output=True, check=True).stdout
    return np.frombuffer(raw, "f4").reshape(-1, 2)


def loudness(ogg, before=""):
    printed = run(["ffmpeg", "-hide_banner", "-nostats", "-i", ogg, "-af", before + "ebur128=peak=true",
                   "-f", "null", "-"])
    last = {name: float(re.findall(pattern, printed)[-1]) for name, pattern in
            dict(whole=r"I:\s+(-?[\d.]+) LUFS", span=r"LRA:\s+([\d.]+) LU", peak=r"Peak:\s+(-?[\d.]+) dBFS").items()}
    moments = re.findall(r"t: ([\d.]+)\s+TARGET.*?S:\s*(-?[\d.]+)", printed)
    return last, np.array([(float(time), float(level)) for time, level in moments])


def decibels(ratio):
    return 20 * np.log10(max(ratio, 1e-9))


def sound(ogg, played):
    """Loudness, breath between sections, stereo, spectrum, clicks."""
    wave = decode(ogg)
    left, right = wave[:, 0], wave[:, 1]
    middle, side = (left + right) / 2, (left - right) / 2
    levels, moments = loudness(ogg)
    small, _ = loudness(ogg, "highpass=f=350,highpass=f=350,")
    print(f"{os.path.basename(ogg)}: {len(wave) / RATE:.1f} s, {os.path.getsize(ogg) / 1e6:.2f} MB, {levels['whole']} LUFS,"
          f" range {levels['span']} LU, true peak {levels['peak']} dB")
    ends = [time for time, _ in played.marks[1:]] + [played.seconds]
    breath = []
    for (start, name), end in zip(played.marks, ends):
        inside = [level for time, level in moments if max(start + 1.5, 3.1) < time < end + 1]
        breath.append(f"{name} {np.mean(inside):.1f}" if inside else name)
    print("  sections:", ", ".join(breath))
    print(f"  stereo: side {decibels(side.std() / middle.std()):.1f} dB under the middle; lost in mono"
          f" {-decibels(middle.std() / np.sqrt((left.var() + right.var()) / 2)):.1f} dB; left against right"
          f" {decibels(left.std() / right.std()):+.1f} dB; small loudspeaker {small['whole'] - levels['whole']:.1f} LU")
    size = 8192
    window = np.hanning(size)
    power = np.mean([np.abs(np.fft.rfft(middle[at:at + size] * window)) ** 2
                     for at in range(0, len(middle) - size, size)], 0)
    hertz = np.fft.rfftfreq(size, 1 / RATE)
    bands = np.array([40, 63, 100, 160, 250, 400, 630, 1000, 1600, 2500, 4000, 6300, 10000, 14000])
    heights = np.array([10 * np.log10(power[(hertz > band / 1.26) & (hertz < band * 1.26)].sum() + 1e-12)
                        for band in bands])
    inner = (bands >= 63) & (bands <= 10000)
    slope, zero = np.polyfit(np.log2(bands[inner]), heights[inner], 1)
    off = heights - slope * np.log2(bands) - zero
    print(f"  spectrum: {slope:.1f} dB an octave; off that line",
          " ".join(f"{band}:{value:+.0f}" for band, value in zip(bands, off)))
    high = (hertz > 4500) & (hertz < 14000)
    tones = 10 * np.log10(power[high] + 1e-12)
    around = np.array([np.median(tones[max(0, at - 30):at + 30]) for at in range(len(tones))])
    whistle = (tones - around).argmax()
    print(f"  whistle: {hertz[high][whistle]:.0f} Hz, {(tones - around)[whistle]:.0f} dB above its surroundings,"
          f" {10 * np.log10(power.max()) - tones[whistle]:.0f} under the loudest tone")
    jumps = np.abs(np.diff(middle, 2))
    quiet = "".join("1" if level < 1e-4 else "0" for level in
                    np.abs(middle[:len(middle) // 441 * 441]).reshape(-1, 441).max(1)).strip("1")
    print(f"  ends at {np.abs(wave[:44]).max():.4f} and {np.abs(wave[-44:]).max():.4f}; biggest jump {jumps.max():.2f} at"
          f" {jumps.argmax() / RATE:.1f} s; longest silence {max(map(len, quiet.split('0'))) / 100:.2f} s")
    return middle, moments


def notes(song, played):
    """What the ear would stumble over, read from the notes."""
    tunes = [track for track, options in song.tracks.items() if "tune" in options]
    winds = [track for track, options in song.tracks.items() if options["sound"] == "syn:sweep"]  # no pitch to rub
    for track in tunes:
        line = [note for note in played.notes[track] if note.voice == "line"]
        if len(line) < 2:
            continue
        keys = [note.key for note in line]
        moves = [abs(after.key - note.key) for note, after in zip(line, line[1:]) if after.step - note.step < 9]
        bars = {}
        for note in line:
            bars.setdefault(int(note.step // BAR), []).append(round(note.step % BAR, 1))
        rhythms = [tuple(bar) for bar in bars.values()]
        strong = [note for note in line if note.step % 8 < .1]
        outside = []
        for note in strong:
            chord = played.chord_at(note.step)
            if (note.key - chord.root) % 12 not in [step % 12 for step in chord.steps] + [2, 7, 9]:
                outside.append(f"{int(note.step // BAR) + 1}.{int(note.step % BAR)} {note.key} on {chord.name}")
        close = sum(move <= 4 for move in moves) / max(1, len(moves))
        print(f"  {track}: {len(line)} notes, keys {min(keys)} to {max(keys)}, steps and thirds {close:.0%},"
              f" {len(line) / len(rhythms):.1f} a bar, rhythms that return"
              f" {np.mean([rhythms.count(bar) > 1 for bar in rhythms]):.0%}; outside the chord on strong beats"
              f" {len(outside)} of {len(strong)} {outside[:6]}")
    held = [(note, track) for track, all_notes in played.notes.items() for note in all_notes
            if track not in winds and note.voice in ("chord", "line") and note.length > .15]
    rubs = {}
    for track in tunes:
        for note in played.notes[track]:
            for other, owner in held:
                together = min(other.start + other.length, note.start + note.length) - max(other.start, note.start)
                if owner != track and abs(other.key - note.key) in (1, 13) and together > .2:
                    place = f"{int(note.step // BAR) + 1}.{int(note.step % BAR)} {note.key}/{other.key}"
                    rubs.setdefault((track, owner), []).append(place)
    for (track, owner), places in rubs.items():
        print(f"  {track} rubs against {owner} {len(places)} times: {', '.join(places[:7])}")
    low = [note for track in song.tracks if track.startswith(("bass", "sub")) for note in played.notes[track]]
    kicks = [note.step for notes_ in played.notes.values() for note in notes_ if note.voice == "kick"]
    if low and kicks:
        starts = {round(note.step, 1) for note in low}
        print(f"  bass: lowest {min(note.key for note in low)}; begins with"
              f" {np.mean([round(step, 1) in starts for step in kicks]):.0%} of the kicks")
    upper = {round(note.step, 2): note.key for track in tunes for note in played.notes[track]}
    under = {round(note.step, 2): note.key for note in low}
    shared = sorted(set(upper) & set(under))
    parallel = sum((upper[a] - under[a]) % 12 == (upper[b] - under[b]) % 12 in (0, 7) and upper[a] != upper[b]
                   for a, b in zip(shared, shared[1:]))
    print(f"  tune and bass: {parallel} parallel octaves or fifths in {len(shared)} shared notes")


def draw(song, played, middle, moments, picture):
    import matplotlib
    matplotlib.use("Agg")
    import matplotlib.pyplot as plt
    colours = plt.cm.tab20.colors
    figure, (level, spectrum, roll) = plt.subplots(3, 1, figsize=(18, 13), gridspec_kw=dict(height_ratios=[1, 2, 3]))
    level.plot(moments[:, 0], moments[:, 1])
    level.set_ylim(-35, -8)
    spectrum.specgram(middle + 1e-9, 4096, RATE, noverlap=1024, vmin=-130, vmax=-40, cmap="magma")
    spectrum.set_yscale("log")
    spectrum.set_ylim(40, 18000)
    for number, (track, line) in enumerate(played.notes.items()):
        pitched = [note for note in line if note.voice in ("chord", "line")]
        if pitched:
            roll.barh([note.key for note in pitched], [note.length for note in pitched], .8,
                      [note.start for note in pitched], color=colours[number % 20], label=track, alpha=.8)
    for time, name in played.marks:
        for axis in (level, spectrum, roll):
            axis.axvline(time, color="c", lw=.8)
        roll.text(time, 98, name)
    for axis in (level, spectrum, roll):
        axis.set_xlim(0, len(middle) / RATE)
    level.grid()
    roll.set_ylim(28, 100)
    roll.grid(alpha=.3)
    roll.legend(loc="upper right", ncol=8)
    figure.suptitle(song.info["title"])
    plt.tight_layout()
    plt.savefig(picture, dpi=60)


def draw_bars(song, played, picture, first, last):
    import matplotlib
    matplotlib.use("Agg")
    import matplotlib.pyplot as plt
    colours, clock, drums = plt.cm.tab20.colors, played.clock, {}
    figure, roll = plt.subplots(figsize=(19, 11))
    begin, end = clock((first - 1) * BAR), clock(last * BAR)
    for number, (track, line) in enumerate(played.notes.items()):
        roll.plot([], [], color=colours[number % 20], label=track, lw=6)
        for note in line:
            if begin <= note.start < end:
                drum = note.voice not in ("chord", "line")
                height = 20 + drums.setdefault(note.voice, len(drums)) if drum else note.key
                roll.barh(height, .03 if drum else note.length, .8, note.start, color=colours[number % 20],
                          alpha=min(1, note.loudness / 115))
    for drum, row in drums.items():
        roll.text(begin, 20 + row, drum)
    for step in range((first - 1) * BAR, last * BAR):
        roll.axvline(clock(step), color="k", lw=1.2 if step % BAR == 0 else .5 if step % 4 == 0 else .12)
    for step, chord in played.harmony:
        if (first - 1) * BAR <= step < last * BAR:
            roll.text(clock(step), 92, chord.name)
    roll.legend(ncol=10, loc="lower right")
    roll.set_xlim(begin - .1, end)
    plt.tight_layout()
    plt.savefig(picture, dpi=60)


def main(path, picture=None, first=None, last=None):
    song = Song(path)
    played = Performance(song)
    if first:
        draw_bars(song, played, picture, int(first), int(last or first))
        return
    middle, moments = sound(finished(path, song), played)
    notes(song, played)
    if picture:
        draw(song, played, middle, moments, picture)


if __name__ == "__main__":
    if not 2 <= len(sys.argv) <= 5:
        sys.exit(__doc__)
    main(*sys.argv[1:])
