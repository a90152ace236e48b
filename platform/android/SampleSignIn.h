#pragma once

#include <string>

namespace engine {

class AndroidHost;

// A sign-in without a network: whoever uses this computer is who he says. Its token comes from a key that
// only he can read, so that nobody else is taken for him by the same name. Without one, each attempt fails.
struct SampleSignIn {
    std::string account;  // a name
    std::string keyFile;  // made with the first sign-in

    void open(AndroidHost& host) const;  // from now on
};

}  // namespace engine
