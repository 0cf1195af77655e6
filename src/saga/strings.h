// The story menus are written in English and Polish; the other languages translate the English.
#pragma once

#include "core/game.h"
#include "core/i18n/i18n.h"

#include <string>

namespace game::saga::strings {

// As long as it lives, a screen's texts pass no dictionary; `language` is the player's all the while.
inline int language = 0;
class Own {
    const int before = language = globals.L;
    i18n::InEnglish english;
};

struct Pair {
    const char *english, *polish;
    std::string str() const { return language == 2 ? polish : i18n::tr(english, language); }
};

inline constexpr Pair SELECT_STORY{"YOUR STORIES", "TWOJE HISTORIE"}, NEW_STORY{"NEW STORY", "NOWA HISTORIA"},
    CHAPTER{"CHAPTER #", "ROZDZIAŁ #"}, DATE{"Year # - Week #", "Rok # - Tydzień #"},
    CREATE{"WHO ARE YOU?", "KIM JESTEŚ?"}, NAME{"STAGE NAME", "PSEUDONIM"},
    FULL_NAME{"FULL NAME", "IMIĘ I NAZWISKO"}, SEX{"SEX", "PŁEĆ"}, MALE{"MALE", "MĘŻCZYZNA"},
    FEMALE{"FEMALE", "KOBIETA"}, HOMETOWN{"WHERE YOU GREW UP", "TWOJE RODZINNE STRONY"},
    BEGIN{"BEGIN", "ZACZYNAMY"}, LOADING{"LOADING", "WCZYTYWANIE"}, TOO_LONG{"MAX. 20", "MAKS. 20"},
    WARNING{"You start with $40, a phone and nothing else.", "Zaczynasz z 40 dolarami, telefonem i niczym więcej."};

} // namespace game::saga::strings
