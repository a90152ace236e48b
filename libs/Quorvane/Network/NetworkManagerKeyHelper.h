#pragma once

#include <map>
#include <string>

namespace Quorvane {

// The keys that sign requests and answers, shared with the game server.
class NetworkManagerKeyHelper {
public:
    using Keys = std::map<std::string, std::string>;

    // By index, "A1" to "D4": the build's, unless the server has others.
    static const Keys& keys();
    // Before any request.
    static void setKeys(const Keys& keys);
    // Of a key to sign with, by chance.
    static std::string getIndex();
    // "" for an unknown index.
    static std::string getKey(const std::string& index);
};

}  // namespace Quorvane
