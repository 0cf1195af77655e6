// What a scene changes in the save: money, skills, fame, stress, people, a sentence, the journal and the news.
#pragma once

#include <array>
#include <nlohmann/json_fwd.hpp>
#include <string_view>

namespace game::db {
class Connection;
}

namespace game::saga::effects {

inline constexpr std::array<std::string_view, 11> KNOWN{"cash",      "stat",         "popularity", "stress",
                                                        "followers", "relationship", "journal",    "news",
                                                        "loyalty",   "jail",         "cast"};

// One after the other, in the week `abs`; texts are English already. An unknown one throws.
void apply(db::Connection&, int who, const nlohmann::json& effects, int abs);

} // namespace game::saga::effects
