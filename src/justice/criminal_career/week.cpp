// The criminal's week: a new board, what the district brings, old debts, bills and wages, and perhaps the police.
#include "business/sidecareer/bill.h"
#include "career/chapters.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "career/week/waiting.h"
#include "core/i18n/i18n.h"
#include "core/random.h"
#include "justice/criminal_career/inside.h"
#include "justice/criminal_career/schema.h"
#include "justice/prison/convict.h"
#include "justice/prison/sentence.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace game::criminal_career {

namespace {

using namespace store;

int64_t cashOf(db::Connection& db, int who) { return std::max<int64_t>(0, career::record(db, who).cash); }

void earn(db::Connection& db, int who, const CriminalCareerRecord& career, WeekTotals& totals) {
    db.exec("UPDATE criminal_career SET weeks_active = weeks_active + 1 WHERE who = ?", who);
    if (!career.territory) return;
    totals.earn("CRIMINAL TERRITORY", catalog::DISTRICT_INCOME);
    change(db, who, {.heat = catalog::DISTRICT_HEAT});
}

// Old debts and the week's bill. In prison nothing is paid, and the police think of others.
void payBill(db::Connection& db, int who, bool jailed, WeekTotals& totals) {
    CriminalCareerRecord career = read(db, who);
    int64_t cash = jailed ? 0 : career::record(db, who).cash, bill = 0;
    if (career.running() && !jailed)
        bill = int64_t(std::floor(double(sidecareer::weeklyBill(double(cash))) * sidecareer::share(db, who)));
    sidecareer::SettleResult settled = sidecareer::settleCash(cash, career.debt, bill);
    db.exec("UPDATE criminal_career SET debt = ?, heat = ?, activity = 0 WHERE who = ?", settled.debt,
            sidecareer::nextHeat(career.heat, career.worked && !jailed, settled.unpaid > 0), who);
    totals.spend("CRIMINAL OPERATIONS", settled.debtPaid + settled.billPaid);
}

// The crew first, the district from what is left.
void payCosts(db::Connection& db, int who, WeekTotals& totals) {
    CriminalCareerRecord career = read(db, who);
    int64_t wages = model::payroll(crew(db, who), career.path),
            due = wages + (career.territory ? catalog::DISTRICT_UPKEEP : 0), paid = std::min(due, cashOf(db, who));
    totals.spend("CREW & TERRITORY", paid);
    if (paid == due) return;
    db.exec("UPDATE criminal_career SET debt = debt + ? WHERE who = ?", due - paid, who);
    change(db, who, {.heat = 10});
    if (paid < wages) changeLoyalty(db, who, career.path == "organizer" ? -5 : -8, false);
}

void raid(db::Connection& db, int who, WeekTotals& totals) {
    constexpr int WEEKS = 24, CAPTURES = 75; // times in a hundred
    CriminalCareerRecord career = read(db, who);
    int likely = career.heat >= 100 ? 25 : career.investigations >= 100 ? 18 : 0;
    if (likely == 0 || chance().integer(1, 100) > likely) return;
    int64_t cash = cashOf(db, who);
    if (chance().integer(1, 100) > CAPTURES) {
        totals.spend("POLICE RAID", cash * 3 / 10);
        change(db, who, {.heat = 100, .investigations = -30});
        return week::notify(db, who, "POLICE RAID: You escaped, but lost 30% of your cash. Heat remains critical.",
                            week::Weight::DANGER);
    }
    totals.spend("POLICE RAID", cash / 2);
    int weeks = prison::convict::writeSentence(db, who, WEEKS, prison::sentence::ORGANIZED, false, true);
    db.exec("UPDATE criminal_career SET arrests = arrests + 1, xp = xp + 5 WHERE who = ?", who);
    week::notify(db, who, "POLICE RAID: " + std::to_string(weeks) + " weeks in prison. Half your cash was seized.",
                 week::Weight::DANGER);
}

// The totals at the end of a year, from which the next one counts.
void remember(db::Connection& db, int who, int year) {
    db.exec("INSERT OR REPLACE INTO criminal_year (who, year, crimes, arrests) "
            "SELECT who, ?2, crimes, arrests FROM criminal_career WHERE who = ?1",
            who, year);
}

void settle(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    CriminalCareerRecord career = read(db, who);
    career::Record me = career::record(db, who);
    if (!me.alive() || (!career.active && career.debt == 0 && career.heat == 0)) return;
    bool jailed = me.jailed(), works = career.running() && !jailed;
    if (works) earn(db, who, career, totals);
    payBill(db, who, jailed, totals);
    if (works) { // nobody is raided in a cell, or a long investigation would never let go
        payCosts(db, who, totals);
        raid(db, who, totals);
    }
    remember(db, who, state.year);
}

void generate(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled || !state.free()) return;
    generateJobs(db, who, state.week);
    generateEvent(db, who, state.week);
}

const week::pipeline::Part parts[] = {{"criminal_career.store.generate", generate},
                                      {"criminal_career.weekly.settle", settle}};

const week::Waiting waiting([](db::Connection& db, int who) -> std::vector<week::Decision> {
    constexpr int CLOSE = 80; // of the 100 from which the police come
    CriminalCareerRecord career = read(db, who);
    if (!career.running() || !career::record(db, who).free()) return {};
    std::vector<week::Decision> lines;
    if (std::max(career.heat, career.investigations) >= CLOSE)
        lines.push_back({career.heat >= CLOSE
                             ? i18n::format("Police heat is # - a raid is near", career.heat)
                             : i18n::format("The police know #% - a raid is near", career.investigations),
                         "criminalcareer", week::Decision::DANGER});
    if (career.debt > 0)
        lines.push_back({i18n::tr("Your outfit can't pay its bills - find a job or leave it"), "criminalcareer",
                         week::Decision::DANGER});
    if (const catalog::Event* event = currentEvent(db, who))
        lines.push_back({i18n::tr(std::string(event->name)), "criminaldecision"});
    return lines;
});

const career::Chapters chapters([](db::Connection& db, int who, int year) -> std::vector<career::Chapter> {
    if (!schema::enabled) return {};
    auto until = [&](int end) {
        return db
            .row<std::tuple<int, int>>(
                "SELECT crimes, arrests FROM criminal_year WHERE who = ? AND year <= ? ORDER BY "
                "year DESC LIMIT 1",
                who, end)
            .value_or(std::tuple(0, 0));
    };
    auto [crimes, arrests] = until(year);
    auto [crimesBefore, arrestsBefore] = until(year - 1);
    if (crimes + arrests == crimesBefore + arrestsBefore) return {};
    return {{"crime", "UNDERWORLD",
             i18n::format("Rank: #. # {job|jobs} went well, and # {arrest|arrests} followed.",
                          i18n::tr(model::rank(read(db, who).xp).name), crimes - crimesBefore,
                          arrests - arrestsBefore)}};
});

} // namespace
} // namespace game::criminal_career
