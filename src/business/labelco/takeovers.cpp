// The deals of the player's label with other labels, and with their artists.
#include "business/contracts/store.h"
#include "business/labelco/catalog.h"
#include "business/labelco/deals.h"
#include "business/labelco/empire.h"
#include "business/labelco/schema.h"
#include "career/purse.h"
#include "core/db/transaction.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"
#include "music/era/store.h"
#include "music/scene/catalog.h"

#include <algorithm>
#include <cmath>

namespace game::labelco::empire {

using catalog::PLAYER_ID;

// ---- distribution

std::optional<int> distribution(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    int label = int(kv(db, who, "dist").value_or(0));
    return label > 0 ? std::optional(label) : std::nullopt;
}

double reach(db::Connection& db, int who) { return distribution(db, who) ? deals::DIST.reach : 1; }

std::vector<store::Label> majors(db::Connection& db, int who) {
    constexpr size_t MAJORS = 3;
    std::vector<store::Label> majors = store::labels(db, who);
    std::erase_if(majors, [](const store::Label& label) { return !label.independent(); });
    if (majors.size() > MAJORS) majors.resize(MAJORS);
    return majors;
}

Outcome signDistribution(db::Connection& db, int who, int label) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!store::mine(db, who)) return refuse(strings::FOUND_FIRST);
        if (distribution(db, who)) return refuse(strings::DIST_ALREADY);
        auto open = majors(db, who);
        if (std::ranges::find(open, label, &store::Label::id) == open.end()) return refuse(strings::GONE);
        kv(db, who, "dist", label);
        kv(db, who, "distSince", nowAbs(db, who));
        return done(strings::DIST_SIGNED);
    });
}

Outcome endDistribution(db::Connection& db, int who) {
    if (!distribution(db, who)) return refuse(strings::GONE);
    if (nowAbs(db, who) - kv(db, who, "distSince").value_or(0) < deals::DIST.minWeeks)
        return refuse(strings::DIST_LOCKED);
    kv(db, who, "dist", 0);
    return done(strings::DIST_ENDED);
}

// ---- imprints

std::vector<Imprint> imprints(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return db.rows<Imprint>("SELECT name, genre FROM label_imprint WHERE who = ? ORDER BY id", who);
}

Outcome foundImprint(db::Connection& db, int who, std::string_view text, std::string_view genre) {
    constexpr size_t SHORTEST = 2, LONGEST = 32; // characters
    return db::transaction::run(db, [&]() -> Outcome {
        if (!store::mine(db, who)) return refuse(strings::FOUND_FIRST);
        if (int(imprints(db, who).size()) >= deals::IMPRINT.max) return refuse(strings::IMPRINT_MAX);
        std::string name(engine::utf8::trim(text));
        size_t length = engine::utf8::count(name);
        if (length < SHORTEST || length > LONGEST) return refuse(strings::NAME_BAD);
        if (Outcome paid = purse::pay(db, who, {.cash = store::price(db, who, deals::IMPRINT.cost)}); !paid)
            return paid;
        db.exec("INSERT INTO label_imprint (who, id, name, genre, foundedAbs) VALUES (?, NULL, ?, ?, ?)", who, name,
                genre.empty() ? genres::DEFAULT : genre, nowAbs(db, who));
        return done(strings::IMPRINT_OPEN);
    });
}

double appeal(db::Connection& db, int who, std::string_view genre) {
    auto all = imprints(db, who);
    return std::ranges::find(all, genre, &Imprint::genre) == all.end() ? 1 : deals::IMPRINT.appeal;
}

// ---- back catalogues

// What an artist's releases up to a week still bring.
static int64_t catalogRevenue(db::Connection& db, int64_t artist, int until) {
    auto score = [&](scene::catalog::Kind kind) {
        const scene::catalog::Chart& chart = scene::catalog::chart(kind);
        return db.value<int64_t>("SELECT SUM(score) FROM " + chart.releases + " s CROSS JOIN " + chart.heard +
                                     " h ON h.id = s.id WHERE s.artist = ? AND s.t0 <= ?",
                                 artist, until);
    };
    int64_t songs = score(scene::catalog::Kind::SONGS), albums = score(scene::catalog::Kind::ALBUMS);
    return model::revenue(songs, albums);
}

