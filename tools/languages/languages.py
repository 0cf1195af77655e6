#!/usr/bin/python3
"""Translations lie in assets/i18n/LANGUAGE/FEATURE.po, so that people don't meet in one file.

languages.py join FOLDER TARGET    makes the one file of a language that the game loads, and checks it
languages.py file pl LISTING       takes a run's listing of missing texts (MISSING_TEXTS=PL:LISTING ./play) and puts
                                   them, ready to be translated, into the files of the features whose code has them.
                                   What was put together from pieces stays in the listing, with the likely feature.
"""
import pathlib
import re
import sys

ROOT = pathlib.Path(__file__).resolve().parents[2]
STRING = r'"((?:[^"\\\n]|\\.)*)"'
HEADER = 'msgid ""\nmsgstr ""\n"Language: {}\\n"\n"Content-Type: text/plain; charset=UTF-8\\n"\n'
FORMS = {"zh": 1, "pl": 3, "cs": 3, "sk": 3, "ru": 3, "lt": 3, "ar": 4}  # of a counted thing; two in the others
COMMON = "common"  # texts of several features, and of the parts that they share


def entries(po):
    """Context, English text and translation of each entry, escaped as they stand there."""
    for block in re.split(r"\n\s*\n", po):
        parts, last = {"msgctxt": "", "msgid": "", "msgstr": ""}, None
        for word, text in re.findall(rf"^(msgctxt|msgid|msgstr|) *{STRING}\s*$", block, re.M):
            last = word or last
            parts[last] += text
        if parts["msgid"]:
            yield tuple(parts.values())


def join(folder, target):
    files = sorted(pathlib.Path(folder).glob("*.po"))
    forms = FORMS.get(pathlib.Path(folder).name, 2)
    places = re.compile(r"#(?!\d)")  # for values; "#1" is a place in the charts
    for file in files:
        for _, english, translation in entries(file.read_text()):
            if translation and len(places.findall(english)) != len(places.findall(translation)):
                sys.exit(f'{file}: "{translation}" needs as many "#" as "{english}"')
            for thing in re.findall("{(.*?)}", translation):
                if thing.count("|") + 1 != forms:
                    sys.exit(f'{file}: "{thing}" needs {forms} forms, parted by "|"')
    pathlib.Path(target).write_text("\n".join(file.read_text() for file in files))


def code():
    """The features by the texts, and by the tables, that stand in their code."""
    texts, tables = {}, {}
    for file in [*ROOT.glob("src/**/*.cpp"), *ROOT.glob("src/**/*.h")]:
        room, *inside = (*file.relative_to(ROOT / "src").parts[:-1], "")
        feature = COMMON if room in ("", "core", "engine", "ui") else inside[0] or room
        source = file.read_text()
        for table in re.findall(r'TextOf<"(\w+)">', source):
            if tables.get(table, COMMON) == COMMON:
                tables[table] = feature
        for whole in re.finditer(rf"{STRING}(?:\s*{STRING})*", source):
            text = "".join(re.findall(STRING, whole[0]))
            texts.setdefault(re.sub(r"#?\d(?:[\d,.]*\d)?", "#", text), set()).add(feature)
    return {text: found.pop() if len(found) == 1 else COMMON for text, found in texts.items()}, tables


def put(language, listing):
    texts, tables = code()
    pieces = sorted((text for text in texts if len(text) > 3 and re.search("[A-Za-z]{3}", text)), key=len, reverse=True)
    rest, count = [], 0
    for context, english, _ in entries(pathlib.Path(listing).read_text()):
        entry = (f'msgctxt "{context}"\n' if context else "") + f'msgid "{english}"\nmsgstr ""\n'
        feature = tables.get(context) if context else texts.get(english)
        if not feature:
            likely = next((texts[piece] for piece in pieces if piece in english), None)
            rest.append((f"#: {likely}.po\n" if likely else "") + entry)
            continue
        file = ROOT / f"assets/i18n/{language}/{feature}.po"
        if not file.exists():
            file.parent.mkdir(parents=True, exist_ok=True)
            file.write_text(HEADER.format(language))
        if entry not in file.read_text():
            with file.open("a") as out:
                out.write("\n" + entry)
            count += 1
    pathlib.Path(listing).write_text("\n".join(rest))
    print(f"{count} texts wait in assets/i18n/{language}; {len(rest)} are left in {listing}")


if __name__ == "__main__":
    commands = {"join": join, "file": put}
    if len(sys.argv) != 4 or sys.argv[1] not in commands:
        sys.exit(__doc__)
    commands[sys.argv[1]](*sys.argv[2:])
