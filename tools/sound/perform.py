"""Plays a Song on paper: every note of every track with its time in seconds, as a band would place it."""
import itertools
import random
import re
from dataclasses import dataclass

from chords import ScoreError, voicing
from score import BAR, DRUMS, HITS


@dataclass
class Note:
    start: float  # seconds
    length: float
    key: int
    loudness: float  # MIDI, 8 to 127
    marks: str  # / scoop, ~ tied to the next, as in the score
    step: float  # sixteenths from the beginning
    voice: str  # "chord", "line" or the drum's name


class Clock:
    """Sixteenths to seconds: tempo, swing, and sections that slow down."""

    def __init__(self, song):
        sixteenth = 15 / song.tempo
        long_half, unit = song.swing / 100, song.swing_unit
        pace = [1.0] * song.length
        for section in song.sections:
            steps = section.bars * BAR
            for step in range(steps):
                pace[section.start + step] = 1 + (section.slow - 1) * (step + .5) / steps

        def swung(step):
            pair, part = divmod(step / unit, 2)
            within = part * 2 * long_half if part < 1 else 2 * long_half + (part - 1) * 2 * (1 - long_half)
            return (pair * 2 + within) * unit

        self.times = [0.0]
        for step in range(song.length):
            self.times.append(self.times[-1] + (swung(step + 1) - swung(step)) * sixteenth / pace[step])
        self.sixteenth = sixteenth

    def __call__(self, step):
        whole = min(int(step), len(self.times) - 1)
        if whole == len(self.times) - 1:
            return self.times[-1] + (step - whole) * self.sixteenth
        return self.times[whole] + (self.times[whole + 1] - self.times[whole]) * (step - whole)


