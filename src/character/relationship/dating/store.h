// The dating app: a deck of people each week, messages, matches and connections.
#pragma once

#include "character/relationship/store.h"

namespace game::relationship::dating {

inline constexpr int BROWSE_ENERGY = 1, MESSAGE_ENERGY = 2, MESSAGE_CASH = 10, PROFILES_PER_BROWSE = 6;
inline constexpr int WEEKLY_BROWSES = 5, WEEKLY_MATCHES = 3, MATCH_EXPIRY_WEEKS = 3, MAX_CONNECTIONS = 3;
inline constexpr struct {
    int browses = 8, matches = 5;
    double messageBonus = 0.1, celebrityPenalty = 0.1;
} PLUS;

double matchChance(bool messaged, bool celebrity, int compat, bool plus); // 0.05 to 0.9

struct Profile {
    std::string key, name, job, trait, std;
    int age = 0;
    bool celebrity = false;
    int compat = 0, taste = rules::COMFORTABLE;
    double chance = 0;
    bool messaged = false, closed = false; // who never answered
};
struct Match {
    std::string key, status; // pending, matched, casual
    std::string name;
    bool messaged = false, celebrity = false;
    int taste = rules::COMFORTABLE, expiresIn = 0;
    int age = 0;
};
struct DatingView {
    int now = 0, tier = rules::NO_FAME;
    int64_t cash = 0, energy = 0;
    bool plus = false;
    std::vector<Profile> profiles; // the deck
    std::vector<Match> matches;    // newest first
    int connections = 0, browsesLeft = 0, matchesLeft = 0;
    int64_t message = 0, firstDate = 0; // prices
};
std::optional<DatingView> view(db::Connection&, int who);

Outcome browse(db::Connection&, int who);
Outcome message(db::Connection&, int who, const std::string& key);
Outcome attempt(db::Connection&, int who, const std::string& key);
Outcome convert(db::Connection&, int who, const std::string& key); // meets a match
Outcome makeCasual(db::Connection&, int who, const std::string& key);
Outcome setPlan(db::Connection&, int who, bool plus);
Outcome breakOff(db::Connection&, int who, const std::string& key);

// ---- the week's part

// Matches that waited too long end, and last week's deck is cleared away. Answers who stopped replying.
std::vector<std::string> goCold(db::Connection&, int who, int abs);

} // namespace game::relationship::dating
