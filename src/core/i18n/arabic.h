// What Arabic needs for the names and amounts in it, which are read from the left.
#pragma once

#include <string>
#include <string_view>

namespace game::i18n::arabic {

// Keeps what it holds in its own order, whatever stands beside it.
std::string isolated(std::string_view value);

// A text as it is drawn: it begins on the right, and "$20", "-5%" and "@wade" keep their signs where they are.
std::string settled(const std::string& text);

} // namespace game::i18n::arabic
