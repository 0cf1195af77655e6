// The situations in which a new career can start.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::challenges::catalog {

// A column of the new slot's row in `table`, and what it holds from the start.
struct Change {
    const char *table, *column;
    int64_t value;
    bool atLeast = false; // a band's leader may have spent more points on it
};

struct StartChallenge {
    const char *name, *description;
    std::vector<Change> updates;
    bool legacy = false; // its changes follow from the best score in the hall of fame
};
extern const std::vector<StartChallenge> LIST; // counted from 1

int count(int64_t bestLegacy); // how many are offered
std::vector<Change> statements(int index, int64_t bestLegacy);
bool apply(db::Connection& db, int who, int index); // all of its changes, or none when it fails

} // namespace game::challenges::catalog
