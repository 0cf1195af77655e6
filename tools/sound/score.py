"""Reads a score (.song) into a Song. The README describes the form."""
import re
from dataclasses import dataclass, field

from chords import Chord, ScoreError, pitch_class

# Drums by name, as keys of the General MIDI kits.
DRUMS = dict(kick=36, kick2=35, snare=38, snare2=40, rim=37, clap=39, hat=42, pedal=44, open=46, crash=49,
             crash2=57, ride=51, bell=53, splash=55, china=52, tom1=50, tom2=47, tom3=43, tamb=54, cowbell=56, shaker=82, conga=63, slap=62,
             lowconga=64, cabasa=69, bongo=60, lowbongo=61, timbale=65, agogo=67, clave=75, block=76, guiro=73,
             triangle=81, scratch=29, scratch2=30)
# Signs of a beat or rhythm grid, as MIDI loudness; 2 3 4 are rolls inside one sixteenth.
HITS = {"X": 118, "x": 96, "o": 70, "g": 40, "2": 88, "3": 82, "4": 74}
BAR = 16  # sixteenths; every length in a score counts in them


@dataclass
class Section:
    name: str
    bars: int
    chords: str
    parts: dict = field(default_factory=dict)  # track -> names of parts, played in turn
    ramps: list = field(default_factory=list)  # (track, control, from, to)
    dynamics: tuple = (1.0, 1.0)
    slow: float = 1.0  # the tempo at its end, as a share of the tempo at its start
    up: int = 0  # half steps
    start: int = 0  # sixteenths from the beginning

    def schedule(self, track, parts):
        """(part, sixteenths) in turn; "groove*7" is groove for seven bars, "-" a bar of rest."""
        found = []
        for word in self.parts[track]:
            name, bars_ = re.fullmatch(r"(.+?)(?:\*(\d+))?", word).groups()
            found.append((name, int(bars_) * BAR if bars_ else BAR if name == "-" else parts[name].length))
        whole = sum(length for _, length in found)
        if len(found) > 1 and self.bars * BAR % whole:
            raise ScoreError(f"{track} fills {whole // BAR} bars of {self.bars}")
        return found


@dataclass
class LineNote:
    start: float
    length: float
    kind: str  # "key", "degree" or "approach"
    value: int
    octaves: int
    marks: str


@dataclass
class Part:
    kind: str  # "beat", "rhythm", "pick" or "line"
    length: int
    rows: list = field(default_factory=list)  # beat: (drum, grid); pick: ("", grid); rhythm: one ("", grid)
    notes: list = field(default_factory=list)  # line


class Song:
    def __init__(self, path):
        self.path = path
        self.info = dict(title="", year="", style="", gist="", by="")
        self.tempo, self.swing, self.swing_unit, self.seed = 100.0, 50.0, 1, 1
        self.tracks, self.chords, self.parts, self.sections, self.mix = {}, {}, {}, [], {}
        with open(path, encoding="utf-8") as file:
            for number, words, body in blocks(file):
                try:
                    self.read(words, body)
                except (ScoreError, KeyError, ValueError, IndexError, StopIteration) as error:
                    raise SystemExit(f"{path}, line {number}: {error or type(error).__name__}")
        position = 0
        for section in self.sections:
            section.start = position
            position += section.bars * BAR
        self.length = position

    def option(self, name, fallback):
        return float(self.mix.get(name, fallback))

    def read(self, words, body):
        word, rest = words[0], words[1:]
        if word in ("beat", "rhythm", "pick", "line") and rest[0] in self.parts:
            raise ScoreError(f"{rest[0]} is already a {self.parts[rest[0]].kind}")
        if word in self.info:
            self.info[word] = " ".join(rest)
        elif word == "tempo":
            self.tempo = float(rest[0])
        elif word == "seed":
            self.seed = int(rest[0])
        elif word == "swing":
            self.swing, self.swing_unit = float(rest[0]), 2 if "8ths" in rest else 1
        elif word == "mix":
            self.mix.update(option.split("=", 1) for option in rest)
        elif word == "track":
            self.tracks[rest[0]] = dict(sound=rest[1], **dict(option.split("=", 1) for option in rest[2:]))
        elif word == "chords":
            self.chords[rest[0]] = [[Chord(name) for name in bar.split()] for bar in bars(rest[1:], body)]
        elif word == "beat":
            self.parts[rest[0]] = read_beat(rest[0], body)
        elif word in ("rhythm", "pick"):
            rows = ([" ".join(rest[1:])] if rest[1:] else []) + body
            grids = [("", grid(rest[0], row)) for row in (rows if word == "pick" else [" ".join(rows)])]
            self.parts[rest[0]] = Part(word, max(len(row) for _, row in grids), grids)
        elif word == "line":
            self.parts[rest[0]] = read_line(rest[0], bars(rest[1:], body))
        elif word == "section":
            self.sections.append(self.read_section(rest, body))
        else:
            raise ScoreError(f"unknown word {word}")

    def read_section(self, words, body):
        section = Section(words[0], int(words[1]), words[2])
        if section.chords not in self.chords:
            raise ScoreError(f"no chords {section.chords}")
        for option in words[3:]:
            name, value = option.split("=")
            if name == "up":
                section.up = int(value)
            elif name == "slow":
                section.slow = float(value)
            elif name == "like":
                model = next((other for other in self.sections if other.name == value), None)
                if not model:
                    raise ScoreError(f"no section {value} before this one")
                section.parts = dict(model.parts)
            else:
                raise ScoreError(f"unknown option {option}")
        for row in body:
            word, *rest = row.split()
            if word == "ramp":
                track, control = rest[0].split(".")
                if track not in self.tracks:
                    raise ScoreError(f"no track {track}")
                section.ramps.append((track, control, float(rest[1]), float(rest[2])))
            elif word == "dyn":
                section.dynamics = float(rest[0]), float(rest[-1])
            elif rest == ["-"]:
                section.parts.pop(word, None)
            else:
                for name in rest:
                    if name.split("*")[0] not in [*self.parts, "-"]:
                        raise ScoreError(f"section {section.name}: no part {name}")
                section.parts[word] = rest
        for track in section.parts:
            section.schedule(track, self.parts)
        return section


