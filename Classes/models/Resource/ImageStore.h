#pragma once

#include <string>
#include <vector>

// Knows where each downloaded picture, sound and movie lies on the device.
class ImageStore {
public:
    // The still picture first; then, for the one animated unit, the frames.
    static std::vector<std::string> getUnitImagePath(int unitId);
};