std::vector<CatalogOffer> catalogs(db::Connection& db, int who) {
    constexpr size_t MOST = 20;
    if (!schema::enabled || !db.has("npc_artist")) return {};
    int now = nowAbs(db, who);
    store::Revenues revenues = store::revenues(db, who);
    std::vector<CatalogOffer> offers;
    for (auto& [artist, name, genre, taken] : db.rows<int64_t, std::string, std::string, bool>(
             "SELECT id, name, genre, EXISTS (SELECT 1 FROM label_catalog c WHERE c.who = a.who AND artist = a.id) "
             "OR EXISTS (SELECT 1 FROM label_roster r WHERE r.who = a.who AND artist = a.id AND state = 'active') "
             "FROM npc_artist a WHERE who = ? AND (SELECT COUNT(*) FROM (SELECT 1 FROM npc_songs s WHERE s.artist "
             "= a.id LIMIT 3)) = 3 ORDER BY power DESC, id LIMIT 60",
             who)) {
        if (taken) continue;
        auto [songs, first] = *db.row<int, int>("SELECT COUNT(*), MIN(t0) FROM npc_songs WHERE artist = ?", artist);
        auto earned = revenues.find(artist);
        int64_t weekly = earned == revenues.end() ? 0 : earned->second;
        offers.push_back({artist, name, genre, songs, weekly,
                          store::price(db, who, deals::catalogPrice(weekly * 48, (now - first) / 48.0))});
    }
    std::ranges::stable_sort(offers, std::greater(), &CatalogOffer::weekly);
    if (offers.size() > MOST) offers.resize(MOST);
    return offers;
}

Outcome buyCatalog(db::Connection& db, int who, int64_t artist) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (!store::mine(db, who)) return refuse(strings::FOUND_FIRST);
        auto offers = catalogs(db, who);
        auto offer = std::ranges::find(offers, artist, &CatalogOffer::artist);
        if (offer == offers.end()) return refuse(strings::GONE);
        if (Outcome paid = purse::pay(db, who, {.cash = offer->price}); !paid) return paid;
        db.exec("INSERT INTO label_catalog (who, artist, boughtAbs, price) "
                "VALUES (?, ?, ?, ?)",
                who, artist, nowAbs(db, who), offer->price);
        return done(strings::CATALOG_BOUGHT);
    });
}

// ---- whole labels

std::vector<Target> targets(db::Connection& db, int who) {
    int64_t market = 0;
    for (auto [artist, weekly] : store::revenues(db, who)) market += weekly * 48;
    std::vector<Target> targets;
    for (const store::Label& label : store::labels(db, who))
        if (deals::canAcquire(label.independent(), label.prestige, label.share))
            targets.push_back(
                {label, store::price(db, who, deals::acquisitionPrice(label.share, market, label.prestige))});
    return targets;
}

Outcome acquire(db::Connection& db, int who, int label) {
    constexpr int LEGAL = 3, SHOCK = 65; // nobody is happier than this about a new owner
    return db::transaction::run(db, [&]() -> Outcome {
        if (!store::mine(db, who)) return refuse(strings::FOUND_FIRST);
        if (effects(db, who).legal < LEGAL) return refuse(strings::NEED_LEGAL_3);
        auto open = targets(db, who);
        auto target = std::ranges::find(open, label, &Target::id);
        if (target == open.end()) return refuse(strings::NOT_FOR_SALE);
        if (Outcome paid = purse::pay(db, who, {.cash = target->price}); !paid) return paid;
        for (auto [artist, until] : db.rows<int64_t, int>(
                 "SELECT artist, untilAbs FROM label_roster WHERE who = ? AND labelId = ? AND state = 'active'",
                 who, label))
            era::store::stayUntil(db, who, artist, time::calendar::yearOf(until));
        db.exec("UPDATE label_roster SET labelId = ?, morale = MIN(morale, ?) WHERE who = ? AND labelId = ? AND "
                "state = 'active'",
                PLAYER_ID, SHOCK, who, label);
        db.exec("UPDATE label_co SET owner = 'acquired', share = 0 WHERE who = ? AND id = ?", who, label);
        if (distribution(db, who) == label) kv(db, who, "dist", 0); // it distributes nobody any more
        if (db.row<int>("SELECT 1 FROM labels WHERE who = ? AND now = 1 AND name = ?", who, target->name))
            contracts::store::end(db, who); // nobody owes records to a label of their own
        return done(strings::ACQUIRED);
    });
}

// ---- poaching

