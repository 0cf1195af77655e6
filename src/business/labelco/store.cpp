#include "business/labelco/store.h"

#include "business/labelco/catalog.h"
#include "business/labelco/deals.h"
#include "business/labelco/empire.h"
#include "business/labelco/schema.h"
#include "business/labelco/strings.h"
#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"
#include "music/era/store.h"
#include "music/scene/catalog.h"
#include "music/scene/schema.h"

#include <algorithm>
#include <cmath>

namespace game::labelco::store {

using catalog::PLAYER_ID;
using engine::utf8::upper;

namespace {

const std::string LABEL =
    "SELECT id, name, owner, prestige, founded, genre, share, (SELECT COUNT(*) FROM label_roster "
    "r WHERE r.who = c.who AND state = 'active' AND labelId = c.id) FROM label_co c ";

// Releases that are older don't score.
int alive(db::Connection& db, int who, scene::catalog::Kind kind) {
    return empire::nowAbs(db, who) - 1 - scene::catalog::chart(kind).life;
}

} // namespace

std::optional<Label> label(db::Connection& db, int who, int id) {
    if (!schema::enabled) return {};
    return db.row<Label>(LABEL + "WHERE who = ? AND id = ?", who, id);
}

std::optional<Label> mine(db::Connection& db, int who) { return label(db, who, PLAYER_ID); }

std::vector<Label> labels(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db.rows<Label>(LABEL + "WHERE who = ? ORDER BY share DESC, prestige DESC, id", who);
}

Revenues revenues(db::Connection& db, int who) {
    if (!db.has("npc_artist")) return {};
    using scene::catalog::Kind;
    std::unordered_map<int64_t, std::pair<int64_t, int64_t>> sold;
    auto sum = [&](Kind kind, auto part) {
        int since = alive(db, who, kind);
        auto heard = scene::schema::heard(db, who, kind);
        for (const scene::schema::Heard& release : *heard)
            if (release.t0 > since) sold[release.artist].*part += release.score;
    };
    sum(Kind::SONGS, &std::pair<int64_t, int64_t>::first);
    sum(Kind::ALBUMS, &std::pair<int64_t, int64_t>::second);
    Revenues revenues;
    for (auto& [artist, both] : sold) revenues[artist] = model::revenue(both.first, both.second);
    return revenues;
}

std::vector<Artist> roster(db::Connection& db, int who, int label) {
    if (!schema::enabled) return {};
    Revenues money = revenues(db, who);
    auto artists = db.rows<Artist>(
        "SELECT a.id, name, genre, power, MAX(untilAbs - ?, 0), 0 FROM label_roster r JOIN npc_artist a ON a.id = "
        "artist WHERE r.who = ? AND state = 'active' AND labelId = ? ORDER BY power DESC, a.id",
        empire::nowAbs(db, who), who, label);
    for (Artist& artist : artists)
        if (auto found = money.find(artist.id); found != money.end()) artist.revenue = found->second;
    return artists;
}

std::vector<Release> discography(db::Connection& db, int who, int label, int limit) {
    if (!schema::enabled) return {};
    auto since = [&](int oldest) {
        std::string sql;
        for (auto [table, heard, album] :
             {std::tuple{"npc_songs", "heard_songs", "0"}, {"npc_albums", "heard_albums", "1"}})
            sql += std::string("SELECT s.title, a.name, ") + album + ", t0, COALESCE((SELECT score FROM " + heard +
                   " h WHERE h.id = s.id), 0), strength FROM " + table +
                   " s CROSS JOIN label_roster r ON r.who = s.who AND r.artist = s.artist AND labelId = ?2 AND t0 "
                   "BETWEEN since AND untilAbs JOIN npc_artist a ON a.id = s.artist WHERE s.who = ?1 AND t0 > ?3 "
                   "UNION ALL ";
        // The player releases on the own label whatever no other label holds.
        sql += "SELECT s.title, d.name, 0, s.year * 48 + s.month AS t0, s.views, 0 FROM songs s JOIN data d ON "
               "d.who = s.who JOIN label_co c ON c.who = s.who AND c.id = ?2 AND c.owner = 'player' WHERE s.who = "
               "?1 AND s.released = 1 AND COALESCE(s.label, 0) = 0 AND s.year * 48 + s.month >= MAX(founded * 48, "
               "?3) ORDER BY 4 DESC LIMIT ?4";
        return db.rows<Release>(sql, who, label, oldest, limit);
    };
    constexpr int RECENT = 96; // weeks: enough for most labels, and quickly read
    auto recent = since(empire::nowAbs(db, who) - RECENT);
    return int(recent.size()) == limit ? recent : since(0);
}

std::vector<double> history(db::Connection& db, int who, int label) {
    if (!schema::enabled) return {};
    return db.rows<double>("SELECT share FROM label_share WHERE who = ? AND labelId = ? ORDER BY abs", who, label);
}

std::vector<Books> finances(db::Connection& db, int who, int weeks) {
    auto books = db.rows<Books>("SELECT abs, income, costs FROM label_week WHERE who = ? ORDER BY abs DESC LIMIT ?",
                                who, weeks);
    std::ranges::reverse(books);
    return books;
}

std::vector<double> profits(db::Connection& db, int who, int weeks) {
    if (!db.has("label_week")) return {};
    return db.rows<double>("SELECT income - own - costs FROM label_week WHERE who = ? ORDER BY abs DESC LIMIT ?",
                           who, weeks);
}

std::unordered_map<int64_t, double> boosts(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    staff::Effects effects = empire::effects(db, who);
    double reach = empire::reach(db, who);
    std::unordered_map<int, double> prestige;
    for (auto [label, its] : db.rows<int, double>("SELECT id, prestige FROM label_co WHERE who = ?", who))
        prestige[label] = its;
    auto contracts =
        db.same<int64_t, int>("SELECT artist, labelId FROM label_roster WHERE who = ? AND state = 'active'", who);
    std::unordered_map<int64_t, double> boosts;
    boosts.reserve(contracts->size());
    for (auto [artist, label] : *contracts)
        if (auto its = prestige.find(label); label != PLAYER_ID && its != prestige.end())
            boosts[artist] = 1 + 0.15 * (its->second - 50) / 100;
    if (!prestige.contains(PLAYER_ID)) return boosts;
    for (auto [artist, marketing] : db.rows<int64_t, int>(
             "SELECT artist, marketing FROM label_roster WHERE who = ? AND state = 'active' AND labelId = ?", who,
             PLAYER_ID))
        boosts[artist] = staff::lift(catalog::marketing(marketing).lift, effects) * effects.strength * reach;
    return boosts;
}

double priceFactor(db::Connection& db, int who) {
    return difficulty::effects::factorOf(db, who, &difficulty::profiles::DifficultyProfile::prices, 1);
}
int64_t price(db::Connection& db, int who, int64_t amount) {
    return int64_t(std::floor(double(amount) * priceFactor(db, who)));
}

// ---- the player's label

std::string newestGenre(db::Connection& db, int who) {
    if (!db.has("item_genre")) return "";
    return db.value<std::string>(
        "SELECT genre FROM item_genre WHERE who = ? AND kind = 'song' ORDER BY id DESC LIMIT 1", who);
}

std::vector<std::string> nameOptions(db::Connection& db, int who) {
    std::string stage = career::record(db, who).name;
    std::vector<std::string> names;
    for (const char* pattern : catalog::NAMES) names.push_back(i18n::fill(pattern, {stage.empty() ? "My" : stage}));
    return names;
}

Outcome found(db::Connection& db, int who, size_t name, std::string_view genre) {
    return db::transaction::run(db, [&]() -> Outcome {
        career::Record me = career::record(db, who);
        if (!schema::enabled || !me.exists()) return refuse("");
        if (mine(db, who)) return refuse("YOU ALREADY HAVE A LABEL");
        if (!me.free()) return refuse("NOT POSSIBLE FROM PRISON");
        if (me.popularity < catalog::FOUND.popularity)
            return refuse("NEEDS POPULARITY " + std::to_string(catalog::FOUND.popularity));
        if (Outcome paid = purse::pay(db, who, {.cash = price(db, who, catalog::FOUND.cost)}); !paid) return paid;
        constexpr int PRESTIGE = 30;
        auto names = nameOptions(db, who);
        db.exec("INSERT INTO label_co (who, id, name, owner, prestige, founded, genre, share) "
                "VALUES (?, ?, ?, 'player', ?, ?, ?, 0)",
                who, PLAYER_ID, names[name < names.size() ? name : 0], PRESTIGE, me.year,
                genre.empty() ? genres::DEFAULT : genre);
        return done(strings::hq::FOUNDED);
    });
}

bool listed(db::Connection& db, int who) {
    return (db.has("stock_ipo") &&
            db.value<bool>("SELECT EXISTS (SELECT 1 FROM stock_ipo WHERE who = ? AND state = 'listed')", who)) ||
           (db.has("online_listing") &&
            db.value<bool>("SELECT EXISTS (SELECT 1 FROM online_listing WHERE who = ? AND kind = 'label')", who));
}

double stake(db::Connection& db, int who) {
    if (!db.has("stock_ipo")) return 1;
    return db
        .row<double>("SELECT COALESCE((SELECT shares FROM stock_holding h WHERE h.who = i.who AND h.ticker = "
                     "i.ticker), 0) / totalShares FROM stock_ipo i WHERE who = ? AND state = 'listed'",
                     who)
        .value_or(1);
}

Outcome close(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!mine(db, who) || listed(db, who)) return refuse("NOT AVAILABLE");
        int now = empire::nowAbs(db, who);
        for (int64_t artist :
             db.rows<int64_t>("SELECT artist FROM label_roster WHERE who = ? AND state = 'active' AND labelId = ?",
                              who, PLAYER_ID))
            leave(db, who, artist, now);
        for (std::string table : {"label_staff", "label_imprint", "label_week"})
            db.exec("DELETE FROM " + table + " WHERE who = ?", who);
        empire::kv(db, who, "dist", 0);
        db.exec("DELETE FROM label_co WHERE who = ? AND id = ?", who, PLAYER_ID);
        return done();
    });
}

