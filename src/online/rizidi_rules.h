// Who may write what where in Rizidi. The server asks the same functions, so that a changed game gains nothing.
#pragma once

#include "online/rizidi_table.h"

#include <array>

namespace game::online::rizidi_rules {

using Path = std::vector<std::string>;

const Json& at(const Json& tree, const Path& path); // null where there is nothing
void set(Json& tree, const Path& path, const Json& value);

extern const Json TIMESTAMP; // becomes the server's time, in milliseconds since 1970
extern const Json INCREMENT; // adds one to the number that is there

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

double limit(std::string_view cardField); // bytes, or the largest number

struct Verdict {
    bool allowed = true;
    std::string reason; // of a refusal
    const Row* row = nullptr;
    explicit operator bool() const { return allowed; }
};

// Judges one write to the tree as it is before. `value` is null for what is removed; `posted`: the server has
// chosen the key.
Verdict write(const Json& tree, const Path& path, const Json& value, const std::string& uid, int64_t now,
              bool posted = false);
// The row that allows it, or nothing. `uid` is "" without a sign-in.
const Row* read(const Json& tree, const Path& path, const std::string& uid);

bool ownsNick(const Json& tree, const std::string& uid, const Json& name);
bool ownName(const Json& tree, const std::string& uid, const Json& name); // or "Player", as whoever has none
bool named(const Json& tree, const std::string& uid);                     // has a nickname
bool isNew(const Json& tree, const std::string& uid, int64_t now);        // an account of less than a day
bool admin(const Json& tree, const std::string& uid);
bool sanctioned(const Json& tree, const std::string& branch, const std::string& uid,
                int64_t now);                                         // "bans", "mutes"
bool silenced(const Json& tree, const std::string& uid, int64_t now); // by either

} // namespace game::online::rizidi_rules
