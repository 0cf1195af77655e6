/*
 * Carries out a scene's list of effects on the save, one by one in the order written. apply()
 * reads the op of each entry and hands its values to the part of the game that keeps them, or
 * writes to the database itself. An op or stat it doesn't know throws, and by then the entries
 * before it have already run.
 */
#include "saga/effects.h"

#include "career/audience.h"
#include "career/job.h"
#include "career/news.h"
#include "career/offer.h"
#include "career/platform.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/ties.h"
#include "character/life/store.h"
#include "core/db/connection.h"
#include "core/time/calendar.h"
#include "saga/cast.h"
#include "saga/runner.h"

#include <cmath>

namespace game::saga::effects {

namespace {

// A column name can't be bound as a parameter, so it is joined into the SQL, and only after it has
// matched one of the four names. The sum stays within 0 and 100: 95 with 10 more gives 100.
void train(db::Connection& db, int who, const std::string& skill, double by) {
    for (const char* known : {"lyrics", "flow", "prod", "voice"})
        if (skill == known) {
            db.exec("UPDATE data SET " + skill + " = MAX(0, MIN(100, " + skill + " + ?)) WHERE who = ?", by, who);
            return;
        }
    throw ScriptError("unknown stat " + skill);
}

// Stores the number of weeks, not a date, takes the job away and deletes pending actions whose
// type lies above PAYMENT; the others stay.
void arrest(db::Connection& db, int who, int weeks) {
    db.exec("UPDATE data SET jail = 1, out = ?, crimePoints = crimePoints + 0.2 WHERE who = ?", weeks, who);
    career::setJob(db, who, {});
    db.exec("DELETE FROM ava_actions WHERE who = ? AND type > ?", who, career::offer::PAYMENT);
}

} // namespace

void apply(db::Connection& db, int who, const nlohmann::json& list, int abs) {
    for (const nlohmann::json& effect : list) {
        std::string op = effect.value("op", "");
        double amount = effect.value("amount", 0.0);
        std::string text = effect.value("text", "");
        if (op == "cash") {
            // Money gained is a negative debt. Rounding goes down before the sign turns: 50.7 owes
            // -50, while -20.5 owes 21.
            purse::owe(db, who, -int64_t(std::floor(amount)));
        } else if (op == "stat") {
            train(db, who, effect.value("key", ""), amount);
        } else if (op == "popularity") {
            career::addPopularity(db, who, amount);
        } else if (op == "stress") {
            life::store::strain(db, who, amount);
        } else if (op == "followers") {
            addFollowers(db, who, Platform::INSTAGRAPH, std::floor(amount));
            addFollowers(db, who, Platform::X, std::floor(amount / 2));
        } else if (op == "relationship") {
            // A role without an artist, or one whose rapperId isn't above 0, is passed over
            // without an error.
            if (auto artist = cast::castAs(db, who, effect.value("role", "")); artist && artist->rapperId > 0)
                ties::change(db, who, artist->rapperId, amount);
        } else if (op == "loyalty") {
            audience::change(db, who, {.loyalty = amount});
        } else if (op == "jail") {
            arrest(db, who, int(std::floor(effect.value("weeks", 0.0))));
        } else if (op == "cast") {
            cast::assign(db, who, effect.value("role", ""));
        } else if (op == "journal") {
            db.exec("INSERT INTO saga_log (who, abs, text) VALUES (?, ?, ?)", who, abs, text);
        } else if (op == "news") {
            // The calendar is asked for week 1 at the earliest, also where `abs` is 0.
            int week = std::max(abs, 1);
            career::report(db, who, time::calendar::yearOf(week), time::calendar::weekOf(week), "release", text);
        } else {
            throw ScriptError("unknown effect " + op);
        }
    }
}

} // namespace game::saga::effects
