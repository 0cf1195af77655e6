#!/usr/bin/python3
"""Translations lie in assets/i18n/LANGUAGE/FEATURE.po, so that people don't meet in one file.

languages.py join FOLDER TARGET    makes the one file of a language that the game loads, and checks it
languages.py file pl LISTING       takes a run's listing of missing texts (MISSING_TEXTS=PL:LISTING ./play) and puts
                                   them, ready to be translated, into the files of the features whose code has them.
                                   A sentence with names in it goes there as the code joins it: "You signed with #."
                                   What is left stays in the listing, with the likely feature. For all languages at
                                   once, write "all" in place of "pl".
languages.py new REVISION LISTING  writes such a listing without a run: the texts that stand in the code, didn't at
                                   that revision, and aren't filed in every language yet. Look through it: what no
                                   player reads goes out before it is filed.
languages.py old REVISION          takes out what left the code since then: texts that only screens drew, and what
                                   was never translated. Sentences that saves may hold stay.
"""
import json
import pathlib
import re
import subprocess
import sys
import tarfile
import tempfile

import codetexts

ROOT = pathlib.Path(__file__).resolve().parents[2]
STRING = r'"((?:[^"\\\n]|\\.)*)"'
HEADER = 'msgid ""\nmsgstr ""\n"Language: {}\\n"\n"Content-Type: text/plain; charset=UTF-8\\n"\n'
FORMS = {"zh": 1, "pl": 3, "cs": 3, "sk": 3, "ru": 3, "lt": 3, "ar": 4}  # of a counted thing; two in the others
PARTS = {"pl", "cs", "sk"}  # may have one more, for what isn't whole: "2.5 roku"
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


def wrong_forms(language, translation):
    """What is counted there in too few forms, or too many."""
    needed = FORMS.get(language, 2)
    return next((thing for thing in re.findall("{([^}]*[|].*?)}", translation)
                 if thing.count("|") + 1 not in (needed, needed + (language in PARTS))), None)


def join(folder, target):
    files = sorted(pathlib.Path(folder).glob("*.po"))
    language = pathlib.Path(folder).name
    places = re.compile(r"#(?!\d)")  # for values; "#1" is a place in the charts
    for file in files:
        if lost := re.search(r'^(msgid .*)\nmsg(?:id|ctxt) ', file.read_text(), re.M):
            sys.exit(f"{file}: {lost[1]} has lost its msgstr, and so runs into the next text")
        for _, english, translation in entries(file.read_text()):
            numbered = sorted(re.findall("[①-⑨]", translation))
            if numbered == list("①②③④⑤⑥⑦⑧⑨"[: len(numbered)]) and not places.search(translation):
                count = len(numbered)  # in an order of their own
            else:
                count = -1 if numbered else len(places.findall(translation))
            if translation and len(places.findall(english)) != count:
                sys.exit(f'{file}: "{translation}" needs as many "#" as "{english}", or ①, ② ...')
            if thing := wrong_forms(language, translation):
                sys.exit(f'{file}: "{thing}" needs {FORMS.get(language, 2)} forms, parted by "|"')
    pathlib.Path(target).write_text("\n".join(file.read_text() for file in files))


def open_places(text):
    """With "#" for numbers, and for places that the code has names for: "{city}"."""
    return re.sub(r"#?\d(?:[\d,.]*\d)?|\{[\w:]*\}", "#", text)


def story(part):
    """The English of all that is written in two languages: ["Rice first.", "Najpierw ryż."]."""
    if isinstance(part, dict):
        part = list(part.values())
    if not isinstance(part, list):
        return
    if len(part) == 2 and all(isinstance(each, str) for each in part) and part[0][:1].isalpha():
        yield part[0]
    for each in part:
        yield from story(each)


def sources(root):
    return sorted(file for kind in ("cpp", "h") for file in root.glob(f"src/**/*.{kind}") if file.parent.name != "i18n")


def code():
    """The features by the texts, and by the tables, that stand in their code."""
    texts, tables = {}, {}
    for file in sources(ROOT):
        room, *inside = (*file.relative_to(ROOT / "src").parts[:-1], "")
        feature = COMMON if room in ("", "core", "engine", "ui") else inside[0] or room
        source = file.read_text()
        for table in re.findall(r'TextOf<"([^"]+)">', source):
            if tables.get(table, COMMON) == COMMON:
                tables[table] = feature
        for whole in codetexts.texts(source):
            for text in {whole, *re.split(r"\\n|·|•|  -  ", whole)}:
                texts.setdefault(open_places(text.strip()), set()).add(feature)
    for file in ROOT.glob("assets/saga/*.json"):
        for text in story(json.loads(file.read_text())):
            texts.setdefault(open_places(text), set()).add("saga")
    return {text: found.pop() if len(found) == 1 else COMMON for text, found in texts.items()}, tables


def sentence(english, texts):
    """The one in the code that gives this text once its places are filled; the longest."""
    fitting = (text for text in texts if "#" in text and len(re.findall("[A-Za-z]{2}", text)) > 2
               and re.fullmatch(r"(.+?)".join(map(re.escape, text.split("#"))), english))
    return max(fitting, key=len, default=None)


