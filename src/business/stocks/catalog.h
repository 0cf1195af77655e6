// What the market trades, what money costs, what a broker takes, and the crashes that history has in store.
#pragma once

#include "core/i18n/i18n.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace game::stocks {

enum class Kind { STOCK, ETF, REIT, CRYPTO, BOND };
enum class Sector { MUSIC, TECH, MEDIA, CONSUMER, REAL_ESTATE, CRYPTO, BONDS, INDEX, VENTURE };
// What in the career's world moves an instrument's worth.
enum class Driver {
    NONE,
    MARKET,
    MEMBERS,
    VENTURE,
    MERCH,
    CRYPTO,
    STREAMS,
    TECH,
    VIDEO,
    SOCIAL,
    TV,
    TOURS,
    LABEL,
    BRAND,
    MYLABEL
};

// Whatever is left open is what the market assumes of a thing that it hardly knows.
struct Instrument {
    std::string ticker, name;
    Kind kind = Kind::STOCK;
    Sector sector = Sector::MUSIC;
    int listed = 0;     // year
    double price = 0;   // in that year
    double cagr = 0.07; // growth a year
    double vol = 0.03;  // of its own, a week
    double beta = 1;    // how strongly it follows the market
    double spread = 0.001;
    Driver driver = Driver::NONE;
    std::string_view about = {};

    int labelId = 0;                                               // of a label's share
    std::string_view brand = {};                                   // as brand deals call it
    std::vector<std::pair<std::string_view, double>> members = {}; // of a sector's fund, with their weights
    double yield = 0;                                              // paid out, a year
    int years = 0;                                                 // of a bond
    int halving = 0;                                               // years between two, of a coin
    bool mine = false;                                             // the player's own label
};

struct Commission {
    double fixed = 0, rate = 0; // dollars an order, and a part of its amount
};

struct Shock {
    int year, week, weeks;
    double market; // over all its weeks
    std::vector<std::pair<Sector, double>> sectors;
    double live; // for whoever lives by tours
    i18n::Text headline;
    int start() const;
};

namespace catalog {

extern const std::vector<Instrument> INSTRUMENTS; // in the order in which they are listed
extern const std::vector<Shock> SHOCKS;
inline constexpr int APP_YEAR = 2001; // the broker is in the phone from then on, and in the newspaper before
inline const char* place(int year) { return year >= APP_YEAR ? "vevedizir" : "broker"; } // the scene of trade
inline constexpr int SECTORS = 7; // the first ones, which move together every week

// A price above this splits; one that comes to the market starts below the other.
inline constexpr double SPLIT_AT = 1500, SPLIT_START = 400;
inline constexpr int SPLIT_RATIO = 4;

std::string_view key(Kind); // as saves hold it
const Instrument* get(std::string_view ticker);
bool listed(const Instrument&, int year);
double priceAt(const Instrument&, int year); // with which it comes into a save
bool splits(const Instrument&);
double rate(int year); // interest a year, as a part
Commission commission(int year);
std::string_view heir(std::string_view asset); // of an older investment; "" for none

} // namespace catalog
} // namespace game::stocks
