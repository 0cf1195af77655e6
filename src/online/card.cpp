#include "online/card.h"

#include "career/audience.h"
#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/time.h"
#include "music/scene/places.h"
#include "online/rizidi_rules.h"
#include "world/world/catalog.h"
#include "world/world/schema.h"
#include "world/world/store.h"

#include <algorithm>
#include <cmath>

namespace game::online::card {

using engine::utf8::cutBytes;

void ensure(db::Connection& db) {
    // A new table makes the game forget all that `db::same` has read: the next week would take longer.
    if (db.has("rizidi_pref") && db.has("rizidi_week") && db.has("rizidi_claims") && db.has("rizidi_guest")) return;
    db.exec("CREATE TABLE IF NOT EXISTS rizidi_pref (who INT, key TEXT, value TEXT)");
    db.exec("CREATE TABLE IF NOT EXISTS rizidi_week (who INT, week INT, kind TEXT, base REAL)");
    db.exec("CREATE TABLE IF NOT EXISTS rizidi_claims (who INT, week INT, rank INT)");
    // `made`: the artist came with the invitation, and goes with the guest.
    db.exec("CREATE TABLE IF NOT EXISTS rizidi_guest (who INT, rapper INT, uid TEXT, made INT)");
}

std::optional<std::string> pref(db::Connection& db, int who, const std::string& key) {
    ensure(db);
    return db.row<std::string>("SELECT value FROM rizidi_pref WHERE who = ? AND key = ?", who, key);
}

void setPref(db::Connection& db, int who, const std::string& key, const std::string& value) {
    db::transaction::run(db, [&] {
        ensure(db);
        db.exec("DELETE FROM rizidi_pref WHERE who = ? AND key = ?", who, key);
        db.exec("INSERT INTO rizidi_pref (who, key, value) VALUES (?, ?, ?)", who, key, value);
    });
}

bool showWorth(db::Connection& db, int who) { return pref(db, who, "showWorth") == "1"; }
void setShowWorth(db::Connection& db, int who, bool on) { setPref(db, who, "showWorth", on ? "1" : "0"); }

// ---- the card

static double worth(db::Connection& db, int who, int64_t cash) {
    double sum = double(cash);
    for (const char* owned : {"SELECT SUM(price) FROM houses WHERE who = ? AND bought = 1",
                              "SELECT SUM(price) FROM vehicles WHERE who = ? AND bought = 1",
                              "SELECT SUM(price) FROM merch WHERE who = ? AND bought = 1",
                              "SELECT SUM(price) FROM clothes WHERE who = ? AND bought = 1",
                              "SELECT SUM(price) FROM jew WHERE who = ? AND bought = 1"})
        sum += db.value<double>(owned, who);
    return std::max(0.0, std::floor(sum));
}

CareerCard build(db::Connection& db, int who) {
    ensure(db);
    career::Record me = career::record(db, who);
    CareerCard card{.artist = me.name.empty() ? "Player" : cutBytes(me.name, 64),
                    .year = me.year,
                    .level = int(std::clamp(me.popularity, 0.0, 100.0)),
                    .fans = std::floor(audience::now(db, who).fans)};
    card.weekly = db.value<double>("SELECT SUM(newviews) FROM songs WHERE who = ? AND released = 1", who);
    struct Song {
        std::string title;
        double views;
    };
    if (auto best =
            db.row<Song>("SELECT title, views FROM songs WHERE who = ? AND released = 1 AND views > 0 ORDER BY "
                         "views DESC, id LIMIT 1",
                         who)) {
        card.best = cutBytes(best->title, 80);
        card.bestStreams = best->views;
    }
    card.peak = scene::places::peaks(db, who, scene::catalog::Kind::SONGS).best;
    if (db.has("award_nominee"))
        card.awards =
            db.value<int>("SELECT COUNT(*) FROM award_nominee WHERE who = ? AND won = 1 AND npc = 0", who);
    card.label = cutBytes(
        db.value<std::string>("SELECT name FROM labels WHERE who = ? AND now = 1 ORDER BY id DESC LIMIT 1", who),
        64);
    if (card.label.empty()) card.label = "Independent";
    card.trophies = db.value<int>("SELECT COUNT(*) FROM rizidi_claims WHERE who = ? AND rank = 1", who);
    if (showWorth(db, who)) card.worth = worth(db, who, me.cash);
    if (world::schema::enabled) {
        card.home = world::catalog::LIST[world::store::home(db, who)].code;
        card.countries = world::store::totals(db, who, "songs").charted;
    }
    return card;
}

std::string short_(double n) {
    for (auto [size, letter] : {std::pair(1e9, 'B'), std::pair(1e6, 'M'), std::pair(1e3, 'K')}) {
        if (n < size) continue;
        int64_t tenths = std::llround(n / size * 10);
        std::string text = std::to_string(tenths / 10);
        if (tenths % 10) text += "." + std::to_string(tenths % 10);
        return text + letter;
    }
    return std::to_string(int64_t(std::floor(n)));
}

std::string line(const CareerCard& card) {
    return (card.year > 0 ? std::to_string(card.year) + " · " : "") +
           i18n::english("# {fan|fans}", short_(card.fans));
}

std::vector<CardRankEntry> rank(const std::map<std::string, CareerCard>& cards, std::string_view key) {
    auto value = [&](const CareerCard& card) -> double {
        if (key == "worth") return card.worth.value_or(0);
        if (key == "fans") return card.fans;
        if (key == "weekly") return card.weekly;
        if (key == "bestStreams") return card.bestStreams;
        if (key == "level") return card.level;
        if (key == "awards") return card.awards;
        if (key == "trophies") return card.trophies;
        if (key == "peak") return card.peak;
        if (key == "year") return card.year;
        return key == "countries" ? card.countries.value_or(0) : 0;
    };
    std::vector<CardRankEntry> entries;
    for (const auto& [uid, card] : cards)
        if (key != "worth" || card.worth) entries.push_back({.uid = uid, .card = card, .value = value(card)});
    std::ranges::stable_sort(entries, std::greater(), &CardRankEntry::value); // they come by account
    for (size_t i = 0; i < entries.size(); i++) entries[i].rank = int(i) + 1;
    return entries;
}

// ---- the challenge

int64_t week(std::optional<int64_t> seconds) {
    return rizidi_rules::week(seconds.value_or(engine::clock::seconds()));
}

const Challenge& challengeOf(int64_t week) { return CHALLENGES[size_t((week % 4 + 4) % 4)]; }

double metric(db::Connection& db, int who, std::string_view key) {
    if (key == "streams")
        return db.value<double>("SELECT SUM(views) FROM songs WHERE who = ? AND released = 1", who);
    if (key == "fans") return std::floor(audience::now(db, who).fans);
    if (key == "tickets") return db.value<double>("SELECT SUM(tickets) FROM tours WHERE who = ?", who);
    career::Record me = career::record(db, who);
    return key == "followers" ? double(me.subs + me.igFollowers + me.twFollowers) : 0;
}

double score(db::Connection& db, int who, int64_t week) {
    return db::transaction::run(db, [&] {
        ensure(db);
        const char* kind = challengeOf(week).key;
        double now = metric(db, who, kind);
        auto base =
            db.row<std::optional<double>>("SELECT base FROM rizidi_week WHERE who = ? AND week = ?", who, week);
        if (!base)
            db.exec("INSERT INTO rizidi_week (who, week, kind, base) VALUES (?, ?, ?, ?)", who, week, kind,
                    std::floor(now));
        return base ? std::max(0.0, std::floor(now - base->value_or(now))) : 0.0;
    });
}

std::optional<ChallengeReward> claim(db::Connection& db, int who, int64_t week, int rank) {
    if (rank < 1 || rank > int(REWARDS.size())) return std::nullopt;
    return db::transaction::run(db, [&]() -> std::optional<ChallengeReward> {
        ensure(db);
        if (db.row<int>("SELECT rank FROM rizidi_claims WHERE who = ? AND week = ?", who, week))
            return std::nullopt;
        ChallengeReward reward = REWARDS[size_t(rank - 1)];
        double prices = difficulty::profiles::get(career::record(db, who).level).prices;
        reward.cash = int64_t(std::floor(double(reward.cash) * prices));
        career::addPopularity(db, who, reward.popularity);
        purse::earn(db, who, reward.cash);
        db.exec("INSERT INTO rizidi_claims (who, week, rank) VALUES (?, ?, ?)", who, week, rank);
        return reward;
    });
}

// ---- friends' artists

std::optional<int64_t> guestOf(db::Connection& db, int who, const std::string& uid) {
    ensure(db);
    return db.row<int64_t>("SELECT rapper FROM rizidi_guest WHERE who = ? AND uid = ?", who, uid);
}

std::optional<int64_t> addGuest(db::Connection& db, int who, const std::string& uid, const std::string& artist,
                                double fans) {
    return db::transaction::run(db, [&]() -> std::optional<int64_t> {
        if (auto known = guestOf(db, who, uid)) return known;
        std::string name = cutBytes(artist, 40);
        if (engine::utf8::trim(name).empty()) return std::nullopt;
        auto id = db.row<int64_t>("SELECT id FROM rappers WHERE who = ? AND name = ? COLLATE NOCASE", who, name);
        bool made = !id;
        if (made) {
            int64_t price = int64_t(std::clamp(fans * 0.05, 2000.0, 1'500'000.0)) / 100 * 100;
            db.exec("INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) VALUES "
                    "(?, ?, 2, ?, 60, 1, 0, 0)",
                    who, name, price);
            id = db.lastId();
        }
        db.exec("INSERT INTO rizidi_guest (who, rapper, uid, made) VALUES (?, ?, ?, ?)", who, *id, uid, made);
        return id;
    });
}

void removeGuest(db::Connection& db, int who, const std::string& uid) {
    db::transaction::run(db, [&] {
        ensure(db);
        auto made =
            db.row<int64_t>("SELECT rapper FROM rizidi_guest WHERE who = ? AND uid = ? AND made = 1", who, uid);
        db.exec("DELETE FROM rizidi_guest WHERE who = ? AND uid = ?", who, uid);
        if (made)
            db.exec("DELETE FROM rappers WHERE who = ?1 AND id = ?2 AND selected = 0 AND NOT EXISTS (SELECT 1 FROM "
                    "rizidi_guest WHERE who = ?1 AND rapper = ?2)",
                    who, *made);
    });
}

void invited(db::Connection& db, int who, const std::string& uid) { setPref(db, who, "invited." + uid, "1"); }

bool accepted(db::Connection& db, int who, const std::string& uid, const Message& answer) {
    if (!answer.invite || !answer.invite->accepted || answer.uid != uid) return false;
    return db::transaction::run(db, [&] {
        if (pref(db, who, "invited." + uid) != "1" || pref(db, who, "accepted." + answer.id)) return false;
        setPref(db, who, "accepted." + answer.id, "1");
        return addGuest(db, who, uid, answer.invite->artist, answer.invite->fans).has_value();
    });
}

} // namespace game::online::card
