"""The mixing desk, written out as one csound instrument: a channel strip for each track, then echo, reverb and the sum.
The order within a strip: filters, drive, wah, equaliser, compressor, chorus, tremolo, width, volume, sends."""

DESK = 200  # the desk's csound instrument; kicks are 1, snares are 2


def header(tracks):
    lines = ["<CsoundSynthesizer>", "<CsInstruments>", "sr=44100", "ksmps=32", "nchnls=2", "0dbfs=1", "seed 7",
             "gisine ftgen 1, 0, 16384, 10, 1", "gkduck init 0", "gkgate init 0", "gaechoL init 0", "gaechoR init 0"]
    for track in range(tracks):
        lines += [f"gaL{track} init 0", f"gaR{track} init 0", f"gkcut{track} init 1", f"gksum{track} init 0",
                  f"gkcount{track} init 0"]
    lines += ["instr 1 ; a kick pushes the others down", "gkduck linseg 1, .05, 1, .2, 0, 1, 0", "endin",
              "instr 2 ; a snare opens the gate of its reverb",
              "gkgate linseg 0, .004, 1, .19, 1, .05, 0, 1, 0", "endin"]
    return "\n".join(lines) + "\n"


def both(line):
    """A line for the left and for the right signal."""
    return [line.replace("@", "L"), line.replace("@", "R")]


def curve(name, ramps, rest):
    """Ramps (start, value, end, value) as one envelope; between them the track's own value holds."""
    if not ramps:
        return [f"{name} = {rest}"]
    line, time = f"{name} linseg {ramps[0][1] if ramps[0][0] < .1 else rest}", 0
    for start, first, end, last in ramps:
        if start > time + .1:
            line += f", .05, {rest}, {start - time - .05:.3f}, {rest}"
        line += f", .02, {first}, {max(.01, end - start - .02):.3f}, {last}"
        time = end
    return [line + f", .05, {rest}, 1, {rest}"]


def strip(number, name, wav, options, ramps, seconds, meters):
    """One track: from its file, or from its synthesiser when wav is None."""

    def amount(word, fallback=0.0):
        return float(options.get(word, fallback))

    lines = [f"; {name}"]
    if wav:
        lines += [f'aL, aR diskin2 "{wav}", 1']
    else:
        lines += both(f"a@ = ga@{number}") + both(f"ga@{number} = 0")
    if "cut" in ramps:
        lines += curve("kcut", ramps["cut"], 1) + [f"gkcut{number} = kcut"]
    if amount("hp"):
        lines += both(f"a@ buthp a@, {options['hp']}")
    if amount("drive"):
        gain = 1 + 8 * amount("drive")
        lines += both(f"a@ = tanh(a@*{gain:.2f})*{1 / gain ** .75:.3f}")
    if amount("wah"):
        lines += ["aboth = aL+aR", "aopen follow2 aboth, .004, .12", "kopen downsamp aopen", "kopen port kopen, .008",
                  f"kwah = 380+limit(kopen*{amount('wah') * 9000:.0f}, 0, 2600)"]
        lines += both("awah@ butbp a@, kwah, kwah*.45") + both("a@ = a@*.35+awah@*1.5")
    if "lp" in ramps:
        lines += curve("klow", ramps["lp"], amount("lp", 18000)) + both("a@ butlp a@, klow")
    elif amount("lp"):
        lines += both(f"a@ butlp a@, {options['lp']}")
    for band in filter(None, options.get("eq", "").split(",")):
        hertz, decibels, *narrow = band.split(":")
        lines += both(f"a@ rbjeq a@, {hertz}, {10 ** (float(decibels) / 20):.3f}, {narrow[0] if narrow else .9}, 1, 8")
    if amount("comp"):
        lines += both(f"a@ compress2 a@, a@, -90, -30, -16, {2 + 4 * amount('comp'):.1f}, .008, .12, .01")
    if amount("chorus"):
        depth = amount("chorus")
        lines += ["kslow oscili 2.2, .61", "kfast oscili 2.2, .73", "aturnL vdelay aL, a(kslow)+9, 30",
                  "aturnR vdelay aR, a(kfast)+11, 30"]
        lines += [f"aL = aL*{1 - .3 * depth:.2f}+aturnR*{.7 * depth:.2f}",
                  f"aR = aR*{1 - .3 * depth:.2f}+aturnL*{.7 * depth:.2f}"]
    if amount("trem"):
        half = amount("trem") * .5
        lines += [f"ktrem oscili {half}, {amount('tremrate', 4.6)}", f"aL = aL*({1 - half}+ktrem)",
                  f"aR = aR*({1 - half}-ktrem)"]
    if amount("mono"):
        lines += ["aL = (aL+aR)*.5", "aR = aL"]
    if amount("wide"):
        lines += ["amiddle = (aL+aR)*.5", f"aside = (aL-aR)*.5*{options['wide']}", "aL = amiddle+aside",
                  "aR = amiddle-aside"]
    lines += curve("kvolume", ramps.get("vol"), 0)
    duck = f"*(1-{options['duck']}*kduck)" if amount("duck") else ""
    pan = amount("pan")
    lines += [f"kgain = ampdb(kvolume+({amount('vol')})){duck}", f"aL = aL*kgain*{min(1, 1 - pan):.2f}",
              f"aR = aR*kgain*{min(1, 1 + pan):.2f}"]
    for word, bus in (("verb", "aroom"), ("echo", "asend")):
        if amount(word) or word in ramps:
            lines += curve("ksend", ramps.get(word), amount(word)) + both(f"{bus}@ += a@*ksend")
    if amount("gated"):
        lines += ["agateL, agateR reverbsc aL, aR, .9, 9000", "kgate port gkgate, .004"]
        lines += both(f"aout@ += agate@*kgate*{amount('gated')}")
    if meters:
        lines += meter(number, name, seconds)
    return "\n".join(lines + both("aout@ += a@")) + "\n"


