// The career's distributor: switching it, money on its way, and advances.
#pragma once

#include "core/outcome.h"
#include "music/distribution/catalog.h"

#include <cstdint>
#include <optional>

namespace game::db {
class Connection;
}

namespace game::distribution {

namespace schema {
inline bool enabled = false;
void ensure(db::Connection&, int who);
} // namespace schema

namespace store {

bool active(db::Connection&, int who); // not before the internet

struct Current {
    const catalog::Distributor* entry = nullptr;
    int64_t lastNet = 0; // of the last week with pay
};
std::optional<Current> current(db::Connection&, int who);
bool signed_(db::Connection&, int who);    // to a label, which distributes by itself
int64_t pending(db::Connection&, int who); // on its way

struct Advance {
    int64_t amount = 0, left = 0; // to be recouped
    bool offer = false;           // not answered yet
};
std::optional<Advance> advance(db::Connection&, int who);

double pitchHelp(db::Connection&, int who);
double physical(db::Connection&, int who);
int64_t price(db::Connection&, int who, int64_t amount); // at this career's difficulty

Outcome change(db::Connection&, int who, std::string_view key);
Outcome answer(db::Connection&, int who, bool accept); // the advance that is offered

} // namespace store
} // namespace game::distribution
