// What the steps of a weekly run share: the week that is being simulated, and what it earned and cost.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

namespace game {

namespace db {
class Connection;
}
namespace week::streams {
struct Model; // the week's audience with all that its four steps hand on
}
namespace week::platforms {
struct PlatformContext;
}

// The character as the week begins. It stays so for the whole run, also after the calendar has moved on: whoever
// needs the week that is stored by then takes a `StoredWeek`.
struct WeekState {
    double buzzMax = 0; // highest popularity so far
    double level = 1;   // difficulty: 1, 0.6, 0.25 or 0.1
    int sex = 1;
    double popularity = 0;
    int64_t energy = 0, cash = 0;
    std::string name;
    double prod = 0, lyrics = 0; // a band's best
    int birth = 0;
    int week = 1, year = 0; // being simulated; weeks count from 1 to 48
    double crimeLimit = 0, crimePoints = 0;
    int outWeeks = 0; // left in prison
    int jail = 0;     // 0 free, 1 in prison, 2 dead
    int deathWeek = 0, deathYear = 0;
    int jobId = 0;
    int64_t jobEnergy = 0, jobCash = 0;
    int jobWeeks = 0;
    int64_t subs = 0, twitterFollowers = 0, instagramFollowers = 0;
    int64_t labelId = 0; // 0 without a contract
    int labelWeeks = 0;
    int fameTier = 13; // 1 most famous to 13 none

    int abs() const { return year * 48 + week; }
};

// The week that the save holds: after the calendar step, the one about to be played.
struct StoredWeek {
    int week = 1, year = 0;
    int abs() const { return year * 48 + week; }
};

// Money in whole dollars, added up by the steps. A week without love, band or careers leaves theirs at 0.
struct WeekTotals {
    int64_t albumSales = 0, songViews = 0, viewsTotal = 0;
    int64_t viewsProfit = 0, merchProfit = 0, videoAds = 0;
    int64_t vehicleSpend = 0, houseSpend = 0, merchSpend = 0, lifestyleSpend = 0, loveSpend = 0, bandSpend = 0;
    int64_t criminalIncome = 0, criminalSpend = 0, criminalCrewSpend = 0, criminalRaidSpend = 0;
    int64_t producerIncome = 0, producerSpend = 0, actorIncome = 0, actorSpend = 0;
    int64_t collabIncome = 0, collabSpend = 0;

    // From one step of the streams to the next.
    std::shared_ptr<week::streams::Model> model; // none: the slot has no audience, and the older sales count
    std::shared_ptr<week::platforms::PlatformContext> platforms;
    bool analog = false;
    std::map<int64_t, int64_t> albumUnits; // sold this week, by album
};

namespace week::state {

inline constexpr int NO_FAME_TIER = 13;

WeekState load(db::Connection& db, int who);
StoredWeek stored(db::Connection& db, int who);
int fameTierForStreams(int64_t streams); // of the newest week

} // namespace week::state
} // namespace game
