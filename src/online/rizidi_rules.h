// Who may write what where in Rizidi. The server asks the same functions, so that a changed game gains nothing.
#pragma once

#include <array>
#include <cstdint>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace game::online::rizidi_rules {

using Json = nlohmann::json;

const Json& at(const Json& tree, const std::vector<std::string>& path); // null where there is nothing

inline constexpr std::array<std::string_view, 6> REACTION_LIST{"❤️", "😂", "🔥", "👏", "😮", "😢"};
inline constexpr std::array<std::string_view, 17> ROOMS{
    "general", "tips", "trade", "en", "pl", "pt", "de", "fr", "es", "it", "zh", "cs", "sv", "ru", "sk", "lt", "ar"};
inline constexpr size_t IMG_MAX = 120000;
// What a week's challenge can bring at most: streams, fans, followers on three networks, and a long career's
// tickets.
inline constexpr std::array<double, 4> SCORES_MAX{5e9, 3e8, 2.1e9, 4e8};
double mostScore(int64_t week);

// The challenge's weeks begin on Mondays, all over the world at once: the first one of 1970 was week 0.
inline constexpr int64_t FIRST_MONDAY = 345600, WEEK = 604800, DAY = 86400; // seconds
constexpr int64_t week(int64_t seconds) {
    int64_t since = seconds - FIRST_MONDAY;
    return (since - (since % WEEK + WEEK) % WEEK) / WEEK;
}

struct CardField {
    std::string_view name;
    bool text;
    double limit; // bytes, or the largest number
};
inline constexpr std::array<CardField, 15> CARD_FIELDS{{{"artist", true, 64},
                                                        {"year", false, 3000},
                                                        {"fans", false, 1e10},
                                                        {"best", true, 80},
                                                        {"bestStreams", false, 1e12},
                                                        {"peak", false, 200},
                                                        {"awards", false, 10000},
                                                        {"label", true, 64},
                                                        {"level", false, 100},
                                                        {"worth", false, 1e13},
                                                        {"weekly", false, 1e11},
                                                        {"trophies", false, 10000},
                                                        {"ts", false, 1e15},
                                                        {"home", true, 2},
                                                        {"countries", false, 12}}};
double limit(std::string_view cardField);

struct Verdict {
    bool allowed = true;
    std::string reason; // of a refusal
    explicit operator bool() const { return allowed; }
};

// Judges one write to the tree as it is before. `value` is null for DELETE. Writes outside Rizidi's branches pass.
Verdict check(const Json& tree, const std::string& method, const std::string& path, const Json& value,
              const std::string& uid, int64_t now);
// The same with everything else that holds of every write: admins' branches, and each player's own.
Verdict write(const Json& tree, const std::string& method, const std::string& path, const Json& value,
              const std::string& uid, int64_t now);
bool read(const Json& tree, const std::string& path, const std::string& uid); // `uid` is "" without a sign-in

bool ownName(const Json& tree, const std::string& uid, const Json& name); // nobody goes by another's nickname
bool admin(const Json& tree, const std::string& uid);
bool sanctioned(const Json& tree, const std::string& branch, const std::string& uid,
                int64_t now); // "bans", "mutes"

} // namespace game::online::rizidi_rules