def blocks(file):
    """Every line that starts at the margin, with the indented lines under it. ' # ' starts a remark."""
    found = []
    for number, line in enumerate(file, 1):
        line = re.sub(r"(^|\s)#(\s.*)?$", "", line.rstrip("\n"))
        if not line.strip():
            continue
        if line[0].isspace():
            found[-1][2].append(line.strip())
        else:
            found.append((number, line.split(), []))
    return found


def grid(name, text):
    signs = re.sub(r"[\s|]", "", text)
    if not signs or len(signs) % BAR:
        raise ScoreError(f"{name} has {len(signs)} steps, which is no whole number of bars")
    return signs


def read_beat(name, body):
    rows = []
    for row in body:
        drum, text = row.split(None, 1)
        if drum not in DRUMS:
            raise ScoreError(f"beat {name}: no drum {drum}")
        rows.append((drum, grid(f"beat {name}, {drum}", text)))
    return Part("beat", max(len(signs) for _, signs in rows), rows)


def bars(words, rows):
    """A bar ends at | and at the end of a row."""
    return [bar for row in [" ".join(words)] + rows for bar in row.split("|") if bar.strip()]


def read_line(name, written):
    """Notes as letters (Eb5:4/) or steps of the chord (5:2.), parted by bars."""
    notes, length, last = [], 4.0, 67
    for number, bar in enumerate(written):
        position = 0.0
        for word in bar.split():
            found = re.match(r"(?:([A-G][#b]?)(\d)?|(\d+)([',]*)|([-<>]))(?::([\d.]*\d))?([/~.?!]*)$", word)
            if not found:
                raise ScoreError(f"line {name}, bar {number + 1}: can't read {word}")
            letter, octave, step, shift, sign, new_length, marks = found.groups()
            length = float(new_length or length)
            start = number * BAR + position
            if letter:
                pitch = pitch_class(letter)
                if octave:
                    last = pitch + 12 * (int(octave) + 1)
                else:  # the nearest one to the note before
                    last = min((pitch + 12 * register for register in range(11)), key=lambda key: abs(key - last))
                notes.append(LineNote(start, length, "key", last, 0, marks))
            elif step:
                notes.append(LineNote(start, length, "degree", int(step), shift.count("'") - shift.count(","), marks))
            elif sign in "<>":
                notes.append(LineNote(start, length, "approach", -1 if sign == "<" else 1, 0, marks))
            position += length
        if abs(position - BAR) > .01:
            raise ScoreError(f"line {name}, bar {number + 1} has {position:g} sixteenths, not {BAR}")
    return Part("line", len(written) * BAR, notes=notes)
