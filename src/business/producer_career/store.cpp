#include "business/producer_career/store.h"

#include "business/producer_career/inside.h"
#include "business/sidecareer/bill.h"
#include "career/genres.h"
#include "career/purse.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/numbers.h"
#include "core/random.h"

#include <algorithm>
#include <cmath>

namespace game::producer_career {

using functions::dollars;

namespace store {

namespace {

constexpr const char *INACTIVE = "CAREER INACTIVE", *IN_PRISON = "CAREER ACTIVITY PAUSED IN PRISON";

std::vector<Commission> commissions(db::Connection& db, int who, const char* status) {
    struct Row {
        int slot, job;
        int64_t pay;
        std::string artist, genre;
        int weeksLeft;
        double progress;
    };
    std::vector<Commission> found;
    for (Row& row :
         db.rows<Row>("SELECT slot, job_id, pay, artist, genre, weeks_left, progress FROM producer_job WHERE "
                      "who = ? AND status = ? ORDER BY slot",
                      who, status))
        if (const catalog::Job* job = model::job(row.job))
            found.push_back(
                {row.slot, job, row.pay, std::move(row.artist), std::move(row.genre), row.weeksLeft, row.progress});
    return found;
}

// Of the career, then of its owner.
Outcome able(db::Connection& db, int who, const CareerRecord& career) {
    if (!career.running()) return refuse(INACTIVE);
    if (career::record(db, who).jailed()) return refuse(IN_PRISON);
    return done();
}

void dismiss(db::Connection& db, int who, int member) {
    db.exec("UPDATE producer_staff SET status = 'left' WHERE who = ? AND member_id = ?", who, member);
    constexpr int FOR_THE_REST = 6;
    disappoint(db, who, FOR_THE_REST);
}

} // namespace

void tell(db::Connection& db, int who, const std::string& text, week::Weight weight) {
    db.exec("UPDATE producer_career SET last_event = ? WHERE who = ?", text, who);
    week::notify(db, who, text, weight, "producercareer");
}

void addReputation(db::Connection& db, int who, int change) {
    db.exec("UPDATE producer_career SET reputation = MAX(0, MIN(100, reputation + ?)) WHERE who = ?", change, who);
}

void addHeat(db::Connection& db, int who, int change) {
    db.exec("UPDATE producer_career SET heat = MAX(0, MIN(100, heat + ?)) WHERE who = ?", change, who);
}

void disappoint(db::Connection& db, int who, int loyalty) {
    db.exec("UPDATE producer_staff SET loyalty = MAX(0, loyalty - ?) WHERE who = ? AND status = 'ready'", loyalty,
            who);
}

CareerRecord read(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db
        .row<CareerRecord>(
            "SELECT active, xp, productions, missed, debt, heat, activity, career_path, organization, "
            "studio_tier, ending, weeks_active, reputation, last_event, path_change_xp, weeks, job_week FROM "
            "producer_career WHERE who = ?",
            who)
        .value_or(CareerRecord{});
}

std::vector<StaffMember> staff(db::Connection& db, int who, bool all) {
    return db.rows<StaffMember>(
        "SELECT member_id, name, role, skill, loyalty, pay, status FROM producer_staff WHERE who "
        "= ? AND (status = 'ready' OR ?) ORDER BY member_id",
        who, all);
}

std::vector<CatalogEntry> catalog(db::Connection& db, int who) {
    return db.rows<CatalogEntry>("SELECT prod_id, name, artist, genre, type, quality, fee, boost, "
                                 "MIN(weeks_out + ?, ?) FROM producer_catalog WHERE who = ? ORDER BY prod_id",
                                 read(db, who).weeks, FORGOTTEN, who);
}

std::vector<Commission> board(db::Connection& db, int who) { return commissions(db, who, "open"); }
std::vector<Commission> productions(db::Connection& db, int who) { return commissions(db, who, "active"); }

int64_t payout(double level, double amount) {
    return int64_t(
        difficulty::effects::income(level, &difficulty::profiles::DifficultyProfile::incomeScale, amount));
}

// ---- the career

Outcome join(db::Connection& db, int who, std::string_view id) {
    return db::transaction::run(db, [&]() -> Outcome {
        CareerRecord career = read(db, who);
        const catalog::Path& path = model::path(id);
        if (career.active || !career.ending.empty()) return refuse("");
        if (career.xp < path.minXp) return refuse("PATH LOCKED");
        db.exec("UPDATE producer_career SET active = 1, career_path = ? WHERE who = ?", path.id, who);
        generateJobs(db, who);
        tell(db, who,
             "You are in business as " + sidecareer::oneOf(path.name) +
                 ". The first commissions are on the board.");
        return done();
    });
}

Outcome changePath(db::Connection& db, int who, std::string_view id) {
    return db::transaction::run(db, [&]() -> Outcome {
        CareerRecord career = read(db, who);
        const catalog::Path& path = model::path(id);
        if (Outcome free = able(db, who, career); !free) return free;
        if (Outcome open = sidecareer::changeTo(path, career.path, career.xp, career.pathChangeXp); !open)
            return open;
        db.exec("UPDATE producer_career SET career_path = ?, path_change_xp = xp WHERE who = ?", path.id, who);
        tell(db, who,
             "You switched gears as " + sidecareer::oneOf(path.name) + ". The studio adapts to the new workflow.");
        return done();
    });
}

Outcome leave(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!read(db, who).active) return refuse(INACTIVE);
        db.exec("UPDATE producer_career SET active = 0, activity = 0 WHERE who = ?", who);
        db.exec("DELETE FROM producer_job WHERE who = ?", who);
        db.exec("UPDATE producer_staff SET status = 'left' WHERE who = ?", who);
        tell(db, who,
             "You stepped back from the desk. The pending work was returned and the staff moved on. The catalog "
             "keeps paying.");
        return done();
    });
}

