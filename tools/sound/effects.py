#!/usr/bin/env python3
"""effects.py SOUNDS.sounds [NAME ...]: makes all sounds of a description, or only the named ones, as OGG files in the
folder of finished sounds."""
import os
import random
import re
import sys
import tempfile

import samples
from chords import key_of
from mastering import PEAK, encode, heard
from perform import Note
from song import ASSETS

RATE = 44100
ORCHESTRA = """<CsoundSynthesizer>
<CsInstruments>
sr=44100
ksmps=8
nchnls=2
0dbfs=1
seed 7
gisine ftgen 1, 0, 16384, 10, 1
garoomL init 0
garoomR init 0
opcode Place, 0, aii
asound, ipan, iroom xin
aL = asound*sqrt(.5-ipan*.5)*1.41
aR = asound*sqrt(.5+ipan*.5)*1.41
outs aL, aR
garoomL += aL*iroom
garoomR += aR*iroom
endop
; p4 p5 p6 pitches · p7 ratio or width · p8 index · p9 loudness · p10 pan · p11 room · p12 attack
; p13 p14 pulse: rate, depth · p15 hold
instr 1 ; tone
kpitch expseg p4, p3*.5, p5, p3*.5, p6
kenv expsegr (p12 > .1 ? .03 : .001), p12, 1, (p3-p12)*p15+.0001, 1, (p3-p12)*(1-p15), .001, .01, .0005
kindex expseg p8+.001, p3, .02
kpulse oscili p14*.5, p13
asine foscili kenv*p9*(1-p14*.5+kpulse), kpitch, 1, p7, kindex, 1
Place asine, p10, p11
endin
instr 2 ; noise
kpitch expseg p4, p3*.5, p5, p3*.5, p6
kenv expsegr (p12 > .1 ? .03 : .001), p12, 1, (p3-p12)*p15+.0001, 1, (p3-p12)*(1-p15), .001, .01, .0005
kpulse oscili p14*.5, p13
inoise random 0, 1
aair rand 1, inoise
aair butbp aair, kpitch, kpitch*p7
aair butbp aair, kpitch, kpitch*p7*1.5
Place aair*kenv*p9*2.2*(1-p14*.5+kpulse), p10, p11
endin
instr 3 ; steady noise or hum, the same from beginning to end
inoise random 0, 1
aair rand 1, inoise
if p8 > 0 then
  aair vco2 1, p4, 0
endif
kpulse oscili p14*.5, p13
kdrift jspline .25, .1, .6
aair butbp aair, p4*(1+kdrift*.3), p4*p7
Place aair*p9*(1+kdrift)*(1-p14*.5+kpulse), p10, p11
endin
instr 4 ; recorded notes
aL, aR diskin2 p4, 1
outs aL*p5, aR*p5
garoomL += aL*p5*p6
garoomR += aR*p5*p6
endin
instr 99
aL, aR reverbsc garoomL, garoomR, p4, p5
outs aL, aR
garoomL = 0
garoomR = 0
endin
</CsInstruments>
<CsScore>
"""
KINDS = dict(tone=1, noise=2, bed=3)


def read(path):
    """sound NAME option=value ..., with its layers indented below."""
    sounds = []
    with open(path, encoding="utf-8") as file:
        for line in file:
            words = re.sub(r"(^|\s)#(\s.*)?$", "", line.rstrip("\n")).split()
            if words and words[0] == "sound":
                sounds.append((words[1], dict(word.split("=", 1) for word in words[2:]), []))
            elif words:
                sounds[-1][2].append((words[0], dict(word.split("=", 1) for word in words[1:])))
    return sounds


def scattered(layer, chance):
    """Start times and loudnesses of a layer: once, every so often, or strewn over a time."""
    times, at = int(layer.get("times", 1)), float(layer.get("at", 0))
    if times == 1:
        return [(at, 1.0)]
    if "every" in layer:
        every, loose = float(layer["every"]), float(layer.get("loose", 0))
        return [(at + number * every + chance.uniform(-loose, loose), chance.uniform(.75, 1))
                for number in range(times)]
    found = []
    for _ in range(times):
        place, loud = chance.random(), chance.uniform(.35, 1) ** 2
        if layer.get("shape") == "swell":
            loud *= min(1, place / .3) ** 1.2 * min(1, (1 - place) / .5) ** 1.2
        elif layer.get("shape") == "fall":
            place = place ** 1.8
            loud *= 1 - place * .7
        elif layer.get("shape") == "rise":
            place = place ** .55
            loud *= place
        found.append((at + place * float(layer["over"]), loud))
    return found


