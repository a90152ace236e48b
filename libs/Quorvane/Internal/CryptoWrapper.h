#pragma once

#include <string>

namespace Quorvane::Internal {

// The host's digests and ciphers. Any thread. A missing method or undecipherable data gives "".
class CryptoWrapper {
public:
    static std::string encryptHMACSHA256(const std::string& message, const std::string& key);  // 64 digits
    static std::string getMd5Hash(const unsigned char* data, unsigned int length);             // 32 digits

    static std::string encryptAES256ECB(const std::string& key, const std::string& data);
    static std::string encryptAES256ECB(const unsigned char* key, unsigned int keyLength,
                                        const unsigned char* data, unsigned int length);
    // The enciphered text comes as Base64, or as plain bytes with a length.
    static std::string decryptAES256ECB(const std::string& key, const std::string& base64);
    static std::string decryptAES256ECB(const unsigned char* key, unsigned int keyLength,
                                        const unsigned char* data, unsigned int length);
    // Bytes in, bytes out, zero bytes included.
    static std::string decryptAESCBC(const std::string& key, const std::string& data);
};

}  // namespace Quorvane::Internal
