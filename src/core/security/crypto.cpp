/*
 * Wraps OpenSSL for hashes, random bytes and password derivation, and builds authenticated
 * encryption on top of HMAC-SHA-256. Encrypting XORs the text with a keystream made from key and
 * nonce, then puts a tag over all the rest. Decrypting recomputes that tag first and touches the
 * text only if it matches. Where OpenSSL's refusal is checked, it ends in an exception; data that
 * doesn't fit is reported in the result of decrypt instead.
 */
#include "core/security/crypto.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/params.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace game::security::crypto {

namespace {
// In bytes. TAG is the length of a SHA-256 digest, and the result buffers below rely on that.
constexpr size_t NONCE = 16, TAG = 32;

// XOR is its own inverse, so this both encrypts and decrypts. The stream must be at least as long
// as the text.
std::string combined(std::string text, const std::string& stream) {
    for (size_t i = 0; i < text.size(); i++) text[i] = char(text[i] ^ stream[i]);
    return text;
}
} // namespace

// The count must fit an int, which is what RAND_bytes takes.
std::string randomBytes(size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), int(count)) != 1)
        throw std::runtime_error("the system gives no random bytes");
    return bytes;
}

std::string sha256(const std::string& message) {
    // Looked up once: accounts hash many thousand times in a row.
    static const std::unique_ptr<EVP_MD, decltype(&EVP_MD_free)> kind(EVP_MD_fetch(nullptr, "SHA256", nullptr),
                                                                      EVP_MD_free);
    std::string result(TAG, '\0');
    if (!kind || !EVP_Digest(message.data(), message.size(), reinterpret_cast<unsigned char*>(result.data()),
                             nullptr, kind.get(), nullptr))
        throw std::runtime_error("no SHA-256");
    return result;
}

std::string hmac(const std::string& key, const std::string& message) {
    std::string result(TAG, '\0');
    unsigned length = 0;
    if (!HMAC(EVP_sha256(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(message.data()),
              message.size(), reinterpret_cast<unsigned char*>(result.data()), &length))
        throw std::runtime_error("no HMAC-SHA-256");
    return result;
}

// Starts an HMAC that takes its message in pieces: adding "ab" and "c" gives the same as hmac over
// "abc".
Hmac::Hmac(const std::string& key) {
    std::unique_ptr<EVP_MAC, decltype(&EVP_MAC_free)> kind(EVP_MAC_fetch(nullptr, "HMAC", nullptr), EVP_MAC_free);
    EVP_MAC_CTX* context = kind ? EVP_MAC_CTX_new(kind.get()) : nullptr;
    // Stored before the check below, so that the context is freed even when the constructor
    // throws. The pointer is untyped, hence the cast.
    state = {context, [](void* made) { EVP_MAC_CTX_free(static_cast<EVP_MAC_CTX*>(made)); }};
    char digest[] = "SHA256";
    // The 0 lets OpenSSL measure the name itself.
    OSSL_PARAM options[] = {OSSL_PARAM_construct_utf8_string("digest", digest, 0), OSSL_PARAM_construct_end()};
    if (!context || !EVP_MAC_init(context, reinterpret_cast<const unsigned char*>(key.data()), key.size(), options))
        throw std::runtime_error("no HMAC-SHA-256");
}

void Hmac::add(std::string_view piece) {
    EVP_MAC_update(static_cast<EVP_MAC_CTX*>(state.get()), reinterpret_cast<const unsigned char*>(piece.data()),
                   piece.size());
}

// Finalizes the context, so all pieces must have been added before.
std::string Hmac::result() {
    std::string bytes(TAG, '\0');
    size_t length = 0;
    if (!EVP_MAC_final(static_cast<EVP_MAC_CTX*>(state.get()), reinterpret_cast<unsigned char*>(bytes.data()),
                       &length, bytes.size()))
        throw std::runtime_error("no HMAC-SHA-256");
    return bytes;
}

// PBKDF2: each round costs another HMAC, for whoever guesses passwords, too. The same password
// gives the same result only with the same salt and rounds.
std::string slow(const std::string& password, const std::string& salt, int rounds) {
    std::string result(TAG, '\0');
    if (!PKCS5_PBKDF2_HMAC(password.data(), int(password.size()),
                           reinterpret_cast<const unsigned char*>(salt.data()), int(salt.size()), rounds,
                           EVP_sha256(), int(TAG), reinterpret_cast<unsigned char*>(result.data())))
        throw std::runtime_error("no PBKDF2");
    return result;
}

std::string hex(const std::string& bytes) {
    std::string text;
    // Unsigned, because a negative char would index before the digits. 0xaf gives "a", then "f".
    for (unsigned char byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

// CRYPTO_memcmp takes equally long wherever the first difference is, so timing doesn't tell how
// much of a tag was right. It reads a.size() bytes of both, so the sizes are compared first.
bool equal(const std::string& a, const std::string& b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

// Each block is the HMAC of the nonce and a counter, highest byte first. For a length of 40, two
// blocks make 64 bytes, cut to 40.
std::string keystream(const std::string& key, const std::string& nonce, size_t length) {
    std::string stream;
    for (uint32_t block = 0; stream.size() < length; block++) {
        std::string counter = {char(block >> 24), char(block >> 16), char(block >> 8), char(block)};
        stream += hmac(key, nonce + counter);
    }
    stream.resize(length);
    return stream;
}

std::string encrypt(const std::string& key, const std::string& plain) {
    // New for each message: the same key and nonce would repeat the keystream, and two ciphers
    // XORed would then give the two texts XORed.
    std::string nonce = randomBytes(NONCE);
    std::string cipher = combined(plain, keystream(key, nonce, plain.size()));
    return MAGIC + nonce + hmac(key, MAGIC + nonce + cipher) + cipher;
}

Decrypted decrypt(const std::string& key, const std::string& data) {
    // Makes sure that the fixed parts are there before they are cut out. Exactly this size is
    // allowed: it is an empty text, so only the second field tells success from failure.
    if (data.size() < MAGIC.size() + NONCE + TAG) return {"", "too short"};
    if (!data.starts_with(MAGIC)) return {"", "bad magic"};
    std::string nonce = data.substr(MAGIC.size(), NONCE), tag = data.substr(MAGIC.size() + NONCE, TAG),
                cipher = data.substr(MAGIC.size() + NONCE + TAG);
    // The tag covers the magic and nonce as well, so a change to either is noticed.
    if (!equal(tag, hmac(key, MAGIC + nonce + cipher))) return {"", "authentication failed"};
    return {combined(cipher, keystream(key, nonce, cipher.size())), ""};
}

std::string sign(const std::string& key, const std::string& message) { return hex(hmac(key, message)); }

} // namespace game::security::crypto
