// Rizidi's part of the save: the career's public card, the player's score in the week's challenge and its reward,
// friends' artists who can be invited to songs, and what the player has set for each slot.
#pragma once

#include "online/records.h"

#include <array>

namespace game::db {
class Connection;
}

namespace game::online::card {

void ensure(db::Connection&);

std::optional<std::string> pref(db::Connection&, int who, const std::string& key);
void setPref(db::Connection&, int who, const std::string& key, const std::string& value);
bool showWorth(db::Connection&, int who);
void setShowWorth(db::Connection&, int who, bool on);

CareerCard build(db::Connection&, int who);
std::string short_(double n);             // "1.5M"
std::string line(const CareerCard& card); // "2024 · 12.3K fans"

struct CardRankEntry {
    std::string uid;
    CareerCard card;
    double value = 0;
    int rank = 0;
};
// By a field with a number, such as "fans"; by "worth" without those who hide it.
std::vector<CardRankEntry> rank(const std::map<std::string, CareerCard>& cards, std::string_view key);

// ---- the challenge, the same for all players from Monday to Monday

struct Challenge {
    const char *key, *title, *about;
};
inline constexpr std::array<Challenge, 4> CHALLENGES{
    {{"streams", "Stream Week", "Most streams gained this week"},
     {"fans", "Fan Rush", "Most fans gained this week"},
     {"followers", "Go Viral", "Most social followers gained this week"},
     {"tickets", "On the Road", "Most concert tickets sold this week"}}};
struct ChallengeReward {
    int rank = 0;
    int popularity = 0;
    int64_t cash = 0;
};
inline constexpr std::array<ChallengeReward, 3> REWARDS{{{1, 3, 25000}, {2, 2, 10000}, {3, 2, 10000}}};

int64_t week(std::optional<int64_t> seconds = std::nullopt); // of the real time
const Challenge& challengeOf(int64_t week);
double metric(db::Connection&, int who, std::string_view key);
double score(db::Connection&, int who, int64_t week); // grows from the first time that it is asked for
std::optional<ChallengeReward> claim(db::Connection&, int who, int64_t week, int rank); // nothing the second time

// ---- friends' artists

std::optional<int64_t> guestOf(db::Connection&, int who, const std::string& uid);
std::optional<int64_t> addGuest(db::Connection&, int who, const std::string& uid, const std::string& artist,
                                double fans);
void removeGuest(db::Connection&, int who, const std::string& uid);
// An answer to an invitation counts once, and only where there was one.
void invited(db::Connection&, int who, const std::string& uid);
bool accepted(db::Connection&, int who, const std::string& uid, const Message& answer);

} // namespace game::online::card
