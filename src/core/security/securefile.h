// Small files that can't be read or changed unnoticed. Plain ones of older versions are still accepted.
#pragma once

#include <optional>
#include <string>

namespace game::security::securefile {

struct SecureFileInfo {
    enum Status { MISSING, TAMPERED, OK, PLAINTEXT } status = MISSING;
    std::string reason; // why it counts as tampered
    bool ok() const { return status == OK || status == PLAINTEXT; }
};
struct SecureFile {
    std::optional<std::string> text;
    SecureFileInfo info;
};

SecureFile read(const std::string& name);
bool write(const std::string& name, const std::string& text);

} // namespace game::security::securefile
