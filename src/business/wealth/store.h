// Buying and selling investments, and deals with brands.
#pragma once

#include "business/wealth/model.h"
#include "core/outcome.h"

#include <vector>

namespace game::db {
class Connection;
}

namespace game::wealth::store {

double portfolioValue(db::Connection&, int who); // of all that the player has invested

struct Holding {
    std::string asset;
    double units = 0, cost = 0, price = model::START_PRICE; // of a unit, today
};
std::vector<Holding> holdings(db::Connection&, int who);         // what isn't sold
int64_t close(db::Connection&, int who, std::string_view asset); // takes it all off the books; answers its worth

struct InvestView {
    int64_t cash = 0;
    double portfolio = 0;
    struct Asset {
        const model::AssetSpec* spec = nullptr;
        double price = 0, change = 0; // today's, and per cent against the week before
        std::vector<double> history;  // oldest first
        double units = 0, value = 0, cost = 0;
        int64_t rent = 0;
        double gain() const { return value - cost; }
    };
    std::vector<Asset> assets;
};
InvestView market(db::Connection&, int who);
Outcome buy(db::Connection&, int who, std::string_view asset, double fraction);  // of the cash
Outcome sell(db::Connection&, int who, std::string_view asset, double fraction); // of what is held

struct BrandDeals {
    struct Deal {
        int64_t id = 0;
        std::string brand;
        int64_t pay = 0; // a week
        bool morals = false;
        int weeks = 0;     // of an offer: how long it would run; of a deal: how long it still does
        int weeksLeft = 0; // to answer
    };
    std::vector<Deal> offers, active;
    bool full() const { return active.size() >= size_t(model::MAX_ACTIVE); }
};
BrandDeals deals(db::Connection&, int who);
double fee(double level, int64_t pay);                 // what the brand sends for a week
int64_t payout(db::Connection&, int who, int64_t pay); // and what the label leaves of it
Outcome sign(db::Connection&, int who, int64_t offer);
Outcome decline(db::Connection&, int who, int64_t offer);

} // namespace game::wealth::store
