#include "progress/briefing/store.h"

#include "business/business/schema.h"
#include "business/business/store.h"
#include "career/state.h"
#include "core/db/connection.h"
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "progress/liveops/store.h"
#include "saga/schema.h"
#include "world/world/catalog.h"

namespace game::briefing::store {

namespace {

// The newest success in another country, for two weeks.
std::string abroad(db::Connection& db, int who, int now) {
    constexpr int WEEKS = 2;
    if (db.has("world_moment"))
        if (auto moment = db.row<std::string, std::string>("SELECT kind, country FROM world_moment WHERE who = ? "
                                                           "AND kind IN ('entry', 'number1') AND abs >= ? "
                                                           "ORDER BY abs DESC, rowid DESC LIMIT 1",
                                                           who, now - WEEKS))
            return i18n::tr(std::get<0>(*moment) == "number1" ? "#1 in" : "first chart entry in") + " " +
                   world::catalog::within(std::get<1>(*moment));
    if (db.has("world_cert_log"))
        if (auto plaque =
                db.row<std::string, std::string>("SELECT level, country FROM world_cert_log WHERE who = ? "
                                                 "AND abs >= ? ORDER BY abs DESC LIMIT 1",
                                                 who, now - WEEKS))
            return std::get<0>(*plaque) + " " + i18n::tr("in") + " " + world::catalog::within(std::get<1>(*plaque));
    return {};
}

} // namespace

// The goals will have their say when they are there.
rules::BriefingFacts facts(db::Connection& db, int who) {
    constexpr int FRESH_WEEKS = 8; // of a song that isn't released
    StoredWeek now = week::state::stored(db, who);
    auto open = [&](const char* table, const char* condition) {
        return db.has(table)
                   ? db.value<int>(std::string("SELECT COUNT(*) FROM ") + table + " WHERE who = ? AND " + condition,
                                   who)
                   : 0;
    };
    rules::BriefingFacts facts{.week = now.week, .year = now.year, .scandals = open("scandal", "open = 1")};
    facts.bandEvent = open("band_event", "state = 'open'") > 0;
    if (open("tour_offer", "1") > 0)
        facts.tourOffer = db.value<int>("SELECT MIN(weeksLeft) FROM tour_offer WHERE who = ?", who);
    if (business::schema::enabled) {
        business::store::BankState bank = business::store::bank(db, who);
        facts.loanBalance = bank.balance;
        facts.loanLimit = double(bank.limit);
        facts.taxWeek = true;
        facts.syncCount = open("offer", "1");
        if (facts.syncCount > 0)
            facts.syncWeeksLeft = db.value<int>("SELECT MIN(weeksLeft) FROM offer WHERE who = ?", who);
    }
    if (db.has("wellbeing")) facts.stress = db.row<double>("SELECT stress FROM wellbeing WHERE who = ?", who);
    if (db.has("rival"))
        facts.beefHeat = db.value<double>("SELECT MAX(heat) FROM rival WHERE who = ? AND state = 'beef'", who);
    if (auto daily = liveops::store::daily(db, who); daily && daily->state == "open")
        facts.daily = rules::Challenge{daily->text, daily->progress, daily->streak};
    facts.storyOpen = saga::schema::enabled && open("arc", "state = 'open'") > 0;
    facts.world = abroad(db, who, now.abs());
    facts.staleDemos =
        db.value<int>("SELECT COUNT(*) FROM songs WHERE who = ? AND released = 0 AND year * 48 + month < ?", who,
                      now.abs() - FRESH_WEEKS);
    facts.labelWeeks = db.value<int>("SELECT weeks FROM labels WHERE who = ? AND now = 1", who);
    return facts;
}

std::vector<rules::BriefingItem> items(db::Connection& db, int who, size_t most) {
    return rules::items(facts(db, who), most);
}

} // namespace game::briefing::store
