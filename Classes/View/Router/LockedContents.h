#pragma once

#include "Classes/models/Guide/UnlockContentsModel.h"

// A screen that opens only when its feature is unlocked.
class LockedContents {
public:
    virtual ~LockedContents() = default;

    virtual UnlockContentsModel::Function getUnlockCriteria() const = 0;  // None: always open
};
