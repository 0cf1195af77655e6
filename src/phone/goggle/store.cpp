#include "phone/goggle/store.h"

#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "engine/base/utf8.h"
#include "music/listeners/history.h"
#include "music/scene/schema.h"
#include "phone/goggle/schema.h"
#include "phone/goggle/strings.h"

#include <algorithm>
#include <set>

namespace game::goggle::store {

namespace utf8 = engine::utf8;

static double prices(const career::Record& me) { return difficulty::profiles::get(me.level).prices; }

int now(db::Connection& db, int who) { return career::record(db, who).abs(); }

// ---- song ads

int songAge(db::Connection& db, int who, int64_t song) {
    constexpr int KEPT = 104; // weeks of streams
    if (!db.has("stream_past")) return 0;
    int abs = now(db, who);
    int released = db.value<int>("SELECT year * 48 + month FROM songs WHERE who = ? AND id = ?", who, song);
    // Week by week, which is quicker than to look through all streams of two years.
    for (int week = std::max(released, abs - KEPT); week < abs; week++)
        if (listeners::history::find(listeners::history::week(db, who, week),
                                     {listeners::audience::Kind::SONG, song}))
            return abs - week;
    return 0;
}

int64_t adPrice(db::Connection& db, int who, int tier, int weeks) {
    return model::adCost(tier, weeks, prices(career::record(db, who)));
}

static std::vector<Ad> select(db::Connection& db, int who, const std::string& which, int64_t value) {
    return db.rows<Ad>(
        "SELECT a.id, songId, tier, startAbs, a.weeks, impressions, clicks, title, MAX(0, startAbs + "
        "a.weeks - ?) FROM goggle_ad a LEFT JOIN songs s ON s.id = songId AND s.who = a.who WHERE a.who "
        "= ? " +
            which,
        now(db, who), who, value);
}

std::vector<Ad> ads(db::Connection& db, int who, int limit) {
    return select(db, who, "ORDER BY a.id DESC LIMIT ?", limit);
}

std::optional<Ad> activeAd(db::Connection& db, int who, int64_t song) {
    for (const Ad& ad : select(db, who, "AND songId = ? ORDER BY a.id DESC", song))
        if (ad.weeksLeft > 0) return ad;
    return {};
}

Outcome adCheck(db::Connection& db, int who, int64_t song) {
    if (!db.value<bool>("SELECT EXISTS (SELECT 1 FROM songs WHERE who = ? AND id = ? AND released = 1)", who, song))
        return refuse(strings::AD_UNRELEASED);
    if (songAge(db, who, song) > model::AD_MAX_AGE) return refuse(strings::AD_OLD(model::AD_MAX_AGE));
    if (activeAd(db, who, song)) return refuse(strings::AD_RUNS);
    return done();
}

Outcome buyAd(db::Connection& db, int who, int64_t song, int tier, int weeks) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (Outcome able = adCheck(db, who, song); !able) return able;
        if (!model::tier(tier)) return refuse(strings::AD_NO_BUDGET);
        if (std::ranges::find(model::AD_WEEKS, weeks) == model::AD_WEEKS.end()) return refuse(strings::AD_NO_WEEKS);
        int64_t price = adPrice(db, who, tier, weeks);
        if (!purse::pay(db, who, {.cash = price})) return refuse(strings::NOT_ENOUGH, Outcome::Lack::CASH);
        db.exec("INSERT INTO goggle_ad (who, id, songId, tier, startAbs, weeks, cost, impressions, clicks) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?, 0, 0)",
                who, song, tier, now(db, who), weeks, price);
        return done(strings::AD_LIVE(weeks));
    });
}

listeners::audience::ItemBoosts boosts(db::Connection& db, int who) {
    listeners::audience::ItemBoosts lifts;
    for (auto [song, position] : db.rows<int64_t, int>(
             "SELECT songId, tier FROM goggle_ad WHERE who = ?1 AND startAbs <= ?2 AND startAbs + weeks > ?2", who,
             now(db, who)))
        if (const model::AdTier* tier = model::tier(position)) {
            double& lift = lifts[{listeners::audience::Kind::SONG, song}];
            lift = std::max(lift, tier->lift);
        }
    return lifts;
}

// ---- alerts, bookmarks, searches

bool following(db::Connection& db, int who, const Name& name) {
    return db.value<bool>("SELECT EXISTS (SELECT 1 FROM goggle_alert WHERE who = ? AND kind = ? AND ref = ?)", who,
                          name.kind, name.ref);
}

void follow(db::Connection& db, int who, const Name& name) {
    if (following(db, who, name)) return;
    auto seen = db.value<int64_t>("SELECT MAX(id) FROM news WHERE who = ?", who);
    db.exec("INSERT INTO goggle_alert (who, id, kind, ref, name, lastNews) "
            "VALUES (?, NULL, ?, ?, ?, ?)",
            who, name.kind, name.ref, name.name, seen);
}

void unfollow(db::Connection& db, int who, const Name& name) {
    db.exec("DELETE FROM goggle_alert WHERE who = ? AND kind = ? AND ref = ?", who, name.kind, name.ref);
}

std::vector<Name> alerts(db::Connection& db, int who) {
    return db.rows<Name>("SELECT kind, ref, name FROM goggle_alert WHERE who = ? ORDER BY id", who);
}

bool bookmark(db::Connection& db, int who, const Bookmark& page) {
    return db.exec("INSERT INTO goggle_bookmark (who, id, kind, ref, title) "
                   "SELECT ?1, NULL, ?2, ?3, ?4 WHERE NOT EXISTS (SELECT 1 FROM "
                   "goggle_bookmark WHERE who = ?1 AND kind = ?2 AND ref = ?3 AND title = ?4)",
                   who, page.kind, page.ref, page.title) > 0;
}

void unbookmark(db::Connection& db, int who, int64_t id) {
    db.exec("DELETE FROM goggle_bookmark WHERE who = ? AND id = ?", who, id);
}

std::vector<Bookmark> bookmarks(db::Connection& db, int who) {
    return db.rows<Bookmark>("SELECT id, kind, ref, title FROM goggle_bookmark WHERE who = ? ORDER BY id DESC",
                             who);
}

void remember(db::Connection& db, int who, const std::string& query) {
    std::string text(utf8::trim(query));
    if (text.empty()) return;
    db::transaction::run(db, [&] {
        for (auto [id, old] :
             db.rows<int64_t, std::string>("SELECT id, query FROM goggle_history WHERE who = ?", who))
            if (utf8::lower(old) == utf8::lower(text)) db.exec("DELETE FROM goggle_history WHERE id = ?", id);
        db.exec("INSERT INTO goggle_history (who, id, abs, query) VALUES (?, NULL, ?, ?)", who, now(db, who), text);
        db.exec(
            "DELETE FROM goggle_history WHERE who = ?1 AND id NOT IN (SELECT id FROM goggle_history WHERE who = ?1 "
            "ORDER BY id DESC LIMIT ?2)",
            who, HISTORY);
    });
}

std::vector<std::string> history(db::Connection& db, int who, int limit) {
    return db.rows<std::string>("SELECT query FROM goggle_history WHERE who = ? ORDER BY id DESC LIMIT ?", who,
                                limit);
}

void clearHistory(db::Connection& db, int who) { db.exec("DELETE FROM goggle_history WHERE who = ?", who); }

} // namespace game::goggle::store
