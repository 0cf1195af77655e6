#include "music/promotion/store.h"

#include "career/purse.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "music/promotion/model.h"
#include "music/video/store.h"

namespace game::promotion::store {

// ---- paid, after the release

std::vector<Item> items(db::Connection& db, int who, What what, int64_t album) {
    std::string select = "SELECT id, title, views, year, promo, ";
    if (what == What::VIDEO)
        return db.rows<Item>(
            select + "0 FROM videos WHERE who = ? AND released = 1 ORDER BY year DESC, week DESC, id DESC", who);
    select += "album FROM songs WHERE who = ?1 AND released = 1 ";
    if (album > 0) return db.rows<Item>(select + "AND (album = ?2 OR album2 = ?2) ORDER BY track, id", who, album);
    return db.rows<Item>(select + "ORDER BY year DESC, month DESC, track DESC", who);
}

std::string title(db::Connection& db, int who, What what, int64_t id) {
    const char* table = what == What::VIDEO ? "videos" : "songs";
    return db.value<std::string>(std::string("SELECT title FROM ") + table + " WHERE who = ? AND id = ?", who, id);
}

int64_t Offer::price(int tier) const { return tier == free ? 0 : model::PROMO_TIERS.at(size_t(tier - 1)).price; }

Offer offer(db::Connection& db, int who, int64_t song) {
    return {career::record(db, who).cash,
            db.value<int>(
                "SELECT current.promo FROM labels current JOIN labels own ON own.name = current.name JOIN songs "
                "ON songs.label = own.id WHERE current.who = ?1 AND current.now = 1 AND own.who = ?1 AND "
                "songs.who = ?1 AND songs.id = ?2",
                who, song)};
}

Outcome buy(db::Connection& db, int who, What what, int64_t id, int tier) {
    return db::transaction::run(db, [&]() -> Outcome {
        // A song is promoted once, a video again and again.
        const char* table = what == What::VIDEO ? "videos" : "songs";
        auto held = db.row<int>(
            std::string("SELECT promo FROM ") + table + " WHERE who = ? AND id = ? AND released = 1", who, id);
        if (!held || (what == What::SONG && *held > 0)) return refuse("NOT AVAILABLE");
        int64_t price = offer(db, who, id).price(tier);
        if (Outcome paid = purse::pay(db, who, {.cash = price}); !paid) return paid;
        db.exec(std::string("UPDATE ") + table + " SET promo = ? WHERE who = ? AND id = ?", tier, who, id);
        if (what == What::VIDEO) video::store::promoted(db, who, id);
        return done();
    });
}

// ---- announced, before it

namespace {
const char* table(Coming coming) { return coming == Coming::ALBUM ? "albums" : "songs"; }
} // namespace

int stepCount(Coming coming) { return coming == Coming::ALBUM ? 6 : 4; }

std::vector<Announced> coming(db::Connection& db, int who, Coming coming) {
    return db.rows<Announced>(
        coming == Coming::ALBUM ? "SELECT id, name, promo FROM albums WHERE who = ? AND released = 0 ORDER BY id"
                                : "SELECT id, title, promo FROM songs WHERE who = ? AND released = 0 AND album = 1 "
                                  "AND album2 = 0 ORDER BY id",
        who);
}

int steps(db::Connection& db, int who, Coming coming, int64_t id) {
    return db.value<int>(std::string("SELECT promo FROM ") + table(coming) + " WHERE who = ? AND id = ?", who, id);
}

Outcome announce(db::Connection& db, int who, Coming coming, int64_t id, int next) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto steps = db.row<int>(std::string("SELECT promo FROM ") + table(coming) +
                                     " WHERE who = ? AND id = ? AND released = 0",
                                 who, id);
        if (!steps || next != *steps + 1 || next > stepCount(coming)) return refuse("NOT AVAILABLE");
        if (Outcome paid = purse::pay(db, who, {.energy = model::STEP_ENERGY}); !paid) return paid;
        db.exec(std::string("UPDATE ") + table(coming) + " SET promo = ? WHERE who = ? AND id = ?", next, who, id);
        return done();
    });
}

} // namespace game::promotion::store
