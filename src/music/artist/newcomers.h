// How a new artist joins the scene: by chance in a week, from the upload platform, or because the player wants it.
#pragma once

#include "core/random.h"
#include "music/artist/profile_data.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::artist::newcomers {

inline constexpr double WEEKLY_CHANCE = 1.0 / 7;
inline constexpr int MAX_NEWCOMERS = 60;                             // in ten years
inline constexpr struct { int low = 160, high = 320; } PLAYER_POWER; // of an artist founded by the player
inline constexpr size_t MAX_NAME = 24;                               // characters

// What the player can choose from for an artist of their own.
inline constexpr auto PLAYER_CITIES = [] {
    std::array<std::string_view, 12> cities;
    int entries[] = {1, 3, 4, 7, 14, 15, 16, 17, 18, 19, 21, 24};
    for (size_t i = 0; i < cities.size(); i++) cities[i] = profile_data::CITIES[entries[i] - 1];
    return cities;
}();
inline constexpr auto PLAYER_LABELS = [] {
    std::array<std::string_view, 6> labels{"Independent"};
    int entries[] = {1, 2, 3, 6, 11};
    for (size_t i = 1; i < labels.size(); i++) labels[i] = profile_data::LABELS[entries[i - 1] - 1];
    return labels;
}();

struct NewcomerOptions {
    std::string name;  // empty: a generated one
    std::string genre; // empty: drawn
    std::optional<int> power;
    std::string origin = "newcomer"; // or "player" or "soundcrowd"
    std::string city, label;         // empty: those of the generated article
    Random* random = nullptr;        // none: one that replays for slot and week
};

struct Created {
    int64_t artist = 0;  // 0 when it was refused
    std::string refusal; // "NO_CHARTS" or "NAME_TAKEN"
};
Created create(db::Connection&, int who, const NewcomerOptions&);

int64_t weekly(db::Connection&, int who); // the new artist, or 0

std::string name(Random&, std::string_view genre);
bool looksNew(const std::string& name, std::string_view genre); // has no grey hair
int powerOf(Random&);

struct Checked {
    std::string name;    // trimmed
    std::string refusal; // "NAME_SHORT", "NAME_LONG" or "NAME_TAKEN"
};
Checked valid(db::Connection&, int who, std::string_view text);

struct Origin {
    int64_t artist = 0;
    std::string kind;
    int year = 0, week = 0;
    std::string name, genre;
};
std::vector<Origin> origins(db::Connection&, int who, int limit = 10); // newest first
std::optional<Origin> origin(db::Connection&, int who, int64_t artist);

} // namespace game::artist::newcomers
