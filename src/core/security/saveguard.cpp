#include "core/security/saveguard.h"

#include "core/security/crypto.h"
#include "core/security/keyring.h"
#include "core/security/securefile.h"
#include "engine/base/files.h"

namespace game::security::saveguard {

static Status verdict = Status::UNSIGNED;

Status status() { return verdict; }

Status verify(const std::string& save) {
    std::optional<std::string> data = engine::files::read(save);
    if (!data) return verdict = Status::MISSING;
    auto [signature, info] = securefile::read(save + ".sig");
    if (info.status == securefile::SecureFileInfo::MISSING) {
        seal(save);
        return verdict = Status::UNSIGNED;
    }
    bool good = signature && crypto::verify(keyring::key(), *data, *signature);
    return verdict = good ? Status::OK : Status::TAMPERED;
}

bool seal(const std::string& save) {
    std::optional<std::string> data = engine::files::read(save);
    if (!data || !securefile::write(save + ".sig", crypto::sign(keyring::key(), *data))) return false;
    verdict = Status::OK;
    return true;
}

} // namespace game::security::saveguard
