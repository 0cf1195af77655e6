// The texts of a new career's form, and the names of its first merchandise.
#pragma once

#include "core/i18n/i18n.h"

namespace game::newgame::strings {

inline const i18n::Table TEXTS("newgame", {{"NAME", "NAME"},
                                           {"FULL_NAME", "FULL NAME"},
                                           {"SEX", "SEX"},
                                           {"AGE", "AGE"},
                                           {"YEAR", "YEAR"},
                                           {"DIFFICULTY", "DIFFICULTY"},
                                           {"LOADING", "LOADING"},
                                           {"MERCH_1", "FACE MASKS"},
                                           {"MERCH_2", "CUPS"},
                                           {"MERCH_3", "PHONE CASES"},
                                           {"MERCH_4", "SOCKS"},
                                           {"MERCH_5", "T-SHIRTS"},
                                           {"MERCH_6", "HOODIES"},
                                           {"MERCH_7", "VINYLS"},
                                           {"MERCH_8", "HEADPHONES"}});

} // namespace game::newgame::strings
