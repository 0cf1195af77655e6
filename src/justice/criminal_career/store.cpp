#include "justice/criminal_career/store.h"

#include "business/sidecareer/bill.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/numbers.h"
#include "core/random.h"
#include "engine/base/utf8.h"
#include "justice/criminal_career/inside.h"
#include "justice/criminal_career/schema.h"
#include "justice/prison/sentence.h"
#include "justice/prison/store.h"

#include <algorithm>

namespace game::criminal_career::store {

namespace {

constexpr const char *INACTIVE = "CAREER INACTIVE", *IN_PRISON = "CAREER ACTIVITY PAUSED IN PRISON";

Outcome able(db::Connection& db, int who, const CriminalCareerRecord& career) {
    if (!career.running()) return refuse(INACTIVE);
    if (!career::record(db, who).free()) return refuse(IN_PRISON);
    return done();
}

std::string promotion(int before, int after) {
    std::string rank = model::rank(after).name;
    return rank == model::rank(before).name ? "" : "Promotion unlocked: " + rank;
}

} // namespace

void tell(db::Connection& db, int who, const std::string& text) {
    db.exec("UPDATE criminal_career SET last_event = ? WHERE who = ?", text, who);
    week::notify(db, who, text);
}

void change(db::Connection& db, int who, const Change& by) {
    db.exec("UPDATE criminal_career SET heat = MAX(0, MIN(100, heat + ?)), investigations = MAX(0, MIN(100, "
            "investigations + ?)), reputation = MAX(0, MIN(100, reputation + ?)) WHERE who = ?",
            by.heat, by.investigations, by.reputation, who);
}

void changeLoyalty(db::Connection& db, int who, int by, bool onlyWorking) {
    db.exec(
        "UPDATE criminal_crew SET loyalty = MAX(0, MIN(100, loyalty + ?)) WHERE who = ? AND status = 'ready' AND "
        "assigned >= ?",
        by, who, onlyWorking);
    if (by >= 0) return;
    for (const CrewMember& member : crew(db, who)) {
        if (!member.ready() || member.loyalty > 0) continue;
        db.exec("UPDATE criminal_crew SET status = 'left', assigned = 0 WHERE who = ? AND member_id = ?", who,
                member.id);
        week::notify(db, who, member.name + " left your crew.", week::Weight::NEWS);
    }
}

CriminalCareerRecord read(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db
        .row<CriminalCareerRecord>("SELECT active, xp, crimes, arrests, hits, debt, heat, activity, career_path, "
                                   "organization, territory, investigations, ending, weeks_active, reputation, "
                                   "last_event, path_change_xp FROM criminal_career WHERE who = ?",
                                   who)
        .value_or(CriminalCareerRecord{});
}

std::vector<CrewMember> crew(db::Connection& db, int who) {
    return db.rows<CrewMember>("SELECT member_id, name, role, skill, loyalty, pay, status, assigned FROM "
                               "criminal_crew WHERE who = ? ORDER BY member_id",
                               who);
}

std::vector<BoardJob> jobs(db::Connection& db, int who) {
    std::vector<BoardJob> board;
    for (auto [slot, id, cash] : db.rows<int, int, int64_t>(
             "SELECT slot, job_id, cash FROM criminal_jobs WHERE who = ? ORDER BY slot", who))
        if (const catalog::Job* job = model::job(id)) board.push_back({slot, job, cash});
    return board;
}

// ---- the career

Outcome join(db::Connection& db, int who, std::string_view id) {
    return db::transaction::run(db, [&]() -> Outcome {
        CriminalCareerRecord career = read(db, who);
        const catalog::Path& path = model::path(id);
        if (career.active || !career.ending.empty()) return refuse("");
        if (career.xp < path.minXp) return refuse("PATH LOCKED");
        db.exec("UPDATE criminal_career SET active = 1, career_path = ? WHERE who = ?", path.id, who);
        generateJobs(db, who, career::record(db, who).week);
        tell(db, who,
             "You joined the " + engine::utf8::lower(path.name) + " path. Your first jobs are on the board.");
        return done();
    });
}

Outcome changePath(db::Connection& db, int who, std::string_view id) {
    return db::transaction::run(db, [&]() -> Outcome {
        CriminalCareerRecord career = read(db, who);
        const catalog::Path& path = model::path(id);
        if (Outcome free = able(db, who, career); !free) return free;
        if (Outcome open = sidecareer::changeTo(path, career.path, career.xp, career.pathChangeXp); !open)
            return open;
        db.exec("UPDATE criminal_career SET career_path = ?, path_change_xp = xp WHERE who = ?", path.id, who);
        tell(db, who,
             "You specialized as " + sidecareer::oneOf(path.name) +
                 ". Your organization has adapted to the new approach.");
        return done();
    });
}

static void closeBoard(db::Connection& db, int who) { db.exec("DELETE FROM criminal_jobs WHERE who = ?", who); }

Outcome leave(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!read(db, who).active) return refuse(INACTIVE);
        db.exec("UPDATE criminal_career SET active = 0 WHERE who = ?", who);
        closeBoard(db, who);
        tell(db, who, "You stepped away from the organization. Outstanding debt remains.");
        return done();
    });
}

