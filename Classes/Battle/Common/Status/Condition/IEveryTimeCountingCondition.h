#pragma once

// A condition that counts how often it was met: what the ability gives is given as often.
class IEveryTimeCountingCondition {
public:
    virtual ~IEveryTimeCountingCondition() = default;
    virtual int getCount() = 0;  // since the abilities last looked
    virtual int getTotalCount() = 0;
    virtual void resetCount() = 0;
    virtual void resetTotalCount() = 0;
    virtual void countingConditionReset() = 0;
};
