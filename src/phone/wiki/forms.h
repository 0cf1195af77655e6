// What the two forms for artists' articles have in common: their choices, and why they refuse.
#pragma once

#include "music/artist/newcomers.h"
#include "ui/kit.h"

#include <algorithm>
#include <map>
#include <string>
#include <vector>

namespace game::wiki::forms {

template <size_t SIZE>
std::vector<std::string> texts(const std::array<std::string_view, SIZE>& list) {
    return {list.begin(), list.end()};
}

// What is stored may be none of those that are offered: then it comes first.
inline size_t offer(std::vector<std::string>& choices, const std::string& present) {
    auto found = std::ranges::find(choices, present);
    if (found != choices.end()) return size_t(found - choices.begin());
    if (!present.empty() && present != "-") choices.insert(choices.begin(), present);
    return 0;
}

inline constexpr const char* NOT_YOURS = "Only the articles of artists you introduced can be edited.";

inline void refuse(Group& view, const std::string& why) {
    static const std::map<std::string, std::string> MESSAGES{
        {"NAME_SHORT", "The name needs at least 2 characters."},
        {"NAME_LONG", "The name can have at most " + std::to_string(artist::newcomers::MAX_NAME) + " characters."},
        {"NAME_TAKEN", "An artist with that name already exists."},
        {"NO_CHARTS", "Artists can be added once the career has the charts of the artists."},
        {"CITY_EMPTY", "Choose a hometown."},
        {"LABEL_EMPTY", "Choose a label."},
        {"NOT_EDITABLE", NOT_YOURS}};
    auto message = MESSAGES.find(why);
    ui::kit::toast(view, message == MESSAGES.end() ? why : message->second, ui::kit::Kind::BAD);
}

} // namespace game::wiki::forms
