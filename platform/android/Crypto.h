#pragma once

#include <string>

// The ciphers and digests of requests, answers and master data, as the server and the build's own tools use
// them.
namespace engine {

std::string md5Hex(const std::string& bytes);                                   // 32 lower-case digits
std::string hmacSha256Hex(const std::string& message, const std::string& key);  // 64 lower-case digits

// A key of so many bytes from a password; PBKDF2 with HMAC-SHA1. As lower-case hex digits, "" if it fails.
std::string deriveKeyHex(const std::string& password, const std::string& salt, int rounds, int length);

enum class AesMode { ecb, cbc };  // cbc with a zero vector

// AES-256 with PKCS#7 padding; a shorter key is filled up with zero bytes. What can't be decrypted gives "".
std::string aesEncrypt(AesMode mode, const std::string& key, const std::string& bytes);
std::string aesDecrypt(AesMode mode, const std::string& key, const std::string& bytes);

}  // namespace engine
