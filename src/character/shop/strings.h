// The texts of the shops for real estate and factories.
#pragma once

#include "core/i18n/i18n.h"

namespace game::shop::houses_strings {

inline const i18n::Table TEXTS("houses", {{"WEEK", "week"}});

} // namespace game::shop::houses_strings

namespace game::merch::strings {

inline const i18n::Table TEXTS("merch", {{"INCOME", "Income"},
                                         {"SPENDING", "Spending"},
                                         {"WEEK", "week"},
                                         {"1", "POSTERS"},
                                         {"2", "CD'S"},
                                         {"3", "PHONE CASES"},
                                         {"4", "SOCKS"},
                                         {"5", "T-SHIRTS"},
                                         {"6", "HOODIES"},
                                         {"7", "VINYLS"},
                                         {"8", "HEADPHONES"},
                                         {"9", "CAPS"},
                                         {"10", "JACKETS"},
                                         {"11", "SNEAKERS"},
                                         {"12", "POSTERS"}});

} // namespace game::merch::strings
