// What a shared pack of artists may hold. Packs come from strangers: the server asks this function before one is
// published, and the game before anything of it is added.
#pragma once

#include <cstddef>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace game::online::pack_rules {

inline constexpr size_t MOST_ARTISTS = 500, LONGEST_NAME = 100; // bytes
inline constexpr double HIGHEST_PRICE = 10'000'000;
inline constexpr double HIGHEST_SCORE = 1'000'000; // of a retired career: the best of lives has some ten thousand

// A sentence on what is wrong with the pack, "" for a good one.
std::string problem(const nlohmann::json& pack);

} // namespace game::online::pack_rules
