#pragma once

#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Value.h"

// What the device can bear.
class PerformanceKeeper : public Quorvane::KeeperBase {
public:
    static PerformanceKeeper* create();

    // How smoothly a battle ran. Nobody waits for it; a failure is tried again five times.
    void sendLogPerformance(engine::ValueVector logs);

    // At launch: attack effects keep all their particles when effects are reduced, except the eight heaviest.
    static void registerNumberOfParticlesForPlists();
    static void registerNumberOfParticlesForPlistsForLowSpec();

private:
    int retriesLeft = 5;
};
