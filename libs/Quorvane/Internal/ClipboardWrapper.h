#pragma once

#include <string>

namespace Quorvane {

// The device's clipboard.
class ClipboardWrapper {
public:
    static void copy(const std::string& text);
};

}  // namespace Quorvane
