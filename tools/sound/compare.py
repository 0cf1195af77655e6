#!/usr/bin/env python3
"""compare.py SCORE.song ...: compares every pair of scores and shows that none is a variant of another. Keys, tempi and
instruments don't count: only intervals, rhythms, root movements, bass figures and beats do. A score set in another key
for other instruments reaches 100 % everywhere (try it with a copy)."""
import itertools
import os
import sys

from perform import Performance
from score import BAR, Song

ASPECTS = dict(tune="six notes in a row with the same intervals", rhythm="two bars in a row with the tune's rhythm",
               chords="four chords in a row with the same root movements and kinds",
               bass="bars with the same bass figure", beat="bars with the same kick, snare and cymbals")
CYMBALS = ("hat", "open", "pedal", "ride", "shaker")


def bars(notes, describe):
    found = {}
    for note in notes:
        found.setdefault(int(note.step // BAR), set()).add((round(note.step % BAR, 1), describe(note)))
    return {number: frozenset(bar) for number, bar in found.items()}


def kind(chord):
    quality = chord.quality
    if quality.startswith("m") and not quality.startswith("maj"):
        return "dim" if "b5" in quality else "minor"
    if "sus" in quality or "dim" in quality:
        return "sus" if "sus" in quality else "dim"
    return "dominant" if quality[:1] in ("7", "9", "1") else "major"


def features(path):
    """What the score is made of, as one set of small figures for each aspect."""
    song = Song(path)
    played = Performance(song)
    found = {aspect: set() for aspect in ASPECTS}
    intervals = []
    for track, options in song.tracks.items():
        if "tune" not in options:
            continue
        line = [note for note in played.notes[track] if note.voice == "line"]
        moves = [after.key - note.key if after.step - note.step < BAR else None for note, after in zip(line, line[1:])]
        intervals.append(moves)
        for run in zip(*(moves[skip:] for skip in range(5))):
            if None not in run and len(set(run)) > 1:
                found["tune"].add(run)
        rhythm = bars(line, lambda note: "")
        found["rhythm"] |= {(rhythm[bar], rhythm[bar + 1]) for bar in rhythm if bar + 1 in rhythm
                            and len(rhythm[bar]) + len(rhythm[bar + 1]) > 4}
    changes = [chord for chord, before in zip([chord for _, chord in played.harmony],
                                              [None] + [chord for _, chord in played.harmony])
               if not before or chord.sound != before.sound]
    for four in zip(*(changes[skip:] for skip in range(4))):
        found["chords"].add(tuple(((chord.root - four[0].root) % 12, kind(chord)) for chord in four))
    for track in song.tracks:
        if track.startswith(("bass", "sub")):
            figures = bars(played.notes[track], lambda note: (note.key - played.chord_at(note.step).root) % 12)
            found["bass"] |= {figure for figure in figures.values() if len(figure) > 2}
    drums = [note for notes in played.notes.values() for note in notes
             if note.voice.rstrip("2") in ("kick", "snare", "clap", "rim", *CYMBALS)]
    figures = bars(drums, lambda note: "cymbal" if note.voice in CYMBALS else note.voice.rstrip("2"))
    found["beat"] |= {figure for figure in figures.values() if len(figure) > 5}
    return found, intervals


def shared(one, other):
    """The larger share of what one has that the other has too."""
    return len(one & other) / max(1, min(len(one), len(other)))


def longest_run(one, other):
    """The most intervals in a row that two tunes have in common."""
    best = 0
    for first, second in itertools.product(one, other):
        row = [0] * (len(second) + 1)
        for move in first:
            row = [0] + [row[at] + 1 if move is not None and move == second[at] else 0 for at in range(len(second))]
            best = max(best, *row)
    return best


def main(paths):
    names = [os.path.basename(path).removesuffix(".song") for path in paths]
    known = [features(path) for path in paths]
    pairs = []
    for a, b in itertools.combinations(range(len(paths)), 2):
        shares = {aspect: shared(known[a][0][aspect], known[b][0][aspect]) for aspect in ASPECTS}
        run = longest_run(known[a][1], known[b][1])
        pairs.append((sum(shares.values()) / len(shares), shares, run, names[a], names[b]))
    for aspect, meaning in ASPECTS.items():
        print(f"{aspect}: {meaning}")
        for _, shares, _, a, b in sorted(pairs, key=lambda pair: -pair[1][aspect])[:4]:
            print(f"  {shares[aspect]:4.0%}  {a}, {b}")
    print("longest run of the same intervals in two tunes")
    for _, _, run, a, b in sorted(pairs, key=lambda pair: -pair[2])[:4]:
        print(f"  {run:4d}  {a}, {b}")
    print("all five together")
    for mean, shares, _, a, b in sorted(pairs, key=lambda pair: -pair[0])[:8]:
        print(f"  {mean:4.0%}  {a}, {b}:", ", ".join(f"{aspect} {share:.0%}" for aspect, share in shares.items()))


if __name__ == "__main__":
    if len(sys.argv) < 3:
        sys.exit(__doc__)
    main(sys.argv[1:])
