// What the streaming services say.
#pragma once

#include "core/i18n/i18n.h"

namespace game::platforms::strings {

using Text = i18n::TextOf<"platforms">;

// ---- notices of the week
inline constexpr Text PITCH_WON = "\"#\" was picked by the editors for # (#)",
                      PITCH_LOST = "The editors passed on \"#\" (#)",
                      LISTENER_PL = "\"#\" is spreading through listener playlists on Soundify",
                      LISTENER_PLS = "# songs are spreading through listener playlists on Soundify",
                      OFFER = "# offers you a timed exclusive for \"#\"",
                      EXCL_START = "\"#\" is out now - only on #",
                      EXCL_END = "\"#\" is now on every streaming service",
                      UP_NEXT_OFFER = "Pear Music wants you in Up Next, its spotlight for rising artists!",
                      VERIFIED = "You are now verified on #!",
                      PRIME_DAY = "It is Prime Day on Amazone: CDs and vinyl are flying off the shelves",
                      WRAPPED = "Your Soundify Wrapped is here: # minutes streamed";

// ---- answers to what the player does
inline constexpr Text DONE = "Done", ALREADY = "You have this already", IN_JAIL = "Not from prison",
                      ONE_PITCH = "One pitch at a time: wait for their answer",
                      NO_UNRELEASED = "There is no unreleased song to pitch",
                      PITCHED = "Pitched. They decide when it is out", PINNED = "Pinned to your page",
                      RUNNING = "Running", NEED_RELEASE = "Release a song first",
                      RADIO_NEED = "Needs popularity 30", COOLDOWN = "Weeks to wait: #",
                      LIVE_DONE = "+$# and # new {fan|fans}", DECLINED = "Declined", ACCEPTED = "Accepted";

// ---- labels
inline constexpr Text monthly = "monthly listeners", MONTHLY = "MONTHLY LISTENERS", FOLLOWERS = "FOLLOWERS",
                      VERIFIED_ARTIST = "VERIFIED ARTIST", IN_WORLD = "in the world", POPULAR = "POPULAR",
                      ON_PLAYLISTS = "FEATURED ON", NOTHING = "Nothing released yet", FOR_ARTISTS = "FOR ARTISTS",
                      AUDIENCE = "AUDIENCE", MUSIC = "MUSIC", PITCH = "PITCH", ARTIST_PICK = "ARTIST PICK";
inline constexpr Text OVERVIEW = "Streaming", OVERVIEW_SUB = "All services at a glance",
                      ON_ITS_WAY = "# passes your pay on some weeks later. On its way: $#",
                      SHARE = "Where they listen", OFFERS = "Offers",
                      NO_OFFERS = "No offers right now. The services write to artists who grow.",
                      EXCLUSIVE = "Exclusive", UP_NEXT = "Up Next",
                      EXCL_INFO = "# weeks only on #, for $# at the release. Fans elsewhere won't like it.",
                      UP_NEXT_INFO = "Six weeks in the spotlight for rising artists: your new songs are pushed.",
                      ACCEPT = "Accept", DECLINE = "Decline", ACTIVE_DEALS = "Running deals";
inline constexpr Text CAMPAIGNS = "CAMPAIGNS", LISTENERS = "Listeners", LAST_28 = "last 28 days",
                      MONTHLY_TREND = "MONTHLY LISTENERS", THIS_WEEK = "this week", EARNED = "earned",
                      SOURCES = "WHERE STREAMS COME FROM", AGES = "AGE OF YOUR LISTENERS",
                      DISCOVERY = "Discovery mode",
                      DISCOVERY_INFO =
                          "The algorithm pushes the song from its third week on, and Soundify pays 30% less "
                          "for it.",
                      CANVAS = "Canvas", ALGO = "ALGORITHM", ALGO_LISTS = "On lists", SAVE_RATE = "save it",
                      ON = "on", OFF = "off", PENDING = "Pending", WON = "WON", LOST = "PASSED",
                      PITCH_INFO =
                          "Pitch one unreleased song at a time. The editors answer in the week it comes out.",
                      MARQUEE = "Marquee",
                      MARQUEE_INFO =
                          "A full-screen card for your newest release, shown to its listeners for two weeks.",
                      BOOK = "Book",
                      PICK_INFO = "The song at the top of your page gets a few more streams every week.",
                      SET_PICK = "Pin", PINNED_ONE = "Pinned";
inline constexpr Text VOICE = "Older songs",
                      VOICE_INFO = "\"Play something I know\": speakers at home love the catalogue.",
                      ULTRA = "Ultra HD",
                      ULTRA_INFO = "Songs of quality 8 and more are streamed in Ultra HD and paid 10% better.",
                      STORE = "Store", UNITS = "albums sold",
                      STORE_INFO = "Fans buy your CDs and vinyl here, most of all in an album's first eight weeks.",
                      PRIME = "Prime Day", PRIME_NOW = "Today: three times the store sales",
                      PRIME_IN = "Weeks to go: #", LIVE = "Livestream",
                      LIVE_INFO = "Play a set for everybody who is at home.", GO_LIVE = "Go live",
                      EDITORS = "Editors";
inline constexpr Text RADIO = "Radio",
                      RADIO_INFO =
                          "An hour on Pear 1: your newest song is played all week, and the editors get to know "
                          "you.",
                      INTERVIEW = "Give an interview", UP_NEXT_ON = "You are in the spotlight",
                      UP_NEXT_DONE = "They invite every artist only once",
                      UP_NEXT_NOT = "They invite artists whose audience grows fast", SHAZOOM = "Shazoom",
                      SHAZOOM_INFO = "Songs that people hear somewhere and have to know.",
                      SHAZOOM_NONE = "Nobody is asking what song this is. Yet.",
                      EDITORS_INFO = "Interviews, exclusives and good songs win them over; silence loses them.",
                      SPATIAL = "Spatial audio", LYRICS = "Lyrics",
                      SPATIAL_INFO =
                          "Spatial audio is heard more and paid 10% better; lyrics make people save a song.",
                      PRE_ADDS = "Pre-adds",
                      PRE_ADDS_INFO =
                          "Announce a release before it is out, and more of its first week is heard here.";

} // namespace game::platforms::strings
