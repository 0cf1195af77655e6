// What French writes in its own way, whatever sentence it stands in.
#pragma once

#include <string>
#include <string_view>

namespace game::i18n::french {

// Marks of two parts, such as a colon, stand apart from their word, also where the game joined the two.
std::string withHardSpaces(const std::string& text, std::string_view marks);

// "de" and "que" lose their vowel before a name that begins with one: the text so far of "d'Amara".
void elide(std::string& text, std::string_view name);

} // namespace game::i18n::french
