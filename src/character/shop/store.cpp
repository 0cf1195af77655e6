#include "character/shop/store.h"

#include "career/purse.h"
#include "career/record.h"
#include "character/shop/economy.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "ui/jewelry_slots.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::shop::store {

namespace {

struct Shelf {
    const char* table;
    double resale;
    const char* columns; // prestige, bought, worn, flexed, cost, gain
};
const Shelf& shelf(Goods goods) {
    static constexpr std::array<Shelf, 5> SHELVES{
        {{"clothes", resale::wearable, "prestige, bought, now, flex, 0, 0"},
         {"jew", resale::wearable, "prestige, bought, now, flex, 0, 0"},
         {"vehicles", resale::vehicle, "prestige, bought, 0, flex, faxes, 0"},
         {"houses", resale::home, "prestige, bought, 0, flex, faxes, 0"},
         {"merch", resale::factory, "0, bought, 0, 0, taxes, gain"}}};
    return SHELVES[size_t(goods)];
}
std::string table(Goods goods) { return shelf(goods).table; }

std::vector<Item> items(db::Connection& db, int who, Goods goods, const std::string& which) {
    return db.rows<Item>("SELECT id, price, " + std::string(shelf(goods).columns) + " FROM " + table(goods) +
                             " WHERE who = ? AND " + which + " ORDER BY price, id",
                         who);
}

bool knows(db::Connection& db, int who, Goods goods, int id) {
    return db.row<int>("SELECT id FROM " + table(goods) + " WHERE who = ? AND id = ?", who, id).has_value();
}

void stockWearables(db::Connection& db, int who, Goods goods) {
    economy::Wardrobe own = economy::wardrobe(career::record(db, who).sex);
    std::span<const int64_t> prices = goods == Goods::CLOTHES ? economy::clothes() : economy::jewelry();
    int first = goods == Goods::CLOTHES ? own.first : 1;
    int last = goods == Goods::CLOTHES ? own.last : int(prices.size());
    for (int id = first; id <= last; id++) {
        int64_t price = prices[size_t(id - 1)];
        if (!knows(db, who, goods, id))
            db.exec("INSERT INTO " + table(goods) +
                        " (who, id, price, prestige, bought, now, flex) VALUES (?, ?, ?, ?, 0, 0, 0)",
                    who, id, price, price / economy::PRICE_OF_PRESTIGE);
    }
}

void stockProperty(db::Connection& db, int who, Goods goods) {
    int id = 0;
    for (const economy::Good& good : goods == Goods::VEHICLES ? economy::vehicles() : shop::economy::houses())
        if (!knows(db, who, goods, ++id))
            db.exec("INSERT INTO " + table(goods) +
                        " (who, id, price, faxes, prestige, bought, flex) VALUES (?, ?, ?, ?, ?, 0, 0)",
                    who, id, good.price, good.cost, good.prestige);
}

void stockFactories(db::Connection& db, int who) {
    int id = 0;
    for (const economy::Merch& line : shop::economy::merch())
        if (db.exec("UPDATE merch SET price = ?, taxes = ?, gain = ? WHERE who = ? AND id = ?", line.price,
                    line.cost, line.gain, who, ++id) == 0)
            db.exec("INSERT INTO merch (who, id, name, price, taxes, gain, bought) VALUES (?, ?, '', ?, ?, ?, 0)",
                    who, id, line.price, line.cost, line.gain);
}

} // namespace

int64_t worth(int64_t price, Goods goods) { return int64_t(std::floor(double(price) * shelf(goods).resale)); }

void stock(db::Connection& db, int who, Goods goods) {
    db::transaction::run(db, [&] {
        switch (goods) {
        case Goods::CLOTHES:
        case Goods::JEWELRY: return stockWearables(db, who, goods);
        case Goods::VEHICLES:
        case Goods::HOUSES: return stockProperty(db, who, goods);
        case Goods::FACTORIES: return stockFactories(db, who);
        }
    });
}

std::vector<Item> forSale(db::Connection& db, int who, Goods goods) {
    std::vector<Item> all = items(db, who, goods, "price > 0");
    career::Record me = career::record(db, who);
    if (goods == Goods::FACTORIES)
        std::erase_if(all, [&](const Item& item) {
            return !item.bought && economy::merch()[size_t(item.id - 1)].since > me.year;
        });
    for (Item& item : all) item.cost = int64_t(difficulty::effects::upkeep(me.level, double(item.cost)));
    return all;
}
std::vector<Item> owned(db::Connection& db, int who, Goods goods) { return items(db, who, goods, "bought = 1"); }

Prestige prestige(db::Connection& db, int who, Goods goods) {
    return db
        .row<Prestige>("SELECT SUM(prestige * bought), SUM(prestige) FROM " + table(goods) + " WHERE who = ?", who)
        .value_or(Prestige{});
}

Outcome buy(db::Connection& db, int who, Goods goods, int id) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto price = db.row<int64_t>(
            "SELECT price FROM " + table(goods) + " WHERE who = ? AND id = ? AND bought = 0", who, id);
        if (!price) return refuse("NOT AVAILABLE");
        if (Outcome paid = purse::pay(db, who, {.cash = *price}); !paid) return paid;
        db.exec("UPDATE " + table(goods) + " SET bought = 1 WHERE who = ? AND id = ?", who, id);
        return done();
    });
}

Outcome sell(db::Connection& db, int who, Goods goods, int id) {
    return db::transaction::run(db, [&]() -> Outcome {
        std::vector<Item> found = items(db, who, goods, "bought = 1 AND id = " + std::to_string(id));
        if (found.empty() || found[0].worn) return refuse("NOT AVAILABLE");
        db.exec("UPDATE " + table(goods) + " SET bought = 0 WHERE who = ? AND id = ?", who, id);
        purse::earn(db, who, worth(found[0].price, goods));
        return done();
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

Outcome flex(db::Connection& db, int who, Goods goods, int id) {
    return db::transaction::run(db, [&]() -> Outcome {
        std::vector<Item> found = items(db, who, goods, "bought = 1 AND flex = 0 AND id = " + std::to_string(id));
        if (found.empty()) return refuse("NOT AVAILABLE");
        db.exec("UPDATE " + table(goods) + " SET flex = 1 WHERE who = ? AND id = ?", who, id);
        bool property = goods == Goods::VEHICLES || goods == Goods::HOUSES;
        career::addPopularity(db, who, flexGain(found[0].price, property));
        return done();
    });
}

double flexGain(int64_t price, bool property) {
    return std::min(100.0, std::floor(double(price) / (property ? 10'000 : 1'000)) / 10);
}

} // namespace game::shop::store
