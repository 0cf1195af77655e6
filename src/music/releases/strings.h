// The texts of preparing an album and of choosing its cover.
#pragma once

#include "core/i18n/i18n.h"

namespace game::releases::strings {

inline const i18n::Table NEW_ALBUM("newalbum", {{"PLACEHOLDER", "enter an album title..."}});

inline const i18n::Table ALBUM("u_album", {{"1", "RELEASE"},
                                           {"2", "CHANGE TITLE"},
                                           {"3", "ADD SINGLES"},
                                           {"4", "TRACKLIST"},
                                           {"5", "DELETE THIS ALBUM"},
                                           {"6", "FOR SURE?"}});

inline const i18n::Table COVER("createcover2", {{"1", "COVER"}, {"2", "OR"}});

} // namespace game::releases::strings
