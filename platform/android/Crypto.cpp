/*
 * Wraps OpenSSL's digests, key derivation and AES-256 for byte strings. The digests and derived
 * keys come back as hex digits, while crypt() takes and returns raw bytes for both directions of
 * both modes. A failed cipher or derivation shows itself as an empty string, not as an exception.
 */
#include "platform/android/Crypto.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <memory>

namespace engine {
namespace {

const unsigned char* bytesOf(const std::string& text) {
    // A view, not a copy: it holds as long as the text lives unchanged.
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::string hex(const unsigned char* bytes, unsigned count) {
    static const char digits[] = "0123456789abcdef";
    std::string text;
    text.reserve(count * 2);
    for (unsigned i = 0; i < count; ++i) {
        // The high half comes first: 0x3f becomes "3f".
        text += digits[bytes[i] >> 4];
        text += digits[bytes[i] & 15];
    }
    return text;
}

std::string crypt(AesMode mode, std::string key, const std::string& bytes, bool encrypts) {
    // Used by cbc; ecb has no vector and ignores it. With cbc, equal keys and bytes therefore give
    // equal results.
    static const unsigned char zeroVector[16] = {};
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                            EVP_CIPHER_CTX_free);
    const EVP_CIPHER* cipher = mode == AesMode::ecb ? EVP_aes_256_ecb() : EVP_aes_256_cbc();
    // The cipher reads exactly 32 bytes from the pointer. A key of 16 gets 16 zero bytes more, and
    // a longer one is cut: of 64 hex digits the first 32 characters count, as they stand.
    key.resize(32);
    // Padding adds 1 to 16 bytes, a whole block when the input already fills its last one: 16
    // bytes become 32.
    std::string result(bytes.size() + 16, '\0');
    auto* out = reinterpret_cast<unsigned char*>(result.data());
    int length = 0, rest = 0;
    bool done =
        EVP_CipherInit_ex(context.get(), cipher, nullptr, bytesOf(key), zeroVector, encrypts) &&
        EVP_CipherUpdate(context.get(), out, &length, bytesOf(bytes), static_cast<int>(bytes.size())) &&
        EVP_CipherFinal_ex(context.get(), out + length, &rest);
    // Encrypting 20 bytes gives 16 from the update and 16 from the final step, 32 in all.
    // Decrypting those gives 16 and 4. When a step fails, nothing of the partial output is kept.
    // An empty result can also be the decrypted form of an empty text.
    result.resize(done ? static_cast<std::size_t>(length + rest) : 0);
    return result;
}

}  // namespace

std::string md5Hex(const std::string& bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &length, EVP_md5(), nullptr);
    return hex(digest, length);
}

std::string hmacSha256Hex(const std::string& message, const std::string& key) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), bytesOf(message), message.size(), digest,
         &length);
    return hex(digest, length);
}

std::string deriveKeyHex(const std::string& password, const std::string& salt, int rounds, int length) {
    // The length counts bytes, so the returned text has twice as many digits: 64 for a key of 32.
    std::string key(static_cast<std::size_t>(length), '\0');
    const bool done = PKCS5_PBKDF2_HMAC_SHA1(password.data(), static_cast<int>(password.size()),
                                             bytesOf(salt), static_cast<int>(salt.size()), rounds, length,
                                             reinterpret_cast<unsigned char*>(key.data()));
    return done ? hex(bytesOf(key), static_cast<unsigned>(length)) : "";
}

std::string aesEncrypt(AesMode mode, const std::string& key, const std::string& bytes) {
    return crypt(mode, key, bytes, true);
}

std::string aesDecrypt(AesMode mode, const std::string& key, const std::string& bytes) {
    return crypt(mode, key, bytes, false);
}

}  // namespace engine
