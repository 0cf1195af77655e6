// What a career in the sandbox may set as it likes: its numbers, a popularity that holds, and the genre market.
#pragma once

#include "music/era/model.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string_view>

namespace game::db {
class Connection;
}

namespace game::sandbox::store {

struct SandboxField {
    std::string_view key;
    const char *label, *group;
    int64_t max;
    std::array<int64_t, 5> quick; // values for one tap
    bool money = false;
};
extern const std::array<SandboxField, 14> FIELDS;

std::optional<int64_t> value(db::Connection&, int who, std::string_view key); // nothing: not in this career
// The value that was stored, or nothing: not in this career, or not in the sandbox.
std::optional<int64_t> set(db::Connection&, int who, std::string_view key, int64_t value);

// A popularity that was set holds until it is let go.
std::optional<double> held(db::Connection&, int who);
bool hold(db::Connection&, int who, std::optional<double> popularity);

bool setShare(db::Connection&, int who, size_t genre, double share); // the others make room
bool resetMarket(db::Connection&, int who);                          // to what history had

} // namespace game::sandbox::store
