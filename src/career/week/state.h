// What the steps of a weekly run share: the week that is being simulated, its books, and what the streams hand on.
#pragma once

#include "career/job.h"
#include "career/record.h"
#include "career/week/ledger.h"

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>

namespace game {

namespace db {
class Connection;
}
namespace streams {
struct Model; // the week's audience with all that its four steps hand on
}
namespace platforms {
struct PlatformContext;
}

// The character as the week begins. It stays so for the whole run, also after the calendar has moved on: whoever
// needs the week that is stored by then takes a `StoredWeek`.
struct WeekState : career::Record { // with a band's best skills
    double buzzMax = 0;             // highest popularity so far
    double crimeLimit = 0, crimePoints = 0;
    int deathWeek = 0, deathYear = 0;
    career::Job job;
    int64_t labelId = 0; // 0 without a contract
    int labelWeeks = 0;
    int fameTier = 13;   // 1 most famous to 13 none
    bool analog = false; // before the internet, for the whole run

    bool deathIsDue() const {
        return deathYear > 0 && alive() && abs() >= time::calendar::absWeek(deathYear, deathWeek);
    }
};

// The week that the save holds: after the calendar step, the one about to be played.
struct StoredWeek {
    int week = 1, year = 0;
    int abs() const { return time::calendar::absWeek(year, week); }
};

// What the steps of a week add up and hand on.
struct WeekTotals {
    // Money that comes or goes in the weekly run moves here, and so stands on SUMMARY; see career/week/ledger.h.
    void earn(std::string_view line, int64_t amount) { week::ledger::earn(*db, who, line, amount); }
    void spend(std::string_view line, int64_t amount) { week::ledger::spend(*db, who, line, amount); }
    db::Connection* db = nullptr;
    int who = 0;

    int64_t albumSales = 0, songViews = 0, viewsTotal = 0;

    // From one step of the streams to the next.
    std::shared_ptr<streams::Model> model; // none: the slot has no audience, and the older sales count
    std::shared_ptr<platforms::PlatformContext> platforms;
    bool analog = false;
    std::map<int64_t, int64_t> albumUnits;                  // sold this week, by album
    std::map<int64_t, std::array<int64_t, 3>> albumFormats; // the records among them: vinyl, cassettes, CDs
};

namespace week::state {

inline constexpr int NO_FAME_TIER = 13;

WeekState load(db::Connection& db, int who);

// A feature that changes how the character begins the week, such as a band by its best players:
//     static const week::state::Adjust entry(best); // void best(db::Connection&, int who, WeekState&)
struct Adjust {
    using Change = void (*)(db::Connection&, int who, WeekState&);
    explicit Adjust(Change change);
};

StoredWeek stored(db::Connection& db, int who);
// By tier, from the first: it is held above this many streams in the newest week.
inline constexpr std::array<int64_t, NO_FAME_TIER - 1> FAME_STREAMS{
    1'000'000'000, 100'000'000, 20'000'000, 15'000'000, 7'500'000, 5'000'000,
    3'500'000,     2'000'000,   1'250'000,  700'000,    300'000,   100'000};
int fameTierForStreams(int64_t streams);
int tierScore(db::Connection& db, int who); // 0 without fame to 12 at the top

} // namespace week::state
} // namespace game