std::vector<PoachTarget> poachable(db::Connection& db, int who) {
    if (!schema::enabled || !db.has("npc_artist")) return {};
    store::Revenues revenues = store::revenues(db, who);
    double prices = store::priceFactor(db, who);
    auto priced = [&](int64_t amount) { return int64_t(std::floor(double(amount) * prices)); };
    int now = nowAbs(db, who);
    std::vector<PoachTarget> targets;
    for (auto& [artist, name, power, until, label, prestige] :
         db.rows<int64_t, std::string, int, int, std::string, double>(
             "SELECT a.id, a.name, power, untilAbs, c.name, prestige FROM label_roster r JOIN label_co c ON c.who "
             "= r.who AND c.id = labelId AND owner = 'npc' JOIN npc_artist a ON a.id = artist WHERE r.who = ? AND "
             "state = 'active' ORDER BY power DESC, a.id LIMIT 25",
             who)) {
        PoachTarget target{artist, name, power, until, label, prestige};
        auto earned = revenues.find(artist);
        target.buyout =
            priced(deals::buyout(std::max(0, until - now), earned == revenues.end() ? 0 : earned->second));
        target.ask = model::ask(power);
        target.ask.advance = priced(target.ask.advance);
        targets.push_back(target);
    }
    return targets;
}

Outcome poach(db::Connection& db, int who, int64_t artist) {
    constexpr int LEGAL = 4;
    return db::transaction::run(db, [&]() -> Outcome {
        auto own = store::mine(db, who);
        if (!own) return refuse(strings::FOUND_FIRST);
        int legal = effects(db, who).legal;
        if (legal < LEGAL) return refuse(strings::NEED_LEGAL_4);
        auto open = poachable(db, who);
        auto target = std::ranges::find(open, artist, &PoachTarget::artist);
        if (target == open.end()) return refuse(strings::GONE);
        if (Outcome able = purse::afford(db, who, {.cash = target->price()}); !able) return able;

        add(db, who, "poached", 1); // rivals hear of every attempt
        if (random(db, who, "poach" + std::to_string(artist)).fraction() >=
            deals::poachChance(own->prestige, target->prestige, legal))
            return inVain(strings::POACH_NO);
        if (Outcome paid = purse::pay(db, who, {.cash = target->price()}); !paid) return paid;
        int now = nowAbs(db, who);
        const model::ArtistAsk& ask = target->ask;
        store::sign(db, who, {PLAYER_ID, artist, now, now + ask.weeks, ask.royalty, ask.advance, 70, 2});
        return done(strings::POACHED);
    });
}

// ---- weekly

DealsWeek dealsWeek(db::Connection& db, int who, const store::Revenues& revenues) {
    DealsWeek week;
    for (const RosterRow& row : roster(db, who))
        if (auto earned = revenues.find(row.artist); row.deal360 && earned != revenues.end())
            week.income += deals::extra360(earned->second);
    // A bought catalogue pays for what was in it, as long as that scores.
    for (auto [artist, bought, price] :
         db.rows<int64_t, int, int64_t>("SELECT artist, boughtAbs, price FROM label_catalog WHERE who = ?", who))
        week.income += deals::catalogWeek(price, catalogRevenue(db, artist, bought));
    week.costs = int64_t(imprints(db, who).size()) * store::price(db, who, deals::IMPRINT.overhead);
    return week;
}

std::vector<Lured> retaliation(db::Connection& db, int who) {
    constexpr double UNHAPPY = 45;
    double attempts = kv(db, who, "poached").value_or(0);
    if (attempts <= 0) return {};
    std::vector<store::Label> rivals = store::labels(db, who);
    std::erase_if(rivals, [](const store::Label& label) { return !label.independent(); });
    if (rivals.empty()) return {};

    double chance = std::min(0.1, 0.02 * attempts);
    ChartRandom luck = random(db, who, "retaliation");
    int now = nowAbs(db, who);
    std::vector<Lured> lured;
    for (const RosterRow& row : roster(db, who)) {
        if (row.morale >= UNHAPPY || luck.fraction() >= chance) continue;
        const store::Label& rival = luck.pick(rivals);
        model::ArtistAsk ask = model::ask(row.power);
        store::sign(db, who, {rival.id, row.artist, now, now + ask.weeks, ask.royalty, ask.advance});
        lured.push_back({rival.name, row.name});
    }
    return lured;
}

} // namespace game::labelco::empire
