#include "libs/Quorvane/Network/NetworkManagerKeyHelper.h"

#include "libs/Quorvane/Application/BuildSettings.h"

#include <cstdlib>

namespace Quorvane {

std::string NetworkManagerKeyHelper::getIndex() {
    std::string index;
    index += "ABCD"[std::rand() % 4];
    index += "1234"[std::rand() % 4];
    return index;
}

std::string NetworkManagerKeyHelper::getKey(const std::string& index) {
    for (const auto& entry : BuildSettings::signingKeys) {
        if (index == entry.index) return entry.key;
    }
    return "";
}

}  // namespace Quorvane
