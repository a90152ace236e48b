#pragma once

#include "libs/Quorvane/Model/KeeperBase.h"

// What the device can bear.
class PerformanceKeeper : public Quorvane::KeeperBase {
public:
    // At launch: attack effects keep all their particles when effects are reduced, except the eight heaviest.
    static void registerNumberOfParticlesForPlists();
    static void registerNumberOfParticlesForPlistsForLowSpec();
};
