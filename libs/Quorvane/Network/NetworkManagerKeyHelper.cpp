/*
 * Holds one table of signing keys, filled from the build's list on first use; choosing an index,
 * looking up its key and replacing the keys all work on it.
 */
#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"

#include "libs/Quorvane/Application/BuildSettings.h"

#include <cstdlib>

namespace Quorvane {

namespace {

NetworkManagerKeyHelper::Keys& table() {
    static auto* keys = [] {
        auto* built = new NetworkManagerKeyHelper::Keys;
        for (const auto& entry : BuildSettings::signingKeys) (*built)[entry.index] = entry.key;
        return built;
    }();
    return *keys;
}

}  // namespace

const NetworkManagerKeyHelper::Keys& NetworkManagerKeyHelper::keys() {
    return table();
}

void NetworkManagerKeyHelper::setKeys(const Keys& keys) {
    // Replaces the whole table: an index that is missing from the new keys no longer has one.
    table() = keys;
}

std::string NetworkManagerKeyHelper::getIndex() {
    std::string index;
    // One of 16 indexes: picks 2 and 0 give "C1".
    index += "ABCD"[std::rand() % 4];
    index += "1234"[std::rand() % 4];
    return index;
}

std::string NetworkManagerKeyHelper::getKey(const std::string& index) {
    auto found = keys().find(index);
    return found == keys().end() ? "" : found->second;
}

}  // namespace Quorvane