std::vector<Candidate> candidates(db::Connection& db, int who) {
    constexpr int SOON = 8; // weeks
    if (!schema::enabled || !db.has("npc_artist")) return {};
    career::Record today = career::record(db, who);
    double prices = priceFactor(db, who);
    auto inactive = era::store::inactive(db, who, today.year);
    std::vector<Candidate> found;
    for (auto& [artist, name, genre, power, label, until] :
         db.rows<int64_t, std::string, std::string, int, int, int>(
             "SELECT a.id, name, genre, power, labelId, untilAbs FROM npc_artist a LEFT JOIN label_roster r ON "
             "r.who = a.who AND r.artist = a.id AND state = 'active' WHERE a.who = ? AND (labelId IS NULL OR "
             "(labelId != ? AND untilAbs <= ?)) ORDER BY power DESC, a.id",
             who, PLAYER_ID, today.abs() + SOON)) {
        if (inactive.contains(artist)) continue;
        model::ArtistAsk ask = model::ask(power);
        ask.advance = int64_t(std::floor(double(ask.advance) * prices));
        found.push_back({artist, name, genre, power, label, label ? std::max(until - today.abs(), 0) : 0, ask});
    }
    return found;
}

int64_t advanceOf(const Candidate& artist, const catalog::Offer& offer) {
    return int64_t(std::floor(double(artist.ask.advance) * offer.advance));
}

