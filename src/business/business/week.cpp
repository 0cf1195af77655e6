// What the business costs in a week and offers: taxes, salaries, interest, and licences for songs that are heard.
#include "business/business/schema.h"
#include "business/business/store.h"
#include "business/business/sync.h"
#include "business/solvency/model.h"
#include "business/stocks/store.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "core/in_order.h"
#include "core/numbers.h"
#include "core/random.h"
#include "music/listeners/history.h"
#include "music/songs/record.h"

#include <algorithm>
#include <cmath>

namespace game::business {

using functions::dollars;

namespace {

using difficulty::profiles::DifficultyProfile;

void wealthTax(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    int64_t tax = store::wealthTax(db, who);
    if (tax <= 0) return;
    totals.spend("WEALTH TAX", tax);
    if (state.week % 4 == 0) week::notify(db, who, "WEALTH TAX: " + dollars(tax), week::Weight::RECEIPT, "bank");
}

void lend(db::Connection& db, int who, const DifficultyProfile& profile) {
    auto balance = db.row<double>("SELECT balance FROM loan WHERE who = ?", who);
    int64_t interest = balance ? solvency::model::weeklyInterest(*balance, profile.upkeep) : 0;
    if (interest <= 0) return;
    db.exec("UPDATE loan SET balance = balance + ? WHERE who = ?", interest, who);
    week::ledger::owe(db, who, interest);
}

// Now and then somebody wants a song that is heard, and not only in its first weeks.
void offerLicence(db::Connection& db, int who, const WeekState& state, const DifficultyProfile& profile) {
    db.exec("UPDATE offer SET weeksLeft = weeksLeft - 1 WHERE who = ?", who);
    db.exec("DELETE FROM offer WHERE who = ? AND weeksLeft <= 0", who);
    if (!db.has("stream_past")) return;

    struct Song {
        int64_t id, streams;
    };
    std::vector<Song> songs;
    listeners::history::Week heard = listeners::history::week(db, who, state.abs());
    auto all = game::songs::all(db, who);
    auto wanted = db.rows<int64_t>("SELECT song FROM offer WHERE who = ?", who);
    InOrder streamed(heard, &listeners::history::Streams::item);
    for (const game::songs::Song& song : *all) {
        auto week = song.out() ? streamed.find(song.id) : nullptr;
        int age = song.year && song.week ? state.abs() - time::calendar::absWeek(*song.year, *song.week) : 0;
        if (week && sync::eligible(age, week->count) && std::ranges::find(wanted, song.id) == wanted.end())
            songs.push_back({song.id, week->count});
    }

    Random& random = chance();
    if (random.fraction() >= sync::chance(songs.size())) return;
    const Song& song = songs[std::min(songs.size() - 1, size_t(random.fraction() * double(songs.size())))];
    auto peak =
        db.value<int64_t>("SELECT peak FROM song_state WHERE who = ? AND kind = 'song' AND id = ?", who, song.id);
    size_t kind = std::min<size_t>(3, size_t(random.fraction() * 4));
    int64_t plays = std::min(std::max(peak, song.streams), sync::MOST_PLAYS);
    int64_t fee = sync::offer(random, sync::KINDS[kind], double(plays), profile.pay);
    db.exec("INSERT INTO offer (who, id, kind, song, pay, weeksLeft, year, week) "
            "VALUES (?, NULL, ?, ?, ?, ?, ?, ?)",
            who, kind + 1, song.id, fee, sync::WEEKS_OPEN, state.year, state.week);
}

// When it comes, and at the end of a month again: its weeks have passed unseen. HOME counts the offers that wait.
void tellLicences(db::Connection& db, int who) {
    for (const store::SyncOffer& offer : store::offers(db, who))
        if (offer.weeksLeft == sync::WEEKS_OPEN || week::ledger::carried(db, who))
            week::notify(db, who,
                         "OFFER: " + std::string(offer.name()) + " WANTS " + offer.title + " - " +
                             dollars(offer.mine), // without the label's part
                         week::Weight::RECEIPT, "offers");
}

void closeYear(db::Connection& db, int who, const WeekState& state, WeekTotals& totals,
               const DifficultyProfile& profile) {
    auto due = store::incomeTax(db, who, state.year);
    if (!due) return;
    if (due->tax > 0) {
        constexpr int HEAVY = 10; // a part of the cash that nobody wants to find out about later
        bool heavy = due->tax >= career::record(db, who).cash / HEAVY;
        totals.spend("INCOME TAX", due->tax);
        week::notify(db, who, "TAX: " + dollars(due->tax) + " ON A PROFIT OF " + dollars(due->profit),
                     heavy ? week::Weight::DANGER : week::Weight::NEWS, "bank");
    }
    db.exec("INSERT INTO tax_log (who, year, cashEnd, profit, tax, invested) "
            "VALUES (?, ?, ?, ?, ?, ?)",
            who, state.year, career::record(db, who).cash, due->profit, due->tax,
            stocks::store::invested(db, who).all());
    db.exec("UPDATE loan SET borrowedYear = 0, repaidYear = 0 WHERE who = ?", who);

    int64_t limit = solvency::model::loanLimit(week::state::NO_FAME_TIER - state.fameTier, profile.pay);
    auto owed = db.value<double>("SELECT balance FROM loan WHERE who = ?", who);
    if (owed <= 2 * double(limit)) return;
    auto fine = int64_t(std::floor(owed * 0.05));
    totals.spend("BANK FINE", fine);
    week::notify(db, who, "BANK FINE: " + dollars(fine) + " - YOUR DEBT IS TOO HIGH", week::Weight::DANGER, "bank");
}

void update(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    const DifficultyProfile& profile = difficulty::profiles::get(state.level);
    wealthTax(db, who, state, totals);
    totals.spend("STAFF", store::salaries(db, who, week::state::NO_FAME_TIER - state.fameTier));
    lend(db, who, profile);
    offerLicence(db, who, state, profile);
    tellLicences(db, who);
    if (state.week == time::calendar::WEEKS_IN_YEAR) closeYear(db, who, state, totals, profile);
}

const week::pipeline::Part part("week.business.update", update);

} // namespace
} // namespace game::business
