// The texts of the roster's editor.
#pragma once

#include "core/i18n/i18n.h"

namespace game::roster::strings {

inline const i18n::Table NEW("newrap", {{"NAME", "NAME"},
                                        {"PRICE", "PRICE"},
                                        {"FORMULA", "OUR FORMULA FOR FEAT PRICE"},
                                        {"LISTENERS", "monthly listeners"},
                                        {"EXAMPLE", "for example"}});

inline const i18n::Table EDIT("edrapp", {{"CHANGE_NAME", "CHANGE NAME"},
                                         {"CHANGE_PRICE", "CHANGE FEAT. PRICE"},
                                         {"DELETE", "DELETE"},
                                         {"FOR_SURE", "FOR SURE?"}});

} // namespace game::roster::strings
