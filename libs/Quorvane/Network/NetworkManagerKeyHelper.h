#pragma once

#include <string>

namespace Quorvane {

// The keys that sign requests and answers, shared with the game server.
class NetworkManagerKeyHelper {
public:
    // Of a key to sign with, by chance: "A1" to "D4".
    static std::string getIndex();
    // "" for an unknown index.
    static std::string getKey(const std::string& index);
};

}  // namespace Quorvane
