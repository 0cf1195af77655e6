// Texts of the stories. A script holds a plain text, the same in every language, or a pair of English and Polish;
// names in braces, such as {player} or {artist:feature}, are filled in.
#pragma once

#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace game::saga::text {

using StoryTokens = std::map<std::string, std::string, std::less<>>;

std::string pick(const nlohmann::json& text, int language = 1); // other languages translate the English one
std::string fill(std::string_view text, const StoryTokens&);    // names that it doesn't hold stay as written
std::string resolve(const nlohmann::json& text, int language, const StoryTokens&);
std::vector<std::string> tokens(std::string_view text); // in their order, each time they occur

} // namespace game::saga::text
