// Who runs a label beside the music: signs what A&R finds, bids now and then, and leaves the releases to the team.
#pragma once

#include "business/labelco/empire.h"
#include "career/purse.h"
#include "core/db/connection.h"

namespace game::own_label {

namespace empire = labelco::empire;

inline void begin(db::Connection& db, int who) {
    using labelco::staff::Dept;
    constexpr int64_t FUND = 10'000'000;
    double popularity = db.value<double>("SELECT popularity FROM data WHERE who = ?", who);
    db.exec("UPDATE data SET popularity = 50 WHERE who = ?", who);
    purse::earn(db, who, FUND);
    labelco::store::found(db, who, 0, "Pop");
    db.exec("UPDATE data SET popularity = ? WHERE who = ?", popularity, who);
    for (Dept dept : {Dept::AR, Dept::LEGAL, Dept::LEGAL, Dept::FINANCE}) empire::hire(db, who, dept);
    empire::foundImprint(db, who, "Back Room Rock", "Rock");
}

inline void act(db::Connection& db, int who) {
    constexpr size_t ENOUGH = 12;
    auto artists = empire::roster(db, who);
    for (const empire::RosterRow& artist : artists) {
        if (artist.plan.empty() || artist.plan == "rest") empire::setPlan(db, who, artist.artist, "camp");
        if (artist.mode != empire::Mode::AUTOPILOT) empire::setAutopilot(db, who, artist.artist, true);
    }
    if (artists.size() >= ENOUGH) return;
    auto talents = empire::prospects(db, who);
    if (!talents.empty()) empire::signProspect(db, who, talents[0].id);
    auto free = labelco::store::candidates(db, who);
    if (!free.empty() &&
        free.back().ask.advance * 10 < db.value<int64_t>("SELECT cash FROM data WHERE who = ?", who))
        labelco::store::offer(db, who, free.back().artist, "star");
}

} // namespace game::own_label
