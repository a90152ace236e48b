#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// The unit's abilities don't work.
class AbilityLockStatusNode : public StatusNodeBase {
public:
    explicit AbilityLockStatusNode(const char* type = "AbilityLockStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }
};

}  // namespace Battle