Outcome offer(db::Connection& db, int who, int64_t artist, std::string_view offerKey) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto own = mine(db, who);
        if (!own) return refuse(strings::FOUND_FIRST);
        auto kind = std::ranges::find(catalog::OFFERS, offerKey, &catalog::Offer::key);
        auto all = candidates(db, who);
        auto candidate = std::ranges::find(all, artist, &Candidate::artist);
        if (kind == catalog::OFFERS.end() || candidate == all.end()) return refuse("NOT AVAILABLE");

        const model::ArtistAsk& ask = candidate->ask;
        int64_t advance = advanceOf(*candidate, *kind);
        double royalty = ask.royalty + kind->royalty;
        if (Outcome able = purse::afford(db, who, {.cash = advance}); !able) return able;
        staff::Effects effects = empire::effects(db, who);
        if (kind->needsLegal > 0) {
            if (effects.legal < kind->needsLegal) return refuse(strings::NEED_LEGAL_2);
            ChartRandom mood = empire::random(db, who, "360:" + std::to_string(artist));
            if (!deals::accepts360(candidate->power, mood)) return refuse(strings::NO_360);
        }

        double value = model::offerValue(advance, royalty, ask, own->prestige, own->share) * effects.offer *
                       empire::appeal(db, who, candidate->genre);
        ChartRandom random = empire::random(db, who, "offer:" + std::to_string(artist));
        double best = 0;
        std::optional<Label> rival;
        for (const Label& other : labels(db, who)) {
            if (!other.independent()) continue;
            // Both are drawn each time, so that nobody's bid depends on who else is interested.
            double interest = random.fraction(), bid = model::rivalBid(other.prestige, other.share, random);
            if (interest >= (other.genre == candidate->genre ? 1 : 0.6) || bid <= best) continue;
            best = bid;
            rival = other;
        }

        int now = empire::nowAbs(db, who);
        if (best > value) {
            if (candidate->label == 0)
                sign(db, who, {rival->id, artist, now, now + ask.weeks, ask.royalty, ask.advance});
            return inVain(upper(candidate->name) + " CHOSE " + upper(rival->name));
        }
        if (Outcome paid = purse::pay(db, who, {.cash = advance}); !paid) return paid;
        sign(db, who, {PLAYER_ID, artist, now, now + ask.weeks, royalty, advance, 75, 2});
        if (kind->key == "deal360")
            db.exec("INSERT INTO label_deal (who, artist, kind, cut, sinceAbs) "
                    "VALUES (?, ?, '360', ?, ?)",
                    who, artist, deals::CUT360, now);
        return done(upper(candidate->name) + " SIGNED!");
    });
}

