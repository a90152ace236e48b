#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The unit's abilities don't work.
class AbilityLockStatusNode : public StatusNodeBase {
public:
    explicit AbilityLockStatusNode(const char* type = "AbilityLockStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }

    std::string getIconName() const override { return "ico_AbilityLock.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("ABILITY_LOCK", showTurns, showCount);
    }
};

}  // namespace Battle
