// What the rest of the game asks about the era of a career. While the feature is off every answer is neutral.
#pragma once

#include "career/era.h"
#include "music/era/model.h"

#include <cstdint>
#include <optional>
#include <set>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::era::store {

using model::PerGenre;
using model::Shares;

struct State {
    int startYear = 0;
    int digitalSince = 0; // 0 while the career waits for the internet
    bool analogStart = false;
};
std::optional<State> state(db::Connection&, int who);

std::optional<Shares> shares(db::Connection&, int who);
std::vector<genres::Trend> trends(db::Connection&, int who); // what the size of each genre does to its releases

struct ShareSnapshot {
    int abs = 0;
    Shares shares{};
};
std::vector<ShareSnapshot> history(db::Connection&, int who); // oldest first

std::set<int64_t> inactive(db::Connection&, int who, int year); // artists outside their active years
std::set<int64_t> inactiveContacts(db::Connection&, int who,
                                   int year);                       // the same, by their ids in the address book
std::set<int64_t> leftContacts(db::Connection&, int who, int year); // of those the ones who are no longer active
void stayUntil(db::Connection&, int who, int64_t artist, int year); // nobody retires before that one is over
// How often the active artists of each genre release; all 1 while the market is unknown.
PerGenre<double> releaseWeights(db::Connection&, int who, int year, const std::set<int64_t>& inactive);

struct Leader {
    std::string_view genre;
    double share = 0;
};
Leader leader(const Shares&);

void setShares(db::Connection&, int who, const Shares&);
void addSnapshot(db::Connection&, int who, int abs, const Shares&);

} // namespace game::era::store
