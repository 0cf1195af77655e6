"""Brings a mix to the loudness of the soundtrack and writes it as OGG."""
import re

from samples import run

LOUDNESS = -16.0  # LUFS; beds and songs alike, so that no track jumps out of the list
PEAK = -1.0  # dB between samples, so that no player clips


def tone(song):
    """Rumble off, the master's equaliser, and a slow gentle compressor that holds the band together."""
    filters = ["highpass=f=28"]
    for band in filter(None, song.mix.get("eq", "").split(",")):
        hertz, decibels, *width = band.split(":")
        filters.append(f"equalizer=f={hertz}:t=o:w={width[0] if width else 1.2}:g={decibels}")
    return ",".join(filters + ["acompressor=threshold=-20dB:ratio=1.8:attack=25:release=220:knee=6:makeup=1"])


def heard(file, filters="anull"):
    """LUFS and true peak behind these filters. Without framelog=verbose ffmpeg 5.1 reports 0."""
    printed = run(["ffmpeg", "-hide_banner", "-nostats", "-i", file, "-af",
                   filters + ",ebur128=peak=true:framelog=verbose", "-f", "null", "-"])
    return (float(re.findall(r"I:\s+(-?[\d.]+) LUFS", printed)[-1]),
            float(re.findall(r"Peak:\s+(-?[\d.]+) dBFS", printed)[-1]))


def master(wav, ogg, song, seamless=None):
    """seamless: (start, end, overlap) in samples cuts out a piece that repeats without a gap."""
    chain, wanted = tone(song), LOUDNESS + song.option("louder", 0)
    first_gain = wanted - heard(wav, chain)[0]
    limit = .8
    for _ in range(3):
        # Four times the sample rate, so that the limiter also sees the peaks between samples.
        limiter = f"aresample=176400,alimiter=limit={limit:.3f}:attack=4:release=90:level=0,aresample=44100"
        gain = first_gain + wanted - heard(wav, f"{chain},volume={first_gain:.2f}dB,{limiter}")[0]
        filters = f"{chain},volume={gain:.2f}dB,{limiter}"
        encode(wav, ogg, filters, song.mix.get("q", "1.7"), seamless, song.info["title"])
        peak = heard(ogg)[1]
        if peak <= PEAK:
            return
        limit *= 10 ** ((PEAK - .3 - peak) / 20)  # the encoder rounds some waves upwards


def encode(wav, ogg, filters, quality, seamless=None, title=""):
    tags = ["-map_metadata", "-1", "-fflags", "+bitexact", "-flags:a", "+bitexact"]
    tags += ["-metadata", f"title={title}"] if title else []
    if seamless:
        # The end melts into what came before the start: whoever jumps back hears no seam.
        start, end, overlap = seamless
        curve = seamless_curve(overlap)
        filters = (f"[0:a]{filters},asplit[a][b];"
                   f"[a]atrim=start_sample={start}:end_sample={end},asetpts=PTS-STARTPTS[piece];"
                   f"[b]atrim=start_sample={start - overlap}:end_sample={start},asetpts=PTS-STARTPTS[before];"
                   f"[piece][before]acrossfade=ns={overlap}:c1={curve}:c2={curve}[out]")
        run(["ffmpeg", "-y", "-v", "error", "-i", wav, "-filter_complex", filters, "-map", "[out]", *tags,
             "-c:a", "libvorbis", "-q:a", quality, ogg])
    else:
        run(["ffmpeg", "-y", "-v", "error", "-i", wav, "-af", filters, *tags,
             "-c:a", "libvorbis", "-q:a", quality, ogg])


def seamless_curve(overlap):
    """Short overlaps join the same sound (sums stay level), long ones join unlike noise (power stays level)."""
    return "tri" if overlap < 8820 else "qsin"
