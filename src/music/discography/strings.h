// The texts of the MUSIC tab and of the pages of a release.
#pragma once

#include "core/i18n/i18n.h"

namespace game::discography::strings {

inline const i18n::Table MUSIC("settings", {{"POPULAR", "POPULAR"},
                                            {"LATEST_ALBUM", "LAST ALBUM"},
                                            {"ALL_ALBUMS", "ALBUMS"},
                                            {"LATEST_SINGLE", "LAST SINGLE"},
                                            {"ALL_SINGLES", "SINGLES"},
                                            {"ALL_SONGS", "ALL YOUR SONGS"},
                                            {"FEATURES", "YOUR FEATURES"},
                                            {"CERTIFICATIONS", "CERTIFICATIONS"}});

inline const i18n::Table SINGLE("single", {{"1", "STREAMS"}, {"2", "TURN INTO SINGLE"}, {"3", "ARE U SURE?"}});

inline const i18n::Table ALBUM("album", {{"1", "Sales"},
                                         {"2", "Debut"},
                                         {"3", "Last week"},
                                         {"4", "TOTAL VIEWS"},
                                         {"5", "MAKE DELUXE EDITION"},
                                         {"6", "DELUXE EDITION EXISTS"},
                                         {"7", "CONTINUE DELUXE DRAFT"}});

} // namespace game::discography::strings
