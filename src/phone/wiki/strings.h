// The encyclopedia's article on the player.
#pragma once

#include "core/i18n/i18n.h"

namespace game::wiki::strings {

using Text = i18n::TextOf<"wiki">;

// ---- how it begins, after the name
inline constexpr Text KNOWN = "#, known professionally as #,";
inline constexpr Text
    ACTED = "played # {role|roles} on film and television.",
    PRODUCED = "produced # {record|records} for others.",
    ACTED_AND_PRODUCED = "played # {role|roles} on film and television and produced # {record|records} for others.",
    FOUNDED = "founded the label #.";
inline constexpr Text UPCOMING = "is an upcoming musician who has not released a song yet.",
                      ACTIVE = "is a musician active since #, with # and # released through #.",
                      INDEPENDENT = "is a musician active since #, with # and # released independently.",
                      NEVER_RELEASED = "was a musician who never released a song.",
                      WAS_ACTIVE = "was a musician who was active from # to #, with # and # released through #.",
                      WAS_INDEPENDENT =
                          "was a musician who was active from # to #, with # and # released independently.",
                      ACTIVE_ELSEWHERE = "is a musician active since #, with # and # released.",
                      WAS_ELSEWHERE = "was a musician who was active from # to #, with # and # released.";

inline constexpr Text BAND_UPCOMING = "#, the band of #, has not released a song yet.",
                      BAND = "#, the band of #, has been active since #, with # and # released.",
                      BAND_WAS = "#, the band of #, was active from # to #, with # and # released.";

inline constexpr Text IN_YEAR = "# in #";          // below the portrait
inline constexpr Text LABEL_ARTISTS = "# artists"; // a category: those of a label, not how many

// ---- how an artist came to the scene
inline constexpr Text INTRODUCED = "introduced by you in #", FOUND = "found on VudevOdoro in #",
                      DEBUTED = "debuted in #";

// ---- the family
inline constexpr Text SINGLE = "Single", // the records have another word for theirs
    MARRIED = "Married", MARRIED_SINCE = "Married since #", TOGETHER = "Together since #", DAUGHTER = "daughter, #",
                      SON = "son, #", DUE = "due in #", SEEING = "#, # since #";

} // namespace game::wiki::strings
