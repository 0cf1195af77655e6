// Signs the save when the game is left and tells at the next start whether it was changed in between. Nothing
// follows from the answer: play goes on.
#pragma once

#include <string>

namespace game::security::saveguard {

enum class Status { OK, TAMPERED, UNSIGNED, MISSING };

Status status(); // of the last check
Status verify(const std::string& save = "data.db");
bool seal(const std::string& save = "data.db"); // false when the save or its signature can't be opened

} // namespace game::security::saveguard