def meter(number, name, seconds):
    """Prints how loud the track is while it plays, about as the ear weighs it."""
    return ["aheard buthp (aL+aR)*.5, 55", "aheard rbjeq aheard, 1600, 1.58, .7, 1, 10", "krms rms aheard",
            "if krms > .004 then", f"  gksum{number} += krms*krms", f"  gkcount{number} += 1", "endif",
            f"if timeinsts() > {seconds - .5:.2f} && gkcount{number} > 0 then",
            f'  printf "LEVEL {name} %.1f\\n", 1, 10*log10(gksum{number}/gkcount{number})', "endif"]


def desk(song, strips, seconds):
    """Echo: ping-pong of a dotted eighth and a quarter with dark repeats. Reverb: darker and later than the band."""
    beat, option = 60 / song.tempo, song.option
    feedback, fade = option("fb", .42), option("fade", 1.5)
    lines = [f"instr {DESK}", *(f"{name}{side} = 0" for name in ("aout", "aroom", "asend") for side in "LR"),
             "kduck port gkduck, .006", "".join(strips), f"asendL buthp asendL+gaechoR*{feedback}, 250",
             f"asendR buthp asendR+gaechoL*{feedback}, 250", f"alateL delay asendL, {beat * .75:.4f}",
             f"alateR delay asendR, {beat:.4f}"]
    lines += both("gaecho@ butlp alate@, 3200") + both("aout@ += gaecho@") + both("aroom@ += gaecho@*.25")
    lines += both("aroom@ buthp aroom@, 220") + ["afarL delay aroomL, .021", "afarR delay aroomR, .027"]
    lines += [f"awetL, awetR reverbsc afarL, afarR, {option('room', .82)}, {option('damp', 6500)}"]
    lines += both("aout@ += awet@*.8")
    crackle, tape = option("crackle", 0), option("tape", 0)
    if crackle:
        lines += [f"apopL dust2 {crackle}, 9", "apopL butbp apopL, 2600, 2200", f"apopR dust2 {crackle}, 7",
                  "apopR butbp apopR, 3400, 2600", f"ahiss pinkish {crackle * .035}, 0, 0, 5", "ahiss butlp ahiss, 5000"]
        lines += both("aout@ += apop@*2+ahiss")
    if tape:
        lines += [f"kwow oscili {tape * .9}, .43", f"kflutter jspline {tape * .35}, 2, 6"]
        lines += both("aout@ vdelay3 aout@, a(kwow+kflutter)+8, 40")
    if option("lp", 0):
        lines += both(f"aout@ butlp aout@, {option('lp', 0)}")
    if "loop" in song.mix:
        lines += ["kfade = 1"]
    else:
        lines += [f"kfade linseg 0, .01, 1, {seconds - fade - .01:.3f}, 1, {fade - .02:.3f}, 0, 1, 0"]
    lines += both("aout@ = tanh(aout@*.9)*kfade") + ["outs aoutL, aoutR", "endin"]
    return "\n".join(lines) + "\n"
