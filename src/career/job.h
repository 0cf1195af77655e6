// What takes its part of every week: a side job, the training for a fight, or a tour. There is one at a time.
#pragma once

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::career {

struct Job {
    static constexpr int TRAINING = 88, TOUR = 100; // ids; a tour's is this and its own, and its weeks are counted
                                                    // above it while it runs
    int64_t id = 0;                                 // 0 none
    int64_t energy = 0, cash = 0;                   // a week
    int weeks = 0;                                  // left

    bool isTour() const { return id > TOUR; }
    int64_t tour() const { return id - TOUR; } // its own id
};

Job job(db::Connection&, int who);
void setJob(db::Connection&, int who, const Job&); // in place of the one before; `{}` ends it

} // namespace game::career
