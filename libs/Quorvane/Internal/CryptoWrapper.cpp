/*
 * Leaves hashing and AES to Java helpers and only prepares what goes in and out. Binary arguments
 * are wrapped in JavaBytes to cross as bytes rather than as text. The overloads with pointers
 * serve callers that hold raw buffers.
 */
#include "libs/Quorvane/Internal/CryptoWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"
#include "platform/engine/base/Text.h"

namespace Quorvane::Internal {
namespace {

constexpr const char* kHelper = "CryptoHelper";

// The length decides, not a closing zero, so data with zero bytes inside stays whole. It is a
// copy.
JavaBytes bytesOf(const unsigned char* data, unsigned int length) {
    return {std::string(reinterpret_cast<const char*>(data), length)};
}

}  // namespace

// Message and key cross as text here, unlike the keys and data of the AES methods.
std::string CryptoWrapper::encryptHMACSHA256(const std::string& message, const std::string& key) {
    return callJava<std::string>(kHelper, "encryptHMACSHA256", "encryptHMACSHA256", message, key);
}

// This one lives in another Java class than the rest.
std::string CryptoWrapper::getMd5Hash(const unsigned char* data, unsigned int length) {
    return callJava<std::string>("NetworkHelper", "md5hash", "md5hash", bytesOf(data, length));
}

std::string CryptoWrapper::encryptAES256ECB(const std::string& key, const std::string& data) {
    return callJava<std::string>(kHelper, "encryptAES256ECB", "encryptAES256ECB", JavaBytes{key},
                                 JavaBytes{data});
}

std::string CryptoWrapper::encryptAES256ECB(const unsigned char* key, unsigned int keyLength,
                                            const unsigned char* data, unsigned int length) {
    // Only copies the buffers into strings; the overload above wraps them for Java.
    return encryptAES256ECB(bytesOf(key, keyLength).bytes, bytesOf(data, length).bytes);
}

// Expects base64 and decodes it first, while the overload with pointers takes the encrypted bytes
// themselves.
std::string CryptoWrapper::decryptAES256ECB(const std::string& key, const std::string& base64) {
    return callJava<std::string>(kHelper, "decryptAES256ECB", "decryptAES256ECB", JavaBytes{key},
                                 JavaBytes{engine::base64Decode(base64)});
}

std::string CryptoWrapper::decryptAES256ECB(const unsigned char* key, unsigned int keyLength,
                                            const unsigned char* data, unsigned int length) {
    return callJava<std::string>(kHelper, "decryptAES256ECB", "decryptAES256ECB", bytesOf(key, keyLength),
                                 bytesOf(data, length));
}

std::string CryptoWrapper::decryptAESCBC(const std::string& key, const std::string& data) {
    // The result is fetched as bytes, so it needn't be valid text; the ECB methods return theirs
    // as text.
    return callJava<JavaBytes>(kHelper, "decryptAESCBC", "decryptAESCBC", JavaBytes{key}, JavaBytes{data})
        .bytes;
}

}  // namespace Quorvane::Internal
