// The tattoo parlour: what it charges for, and what it does.
#pragma once

#include "core/outcome.h"
#include "ui/avatar.h"

namespace game::tattoos::store {

inline constexpr int DESIGNS = 158;
inline constexpr int64_t DESIGN_PRICE = 5'000, PICTURE_PRICE = 10'000, LASER_PRICE = 9'900;

using ui::avatar::Tattoo;

// The number of the next tattoo, whoever gets it. The player's own picture waits under it until it is paid.
int64_t nextNumber(db::Connection& db);
std::vector<Tattoo> all(db::Connection& db, int who);
int64_t price(const Tattoo& tattoo);

Outcome buy(db::Connection& db, int who, const Tattoo& tattoo);
Outcome remove(db::Connection& db, int who, int64_t id); // with the player's picture

} // namespace game::tattoos::store
