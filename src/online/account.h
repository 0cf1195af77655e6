// What a nickname, an e-mail and a password must look like, and how the public login record of a nickname holds the
// e-mail: only who knows the password can read it.
#pragma once

#include <optional>
#include <string>

namespace game::online::account {

inline constexpr size_t NICK_MIN = 3, NICK_MAX = 16, PASSWORD_MIN = 8;
inline constexpr int ROUNDS = 600'000; // of PBKDF2: anybody may try passwords on the public record

// Nothing when it is fine, else what the player is told.
std::optional<std::string> checkNick(const std::string& nick);
std::optional<std::string> checkPassword(const std::string& password,
                                         const std::optional<std::string>& confirm = std::nullopt);

std::string key(const std::string& nick); // nicknames that differ only in capitals are one
bool isEmail(const std::string& text);

std::string salt();
// Both take up to a second on a phone. `rounds`: as the record says; the first ones say none.
std::string seal(const std::string& email, const std::string& password, const std::string& salt);
std::optional<std::string> open(const std::string& sealed, const std::string& password, const std::string& salt,
                                int rounds);

// What the player is told where the identity service answers with this message; nothing for one it doesn't know.
std::optional<std::string> explain(const std::string& code);

} // namespace game::online::account