void record(db::Connection& db, int who, const std::string& outcome, bool killing) {
    db::transaction::run(db, [&] {
        CriminalCareerRecord career = read(db, who);
        if (!career.running()) return;
        bool success = outcome == "success";
        int xp = !success ? 5 : killing ? 50 : 10;
        db.exec(
            "UPDATE criminal_career SET xp = xp + ?, crimes = crimes + ?, arrests = arrests + ?, hits = hits + ?, "
            "activity = 1 WHERE who = ?",
            xp, success, !success, success && killing, who);
        change(db, who, {.reputation = success ? 3 : 1});
        if (std::string text = promotion(career.xp, career.xp + xp); !text.empty())
            tell(db, who, text + ". New jobs and responsibilities are available.");
    });
}

void endCareer(db::Connection& db, int who, const std::string& reason) {
    if (!schema::enabled) return;
    db::transaction::run(db, [&] {
        db.exec("UPDATE criminal_career SET active = 0, ending = ? WHERE who = ?", reason, who);
        closeBoard(db, who);
        tell(db, who, "Criminal career ended: " + reason + ".");
    });
}

void closeInvestigation(db::Connection& db, int who) {
    if (schema::enabled) db.exec("UPDATE criminal_career SET investigations = 0 WHERE who = ?", who);
}

// ---- people and ground

Outcome recruit(db::Connection& db, int who, int id) {
    return db::transaction::run(db, [&]() -> Outcome {
        CriminalCareerRecord career = read(db, who);
        if (Outcome free = able(db, who, career); !free) return free;
        auto member = std::ranges::find(catalog::CREW, id, &catalog::Member::id);
        if (member == catalog::CREW.end()) return refuse("CREW MEMBER UNAVAILABLE");
        std::vector<CrewMember> all = crew(db, who);
        auto known = std::ranges::find(all, id, &CrewMember::id);
        bool before = known != all.end();
        if (before && known->ready()) return refuse("ALREADY RECRUITED");
        if (before && known->status == "jailed") return refuse("CREW MEMBER IN PRISON");
        if (std::ranges::count_if(all, &CrewMember::ready) >= model::crewCapacity(career.xp, career.path))
            return refuse("CREW CAPACITY REACHED");
        int64_t price = signOn(member->pay);
        if (!purse::pay(db, who, {.cash = price}))
            return refuse("NEED $" + std::to_string(price) + " TO RECRUIT", Outcome::Lack::CASH);
        constexpr int SECOND_CHANCE = 55; // loyalty of who comes back
        db.exec("INSERT OR REPLACE INTO criminal_crew (who, member_id, name, role, skill, loyalty, pay, status, "
                "assigned) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, 'ready', 0)",
                who, id, member->name, member->role, member->skill, before ? SECOND_CHANCE : member->loyalty,
                member->pay);
        tell(db, who,
             std::string(member->name) + " joined your crew. Weekly pay: $" + std::to_string(member->pay) + ".");
        return done();
    });
}

Outcome assignCrew(db::Connection& db, int who, int id) {
    constexpr int MOST = 3;
    return db::transaction::run(db, [&]() -> Outcome {
        if (!career::record(db, who).free()) return refuse(IN_PRISON);
        std::vector<CrewMember> all = crew(db, who);
        auto member = std::ranges::find(all, id, &CrewMember::id);
        if (member == all.end() || !member->ready()) return refuse("CREW MEMBER UNAVAILABLE");
        if (!member->assigned && model::team(all).count >= MOST) return refuse("MAXIMUM JOB CREW ASSIGNED");
        db.exec("UPDATE criminal_crew SET assigned = 1 - assigned WHERE who = ? AND member_id = ?", who, id);
        return done();
    });
}

