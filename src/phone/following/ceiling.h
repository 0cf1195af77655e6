// No platform has more people than this. Near the top a following grows ever more slowly, the harder the career the
// sooner, and once a week every counter is held below the ceiling.
#pragma once

#include <cstdint>
#include <optional>

namespace game::db {
class Connection;
}

namespace game::following::ceiling {

inline constexpr double SOFT = 150'000'000; // up to here gains count in full
inline constexpr double CEILING = 685'000'000;
inline constexpr double DEFAULT_CURVE = 2; // of a career whose difficulty isn't known

double factor(double count, std::optional<double> level);               // the part of a gain that survives
int64_t damp(double current, double gain, std::optional<double> level); // losses stay whole
void enforce(db::Connection&, int who);

} // namespace game::following::ceiling