void endCareer(db::Connection& db, int who, const std::string& reason) {
    db::transaction::run(db, [&] {
        db.exec("UPDATE producer_career SET active = 0, activity = 0, ending = ? WHERE who = ?", reason, who);
        db.exec("DELETE FROM producer_job WHERE who = ? AND status = 'open'", who);
        tell(db, who, "Producer career ended: " + reason + ". The catalog keeps paying.");
    });
}

// ---- work

void generateJobs(db::Connection& db, int who) {
    constexpr size_t PLACES = 4;
    CareerRecord career = read(db, who);
    if (!career.running()) return;
    db.exec("DELETE FROM producer_job WHERE who = ? AND status = 'open'", who);
    std::vector<const catalog::Job*> open;
    for (const catalog::Job& job : catalog::JOBS)
        if (career.xp >= job.minXp) open.push_back(&job);

    Random& random = chance();
    int week = career::record(db, who).week;
    for (size_t slot = 1, count = std::min(PLACES, open.size()); slot <= count; slot++) {
        size_t drawn = size_t(random.integer(0, int64_t(open.size()) - 1));
        const catalog::Job& job = *open[drawn];
        open.erase(open.begin() + long(drawn));
        double pay = double(random.integer(job.minPay, job.maxPay));
        if (career.path == "executive") pay = std::floor(pay * 1.15);
        if (career.deal) pay = std::floor(pay * 1.25);
        std::string_view genre = random.pick(genres::LIST), client = random.pick(catalog::CLIENTS);
        // A running production keeps its place on the board.
        db.exec("INSERT OR IGNORE INTO producer_job (who, slot, job_id, pay, artist, genre, week) VALUES (?, ?, ?, "
                "?, ?, ?, ?)",
                who, slot, job.id, int64_t(pay), client, genre, week);
    }
}

int sessionLimit(db::Connection& db, int who) { return 1 + int(staff(db, who).size()); }

Outcome takeJob(db::Connection& db, int who, int slot) {
    return db::transaction::run(db, [&]() -> Outcome {
        CareerRecord career = read(db, who);
        if (!career.running()) return refuse(INACTIVE);
        career::Record me = career::record(db, who);
        if (career.booked) return refuse("YOU ALREADY BOOKED A SESSION THIS WEEK");
        if (me.jailed()) return refuse("THE STUDIO IS CLOSED WHILE YOU ARE AWAY");
        // Also for whoever has left and joined again since then.
        if (career.bookedAbs == me.abs()) return refuse("ONE COMMISSION PER WEEK");
        if (int(productions(db, who).size()) >= sessionLimit(db, who))
            return refuse("FINISH A PRODUCTION FIRST (STAFF LET YOU RUN MORE)");
        std::vector<Commission> open = board(db, who);
        auto found = std::ranges::find(open, slot, &Commission::slot);
        if (found == open.end()) return refuse("COMMISSION EXPIRED");
        const catalog::Job& job = *found->job;
        if (career.xp < job.minXp) return refuse("COMMISSION LOCKED");

        db.exec(
            "UPDATE producer_job SET status = 'active', weeks_left = ?, progress = 0 WHERE who = ? AND slot = ?",
            job.deadline, who, slot);
        db.exec("UPDATE producer_career SET activity = 1, job_week = ? WHERE who = ?", me.abs(), who);
        addHeat(db, who, 4);
        std::string message = "The session is booked: " + std::string(job.name) + " for " + found->artist +
                              ". Due in " + std::to_string(job.deadline) +
                              (job.deadline == 1 ? " week." : " weeks.");
        tell(db, who, message);
        return done(message);
    });
}