class Performance:
    def __init__(self, song):
        self.song, self.clock = song, Clock(song)
        self.notes = {track: [] for track in song.tracks}
        self.harmony = self.lay_out_chords()
        self.seconds = self.clock(song.length)
        self.marks = [(self.clock(section.start), section.name) for section in song.sections]
        self.drift = {}
        self.drift_source = random.Random(song.seed)
        self.chance = {track: random.Random(f"{song.seed} {track}") for track in song.tracks}
        self.voicings = {}
        # Tunes come first, so that the chords can make room for them.
        sung = [track for track, options in song.tracks.items() if "tune" in options]
        self.sung = []
        for section, track in self.entries(lambda track: track in sung):
            self.play(section, track)
        self.sung = [(note.step, note.step + note.length / self.clock.sixteenth, note.key % 12)
                     for track in sung for note in self.notes[track]]
        for section, track in self.entries(lambda track: track not in sung):
            self.play(section, track)
        self.finish()

    def entries(self, wanted):
        return [(section, track) for section in self.song.sections for track in section.parts if wanted(track)]

    def lay_out_chords(self):
        laid = []
        for section in self.song.sections:
            bars = self.song.chords[section.chords]
            for bar in range(section.bars):
                chords = bars[bar % len(bars)]
                for place, chord in enumerate(chords):
                    step = section.start + bar * BAR + place * BAR / len(chords)
                    laid.append((step, chord.moved(section.up)))
        return laid

    def chord_at(self, step):
        return [chord for start, chord in self.harmony if start <= step + .01][-1]

    def chord_after(self, step):
        return next((chord for start, chord in self.harmony if start > step + .01), self.harmony[0][1])

    def breath(self, step):
        """The small drift that the whole band shares at one moment."""
        place = round(step * 4)
        if place not in self.drift:
            self.drift[place] = self.drift_source.gauss(0, .003)
        return self.drift[place]

    def play(self, section, track):
        """The parts of one track in one section, from the first again until the section is full."""
        position, full = 0, section.bars * BAR
        for name, length in itertools.cycle(section.schedule(track, self.song.parts)):
            end = min(position + length, full)
            if name != "-":
                part = self.song.parts[name]
                if part.kind != "beat" and track not in self.song.tracks:
                    raise SystemExit(f"{self.song.path}: section {section.name} has no track {track}")
                while position < end:
                    getattr(self, part.kind)(section, track, part, position, end)  # beat, rhythm, pick or line
                    position += part.length
            position = end
            if position >= full:
                return

    def dynamics(self, section, position):
        low, high = section.dynamics
        return low + (high - low) * position / (section.bars * BAR)

    def option(self, track, name, fallback):
        return float(self.song.tracks[track].get(name, fallback))

    def placed(self, track, step, loose):
        spread = self.option(track, "loose", loose) / 1000
        return (self.clock(step) + self.breath(step) + self.chance[track].gauss(0, spread)
                + self.option(track, "late", 0) / 1000)

    def beat(self, section, _, part, position, end):
        for drum, signs in part.rows:
            track = next((name for name, options in self.song.tracks.items()
                          if drum in options.get("voices", "").split(",")), None)
            if not track:
                raise SystemExit(f"{self.song.path}: no track has voices={drum}")
            chance = self.chance[track]
            for place in range(part.length):
                sign = signs[place % len(signs)]
                if sign == "." or position + place >= end:
                    continue
                strokes = int(sign) if sign.isdigit() else 1
                for stroke in range(strokes):
                    step = section.start + position + place + stroke / strokes
                    loudness = HITS[sign] * self.dynamics(section, position + place) + chance.gauss(0, 4)
                    loudness += 5 * stroke - (7 if place % 4 and drum in ("hat", "shaker") else 0)
                    self.notes[track].append(
                        Note(self.placed(track, step, 2), .2, DRUMS[drum], loudness, "", step, drum))

    def hand(self, track, chord, start, end):
        """The keys a chord player holds between two steps."""
        if "power" in self.song.tracks[track]:  # root, fifth and octave, as distorted guitars like it
            low = int(self.song.tracks[track].get("range", "40-52").split("-")[0])
            root = low + (chord.root - low) % 12
            return [root, root + 7, root + 12]
        under = tuple(sorted({key for first, last, key in self.sung if min(last, end) - max(first, start) > .9}))
        held = self.voicings.get(track)
        if not held or held[0] != (chord.sound, under):
            low, high = map(int, self.song.tracks[track].get("range", "52-72").split("-"))
            try:
                keys = voicing(chord, held and held[1], low, high, int(self.option(track, "voices_n", 4)), under)
            except ScoreError as error:
                raise SystemExit(f"{self.song.path}, track {track}: {error}")
            held = self.voicings[track] = ((chord.sound, under), keys)
        return held[1]

    def rhythm(self, section, track, part, position, end):
        signs, chance = part.rows[0][1], self.chance[track]
        strokes = int(self.option(track, "strokes", 0))
        for hit in re.finditer(r"([Xxog])(-*)", signs):
            place = hit.start()
            if position + place >= end:
                continue
            first = section.start + position + place
            last = first + len(hit[0])
            early = 1 if len(hit[0]) == 1 and place % 4 == 3 else 0  # a short push plays the coming chord
            turns = [step for step, _ in self.harmony if first + early < step < last]
            for start, stop in zip([first] + turns, turns + [last]):  # a held chord moves when the harmony does
                keys = self.hand(track, self.chord_at(start + early), start, stop)
                begin = self.clock(start) + self.breath(start) + self.option(track, "late", 0) / 1000
                length = (self.clock(stop) - self.clock(start)) * (.97 if stop - start > 1 else .7)
                up = strokes and place % (32 // strokes) >= 16 // strokes
                if up:  # a hand on its way back brushes the upper strings only
                    keys = list(reversed(keys[1:] if len(keys) > 3 else keys))
                for order, key in enumerate(keys):
                    loudness = HITS[hit[1]] * self.dynamics(section, position + place) * (.85 if up else 1)
                    loudness = loudness * (1 if key == max(keys) else .88) + chance.gauss(0, 4)
                    delay = order * self.option(track, "strum", 6) / 1000 * (.7 if up else 1)
                    self.notes[track].append(Note(begin + delay + chance.gauss(0, .002), length - delay, key,
                                                  loudness, "", start, "chord"))

    def pick(self, section, track, part, position, end):
        """Single strings of the held chord, 1 the lowest; numbers above its size go on an octave higher."""
        for _, signs in part.rows:
            places = [place for place, sign in enumerate(signs) if sign.isdigit() and position + place < end]
            for place, following in zip(places, places[1:] + [min(part.length, end - position)]):
                step = section.start + position + place
                turn = next((start for start, _ in self.harmony if start > step + .01), self.song.length)
                stop = min(section.start + position + following, turn)
                keys = self.hand(track, self.chord_at(step), step, stop)
                octave, string = divmod(int(signs[place]) - 1, len(keys))
                length = (self.clock(stop) - self.clock(step)) * self.option(track, "gate", 1)
                loudness = (84 + (9 if place % 8 == 0 else 3 if place % 4 == 0 else 0)) * self.dynamics(
                    section, position + place) + self.chance[track].gauss(0, 4)
                self.notes[track].append(Note(self.placed(track, step, 3), length, keys[string] + 12 * octave,
                                              loudness, "", step, "chord"))

    def line(self, section, track, part, position, end):
        lowest = int(self.option(track, "low", 28))
        sung = [note.value for note in part.notes if note.kind == "key"]
        middle = sum(sung) / len(sung) if sung else 0
        for written in part.notes:
            place = position + written.start
            if place >= end:
                continue
            step = section.start + place
            chord, lift = self.chord_at(step), 0
            if written.kind == "key":
                key = written.value + 12 * int(self.option(track, "octave", 0)) + section.up
                lift = (written.value - middle) * 1.1  # higher is louder, as a singer does it
            elif written.kind == "degree":
                tone = chord.bass if written.value in (1, 8) else chord.root
                key = lowest + (tone - lowest) % 12 + chord.degree(written.value) + 12 * written.octaves
                key += 12 if key < lowest - 1 else 0
            else:
                key = lowest + (self.chord_after(step).bass - lowest) % 12 + written.value
                lift = -6
            loudness = 92 + lift + 18 * ("!" in written.marks) - 38 * ("?" in written.marks) + 5 * (place % 8 == 0)
            loudness = loudness * self.dynamics(section, place) + self.chance[track].gauss(0, 4)
            share = .45 if "." in written.marks else 1.04 if "~" in written.marks else self.option(track, "gate", .92)
            length = (self.clock(step + written.length) - self.clock(step)) * share
            self.notes[track].append(
                Note(self.placed(track, step, 4), length, key, loudness, written.marks, step, "line"))

    def finish(self):
        """The last chord rings on; nothing starts before the beginning, save in a loop, which has none."""
        loop = "loop" in self.song.mix
        ring = 0 if loop else self.song.option("tail", 3) * .75
        for notes in self.notes.values():
            for note in notes:
                if note.voice in ("chord", "line") and note.start + note.length > self.seconds - .4:
                    note.length += ring
                note.start = note.start if loop else max(0.0, note.start)
                note.loudness = max(8, min(127, note.loudness))
            notes.sort(key=lambda note: (note.start, note.key))
