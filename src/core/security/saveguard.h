// Signs the save when the game is left and tells at the next start whether it was changed in between. Nothing
// follows from the answer: play goes on.
#pragma once

#include <memory>
#include <optional>
#include <string>

namespace game::security::saveguard {

enum class Status { OK, TAMPERED, UNSIGNED, MISSING };

Status status(); // of the last check
Status verify(const std::string& save = "data.db");
// The same in small steps, for a screen that must go on drawing: a long career's save takes too long for one frame.
// What it reads can be copied on the way; only a save that fits its signature replaces an older copy.
class Check {
public:
    explicit Check(const std::string& save = "data.db", const std::string& copy = "");
    ~Check();
    std::optional<Status> step(); // the answer, once it is known

private:
    struct Reading;
    std::unique_ptr<Reading> reading;
};
bool seal(const std::string& save = "data.db"); // false when the save or its signature can't be opened

} // namespace game::security::saveguard
