// The texts of the look editors.
#pragma once

#include "core/i18n/i18n.h"

namespace game::look::strings {

inline const i18n::Table TEXTS("look", {{"CHANGE_YOUR_LOOK", "CHANGE YOUR LOOK"},
                                        {"BODY", "Body"},
                                        {"FACE", "Face"},
                                        {"HAIR", "Hair"},
                                        {"CHANGE_YOUR_OUTFIT", "CHANGE YOUR OUTFIT"},
                                        {"CLOTHES", "Clothes"},
                                        {"JEWELRY", "Jewelry"}});

} // namespace game::look::strings

namespace game::look_body::strings {

inline const i18n::Table TEXTS("look_body", {{"SKIN_COLOR", "SKIN COLOR"}, {"CHEST", "CHEST"}});

} // namespace game::look_body::strings
