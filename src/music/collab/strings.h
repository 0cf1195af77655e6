// The texts around albums with other artists.
#pragma once

#include "core/i18n/i18n.h"

namespace game::collab::strings {

using Text = i18n::TextOf<"collab">;

inline constexpr Text RELEASED = "# and # released an album together: \"#\"",
                      OFFERED = "# would like to record an album with you";
inline constexpr Text NO_PARTNER = "No artist you know well enough yet.";
inline constexpr Text RELATIONSHIP_NEEDED = "Artists over relationship 60 - or a rival whose beef was settled.";
inline constexpr Text COLLAB_ROW = "MAKE IT A COLLAB";

namespace collabs {
using Text = i18n::TextOf<"collabs">;
inline constexpr Text OFFERS = "OFFERS";
inline constexpr Text NO_OFFERS = "No offers right now.";
inline constexpr Text OFFER_LINE = "would like to record an album with you";
inline constexpr Text SPLIT = "your split";
inline constexpr Text ACCEPT = "ACCEPT", DECLINE = "DECLINE";
inline constexpr Text ALBUMS = "YOUR JOINT ALBUMS";
inline constexpr Text EMPTY = "NO COLLAB ALBUMS";
inline constexpr Text EMPTY_2 = "Record an album, then make it a collab from its screen.";
inline constexpr Text WITH = "with";
inline constexpr Text RELEASED = "released", IN_PROGRESS = "in progress";
inline constexpr Text STATS_INCOME = "partner income", STATS_SHARE = "paid to the partners";
} // namespace collabs

namespace collab_create {
using Text = i18n::TextOf<"collab_create">;
inline constexpr Text PARTNER = "THE PARTNER", ALBUM = "THE ALBUM", SPLIT = "YOUR SPLIT";
inline constexpr Text CONFIRM = "MAKE IT A COLLAB";
inline constexpr Text RECORD_FIRST = "Record an album first (unreleased albums only).";
inline constexpr Text OFFER_BY = "OFFERED BY";
inline constexpr Text NOT_ELIGIBLE = "THEY DON'T KNOW YOU WELL ENOUGH";
inline constexpr Text NOT_ELIGIBLE_2 = "Relationship 60+ - or settle the beef first.";
} // namespace collab_create

} // namespace game::collab::strings
