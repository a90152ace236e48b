#pragma once

// A screen that opens only when its feature is unlocked.
class LockedContents {
public:
    virtual ~LockedContents() = default;

    // An UnlockContentsModel::Function, 0 for none.
    virtual int getUnlockCriteria() const = 0;
};
