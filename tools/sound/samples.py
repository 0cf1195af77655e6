"""Sampled instruments: writes a track as a MIDI file and lets fluidsynth play it from the soundfont."""
import os
import re
import struct
import subprocess
import sys

FONTS = ["/usr/share/sounds/sf3/MuseScore_General_Full.sf3", "/usr/share/sounds/sf2/MuseScore_General_Full.sf2"]
TICKS = 5000  # a second


def font():
    found = next((path for path in FONTS if os.path.exists(path)), None)
    return found or sys.exit("The soundfont is missing: apt-get install musescore-general-soundfont")


def parse_sound(sound):
    """gm:4, gm:8.28 (bank 8) or kit:25 as (is a kit, bank, number)."""
    found = re.fullmatch(r"(gm|kit):(?:(\d+)\.)?(\d+)", sound)
    if not found:
        sys.exit(f"unknown sound {sound}")
    return found[1] == "kit", int(found[2] or 0), int(found[3])


def write_midi(path, sound, notes, vibrato=0):
    """One track. Scoops are pitch bends; long notes get their vibrato late, as players do."""
    drums, bank, number = parse_sound(sound)
    channel = 9 if drums else 0
    # (tick, order within the tick, message): offs before bends before ons.
    messages = [(0, 0, bytes([0xB0 | channel, 0, bank])), (0, 1, bytes([0xC0 | channel, number]))]
    starts = {}
    for note in notes:
        starts.setdefault(note.key, []).append(note.start)
    for note in notes:
        again = min((start for start in starts[note.key] if start > note.start + .001), default=1e9)
        length = max(.03, min(note.length, again - note.start - .004))  # a repeated note is never cut
        key = max(0, min(127, note.key))
        on, off = int(note.start * TICKS), int((note.start + length) * TICKS)
        messages.append((on, 3, bytes([0x90 | channel, key, int(note.loudness)])))
        messages.append((off, 2, bytes([0x80 | channel, key, 0])))
        if "/" in note.marks:
            for moment in range(9):
                bend = 8192 - int(4096 * (1 - moment / 8) ** 1.5)
                messages.append((on + moment * 45, 1.5, bytes([0xE0 | channel, bend & 127, bend >> 7])))
        if vibrato and length > .35:
            for moment in range(8):
                messages.append((on + int((.22 + moment * .05) * TICKS), 1,
                                 bytes([0xB0 | channel, 1, int(vibrato * moment / 7)])))
            messages.append((off, 1, bytes([0xB0 | channel, 1, 0])))
    track, last = b"\0\xff\x51\x03" + (1000000).to_bytes(3, "big"), 0
    for tick, _, message in sorted(messages, key=lambda entry: entry[:2]):
        track += variable_length(tick - last) + message
        last = tick
    track += variable_length(2 * TICKS) + b"\xff\x2f\0"
    with open(path, "wb") as file:
        file.write(b"MThd" + struct.pack(">IHHH", 6, 0, 1, TICKS) + b"MTrk" + struct.pack(">I", len(track)) + track)


def variable_length(number):
    found = [number & 127]
    while number := number >> 7:
        found.insert(0, number & 127 | 128)
    return bytes(found)


def render(midi, wav):
    run(["fluidsynth", "-niq", "-o", "synth.dynamic-sample-loading=1", "-r", "44100", "-g", "0.8", "-R", "0", "-C",
         "0", "-O", "float", "-T", "wav", "-F", wav, font(), midi])


def run(command):
    """Runs a music program; what it complains about ends the build. Gives back what it printed on the error side."""
    done = subprocess.run(command, capture_output=True, text=True, env=dict(os.environ, OMP_NUM_THREADS="1"))
    if done.returncode:
        sys.exit(f"{command[0]} failed:\n{done.stderr[-2500:]}")
    return done.stderr
