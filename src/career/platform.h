// The social platforms, each named once. Whatever asks for followers, posts or a profile says which by the enum;
// the names that a platform has in saves, files and scenes stand in its row of one table.
//
//     int64_t fans = followers(db, who, Platform::INSTAGRAPH);
//     db.exec("UPDATE social2_meta SET verified = 1 WHERE who = ? AND platform = ?", who, about(platform).key);
//     scene.open(about(platform).scene);
#pragma once

#include "core/db/row.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string_view>

namespace game {

namespace db {
class Connection;
}

enum class Platform { UTUBE, INSTAGRAPH, X, TICTOK, FAKEBOOK };

struct PlatformNames {
    Platform platform;
    const char* name;              // that people read
    const char* scene;             // of its app, which the phone's home screen keeps by this name, too
    const char* key;               // of posts, comments and weeks in a save
    const char* id;                // of notifications, permissions and short clips
    const char* profile;           // of the player's name and bio there
    const char* picture;           // begins the files of the player's pictures there
    const char *table, *followers; // where they are counted
};
inline constexpr std::array<PlatformNames, 5> PLATFORMS{{
    {Platform::UTUBE, "UTube", "yt", "utube", "utube", "yt", "yt", "data", "subs"},
    {Platform::INSTAGRAPH, "InstaGraph", "ig", "ig", "instagram", "ig", "ig", "data", "ig_followers"},
    {Platform::X, "X", "twitter", "twitter", "x", "x", "twitter", "data", "tw_followers"},
    {Platform::TICTOK, "TicTok", "tiktok", "tiktok", "tiktok", "tiktok", "tiktok", "tiktok_account", "followers"},
    {Platform::FAKEBOOK, "Fakebook", "fakebook", "fb", "fakebook", "fb", "fb", "fb_profile", "followers"},
}};
constexpr const PlatformNames& about(Platform platform) { return PLATFORMS[size_t(platform)]; }

// By any of its names in saves and scenes; nothing for a word that is none of them.
constexpr std::optional<Platform> platformOf(std::string_view word) {
    for (const PlatformNames& names : PLATFORMS)
        for (std::string_view known : {names.key, names.id, names.scene, names.profile})
            if (word == known) return names.platform;
    return {};
}

template <>
inline constexpr bool db::BOUND_BY_NAME<Platform> = true;

int64_t followers(db::Connection&, int who, Platform);
void addFollowers(db::Connection&, int who, Platform, double amount); // whole ones; never below 0

} // namespace game
