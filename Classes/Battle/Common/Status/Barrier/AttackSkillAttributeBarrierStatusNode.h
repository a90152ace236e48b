#pragma once

#include "Classes/Battle/Common/Skill/TargetingStrategy.h"
#include "Classes/Battle/Common/Status/Barrier/AttackSkillBarrierBaseStatusNode.h"

namespace Battle {

// A barrier against skills of one colour, or of all.
class AttackSkillAttributeBarrierStatusNode : public AttackSkillBarrierBaseStatusNode {
public:
    AttackSkillAttributeBarrierStatusNode()
        : AttackSkillBarrierBaseStatusNode("ATK.SkillAttrBarrierStatNode") {}

protected:
    bool isTarget(CharacterNode* attacker, int attribute) const override {
        return text("target") == "all" || TargetingStrategy::toColor(text("target")) == attribute;
    }
};

}  // namespace Battle
