#include "libs/Quorvane/Internal/LocationWrapper.h"

#include <algorithm>
#include <cmath>

namespace Quorvane::Internal {

bool LocationWrapper::isRange(Coordinate a, Coordinate b, unsigned int radius) {
    // The sum below may come out a few centimetres off.
    if (a.latitude == b.latitude && a.longitude == b.longitude) return true;
    constexpr double kRadians = 0.01745329238474369;  // to a degree, in single precision
    constexpr double kEarthRadius = 6378137;          // metres
    double phiA = a.latitude * kRadians, phiB = b.latitude * kRadians;
    double turn = b.longitude * kRadians - a.longitude * kRadians;
    double cosine = std::sin(phiA) * std::sin(phiB) + std::cos(phiA) * std::cos(phiB) * std::cos(turn);
    // Nor may rounding put it outside: acos would give no number.
    return std::acos(std::clamp(cosine, -1.0, 1.0)) * kEarthRadius <= radius;
}

}  // namespace Quorvane::Internal
