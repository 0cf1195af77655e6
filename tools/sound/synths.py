"""The synthesisers, written out as csound instruments. Each takes pitch (p4), loudness (p5) and the pitch it glides
from (p6, 0 for none), and adds its sound to the two signals of its track."""

# wave: 0 saw, 2 pulse, 12 triangle · detune: cents · cut, open, res: filter Hz, octaves its envelope opens, resonance
# amp = (attack, decay, sustain, release) of the loudness, filter = (attack, decay, sustain) of the filter
ANALOGUE = dict(
    pad=dict(wave=0, detune=9, cut=500, open=2.0, res=.08, amp=(.5, 1.5, .8, 1.2), filter=(.9, 2.5, .5), level=.16),
    poly=dict(wave=0, detune=7, cut=700, open=2.6, res=.12, amp=(.006, .5, .5, .25), filter=(.004, .35, .25), level=.2),
    brass=dict(wave=0, detune=6, cut=420, open=3.1, res=.06, amp=(.03, .3, .85, .18), filter=(.07, .5, .55), level=.2),
    super=dict(wave=0, detune=14, cut=1500, open=2.2, res=.03, amp=(.008, .5, .75, .3), filter=(.01, .6, .6), level=.15,
               voices=7),
    pluck=dict(wave=2, detune=5, cut=600, open=2.8, res=.25, amp=(.002, .22, 0, .15), filter=(.001, .14, 0), level=.3),
    lead=dict(wave=2, detune=5, cut=1100, open=1.5, res=.1, amp=(.012, .4, .8, .14), filter=(.02, .5, .5), level=.3,
              vibrato=.006, glide=.06),
    soft=dict(wave=12, detune=4, cut=2200, open=.8, res=.05, amp=(.02, .4, .8, .2), filter=(.02, .5, .5), level=.45,
              vibrato=.005, glide=.07),
    bass=dict(wave=0, detune=4, cut=220, open=2.9, res=.18, amp=(.003, .3, .65, .06), filter=(.002, .2, .18), level=.4,
              sine=.6),
    acid=dict(wave=0, detune=2, cut=260, open=3.4, res=.55, amp=(.003, .3, .5, .05), filter=(.002, .16, .05), level=.34,
              sine=.35, glide=.05),
)
# Two sines, one bending the other: ratio of the second, strength, its decay. tine = a short high partial on top.
FREQUENCY = dict(
    bell=dict(ratio=3.5, index=1.6, fade=.5, level=.25, attack=.002, decay=1.8, release=.6),
    ep=dict(ratio=1, index=1.1, fade=.9, level=.3, attack=.002, decay=2.2, release=.25, tine=(14, .35, .12)),
    glass=dict(ratio=2, index=.7, fade=.25, level=.3, attack=.003, decay=.8, release=.5, tine=(7, .2, .06)),
    log=dict(ratio=2.4, index=2.2, fade=.07, level=.42, attack=.001, decay=.3, release=.12),
)
NAMES = [*ANALOGUE, *FREQUENCY, "sub", "vox", "sweep"]


def instrument(number, track, name, options):
    """The csound instrument of one track; track is its place in the mix."""
    if name in ANALOGUE:
        body = analogue(track, ANALOGUE[name], options)
    elif name in FREQUENCY:
        body = frequency(FREQUENCY[name])
    else:
        body = dict(sub=sub, vox=vox, sweep=sweep)[name]()
    glide = ANALOGUE.get(name, {}).get("glide", .05)
    return f"""instr {number} ; {name}
ipitch = p4
iloud = p5
kpitch init ipitch
if p6 > 0 then
  kpitch expseg p6, {glide}, ipitch, 1, ipitch
endif
{body}
gaL{track} += aL
gaR{track} += aR
endin
"""


