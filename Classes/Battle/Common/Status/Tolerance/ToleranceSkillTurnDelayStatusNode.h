#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

// May withstand a delay of the unit's skill.
class ToleranceSkillTurnDelayStatusNode : public StatusNodeBase {
public:
    explicit ToleranceSkillTurnDelayStatusNode(const char* type = "ToleranceSkillTurnDelayStatusNode")
        : StatusNodeBase(type) {}

    std::string getToleranceEffect() const { return text("target"); }
    int getRate();  // percent; that of abilities that count grows with their count

    void checkOverrideStatus(NodeBase* target, bool override) override;
    std::string getIconName() const override { return "ico_extend_Resistance.png"; }
    std::string getDescription(bool showTurns, bool showCount) override {
        return getDescriptionWithKey("TOLERANCE_SKILL_TURN_DELAY", showTurns, showCount);
    }
};

}  // namespace Battle
