#pragma once

namespace Quorvane::Internal {

// What only the host knows about the device.
class DeviceWrapper {
public:
    // Seconds from the game's time zone to the player's.
    static int getTimeDifference();
};

}  // namespace Quorvane::Internal
