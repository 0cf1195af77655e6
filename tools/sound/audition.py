#!/usr/bin/env python3
"""audition.py gm:4 gm:8.28 ...: plays single notes of an instrument and prints how far they are out of tune, how long
they take to speak and to fade, and how loud they are. Needs python3-numpy. All instruments: instruments.txt."""
import os
import sys
import tempfile

import numpy as np

import samples
from measure import RATE, decode
from perform import Note

HERE = os.path.dirname(os.path.abspath(__file__))
EACH = 3  # seconds a note


def names():
    with open(os.path.join(HERE, "instruments.txt"), encoding="utf-8") as file:
        return {tuple(map(int, line.split()[:2])): line.split(None, 2)[2].strip() for line in file if line[0].isdigit()}


def listen(sound):
    _, bank, number = samples.parse_sound(sound)
    keys = [36, 43, 48] if 32 <= number <= 39 else [55, 62, 67, 72, 79]
    with tempfile.TemporaryDirectory() as folder:
        midi, wav = os.path.join(folder, "a.mid"), os.path.join(folder, "a.wav")
        played = [Note(place * EACH, 2.5, key, 95, "", 0, "line") for place, key in enumerate(keys)]
        samples.write_midi(midi, sound, played)
        samples.render(midi, wav)
        wave = decode(wav).mean(1)
    print(f"{sound} {names().get((bank, number), '')}")
    for place, key in enumerate(keys):
        note = wave[place * EACH * RATE:(place + 1) * EACH * RATE]
        level = np.sqrt(np.convolve(note ** 2, np.ones(882) / 882, "same"))
        top = level[:66150].max()
        fades = np.nonzero(level > top * .1)[0][-1] / RATE
        piece = note[8820:8820 + 65536]
        tones = np.abs(np.fft.rfft(np.pad(piece * np.hanning(len(piece)), (0, 4 * 65536))))
        hertz = np.fft.rfftfreq(len(piece) + 4 * 65536, 1 / RATE)
        wanted = 440 * 2 ** ((key - 69) / 12)
        near = (hertz > wanted * .965) & (hertz < wanted * 1.036)
        cents = 1200 * np.log2(hertz[near][tones[near].argmax()] / wanted)
        print(f"  key {key}: {cents:+.0f} cents, full after {np.argmax(level > top * .7) / 44.1:.0f} ms,"
              f" 20 dB down after {fades:.1f} s, {20 * np.log10(top):.0f} dB")


if __name__ == "__main__":
    if len(sys.argv) < 2:
        sys.exit(__doc__)
    for instrument in sys.argv[1:]:
        listen(instrument)
