#include "business/stocks/catalog.h"

#include "business/stocks/exact.h"
#include "business/stocks/strings.h"
#include "core/time/calendar.h"

#include <algorithm>

namespace game::stocks {

int Shock::start() const { return time::calendar::absWeek(year, week); }

namespace catalog {

// clang-format off
const std::vector<Instrument> INSTRUMENTS{
    {"SNDF", "Soundify", Kind::STOCK, Sector::MUSIC, 2018, 149, 0.12, 0.045, 1.3, 0.001, Driver::STREAMS,
     "The streaming service most of your fans listen on. Its price follows how much the world streams."},
    {"PEAR", "Pear", Kind::STOCK, Sector::TECH, 1980, 22, 0.16, 0.035, 1.2, 0.001, Driver::TECH,
     "The computers on every studio's desk."},
    {"AMZE", "Amazone", Kind::STOCK, Sector::TECH, 1997, 18, 0.2, 0.04, 1.3, 0.001, Driver::TECH,
     "The everything store, and Amazone Music."},
    {"GOGL", "Goggle", Kind::STOCK, Sector::TECH, 2004, 85, 0.15, 0.035, 1.15, 0.001, Driver::VIDEO,
     "Search, ads and UTube: every music video views through it."},
    {"FKBK", "Fakebook", Kind::STOCK, Sector::MEDIA, 2012, 38, 0.14, 0.04, 1.25, 0.001, Driver::SOCIAL,
     "Fakebook and InstaGraph. Where fans talk about you."},
    {"VCMD", "Viacomedia", Kind::STOCK, Sector::MEDIA, 1987, 30, 0.03, 0.03, 0.9, 0.001, Driver::TV,
     "Owner of MuzikTV and its Video Music Awards. Strong in the age of TV."},
    {"TKMN", "TicketMonster", Kind::STOCK, Sector::MEDIA, 2010, 12, 0.11, 0.04, 1.1, 0.001, Driver::TOURS,
     "It sells the tickets of nearly every tour, yours included."},
    {"MRCH", "MerchHub", Kind::STOCK, Sector::CONSUMER, 2008, 15, 0.08, 0.035, 1, 0.001, Driver::MERCH,
     "Hoodies, vinyl and tees for artists' fans."},
    {"XXXM", "XXX Music", Kind::STOCK, Sector::MUSIC, 1972, 20, 0.07, 0.03, 0.9, 0.001, Driver::LABEL,
     "The biggest record label in the business.", 12},
    {"RKHS", "Rock House", Kind::STOCK, Sector::MUSIC, 1975, 14, 0.06, 0.032, 0.9, 0.001, Driver::LABEL,
     "The home of rock and metal.", 13},
    {"TOUR", "Tour Music", Kind::STOCK, Sector::MUSIC, 1979, 11, 0.06, 0.032, 0.85, 0.001, Driver::LABEL,
     "A country label with a touring empire.", 11},
    {"POPL", "Pop Label", Kind::STOCK, Sector::MUSIC, 1984, 16, 0.07, 0.033, 0.95, 0.001, Driver::LABEL,
     "Pop hits, one after another.", 14},
    {"GUAP", "Guap Music", Kind::STOCK, Sector::MUSIC, 1993, 9, 0.08, 0.036, 1, 0.001, Driver::LABEL,
     "Hip-hop's money machine.", 10},
    {"SWCO", "Street Wear Co", Kind::STOCK, Sector::CONSUMER, 1995, 18, 0.07, 0.03, 0.9, 0.001, Driver::BRAND,
     "Streetwear for everyone.", 0, "STREET WEAR CO"},
    {"NTRO", "Nitro Energy", Kind::STOCK, Sector::CONSUMER, 1998, 10, 0.09, 0.035, 0.95, 0.001, Driver::BRAND,
     "Energy drinks for long nights in the studio.", 0, "NITRO ENERGY"},
    {"AFLX", "Airflex Sneakers", Kind::STOCK, Sector::CONSUMER, 1980, 12, 0.09, 0.03, 1, 0.001, Driver::BRAND,
     "The sneakers on every stage.", 0, "AIRFLEX SNEAKERS"},
    {"SCOR", "Soundcore", Kind::STOCK, Sector::TECH, 2009, 20, 0.1, 0.04, 1.1, 0.001, Driver::BRAND,
     "Headphones, for listening loud.", 0, "SOUNDCORE HEADPHONES"},
    {"VLCT", "Velocity Motors", Kind::STOCK, Sector::CONSUMER, 1974, 25, 0.05, 0.035, 1.2, 0.001, Driver::BRAND,
     "Fast cars, loud engines.", 0, "VELOCITY MOTORS"},
    {"STBX", "Streambox", Kind::STOCK, Sector::TECH, 2014, 14, 0.09, 0.045, 1.2, 0.001, Driver::BRAND,
     "The box that streams everything to your TV.", 0, "STREAMBOX"},
    {"STAR", "Star 500 Index", Kind::ETF, Sector::INDEX, 1970, 90, 0.07, 0.018, 1, 0.0005, Driver::MARKET,
     "The whole market in one fund. Slow and steady, the way most money grows."},
    {"TUNE", "Music ETF", Kind::ETF, Sector::MUSIC, 1990, 25, 0.07, 0.025, 1, 0.0005, Driver::MEMBERS,
     "The record labels and streaming in one fund.", 0, "",
     {{"XXXM", 3}, {"RKHS", 2}, {"TOUR", 2}, {"POPL", 2}, {"GUAP", 1}, {"SNDF", 3}}},
    {"CHIP", "Tech ETF", Kind::ETF, Sector::TECH, 1995, 40, 0.11, 0.03, 1.2, 0.0005, Driver::MEMBERS,
     "The giants of tech.", 0, "", {{"PEAR", 3}, {"AMZE", 3}, {"GOGL", 3}, {"SCOR", 1}, {"STBX", 1}}},
    {"MDIA", "Media ETF", Kind::ETF, Sector::MEDIA, 1993, 30, 0.06, 0.025, 1, 0.0005, Driver::MEMBERS,
     "TV, social media and live events.", 0, "", {{"VCMD", 3}, {"FKBK", 3}, {"TKMN", 2}, {"GOGL", 1}}},
    {"SHOP", "Consumer ETF", Kind::ETF, Sector::CONSUMER, 1993, 28, 0.06, 0.022, 0.9, 0.0005, Driver::MEMBERS,
     "What fans buy.", 0, "", {{"SWCO", 1}, {"NTRO", 1}, {"AFLX", 2}, {"VLCT", 2}, {"MRCH", 1}}},
    {"VNTR", "Venture Fund", Kind::ETF, Sector::VENTURE, 1985, 100, 0.07, 0.04, 1.3, 0.002, Driver::VENTURE,
     "Stakes in young companies: now and then one is sold for a fortune, now and then one fails."},
    {"SKYR", "Skyline REIT", Kind::REIT, Sector::REAL_ESTATE, 1972, 50, 0.03, 0.012, 0.6, 0.002, Driver::MARKET,
     "Apartments in every big city. Pays rent as a dividend every week.", 0, "", {}, 0.045},
    {"VNUE", "Venue REIT", Kind::REIT, Sector::REAL_ESTATE, 1996, 30, 0.02, 0.02, 0.8, 0.002, Driver::TOURS,
     "Arenas and concert halls. Pays well, and lives by the tour season.", 0, "", {}, 0.06},
    {"TB1", "T-Bill 1 Year", Kind::BOND, Sector::BONDS, 1970, 100, 0, 0, 0, 0, Driver::NONE,
     "Lend to the government for a year. A fixed rate, paid weekly.", 0, "", {}, 0, 1},
    {"TN5", "T-Note 5 Years", Kind::BOND, Sector::BONDS, 1970, 100, 0, 0, 0, 0, Driver::NONE,
     "Five years at a fixed rate. Sold early, its price moves against the rates.", 0, "", {}, 0, 5},
    {"TB10", "T-Bond 10 Years", Kind::BOND, Sector::BONDS, 1970, 100, 0, 0, 0, 0, Driver::NONE,
     "Ten years at a fixed rate. The longer, the more it moves when rates change.", 0, "", {}, 0, 10},
    {"BTCN", "Bitcorn", Kind::CRYPTO, Sector::CRYPTO, 2009, 0.1, 1.2, 0.1, 0.3, 0.008, Driver::CRYPTO,
     "The first coin. Every four years its supply halves, and the believers buy.", 0, "", {}, 0, 0, 4},
    {"DBON", "DogeBone", Kind::CRYPTO, Sector::CRYPTO, 2013, 0.0005, 0.9, 0.15, 0.3, 0.008, Driver::CRYPTO,
     "A joke that became a coin. It moves on a post."},
    {"ETHN", "Ethernet", Kind::CRYPTO, Sector::CRYPTO, 2015, 1, 1, 0.12, 0.3, 0.008, Driver::CRYPTO,
     "The coin that runs programs. Wild, but it has grown up."}};

const std::vector<Shock> SHOCKS{
    {1987, 39, 1, -0.22, {}, 0, strings::SHOCK_BLACK_MONDAY},
    {2000, 12, 96, -0.4, {{Sector::TECH, -0.45}, {Sector::MEDIA, -0.25}}, 0, strings::SHOCK_DOTCOM},
    {2008, 36, 30, -0.45, {{Sector::REAL_ESTATE, -0.15}}, 0, strings::SHOCK_CRISIS},
    {2020, 9, 4, -0.3, {{Sector::MEDIA, -0.25}}, -0.35, strings::SHOCK_PANDEMIC}};
// clang-format on

std::string_view key(Kind kind) {
    constexpr std::string_view KEYS[] = {"stock", "etf", "reit", "crypto", "bond"};
    return KEYS[size_t(kind)];
}

const Instrument* get(std::string_view ticker) {
    auto found = std::ranges::find(INSTRUMENTS, ticker, &Instrument::ticker);
    return found == INSTRUMENTS.end() ? nullptr : &*found;
}

bool listed(const Instrument& instrument, int year) { return instrument.listed <= year; }

double priceAt(const Instrument& instrument, int year) {
    if (instrument.kind == Kind::BOND) return 100;
    double most = instrument.kind == Kind::CRYPTO ? 300'000 : 400;
    double growth = exact::pow(1 + instrument.cagr, std::max(0, year - instrument.listed));
    double price = instrument.price * std::min(growth, most);
    while (splits(instrument) && price > SPLIT_START) price /= 2;
    return price;
}

bool splits(const Instrument& instrument) {
    return instrument.kind != Kind::BOND && instrument.kind != Kind::CRYPTO && instrument.ticker != "STAR";
}

double rate(int year) {
    constexpr std::pair<int, double> RATES[] = {
        {1970, 7},   {1974, 8},   {1978, 9.5}, {1980, 12.5}, {1985, 10},  {1987, 8.5}, {1990, 8},
        {1993, 6},   {1995, 6.5}, {2000, 6},   {2002, 4.5},  {2005, 4.3}, {2008, 3},   {2010, 2.5},
        {2013, 2.2}, {2016, 1.8}, {2019, 2},   {2020, 0.8},  {2022, 3.5}, {2024, 4.2}, {2029, 3.8}};
    double rate = RATES[0].second;
    for (auto [from, percent] : RATES)
        if (from <= year) rate = percent;
    return rate / 100;
}

Commission commission(int year) {
    if (year <= 2000) return {40, 0.01};
    if (year <= 2012) return {9.99, 0};
    return {};
}

std::string_view heir(std::string_view asset) {
    constexpr std::pair<std::string_view, std::string_view> HEIRS[] = {
        {"index", "STAR"}, {"estate", "SKYR"}, {"startup", "VNTR"}, {"coin", "BTCN"}};
    for (auto [older, ticker] : HEIRS)
        if (older == asset) return ticker;
    return "";
}

} // namespace catalog
} // namespace game::stocks
