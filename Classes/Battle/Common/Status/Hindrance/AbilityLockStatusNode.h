#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The unit's abilities don't work.
class AbilityLockStatusNode : public StatusNodeBase {
public:
    explicit AbilityLockStatusNode(const char* type = "AbilityLockStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
        ++count;
    }
    ~AbilityLockStatusNode() override { --count; }

    // Abilities ask all the time, and there hardly ever is one.
    static bool isThereAny() { return count > 0; }

    std::string getIconName() const override { return "ico_AbilityLock.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("ABILITY_LOCK", showTurns, showCount);
    }

private:
    inline static int count = 0;
};

}  // namespace Battle