// ---- people and studio

Outcome recruit(db::Connection& db, int who, int id) {
    return db::transaction::run(db, [&]() -> Outcome {
        CareerRecord career = read(db, who);
        if (Outcome free = able(db, who, career); !free) return free;
        auto member = std::ranges::find(catalog::STAFF, id, &catalog::Member::id);
        if (member == catalog::STAFF.end()) return refuse("STAFF MEMBER UNAVAILABLE");
        std::vector<StaffMember> ready = staff(db, who);
        if (std::ranges::find(ready, id, &StaffMember::id) != ready.end()) return refuse("ALREADY ON THE ROSTER");
        if (int(ready.size()) >= model::staffCapacity(career.xp, career.path))
            return refuse("STAFF CAPACITY REACHED");
        if (Outcome paid = purse::pay(db, who, {.cash = signOn(member->pay)}); !paid) return paid;
        db.exec("INSERT OR REPLACE INTO producer_staff (who, member_id, name, role, skill, loyalty, pay, status) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, 'ready')",
                who, id, member->name, member->role, member->skill, member->loyalty, member->pay);
        tell(db, who,
             std::string(member->name) + " joined the studio (" + std::string(member->role) +
                 "). Weekly wage: " + dollars(member->pay) + ".");
        return done();
    });
}

Outcome fire(db::Connection& db, int who, int id) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!read(db, who).running()) return refuse(INACTIVE);
        std::vector<StaffMember> ready = staff(db, who);
        auto member = std::ranges::find(ready, id, &StaffMember::id);
        if (member == ready.end()) return refuse("STAFF MEMBER UNAVAILABLE");
        dismiss(db, who, id);
        tell(db, who, member->name + " left the studio. The rest of the staff heard about it.");
        return done();
    });
}

Outcome buyGear(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        CareerRecord career = read(db, who);
        if (!career.running()) return refuse(INACTIVE);
        if (career.studioTier + 1 >= int(catalog::GEAR.size())) return refuse("TOP TIER OWNED");
        const catalog::Gear& next = model::gear(career.studioTier + 1);
        if (Outcome paid = purse::pay(db, who, {.cash = next.cost}); !paid) return paid;
        db.exec("UPDATE producer_career SET studio_tier = studio_tier + 1 WHERE who = ?", who);
        tell(db, who,
             "The studio is now a " + std::string(next.name) + ". Your productions carry a little more polish.");
        return done();
    });
}

Outcome claimDeal(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        CareerRecord career = read(db, who);
        if (Outcome free = able(db, who, career); !free) return free;
        if (career.deal) return refuse("DEAL ALREADY SIGNED");
        if (career.xp < catalog::SUPER_PRODUCER) return refuse("REQUIRES SUPER PRODUCER RANK");
        if (Outcome paid = purse::pay(db, who, {.cash = catalog::DEAL_COST}); !paid) return paid;
        db.exec("UPDATE producer_career SET organization = 1 WHERE who = ?", who);
        tell(db, who,
             "You signed the publishing deal. Fees and royalties grow, and the paperwork costs a line every week.");
        return done();
    });
}

Outcome publicist(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        CareerRecord career = read(db, who);
        career::Record me = career::record(db, who);
        if (!career.active) return refuse(INACTIVE);
        if (me.jailed()) return refuse("PAUSED IN PRISON");
        if (career.heat <= 0) return refuse("NO PRESSURE TO SOFTEN");
        int64_t cost = model::publicistCost(sidecareer::weeklyBill(double(me.cash)));
        if (Outcome paid = purse::pay(db, who, {.cash = cost}); !paid) return paid;
        addHeat(db, who, -20);
        return done();
    });
}

// ---- decisions

const catalog::Event* currentEvent(db::Connection& db, int who) {
    int id = db.value<int>("SELECT event_id FROM producer_event WHERE who = ?", who);
    return id >= 1 && id <= int(catalog::EVENTS.size()) ? &catalog::EVENTS[size_t(id - 1)] : nullptr;
}

