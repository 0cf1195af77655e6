#include "character/tattoos/store.h"

#include "career/purse.h"
#include "core/db/transaction.h"
#include "engine/base/files.h"
#include "ui/photo.h"

namespace game::tattoos::store {

int64_t nextNumber(db::Connection& db) { return db.value<int64_t>("SELECT MAX(id) FROM tattoos") + 1; }

std::vector<Tattoo> all(db::Connection& db, int who) {
    return db.rows<Tattoo>(
        "SELECT type, id, image, x, y, size, rotation, opacity FROM tattoos WHERE who = ? ORDER BY id", who);
}

int64_t price(const Tattoo& tattoo) { return tattoo.type == Tattoo::OWN_PICTURE ? PICTURE_PRICE : DESIGN_PRICE; }

Outcome buy(db::Connection& db, int who, const Tattoo& tattoo) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (Outcome paid = purse::pay(db, who, {.cash = price(tattoo)}); !paid) return paid;
        int64_t id = nextNumber(db);
        bool own = tattoo.type == Tattoo::OWN_PICTURE;
        // Its file is named by the number that was next when it was picked.
        if (own && tattoo.id != id) return refuse("CHOOSE YOUR PICTURE AGAIN");
        db.exec("INSERT INTO tattoos (who, id, type, image, x, y, size, rotation, opacity, laser) "
                "VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, 0)",
                who, id, tattoo.type, own ? id : tattoo.image, tattoo.x, tattoo.y, tattoo.size, tattoo.rotation,
                tattoo.opacity);
        return done();
    });
}

Outcome remove(db::Connection& db, int who, int64_t id) {
    std::optional<int> type = db.row<int>("SELECT type FROM tattoos WHERE who = ? AND id = ?", who, id);
    if (!type) return refuse("IT IS GONE ALREADY");
    Outcome removed = db::transaction::run(db, [&]() -> Outcome {
        if (Outcome paid = purse::pay(db, who, {.cash = LASER_PRICE}); !paid) return paid;
        db.exec("DELETE FROM tattoos WHERE who = ? AND id = ?", who, id);
        return done();
    });
    if (removed && *type == Tattoo::OWN_PICTURE)
        engine::files::remove(ui::avatar::pictureOf({.type = *type, .id = id, .image = id}));
    return removed;
}

} // namespace game::tattoos::store
