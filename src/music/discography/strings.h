// The texts of the pages of a release.
#pragma once

#include "core/i18n/i18n.h"

namespace game::discography::strings {

inline const i18n::Table SINGLE("single", {{"1", "STREAMS"}, {"2", "TURN INTO SINGLE"}, {"3", "ARE U SURE?"}});

inline const i18n::Table ALBUM("album", {{"1", "Sales"},
                                         {"2", "Debut"},
                                         {"3", "Last week"},
                                         {"4", "TOTAL VIEWS"},
                                         {"5", "MAKE DELUXE EDITION"},
                                         {"6", "DELUXE EDITION EXISTS"},
                                         {"7", "CONTINUE DELUXE DRAFT"}});

} // namespace game::discography::strings
