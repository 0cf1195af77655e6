// What the MONEY tab shows of a career: possessions, factories, the label's contract and the work that runs.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::studio::store {

struct Possessions {
    int owned = 0, all = 0;
    int64_t prestige = 0, allPrestige = 0;
};
Possessions possessions(db::Connection& db, int who, const std::string& table); // vehicles, houses, clothes or jew

struct Factories {
    int owned = 0, all = 0;
    int64_t costs = 0; // a week
};
Factories factories(db::Connection& db, int who);

struct Contract {
    std::string name;
    int weeks = 0; // left
    int lp = 0, ep = 0, singles = 0;
    int lpDone = 0, epDone = 0, singlesDone = 0;
    int64_t fine = 0; // for what isn't delivered
    bool fulfilled() const { return lpDone >= lp && epDone >= ep && singlesDone >= singles; }
};
std::optional<Contract> contract(db::Connection& db, int who); // none: independent
std::string ownLabel(db::Connection& db, int who);             // its name

struct Work {
    std::string kind, title, progress; // "JOB", "DISHWASHER", "$200/week · 0/2"
    double part = 0;                   // of it that is done
    std::string scene = {};            // that tells more
};
std::optional<Work> work(db::Connection& db, int who); // the running job, tour or fight training

} // namespace game::studio::store
