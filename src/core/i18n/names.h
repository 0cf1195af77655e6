// What needs no translation: the names of people, works and companies that the open save knows.
#pragma once

#include <string>

namespace game::i18n {

bool isName(const std::string& text);

} // namespace game::i18n
