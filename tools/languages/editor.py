#!/usr/bin/python3
"""For who translates: the texts of a language in a short form, and the way back into its files.

editor.py waiting fr [FEATURE ...]    what has no translation yet, a line each: number, feature, English
editor.py show fr [FEATURE ...]       what has one: number, feature, English, translation
editor.py places fr [FEATURE ...]     as show, and where short texts stand in the code, for words with several senses
editor.py put fr FILE                 lines of a number, a tab and the translation go into the files. What doesn't
                                      fit is said and left out; a counted thing without its forms is asked
                                      about. A "-" takes a translation back.

The same English text in one feature is one line; if it has several senses, the feature's name is followed by the one
that is meant: "phone (kind of post)". "\\n" is a new line. "#" are places for values; in another order they
are ①, ② ... A counted thing stands in all its forms: # {Woche|Wochen}. Names in braces, {player}, stay.
"""
import hashlib
import pathlib
import re
import sys
from collections import Counter

from languages import FORMS, ROOT, STRING, entries, wrong_forms

PLACE = re.compile(r"#(?!\d)")
COUNTED = re.compile(r"(?<![\w/-])#[KMB]? (albums|artists|comments|copies|countries|days|fans|followers|likes|listeners|"
                     r"months|nominations|offers|plays|posts|singles|songs|spins|streams|subscribers|tracks|units|videos|"
                     r"viewers|views|weeks|years)\b", re.I)


def place(file, context):
    """The feature, and the sense if a context tells one: it has several words, a table's name has one."""
    return f"{file.stem} ({context})" if " " in context else file.stem


def number(feature, english):
    return hashlib.md5(f"{feature}\n{english}".encode()).hexdigest()[:8]


def files(language, features):
    for file in sorted((ROOT / "assets/i18n" / language).glob("*.po")):
        if not features or file.stem in features:
            yield file


def listing(language, features, waiting):
    for file in files(language, features):
        seen, texts = set(), list(entries(file.read_text()))
        for context, english, translation in reversed(texts) if waiting else texts:  # as found on the screens
            feature = place(file, context)
            line = (feature, english, translation)
            if bool(translation) != waiting and line not in seen:
                seen.add(line)
                yield "\t".join([number(feature, english), feature, english, *([] if waiting else [translation])])


def places(language, features):
    """What show lists, with up to two lines of code for texts that fit on a button or a line."""
    known = {}
    for file in sorted((ROOT / "src").rglob("*.[ch]*")):
        for line in file.read_text().splitlines():
            for text in re.findall(r'"((?:[^"\\\\]|\\\\.)*)"', line):
                known.setdefault(text.lower(), {}).setdefault(file.stem, line.strip()[:110])
    for line in listing(language, features, False):
        english = line.split("\t")[2].lower()
        parts = [english, *sorted((p for p in re.split(r"#|\\\\n", english) if len(p.strip()) > 2), key=len, reverse=True)]
        found = next((known[part] for part in parts if part in known), {}) if len(english) < 50 else {}
        yield "\t".join([line, *(f"[{file}: {code}]" for file, code in list(found.items())[:2])])


def fault(language, english, translation):
    """Why a translation can't be taken."""
    names = lambda text: sorted(re.findall(r"{[\w:]+}", text))
    if names(english) != names(translation):
        return "other names in braces"
    places, numbered = len(PLACE.findall(english)), re.findall("[①-⑨]", translation)
    if numbered and (PLACE.search(translation) or sorted(numbered) != list("①②③④⑤⑥⑦⑧⑨"[:places])):
        return "places are numbered once each, or not at all"
    if not numbered and len(PLACE.findall(translation)) != places:
        return f"{places} places needed"
    return f"{FORMS.get(language, 2)} forms needed" if wrong_forms(language, translation) else ""


def uncounted(language, english, translation):
    """Whether a thing is counted in English, and stands in one form behind its number here."""
    return (FORMS.get(language, 2) > 1 and "{" not in translation and COUNTED.search(english)
            and re.search(r"#[KMB]? [^\W\d_]{3,}(?![\w.])", translation))


def put(language, source):
    wanted = {}
    for line in pathlib.Path(source).read_text().splitlines():
        key, _, translation = line.partition("\t")
        if translation.strip():
            wanted[key.strip()] = translation.strip("\t\r")
    count, known = 0, set()
    # Older listings have numbers of six signs, which sometimes mean two texts.
    every = {number(place(file, context), text)
             for file in files(language, []) for context, text, _ in entries(file.read_text())}
    short = Counter(each[:6] for each in every)
    for file in files(language, []):
        blocks, before = re.split(r"\n\s*\n", file.read_text()), count
        for i, block in enumerate(blocks):
            for context, english, _ in entries(block):
                key = number(place(file, context), english)
                if key not in wanted and short[key[:6]] == 1:
                    key = key[:6]
                if key not in wanted:
                    continue
                known.add(key)
                translation = "" if wanted[key] == "-" else re.sub(r'(?<!\\)"', r"\"", wanted[key])
                if why := translation and fault(language, english, translation):
                    print(f"{key}: {why}: {english} / {translation}")
                    continue
                if uncounted(language, english, translation):
                    print(f"{key}: taken, but \"1\" and \"3\" may want forms, # {{...|...}}: {english} / {translation}")
                lines = re.sub(rf'^msgstr {STRING}(\n{STRING}\s*$)*', "", block, flags=re.M).rstrip("\n")
                blocks[i] = f'{lines}\nmsgstr "{translation}"'
                count += 1
        if count > before:
            file.write_text("\n\n".join(blocks).rstrip("\n") + "\n")
    for key in sorted(wanted.keys() - known):
        print(f"{key}: " + ("two texts have this number, list them again" if short[key] > 1 else "no such text"))
    print(f"{count} entries written")


if __name__ == "__main__":
    if len(sys.argv) < 3 or sys.argv[1] not in ("waiting", "show", "places", "put"):
        sys.exit(__doc__)
    command, language, *rest = sys.argv[1:]
    if command == "put":
        put(language, rest[0])
    elif command == "places":
        print("\n".join(places(language, rest)))
    else:
        print("\n".join(listing(language, rest, command == "waiting")))
