// The producer's week: new commissions, royalties, work on what is booked, bills and wages.
#include "business/producer_career/inside.h"
#include "business/sidecareer/bill.h"
#include "career/chapters.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "career/week/waiting.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/random.h"

#include <algorithm>
#include <cmath>

namespace game::producer_career {

namespace {

using namespace store;
constexpr const char *INCOME = "PRODUCER", *COSTS = "PRODUCER STUDIO";

void payRoyalties(db::Connection& db, int who, const CareerRecord& career, WeekTotals& totals) {
    double level = career::record(db, who).level;
    int64_t sum = 0;
    for (auto [quality, boost, out] :
         db.rows<double, bool, int>("SELECT quality, boost, weeks_out FROM producer_catalog WHERE who = ? AND "
                                    "released = 1 AND weeks_out < ?",
                                    who, FORGOTTEN - career.weeks)) {
        CatalogEntry entry{.quality = quality, .boost = boost, .weeksOut = out + career.weeks};
        sum += payout(level, double(model::royalty(entry, career)));
    }
    db.exec("UPDATE producer_career SET weeks = weeks + 1, weeks_active = weeks_active + ? WHERE who = ?",
            career.running(), who);
    totals.earn(INCOME, sum);
}

void deliver(db::Connection& db, int who, const Commission& work, double quality, const std::string& rank,
             WeekTotals& totals) {
    const catalog::Job& job = *work.job;
    model::Satisfaction verdict = model::satisfaction(job, quality, read(db, who).productions);
    int64_t fee = payout(career::record(db, who).level, std::floor(double(work.pay) * verdict.fee));
    totals.earn(INCOME, fee);
    if (verdict.fee == 1) career::addPopularity(db, who, 0.05 * job.difficulty);
    db.exec("UPDATE producer_career SET xp = xp + ?, productions = productions + 1 WHERE who = ?", job.xp, who);
    addReputation(db, who, verdict.reputation);
    db.exec("INSERT INTO producer_catalog (who, prod_id, name, artist, genre, type, quality, fee, released, "
            "boost, weeks_out) "
            "SELECT ?1, 1 + COALESCE(MAX(prod_id), 0), ?2, ?3, ?4, ?5, ?6, ?7, 1, 0, "
            "-?8 FROM producer_catalog WHERE who = ?1",
            who, job.name, work.artist, work.genre, job.type, decimals(quality, 2), fee, read(db, who).weeks);
    std::string text = "Delivered: " + std::string(job.name) + " for " + work.artist + ". Paid $" +
                       functions::comma(fee) + ". " + std::string(verdict.message);
    std::string now = model::rank(read(db, who).xp).name;
    if (now != rank) text += " Promotion unlocked: " + now + ".";
    tell(db, who, text);
}

void work(db::Connection& db, int who, const CareerRecord& career, WeekTotals& totals) {
    double prod = career::record(db, who).prod;
    std::vector<StaffMember> ready = staff(db, who);
    std::string rank = model::rank(career.xp).name;
    for (const Commission& production : productions(db, who)) {
        const catalog::Job& job = *production.job;
        double progress = production.progress + model::jobSpeed(job, prod, ready, career.studioTier, career.path);
        int left = production.weeksLeft - 1;
        bool done = progress >= model::jobWork(job);
        if (done || left <= 0)
            db.exec("DELETE FROM producer_job WHERE who = ? AND slot = ?", who, production.slot);
        else
            db.exec("UPDATE producer_job SET progress = ?, weeks_left = ? WHERE who = ? AND slot = ?",
                    int64_t(std::floor(progress)), left, who, production.slot);
        if (done) {
            double quality =
                model::jobQuality(job, prod, ready, career.studioTier, career.path, chance().fraction());
            deliver(db, who, production, quality, rank, totals);
        } else if (left <= 0) {
            db.exec("UPDATE producer_career SET missed = missed + 1 WHERE who = ?", who);
            addReputation(db, who, -4);
            addHeat(db, who, 6);
            tell(db, who,
                 "The deadline passed on " + std::string(job.name) + ". The client walked away without paying.",
                 week::Weight::NEWS);
        }
    }
}

void payBill(db::Connection& db, int who, WeekTotals& totals) {
    CareerRecord career = read(db, who);
    int64_t cash = career::record(db, who).cash;
    auto bill = int64_t(std::floor(double(sidecareer::weeklyBill(double(cash))) * sidecareer::share(db, who)));
    sidecareer::SettleResult settled = sidecareer::settleCash(cash, career.debt, bill);
    // With the booking settled, the next week is free for another one, also a year from now.
    db.exec("UPDATE producer_career SET debt = ?, heat = ?, activity = 0, job_week = -1 WHERE who = ?",
            settled.debt, sidecareer::nextHeat(career.heat, career.booked, settled.unpaid > 0), who);
    totals.spend(COSTS, settled.debtPaid + settled.billPaid);
}

void payCosts(db::Connection& db, int who, WeekTotals& totals) {
    CareerRecord career = read(db, who);
    int64_t due = model::payroll(staff(db, who), career.path) + model::weeklyUpkeep(career);
    int64_t paid = std::min(due, std::max<int64_t>(0, career::record(db, who).cash));
    totals.spend(COSTS, paid);
    if (paid == due) return;
    db.exec("UPDATE producer_career SET debt = debt + ? WHERE who = ?", due - paid, who);
    addHeat(db, who, 10);
    disappoint(db, who, 8);
    for (const StaffMember& member : staff(db, who)) {
        if (member.loyalty > 0) continue;
        db.exec("UPDATE producer_staff SET status = 'left' WHERE who = ? AND member_id = ?", who, member.id);
        tell(db, who, member.name + " left the studio: the wages didn't come.", week::Weight::NEWS);
    }
}

void settle(db::Connection& db, int who, const WeekState&, WeekTotals& totals) {
    if (!schema::enabled) return;
    CareerRecord career = read(db, who);
    bool owns = db.value<bool>("SELECT EXISTS (SELECT 1 FROM producer_catalog WHERE who = ?)", who);
    if (!career.running() && !owns) return;
    payRoyalties(db, who, career, totals);
    if (!career.running() || career::record(db, who).jailed()) {
        db.exec("UPDATE producer_career SET heat = ? WHERE who = ?",
                sidecareer::nextHeat(career.heat, false, false), who);
        return;
    }
    work(db, who, career, totals);
    payBill(db, who, totals);
    payCosts(db, who, totals);
}

void generate(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled || state.jailed()) return;
    generateJobs(db, who);
    generateEvent(db, who, state.week);
}

const week::pipeline::Part parts[] = {{"producer_career.store.generate", generate},
                                      {"producer_career.weekly.settle", settle}};

const week::Waiting waiting([](db::Connection& db, int who) -> std::vector<week::Decision> {
    CareerRecord career = read(db, who);
    if (!career.running() || !career::record(db, who).free()) return {};
    std::vector<week::Decision> lines;
    if (career.debt > 0 && productions(db, who).empty()) // it takes all that comes in
        lines.push_back({i18n::tr("Your studio can't pay its bills - find work or leave it"), "producercareer",
                         week::Decision::DANGER});
    if (currentEvent(db, who)) lines.push_back({i18n::tr("Your productions need a decision"), "producerevent"});
    return lines;
});

const career::Chapters chapters([](db::Connection& db, int who, int) -> std::vector<career::Chapter> {
    if (!schema::enabled) return {};
    constexpr int YEAR = time::calendar::WEEKS_IN_YEAR; // the one that has just ended
    auto made = db.rows<std::string>("SELECT artist FROM producer_catalog WHERE who = ? AND weeks_out + ? < ? "
                                     "ORDER BY quality DESC, prod_id",
                                     who, read(db, who).weeks, YEAR);
    if (made.empty()) return {};
    return {
        {"producer", "PRODUCING",
         i18n::format("# {production was|productions were} delivered, the best one to #.", made.size(), made[0])}};
});

} // namespace
} // namespace game::producer_career