Outcome claimTerritory(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        CriminalCareerRecord career = read(db, who);
        if (Outcome free = able(db, who, career); !free) return free;
        if (career.xp < catalog::UNDERWORLD_FIGURE) return refuse("REQUIRES UNDERWORLD FIGURE RANK");
        if (career.territory) return refuse("TERRITORY ALREADY CONTROLLED");
        if (!purse::pay(db, who, {.cash = catalog::DISTRICT_COST}))
            return refuse("NEED $500,000", Outcome::Lack::CASH);
        db.exec("UPDATE criminal_career SET organization = 1, territory = 1 WHERE who = ?", who);
        tell(db, who, "You took control of a district. It now earns income and attracts police attention.");
        return done();
    });
}

Outcome bribe(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        CriminalCareerRecord career = read(db, who);
        career::Record me = career::record(db, who);
        if (!career.active) return refuse(INACTIVE);
        if (!me.free()) return refuse("PAUSED IN PRISON");
        if (!career.wanted()) return refuse("NO HEAT TO REMOVE");
        int64_t price = model::bribeCost(sidecareer::weeklyBill(double(me.cash)));
        if (Outcome paid = purse::pay(db, who, {.cash = price}); !paid) return paid;
        change(db, who, {.heat = -20, .investigations = -10});
        return done();
    });
}

// ---- work

void generateJobs(db::Connection& db, int who, int week) {
    constexpr size_t PLACES = 3;
    CriminalCareerRecord career = read(db, who);
    if (!career.running()) return;
    closeBoard(db, who);
    std::vector<const catalog::Job*> open;
    for (const catalog::Job& job : catalog::JOBS)
        if (career.xp >= job.minXp) open.push_back(&job);
    for (size_t slot = 1, count = std::min(PLACES, open.size()); slot <= count; slot++) {
        auto drawn = open.begin() + chance().integer(0, std::ssize(open) - 1);
        const catalog::Job& job = **drawn;
        open.erase(drawn);
        db.exec("INSERT INTO criminal_jobs (who, slot, job_id, cash, week) "
                "VALUES (?, ?, ?, ?, ?)",
                who, slot, job.id, chance().integer(job.minPay, job.maxPay), week);
    }
}

static JobOutcome succeed(db::Connection& db, int who, const CriminalCareerRecord& career, const BoardJob& offer) {
    const catalog::Job& job = *offer.job;
    JobOutcome result{done(), true};
    result.reward = career.path == "hustler" ? offer.cash * 11 / 10 : offer.cash;
    purse::earn(db, who, result.reward);
    db.exec("UPDATE criminal_career SET xp = xp + ?, crimes = crimes + 1 WHERE who = ?", job.xp, who);
    change(db, who, {.investigations = -4, .reputation = 6});
    changeLoyalty(db, who, 5, true);
    std::string reward = functions::comma(result.reward);
    result.message = model::team(crew(db, who)).count > 0
                         ? std::string(job.name) + " succeeded. The crew earned $" + reward + "."
                         : std::string(job.name) + " succeeded. You earned $" + reward + ".";
    if (std::string text = promotion(career.xp, career.xp + job.xp); !text.empty())
        result.message += " " + text + ".";
    return result;
}

static JobOutcome fail(db::Connection& db, int who, const CriminalCareerRecord& career, const catalog::Job& job,
                       int heat) {
    JobOutcome result{inVain("The job failed. No payout; heat and investigation pressure increased.")};
    change(db, who, {.investigations = 12 + heat, .reputation = -3});
    changeLoyalty(db, who, career.path == "organizer" ? -6 : -10, true);
    result.arrested = chance().integer(1, 100) <= model::jobArrestChance(career.heat, job);
    if (!result.arrested) return result;

    prison::store::openCase(db, who, prison::sentence::ORGANIZED, job.risk);
    // Somebody stays behind, too.
    db.exec(
        "UPDATE criminal_crew SET status = 'jailed', assigned = 0 WHERE who = ?1 AND member_id = (SELECT member_id "
        "FROM criminal_crew WHERE who = ?1 AND status = 'ready' AND assigned = 1 ORDER BY loyalty, member_id LIMIT "
        "1)",
        who);
    record(db, who, "arrest", false);
    result.message = "The job failed and the police arrested you. You go before the court.";
    return result;
}

