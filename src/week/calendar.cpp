// The turn of the week: the date, the label contract, requests and premieres, and the way out of prison.
#include "core/time/calendar.h"

#include "business/contracts/store.h"
#include "business/labels/strings.h"
#include "career/boot.h"
#include "career/offer.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "core/numbers.h"
#include "core/random.h"
#include "core/releases.h"
#include "core/time/store.h"
#include "justice/prison/schema.h"
#include "justice/prison/store.h"
#include "justice/prison/weekly.h"
#include "music/era/store.h"
#include "music/requests/model.h"
#include "music/songs/record.h"
#include "week/home/strings.h"

#include <algorithm>
#include <set>

namespace game::week::calendar {

constexpr int LAST_WEEKS = 17; // of a contract, in which each week says how many are left

struct Quotas {
    int lp = 0, ep = 0, singles = 0;
};

// Pays the fine for what the label was promised and didn't get.
static void endContract(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    auto count = [&](const char* what) { return db.value<int>(what, who, state.labelId); };
    Quotas released{count("SELECT COUNT(*) FROM albums WHERE who = ? AND label = ? AND type = 2"),
                    count("SELECT COUNT(*) FROM albums WHERE who = ? AND label = ? AND type = 1"),
                    count("SELECT COUNT(*) FROM songs WHERE who = ? AND label = ? AND album = 1")};
    Quotas promised =
        db.row<Quotas>("SELECT lp, ep, singles FROM labels WHERE id = ?", state.labelId).value_or(Quotas{});
    if (promised.lp <= released.lp && promised.ep <= released.ep && promised.singles <= released.singles)
        notify(db, who, labels::strings::labelcontract::FULFILLED, Weight::TRIUMPH, "labels");
    else {
        notify(db, who, home::strings::CONTRACT_ENDED, Weight::NEWS, "labels");
        double agreed = db.value<double>("SELECT fine FROM labels WHERE id = ?", state.labelId);
        if (int64_t fine = int64_t(difficulty::effects::fines(state.level, agreed)); fine > 0) {
            notify(db, who, home::strings::CONTRACT_FINE(functions::short_yt(double(fine))), Weight::DANGER,
                   "labels");
            totals.spend("LABEL FINE", fine);
        }
    }
    contracts::store::end(db, who);
}

static void advanceWeek(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (state.week == time::calendar::WEEKS_IN_YEAR)
        db.exec("UPDATE data SET year = year + 1, week = 1 WHERE who = ?", who);
    else
        db.exec("UPDATE data SET week = week + 1 WHERE who = ?", who);

    if (state.labelId == 0) {
        if (chance().integer(1, 2) == 2)
            db.exec("DELETE FROM contracts WHERE who = ?", who); // offers are withdrawn
    } else if (state.labelWeeks == 1) {
        endContract(db, who, state, totals);
    } else if (state.labelWeeks <= LAST_WEEKS) {
        notify(db, who, home::strings::CONTRACT_WEEKS_LEFT(state.labelWeeks - 1), Weight::ROUTINE, "labelcontract");
    }
    db.exec("UPDATE labels SET weeks = weeks - 1 WHERE who = ? AND now = 1", who);
}

struct Contact {
    int64_t id;
    std::string name;
    int minBuzz;
    double price;
};

// Those who like the player. In the early years nobody of the address book may have begun: then newcomers ask, who
// hardly know the player yet, and whoever is still to come only where they don't.
static std::vector<std::vector<Contact>> likelyToAsk(db::Connection& db, int who) {
    constexpr int LIKES = 45;
    int year = state::stored(db, who).year; // a new one may have begun, and some have left the stage with the old
    std::set<int64_t> inactive = era::store::inactiveContacts(db, who, year),
                      left = era::store::leftContacts(db, who, year);
    auto contacts = [&](double above, bool active) {
        auto all = db.rows<Contact>(
            "SELECT id, name, minBuzz, price FROM rappers WHERE who = ? AND relationship > ? ORDER BY id", who,
            above);
        std::erase_if(all, [&](const Contact& artist) {
            return left.contains(artist.id) || inactive.contains(artist.id) == active;
        });
        return all;
    };
    if (auto friends = contacts(LIKES, true); !friends.empty()) return {friends};
    return {contacts(0, true), contacts(LIKES, false)};
}

// The name of who does.
static std::optional<std::string> asks(db::Connection& db, int who, const WeekState& state,
                                       const std::vector<Contact>& contacts) {
    if (contacts.empty()) return {};
    const Contact& artist = chance().pick(contacts);
    bool asked = db.value<bool>("SELECT COUNT(*) FROM requests WHERE who = ? AND name = ?", who, artist.name);
    if (asked || state.fameTier > artist.minBuzz + 1) return {};
    double pays = requests::model::canPay(
        artist.price, chance().integer(requests::model::LEAST_OFFER, requests::model::BEST_OFFER));
    db.exec("INSERT INTO requests (who, name, weeks, canPay) VALUES (?, ?, 1, ?)", who, artist.name, pays);
    return artist.name;
}

static void requestsAndReleases(db::Connection& db, int who, const WeekState& state) {
    constexpr int LAST_WEEK = 4; // of a request
    db.exec("DELETE FROM requests WHERE who = ? AND weeks = ?", who, LAST_WEEK);
    db.exec("UPDATE requests SET weeks = weeks + 1 WHERE who = ?", who);
    if (state.free() && state.fameTier != state::NO_FAME_TIER) {
        std::vector<std::vector<Contact>> groups = likelyToAsk(db, who);
        std::vector<std::string> names;
        for (int draw = 0; draw < 2; draw++)
            for (const std::vector<Contact>& contacts : groups)
                if (auto name = asks(db, who, state, contacts)) {
                    names.push_back(*name);
                    break;
                }
        if (names.size() == 1)
            notify(db, who, home::strings::FEAT_REQUEST_FROM(names[0]), Weight::ROUTINE, "requests");
        if (names.size() == 2)
            notify(db, who, home::strings::FEAT_REQUESTS_FROM(names[0], names[1]), Weight::ROUTINE, "requests");
    }

    // Verses on others' songs that aren't out yet.
    auto verses = db.rows<std::string, int>(
        "SELECT title, released FROM songs WHERE who = ? AND released > ? ORDER BY released, id", who,
        releases::VERSE);
    std::string coming;
    for (const auto& [title, released] : verses) {
        const int weeks = released - releases::VERSE - 1; // after this one
        if (weeks == 0)
            notify(db, who, home::strings::PREMIERE(title));
        else
            coming += (coming.empty() ? "" : ", ") + title + " (" + std::to_string(weeks) + ")";
    }
    if (!coming.empty()) notify(db, who, home::strings::PREMIERES(coming));
    if (!verses.empty()) songs::countDown(db, who);
    db.exec("UPDATE rappers SET songs = 1 WHERE who = ? AND songs IS NOT 1", who);
}

// True when the character walks free.
static bool prisonWeek(db::Connection& db, int who, const WeekState& state) {
    if (prison::schema::enabled && prison::store::life(db, who)) return false;
    if (state.out > 1) {
        db.exec("UPDATE data SET out = out - 1 WHERE who = ?", who);
        return false;
    }
    db.exec("UPDATE data SET jail = 0, out = 0, crimeLimit = 0 WHERE who = ?", who);
    career::scalePopularity(db, who, 1.1);
    notify(db, who, home::strings::FREE_AGAIN, Weight::TRIUMPH);
    db.exec("DELETE FROM ava_actions WHERE who = ? AND type = ?", who, career::offer::BAIL);
    prison::weekly::released(db, who);
    return true;
}

static void endOfWeek(db::Connection& db, int who, const WeekState& state) {
    bool released = state.jailed() && prisonWeek(db, who, state);
    if (!released) prison::weekly::update(db, who);
    db.exec("UPDATE tours SET weeksLeft = weeksLeft - 1 WHERE who = ? AND finished = 1 AND weeksLeft > 0", who);
    db.exec("UPDATE data SET popularity = 100 WHERE who = ? AND popularity > 100", who);
}

static const pipeline::Part turn("week.calendar.advanceWeek", advanceWeek);
static const pipeline::Part requests("week.calendar.requestsAndReleases", requestsAndReleases);
static const pipeline::Part end("week.calendar.endOfWeek", endOfWeek);
static const career::boot::Schema clock("time", time::schema::ensure);

} // namespace game::week::calendar
