// The labels of the OPTIONS tab.
#pragma once

#include "core/i18n/i18n.h"

namespace game::options::strings {

inline const i18n::Table TEXTS("options", {{"HELP", "HELP"},
                                           {"EDIT_NICK", "EDIT NICK"},
                                           {"RESOLUTION", "RESOLUTION"},
                                           {"END_CAREER", "END CAREER"},
                                           {"FOR_SURE", "FOR SURE?"},
                                           {"LOG_OUT", "LOG OUT"},
                                           {"ENTER_CODE", "ENTER CODE"}});

} // namespace game::options::strings
