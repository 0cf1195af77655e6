#include "character/shop/store.h"

#include "character/shop/jewelry_slots.h"
#include "core/db/transaction.h"
#include "shell/newgame/economy.h"

#include <algorithm>
#include <cmath>

namespace game::shop::store {

namespace {

std::string table(Goods goods) { return goods == Goods::CLOTHES ? "clothes" : "jew"; }

std::vector<Item> items(db::Connection& db, int who, Goods goods, const std::string& which) {
    return db.rows<Item>("SELECT id, price, prestige, bought, now, flex FROM " + table(goods) +
                             " WHERE who = ? AND " + which + " ORDER BY price, id",
                         who);
}

} // namespace

int64_t worth(int64_t price, double rate) { return int64_t(std::floor(double(price) * rate)); }

void stock(db::Connection& db, int who, Goods goods) {
    using namespace newgame;
    db::transaction::run(db, [&] {
        economy::Wardrobe own = economy::wardrobe(db.value<int>("SELECT sex FROM data WHERE who = ?", who));
        std::span<const int64_t> prices = goods == Goods::CLOTHES ? economy::clothes() : economy::jewelry();
        int first = goods == Goods::CLOTHES ? own.first : 1;
        int last = goods == Goods::CLOTHES ? own.last : int(prices.size());
        for (int id = first; id <= last; id++) {
            int64_t price = prices[size_t(id - 1)];
            db.exec("INSERT INTO " + table(goods) +
                        " (who, id, price, prestige, bought, now, flex) SELECT ?1, ?2, ?3, ?4, 0, 0, 0 WHERE NOT "
                        "EXISTS "
                        "(SELECT 1 FROM " +
                        table(goods) + " WHERE who = ?1 AND id = ?2)",
                    who, id, price, price / economy::PRICE_OF_PRESTIGE);
        }
    });
}

std::vector<Item> forSale(db::Connection& db, int who, Goods goods) { return items(db, who, goods, "price > 0"); }
std::vector<Item> owned(db::Connection& db, int who, Goods goods) { return items(db, who, goods, "bought = 1"); }

Prestige prestige(db::Connection& db, int who, Goods goods) {
    return db
        .row<Prestige>("SELECT SUM(prestige * bought), SUM(prestige) FROM " + table(goods) + " WHERE who = ?", who)
        .value_or(Prestige{});
}

bool buy(db::Connection& db, int who, Goods goods, int id) {
    return db::transaction::run(db, [&] {
        auto price = db.row<int64_t>(
            "SELECT price FROM " + table(goods) + " WHERE who = ? AND id = ? AND bought = 0", who, id);
        if (!price || db.exec("UPDATE data SET cash = cash - ?1 WHERE who = ?2 AND cash >= ?1", *price, who) == 0)
            return false;
        db.exec("UPDATE " + table(goods) + " SET bought = 1 WHERE who = ? AND id = ?", who, id);
        return true;
    });
}

bool sell(db::Connection& db, int who, Goods goods, int id) {
    return db::transaction::run(db, [&] {
        auto price = db.row<int64_t>(
            "SELECT price FROM " + table(goods) + " WHERE who = ? AND id = ? AND bought = 1 AND now = 0", who, id);
        if (!price) return false;
        db.exec("UPDATE " + table(goods) + " SET bought = 0 WHERE who = ? AND id = ?", who, id);
        db.exec("UPDATE data SET cash = cash + ? WHERE who = ?", worth(*price, resale::wearable), who);
        return true;
    });
}

void wearOutfit(db::Connection& db, int who, int id) {
    db::transaction::run(db, [&] {
        if (!db.row<int>("SELECT id FROM clothes WHERE who = ? AND id = ? AND bought = 1", who, id)) return;
        db.exec("UPDATE clothes SET now = (id = ?) WHERE who = ?", id, who);
    });
}

void wearJewel(db::Connection& db, int who, int id) {
    db::transaction::run(db, [&] {
        auto worn = db.row<bool>("SELECT now FROM jew WHERE who = ? AND id = ? AND bought = 1", who, id);
        if (!worn) return;
        for (int other = 1; other <= int(jewelry_slots::OF.size()); other++)
            if (jewelry_slots::of(other) == jewelry_slots::of(id))
                db.exec("UPDATE jew SET now = 0 WHERE who = ? AND id = ?", who, other);
        if (!*worn) db.exec("UPDATE jew SET now = 1 WHERE who = ? AND id = ?", who, id);
    });
}

bool markFlexed(db::Connection& db, int who, Goods goods, int id) {
    return db.exec("UPDATE " + table(goods) + " SET flex = 1 WHERE who = ? AND id = ? AND bought = 1 AND flex = 0",
                   who, id) > 0;
}

double flexGain(int64_t price, bool property) {
    return std::min(100.0, std::floor(double(price) / (property ? 10'000 : 1'000)) / 10);
}

void flex(db::Connection& db, int who, double gain) {
    db.exec("UPDATE data SET popularity = MIN(100, popularity + ?) WHERE who = ?", gain, who);
}

} // namespace game::shop::store
