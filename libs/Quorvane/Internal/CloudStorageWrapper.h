#pragma once

#include <string>

namespace Quorvane {

// A few texts kept with the player's account on the platform. This one has no such place.
class CloudStorageWrapper {
public:
    static std::string getStringForKey(const std::string& key, const std::string& fallback) {
        return fallback;
    }
    static void setStringForKey(const std::string& key, const std::string& value) {}
};

}  // namespace Quorvane
