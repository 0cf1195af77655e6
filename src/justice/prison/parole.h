// What the parole board thinks of a plea.
#pragma once

#include <optional>

namespace game::db {
class Connection;
}

namespace game::prison::parole {

int chance(int convictions, int served, int total); // in percent

// Granted for a roll from 1 to 100 within the chance: the last week has begun. Nothing without a sentence.
std::optional<bool> plead(db::Connection&, int who, int roll);

} // namespace game::prison::parole