Outcome setMarketing(db::Connection& db, int who, int64_t artist, int tier) {
    tier = std::clamp(tier, 1, int(catalog::MARKETING.size()));
    if (!db.exec("UPDATE label_roster SET marketing = ? WHERE who = ? AND artist = ? AND labelId = ? AND state = "
                 "'active'",
                 tier, who, artist, PLAYER_ID))
        return refuse(strings::NOT_YOURS);
    return done();
}

Outcome drop(db::Connection& db, int who, int64_t artist) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!empire::rosterRow(db, who, artist)) return refuse(strings::NOT_YOURS);
        leave(db, who, artist, empire::nowAbs(db, who));
        return done(strings::DROPPED);
    });
}

// ---- contracts

void leave(db::Connection& db, int who, int64_t artist, int now) {
    db.exec(
        "UPDATE label_roster SET state = 'left', untilAbs = ? WHERE who = ? AND artist = ? AND state = 'active'",
        now, who, artist);
    db.exec("DELETE FROM label_deal WHERE who = ? AND artist = ?", who, artist); // it belonged to that contract
}

void letRetired(db::Connection& db, int who) {
    career::Record today = career::record(db, who);
    std::set<int64_t> retired = era::store::inactive(db, who, today.year);
    for (int64_t artist : db.rows<int64_t>(
             "SELECT artist FROM label_roster WHERE who = ? AND labelId != ? AND state = 'active'", who, PLAYER_ID))
        if (retired.contains(artist)) leave(db, who, artist, today.abs());
}

void sign(db::Connection& db, int who, const Contract& c) {
    leave(db, who, c.artist, c.since);
    db.exec("INSERT INTO label_roster (who, labelId, artist, since, untilAbs, royalty, advance, morale, "
            "marketing, state) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, 'active')",
            who, c.label, c.artist, c.since, c.until, c.royalty, c.advance, c.morale, c.marketing);
    if (c.label == PLAYER_ID) era::store::stayUntil(db, who, c.artist, time::calendar::yearOf(c.until));
}

} // namespace game::labelco::store
