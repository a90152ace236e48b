#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"

#include "libs/Quorvane/Application/BuildSettings.h"

#include <cstdlib>

namespace Quorvane {

const std::map<std::string, std::string>& NetworkManagerKeyHelper::keys() {
    static const auto* keys = [] {
        auto* table = new std::map<std::string, std::string>;
        for (const auto& entry : BuildSettings::signingKeys) (*table)[entry.index] = entry.key;
        return table;
    }();
    return *keys;
}

std::string NetworkManagerKeyHelper::getIndex() {
    std::string index;
    index += "ABCD"[std::rand() % 4];
    index += "1234"[std::rand() % 4];
    return index;
}

std::string NetworkManagerKeyHelper::getKey(const std::string& index) {
    auto found = keys().find(index);
    return found == keys().end() ? "" : found->second;
}

}  // namespace Quorvane
