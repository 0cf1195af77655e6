// The player's own label on the market: when it may go there, what it is worth, and the way back.
#pragma once

#include "business/stocks/model.h"
#include "core/i18n/i18n.h"
#include "core/outcome.h"

namespace game::db {
class Connection;
}

namespace game::stocks::ipo {

struct Need {
    i18n::Text text; // with what there is and what is wanted
    bool ok = false;
    double have = 0, want = 0;
};
struct Listing {
    std::string ticker;
    double shares = 0; // all of them
    int lockup = 0;    // first week in which the owner may sell
};
struct IpoStatus {
    std::string name;
    double profit48 = 0, growth = 0, share = 0, prestige = 0;
    int artists = 0, weeks = 0;
    std::optional<Listing> listing;
    double price = 0, held = 0; // of a listed one, and the player's shares
    double worth = 0;           // of a share, by this week's valuation
    std::vector<Need> needs;
    bool eligible() const;
    double buyback() const; // what the others' shares cost
};
std::optional<IpoStatus> status(db::Connection&, int who); // nothing without an own label

struct IpoQuote {
    double valuation = 0, multiple = 0, price = 0, floatShares = 0, fee = 0, proceeds = 0;
};
IpoQuote quote(db::Connection&, int who, const IpoStatus&, double part); // of the label that is sold

// The first day on the market.
struct IpoDay : Outcome {
    std::string ticker;
    double pop = 0, proceeds = 0;
};
IpoDay launch(db::Connection&, int who, double part);
void collapse(db::Connection&, int who); // of a bankrupt's label: the shares are worth nothing any more
Outcome buyback(db::Connection&, int who);

} // namespace game::stocks::ipo
