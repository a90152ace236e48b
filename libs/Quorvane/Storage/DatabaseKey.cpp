#include "libs/Quorvane/Storage/DatabaseKey.h"

#include "platform/android/Crypto.h"

#include <fstream>
#include <map>
#include <mutex>
#include <random>

namespace Quorvane {
namespace {

// The cipher's own numbers.
constexpr int kSaltBytes = 16, kKeyBytes = 32, kRounds = 64000;

std::string newSalt() {
    std::random_device random;
    std::string salt;
    while (salt.size() < kSaltBytes) salt += static_cast<char>(random() & 255);
    return salt;
}

// It begins the file; "" for a file that is still to be made.
std::string saltOf(const std::string& path) {
    std::string salt(kSaltBytes, '\0');
    std::ifstream file(path, std::ios::binary);
    return file.read(salt.data(), kSaltBytes) ? salt : "";
}

std::string hex(const std::string& bytes) {
    static const char digits[] = "0123456789abcdef";
    std::string text;
    for (char c : bytes) {
        const auto byte = static_cast<unsigned char>(c);
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

}  // namespace

std::string databaseKeyFor(const std::string& path, const std::string& passphrase) {
    static std::mutex mutex;
    static std::map<std::pair<std::string, std::string>, std::string> derived;  // by passphrase and salt
    static const std::string ownSalt = newSalt();
    std::string salt = saltOf(path);
    if (salt.empty()) salt = ownSalt;
    std::lock_guard<std::mutex> lock(mutex);
    std::string& key = derived[{passphrase, salt}];
    if (key.empty()) key = engine::deriveKeyHex(passphrase, salt, kRounds, kKeyBytes);
    return key.empty() ? passphrase : "x'" + key + hex(salt) + "'";
}

}  // namespace Quorvane
