/*
 * Reports one fixed pixel density, whatever screen or window is used.
 */
#pragma once

namespace engine {

class Device {
public:
    static int getDPI() { return 160; }
};

}  // namespace engine
