#pragma once

namespace Quorvane::RTC {
class IRTCBehavior;
}

// Which connection a game played together goes over.
class RTC {
public:
    enum Mode : int { ShortRange = 0, Hosted = 1 };
    enum Role : int { Host = 1, Guest = 2 };

    // The short-range connection of that role, null for any other.
    static Quorvane::RTC::IRTCBehavior* getGameKit(Role role);
};
