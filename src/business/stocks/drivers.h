// How the career and its world move the market: what people stream, who tours, which label does well, and whose
// face is in a scandal.
#pragma once

#include "business/stocks/catalog.h"

#include <map>

namespace game::db {
class Connection;
}

namespace game::stocks::drivers {

struct MarketWeekContext {
    int abs = 0, year = 0, week = 0;
    const std::map<std::string, Instrument>& listed;
};

// A small part by which each instrument's fair value grows or shrinks this week.
std::map<std::string, double> pushes(db::Connection&, int who, const MarketWeekContext&);

struct Event {
    std::string ticker;
    double shock = 0;
    std::string_view key; // of its headline
};
std::vector<Event> events(db::Connection&, int who, const MarketWeekContext&); // that move prices next week

} // namespace game::stocks::drivers
