#pragma once

#include <string>

namespace Quorvane {

// Hands an address to whatever application opens it: mail, messengers, social networks.
class TaskWrapper {
public:
    static bool runTaskWithUrl(const std::string& url);  // false: nobody does
};

}  // namespace Quorvane
