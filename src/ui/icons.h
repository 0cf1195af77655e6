// The interface icons by name: "home", "music", "energy", "bell-dot", ...
//
//     icons::draw(row, "lock", 29, 24, 18, theme::color::gold);
#pragma once

#include "ui/theme.h"

#include <algorithm>
#include <concepts>
#include <string>
#include <string_view>

namespace game::ui::icons {

// In the order of the alphabet.
inline constexpr std::string_view ALL[] = {
    "access",    "actions",     "add",           "airplane",  "album",       "artists",    "award",
    "back",      "bank",        "battery",       "bed",       "bell",        "bell-dot",   "block",
    "bluetooth", "bookmark",    "bookmark-fill", "briefcase", "calendar",    "camera",     "car",
    "cash",      "cellular",    "chart",         "chats",     "check",       "close",      "clothes",
    "cloud",     "coins",       "comment",       "compose",   "copy",        "create",     "crime",
    "deals",     "delete",      "distribution",  "down",      "edit",        "end",        "energy",
    "eye",       "fame",        "family",        "feature",   "filter",      "fire",       "flag",
    "flower",    "forward",     "gavel",         "gift",      "globe",       "goals",      "grid",
    "hand",      "health",      "heart-fill",    "help",      "history",     "home",       "hotspot",
    "hourglass", "house",       "image",         "import",    "info",        "invest",     "jail",
    "jewelry",   "key",         "label",         "language",  "leaderboard", "library",    "link",
    "lock",      "logout",      "look",          "love",      "mail",        "map",        "market",
    "menu",      "merch",       "mic",           "moon",      "more",        "music",      "networth",
    "news",      "next",        "nick",          "offers",    "pause",       "phone",      "pin",
    "play",      "poll",        "producer",      "promo",     "quote",       "radio",      "record",
    "reels",     "release",     "reply",         "repost",    "requests",    "resolution", "search",
    "send",      "settings",    "share",         "social",    "song",        "sound-off",  "sound-on",
    "staff",     "star",        "stats",         "studio",    "sun",         "tagged",     "tax",
    "text-size", "thumbs-down", "thumbs-up",     "tour",      "trend-down",  "tv",         "up",
    "user",      "verified",    "video",         "warning",   "wifi",        "world"};
static_assert(std::size(ALL) == 139);
static_assert(std::is_sorted(std::begin(ALL), std::end(ALL)));

// One of these names. A misspelt one that stands in a call doesn't compile; one that comes from elsewhere is no
// icon.
struct Name {
    std::string_view text;
    template <size_t LENGTH>
    consteval Name(const char (&name)[LENGTH]) : text(name) {
        if (!known()) throw "there is no such icon";
    }
    template <std::convertible_to<std::string_view> Text>
    Name(const Text& name) : text(name) {}
    constexpr bool known() const { return std::binary_search(std::begin(ALL), std::end(ALL), text); }
};

std::string get(Name name); // its picture file, or ""

// The picture for a kind of news: "chart", "scandal", "tour", ...
std::string ofNews(const std::string& kind);

// Centred on (x, y), white unless a colour is given. No object when there is no such icon.
Ref<Image> draw(Group& parent, Name name, double x, double y, double size = 22, Color color = engine::WHITE);

// The file of the painted thing that an icon stands for, or ""; an empty page has room for it.
std::string thing(const std::string& iconFile);

// In white on a tile of this colour, as the rows of lists begin; (x, y) is its middle.
void badge(Group& parent, Name name, double x, double y, double size, Color tint);

} // namespace game::ui::icons
