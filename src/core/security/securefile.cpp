/*
 * Encrypts small files as a whole under the installation's key and decrypts them again, telling
 * how the reading went.
 */
#include "core/security/securefile.h"

#include "core/security/crypto.h"
#include "core/security/keyring.h"
#include "engine/base/files.h"

namespace game::security::securefile {

SecureFile read(const std::string& name) {
    std::optional<std::string> data = engine::files::read(name);
    if (!data) return {};
    // Without the magic the bytes are handed out as they are, and the key isn't needed.
    if (!data->starts_with(crypto::MAGIC)) return {data, {SecureFileInfo::PLAINTEXT, ""}};
    auto [plain, failure] = crypto::decrypt(keyring::key(), *data);
    if (!failure.empty()) return {std::nullopt, {SecureFileInfo::TAMPERED, failure}};
    return {plain, {SecureFileInfo::OK, ""}};
}

bool write(const std::string& name, const std::string& text) {
    return engine::files::write(name, crypto::encrypt(keyring::key(), text));
}

} // namespace game::security::securefile
