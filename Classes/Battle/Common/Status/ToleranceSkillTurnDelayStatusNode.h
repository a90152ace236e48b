#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// May withstand a delay of the unit's skill.
class ToleranceSkillTurnDelayStatusNode : public StatusNodeBase {
public:
    explicit ToleranceSkillTurnDelayStatusNode(const char* type = "ToleranceSkillTurnDelayStatusNode")
        : StatusNodeBase(type) {}

    int getRate() const { return static_cast<int>(real("rate") * 100); }  // percent
};

}  // namespace Battle
