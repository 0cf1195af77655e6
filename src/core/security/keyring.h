// The one key of this installation. It is worked out when it is first needed and lives in memory only.
#pragma once

#include <functional>
#include <string>

namespace game::security::keyring {

const std::string& key();
void setProvider(
    std::function<std::string()> provider); // asked in place of the settings; nullptr: the settings again

} // namespace game::security::keyring
