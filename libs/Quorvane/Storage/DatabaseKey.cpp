#include "libs/Quorvane/Storage/DatabaseKey.h"

#include "platform/android/Crypto.h"

#include <fstream>
#include <future>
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

using Key = std::shared_future<std::string>;  // "" if it can't be derived

// By passphrase and salt. Who comes first derives it on a thread of its own.
Key keyOf(const std::string& passphrase, const std::string& salt) {
    static std::mutex mutex;
    static std::map<std::pair<std::string, std::string>, Key> derived;
    std::lock_guard<std::mutex> lock(mutex);
    Key& key = derived[{passphrase, salt}];
    if (!key.valid()) {
        key = std::async(std::launch::async, engine::deriveKeyHex, passphrase, salt, kRounds, kKeyBytes);
    }
    return key;
}

std::string saltFor(const std::string& path) {
    static const std::string ownSalt = newSalt();
    const std::string salt = saltOf(path);
    return salt.empty() ? ownSalt : salt;
}

}  // namespace

void prepareDatabaseKeys(const std::vector<std::string>& paths, const std::string& passphrase) {
    for (const std::string& path : paths) keyOf(passphrase, saltFor(path));
}

std::string databaseKeyFor(const std::string& path, const std::string& passphrase) {
    const std::string salt = saltFor(path), key = keyOf(passphrase, salt).get();
    return key.empty() ? passphrase : "x'" + key + hex(salt) + "'";
}

}  // namespace Quorvane
