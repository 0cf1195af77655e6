// The micro-blog's own texts.
#pragma once

#include "core/i18n/i18n.h"
#include "ui/words.h"

namespace game::x::strings {

using Text = i18n::TextOf<"x">;

using ui::words::FOLLOWING;
inline constexpr Text NOTIFICATIONS = "Notifications", MESSAGES = "Messages", FOR_YOU = "For you",
                      FOLLOW = "Follow", FOLLOWERS = "Followers", WHATS_HAPPENING = "What's happening?",
                      POST = "Post", NOW = "now", WEEKS_OLD = "#w", EMPTY_TWEET = "Write something first.",
                      TOO_LONG = "Too long: 280 characters at most.", NOTHING_YET = "Nothing here yet.",
                      KIND = "Kind of tweet",
                      WORDS_HELP = "Mention an artist you know with @, a song with #, a trending topic adds reach.",
                      EDIT_PROFILE = "Edit profile", TAB_REPLIES = "Replies", TAB_MEDIA = "Media",
                      TAB_LIKES = "Likes", RELEASE_TAG = "NEW RELEASE", NEWS_TAG = "NEWS",
                      NO_MEDIA = "No pictures or releases yet.", REPLIES_SOON = "Replies you got show here.",
                      TRENDS = "Trends for you", WHO_TO_FOLLOW = "Who to follow";

} // namespace game::x::strings
