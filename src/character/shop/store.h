// Buying, selling, wearing and showing off what the character owns.
#pragma once

#include "core/outcome.h"

#include <cstdint>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::shop::store {

enum class Goods { CLOTHES, JEWELRY, VEHICLES, HOUSES, FACTORIES };

namespace resale { // parts of the price
inline constexpr double wearable = 0.7, vehicle = 0.6, home = 0.8, factory = 0.6;
}
int64_t worth(int64_t price, Goods); // when it is sold again

struct Item {
    int id = 0;
    int64_t price = 0, prestige = 0;
    bool bought = false, worn = false, flexed = false;
    int64_t cost = 0; // a week
    int64_t gain = 0; // of a factory: the weight of its income
};
// Adds what the shop has and the career doesn't know yet. Factories also take on today's prices.
void stock(db::Connection&, int who, Goods);
std::vector<Item> forSale(db::Connection&, int who, Goods); // cheapest first
std::vector<Item> owned(db::Connection&, int who, Goods);   // cheapest first

struct Prestige {
    int64_t owned = 0, all = 0;
};
Prestige prestige(db::Connection&, int who, Goods);

Outcome buy(db::Connection&, int who, Goods, int id);
Outcome sell(db::Connection&, int who, Goods, int id); // not what is worn

void wearOutfit(db::Connection&, int who, int id); // in place of the one that is worn
void wearJewel(db::Connection&, int who, int id);  // in place of others there; a worn one comes off

// Showing something off wins popularity, once for each thing.
Outcome flex(db::Connection&, int who, Goods, int id);
double flexGain(int64_t price, bool property);

} // namespace game::shop::store
