// What the artists of the player's label release, and how it does.
#include "business/labelco/catalog.h"
#include "business/labelco/empire.h"
#include "business/labelco/schema.h"
#include "career/purse.h"
#include "career/week/ledger.h"
#include "core/db/transaction.h"

#include <algorithm>
#include <cmath>

namespace game::labelco::empire {

std::map<int64_t, Mode> managed(db::Connection& db, int who) {
    std::map<int64_t, Mode> managed;
    if (!schema::enabled) return managed;
    for (auto [artist, mode] : db.rows<int64_t, Mode>("SELECT artist, value FROM label_roster r CROSS JOIN "
                                                      "label_kv k ON k.who = r.who AND key = 'managed:' || "
                                                      "artist WHERE r.who = ? AND state = 'active' AND labelId = ?",
                                                      who, catalog::PLAYER_ID))
        if (mode != Mode::MARKET) managed[artist] = mode;
    return managed;
}

int64_t releaseCost(db::Connection& db, int who, const dev::Kind& kind, int budget, int marketing) {
    int64_t campaign = store::price(db, who, catalog::marketing(marketing).cost);
    return store::price(db, who, dev::budgetCost(budget, kind)) +
           int64_t(std::floor(double(campaign) * effects(db, who).marketingCost));
}

static bool hasPlanned(db::Connection& db, int who, int64_t artist) {
    return db.value<bool>("SELECT EXISTS (SELECT 1 FROM label_release WHERE who = ? AND artist = ? AND state = "
                          "'planned')",
                          who, artist);
}

// A tap pays from the purse, the autopilot through the week's books, so that SUMMARY shows it.
static Outcome plan(db::Connection& db, int who, int64_t artist, std::string_view key, int weeks, int budget,
                    int marketing, const std::function<Outcome(int64_t cost)>& pay) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto row = rosterRow(db, who, artist);
        const dev::Kind* kind = dev::kind(key);
        if (!row || !kind) return refuse(strings::NOT_YOURS);
        weeks = std::clamp(weeks, 2, 24);
        budget = std::clamp(budget, 1, int(dev::BUDGETS.size()));
        marketing = std::clamp(marketing, 1, int(catalog::MARKETING.size()));
        if (hasPlanned(db, who, artist)) return refuse(strings::ONE_PLANNED);
        if (Outcome paid = pay(releaseCost(db, who, *kind, budget, marketing)); !paid) return paid;
        db.exec("INSERT INTO label_release (who, id, artist, kind, dueAbs, budget, marketing, state, ref, "
                "strength) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?, 'planned', 0, 0)",
                who, artist, key, nowAbs(db, who) + weeks, budget, marketing);
        if (row->mode == Mode::MARKET) kv(db, who, "managed:" + std::to_string(artist), double(Mode::PLANNED));
        return done(strings::PLANNED);
    });
}

Outcome planRelease(db::Connection& db, int who, int64_t artist, std::string_view key, int weeks, int budget,
                    int marketing) {
    return plan(db, who, artist, key, weeks, budget, marketing,
                [&](int64_t cost) { return purse::pay(db, who, {.cash = cost}); });
}

Outcome cancelRelease(db::Connection& db, int who, int64_t release) {
    db.exec("UPDATE label_release SET state = 'cancelled' WHERE who = ? AND id = ? AND state = 'planned'", who,
            release);
    return done(strings::CANCELLED);
}

std::vector<Planned> releases(db::Connection& db, int who, std::optional<int64_t> artist, int limit) {
    if (!schema::enabled) return {};
    return db.rows<Planned>(
        "SELECT id, artist, kind, dueAbs, budget, state, COALESCE(CASE kind WHEN 'single' THEN (SELECT title FROM "
        "npc_songs s WHERE s.id = ref) ELSE (SELECT title FROM npc_albums s WHERE s.id = ref) END, '') FROM "
        "label_release WHERE who = ?1 AND state != 'cancelled' AND (?2 IS NULL OR artist = ?2) "
        "ORDER BY dueAbs DESC, id DESC LIMIT ?3",
        who, artist, limit);
}

