// The tables of the market, and what it lists when a career first meets it.
#pragma once

#include "business/stocks/catalog.h"

namespace game::db {
class Connection;
}

namespace game::stocks::schema {

inline bool enabled = false;
inline constexpr int BACKFILL = 104; // weeks of prices from before the career

void ensure(db::Connection&, int who);
bool opening(db::Connection&, int who); // true once: what was invested elsewhere moves in
// Brings an instrument to the market, with a past that ends at today's price.
void list(db::Connection&, int who, const Instrument&, int abs, int year, int backfill = 0);

} // namespace game::stocks::schema
