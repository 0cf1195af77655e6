#!/usr/bin/env python3
"""song.py SCORE.song [OUT.ogg]: plays a score. Without OUT it lands in the folder of finished sounds."""
import math
import os
import re
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

import mixer
import samples
import synths
from mastering import master
from perform import Performance
from score import Song

HERE = os.path.dirname(os.path.abspath(__file__))
ASSETS = os.path.normpath(os.path.join(HERE, "..", "..", "assets"))
SEAM = 2205  # samples over which a loop's end melts into its start


def finished(path, song):
    """assets/sound/scores/03_left_lane_slow.song -> assets/audio/03_left_lane_slow.ogg"""
    name = os.path.basename(path).removesuffix(".song") + ".ogg"
    return os.path.join(ASSETS, "audio", song.mix.get("folder", ""), name)


def play_twice(performance):
    """A loop is cut from its second time round, when the echoes of the first are in the air."""
    for notes in performance.notes.values():
        for note in list(notes):
            notes.append(type(note)(**{**vars(note), "start": note.start + performance.seconds}))
            note.start = max(0.0, note.start)
        notes.sort(key=lambda note: note.start)


def render(song, folder, meters=False):
    """Plays the song into folder/mix.wav. Gives back the performance and what csound printed."""
    performance = Performance(song)
    seconds = math.ceil(performance.seconds + song.option("tail", 3))  # whole ones, as the track list counts them
    if "loop" in song.mix:
        play_twice(performance)
        seconds = performance.seconds * 2 + .5
    clock, jobs, instruments, events, strips = performance.clock, [], [], [], []
    for number, (track, options) in enumerate(song.tracks.items()):
        notes, sound, wav = performance.notes[track], options["sound"], None
        if sound.startswith("syn:"):
            instruments.append(synths.instrument(20 + number, number, sound[4:], options))
            before = None
            for note in notes:
                pitch = 440 * 2 ** ((note.key - 69) / 12)
                glide = before[0] if before and "~" in before[1] else 0
                events.append(f"i{20 + number} {note.start:.4f} {max(.04, note.length):.4f} {pitch:.3f}"
                              f" {note.loudness / 127:.3f} {glide:.3f}")
                before = pitch, note.marks
        elif notes:
            midi, wav = (os.path.join(folder, f"{track}.{ending}") for ending in ("mid", "wav"))
            samples.write_midi(midi, sound, notes, float(options.get("vib", 0)))
            jobs.append((midi, wav))
        else:
            continue
        ramps = {}
        for section in song.sections:
            for owner, control, first, last in section.ramps:
                if owner == track:
                    span = clock(section.start), first, clock(section.start + section.bars * 16), last
                    ramps.setdefault(control, []).append(span)
        strips.append(mixer.strip(number, track, wav, options, ramps, seconds, meters))
        events += [f"i1 {note.start:.4f} .3" for note in notes if note.voice in ("kick", "kick2")]
        events += [f"i2 {note.start:.4f} .3" for note in notes
                   if note.voice in ("snare", "snare2", "clap") and note.loudness > 60]
    with ThreadPoolExecutor(int(os.environ.get("JOBS", 2))) as pool:
        list(pool.map(lambda job: samples.render(*job), jobs))
    text = mixer.header(len(song.tracks)) + "".join(instruments) + mixer.desk(song, strips, seconds)
    text += "</CsInstruments>\n<CsScore>\n" + "\n".join(events + [f"i{mixer.DESK} 0 {seconds:.2f}", "e"])
    path = os.path.join(folder, "mix.csd")
    with open(path, "w", encoding="utf-8") as file:
        file.write(text + "\n</CsScore>\n</CsoundSynthesizer>\n")
    printed = samples.run(["csound", "-d", "-m0", "-W", "-f", "-o", os.path.join(folder, "mix.wav"), path])
    if re.search(r"(?i)error(?!s in performance)", printed):
        sys.exit(printed[-2500:])
    return performance, printed


def build(path, ogg=None):
    song = Song(path)
    ogg = ogg or finished(path, song)
    with tempfile.TemporaryDirectory() as folder:
        performance, _ = render(song, folder)
        seamless = None
        if "loop" in song.mix:
            length = round(performance.seconds * 44100)
            seamless = length, 2 * length, SEAM
        master(os.path.join(folder, "mix.wav"), ogg, song, seamless)
    return ogg


if __name__ == "__main__":
    if len(sys.argv) not in (2, 3):
        sys.exit(__doc__)
    print(build(*sys.argv[1:]))