std::vector<Release> releaseDue(db::Connection& db, int who, const std::string& table, int now,
                                const std::function<double(int64_t id, const std::string& genre, int power)>& base,
                                const std::function<std::string()>& name) {
    if (!schema::enabled) return {};
    std::vector<Release> out;
    for (auto& [id, artist, key, budget, marketing] :
         db.rows<int64_t, int64_t, std::string, int, int>("SELECT id, artist, kind, budget, marketing FROM "
                                                          "label_release WHERE who = ? AND state = 'planned' AND "
                                                          "dueAbs <= ? ORDER BY id",
                                                          who, now)) {
        const dev::Kind* kind = dev::kind(key);
        if (!kind || kind->song != (table == "npc_songs")) continue;
        auto row = rosterRow(db, who, artist);
        if (!row) { // gone before the day came
            cancelRelease(db, who, id);
            continue;
        }
        staff::Effects effects = empire::effects(db, who);
        double lift = staff::lift(catalog::marketing(marketing).lift, effects);
        double luck = 0.7 + 0.6 * random(db, who, "release" + std::to_string(id)).fraction();
        int64_t strength =
            int64_t(std::floor(double(dev::releaseStrength(base(artist, row->genre, row->power), budget, *kind,
                                                           row->talent(), effects, lift)) *
                               reach(db, who) * luck));
        std::string title = name();
        db.exec("INSERT INTO " + table + " (who, artist, title, genre, t0, strength) VALUES (?, ?, ?, ?, ?, ?)",
                who, artist, title, row->genre, now, strength);
        int64_t ref = db.lastId();
        db.exec("UPDATE label_release SET state = 'out', ref = ?, strength = ?, dueAbs = ? WHERE id = ?", ref,
                strength, now, id);
        db.exec("UPDATE label_dev SET buzz = buzz / 2 WHERE who = ? AND artist = ?", who, artist);
        out.push_back({artist, ref, title, strength});
    }
    return out;
}

namespace {

void addMorale(db::Connection& db, int who, int64_t artist, double change) {
    db.exec("UPDATE label_roster SET morale = MIN(100, MAX(0, morale + ?)) WHERE who = ? AND artist = ? AND "
            "labelId = ? AND state = 'active'",
            change, who, artist, catalog::PLAYER_ID);
}

// Two weeks after it came out, everybody knows what a release is.
std::vector<Judged> judge(db::Connection& db, int who, int now) {
    constexpr int SETTLED = 2;
    std::vector<Judged> judged;
    for (auto& [id, artist, key, ref] : db.rows<int64_t, int64_t, std::string, int64_t>(
             "SELECT id, artist, kind, ref FROM label_release WHERE who = ? AND state = 'out' AND dueAbs <= ? "
             "ORDER BY id",
             who, now - SETTLED)) {
        int position = db.value<int>(key == "single" ? "SELECT last FROM heard_songs WHERE id = ?"
                                                     : "SELECT last FROM heard_albums WHERE id = ?",
                                     ref);
        dev::Verdict verdict = dev::verdict(position);
        bool hit = verdict == dev::Verdict::HIT, flop = verdict == dev::Verdict::FLOP;
        addMorale(db, who, artist, hit ? 8 : flop ? -6 : 1);
        bool firstHit =
            hit && !db.value<bool>("SELECT EXISTS (SELECT 1 FROM label_release WHERE who = ? AND artist = ? AND "
                                   "state = 'hit')",
                                   who, artist);
        db.exec("UPDATE label_release SET state = ? WHERE id = ?", hit ? "hit" : flop ? "flop" : "done", id);
        if (hit || flop)
            judged.push_back(
                {verdict, db.value<std::string>("SELECT name FROM npc_artist WHERE id = ?", artist), firstHit});
    }
    return judged;
}

// When the artist was last heard of.
int latest(db::Connection& db, int who, int64_t artist, int now) {
    auto planned =
        db.value<int>("SELECT MAX(dueAbs) FROM label_release WHERE who = ? AND artist = ? AND state NOT IN "
                      "('planned', 'cancelled')",
                      who, artist);
    if (planned > 0) return planned;
    int song = db.value<int>("SELECT MAX(t0) FROM npc_songs WHERE who = ? AND artist = ?", who, artist);
    if (song > 0) return song;
    // Nothing yet: the wait for a first record began with the contract.
    int since = db.value<int>("SELECT since FROM label_roster WHERE who = ? AND artist = ? AND state = 'active'",
                              who, artist);
    return since > 0 ? since : now;
}

} // namespace

std::vector<Judged> releaseWeek(db::Connection& db, int who) {
    constexpr int AUTOPILOT = 10, FORGOTTEN = 24; // weeks since the latest release
    int now = nowAbs(db, who);
    std::vector<Judged> judged = judge(db, who, now);
    for (auto [artist, mode] : managed(db, who)) {
        if (hasPlanned(db, who, artist)) continue;
        int silent = now - latest(db, who, artist, now);
        if (mode == Mode::AUTOPILOT && silent >= AUTOPILOT) {
            auto [albums, singles] =
                *db.row<int, int>("SELECT COALESCE(SUM(kind = 'album'), 0), COALESCE(SUM(kind = 'single'), 0) FROM "
                                  "label_release WHERE who = ? AND artist = ?",
                                  who, artist);
            plan(db, who, artist, 3 * (albums + 1) <= singles ? "album" : "single", 4, 2, 2, [&](int64_t cost) {
                Outcome able = purse::afford(db, who, {.cash = cost});
                if (able) week::ledger::spend(db, who, "YOUR LABEL", cost);
                return able;
            });
        } else if (silent >= FORGOTTEN) {
            addMorale(db, who, artist, -1.5);
        }
    }
    return judged;
}

} // namespace game::labelco::empire
