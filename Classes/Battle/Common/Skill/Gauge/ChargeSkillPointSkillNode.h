#pragma once

#include "Classes/Battle/Common/Skill/SkillFactorNode.h"

namespace Battle {

class UnitNode;

// "sp_boost": fills the skill gauges of its targets, but the performer's only for "myself".
class ChargeSkillPointSkillNode : public SkillFactorNode {
public:
    ChargeSkillPointSkillNode() : SkillFactorNode("ChargeSkillPointSkillNode") {}

    void invoke(CharacterNode* performer) override;
    Parameters getParameters() const override;
    std::string getDescription(SkillCategory category) const override;

private:
    static void charge(UnitNode& unit, long long points);
};

}  // namespace Battle
