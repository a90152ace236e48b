#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

// A quest with its stages.
class AreaModel : public Quorvane::ModelBase {
public:
    // At least 3; 0 without a tutorial in the master data.
    static int getTutorialVersion(bool useCache);
    // After other master data has arrived.
    static void clearCache() { tutorialVersion = 0; }

private:
    static int tutorialVersion;
};
