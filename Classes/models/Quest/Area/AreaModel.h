#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Make.h"

// A quest with its stages.
class AreaModel : public Quorvane::ModelBase {
public:
    static AreaModel* create(int areaId) { return engine::make<AreaModel>(); }
    bool init() { return true; }
    // Where plays are limited: whether one is used up when a battle begins.
    virtual bool isConsumedLimitCountOnCrack() const { return false; }

    // At least 3; 0 without a tutorial in the master data.
    static int getTutorialVersion(bool useCache);
    // After other master data has arrived.
    static void clearCache() { tutorialVersion = 0; }

private:
    static int tutorialVersion;
};
