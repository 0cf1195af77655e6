// Bytes as text, the standard way, without line breaks.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game::online::base64 {

std::string encode(std::string_view bytes);
std::optional<std::string> decode(std::string_view text); // nothing when it is no such text

} // namespace game::online::base64
