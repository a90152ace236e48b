#pragma once

#include "Classes/Battle/Puzzle/Burst/BurstControllerBase.h"

// In charge while nothing bursts.
class WaitBurstController : public BurstControllerBase {
public:
    using BurstControllerBase::BurstControllerBase;
    bool isBurstWait() override { return false; }
    void setBurstWait(bool) override { burstWait = false; }
    void OnBurstLicenseUnlock() override {}
};
