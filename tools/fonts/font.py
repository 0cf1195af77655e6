#!/usr/bin/python3
"""Makes one font of the game: font.py SOURCE TARGET [CHARACTERS]

Turns any font format into the plain one that the game reads. CHARACTERS names what is kept:
  all      everything (the usual case)
  han      Chinese, Japanese and Korean writing without Latin letters, so that those come from the game's own font
  emoji    one picture for each emoji, without the skin tones
"""
import sys
from fontTools import subset
from fontTools.ttLib import TTFont

HAIR_SPACE = 0x200A
SPACES = {0x20, 0xA0}  # taken from the font of the characters around them


def encodable(codec, most=0xFFFF):
    """The characters of an old national character set up to a code in it, where the ones in daily use stand."""
    kept = set()
    for code in range(0x3000, 0xFFF0):
        encoded = chr(code).encode(codec, "ignore")
        if len(encoded) == 2 and int.from_bytes(encoded, "big") <= most:
            kept.add(code)
    return kept


def han():
    """Everyday Chinese (both scripts), Japanese and Korean, with their full-width signs."""
    kept = encodable("gb2312") | encodable("shift_jis", 0x9872) | encodable("euc_kr", 0xC8FE) | encodable("big5", 0xC67E)
    quotes = {0x2018, 0x2019, 0x201C, 0x201D, 0x2014, 0x2026, 0xB7}  # full width between Chinese characters
    return kept | quotes | SPACES


def emoji(font):
    return {code for code in font.getBestCmap() if not 0x1F3FB <= code <= 0x1F3FF}


def main():
    source, target, characters = (sys.argv + ["all"])[1:4]
    font = TTFont(source, fontNumber=2 if source.endswith(".ttc") else -1, lazy=True)
    kept = {"han": han, "emoji": lambda: emoji(font)}.get(characters, lambda: set(font.getBestCmap()))()
    # Letter-spacing is made of hair spaces. Where a font has none of its own, the layout gives it a fixed part of
    # the text size, and so it is equally wide in all of them.
    kept.discard(HAIR_SPACE)

    options = subset.Options()
    options.hinting = False

    options.name_IDs = ["*"]
    options.notdef_outline = True
    options.recalc_timestamp = False
    options.drop_tables += ["DSIG", "FFTM", "meta"]
    subsetter = subset.Subsetter(options)
    subsetter.populate(unicodes=kept)
    subsetter.subset(font)
    font.flavor = None
    if characters == "emoji":
        font["hmtx"][font.getBestCmap()[0x20]] = (font["head"].unitsPerEm // 4, 0)  # as wide as in a line of letters
    font.save(target)


main()