void generateEvent(db::Connection& db, int who, int week) {
    if (!read(db, who).running() || week % 3 != 0 || currentEvent(db, who)) return;
    std::vector<int> open;
    if (db.value<bool>("SELECT EXISTS (SELECT 1 FROM producer_catalog WHERE who = ?)", who))
        open = {1, 2, 3}; // all about the newest production
    if (!staff(db, who).empty()) open.push_back(4);
    if (!open.empty())
        db.exec("INSERT OR REPLACE INTO producer_event (who, event_id, week) VALUES (?, ?, ?)", who,
                chance().pick(open), week);
}

int64_t outright(double level, double quality) { return payout(level, std::floor(60'000 * (2 + quality))); }

namespace {

// What comes of an answer, told to the player; or why it can't be given.
Outcome outcome(db::Connection& db, int who, std::string_view choice) {
    Random& random = chance();
    auto newest = db.row<int, double, int64_t>(
        "SELECT prod_id, quality, fee FROM producer_catalog WHERE who = ? ORDER BY prod_id DESC LIMIT 1", who);
    auto pull = [&] {
        if (newest)
            db.exec("DELETE FROM producer_catalog WHERE who = ? AND prod_id = ?", who, std::get<0>(*newest));
    };
    if (choice == "clear") {
        if (Outcome paid = purse::pay(db, who, {.cash = catalog::EVENTS[0].choices[0].cost}); !paid) return paid;
        addReputation(db, who, 2);
        return done("The sample is cleared. The paperwork is clean and the reps trust you a little more.");
    }
    if (choice == "ship") {
        if (random.integer(1, 100) > 40) {
            addReputation(db, who, 1);
            return done("You shipped it. Nobody complained this time.");
        }
        pull();
        addReputation(db, who, -6);
        addHeat(db, who, 8);
        return done("The owners noticed. The production was pulled and the word got around.");
    }
    if (choice == "refund") {
        int64_t cash = std::max<int64_t>(0, career::record(db, who).cash);
        if (newest) purse::owe(db, who, std::min(std::get<2>(*newest), cash));
        pull();
        addReputation(db, who, 3);
        return done("You ate the loss and returned the fee. The artist tells everyone you kept your word.");
    }
    if (choice == "hold") {
        if (random.integer(1, 100) > 50) {
            addReputation(db, who, 1);
            return done("You held your ground and the artist backed down.");
        }
        addReputation(db, who, -5);
        addHeat(db, who, 5);
        return done("The artist tells the press the session went wrong.");
    }
    if (choice == "sell" || choice == "retain") {
        if (!newest) return refuse("NOTHING TO OFFER");
        if (choice == "retain") {
            db.exec("UPDATE producer_catalog SET boost = 1 WHERE who = ? AND prod_id = ?", who,
                    std::get<0>(*newest));
            addReputation(db, who, 2);
            return done("You kept the publishing. The royalties on the newest production double.");
        }
        int64_t price = outright(career::record(db, who).level, std::get<1>(*newest));
        purse::earn(db, who, price);
        pull();
        return done("The label paid " + dollars(price) +
                    " for the production outright. The royalties are theirs now.");
    }
    std::vector<StaffMember> ready = staff(db, who);
    if (ready.empty()) return refuse("NO STAFF ON THE ROSTER");
    auto angry = std::ranges::min_element(ready, {}, &StaffMember::loyalty);
    if (choice == "replace") {
        dismiss(db, who, angry->id);
        return done(angry->name + " left the studio. The remaining staff remember how it ended.");
    }
    if (Outcome paid = purse::pay(db, who, {.cash = catalog::RECONCILE_COST}); !paid) return paid;
    db.exec("UPDATE producer_staff SET loyalty = MIN(100, loyalty + 12) WHERE who = ? AND member_id = ?", who,
            angry->id);
    return done("You sat with " + angry->name + " and talked it through. The sessions feel like a band again.");
}

} // namespace

Outcome resolveEvent(db::Connection& db, int who, std::string_view choice) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (Outcome free = able(db, who, read(db, who)); !free) return free;
        const catalog::Event* event = currentEvent(db, who);
        if (!event) return refuse("NO DECISION WAITING");
        if (std::ranges::find(event->choices, choice, &catalog::Choice::id) == event->choices.end())
            return refuse("CHOICE UNAVAILABLE");
        Outcome result = outcome(db, who, choice);
        if (!result) return result;
        db.exec("DELETE FROM producer_event WHERE who = ?", who);
        tell(db, who, result.message);
        return result;
    });
}

} // namespace store
} // namespace game::producer_career