def put(language, listing):
    folder = ROOT / "assets/i18n"
    languages = sorted(each.name for each in folder.iterdir()) if language == "all" else [language]
    texts, tables = code()
    pieces = sorted((text for text in texts if len(text) > 3 and re.search("[A-Za-z]{3}", text)), key=len, reverse=True)
    rest, count = [], 0
    for context, english, _ in entries(pathlib.Path(listing).read_text()):
        if not context and english not in texts:
            english = sentence(english, texts) or english
        entry = (f'msgctxt "{context}"\n' if context else "") + f'msgid "{english}"\n'
        feature = tables.get(context) if context else texts.get(english)
        if not feature:
            likely = next((texts[piece] for piece in pieces if piece in english), None)
            rest.append((f"#: {likely}.po\n" if likely else "") + entry + 'msgstr ""\n')
            continue
        for each in languages:
            if (feature, each) == ("saga", "pl"):
                continue  # the story is written in Polish, too
            file = folder / each / f"{feature}.po"
            if not file.exists():
                file.write_text(HEADER.format(each))
            header, _, known = file.read_text().partition("\n\n")
            if entry not in known:  # what waits comes first
                file.write_text(f'{header}\n\n{entry}msgstr ""\n' + ("\n" + known if known else ""))
                count += 1
    pathlib.Path(listing).write_text("\n".join(rest))
    print(f"{count} texts wait in {folder}; {len(rest)} are left in {listing}")


NO_TEXT = re.compile(r"""SELECT[ ]([a-z\#]|.*([ ]FROM[ ]|[(]))|INSERT[ ].*INTO[ ]|UPDATE[ ][a-z]|DELETE[ ]FROM|PRAGMA|VACUUM|REINDEX
                         |(CREATE|ALTER|DROP)[ ](UNIQUE[ ])?(TABLE|INDEX|TRIGGER|VIEW)|ORDER[ ]BY|=[ ]\?|[ ]IN[ ]\(|[ ]INT\b
                         |\w_\w|[<>=][ ]\??\#|[ ]=[ ]\w\.\w|^[a-z\#][\w.:/\#-]*$""", re.X)


def drawn(root):
    """All that the code at that place may draw: (table, text) and the files in which it stands."""
    found = {}
    for file in sources(root):
        source = file.read_text()
        tables = re.split(r'^using \w+ = (?:i18n::)?TextOf<"([^"]+)">;', source, flags=re.M)
        single = {text: table for table, text in re.findall(rf'TextOf<"([^"]+)">\s+\w+\s*=\s*{STRING}', source)}
        for table, part in zip(["", *tables[1::2]], tables[::2]):
            for whole in codetexts.texts(re.sub(r'TextOf<"[^"]+">', "TextOf", part)):
                for text in [whole] if table else re.split(r"\\n|·|•|  -  ", whole):
                    place = (single.get(text, table), open_places(text.strip()))
                    if re.search("[A-Za-z]{3}", text) and not NO_TEXT.search(place[1]):
                        found.setdefault(place, set()).add(str(file.relative_to(root)))
    for file in root.glob("assets/saga/*.json"):
        for text in story(json.loads(file.read_text())):
            found.setdefault(("", open_places(text)), set()).add(str(file.relative_to(root)))
    return found


def since(revision):
    """What was drawn at that revision, and what is now."""
    with tempfile.TemporaryDirectory() as folder:
        archive = subprocess.Popen(["git", "archive", revision, "src", "assets/saga"], cwd=ROOT, stdout=subprocess.PIPE)
        with tarfile.open(fileobj=archive.stdout, mode="r|") as files:
            files.extractall(folder)
        if archive.wait():
            sys.exit(f"{revision}: no such revision")
        return drawn(pathlib.Path(folder)), drawn(ROOT)


def ways(text):
    """As the game looks for a text: also without its end mark, and written small."""
    bare = text.rstrip(".:!?")
    return {text, bare} if bare != bare.upper() else {text, bare, bare.lower(), bare.capitalize(), bare.title()}


def new(revision, listing):
    before, now = since(revision)
    old = {text for _, text in before}
    filed = {}  # by language
    for file in (ROOT / "assets/i18n").glob("*/*.po"):
        for context, english, _ in entries(file.read_text()):
            filed.setdefault(file.parent.name, set()).update((table, open_places(english)) for table in (context, ""))
    filed["pl"].update(place for place, files in now.items() if all("/saga/" in file for file in files))  # has its own

    def everywhere(table, text):
        return all(any((table, way) in texts for way in ([text] if table else ways(text))) for texts in filed.values())

    fresh = [(table, text) for table, text in now if text not in old and not everywhere(table, text)]
    # A sentence's second half stands in the code on its own, too.
    half = lambda text: not text[0].isupper() and any(whole.endswith(" " + text) for _, whole in now)
    fresh = [(table, text) for table, text in fresh if table or not half(text)]
    pathlib.Path(listing).write_text("\n".join(
        (f'msgctxt "{table}"\n' if table else "") + f'msgid "{text}"\nmsgstr ""\n' for table, text in fresh))
    print(f"{len(fresh)} texts in {listing}")


def old(revision):
    before, now = since(revision)
    texts, _ = code()
    there = {text for _, text in now} | texts.keys()
    joined = lambda text: text.removeprefix("# ") in there or sentence(text, there)  # "# week left", "SEND TO UTUBE"
    gone = {text for (_, text), files in before.items()
            if text not in there and all("/screens/" in file for file in files) and not joined(text)}
    count = 0
    for file in (ROOT / "assets/i18n").glob("*/*.po"):
        header, *blocks = re.split(r"\n\s*\n", file.read_text().rstrip("\n"))
        kept = [block for block in blocks
                if not any(open_places(english) in gone or not translation and open_places(english) not in there
                           for _, english, translation in entries(block))]
        if len(kept) < len(blocks):
            file.write_text("\n\n".join([header, *kept]) + "\n")
            count += len(blocks) - len(kept)
    print(f"{count} entries taken out")


if __name__ == "__main__":
    commands = {"join": join, "file": put, "new": new, "old": old}
    arguments = sys.argv[2:]
    if sys.argv[1:2] == [] or sys.argv[1] not in commands or len(arguments) != (1 if sys.argv[1] == "old" else 2):
        sys.exit(__doc__)
    commands[sys.argv[1]](*arguments)
