#include "core/security/keyring.h"

#include "core/security/crypto.h"
#include "core/settings.h"

namespace game::security::keyring {

namespace {

std::function<std::string()> provider;
std::string known;

std::string derive() {
    constexpr size_t A = 8, B = 9, C = 8; // the parts that the key is made of
    std::string parts = settings::get("security.parts"), pepper = settings::get("security.pepper");
    if (parts.size() != A + B + C) {
        // A new installation makes its own, which stay as they are: another key would disown every file.
        parts = crypto::hex(crypto::randomBytes(A + B + C)).substr(0, A + B + C);
        settings::set("security.parts", parts);
    }
    std::string a = parts.substr(0, A), b = parts.substr(A, B), c = parts.substr(A + B);
    std::string value = crypto::hmac(a + b, c + pepper);
    for (int i = 0; i < 4; i++) value = crypto::hmac(value, a + c + b + pepper);
    return value;
}

} // namespace

const std::string& key() {
    if (known.empty()) known = provider ? provider() : derive();
    return known;
}

void setProvider(std::function<std::string()> newProvider) {
    provider = std::move(newProvider);
    known.clear();
}

} // namespace game::security::keyring
