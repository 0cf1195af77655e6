// Promotion codes: what the service answers, and the gift in it.
#pragma once

#include "core/outcome.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::options::codes {

struct Offer {
    std::string id, description;
    double uses = 0; // that are left
    int64_t cash = 0, energy = 0;
};
std::optional<std::vector<Offer>> read(const std::string& reply); // nothing when it can't be read

// Asks the service and gives the career its gift. `answer` may come when the screen is gone.
void redeem(int who, const std::string& typed, std::function<void(const Outcome&)> answer);

} // namespace game::options::codes
