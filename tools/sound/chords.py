"""Names of notes and chords, and how a player lays a chord under the hands."""
import itertools
import re

LETTERS = dict(C=0, D=2, E=4, F=5, G=7, A=9, B=11)

# Chord endings as half steps above the root. Fifths come early: they are the first tone a voicing leaves out.
QUALITIES = {name: [int(step) for step in steps.split()] for name, steps in {
    "": "0 4 7", "m": "0 3 7", "5": "0 7 12", "6": "0 4 7 9", "m6": "0 3 7 9", "69": "0 4 9 14",
    "7": "0 4 7 10", "9": "0 4 7 10 14", "13": "0 4 10 14 21", "maj7": "0 4 7 11", "maj9": "0 4 7 11 14",
    "m7": "0 3 7 10", "m9": "0 3 7 10 14", "m11": "0 3 10 14 17", "add9": "0 4 7 14", "madd9": "0 3 7 14",
    "sus4": "0 5 7", "sus2": "0 2 7", "7sus": "0 5 7 10", "9sus": "0 5 7 10 14", "13sus": "0 5 10 14 21",
    "7b9": "0 4 7 10 13", "7#9": "0 4 10 15", "7#5": "0 4 8 10", "13b9": "0 4 10 13 21", "m7b5": "0 3 6 10",
    "dim7": "0 3 6 9", "maj7#11": "0 4 11 18", "mmaj7": "0 3 7 11", "aug": "0 4 8",
}.items()}


class ScoreError(Exception):
    """Something in a score that can't be played, with the place where it stands."""


def pitch_class(name):
    return (LETTERS[name[0]] + name.count("#") - name[1:].count("b")) % 12


def key_of(name):
    """C4 is key 60."""
    found = re.fullmatch(r"([A-G][#b]?)(\d)", name)
    if not found:
        raise ScoreError(f"{name} is no note")
    return pitch_class(found[1]) + 12 * (int(found[2]) + 1)


class Chord:
    def __init__(self, name):
        found = re.fullmatch(r"([A-G][#b]?)([^/]*)(?:/([A-G][#b]?))?", name)
        if not found or found[2] not in QUALITIES:
            raise ScoreError(f"unknown chord {name}")
        self.name, self.quality = name, found[2]
        self.root, self.steps = pitch_class(found[1]), QUALITIES[found[2]]
        self.bass = pitch_class(found[3] or found[1])

    def moved(self, half_steps):
        chord = Chord(self.name)
        chord.root, chord.bass = (self.root + half_steps) % 12, (self.bass + half_steps) % 12
        return chord

    @property
    def sound(self):
        """What is heard, whatever the chord is called."""
        return self.root, self.bass, self.quality

    def degree(self, number):
        """Half steps above the root of scale step 1, 2, 3 ... as this chord colours it; 8 is the octave."""
        octave, step = divmod(number - 1, 7)
        wanted = [[0], [2, 14, 13], [4, 3, 5], [5, 17, 6], [7, 6, 8], [9, 21, 8], [10, 11, 9]][step]
        plain = [0, 2, 4, 5, 7, 9, 10][step]
        return next((half for half in wanted if half in self.steps), plain) % 12 + 12 * octave


def tones_to_play(chord, count, tune):
    """Guide tones and colours first, no root when the chord has four tones or more.
    A tone a half step from the tune gives way to another one of the chord."""

    def rubs(step):
        return any((chord.root + step - key) % 12 in (1, 11) for key in tune)

    all_tones = [step % 12 for step in chord.steps]
    tones = all_tones[1:] if len(all_tones) > 3 and count <= len(all_tones) else list(all_tones)
    if any(map(rubs, tones)):
        kept = [step for step in tones if not rubs(step)]
        fifth_fits = not any(step in chord.steps for step in (6, 8))
        spare = [step for step in all_tones + [7] if step not in tones and not rubs(step) and (step != 7 or fifth_fits)]
        tones = kept + spare[:len(tones) - len(kept)]
        if len(tones) < 2:
            tones = all_tones[:3]
    while len(tones) > count:
        tones.remove(7) if 7 in tones else tones.pop()
    return tones


def voicing(chord, before, low, high, count, tune=()):
    """The keys between low and high that move least from the chord before."""
    tones = tones_to_play(chord, count, tune)
    places = [[key for key in range(low, high + 1) if key % 12 == (chord.root + tone) % 12] for tone in tones]
    best_cost, best = None, None
    for keys in itertools.product(*places):
        keys = sorted(keys)
        gaps = [upper - lower for lower, upper in zip(keys, keys[1:])]
        if min(gaps) < 1 or max(gaps) > 9 or keys[-1] - keys[0] > 19:
            continue
        cost = 3 * gaps.count(1) + (6 if gaps[-1] == 1 else 0) + abs(sum(keys) / len(keys) - (low + high) / 2) * .35
        if before:
            cost += sum(min(abs(key - old) for old in before) for key in keys) + abs(keys[-1] - before[-1]) * .6
        if best_cost is None or cost < best_cost:
            best_cost, best = cost, keys
    if not best:
        raise ScoreError(f"no room for {chord.name} between keys {low} and {high}: widen range=")
    return best
