#include "character/relationship/dating/store.h"

#include "career/era.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/numbers.h"
#include "core/random.h"
#include "ui/words.h"

#include <algorithm>

namespace game::relationship::dating {

using namespace rules;
using store::afford, store::charge, store::FAILED;

namespace {

constexpr double BASE_CHANCE = 0.4, MESSAGE_BONUS = 0.25, CELEBRITY_PENALTY = 0.2;
const std::string NOBODY = "No character found.";

struct Used {
    int matches = 0, browses = 0;
};
Used used(db::Connection& db, int who, const career::Record& own) {
    return db
        .row<Used>("SELECT matches, browses FROM dating_weekly WHERE who = ? AND year = ? AND week = ?", who,
                   own.year, own.week)
        .value_or(Used{});
}
void count(db::Connection& db, int who, const career::Record& own, int matches, int browses) {
    if (db.exec("UPDATE dating_weekly SET matches = matches + ?, browses = browses + ? WHERE who = ? AND year = ? "
                "AND week = ?",
                matches, browses, who, own.year, own.week) == 0)
        db.exec("INSERT INTO dating_weekly (who, year, week, matches, browses) "
                "VALUES (?, ?, ?, ?, ?)",
                who, own.year, own.week, matches, browses);
}
int browsesLeft(int used, bool plus) { return std::max(0, (plus ? PLUS.browses : WEEKLY_BROWSES) - used); }
int matchesLeft(int used, bool plus) { return std::max(0, (plus ? PLUS.matches : WEEKLY_MATCHES) - used); }

std::vector<Profile> profiles(db::Connection& db, int who, const std::string& own, bool plus) {
    std::vector<Profile> all;
    for (auto& [key, name, job, trait, std, age, celebrity, closed] :
         db.rows<std::string, std::string, std::string, std::string, std::string, int, bool, bool>(
             "SELECT key, name, job, trait, std, age, celebrity, EXISTS (SELECT 1 FROM dating_matches WHERE who = "
             "dating_profiles.who AND profileKey = key AND status = 'gone') FROM dating_profiles WHERE who = ? "
             "ORDER BY key",
             who)) {
        Profile profile{key, name, job, trait, std, age, celebrity};
        profile.closed = closed;
        profile.compat = strangers::compat(name, own);
        profile.taste = strangers::tasteOf(name, celebrity);
        profile.chance = matchChance(false, celebrity, profile.compat, plus);
        all.push_back(std::move(profile));
    }
    return all;
}

std::optional<std::string> statusOf(db::Connection& db, int who, const std::string& key) {
    return db.row<std::string>("SELECT status FROM dating_matches WHERE who = ? AND profileKey = ?", who, key);
}
std::optional<Outcome> closed(const std::optional<std::string>& status) {
    if (status == "matched" || status == "casual") return refuse("You already matched.");
    if (status == "gone") return refuse("That chat is closed.");
    return {};
}
void open(db::Connection& db, int who, const std::string& key, int now) {
    db.exec("INSERT INTO dating_matches (who, profileKey, status, messaged, matchedAbs, partnerId, lastAbs) "
            "VALUES (?, ?, 'pending', 0, 0, 0, ?)",
            who, key, now);
}
Outcome full() {
    return refuse("Your phone is full: end a connection first (" + std::to_string(MAX_CONNECTIONS) + " at most).");
}
int connections(db::Connection& db, int who) {
    return db.value<int>("SELECT COUNT(*) FROM dating_matches WHERE who = ? AND status = 'casual'", who);
}
// Messages to people who have left the deck are lost with them.
void forgetTheGone(db::Connection& db, int who) {
    db.exec("DELETE FROM dating_matches WHERE who = ?1 AND status = 'pending' AND profileKey NOT IN (SELECT key "
            "FROM dating_profiles WHERE who = ?1)",
            who);
}
constexpr const char* NOT_KEPT = " AND key NOT IN (SELECT profileKey FROM dating_matches WHERE who = ?1 AND "
                                 "status IN ('matched', 'casual'))";

} // namespace

double matchChance(bool messaged, bool celebrity, int compat, bool plus) {
    double chance = BASE_CHANCE;
    if (messaged) chance += MESSAGE_BONUS + (plus ? PLUS.messageBonus : 0);
    if (celebrity) chance -= CELEBRITY_PENALTY - (plus ? PLUS.celebrityPenalty : 0);
    return std::clamp(chance + (compat - 67) / 200.0, 0.05, 0.9);
}

std::optional<DatingView> view(db::Connection& db, int who) {
    career::Record own = career::record(db, who);
    if (!own.exists()) return {};
    DatingView view{.now = own.abs(), .tier = store::fameTier(db, who), .cash = own.cash, .energy = own.energy};
    view.plus = store::hasPlus(db, who);
    Used so = used(db, who, own);
    view.browsesLeft = browsesLeft(so.browses, view.plus);
    view.matchesLeft = matchesLeft(so.matches, view.plus);
    view.message = price(MESSAGE_CASH, view.tier);
    view.firstDate = price(FIRST_DATE_CASH, view.tier);
    view.connections = connections(db, who);
    std::vector<Profile> all = profiles(db, who, own.name, view.plus);
    for (auto& [key, status, messaged, since] :
         db.rows<std::string, std::string, bool, int>("SELECT profileKey, status, messaged, matchedAbs FROM "
                                                      "dating_matches WHERE who = ? AND status <> 'gone' ORDER BY "
                                                      "rowid DESC",
                                                      who)) {
        auto profile = std::ranges::find(all, key, &Profile::key);
        bool known = profile != all.end();
        view.matches.push_back({key, status, known ? profile->name : std::string(ui::words::UNKNOWN), messaged,
                                known && profile->celebrity, known ? profile->taste : COMFORTABLE,
                                std::max(0, since + MATCH_EXPIRY_WEEKS - view.now), known ? profile->age : 0});
        if (!known) continue;
        if (status == "pending") {
            profile->messaged = messaged;
            profile->chance = matchChance(messaged, profile->celebrity, profile->compat, view.plus);
        } else {
            all.erase(profile);
        }
    }
    // Who became the partner looks for nobody any more.
    for (const std::string& key :
         db.rows<std::string>("SELECT profileKey FROM dating_matches WHERE who = ? AND partnerId > 0", who))
        std::erase_if(all, [&](const Profile& profile) { return profile.key == key; });
    view.profiles = std::move(all);
    return view;
}

Outcome browse(db::Connection& db, int who) {
    if (auto no = store::barred(db, who)) return *no;
    career::Record own = career::record(db, who);
    if (!own.exists()) return refuse(NOBODY);
    int before = used(db, who, own).browses;
    if (browsesLeft(before, store::hasPlus(db, who)) == 0)
        return refuse(era::model::isAnalog(own.year) ? "You know all of this week's ads."
                                                     : "The app needs a rest. Try again next week.");
    if (Outcome able = afford(db, who, {.energy = BROWSE_ENERGY}); !able) return able;
    bool stars = celebrityAllowed(store::fameTier(db, who));
    store::DatingPrefs prefs = store::datingPrefs(db, who);
    bool written = db::transaction::attempt(db, "browsing", [&] {
        charge(db, who, {.energy = BROWSE_ENERGY});
        db.exec(std::string("DELETE FROM dating_profiles WHERE who = ?1") + NOT_KEPT, who);
        for (int i = 1; i <= PROFILES_PER_BROWSE; i++) {
            int64_t seed =
                int64_t(who) * 7'919 + time::calendar::absWeek(own.year, 0) + own.week * 7 + i * 13 + before * 101;
            std::string key = "p" + std::to_string(seed);
            if (db.row<int>("SELECT age FROM dating_profiles WHERE who = ? AND key = ?", who, key))
                continue; // one that is kept
            strangers::Person person =
                strangers::onlinePerson(seed, stars && seed % 5 == 0, prefs.interest, prefs.range);
            if (era::model::isAnalog(own.year)) person = strangers::beforeTheInternet(person);
            db.exec("INSERT INTO dating_profiles (who, key, name, age, job, trait, celebrity, price, std, "
                    "createdAbs) "
                    "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                    who, key, person.name, person.age, person.job, person.trait, person.celebrity, person.price,
                    person.std, own.abs());
        }
        forgetTheGone(db, who);
        count(db, who, own, 0, 1);
    });
    if (!written) return refuse(FAILED);
    return done(era::model::isAnalog(own.year) ? "New ads in the paper." : "New people on the app.");
}

Outcome message(db::Connection& db, int who, const std::string& key) {
    if (auto no = store::barred(db, who)) return *no;
    career::Record own = career::record(db, who);
    if (!own.exists()) return refuse(NOBODY);
    std::optional<std::string> status = statusOf(db, who, key);
    if (auto no = closed(status)) return *no;
    if (db.value<bool>("SELECT messaged FROM dating_matches WHERE who = ? AND profileKey = ?", who, key))
        return refuse("Already messaged.");
    int64_t cost = price(MESSAGE_CASH, store::fameTier(db, who));
    if (Outcome able = afford(db, who, {cost, MESSAGE_ENERGY}); !able) return able;
    bool written = db::transaction::attempt(db, "a message", [&] {
        charge(db, who, {cost, MESSAGE_ENERGY});
        if (!status) open(db, who, key, own.abs());
        db.exec("UPDATE dating_matches SET messaged = 1, lastAbs = ? WHERE who = ? AND profileKey = ?", own.abs(),
                who, key);
    });
    return written ? done("Message sent. Better odds now.  -$" + functions::comma(cost)) : refuse(FAILED);
}

Outcome attempt(db::Connection& db, int who, const std::string& key) {
    if (auto no = store::barred(db, who)) return *no;
    career::Record own = career::record(db, who);
    if (!own.exists()) return refuse(NOBODY);
    bool plus = store::hasPlus(db, who);
    if (matchesLeft(used(db, who, own).matches, plus) == 0) return refuse("No more matches this week.");
    std::vector<Profile> all = profiles(db, who, own.name, plus);
    auto profile = std::ranges::find(all, key, &Profile::key);
    if (profile == all.end()) return refuse("No such profile.");
    if (profile->celebrity && !celebrityAllowed(store::fameTier(db, who)))
        return refuse("Celebrities need a name first. Reach fame level " + std::to_string(CELEBRITY_FAME_LEVEL) +
                      ".");
    std::optional<std::string> status = statusOf(db, who, key);
    if (auto no = closed(status)) return *no;
    bool messaged =
        db.value<bool>("SELECT messaged FROM dating_matches WHERE who = ? AND profileKey = ?", who, key);
    bool yes = chance().fraction() < matchChance(messaged, profile->celebrity, profile->compat, plus);
    bool written = db::transaction::attempt(db, "a match", [&] {
        if (!status) open(db, who, key, own.abs());
        count(db, who, own, 1, 0);
        db.exec("UPDATE dating_matches SET status = ?1, matchedAbs = ?2, lastAbs = ?2 WHERE who = ?3 AND "
                "profileKey = ?4",
                yes ? "matched" : "gone", own.abs(), who, key);
    });
    if (!written) return refuse(FAILED);
    if (yes) return done("It's a match with " + profile->name + "!");
    return inVain(profile->name + " never answered. The chat is closed.");
}

Outcome convert(db::Connection& db, int who, const std::string& key) {
    if (auto no = store::barred(db, who)) return *no;
    if (statusOf(db, who, key) != "matched") return refuse("No open match.");
    auto row = db.row<std::string, std::string, std::string, int, bool, int64_t, std::string>(
        "SELECT name, job, trait, age, celebrity, price, std FROM dating_profiles WHERE who = ? AND key = ?", who,
        key);
    if (!row) return refuse("No such profile.");
    auto& [name, job, trait, age, celebrity, fee, std] = *row;
    std::optional<store::LoveView> love = store::load(db, who);
    if (love && love->partner) {
        if (connections(db, who) >= MAX_CONNECTIONS) return full();
        db.exec("UPDATE dating_matches SET status = 'casual' WHERE who = ? AND profileKey = ?", who, key);
        return done(name + " is a connection now. The nights are on the HEALTH tab.");
    }
    return db::transaction::run(db, [&] {
        int64_t partner = 0;
        Outcome met =
            store::meet(db, who, "app", strangers::Person{name, job, trait, age, celebrity, fee, std}, &partner);
        if (met)
            db.exec("UPDATE dating_matches SET status = 'gone', partnerId = ? WHERE who = ? AND profileKey = ?",
                    partner, who, key);
        return met;
    });
}

Outcome makeCasual(db::Connection& db, int who, const std::string& key) {
    if (auto no = store::barred(db, who)) return *no;
    if (statusOf(db, who, key) != "matched") return refuse("No open match.");
    if (connections(db, who) >= MAX_CONNECTIONS) return full();
    db.exec("UPDATE dating_matches SET status = 'casual' WHERE who = ? AND profileKey = ?", who, key);
    return done("You keep in touch. A connection, not a partner.");
}

Outcome setPlan(db::Connection& db, int who, bool plus) {
    if (!plus) {
        db.exec("DELETE FROM dating_plan WHERE who = ?", who);
        return done("Back to the free plan.");
    }
    if (auto no = store::barred(db, who)) return *no;
    career::Record own = career::record(db, who);
    if (!own.exists()) return refuse(NOBODY);
    if (store::hasPlus(db, who)) return refuse("You already have PLUS.");
    db.exec("INSERT INTO dating_plan (who, plan, sinceAbs) VALUES (?, 'plus', ?)", who, own.abs());
    return done("PLUS: more browses, more matches, better odds. $" + std::to_string(PLUS_WEEKLY) + " a week.");
}

Outcome breakOff(db::Connection& db, int who, const std::string& key) {
    db.exec("DELETE FROM dating_matches WHERE who = ? AND profileKey = ?", who, key);
    return done("The connection is gone.");
}

// ---- the week's part

std::vector<std::string> goCold(db::Connection& db, int who, int abs) {
    std::vector<std::string> gone;
    for (auto& [key, name] : db.rows<std::string, std::optional<std::string>>(
             "SELECT profileKey, (SELECT name FROM dating_profiles WHERE who = dating_matches.who AND key = "
             "profileKey) FROM dating_matches WHERE who = ? AND status = 'matched' AND matchedAbs > 0 AND "
             "matchedAbs + ? <= ?",
             who, MATCH_EXPIRY_WEEKS, abs)) {
        db.exec("UPDATE dating_matches SET status = 'gone' WHERE who = ? AND profileKey = ?", who, key);
        gone.push_back(name.value_or("A match"));
    }
    db.exec(std::string("DELETE FROM dating_profiles WHERE who = ?1 AND createdAbs <> ?2") + NOT_KEPT, who, abs);
    forgetTheGone(db, who);
    return gone;
}

} // namespace game::relationship::dating
