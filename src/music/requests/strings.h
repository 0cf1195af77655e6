// The texts of answering another artist's request.
#pragma once

#include "core/i18n/i18n.h"

namespace game::requests::strings {

inline const i18n::Table TEXTS("request2", {{"1", "YOUR PRICE FOR A FEAT"},
                                            {"2", "we can't accept this price."},
                                            {"3", "suggest a title..."},
                                            {"4", "Premiere"}});

} // namespace game::requests::strings
