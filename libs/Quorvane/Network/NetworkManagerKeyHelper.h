#pragma once

#include <map>
#include <string>

namespace Quorvane {

// The keys that sign requests and answers, shared with the game server.
class NetworkManagerKeyHelper {
public:
    // By index, "A1" to "D4".
    static const std::map<std::string, std::string>& keys();
    // Of a key to sign with, by chance.
    static std::string getIndex();
    // "" for an unknown index.
    static std::string getKey(const std::string& index);
};

}  // namespace Quorvane
