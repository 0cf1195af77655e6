// Texts are UTF-8. These functions count, cut and change them by whole characters.
//
//     std::string shown = utf8::cut(title, 18);  // "Déjà vu" keeps its last letter whole
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine::utf8 {

size_t count(std::string_view text); // characters

std::string cut(std::string_view text, size_t characters); // at most so many, from the start
std::string cutBytes(std::string_view text, size_t bytes); // the whole characters within so many bytes

// Latin letters with and without accents, Greek and Cyrillic; anything else stays. "ß" becomes "SS".
std::string upper(std::string_view text);
std::string lower(std::string_view text);

std::string_view trim(std::string_view text); // without the blanks at both ends

// Positions are bytes at which a character starts, or the text's end.
size_t next(std::string_view text, size_t position);
size_t previous(std::string_view text, size_t position);

bool letter(char32_t character);                             // of any script
bool mark(char32_t character);                               // such as an accent: it takes no room of its own
char32_t decode(std::string_view text, size_t position = 0); // U+FFFD where it is broken or at the end
std::string encode(char32_t character);

bool valid(std::string_view text);
std::string repair(std::string_view text); // each broken byte becomes U+FFFD

} // namespace engine::utf8
