#pragma once

namespace Quorvane {

// A place as the device's location service tells it, in degrees.
struct Coordinate {
    double latitude = 0;
    double longitude = 0;
    bool isValid = false;
    double extra = 0;  // passed on as it comes
};

namespace Internal {

class LocationWrapper {
public:
    // Whether two places are at most so many metres apart.
    static bool isRange(Coordinate a, Coordinate b, unsigned int radius);
};

}  // namespace Internal
}  // namespace Quorvane
