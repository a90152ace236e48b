#include "platform/android/KeyStore.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Text.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <memory>
#include <mutex>

namespace engine {
namespace {

constexpr std::size_t kKeySize = 32, kNonceSize = 12, kTagSize = 16;

unsigned char* bytesOf(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

const unsigned char* bytesOf(const std::string& text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

// Complete and on disk under another name first: half a key would make what it sealed unreadable.
bool writeKey(const std::string& path, const std::string& key) {
    std::string unfinished = path + ".unfinished";
    std::remove(unfinished.c_str());
    int file = open(unfinished.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    if (file < 0) return false;
    bool isWritten =
        write(file, key.data(), key.size()) == static_cast<ssize_t>(key.size()) && fsync(file) == 0;
    isWritten = close(file) == 0 && isWritten;
    return isWritten && std::rename(unfinished.c_str(), path.c_str()) == 0;
}

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

}  // namespace

std::string secretKey() {
    std::string path = Files::writablePath();
    if (path.size() < 2) return "";
    path.back() = '.';
    return secretKey(path + "key");
}

std::string secretKey(const std::string& file) {
    const std::string path = std::filesystem::absolute(file).string();  // `Files` looks for others elsewhere
    static std::mutex mutex;
    std::lock_guard<std::mutex> lock(mutex);
    std::string key = Files::readBytes(path);
    if (key.size() == kKeySize) return key;
    if (Files::exists(path)) {
        log(LogPriority::error, "keys", "%s holds no key", path.c_str());
        key.clear();  // not replaced: it may be needed again
        return key;
    }
    key.resize(kKeySize);
    if (RAND_bytes(bytesOf(key), kKeySize) == 1 && writeKey(path, key)) return key;
    log(LogPriority::error, "keys", "%s can't be written", path.c_str());
    key.clear();
    return key;
}

std::string seal(const std::string& key, const std::string& text) {
    std::string sealed(kNonceSize + text.size() + kTagSize, '\0');
    unsigned char* nonce = bytesOf(sealed);
    unsigned char* content = nonce + kNonceSize;
    unsigned char* tag = content + text.size();
    Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    bool isDone =
        key.size() == kKeySize && RAND_bytes(nonce, kNonceSize) == 1 &&
        EVP_EncryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, bytesOf(key), nonce) &&
        EVP_EncryptUpdate(context.get(), content, &length, bytesOf(text), static_cast<int>(text.size())) &&
        EVP_EncryptFinal_ex(context.get(), tag, &length) &&
        EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, tag);
    return isDone ? base64Encode(sealed) : "";
}

bool unseal(const std::string& key, const std::string& sealed, std::string& text) {
    text.clear();
    std::string bytes = base64Decode(sealed);
    if (key.size() != kKeySize || bytes.size() < kNonceSize + kTagSize) return false;
    std::size_t size = bytes.size() - kNonceSize - kTagSize;
    unsigned char* nonce = bytesOf(bytes);
    unsigned char* content = nonce + kNonceSize;
    Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string plain(size + 1, '\0');
    int length = 0, rest = 0;
    bool isDone =
        EVP_DecryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, bytesOf(key), nonce) &&
        EVP_DecryptUpdate(context.get(), bytesOf(plain), &length, content, static_cast<int>(size)) &&
        EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, content + size) &&
        EVP_DecryptFinal_ex(context.get(), bytesOf(plain) + length, &rest) > 0;
    if (isDone) text.assign(plain, 0, size);
    return isDone;
}

}  // namespace engine
