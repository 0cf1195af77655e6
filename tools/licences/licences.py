#!/usr/bin/env python3
"""Collects the materials of assets/LICENSES.md and the texts of their licences.

    licences.py assets/LICENSES.md assets/sound/LICENSES.md PACKAGES licences.json
"""
import json
import re
import sys
from pathlib import Path

table, sounds, packages, result = map(Path, sys.argv[1:])


def text(file):
    return (packages / file).read_text(encoding="utf-8").strip()


def noto(owner):  # the licence of all these fonts is the same; only its first line differs
    return f"Copyright {owner}\n" + text("@expo-google-fonts/pacifico/LICENSE_FONT").split("\n", 1)[1]


APACHE = Path("/usr/share/common-licenses/Apache-2.0").read_text(encoding="utf-8").strip("\n")
TEXTS = {
    "Inter": text("inter-ui/LICENSE.txt"),
    "Unbounded": text("@expo-google-fonts/unbounded/LICENSE_FONT"),
    "Roboto": text("@expo-google-fonts/roboto/LICENSE_FONT"),
    "Manrope": text("@expo-google-fonts/manrope/LICENSE_FONT"),
    "Pacifico": text("@expo-google-fonts/pacifico/LICENSE_FONT"),
    "Anton": text("@expo-google-fonts/anton/LICENSE_FONT"),
    "Shrikhand": text("@expo-google-fonts/shrikhand/LICENSE_FONT"),
    "Monoton": text("@expo-google-fonts/monoton/LICENSE_FONT"),
    "Pirata One": text("@expo-google-fonts/pirata-one/LICENSE_FONT"),
    "Rye": text("@expo-google-fonts/rye/LICENSE_FONT"),
    "Permanent Marker": text("@expo-google-fonts/permanent-marker/LICENSE_FONT"),
    "Special Elite": text("@expo-google-fonts/special-elite/LICENSE_FONT"),
    "Noto Sans, Noto Sans CJK": noto("2010-2020 Google LLC; 2014-2021 Adobe"),
    "Noto Serif Display": noto("2010-2020 Google LLC"),
    "Noto Color Emoji": noto("2013 Google LLC") + "\n\n" + APACHE,
    "Phosphor Icons": text("@phosphor-icons/core/LICENSE"),
    "flag-icons": text("flag-icons/LICENSE"),
    "world-atlas": text("world-atlas/LICENSE"),
}


def paragraphs(lines):  # lines of a paragraph are joined, as each screen breaks them anew
    joined = []
    for line in lines:
        line = line.strip()
        if line and set(line) <= {"-"}:  # a rule
            line = ""
        if line and joined and joined[-1] and not joined[-1].isupper():
            joined[-1] += " " + line
        else:
            joined.append(line)
    return re.sub("\n{3,}", "\n\n", "\n".join(joined)).strip()


materials = []
for line in table.read_text(encoding="utf-8").splitlines():
    cells = [cell.strip() for cell in line.strip("|").split("|")]
    if not line.startswith("|") or cells[0] == "material" or set(cells[0]) <= {"-"}:
        continue
    name, by, licence, use = cells
    materials.append({"name": name, "by": by, "licence": licence, "use": use,
                      "text": paragraphs(TEXTS[name].splitlines())})

notice = [line.lstrip("> ") for line in sounds.read_text(encoding="utf-8").splitlines() if not line.startswith("#")]
materials.append({"name": "MuseScore_General", "by": "S. Christian Collins and many others", "licence": "MIT",
                  "use": "instruments of the soundtrack", "text": "\n".join(notice).strip()})
result.write_text(json.dumps(materials, ensure_ascii=False, indent=1), encoding="utf-8")
