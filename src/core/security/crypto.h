// What the game's small secret files and the signature of its save are made with. Keys and texts are plain bytes.
#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace game::security::crypto {

inline const std::string MAGIC = "GMX1"; // an encrypted file begins with it

std::string randomBytes(size_t count);                                // from the system's secure source
std::string sha256(const std::string& message);                       // 32 bytes
std::string hmac(const std::string& key, const std::string& message); // HMAC-SHA-256, 32 bytes
// The same of a message that comes in pieces.
class Hmac {
public:
    explicit Hmac(const std::string& key);
    void add(std::string_view piece);
    std::string result(); // once, at the end

private:
    std::shared_ptr<void> state;
};
std::string slow(const std::string& password, const std::string& salt, int rounds); // PBKDF2, 32 bytes
std::string hex(const std::string& bytes);
bool equal(const std::string& a, const std::string& b); // takes the same time wherever they differ
std::string keystream(const std::string& key, const std::string& nonce, size_t length);

// Magic, 16 bytes of nonce, 32 of the tag over magic, nonce and cipher, then the cipher itself.
std::string encrypt(const std::string& key, const std::string& plain);
struct Decrypted {
    std::string plain;
    std::string failure; // "" when it went well, else "too short", "bad magic" or "authentication failed"
};
Decrypted decrypt(const std::string& key, const std::string& data);

std::string sign(const std::string& key, const std::string& message); // 64 hexadecimal digits

} // namespace game::security::crypto