def analogue(track, patch, options):
    """Detuned oscillators through a low-pass filter that opens with each note."""
    detune, wave = float(options.get("detune", patch["detune"])), patch["wave"]
    shape = ".5"
    lines = []
    if patch.get("vibrato"):
        lines += ["kdepth linseg 0, .25, 0, .35, 1, 1, 1", f"kwave oscili {patch['vibrato']}*kdepth, 5.3",
                  "kpitch = kpitch*(1+kwave)"]
    if wave == 2:
        lines += ["kwidth oscili .14, .37", "kwidth = .42+kwidth"]
        shape = "kwidth"
    pairs = patch.get("voices", 2) // 2  # one left and one right each
    for pair in range(pairs):
        cents = detune * (pair + 1) / pairs
        for side, sign in (("l", 1), ("r", -1)):
            lines += [f"iphase{side}{pair} random 0, 1",
                      f"a{side}{pair} vco2 {.5 / pairs ** .6:.3f}, kpitch*{2 ** (sign * cents / 1200):.6f}, {wave + 16},"
                      f" {shape}, iphase{side}{pair}"]
    lines += ["iphase random 0, 1", f"amid vco2 .4, kpitch*{2 ** (detune * .2 / 1200):.6f}, {wave + 16}, {shape}, iphase"]
    if patch.get("sine"):
        lines += [f"alow oscili {patch['sine']}, kpitch", "amid += alow"]
    attack, decay, sustain, release = (
        float(options.get(word, value)) for word, value in zip(("attack", "decay", "sustain", "release"), patch["amp"]))
    rise, fall, rest = patch["filter"]
    sums = {side: "+".join(f"a{side}{pair}" for pair in range(pairs)) for side in "lr"}
    cut, opening, res = (options.get(word, patch[word]) for word in ("cut", "open", "res"))
    lines += [
        f"kenv madsr {attack}, {decay}, {max(.0001, sustain)}, {release}",
        f"kfilter madsr {rise}, {fall}, {max(.0001, rest)}, {release}",
        f"kcut = limit({cut}*gkcut{track}*(ipitch/262)^.4*2^({opening}*kfilter*(.45+.55*iloud)), 40, 16000)",
        f"aL moogladder2 {sums['l']}+amid, kcut, {res}", f"aR moogladder2 {sums['r']}+amid, kcut, {res}",
        f"aL = aL*kenv*{patch['level']}*(.3+.7*iloud)", f"aR = aR*kenv*{patch['level']}*(.3+.7*iloud)"]
    return "\n".join(lines)


def frequency(patch):
    index = patch["index"]
    lines = [
        f"kenv expsegr 1, {patch['decay']}*(300/(ipitch+150)+.3), .05, {patch['release']}, .001",
        f"krise linseg 0, {patch['attack']}, 1, 1, 1",
        f"kindex expseg {index}*(.25+iloud*iloud)+.001, {patch['fade']}, {index * .12:.3f}, 3, .01",
        f"a1 foscili 1, kpitch*1.0009, 1, {patch['ratio']}, kindex, 1",
        f"a2 foscili 1, kpitch*.9991, 1, {patch['ratio']}, kindex, 1"]
    if "tine" in patch:
        ratio, strength, fade = patch["tine"]
        lines += [f"ktine expseg {strength}*iloud*iloud+.0005, {fade}, .0004, 3, .0001",
                  f"atine foscili ktine*1.6, kpitch, 1, {ratio}, 1, 1", "a1 += atine", "a2 += atine"]
    lines += [f"a{side} = a{number}*kenv*krise*{patch['level']}*iloud" for side, number in (("L", 1), ("R", 2))]
    return "\n".join(lines)


def sub():
    """A long drum-machine kick played as a bass: a sine that drops into its pitch, a little distorted."""
    return """kdrop expseg 2.2, .035, 1, 1, 1
kenv expsegr 1, 1.3, .12, .07, .001
krise linseg 0, .003, 1, 1, 1
asine oscili 1, kpitch*(p6 > 0 ? 1 : kdrop)
asine = (tanh(asine*kenv*krise*2.6+.3)-.291)*krise*.75*(.4+.6*iloud)
aL = asine
aR = asine"""


def vox():
    """A cut-up voice: a buzz through the resonances of a mouth that opens from "oo" to "ah"."""
    return """kenv madsr .012, .25, .55, .12
kvib oscili .005, 5.6
abuzz vco2 .5, kpitch*(1+kvib), 0
abreath rand .04, .5
abuzz += abreath
kopen linseg 0, .07, 1, .5, .6, 1, .6
a1 reson abuzz, 360+440*kopen, 90, 1
a2 reson abuzz, 850+330*kopen, 110, 1
a3 reson abuzz, 2600+250*kopen, 170, 1
avoice = (a1+a2*.7+a3*.3)*kenv*.16*(.3+.7*iloud)
alate delay avoice, .013
aL = avoice*.8+alate*.4
aR = avoice*.4+alate*.8"""


def sweep():
    """Wind that rises over the whole note, for the bars before a chorus. The pitch sets where it ends."""
    return """kenv linsegr .0, p3, 1, .05, 0
kfreq expseg 250, p3, ipitch*6, 1, ipitch*6
aL rand .5, .3
aR rand .5, .7
aL butbp aL, kfreq, kfreq*.7
aR butbp aR, kfreq*1.05, kfreq*.7
aL = aL*kenv*kenv*iloud*.5
aR = aR*kenv*kenv*iloud*.5"""
