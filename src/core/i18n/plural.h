// Translators write a counted thing in all forms that their language has for it: "Za # {tydzień|tygodnie|tygodni}".
// The number before it chooses: "Za 3 tygodnie".
#pragma once

#include <string>
#include <string_view>

namespace game::i18n {

// A thing whose number is still to be filled in stays as it is.
std::string counted(const std::string& text, std::string_view language);

} // namespace game::i18n