JobOutcome takeJob(db::Connection& db, int who, int slot, catalog::Approach approach) {
    return db::transaction::run(db, [&]() -> JobOutcome {
        CriminalCareerRecord career = read(db, who);
        career::Record me = career::record(db, who);
        if (!career.running()) return {refuse(INACTIVE)};
        if (career.worked) return {refuse("YOU ALREADY TOOK A CRIMINAL ACTION THIS WEEK")};
        if (!me.free()) return {refuse("CAREER ACTIVITY PAUSED")};
        std::vector<BoardJob> board = jobs(db, who);
        auto offer = std::ranges::find(board, slot, &BoardJob::slot);
        if (offer == board.end()) return {refuse("JOB EXPIRED")};
        const catalog::Job& job = *offer->job;
        if (career.xp < job.minXp) return {refuse("JOB LOCKED")};

        int skill = model::team(crew(db, who)).average();
        bool success = chance().integer(1, 100) <= model::jobChance(job, skill, career.heat, career.path, approach);
        int heat = model::jobHeat(job, approach, success);
        db.exec("DELETE FROM criminal_jobs WHERE who = ? AND slot = ?", who, slot);
        db.exec("UPDATE criminal_career SET activity = 1, job_week = ? WHERE who = ?", me.week, who);
        JobOutcome result = success ? succeed(db, who, career, *offer) : fail(db, who, career, job, heat);
        change(db, who, {.heat = heat});
        tell(db, who, result.message);
        return result;
    });
}

// ---- decisions

const catalog::Event* currentEvent(db::Connection& db, int who) {
    int id = db.value<int>("SELECT event_id FROM criminal_event WHERE who = ?", who);
    return id >= 1 && id <= int(catalog::EVENTS.size()) ? &catalog::EVENTS[size_t(id - 1)] : nullptr;
}

void generateEvent(db::Connection& db, int who, int week) {
    CriminalCareerRecord career = read(db, who);
    if (!career.running() || week % 3 != 0 || currentEvent(db, who)) return;
    std::vector<int> open{catalog::TIP};
    if (std::ranges::any_of(crew(db, who), &CrewMember::ready)) open.push_back(catalog::HELP);
    if (career.territory) open.push_back(catalog::RIVALS);
    db.exec("INSERT OR REPLACE INTO criminal_event (who, event_id, week) "
            "VALUES (?, ?, ?)",
            who, chance().pick(open), week);
}

static std::string outcome(db::Connection& db, int who, const CriminalCareerRecord& career,
                           std::string_view choice) {
    if (choice == "cover") {
        changeLoyalty(db, who, 18, false);
        return "You covered the expense. Your crew remembers the support.";
    }
    if (choice == "decline") {
        changeLoyalty(db, who, career.path == "organizer" ? -8 : -15, false);
        change(db, who, {.heat = 3});
        return "You refused. A crew member's loyalty has slipped.";
    }
    if (choice == "pay") {
        change(db, who, {.heat = -10, .investigations = -25});
        return "The clerk's tip gave you room to breathe. Police attention eased.";
    }
    if (choice == "refuse") {
        change(db, who, {.heat = 5, .investigations = 10});
        return "You refused the tip. Investigators are asking more questions.";
    }
    if (choice == "negotiate") {
        change(db, who, {.heat = -8, .investigations = -10, .reputation = -2});
        return "You paid for a truce. The district is quiet for now.";
    }
    int skills = model::team(crew(db, who)).skills;
    if (chance().integer(1, 100) <= model::defenceChance(skills, career.heat)) {
        change(db, who, {.heat = 6, .reputation = 10});
        changeLoyalty(db, who, 4, true);
        return "You held the district. Your crew's reputation grew, along with police attention.";
    }
    change(db, who, {.heat = 16, .investigations = 18, .reputation = -8});
    return "The confrontation went badly. Police attention and investigation pressure rose.";
}

Outcome resolveEvent(db::Connection& db, int who, std::string_view id) {
    return db::transaction::run(db, [&]() -> Outcome {
        CriminalCareerRecord career = read(db, who);
        if (Outcome free = able(db, who, career); !free) return free;
        const catalog::Event* event = currentEvent(db, who);
        if (!event) return refuse("NO DECISION WAITING");
        auto choice = std::ranges::find(event->choices, id, &catalog::Choice::id);
        if (choice == event->choices.end()) return refuse("CHOICE UNAVAILABLE");
        if (Outcome paid = purse::pay(db, who, {.cash = choice->cost}); !paid) return paid;
        std::string text = outcome(db, who, career, id);
        db.exec("DELETE FROM criminal_event WHERE who = ?", who);
        tell(db, who, text);
        return done(text);
    });
}

} // namespace game::criminal_career::store