def make(name, options, layers):
    chance, events, end = random.Random(name), [], 0.0
    length = float(options.get("seconds", 0))
    overlap = float(options.get("loop", 0))  # seconds over which the end melts into the beginning
    with tempfile.TemporaryDirectory() as folder:
        for number, (kind, layer) in enumerate(layers):
            def amount(word, fallback=0.0):
                return float(layer.get(word, fallback))

            room, at, duration = amount("verb", options.get("verb", 0)), amount("at"), amount("len", .1)
            if kind == "notes":
                keys = [key_of(note) for note in layer["notes"].split(",")]
                played = [Note(at + place * amount("step"), duration, key, amount("vel", 96) + place * amount("rise"),
                               "", 0, "line") for place, key in enumerate(keys)]
                midi, wav = (os.path.join(folder, f"{number}.{ending}") for ending in ("mid", "wav"))
                samples.write_midi(midi, layer["sound"], played, amount("vib"))
                samples.render(midi, wav)
                end = max(end, played[-1].start + duration + amount("ring", .5))
                events.append(f'i4 0 {end:.3f} "{wav}" {amount("amp", 1)} {room}')
                continue
            pitches = [float(pitch) for pitch in layer["f"].split(">")]
            first, last = pitches[0], pitches[-1]
            middle = pitches[1] if len(pitches) == 3 else (first * last) ** .5
            many = int(layer.get("times", 1)) > 1
            if kind == "bed":
                duration = length + overlap + 1 if "len" not in layer else duration
            for start, loud in scattered(layer, chance):
                shift = 2 ** chance.uniform(-amount("spread"), amount("spread"))
                lasts = duration * (chance.uniform(.7, 1.3) if many and "every" not in layer else 1)
                pan = chance.uniform(-.8, .8) if many and "pan" not in layer else amount("pan")
                end = max(end, start + lasts)
                events.append(" ".join(f"{value:.5g}" if isinstance(value, float) else str(value) for value in (
                    f"i{KINDS[kind]}", start, lasts, first * shift, middle * shift, last * shift,
                    layer.get("ratio", layer.get("width", 1)), amount("index"), amount("amp", .5) * loud, pan, room,
                    min(amount("attack", .0015), lasts * .95), amount("pulse"),
                    amount("depth", 1 if amount("pulse") else 0), amount("hold"))))
        tail = float(options.get("tail", .15))
        end = length + overlap + .5 if overlap else length or end + tail
        events.append(f"i99 0 {end:.3f} {options.get('room', .6)} {options.get('damp', 7000)}")
        score, wav = os.path.join(folder, "sound.csd"), os.path.join(folder, "sound.wav")
        with open(score, "w", encoding="utf-8") as file:
            file.write(ORCHESTRA + "\n".join(events) + f"\nf0 {end:.3f}\ne\n</CsScore>\n</CsoundSynthesizer>\n")
        samples.run(["csound", "-d", "-m0", "-W", "-f", "-o", wav, score])
        finish(name, options, wav, end, length, overlap, tail)


def finish(name, options, wav, end, length, overlap, tail):
    ogg = os.path.join(ASSETS, "audio", name + ".ogg")
    os.makedirs(os.path.dirname(ogg), exist_ok=True)
    printed = samples.run(["ffmpeg", "-hide_banner", "-i", wav, "-af", "highpass=f=40,volumedetect", "-f", "null", "-"])
    gain = float(options.get("peak", -4)) - float(re.findall(r"max_volume: (-?[\d.]+)", printed)[0])
    filters, seamless = f"highpass=f=40,volume={gain:.2f}dB", None
    if overlap:
        start = round(overlap * RATE)
        seamless = start, start + round(length * RATE), start
    else:
        fade = min(tail, end / 4)
        filters += f",afade=t=out:st={end - fade:.3f}:d={fade:.3f},apad,atrim=end_sample={round(end * RATE)}"
    quality = options.get("q", "3")
    encode(wav, ogg, filters, quality, seamless)
    above = heard(ogg)[1] - PEAK  # the encoder rounds some waves upwards
    if above > 0:
        encode(wav, ogg, f"volume={-above - .3:.2f}dB,{filters}", quality, seamless)
    print(f"{name}: {end if not overlap else length:.2f} s, {os.path.getsize(ogg) / 1000:.0f} kB")


if __name__ == "__main__":
    if len(sys.argv) < 2:
        sys.exit(__doc__)
    for sound, how, parts in read(sys.argv[1]):
        if len(sys.argv) == 2 or sound in sys.argv[2:]:
            make(sound, how, parts)
