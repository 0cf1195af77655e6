#include "online/account.h"

#include "core/security/crypto.h"

#include <algorithm>
#include <array>

namespace game::online::account {

using security::crypto::hex;
using security::crypto::sha256;

static bool letter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
static bool letterOrDigit(char c) { return letter(c) || (c >= '0' && c <= '9'); }

std::optional<std::string> checkNick(const std::string& nick) {
    if (nick.size() < NICK_MIN || nick.size() > NICK_MAX) return "A nickname has 3 to 16 characters.";
    if (!std::ranges::all_of(nick, [](char c) { return letterOrDigit(c) || c == '_'; }))
        return "A nickname uses letters, digits and _ only.";
    return std::nullopt;
}

std::optional<std::string> checkPassword(const std::string& password, const std::optional<std::string>& confirm) {
    if (password.size() < PASSWORD_MIN) return "The password needs at least 8 characters.";
    if (confirm && *confirm != password) return "The two passwords are not the same.";
    return std::nullopt;
}

std::string key(const std::string& nick) {
    std::string lower = nick;
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c = char(c + 32);
    return lower;
}

bool isEmail(const std::string& text) {
    size_t at = text.find('@'), dot = text.rfind('.');
    if (at == std::string::npos || at == 0 || dot == std::string::npos || dot < at + 2 || text.size() - dot < 3)
        return false;
    auto within = [&](size_t from, size_t to, auto allowed) {
        return std::all_of(text.begin() + long(from), text.begin() + long(to), allowed);
    };
    return within(0, at,
                  [](char c) { return letterOrDigit(c) || std::string(".%+-_").find(c) != std::string::npos; }) &&
           within(at + 1, dot, [](char c) { return letterOrDigit(c) || c == '.' || c == '-'; }) &&
           within(dot + 1, text.size(), letter);
}

std::string salt() { return hex(security::crypto::randomBytes(16)); }

static std::string firstKey(const std::string& password, const std::string& salt) {
    constexpr int FIRST_ROUNDS = 20'000;
    std::string key = hex(sha256(salt + ":" + password));
    for (int i = 0; i < FIRST_ROUNDS; i++) key = hex(sha256(key + password));
    return key;
}

static std::string combined(std::string text, const std::string& password, const std::string& salt, int rounds) {
    std::string key = rounds ? hex(security::crypto::slow(password, salt, rounds)) : firstKey(password, salt);
    std::string stream;
    for (int i = 1; stream.size() < text.size(); i++) stream += sha256(key + ":" + std::to_string(i));
    for (size_t i = 0; i < text.size(); i++) text[i] = char(text[i] ^ stream[i]);
    return text;
}

std::string seal(const std::string& email, const std::string& password, const std::string& salt) {
    return hex(combined(email, password, salt, ROUNDS));
}

std::optional<std::string> open(const std::string& sealed, const std::string& password, const std::string& salt,
                                int rounds) {
    if (sealed.size() % 2 || sealed.size() > 1024 || rounds < 0 || rounds > 10 * ROUNDS) return std::nullopt;
    std::string bytes;
    for (size_t i = 0; i < sealed.size(); i += 2) {
        int value = 0;
        for (char c : {sealed[i], sealed[i + 1]}) {
            size_t digit = std::string("0123456789abcdef").find(c >= 'A' && c <= 'F' ? char(c + 32) : c);
            if (digit == std::string::npos) return std::nullopt;
            value = value * 16 + int(digit);
        }
        bytes += char(value);
    }
    std::string email = combined(bytes, password, salt, rounds);
    return isEmail(email) ? std::optional(email) : std::nullopt;
}

std::optional<std::string> explain(const std::string& code) {
    static constexpr const char* WRONG = "Wrong nickname or password.";
    static constexpr const char* NOT_ON = "Email accounts are not switched on for Rizidi's server yet "
                                          "(Firebase > Authentication > Sign-in method > Email/Password).";
    static constexpr std::array<std::pair<const char*, const char*>, 10> MESSAGES{
        {{"EMAIL_EXISTS", "This email already has a Rizidi account. Sign in, or reset the password."},
         {"INVALID_EMAIL", "That email address isn't valid."},
         {"WEAK_PASSWORD", "The password is too weak."},
         {"EMAIL_NOT_FOUND", WRONG},
         {"INVALID_PASSWORD", WRONG},
         {"INVALID_LOGIN_CREDENTIALS", WRONG},
         {"USER_DISABLED", "This account has been disabled."},
         {"TOO_MANY_ATTEMPTS_TRY_LATER", "Too many attempts. Wait a few minutes and try again."},
         {"OPERATION_NOT_ALLOWED", NOT_ON},
         {"ADMIN_ONLY_OPERATION", NOT_ON}}};
    for (const auto& [name, message] : MESSAGES)
        if (code.find(name) != std::string::npos) return message;
    return std::nullopt;
}

} // namespace game::online::account
