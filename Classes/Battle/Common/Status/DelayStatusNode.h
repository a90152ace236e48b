/*
 * Counts as a debuff from construction on, and gives its delay in whole turns: 2.9 is cut to 2.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// An enemy acts later.
class DelayStatusNode : public StatusNodeBase {
public:
    explicit DelayStatusNode(const char* type = "DelayStatusNode") : StatusNodeBase(type) {
        statusType = Debuff;
    }

    int getHurriedTurn() const { return static_cast<int>(real("val")); }
};

}  // namespace Battle
